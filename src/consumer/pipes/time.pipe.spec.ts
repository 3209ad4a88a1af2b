import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { FromNowPipe } from './from-now.pipe';
import { TimePipe } from './time.pipe';

type Arguments = Parameters<TimePipe['transform']>;

beforeEach(() => {
  vi.stubEnv('TZ', 'Asia/Karachi'); // UTC+05:00
  vi.useFakeTimers({ now: new Date('2019-09-04T07:00:00.000Z'), toFake: ['Date'] });
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

describe('time', () => {
  const dayNamed = (value: string, format: string, isUtc = true): Arguments => {
    return [value, format, isUtc, false, false, '', undefined, false, true];
  };

  it.each<[Arguments, string]>([
    [['2019-09-04T10:00:00.000', 'h A'], '3 PM'],
    [['2019-09-04T10:00:00.000', 'hh A'], '03 PM'],
    [['2019-09-04T10:00:00.000', 'DD MMMM YYYY - hh A'], '04 September 2019 - 03 PM'],
    [['2019-09-04T10:00:00.000', 'hh A', false], '10 AM'],
    [['2019-09-04T10:59:00.000', 'hh A', true, false, false, '', undefined, false, false, 1], '04 PM'],
    [['2019-09-04T10:59:00.000', 'h A'], '4 PM'],
    [['2019-09-04T18:59:00.000', 'h A'], '11 PM'],
    [['2019-09-04T10:59:00.000', 'hh:mm A'], '03:59 PM'],
    [['14', 'hh A', false, false, false, 'HH'], '02 PM'],
    [['0930', 'hh:mm A', false, false, true], '09:30 AM'],
    [['/Date(1567591200)/', 'h A', true, true], '3 PM'],
    [dayNamed('2019-09-04T19:30:00.000', 'DD-MM-YYYY'), 'Tomorrow'],
    [dayNamed('2019-09-03T18:30:00.000', 'DD-MM-YYYY'), 'Yesterday'],
    [dayNamed('2019-09-03T19:30:00.000', 'll'), 'Today'],
    [dayNamed('2019-09-05T19:30:00.000', 'll'), 'Sep 6, 2019'],
    [dayNamed('2019-09-05T19:30:00.000', 'll', false), 'Tomorrow'],
    [['', 'h A'], 'Invalid DateTime or Format'],
    [['ALL_DAY', 'h A', false, false, false, 'HH'], 'Invalid date'],
  ])('writes %j as "%s"', (values, text) => {
    expect(TestBed.inject(TimePipe).transform(...values)).toBe(text);
  });
});

describe('fromNow', () => {
  it.each([
    ['2019-09-02T07:00:00.000', '2 days ago'],
    ['2019-09-07T07:00:00.000', 'in 3 days'],
    ['soon', 'Invalid date'],
    [null, null],
  ])('writes %s as %s', (value, text) => {
    expect(new FromNowPipe().transform(value)).toBe(text);
  });
});
