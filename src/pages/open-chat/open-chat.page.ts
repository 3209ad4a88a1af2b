import { Component, type ElementRef, type OnDestroy, type OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { interval } from 'rxjs';
import { PortraitComponent } from '../../consumer/components/photo/portrait.component';
import type { IChatUser, IConversation } from '../../consumer/interfaces/conversation';
import { FromNowPipe } from '../../consumer/pipes/from-now.pipe';
import { Constants } from '../../consumer/services/backend/constants';
import { MessagesService } from '../../consumer/services/chat/messages.service';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { keyboardMode } from '../../consumer/services/device/keyboard-mode';
import { SoftKeyboard } from '../../consumer/services/device/soft-keyboard';
import { NotificationControllerService } from '../../consumer/services/dialogs/notification-controller.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { CartManagerService } from '../../consumer/services/orders/cart-manager.service';
import { SharedService } from '../../consumer/services/state/shared.service';
import { closePage } from '../../navigation/close-page';
import { Modals } from '../../navigation/modals';
import { RootNav } from '../../navigation/root-nav';
import type { ICustomMenu } from './custom-menu';
import { KeepsEndDirective } from './keeps-end.directive';
import { MenuCardComponent } from './menu-card.component';
import { type IShownMessage, OpenConversation, isWaiting } from './open-conversation';
import { RefusedTexts } from './refused-texts';

const MINUTE = 60_000;

const TICKS = {
  waiting: { icon: 'time-outline', label: 'MESSAGE_WAITS' },
  sent: { icon: 'checkmark-outline', label: 'MESSAGE_SENT' },
  delivered: { icon: 'checkmark-done-outline', label: 'DELIVERED' },
  seen: { icon: 'checkmark-done-outline', label: 'MESSAGE_SEEN' },
};

/** A talk between a customer and a kitchen, from either side. */
@Component({
  selector: 'page-open-chat',
  imports: [
    FromNowPipe,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    KeepsEndDirective,
    MenuCardComponent,
    PortraitComponent,
    TranslatePipe,
  ],
  providers: [OpenConversation],
  templateUrl: './open-chat.page.html',
  styleUrl: './open-chat.page.scss',
})
export class OpenChatPage implements OnInit, OnDestroy {
  id!: string;
  /** The record, if the opener has it. */
  conv?: IConversation;
  /** Who to start a conversation with, if there is none yet. */
  otherUser?: IChatUser;
  /** The user in it, if that is a host. */
  ownUser?: IChatUser;
  /** A title other than the participants' names. */
  custName?: string;
  openAsModel = false;

  protected text = '';
  protected readonly chat = inject(OpenConversation);

  /** What has come back into the field, at its start. */
  private refused = '';
  /** What comes back from now on waits for the next visit. */
  private isLeaving = false;
  private readonly list = viewChild.required(KeepsEndDirective);
  private readonly input = viewChild<ElementRef<HTMLTextAreaElement>>('input');
  private readonly dismiss = closePage();
  private readonly srvMessages = inject(MessagesService);
  private readonly refusedTexts = inject(RefusedTexts);
  private readonly srvShared = inject(SharedService);
  private readonly srvToast = inject(ToastService);
  private readonly banners = inject(NotificationControllerService);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly modals = inject(Modals);
  private readonly rootNav = inject(RootNav);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    keyboardMode('body', { bar: false });
    // "a few seconds ago" is drawn anew before it is wrong.
    interval(MINUTE).pipe(takeUntilDestroyed()).subscribe();
    this.refusedTexts.$kept.pipe(takeUntilDestroyed()).subscribe(() => {
      if (!this.isLeaving) this.giveBack();
    });
    inject(CartManagerService)
      .$CartAction.pipe(takeUntilDestroyed())
      .subscribe(({ action, data }) => {
        if (action === 'ITEM_ADDED') this.chat.grab(data.id);
      });
  }

  ngOnInit() {
    this.ga.trackView('OpenChatPage');
    this.srvShared.showInAppChatNoti = false;
    this.banners.removeAbout(this.id);
    this.chat.open(this.id, this.conv, this.otherUser, this.ownUser);
  }

  ionViewWillEnter() {
    this.isLeaving = false;
    this.giveBack();
  }

  ionViewWillLeave() {
    this.isLeaving = true;
  }

  ngOnDestroy() {
    this.srvShared.showInAppChatNoti = true;
  }

  protected get title(): string {
    const { conversation } = this.chat;
    return this.custName || (conversation ? this.srvMessages.getTitle(conversation) : (this.otherUser?.username ?? ''));
  }

  /** For whoever speaks for it: the user may have several. */
  protected get kitchenName(): string {
    const { conversation } = this.chat;
    const isHost = conversation && !this.srvMessages.isCreatedByMe(conversation);
    return isHost ? this.srvMessages.getKitchenName(conversation) : '';
  }

  protected tickOf(message: IShownMessage) {
    if (isWaiting(message)) return TICKS.waiting;
    if (message.seen) return TICKS.seen;
    return message.delivered ? TICKS.delivered : TICKS.sent;
  }

  protected async close(): Promise<void> {
    await this.keyboard.closeKeyboard();
    await this.dismiss();
  }

  protected textChanged(input: HTMLTextAreaElement): void {
    this.text = input.value;
    this.chat.typing(this.text !== '');
    fit(input);
  }

  protected submit(input: HTMLTextAreaElement, { pointerType }: PointerEvent): void {
    // Whoever uses a mouse has a real keyboard, and goes on typing.
    if (!this.keyboard.isKeyboardOpen && pointerType !== 'mouse') input.blur();
    if (!this.text.trim()) return;
    this.chat.send(this.text);
    this.list().goToEnd();
    this.refused = '';
    this.write('', input);
  }

  /** Shows older messages. */
  protected async refresh(gesture: { complete(): void }): Promise<void> {
    await this.chat.loadOlder().catch(() => this.srvToast.say('GENERAL_ERROR'));
    gesture.complete();
  }

  /** The cart fetches the menu itself, and tells when it has it. */
  protected async addToCart({ offer }: ICustomMenu): Promise<void> {
    await this.keyboard.closeKeyboard();
    Constants.setTabsParams({ for: 'SHOPPINGCARTPAGE', action: 'ADD_CUSTOM_MENU', value: offer });
    await this.rootNav.open('ShoppingCartPage');
  }

  /** Uncalled: for a host: what the customer has asked for. */
  async createCustomMenu(): Promise<void> {
    if (!this.chat.conversation) return;
    await this.keyboard.closeKeyboard();
    const created = await this.modals.open('CustomMenuPage', { myKitchen: this.chat.myKitchen });
    if (!created) return;
    this.chat.sendMenu(created.data);
    this.list().goToEnd();
  }

  /** Uncalled: for a host: what the customer has ordered before. */
  async openOrderHistory(): Promise<void> {
    if (!this.chat.conversation) return;
    await this.keyboard.closeKeyboard();
    await this.modals.open('CustomerOrderHistoryPage', this.chat.parties);
  }

  /** Refused messages stand in their order before what was typed since. */
  private giveBack(): void {
    const input = this.input()?.nativeElement;
    if (!input) return;
    const texts = this.refusedTexts.take(this.id);
    if (!texts.length) return;
    if (!this.text.startsWith(this.refused)) this.refused = '';
    const typed = this.text.slice(this.refused.length).replace(/^\n/, '');
    this.refused = [this.refused, ...texts].filter(Boolean).join('\n');
    this.write([this.refused, typed].filter(Boolean).join('\n'), input);
  }

  private write(text: string, input: HTMLTextAreaElement): void {
    this.text = input.value = text;
    fit(input);
  }
}

/** Lets the field grow with its text, as far as its style allows. */
function fit(input: HTMLTextAreaElement): void {
  input.style.blockSize = '';
  input.style.blockSize = `${input.scrollHeight}px`;
}
