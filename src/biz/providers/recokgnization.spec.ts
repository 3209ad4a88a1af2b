import { RecokgnizationProvider } from './recokgnization';

describe('soundex', () => {
  it.each([
    ['', '0000'],
    ['123', '0000'],
    ['a', 'A000'],
    ['Ashcraft', 'A226'],
    ['Pfister', 'P236'],
    ['Tymczak', 'T522'],
    ['Pizza', 'P200'],
    ['Chicken', 'C250'],
    ['Biryani', 'B650'],
    ['3Bean', 'B500'],
    ['Crème', 'C650'],
    ['برياني', '0000'],
  ])('"%s" sounds like %s', (word, code) => expect(new RecokgnizationProvider().soundex(word)).toBe(code));
});
