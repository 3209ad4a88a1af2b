/** The look's soft grounds for pictures: [light, colour, shade]. */
export const grounds = {
  apricot: ['#fdeee0', '#fbdcc0', '#f2c6a2'],
  butter: ['#fdf5de', '#fbe6b4', '#f0d493'],
  rose: ['#fcebe7', '#f9d3cb', '#edb9af'],
  sage: ['#f0f3e7', '#dfe6cd', '#c9d4b0'],
  oat: ['#f7f0e8', '#eedfce', '#dec9b2'],
  mist: ['#eef3f2', '#d9e3e2', '#bfcfce'],
} as const;

export type Ground = keyof typeof grounds;

export const groundNames = Object.keys(grounds) as Ground[];

/** A number that is always the same for the same text. */
export function hash(text: string): number {
  let value = 2166136261;
  for (const letter of text) value = Math.imul(value ^ letter.codePointAt(0)!, 16777619);
  return (value ^ (value >>> 15)) >>> 0;
}

/** The entry of a list that belongs to a text. */
export function pick<T>(list: readonly T[], text: string): T {
  return list[hash(text) % list.length]!;
}
