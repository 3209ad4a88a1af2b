import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { parseJson } from '../../base/texts';
import type { IChatMessage } from '../../consumer/interfaces/conversation';
import { UserService } from '../../consumer/services/state/user.service';
import { webStorage } from '../../platform/web-storage';

const UNSENT = 'unsentMessages';

type UnsentText = Pick<IChatMessage, 'id' | 'user' | 'content'> & { conversationId: string };

/**
 * What the store has refused waits here for the field of its conversation, whose page may have closed meanwhile; what it
 * had not got when the app was closed, too.
 */
@Injectable({ providedIn: 'root' })
export class RefusedTexts {
  readonly $kept = new Subject<void>();

  private readonly srvUser = inject(UserService);
  /** By writer and conversation. */
  private readonly texts = new Map<string, string[]>();
  /** What becomes of those that were sent in this run is still to be heard. */
  private readonly sent = new Set<string>();

  keep(conversationId: string, { user, content }: Pick<IChatMessage, 'user' | 'content'>): void {
    const key = `${user.id} ${conversationId}`;
    this.texts.set(key, [...(this.texts.get(key) ?? []), content]);
    this.$kept.next();
  }

  /** Until `settle` tells that the store has answered. */
  send(conversationId: string, { id, user, content }: IChatMessage): void {
    this.sent.add(id);
    this.remember([...this.unsent, { id, user, content, conversationId }]);
  }

  settle(messageId: string): void {
    this.remember(this.unsent.filter(({ id }) => id !== messageId));
  }

  /** Keeps what an earlier run has not sent. Only its answer may have been lost: the newest messages tell. */
  recover(conversationId: string, newest: IChatMessage[]): void {
    for (const text of this.unsent) {
      if (text.conversationId !== conversationId || this.sent.has(text.id)) continue;
      this.settle(text.id);
      if (!newest.some(({ id }) => id === text.id)) this.keep(conversationId, text);
    }
  }

  /** For the field, which has them from then on. */
  take(conversationId: string): string[] {
    const key = `${this.srvUser.get().id} ${conversationId}`;
    const texts = this.texts.get(key) ?? [];
    this.texts.delete(key);
    return texts;
  }

  private get unsent(): UnsentText[] {
    return parseJson<UnsentText[]>(webStorage.getItem(UNSENT)) ?? [];
  }

  private remember(unsent: UnsentText[]): void {
    webStorage.setItem(UNSENT, JSON.stringify(unsent));
  }
}
