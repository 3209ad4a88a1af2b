/** What the host types for one line. */
interface ITypedLine {
  title: string;
  qty: string;
  /** Of the whole line. */
  price: string;
}

export interface ICustomMenuLine {
  title: string;
  /** Of one piece. */
  price: number;
  qty: number;
}

export const newLine = (): ITypedLine => ({ title: '', qty: '1', price: '' });

/** The first field that is missing or makes no sense, with the text that says so. */
export function faultIn({ title, qty, price }: ITypedLine): { field: keyof ITypedLine; message: string } | undefined {
  if (!title.trim()) return { field: 'title', message: 'TITLE_REQUIRED' };
  if (!(Number(qty) > 0)) return { field: 'qty', message: 'QUANTITY_REQUIRED' };
  if (!price || !(Number(price) >= 0)) return { field: 'price', message: 'PRICE_REQUIRED' };
  return undefined;
}

export function lineOf({ title, qty, price }: ITypedLine): ICustomMenuLine {
  return { title, price: Number(price) / Number(qty), qty: Number(qty) };
}

/** Rounded to cents: a third of a price, three times, is not that price. */
export function totalOf(lines: readonly ICustomMenuLine[]): number {
  return Number(lines.reduce((sum, { price, qty }) => sum + price * qty, 0).toFixed(2));
}
