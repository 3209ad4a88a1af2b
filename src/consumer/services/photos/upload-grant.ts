import type { IUploadPolicy } from '../../interfaces/upload-policy';

/** The store takes nothing more under this grant. It lasts for days, and phones keep the app open for weeks. */
export function hasEnded({ Base64Policy }: IUploadPolicy): boolean {
  try {
    const { expiration } = JSON.parse(atob(Base64Policy)) as { expiration: string };
    return Date.parse(expiration) < Date.now();
  } catch {
    return false;
  }
}
