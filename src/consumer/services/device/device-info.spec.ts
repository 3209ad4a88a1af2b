import { timeZoneIn } from './device-info';

it.each([
  ['GMT-0800 (Pacific Standard Time)', 'Pacific Standard Time'],
  ['GMT-0800 (PST)', 'Pacific Standard Time'],
  ['GMT+0530 (IST)', 'Israel Standard Time'],
  ['GMT+0300 (Moscow Time (Crimea))', 'Moscow Time (Crimea)'],
  ['GMT+0000 (constructor)', 'constructor'],
])('reads the time zone of "%s"', (end, name) => {
  expect(timeZoneIn(`Tue Dec 22 2026 10:00:00 ${end}`)).toBe(name);
});
