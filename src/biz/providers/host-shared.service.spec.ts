/*
 * Covers three duties of HostSharedService: late delivery of menu actions, server times in local
 * time, and the answers of the action sheet. The sheet is a fake that answers CAMERA, and each
 * test gets a new service from a newly configured test bed.
 */
import { TestBed } from '@angular/core/testing';
import type { ActionSheetOptions } from '@ionic/core/components';
import { provideTranslateService } from '@ngx-translate/core';
import { HostApi } from '../../consumer/services/backend/host-api';
import { Overlays } from '../../navigation/overlays';
import { type IMenuAction, type ISheetButton, HostSharedService } from './host-shared.service';

const actionSheet = vi.fn(async (_options: ActionSheetOptions) => 'CAMERA');
let shared: HostSharedService;

beforeEach(() => {
  // Forgets the recorded calls but keeps the CAMERA answer.
  actionSheet.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: HostApi, useValue: {} },
      { provide: Overlays, useValue: { actionSheet } },
    ],
  });
  shared = TestBed.inject(HostSharedService);
});

it('delivers menu actions in order, after their sender is done', async () => {
  const steps: unknown[] = [];
  shared.$MenuAction.subscribe((message) => steps.push(message));
  const deleted: IMenuAction = { action: 'DEAL_DELETED', id: 7 };
  const reload: IMenuAction = { action: 'RELOAD_ACTIVE_DEALS' };

  // Sending only sets a timer, so the text pushed in this same turn comes first; timers of equal
  // delay then run in the order they were set.
  shared.$MenuAction.next(deleted);
  shared.$MenuAction.next(reload);
  steps.push('page closes');

  await vi.waitFor(() => expect(steps).toEqual(['page closes', deleted, reload]));
});

describe('convertToLocal', () => {
  // A fixed zone without daylight saving time, so 05:00 from the server is local midnight on
  // whatever machine runs this.
  beforeEach(() => vi.stubEnv('TZ', 'Etc/GMT+5')); // UTC-05:00
  afterEach(() => vi.unstubAllEnvs());

  // Only hour and minute decide: 05:00:30 is 00:00:30 local and goes back a minute to 23:59:30,
  // while 05:01 has minute 1 and stays. 17:00 is noon, hour 12, and stays too.
  it.each([
    ['2026-03-01T05:00:00.000', false, '2026-03-01 12:00:00 AM'],
    ['2026-03-01T05:00:00.000', true, '2026-02-28 11:59:00 PM'],
    ['2026-03-01T05:00:30.000', true, '2026-02-28 11:59:30 PM'],
    ['2026-03-01T05:01:00.000', true, '2026-03-01 12:01:00 AM'],
    ['2026-03-01T17:00:00.000', true, '2026-03-01 12:00:00 PM'],
  ])('shows %s, midnight the day before: %s, as %s', (utc, checkMidnight, local) => {
    expect(shared.convertToLocal(utc, checkMidnight, 'YYYY-MM-DD hh:mm:ss A')).toBe(local);
    expect(shared.convertToLocal(utc, checkMidnight).format('YYYY-MM-DD hh:mm:ss A')).toBe(local);
  });
});

describe('openSheet', () => {
  const camera: ISheetButton = { text: 'Camera', returnText: 'CAMERA' };

  it('answers with the code of the tapped button', async () => {
    const answer = await shared.openSheet({ buttons: [camera], title: ' Photos ', showCancelButton: true });

    expect(answer).toEqual({ action: 'CAMERA' });
    // No dictionary is loaded, so the cancel text is its own key. The camera button also carries
    // an undefined icon, which this comparison ignores.
    expect(actionSheet).toHaveBeenCalledWith({
      header: 'Photos',
      buttons: [
        { text: 'Camera', data: 'CAMERA' },
        { text: 'CANCEL_BUTTON', role: 'cancel' },
      ],
    });
  });

  it.each([
    [[], 'INVALID_BUTTONS'],
    [[camera, undefined as unknown as ISheetButton], 'INVALID_BUTTON'],
  ])('shows nothing for the buttons %j', async (buttons, reason) => {
    // The service throws bare strings instead of Error objects, hence toBe on the reason.
    await expect(shared.openSheet({ buttons })).rejects.toBe(reason);
    expect(actionSheet).not.toHaveBeenCalled();
  });
});
