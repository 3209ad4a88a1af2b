/*
 * Runs four accounts through the count, from one with nothing verified to a host who lacks just a
 * card of the host's own.
 */
import type { IPaymentCard } from '../../interfaces/payment-card';
import { verificationProgress } from './verification-progress';

const CARD = [{} as IPaymentCard];

it.each([
  { is: 'nothing', stepsLeft: 3, filled: 0 },
  { is: 'e-mail and card', isEmailVerified: true, cards: CARD, stepsLeft: 1, filled: 67 },
  { is: 'all in customer mode', isEmailVerified: true, isPhoneVerified: true, cards: CARD, stepsLeft: 0, filled: 100 },
  {
    is: "all in host mode but a host's card",
    isEmailVerified: true,
    isPhoneVerified: true,
    cards: CARD,
    isHostModeOn: true,
    stepsLeft: 1,
    filled: 66,
  },
])('counts what an account lacks: $is is there', ({ cards = [], stepsLeft, filled, ...flags }) => {
  // A row's flags override these. As bizCards stays empty, the host row gets 33 + 33 = 66 with one
  // step left.
  const none = { isEmailVerified: false, isPhoneVerified: false, isHostModeOn: false };
  const user = { ...none, ...flags, paymentCards: { cards, bizCards: [] } };
  expect(verificationProgress(user)).toEqual({ stepsLeft, filled });
});
