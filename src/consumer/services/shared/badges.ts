import { Injectable, inject } from '@angular/core';
import type { IBadgeCounts } from '../../interfaces/badge-counts';
import { Emitters } from './emitters';

@Injectable({ providedIn: 'root' })
export class Badges {
  objBadgeCounts = noBadges();

  private readonly emitters = inject(Emitters);

  updateBadges(): void {
    this.emitters.$CountUpdate.next(this.objBadgeCounts);
  }

  /** Every counter back to 0, when the user logs out. */
  resetBadges(): void {
    this.objBadgeCounts = noBadges();
    this.updateBadges();
  }
}

function noBadges(): IBadgeCounts {
  return { alert: 0, pendingOrders: 0, unreadMessages: 0, deliveryOrderes: 0, pickupOrders: 0 };
}
