/*
 * Tries the device services one by one from a row of buttons and prints how each call ended. The
 * keys of `actions` are both the labels and the lookup for `run`, which waits for the action and
 * turns its outcome into the result line. Actions that yield pictures end in `show`, directly or
 * by way of `upload`, so the page replaces its pictures with the latest ones and reports their
 * number.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonButton, IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { HostPhotoService } from '../biz/providers/host-photo.service';
import { LocationAccess } from '../consumer/services/device/location-access';
import { LocationService } from '../consumer/services/device/location.service';
import { NotificationAccess } from '../consumer/services/device/notification-access';
import { PermissionChecks } from '../consumer/services/device/permission-checks';
import { AWSService } from '../consumer/services/photos/aws.service';
import { PhotoService } from '../consumer/services/photos/photo.service';
import { Photos } from '../consumer/services/photos/photos';
import { UserService } from '../consumer/services/state/user.service';
import { type LanguageCode, Languages } from '../languages/languages';
import { CameraPreview } from '../platform/camera-preview';

const GALLERY = { maximumImagesCount: 3, width: 512, height: 512 };
/**
 * The image data comes as bare base64, and the prefix makes it an address that can be uploaded
 * like the other images. It says JPEG whatever the bytes are.
 */
const dataUrl = (photo: string) => `data:image/jpeg;base64,${photo}`;

/** Shows what the phone gives to the app: position, permissions, photos. In sandbox builds only. */
@Component({
  selector: 'app-try-device-page',
  imports: [IonButton, IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>Device</ion-title></ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <p>Result: {{ result }}</p>
      @for (name of names; track name) {
        <ion-button size="small" (click)="run(name)">{{ name }}</ion-button>
      }
      @for (url of photos; track url) {
        <p><img [src]="url" alt="Uploaded" /></p>
      }
    </ion-content>
  `,
})
export class TryDevicePage implements OnInit {
  language: LanguageCode = 'en';

  protected result = 'none';
  protected photos: string[] = [];

  private readonly languages = inject(Languages);
  private readonly location = inject(LocationAccess);
  private readonly notifications = inject(NotificationAccess);
  private readonly permissions = inject(PermissionChecks);
  private readonly picker = inject(Photos);
  private readonly srvLocation = inject(LocationService);
  private readonly srvUser = inject(UserService);
  private readonly srvPhoto = inject(PhotoService);
  private readonly srvHostPhoto = inject(HostPhotoService);
  private readonly srvAWS = inject(AWSService);
  private readonly cameraPreview = inject(CameraPreview);

  /**
   * Each entry is a function, so nothing is asked of the phone until its button is pressed. An
   * entry may return a plain value or a promise, as `run` awaits both. To add a trial, add an
   * entry; its button follows by itself.
   */
  private readonly actions: Record<string, () => unknown> = {
    Position: () => this.locate(),
    'New position': () => this.locate(true),
    'Ask for position': () => this.location.askLocationPermission(true),
    'Ask for notifications': () => this.notifications.openNotificationSetting(),
    'Settings of the app': () => this.permissions.openCameraSetting(),
    Permissions: () => this.srvUser.get().permissions,
    'Profile photo': async () => {
      // Without a chosen file the `&&` skips the upload, and the pictures on the page stay as they
      // are.
      const file = await this.srvPhoto.openPhotActionSheet();
      return file && this.upload([file.nativeUrl]);
    },
    'Picture of the web': async () => {
      const path = await this.srvPhoto.download('assets/pictures/tacos.webp');
      // Only the last part of the path is passed on: 'a/b/tacos.webp' becomes 'tacos.webp'. If the
      // download gives no path, nothing is uploaded and the next line empties the page and reports
      // 0.
      const photo = path && (await this.srvPhoto.uploadImage(path.split('/').at(-1)!));
      return this.show(photo ? [photo.serverUrl] : []);
    },
    'Kitchen photos': async () => {
      const photos = await this.picker.photoSelectionForKitchen(GALLERY);
      return this.upload(photos.map(dataUrl));
    },
    'Cover photo': async () => {
      const photo = await this.srvHostPhoto.openPhotActionSheet({ width: 1024, height: 576 });
      return this.show(photo ? [photo.serverUrl] : []);
    },
    'Dish photos': async () => {
      // These photos arrive through a callback and not as the returned value. `String` makes each
      // link a text, as `show` demands, so an undefined one appears as 'undefined' and still
      // counts.
      const localImagesPath = (links: (string | undefined)[]) => this.show(links.map(String));
      await this.srvHostPhoto.openPhotActionSheet(
        { isLoadMultiplePic: true, currentImageNumber: 3 },
        { localImagesPath },
      );
      // Reads the number from the field, because the callback has no way to return it to this
      // action.
      return this.photos.length;
    },
    'Front camera': () => this.shoot('front'),
    'Rear camera': () => this.shoot('rear'),
  };
  /**
   * Must stand below `actions`, since fields are set in the order they are written. The buttons
   * keep the order of the entries.
   */
  protected readonly names = Object.keys(this.actions);

  async ngOnInit() {
    await this.languages.use(this.language);
  }

  /**
   * Shows 'waiting' until the action settles. Buttons are not locked meanwhile, so with two
   * actions under way the one that ends last decides the text.
   */
  protected async run(name: string): Promise<void> {
    this.result = 'waiting';
    try {
      // The call is inside the `try`, so an error thrown at once is caught like a rejected
      // promise. JSON.stringify gives undefined for undefined, and the `??` turns that into an
      // empty text instead of the word.
      this.result = `resolved ${JSON.stringify(await this.actions[name]()) ?? ''}`;
    } catch (reason) {
      this.result = `rejected ${reason}`;
    }
  }

  /**
   * Returns just the two numbers, so the result reads like 'resolved [45.5,-122.6]'. `fresh` is
   * passed on as it is and is what sets 'New position' apart from 'Position'.
   */
  private async locate(fresh = false) {
    const { latitude, longitude } = (await this.srvLocation.getCurrentLocation({}, fresh)).coords;
    return [latitude, longitude];
  }

  private async shoot(side: 'front' | 'rear') {
    // The picture can be taken only once this has resolved, so the wait must stay in front of
    // `takePicture`.
    await this.picker.cameraPopover(side);
    const photo = await this.cameraPreview.takePicture({ width: 800, height: 800, quality: 100 });
    // Stopped before the upload, so that the camera does not go on running while the network is
    // busy.
    this.cameraPreview.stop();
    return this.upload([dataUrl(photo)]);
  }

  private async upload(images: string[]) {
    return this.show(await this.srvAWS.uploadMultipleImageFiles(images));
  }

  /**
   * Replaces the pictures and does not add to them; an empty list clears the page. The returned
   * number is what the result line prints.
   */
  private show(photos: string[]): number {
    this.photos = photos;
    return photos.length;
  }
}
