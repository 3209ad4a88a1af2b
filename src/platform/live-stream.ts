import { Injectable, NgZone, inject } from '@angular/core';
import { Observable, share } from 'rxjs';
import { newGUID } from '../base/new-guid';

/** The one stream of events from the sandbox: a browser allows few connections to a host. */
@Injectable({ providedIn: 'root' })
export class LiveStream {
  /** Names this tab to the sandbox. */
  readonly client = newGUID();

  private readonly zone = inject(NgZone);
  private readonly source = new Observable<MessageEvent<string>>((listener) => {
    const stream = new EventSource(`/live?client=${this.client}`);
    const pass = (event: MessageEvent<string>) => this.zone.run(() => listener.next(event));
    for (const name of ['hello', 'store', 'push']) stream.addEventListener(name, pass);
    return () => stream.close();
  }).pipe(share());

  on<Data>(name: 'hello' | 'store' | 'push'): Observable<Data> {
    return new Observable((listener) =>
      this.source.subscribe((event) => {
        if (event.type === name) listener.next(JSON.parse(event.data) as Data);
      }),
    );
  }
}
