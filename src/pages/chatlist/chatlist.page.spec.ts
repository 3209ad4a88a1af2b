/*
 * Sends three batches of document changes through a Subject in place of the conversation stream,
 * and reads the page's list after each one. A second Subject stands in for $typing and collects
 * the ids that the page passes on. The page is made in an injection context without its template,
 * so ngOnInit does not run, and three of its services can be empty objects.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { IConversation } from '../../consumer/interfaces/conversation';
import { MessagesService } from '../../consumer/services/chat/messages.service';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { NavStack } from '../../navigation/nav-stack';
import type { DocumentChange } from '../../platform/document-store/document-store';
import { ChatlistPage } from './chatlist.page';

it('lists what was talked about, the latest first, and tells the open conversation what changes', () => {
  const changes = new Subject<DocumentChange<IConversation>[]>();
  const $typing = new Subject<IConversation>();
  const told: string[] = [];
  $typing.subscribe(({ id }) => told.push(id));
  TestBed.configureTestingModule({
    providers: [
      { provide: MessagesService, useValue: { getConversationsAndListen: () => changes, $typing } },
      { provide: ElementRef, useValue: { nativeElement: document.body } },
      ...[AlertService, NavStack, ToastService].map((provide) => ({ provide, useValue: {} })),
    ],
  });
  const page = TestBed.runInInjectionContext(() => new ChatlistPage());
  const change = (
    type: 'added' | 'modified' | 'removed',
    id: string,
    seconds?: number,
    lastMessage: object | null = {},
  ) => {
    // Without seconds the change looks like a local write that still waits for its time: updated
    // is null and isPending is true.
    const updated = seconds ? { seconds, nanoseconds: 0 } : null;
    return { type, doc: { id, data: { id, updated, lastMessage } as IConversation, isPending: !seconds } };
  };
  const listed = () => page['conversationList'].map(({ id }) => id).join(' ');

  changes.next([
    change('added', 'a', 1),
    change('added', 'b', 3),
    change('added', 'silent', 4, null),
    change('added', 'c', 2),
  ]);
  // By seconds 3, 2, 1; "silent" has the newest time but no last message.
  expect(listed()).toBe('b c a');
  changes.next([change('modified', 'a')]); // its time is still to come
  expect(listed()).toBe('a b c');
  changes.next([change('removed', 'b', 3)]);
  expect(listed()).toBe('a c');
  // Of the three kinds of change, only the modified one is passed on.
  expect(told).toEqual(['a']);
});
