/*
 * Lets the user tick categories and closes with the ticked ones. Opening fetches the list and
 * wraps it in a CategoryPicks, which keeps the ticks; the handlers here pass taps on to it.
 * Leaving with a choice goes through apply, which reads the ticks back.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { closePage } from '../../../navigation/close-page';
import type { PageAnswer } from '../../../navigation/pages';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { Categories } from '../../services/menus/categories';
import { CategoryPicks, type PickableCategory } from './category-picks';

/**
 * Ticks food categories and hands them back: an empty list for none, nothing when it was just closed or had none to offer.
 */
@Component({
  selector: 'page-categories-selection',
  imports: [IonContent, IonIcon, NgTemplateOutlet, TranslatePipe],
  templateUrl: './categories-selection.page.html',
  styleUrl: './categories-selection.page.scss',
})
export class CategoriesSelectionPage implements OnInit {
  /** Ids separated by commas. */
  preSelect = '';
  closeOnClear = true;
  actionBtnText = 'APPLY';

  /**
   * Empty until the list arrives, so apply answers undefined if it runs before then.
   */
  protected picks = new CategoryPicks([], '');
  protected isLoading = true;
  protected readonly close = closePage<PageAnswer<'CategoriesSelectionPage'>>();
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly srvCategories = inject(Categories);

  async ngOnInit(): Promise<void> {
    this.ga.trackView('CategoriesSelectionPage');
    // preSelect is read once, after the list has come; a later change to it has no effect on the
    // ticks.
    this.picks = new CategoryPicks(await this.srvCategories.getAllCats(), this.preSelect);
    this.isLoading = false;
  }

  protected tick(category: PickableCategory): void {
    this.picks.tick(category);
  }

  protected clear(): void {
    this.picks.clear();
    // The ticks are gone by now, so apply hands back an empty list. With closeOnClear off, the
    // page stays open.
    if (this.closeOnClear) this.apply();
  }

  protected apply(): void {
    void this.close(this.picks.categories.length ? this.picks.chosen() : undefined);
  }
}
