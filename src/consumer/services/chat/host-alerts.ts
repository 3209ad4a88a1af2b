import { Injectable, inject } from '@angular/core';
import type { IAlert } from '../../interfaces/alert';
import type { IPaged } from '../../interfaces/api-response';
import { HostSession } from '../account/host-session';
import type { Reply } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';

/** The notices in host mode. They are removed like the customer's. */
@Injectable({ providedIn: 'root' })
export class HostAlerts {
  private readonly srvBizApi = inject(HostApi);
  private readonly hostSession = inject(HostSession);

  loadAlerts(pageSize: number, pageNumber: number): Reply<IPaged<IAlert>> {
    return this.hostSession.afterLogIn(() => this.srvBizApi.get('business/business-alerts', { pageSize, pageNumber }));
  }
}
