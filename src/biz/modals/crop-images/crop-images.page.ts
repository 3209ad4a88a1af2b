import { Component, DestroyRef, type OnInit, inject, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { ImageCropperComponent, type LoadedImage } from 'ngx-image-cropper';
import { BusyDirective } from '../../../consumer/components/busy/busy.directive';
import { PageHead } from '../../../consumer/components/page-head/page-head.component';
import { PhotoDirective } from '../../../consumer/components/photo/photo.directive';
import { SpinnerButtonComponent } from '../../../consumer/components/spinner-button/spinner-button.component';
import type { IPickedPhoto } from '../../../consumer/interfaces/offer';
import { SystemSettings } from '../../../consumer/services/device/system-settings';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { Photos } from '../../../consumer/services/photos/photos';
import { closePage } from '../../../navigation/close-page';
import { NavStack } from '../../../navigation/nav-stack';
import { base64Of } from '../../../platform/base64';
import { Camera } from '../../../platform/camera';
import { PickedPhotos } from './picked-photos';
import { SIDE, squareOf } from './square';

/** A menu with this many takes no more, whatever the gallery may bring in. */
const MOST = 4;

/** Uncalled: gathers photos for a menu and cuts each to a square. */
@Component({
  selector: 'page-crop-images',
  imports: [
    BusyDirective,
    ImageCropperComponent,
    IonIcon,
    PageHead,
    PhotoDirective,
    SpinnerButtonComponent,
    TranslatePipe,
  ],
  providers: [PickedPhotos],
  templateUrl: './crop-images.page.html',
  styleUrl: './crop-images.page.scss',
})
export class CropImagesPage implements OnInit {
  /** To start with: Base64 data of JPEGs, or addresses on the mobile web. */
  photos: string[] = [];
  /** Hands the photos to `paramsCallback`; else they go to a new menu. */
  isEditing = false;
  /** How many the gallery may bring in. */
  maxSelect = MOST;
  /** For openers to say. The page closes in the same way. */
  openedAs = 'page';
  /** How many photos the menu has already. */
  existingPhotosCount = 0;
  paramsCallback?: (photos: IPickedPhoto[]) => void;

  protected readonly side = SIDE;
  protected readonly picked = inject(PickedPhotos);
  /** Of its width to its height. */
  protected ratio = 1;
  protected isCropping = false;
  protected isInSettings = false;

  protected readonly close = closePage();
  private readonly cropper = viewChild(ImageCropperComponent);
  private readonly srvPhotos = inject(Photos);
  private readonly camera = inject(Camera);
  private readonly srvToast = inject(ToastService);
  private readonly settings = inject(SystemSettings);
  private readonly stack = inject(NavStack);
  private readonly lifetime = inject(DestroyRef);

  ngOnInit(): void {
    this.picked.preparePhotosAndLoad(this.photos);
  }

  protected get selectCount(): number {
    return this.picked.selection.length + this.existingPhotosCount;
  }

  protected get isFull(): boolean {
    return this.selectCount >= MOST;
  }

  /** Whether the photo in the crop area waits for its cut. */
  protected get isCroppable(): boolean {
    return this.picked.selection.length > 0 && !this.picked.selectedImage?.isCropped;
  }

  protected measure({ original: { size } }: LoadedImage): void {
    this.ratio = size.width / size.height;
  }

  protected cropSelectedImg(): void {
    const square = this.cropper()?.crop('base64')?.base64;
    const { selectedImage } = this.picked;
    if (square && selectedImage) markAsCropped(selectedImage, square);
  }

  protected async openPhotoAlbum(): Promise<void> {
    const free = (this.maxSelect || MOST) - this.selectCount;
    if (free <= 0) return;
    this.picked.preparePhotosAndLoad(await this.srvPhotos.openPhotoGallery({ maximumImagesCount: free }));
  }

  protected async takePicture(): Promise<void> {
    const photo = await this.camera.takePhoto({ quality: 50 }).catch(() => undefined);
    if (photo) this.picked.putFirst(await base64Of(photo));
  }

  /** Looks again when the host comes back from the phone's settings. */
  protected async allowAccess(): Promise<void> {
    this.isInSettings = true;
    await this.settings.visit();
    this.isInSettings = false;
    await this.picked.getLibrary();
  }

  protected async moveNext(): Promise<void> {
    this.isCropping = true;
    // The host may have moved the frame.
    if (this.isCroppable) this.cropSelectedImg();
    const { selection } = this.picked;
    try {
      if ((await this.cropOthers(selection)) && !this.lifetime.destroyed) await this.moveToAddMenu(selection);
    } finally {
      this.isCropping = false;
    }
  }

  /** False if a photo doesn't load: it is shown then. */
  private async cropOthers(photos: IPickedPhoto[]): Promise<boolean> {
    for (const photo of photos) {
      if (photo.isCropped) continue;
      const square = await squareOf(photo.thumbnailURL).catch(() => undefined);
      if (!square) {
        this.picked.selectImage(photo);
        this.srvToast.say('ERROR_SELECTING_IMAGE');
        return false;
      }
      markAsCropped(photo, square);
    }
    return true;
  }

  private async moveToAddMenu(croppedImages: IPickedPhoto[]): Promise<void> {
    if (this.isEditing) {
      this.paramsCallback?.(croppedImages);
      await this.close();
      return;
    }
    await this.stack.push('AddOffer', { croppedImages, isFromOfferList: true });
    await this.stack.removeBeneath('CropImagesPage');
  }
}

function markAsCropped(photo: IPickedPhoto, square: string): void {
  Object.assign(photo, { base64URL: square, thumbnailURL: square, isCropped: true });
}
