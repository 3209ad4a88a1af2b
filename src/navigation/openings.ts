import { Injectable } from '@angular/core';

/** What was asked for and does not stand yet. */
@Injectable({ providedIn: 'root' })
export class Openings {
  private readonly underWay = new Map<unknown, Promise<unknown>>();

  get isAny(): boolean {
    return this.underWay.size > 0;
  }

  /** Until all that was under way stands, or has failed. */
  async settled(): Promise<void> {
    await Promise.allSettled(this.underWay.values());
  }

  /** On a slow phone people tap again. What is under way already is not opened twice: the answer is undefined then. */
  async once<T>(what: unknown, open: () => Promise<T>): Promise<T | undefined> {
    if (this.underWay.has(what)) return undefined;
    const opening = open();
    this.underWay.set(what, opening);
    try {
      return await opening;
    } finally {
      this.underWay.delete(what);
    }
  }
}
