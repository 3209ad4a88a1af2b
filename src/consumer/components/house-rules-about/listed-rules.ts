import type { IHouseRule } from '../../interfaces/house-rule';

/** The rules that are answered by yes or no; what the host typed stands in the notes. */
export function listedRules(rules: IHouseRule[], group: IHouseRule['group']): IHouseRule[] {
  return rules.filter((rule) => rule.group === group && !rule.isCustom && rule.type !== 'add');
}

/** The last text that the host wrote there. */
export function notesIn(rules: IHouseRule[], group: IHouseRule['group'], label: string): string | undefined {
  return rules.filter((rule) => rule.group === group && rule.label === label && rule.extraValue).at(-1)?.extraValue;
}
