import { type Kitchen } from '../store/records';
import { type World } from '../world';

/** What the record of a kitchen says by itself; everything else about kitchens builds on it. */

export const isVisible = ({ isActive, isVerified, isDeleted }: Kitchen): boolean =>
  isActive && isVerified && !isDeleted;

export const currencyOf = ({ store }: World, { businessCurrency }: Kitchen) =>
  store.currencies.all().find(({ currencyCode }) => currencyCode === businessCurrency);
