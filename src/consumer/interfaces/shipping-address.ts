export interface IShippingAddress {
  /** Absent until the server has stored the address. */
  id?: number;
  address1: string;
  address2: string;
  addressType: 'home' | 'work' | 'other';
  city: string;
  state: string;
  zipCode: string;
  isDefault: boolean;
  latitude: number;
  longitude: number;
  phone: string;
}

export type ISavedAddress = IShippingAddress & { id: number };
