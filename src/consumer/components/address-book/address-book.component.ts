/*
 * Shows the saved addresses held by the injected `AddressChoice` and passes deletions to
 * `SavedAddresses`. The inputs decide whether the user is choosing and which rows may be deleted,
 * and a chosen address leaves through `picked`. The page has to provide `AddressChoice`, because
 * the delete rule here counts the same list.
 */
import { Component, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import type { ISavedAddress } from '../../interfaces/shipping-address';
import { AddressChoice } from '../../services/account/address-choice';
import { SavedAddresses } from '../../services/account/saved-addresses';
import { AddressLinesComponent } from '../address-lines/address-lines.component';

/** The user's delivery addresses: to choose one, or to open and delete them. Its page provides `AddressChoice`. */
@Component({
  selector: 'address-book',
  imports: [
    AddressLinesComponent,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonSpinner,
    TranslatePipe,
  ],
  templateUrl: './address-book.component.html',
  styleUrl: './address-book.component.scss',
})
export class AddressBook {
  readonly isChoosing = input.required<boolean>();
  /** Tells home, work and other places apart. */
  readonly showsTypes = input(false);
  /** The only address cannot be deleted. */
  readonly keepsLast = input(false);
  readonly picked = output<ISavedAddress>();

  protected readonly choice = inject(AddressChoice);
  private readonly savedAddresses = inject(SavedAddresses);

  /**
   * The default address can never be deleted. With `keepsLast`, another one can go only while the
   * list holds at least two: a single address gives 1 > 1, so it stays.
   */
  protected canDelete({ isDefault }: ISavedAddress): boolean {
    return !isDefault && (!this.keepsLast() || this.choice.addresses.length > 1);
  }

  /**
   * Only a deletion that did not end in 'OK' slides the row shut again, since its address is still
   * there.
   */
  protected async deleteAddress(address: ISavedAddress, entry: IonItemSliding): Promise<void> {
    if ((await this.savedAddresses.deleteAddress(address)) !== 'OK') await entry.close();
  }
}
