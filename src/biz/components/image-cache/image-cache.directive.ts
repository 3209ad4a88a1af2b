import { Directive, ElementRef, effect, inject, input } from '@angular/core';
import { log } from '../../../base/log';
import { StorageService } from '../../../consumer/services/state/storage.service';
import { dataUrlOf } from '../../../platform/base64';
import { toJpeg } from '../../../platform/jpeg';

const PLACEHOLDER = 'assets/pictures/logo-mark.svg';

/** Uncalled: shows a picture on an image, or behind the content of any other element. */
@Directive({ selector: '[imageCache]', exportAs: 'imageCache' })
export class ImageCacheDirective {
  readonly cache = input<string | null>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly srvStorage = inject(StorageService);

  constructor() {
    effect(() => this.setImage(this.cache() || PLACEHOLDER));
  }

  /** Uncalled: keeps a copy of a picture on the device, under its encoded address, and shows it. */
  async keepCopy(address: string): Promise<void> {
    try {
      const picture = await fetch(address, { credentials: 'omit' });
      const copy = await dataUrlOf(await toJpeg(await picture.blob(), { quality: 100 }));
      this.setImage(await this.srvStorage.setItem(encodeURIComponent(address), copy));
    } catch (error) {
      log.i('No copy of the picture', error);
    }
  }

  private setImage(address: string): void {
    if (this.element instanceof HTMLImageElement) this.element.src = address;
    else this.element.style.backgroundImage = `url(${JSON.stringify(address)})`;
  }
}
