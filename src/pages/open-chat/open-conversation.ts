import { DestroyRef, Injectable, inject } from '@angular/core';
import { Subscription, defer, retry, switchMap, tap } from 'rxjs';
import { dayjs } from '../../base/dates';
import { newGUID } from '../../base/new-guid';
import { BusinessService } from '../../biz/providers/business.service';
import type { IBusiness } from '../../consumer/interfaces/business';
import type { IChatMessage, IChatUser, IConversation, ServerTime } from '../../consumer/interfaces/conversation';
import type { IHostOffer } from '../../consumer/interfaces/offer';
import { GullwingApiService } from '../../consumer/services/backend/gullwing-api.service';
import { MessagesService } from '../../consumer/services/chat/messages.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { type ICustomMenu, customMenuOf, grabbed } from './custom-menu';
import { RefusedTexts } from './refused-texts';

const PAGE_SIZE = 10;
/** Before what the network has swallowed is sent again. */
const PAUSE = 2000;
/** What stands for a custom menu where only words are shown. */
const MENU_TEXT = 'Special menu as per your request.';

/** With what only the screen needs. */
export interface IShownMessage extends IChatMessage {
  isMine: boolean;
  menu?: ICustomMenu;
}

type Said = Pick<IChatMessage, 'type' | 'content' | 'user' | 'params'>;

/** What is said in one conversation, while its page is open. */
@Injectable()
export class OpenConversation {
  conversation?: IConversation;
  /** The oldest first; those that the store doesn't have yet come last. */
  lstMsgs: IShownMessage[] = [];
  isLoading = true;
  isOtherTyping = false;

  private readonly srvMessages = inject(MessagesService);
  private readonly refusedTexts = inject(RefusedTexts);
  private readonly srvGW = inject(GullwingApiService);
  private readonly srvBusiness = inject(BusinessService);
  private readonly srvToast = inject(ToastService);
  private readonly $news = new Subscription();
  private isStored = true;
  private isTyping = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.leave());
  }

  /** Starts it with the other participant, if one is given and there is none yet. */
  open(id: string, conversation?: IConversation, otherUser?: IChatUser, ownUser?: IChatUser): void {
    if (conversation) this.prepare(conversation);
    const ifMissing = otherUser && this.srvMessages.newConversation(id, otherUser, ownUser);
    this.$news.add(this.srvMessages.getConvById(id).subscribe((stored) => this.follow(id, stored, ifMissing)));
    this.$news.add(this.srvMessages.$typing.subscribe((changed) => this.takeTyping(changed)));
  }

  /** The host's kitchen that the conversation is about; a customer has none. */
  get myKitchen(): IBusiness | undefined {
    const { kitchenId } = this.parties;
    return this.srvBusiness.getAll().find((own) => own.id === kitchenId && own.businessCurrency);
  }

  /** Who may have ordered, and where. The participants don't tell: older conversations have a host who began them as their creator. */
  get parties(): { customerId: number; kitchenId: number } {
    const [customerId, , kitchenId] = this.conversation!.id.match(/\d+/g)!.map(Number);
    return { customerId, kitchenId };
  }

  send(content: string): void {
    if (!this.conversation) return;
    const user = this.srvMessages.creator();
    // Whoever is not its creator speaks for the kitchen.
    if (!this.srvMessages.isCreatedByMe(this.conversation)) user.thumb = this.myKitchen?.profileCover || '';
    this.say({ type: 'text', content, user, params: null });
  }

  /** Offers the customer what the host has put together. */
  sendMenu(menu: IHostOffer): void {
    const user = this.srvMessages.creator();
    this.say({ type: 'custom_menu', content: MENU_TEXT, user, params: JSON.stringify(menu) });
  }

  typing(isTyping: boolean): void {
    if (!this.conversation || isTyping === this.isTyping) return;
    this.isTyping = isTyping;
    this.srvMessages.typing(this.conversation, isTyping);
  }

  /** Rejects when they can't be read. */
  async loadOlder(): Promise<void> {
    if (!this.conversation) return;
    const limit = this.lstMsgs.length + PAGE_SIZE;
    this.addOlder(await this.srvMessages.getConversationMessages(this.conversation.id, limit));
  }

  /** A menu is in the customer's cart now, perhaps one that was offered here. */
  grab(menuId: number): void {
    const index = this.lstMsgs.findIndex(({ isMine, menu }) => !isMine && menu?.offer.id === menuId);
    if (index < 0) return;
    const message = this.lstMsgs[index];
    const params = grabbed(message);
    this.lstMsgs[index] = this.shown({ ...message, params });
    this.srvMessages.updateMessage(this.conversation!.id, message.id, { params });
  }

  private follow(id: string, stored?: IConversation, ifMissing?: IConversation): void {
    this.isStored = Boolean(stored);
    // At first, and again after the other side has deleted the conversation and begun it anew.
    const me = stored && this.srvMessages.getMyUser(stored);
    if (me && (!me.isWatchingConv || me.unread_count)) this.srvMessages.changeUserWatchStatus(id, true);
    if (this.conversation) return;
    if (me) this.prepare(stored);
    else if (ifMissing && !stored) this.create(ifMissing);
    else this.isLoading = false; // a notice to whoever used the phone before can lead to their conversation
  }

  private takeTyping(changed: IConversation): void {
    const { id, typing } = changed;
    if (id !== this.conversation?.id || !typing.user || this.srvMessages.isMe(typing.user)) return;
    this.conversation = changed;
    this.isOtherTyping = typing.status;
  }

  private create(conversation: IConversation): void {
    this.isStored = true;
    this.srvMessages.createConversation(conversation).catch(() => undefined);
  }

  private prepare(conversation: IConversation): void {
    this.conversation = conversation;
    const { id, users } = conversation;
    // Later marks give messages another time, and one that is not shown would look like a new one then.
    const limit = Math.max(PAGE_SIZE, ...users.map(({ unread_count }) => unread_count));
    const news = defer(() => this.srvMessages.getConversationMessages(id, limit)).pipe(
      retry({ delay: PAUSE }),
      tap((newest) => {
        this.isLoading = false;
        this.addOlder(newest);
        this.refusedTexts.recover(id, newest);
        for (const message of this.lstMsgs) this.see(message);
      }),
      switchMap(([oldest]) => this.srvMessages.listen(id, oldest?.created as ServerTime)),
    );
    this.$news.add(news.subscribe((message) => this.take(message)));
  }

  /** Puts what comes before the first message that is shown in its place. */
  private addOlder(messages: IChatMessage[]): void {
    const known = new Set(this.lstMsgs.map(({ id }) => id));
    const end = messages.findIndex(({ id }) => known.has(id));
    const older = messages.slice(0, end < 0 ? undefined : end);
    this.lstMsgs.unshift(...older.map((message) => this.shown(message)));
  }

  /** A message that is new, or has new marks. */
  private take(message: IChatMessage): void {
    const index = this.lstMsgs.findIndex(({ id }) => id === message.id);
    const shown = this.shown(message);
    if (index >= 0) {
      if (this.lstMsgs[index].seen) shown.seen = true; // its mark may be on its way
      this.lstMsgs[index] = shown;
    } else {
      const waiting = this.lstMsgs.findIndex(isWaiting);
      this.lstMsgs.splice(waiting < 0 ? this.lstMsgs.length : waiting, 0, shown);
    }
    this.see(shown);
  }

  private see(message: IShownMessage): void {
    if (message.isMine || message.seen) return;
    message.seen = true;
    this.srvMessages.messageSeen(this.conversation!.id, message.id);
  }

  private shown(message: IChatMessage): IShownMessage {
    return { ...message, isMine: this.srvMessages.isMe(message.user), menu: customMenuOf(message) };
  }

  private say(said: Said): void {
    const conversation = this.conversation!;
    const message: IChatMessage = {
      ...said,
      id: newGUID(),
      html_content: said.content,
      delivered: false,
      seen: false,
      created: new Date().toISOString(),
      created_formatted: dayjs().format(),
      updated: null,
    };
    this.lstMsgs.push(this.shown(message));
    this.isTyping = false;
    if (!this.isStored) this.create(conversation); // the other side has deleted it
    if (said.type === 'text') this.refusedTexts.send(conversation.id, message);
    this.srvMessages
      .addMessage(message, conversation.id)
      .finally(() => this.refusedTexts.settle(message.id))
      .then(
        () => this.notify(conversation, said.content),
        () => this.takeBack(message, conversation.id),
      );
  }

  private takeBack(refused: IChatMessage, conversationId: string): void {
    this.lstMsgs = this.lstMsgs.filter(({ id }) => id !== refused.id);
    this.srvToast.say('MESSAGE_REFUSED');
    if (refused.type === 'text') this.refusedTexts.keep(conversationId, refused);
  }

  private notify(conversation: IConversation, content: string): void {
    const sender = this.srvMessages.getMyUser(conversation);
    const receiver = this.srvMessages.getOtherUser(conversation.users);
    if (!sender || !receiver) return;
    const push = this.srvGW.sendChatPush(conversation, receiver.id, content, sender);
    push.pipe(retry({ count: 1, delay: PAUSE })).subscribe({ error: () => undefined });
  }

  private leave(): void {
    this.typing(false);
    this.$news.unsubscribe();
    if (this.conversation) this.srvMessages.changeUserWatchStatus(this.conversation.id, false);
  }
}

/** A message of one's own that the store doesn't have yet. It gives each a time of its own. */
export function isWaiting({ created, isMine }: IShownMessage): boolean {
  return isMine && (created === null || typeof created === 'string');
}
