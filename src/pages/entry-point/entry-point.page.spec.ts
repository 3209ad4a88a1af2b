/*
 * Checks that the host's button leads into host mode only if onboarding ends with a kitchen, and
 * that further taps do nothing meanwhile. The page is built without its template, and its services
 * are stubs that record their calls.
 */
import { Injector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HostOnboarding } from '../../consumer/services/account/host-onboarding';
import { Restarts } from '../../consumer/services/account/restarts';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { Markers } from '../../consumer/services/state/markers';
import { Tasks } from '../../consumer/services/state/tasks';
import { UserService } from '../../consumer/services/state/user.service';
import { NavStack } from '../../navigation/nav-stack';
import { EntryPointPage } from './entry-point.page';

describe('EntryPointPage', () => {
  it.each([
    { result: 'HAS_KITCHEN', switches: 1 },
    { result: 'NEW_KITCHEN', switches: 1 },
    { result: undefined, switches: 0 },
  ])('goes to host mode with a kitchen only: $result', async ({ result, switches }) => {
    const switchMode = vi.fn(async () => undefined);
    const setCategoriesFirstTime = vi.fn(async () => undefined);
    const becomeHost = vi.fn(async () => result);
    // Services that the page injects but does not call on this road get an empty object.
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provide(HostOnboarding, { becomeHost }),
        provide(Markers, { setCategoriesFirstTime }),
        provide(Restarts, { switchMode }),
        provide(UserService, { get: () => ({}) }),
        ...[GoogleAnalyticsService, NavStack, Tasks].map((token) => provide(token)),
      ],
    });
    // The class calls `inject` in its fields, so it needs an injection context. Its lifecycle
    // hooks do not run here.
    const page = runInInjectionContext(TestBed.inject(Injector), () => new EntryPointPage());
    // The first tap makes the page busy at once, so the second and the customer's tap are dropped.
    // Hence `becomeHost` is expected once.
    page['onAction']('');
    page['onAction']('');
    page['onAction']('cust');
    expect(page['isBusy']).toBe(true);
    await vi.waitFor(() => expect(page['isBusy']).toBe(false));

    expect(becomeHost).toHaveBeenCalledTimes(1);
    // With 0 switches the expected list is empty, so no call at all is allowed.
    expect(switchMode.mock.calls).toEqual(Array(switches).fill([true, 'SWITCHING_TO_HOST_MODE']));
    expect(setCategoriesFirstTime).toHaveBeenCalledTimes(switches);
  });
});
