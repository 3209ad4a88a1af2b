/*
 * Covers the two parts of rating guests: what a tap on a star does to a guest, and how the ratings
 * are sent. The sending tests feed prepared answers to a stub of HostGuests, so they can see when
 * each request starts and what a refusal or a failure does to the rest.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, type Observable, Subject, of, throwError } from 'rxjs';
import { HostGuests } from '../../../consumer/services/orders/host-guests';
import { GuestRatings, type RatedGuest, rate } from './guest-ratings';

/**
 * Builds a new object on every call, because rate changes the guest it is given.
 */
const guest = (key: string) =>
  ({ key, firstName: key, thumb: null, orderId: 7, gwRating: 0, showCommentBox: false }) as RatedGuest;

it('takes stars back from one star on, and the comment with a good rating', () => {
  const omar = guest('omar');
  // The third tap is the special one: at one star, a tap on the fourth leads to 0, and the next
  // tap counts as usual again.
  const taps = [2, 1, 4, 5].map((stars) => {
    rate(omar, stars);
    return omar.gwRating;
  });
  expect(taps).toEqual([2, 1, 0, 5]);
  omar.comment = 'Late';
  rate(omar, 2);
  expect(omar.comment).toBe('Late');
  // Two stars keep the comment, three are enough to clear it.
  rate(omar, 3);
  expect(omar.comment).toBe('');
});

describe('GuestRatings', () => {
  const send = (answers: Observable<unknown>[], guests: RatedGuest[]) => {
    // Hands out the answers in order. A request beyond them gets NEVER and would leave send
    // waiting.
    const requests = vi.fn((_key: string, _rating: object) => answers.shift() ?? NEVER);
    TestBed.configureTestingModule({ providers: [{ provide: HostGuests, useValue: { rate: requests } }] });
    return { requests, end: TestBed.inject(GuestRatings).send(guests) };
  };

  it('rates every guest, one after another, and tells of a refusal', async () => {
    const first = new Subject();
    const guests = [{ ...guest('a'), gwRating: 5 }, { ...guest('b'), gwRating: 2, comment: 'Late' }, guest('c')];
    const { requests, end } = send([first, of({ status: 'error' }), of({ status: 'ok' })], guests);
    // The first answer is still held back by the Subject, so a second call here would mean that
    // requests overlap.
    expect(requests).toHaveBeenCalledTimes(1);
    first.next({ status: 'ok' });
    // The last guest is accepted, but the refusal of the second one still decides the result.
    expect(await end).toBe(false);
    const common = { orderId: 7, isAnonymous: false };
    expect(requests.mock.calls).toEqual([
      ['a', { rating: 5, ...common }],
      ['b', { rating: 2, comments: 'Late', ...common }],
      ['c', { rating: 0, ...common }],
    ]);
  });

  // The failure for the first guest rejects send, and the second guest's request is not made.
  it('ends with a request that fails', async () => {
    const { requests, end } = send([throwError(() => 'Offline')], [guest('a'), guest('b')]);
    await expect(end).rejects.toBe('Offline');
    expect(requests).toHaveBeenCalledOnce();
  });
});
