/** The price must be higher than this, given the currency's lowest one. */
export function limitOf(minValue = 0.5): number {
  return minValue < 10 ? Math.round((minValue + Number.EPSILON) * 100) / 100 : Math.round(minValue);
}

/** The key of what is wrong with the price. */
export function faultInPrice(price: string, limit: number): string | undefined {
  if (price && !/^[0-9]+(\.[0-9]+)?$/.test(price)) return 'PLEASE_ENTER_NUMERIC_NUMBER';
  return Number(price) > limit ? undefined : 'MINIMUM_MENU_PRICE_ERROR';
}

/** Takes back the key that made the price too long or gave it a second point. */
export function withoutExcess(price: string, digits = 4, decimals = 4): string {
  let text = price.replace(',', '.'); // the only key that some phones offer for it
  const dropLast = () => (text = text.slice(0, -1));
  if (text.split('.').length > 2) dropLast();
  if (!text.includes('.') && text.length > digits) dropLast();
  if (text.includes('.') && text.length - text.indexOf('.') - 1 === decimals + 1) dropLast();
  return text;
}

/** The same in a field, whose cursor stays where it is. */
export function dropExcess(field: HTMLInputElement, digits?: number, decimals?: number): string {
  const { value, selectionStart } = field;
  const price = withoutExcess(value, digits, decimals);
  if (price !== value) {
    field.value = price;
    field.setSelectionRange(selectionStart, selectionStart);
  }
  return price;
}
