import type { CardDetails } from '../../../platform/card-tokens';

/** As typed; number and expiry with the separators of their masks. */
interface ICardForm {
  name: string;
  number: string;
  expiry: string;
  cvc: string;
}

interface ICardRefusal {
  field: keyof ICardForm;
  /** Key of the reason. */
  message: string;
}

export const digitsOf = (masked: string) => masked.replace(/\D/g, '');

/** Browsers and password managers may fill in "12/2030" at once, of which a mask would leave "12/20". */
export const withShortYear = (expiry: string) => expiry.replace(/^(\s*\d\d\s*\/\s*)20(\d\d\s*)$/, '$1$2');

/** The first thing that speaks against the card; what only the card processor can judge is left to it. */
export function refusalOf({ name, number, expiry, cvc }: ICardForm, today = new Date()): ICardRefusal | undefined {
  const digits = digitsOf(number);
  if (!name.trim()) return { field: 'name', message: 'NAME_REQUIRED' };
  if (!digits) return { field: 'number', message: 'CARD_NUMBER_REQUIRED' };
  if (digits.length < 14) return { field: 'number', message: 'INVALID_CARD_NUMBER' };
  if (isOver(expiry, today)) return { field: 'expiry', message: 'INVALID_EXPIRY_DATE' };
  if (digitsOf(cvc).length < 3) return { field: 'cvc', message: 'INVALID_CCV' };
  return undefined;
}

export function detailsOf({ name, number, expiry, cvc }: ICardForm): CardDetails {
  const [expMonth, expYear] = monthAndYear(expiry);
  return { name: name.trim(), number: digitsOf(number), expMonth, expYear, cvc: digitsOf(cvc) };
}

function isOver(expiry: string, today: Date): boolean {
  if (digitsOf(expiry).length < 4) return true;
  const [month, year] = monthAndYear(expiry);
  const [thisMonth, thisYear] = [today.getMonth() + 1, today.getFullYear() % 100];
  return year < thisYear || (year === thisYear && month < thisMonth);
}

function monthAndYear(expiry: string): [number, number] {
  const digits = digitsOf(expiry);
  return [Number(digits.slice(0, 2)), Number(digits.slice(2, 4))];
}
