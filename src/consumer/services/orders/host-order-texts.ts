import { EReservationStatus, type ReservationStatus } from '../../interfaces/enums';

/** The key of an order's status as its host reads it: who let the time run out is told so. */
export function hostStatusText(status: ReservationStatus): string {
  return `RESERVATION_STATUS_${status}${status === EReservationStatus.AUTO_CANCELLED ? '_YOU' : ''}`;
}
