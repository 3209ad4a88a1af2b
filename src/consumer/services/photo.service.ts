import { Injectable } from '@angular/core';

export interface IPickedFile {
  /** Name of the file in the app's data directory. */
  nativeUrl: string;
  /** Empty: it is not uploaded yet. */
  serverUrl: string;
}

/** The customer's photos. The host's PhotoService has other rules. */
@Injectable({ providedIn: 'root' })
export class PhotoService {
  /** Lets the user pick or take a photo; undefined if that comes to nothing. */
  openPhotActionSheet!: () => Promise<IPickedFile | undefined>;
}
