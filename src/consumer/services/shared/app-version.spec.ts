import { isNewer } from './app-version';

it.each([
  ['1.10.0', '1.9.2', true],
  ['1.9.2', '1.10.0', false],
  ['2', '1.9.9', true],
  ['1.0.12', '1.0.12', false],
  ['1.0', '1.0.0', false],
  ['1.0.0.1', '1.0.0', true],
  ['1.0', '1.0.1', false],
])('the version %s is newer than %s: %s', (version, installed, newer) => {
  expect(isNewer(version, installed)).toBe(newer);
});
