/*
 * Runs `KitchenPhotos` against three mocked services, so that neither a camera nor a server takes
 * part. The mocks are shared by the tests; the setup resets them and injects a new instance with
 * an empty form of its own, which the tests then read to see what each call has done.
 */
import { TestBed } from '@angular/core/testing';
import { HostPhotoService, type IPhotoSteps } from '../../biz/providers/host-photo.service';
import { MediaUploads } from '../../consumer/services/photos/media-uploads';
import { Photos } from '../../consumer/services/photos/photos';
import { newForm } from './kitchen-form';
import { KitchenPhotos } from './kitchen-photos';

const photoSelectionForKitchen = vi.fn();
const openPhotActionSheet = vi.fn();
const uploadPhotosAndUpdateKitchen = vi.fn();
let photos: KitchenPhotos;

beforeEach(() => {
  // A reset also drops answers that were queued but not used, so that none is left over for the
  // next test.
  for (const mock of [photoSelectionForKitchen, openPhotActionSheet, uploadPhotosAndUpdateKitchen]) mock.mockReset();
  TestBed.configureTestingModule({
    providers: [
      KitchenPhotos,
      { provide: Photos, useValue: { photoSelectionForKitchen } },
      { provide: HostPhotoService, useValue: { openPhotActionSheet } },
      { provide: MediaUploads, useValue: { uploadPhotosAndUpdateKitchen } },
    ],
  });
  photos = TestBed.inject(KitchenPhotos);
  photos.form = newForm('Mia');
});

it('asks for no more photos than there is room for, and uploads what is new', async () => {
  photos.uploadPhotos(7);
  expect(uploadPhotosAndUpdateKitchen).not.toHaveBeenCalled();

  // Two answers are enough for three calls: 10 - 0 asks for ten and gets seven, 10 - 7 asks for
  // three and gets three, and the third call finds no room and returns before it asks.
  photoSelectionForKitchen.mockResolvedValueOnce([...'1234567']).mockResolvedValueOnce([...'890']);
  for (let time = 0; time < 3; time++) await photos.addPhotos();
  const size = { width: 512, height: 512 };
  expect(photoSelectionForKitchen.mock.calls).toEqual([
    [{ ...size, maximumImagesCount: 10 }],
    [{ ...size, maximumImagesCount: 3 }],
  ]);
  // Removing puts a new array into the form, so it is read again below: the second pick, '2', now
  // comes first.
  photos.removePhoto(photos.form.photos[0]);
  expect(photos.form.photos).toHaveLength(9);
  expect(photos.form.photos[0]).toMatchObject({ mediaUrl: 'data:image/jpeg;base64,2', isUploaded: false });
  photos.uploadPhotos(7);
  expect(uploadPhotosAndUpdateKitchen).toHaveBeenCalledWith(photos.form.photos, 7);
});

it('keeps the cover when no new one is uploaded', async () => {
  const states: boolean[] = [];
  // Calls the loader before it answers and notes the flag there, which shows it while the photo is
  // still on its way.
  const answer = (photo?: object) => async (_options: object, steps: IPhotoSteps) => {
    steps.callbackLoader?.(1);
    states.push(photos.isUpdatingCover);
    return photo;
  };
  openPhotActionSheet.mockImplementationOnce(answer({ serverUrl: 'cdn/new.jpg' })).mockImplementationOnce(answer());
  for (let time = 0; time < 2; time++) {
    await photos.changeCover();
    states.push(photos.isUpdatingCover);
  }
  expect(photos.form.profileCover).toBe('cdn/new.jpg');
  expect(states).toEqual([true, false, true, false]);
});
