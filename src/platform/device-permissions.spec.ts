/*
 * Checks that an approximate position is enough, both when asking the user and when only looking.
 */
import { TestBed } from '@angular/core/testing';

const checkPermissions = vi.fn();
const requestPermissions = vi.fn();

it('is content with an approximate position', async () => {
  vi.doMock('@capacitor/geolocation', () => ({ Geolocation: { checkPermissions, requestPermissions } }));
  const { DevicePermissions } = await import('./device-permissions');
  const permissions = TestBed.inject(DevicePermissions);

  // The precise permission is denied, so the test passes only if coarseLocation is what gets read.
  const answer = { location: 'denied', coarseLocation: 'granted' };
  checkPermissions.mockResolvedValue(answer);
  requestPermissions.mockResolvedValue(answer);
  expect(await permissions.status('location')).toBe('authorized');
  expect(await permissions.request('location')).toBe('authorized');
});
