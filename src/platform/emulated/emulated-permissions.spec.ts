/*
 * Checks how often a question comes up on each system and what is remembered of the answers. The
 * dialog is a mock that says no unless a test decides otherwise, while the answers go through the
 * real cookie memory, so the tests also cover what outlasts a cleared localStorage.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Overlays } from '../../navigation/overlays';
import { Profile } from '../profile';
import { EmulatedPermissions } from './emulated-permissions';
import { remember } from './phone-memory';

const overlays = { confirm: vi.fn() };

function permissionsOn(device: 'ios' | 'android'): EmulatedPermissions {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Overlays, useValue: overlays },
      { provide: Profile, useValue: { isIos: device === 'ios' } },
    ],
  });
  return TestBed.inject(EmulatedPermissions);
}

describe('EmulatedPermissions', () => {
  beforeEach(() => {
    // The cookie outlives a test, so without this the answers of one would decide the next.
    remember('permissions', '{}');
    overlays.confirm.mockReset().mockResolvedValue(false);
  });

  it.each([
    { device: 'ios' as const, answers: ['denied_always', 'denied_always'], questions: 1 },
    { device: 'android' as const, answers: ['denied', 'denied_always'], questions: 2 },
  ])('asks $questions times on $device before it gives up', async ({ device, answers, questions }) => {
    const permissions = permissionsOn(device);
    expect(await permissions.status('camera')).toBe('not_determined');
    expect([await permissions.request('camera'), await permissions.request('camera')]).toEqual(answers);
    // The last answer was denied_always on both systems, so this call must not open another
    // dialog.
    await permissions.request('camera');
    // As a log-out does.
    localStorage.clear();
    expect(overlays.confirm).toHaveBeenCalledTimes(questions);
    expect(await permissions.status('camera')).toBe('denied');
  });

  it('asks once for two taps', async () => {
    // Only the first dialog is allowed: a second one would get the default no, and the answers
    // would differ.
    overlays.confirm.mockResolvedValueOnce(true);
    const permissions = permissionsOn('ios');
    const answers = await Promise.all([permissions.request('photos'), permissions.request('photos')]);
    expect(answers).toEqual(['authorized', 'authorized']);
  });
});
