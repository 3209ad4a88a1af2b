import { TestBed } from '@angular/core/testing';
import { webStorage } from '../../../platform/web-storage';
import { BusinessManagerService } from './business-manager.service';

describe('BusinessManagerService', () => {
  const start = () => TestBed.resetTestingModule().inject(BusinessManagerService);
  const stored = () => JSON.parse(localStorage.getItem('BUSINESSES') ?? 'null');

  beforeEach(() => localStorage.clear());

  it('merges changes into its own copies and finds them again after a restart', async () => {
    const kitchens = start();
    expect(await kitchens.load()).toBe('OK');
    expect(stored()).toEqual([]);

    const kitchen = { id: 7, businessName: 'Omar', pendingOrders: 1 };
    await kitchens.update(kitchen);
    kitchen.businessName = 'changed outside';
    kitchens.getAll()[0].businessName = 'changed outside';
    await kitchens.update({ id: '7' as unknown as number, pendingOrders: 2 });
    await kitchens.update({ id: 8 });

    const later = start();
    await later.load();
    expect(later.getAll()).toMatchObject([{ businessName: 'Omar', pendingOrders: 2, isLoading: false }, { id: 8 }]);

    await later.remove(7);
    expect(stored()).toMatchObject([{ id: 8 }]);
  });

  it('keeps a kitchen that arrives while the stored list is read', async () => {
    localStorage.setItem('BUSINESSES', '[]');
    const kitchens = start();
    const loaded = kitchens.load();
    await Promise.all([loaded, kitchens.update({ id: 7 })]);
    expect(kitchens.getAllIds()).toEqual([7]);
  });

  it('refuses the record that stands for no kitchen', async () => {
    expect(await start().update({ id: -1 })).toBe('ERROR');
    expect(stored()).toBeNull();
  });

  it.each(['[{"id":7', '{"id":7}'])(
    'starts with an empty list when it finds %s, and goes on from there',
    async (text) => {
      localStorage.setItem('BUSINESSES', text);
      const kitchens = start();
      expect(await kitchens.load()).toBe('ERROR');
      expect(kitchens.getAll()).toEqual([]);
      expect(await kitchens.update({ id: 8 })).toBe('OK');
      expect(stored()).toMatchObject([{ id: 8 }]);
    },
  );

  it('does not report a kitchen as saved when the storage is full', async () => {
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    expect(await start().update({ id: 8 })).toBe('ERROR');
    vi.restoreAllMocks();
    webStorage.clear(); // it keeps what was refused
  });
});
