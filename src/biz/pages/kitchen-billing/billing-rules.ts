import { parseJson } from '../../../base/texts';
import type { IBillingRule, IKitchenBilling, IPayout } from '../../../consumer/interfaces/billing';
import type { ICurrency } from '../../../consumer/interfaces/currency';

/** Holds until the server has told the kitchen's own. */
const FEE_PER_CENT = 10;

export const NOTHING_BILLED: IKitchenBilling = {
  remittance: { totalAmount: 0, ordersCount: 0, payableAmount: 0 },
  remitanceDetails: { CashTotalAmount: 0, PendingCashCount: 0, CreditCardTotalAmount: 0, PendingCreditCardCount: 0 },
  billableAmount: 0,
  billingMethod: { Json: '' },
  deliveries: { PendingCount: 0, TotalAmount: 0 },
  billAfterAmount: 0,
  billedOrdersCount: 0,
};

export function feeOf({ billingMethod }: IKitchenBilling): number {
  return parseJson<IBillingRule>(billingMethod.Json)?.value.value ?? FEE_PER_CENT;
}

/** The smallest payout: whole units of the kitchen's currency, or dollars if the server has no rate for it. */
export function minimumPayout(dollars: number, currencyCode: string, currencies: readonly ICurrency[]) {
  const currency = currencies.find((row) => row.currencyCode === currencyCode);
  const amount = currency ? Math.round(currency.currentExchangeRate * dollars) : dollars;
  return { amount, text: currencyCode ? `${currencyCode} ${amount}` : `$${dollars}` };
}

/** Who is paid, as far as the request tells. */
export function beneficiaryOf({ metaData }: IPayout): string {
  const payee = parseJson<Record<string, string>>(metaData) ?? {};
  return payee['account_holder_name'] || payee['beneficiary_name'] || payee['email'] || '';
}
