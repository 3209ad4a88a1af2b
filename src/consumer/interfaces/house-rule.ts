export interface IHouseRule {
  id: number;
  dateUpdated: string;
  isCustom: boolean;
  group: 'VERIFICATION_REQUIREMENT' | 'RULE' | 'ABOUT';
  /** A yes/no row, a row that takes the host's text, or a row that the host added. */
  type: 'toggle' | 'add' | 'text';
  /** A translation key, or the host's own text for a "text" row. */
  label: string;
  step: number;
  value: boolean;
  extraValue?: string;
  isEditing?: boolean;
}
