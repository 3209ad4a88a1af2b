/** Puts the record's texts and numbers into the `{name}` placeholders of a text; other placeholders stay as written. */
export function supplant(template: string, values: object = {}): string {
  return template.replace(/\{([^{}]*)\}/g, (placeholder, name: string) => {
    const value = (values as Record<string, unknown>)[name];
    return typeof value === 'string' || typeof value === 'number' ? String(value) : placeholder;
  });
}

/** A part of a text. What would be half an emoji at its end is left out: no phone can show it. */
export function cut(text: string, start: number, end: number): string {
  return text.substring(start, end).replace(/[\uD800-\uDBFF]$/, '');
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

/** A plain text for a place that shows markup: every character stands for itself. */
export function asMarkup(text = ''): string {
  return text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);
}
