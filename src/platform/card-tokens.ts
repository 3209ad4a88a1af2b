import { HttpClient, type HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable, firstValueFrom } from 'rxjs';

export interface CardDetails {
  /** Digits only. */
  number: string;
  expMonth: number;
  /** Two digits, as typed. */
  expYear: number;
  cvc: string;
  name: string;
}

interface TokenReply {
  id?: string;
  error?: { message: string };
}

/** The card processor. It alone learns a card's number; the backend gets a token in its place. */
@Injectable({ providedIn: 'root' })
export class CardTokens {
  private readonly http = inject(HttpClient);
  private publishableKey = '';

  setPublishableKey(key: string): void {
    this.publishableKey = key;
  }

  /** Gives the token's id. A refusal rejects with the processor's own words for the user. */
  async createToken(card: CardDetails): Promise<string> {
    const request = SANDBOX ? this.askSandbox(card) : this.askProcessor(card);
    const reply = await firstValueFrom(request).catch(({ status, error }: HttpErrorResponse) =>
      // An answer that can't be read has an error, too, but not for the user.
      status >= 400 ? (error as TokenReply | null) : null,
    );
    if (!reply?.id) throw new CardRefusal(reply?.error?.message);
    return reply.id;
  }

  private askSandbox(card: CardDetails): Observable<TokenReply> {
    return this.http.post<TokenReply>('/cards/tokens', card, { headers: this.authorization() });
  }

  private askProcessor({ number, expMonth, expYear, cvc, name }: CardDetails): Observable<TokenReply> {
    const form = new URLSearchParams({
      'card[number]': number,
      'card[exp_month]': String(expMonth),
      'card[exp_year]': String(expYear),
      'card[cvc]': cvc,
      'card[name]': name,
    });
    const headers = { ...this.authorization(), 'Content-Type': 'application/x-www-form-urlencoded' };
    return this.http.post<TokenReply>('https://api.stripe.com/v1/tokens', form.toString(), { headers });
  }

  private authorization() {
    return { Authorization: `Bearer ${this.publishableKey}` };
  }
}

/** Its message is meant for the user. */
export class CardRefusal extends Error {}
