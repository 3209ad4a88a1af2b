/*
 * Changes a menu's record in place: the JSON texts of slots and delivery hours become lists, and
 * position, free seats and a starting quantity are set. The photos are worked out separately and
 * leave the record untouched.
 */
import { parseJson } from '../../../base/texts';
import type { IHourOption } from '../../interfaces/hour-option';
import type { IMenuSlot, IOffer, IOfferMedia } from '../../interfaces/offer';

/** Puts on the menu's record, ready to use, what its page and the booking page read there. */
export function prepareMenu(offer: IOffer): void {
  const slots = parseJson<IMenuSlot[]>(offer.slots) ?? [];
  // Compared as text: 09:00 comes before 10:00, but 9:00 would come after it.
  offer.offerSlots = slots.sort((one, other) => one.dineInStart.localeCompare(other.dineInStart));
  if (typeof offer.deliveryHours === 'string') {
    offer.deliveryHours = parseJson<IHourOption[]>(offer.deliveryHours) ?? [];
  }
  offer.latitude = offer.offerLatitude;
  offer.longitude = offer.offerLongitude;
  if (offer.reservedSeats != null) offer.offerRemainingSeats = offer.seatingCapacity - offer.reservedSeats;
  offer.reservedQty = 1;
}

export function photosOf({ images, offerImageUrl }: IOffer): IOfferMedia[] {
  const photos = parseJson<{ data: IOfferMedia[] }>(images)?.data;
  // An empty data list still counts as an answer; offerImageUrl serves only when data is missing.
  if (photos) return photos.map(({ mediaType, mediaUrl, mimeType }) => ({ mediaType, mediaUrl, mimeType }));
  return offerImageUrl ? [{ mediaType: 'image', mediaUrl: offerImageUrl, mimeType: 'image/jpeg' }] : [];
}
