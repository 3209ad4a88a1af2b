/*
 * Runs the removal of a kitchen against stubs that write their steps into one list, so a single
 * comparison checks both what happened and in which order. The page is built as a plain object in
 * an injection context, without its template. Both rows share the first three steps and part only
 * at the server's status.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { HostSession } from '../../../consumer/services/account/host-session';
import { Restarts } from '../../../consumer/services/account/restarts';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostActions } from '../../../consumer/services/kitchens/host-actions';
import { HostKitchens } from '../../../consumer/services/kitchens/host-kitchens';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { ErrorReports } from '../../../platform/error-reports';
import { BusinessService } from '../../providers/business.service';
import { KitchenProfilePage } from './kitchen-profile.page';

it.each([
  ['ok', ['shows the loader', 'removes 101', 'hides the loader', 'forgets it', 'SWITCHING_TO_GUEST_MODE']],
  ['error', ['shows the loader', 'removes 101', 'hides the loader', 'REMOVE_KITCHEN_GENERAL_ERROR']],
])('a kitchen is removed once the server agrees, which ends host mode: %s', async (status, expected) => {
  const steps: string[] = [];
  // Without a second argument a service is an empty object, which is enough for those the page
  // injects but does not use on this path.
  const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(BusinessService, { get: () => ({ id: 101 }), remove: async () => steps.push('forgets it') }),
      provide(HostKitchens, { remove: (id: number) => of({ status, data: steps.push(`removes ${id}`) }) }),
      provide(Restarts, { switchMode: async (isHostModeOn: boolean, text: string) => steps.push(text) }),
      provide(AlertService, { confirmAlert: async () => undefined, tell: (key: string) => steps.push(key) }),
      provide(LoadingService, {
        showLoading: () => steps.push('shows the loader'),
        hideLoading: () => steps.push('hides the loader'),
      }),
      provide(ElementRef, { nativeElement: document.body }),
      provide(ErrorReports, { sentryLog: () => undefined }),
      ...[HostActions, HostSession, Modals, NavStack].map((token) => provide(token)),
    ],
  });
  // The stubbed question resolves to undefined, which has to count as a yes for the removal to go
  // on. The await covers the whole chain, so the list is complete when it is compared.
  await TestBed.runInInjectionContext(() => new KitchenProfilePage()).confirmRemove();
  expect(steps).toEqual(expected);
});
