/*
 * Checks which categories KitchenCategories offers as chips and which ones its form keeps. Chips
 * are written as ids with a star for a chosen one, so one string covers order and selection
 * together. The table covers the first offer made by load, while the second test carries one
 * instance through taps and replacements, where each step builds on the chips left by the last.
 */
import type { ICategory } from '../../consumer/interfaces/category';
import { KitchenCategories } from './kitchen-categories';

const category = (id: number, group = 'all') => ({ id, group, title: `${id}` }) as ICategory;
const popular = [1, 2, 3, 4, 5, 6].map((id) => category(id, 'popular,all'));
const all = [category(10), ...popular, category(11)];

const chips = ({ lstCategories }: KitchenCategories) =>
  lstCategories.map(({ id, isSelected }) => (isSelected ? `${id}*` : `${id}`)).join(' ');
const chosen = ({ form }: KitchenCategories) => form.kitchenCats.map(({ id }) => id).join(' ');

// With 2 and 11 liked, three of the five places are left for popular food, and 2 is dropped from
// it, which gives 1 3 4 2 11. Only a new kitchen also adds the liked ones to its form.
it.each([
  { name: 'a new kitchen', liked: [], isNew: true, shown: '1 2 3 4 5', kept: '' },
  { name: 'a new kitchen of an eater', liked: [2, 11], isNew: true, shown: '1 3 4 2* 11*', kept: '2 11' },
  { name: 'an old kitchen', mine: [10, 11, 12], liked: [], shown: '1 2 3 4 5', kept: '10 11 12' },
  { name: 'an old kitchen of an eater', mine: [10, 2], liked: [2, 11], shown: '1 3 4 2* 11', kept: '10 2' },
  { name: 'a kitchen of five', mine: [7, 8, 9, 10, 11], liked: [1], shown: '7* 8* 9* 10* 11*', kept: '7 8 9 10 11' },
])('offers food to $name', ({ mine = [], liked, isNew = false, shown, kept }) => {
  const categories = new KitchenCategories();
  categories.form = { kitchenCats: mine.map((id) => category(id)) };
  const preferred = liked.map((id) => category(id));
  categories.load(all, preferred, isNew);
  expect(chips(categories)).toBe(shown);
  expect(chosen(categories)).toBe(kept);
});

it('follows the taps and the list of all categories', () => {
  const categories = new KitchenCategories();
  categories.load(all, [], true);
  categories.selectCat(categories.lstCategories[1]);
  categories.selectCat(categories.lstCategories[0]);
  expect(chosen(categories)).toBe('2 1');
  categories.selectCat(categories.lstCategories[1]);
  expect(chosen(categories)).toBe('1');

  categories.replace([category(11), category(3)]);
  expect(chips(categories)).toBe('11* 3* 1 2 4');
  // Six are chosen but only five get a chip; 12 stays in the form without one.
  categories.replace([category(7), category(8), category(9), category(10), category(11), category(12)]);
  expect(chips(categories)).toBe('7* 8* 9* 10* 11*');
  expect(chosen(categories)).toBe('7 8 9 10 11 12');
  categories.replace([]);
  expect(chips(categories)).toBe('7 8 9 10 11');
  expect(chosen(categories)).toBe('');
});
