import { Injectable, Injector, inject } from '@angular/core';
import { Profile } from './profile';

export type Permission = 'location' | 'notifications' | 'camera' | 'photos';

export type PermissionStatus = 'not_determined' | 'denied' | 'authorized';

/** "denied_always": the system will not ask again, only its settings can change that. */
export type PermissionAnswer = 'authorized' | 'denied' | 'denied_always';

export interface PermissionKeeper {
  status(permission: Permission): Promise<PermissionStatus>;
  request(permission: Permission): Promise<PermissionAnswer>;
  openSettings(): Promise<void>;
  /** Android only: the phone measures its position at all. */
  isLocationOn(): Promise<boolean>;
  openLocationSettings(): Promise<void>;
}

/** What the user lets the app use. Every call rejects in a plain browser. */
@Injectable({ providedIn: 'root' })
export class Permissions implements PermissionKeeper {
  private readonly kind = inject(Profile).kind;
  private readonly injector = inject(Injector);

  async status(permission: Permission): Promise<PermissionStatus> {
    return (await this.keeper()).status(permission);
  }

  /** Lets the system ask the user, if it still may. */
  async request(permission: Permission): Promise<PermissionAnswer> {
    return (await this.keeper()).request(permission);
  }

  /** Opens the app's page in the system settings. Resolves once it is open; an Android tells only when it has closed. */
  async openSettings(): Promise<void> {
    return (await this.keeper()).openSettings();
  }

  async isLocationOn(): Promise<boolean> {
    return (await this.keeper()).isLocationOn();
  }

  /** Opens the page of the system settings where the user switches the phone's position on. */
  async openLocationSettings(): Promise<void> {
    return (await this.keeper()).openLocationSettings();
  }

  private async keeper(): Promise<PermissionKeeper> {
    if (this.kind === 'web') throw new Error('No phone keeps permissions for a page in a browser');
    if (SANDBOX && this.kind === 'emulated') {
      return this.injector.get((await import('./emulated/emulated-permissions')).EmulatedPermissions);
    }
    return this.injector.get((await import('./device-permissions')).DevicePermissions);
  }
}
