import { TestBed } from '@angular/core/testing';
import { Profile } from '../../../platform/profile';
import { Constants } from '../backend/constants';
import { Openers } from '../dialogs/openers';
import { AppVersion, isNewer } from './app-version';
import { DeviceInfo } from './device-info';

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

describe('checkIfNewVersionAvail', () => {
  const NEW_ON_IOS = JSON.stringify({ android: '1.9.2', ios: '1.10.0' });
  const IPHONE = { isIos: true, isMobileWeb: false };

  it.each([
    ['tells of the version in its own store', NEW_ON_IOS, IPHONE, true],
    ['reads text within text', JSON.stringify(NEW_ON_IOS), IPHONE, true],
    ['ignores the other store', NEW_ON_IOS, { isIos: false, isMobileWeb: false }, false],
    ['is silent in a browser', NEW_ON_IOS, { isIos: false, isMobileWeb: true }, false],
    ['is silent without the store', '{"android":"9.0"}', IPHONE, false],
    ['is silent without a setting', '', IPHONE, false],
    ['is silent about what is no JSON', '1.10.0', IPHONE, false],
  ])('%s', async (_what, setting, profile, tells) => {
    const openUpdateModal = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        { provide: Profile, useValue: profile },
        { provide: DeviceInfo, useValue: { getAppInfo: async () => ({ version: '1.9.2' }) } },
        { provide: Openers, useValue: { openUpdateModal } },
      ],
    });
    Constants.AppSettings.UPDATED_VERSIONS = setting;
    await TestBed.inject(AppVersion).checkIfNewVersionAvail();
    expect(openUpdateModal).toHaveBeenCalledTimes(tells ? 1 : 0);
  });
});
