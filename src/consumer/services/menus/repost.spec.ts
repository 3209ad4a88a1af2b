/*
 * Checks how a menu of an earlier day is served again today: until which hour that is possible,
 * what is sent to the server and which slot comes next. The menu dates from 20 December and the
 * clock stands at 17:40 on the 23rd, in UTC so that hours read the same everywhere.
 */
import type { IHostOffer } from '../../interfaces/offer';
import { getLastHour, nextServing, repostBody } from './repost';

const slot = (start: string, end: string) => ({ dineInStart: `${start}:00.000`, dineInEnd: `${end}:00.000` });

describe('serving a menu again', () => {
  const menu = (fields: Partial<IHostOffer>) =>
    ({
      id: 7,
      startDate: '2026-12-20T17:00:00.000',
      endDate: '2026-12-20T22:00:00.000',
      slots: JSON.stringify([
        slot('2026-12-20T17:00', '2026-12-20T18:00'),
        slot('2026-12-20T19:00', '2026-12-20T22:00'),
      ]),
      isDeliverable: false,
      deliveryHours: '[{"time":"22"}]',
      ...fields,
    }) as IHostOffer;

  beforeEach(() => {
    vi.stubEnv('TZ', 'UTC');
    vi.useFakeTimers({ now: new Date('2026-12-23T17:40:00Z') });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  // In the second case the end, cut to the second, is today's 22:00 and so matches the delivery
  // hour 22. In the third the menu ended on the 20th, so the delivery hour is passed over for the
  // last slot's start at 19.
  it.each([
    ['the start of its last slot', {}, 19],
    [
      'its last delivery hour while it ends there today',
      { isDeliverable: true, endDate: '2026-12-23T22:00:00.400' },
      22,
    ],
    ['the last slot of a menu delivered on an earlier day', { isDeliverable: true }, 19],
  ])('is possible until %s', (_, fields, hour) => expect(getLastHour(menu(fields))).toBe(hour));

  it('moves every time to today and names the day before', () => {
    expect(repostBody(menu({ isDeliverable: true }), 3)).toMatchObject({
      id: 7,
      oldStartDate: '2026-12-20T17:00:00.000',
      startDate: '2026-12-23T17:00:00.000Z',
      endDate: '2026-12-23T22:00:00.000Z',
      deliveryEndTime: '2026-12-23T22:00:00.000Z',
      offerSlots: [{ dineInStart: '2026-12-23T17:00:00.000Z' }, { dineInStart: '2026-12-23T19:00:00.000Z' }],
      locations: [3],
    });
  });

  // Only whole hours are compared, whatever the slot's date. At 17:40 a start at 17:50 is still
  // hour 17 and is skipped, and at 19:05 nothing later than hour 19 is left.
  it('takes the first slot of a later hour for the next serving', () => {
    const slots = [slot('2026-12-20T17:50', '2026-12-20T18:00'), slot('2026-12-20T19:00', '2026-12-20T22:00')];
    expect(nextServing(slots)).toBe(slots[1]);
    vi.setSystemTime(new Date('2026-12-23T19:05:00Z'));
    expect(nextServing(slots)).toBeUndefined();
  });
});
