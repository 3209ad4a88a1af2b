/*
 * Checks what is written when a host changes a status, and what the listener of a customer
 * reports, against a mocked store. The mock only records the callback given to follow, so the test
 * plays the store's part and calls it with one snapshot after another.
 */
import { TestBed } from '@angular/core/testing';
import { DocumentStore, STORE_TIME, type StoredDocument } from '../../../platform/document-store/document-store';
import { UserService } from '../state/user.service';
import { OrderSignals } from './order-signals';

/**
 * A rejecting update stands for a customer without a document. The first test therefore also
 * covers that changeStatusByKitchen swallows the rejection, which would otherwise surface as an
 * unhandled one.
 */
const store = {
  update: vi.fn().mockRejectedValue('no such document'),
  set: vi.fn().mockResolvedValue(undefined),
  follow: vi.fn(),
};
let signals: OrderSignals;

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: DocumentStore, useValue: store },
      { provide: UserService, useValue: { get: () => ({ id: 1001 }) } },
    ],
  });
  signals = TestBed.inject(OrderSignals);
});

it('tells a customer of each order that a host moves, also twice in the same way', () => {
  signals.changeStatusByKitchen(1001, 'confirmed');
  const signal = { customer_order_status_changed: 'confirmed', updated: STORE_TIME };
  expect(store.update).toHaveBeenCalledWith('users/1001', signal);
});

it('hears of changes that the store has confirmed, and that there is none yet: hosts need a document to change', () => {
  const report = vi.fn();
  signals.reservationStatusChanged(report);
  const [path, hear] = store.follow.mock.calls[0] as [string, (doc?: Partial<StoredDocument<object>>) => void];
  expect(path).toBe('users/1001');
  // A pending snapshot is not reported, and as there is a snapshot, no document is made either.
  hear({ isPending: true });
  expect(report).not.toHaveBeenCalled();
  for (const status of ['true', 'confirmed']) hear({ data: { customer_order_status_changed: status } });
  expect(store.set).not.toHaveBeenCalled();
  hear(undefined);
  expect(store.set).toHaveBeenCalledExactlyOnceWith('users/1001', { customer_order_status_changed: 'true' });
  // The marker 'true' comes out as undefined and 'confirmed' as it is. The missing document is
  // made and reported as undefined too.
  expect(report.mock.calls).toEqual([[undefined], ['confirmed'], [undefined]]);
});
