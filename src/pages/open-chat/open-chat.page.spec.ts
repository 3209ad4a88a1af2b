/*
 * Tests the chat page's class without its template: the page is constructed in an injection
 * context, its view queries are replaced by hand and its lifecycle hooks are called by the tests.
 * The conversation and the modals are mocks, while the notices, the messages service and the store
 * of refused texts are the real ones. That makes the path from a refused text back into the input
 * field run through real code.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { MessagesService } from '../../consumer/services/chat/messages.service';
import { SoftKeyboard } from '../../consumer/services/device/soft-keyboard';
import { NotificationControllerService } from '../../consumer/services/dialogs/notification-controller.service';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { CartManagerService } from '../../consumer/services/orders/cart-manager.service';
import { Modals } from '../../navigation/modals';
import { NavStack } from '../../navigation/nav-stack';
import { RootNav } from '../../navigation/root-nav';
import { DocumentStore } from '../../platform/document-store/document-store';
import { OpenChatPage } from './open-chat.page';
import { OpenConversation } from './open-conversation';
import { RefusedTexts } from './refused-texts';

describe('OpenChatPage', () => {
  // Shared by the tests as one object; its mocks are cleared before each of them, its plain values
  // stay as they are.
  const chat = {
    conversation: {},
    myKitchen: { id: 3 },
    parties: { customerId: 1, kitchenId: 3 },
    sendMenu: vi.fn(),
    typing: vi.fn(),
    open: vi.fn(),
  };
  // Answers undefined unless a test says otherwise, which the page takes for a modal closed
  // without a result.
  const open = vi.fn();
  let page: OpenChatPage;
  let input: HTMLTextAreaElement;

  beforeEach(() => {
    vi.clearAllMocks();
    const keyboard = { closeKeyboard: async () => undefined, leave: async () => undefined };
    TestBed.configureTestingModule({
      providers: [
        { provide: OpenConversation, useValue: chat },
        { provide: SoftKeyboard, useValue: keyboard },
        { provide: Modals, useValue: { open } },
        { provide: NavStack, useValue: {} },
        { provide: ElementRef, useValue: { nativeElement: document.body } },
        { provide: RootNav, useValue: {} },
        { provide: ToastService, useValue: {} },
        { provide: CartManagerService, useValue: { $CartAction: NEVER } },
        { provide: DocumentStore, useValue: {} },
      ],
    });
    // The constructor already subscribes to refused texts and cart actions, so the providers must
    // be in place by now.
    page = TestBed.runInInjectionContext(() => new OpenChatPage());
    input = document.createElement('textarea');
    // Nothing is rendered, so the queries for the list and the field would find nothing. The page
    // needs both: to scroll to the end, and to write texts back.
    Object.assign(page, { list: () => ({ goToEnd: () => undefined }), input: () => ({ nativeElement: input }) });
  });

  it('sends the menu that the host has made, and nothing if there is none', async () => {
    await page.createCustomMenu();
    expect(chat.sendMenu).not.toHaveBeenCalled();
    open.mockResolvedValueOnce({ status: 'OK', data: { id: 7 } });
    await page.createCustomMenu();
    expect(open).toHaveBeenCalledWith('CustomMenuPage', { myKitchen: { id: 3 } });
    expect(chat.sendMenu).toHaveBeenCalledWith({ id: 7 });
  });

  it('takes the notices of its conversation away, and no others', () => {
    const notices = TestBed.inject(NotificationControllerService);
    // The last notice is about nothing in particular and must survive as well.
    for (const about of ['c1', 'c2', 'c1', undefined]) notices.show({ about });
    page.id = 'c1';
    page.ngOnInit();
    expect(notices.banners().map(({ about }) => about)).toEqual(['c2', undefined]);
  });

  it('gives back what the store refuses, in its order and before what was typed since', () => {
    const type = (text: string) => {
      input.value = text;
      // Setting the value fires no event, so the handler is called as the template would call it.
      page['textChanged'](input);
    };
    page.id = 'c1';
    const texts = TestBed.inject(RefusedTexts);
    const user = TestBed.inject(MessagesService).creator();
    const refuse = (content: string) => texts.keep('c1', { user, content });
    texts.keep('c2', { user, content: 'elsewhere' });
    // Same conversation but a different user id, so this text must not turn up in the field below.
    texts.keep('c1', { user: { ...user, id: 99 }, content: 'of another account on this phone' });
    refuse('one');
    expect(input.value).toBe('one');
    refuse('two');
    // The page remembers "one\ntwo" as given back and finds it at the start of the field. It cuts
    // that off, leaving "and more", and puts "three" between the two.
    type('one\ntwo\nand more');
    refuse('three');
    expect(input.value).toBe('one\ntwo\nthree\nand more');
    // The field no longer starts with the texts given back, so the page forgets them and treats
    // all of "else" as typed.
    type('else');
    refuse('four');
    expect(input.value).toBe('four\nelse');
    page.ionViewWillLeave();
    refuse('five');
    expect(input.value).toBe('four\nelse');
    // A page that is being left doesn't take the text, so it is still kept for the next visit.
    expect(texts.take('c1')).toEqual(['five']);
  });

  it('shows the host what the customer has ordered at the kitchen', async () => {
    await page.openOrderHistory();
    expect(open).toHaveBeenCalledWith('CustomerOrderHistoryPage', { customerId: 1, kitchenId: 3 });
  });
});
