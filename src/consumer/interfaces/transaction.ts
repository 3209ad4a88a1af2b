/** A payment in the billing history. */
export interface ITransaction {
  description: string;
  /** In units of the currency. */
  amount: number;
  dateAdded: string;
  status: string;
  last4: string;
  /** JSON text as sent; the page puts the parsed record in its place. */
  metaData: string | ITransactionDetails;
}

interface ITransactionDetails {
  offerId?: number | string;
  businessName?: string;
  customerName?: string;
  firstName?: string;
  businessCurrency?: string;
  billedCurrency?: string;
}
