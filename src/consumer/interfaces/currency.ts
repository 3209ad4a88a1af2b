export interface ICurrency {
  currencyCode: string;
  currencyName: string;
  currencySymbol: string;
  /** The lowest price of a menu. */
  minValue: number;
  /** Units of this currency per US dollar. */
  currentExchangeRate: number;
  country: string;
  countryCode: string;
  isZeroDecimal: boolean;
  /** Marked in a picker. */
  isSelected?: boolean;
  /** Copies of the three fields above; only on rows from `CurrencyService.findByCode`. */
  code?: string;
  name?: string;
  symbol?: string;
}
