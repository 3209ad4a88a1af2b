/*
 * Checks how photos get their names, how a batch is uploaded and when the service asks for a new
 * upload grant. The object store, the files, the toasts and the API are mocks, so the tests judge
 * by the calls that reach them and by the addresses returned. The service starts each test with a
 * grant already set; those about fetching one remove it or replace it with an expired one.
 */
import { TestBed } from '@angular/core/testing';
import { map, of, throwError, timer } from 'rxjs';
import { Files } from '../../../platform/files';
import { ObjectStore } from '../../../platform/object-store';
import type { IUploadPolicy } from '../../interfaces/upload-policy';
import { Constants } from '../backend/constants';
import { GullwingApiService } from '../backend/gullwing-api.service';
import { ToastService } from '../dialogs/toast.service';
import { AWSService } from './aws.service';

/**
 * A photo can be given as a data URL, like this one of four bytes, or as the name of a file, which
 * has to be read first.
 */
const SHOT = `data:image/jpeg;base64,${btoa('shot')}`;
const grant = { Bucket: 'photos', CdnUrl: 'https://cdn.example.com' } as IUploadPolicy;

describe('AWSService', () => {
  const upload = vi.fn();
  const say = vi.fn();
  const read = vi.fn();
  const getAWSDetails = vi.fn();
  let service: AWSService;

  beforeEach(() => {
    upload.mockReset().mockResolvedValue(undefined);
    read.mockReset().mockResolvedValue(new Blob(['picked']));
    say.mockReset();
    getAWSDetails.mockReset();
    TestBed.configureTestingModule({
      providers: [
        { provide: ObjectStore, useValue: { upload } },
        { provide: Files, useValue: { read } },
        { provide: ToastService, useValue: { say } },
        { provide: GullwingApiService, useValue: { getAWSDetails } },
      ],
    });
    service = TestBed.inject(AWSService);
    service.aws = grant;
  });
  afterEach(() => {
    vi.restoreAllMocks();
    // Constants is shared by the tests, so the switch set in the last one has to be turned back.
    Constants.ENV.isDevApi = false;
  });

  const toasts = () => say.mock.calls.map(([message]) => message);

  it('never gives two photos the same name', () => {
    // With the clock standing still, the time alone would give the same name a hundred times.
    vi.spyOn(Date, 'now').mockReturnValue(1_700_000_000_000);
    const names = Array.from({ length: 100 }, () => service.createFileName('jpg'));
    expect(new Set(names).size).toBe(100);
    names.forEach((name) => expect(name).toMatch(/^\d{13}\.jpg$/));
  });

  it('leaves a photo out that cannot be uploaded and goes on', async () => {
    // The first upload succeeds, the second fails, and the third falls back to the resolved
    // default from beforeEach.
    upload.mockResolvedValueOnce(undefined).mockRejectedValueOnce(new Error('expired'));
    const announced = vi.fn();
    const urls = await service.uploadMultipleImageFiles([SHOT, SHOT, '123.jpg'], announced);

    // The announcement lists an address for each photo in order, including the one that fails. The
    // result must be the same list without its second entry.
    const [[first, , third]] = announced.mock.calls[0];
    expect(urls).toEqual([first, third]);
    expect(third).toBe('https://cdn.example.com/customer-media/123.jpg');
    expect(toasts()).toEqual(['ERROR_UPLOADING_PHOTO']);

    const photos = upload.mock.calls.map(([photo]) => (photo as Blob).size);
    // The sizes are 4, 4 and 6 bytes: the data URLs were decoded before the upload, and the third
    // photo has the content of the file.
    expect(photos).toEqual(['shot', 'shot', 'picked'].map((text) => text.length));
    expect(read).toHaveBeenCalledExactlyOnceWith('123.jpg');
  });

  it('asks for the grant again when the start got none, and tells once if there is still none', async () => {
    service.aws = undefined;
    // Only one request is prepared and it fails. Two photos without a grant still lead to a single
    // message.
    getAWSDetails.mockReturnValueOnce(throwError(() => new Error('offline')));
    expect(await service.uploadMultipleImageFiles([SHOT, SHOT])).toEqual([]);
    expect(toasts()).toEqual(['UPLOAD_PHOTOS_ERROR_1']);
    expect(upload).not.toHaveBeenCalled();

    // The answer comes a moment later, so the upload starts while the request of init is still
    // open. It has to wait for that one: the total of 2 requests counts the failed one and this
    // one.
    getAWSDetails.mockReturnValueOnce(timer(0).pipe(map(() => ({ status: 'ok', data: grant }))));
    service.init();
    expect(await service.uploadMultipleImageFiles([SHOT, SHOT])).toHaveLength(2);
    expect([toasts().length, getAWSDetails.mock.calls.length]).toEqual([1, 2]);
  });

  it('asks for another grant once the first has ended', async () => {
    // The end of a grant is read from its policy, which is JSON in base64.
    const endingAt = (expiration: string) => ({ ...grant, Base64Policy: btoa(JSON.stringify({ expiration })) });
    const fresh = endingAt('2999-01-01T00:00:00.000Z');
    service.aws = endingAt('2020-01-01T00:00:00.000Z');
    getAWSDetails.mockReturnValueOnce(of({ status: 'ok', data: fresh }));
    expect(await service.uploadMultipleImageFiles([SHOT, SHOT])).toHaveLength(2);
    // The fourth argument of upload is the grant. Both photos must use the fresh one, although the
    // API was prepared to give it only once.
    expect(upload.mock.calls.map((call) => call[3] as IUploadPolicy)).toEqual([fresh, fresh]);
  });

  it('names the bucket itself in builds against the development backend', async () => {
    Constants.ENV.isDevApi = true;
    // The grant has a CDN address here too, but the result must start with the address of the
    // bucket.
    expect(await service.uploadSingleImageFile(SHOT, 'a.jpg')).toBe(`${service.bucketUrl}/customer-media/a.jpg`);
    expect(service.bucketUrl).toMatch(/photos/);
  });
});
