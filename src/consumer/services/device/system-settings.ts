import { Injectable, inject } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { Permissions } from '../../../platform/permissions';
import { SharedService } from '../state/shared.service';

@Injectable({ providedIn: 'root' })
export class SystemSettings {
  private readonly diagnostic = inject(Permissions);
  private readonly srvShared = inject(SharedService);

  /**
   * Opens the app's page in the system settings and waits until the user is back and the app knows what changed there.
   * There is no answer if the page cannot be opened.
   */
  async visit(): Promise<void> {
    const isBack = firstValueFrom(this.srvShared.$PageActions.pipe(filter(({ action }) => action === 'RESUMED')));
    await this.diagnostic.openSettings().catch(() => new Promise(() => undefined));
    await isBack;
  }
}
