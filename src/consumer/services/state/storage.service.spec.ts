import { TestBed } from '@angular/core/testing';
import { KeyValueStore } from '../../../platform/key-value-store';
import { StorageService } from './storage.service';

describe('StorageService', () => {
  beforeEach(() => localStorage.clear());

  it('keeps values under their bare keys and tells a missing one from a broken one', async () => {
    const storage = TestBed.inject(StorageService);
    expect(await storage.setItem('appLanguage', 'es')).toBe('es');
    expect(localStorage.getItem('appLanguage')).toBe('"es"');
    expect(await storage.getItem('appLanguage')).toBe('es');

    await storage.removeItem('appLanguage');
    await expect(storage.getItem('appLanguage')).rejects.toBe('ITEM_NOT_FOUND');
    localStorage.setItem('appLanguage', 'es');
    await expect(storage.getItem('appLanguage')).rejects.toBeInstanceOf(SyntaxError);
  });

  it("empties the web view's storage also when the phone's own cannot be emptied", async () => {
    const clear = vi.fn().mockRejectedValue(new Error('locked'));
    TestBed.configureTestingModule({ providers: [{ provide: KeyValueStore, useValue: { clear } }] });
    localStorage.setItem('ACTIVE_TAB', 'OFFERSPAGE');
    await TestBed.inject(StorageService).clearAll();
    expect(localStorage.length).toBe(0);
  });
});
