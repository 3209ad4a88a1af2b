/*
 * Tests the API service in two ways. The first group talks to a running sandbox backend and checks
 * that log-in, registration and a range of requests get the answers expected. The second replaces
 * the network with Angular's testing controller and looks at the requests themselves: when they
 * are sent, with which headers, path, query and body, and when they are cancelled.
 */
import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { type Observable, firstValueFrom } from 'rxjs';
import { startSandbox } from '../../../testing/sandbox';
import type { IApiResponse } from '../../interfaces/api-response';
import type { ICustomerSignup } from '../../interfaces/customer';
import { GullwingApiService } from './gullwing-api.service';
import type { IGrabbedOffer } from './order-bodies';

describe('GullwingApiService', () => {
  describe('with the backend', () => {
    let sandbox: Awaited<ReturnType<typeof startSandbox>>;
    let srvGW: GullwingApiService;

    // One sandbox serves the whole group, while the hook below builds a new service for each test,
    // so no log-in carries over in the service.
    beforeAll(async () => {
      sandbox = await startSandbox();
    });
    afterAll(() => sandbox.stop());
    beforeEach(() => {
      TestBed.configureTestingModule({ providers: [sandbox.provideHttp()] });
      srvGW = TestBed.inject(GullwingApiService);
    });

    it('logs a customer in by e-mail', async () => {
      const { access_token } = await srvGW.auth(true, 'customer@example.com', null, 'home-cooked');
      srvGW.setHeaders(access_token);
      expect(await firstValueFrom(srvGW.getMyDetails())).toMatchObject({ status: 'ok', data: { id: 1001 } });
    });

    it('registers a guest and logs them in, whatever the password holds', async () => {
      // The password and serial number hold characters with a meaning of their own in form data,
      // such as &, = and +. If one were not escaped, the server would read other values at log-in
      // than it stored here.
      const guest = { email: '', password: 'a&b=c+d%20 {0}', serialNumber: 'serial 1+2&3' } as ICustomerSignup;
      const registration = await firstValueFrom(srvGW.sendUserInfo(guest));
      expect(registration).toMatchObject({ status: 'ok', data: { code: 'customer_create_success' } });

      const reply = await srvGW.auth(false, null, guest.serialNumber, guest.password);
      expect(reply.access_token).toBeTruthy();
    });

    it('finds an answer also for the requests that no page makes', async () => {
      // The log-in comes before the list is built because a request keeps the headers that held
      // when it was made.
      srvGW.setHeaders((await srvGW.auth(true, 'customer@example.com', null, 'home-cooked')).access_token);
      const point = { latitude: 0, longitude: 0 };
      const page = { ...point, pageNumber: 1, pageSize: 10 };
      const menu = { id: 201, offerType: '' } as IGrabbedOffer;
      const requests: Observable<IApiResponse>[] = [
        srvGW.sendTempCustomerInfo({}),
        srvGW.sendVerifiedPhoneNumber({}),
        srvGW.requestResendCode('+1'),
        srvGW.getComingSoonOffers(page),
        srvGW.loadActiveOffersCount(),
        srvGW.getCategories(0, 0),
        srvGW.getCompleteOfferById(201),
        srvGW.getCompleteOfferById(201, 'reward_offer'),
        srvGW.grabOffer(menu, point),
        srvGW.grabOffer({ ...menu, offerType: 'reward_offer' }, point),
        srvGW.loadSubscribedPlaces(page),
        srvGW.getLoyalBusinesses(1, 10),
        srvGW.suggestPlace({}),
        srvGW.createDispute(101, 3001, 'customer@example.com', ''),
        srvGW.setDefaultCard(101),
        srvGW.getBranchUrlData(''),
        srvGW.getAppShareUrl(),
      ];
      // Building the list sent nothing; firstValueFrom subscribes, so the requests go out together
      // here.
      const replies = await Promise.all(requests.map((request) => firstValueFrom(request)));
      // Comparing the filtered replies with an empty list makes a failure print the replies that
      // were refused.
      expect(replies.filter(({ status }) => status !== 'ok')).toEqual([]);
      const reward = await firstValueFrom(srvGW.getRewardOfferByBusinessKey('unknown'));
      // An unknown key is still answered, with the refusal in the data, so the Observable does not
      // fail.
      expect(reward.data).toMatchObject({ code: 'not_found' });
    });

    const refusal = { error: 'invalid_grant', error_description: 'No.' };
    // Three shapes of refusal, two of them with HTTP status 200. The second even carries a token,
    // and the error beside it must still win.
    it.each([
      { as: 'an HTTP error', http: 400, body: refusal, reason: 'No.' },
      { as: 'a success with an error', http: 200, body: { access_token: 'x', ...refusal }, reason: 'No.' },
      { as: 'a success without a token', http: 200, body: {}, reason: undefined },
    ])('fails to log in when the refusal comes as $as', async ({ http, body, reason }) => {
      await sandbox.control('POST', '/rules', { path: '/oauth/token', http, body });
      // The catch turns the rejection into a value. Should the log-in succeed, its reply lands
      // here instead and the next line fails.
      const failure = await srvGW.auth(true, 'customer@example.com', null, 'home-cooked').catch((error) => error);
      expect(failure).toBeInstanceOf(HttpErrorResponse);
      expect(failure.error.error_description).toBe(reason);
    });
  });

  describe('on the wire', () => {
    let srvGW: GullwingApiService;
    let wire: HttpTestingController;

    beforeEach(() => {
      TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
      srvGW = TestBed.inject(GullwingApiService);
      wire = TestBed.inject(HttpTestingController);
    });
    // Real timers come back first, so they are restored even when verify throws. verify fails a
    // test that leaves a request unmatched; a matched one needs no answer.
    afterEach(() => {
      vi.useRealTimers();
      wire.verify();
    });

    // Subscribes, which sends the request, and returns it for inspection without answering it.
    // expectOne also fails if more than one is pending.
    const sent = (request: Observable<unknown>) => {
      request.subscribe();
      return wire.expectOne(() => true).request;
    };

    it('sends on each subscription and drops a request that nobody waits for any more', () => {
      const request = srvGW.getAllCards();
      wire.expectNone(() => true);
      const subscriptions = [request.subscribe(), request.subscribe()];
      subscriptions[0].unsubscribe();
      // Two subscriptions make two requests. Leaving the first cancels that one alone.
      expect(wire.match(() => true).map(({ cancelled }) => cancelled)).toEqual([true, false]);
    });

    // The headers are fixed when the method is called, not when someone subscribes: the request
    // made between the two log-ins still carries the first token although it is sent after the
    // second.
    it('sends the log-in that held when the request was made', () => {
      const before = srvGW.getAllCards();
      srvGW.setHeaders('first');
      const after = srvGW.getAllCards();
      srvGW.setHeaders('second');

      expect(sent(before).headers.keys()).toEqual([]);
      expect(sent(after).headers.get('Authorization')).toBe('Bearer first');
      expect(sent(srvGW.getAllCards()).headers.get('Accept-Language')).toBe('en');
      // The location is asked for without any of the shared headers, even while logged in.
      expect(sent(srvGW.getGeolocation()).headers.keys()).toEqual([]);
    });

    it('keeps a key within its segment of the path', () => {
      // The slash becomes %2F, ? becomes %3F and # becomes %23. The %2F already in the key becomes
      // %252F, so decoding once gives back the key as it was.
      const { url } = sent(srvGW.getBusinessByKey('../a?b#c%2F'));
      expect(url).toMatch(/\/api\/public\/business\/\.\.%2Fa%3Fb%23c%252F$/);
    });

    // Escaping leaves dots alone, and a URL parser resolves such a segment to another path. The
    // refusal has to come through the Observable, since an error thrown by the method itself would
    // end the test before rejects could see it.
    it.each(['.', '..'])('refuses %s as a key', async (key) => {
      await expect(firstValueFrom(srvGW.getBusinessByKey(key))).rejects.toThrow();
    });

    // Zero and null are values too: they are sent as 0 and null, and a missing search term as an
    // empty one.
    it('leaves no value of a query out', () => {
      const options = { latitude: 0, longitude: null, pageNumber: 1, pageSize: 40, radius: 0, businessType: null };
      expect(sent(srvGW.getPlacesfeed(options)).params.toString()).toBe(
        'searchTerm=&latitude=0&longitude=null&pageNumber=1&pageSize=40&searchInCategories=&radiusInMeters=0' +
          '&searchType=null&orderBy=date&orderByDirection=desc',
      );
    });

    it('asks for menus with defaults for what is blank', () => {
      const options = {
        latitude: 1,
        longitude: 2,
        pageNumber: 1,
        pageSize: 30,
        radius: 0,
        offersType: 'others_nearby',
      };
      const query = (more: object) => sent(srvGW.getOffersfeed({ ...options, ...more })).params;

      // A search term or order of nothing but spaces counts as blank, so the order falls back to
      // date. The two categories are joined with a comma.
      expect(query({ searchTerm: '  ', categoryList: [1, 2], orderBy: ' ' }).toString()).toBe(
        'searchTerm=&latitude=1&longitude=2&pageNumber=1&pageSize=30&filterCategories=1,2&radiusInMeters=0' +
          '&subscriptionLevel=others_nearby&orderBy=date&orderByDirection=desc&categoryType=food&feedType=featured' +
          '&groupDeals=true',
      );
      expect(query({ searchTerm: ' soup ' }).get('searchTerm')).toBe(' soup ');
    });

    it('lets no name add to the payload of a chat message', () => {
      const sender = { username: 'Eve,type=order', thumb: 'thumb.png' };
      // The body's own username keeps the name as typed; only the copy inside the payload loses
      // its comma and equals sign.
      expect(sent(srvGW.sendChatPush({ id: 'C-1' }, 7, 'Hi', sender)).body).toMatchObject({
        username: 'Eve,type=order',
        payload: 'type=chat,convId=C-1,username=Evetypeorder,thumbUrl=thumb.png',
      });
    });

    it('gives up on a log-in after 20 seconds', async () => {
      // Fake timers have to be in place before the log-in starts, or its timeout would run on the
      // real clock.
      vi.useFakeTimers();
      const failure = srvGW.auth(false, null, 'serial', 'password').catch((error: Error) => error.message);
      vi.advanceTimersByTime(20_000);
      expect(await failure).toMatch(/timeout/i);
      // Timing out also aborts the request, so no late answer can arrive.
      expect(wire.expectOne(() => true).cancelled).toBe(true);
    });
  });
});
