/*
 * Leads a host through name, hours, price and a last step, then saves a new dish or the changes to
 * a stored one. The answers gather in offerData, whose hours are a DishHours object, and
 * continue() checks the current step before it moves on by one. When a stored dish was handed in,
 * createEditData() first loads its latest state and notes how it was shown. Saving reads the
 * stored dish once more and merges the answers into it, with the notes in before to compare
 * against. Leaving goes through stepBack(), which refuses while a save is running.
 */
import { Component, DestroyRef, type ElementRef, type OnInit, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { supplant } from '../../base/texts';
import { BusinessService } from '../../biz/providers/business.service';
import { RecokgnizationProvider } from '../../biz/providers/recokgnization';
import { BusyDirective } from '../../consumer/components/busy/busy.directive';
import { DeterminateProgressBarComponent } from '../../consumer/components/determinate-progress-bar/determinate-progress-bar.component';
import { PhotoDirective } from '../../consumer/components/photo/photo.directive';
import { refuseField } from '../../consumer/components/refuse-field';
import { TextFieldComponent } from '../../consumer/components/text-field/text-field.component';
import type { IHostOffer, IMenuUpdate } from '../../consumer/interfaces/offer';
import { TimePipe } from '../../consumer/pipes/time.pipe';
import { Constants } from '../../consumer/services/backend/constants';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { keyboardMode } from '../../consumer/services/device/keyboard-mode';
import { AlertService, isYes } from '../../consumer/services/dialogs/alert.service';
import { HourWheel } from '../../consumer/services/dialogs/hour-wheel';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { HostMenus } from '../../consumer/services/menus/host-menus';
import { dropExcess, faultInPrice, limitOf } from '../../consumer/services/menus/menu-price';
import { type IMenuRequests, MenuSaving } from '../../consumer/services/menus/menu-saving';
import { MenuPhotos } from '../../consumer/services/photos/menu-photos';
import { closePage } from '../../navigation/close-page';
import { LoadingService } from '../../navigation/loading.service';
import { Modals } from '../../navigation/modals';
import { onBackKey } from '../../navigation/on-back-key';
import { focusSteps } from '../../navigation/page-focus';
import type { PageAnswer } from '../../navigation/pages';
import { DishHours } from './dish-hours';
import { type IDish, type ShownDish, changedDish, dishOf, newDish, shownOf, withChanges } from './dish-record';

/**
 * The two schedule fields belong together: "off" is the one row that does not repeat.
 */
const AVAILABILITY = [
  { text: 'EVERYDAY', repeatSchedule: 'daily', isRepeatable: true },
  { text: 'AVAILABLE_FOR_TODAY_ONLY', repeatSchedule: 'off', isRepeatable: false },
  { text: 'WEEKENDS_ONLY', repeatSchedule: 'weekend', isRepeatable: true },
  { text: 'WEEKDAYS_ONLY', repeatSchedule: 'weekday', isRepeatable: true },
] as const;

/**
 * Counted from 0, so the wizard has four steps.
 */
const LAST_STEP = 3;
const SLIDE_MS = 320;

/** Where a host makes a dish or changes one, in four steps. Hands back the new dish. */
@Component({
  selector: 'page-create-dish',
  imports: [
    BusyDirective,
    DeterminateProgressBarComponent,
    IonContent,
    IonIcon,
    PhotoDirective,
    TextFieldComponent,
    TimePipe,
    TranslatePipe,
  ],
  providers: [MenuPhotos, MenuSaving],
  templateUrl: './create-dish.page.html',
  styleUrl: './create-dish.page.scss',
})
export class CreateDishPage implements OnInit {
  /**
   * Set by the opener, like the two fields after it. It only keeps the price field from taking the
   * focus here; whether a save adds or updates depends on editOfferDate.
   */
  isEditing = false;
  /** The stored dish, as the host's lists have it. */
  editOfferDate?: IHostOffer;
  /** For the other editor, which may offer to share a new dish. */
  skipSharing?: boolean;

  protected step = 0;
  protected isGoingBack = false;
  protected isSliding = false;
  protected isLoading = false;
  protected readonly answers = ['YES', 'NO'] as const;
  protected readonly repeateableFor = AVAILABILITY;
  protected readonly dishPhotos = inject(MenuPhotos);
  protected readonly saving = inject(MenuSaving);

  private readonly content = viewChild.required(IonContent);
  private readonly priceField = viewChild<ElementRef<HTMLInputElement>>('priceField');
  private readonly close = closePage<PageAnswer<'CreateDishPage'>>();
  private readonly refuse = refuseField();
  private readonly srvBusiness = inject(BusinessService);
  private readonly recokgnization = inject(RecokgnizationProvider);
  private readonly hostMenus = inject(HostMenus);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly wheel = inject(HourWheel);
  private readonly modals = inject(Modals);
  private readonly translate = inject(TranslateService);
  private readonly ga = inject(GoogleAnalyticsService);
  private readonly lifetime = inject(DestroyRef);

  /** The active kitchen itself: what its settings page saves counts here at once. */
  protected readonly business = this.srvBusiness.get();
  protected readonly selectedCurrency =
    Constants.allCurrenciesObj[(this.business.businessCurrency ?? '').toLowerCase()];
  protected readonly priceLimit = limitOf(this.selectedCurrency?.minValue);
  /**
   * What a new dish starts with. The pickup answer follows the kitchen's own setting;
   * createEditData() replaces the whole object for a stored dish.
   */
  protected offerData: IDish = {
    title: '',
    price: '',
    isRepeatable: true,
    repeatSchedule: 'daily',
    cancelRepeatAfterDays: 30,
    hours: new DishHours(this.business.pickupActive),
  };
  /** How a stored dish was shown at first, and what updates said that may have arrived. */
  private readonly before: ShownDish[] = [];
  private readonly requests: IMenuRequests = {
    add: (menu) => this.hostMenus.addDish(menu),
    update: (menu) => this.hostMenus.updateDish(menu),
  };
  private readonly categories = (this.business.categories ?? []).map(({ id }) => id);

  constructor() {
    keyboardMode('body', { bar: false });
    // The back key takes the same way as the back button, except that back() also closes the page
    // when stepBack() returns false.
    onBackKey(() => this.stepBack());
    focusSteps(() => this.step);
  }

  ngOnInit(): void {
    this.ga.trackView('CreateDishPage');
    // Not possible in the constructor, where editOfferDate is not set yet.
    if (this.editOfferDate) void this.createEditData(this.editOfferDate);
  }

  protected get hours(): DishHours {
    return this.offerData.hours;
  }

  protected get progress(): number {
    // A quarter on the first step (1 / 4), full on the last (4 / 4).
    return (this.step + 1) / (LAST_STEP + 1);
  }

  protected get shownSchedule(): string {
    const { repeatSchedule } = this.offerData;
    // A stored schedule that has no row in the table is shown as "daily". offerData keeps the
    // stored one until the host picks a row.
    return AVAILABILITY.some((row) => row.repeatSchedule === repeatSchedule) ? repeatSchedule : 'daily';
  }

  protected back(): void {
    if (!this.stepBack()) void this.close();
  }

  protected continue(): void {
    if (this.step === 0) this.leaveName();
    else if (this.step === 1) this.leaveHours();
    else if (this.step === 2) this.leavePrice();
    else this.saveOffer();
  }

  protected pickupSegementChange(answer: 'YES' | 'NO'): void {
    this.hours.pickupSegment = answer;
    if (answer === 'NO' || this.business.pickupActive) return;
    // The kitchen has no pickup, so the answer returns to "NO" after 400 ms, whatever the host
    // replies to the question. Left at "YES", it would let findFault() accept a pickup that the
    // kitchen does not offer.
    setTimeout(() => (this.hours.pickupSegment = 'NO'), 400);
    void this.offerKitchenSettings('PLEASE_EBABLE_PICKUP');
  }

  protected deliverySegementChange(answer: 'YES' | 'NO'): void {
    this.hours.deliverySegment = answer;
    if (answer === 'NO' || this.business.deliveryActive) return;
    // As with the pickup: "YES" cannot stay while the kitchen does not deliver.
    setTimeout(() => (this.hours.deliverySegment = 'NO'), 400);
    void this.offerKitchenSettings('PLEASE_EBABLE_DELIVERY');
  }

  protected async setPickUpHours(time: 'start-time' | 'end-time'): Promise<void> {
    const { hours } = this;
    if (time === 'start-time') {
      const start = await this.wheel.choose('PICKUP_TIME', Constants.hours, hours.pickupStartRow);
      if (start) hours.setPickupStart(start);
    } else {
      const end = await this.wheel.choose('PICKUP_TIME', hours.endHours, hours.pickupEndRow);
      // No end means that the wheel gave no choice. A refused end leaves the old one in place.
      if (end && !hours.setPickupEnd(end)) this.srvToast.say('END_TIME_MUST_BE_AFTER_START_TIME');
    }
  }

  /** Of the delivery. */
  protected async setTime(time: 'start-time' | 'end-time'): Promise<void> {
    const { hours } = this;
    if (time === 'start-time') {
      const start = await this.wheel.choose('DELIVER_AT', Constants.hours, hours.startTime);
      if (start) hours.setDeliveryStart(start);
    } else {
      // Before the wheel opens, so that it starts on an end that is possible. With a start at 22
      // there is no second row after it in the common table, and the end becomes the last row, 23.
      hours.settleDeliveryEnd();
      const end = await this.wheel.choose('DELIVER_AT', hours.endHours, hours.endTime);
      if (end && !hours.setDeliveryEnd(end)) this.srvToast.say('END_TIME_MUST_BE_AFTER_START_TIME');
    }
  }

  protected keyupPrice(field: HTMLInputElement): void {
    this.offerData.price = dropExcess(field);
  }

  protected selectRepost({ repeatSchedule, isRepeatable }: (typeof AVAILABILITY)[number]): void {
    // Writes both fields at once, so they cannot disagree.
    Object.assign(this.offerData, { repeatSchedule, isRepeatable });
  }

  private async createEditData(stored: IHostOffer): Promise<void> {
    this.isLoading = true;
    this.srvLoader.showLoading();
    // Both load at the same time, and the loading sign stays until the slower one is done.
    const [latest] = await Promise.all([this.hostMenus.latest(stored), this.dishPhotos.load(stored.id)]);
    this.srvLoader.hideLoading();
    this.isLoading = false;
    this.editOfferDate = latest;
    this.offerData = dishOf(latest);
    // Noted before the host can change anything; a later save needs this first state to tell the
    // host's changes from what was already there.
    this.before.push(shownOf(this.offerData));
  }

  /** Whether there was a step to go back to; while the dish is being saved, the page stays. */
  private stepBack(): boolean {
    // True counts as handled, so back() does not close the page in the middle of a save.
    if (this.saving.isSaving) return true;
    if (this.step === 0) return false;
    this.goTo(this.step - 1);
    return true;
  }

  private goTo(step: number): void {
    // Has to be worked out before step is overwritten.
    this.isGoingBack = step < this.step;
    this.step = step;
    this.isSliding = true;
    setTimeout(() => (this.isSliding = false), SLIDE_MS);
    void this.content().scrollToTop();
    // Waits 400 ms, longer than the slide of 320 ms, so the focus does not land while the step is
    // still moving. The field is optional because it may be gone again by then.
    if (step === 2 && !this.isEditing) setTimeout(() => this.priceField()?.nativeElement.focus(), 400);
  }

  private leaveName(): void {
    // A name of nothing but spaces counts as missing.
    if (this.offerData.title.trim()) return this.goTo(1);
    this.refuse('title');
    this.srvToast.say('PLEASE_ENTER_DISH_NAME');
  }

  private leaveHours(): void {
    const fault = this.hours.findFault();
    if (fault) return this.srvToast.say(fault);
    // Turns the chosen times into the lists of hours, but only once they have no fault. A step is
    // reached just from its neighbours, so hours changed after going back pass through here again
    // before they are saved.
    this.hours.listHours();
    this.goTo(2);
  }

  private leavePrice(): void {
    // String() makes trim() work whatever type the price has.
    const fault = faultInPrice(String(this.offerData.price).trim(), this.priceLimit);
    if (!fault) return this.goTo(3);
    this.refuse('price');
    this.sayForLonger(supplant(this.translate.instant(fault), { minValue: this.priceLimit }));
  }

  private async offerKitchenSettings(question: string): Promise<void> {
    const isWanted = await isYes(this.srvAlert.confirmAlert(question));
    // The host may have left the page while the question was open; the settings must not open
    // then.
    if (!isWanted || this.lifetime.destroyed) return;
    // A deep copy, because business is the live kitchen: edits that are given up in the settings
    // would otherwise show here.
    const business = structuredClone(this.business);
    await this.modals.open('ModifyKitchenProfilePage', { isEditingDelivery: true, isEditing: true, business });
  }

  private saveOffer(): void {
    const { editOfferDate: stored, offerData, requests } = this;
    // DishHours gives a stored dish without slots an empty start, and such a dish is not saved
    // before a pickup start is chosen.
    if (!this.hours.slot.dineInStart) {
      this.sayForLonger(this.translate.instant('ADD_TIME_FOR_MENU'));
    } else if (stored) {
      // Hands over a function, not a result, so the stored dish is read when the save asks for its
      // changes. A new dish has nothing to compare with and is built at once.
      void this.saving.updateOffer(stored.id, () => this.changesOf(stored), requests, this.close);
    } else {
      void this.saving.addOffer(newDish(offerData, this.contextOf(offerData)), requests, this.close);
    }
  }

  /** Another phone of the host may have changed the dish, too. */
  private async changesOf(stored: IHostOffer): Promise<IMenuUpdate | undefined> {
    const latest = await this.hostMenus.read(stored);
    if (!latest) return undefined;
    // Merged into the state just read, not into the one the page opened with, which may be
    // outdated by now.
    const dish = withChanges(latest, this.offerData, this.before);
    // After the merge, which must see the earlier states alone. Each further attempt then also
    // knows what this one sent.
    this.before.push(shownOf(this.offerData));
    // The context comes from the merged dish, so that titleSoundX fits the title that is saved.
    return changedDish(latest, dish, this.contextOf(dish));
  }

  private contextOf({ title }: IDish) {
    return {
      kitchen: this.business,
      categories: this.categories,
      locationId: this.srvBusiness.getManager().locationId,
      titleSoundX: this.recokgnization.generateTitleSoundX(title.trim()),
    };
  }

  private sayForLonger(message: string): void {
    this.srvToast.show({ message, duration: 4000, showCloseButton: true });
  }
}
