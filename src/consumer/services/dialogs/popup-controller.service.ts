import { Component, Injectable, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { Subject } from 'rxjs';

/** Empty: whoever listens to the emitters fills it. */
@Component({ selector: 'app-custom-modal', template: '' })
class CustomModal {}

/** Uncalled: holds the one modal that a service may fill with its own content. */
@Injectable({ providedIn: 'root' })
export class PopupControllerService {
  readonly $ModalActions = new Subject<unknown>();
  readonly $IGWAlertModal = new Subject<unknown>();
  readonly $IGWConfirmModal = new Subject<unknown>();
  readonly $IGWRedeemSuccessModal = new Subject<unknown>();
  readonly $IGWQRCodeModal = new Subject<unknown>();
  readonly $IGWOfferReceiptModal = new Subject<unknown>();
  readonly $IGWNumberVerificationModal = new Subject<unknown>();

  popupModal: HTMLIonModalElement | null = null;

  private readonly modals = inject(ModalController);

  /** Shows the modal, unless it is shown already. */
  async present(): Promise<HTMLIonModalElement> {
    if (this.popupModal) return this.popupModal;
    const modal = await this.modals.create({
      component: CustomModal,
      cssClass: 'gw-custom-modal',
      showBackdrop: false,
      backdropDismiss: false,
    });
    this.popupModal = modal;
    await modal.present();
    return modal;
  }

  close(): void {
    void this.popupModal?.dismiss();
    this.popupModal = null;
  }
}
