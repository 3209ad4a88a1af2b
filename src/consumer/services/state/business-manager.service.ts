import { Injectable, inject } from '@angular/core';
import type { IBusiness } from '../../interfaces/business';
import { StorageService } from './storage.service';

const BUSINESSES = 'BUSINESSES';

type Status = 'OK' | 'ERROR';

/** The host's kitchens. The list has its own copies: change a kitchen by passing the change to `update`. */
@Injectable({ providedIn: 'root' })
export class BusinessManagerService {
  private readonly srvStorage = inject(StorageService);
  private businessess: IBusiness[] = [];

  async load(): Promise<Status> {
    if (this.businessess.length) return 'OK';
    try {
      const stored = await this.srvStorage.getItem<unknown>(BUSINESSES);
      if (!Array.isArray(stored)) return 'ERROR';
      if (!this.businessess.length) this.businessess = stored; // the server may have been faster
      return 'OK';
    } catch (reason) {
      return reason === 'ITEM_NOT_FOUND' ? this.save() : 'ERROR';
    }
  }

  getAll(): IBusiness[] {
    return structuredClone(this.businessess);
  }

  getAllIds(): number[] {
    return this.businessess.map(({ id }) => id);
  }

  getById(id: number): IBusiness | null {
    return structuredClone(this.find(id)) ?? null;
  }

  /** Uncalled: adds a kitchen for this run only, until something is saved. */
  add(business: IBusiness): void {
    if (business.id !== -1) this.businessess.push(structuredClone(business));
  }

  /** Merges the fields given into the kitchen of that id, or adds the kitchen. */
  async update(business: Partial<IBusiness> & Pick<IBusiness, 'id'>): Promise<Status> {
    if (business.id === -1) return 'ERROR';
    business.isLoading = false;
    const copy = structuredClone(business);
    const kept = this.find(business.id);
    if (kept) Object.assign(kept, copy);
    else this.businessess.push(copy as IBusiness);
    return this.save();
  }

  async remove(id: number): Promise<void> {
    this.businessess = this.businessess.filter((business) => !isSame(business.id, id));
    await this.save();
  }

  /** Empties the list but not what is stored: the next `load` reads that again. */
  clearMemory(): void {
    this.businessess = [];
  }

  async save(): Promise<Status> {
    return this.srvStorage.setItem(BUSINESSES, this.businessess).then(
      () => 'OK',
      () => 'ERROR',
    );
  }

  private find(id: number): IBusiness | undefined {
    return this.businessess.find((business) => isSame(business.id, id));
  }
}

/** An id may come as a number or as its text. */
function isSame(id: number | string, other: number | string): boolean {
  return String(id) === String(other);
}
