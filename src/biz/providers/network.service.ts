import { EventEmitter, Injectable, inject } from '@angular/core';
import { Network } from '../../platform/network';

/** Whether host pages may send: they ask before they do. */
@Injectable({ providedIn: 'root' })
export class NetworkService {
  /** Delivers after the device's own event has been handled. */
  readonly networkChanged = new EventEmitter<boolean>(true);

  private readonly network = inject(Network);

  /** Uncalled: whether there was a network when the service was created. */
  readonly networkInfo = this.network.online;

  constructor() {
    this.network.changes.subscribe((online) => {
      console.log(online ? 'The network is back' : 'The network is gone');
      this.networkChanged.emit(online);
    });
  }

  isOnline(): boolean {
    return this.network.online;
  }

  allowProcessing(): boolean {
    return this.isOnline();
  }
}
