/** What the host can set beside title and price. Those without a row in the sheet are only asked for by name. */
export type EditorOptionType =
  | 'price'
  | 'photos'
  | 'dineInTime'
  | 'customer_pickup'
  | 'delivery'
  | 'menu_location'
  | 'auto-repost'
  | 'menuStyle'
  | 'gender'
  | 'description'
  | 'minSeats';

/** A row of the option sheet. */
export interface IEditorOption {
  type: EditorOptionType;
  /** Key of its name. */
  text: string;
  icon: string;
  /** Ends in a switch, in place of a value. */
  isToggle: boolean;
  isHide: boolean;
  /** Holds a value of the host's. */
  isAdded: boolean;
  /** What it shows of that value. */
  defaultValue: string;
  /** Has a usual value, so that nothing needs to be added. */
  isOptional: boolean;
}

export function getOptions(isEditing: boolean): IEditorOption[] {
  const option = (type: EditorOptionType, text: string, icon: string, special: Partial<IEditorOption> = {}) => {
    const usual = { isToggle: false, isHide: false, isAdded: false, defaultValue: '', isOptional: false };
    return { type, text, icon, ...usual, ...special };
  };
  return [
    option('price', 'PRICE', 'card-outline', { isHide: true, isAdded: isEditing }),
    option('photos', 'PHOTOS', 'images-outline'),
    option('dineInTime', 'DINE_IN_TIME', 'time-outline', { isOptional: true }),
    option('customer_pickup', 'CUSTOMER_PICKUP', 'bag-handle-outline', { isToggle: true }),
    option('delivery', 'DELIVERY', 'bicycle-outline', { isToggle: true }),
    option('menu_location', 'SELECT_MENU_LOCATION', 'location-outline'),
    option('auto-repost', 'AUTO_REPEAT', 'repeat-outline', { isHide: true }),
  ];
}
