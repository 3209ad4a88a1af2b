import { HttpHeaders } from '@angular/common/http';
import { Injectable } from '@angular/core';

/**
 * Uncalled: headers for requests that are answered in the user's language. Those of GullwingApiService always ask for
 * English.
 */
@Injectable({ providedIn: 'root' })
export class KitchnestApiService {
  headers = new HttpHeaders();

  setHeaders(token: string, localization: string): void {
    const language = localization === 'zh-hans' ? 'zh' : localization;
    this.headers = new HttpHeaders({ Authorization: `Bearer ${token}`, 'Accept-Language': language });
  }
}
