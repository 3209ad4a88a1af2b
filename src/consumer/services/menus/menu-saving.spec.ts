/*
 * Drives `MenuSaving` with the real `MenuPhotos` and `SharedService`, while requests, uploads,
 * log-in and messages are mocks. A save is judged by four traces: the `add` or `update` that went
 * out, the message in `say`, the call of `leave` that closes the editor, and the `actions` that
 * tell the lists to refresh. Many tests save twice on the same instance, because what it remembers
 * of a failed attempt decides what the next one does.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, of, throwError } from 'rxjs';
import { NetworkService } from '../../../biz/providers/network.service';
import { LoadingService } from '../../../navigation/loading.service';
import type { IMenuUpdate, INewMenu } from '../../interfaces/offer';
import { HostSession } from '../account/host-session';
import { AlertService } from '../dialogs/alert.service';
import { ToastService } from '../dialogs/toast.service';
import { MediaUploads } from '../photos/media-uploads';
import { MenuPhotos } from '../photos/menu-photos';
import { Photos } from '../photos/photos';
import { SharedService } from '../state/shared.service';
import { HostMenus } from './host-menus';
import { MenuSaving } from './menu-saving';

const STORED = [{ id: 5, mediaType: 'image', mediaUrl: 'cdn/old.jpg', mimeType: 'jpeg' }];
const NEW = { id: 'new', base64URL: 'data:new' };
const menu = { id: 7, title: 'Okra Stew' } as IMenuUpdate;
const saved = { status: 'ok', data: { item: { offer: { id: 7 } } } };

describe('MenuSaving', () => {
  const getPhotos = vi.fn();
  const getTodays = vi.fn();
  // Not among the mocks that are reset before each test, so it goes on answering true; a test
  // queues a single rejection where it needs one.
  const hasKitchen = vi.fn(async () => true);
  const uploadPhotosAndUpdateMenu = vi.fn();
  const allowProcessing = vi.fn();
  const say = vi.fn();
  const add = vi.fn();
  const update = vi.fn();
  const requests = { add, update };
  const leave = vi.fn();
  let photos: MenuPhotos;
  let saving: MenuSaving;
  let actions: string[];
  // Saves a change of menu 7. `prepare` yields the menu to send, or nothing if the record it
  // builds on can't be read.
  const change = (prepare = async (): Promise<IMenuUpdate | undefined> => menu) =>
    saving.updateOffer(menu.id, prepare, requests, leave);

  beforeEach(() => {
    for (const mock of [getPhotos, getTodays, uploadPhotosAndUpdateMenu, allowProcessing, say, add, update, leave])
      mock.mockReset();
    getPhotos.mockReturnValue(of({ status: 'ok', data: STORED }));
    allowProcessing.mockReturnValue(true);
    add.mockReturnValue(of(saved));
    update.mockReturnValue(of(saved));
    // Alerts and toasts both end up in `say`, so a test sees every message in one list.
    // `photosUnderWay` names menu 8 as one whose photos are still being uploaded, which a later
    // test relies on.
    TestBed.configureTestingModule({
      providers: [
        MenuPhotos,
        MenuSaving,
        { provide: HostSession, useValue: { hasKitchen } },
        { provide: HostMenus, useValue: { getPhotos, getTodays } },
        { provide: MediaUploads, useValue: { uploadPhotosAndUpdateMenu, photosUnderWay: new Map([[8, []]]) } },
        { provide: Photos, useValue: {} },
        { provide: LoadingService, useValue: {} },
        { provide: NetworkService, useValue: { allowProcessing } },
        { provide: AlertService, useValue: { tell: say } },
        { provide: ToastService, useValue: { show: ({ message }: { message: string }) => say(message) } },
      ],
    });
    photos = TestBed.inject(MenuPhotos);
    saving = TestBed.inject(MenuSaving);
    actions = [];
    // The array lives outside the test module, so it still receives what the services send while
    // the module is being destroyed.
    TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => actions.push(action));
  });

  it('sends nothing without the host’s log-in, and tries that again each time', async () => {
    hasKitchen.mockRejectedValueOnce(new Error('offline'));
    await change();
    // `isSaving` must be false again after the failure, or the second attempt would be blocked.
    expect([update.mock.calls.length, saving.isSaving]).toEqual([0, false]);
    expect(say).toHaveBeenCalledWith('ERROR_ADDING_OFFER');
    await change();
    expect(leave).toHaveBeenCalled();
  });

  it('waits for stored photos that are still arriving, and loads them only once', async () => {
    // Answers only when told to, which holds the load open while the save begins.
    const reply = new Subject();
    getPhotos.mockReturnValue(reply);
    void photos.load(7);
    photos.appendPhotos([NEW]);
    // Not awaited yet: the save can't end before the photos arrive, so waiting here would hang the
    // test.
    const end = change();
    expect(update).not.toHaveBeenCalled();
    reply.next({ status: 'ok', data: STORED });
    await end;

    expect(getPhotos).toHaveBeenCalledTimes(1);
    // The stored photo comes first although the new one was added before it arrived, and its
    // numeric id 5 has become a string.
    expect(photos.photos.map(({ id }) => id)).toEqual(['5', 'new']);
    expect(update).toHaveBeenCalledWith(menu);
    expect(uploadPhotosAndUpdateMenu).toHaveBeenCalledWith(photos.photos, menu, false);
    expect(actions).toEqual(['BUSINESS_OFFERS_LIST_REFRESH']);
  });

  it('deletes the photos of the record when the host removed the last one', async () => {
    await photos.load(7);
    photos.removePhoto(photos.photos[0]);
    await change();
    // Only an explicit null deletes the record's photo; a menu without `imageUrl` leaves it alone,
    // as the next test shows. The upload still gets the menu as it was prepared.
    expect(update).toHaveBeenCalledWith({ ...menu, imageUrl: null });
    expect(uploadPhotosAndUpdateMenu).toHaveBeenCalledWith([], menu, true);
  });

  it('leaves photos alone that cannot be loaded', async () => {
    // Fails on every call, so the save can't make up for the failed load. As the host changed no
    // photos, the other changes go out all the same.
    getPhotos.mockReturnValue(throwError(() => new Error('offline')));
    await photos.load(7);
    await change();
    expect(update).toHaveBeenCalledWith(menu);
    expect(leave).toHaveBeenCalled();
    expect(uploadPhotosAndUpdateMenu).not.toHaveBeenCalled();
  });

  it('refuses to put new photos in the place of stored ones that cannot be loaded', async () => {
    // Fails only once. Sending photos replaces all those of the menu, so saving just the new one
    // would lose the stored ones; the second attempt loads them and goes through.
    getPhotos.mockReturnValueOnce(throwError(() => new Error('offline')));
    photos.appendPhotos([NEW]);
    await change();
    expect(update).not.toHaveBeenCalled();
    expect(say.mock.calls).toEqual([['ERROR_ADDING_OFFER']]);

    await change();
    expect(update).toHaveBeenCalledTimes(1);
  });

  it('sends no changes as long as it cannot learn what they are made on', async () => {
    // Nothing prepared means nothing to send: the editor stays open with an error, and the next
    // attempt prepares anew.
    await change(async () => undefined);
    expect([update.mock.calls, leave.mock.calls, say.mock.calls]).toEqual([[], [], [['ERROR_ADDING_OFFER']]]);
    await change();
    expect(leave).toHaveBeenCalled();
  });

  it.each([
    ['a refusal', () => of({ status: 'error', data: { code: 'invalid_price' } })],
    ['no answer', () => throwError(() => new Error('offline'))],
  ])('keeps the editor open after %s, ready for another attempt', async (_, reply) => {
    // With nothing on today's list, a retry finds no menu left by the first attempt and has to add
    // one.
    getTodays.mockReturnValue(of({ status: 'ok', data: { item: [] } }));
    add.mockImplementationOnce(reply);
    await saving.addOffer({} as INewMenu, requests, leave);
    expect([leave.mock.calls, actions]).toEqual([[], []]);
    expect(say.mock.calls).toEqual([['ERROR_ADDING_OFFER']]);

    // Two saves at once, then one after the success, make a single request; with the failed first
    // attempt that is two calls of `add`.
    await Promise.all([1, 2].map(() => saving.addOffer({} as INewMenu, requests, leave)));
    await saving.addOffer({} as INewMenu, requests, leave); // the editor is still closing
    expect(add).toHaveBeenCalledTimes(2);
    expect(leave).toHaveBeenCalledWith({ status: 'OK', data: saved, photos: [] }, saved.data.item.offer);
    expect(actions).toEqual(['NEW_MENU_ADDED']);
  });

  it.each([
    ['the answer was lost', () => (update.mockReturnValueOnce(throwError(() => new Error('lost'))), change())],
    ['another phone has deleted the menu', () => change(async () => undefined)],
  ])('lets the lists look what there is when the host gives up a change: %s', async (_, attempt) => {
    await attempt();
    expect(actions).toEqual([]);
    // Destroys the services as leaving the editor would. Only then do the lists hear of it, since
    // until that moment another attempt could still settle the change.
    TestBed.resetTestingModule();
    expect(actions).toEqual(['BUSINESS_OFFERS_LIST_REFRESH']);
  });

  describe('after an answer that was lost', () => {
    const typed = {
      title: 'Okra Stew',
      price: '9.50',
      startDate: '2026-12-23T19:00:00.000Z',
      endDate: '2026-12-24T06:00:00.000Z',
      offerSlots: [{ dineInStart: 'new', dineInEnd: 'new' }],
    } as INewMenu;
    // The menu of `typed` as the server lists it: the price is the number 9.5 instead of "9.50",
    // the times have no zone, and the slots are a JSON string. Recognising it means bridging these
    // differences.
    const made = {
      id: 7,
      title: 'Okra Stew',
      price: 9.5,
      startDate: '2026-12-23T19:00:00.000',
      endDate: '2026-12-24T06:00:00.000',
      slots: JSON.stringify([{ id: 1 }]),
      imageUrl: null,
    };
    const post = (changes = {}) => saving.addOffer({ ...typed, ...changes }, requests, leave);
    const listed = (...item: object[]) => getTodays.mockReturnValue(of({ status: 'ok', data: { item } }));

    // Each test here begins after one `add` whose answer was lost, so the server may or may not
    // have made the menu.
    beforeEach(async () => {
      add.mockReturnValueOnce(throwError(() => new Error('lost')));
      await post();
    });

    it('takes the menu that the server made, with what the host has changed since', async () => {
      // While the list can't be read, it stays open whether the menu exists, so the second attempt
      // sends nothing rather than risk a duplicate.
      getTodays.mockReturnValueOnce(throwError(() => new Error('offline')));
      await post();
      expect(say.mock.calls).toEqual([['ERROR_ADDING_OFFER'], ['ERROR_ADDING_OFFER']]);

      // Menu 6 has the same title but costs 8, so 7 is taken. It is matched by the 9.50 that was
      // first sent, not by the 12 that the host has typed since.
      listed({ ...made, id: 6, price: 8 }, made);
      update.mockReturnValueOnce(throwError(() => new Error('lost')));
      await post({ price: '12' });
      await post({ price: '12' });
      expect(add).toHaveBeenCalledTimes(1);
      expect(update).toHaveBeenCalledTimes(2);
      // The slots typed by the host replace the stored one, which is sent along marked as deleted.
      const offerSlots = [...typed.offerSlots, { id: 1, isDeleted: true }];
      expect(update.mock.lastCall).toMatchObject([{ id: 7, price: '12', offerSlots, notify: false }]);
      // For the lists this is a new menu, although an update completed it.
      expect(actions).toEqual(['NEW_MENU_ADDED']);
    });

    // The lost attempt ended at 06:00 and had no photos, so a menu that differs in either, or
    // whose photos are still uploading like those of menu 8, must be another one and may not be
    // overwritten.
    it.each([
      ['other hours', { endDate: '2026-12-24T05:00:00.000' }],
      ['photos', { imageUrl: 'cdn/stew.jpg' }],
      ['photos on their way', { id: 8 }],
    ])('makes a new one beside a namesake with %s', async (_, difference) => {
      listed({ ...made, ...difference });
      await post();
      expect([add.mock.calls.length, update.mock.calls.length]).toEqual([2, 0]);
    });

    it('lets the lists show what may have been made when the host gives up', () => {
      TestBed.resetTestingModule();
      expect(actions).toEqual(['BUSINESS_OFFERS_LIST_REFRESH']);
    });
  });

  it('sends nothing while the device is offline', async () => {
    allowProcessing.mockReturnValue(false);
    await saving.addOffer({} as INewMenu, requests, leave);
    expect(add).not.toHaveBeenCalled();
    // The network message stands alone: being offline is not reported as a failed save as well.
    expect(say.mock.calls).toEqual([['NO_NETWORK_AVALIABLE']]);
  });
});
