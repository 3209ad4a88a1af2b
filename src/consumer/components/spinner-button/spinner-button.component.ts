import { NgTemplateOutlet } from '@angular/common';
import { Component, HostAttributeToken, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { BusyDirective } from '../busy/busy.directive';

/**
 * A button that shows a spinner while the page is busy with what it started. The classes that a page writes on the
 * element are those of the button itself: `outline`, `quiet`, `plain`, `small-button`, `wide`.
 */
@Component({
  selector: 'spinner-button',
  imports: [BusyDirective, IonIcon, NgTemplateOutlet, TranslatePipe],
  templateUrl: './spinner-button.component.html',
  styleUrl: './spinner-button.component.scss',
})
export class SpinnerButtonComponent {
  /** Key of the caption, or the caption itself. */
  readonly text = input('');
  /** "submit" sends the form around the button. */
  readonly type = input('');
  readonly disabled = input(false);
  readonly showSpinner = input(false);
  readonly iconName = input('');
  /** "start" or "end"; without it neither icon nor count show. */
  readonly iconPosition = input('');
  readonly showCount = input(false);
  readonly count = input(0);
  readonly onAction = output();

  protected readonly look = inject(new HostAttributeToken('class'), { optional: true }) ?? '';
}
