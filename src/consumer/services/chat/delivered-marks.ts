import { Injectable, inject } from '@angular/core';
import type { IConversation } from '../../interfaces/conversation';
import { Badges } from '../state/badges';
import { SharedService } from '../state/shared.service';
import { MessagesService } from './messages.service';

/** While a tab frame stands: messages that reach this device count as delivered, and the unread ones are counted. */
@Injectable({ providedIn: 'root' })
export class DeliveredMarks {
  private readonly srvMessages = inject(MessagesService);
  private readonly badges = inject(Badges);
  private readonly srvShared = inject(SharedService);

  /** Returns what ends it. */
  markReceivedAsDelivered(): () => void {
    let stop = this.followConversations();
    const signIns = this.srvShared.$PageActions.subscribe(({ action }) => {
      if (action !== 'CUSTOMER_LOGGED_IN') return;
      stop(); // the conversations of the guest
      stop = this.followConversations();
    });
    return () => {
      signIns.unsubscribe();
      stop();
    };
  }

  /** Returns what ends it, also when the sign-in to the chat has not answered yet. */
  private followConversations(): () => void {
    let stopListening: (() => void) | undefined;
    let isOver = false;
    let count: Promise<void> | undefined;

    const report = (conversation: IConversation) => {
      void this.mark(conversation);
      // Conversations that change together are reported one by one; one count does for them all.
      count ??= Promise.resolve().then(() => {
        count = undefined;
        return this.countUnread(() => isOver);
      });
    };
    this.srvMessages.authenticate().then(
      () => {
        if (!isOver) stopListening = this.srvMessages.getConversationsAndListen(report);
      },
      () => undefined,
    );
    return () => {
      isOver = true;
      stopListening?.();
    };
  }

  private async mark({ id, users }: IConversation): Promise<void> {
    const other = this.srvMessages.getOtherUser(users);
    if (other) await this.srvMessages.markAsDelivered(id, other).catch(() => undefined);
  }

  private async countUnread(isOver: () => boolean): Promise<void> {
    const count = await this.srvMessages.getAllUnreadCount().catch(() => undefined);
    if (count === undefined || isOver()) return;
    this.badges.objBadgeCounts.unreadMessages = count;
    this.badges.updateBadges();
  }
}
