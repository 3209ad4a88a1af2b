import { Injectable, inject } from '@angular/core';
import { log } from '../../../base/log';
import { NavigationApps, type Point } from '../../../platform/navigation-apps';
import { ScriptInjectorService } from './script-injector.service';

@Injectable({ providedIn: 'root' })
export class Maps {
  private readonly srvScriptInjector = inject(ScriptInjectorService);
  private readonly plgNavigator = inject(NavigationApps);

  /** Loads the maps script. "google" says that the attempt has ended, not that it succeeded. */
  injectScripts(): Promise<'google' | 'ERROR'> {
    return this.srvScriptInjector.load('google').then(
      () => 'google',
      (failure) => {
        log.e('The scripts cannot be loaded', failure);
        return 'ERROR';
      },
    );
  }

  /** Calls back once maps can be drawn; never if their script cannot be loaded. */
  async checkGoogle(callback: () => void): Promise<void> {
    if (!('google' in window)) await this.injectScripts();
    if ('google' in window) callback();
  }

  /** Leads the user from `start` to a place, with a navigation app. */
  getDirections(to: { latitude: number; longitude: number }, options: { start: Point; destinationName: string }) {
    return this.plgNavigator.navigate(options.start, [to.latitude, to.longitude], options.destinationName);
  }
}
