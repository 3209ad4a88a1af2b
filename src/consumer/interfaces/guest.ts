/** A guest of a menu, as its host sees them. */
export interface IMenuGuest {
  key: string;
  firstName: string;
  thumb: string | null;
  orderId: number;
}

export interface IGuestRating {
  /** 0 to 5. */
  rating: number;
  comments?: string;
  orderId: number;
  isAnonymous: boolean;
}

/** What a kitchen says about a guest. */
export interface IGuestReview {
  /** Of the kitchen. */
  name: string;
  rating: number;
  comment: string;
}
