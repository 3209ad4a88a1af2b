/*
 * Draws a city map on a canvas and lets pointers, wheel and keys move it. The state is a centre in
 * degrees and a zoom; changes to it end in redraw, which gathers them into one frame and hands the
 * same view first to the city drawing and then to the overlays. Dragging, wheel and arrow keys go
 * through #moveBy and #zoomAt, which turn pixels into world units and back into a new centre.
 */
import { type View, drawCity } from './city';
import { Observed, trigger } from './events';
import { type LatLng, type LatLngLiteral, Point, projection, toLatLng } from './geometry';

export interface MapOptions {
  center?: LatLng | LatLngLiteral;
  zoom?: number;
  draggable?: boolean;
  mapTypeId?: string;
}

/** Something that lies on a map and follows it. */
export interface Overlay {
  draw(view: View, context: CanvasRenderingContext2D): void;
}

const lowestZoom = 2;
const highestZoom = 20;
const keyStep = 80;
const keys: Record<string, [number, number]> = {
  ArrowLeft: [-keyStep, 0],
  ArrowRight: [keyStep, 0],
  ArrowUp: [0, -keyStep],
  ArrowDown: [0, keyStep],
};

export class CityMap extends Observed {
  readonly overlays = new Set<Overlay>();
  readonly #canvas = document.createElement('canvas');
  readonly #context = this.#canvas.getContext('2d')!;
  /** Markers lie in here, above the drawing. */
  readonly layer = document.createElement('div');
  /** The fingers or the mouse button that are down, where they are now. */
  readonly #pointers = new Map<number, Point>();
  /** Kept as it was given: a round trip through the projection would change the last digits. */
  #center = toLatLng({ lat: 0, lng: 0 });
  #zoom = 3;
  #type = 'roadmap';
  #draggable = true;
  #projection?: typeof projection;
  /**
   * Stays true after the last finger is lifted, so that the click the browser sends after a drag
   * is ignored; the next first press resets it.
   */
  #dragged = false;
  #frame = 0;
  #idle?: ReturnType<typeof setTimeout>;

  constructor(
    readonly element: HTMLElement,
    options: MapOptions = {},
  ) {
    super();
    // The canvas and the layer are placed absolutely and need a positioned parent, or they would
    // fill some outer element instead.
    if (getComputedStyle(element).position === 'static') element.style.position = 'relative';
    element.style.overflow = 'hidden';
    this.#canvas.style.cssText = 'position:absolute;inset:0;width:100%;height:100%;display:block;outline-offset:-3px';
    // Without a tab index a canvas takes no focus and the arrow keys would not reach it.
    this.#canvas.tabIndex = 0;
    this.#canvas.setAttribute('role', 'application');
    this.#canvas.setAttribute('aria-label', 'Map');
    this.layer.style.cssText = 'position:absolute;inset:0;pointer-events:none;direction:ltr';
    element.replaceChildren(this.#canvas, this.layer);
    this.#listen();
    this.setOptions(options);
    new ResizeObserver(() => this.redraw()).observe(element);
    // Runs after the caller's current code, which can therefore still add its listener for the
    // event once the constructor has returned.
    setTimeout(() => {
      this.#projection = projection;
      trigger(this, 'projection_changed');
    });
  }

  setOptions(options: MapOptions): void {
    if (options.mapTypeId) this.#type = options.mapTypeId;
    if (options.draggable !== undefined) this.#draggable = options.draggable;
    // With "none" the browser leaves touches to the pointer listeners; otherwise it would scroll
    // the page and cancel the drag.
    this.#canvas.style.touchAction = this.#draggable ? 'none' : 'auto';
    this.#canvas.style.cursor = this.#draggable ? 'grab' : 'default';
    if (options.zoom !== undefined) this.setZoom(options.zoom);
    if (options.center) this.setCenter(options.center);
    this.redraw();
  }

  getCenter(): LatLng {
    return this.#center;
  }

  setCenter(center: LatLng | LatLngLiteral): void {
    this.#center = toLatLng(center);
    this.redraw();
    trigger(this, 'center_changed');
  }

  panTo(center: LatLng | LatLngLiteral): void {
    // Jumps at once, without a glide.
    this.setCenter(center);
  }

  getZoom(): number {
    return this.#zoom;
  }

  setZoom(zoom: number): void {
    // Fractions are kept, as the wheel and two fingers zoom in parts of a step. Values outside 2
    // to 20 are clamped, so callers must read the zoom back to know what changed.
    this.#zoom = Math.max(lowestZoom, Math.min(highestZoom, zoom));
    this.redraw();
  }

  getMapTypeId(): string {
    return this.#type;
  }

  setMapTypeId(type: string): void {
    this.#type = type;
    this.redraw();
  }

  /** Absent until "projection_changed", as in the real service. */
  getProjection(): typeof projection | undefined {
    return this.#projection;
  }

  /** Draws with the next frame and reports "idle" when the map has come to rest. */
  redraw(): void {
    // A frame already asked for is shared, since its number is not 0. Ten changes in a row thus
    // cost one drawing, made with the last state.
    this.#frame ||= requestAnimationFrame(() => {
      this.#frame = 0;
      this.#draw();
    });
    // Each redraw starts the wait afresh, so "idle" comes 150 ms after the last one.
    clearTimeout(this.#idle);
    this.#idle = setTimeout(() => {
      // A finger that pauses has not let go; its "dragend" draws once more.
      if (!this.#pointers.size || !this.#dragged) trigger(this, 'idle');
    }, 150);
  }

  #draw(): void {
    const { clientWidth: width, clientHeight: height } = this.element;
    const density = window.devicePixelRatio || 1;
    // Setting the width clears a canvas even when the value is the same, so it is set only on a
    // change. An element 300 pixels wide at density 2 gets 600.
    if (this.#canvas.width !== Math.round(width * density)) this.#canvas.width = Math.round(width * density);
    if (this.#canvas.height !== Math.round(height * density)) this.#canvas.height = Math.round(height * density);
    // From here on the drawing counts in CSS pixels, whatever the density. Setting the size resets
    // the transform, so this must follow it.
    this.#context.setTransform(density, 0, 0, density, 0, 0);
    const view: View = { ...projection.fromLatLngToPoint(this.#center), scale: 2 ** this.#zoom, width, height };
    drawCity(this.#context, view, this.#type);
    for (const overlay of this.overlays) overlay.draw(view, this.#context);
  }

  /** Moves the picture by pixels. */
  #moveBy(x: number, y: number): void {
    // At zoom 3 a world unit covers 8 pixels, so 80 pixels move the centre by 10 units.
    const scale = 2 ** this.#zoom;
    const center = projection.fromLatLngToPoint(this.#center);
    this.setCenter(projection.fromPointToLatLng(new Point(center.x + x / scale, center.y + y / scale)));
  }

  /** Zooms while the place under a point of the picture stays there. */
  #zoomAt({ x, y }: Point, change: number): void {
    const before = 2 ** this.#zoom;
    this.setZoom(this.#zoom + change);
    // The zoom is read back after clamping, so at a limit this is 0 and the centre stays. From
    // zoom 3 to 4 it is 1: a point 100 pixels right of the middle lay 12.5 units away, now 100
    // pixels are 6.25, and moving by 100 pixels adds the other 6.25.
    const grown = 2 ** this.#zoom / before - 1;
    this.#moveBy((x - this.element.clientWidth / 2) * grown, (y - this.element.clientHeight / 2) * grown);
  }

  #pointIn(event: MouseEvent): Point {
    const box = this.#canvas.getBoundingClientRect();
    return new Point(event.clientX - box.left, event.clientY - box.top);
  }

  #listen(): void {
    const canvas = this.#canvas;
    canvas.addEventListener('pointerdown', (event) => {
      // Touches and pens report button 0 as well, so this only turns away the other mouse buttons.
      if (!this.#draggable || event.button !== 0) return;
      // Moves and the release then arrive here even when the pointer leaves the canvas, so no
      // pointer is left behind in the list.
      canvas.setPointerCapture(event.pointerId);
      // Only the first finger starts a new gesture; a second one joins the drag under way.
      if (!this.#pointers.size) this.#dragged = false;
      this.#pointers.set(event.pointerId, this.#pointIn(event));
    });
    canvas.addEventListener('pointermove', (event) => this.#follow(event));
    for (const end of ['pointerup', 'pointercancel'] as const) {
      canvas.addEventListener(end, (event) => {
        // Deleting fails for a pointer that was never recorded. With two fingers down, the first
        // release ends nothing; "dragend" waits for the last one, and a mere tap sends none.
        if (!this.#pointers.delete(event.pointerId) || this.#pointers.size || !this.#dragged) return;
        canvas.style.cursor = 'grab';
        trigger(this, 'dragend');
        this.redraw();
      });
    }
    canvas.addEventListener('click', (event) => {
      if (this.#dragged) return;
      const { x, y } = this.#pointIn(event);
      // The inverse of how overlays place themselves: the distance from the middle in pixels,
      // divided by the scale, is added to the centre.
      const scale = 2 ** this.#zoom;
      const center = projection.fromLatLngToPoint(this.#center);
      const place = new Point(
        center.x + (x - this.element.clientWidth / 2) / scale,
        center.y + (y - this.element.clientHeight / 2) / scale,
      );
      trigger(this, 'click', { latLng: projection.fromPointToLatLng(place) });
    });
    canvas.addEventListener(
      'wheel',
      (event) => {
        if (!this.#draggable) return;
        event.preventDefault();
        // Some browsers count in lines rather than pixels: 3 lines become 120 pixels, which is 0.6
        // of a zoom step.
        const pixels = event.deltaMode === WheelEvent.DOM_DELTA_PIXEL ? event.deltaY : event.deltaY * 40;
        // Rolling down gives positive pixels and zooms out. One event changes the zoom by at most
        // one step.
        this.#zoomAt(this.#pointIn(event), -Math.max(-1, Math.min(1, pixels / 200)));
      },
      { passive: false },
    );
    canvas.addEventListener('keydown', (event) => {
      const move = keys[event.key];
      if (!move || !this.#draggable) return;
      event.preventDefault();
      this.#moveBy(...move);
    });
  }

  /** One pointer drags, two also zoom by their distance. */
  #follow(event: PointerEvent): void {
    // A mouse that merely hovers, or a pointer refused at its press, has no entry and ends here.
    const last = this.#pointers.get(event.pointerId);
    if (!last) return;
    const now = this.#pointIn(event);
    // A finger that trembles still taps.
    if (!this.#dragged && Math.hypot(now.x - last.x, now.y - last.y) < 4) return;
    // Until now the stored position was that of the press, so small steps add up to the four
    // pixels and the first move makes up the whole way.
    this.#dragged = true;
    this.#canvas.style.cursor = 'grabbing';
    this.#pointers.set(event.pointerId, now);
    const other = [...this.#pointers].find(([id]) => id !== event.pointerId)?.[1];
    if (!other) {
      this.#moveBy(last.x - now.x, last.y - now.y);
      return;
    }
    const before = Math.hypot(last.x - other.x, last.y - other.y);
    const after = Math.hypot(now.x - other.x, now.y - other.y);
    // When one of two fingers moves, their midpoint moves half as far, and the picture follows the
    // midpoint.
    this.#moveBy((last.x - now.x) / 2, (last.y - now.y) / 2);
    // Fingers on the same spot have distance 0, which has no usable ratio or logarithm. Otherwise
    // a distance growing from 100 to 200 pixels adds exactly one zoom step.
    if (before > 0 && after > 0) {
      this.#zoomAt(new Point((now.x + other.x) / 2, (now.y + other.y) / 2), Math.log2(after / before));
    }
  }
}
