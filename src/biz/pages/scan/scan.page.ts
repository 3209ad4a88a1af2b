/*
 * Runs the camera while the page is in front, reads a QR code and checks in the guest whose order
 * it names. The path goes from enter through the permission and the start of the scanner to
 * resumeScanning, which reads one code at a time and repeats as long as checkIn reports a problem.
 * Two pieces of state guard it: visit is open while the page is in front, and isBusy keeps a
 * return to the app from starting the scanner during a question or a check. A success opens the
 * order's page and closes this one.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { Subscription } from 'rxjs';
import { EReservationStatus } from '../../../consumer/interfaces/enums';
import { answerTo } from '../../../consumer/services/backend/backend-client';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { Kitchens } from '../../../consumer/services/kitchens/kitchens';
import { HostOrderActions } from '../../../consumer/services/orders/host-order-actions';
import { HostOrders } from '../../../consumer/services/orders/host-orders';
import { extractCustomerReservationQRString } from '../../../consumer/services/orders/reservation-qr';
import { Tabs } from '../../../consumer/services/state/tabs';
import { closePage } from '../../../navigation/close-page';
import { LoadingService } from '../../../navigation/loading.service';
import { NavStack } from '../../../navigation/nav-stack';
import { fetchWhenIdle } from '../../../navigation/pages';
import { AppState } from '../../../platform/app-state';
import { CodeScanner } from '../../../platform/code-scanner';
import { Permissions } from '../../../platform/permissions';
import { Profile } from '../../../platform/profile';
import { settings } from '../../../settings/settings';

const UNREADABLE = 'SCAN_UNREADABLE_ERROR';
const OF_OTHER_KITCHEN = 'SCAN_OTHER_KITCHEN_ERROR';
const NOT_FOUND = 'SCAN_ORDER_ERROR';

/**
 * Follows the return type of the parser, so checkIn accepts whatever it extracts.
 */
type Reservation = ReturnType<typeof extractCustomerReservationQRString>;

/** Checks a guest in by the QR code of the order. */
@Component({
  selector: 'page-scan',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './scan.page.html',
  styleUrl: './scan.page.scss',
  host: { class: 'camera-page dark-top' },
})
export class ScanPage implements OnInit {
  /** Looks for a code. */
  protected scanning = false;
  /**
   * The state of the light as the page knows it; each start of the scanner sets it back to off.
   */
  protected flash = false;

  /** A code is being checked, or a question is open. */
  private isBusy = false;
  /** Closed while the page is not in front. */
  private visit = Subscription.EMPTY;

  protected readonly close = closePage();
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly tabs = inject(Tabs);
  private readonly appState = inject(AppState);
  private readonly permissions = inject(Permissions);
  private readonly scanner = inject(CodeScanner);
  private readonly isMobileWeb = inject(Profile).isMobileWeb;
  private readonly srvAlert = inject(AlertService);
  private readonly loader = inject(LoadingService);
  private readonly kitchens = inject(Kitchens);
  private readonly orders = inject(HostOrders);
  private readonly actions = inject(HostOrderActions);
  private readonly stack = inject(NavStack);

  ngOnInit(): void {
    this.ga.trackView('ScanPage');
    // A successful check-in opens this page next, so its code is fetched ahead.
    fetchWhenIdle('DeliverableOrderDetailPage');
  }

  ionViewDidEnter(): void {
    // Made anew on every visit, as a closed subscription cannot be opened again. The steps that
    // wait look at it to learn whether the page was left meanwhile.
    this.visit = this.appState.resume.subscribe(() => this.enter());
    this.enter();
    // The scanner is not started on the mobile web; the sample reservation from the settings takes
    // the place of a scanned code.
    if (this.isMobileWeb) void this.checkIn(settings.sampleReservation);
  }

  ionViewWillLeave(): void {
    // The first leave has already tidied up. Doing it again would bring back the tabs while the
    // order's page is in front.
    if (this.visit.closed) return; // removed from beneath the order's page
    this.visit.unsubscribe();
    this.scanning = false;
    this.scanner.stop();
    this.tabs.showTabs();
  }

  protected toggleFlash(): void {
    this.flash = !this.flash;
    this.scanner.setLight(this.flash);
  }

  /** The app may come back without its camera, or from the settings that allow it. */
  private enter(): void {
    this.tabs.hideTabs();
    // A question or a running check may outlast a trip out of the app. The scanner is then left to
    // the step that is under way.
    if (!this.isMobileWeb && !this.isBusy) void this.startScanner();
  }

  private async startScanner(): Promise<void> {
    // A request that fails becomes undefined and ends quietly below, unlike a refusal, which leads
    // to the question about the settings.
    const answer = await this.alone(this.permissions.request('camera').catch(() => undefined));
    // The host may have left while the permission was being asked for; the camera must not start
    // behind another page.
    if (this.visit.closed || !answer) return;
    if (answer !== 'authorized') return this.navigateToSettings();
    this.flash = false;
    try {
      await this.scanner.start();
    } catch {
      // The page stays open without scanning. The next return to the app goes through enter and
      // tries again.
      return;
    }
    await this.resumeScanning();
  }

  private async navigateToSettings(): Promise<void> {
    const question = this.srvAlert.confirmAlert('CAMERA_PERMISSION_OFF_SCANNER_ERROR_TEXT');
    // After a yes the page stays open, and coming back from the settings runs enter, which asks
    // for the permission anew. After a no there is nothing to do here, so the page closes.
    if (await this.alone(isYes(question))) this.permissions.openSettings().catch(() => undefined);
    else void this.close();
  }

  private async resumeScanning(): Promise<void> {
    // Checked on every round, since the page may have been left during the check of the last code.
    if (this.visit.closed) return;
    this.scanning = true;
    const text = await this.scanner.read();
    this.scanning = false;
    // Reading ended without a code, so the page closes instead of looking for another.
    if (!text) return void this.close();
    // True means that a problem was told and the next code is awaited; false means that the guest
    // is checked in. The check counts as busy until the host has dismissed the message.
    if (await this.alone(this.checkIn(extractCustomerReservationQRString(text)))) await this.resumeScanning();
  }

  /** Whether the host is to scan again. */
  private async checkIn(reservation: Reservation): Promise<boolean> {
    // Hides the loader on every way out, rejections included, and before the message about a
    // problem opens.
    const problem = await this.kitchenReservationCheckIn(reservation).finally(() => this.loader.hideLoading());
    if (problem) await this.srvAlert.tell(problem);
    return !!problem;
  }

  /** What keeps the guest from being checked in, as a text for the host. */
  private async kitchenReservationCheckIn({ orderId, businessKey }: Reservation): Promise<string | undefined> {
    // What can be told from the code itself comes first, so an unreadable code or one of another
    // kitchen costs no request and shows no loader.
    if (!orderId || !businessKey) return UNREADABLE;
    if (!this.kitchens.isKeyBelongsToMyKitchen(businessKey)) return OF_OTHER_KITCHEN;
    this.loader.showLoading();
    const details = await answerTo(this.orders.getKitchenOrderDetails(orderId));
    // No reply, a refusal and a reply without an item all look the same to the host.
    if (details?.status !== 'ok' || !details.data.item) return NOT_FOUND;
    const { order } = details.data.item.order;
    // The scan before may have done it, though its answer was lost.
    const isDone = this.actions.takeAnswer(order) && order.status === EReservationStatus.ARRIVED;
    // An accepted order goes on to the check-in. One that has arrived passes only if takeAnswer
    // says that the answer to an earlier scan was outstanding, and then skips the request. Any
    // other order counts as scanned before.
    if (!isDone && order.status !== EReservationStatus.ACCEPTED) return 'ALREADY_SCANNED_ORDER_TEXT';
    if (!isDone && !(await this.actions.checkIn(order))) return 'GENERIC_API_ERROR';
    try {
      // The order's page goes on top before this one is closed, so the host does not see what lies
      // beneath. This page is closed even if the other fails to open.
      await this.stack.push('DeliverableOrderDetailPage', { details });
    } finally {
      await this.close();
    }
    return undefined;
  }

  /** Meanwhile the app may come back without starting the scanner anew. */
  private async alone<T>(step: Promise<T>): Promise<T> {
    this.isBusy = true;
    try {
      return await step;
    } finally {
      // Reset after a failure too; otherwise the scanner would not start again when the app comes
      // back.
      this.isBusy = false;
    }
  }
}
