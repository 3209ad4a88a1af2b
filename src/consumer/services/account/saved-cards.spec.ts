/*
 * Checks how the cards in the user record come out of a reload and of a change of the default
 * card. Angular's HTTP testing backend plays the server, so a test decides in which order the
 * answers arrive. The outcome is read from the record that `UserService` holds and, for the
 * saving, from `localStorage`.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { LoadingService } from '../../../navigation/loading.service';
import { requestTo } from '../../../testing/requests';
import type { IPaymentCard } from '../../interfaces/payment-card';
import { AlertService } from '../dialogs/alert.service';
import { UserService } from '../state/user.service';
import { CardActions } from './card-actions';
import { SavedCards } from './saved-cards';

const VISA = { id: 21, isDefault: true } as IPaymentCard;
const AMEX = { id: 22, isDefault: false } as IPaymentCard;

describe('SavedCards', () => {
  let saved: SavedCards;
  let users: UserService;

  const answer = async (path: string, reply: object) => (await requestTo(path)).flush(reply);

  beforeEach(() => {
    localStorage.clear();
    const loader = { showLoading: () => undefined, hideLoading: () => undefined };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: AlertService, useValue: {} },
        { provide: LoadingService, useValue: loader },
      ],
    });
    saved = TestBed.inject(SavedCards);
    users = TestBed.inject(UserService);
  });

  it('puts the default entries first and saves the list', async () => {
    // Cards 3 and 4 are the defaults; both groups keep the server's order, so 1, 2, 3, 4 becomes
    // 3, 4, 1, 2.
    const cards = [1, 2, 3, 4].map((id) => ({ id, isDefault: id > 2 }));
    const loaded = saved.getAllCards();
    await answer('/cards/10', { status: 'ok', data: cards });
    await loaded;
    expect(users.get().paymentCards.cards.map(({ id }) => id)).toEqual([3, 4, 1, 2]);
    expect(JSON.parse(localStorage.getItem('USER')!).paymentCards.cards).toHaveLength(4);
  });

  it.each([
    ['fails', { status: 'error', data: { code: 'x' } }],
    ['is older', { status: 'ok', data: [VISA, AMEX] }],
  ])('pays with the new default card, though the reloaded list %s', async (_, reply) => {
    users.get().paymentCards.cards = [VISA, AMEX];
    const earlier = saved.getAllCards();
    // Taking this request out of the open ones lets the later `answer('/cards/10', …)` meet only
    // the reload that belongs to the change.
    const outdated = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/cards/10'));
    const changed = TestBed.inject(CardActions).setAsDefault(AMEX);
    await answer('/cards/22', { status: 'ok', data: {} });
    await answer('/cards/10', reply);
    expect(await changed).toBe(true);
    // Asked for before the change but answered after it: the list's count of changes has moved on,
    // so this reply with VISA as the default is dropped.
    outdated.flush({ status: 'ok', data: [VISA, AMEX] });
    await earlier;
    expect(users.getDefaultPaymentMethod()).toMatchObject({ id: 22 });
    expect(users.get().paymentCards.cards.map(({ isDefault }) => isDefault)).toEqual([true, false]);
  });
});
