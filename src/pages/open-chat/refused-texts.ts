import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import type { IChatMessage } from '../../consumer/interfaces/conversation';
import { UserService } from '../../consumer/services/state/user.service';

/** What the store has refused waits here for the field of its conversation, whose page may have closed meanwhile. */
@Injectable({ providedIn: 'root' })
export class RefusedTexts {
  readonly $kept = new Subject<void>();

  private readonly srvUser = inject(UserService);
  /** By writer and conversation. */
  private readonly texts = new Map<string, string[]>();

  keep(conversationId: string, { user, content }: Pick<IChatMessage, 'user' | 'content'>): void {
    const key = `${user.id} ${conversationId}`;
    this.texts.set(key, [...(this.texts.get(key) ?? []), content]);
    this.$kept.next();
  }

  /** For the field, which has them from then on. */
  take(conversationId: string): string[] {
    const key = `${this.srvUser.get().id} ${conversationId}`;
    const texts = this.texts.get(key) ?? [];
    this.texts.delete(key);
    return texts;
  }
}
