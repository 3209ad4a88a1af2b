import { Injectable, inject } from '@angular/core';
import { Overlays } from '../navigation/overlays';
import { settings } from '../settings/settings';
import { Profile } from './profile';

export interface SocialProfile {
  /** The account's password at our backend: never to be shown, logged or put into an address. */
  id: string;
  email?: string;
  first_name: string;
  last_name: string;
  name: string;
  picture?: { data: { url: string } };
}

const PERMISSIONS = ['email', 'public_profile'];
const FIELDS = ['id', 'email', 'first_name', 'last_name', 'name', 'picture.width(1000).height(1000)'];

/** The log-in of the social network. Rejects if the person cancels it, and if it fails. */
@Injectable({ providedIn: 'root' })
export class SocialLogin {
  private readonly overlays = inject(Overlays);
  private readonly profile = inject(Profile);

  async logIn(): Promise<SocialProfile> {
    if (SANDBOX) {
      const { choosePerson } = await import('./emulated/social-people');
      return choosePerson(this.overlays);
    }
    const { FacebookLogin } = await import('@capacitor-community/facebook-login');
    if (this.profile.isMobileWeb) await FacebookLogin.initialize({ appId: settings.facebook.appId });
    const { accessToken } = await FacebookLogin.login({ permissions: PERMISSIONS });
    if (!accessToken) throw new Error('Log-in cancelled');
    return FacebookLogin.getProfile<SocialProfile & Record<string, unknown>>({ fields: FIELDS });
  }

  /** Phones hold on to a person and refuse the next one. A browser would end the person's session at the network itself. */
  async logOut(): Promise<void> {
    if (this.profile.kind !== 'device') return;
    const { FacebookLogin } = await import('@capacitor-community/facebook-login');
    await FacebookLogin.logout();
  }
}
