import { Injectable } from '@angular/core';

/** What was asked for and does not stand yet. */
@Injectable({ providedIn: 'root' })
export class Openings {
  private readonly underWay = new Set<unknown>();

  get isAny(): boolean {
    return this.underWay.size > 0;
  }

  /** On a slow phone people tap again. What is under way already is not opened twice: the answer is undefined then. */
  async once<T>(what: unknown, open: () => Promise<T>): Promise<T | undefined> {
    if (this.underWay.has(what)) return undefined;
    this.underWay.add(what);
    try {
      return await open();
    } finally {
      this.underWay.delete(what);
    }
  }
}
