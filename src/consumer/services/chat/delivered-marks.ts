import { Injectable, inject } from '@angular/core';
import { type Observable, type Subscription, filter, startWith, switchMap, tap } from 'rxjs';
import type { DocumentChange } from '../../../platform/document-store/document-store';
import type { IConversation } from '../../interfaces/conversation';
import { Badges } from '../state/badges';
import { SharedService } from '../state/shared.service';
import { MessagesService } from './messages.service';

type Conversations = Map<string, IConversation>;

/** While a tab frame stands: messages that reach this device count as delivered, and the unread ones are counted. */
@Injectable({ providedIn: 'root' })
export class DeliveredMarks {
  private readonly srvMessages = inject(MessagesService);
  private readonly badges = inject(Badges);
  private readonly srvShared = inject(SharedService);

  /** Until the subscription ends. */
  markReceivedAsDelivered(): Subscription {
    const signIns = this.srvShared.$PageActions.pipe(filter(({ action }) => action === 'CUSTOMER_LOGGED_IN'));
    // After a sign-in the conversations are no longer the guest's.
    return signIns
      .pipe(
        startWith(undefined),
        switchMap(() => this.followConversations()),
      )
      .subscribe();
  }

  private followConversations(): Observable<unknown> {
    const known: Conversations = new Map();
    return this.srvMessages.getConversationsAndListen().pipe(
      tap((changes) => {
        for (const change of changes) this.take(change, known);
        this.countUnread(known);
      }),
    );
  }

  private take({ type, doc: { id, data } }: DocumentChange<IConversation>, known: Conversations): void {
    if (type === 'removed') {
      known.delete(id);
      return;
    }
    const before = known.get(id);
    const hasNews = data.lastMessage?.id !== before?.lastMessage?.id;
    known.set(id, data);
    const sender = this.srvMessages.getOtherUser(data.users);
    if (!sender) return;
    if (hasNews) this.srvMessages.markAsDelivered(id, sender).catch(() => undefined);
    // The app was closed while it showed this one. Should another phone show it now, that one says so again.
    const wasClosed = !before && this.srvMessages.getMyUser(data)?.isWatchingConv;
    if (wasClosed) this.srvMessages.countMissed(id, sender).catch(() => undefined);
  }

  private countUnread(conversations: Conversations): void {
    const unreadMessages = this.srvMessages.getAllUnreadCount(conversations.values());
    if (unreadMessages === this.badges.objBadgeCounts.unreadMessages) return;
    this.badges.objBadgeCounts.unreadMessages = unreadMessages;
    this.badges.updateBadges();
  }
}
