import { Injectable, inject } from '@angular/core';
import type { IUploadPolicy } from '../interfaces/upload-policy';
import { GullwingApiService } from './gullwing-api.service';

/** Uploads photos straight to the object store. */
@Injectable({ providedIn: 'root' })
export class AWSService {
  /** A credential: in memory only. Without it nothing can be uploaded until the next start. */
  aws?: IUploadPolicy;

  /** The addresses of the images that were uploaded, in their order. An image is a data URL or the name of a file. */
  uploadMultipleImageFiles!: (images: string[]) => Promise<string[]>;
  /** undefined if it fails. */
  uploadSingleImageFile!: (image: string, fileName?: string) => Promise<string | undefined>;

  private readonly srvGW = inject(GullwingApiService);

  /** Once, at the start of the app. */
  init(): void {
    this.srvGW.getAWSDetails().subscribe({
      next: ({ status, data }) => {
        if (status === 'ok' && data) this.aws = data;
      },
      error: () => console.log('No upload grant'),
    });
  }
}
