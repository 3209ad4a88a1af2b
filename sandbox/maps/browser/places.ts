/*
 * Asks the script's own server for addresses and place suggestions. Geocoder makes a single
 * request for a point. Autocomplete waits for a pause in typing, fetches predictions, shows them
 * as a list under the field and, once one is chosen, stores it for getPlace before it reports
 * "place_changed". The list, its predictions and the marked row belong together: #show fills them
 * and #close clears them.
 */
import { Observed, trigger } from './events';
import { LatLng, type LatLngLiteral, toLatLng } from './geometry';

/** Where this script came from: that server also answers its questions. */
const origin = new URL((document.currentScript as HTMLScriptElement).src).origin;

export class Geocoder {
  async geocode(
    request: { location: LatLng | LatLngLiteral },
    done?: (results: object[] | null, status: string) => void,
  ): Promise<{ results: object[] }> {
    const { lat, lng } = toLatLng(request.location).toJSON();
    // A failed connection or an answer that is not JSON becomes the status ERROR with no results,
    // so callers need not catch those.
    const reply = await fetch(`${origin}/maps/geocode?lat=${lat}&lng=${lng}`)
      .then((response) => response.json() as Promise<{ status: string; results: object[] }>)
      .catch(() => ({ status: 'ERROR', results: [] }));
    // The callback gets null for any status but OK, while the promise carries the results as they
    // came.
    done?.(reply.status === 'OK' ? reply.results : null, reply.status);
    return { results: reply.results };
  }
}

interface Prediction {
  id: string;
  description: string;
  latitude?: number;
  longitude?: number;
}

interface Place {
  name: string;
  formatted_address?: string;
  geometry?: { location: LatLng };
}

const listStyle =
  'position:fixed;box-sizing:border-box;z-index:100000;margin:0;padding:6px;list-style:none;background:#fff;color:#2a1c19;border-radius:16px;' +
  'box-shadow:0 2px 6px rgb(88 40 22/.1),0 12px 32px rgb(88 40 22/.16);font:450 16px/1.45 var(--font,system-ui,sans-serif)';
const optionStyle = 'padding:10px 12px;min-height:44px;box-sizing:border-box;border-radius:10px;cursor:pointer';

let lists = 0;

/** Suggests places under a text field while the user types. */
export class Autocomplete extends Observed {
  readonly #list = document.createElement('ul');
  #predictions: Prediction[] = [];
  /**
   * The row marked by the arrow keys, counted from 0; -1 means none.
   */
  #active = -1;
  #place: Place | undefined;
  #wait?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly input: HTMLInputElement,
    private readonly options: { componentRestrictions?: { country?: string | string[] } } = {},
  ) {
    super();
    // The counter gives each field's list its own id, which the aria attributes of the field and
    // the rows build on.
    this.#list.id = `places-${++lists}`;
    this.#list.setAttribute('role', 'listbox');
    this.#list.setAttribute('aria-label', 'Places');
    this.#list.style.cssText = listStyle;
    input.setAttribute('role', 'combobox');
    input.setAttribute('aria-autocomplete', 'list');
    input.setAttribute('aria-controls', this.#list.id);
    input.setAttribute('aria-expanded', 'false');
    input.autocomplete = 'off';
    input.addEventListener('input', () => {
      // Each keystroke puts the question off again, so only a pause of 150 ms sends one.
      clearTimeout(this.#wait);
      this.#wait = setTimeout(() => void this.#ask(), 150);
    });
    // Also stops a question that is still waiting for its pause.
    input.addEventListener('blur', () => this.#close());
    input.addEventListener('keydown', (event) => this.#press(event));
  }

  /**
   * Undefined until the first choice.
   */
  getPlace(): Place | undefined {
    return this.#place;
  }

  async #ask(): Promise<void> {
    const text = this.input.value.trim();
    // An emptied field closes the list without asking the server.
    if (!text) {
      this.#close();
      return;
    }
    // Takes one code, a list or nothing: "us" stays "us", two codes become "us,ca", and a missing
    // restriction gives an empty text.
    const country = [this.options.componentRestrictions?.country ?? []].flat().join(',');
    const query = new URLSearchParams({ input: text, country });
    const reply = await fetch(`${origin}/maps/places?${query}`)
      .then((response) => response.json() as Promise<{ predictions: Prediction[] }>)
      .catch(() => ({ predictions: [] }));
    // The field may have changed or lost the focus while the answer was on its way.
    if (this.input.value.trim() === text && this.input.matches(':focus')) this.#show(reply.predictions.slice(0, 5));
  }

  #show(predictions: Prediction[]): void {
    // Closing first clears the old rows' mark and highlighted id, so an empty answer simply leaves
    // no list.
    this.#close();
    this.#predictions = predictions;
    if (!predictions.length) return;
    const options = predictions.map((prediction, index) => {
      const option = document.createElement('li');
      option.id = `${this.#list.id}-${index}`;
      option.setAttribute('role', 'option');
      option.style.cssText = optionStyle;
      // Set as text, so signs such as < in a description appear as they are.
      option.textContent = prediction.description;
      // Keeps the focus in the field, whose blur would close the list before the click arrives.
      option.addEventListener('pointerdown', (event) => event.preventDefault());
      option.addEventListener('mousedown', (event) => event.preventDefault());
      option.addEventListener('click', () => this.#choose(index));
      return option;
    });
    this.#list.replaceChildren(...options);
    // These are coordinates of the window, which suit the list's fixed position.
    const box = this.input.getBoundingClientRect();
    this.#list.style.top = `${box.bottom + 6}px`;
    this.#list.style.left = `${box.left}px`;
    this.#list.style.width = `${box.width}px`;
    document.body.append(this.#list);
    this.input.setAttribute('aria-expanded', 'true');
  }

  #close(): void {
    // Otherwise a question still waiting could open the list again after a choice or Escape.
    clearTimeout(this.#wait);
    this.#list.remove();
    this.#predictions = [];
    this.#active = -1;
    this.input.setAttribute('aria-expanded', 'false');
    this.input.removeAttribute('aria-activedescendant');
  }

  #press(event: KeyboardEvent): void {
    // Is 0 while the list is closed, so that Enter, Escape and the arrows then keep their usual
    // effect.
    const count = this.#predictions.length;
    if (event.key === 'Escape' && count) {
      // Escape closes just the list; key listeners on surrounding elements, such as a dialog's, do
      // not hear it as it bubbles.
      event.stopPropagation();
      this.#close();
    } else if ((event.key === 'ArrowDown' || event.key === 'ArrowUp') && count) {
      event.preventDefault();
      this.#mark(this.#active + (event.key === 'ArrowDown' ? 1 : -1));
    } else if (event.key === 'Enter' && count) {
      event.preventDefault();
      // Without a marked row Enter takes the first one.
      this.#choose(Math.max(this.#active, 0));
    }
  }

  #mark(index: number): void {
    const options = [...this.#list.children] as HTMLElement[];
    // Wraps around at the ends: with five rows, 5 becomes 0 and -1 becomes 4. The list must not be
    // empty, as the remainder by 0 is no number; #press checks that.
    this.#active = (index + options.length) % options.length;
    options.forEach((option, at) => {
      option.style.background = at === this.#active ? '#faf6f2' : '';
      option.setAttribute('aria-selected', String(at === this.#active));
    });
    // The focus stays in the field, so this id tells screen readers which row is marked.
    this.input.setAttribute('aria-activedescendant', `${this.#list.id}-${this.#active}`);
  }

  #choose(index: number): void {
    // Read before #close, which empties the predictions.
    const { description, latitude, longitude } = this.#predictions[index]!;
    // Compared with undefined, because 0 is a valid coordinate. Without both numbers the place
    // gets no geometry at all.
    const hasPoint = latitude !== undefined && longitude !== undefined;
    // The name is the part before the first comma: "Pine Street, Seattle, Washington, United
    // States" gives "Pine Street".
    this.#place = {
      name: description.split(',')[0]!,
      formatted_address: description,
      ...(hasPoint && { geometry: { location: new LatLng(latitude, longitude) } }),
    };
    // Setting the value from code fires no "input" event, so the choice starts no new search.
    this.input.value = description;
    this.#close();
    // Comes last, so that a listener finds the new place, the new text and a closed list.
    trigger(this, 'place_changed');
  }
}
