/*
 * Follows a link from its keys in local storage to the content that the app should open. Each test
 * stores the keys, calls checkBranchContent and plays the server through HttpTestingController, so
 * the requests themselves are checked along with the result. The look-up has to be answered before
 * the result is awaited, as the promise waits for that answer. Only the alert is a stub; the
 * services for the user, the signals and the API are the real ones.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AlertService } from '../consumer/services/dialogs/alert.service';
import { SharedService } from '../consumer/services/state/shared.service';
import { UserService } from '../consumer/services/state/user.service';
import { SharedContent } from './shared-content';

const OFFER = { id: 201, businessKey: 'kitchen-key' };
/**
 * This is a refusal in the body of a successful HTTP response. It reaches the code as a normal
 * value, unlike request.error, which makes the call itself fail.
 */
const REFUSAL = { status: 'error', data: { code: 'not_found' } };

const confirm = vi.fn();
let http: HttpTestingController;
let content: SharedContent;

beforeEach(() => {
  // Some tests leave their key stored on purpose, and the next test would take it for a link of
  // its own.
  localStorage.clear();
  confirm.mockReset();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: AlertService, useValue: { confirmAlert: confirm } },
    ],
  });
  http = TestBed.inject(HttpTestingController);
  content = TestBed.inject(SharedContent);
});

/**
 * Fails unless exactly one open request matches, so it also guards against a doubled look-up.
 * Comparing the end of the URL leaves the server's address out of the tests.
 */
const requestTo = (path: string) => http.expectOne(({ url }) => url.endsWith(path));

it('opens the menu of a link, follows its kitchen and forgets the link', async () => {
  localStorage.setItem('SHARED_OFFER_KEY', 'menu-key');
  // With both keys stored the menu wins: this kitchen is never looked up, and the one followed
  // below is the menu's own 'kitchen-key'.
  localStorage.setItem('SHARED_BUSINESS_KEY', 'other-kitchen');
  localStorage.setItem('appReferrerCustomerKey', 'friend');
  const actions: string[] = [];
  TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => actions.push(action));

  const result = content.checkBranchContent();
  requestTo('/api/public/offers/key/menu-key').flush({ status: 'ok', data: OFFER });

  expect(await result).toEqual({ action: 'OPEN_OFFER', data: { offer: OFFER } });
  expect(localStorage.length).toBe(0);
  requestTo('/api/public/subscriptions/key/kitchen-key').flush(REFUSAL);
  // Both lists are refreshed although the answer was a refusal, since any answer that arrives
  // counts here. Just a failed request would send no signal.
  expect(actions).toEqual(['OFFERS_LIST_REFRESH', 'PLACES_LIST_REFRESH']);
});

it.each([
  ['agrees', () => Promise.resolve(), { action: 'SWITCH_TO_GUEST', data: { offer: OFFER } }],
  ['refuses', () => Promise.reject(), undefined],
])('asks a host to switch, who %s', async (_what, answer, expected) => {
  TestBed.inject(UserService).get().isHostModeOn = true;
  localStorage.setItem('SHARED_OFFER_KEY', 'menu-key');
  // A resolved promise from the alert stands for yes and a rejected one for no, so a refusal ends
  // in undefined and not in an error.
  confirm.mockImplementation(answer);

  const result = content.checkBranchContent();
  requestTo('/api/public/offers/key/menu-key').flush({ status: 'ok', data: OFFER });

  expect(await result).toEqual(expected);
  http.verify(); // the kitchen is not followed
});

it('opens the kitchen of a link and leaves the link until the kitchen is open', async () => {
  localStorage.setItem('SHARED_BUSINESS_KEY', 'kitchen-key');
  const business = { id: 101, key: 'kitchen-key' };

  const result = content.checkBranchContent();
  requestTo('/api/public/business/kitchen-key').flush({ status: 'ok', data: business });

  expect(await result).toEqual({ action: 'OPEN_BUSINESS', data: { business } });
  requestTo('/api/public/subscriptions/key/kitchen-key');
  // A kitchen link is not cleared by the look-up, in contrast to a menu link, whose keys go as
  // soon as the server has answered.
  expect(localStorage.getItem('SHARED_BUSINESS_KEY')).toBe('kitchen-key');
});

it('opens a link once that comes while the app looks for one', async () => {
  localStorage.setItem('SHARED_BUSINESS_KEY', 'kitchen-key');
  // The first call runs up to its request and has noted the key by the time the second begins. The
  // second sees the same key in hand and rejects without a request.
  const results = Promise.allSettled([content.checkBranchContent(), content.checkBranchContent()]);
  requestTo('/api/public/business/kitchen-key').flush({ status: 'ok', data: {} });
  expect((await results).map(({ status }) => status)).toEqual(['fulfilled', 'rejected']);

  // The key is still stored, and the note of it was dropped when the first look-up ended, so the
  // same link leads to a new request.
  content.checkBranchContent().catch(() => undefined); // the same link again, later
  requestTo('/api/public/business/kitchen-key');
});

// A menu link is dropped on any answer, even a refusal, but stays when no answer came, so that it
// can be tried again. A kitchen link stays in both cases.
it.each([
  ['SHARED_OFFER_KEY', 'refused', false],
  ['SHARED_OFFER_KEY', 'offline', true],
  ['SHARED_BUSINESS_KEY', 'refused', true],
  ['SHARED_BUSINESS_KEY', 'offline', true],
])('has nothing to open if the look-up of %s is %s; link kept: %s', async (name, outcome, kept) => {
  localStorage.setItem(name, 'some-key');
  const result = content.checkBranchContent();
  // Both look-ups end their path with the key, so one ending serves menus and kitchens alike.
  const request = requestTo('/some-key');
  if (outcome === 'refused') request.flush(REFUSAL);
  else request.error(new ProgressEvent('error'));

  await expect(result).rejects.toThrow();
  expect(localStorage.getItem(name) !== null).toBe(kept);
});

it('asks nothing without a link', async () => {
  await expect(content.checkBranchContent()).rejects.toThrow();
  // The missing key is noticed before any request is made, so none may be open here.
  http.verify();
});

it('keeps a key from a link within its place in the path', () => {
  localStorage.setItem('SHARED_OFFER_KEY', '../../customers?id=1#x');
  content.checkBranchContent().catch(() => undefined);
  // Each '/' becomes %2F, '?' becomes %3F, '=' becomes %3D and '#' becomes %23, so the whole key
  // remains one segment of the path. Unencoded, it could lead to another path or add a query.
  requestTo('/api/public/offers/key/..%2F..%2Fcustomers%3Fid%3D1%23x');
});
