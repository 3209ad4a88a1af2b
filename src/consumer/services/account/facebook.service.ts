/*
 * Turns a log-in into a result with a code, so callers need not catch errors.
 */
import { Injectable, inject } from '@angular/core';
import { SocialLogin, type SocialProfile } from '../../../platform/social-login';

/**
 * Only a cancelled log-in has no user: check the code before reading it.
 */
export type IFacebookLogin =
  { code: 'SUCCESS' | 'FB_EMAIL_NOT_FOUND'; user: SocialProfile } | { code: 'fb_cancel'; reason: unknown };

@Injectable({ providedIn: 'root' })
export class FacebookService {
  private readonly socialLogin = inject(SocialLogin);

  /** Never rejects: whatever brings no profile counts as cancelled. */
  async login(): Promise<IFacebookLogin> {
    try {
      const user = await this.socialLogin.logIn();
      // A profile without an e-mail address is still handed on.
      return { code: user.email ? 'SUCCESS' : 'FB_EMAIL_NOT_FOUND', user };
    } catch (reason) {
      return { code: 'fb_cancel', reason };
    }
  }
}
