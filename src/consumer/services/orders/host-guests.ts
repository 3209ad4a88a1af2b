import { Injectable, inject } from '@angular/core';
import type { IPaged } from '../../interfaces/api-response';
import type { IGuestRating, IGuestReview } from '../../interfaces/guest';
import { type Reply, path } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';

/** What hosts say about their guests, who are named by their customer keys. */
@Injectable({ providedIn: 'root' })
export class HostGuests {
  private readonly srvBizApi = inject(HostApi);

  getReviews(customerKey: string, pageNumber = 1, pageSize = 20): Reply<IPaged<IGuestReview>> {
    return this.srvBizApi.get(path`business/rate-customer/${customerKey}/reviews`, { pageNumber, pageSize });
  }

  /** A second rating for the same order replaces the first. */
  rate(customerKey: string, rating: IGuestRating): Reply {
    return this.srvBizApi.post(path`business/rate-customer/${customerKey}`, rating);
  }
}
