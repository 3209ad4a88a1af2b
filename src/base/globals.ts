/** Puts the record's texts and numbers into the `{name}` placeholders of a text; other placeholders stay as written. */
export function supplant(template: string, values: object = {}): string {
  return template.replace(/\{([^{}]*)\}/g, (placeholder, name: string) => {
    const value = (values as Record<string, unknown>)[name];
    return typeof value === 'string' || typeof value === 'number' ? String(value) : placeholder;
  });
}

/** The first letter of each word in upper case, the rest unchanged. */
export function capitalize(text: string): string {
  return text
    .split(' ')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');
}

/** Reads a field that travels as JSON text; undefined if it holds none. */
export function parseJson<T>(text: string | null | undefined): T | undefined {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}

export interface LoopStep {
  /** Goes on with the next element; ends the loop after the last one. */
  next(): void;
  getIndex(): number;
  break(): void;
}

/** Steps through a count, one after the other: each step ends by calling `next`, at once or when its answer is there. */
export function asyncLoop(
  length: number,
  onIteration: (loop: LoopStep) => void,
  onCompletion?: (reason: 'finish' | 'break') => void,
): void {
  let index = -1;
  let done = false;

  const end = (reason: 'finish' | 'break') => {
    if (done) return;
    done = true;
    onCompletion?.(reason);
  };
  const loop: LoopStep = {
    next: () => {
      if (done) return;
      if (index < length - 1) {
        index++;
        onIteration(loop);
      } else {
        end('finish');
      }
    },
    getIndex: () => index,
    break: () => end('break'),
  };
  loop.next();
}
