/*
 * Presents two ways of serving a menu and closes with the selected one. The selection starts as
 * 'family', is replaced by the opener's preSelect before the first drawing, and then follows the
 * taps.
 */
import { Component, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

/**
 * The value is what goes back to the opener and what preSelect has to match; the other fields are
 * for display.
 */
const STYLES = [
  {
    value: 'family',
    heading: 'FAMILY',
    explanation: 'THE_FOOD_WILL_BE_SERVED_IN_FAMILY_STYLE',
    picture: 'paella.webp',
  },
  {
    value: 'individual',
    heading: 'INDIVIDUAL',
    explanation: 'INDIVIDUAL_HEADING_SUPPORT_TEXT',
    picture: 'noodles.webp',
  },
];

/** Uncalled: whether a menu is shared at the table or served to each guest. Hands back the style. */
@Component({
  selector: 'page-select-menu-style',
  imports: [IonContent, IonIcon, PageHead, TranslatePipe],
  templateUrl: './select-menu-style.page.html',
  styleUrl: './select-menu-style.page.scss',
})
export class SelectMenuStylePage implements OnInit {
  /**
   * Read once, in ngOnInit. A value that isn't in STYLES is kept and handed back unless the user
   * taps a style.
   */
  preSelect?: string;
  /** Only explains the styles. */
  viewOnly = false;

  protected readonly styles = STYLES;
  protected selectedStyle = 'family';
  protected readonly close = closePage<PageAnswer<'SelectMenuStylePage'>>();

  ngOnInit(): void {
    // An empty string leaves 'family' in place.
    if (this.preSelect) this.selectedStyle = this.preSelect;
  }

  protected selectStyle(style: string): void {
    this.selectedStyle = style;
  }

  protected done(): void {
    void this.close(this.selectedStyle);
  }
}
