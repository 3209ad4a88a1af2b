import { Injectable } from '@angular/core';

type ShareCallback = (status: 'OK' | 'ERROR') => void;

@Injectable({ providedIn: 'root' })
export class ShareService {
  isSharing = false;

  share!: (message: string, subject: string, image: string, url: string, callback?: ShareCallback) => void;
  canShareVia!: (app: string, message: string, subject: string, image: string, url: string) => void;
  shareVia!: (
    app: string,
    message: string,
    subject: string,
    image: string,
    url: string,
    callback?: ShareCallback,
  ) => void;
  resetFlag!: () => void;
}
