/*
 * Shows the slides and, on leaving, sets a flag in the user's config before closing the page. The
 * button in the header and the back key both go through `close`, so the flag is set either way.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SlideStripComponent } from '../../consumer/components/slide-strip/slide-strip.component';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { onBackKey } from '../../navigation/on-back-key';

const SLIDES = [
  { text: 'MENU_TUT_1', picture: 'illustration-name.svg' },
  { text: 'MENU_TUT_2', picture: 'illustration-cash.svg' },
  { text: 'MENU_TUT_3', picture: 'illustration-photos.svg' },
  { text: 'MENU_TUT_4', picture: 'illustration-hours.svg' },
  { text: 'MENU_TUT_6', picture: 'illustration-orders.svg' },
];

/** Uncalled: how a menu is made, in five slides. */
@Component({
  selector: 'page-create-menu-tutorial',
  imports: [SlideStripComponent, TranslatePipe],
  template: `
    <header class="page-head">
      <button type="button" class="button plain" (click)="close()">
        {{ (step < slides.length - 1 ? 'SKIP' : 'CONTINUE') | translate }}
      </button>
    </header>
    <slide-strip [slides]="slides" [(step)]="step" />
  `,
  styles: `
    .page-head {
      justify-content: flex-end;
    }
  `,
})
export class CreateMenuTutorialPage {
  protected readonly slides = SLIDES;
  /**
   * Bound both ways to the strip. With five slides the button reads SKIP at steps 0 to 3 and
   * CONTINUE at step 4.
   */
  protected step = 0;

  private readonly leave = closePage();
  private readonly srvUser = inject(UserService);

  constructor() {
    onBackKey(() => {
      void this.close();
      return true;
    });
  }

  protected async close(): Promise<void> {
    const user = this.srvUser.get();
    // Set on the object that the service handed out, because `save` takes no argument. It comes
    // before leaving, and the page does not wait for the saving.
    user.config.showMenuTutorial = true;
    this.srvUser.save(); // at worst the tutorial comes again
    await this.leave();
  }
}
