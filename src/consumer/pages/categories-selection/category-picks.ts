import type { ICategory } from '../../interfaces/category';
import { type CategoryGroup, groupsOf } from '../../services/menus/category-groups';

export interface PickableCategory extends ICategory {
  isSelected: boolean;
  subCats: PickableCategory[];
}

/** The categories to tick, on copies of their own. */
export class CategoryPicks {
  readonly groups: CategoryGroup[];
  /** Those without a parent, by title. */
  readonly categories: PickableCategory[];

  constructor(all: ICategory[], preSelect: string) {
    const chosen = preSelect.split(',');
    const copies = structuredClone(all)
      .map((category) => ({ ...category, isSelected: chosen.includes(String(category.id)), subCats: [] }))
      .sort(byTitle);
    this.groups = groupsOf(all);
    this.categories = copies
      .filter(({ parentId }) => !parentId)
      .map((category) => ({
        ...category,
        subCats: copies.filter(({ parentId }) => String(parentId) === String(category.id)),
      }));
  }

  /** Ticked sub-categories alone do not count. */
  get canClear(): boolean {
    return this.categories.some(({ isSelected }) => isSelected);
  }

  /** Everything is a member of "all", whether it says so or not. */
  membersOf({ value }: CategoryGroup): PickableCategory[] {
    return value === 'all' ? this.categories : this.categories.filter(({ group }) => group.split(',').includes(value));
  }

  /** A category takes its sub-categories along, not the other way round. */
  tick(category: PickableCategory): void {
    category.isSelected = !category.isSelected;
    for (const sub of category.subCats) sub.isSelected = category.isSelected;
  }

  clear(): void {
    for (const category of this.everyOne()) category.isSelected = false;
  }

  chosen(): ICategory[] {
    return this.everyOne().filter(({ isSelected }) => isSelected);
  }

  private everyOne(): PickableCategory[] {
    return [...this.categories, ...this.categories.flatMap(({ subCats }) => subCats)];
  }
}

/** By character codes, as the server's other lists are. */
function byTitle(a: ICategory, b: ICategory): number {
  return a.title < b.title ? -1 : a.title > b.title ? 1 : 0;
}
