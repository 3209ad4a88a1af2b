import type { ICategory } from '../../consumer/interfaces/category';
import { type CategoryGroup, groupsOf } from '../../consumer/services/menus/category-groups';

export type BrowserTab = 'POPULAR' | 'ALL';

/** The categories of the browser, narrowed by its tab and its search. */
export class CategoryBrowser {
  readonly groups: CategoryGroup[];
  shown: ICategory[] = [];

  constructor(private readonly all: ICategory[]) {
    this.groups = groupsOf(all);
  }

  select(tab: BrowserTab, search = ''): void {
    const ofTab = tab === 'ALL' ? this.all : this.all.filter(({ group }) => group === 'popular');
    const text = search.toLowerCase();
    this.shown = search.trim() ? ofTab.filter(({ title }) => title.toLowerCase().includes(text)) : ofTab;
  }

  /** A category of several groups stands in none. */
  membersOf({ value }: CategoryGroup): ICategory[] {
    return this.shown.filter(({ group }) => group === value);
  }

  /** Two columns, taken in turn, but for the third pair. */
  get columns(): [ICategory[], ICategory[]] {
    const isFirst = (position: number) => (position === 4 || position === 5 ? position === 5 : position % 2 === 0);
    return [
      this.shown.filter((_, position) => isFirst(position)),
      this.shown.filter((_, position) => !isFirst(position)),
    ];
  }
}
