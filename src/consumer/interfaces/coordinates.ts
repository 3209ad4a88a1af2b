/** A point on the earth, in degrees. */
export interface ICoordinates {
  latitude: number;
  longitude: number;
}
