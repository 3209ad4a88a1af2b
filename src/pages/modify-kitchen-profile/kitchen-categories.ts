import type { ICategory } from '../../consumer/interfaces/category';
import type { KitchenForm } from './kitchen-form';

export type CategoryChip = ICategory & { isSelected: boolean };

const SHOWN = 5;

/** The categories of a kitchen and the few that are offered as chips. A chosen one may have no chip. */
export class KitchenCategories {
  /** The wizard's own: it has those that are chosen. */
  form: Pick<KitchenForm, 'kitchenCats'> = { kitchenCats: [] };
  lstCategories: CategoryChip[] = [];

  /** Offers what the host likes to eat and popular food; a new kitchen starts with the former. */
  load(all: ICategory[], preferred: ICategory[], isNewKitchen: boolean): void {
    if (this.form.kitchenCats.length >= SHOWN) {
      this.offer(this.form.kitchenCats);
      return;
    }
    const liked = new Set(preferred.map(({ id }) => id));
    const popular = all.filter(({ group, id }) => group.split(',').includes('popular') && !liked.has(id));
    if (isNewKitchen)
      this.form.kitchenCats = [...this.form.kitchenCats, ...preferred.filter(({ id }) => !this.has(id))];
    this.offer([...popular.slice(0, Math.max(SHOWN - preferred.length, 0)), ...preferred]);
  }

  selectCat(chip: CategoryChip): void {
    chip.isSelected = !chip.isSelected;
    this.form.kitchenCats = this.form.kitchenCats.filter(({ id }) => id !== chip.id);
    if (chip.isSelected) this.form.kitchenCats.push(chip);
  }

  /** Takes over what was ticked in the list of all categories; the first of them get the chips. */
  replace(chosen: ICategory[]): void {
    this.form.kitchenCats = chosen;
    const others = chosen.length ? this.lstCategories.filter(({ id }) => !this.has(id)) : this.lstCategories;
    this.offer(chosen.length ? [...chosen, ...others].slice(0, SHOWN) : others);
  }

  private offer(categories: ICategory[]): void {
    this.lstCategories = categories.map((category) => ({ ...category, isSelected: this.has(category.id) }));
  }

  private has(id: number): boolean {
    return this.form.kitchenCats.some((category) => category.id === id);
  }
}
