/*
 * Shows a picture at a place on a map. The picture is an element in the map's layer rather than
 * part of the canvas; setMap enters the marker among the map's overlays, and the map then calls
 * draw with each frame to put it in its place. Changing the position only asks the map for a new
 * frame.
 */
import type { View } from './city';
import { Observed } from './events';
import { type LatLng, type LatLngLiteral, type Point, projection, type Size, toLatLng } from './geometry';
import type { CityMap, Overlay } from './map';

interface Icon {
  url: string;
  size?: Size;
  scaledSize?: Size;
  /** The pixel of the picture that stands on the position; the middle of its lower edge by itself. */
  anchor?: Point;
}

interface MarkerOptions {
  map?: CityMap | null;
  position: LatLng | LatLngLiteral;
  icon?: Icon | string;
  animation?: number;
}

export const Animation = { DROP: 2 };

const pin = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 28 38"><path d="M14 37C8 29 2 22 2 14a12 12 0 0 1 24 0c0 8-6 15-12 23z" fill="#d31d2a" stroke="#fff" stroke-width="2"/><circle cx="14" cy="14" r="4.500" fill="#fff"/></svg>',
)}`;

export class Marker extends Observed implements Overlay {
  readonly #picture = new Image();
  #map: CityMap | null = null;
  #position: LatLng;
  readonly #icon: Icon;

  constructor(options: MarkerOptions) {
    super();
    this.#position = toLatLng(options.position);
    this.#icon = typeof options.icon === 'string' ? { url: options.icon } : (options.icon ?? { url: pin });
    // The size on screen comes first from scaledSize, then from size, and otherwise from the
    // proportions of the built-in pin.
    const size = this.#icon.scaledSize ?? this.#icon.size ?? { width: 28, height: 38 };
    const anchor = this.#icon.anchor ?? { x: size.width / 2, y: size.height };
    this.#picture.alt = '';
    this.#picture.src = this.#icon.url;
    // The negative margins pull the anchor onto the position, so draw need not know the size. A 28
    // by 38 pin without its own anchor moves 14 pixels left and 38 up.
    this.#picture.style.cssText = `position:absolute;width:${size.width}px;height:${size.height}px;max-width:none;margin:${-anchor.y}px 0 0 ${-anchor.x}px`;
    this.setMap(options.map ?? null);
    if (options.animation === Animation.DROP && !matchMedia('(prefers-reduced-motion: reduce)').matches) {
      // Animates "translate", which adds to left and top, so a frame drawn during the fall does
      // not disturb it.
      this.#picture.animate([{ translate: '0 -240px' }, { translate: '0 0' }], { duration: 350, easing: 'ease-in' });
    }
  }

  setMap(map: CityMap | null): void {
    // Must come before the new map is stored, or the old one would keep drawing this marker. Null
    // just takes it off.
    this.#map?.overlays.delete(this);
    this.#picture.remove();
    this.#map = map;
    if (!map) return;
    map.overlays.add(this);
    map.layer.append(this.#picture);
    map.redraw();
  }

  getPosition(): LatLng {
    return this.#position;
  }

  setPosition(position: LatLng | LatLngLiteral): void {
    this.#position = toLatLng(position);
    this.#map?.redraw();
  }

  draw(view: View): void {
    const { x, y } = projection.fromLatLngToPoint(this.#position);
    // World units from the centre times the scale, counted from the middle: 10 units east at scale
    // 8 lie 80 pixels right of it.
    this.#picture.style.left = `${(x - view.x) * view.scale + view.width / 2}px`;
    this.#picture.style.top = `${(y - view.y) * view.scale + view.height / 2}px`;
  }
}
