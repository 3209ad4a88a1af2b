import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { SoftKeyboard } from '../../consumer/services/device/soft-keyboard';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { CartManagerService } from '../../consumer/services/orders/cart-manager.service';
import { Modals } from '../../navigation/modals';
import { NavStack } from '../../navigation/nav-stack';
import { RootNav } from '../../navigation/root-nav';
import { DocumentStore } from '../../platform/document-store/document-store';
import { OpenChatPage } from './open-chat.page';
import { OpenConversation } from './open-conversation';

describe('OpenChatPage', () => {
  const chat = {
    conversation: {},
    myKitchen: { id: 3 },
    parties: { customerId: 1, kitchenId: 3 },
    sendMenu: vi.fn(),
  };
  const open = vi.fn();
  let page: OpenChatPage;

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
    page = TestBed.runInInjectionContext(() => new OpenChatPage());
    Object.assign(page, { list: () => ({ goToEnd: () => undefined }) });
  });

  it('sends the menu that the host has made, and nothing if there is none', async () => {
    await page.createCustomMenu();
    expect(chat.sendMenu).not.toHaveBeenCalled();
    open.mockResolvedValueOnce({ status: 'OK', data: { id: 7 } });
    await page.createCustomMenu();
    expect(open).toHaveBeenCalledWith('CustomMenuPage', { myKitchen: { id: 3 } });
    expect(chat.sendMenu).toHaveBeenCalledWith({ id: 7 });
  });

  it('shows the host what the customer has ordered at the kitchen', async () => {
    await page.openOrderHistory();
    expect(open).toHaveBeenCalledWith('CustomerOrderHistoryPage', { customerId: 1, kitchenId: 3 });
  });
});
