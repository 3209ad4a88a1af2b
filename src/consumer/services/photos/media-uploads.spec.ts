import { TestBed } from '@angular/core/testing';
import { map, of, throwError, timer } from 'rxjs';
import type { IPhotoItem } from '../../interfaces/offer';
import { HostApi } from '../backend/host-api';
import { AWSService } from './aws.service';
import { MediaUploads } from './media-uploads';

const item = (name: string, isUploaded = false) =>
  ({ id: name, isUploaded, mediaUrl: isUploaded ? name : '', base64URL: isUploaded ? null : name }) as IPhotoItem;
const media = (mediaUrl: string) => ({ mediaType: 'image', mediaUrl, mimeType: 'jpeg' });

describe('MediaUploads', () => {
  const uploadSingleImageFile = vi.fn();
  const put = vi.fn();
  let uploads: MediaUploads;

  beforeEach(() => {
    uploadSingleImageFile.mockReset().mockImplementation(async (image: string) => `cdn/${image}`);
    put.mockReset().mockReturnValue(of({ status: 'ok' }));
    TestBed.configureTestingModule({
      providers: [
        { provide: AWSService, useValue: { uploadSingleImageFile } },
        { provide: HostApi, useValue: { put } },
      ],
    });
    uploads = TestBed.inject(MediaUploads);
  });

  it('rewrites the photos of the kitchen after each upload that succeeds', async () => {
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

  it('does not let a slow request take the later photos away again', async () => {
    let kept: unknown[] = [];
    const delays = [20, 0];
    put.mockImplementation((_endpoint: string, { dineInPhotos }: { dineInPhotos: string }) =>
      timer(delays.shift()!).pipe(map(() => ((kept = JSON.parse(dineInPhotos)), { status: 'ok' }))),
    );
    await uploads.uploadPhotosAndUpdateKitchen([item('a'), item('b')], 7);
    expect(kept).toEqual([media('cdn/a'), media('cdn/b')]);
  });

  it('notes in the items of the caller what is uploaded', async () => {
    uploadSingleImageFile.mockResolvedValueOnce(undefined);
    const photos = [item('a'), item('b'), item('c', true)];
    const reported = vi.fn();
    expect(await uploads.uploadMedia(photos, reported)).toEqual([photos[1], photos[2]]);
    expect(photos[1]).toMatchObject({ isUploaded: true, mediaUrl: 'cdn/b' });
    expect(reported.mock.calls).toEqual([[photos[1], 1]]);
  });
});
