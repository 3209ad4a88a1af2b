export interface IReview {
  /** Only reviews from Yelp have one. */
  id?: string;
  name: string;
  thumbUrl?: string | null;
  profileThumb?: string | null;
  comment: string;
  /** The kitchen's answer. */
  reply?: string | null;
  rating: number;
  dateAdded: string;
  dateUpdated?: string;
  bgColor?: string;
}
