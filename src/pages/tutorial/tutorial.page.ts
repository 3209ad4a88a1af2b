/*
 * Leads through a strip of slides with one button, which moves on and, on the last slide, closes.
 * Closing first notes in the user's settings that the tutorial has been shown. After that the page
 * is left or, for someone from the kitchen tab, the next page is opened.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SlideStripComponent } from '../../consumer/components/slide-strip/slide-strip.component';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { Modals } from '../../navigation/modals';

const SLIDES = [
  { text: 'REGISTER_AS_OPPOR_AS_HOST', picture: 'entry-host.webp' },
  { text: 'GENERATE_YOU_BIZ_LEADS_WITH_KITCHNIEST', picture: 'illustration-kitchens.svg' },
  { text: 'TUTORIAL_3', picture: 'illustration-checked-in.svg' },
  { text: 'TUTORIAL_4', picture: 'illustration-request-pending.svg' },
  { text: 'TUTORIAL_5', picture: 'illustration-orders.svg' },
  { text: 'TUTORIAL_6', picture: 'illustration-cash.svg' },
  { text: 'TUTORIAL_7', picture: 'illustration-delivered.svg' },
];

/** Uncalled: what hosting is about, in seven slides. */
@Component({
  selector: 'page-tutorial',
  imports: [SlideStripComponent, TranslatePipe],
  templateUrl: './tutorial.page.html',
  styleUrl: './tutorial.page.scss',
})
export class TutorialPage {
  /** Leads on to a kitchen, or to an account first, and can't be skipped. */
  isFromKitchenTab = false;

  protected readonly slides = SLIDES;
  protected step = 0;

  private readonly leave = closePage();
  private readonly srvUser = inject(UserService);
  private readonly modals = inject(Modals);

  protected get isLast(): boolean {
    // Steps count from 0, so the last of the seven slides is step 6.
    return this.step === SLIDES.length - 1;
  }

  protected continue(strip: SlideStripComponent): void {
    // Taps during the movement are dropped, so that a quick double tap doesn't count twice.
    if (strip.isSliding) return;
    if (this.isLast) void this.close();
    else strip.slideToNext();
  }

  protected async close(): Promise<void> {
    const user = this.srvUser.get();
    // Noted before the ways part, so it holds for both of them.
    user.config.showMainTutorial = false;
    this.srvUser.save();
    if (!this.isFromKitchenTab) await this.leave();
    else await this.modals.open(this.srvUser.isRegistered() ? 'ModifyKitchenProfilePage' : 'SignupPage');
  }
}
