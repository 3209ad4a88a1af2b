import { Profile } from './profile';

describe('Profile', () => {
  afterEach(() => history.replaceState(null, '', '/'));

  it.each([
    ['/', { kind: 'emulated', isMobileWeb: false, isAndroid: true, isIos: false }],
    ['/?device=ios', { kind: 'emulated', isMobileWeb: false, isAndroid: false, isIos: true }],
    ['/?device=web', { kind: 'web', isMobileWeb: true, isAndroid: false, isIos: false }],
  ])('reads the device of the sandbox build from %s', (address, profile) => {
    history.replaceState(null, '', address);
    expect(new Profile()).toMatchObject(profile);
  });
});
