/**
 * What a form says anew: the fields that differ from any of those `before` it. Those of one unit are changed as one.
 * Everything else may have been changed by another phone since then.
 */
export function changedFields<Form extends object>(form: Form, before: Form[], units: string[][]): Partial<Form> {
  const valuesOf = (one: Form) => new Map(Object.entries(one));
  const told = valuesOf(form);
  const earlier = before.map(valuesOf);
  const isChanged = (field: string) => earlier.some((other) => !isSame(other.get(field), told.get(field)));
  const unitOf = (field: string) => units.find((unit) => unit.includes(field)) ?? [field];
  return Object.fromEntries([...told].filter(([field]) => unitOf(field).some(isChanged))) as Partial<Form>;
}

/** Lists may come in any order. */
export function isSame(one: unknown, other: unknown): boolean {
  const textOf = (value: unknown) => JSON.stringify(Array.isArray(value) ? [...value].sort() : value);
  return textOf(one) === textOf(other);
}
