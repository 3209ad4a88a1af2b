import { checkURL } from './web-pages';

it.each([
  ['kitchnest.test/menu', 'http://kitchnest.test/menu'],
  ['https://kitchnest.test', 'https://kitchnest.test'],
])('completes %s to %s', (link, address) => {
  expect(checkURL(link)).toBe(address);
});
