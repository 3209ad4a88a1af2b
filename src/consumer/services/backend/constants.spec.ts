import { AppSettings } from './app-settings';
import { Constants } from './constants';

describe('Constants', () => {
  it('has a row for each hour but midnight', () => {
    const labels = Constants.hours.map(({ time, formattedTime }) => `${time} ${formattedTime}`);
    expect(labels).toHaveLength(23);
    expect([labels[0], labels[11], labels[12], labels[22]]).toEqual(['01 01 AM', '12 12 PM', '13 01 PM', '23 11 PM']);
  });

  it('hands tab parameters over once', () => {
    Constants.setTabsParams({ for: 'MYOFFERSPAGE' });
    expect(Constants.getTabsParams()).toEqual({ for: 'MYOFFERSPAGE' });
    expect(Constants.getTabsParams()).toBeUndefined();
  });

  it('finds no tab parameters where none were left or the text is broken', () => {
    Constants.setTabsParams({ for: 'MYOFFERSPAGE' });
    Constants.setTabsParams();
    expect(Constants.getTabsParams()).toBeUndefined();
    localStorage.setItem('TABS_PARAMS', '{"for":');
    expect(Constants.getTabsParams()).toBeUndefined();
    expect(localStorage.getItem('TABS_PARAMS')).toBeNull();
  });
});

describe('AppSettings', () => {
  it('lays what the server sends over the defaults, the last value of a name winning', () => {
    const settings = new AppSettings([
      { key: 'EXPIRE_SERVICE_IN_DAYS', value: '3' },
      { key: 'SUPPORT_PHONE', value: '1' },
      { key: 'SUPPORT_PHONE', value: '2' },
    ]);
    expect(settings.getServiceExpireInDays()).toBe(3);
    expect(settings.get('SUPPORT_PHONE')).toBe('2');
    expect(settings.get('MIN_REQUEST_PAYOUT_USD')).toBe(25);
    expect(settings.get('constructor')).toBeUndefined();
    expect(new AppSettings(null)).toEqual(new AppSettings());
  });

  it.each([
    ['1', true],
    [1, true],
    [true, true],
    ['true', false],
    [0, false],
  ])('takes a flag sent as %j for %j', (value, flag) => {
    const settings = new AppSettings([{ key: 'ENABLE_STORIES', value }]);
    expect([settings.getEnableStories(), settings.getEnableBuyOnFly()]).toEqual([flag, true]);
  });
});
