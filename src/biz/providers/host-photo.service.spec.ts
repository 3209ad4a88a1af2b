/*
 * Drives HostPhotoService with fakes for the device, the sheet, the object store and the backend,
 * so no photo leaves the test. The fakes are shared by the whole suite and get their default
 * answers before each test: the user picks the album and gets two photos. A test then changes just
 * the answers it is about and builds the service with serviceOn, which has to come before any
 * other injection because it configures the test bed.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { HostApi } from '../../consumer/services/backend/host-api';
import { Overlays } from '../../navigation/overlays';
import { Camera } from '../../platform/camera';
import { Files } from '../../platform/files';
import { ObjectStore } from '../../platform/object-store';
import { Permissions } from '../../platform/permissions';
import { Profile } from '../../platform/profile';
import { HostPhotoService } from './host-photo.service';
import { HostSharedService } from './host-shared.service';
import { HostToastService } from './host-toast.service';

/**
 * Has to count as a running grant: HostApi is an empty object in serviceOn, so asking for a new
 * one would throw and nothing would be uploaded.
 */
const AWS = {
  Key: 'key',
  Bucket: 'photos',
  Base64Policy: 'photo policy',
  Signature: 'photo signature',
  CdnUrl: 'https://cdn.example.com',
  VideoBucket: 'videos',
  VideoBucketBase64Policy: 'video policy',
  VideoBucketSignature: 'video signature',
};
/**
 * As a data URL this is decoded in memory; a plain file name would make uploadImage call read,
 * which the fake of Files lacks.
 */
const SHOT = `data:image/jpeg;base64,${btoa('shot')}`;

describe('PhotoService of the host', () => {
  const actionSheet = vi.fn();
  const choosePhotos = vi.fn();
  const request = vi.fn();
  const openNativeSettings = vi.fn();
  const upload = vi.fn();
  const show = vi.fn();

  function serviceOn(platform: 'phone' | 'web' = 'phone'): HostPhotoService {
    const files = { write: async () => undefined, link: async (name: string) => `link/${name}` };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: Overlays, useValue: { actionSheet } },
        { provide: Camera, useValue: { choosePhotos } },
        { provide: Files, useValue: files },
        { provide: Permissions, useValue: { request } },
        { provide: Profile, useValue: { isMobileWeb: platform === 'web' } },
        { provide: ObjectStore, useValue: { upload } },
        { provide: HostSharedService, useValue: { AWS, getAWS: () => AWS, openNativeSettings } },
        { provide: HostToastService, useValue: { show } },
        { provide: HostApi, useValue: {} },
      ],
    });
    return TestBed.inject(HostPhotoService);
  }

  beforeEach(() => {
    // The reset also drops answers that a test queued but did not use, so the defaults have to be
    // set again after it.
    [actionSheet, choosePhotos, request, openNativeSettings, upload, show].forEach((fake) => fake.mockReset());
    actionSheet.mockResolvedValue('album');
    choosePhotos.mockResolvedValue([new Blob(['a']), new Blob(['b'])]);
    show.mockResolvedValue(undefined);
  });

  it('fills the free places of a dish from the album, which a browser opens unasked', async () => {
    const localImagesPath = vi.fn();
    // The first new photo takes place 3 of 4, so the album may give 4 - (3 - 1) = 2.
    await serviceOn('web').openPhotActionSheet({ isLoadMultiplePic: true, currentImageNumber: 3 }, { localImagesPath });
    expect(choosePhotos).toHaveBeenCalledWith(expect.objectContaining({ maximumImagesCount: 2 }));
    // Each link ends in the name of its file, so two different links show that the second photo
    // did not overwrite the first.
    expect(new Set(localImagesPath.mock.calls[0][0]).size).toBe(2);
    expect(request).not.toHaveBeenCalled();
    expect(upload).not.toHaveBeenCalled();
  });

  it('asks for another grant once the first has ended', async () => {
    const service = serviceOn();
    const shared = TestBed.inject(HostSharedService);
    const ended = { ...AWS, Base64Policy: btoa(JSON.stringify({ expiration: '2020-01-01T00:00:00.000Z' })) };
    // The service stores the new grant in AWS and then reads it through getAWS, so getAWS must
    // look at the field each time; the one from serviceOn would keep giving the constant.
    Object.assign(shared, { AWS: ended, getAWS: () => shared.AWS });
    // The service already holds this same object, so a method added now is still found when it
    // asks for the grant.
    Object.assign(TestBed.inject(HostApi), { get: () => of({ status: 'ok', data: AWS }) });
    await service.uploadCroppedImages([SHOT]);
    expect(upload.mock.calls[0][3]).toBe(AWS);
  });

  it('offers the settings when the host keeps the album from the app', async () => {
    // An answer other than 'authorized' leads to the settings, whereas a request that rejects ends
    // without a word.
    request.mockResolvedValue('denied');
    await serviceOn().openPhotActionSheet({ isLoadMultiplePic: true });
    expect(openNativeSettings).toHaveBeenCalledWith('FILE_PERMISSION_OFF_ADD_OFFER_ERROR_TEXT');
    expect(choosePhotos).not.toHaveBeenCalled();
  });

  it('leaves out a cropped photo that cannot be uploaded, and says so', async () => {
    // The first upload fails and the next succeeds, so the one photo that comes back belongs to
    // the second image: a failure does not end the loop.
    upload.mockRejectedValueOnce(new Error('expired')).mockResolvedValue(undefined);
    const [photo, ...others] = await serviceOn().uploadCroppedImages([SHOT, SHOT]);
    expect(others).toEqual([]);
    expect(photo.serverUrl).toMatch(/^https:\/\/cdn\.example\.com\/offers-media\/\d+\.jpg$/);
    expect(show).toHaveBeenCalledExactlyOnceWith({ message: 'ERROR_UPLOADING_PHOTO', duration: 3000 });
  });

  it('sends a video to the bucket for videos, under its own grant', async () => {
    const video = await serviceOn().uploadImage(SHOT, '1.mp4', 'gullwingvideos', true);
    // The values for videos move into the fields that upload reads for photos, and CdnUrl is left
    // out because a video's address is built from its bucket.
    const grant = { Key: 'key', Bucket: 'videos', Base64Policy: 'video policy', Signature: 'video signature' };
    expect(upload).toHaveBeenCalledWith(expect.any(Blob), 'gullwingvideos', '1.mp4', grant);
    expect(video?.serverUrl).toMatch(/videos\/gullwingvideos\/1\.mp4$/);
  });
});
