import { Component, input, output } from '@angular/core';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import type { LoadResult, PagedList } from '../../services/backend/paged-list';

/** Stands after the rows of a list, and loads the next ones when the user gets there. */
@Component({
  selector: 'list-end',
  imports: [IonInfiniteScroll, IonInfiniteScrollContent],
  template: `
    @if (list().hasNext) {
      <ion-infinite-scroll #scroller (ionInfinite)="loadMore(scroller)">
        <ion-infinite-scroll-content loadingSpinner="crescent" />
      </ion-infinite-scroll>
    }
  `,
})
export class ListEnd {
  readonly list = input.required<Pick<PagedList<object>, 'hasNext' | 'loadMore'>>();
  readonly loaded = output<LoadResult>();

  protected async loadMore(scroller: IonInfiniteScroll): Promise<void> {
    this.loaded.emit(await this.list().loadMore());
    await scroller.complete();
  }
}
