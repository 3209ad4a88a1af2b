import { Injectable, inject } from '@angular/core';
import { NavigationApps, type Point } from '../../../platform/navigation-apps';
import { ScriptInjectorService } from '../script-injector.service';

@Injectable({ providedIn: 'root' })
export class Maps {
  private readonly srvScriptInjector = inject(ScriptInjectorService);
  private readonly plgNavigator = inject(NavigationApps);

  /** Loads the maps script. "google" says that the attempt has ended, not that it succeeded. */
  injectScripts(callback?: (status: 'google' | 'ERROR') => void): void {
    this.srvScriptInjector.load('google').then(
      () => callback?.('google'),
      () => callback?.('ERROR'),
    );
  }

  /** Calls back once maps can be drawn; never if their script cannot be loaded. */
  checkGoogle(callback: () => void): void {
    if ('google' in window) {
      callback();
      return;
    }
    this.srvScriptInjector.load('google').then(
      () => 'google' in window && callback(),
      () => undefined,
    );
  }

  /** Leads the user from `start` to a place, with a navigation app. */
  getDirections(to: { latitude: number; longitude: number }, options: { start: Point; destinationName: string }) {
    return this.plgNavigator.navigate(options.start, [to.latitude, to.longitude], options.destinationName);
  }
}
