/*
 * Draws a row of icon buttons, one for each channel that the page has switched on, and hands the
 * prepared message to `ShareService` when one is tapped. The flags decide which entries of a fixed
 * list remain; the template draws those and passes the entry's `app` back to `share`. Message,
 * subject, link and picture are read only at the tap, so later changes to them still count.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chatbubbleOutline, logoFacebook, logoInstagram, logoTwitter, logoWhatsapp } from 'ionicons/icons';
import { ShareService } from '../../services/dialogs/share.service';

// `ion-icon` finds these by name only once they are registered; `chatbubbleOutline` answers to
// `chatbubble-outline`.
addIcons({ chatbubbleOutline, logoFacebook, logoInstagram, logoTwitter, logoWhatsapp });

/** Uncalled: one button for each way to share a prepared message. */
@Component({
  selector: 'share-via',
  imports: [IonIcon, TranslatePipe],
  template: `
    @for (channel of channels(); track channel.app) {
      <button
        type="button"
        class="icon-button"
        [attr.aria-label]="channel.name | translate"
        (click)="share(channel.app)"
      >
        <ion-icon aria-hidden="true" [name]="channel.icon" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-2);
    }
    button {
      background: var(--surface-sunken);
    }
  `,
})
export class ShareViaComponent {
  /**
   * Wins over the single flags: with it on, a flag left at false hides nothing.
   */
  readonly all = input(false);
  readonly facebook = input(false);
  readonly twitter = input(false);
  readonly whatsapp = input(false);
  readonly instagram = input(false);
  readonly sms = input(false);
  readonly more = input(false);
  readonly message = input('');
  readonly subject = input('');
  readonly url = input('');
  readonly imageUrl = input('');

  /**
   * The order here is the order on screen, whatever flags are set: `sms` and `facebook` give
   * Facebook, then SMS. `app` must stay unique, as the template tracks the buttons by it.
   */
  protected readonly channels = computed(() =>
    [
      { app: 'facebook', name: 'Facebook', icon: 'logo-facebook', isShown: this.facebook() },
      { app: 'twitter', name: 'Twitter', icon: 'logo-twitter', isShown: this.twitter() },
      { app: 'whatsapp', name: 'WhatsApp', icon: 'logo-whatsapp', isShown: this.whatsapp() },
      { app: 'instagram', name: 'Instagram', icon: 'logo-instagram', isShown: this.instagram() },
      { app: 'sms', name: 'SMS', icon: 'chatbubble-outline', isShown: this.sms() },
      { app: 'more', name: 'MORE', icon: 'ellipsis-horizontal', isShown: this.more() },
    ].filter((channel) => channel.isShown || this.all()),
  );

  private readonly srvShare = inject(ShareService);

  protected share(app: string): void {
    // The picture goes before the link. Both are strings, so the compiler would not notice a swap.
    this.srvShare.canShareVia(app, this.message(), this.subject(), this.imageUrl(), this.url());
  }
}
