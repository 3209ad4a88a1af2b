/** The host's own account. */
export interface IManager {
  id: number | null;
  activeBusinessId: number | null;
  /** The only location of the menus that the host saves. */
  locationId: number | null;
  email: string | null;
  firstName: string | null;
  lastName: string | null;
  phone: string | null;
  thumb: string | null;
  address1: string | null;
  address2: string | null;
  city: string | null;
  state: string | null;
  zipCode: string | null;
  parlavoId: string | null;
  isRoot: boolean | null;
  isSocialAccount: boolean | null;
  isLoggedOut: boolean | null;
  stripeCustomerId: string | null;
  billingActivationNotifiedAt: string | null;
  dateAdded: string | null;
  dateUpdated: string | null;
}
