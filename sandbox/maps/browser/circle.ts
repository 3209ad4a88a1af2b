/*
 * Draws a circle with a radius in metres on a map. Joining a map puts it among the overlays, a
 * change of place or size asks that map to redraw, and draw turns metres and degrees into pixels
 * of the view it is given.
 */
import type { View } from './city';
import { Observed } from './events';
import { type LatLng, type LatLngLiteral, metresToUnits, projection, toLatLng } from './geometry';
import type { CityMap, Overlay } from './map';

interface CircleOptions {
  map?: CityMap | null;
  center?: LatLng | LatLngLiteral;
  /** Metres. */
  radius?: number;
  fillColor?: string;
  fillOpacity?: number;
  strokeColor?: string;
  strokeOpacity?: number;
  strokeWeight?: number;
}

export class Circle extends Observed implements Overlay {
  #map: CityMap | null = null;
  #center: LatLng;
  #radius: number;

  constructor(private readonly options: CircleOptions) {
    super();
    this.#center = toLatLng(options.center ?? { lat: 0, lng: 0 });
    this.#radius = options.radius ?? 0;
    // Last, because a redraw may already need the centre and the radius.
    this.setMap(options.map ?? null);
  }

  setMap(map: CityMap | null): void {
    // The old map redraws without the circle before the new one gets it; null only takes it off.
    this.#map?.overlays.delete(this);
    this.#map?.redraw();
    this.#map = map;
    map?.overlays.add(this);
    map?.redraw();
  }

  getCenter(): LatLng {
    return this.#center;
  }

  setCenter(center: LatLng | LatLngLiteral): void {
    this.#center = toLatLng(center);
    this.#map?.redraw();
  }

  getRadius(): number {
    return this.#radius;
  }

  setRadius(metres: number): void {
    this.#radius = metres;
    this.#map?.redraw();
  }

  draw(view: View, context: CanvasRenderingContext2D): void {
    const { fillColor, fillOpacity, strokeColor, strokeOpacity, strokeWeight = 2 } = this.options;
    const { x, y } = projection.fromLatLngToPoint(this.#center);
    const radius = metresToUnits(this.#radius, this.#center.lat()) * view.scale;
    context.save();
    context.beginPath();
    // The view's point is the middle of the canvas: 10 units to its right, at scale 2 and width
    // 400, give 220. The angle 7 exceeds a full turn, so the ring closes.
    context.arc((x - view.x) * view.scale + view.width / 2, (y - view.y) * view.scale + view.height / 2, radius, 0, 7);
    context.globalAlpha = fillOpacity ?? 0.3;
    context.fillStyle = fillColor ?? '#2a1c19';
    context.fill();
    // Canvas ignores a line width of 0 and would stroke with the previous one.
    if (strokeWeight) {
      context.globalAlpha = strokeOpacity ?? 1;
      context.strokeStyle = strokeColor ?? '#2a1c19';
      context.lineWidth = strokeWeight;
      context.stroke();
    }
    context.restore();
  }
}
