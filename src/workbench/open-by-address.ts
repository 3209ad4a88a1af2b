import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SavedAddresses } from '../consumer/services/account/saved-addresses';
import { SavedCards } from '../consumer/services/account/saved-cards';
import { GullwingApiService } from '../consumer/services/backend/gullwing-api.service';
import { DeviceInfo } from '../consumer/services/device/device-info';
import { Markers } from '../consumer/services/state/markers';
import { UserService } from '../consumer/services/state/user.service';
import type { PageName } from '../navigation/pages';
import { RootNav } from '../navigation/root-nav';

/** The sandbox's password for its two ready accounts, unless it was started with another. */
const PASSWORD = 'home-cooked';

/**
 * What the address asks for in sandbox builds: `?as=host` or `?as=customer` signs a ready account in first,
 * `?open=OfferDetailPage&params={"…"}` opens any page by name.
 */
@Injectable({ providedIn: 'root' })
export class OpenByAddress {
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvUser = inject(UserService);
  private readonly device = inject(DeviceInfo);
  private readonly savedCards = inject(SavedCards);
  private readonly savedAddresses = inject(SavedAddresses);
  private readonly markers = inject(Markers);
  private readonly rootNav = inject(RootNav);
  private readonly query = new URLSearchParams(location.search);

  async signIn(): Promise<void> {
    const as = this.query.get('as');
    if (!as) return;
    const email = `${as}@example.com`;
    const { access_token } = await this.srvGW.auth(true, email, null, PASSWORD);
    this.srvGW.setHeaders(access_token);
    const { status, data } = await firstValueFrom(this.srvGW.getMyDetails());
    if (status !== 'ok') throw new Error(`No account ${email}`);

    // The town tells its hours by the clock of whoever asks.
    const zone = { timezone: this.device.getTimezone(), timezoneOffset: -new Date().getTimezoneOffset() };
    await firstValueFrom(this.srvGW.updateUser(data.id, zone));

    await this.srvUser.load();
    const user = {
      ...this.srvUser.get(),
      ...data,
      ...zone,
      email,
      oauthpassword: PASSWORD,
      serialNumber: (await this.device.getDeviceUDID().catch(() => undefined)) ?? 'sandbox',
      loggedOut: false,
      isHostModeOn: as === 'host',
      paymentEmails: JSON.parse(data.paymentEmails || '[]'),
    };
    // Without storage the account lasts until the app is closed.
    await this.srvUser.set(user).catch(() => undefined);
    await this.savedCards.getAllCards();
    await this.savedAddresses.getAllAddresses();
    await this.markers.setCategoriesFirstTime(true).catch(() => undefined);
  }

  async openPage(): Promise<void> {
    const name = this.query.get('open');
    if (name) await this.rootNav.stack.push(name as PageName, JSON.parse(this.query.get('params') ?? '{}'));
  }
}
