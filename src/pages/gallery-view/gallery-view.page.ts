import { Component } from '@angular/core';
import { IonContent, IonIcon } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { PhotoDirective } from '../../consumer/components/photo/photo.directive';
import { closePage } from '../../navigation/close-page';

interface Photo {
  mediaUrl?: string | null;
}

/** Photos at full width. For the menu editor it can also take photos out of the editor's own list and ask for more. */
@Component({
  selector: 'page-gallery-view',
  imports: [IonContent, IonIcon, PhotoDirective, TranslatePipe],
  templateUrl: './gallery-view.page.html',
  styleUrl: './gallery-view.page.scss',
})
export class GalleryViewPage {
  photos: Photo[] = [];
  isFromCreatMenu = false;
  photosLimit = 0;
  onAddMore?: () => void;

  protected readonly close = closePage();

  protected removePhoto(index: number): void {
    this.photos.splice(index, 1);
  }

  protected addPhotos(): void {
    this.onAddMore?.();
  }
}
