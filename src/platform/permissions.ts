import { Injectable } from '@angular/core';

export type Permission = 'location' | 'notifications' | 'camera' | 'photos';

export type PermissionStatus = 'not_determined' | 'denied' | 'authorized';

/** "denied_always": the system will not ask again, only its settings can change that. */
export type PermissionAnswer = 'authorized' | 'denied' | 'denied_always';

/** What the user lets the app use. Every call rejects in a plain browser. */
@Injectable({ providedIn: 'root' })
export class Permissions {
  status!: (permission: Permission) => Promise<PermissionStatus>;
  /** Lets the system ask the user, if it still may. */
  request!: (permission: Permission) => Promise<PermissionAnswer>;
  /** Opens the app's page in the system settings; resolves once it is open. */
  openSettings!: () => Promise<void>;
}
