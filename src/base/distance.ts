/** Without coordinates where neither the device nor the server knows them. */
export interface Point {
  latitude: number | null;
  longitude: number | null;
}

/** The great-circle distance in whole metres. */
export function metersBetween(from: Partial<Point>, to: Partial<Point>): number {
  const radians = (degrees?: number | null) => (Number(degrees) * Math.PI) / 180;
  const halfChord = (angle: number) => Math.sin(angle / 2) ** 2;
  const [fromLatitude, toLatitude] = [radians(from.latitude), radians(to.latitude)];
  const square =
    halfChord(toLatitude - fromLatitude) +
    Math.cos(fromLatitude) * Math.cos(toLatitude) * halfChord(radians(to.longitude) - radians(from.longitude));
  return Math.round(2 * 6371008.8 * Math.asin(Math.sqrt(square)));
}
