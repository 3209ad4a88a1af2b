import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../../../navigation/overlays';
import { Dialogs } from '../../../platform/dialogs';
import { Profile } from '../../../platform/profile';
import { EKeyboardTypes } from '../../interfaces/enums';

/** Texts are keys, except the placeholder. */
export interface IPromptOptions {
  title?: string;
  message?: string;
  inputPlaceholder?: string;
  inputType?: 'text' | 'number' | 'tel' | 'email' | 'url';
  okButtonText?: string;
  cancelButtonText?: string;
  keyboardType?: EKeyboardTypes;
  maxLength?: number;
}

@Injectable({ providedIn: 'root' })
export class Prompts {
  private readonly dialogs = inject(Dialogs);
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;

  /** Asks for one line of text; undefined if the user cancels. */
  takeInputInAlert(options: IPromptOptions): Promise<string | undefined> {
    const answer = this.isMobileWeb ? this.askInPage(options) : this.askNatively(options);
    return answer.catch(() => undefined);
  }

  private async askNatively(options: IPromptOptions): Promise<string | undefined> {
    const { title, message, accept, refuse } = this.texts(options);
    const { keyboardType = EKeyboardTypes.UIKeyboardTypeDefault, maxLength = 100 } = options;
    const labels = [accept, refuse];
    const { buttonIndex, input1 } = await this.dialogs.prompt(message, title, labels, '', keyboardType, maxLength);
    return buttonIndex === 1 ? input1 : undefined;
  }

  private async askInPage(options: IPromptOptions): Promise<string | undefined> {
    const { title, message, accept, refuse } = this.texts(options);
    const { inputPlaceholder: placeholder, inputType: type = 'text' } = options;
    const { role, data } = await this.overlays.alert({
      header: title,
      message,
      inputs: [{ name: 'input1', type, placeholder, attributes: { 'aria-label': title } }],
      buttons: [
        { text: refuse, role: 'cancel' },
        { text: accept, role: 'accept' },
      ],
    });
    return role === 'accept' ? data?.values?.input1 : undefined;
  }

  private texts({ title, message, okButtonText = 'OK', cancelButtonText = 'CANCEL' }: IPromptOptions) {
    const text = (key?: string): string => (key ? this.translate.instant(key) : '');
    return { title: text(title), message: text(message), accept: text(okButtonText), refuse: text(cancelButtonText) };
  }
}
