/*
 * Checks how long the host's toasts last and when they answer, and sets one rule of the customer's
 * toasts beside them. The fake toast ends by timeout unless a test says otherwise, so show rejects
 * by default.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { IToastOptions } from '../../consumer/interfaces/toast-options';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { Overlays } from '../../navigation/overlays';
import { HostToastService } from './host-toast.service';

const overlays = { toast: vi.fn() };

beforeEach(() => {
  overlays.toast.mockReset().mockResolvedValue({ role: 'timeout' });
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: Overlays, useValue: overlays }],
  });
});

describe("the host's toasts", () => {
  // Only undefined takes the default of 4000. An explicit 0 or '' passes the destructuring
  // default, and '' then becomes 0.
  it.each([
    { duration: undefined, shownFor: 4000 },
    { duration: 0, shownFor: 0 },
    { duration: '' as const, shownFor: 0 },
    { duration: 500, shownFor: 500 },
  ])('last $shownFor ms when asked for $duration', async ({ duration, shownFor }) => {
    // The timeout makes show reject, which does not matter here: the options were handed over
    // before.
    await TestBed.inject(HostToastService)
      .show({ message: 'YES', duration })
      .catch(() => undefined);
    expect(overlays.toast.mock.lastCall?.[0]).toMatchObject({ duration: shownFor, position: 'bottom' });
  });

  it('answer only for a tap on the message', async () => {
    const toasts = TestBed.inject(HostToastService);
    await expect(toasts.show({ message: 'YES' })).rejects.toBeUndefined();
    overlays.toast.mockResolvedValue({ role: 'messageClick', data: 7 });
    await expect(toasts.show({ message: 'YES' })).resolves.toBe(7);
  });

  it('show nothing without a message', () => {
    // Not awaited, since this promise never settles. The check can follow at once because show
    // tests the message before its first await.
    void TestBed.inject(HostToastService).show({ message: '' });
    expect(overlays.toast).not.toHaveBeenCalled();
  });
});

describe("the customer's toasts", () => {
  it('write the duration into the options that they are given', () => {
    // Here 0 does not stay 0 as with the host: it becomes 3000, in the caller's own object.
    const options: IToastOptions = { message: 'YES', duration: 0 };
    TestBed.inject(ToastService).show(options, true);
    expect(options).toEqual({ message: 'YES', duration: 3000 });
  });
});
