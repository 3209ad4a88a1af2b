/**
 * Keeps handlers for named events by source object and calls them, in the order they were added,
 * when the event is triggered. The sources are held weakly, so the table alone does not keep one
 * alive.
 */
type Handler = (...values: never[]) => void;

interface Listener {
  source: object;
  name: string;
  handler: Handler;
  remove(): void;
}

const listeners = new WeakMap<object, Set<Listener>>();

export function addListener(source: object, name: string, handler: Handler): Listener {
  const own = listeners.get(source) ?? new Set<Listener>();
  listeners.set(source, own);
  const listener: Listener = { source, name, handler, remove: () => own.delete(listener) };
  own.add(listener);
  return listener;
}

export function addListenerOnce(source: object, name: string, handler: Handler): Listener {
  const listener = addListener(source, name, ((...values: never[]) => {
    // Removed first, so that a handler which triggers the same event itself is not called again.
    listener.remove();
    handler(...values);
  }) as Handler);
  return listener;
}

export function removeListener(listener: Listener): void {
  listener.remove();
}

export function clearInstanceListeners(source: object): void {
  listeners.delete(source);
}

export function trigger(source: object, name: string, ...values: unknown[]): void {
  // Runs over a copy: a handler added during the event waits for the next one.
  for (const listener of [...(listeners.get(source) ?? [])]) {
    if (listener.name === name) listener.handler.apply(source, values as never[]);
  }
}

/** Something that tells its listeners what happens to it. */
export class Observed {
  addListener(name: string, handler: Handler): Listener {
    return addListener(this, name, handler);
  }
}
