import type { ITransaction } from '../../interfaces/transaction';

/** Puts the record into the place of the text that it was sent as; a text that isn't one counts as none. */
export function readDetails(transaction: ITransaction): void {
  transaction.metaData = parse(transaction.metaData);
}

function parse(metaData: ITransaction['metaData']): ITransaction['metaData'] {
  if (typeof metaData !== 'string') return metaData;
  try {
    const details: unknown = JSON.parse(metaData);
    return details && typeof details === 'object' ? details : '';
  } catch {
    return '';
  }
}
