import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { CapacitorHttp, type HttpOptions, type HttpResponse } from '@capacitor/core';
import { firstValueFrom, from, timeout } from 'rxjs';
import { base64Of } from './base64';
import { LONGEST_UPLOAD } from './longest-wait';
import { Profile } from './profile';

/**
 * Requests to services that let no web page read their answers. On a phone the phone itself sends them. All others
 * stay with the web view: through the phone, a live stream would arrive only when it has ended.
 */
@Injectable({ providedIn: 'root' })
export class PhoneHttp {
  private readonly http = inject(HttpClient);
  private readonly onDevice = inject(Profile).kind === 'device';

  async get<Reply>(url: string, options: Pick<HttpOptions, 'params' | 'headers'>): Promise<Reply> {
    if (!this.onDevice) return firstValueFrom(this.http.get<Reply>(url, options));
    return accepted(await CapacitorHttp.get({ url, ...options })).data;
  }

  async postForm(url: string, form: FormData): Promise<void> {
    if (!this.onDevice) {
      await firstValueFrom(this.http.post(url, form, { responseType: 'text' }));
      return;
    }
    const data = await fieldsOf(form);
    const headers = { 'Content-Type': 'multipart/form-data' };
    const request = from(CapacitorHttp.post({ url, data, dataType: 'formData', headers }));
    accepted(await firstValueFrom(request.pipe(timeout(LONGEST_UPLOAD))));
  }
}

/** The phone answers a refused request like any other. */
function accepted(response: HttpResponse): HttpResponse {
  if (response.status >= 400) throw new Error(`The request was refused: ${response.status}`);
  return response;
}

/** The form as the phone's side of the plugin reads it. */
export function fieldsOf(form: FormData): Promise<object[]> {
  const fields = [...form].map(async ([key, value]) => {
    if (typeof value === 'string') return { key, value, type: 'string' };
    return { key, value: await base64Of(value), type: 'base64File', contentType: value.type, fileName: value.name };
  });
  return Promise.all(fields);
}
