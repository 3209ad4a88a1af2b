import type { IHostOffer } from '../../interfaces/offer';
import { storedMenu } from './menu-bodies';
import { hoursOf, slotsOf, slotsToday } from './menu-times';

describe('the times of a menu', () => {
  beforeEach(() => {
    vi.stubEnv('TZ', 'America/New_York');
    vi.useFakeTimers({ now: new Date('2027-03-14T15:00:00Z') }); // the clocks went forward this morning
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  it('keep their local hours when the menu is served again on another day', () => {
    const slots = JSON.stringify([
      { id: 1, dineInStart: '2027-03-12T16:00:00.000', dineInEnd: '2027-03-13T05:00:00.000' },
      { id: 2, isDeleted: true },
    ]);
    const today = { id: 1, dineInStart: '2027-03-14T15:00:00.000Z', dineInEnd: '2027-03-15T04:00:00.000Z' };
    expect(slotsToday(slotsOf({ slots }))).toEqual([today]);
  });

  it('end after they begin, also where a journey has taken the end past midnight', () => {
    const inPortland = { dineInStart: '2027-03-12T19:00:00.000', dineInEnd: '2027-03-13T06:00:00.000' };
    const today = { dineInStart: '2027-03-14T18:00:00.000Z', dineInEnd: '2027-03-15T05:00:00.000Z' };
    expect(slotsToday([inPortland])).toEqual([today]);
  });
});

it.each([
  [null, null],
  ['', null],
  ['[{"time":"24"}]', [{ time: '24' }]],
  [[{ time: '11', formattedTime: '11 AM' }], [{ time: '11', formattedTime: '11 AM' }]],
])('reads the hours %j', (stored, hours) => expect(hoursOf(stored)).toEqual(hours));

it.each([
  [{ imageUrl: null, localPhoto: 'data:photo' }, {}],
  [{ imageUrl: 'cdn/a.jpg' }, { imageUrl: 'cdn/a.jpg' }],
])('sends a menu back without deleting its photos: %j', (menu, sent) =>
  expect(storedMenu({ id: 7, startDate: 'then', ...menu } as IHostOffer)).toEqual({
    id: 7,
    startDate: 'then',
    oldStartDate: 'then',
    ...sent,
  }),
);
