/*
 * Checks CategoryPicks against one small shared list: which ids start ticked, how the groups are
 * ordered and filled, and how ticks travel between a parent and its sub-categories.
 */
import type { ICategory } from '../../interfaces/category';
import { CategoryPicks } from './category-picks';

const category = (id: number, title: string, group: string, parentId: number | null = null): ICategory => ({
  id,
  title,
  group,
  parentId,
  iconUrl: '',
});
/**
 * Deliberately unsorted. The lower-case "soups" shows the order by character codes, in which
 * capitals come first, and "Bakes" does not name "all" although it must appear there.
 */
const LIST = [
  category(12, 'soups', 'warm dishes,all'),
  category(1, 'Asian', 'general,popular,all'),
  category(2, 'Thai', 'all', 1),
  category(3, 'Lao', 'all', 1),
  category(30, 'Bakes', 'general'),
];
const titles = (categories: ICategory[]) => categories.map(({ title }) => title);

describe('CategoryPicks', () => {
  it('ticks exactly the given ids and leaves the shared list alone', () => {
    const picks = new CategoryPicks(LIST, '12,30');
    expect(titles(picks.chosen())).toEqual(['Bakes', 'soups']);
    expect(LIST[0]).not.toHaveProperty('isSelected');
  });

  it('shows the popular group first, then the general one, and all categories under "all"', () => {
    const picks = new CategoryPicks(LIST, '');
    const sections = picks.groups.map((group) => [group.title, ...titles(picks.membersOf(group))]);
    expect(sections).toEqual([
      ['Most Popular', 'Asian'],
      ['Type', 'Asian', 'Bakes'],
      ['Warm Dishes', 'soups'],
      ['All', 'Asian', 'Bakes', 'soups'],
    ]);
  });

  // Sub-categories are sorted too, so subCats[0] is Lao, not Thai. Ticking Asian then sets both,
  // and the last tick takes Lao off again, which leaves Asian and Thai.
  it('takes sub-categories along with their parent, not the other way round', () => {
    const picks = new CategoryPicks(LIST, '');
    const [asian] = picks.categories;
    picks.tick(asian.subCats[0]);
    expect([picks.canClear, titles(picks.chosen())]).toEqual([false, ['Lao']]);

    picks.tick(asian);
    picks.tick(asian.subCats[0]);
    expect([picks.canClear, titles(picks.chosen())]).toEqual([true, ['Asian', 'Thai']]);
    picks.clear();
    expect(picks.chosen()).toEqual([]);
  });
});
