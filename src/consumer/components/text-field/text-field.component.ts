import { Component, booleanAttribute, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TypedDirective } from './typed.directive';

let count = 0;

/**
 * The app's one text field. An icon or a `dial-code` within the element stands before the text, anything else after it.
 * `refuseField` marks it by its name.
 */
@Component({
  selector: 'text-field',
  imports: [TranslatePipe, TypedDirective],
  template: `
    <ng-content select="ion-icon, .dial-code" />
    <div class="field-body">
      <label [htmlFor]="id">{{ label() | translate }}</label>
      @if (rows()) {
        <textarea
          [id]="id"
          [name]="name()"
          [rows]="rows()"
          [class.ltr]="dir() === 'ltr'"
          [attr.dir]="dir() === 'auto' && value() ? 'auto' : null"
          [attr.maxlength]="maxlength()"
          [placeholder]="hint() || label() | translate"
          [readOnly]="readonly()"
          [typed]="value()"
          (input)="take($event)"
        ></textarea>
      } @else {
        <input
          [id]="id"
          [name]="name()"
          [type]="type()"
          [class.ltr]="dir() === 'ltr'"
          [attr.dir]="dir() === 'auto' && value() ? 'auto' : null"
          [attr.autocapitalize]="dir() === 'ltr' ? 'none' : null"
          [attr.autocomplete]="autocomplete()"
          [attr.autocorrect]="dir() === 'ltr' ? 'off' : null"
          [attr.inputmode]="inputmode()"
          [attr.maxlength]="maxlength()"
          [placeholder]="hint() || label() | translate"
          [readOnly]="readonly()"
          [attr.spellcheck]="dir() === 'ltr' ? false : null"
          [typed]="value()"
          (input)="take($event)"
        />
      }
    </div>
    <ng-content />
  `,
  // The direction is the value's alone: label and icons stand as the page does.
  host: { class: 'field', '[class.hinted]': 'hint()', '[attr.dir]': 'null' },
})
export class TextFieldComponent {
  readonly name = input.required<string>();
  /** Key of the text over the value, which also stands in the empty field. */
  readonly label = input.required<string>();
  /** Key of another text for the empty field. */
  readonly hint = input('');
  readonly value = model<string | null>('');
  readonly type = input('text');
  /**
   * "auto" for what people write, "ltr" for what reads from the left in every language, such as a password: phones neither
   * capitalise nor correct it, also while it is shown.
   */
  readonly dir = input<'auto' | 'ltr' | ''>('');
  readonly autocomplete = input<string>();
  readonly inputmode = input<string>();
  readonly maxlength = input<number | string>();
  /** Makes it a text area. */
  readonly rows = input<number | string>(0);
  readonly readonly = input(false, { transform: booleanAttribute });

  protected readonly id = `text-field-${++count}`;

  protected take(event: Event): void {
    this.value.set((event.target as HTMLInputElement).value);
  }
}
