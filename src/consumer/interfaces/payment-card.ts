/**
 * Describes a saved card, which `NewCard` finds again by `last4` alone.
 */
export interface IPaymentCard {
  id: number;
  brand: string;
  last4: string;
  holderName: string;
  /** 1 to 12. */
  expMonth: number;
  /** Four digits. */
  expYear: number;
  isDefault: boolean;
}
