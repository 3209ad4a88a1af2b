/** What a kitchen has earned and owes since it was last settled, in units of its currency. */
export interface IKitchenBilling {
  /** `payableAmount`: above 0 the host gets it, else the host owes it. */
  remittance: { totalAmount: number; ordersCount: number; payableAmount: number };
  remitanceDetails: {
    CashTotalAmount: number;
    PendingCashCount: number;
    CreditCardTotalAmount: number;
    PendingCreditCardCount: number;
  };
  /** The fee on these orders. */
  billableAmount: number;
  /** JSON text of an `IBillingRule`. */
  billingMethod: { Json: string };
  pendingPayoutRequest?: IPayout | null;
  deliveries: { PendingCount: number; TotalAmount: number };
  billAfterAmount: number;
  billedOrdersCount: number;
  lastPayment?: { amount: number; dateAdded: string; last4: string } | null;
}

export interface IBillingRule {
  type: string;
  /** `value` is the fee in per cent. */
  value: { billAfterAmount: number; chargeType: string; value: number };
  afterMaxAmountCharge: { type: string; value: number };
  belowMaxAmountCharge: { type: string; value: number };
  maxAmount: number;
}

export interface IPayoutRequest {
  payoutType: 'paypal' | 'bank_account' | 'cheque';
  /** As the server gave it, not rounded. */
  amount: number;
  /** JSON text about who is paid. */
  metaData: string;
  is_default: boolean;
  status: 'pending';
}

/** A request for a payout that waits. */
export interface IPayout extends Pick<IPayoutRequest, 'payoutType' | 'amount' | 'metaData'> {
  dateAdded: string;
}
