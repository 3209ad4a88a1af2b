/*
 * Checks the pipes that write times, with the clock held at noon of 4 September 2019 in Karachi.
 * Server times without an offset are read as UTC, so they show five hours later, and from 19:00 on
 * they fall on the next local day. Many of the expected values rest on that shift.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { ClockTimePipe } from './clock-time.pipe';
import { DayPipe } from './day.pipe';
import { FromNowPipe } from './from-now.pipe';
import { TimePipe } from './time.pipe';

type Arguments = Parameters<TimePipe['transform']>;

beforeEach(() => {
  vi.stubEnv('TZ', 'Asia/Karachi'); // UTC+05:00
  // 07:00 UTC is 12:00 local time. Only Date is faked, so timers go on running as usual.
  vi.useFakeTimers({ now: new Date('2019-09-04T07:00:00.000Z'), toFake: ['Date'] });
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
});
afterEach(() => {
  // Both the clock and the time zone are global and would otherwise reach into later tests.
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

describe('time', () => {
  // Fills the positional arguments up to the ninth, showToday, which asks for the name of the day.
  const dayNamed = (value: string, format: string, isUtc = true): Arguments => {
    return [value, format, isUtc, false, false, '', undefined, false, true];
  };

  // A format of the hour alone gains a minute: 10:59 UTC is 15:59 here and gives 4 PM, but 18:59
  // UTC is 23:59 and stays 11 PM. An explicit addMinutes replaces that minute. For day names,
  // 18:30 UTC on the 3rd is still yesterday, 19:30 already today.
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

it('a time of day is read in both ways in which records keep it, and a day with or without an offset', () => {
  // Pipes made with new can call inject() only inside an injection context.
  const [clock, day] = TestBed.runInInjectionContext(() => [new ClockTimePipe(), new DayPipe()]);
  expect(['14', '9', '0930', ''].map((text) => clock.transform(text, 'hh:mm A'))).toEqual([
    '02:00 PM',
    '09:00 AM',
    '09:30 AM',
    'Invalid DateTime or Format',
  ]);
  const days = ['2019-09-03T19:30:00.000', '2019-09-04T19:30:00.000Z', '2019-09-05T19:30:00.000'];
  expect(days.map((time) => day.transform(time, 'll'))).toEqual(['Today', 'Tomorrow', 'Sep 6, 2019']);
});

it('an order of tomorrow is one of today on the page that was left open overnight', () => {
  // Noon of the 5th in local time, one day after the faked now.
  @Component({ template: `{{ '2019-09-05T07:00:00.000' | day: 'll' }}`, imports: [DayPipe] })
  class OpenPage {}
  const page = TestBed.createComponent(OpenPage);
  page.detectChanges();
  expect(page.nativeElement.textContent).toBe('Tomorrow');
  // 07:00 on the 5th in local time. The bound value stays the same, so the text changes only if
  // the pipe runs again with each change detection.
  vi.setSystemTime(new Date('2019-09-05T02:00:00.000Z'));
  page.detectChanges();
  expect(page.nativeElement.textContent).toBe('Today');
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
