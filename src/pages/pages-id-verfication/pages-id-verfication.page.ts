/*
 * Lets the user pick an identity document, gets the camera going and hands the choice and the
 * completion callback on to the page that takes the photos. Both the permission check and the
 * camera start are awaited, and the user may leave during either. One flag, shared with the view
 * hooks, therefore tells a late answer to go no further.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { PermissionChecks } from '../../consumer/services/device/permission-checks';
import { AlertService, isYes } from '../../consumer/services/dialogs/alert.service';
import { Photos } from '../../consumer/services/photos/photos';
import { closePage } from '../../navigation/close-page';
import { NavStack } from '../../navigation/nav-stack';
import { fetchWhenIdle } from '../../navigation/pages';
import { CameraPreview } from '../../platform/camera-preview';
import type { IdDocument } from '../take-selfie/id-shots';

/** Asks by which document the user proves who they are, for kitchens that want to know. */
@Component({
  selector: 'page-pages-id-verfication',
  imports: [IonContent, PageHead, TranslatePipe],
  templateUrl: './pages-id-verfication.page.html',
  styles: `
    .panel {
      margin-block-start: var(--space-6);
    }
  `,
})
export class PagesIdVerficationPage implements OnInit {
  /** Called with "OK" once the photos are on their way to be looked at. */
  onCompletion?: (status: string) => void;

  protected readonly options: { type: IdDocument; name: string }[] = [
    { type: 'IDCard', name: 'VERIFY_BY_ID_CARD' },
    { type: 'Passport', name: 'VERIFY_BY_PASSPORT' },
  ];
  protected selectedType: IdDocument = 'IDCard';
  protected isCameraStarting = false;
  /** A camera that starts late opens nothing any more. */
  private isLeaving = false;

  protected readonly close = closePage();
  private readonly checks = inject(PermissionChecks);
  private readonly photos = inject(Photos);
  private readonly preview = inject(CameraPreview);
  private readonly srvAlert = inject(AlertService);
  private readonly stack = inject(NavStack);

  ngOnInit(): void {
    fetchWhenIdle('TakeSelfiePage', 'ReviewIdPicturesPage');
  }

  ionViewWillEnter(): void {
    // Coming back starts afresh: with the flag still set, a tap would end right after the
    // permission check.
    this.isLeaving = false;
    this.isCameraStarting = false;
  }

  ionViewWillLeave(): void {
    // The preview is stopped only when the page is left some other way than by its own push. That
    // push sets the flag beforehand, so the camera is not stopped under the page that comes next.
    if (!this.isLeaving) this.preview.stop();
    this.isLeaving = true;
  }

  /** Can be tapped again while the camera starts: one that cannot start never says so. */
  protected async getIDCardAndSelfie(): Promise<void> {
    const status = await this.checks.getCameraAuthorizationStatus().catch(() => undefined);
    // A check that failed counts as no answer: nothing opens, and another tap asks again.
    if (!status || this.isLeaving) return;
    this.isCameraStarting = status !== 'denied';
    if (status === 'denied') return this.offerSettings();
    await this.photos.cameraPopover('rear');
    if (this.isLeaving) return;
    // Has to come before the push, whose leave hook would otherwise stop the camera that has just
    // started.
    this.isLeaving = true;
    const { selectedType, onCompletion } = this;
    await this.stack.push('TakeSelfiePage', { selectedType, onCompletion });
    await this.stack.removeBeneath('PagesIdVerficationPage');
  }

  private async offerSettings(): Promise<void> {
    if (await isYes(this.srvAlert.confirmAlert('CAMERA_PERMISSION_DENIED'))) this.checks.openCameraSetting();
  }
}
