/*
 * Collects the items of a menu from a small form and writes them out as JSON. An entry is checked
 * first, then converted to numbers and put in the list, after which the form starts afresh. The
 * list and the switch hasVariations together decide what convertToVariations writes.
 */
import { Injectable, inject } from '@angular/core';
import type { IMenuVariation } from '../../../consumer/interfaces/offer';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { Kitchens } from '../../../consumer/services/kitchens/kitchens';

/** What the menu consists of, each with a price of its own. */
@Injectable()
export class MenuItems {
  /** The last added comes first. */
  lstVariations: IMenuVariation[] = [];
  /** Else the menu is sold as one item. */
  hasVariations = true;
  /** As the host types it. */
  frmVariation: Record<'title' | 'serving' | 'price', string | number> = { title: '', serving: 1, price: 0 };

  private readonly kitchens = inject(Kitchens);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);

  /** Uncalled: */
  addVariationItem(): void {
    const { title, serving, price } = this.frmVariation;
    const fault = this.findFault();
    // Leaves the form untouched, so the host can correct the entry.
    if (fault) {
      this.srvToast.show({ message: fault, duration: 4000, showCloseButton: true }, true);
      return;
    }
    // The form may hold text or numbers, so both go through text before parsing. A serving of 2.5
    // becomes 2, while a price keeps its fraction.
    const item = { title: String(title), price: parseFloat(String(price)), serving: parseInt(String(serving)) };
    this.lstVariations.unshift(item);
    // A new object, because the added item must not follow what is typed next. The price begins at
    // the lowest of the kitchen's currency, or at 0 when there is none.
    this.frmVariation = { title: '', serving: 1, price: this.kitchens.ActiveKitchenCurrency?.minValue ?? 0 };
  }

  /** Uncalled: asks first. */
  async removeVariationItem(index: number): Promise<void> {
    const isSure = await isYes(this.srvAlert.confirmAlert('Are you sure to remove this item?'));
    if (isSure) this.lstVariations.splice(index, 1);
  }

  /** Uncalled: */
  toggleVariationCheck(): void {
    this.hasVariations = !this.hasVariations;
  }

  /** The menu's `metaData`. */
  convertToVariations(title: string, price: number | string): string {
    const whole = { title, serving: 1, price };
    // Spreads the list into a new one, so that saving again does not add the whole menu twice.
    const variations = this.hasVariations ? this.lstVariations : [...this.lstVariations, whole];
    return JSON.stringify({ variations });
  }

  private findFault(): string | undefined {
    const { title, serving, price } = this.frmVariation;
    if (!title) return 'TITLE_REQUIRED';
    // Parsing gives NaN for text and 0 for zero, and both count as missing.
    if (!parseInt(String(serving))) return 'QUANTITY_REQUIRED';
    // Tests for NaN and not for a falsy value, so that a price of 0 passes.
    return isNaN(parseFloat(String(price))) ? 'PRICE_REQUIRED' : undefined;
  }
}
