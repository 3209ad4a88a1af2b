/*
 * Shows the account's conversations and keeps them in step with a live stream of document changes.
 * Each batch goes through take(), which replaces the list, sorts it and then passes modified
 * conversations on to $typing. Deleting does not touch the list here: the removal comes back
 * through the same stream. While the page exists, the in-app chat notice is switched off through
 * the shared state.
 */
import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { TranslatePipe } from '@ngx-translate/core';
import { interval } from 'rxjs';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { PortraitComponent } from '../../consumer/components/photo/portrait.component';
import type { IConversation } from '../../consumer/interfaces/conversation';
import { FromNowPipe } from '../../consumer/pipes/from-now.pipe';
import { MessagesService } from '../../consumer/services/chat/messages.service';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { AlertService, isYes } from '../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { SharedService } from '../../consumer/services/state/shared.service';
import { closePage } from '../../navigation/close-page';
import { NavStack } from '../../navigation/nav-stack';
import { fetchWhenIdle } from '../../navigation/pages';
import type { DocumentChange } from '../../platform/document-store/document-store';

const MINUTE = 60_000;

/** All conversations of the account, as a customer and as a host. */
@Component({
  selector: 'page-chatlist',
  imports: [
    FromNowPipe,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    PageHead,
    PortraitComponent,
    TranslatePipe,
  ],
  templateUrl: './chatlist.page.html',
})
export class ChatlistPage implements OnInit {
  /** Those in which something was said, the latest first. */
  protected conversationList: IConversation[] = [];
  /**
   * True until the first batch has been taken, even an empty one, so that an empty list can be
   * told from one still loading.
   */
  protected isRequesting = true;
  protected readonly srvMessages = inject(MessagesService);
  protected readonly goBack = closePage();

  private readonly srvShared = inject(SharedService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly stack = inject(NavStack);
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    // Subscribed in the constructor because takeUntilDestroyed() without an argument needs an
    // injection context.
    this.srvMessages
      .getConversationsAndListen()
      .pipe(takeUntilDestroyed())
      .subscribe((changes) => this.take(changes));
    // "a few seconds ago" is drawn anew before it is wrong.
    interval(MINUTE).pipe(takeUntilDestroyed()).subscribe();
    // The flag is shared beyond this page, so the destroy hook has to set it back.
    this.srvShared.showInAppChatNoti = false;
    inject(DestroyRef).onDestroy(() => (this.srvShared.showInAppChatNoti = true));
  }

  ngOnInit() {
    this.ga.trackView('ChatlistPage');
    fetchWhenIdle('OpenChatPage');
  }

  protected openChat(conv: IConversation): void {
    void this.stack.push('OpenChatPage', { id: conv.id, conv });
  }

  protected async deleteConvo({ id }: IConversation, entry: IonItemSliding): Promise<void> {
    void entry.close();
    if (!(await isYes(this.srvAlert.confirmAlert('DELETE_CONVERSATION_CONFIRMATION')))) return;
    // The listener takes it out of the list.
    await this.srvMessages.deleteCollection(id).catch(() => this.srvToast.say('GENERAL_ERROR'));
  }

  private take(changes: DocumentChange<IConversation>[]): void {
    // Holds the ids of removed and silent conversations too. These leave the old list below and
    // are not put back, which is how they disappear.
    const changed = new Set(changes.map(({ doc }) => doc.id));
    const present = changes.filter(({ type, doc }) => type !== 'removed' && doc.data.lastMessage);
    const others = this.conversationList.filter(({ id }) => !changed.has(id));
    // With b, c, a listed and a modified, the others are b and c, the new a is appended, and
    // sorting puts it in its place. No id is listed twice.
    this.conversationList = [...others, ...present.map(({ doc }) => doc.data)].sort(latestFirst);
    this.isRequesting = false;
    // Comes after the new list is set, so whoever hears $typing finds the page up to date.
    for (const { type, doc } of present) if (type === 'modified') this.srvMessages.$typing.next(doc.data);
  }
}

/** What this device has just written has no time yet. */
function latestFirst(a: IConversation, b: IConversation): number {
  // A missing time counts as Infinity and sorts first. Two missing times give Infinity - Infinity,
  // which is NaN; "|| 0" makes them equal, so they keep their order.
  return (b.updated?.seconds ?? Infinity) - (a.updated?.seconds ?? Infinity) || 0;
}
