/** The server's permission to upload photos straight to the object store. */
export interface IUploadPolicy {
  Bucket: string;
  Key: string;
  Base64Policy: string;
  Signature: string;
  /** Where uploaded photos are read from, without a trailing slash. */
  CdnUrl: string;
  VideoBucket: string;
  VideoBucketBase64Policy: string;
  VideoBucketSignature: string;
}
