import { Injectable, inject } from '@angular/core';
import { type DocumentQuery, DocumentStore, STORE_TIME } from '../../../platform/document-store/document-store';
import {
  CONVERSATION_PREFIX,
  type IChatMessage,
  type IChatUser,
  type IConversation,
} from '../../interfaces/conversation';
import { UserService } from '../state/user.service';

/** A menu or an order names its kitchen so. */
interface IChatKitchen {
  /** The account of the host. */
  chatId: number;
  businessId: number;
  businessName: string;
  profileCover: string | null;
}

export type RatingMarker = '-RATE-A-KITCHEN' | '-RATE-A-GUEST';

/** Conversations between customers and kitchens, and the small documents through which devices signal each other. */
@Injectable({ providedIn: 'root' })
export class MessagesService {
  private readonly store = inject(DocumentStore);
  private readonly srvUser = inject(UserService);
  private signingIn?: Promise<void>;

  /** Chats need it; the signal documents do not. */
  authenticate(): Promise<void> {
    this.signingIn ??= this.store.signIn().catch((error) => {
      this.signingIn = undefined;
      throw error;
    });
    return this.signingIn;
  }

  /** Reports each conversation of the user at first, then each that changes. Returns what ends it. */
  getConversationsAndListen(report: (conversation: IConversation) => void): () => void {
    return this.store.listen<IConversation>(this.myConversations(), (changes) =>
      changes.forEach(({ doc }) => report(doc.data)),
    );
  }

  /** The same on both sides, so that customer and kitchen meet in one conversation. */
  createConvId(customerId: number, ownerId: number, kitchenId: number): string {
    return `${CONVERSATION_PREFIX}C-${customerId}_KC-${ownerId}_K-${kitchenId}`;
  }

  /** What the chat page is opened with, for a talk between the customer and a kitchen. */
  conversationWith(kitchen: IChatKitchen): { id: string; otherUser: IChatUser } {
    const { chatId, businessId, businessName, profileCover } = kitchen;
    const otherUser: IChatUser = {
      id: chatId,
      username: businessName,
      thumb: profileCover ?? '',
      isCreator: false,
      isKitchen: true,
      isWatchingConv: false,
      kitchenId: businessId,
      unread_count: 0,
      device_token: '',
    };
    return { id: this.createConvId(this.srvUser.get().id!, chatId, businessId), otherUser };
  }

  getOtherUser(users: IChatUser[]): IChatUser | undefined {
    return users.find((user) => !this.isMe(user));
  }

  /** All that this participant has sent counts as arrived. */
  async markAsDelivered(conversationId: string, { id }: IChatUser): Promise<void> {
    const collection = `conversations/${conversationId}/messages`;
    const messages = await this.store.query<IChatMessage>({
      collection,
      where: [
        ['delivered', '==', false],
        ['user.id', '==', id],
      ],
    });
    const mark = { delivered: true, updated: STORE_TIME };
    await Promise.all(messages.map((message) => this.store.update(`${collection}/${message.id}`, mark)));
  }

  async getAllUnreadCount(): Promise<number> {
    const conversations = await this.store.query<IConversation>(this.myConversations());
    const counts = conversations.map(({ data }) => data.users.find((user) => this.isMe(user))?.unread_count ?? 0);
    return counts.reduce((sum, count) => sum + count, 0);
  }

  /** Makes the document that tells this customer of changes of their orders. */
  addUserToFirestore(): void {
    this.store.set(`users/${this.srvUser.get().id}`, { customer_order_status_changed: 'true' }).catch(() => undefined);
  }

  /** Tells this customer's open order page that a host has moved one of the orders. */
  changeStatusByKitchen(userId: number, status: string): void {
    // Two orders in a row may get the same status: only the time makes the second one a change.
    const signal = { customer_order_status_changed: status, updated: STORE_TIME };
    this.store.update(`users/${userId}`, signal).catch(() => undefined);
  }

  /** Reports at once, and whenever a host has moved an order of this customer. Returns what ends it. */
  reservationStatusChanged(report: () => void): () => void {
    return this.store.follow(`users/${this.srvUser.get().id}`, (signal) => {
      if (!signal?.isPending) report();
    });
  }

  /** Keeps the question for a rating from coming back, on every device. */
  savelastRatingIDToFirebase(id: number, marker: RatingMarker): void {
    this.store.set(`ratings-review/${id}${marker}`, { [marker]: id }).catch(() => undefined);
  }

  /** Whether the kitchen of this order, or the guests of this menu, were rated on any device. */
  async isRated(id: number, marker: RatingMarker): Promise<boolean> {
    return (await this.store.get(`ratings-review/${id}${marker}`)) !== undefined;
  }

  /** Whether this host was asked about cash on delivery, on any device. */
  async checkIsCODPopupShow(userId: number): Promise<boolean> {
    return (await this.store.get(`business-users/${userId}`)) !== undefined;
  }

  updateCODPopupShow(userId: number): Promise<void> {
    return this.store.set(`business-users/${userId}`, { IsCODPopupShow: true });
  }

  private myConversations(): DocumentQuery {
    return {
      collection: 'conversations',
      where: [['chatContainIDs', 'array-contains', String(this.srvUser.get().id)]],
    };
  }

  private isMe({ id }: IChatUser): boolean {
    return String(id) === String(this.srvUser.get().id);
  }
}
