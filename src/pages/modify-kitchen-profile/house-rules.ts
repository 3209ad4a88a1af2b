import { dayjs } from '../../base/dates';
import type { IHouseRule } from '../../consumer/interfaces/house-rule';
import { Constants } from '../../consumer/services/backend/constants';

type Row = [IHouseRule['group'], step: number, type: IHouseRule['type'], label: string];

const ROWS: Row[] = [
  ['VERIFICATION_REQUIREMENT', 1, 'toggle', 'GOVERMENT_ID'],
  ['VERIFICATION_REQUIREMENT', 1, 'toggle', 'RECOMMENDED_OTHER_HOST'],
  ['RULE', 2, 'toggle', 'SUITABLE_FOR_CHILDREN(2-12)'],
  ['RULE', 2, 'toggle', 'SUITABLE_FOR_INFACTS(0-2)'],
  ['RULE', 2, 'toggle', 'PET_ALLOWED'],
  ['RULE', 2, 'toggle', 'SMOKING_ALLOWD'],
  ['RULE', 2, 'add', 'ADDITIONAL_RULES'],
  ['ABOUT', 3, 'toggle', 'MUST_CLIMB_STAIRS'],
  ['ABOUT', 3, 'toggle', 'NOISY'],
  ['ABOUT', 3, 'toggle', 'PET_IN_HOME'],
  ['ABOUT', 3, 'toggle', 'PARKING_AVAILBILITY'],
  ['ABOUT', 3, 'toggle', 'SURVEILIANCE_OR_RECORDING_DEVICES'],
  ['ABOUT', 3, 'add', 'ADDITIONAL_NOTES'],
];

/** What a new kitchen begins with: nothing is asked of guests, nothing is allowed. */
export function defaultRules(): IHouseRule[] {
  return ROWS.map(([group, step, type, label], id) => ({
    id,
    dateUpdated: '',
    isCustom: false,
    group,
    type,
    label,
    step,
    value: false,
    ...(type === 'add' && { isEditing: false }),
  }));
}

/** A rule in the host's own words, from the row that offers to add one. */
export function customRule({ group, step }: IHouseRule, id: number, label: string): IHouseRule {
  return { id, dateUpdated: now(), isCustom: true, group, type: 'text', label, step, value: true };
}

/** Uncalled: opens and closes the text of an "add" row, which holds as long as there is one. */
export function modifySetting(rule: IHouseRule, action: 'ADD' | 'EDIT' | 'DONE'): void {
  rule.isEditing = action !== 'DONE';
  rule.value = rule.isEditing || !!rule.extraValue;
  if (!rule.isEditing) rule.isCustom = rule.value;
}

/** Uncalled: the host has switched the rule. */
export function settingChanged(rule: IHouseRule): void {
  rule.dateUpdated = now();
}

const now = () => dayjs.utc().format(Constants.ServerTimeFormat);
