/*
 * Checks by input and expected text how placeholders are filled and words capitalised, odd spacing
 * and braces included.
 */
import { capitalize, supplant } from './texts';

describe('supplant', () => {
  it.each([
    ['Hello {name}', { name: 'Ana' }, 'Hello Ana'],
    ['{min} to {max}', { min: 2.5, max: 0 }, '2.5 to 0'],
    ['{a}{b}{c}{d}', { a: true, b: ['x'], c: null }, '{a}{b}{c}{d}'],
    ['{ name } {}', { ' name ': 'spaces count', '': 'empty name' }, 'spaces count empty name'],
    ['{{name}', { name: 'Ana' }, '{Ana'],
    ['{name}', { name: "{other} $& $1 $'", other: 'x' }, "{other} $& $1 $'"],
    ['{name}', undefined, '{name}'],
  ])('fills "%s" from %j', (template, values, text) => {
    expect(supplant(template, values)).toBe(text);
  });
});

describe('capitalize', () => {
  it('keeps every space and all but the first letters', () => {
    // Splitting at single spaces gives empty words for doubled ones; they pass through unchanged,
    // and joining brings each space back.
    expect(capitalize('  new  yORK 2nd élan ')).toBe('  New  YORK 2nd Élan ');
  });
});
