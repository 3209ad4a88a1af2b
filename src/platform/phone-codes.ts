import { HttpClient, type HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Profile } from './profile';

/** In place of an id: Android knows that the phone holds this number, and no code is needed. */
export const PROVEN = Symbol('proven');

/** Codes by SMS, which prove who holds a phone number. */
@Injectable({ providedIn: 'root' })
export class PhoneCodes {
  private readonly profile = inject(Profile);
  private readonly http = inject(HttpClient);

  /** Has a code sent to the number and gives the id under which it is checked. */
  async request(number: string, timeout: number): Promise<string | typeof PROVEN> {
    if (SANDBOX)
      return (await this.askSandbox<{ verificationId: string }>('codes', { number, timeout })).verificationId;
    const { FirebaseAuthentication: plugin } = await import('@capacitor-firebase/authentication');
    const listeners: { remove(): Promise<void> }[] = [];
    try {
      return await new Promise((resolve, reject) => {
        const listen = async () => {
          listeners.push(
            await plugin.addListener('phoneCodeSent', ({ verificationId }) => resolve(verificationId)),
            await plugin.addListener('phoneVerificationCompleted', () => resolve(PROVEN)),
            await plugin.addListener('phoneVerificationFailed', ({ message }) => reject(new Error(message))),
          );
          await plugin.signInWithPhoneNumber({ phoneNumber: number, timeout: timeout / 1000 });
        };
        listen().catch(reject);
      });
    } finally {
      listeners.forEach((listener) => void listener.remove());
    }
  }

  /**
   * Rejects with the service's own words for the user, if it has any. In a browser no code was asked for, so there is no
   * id, and the number stands for it.
   */
  async verify(verificationId: string, code: string, number: string): Promise<void> {
    if (SANDBOX) {
      await this.askSandbox('verify', { verificationId, code, number });
      return;
    }
    if (this.profile.isMobileWeb) throw new Error('Phone numbers are verified in the app');
    const { FirebaseAuthentication: plugin } = await import('@capacitor-firebase/authentication');
    await plugin.confirmVerificationCode({ verificationId, verificationCode: code });
  }

  /** The phone would stay signed in with the number that was verified. */
  async signOut(): Promise<void> {
    if (this.profile.kind !== 'device') return;
    const { FirebaseAuthentication: plugin } = await import('@capacitor-firebase/authentication');
    await plugin.signOut();
  }

  private askSandbox<Reply>(what: 'codes' | 'verify', body: object): Promise<Reply> {
    const request = this.http.post<Reply>(`/sms/${what}`, body);
    return firstValueFrom(request).catch(({ status, error }: HttpErrorResponse) => {
      // An answer that can't be read has an error, too, but not for the user.
      throw new Error(status >= 400 ? error?.error?.message : undefined);
    });
  }
}
