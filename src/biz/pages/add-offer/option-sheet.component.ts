import { Component, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { EditedMenu } from './edited-menu';
import type { EditorOptionType, IEditorOption } from './editor-options';
import { MenuPickers } from './menu-pickers';

/** How far down the sheet rests, in pixels. */
const LOWERED = 100;
/** How far each step of a finger moves it. */
const STEP = 4;
/** A finger that moves less taps. */
const TAP = 6;

/** The menu's further settings, half below the edge of the page. While the host types, only their icons. */
@Component({
  selector: 'option-sheet',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './option-sheet.component.html',
  styleUrl: './option-sheet.component.scss',
})
export class OptionSheetComponent {
  readonly isCompact = input(false);
  readonly onAction = output<EditorOptionType>();

  protected bottom = LOWERED;
  protected isPanning = false;

  private readonly menu = inject(EditedMenu);
  private readonly pickers = inject(MenuPickers);
  private lastY?: number;
  private isPanMovingUp = false;

  protected get isRaised(): boolean {
    return this.bottom < LOWERED;
  }

  protected get options(): IEditorOption[] {
    return this.menu.options.filter(({ isHide }) => !isHide);
  }

  protected isOn(type: EditorOptionType): boolean {
    const { isDeliverable, isShipable } = this.menu.offerData;
    return type === 'delivery' ? isDeliverable : isShipable;
  }

  protected toggle(type: EditorOptionType, isOn: boolean): void {
    if (type === 'delivery') this.pickers.deliveryChange(isOn);
    else this.pickers.onShipableChnage(isOn);
  }

  protected openMenu(): void {
    this.bottom = this.isRaised ? LOWERED : 0;
  }

  protected startPan({ clientY, isPrimary }: PointerEvent): void {
    if (isPrimary) this.lastY = clientY;
  }

  protected pan({ clientY, buttons, pointerId, currentTarget }: PointerEvent): void {
    if (!buttons || this.lastY === undefined || clientY === this.lastY) return;
    if (!this.isPanning) {
      if (Math.abs(clientY - this.lastY) < TAP) return;
      this.isPanning = true;
      // The click at the end is then none of the row's.
      (currentTarget as Element).setPointerCapture(pointerId);
    }
    this.isPanMovingUp = clientY < this.lastY;
    this.lastY = clientY;
    this.bottom = Math.min(LOWERED, Math.max(0, this.bottom + (this.isPanMovingUp ? -STEP : STEP)));
  }

  protected endPan(): void {
    if (this.isPanning) this.bottom = this.isPanMovingUp ? 0 : LOWERED;
    this.isPanning = false;
    this.lastY = undefined;
  }
}
