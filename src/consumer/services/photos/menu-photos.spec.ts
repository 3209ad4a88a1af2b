/*
 * Checks the photo list of a menu editor: loading what is stored, adding up to the limit of six,
 * removing, and handing the result over for upload. Pickers, backend and uploader are fakes, so
 * the tests look at `photos` and at the arguments of the calls. A test that skips `load` acts as
 * an editor for a new menu, where adding needs no request. The uploads themselves are not run
 * here.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { LoadingService } from '../../../navigation/loading.service';
import { Profile } from '../../../platform/profile';
import type { IPhotoItem } from '../../interfaces/offer';
import { ToastService } from '../dialogs/toast.service';
import { HostMenus } from '../menus/host-menus';
import { MediaUploads } from './media-uploads';
import { MenuPhotos } from './menu-photos';
import { Photos } from './photos';

describe('MenuPhotos', () => {
  const menu = { id: 7 };
  const media = [{ id: 1, mediaType: 'image', mediaUrl: 'cdn/1.jpg', mimeType: 'jpeg' }];
  const getPhotos = vi.fn();
  const uploadPhotosAndUpdateMenu = vi.fn();
  const openPhotoGallery = vi.fn();
  const say = vi.fn();
  // One map for the whole suite, which the code under test reads through the fake uploader; it is
  // emptied before each test.
  const photosUnderWay = new Map<number, IPhotoItem[]>();

  // The defaults describe a real phone. `kind` decides whether a second tap is held back while a
  // picker is open, and `isMobileWeb` whether samples take the place of the picker.
  const create = ({ kind = 'device', isMobileWeb = false } = {}): MenuPhotos => {
    TestBed.configureTestingModule({
      providers: [
        MenuPhotos,
        { provide: HostMenus, useValue: { getPhotos } },
        { provide: MediaUploads, useValue: { photosUnderWay, uploadPhotosAndUpdateMenu } },
        { provide: Photos, useValue: { openPhotoGallery } },
        { provide: ToastService, useValue: { say } },
        { provide: LoadingService, useValue: { showLoading: vi.fn(), hideLoading: vi.fn() } },
        { provide: Profile, useValue: { kind, isMobileWeb } },
      ],
    });
    return TestBed.inject(MenuPhotos);
  };

  beforeEach(() => {
    getPhotos.mockReset().mockReturnValue(of({ status: 'ok', data: media }));
    uploadPhotosAndUpdateMenu.mockReset();
    openPhotoGallery.mockReset().mockResolvedValue(['new']);
    photosUnderWay.clear();
  });

  it('adds to the stored photos, which come first and count, too', async () => {
    // Three answers in turn: the connection fails during `load`, the backend refuses during the
    // first `addPhotos`, and the default answer then succeeds. A failed load must not be
    // remembered, or the later attempts would get the same failure. With one stored photo, the
    // room passed to the picker is 6 - 1 = 5.
    getPhotos.mockReturnValueOnce(throwError(() => new Error('offline')));
    getPhotos.mockReturnValueOnce(of({ status: 'error', data: { code: 'not_found' } }));
    const dish = create();
    expect(await dish.load(7)).toBe(false);
    expect(await dish.addPhotos('browse_album')).toBe(false);
    expect(say.mock.calls).toEqual([['PHOTOS_NOT_LOADED']]);
    expect(openPhotoGallery).not.toHaveBeenCalled();

    expect(await dish.addPhotos('browse_album')).toBe(true);
    expect(openPhotoGallery).toHaveBeenCalledWith(expect.objectContaining({ maximumImagesCount: 5 }));
    expect(dish.photos.map(({ mediaUrl }) => mediaUrl)).toEqual(['cdn/1.jpg', 'data:image/jpeg;base64,new']);
  });

  // The list under way takes the place of a request, so a photo the server does not list yet still
  // shows. It is copied: removing the photo here must leave the running upload's own list as it
  // is, as the last line checks.
  it('shows photos that an earlier save still uploads', async () => {
    const photo = { id: 'a', isUploaded: false, mediaUrl: 'data:a' } as IPhotoItem;
    photosUnderWay.set(7, [photo]);
    const dish = create();
    await dish.load(7);
    expect(dish.photos).toEqual([photo]);
    dish.removePhoto(photo);
    expect([dish.areAllRemoved, photosUnderWay.get(7)]).toEqual([true, [photo]]);
  });

  // The first pick may bring 6 and brings 5, the second may bring 1 and brings it, and the third
  // finds no room and opens no picker. Hence two calls, with 6 and 1.
  it('asks for as many photos as there is room for, and for none beyond', async () => {
    openPhotoGallery.mockResolvedValueOnce(['1', '2', '3', '4', '5']);
    const dish = create();
    for (let pick = 0; pick < 3; pick++) await dish.addPhotos('browse_album');
    expect(openPhotoGallery.mock.calls.map(([{ maximumImagesCount }]) => maximumImagesCount)).toEqual([6, 1]);
    expect(dish.photos).toHaveLength(6);
  });

  // On a device the second tap is turned away while the first picker is open. Elsewhere it opens
  // another, which answers first with five photos; the first then brings '6' and '7', but room is
  // counted again after the pick, so '7' is dropped.
  it.each([
    { kind: 'device', picks: 1, photos: ['1'] },
    { kind: 'emulated', picks: 2, photos: ['1', '2', '3', '4', '5', '6'] },
  ])('opens $picks picker(s) for two taps ($kind), and keeps to the limit', async ({ kind, picks, photos }) => {
    let answerFirst!: (photos: string[]) => void;
    // Keeps the first picker open until the test calls `answerFirst`, so that the second tap
    // surely falls in between.
    openPhotoGallery.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
    openPhotoGallery.mockResolvedValueOnce(['1', '2', '3', '4', '5']);
    const dish = create({ kind });
    const tap = dish.addPhotos('browse_album');
    await dish.addPhotos('browse_album');
    answerFirst(kind === 'device' ? ['1'] : ['6', '7']);
    await tap;
    expect(openPhotoGallery).toHaveBeenCalledTimes(picks);
    expect(dish.photos.map(({ mediaUrl }) => mediaUrl)).toEqual(photos.map((name) => `data:image/jpeg;base64,${name}`));
  });

  // Samples have an address and no data, so they count as uploaded. As no upload would trigger a
  // save, `publish` has to pass true for the list to be sent at all.
  it('offers samples in a plain browser, which need no upload but belong to the dish', async () => {
    const dish = create({ isMobileWeb: true });
    await dish.addPhotos('take_picture');
    const [first, ...others] = dish.photos;
    dish.removePhoto(others[0]);
    expect(dish.photos).toEqual([first, others[1]]);
    dish.publish(menu);
    expect(uploadPhotosAndUpdateMenu).toHaveBeenCalledWith(dish.photos, menu, true);
  });

  // Nothing stored and nothing added: there is no list to change, and `areAllRemoved` stays false
  // because the menu had no photos to lose.
  it('leaves the list of a dish without photos alone', async () => {
    getPhotos.mockReturnValue(of({ status: 'ok', data: [] }));
    const dish = create();
    await dish.load(7);
    dish.publish(menu);
    expect([dish.areAllRemoved, uploadPhotosAndUpdateMenu.mock.calls]).toEqual([false, []]);
  });
});
