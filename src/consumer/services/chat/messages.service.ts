import { Injectable, inject } from '@angular/core';
import { Observable, Subject, defer, filter, map, mergeMap, retry, switchMap } from 'rxjs';
import {
  type DocumentChange,
  type DocumentQuery,
  DocumentStore,
  STORE_TIME,
  type StoredDocument,
} from '../../../platform/document-store/document-store';
import {
  CONVERSATION_PREFIX,
  type IChatMessage,
  type IChatUser,
  type IConversation,
  type ServerTime,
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

/** An order names its kitchen and its customer so to the host. */
interface IChatCustomer extends Omit<IChatKitchen, 'chatId'> {
  customerId: number;
  firstName: string;
  thumbUrl: string | null;
}

/** Before the sign-in to the store is tried again. */
const PAUSE = 5000;

/** Conversations between customers and kitchens. */
@Injectable({ providedIn: 'root' })
export class MessagesService {
  /** The list of conversations tells the open one that something in it has changed, as whether the other side types. */
  readonly $typing = new Subject<IConversation>();

  private readonly store = inject(DocumentStore);
  private readonly srvUser = inject(UserService);
  private signingIn?: Promise<void>;
  private isSignedIn = false;

  authenticate(): Promise<void> {
    this.signingIn ??= this.store.signIn().then(
      () => void (this.isSignedIn = true),
      (error) => {
        this.signingIn = undefined;
        throw error;
      },
    );
    return this.signingIn;
  }

  /** Uncalled: */
  isAuthorize(): boolean {
    return this.isSignedIn;
  }

  /** The same on both sides, so that customer and kitchen meet in one conversation. */
  createConvId(customerId: number, ownerId: number, kitchenId: number): string {
    return `${CONVERSATION_PREFIX}C-${customerId}_KC-${ownerId}_K-${kitchenId}`;
  }

  /** By these the store finds the conversations of an account. */
  createContainIds(creatorId: number, otherId: number): [string, string] {
    return [String(creatorId), String(otherId)];
  }

  /** What the chat page is opened with, for a talk between the customer and a kitchen. */
  conversationWith(kitchen: IChatKitchen): { id: string; otherUser: IChatUser } {
    const { chatId, businessId, businessName, profileCover } = kitchen;
    const otherUser = participant(chatId, businessName, profileCover, businessId);
    return { id: this.createConvId(this.srvUser.get().id!, chatId, businessId), otherUser };
  }

  /** The same for the host of an order, who speaks for its kitchen. */
  conversationWithCustomer(order: IChatCustomer) {
    const { customerId, firstName, thumbUrl, businessId, businessName, profileCover } = order;
    const myId = this.srvUser.get().id!;
    return {
      id: this.createConvId(customerId, myId, businessId),
      otherUser: participant(customerId, firstName, thumbUrl),
      ownUser: participant(myId, businessName, profileCover, businessId),
      custName: firstName,
    };
  }

  /** The user as a customer who starts a conversation, and as the sender of a message. */
  creator(): IChatUser {
    const { id, firstName, thumbUrl } = this.srvUser.get();
    return participant(id!, firstName, thumbUrl);
  }

  isMe({ id }: Partial<IChatUser>): boolean {
    return String(id) === String(this.srvUser.get().id);
  }

  getMyUser({ users }: IConversation): IChatUser | undefined {
    return users.find((user) => this.isMe(user));
  }

  getOtherUser(users: IChatUser[]): IChatUser | undefined {
    return users.find((user) => !this.isMe(user));
  }

  /** The names of the others. */
  getTitle({ users }: IConversation): string {
    return users
      .filter((user) => !this.isMe(user))
      .map(({ username }) => username)
      .join(', ');
  }

  getKitchenName({ users }: IConversation): string {
    return users.find(({ isKitchen }) => isKitchen)?.username ?? '';
  }

  /** Who did not is the kitchen's side. */
  isCreatedByMe({ creator }: IConversation): boolean {
    return this.isMe(creator);
  }

  /** The user's conversations: first all of them, also if there are none, then those that change. */
  getConversationsAndListen(): Observable<DocumentChange<IConversation>[]> {
    return this.live((report) => {
      const me = String(this.srvUser.get().id);
      const mine: DocumentQuery = { collection: 'conversations', where: [['chatContainIDs', 'array-contains', me]] };
      return this.store.listen(mine, report);
    });
  }

  /** A conversation as it is stored, at first and whenever it changes; undefined while there is none. */
  getConvById(id: string): Observable<IConversation | undefined> {
    const follow = (report: (doc?: StoredDocument<IConversation>) => void) => this.store.follow(pathOf(id), report);
    return this.live(follow).pipe(
      filter((doc) => !doc?.isPending),
      map((doc) => doc?.data),
    );
  }

  /** Uncalled: */
  async get(id: string): Promise<IConversation | undefined> {
    return (await this.store.get<IConversation>(pathOf(id)))?.data;
  }

  /** The customer counts as its creator, whoever begins: by that the sides are told apart. */
  newConversation(id: string, otherUser: IChatUser, ownUser = this.creator()): IConversation {
    const [creator, host] = otherUser.isCreator ? [otherUser, ownUser] : [ownUser, otherUser];
    return {
      chatContainIDs: this.createContainIds(creator.id, host.id),
      created: null,
      creator,
      has_unread_messages: false,
      id,
      isGroupConversation: false,
      lastMessage: null,
      lastMessageShown: true,
      thumb: '',
      title: '',
      typing: { status: false, user: null },
      unread_count: 0,
      updated: null,
      users: [creator, host],
    };
  }

  /** Nobody has read or missed anything in it yet. */
  createConversation(conversation: IConversation): Promise<void> {
    const users = conversation.users.map((user) => ({ ...user, isWatchingConv: false, unread_count: 0 }));
    return this.store.set(pathOf(conversation.id), {
      ...conversation,
      created: STORE_TIME,
      updated: STORE_TIME,
      users,
    });
  }

  /** Uncalled: removes a conversation. Its messages stay. */
  remove(id: string): Promise<void> {
    return this.store.delete(pathOf(id));
  }

  /** For both participants, with all messages. */
  async deleteCollection(id: string): Promise<void> {
    const collection = messagesOf(id);
    const messages = await this.store.query({ collection });
    await this.store.delete(...messages.map((message) => `${collection}/${message.id}`), pathOf(id));
  }

  /** The newest ones, oldest first. */
  async getConversationMessages(id: string, limit: number): Promise<IChatMessage[]> {
    const newestFirst = { field: 'created', direction: 'desc' } as const;
    const found = await this.store.query<IChatMessage>({ collection: messagesOf(id), orderBy: newestFirst, limit });
    return found.map(({ data }) => data).reverse();
  }

  /**
   * Each message that is stored or marked from this time of the store on, oldest first. Without a time, all of them.
   */
  listen(id: string, since: ServerTime): Observable<IChatMessage> {
    const query: DocumentQuery = {
      collection: messagesOf(id),
      where: since ? [['created', '>=', since]] : [],
      orderBy: { field: 'created', direction: 'asc' },
    };
    return this.live<DocumentChange<IChatMessage>[]>((report) => this.store.listen(query, report)).pipe(
      mergeMap((changes) => changes),
      filter(({ type, doc }) => type !== 'removed' && !doc.isPending),
      map(({ doc }) => doc.data),
    );
  }

  /**
   * Resolves when the store has it, which may take until the network is back, and rejects if that refuses it. Only then
   * it shows as the last of its conversation and counts for whoever is not looking.
   */
  async addMessage(message: IChatMessage, id: string): Promise<void> {
    const stored = { ...message, created: STORE_TIME, updated: STORE_TIME };
    await this.store.set(`${messagesOf(id)}/${message.id}`, stored);
    const news = {
      lastMessage: stored,
      lastMessageShown: false,
      typing: { status: false, user: {} },
      has_unread_messages: true,
      updated: STORE_TIME,
    };
    // One more for whoever is not looking.
    const count = (user: IChatUser) =>
      this.isMe(user) || user.isWatchingConv ? user : { ...user, unread_count: user.unread_count + 1 };
    this.changeUsers(id, count, news).catch(() => undefined);
  }

  /** Uncalled: the other side has seen which message is the last. */
  lastMessageShown(message: IChatMessage, id: string): void {
    this.updateConversation(id, { lastMessage: message, lastMessageShown: true, updated: STORE_TIME });
  }

  /** Uncalled: */
  removeMessage(id: string, messageId: string): Promise<void> {
    return this.store.delete(`${messagesOf(id)}/${messageId}`);
  }

  updateMessage(id: string, messageId: string, fields: object): void {
    this.store.update(`${messagesOf(id)}/${messageId}`, fields).catch(() => undefined);
  }

  /** The sender's open conversation hears of it because the message gets another time. */
  messageSeen(id: string, messageId: string): void {
    this.updateMessage(id, messageId, { seen: true, delivered: true, created: STORE_TIME, updated: STORE_TIME });
  }

  /** Uncalled: */
  messageDelivered(id: string, messageId: string): void {
    this.updateMessage(id, messageId, { delivered: true, created: STORE_TIME, updated: STORE_TIME });
  }

  /** All that this participant has sent counts as arrived. */
  async markAsDelivered(id: string, sender: IChatUser): Promise<void> {
    const messages = await this.store.query<IChatMessage>({
      collection: messagesOf(id),
      where: [
        ['delivered', '==', false],
        ['user.id', '==', sender.id],
      ],
    });
    for (const message of messages) this.updateMessage(id, message.id, { delivered: true, updated: STORE_TIME });
  }

  typing(conversation: IConversation, status: boolean): void {
    this.updateConversation(conversation.id, { typing: { status, user: this.getMyUser(conversation) } });
  }

  /** What the user has not read, in all of these conversations. */
  getAllUnreadCount(conversations: Iterable<IConversation>): number {
    return [...conversations].reduce((sum, one) => sum + (this.getMyUser(one)?.unread_count ?? 0), 0);
  }

  /** Whoever looks at the conversation has read it, and messages are not counted for them meanwhile. */
  changeUserWatchStatus(id: string, isWatchingConv: boolean): void {
    const read = (user: IChatUser) => (this.isMe(user) ? { ...user, isWatchingConv, unread_count: 0 } : user);
    this.changeUsers(id, read).catch(() => undefined);
  }

  /** The user no longer looks at the conversation, though the store thinks so: what came since was not counted. */
  async countMissed(id: string, sender: IChatUser): Promise<void> {
    const missed = await this.store.query({
      collection: messagesOf(id),
      where: [
        ['seen', '==', false],
        ['user.id', '==', sender.id],
      ],
    });
    const unread = { isWatchingConv: false, unread_count: missed.length };
    await this.changeUsers(id, (user) => (this.isMe(user) ? { ...user, ...unread } : user));
  }

  private live<Report>(listen: (report: (news: Report) => void) => () => void): Observable<Report> {
    return defer(() => this.authenticate()).pipe(
      retry({ delay: PAUSE }),
      switchMap(() => new Observable<Report>((listener) => listen((news) => listener.next(news)))),
    );
  }

  private updateConversation(id: string, fields: object): void {
    this.store.update(pathOf(id), fields).catch(() => undefined);
  }

  /** Both participants write into the same list. Other fields change with it, or not at all. */
  private changeUsers(id: string, change: (user: IChatUser) => IChatUser, fields = {}): Promise<void> {
    return this.store.updateWith<IConversation>(pathOf(id), ({ users }) => ({ ...fields, users: users.map(change) }));
  }
}

const pathOf = (id: string) => `conversations/${id}`;
const messagesOf = (id: string) => `${pathOf(id)}/messages`;

/** A kitchen, or a customer. */
function participant(
  id: number,
  name: string | null,
  thumb: string | null,
  kitchenId: number | null = null,
): IChatUser {
  const isKitchen = kitchenId !== null;
  return {
    id,
    username: name ?? '',
    thumb: thumb || '',
    isCreator: !isKitchen,
    isKitchen,
    isWatchingConv: false,
    kitchenId,
    unread_count: 0,
    device_token: '',
  };
}
