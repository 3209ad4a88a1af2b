/*
 * Prepares the title of a menu for display and, on request, hands the menu to `HostMenuActions`
 * for sharing. Sharing leaves the page open; `cancel` is what closes it.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { asMarkup } from '../../../base/texts';
import { SpinnerButtonComponent } from '../../../consumer/components/spinner-button/spinner-button.component';
import type { IBusiness } from '../../../consumer/interfaces/business';
import type { IHostOffer } from '../../../consumer/interfaces/offer';
import { StringManipulatePipe } from '../../../consumer/pipes/string-manipulate.pipe';
import { HostMenuActions } from '../../../consumer/services/menus/host-menu-actions';
import { closePage } from '../../../navigation/close-page';

/** Uncalled: invites the host to share a menu that was just posted. */
@Component({
  selector: 'page-share-deal',
  imports: [IonContent, SpinnerButtonComponent, StringManipulatePipe, TranslatePipe],
  templateUrl: './share-deal.page.html',
  styleUrl: './share-deal.page.scss',
})
export class ShareDealPage implements OnInit {
  /**
   * Must be set before `ngOnInit`, which reads `deal` without a check.
   */
  shareDetail!: { deal: IHostOffer; businessInfo?: IBusiness };

  /** For a text with markup. */
  protected title = '';
  protected readonly cancel = closePage();
  private readonly actions = inject(HostMenuActions);

  ngOnInit(): void {
    // `bdi` keeps a title in a right-to-left script from reordering the words around it. The title
    // passes through `asMarkup` first because it is typed text that lands inside markup.
    this.title = `<bdi>${asMarkup(this.shareDetail.deal.title)}</bdi>`;
  }

  protected share(): void {
    this.actions.shareNewMenu(this.shareDetail.deal);
  }
}
