/*
 * Replaces `console.log` with a silent spy and compares the exact calls that the logging helpers
 * make, in order.
 */
import { log, logObjectProps } from './log';

const written = vi.spyOn(console, 'log').mockReturnValue();

beforeEach(() => written.mockClear());

it('writes a record without secrets and log-in names, however deep they lie', () => {
  const user = {
    id: 7,
    oauthpassword: 'secret',
    accessToken: 'secret',
    phoneNumber: 'secret',
    device: { model: 'Pixel', udid: 'secret', voipToken: 'secret' },
  };
  logObjectProps(user, 'User');
  expect(written.mock.calls).toEqual([
    ['User'],
    ['id', 7],
    ['device', { model: 'Pixel' }],
    ['------------- Object finished -------------'],
  ]);
});

it('writes anything else as it is', () => {
  logObjectProps(null);
  expect(written.mock.calls).toEqual([[null]]);
});

it('writes nothing while it is switched off', () => {
  log.debug = false;
  log.i('quiet');
  log.debug = true;
  log.i('Request', 7);
  // `log.i` passes its values on as one array, hence one more pair of brackets than in the calls
  // of `logObjectProps`.
  expect(written.mock.calls).toEqual([[['Request', 7]]]);
});
