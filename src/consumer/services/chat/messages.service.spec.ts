import { TestBed } from '@angular/core/testing';
import { DocumentStore, STORE_TIME } from '../../../platform/document-store/document-store';
import type { IChatMessage } from '../../interfaces/conversation';
import { UserService } from '../state/user.service';
import { MessagesService } from './messages.service';

describe('MessagesService', () => {
  const store = {
    update: vi.fn().mockRejectedValue('no such document'),
    set: vi.fn().mockRejectedValue(0),
    updateWith: vi.fn().mockResolvedValue(undefined),
    signIn: vi.fn().mockResolvedValue(undefined),
    delete: vi.fn().mockResolvedValue(undefined),
  };
  let messages: MessagesService;
  let user: object;

  beforeEach(() => {
    vi.clearAllMocks();
    user = { id: 1001 };
    TestBed.configureTestingModule({
      providers: [
        { provide: DocumentStore, useValue: store },
        { provide: UserService, useValue: { get: () => user } },
      ],
    });
    messages = TestBed.inject(MessagesService);
  });

  it('stores a message as the last one, and counts it for whoever is not looking', async () => {
    const message = { id: 'm1', content: 'Hi', created: '2027-01-15T12:00:00.000Z' } as IChatMessage;
    store.set.mockResolvedValueOnce(undefined);
    await messages.addMessage(message, 'c1');
    const stored = { id: 'm1', content: 'Hi', created: STORE_TIME, updated: STORE_TIME };
    expect(store.set).toHaveBeenCalledWith('conversations/c1/messages/m1', stored);

    const [path, count] = store.updateWith.mock.calls[0] as [string, (conversation: object) => object];
    expect(path).toBe('conversations/c1');
    const users = (...counts: number[]) =>
      counts.map((unread_count, index) => ({ id: 1001 + index, isWatchingConv: index === 2, unread_count }));
    expect(count({ users: users(0, 4, 0) })).toMatchObject({ lastMessage: stored, users: users(0, 5, 0) });
  });

  it('makes the same conversation of a customer and a kitchen, whoever begins it', () => {
    const kitchen = { businessId: 101, businessName: 'Omar’s', profileCover: 'cover.jpg' };
    user = { id: 1001, firstName: 'Mia', thumbUrl: null };
    const begun = messages.conversationWith({ chatId: 1002, ...kitchen });
    const byCustomer = messages.newConversation(begun.id, begun.otherUser);

    user = { id: 1002, firstName: 'Omar', thumbUrl: 'omar.jpg' };
    const order = { customerId: 1001, firstName: 'Mia', thumbUrl: null, ...kitchen };
    const { id, otherUser, ownUser } = messages.conversationWithCustomer(order);
    const byHost = messages.newConversation(id, otherUser, ownUser);
    expect(byHost).toEqual(byCustomer);
    expect([messages.getTitle(byHost), messages.getKitchenName(byHost)]).toEqual(['Mia', 'Omar’s']);
    expect(messages.isCreatedByMe(byHost)).toBe(false);
  });

  it('signs in to the store once, and again after a failure', async () => {
    store.signIn.mockRejectedValueOnce(new Error('No network'));
    await expect(messages.authenticate()).rejects.toThrow();
    expect(messages.isAuthorize()).toBe(false);
    await Promise.all([messages.authenticate(), messages.authenticate()]);
    expect(messages.isAuthorize()).toBe(true);
    expect(store.signIn).toHaveBeenCalledTimes(2);
  });

  it('deletes a conversation or one message', async () => {
    await messages.remove('c1');
    await messages.removeMessage('c1', 'm1');
    expect(store.delete.mock.calls).toEqual([['conversations/c1'], ['conversations/c1/messages/m1']]);
  });

  it('marks a message as delivered, and the last one as shown', () => {
    const message = { id: 'm1', content: 'Hi' } as IChatMessage;
    messages.messageDelivered('c1', 'm1');
    messages.lastMessageShown(message, 'c1');
    expect(store.update.mock.calls).toEqual([
      ['conversations/c1/messages/m1', { delivered: true, created: STORE_TIME, updated: STORE_TIME }],
      ['conversations/c1', { lastMessage: message, lastMessageShown: true, updated: STORE_TIME }],
    ]);
  });
});
