import { Component, DestroyRef, type DoCheck, ElementRef, inject, input, output } from '@angular/core';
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
  styles: ':host { display: block }',
})
export class ListEnd implements DoCheck {
  readonly list = input.required<Pick<PagedList<object>, 'rows' | 'hasNext' | 'loadMore'>>();
  readonly loaded = output<LoadResult>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private rows?: readonly object[];
  private readonly sight = new IntersectionObserver(([{ isIntersecting }]) => {
    if (isIntersecting) void this.fillScreen();
  });

  constructor() {
    inject(DestroyRef).onDestroy(() => this.sight.disconnect());
  }

  /** The observer tells anew where the end is after each change of the rows. */
  ngDoCheck() {
    const { rows } = this.list();
    if (rows === this.rows) return;
    this.rows = rows;
    this.sight.disconnect();
    this.sight.observe(this.element);
  }

  /** Rows that leave a tall screen half empty can't be scrolled to the next ones. */
  private async fillScreen(): Promise<void> {
    const page = await this.element.closest('ion-content')!.getScrollElement();
    if (page.scrollHeight <= page.clientHeight) await this.loadMore();
  }

  protected async loadMore(scroller?: IonInfiniteScroll): Promise<void> {
    this.loaded.emit(await this.list().loadMore());
    await scroller?.complete();
  }
}
