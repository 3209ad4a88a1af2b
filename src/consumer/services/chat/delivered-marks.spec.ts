import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import type { DocumentChange } from '../../../platform/document-store/document-store';
import type { IConversation } from '../../interfaces/conversation';
import { Badges } from '../state/badges';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';
import { DeliveredMarks } from './delivered-marks';
import { MessagesService } from './messages.service';

describe('DeliveredMarks', () => {
  /** The accounts whose conversations are followed now. */
  let followed: unknown[];
  let report: (changes: DocumentChange<IConversation>[]) => void;
  let marked: string[];
  let user: { id: number | null };

  beforeEach(() => {
    followed = [];
    marked = [];
    TestBed.configureTestingModule({});
    user = TestBed.inject(UserService).get();
    const messages = TestBed.inject(MessagesService);
    messages.getConversationsAndListen = () =>
      new Observable((listener) => {
        followed.push(user.id);
        report = (changes) => listener.next(changes);
        return () => followed.splice(0, 1);
      });
    messages.markAsDelivered = async (id, sender) => void marked.push(`${id} from ${sender.id}`);
  });

  it('follows the conversations of whoever is signed in, until it is ended', () => {
    const signIn = () => TestBed.inject(SharedService).$PageActions.next({ action: 'CUSTOMER_LOGGED_IN' });
    user.id = 5;
    const marks = TestBed.inject(DeliveredMarks).markReceivedAsDelivered();
    expect(followed).toEqual([5]);
    user.id = 1001;
    signIn();
    expect(followed).toEqual([1001]);
    marks.unsubscribe();
    signIn();
    expect(followed).toEqual([]);
  });

  it('marks what arrives, and counts the unread messages of all conversations', () => {
    const change = (type: 'added' | 'removed', id: string, unread: number, lastMessage: string) => {
      const users = [
        { id: 1001, unread_count: unread },
        { id: 1002, unread_count: 50 },
      ];
      const data = { users, lastMessage: { id: lastMessage } } as IConversation;
      return { type, doc: { id, data, isPending: false } };
    };
    user.id = 1001;
    TestBed.inject(DeliveredMarks).markReceivedAsDelivered();
    const unread = () => TestBed.inject(Badges).objBadgeCounts.unreadMessages;

    report([change('added', 'a', 2, 'm1'), change('added', 'b', 1, 'm2')]);
    expect(unread()).toBe(3);
    report([change('added', 'a', 0, 'm1')]);
    expect(unread()).toBe(1);
    report([change('added', 'a', 1, 'm3'), change('removed', 'b', 1, 'm2')]);
    expect(unread()).toBe(1);
    expect(marked).toEqual(['a from 1002', 'b from 1002', 'a from 1002']);
  });
});
