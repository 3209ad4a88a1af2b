import { type Category, type Currency } from '../store/records';

type CurrencyRow = [
  code: string,
  name: string,
  symbol: string,
  minValue: number,
  rate: number,
  country: string,
  countryCode: string,
];

const currencyRows: CurrencyRow[] = [
  ['USD', 'US Dollar', '$', 0.5, 1, 'United States', 'US'],
  ['GBP', 'British Pound', '£', 0.39, 0.79, 'United Kingdom', 'GB'],
  ['EUR', 'Euro', '€', 0.44, 0.92, 'Spain', 'ES'],
  ['HKD', 'Hong Kong Dollar', 'HK$', 3.92, 7.8, 'Hong Kong', 'HK'],
  ['CNY', 'Chinese Yuan', 'CN¥', 3.39, 7.2, 'China', 'CN'],
  ['CAD', 'Canadian Dollar', 'C$', 0.66, 1.36, 'Canada', 'CA'],
  ['PKR', 'Pakistani Rupee', 'Rs', 70, 280, 'Pakistan', 'PK'],
  ['INR', 'Indian Rupee', '₹', 35, 83, 'India', 'IN'],
  ['AED', 'UAE Dirham', 'AED', 2, 3.67, 'United Arab Emirates', 'AE'],
  ['MXN', 'Mexican Peso', 'MX$', 10, 17, 'Mexico', 'MX'],
  ['AUD', 'Australian Dollar', 'A$', 0.5, 1.5, 'Australia', 'AU'],
  ['JPY', 'Japanese Yen', '¥', 50, 145, 'Japan', 'JP'],
];

export const currencies: Omit<Currency, 'id'>[] = currencyRows.map(
  ([currencyCode, currencyName, currencySymbol, minValue, currentExchangeRate, country, countryCode]) => ({
    currencyCode,
    currencyName,
    currencySymbol,
    minValue,
    currentExchangeRate,
    country,
    countryCode,
    isZeroDecimal: currencyCode === 'JPY',
  }),
);

const categoryRows: [title: string, group: string, parentId?: number][] = [
  ['Asian', 'popular,general,all'],
  ['Middle Eastern', 'popular,general,all'],
  ['Latin American', 'general,all'],
  ['European', 'general,all'],
  ['African', 'general,all'],
  ['American', 'general,all'],
  ['Vegetarian', 'popular,diet,all'],
  ['Halal', 'diet,all'],
  ['Desserts', 'popular,all'],
  ['Soups', 'all'],
  ['Pakistani', 'all', 1],
  ['Indian', 'all', 1],
  ['Chinese', 'all', 1],
  ['Japanese', 'all', 1],
  ['Vietnamese', 'all', 1],
  ['Lebanese', 'all', 2],
  ['Mexican', 'all', 3],
  ['Italian', 'all', 4],
  ['Greek', 'all', 4],
  ['Polish', 'all', 4],
];

export const categories: Category[] = categoryRows.map(([title, group, parentId = null], index) => ({
  id: index + 1,
  title,
  group,
  parentId,
  iconUrl: `~/cdn/icons/${index + 1}.svg`,
}));
