/*
 * Checks how photo uploads turn into the lists that the backend receives. The uploader, the toasts
 * and the `put` of the host API are fakes, while the code between them is real, so the tests read
 * the endpoint and the body of the requests. Photos go up in turn, and a list is sent after one
 * arrives, so the order of the `put` calls is what most cases compare. The later cases cover
 * menus, where a failed list is sent again, the page is told of gaps, and a newer save replaces
 * one still running.
 */
import { TestBed } from '@angular/core/testing';
import { map, of, throwError, timer } from 'rxjs';
import type { IPhotoItem } from '../../interfaces/offer';
import { HostApi } from '../backend/host-api';
import { ToastService } from '../dialogs/toast.service';
import { SharedService } from '../state/shared.service';
import { AWSService } from './aws.service';
import { MediaUploads } from './media-uploads';

/**
 * The name doubles as the id and as the data to upload. An uploaded item has an address and no
 * data, a new one has data and no address, which is how the code under test tells them apart.
 */
const item = (name: string, isUploaded = false) =>
  ({ id: name, isUploaded, mediaUrl: isUploaded ? name : '', base64URL: isUploaded ? null : name }) as IPhotoItem;
/**
 * The short form in which a photo is sent once it has arrived: no id, no data and no upload flag.
 */
const media = (mediaUrl: string) => ({ mediaType: 'image', mediaUrl, mimeType: 'jpeg' });

describe('MediaUploads', () => {
  const uploadSingleImageFile = vi.fn();
  const put = vi.fn();
  const say = vi.fn();
  let uploads: MediaUploads;

  beforeEach(() => {
    // Derives the address from the data, so 'a' arrives as 'cdn/a' and an expected list shows
    // which photo it holds. A test overrides single answers with the `Once` variants.
    uploadSingleImageFile.mockReset().mockImplementation(async (image: string) => `cdn/${image}`);
    put.mockReset().mockReturnValue(of({ status: 'ok' }));
    say.mockReset();
    TestBed.configureTestingModule({
      providers: [
        { provide: ToastService, useValue: { say } },
        { provide: AWSService, useValue: { isReady: async () => true, uploadSingleImageFile } },
        { provide: HostApi, useValue: { put } },
      ],
    });
    uploads = TestBed.inject(MediaUploads);
  });

  it('rewrites the photos of the kitchen after each upload that succeeds', async () => {
    // Photo a arrives, b fails and c falls back to the default answer. That makes two lists, not
    // three. The first one is lost with the failing `put`, but the second holds a as well as c, so
    // nothing has to be sent again.
    uploadSingleImageFile.mockResolvedValueOnce('cdn/a').mockResolvedValueOnce(undefined);
    put.mockReturnValueOnce(throwError(() => new Error('offline')));
    const old = item('old', true);
    const photos = [item('a'), old, item('b'), item('c')];
    await uploads.uploadPhotosAndUpdateKitchen(photos, 7);

    expect(put.mock.calls.map(([endpoint]) => endpoint)).toEqual(['businesses/7', 'businesses/7']);
    const lists = put.mock.calls.map(([, { dineInPhotos }]) => JSON.parse(dineInPhotos));
    expect(lists).toEqual([
      [old, media('cdn/a')],
      [old, media('cdn/a'), media('cdn/c')],
    ]);
  });

  // With nothing to upload, stored photos are cut down to the short media form too. In a list that
  // also has new photos they keep their other fields, as `old` does in the test above.
  it('sends a list without a new photo as the server keeps it', async () => {
    await uploads.uploadPhotosAndUpdateMenu([item('old', true)], { id: 7 }, true);
    expect(put.mock.lastCall).toEqual(['business/offers/media/7', { media: [media('old')] }]);
  });

  // The first request takes 20 ms and the second none. If both were under way together, the list
  // with a and b would land first and then be overwritten by the one with a alone. `kept` changes
  // when a request completes, not when it is made, so it stands for what the server holds at the
  // end.
  it('does not let a slow request take the later photos away again', async () => {
    let kept: unknown[] = [];
    const delays = [20, 0];
    put.mockImplementation((_endpoint: string, { dineInPhotos }: { dineInPhotos: string }) =>
      timer(delays.shift()!).pipe(map(() => ((kept = JSON.parse(dineInPhotos)), { status: 'ok' }))),
    );
    await uploads.uploadPhotosAndUpdateKitchen([item('a'), item('b')], 7);
    expect(kept).toEqual([media('cdn/a'), media('cdn/b')]);
  });

  // The first upload fails, so a stays out of the result and is not reported. The index given for
  // b is 1, its place in the list passed in, not its rank among the uploads. The flag and the
  // address are written into the caller's own objects.
  it('notes in the items of the caller what is uploaded', async () => {
    uploadSingleImageFile.mockResolvedValueOnce(undefined);
    const photos = [item('a'), item('b'), item('c', true)];
    const reported = vi.fn();
    expect(await uploads.uploadMedia(photos, reported)).toEqual([photos[1], photos[2]]);
    expect(photos[1]).toMatchObject({ isUploaded: true, mediaUrl: 'cdn/b' });
    expect(reported.mock.calls).toEqual([[photos[1], 1]]);
  });

  describe('of a menu', () => {
    const menu = { id: 7 };
    /** The photos of each list that was sent, by address. */
    const lists = () =>
      put.mock.calls.map(([, { media }]) => media.map(({ mediaUrl }: { mediaUrl: string }) => mediaUrl));

    it('send the list after each photo that arrives', async () => {
      await uploads.uploadPhotosAndUpdateMenu([item('old', true), item('a'), item('b')], menu);
      expect(put.mock.calls[0][0]).toBe('business/offers/media/7');
      expect(lists()).toEqual([
        ['old', 'cdn/a'],
        ['old', 'cdn/a', 'cdn/b'],
      ]);
      // An empty list without the changed flag sends nothing, so the count stays at the two
      // requests from before.
      await uploads.uploadPhotosAndUpdateMenu([], menu);
      expect(put).toHaveBeenCalledTimes(2);
    });

    // The changed flag makes the list go out before the first upload. Without it no request would
    // be made here, since the only new photo fails, and the removed photo would stay on the
    // server.
    it('take away what the host removed, even if nothing new arrives', async () => {
      uploadSingleImageFile.mockResolvedValue(undefined);
      await uploads.uploadPhotosAndUpdateMenu([item('kept', true), item('a')], menu, true);
      expect(lists()).toEqual([['kept']]);
    });

    // The last column counts the toasts. A refusal followed by an ok is repaired silently by the
    // second attempt; when that is refused as well, the user is told once, and there is no third
    // attempt.
    it.each([
      ['a refusal', [{ status: 'error' }, { status: 'ok' }], 0],
      ['two refusals', [{ status: 'error' }, { status: 'error' }], 1],
    ])('send the last list once more after %s', async (_, replies, complaints) => {
      replies.forEach((reply) => put.mockReturnValueOnce(of(reply)));
      await uploads.uploadPhotosAndUpdateMenu([item('a')], menu);
      expect(lists()).toEqual([['cdn/a'], ['cdn/a']]);
      expect(say).toHaveBeenCalledTimes(complaints);
    });

    // Three saves, of which the first is complete and stays silent. In the second the photo fails,
    // so no list is sent at all, yet the refresh is due. In the third the photo arrives but its
    // list fails twice, which brings the count to 2.
    it('let the lists look again if one did not arrive, or the list of them', async () => {
      const heard = vi.fn();
      TestBed.inject(SharedService).$PageActions.subscribe(({ action }) => heard(action));
      await uploads.uploadPhotosAndUpdateMenu([item('a')], menu);
      expect(heard).not.toHaveBeenCalled();
      uploadSingleImageFile.mockResolvedValueOnce(undefined);
      await uploads.uploadPhotosAndUpdateMenu([item('b')], menu);
      expect(heard.mock.calls).toEqual([['BUSINESS_OFFERS_LIST_REFRESH']]);
      put.mockReturnValue(throwError(() => new Error('offline')));
      await uploads.uploadPhotosAndUpdateMenu([item('c')], menu);
      expect(heard).toHaveBeenCalledTimes(2);
    });

    it('are taken over by the next save of the menu', async () => {
      const photos = [item('a'), item('b'), item('c')];
      const first = uploads.uploadPhotosAndUpdateMenu(photos, menu);
      // Read without awaiting anything: the entry has to be there as soon as the save is called,
      // since an editor opened right afterwards takes its photos from it.
      expect(uploads.photosUnderWay.get(7)).toBe(photos);
      // Follows in the same turn, so the first save is cancelled before it uploads anything. That
      // is why a goes up once, b, which the new list leaves out, not at all, and the entry for
      // menu 7 is gone when the second save ends.
      await uploads.uploadPhotosAndUpdateMenu([photos[0], photos[2], item('d')], menu);
      await first;

      expect(uploadSingleImageFile.mock.calls).toEqual([['a'], ['c'], ['d']]);
      expect(lists().at(-1)).toEqual(['cdn/a', 'cdn/c', 'cdn/d']);
      expect(uploads.photosUnderWay.get(7)).toBeUndefined();
    });
  });
});
