import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { base64Of, photoFrom } from './base64';
import { Profile } from './profile';

/** Photos in the app's private data directory, by name. In a browser that is a database. */
@Injectable({ providedIn: 'root' })
export class Files {
  private readonly onDevice = inject(Profile).kind === 'device';

  async write(name: string, photo: Blob): Promise<void> {
    const { Filesystem, Directory } = await import('@capacitor/filesystem');
    // As text, since the databases of Safari's private tabs take no blobs.
    await Filesystem.writeFile({ path: name, directory: Directory.Data, data: await base64Of(photo) });
  }

  /** Rejects if there is no such file. */
  async read(name: string): Promise<Blob> {
    const { Filesystem, Directory } = await import('@capacitor/filesystem');
    const { data } = await Filesystem.readFile({ path: name, directory: Directory.Data });
    return typeof data === 'string' ? photoFrom(data) : data;
  }

  /** Deletes all photos. The phone keeps files of its own beside them. */
  async clear(): Promise<void> {
    const { Filesystem, Directory } = await import('@capacitor/filesystem');
    const directory = Directory.Data;
    const { files } = await Filesystem.readdir({ path: '', directory });
    const photos = files.filter(({ name }) => /\.jpe?g$/.test(name));
    await Promise.all(photos.map(({ name }) => Filesystem.deleteFile({ path: name, directory })));
  }

  /** The full path; that of the directory for an empty name. */
  async path(name: string): Promise<string> {
    const { Filesystem, Directory } = await import('@capacitor/filesystem');
    return (await Filesystem.getUri({ path: name, directory: Directory.Data })).uri;
  }

  /** An address under which the page can show the photo. */
  async link(name: string): Promise<string> {
    if (this.onDevice) return Capacitor.convertFileSrc(await this.path(name));
    return URL.createObjectURL(await this.read(name));
  }
}
