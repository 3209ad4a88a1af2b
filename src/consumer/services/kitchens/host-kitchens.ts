import { Injectable, inject } from '@angular/core';
import { map } from 'rxjs';
import type { IKitchenChanges, INewKitchen } from '../../interfaces/business';
import { type Reply, path } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';
import { BusinessManagerService } from '../state/business-manager.service';
import { UserService } from '../state/user.service';

/** Makes, changes and removes the host's kitchens on the server. `HostSession` loads them and switches between them. */
@Injectable({ providedIn: 'root' })
export class HostKitchens {
  private readonly srvBizApi = inject(HostApi);
  private readonly srvBizManager = inject(BusinessManagerService);
  private readonly srvUser = inject(UserService);

  /** The customer makes the kitchen: for the first one there is no host yet who could log in. */
  create(kitchen: INewKitchen): Reply<{ id: number }> {
    const token = this.srvUser.get().accessToken ?? '';
    if (this.srvBizManager.getAllIds().length) return this.srvBizApi.postAs(token, 'businesses', kitchen);
    return this.srvBizApi
      .postAs<{ result: { id: number } }>(token, 'business/temp/update', kitchen)
      .pipe(map((reply) => (reply.status === 'ok' ? { ...reply, data: reply.data.result } : reply)));
  }

  /** Sends the fields that are in the record. */
  updateKitchen(id: number, changes: IKitchenChanges): Reply<{ id: number }> {
    return this.srvBizApi.put(path`businesses/${id}`, changes);
  }

  remove(businessId: number): Reply {
    return this.srvBizApi.post('business/managers/remove', { businessId });
  }

  /** How many customers have rated the active kitchen. */
  countRatings(): Reply<number> {
    return this.srvBizApi.get('business/ratings/unique');
  }
}
