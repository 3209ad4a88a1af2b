/*
 * Shows the customer's saved addresses and, in the mode "SELECT", hands one back to whoever opened
 * the page. AddressChoice holds the selection for this page alone: it starts from preSelect, a
 * pick sets its selectedId, and closing passes on what take returns. Editing and adding happen in
 * further modals.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import { Modals } from '../../../navigation/modals';
import type { PageAnswer } from '../../../navigation/pages';
import { AddressBook } from '../../components/address-book/address-book.component';
import { PageHead } from '../../components/page-head/page-head.component';
import type { ISavedAddress, IShippingAddress } from '../../interfaces/shipping-address';
import { AddressChoice } from '../../services/account/address-choice';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';

/** The customer's delivery addresses: to manage them, or to choose where an order goes. */
@Component({
  selector: 'page-shipping-addresses',
  imports: [AddressBook, IonContent, IonIcon, PageHead, TranslatePipe],
  providers: [AddressChoice],
  templateUrl: './shipping-addresses.page.html',
})
export class ShippingAddressesPage implements OnInit {
  /** "SELECT": the page hands the chosen address back. */
  mode = '';
  /**
   * The address the opener already uses, if there is one.
   */
  preSelect?: IShippingAddress;

  protected readonly choice = inject(AddressChoice);
  protected readonly close = closePage<PageAnswer<'ShippingAddressesPage'>>();
  private readonly modals = inject(Modals);
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    void this.choice.begin(this.preSelect);
  }

  ionViewDidEnter() {
    this.ga.trackView('ShippingAddress');
  }

  protected viewDetails(address: ISavedAddress): void {
    void this.modals.open('AddShippingAddressPage', { isEditing: true, address });
  }

  /**
   * The id is stored before selectionDone runs, because that takes its answer from choice.
   */
  protected selectAddress({ id }: ISavedAddress): void {
    this.choice.selectedId = id;
    this.selectionDone();
  }

  protected selectionDone(): void {
    void this.close(this.choice.take());
  }

  /** The customer first picks the point on a map. */
  protected addShippingAddress(): void {
    void this.modals.open('SelectLocationPage', {
      openPageAfter: 'AddShippingAddressPage',
      openedAs: 'modal',
      // Runs once the map's flow is over. When selecting, a newly added address counts as chosen
      // and closes this page too; in other cases the customer stays on the list.
      dismissCallback: (answer) => {
        if (this.mode === 'SELECT' && answer.status === 'OK') this.selectAddress(answer.address);
      },
    });
  }
}
