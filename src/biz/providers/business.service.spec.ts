/*
 * Checks how the kitchen service keeps the active kitchen, the host's list and the host account in
 * step. The tests run against the real storage and shared services, so `localStorage` carries
 * state between them and is emptied before the service is created for each test.
 */
import { TestBed } from '@angular/core/testing';
import type { IBusiness } from '../../consumer/interfaces/business';
import { SharedService } from '../../consumer/services/state/shared.service';
import { StorageService } from '../../consumer/services/state/storage.service';
import { BusinessService } from './business.service';

describe('BusinessService', () => {
  let srvBiz: BusinessService;
  const kitchen = { id: 7, businessName: 'Ana', pendingOrders: 1, selected: true, deliveryFee: 250 } as IBusiness;

  beforeEach(() => {
    localStorage.clear();
    srvBiz = TestBed.inject(BusinessService);
  });

  it('changes only the fields given, in the active kitchen and in the list', async () => {
    await srvBiz.set(kitchen);
    await srvBiz.set({ id: 7, pendingOrders: 2 });
    expect(srvBiz.get()).toMatchObject({ businessName: 'Ana', pendingOrders: 2 });
    expect(srvBiz.getAll()).toMatchObject([{ id: 7, businessName: 'Ana', pendingOrders: 2 }]);
  });

  it('refuses to save while no kitchen is active', async () => {
    const businessName = srvBiz.get().businessName;
    // The id -1 stands for no active kitchen, and `set` must throw before it copies any field; the
    // next two checks prove that neither the kitchen nor the list changed.
    await expect(srvBiz.set({ id: -1, businessName: 'Nobody' })).rejects.toThrow();
    expect(srvBiz.get().businessName).toBe(businessName);
    expect(srvBiz.getAll()).toEqual([]);
  });

  it('leaves the kitchen in the list when it stops being active', async () => {
    await srvBiz.set(kitchen);
    srvBiz.unload();
    // The fee of 250 has to go back to null here, while the list entry keeps its name.
    expect(srvBiz.get()).toMatchObject({ id: -1, businessName: '', deliveryFee: null, deliveryHandler: 'self' });
    expect(srvBiz.getAll()).toMatchObject([{ id: 7, businessName: 'Ana' }]);
  });

  it('brings the host account back in the next run', async () => {
    await srvBiz.setManager({ id: 3, email: 'host@example.com' });
    // Discards the service instances but not `localStorage`, so `next` can know the account only
    // from storage.
    TestBed.resetTestingModule();
    const next = TestBed.inject(BusinessService);
    expect(await next.loadManager()).toBe('OK');
    expect(next.getManager()).toMatchObject({ id: 3, email: 'host@example.com', locationId: null });
  });

  it('does not store the host account again under the next guest', async () => {
    await srvBiz.setManager({ id: 3, email: 'host@example.com' });
    // With the stored account gone, `loadManager` saves the one in memory, so the nulls below
    // appear only if the logout event has reset it.
    localStorage.clear();
    TestBed.inject(SharedService).$PageActions.next({ action: 'CUSTOMER_LOGGED_OUT' });

    expect(await srvBiz.loadManager()).toBe('OK');
    expect(await TestBed.inject(StorageService).getItem('MANAGER')).toMatchObject({ id: null, email: null });
  });
});
