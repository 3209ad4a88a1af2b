import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import type { ITokenReply } from '../../consumer/interfaces/token-reply';
import { requestToken } from '../../consumer/services/backend/request-token';

@Injectable({ providedIn: 'root' })
export class AuthService {
  private readonly http = inject(HttpClient);

  /** Logs the customer in as a host, with the same e-mail and password. Rejects for who has no kitchen. */
  authenticate(username: string | null, password: string | null): Promise<ITokenReply> {
    return requestToken(this.http, 'business_manager', username, password);
  }
}
