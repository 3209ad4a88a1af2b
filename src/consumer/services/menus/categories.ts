import { Injectable, inject } from '@angular/core';
import type { ICategory } from '../../interfaces/category';
import { answerTo } from '../backend/backend-client';
import { GullwingApiService } from '../backend/gullwing-api.service';

/** The food categories, loaded once. Everyone gets the same records: mark copies. */
@Injectable({ providedIn: 'root' })
export class Categories {
  lstCategories: ICategory[] = [];

  private readonly srvGW = inject(GullwingApiService);

  /** Empty if they cannot be loaded now. */
  async getAllCats(): Promise<ICategory[]> {
    if (this.lstCategories.length) return this.lstCategories;
    const reply = await answerTo(this.srvGW.getAllCategories());
    if (reply?.status === 'ok') this.lstCategories = reply.data;
    return this.lstCategories;
  }

  /** Uncalled: looks among those loaded so far. */
  getCategoriesById(ids: number[]): ICategory[] {
    return this.lstCategories.filter(({ id }) => ids.includes(id));
  }
}
