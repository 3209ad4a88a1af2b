import { Injectable } from '@angular/core';

export interface PromptAnswer {
  /** Position of the chosen button, counted from 1; 0 if there was none. */
  buttonIndex: number;
  input1: string;
}

/** The phone's own dialogs. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  alert!: (message: string, title: string, button: string) => Promise<void>;
  /** Answers with the position of the chosen button, counted from 1; 0 if there was none. */
  confirm!: (message: string, title: string, buttons: [string, string]) => Promise<number>;
  /** One line of text. `keyboardType` is one of EKeyboardTypes. */
  prompt!: (
    message: string,
    title: string,
    buttons?: string[],
    defaultText?: string,
    keyboardType?: number,
    maxLength?: number,
  ) => Promise<PromptAnswer>;
}
