import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, throwError } from 'rxjs';
import type { IOrder } from '../../interfaces/order';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { UnansweredOrders } from './unanswered-orders';

const orderOf = (orderId: number, offerStatus = 'reserved') => ({ orderId, offerStatus }) as IOrder;

describe('UnansweredOrders', () => {
  it.each([
    { is: 'the order that its customer has not seen', newest: [orderOf(7)], found: 7 },
    { is: 'the new order, not the same one from before', newest: [orderOf(7), orderOf(5)], seen: [5], found: 7 },
    { is: 'nothing once its page was open: the next one is another order', newest: [orderOf(7)], seen: [7] },
    { is: 'nothing if it was cancelled', newest: [orderOf(7, 'cancelled')] },
  ])('finds $is', async ({ newest, seen = [], found }) => {
    const getMyOrders = () => of({ status: 'ok', data: { items: newest } });
    TestBed.configureTestingModule({ providers: [{ provide: GullwingApiService, useValue: { getMyOrders } }] });
    const unanswered = TestBed.inject(UnansweredOrders);
    const lost = throwError(() => new Error('No network'));
    await expect(firstValueFrom(unanswered.watch('menu 207', () => true, lost))).rejects.toThrow();

    seen.forEach((orderId) => unanswered.see(orderOf(orderId)));
    expect((await unanswered.find('menu 207'))?.orderId).toBe(found);
  });
});
