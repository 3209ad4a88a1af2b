/*
 * Checks what a record says of its photos after the upload, and when the cover is labelled.
 * MediaUploads and RecokgnizationProvider are not replaced; the mocks sit below them, at the
 * upload of a file and at the detection of labels. The tests pass in photo objects and can see on
 * them the marks that uploading leaves.
 */
import { TestBed } from '@angular/core/testing';
import type { IPhotoItem } from '../../../consumer/interfaces/offer';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { AWSService } from '../../../consumer/services/photos/aws.service';
import { MenuPhotos } from '../../../consumer/services/photos/menu-photos';
import { ImageLabels } from '../../../platform/image-labels';
import { Profile } from '../../../platform/profile';
import { MenuMedia } from './menu-media';

/**
 * Has an address but no image data, so there is nothing to upload or to label.
 */
const stored = { mediaType: 'image', mediaUrl: 'cdn/old', base64URL: null, isUploaded: true } as IPhotoItem;
const added = (name: string) =>
  ({ mediaType: 'image', base64URL: `data:image/jpeg;base64,${btoa(name)}`, isUploaded: false }) as IPhotoItem;
const entry = (mediaUrl: string) => ({ mediaType: 'image', mediaUrl });

describe('MenuMedia', () => {
  const uploadSingleImageFile = vi.fn();
  const detect = vi.fn();

  // Takes the photos and the browser flag before injecting, because MenuMedia reads the flag when
  // it is created.
  const create = (photos: IPhotoItem[], { isMobileWeb = false } = {}): MenuMedia => {
    TestBed.configureTestingModule({
      providers: [
        MenuMedia,
        { provide: MenuPhotos, useValue: { photos } },
        { provide: ToastService, useValue: {} },
        { provide: AWSService, useValue: { isReady: async () => true, uploadSingleImageFile } },
        { provide: ImageLabels, useValue: { detect } },
        { provide: Profile, useValue: { isMobileWeb } },
      ],
    });
    return TestBed.inject(MenuMedia);
  };

  beforeEach(() => {
    // The first upload succeeds and the second one fails.
    uploadSingleImageFile.mockReset().mockResolvedValueOnce('cdn/a').mockResolvedValueOnce(undefined);
    detect.mockReset().mockResolvedValue(['Pizza']);
  });

  it('uploads what is new, and sets the cover apart', async () => {
    const photos = [added('a'), added('b'), stored];
    const fields = await create(photos).prepareAndUploadMedia();
    // The cover goes into imageUrl, the failed photo is left out, and the stored one alone remains
    // in media.
    expect(fields).toEqual({ imageUrl: 'cdn/a', mediaType: 'image', media: [entry('cdn/old')] });
    expect(photos.map(({ isUploaded }) => isUploaded)).toEqual([true, false, true]);
  });

  it('makes no other photo the cover if that one fails', async () => {
    // Resets again to drop the queued success, so that the cover itself fails. The stored photo
    // then stays in media and does not move up.
    uploadSingleImageFile.mockReset().mockResolvedValue(undefined);
    expect(await create([added('a'), stored]).prepareAndUploadMedia()).toEqual({ media: [entry('cdn/old')] });
  });

  it('labels a new cover once, as soon as that works', async () => {
    // A failure leaves the cover unmarked, so the second call tries again; the success marks it,
    // and the third call returns before detection. That makes two detections for three calls.
    detect.mockRejectedValueOnce(new Error('Not logged in'));
    const media = create([added('a')]);
    expect(await media.generatePhotoAttributes()).toBeUndefined();
    // P200 is the Soundex key of Pizza: the first letter stays, the double z gives a single 2, and
    // zeros fill it up.
    expect(await media.generatePhotoAttributes()).toEqual({ tags: 'Pizza', tagsSoundX: 'P200' });
    expect(await media.generatePhotoAttributes()).toBeUndefined();
    expect(detect).toHaveBeenCalledTimes(2);
  });

  // In the second case another photo is new, but the cover alone is looked at.
  it.each([
    ['a menu without photos', [], false],
    ['a cover of the server', [stored, added('a')], false],
    ['a page in a browser', [added('a')], true],
  ])('labels nothing for %s', async (_, photos, isMobileWeb) => {
    expect(await create(photos, { isMobileWeb }).generatePhotoAttributes()).toBeUndefined();
    expect(detect).not.toHaveBeenCalled();
  });
});
