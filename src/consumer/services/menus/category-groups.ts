import { capitalize } from '../../../base/texts';
import type { ICategory } from '../../interfaces/category';

export interface CategoryGroup {
  /** As the categories name it. */
  value: string;
  /** The same in every language. */
  title: string;
}

const FIRST = [
  { value: 'popular', title: 'Most Popular' },
  { value: 'general', title: 'Type' },
];

/** The groups that these categories name: the popular ones first, then the general ones, the others as they come. */
export function groupsOf(categories: Pick<ICategory, 'group'>[]): CategoryGroup[] {
  const values = [...new Set(categories.flatMap(({ group }) => group.split(',')))];
  const others = values.filter((value) => !FIRST.some((group) => group.value === value));
  return [
    ...FIRST.filter((group) => values.includes(group.value)),
    ...others.map((value) => ({ value, title: capitalize(value) })),
  ];
}
