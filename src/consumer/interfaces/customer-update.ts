/** What the app may change of the customer's record on the server. Only the fields that are sent change; null clears. */
export interface ICustomerUpdate {
  firstName?: string | null;
  thumbUrl?: string | null;
  localization?: string | null;
  latitude?: number | null;
  longitude?: number | null;
  country?: string;
  countryIso?: string;
  timezone?: string | null;
  /** Minutes east of UTC. */
  timezoneOffset?: number | null;
  isDoNotDisturbModeActive?: boolean | null;
  /** "HH:mm" in UTC. */
  doNotDisturbFrom?: string;
  doNotDisturbTo?: string;
  notifyOnFirstActiveDeal?: true;
  isPhoneVerified?: true;
  phone?: string;
  id?: number | null;
  /** JSON text of the addresses of the two photos. */
  governmentIdPhotos?: string | null;
  selfie?: string | null;
  isGovernmentIdVerified?: null;
  /** JSON text of a list of `IPayoutEmail`. */
  paymentEmails?: string;
}
