export const roundToCents = (amount: number): number => Math.round((amount + Number.EPSILON) * 100) / 100;

/**
 * A kitchen keeps its fee in the smallest unit of its currency. Customer and order screens always divide by 100,
 * so a currency without decimals is sent to them as units times 100.
 */
export const feeInHundredths = (fee: number, currency: { isZeroDecimal: boolean } | undefined): number =>
  currency?.isZeroDecimal ? fee * 100 : fee;
