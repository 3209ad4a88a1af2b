/*
 * Lets the user pick a saved address or add one, and closes with the address picked. The mode
 * decides what a tap does: it either moves the mark kept in AddressChoice, which the button later
 * hands back, or closes the page at once. New addresses come from the map page and are stored
 * through SavedAddresses. AddressChoice is provided by the component itself, so each instance of
 * the page has a mark of its own.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { AddressBook } from '../../consumer/components/address-book/address-book.component';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import type { ISavedAddress, IShippingAddress } from '../../consumer/interfaces/shipping-address';
import { AddressChoice } from '../../consumer/services/account/address-choice';
import { SavedAddresses } from '../../consumer/services/account/saved-addresses';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { LoadingService } from '../../navigation/loading.service';
import { Modals } from '../../navigation/modals';
import type { PageAnswer } from '../../navigation/pages';

/** Uncalled: an older address book, which saves new addresses as the map finds them. */
@Component({
  selector: 'page-addresses-list',
  imports: [AddressBook, IonContent, IonIcon, PageHead, TranslatePipe],
  providers: [AddressChoice],
  templateUrl: './addresses-list.page.html',
})
export class AddressesListPage implements OnInit {
  /** "SELECT": a tap marks an address, the button hands it back. */
  mode = '';
  /**
   * Looked at once, in ngOnInit; a later change has no effect on the choice.
   */
  preSelect?: IShippingAddress;

  protected readonly choice = inject(AddressChoice);
  protected readonly close = closePage<PageAnswer<'AddressesListPage'>>();
  private readonly srvUser = inject(UserService);
  private readonly savedAddresses = inject(SavedAddresses);
  private readonly modals = inject(Modals);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly ga = inject(GoogleAnalyticsService);

  ngOnInit() {
    this.ga.trackView('AddressesListPage');
    // Not in the constructor, where preSelect would still be undefined.
    void this.choice.begin(this.preSelect);
  }

  protected pick(address: ISavedAddress): void {
    // Any mode other than exactly "SELECT", the initial empty one included, closes the page with
    // the tapped address.
    if (this.mode === 'SELECT') this.choice.selectedId = address.id;
    else void this.close(address);
  }

  protected selectionDone(): void {
    void this.close(this.choice.take());
  }

  protected async addAddress(): Promise<void> {
    const { latitude, longitude } = this.srvUser.get();
    // The map gets the coordinates held for the user as its starting point.
    const found = await this.modals.open('SelectCustAddressPage', {
      isCustomerSelectLoc: true,
      location: { latitude, longitude },
    });
    // Whoever leaves the map without choosing gives no object back, so nothing is stored and no
    // loader appears.
    if (typeof found !== 'object') return;

    this.srvLoader.showLoading();
    // A falsy answer means that the address was not stored. The loader stays up until the answer
    // is there and goes after success and failure alike.
    if (!(await this.savedAddresses.addAddress(found))) this.srvToast.say('GENERAL_ERROR');
    this.srvLoader.hideLoading();
  }
}
