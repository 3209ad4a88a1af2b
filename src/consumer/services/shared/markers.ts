import { Injectable, inject } from '@angular/core';
import type { ICategory } from '../../interfaces/category';
import type { ILastCompleted } from '../../interfaces/last-completed';
import { StorageService } from '../storage.service';

/** The choice of categories at the first run; there is one once the entry page was passed. */
export interface IFirstCategories {
  isSkipped: boolean;
  data: ICategory[] | null;
}

/** What the app remembers between runs. The reads reject if there is nothing. */
@Injectable({ providedIn: 'root' })
export class Markers {
  private readonly srvStorage = inject(StorageService);

  getLastCompletedOrder(): Promise<ILastCompleted> {
    return this.srvStorage.getItem<ILastCompleted>('LAST_COMPLETED_ORDER');
  }

  getLastCompletedMenu(): Promise<ILastCompleted> {
    return this.srvStorage.getItem<ILastCompleted>('LAST_COMPLETED_MENU');
  }

  getCategoriesFirstTime(): Promise<IFirstCategories> {
    return this.srvStorage.getItem<IFirstCategories>('categoriesShowed').catch(() => Promise.reject());
  }

  /** Location permission was granted now. */
  lastLocationTaken(): void {
    this.srvStorage.setItem('lastlocationTaken', Date.now()).catch(() => undefined);
  }
}
