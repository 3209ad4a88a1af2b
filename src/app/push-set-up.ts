import { Injectable, inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { HostSession } from '../consumer/services/account/host-session';
import { UserSync } from '../consumer/services/account/user-sync';
import { HostApi } from '../consumer/services/backend/host-api';
import { PushNotificationService } from '../consumer/services/device/push-notification.service';
import { SharedService } from '../consumer/services/state/shared.service';
import { UserService } from '../consumer/services/state/user.service';
import { Permissions } from '../platform/permissions';
import { Profile } from '../platform/profile';
import { PushRouter } from './push-router';

/** Registers this device for notifications as soon as the user allows them. */
@Injectable({ providedIn: 'root' })
export class PushSetUp {
  private readonly srvPush = inject(PushNotificationService);
  private readonly srvShared = inject(SharedService);
  private readonly srvUser = inject(UserService);
  private readonly userSync = inject(UserSync);
  private readonly srvBizApi = inject(HostApi);
  private readonly hostSession = inject(HostSession);
  private readonly router = inject(PushRouter);
  private readonly profile = inject(Profile);
  private readonly permissions = inject(Permissions);
  private $PushAcion = Subscription.EMPTY;
  private $registrations = Subscription.EMPTY;

  async setupPush(): Promise<void> {
    this.setPushInitListener();
    if (!(await this.mayRegister())) return;
    // First of all, or the notice that opened the app would reach nobody.
    this.router.initPush();
    this.$registrations.unsubscribe();
    this.$registrations = this.srvPush.registrations.subscribe((id) => void this.reportDevice(id));
    await this.srvPush.initialize().catch(() => undefined);
  }

  setPushInitListener(): void {
    this.$PushAcion.unsubscribe();
    this.$PushAcion = this.srvShared.$PushAction.subscribe((action) => {
      if (action === 'INIT') void this.setupPush();
    });
  }

  release(): void {
    this.$PushAcion.unsubscribe();
    this.$registrations.unsubscribe();
    this.router.release();
  }

  /** An Android asks whoever has not answered yet; on an iPhone the app does that itself, at a better moment. */
  private async mayRegister(): Promise<boolean> {
    const status = await this.permissions.status('notifications').catch(() => undefined);
    return status === 'authorized' || (status === 'not_determined' && this.profile.isAndroid);
  }

  private async reportDevice(registrationId: string): Promise<void> {
    const user = this.srvUser.get();
    const isNew = user.device.token !== registrationId;
    user.device.token = registrationId;
    await this.srvUser.save();
    this.userSync.updateUserDevice().catch(() => undefined);
    // A host who is logged in was reported under the id before.
    if (isNew && this.srvBizApi.isAuthorized) this.hostSession.updateBizDevice();
  }
}
