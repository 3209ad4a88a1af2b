import { TestBed } from '@angular/core/testing';
import { Subject, of, throwError } from 'rxjs';
import { NetworkService } from '../../../biz/providers/network.service';
import type { IMenuUpdate, INewMenu } from '../../interfaces/offer';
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
  const uploadPhotosAndUpdateMenu = vi.fn();
  const allowProcessing = vi.fn();
  const say = vi.fn();
  const send = vi.fn();
  const leave = vi.fn();
  let photos: MenuPhotos;
  let saving: MenuSaving;
  let actions: string[];

  beforeEach(() => {
    for (const mock of [getPhotos, uploadPhotosAndUpdateMenu, allowProcessing, say, send, leave]) mock.mockReset();
    getPhotos.mockReturnValue(of({ status: 'ok', data: STORED }));
    allowProcessing.mockReturnValue(true);
    send.mockReturnValue(of(saved));
    TestBed.configureTestingModule({
      providers: [
        MenuPhotos,
        MenuSaving,
        { provide: HostMenus, useValue: { getPhotos } },
        { provide: MediaUploads, useValue: { uploadPhotosAndUpdateMenu, photosUnderWay: new Map() } },
        { provide: Photos, useValue: {} },
        { provide: NetworkService, useValue: { allowProcessing } },
        { provide: AlertService, useValue: { show: async (message: string) => say(message) } },
        { provide: ToastService, useValue: { show: ({ message }: { message: string }) => say(message) } },
      ],
    });
    photos = TestBed.inject(MenuPhotos);
    saving = TestBed.inject(MenuSaving);
    actions = [];
    TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => actions.push(action));
  });

  it('waits for stored photos that are still arriving, and loads them only once', async () => {
    const reply = new Subject();
    getPhotos.mockReturnValue(reply);
    void photos.load(7);
    photos.appendPhotos([NEW]);
    const end = saving.updateOffer(menu, send, leave);
    expect(send).not.toHaveBeenCalled();
    reply.next({ status: 'ok', data: STORED });
    await end;

    expect(getPhotos).toHaveBeenCalledTimes(1);
    expect(photos.photos.map(({ id }) => id)).toEqual(['5', 'new']);
    expect(send).toHaveBeenCalledWith(menu);
    expect(uploadPhotosAndUpdateMenu).toHaveBeenCalledWith(photos.photos, menu, false);
    expect(actions).toEqual(['BUSINESS_OFFERS_LIST_REFRESH']);
  });

  it('deletes the photos of the record when the host removed the last one', async () => {
    await photos.load(7);
    photos.removePhoto(photos.photos[0]);
    await saving.updateOffer(menu, send, leave);
    expect(send).toHaveBeenCalledWith({ ...menu, imageUrl: null });
    expect(uploadPhotosAndUpdateMenu).toHaveBeenCalledWith([], menu, true);
  });

  it('leaves photos alone that cannot be loaded, and refuses to put new ones in their place', async () => {
    getPhotos.mockReturnValue(throwError(() => new Error('offline')));
    await photos.load(7);
    await saving.updateOffer(menu, send, leave);
    expect(send).toHaveBeenCalledWith(menu);
    expect(leave).toHaveBeenCalled();
    expect(uploadPhotosAndUpdateMenu).not.toHaveBeenCalled();

    photos.appendPhotos([NEW]);
    await saving.updateOffer(menu, send, leave);
    expect(send).toHaveBeenCalledTimes(1);
    expect(say.mock.calls).toEqual([['ERROR_ADDING_OFFER']]);

    getPhotos.mockReturnValue(of({ status: 'ok', data: STORED }));
    await saving.updateOffer(menu, send, leave);
    expect(send).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['a refusal', () => of({ status: 'error', data: { code: 'invalid_price' } })],
    ['no answer', () => throwError(() => new Error('offline'))],
  ])('keeps the editor open after %s, ready for another attempt', async (_, reply) => {
    send.mockImplementationOnce(reply);
    await saving.addOffer({} as INewMenu, send, leave);
    expect([leave.mock.calls, actions]).toEqual([[], []]);
    expect(say.mock.calls).toEqual([['ERROR_ADDING_OFFER']]);

    await Promise.all([1, 2].map(() => saving.addOffer({} as INewMenu, send, leave)));
    expect(send).toHaveBeenCalledTimes(2);
    expect(leave).toHaveBeenCalledWith({ status: 'OK', data: saved, photos: [] }, saved.data.item.offer);
    expect(actions).toEqual(['NEW_MENU_ADDED']);
  });

  it('sends nothing while the device is offline', async () => {
    allowProcessing.mockReturnValue(false);
    await saving.addOffer({} as INewMenu, send, leave);
    expect(send).not.toHaveBeenCalled();
    expect(say.mock.calls).toEqual([['NO_NETWORK_AVALIABLE']]);
  });
});
