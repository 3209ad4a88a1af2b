/** What the app uses of the maps script. It exists once `checkGoogle` of the shared service has called back. */
interface MapsLibrary {
  Animation: { DROP: number };
  Circle: new (options: CircleOptions) => MapCircle;
  Geocoder: new () => MapGeocoder;
  LatLng: new (latitude: number, longitude: number) => LatLng;
  Map: new (element: HTMLElement, options: MapOptions) => GoogleMap;
  MapTypeId: { ROADMAP: string; SATELLITE: string };
  Marker: new (options: MarkerOptions) => MapMarker;
  Point: new (x: number, y: number) => MapPoint;
  Size: new (width: number, height: number) => MapSize;
  event: {
    addListenerOnce(source: object, name: string, handler: () => void): object;
    removeListener(listener: object): void;
    clearInstanceListeners(source: object): void;
  };
  places: { Autocomplete: new (field: HTMLInputElement, options: AutocompleteOptions) => MapAutocomplete };
}

export interface LatLng {
  lat(): number;
  lng(): number;
}

export interface LatLngLiteral {
  lat: number;
  lng: number;
}

interface MapPoint {
  x: number;
  y: number;
}

interface MapSize {
  width: number;
  height: number;
}

interface MapOptions {
  center?: LatLng | LatLngLiteral;
  zoom?: number;
  disableDefaultUI?: boolean;
  mapTypeControl?: boolean;
  draggable?: boolean;
  clickableIcons?: boolean;
  mapTypeId?: string;
}

/** Points of a flat world, 256 units wide, y southwards. */
export interface MapProjection {
  fromLatLngToPoint(position: LatLng): MapPoint;
  fromPointToLatLng(point: MapPoint): LatLng;
}

export interface GoogleMap {
  setOptions(options: MapOptions): void;
  getCenter(): LatLng;
  setCenter(position: LatLng | LatLngLiteral): void;
  panTo(position: LatLng | LatLngLiteral): void;
  getZoom(): number;
  setZoom(zoom: number): void;
  getMapTypeId(): string;
  setMapTypeId(type: string): void;
  /** Absent until the event "projection_changed". */
  getProjection(): MapProjection | undefined;
  addListener(event: string, handler: () => void): object;
}

interface CircleOptions {
  map: GoogleMap;
  center: LatLng | LatLngLiteral;
  /** Metres. */
  radius: number;
  fillColor?: string;
  fillOpacity?: number;
  strokeColor?: string;
  strokeOpacity?: number;
  strokeWeight?: number;
}

export interface MapCircle {
  setMap(map: GoogleMap | null): void;
  getRadius(): number;
  setRadius(metres: number): void;
  getCenter(): LatLng;
  setCenter(position: LatLng | LatLngLiteral): void;
}

interface MarkerOptions {
  map: GoogleMap;
  position: LatLng | LatLngLiteral;
  icon?: { url: string; scaledSize: MapSize; anchor: MapPoint };
  animation?: number;
}

export interface MapMarker {
  setMap(map: GoogleMap | null): void;
  getPosition(): LatLng;
  setPosition(position: LatLng | LatLngLiteral): void;
}

export interface AddressComponent {
  long_name: string;
  types: string[];
}

interface MapGeocoder {
  geocode(
    request: { location: LatLngLiteral },
    callback: (results: { address_components: AddressComponent[] }[] | null, status: string) => void,
  ): void;
}

interface AutocompleteOptions {
  componentRestrictions?: { country: string };
}

interface MapAutocomplete {
  addListener(event: 'place_changed', handler: () => void): object;
  getPlace(): { name?: string; formatted_address?: string; geometry?: { location: LatLng } } | undefined;
}

export function mapsLibrary(): MapsLibrary {
  const { google } = window as { google?: { maps?: MapsLibrary } };
  if (!google?.maps) throw new Error('The maps script is not loaded');
  return google.maps;
}
