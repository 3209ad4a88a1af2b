import { ElementRef, Injector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { IHostOffer } from '../../../consumer/interfaces/offer';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostMenuActions } from '../../../consumer/services/menus/host-menu-actions';
import { HostMenus } from '../../../consumer/services/menus/host-menus';
import { MediaUploads } from '../../../consumer/services/photos/media-uploads';
import { NavStack } from '../../../navigation/nav-stack';
import { BusinessService } from '../../providers/business.service';
import { type IMenuAction, HostSharedService } from '../../providers/host-shared.service';
import { OffersDetail } from './offers-detail.page';

describe('OffersDetail', () => {
  const deleteOffer = vi.fn();
  const toggleMenuSuspension = vi.fn();
  const remove = vi.fn(async () => true);
  const tell = vi.fn(async () => undefined);
  let messages: IMenuAction[];
  let page: OffersDetail;

  beforeEach(() => {
    // Clears the recorded calls but keeps the implementations given above, so remove goes on
    // answering true.
    vi.clearAllMocks();
    messages = [];
    const $MenuAction = new Subject<IMenuAction>();
    $MenuAction.subscribe((message) => messages.push(message));
    // An empty object is enough for services that the tested methods inject but don't call.
    const provide = (token: unknown, useValue: object = {}) => ({ provide: token, useValue });
    TestBed.configureTestingModule({
      providers: [
        provide(ElementRef),
        provide(NavStack, { remove }),
        provide(BusinessService, { get: () => ({}) }),
        provide(HostMenuActions, { deleteOffer, toggleMenuSuspension }),
        provide(HostSharedService, { $MenuAction }),
        provide(AlertService, { tell }),
        provide(HostMenus),
        provide(MediaUploads),
        provide(GoogleAnalyticsService),
      ],
    });
    // The page calls inject() in its field initialisers, which needs an injection context.
    // ngOnInit isn't run, so no request for details or photos is started.
    page = runInInjectionContext(TestBed.inject(Injector), () => new OffersDetail());
    page.offerData = { id: 7 } as IHostOffer;
  });

  it('leaves, and tells the lists, once the menu is deleted', async () => {
    // A deletion that doesn't go through must neither send a message nor close the page.
    deleteOffer.mockResolvedValueOnce(false);
    await page.deleteOffer();
    expect([messages, remove.mock.calls]).toEqual([[], []]);

    // Calls the third argument as the real service would on success, which shows that the page
    // passes a way to tell it through an alert.
    deleteOffer.mockImplementationOnce(async (_menu, _tell, tellSuccess) => {
      tellSuccess('OFFER_DELETED_SUCCESSFULL');
      return true;
    });
    await page.deleteOffer();
    expect(messages).toEqual([{ action: 'DEAL_DELETED', id: 7 }]);
    expect(remove).toHaveBeenCalledTimes(1);
    expect(tell).toHaveBeenCalledWith('OFFER_DELETED_SUCCESSFULL');
  });

  it('lets the lists load anew after a suspension', async () => {
    // The first call changes nothing and must stay silent; the second succeeds and sends the one
    // message.
    toggleMenuSuspension.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
    await page.suspendOrUnscpendOffer();
    expect(messages).toEqual([]);
    await page.suspendOrUnscpendOffer();
    expect(messages).toEqual([{ action: 'RELOAD_ACTIVE_DEALS' }]);
  });
});
