import { type GoogleMap, type LatLngLiteral, mapsLibrary } from '../../../platform/maps-script';

/** A map that the user moves under a pin that stays in its middle. */
export function mapUnderPin(box: HTMLElement, center: LatLngLiteral, zoom: number): GoogleMap {
  const { Map, MapTypeId } = mapsLibrary();
  return new Map(box, {
    center,
    zoom,
    disableDefaultUI: true,
    mapTypeControl: false,
    draggable: true,
    clickableIcons: false,
    mapTypeId: MapTypeId.ROADMAP,
  });
}

export function centerOf(map: GoogleMap): { latitude: number; longitude: number } {
  const center = map.getCenter();
  return { latitude: center.lat(), longitude: center.lng() };
}
