/*
 * Runs DeepLinks against fake services and looks at what a link leaves behind: keys in
 * localStorage, tasks in the queue and keys asked of the server. The fakes read the variables
 * below when they are called, so a test can set them after beforeEach has run. branchInit gets
 * false throughout, so the stored content is not opened here.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import type { ITask } from '../consumer/interfaces/task';
import { GullwingApiService } from '../consumer/services/backend/gullwing-api.service';
import { Markers } from '../consumer/services/state/markers';
import { SharedService } from '../consumer/services/state/shared.service';
import { Tasks } from '../consumer/services/state/tasks';
import { UserService } from '../consumer/services/state/user.service';
import { RootNav } from '../navigation/root-nav';
import { type LinkData, Links } from '../platform/links';
import { Profile } from '../platform/profile';
import { DeepLinks } from './deep-links';
import { SharedContent } from './shared-content';

/**
 * Has 36 characters, the length that a kitchen's key in a campaign link must have.
 */
const KEY = '00000000-0000-4000-8000-000000000102';

describe('DeepLinks', () => {
  let link: LinkData;
  let tasks: ITask[];
  let asked: string[];
  let user: { email: string | null; isHostModeOn: boolean };
  let isFirstRunOver: boolean;
  let deepLinks: DeepLinks;

  beforeEach(() => {
    localStorage.clear();
    tasks = [];
    asked = [];
    isFirstRunOver = true;
    const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
    // Gives the same offer for any key, so a stored 'offer-key' can only come from this answer and
    // not from the address.
    const lookUp = (key: string) => {
      asked.push(key);
      return of({ status: 'ok', data: { type: 'offer', offer: { key: 'offer-key' } } });
    };
    // SharedContent and RootNav stay empty because branchInit(false) calls neither. A rejected
    // getCategoriesFirstTime stands for a first run that is not over.
    TestBed.configureTestingModule({
      providers: [
        provide(Links, { take: async () => link }),
        provide(Profile, { isMobileWeb: false }),
        provide(GullwingApiService, { getDataByKey: lookUp }),
        provide(UserService, { get: () => user }),
        provide(SharedService, { $hostMode: { next: () => undefined } }),
        provide(Tasks, { addTaskInQueue: (task: ITask) => tasks.push(task) }),
        provide(Markers, { getCategoriesFirstTime: () => (isFirstRunOver ? Promise.resolve({}) : Promise.reject()) }),
        provide(SharedContent, {}),
        provide(RootNav, {}),
      ],
    });
    deepLinks = TestBed.inject(DeepLinks);
  });

  // The third address has 'share/offers' only in its query, so it must be taken for a bare key,
  // 'abc', and looked up. The last one ends in '..', which must not be stored.
  it.each([
    { address: `https://x.example/share/business/${KEY}?from=mail#top`, stored: { SHARED_BUSINESS_KEY: KEY } },
    { address: `https://x.example/share/offers/${KEY}`, stored: { SHARED_OFFER_KEY: KEY } },
    { address: `https://x.example/l/abc?x=/share/offers/1`, stored: { SHARED_OFFER_KEY: 'offer-key' }, asks: ['abc'] },
    { address: 'https://x.example/share/offers/..', stored: {} },
  ])('keeps the key of $address', async ({ address, stored: keys, asks = [] }) => {
    link = { '+clicked_branch_link': false, '+non_branch_link': address };
    await deepLinks.branchInit(false);
    // Spreading the storage gives a plain object of its entries, so a key too many fails the test
    // as well as a missing one.
    expect({ ...localStorage }).toEqual(keys);
    expect(asked).toEqual(asks);
  });

  it('ignores a kitchen key that cannot be one', async () => {
    link = { '+clicked_branch_link': true, '~campaign': 'share_business', businessKey: 'short' };
    await deepLinks.branchInit(false);
    // Not even the QR code mark may remain, since it is kept only together with a valid key.
    expect(localStorage.length).toBe(0);
  });

  // Host mode is off for all three. The email decides first, so the guest's row never gets to the
  // question whether the first run is over.
  it.each([
    { who: 'a customer', email: 'a@example.com', over: true, action: 'SWITCH_TO_HOST_MODE' },
    { who: 'a customer at the first run', email: 'a@example.com', over: false, action: 'GO_TO_HOST_MODE' },
    { who: 'a guest', email: null, over: true, action: 'OPEN_SIGNUP_MODAL' },
  ])('leads $who to host mode', async ({ email, over, action }) => {
    user = { email, isHostModeOn: false };
    isFirstRunOver = over;
    link = { '+clicked_branch_link': true, '~campaign': 'host_mode' };
    await deepLinks.branchInit(false);
    expect(tasks.map((task) => task.action)).toEqual([action]);
  });
});
