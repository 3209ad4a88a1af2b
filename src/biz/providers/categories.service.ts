import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { ICategory } from '../../consumer/interfaces/category';
import { HostApi } from '../../consumer/services/backend/host-api';

/** Uncalled: the catalogue of categories, for hosts. */
@Injectable({ providedIn: 'root' })
export class CategoriesService {
  private readonly api = inject(HostApi);
  private lstCats: ICategory[] = [];

  init(): Promise<ICategory[]> {
    return this.getCategories();
  }

  /** Loads the catalogue again on every call. */
  async getCategories(): Promise<ICategory[]> {
    return (this.lstCats = await this.getCategoriesFirstTime());
  }

  /** Loads the catalogue but leaves the one for lookups as it is. */
  async getCategoriesFirstTime(): Promise<ICategory[]> {
    const reply = await firstValueFrom(this.api.get<ICategory[]>('categories'));
    if (reply.status !== 'ok') throw new Error(reply.data.code);
    return reply.data;
  }

  /** The first category stands in for an id that the catalogue lacks. */
  async getCategoryById(categoryId: number): Promise<ICategory | undefined> {
    if (!this.lstCats.length) await this.getCategories().catch(() => undefined);
    return this.lstCats.find(({ id }) => id === categoryId) ?? this.lstCats[0];
  }
}
