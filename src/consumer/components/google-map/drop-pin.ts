import { type GoogleMap, type LatLngLiteral, type MapMarker, mapsLibrary } from '../../../platform/maps-script';

/** Marks a position: the tip of the pin stands on it. */
export function dropPin(map: GoogleMap, position: LatLngLiteral): MapMarker {
  const { Animation, Marker, Point, Size } = mapsLibrary();
  const icon = { url: 'assets/pictures/location-pin.svg', scaledSize: new Size(32, 40), anchor: new Point(16, 40) };
  return new Marker({ map, position, icon, animation: Animation.DROP });
}
