import type { IUser } from '../../interfaces/user';

type Account = Pick<IUser, 'isEmailVerified' | 'isPhoneVerified' | 'isHostModeOn' | 'paymentCards'>;

/** How many steps the account still lacks in the user's mode, and how far it has come, in percent. */
export function verificationProgress(user: Account): { stepsLeft: number; filled: number } {
  const { cards, bizCards } = user.paymentCards;
  const hasCard = (user.isHostModeOn ? bizCards : cards).length > 0;
  const steps = [user.isEmailVerified && 33, user.isPhoneVerified && 33, hasCard && 34];
  return {
    stepsLeft: steps.filter((step) => !step).length,
    filled: steps.reduce<number>((sum, step) => sum + (step || 0), 0),
  };
}
