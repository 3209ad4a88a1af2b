import { HttpErrorResponse, HttpHeaders } from '@angular/common/http';
import { type Observable, firstValueFrom } from 'rxjs';
import { settings } from '../../../settings/settings';
import type { ITokenReply, ITokenRefusal } from '../../interfaces/token-reply';
import { Constants } from './constants';

/** Posts with or without a limit on the wait. */
interface Client {
  post<Reply>(url: string, body: string, options: { headers: HttpHeaders }): Observable<Reply>;
}

type UserType = 'customer' | 'customer_email' | 'business_manager';

/** Logs in by name and password. Whatever brings no token is a failure, also a refusal sent as a success. */
export async function requestToken(
  client: Client,
  userType: UserType,
  username: string | null,
  password: string | null,
): Promise<ITokenReply> {
  const url = `${Constants.BASE_URL}/oauth/token?user_type=${userType}`;
  const fields = [
    ['username', username ?? ''],
    ['password', password ?? ''],
    ['client_id', settings.clientId],
    ['client_secret', settings.clientSecret],
    ['grant_type', 'password'],
  ];
  const form = fields.map(([name, value]) => `${name}=${encodeURIComponent(value)}`).join('&');
  const headers = new HttpHeaders({ 'Content-Type': 'application/x-www-form-urlencoded' });

  const reply = await firstValueFrom(client.post<Partial<ITokenReply & ITokenRefusal> | null>(url, form, { headers }));
  if (!reply?.access_token || reply.error) throw new HttpErrorResponse({ url, error: reply });
  return reply as ITokenReply;
}
