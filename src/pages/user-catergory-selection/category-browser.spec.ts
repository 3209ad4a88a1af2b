/*
 * Checks how the popular tab fills its two columns and how the search narrows titles, on seven
 * categories of which only G is not popular.
 */
import { CategoryBrowser } from './category-browser';

const list = ['A', 'B', 'C', 'D', 'E', 'F', 'G'].map((title, id) => ({
  id,
  title,
  group: title === 'G' ? 'general' : 'popular',
  parentId: null,
  iconUrl: '',
}));
const titles = (categories: { title: string }[]) => categories.map(({ title }) => title).join('');

describe('CategoryBrowser', () => {
  it('lays the popular categories out in two columns', () => {
    const browser = new CategoryBrowser(list);
    browser.select('POPULAR');
    // Positions 0, 2 and 5 make the first column; 1, 3 and 4 the second.
    expect(browser.columns.map(titles)).toEqual(['ACF', 'BDE']);
  });

  it.each([
    { search: 'g', found: 'G' },
    { search: '  ', found: 'ABCDEFG' },
    { search: 'x', found: '' },
  ])('searches all categories for "$search"', ({ search, found }) => {
    const browser = new CategoryBrowser(list);
    browser.select('ALL', search);
    expect(titles(browser.shown)).toBe(found);
  });
});
