import { Injectable, inject } from '@angular/core';
import type { Subscription } from 'rxjs';
import type { IBadgeCounts } from '../../interfaces/badge-counts';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { BusinessManagerService } from './business-manager.service';
import { SharedService } from './shared.service';

@Injectable({ providedIn: 'root' })
export class Badges {
  objBadgeCounts = noBadges();

  private readonly srvShared = inject(SharedService);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvBizManager = inject(BusinessManagerService);

  updateBadges(): void {
    this.srvShared.$CountUpdate.next(this.objBadgeCounts);
  }

  /** Loads how many alerts the user has not seen. Without an answer the number stays. */
  loadAlertsCount(): Subscription {
    return this.srvGW.getAppSettings().subscribe({
      next: ({ status, data }) => {
        if (status !== 'ok') return;
        this.objBadgeCounts.alert = data.alertsCount;
        this.updateBadges();
      },
      error: () => undefined,
    });
  }

  /** Resets the number on the app's icon, for the customer and all kitchens of this device. */
  async clearBadges(): Promise<void> {
    await this.srvBizManager.load();
    this.srvGW.clearBadge(this.srvBizManager.getAllIds());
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
