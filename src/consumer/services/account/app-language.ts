import { Injectable, inject } from '@angular/core';
import { type LanguageCode, languageFor } from '../../../languages/languages';
import { Device } from '../../../platform/device';
import { Profile } from '../../../platform/profile';
import { StorageService } from '../state/storage.service';

/** The language that the user chose, else that of the device. */
@Injectable({ providedIn: 'root' })
export class AppLanguage {
  private readonly srvStorage = inject(StorageService);
  private readonly device = inject(Device);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  /** Never rejects: if it cannot be stored, the next start takes what it finds. */
  async setAppLanguage(code: LanguageCode): Promise<void> {
    await this.srvStorage.setItem('appLanguage', code).catch(() => undefined);
  }

  /** null if the user never chose. */
  getAppLanguage(): Promise<string | null> {
    return this.srvStorage.getItem<string>('appLanguage').catch(() => null);
  }

  async getCurrentDeviceLang(): Promise<LanguageCode> {
    if (this.isMobileWeb) return 'en';
    const locale = await this.device.locale().catch(() => 'en');
    return languageFor(locale.split('-')[0]).code;
  }
}
