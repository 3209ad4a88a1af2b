/** Until something that found no network is sent again. */
export const PAUSE = 1000;

/** Sends one thing after another; what finds no network is sent again until it gets through. */
export class Outbox {
  private last: Promise<unknown> = Promise.resolve();
  private isClosed = false;

  constructor(private readonly isLost: (error: unknown) => boolean) {}

  add<Reply>(send: () => Promise<Reply>): Promise<Reply> {
    const sent = this.last.then(() => this.insist(send));
    this.last = sent.catch(() => undefined);
    return sent;
  }

  /** What has not been sent never is, and its promises stay open. */
  close(): void {
    this.isClosed = true;
  }

  private async insist<Reply>(send: () => Promise<Reply>): Promise<Reply> {
    for (;;) {
      if (this.isClosed) return new Promise(() => undefined);
      try {
        return await send();
      } catch (error) {
        if (!this.isLost(error)) throw error;
      }
      await new Promise((resolve) => setTimeout(resolve, PAUSE));
    }
  }
}
