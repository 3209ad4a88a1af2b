import { Injectable } from '@angular/core';

export interface CardDetails {
  /** Digits only. */
  number: string;
  expMonth: number;
  /** Two digits, as typed. */
  expYear: number;
  cvc: string;
  name: string;
}

/** The card processor. It alone learns a card's number; the backend gets a token in its place. */
@Injectable({ providedIn: 'root' })
export class CardTokens {
  private publishableKey = '';

  setPublishableKey(key: string): void {
    this.publishableKey = key;
  }

  /** Gives the token's id. A refusal rejects with the processor's own words for the user. */
  async createToken(card: CardDetails): Promise<string> {
    const reply = await (SANDBOX ? this.askSandbox(card) : this.askProcessor(card));
    const { id, error } = (await reply.json()) as { id?: string; error?: { message: string } };
    if (!reply.ok || !id) throw new CardRefusal(error?.message);
    return id;
  }

  private askSandbox(card: CardDetails): Promise<Response> {
    return fetch('/cards/tokens', {
      method: 'POST',
      headers: { ...this.authorization(), 'Content-Type': 'application/json' },
      body: JSON.stringify(card),
    });
  }

  private askProcessor({ number, expMonth, expYear, cvc, name }: CardDetails): Promise<Response> {
    const body = new URLSearchParams({
      'card[number]': number,
      'card[exp_month]': String(expMonth),
      'card[exp_year]': String(expYear),
      'card[cvc]': cvc,
      'card[name]': name,
    });
    return fetch('https://api.stripe.com/v1/tokens', { method: 'POST', headers: this.authorization(), body });
  }

  private authorization() {
    return { Authorization: `Bearer ${this.publishableKey}` };
  }
}

/** Its message is meant for the user. */
export class CardRefusal extends Error {}
