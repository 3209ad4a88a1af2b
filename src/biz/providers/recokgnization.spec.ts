/*
 * Checks the sound codes of words, titles and photos, with a fake in place of the label detector.
 */
import { TestBed } from '@angular/core/testing';
import { ImageLabels } from '../../platform/image-labels';
import { RecokgnizationProvider } from './recokgnization';

const detect = vi.fn();
let provider: RecokgnizationProvider;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: ImageLabels, useValue: { detect } }] });
  provider = TestBed.inject(RecokgnizationProvider);
});

// In Tymczak, c and z are neighbours with digit 2 and count once, but the a before k lets 2 count
// again: T522. The h in Ashcraft separates s and c likewise.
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
])('"%s" sounds like %s', (word, code) => expect(provider.soundex(word)).toBe(code));

// The double space yields an empty word, hence 0000.
it('keeps each sound of a name once', () =>
  expect(provider.generateTitleSoundX('Lamb  Stew Lamb')).toBe('L510,0000,S300'));

it('gives a photo the keys of what it shows', async () => {
  // Two answers suffice for three calls, as the JPEG is turned away before detection.
  detect.mockResolvedValueOnce(['Pizza', 'Fast Food']).mockRejectedValueOnce(new Error('Not logged in'));
  const image = `data:image/png;base64,${btoa('photo')}`;
  expect(await provider.ProcessImage(image)).toEqual({ labels: 'Pizza,Fast Food', soundxKey: 'P200,F230,F300' });
  expect(await provider.ProcessImage(image)).toBe('ERROR');
  expect(await provider.ProcessImage(image.replace('png', 'jpeg'))).toBe('ERROR');
});
