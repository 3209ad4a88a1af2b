import { Injectable, inject } from '@angular/core';
import { type PermissionAnswer, type PermissionStatus, Permissions } from '../../../platform/permissions';
import { UserService } from '../state/user.service';

/** What the user lets the app use. The promises reject if the platform cannot tell. */
@Injectable({ providedIn: 'root' })
export class PermissionChecks {
  private readonly diagnostic = inject(Permissions);
  private readonly srvUser = inject(UserService);

  /** As last probed; asks nobody. */
  hasLocationPermission(): boolean {
    return this.srvUser.get().permissions.location.hasPermission;
  }

  checkLocationPermission(): Promise<boolean> {
    return this.isAuthorised('location');
  }

  checkNotifcationPermission(): Promise<boolean> {
    return this.isAuthorised('notifications');
  }

  getCameraAuthorizationStatus(): Promise<PermissionStatus> {
    return this.diagnostic.status('camera');
  }

  openCameraSetting(): void {
    this.diagnostic.openSettings().catch(() => undefined);
  }

  getCameraRollAuthorizationStatus(): Promise<PermissionStatus> {
    return this.diagnostic.status('photos');
  }

  requestCameraRollAuthorization(): Promise<PermissionAnswer> {
    return this.diagnostic.request('photos');
  }

  /** Uncalled: */
  isCameraRollAuthorised(): Promise<boolean> {
    return this.isAuthorised('photos');
  }

  private async isAuthorised(permission: Parameters<Permissions['status']>[0]): Promise<boolean> {
    return (await this.diagnostic.status(permission)) === 'authorized';
  }
}
