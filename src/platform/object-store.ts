import { Injectable, inject } from '@angular/core';
import type { IUploadPolicy } from '../consumer/interfaces/upload-policy';
import { settings } from '../settings/settings';
import { PhoneHttp } from './phone-http';

type Grant = Pick<IUploadPolicy, 'Bucket' | 'Key' | 'Base64Policy' | 'Signature'>;

/** Where photos go straight from the phone, under a grant that the backend signs. */
@Injectable({ providedIn: 'root' })
export class ObjectStore {
  private readonly http = inject(PhoneHttp);

  /** Rejects if the store does not take the photo. */
  async upload(photo: Blob, folder: string, fileName: string, grant: Grant): Promise<void> {
    const form = new FormData();
    form.append('key', `${folder}/${fileName}`);
    form.append('AWSAccessKeyId', grant.Key);
    form.append('acl', 'public-read');
    form.append('policy', grant.Base64Policy);
    form.append('signature', grant.Signature);
    form.append('Content-Type', 'image/jpeg');
    // The store ignores what follows the file.
    form.append('file', new File([photo], fileName, { type: 'image/jpeg' }));
    await this.http.postForm(`${settings.bucketUrl(grant.Bucket)}/`, form);
  }
}
