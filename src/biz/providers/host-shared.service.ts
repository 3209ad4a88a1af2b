import { Injectable, inject } from '@angular/core';
import type { ActionSheetButton } from '@ionic/core/components';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { type Dayjs, fromServer } from '../../base/dates';
import type { IUploadPolicy } from '../../consumer/interfaces/upload-policy';
import { HostApi } from '../../consumer/services/backend/host-api';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { Overlays } from '../../navigation/overlays';
import { Permissions } from '../../platform/permissions';
import { Profile } from '../../platform/profile';
import { HostToastService } from './host-toast.service';

/** What the host's menu detail tells the host's menu list. */
export type IMenuAction = { action: 'DEAL_DELETED'; id: number } | { action: 'RELOAD_ACTIVE_DEALS' };

export interface ISheetOptions {
  buttons: ISheetButton[];
  translateButtons?: boolean;
  showCancelButton?: boolean;
  title?: string;
}

export interface ISheetButton {
  text: string;
  icon?: string;
  /** What the sheet answers with when this button is tapped. */
  returnText: string;
}

/** Delivers each message in a later turn, when the code that sent it is done. */
class LaterSubject<T> extends Subject<T> {
  override next(message: T): void {
    setTimeout(() => super.next(message));
  }
}

/** What the host's screens share. */
@Injectable({ providedIn: 'root' })
export class HostSharedService {
  readonly $MenuAction = new LaterSubject<IMenuAction>();
  /** The orders tab loads its list anew. */
  readonly updateBusinessAlerts = new LaterSubject<void>();
  /** Grant for uploads to the object store. */
  AWS?: IUploadPolicy;

  private readonly api = inject(HostApi);
  private readonly alert = inject(AlertService);
  private readonly toast = inject(HostToastService);
  private readonly translate = inject(TranslateService);
  private readonly overlays = inject(Overlays);
  private readonly permissions = inject(Permissions);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  setAWS(): void {
    this.api.get<IUploadPolicy>('aws').subscribe({
      next: ({ status, data }) => {
        if (status === 'ok') this.AWS = data;
      },
      error: () => undefined, // the photo service asks again when it needs the grant
    });
  }

  getAWS(): IUploadPolicy | undefined {
    return this.AWS;
  }

  /** Answers with the code of the tapped button. There is no answer if the user closes the sheet. */
  async openSheet(options: ISheetOptions): Promise<{ action: string }> {
    const { buttons, title = '', translateButtons, showCancelButton } = options;
    if (!buttons?.length) throw 'INVALID_BUTTONS';
    if (buttons.some((button) => !button)) throw 'INVALID_BUTTON';

    const choices: ActionSheetButton<string>[] = buttons.map(({ text, icon, returnText }) => {
      return { text: translateButtons ? this.translate.instant(text) : text, icon, data: returnText };
    });
    if (showCancelButton) choices.push({ text: this.translate.instant('CANCEL_BUTTON'), role: 'cancel' });
    const action = await this.overlays.actionSheet<string>({ header: title.trim() || undefined, buttons: choices });
    return action ? { action } : new Promise(() => undefined);
  }

  /** Uncalled: `HostToastService.say` under another name. */
  showMessage(message: string): void {
    this.toast.say(message);
  }

  /** Uncalled: a time of the server in local time: as text if there is a format. */
  convertToLocal(utcDate: Parameters<typeof fromServer>[0], checkMidnight: boolean | undefined, format: string): string;
  convertToLocal(utcDate: Parameters<typeof fromServer>[0], checkMidnight?: boolean): Dayjs;
  convertToLocal(utcDate: Parameters<typeof fromServer>[0], checkMidnight?: boolean, format?: string): string | Dayjs {
    let time = fromServer(utcDate);
    // Midnight ends the day before.
    if (checkMidnight && time.hour() === 0 && time.minute() === 0) time = time.subtract(1, 'minute');
    return format?.trim() ? time.format(format) : time;
  }

  /** Uncalled: */
  async isAlbumAuthorized(): Promise<boolean> {
    return (await this.permissions.status('photos')) === 'authorized';
  }

  /** Offers to open the device's settings. `message` is a key. */
  openNativeSettings(message: string): void {
    this.alert
      .confirmAlert(this.translate.instant(message), true, { ContinueText: 'TURN_ON_TEXT' })
      .then(() => (this.isMobileWeb ? undefined : this.permissions.openSettings()))
      .catch(() => undefined);
  }
}
