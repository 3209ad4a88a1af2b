import { Injectable, inject } from '@angular/core';
import { Dialog } from '@capacitor/dialog';
import { EKeyboardTypes } from '../consumer/interfaces/enums';
import { Overlays } from '../navigation/overlays';
import { Profile } from './profile';

interface PromptAnswer {
  /** Position of the chosen button, counted from 1; 0 if there was none. */
  buttonIndex: number;
  input1: string;
}

/** The others show the usual keyboard. */
const KEYBOARDS: Partial<Record<EKeyboardTypes, string>> = {
  [EKeyboardTypes.UIKeyboardTypeURL]: 'url',
  [EKeyboardTypes.UIKeyboardTypeNumberPad]: 'numeric',
  [EKeyboardTypes.UIKeyboardTypePhonePad]: 'tel',
  [EKeyboardTypes.UIKeyboardTypeEmailAddress]: 'email',
  [EKeyboardTypes.UIKeyboardTypeDecimalPad]: 'decimal',
  [EKeyboardTypes.UIKeyboardTypeWebSearch]: 'search',
  [EKeyboardTypes.UIKeyboardTypeASCIICapableNumberPad]: 'numeric',
};

const ROLES = ['accept', 'cancel'];

/** The phone's own dialogs. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly overlays = inject(Overlays);
  private readonly onDevice = inject(Profile).kind === 'device';

  async alert(message: string, title: string, button: string): Promise<void> {
    if (this.onDevice) return Dialog.alert({ message, title, buttonTitle: button });
    await this.overlays.alert({ header: title, message, buttons: [button] });
  }

  /** Whether the user chose `accept`. */
  async confirm(message: string, title: string, [refuse, accept]: [string, string]): Promise<boolean> {
    if (this.onDevice) {
      const { value } = await Dialog.confirm({ message, title, okButtonTitle: accept, cancelButtonTitle: refuse });
      return value;
    }
    return this.overlays.confirm({ header: title, message }, refuse, accept);
  }

  /**
   * Asks for one line of text. No plugin can choose the keyboard or limit the
   * length, so this dialog is drawn by the app on phones, too.
   */
  async prompt(
    message: string,
    title: string,
    buttonLabels = ['OK', 'Cancel'],
    defaultText = '',
    keyboardType: EKeyboardTypes = EKeyboardTypes.UIKeyboardTypeDefault,
    maxLength?: number,
  ): Promise<PromptAnswer> {
    const { role, data } = await this.overlays.alert({
      header: title,
      message,
      inputs: [
        {
          name: 'input1',
          value: defaultText,
          attributes: { 'aria-label': title, inputmode: KEYBOARDS[keyboardType], maxlength: maxLength },
        },
      ],
      // The first label is the way forward, which stands last on the screen.
      buttons: buttonLabels.map((text, index) => ({ text, role: ROLES[index] })).reverse(),
    });
    return { buttonIndex: ROLES.indexOf(role ?? '') + 1, input1: data?.values.input1 ?? '' };
  }
}
