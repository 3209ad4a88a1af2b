/*
 * Leads the host through the steps with one form object, which the page shares with the helpers
 * for categories, extras and photos. On opening, the form is filled from the user or the given
 * kitchen; for a kitchen, the server's latest state replaces it if the host has touched nothing.
 * The foot button checks the current step and moves on, and on the last step it saves. Only after
 * a save has succeeded does the page close and the upload of photos begin. Two flags, one for the
 * slide and one for the request, hold off taps meanwhile.
 */
import { Component, type ElementRef, type OnInit, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DeterminateProgressBarComponent } from '../../consumer/components/determinate-progress-bar/determinate-progress-bar.component';
import { refuseField } from '../../consumer/components/refuse-field';
import { TextFieldComponent } from '../../consumer/components/text-field/text-field.component';
import type { IBusiness } from '../../consumer/interfaces/business';
import { EKeyboardTypes } from '../../consumer/interfaces/enums';
import { Constants } from '../../consumer/services/backend/constants';
import { CurrencyService } from '../../consumer/services/backend/currency.service';
import { DeviceInfo } from '../../consumer/services/device/device-info';
import { GoogleAnalyticsService } from '../../consumer/services/device/google-analytics.service';
import { GoogleService } from '../../consumer/services/device/google.service';
import { keyboardMode } from '../../consumer/services/device/keyboard-mode';
import { SoftKeyboard } from '../../consumer/services/device/soft-keyboard';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { Prompts } from '../../consumer/services/dialogs/prompts';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { Categories } from '../../consumer/services/menus/categories';
import { Markers } from '../../consumer/services/state/markers';
import { SharedService } from '../../consumer/services/state/shared.service';
import { UserService } from '../../consumer/services/state/user.service';
import { closePage } from '../../navigation/close-page';
import { LoadingService } from '../../navigation/loading.service';
import { Modals } from '../../navigation/modals';
import { onBackKey } from '../../navigation/on-back-key';
import { focusSteps } from '../../navigation/page-focus';
import type { PageAnswer } from '../../navigation/pages';
import { Profile } from '../../platform/profile';
import { settings } from '../../settings/settings';
import { type CategoryChip, KitchenCategories } from './kitchen-categories';
import { KitchenExtras } from './kitchen-extras';
import {
  type KitchenForm,
  currencyAt,
  formOf,
  isCurrencyChanged,
  isUntouched,
  newForm,
  newKitchen,
} from './kitchen-form';
import { KitchenPhotos } from './kitchen-photos';
import { KitchenSaving, SaveFailure } from './kitchen-saving';

const LAST_STEP = 4;
/**
 * The covers are numbered from 1 up to this.
 */
const COVERS = 10;
/**
 * Applies to the plain number, whatever the currency.
 */
const LOWEST_FEE = 0.5;
const ADDRESS = ['address1', 'address2', 'city', 'state', 'zipCode'] as const;

/** Makes a kitchen, which turns a customer into a host, or changes one. Four steps: name, food, place, options. */
@Component({
  selector: 'page-modify-kitchen-profile',
  imports: [DeterminateProgressBarComponent, IonContent, IonIcon, TextFieldComponent, TranslatePipe],
  providers: [KitchenExtras, KitchenPhotos, KitchenSaving],
  templateUrl: './modify-kitchen-profile.page.html',
  styleUrl: './modify-kitchen-profile.page.scss',
})
export class ModifyKitchenProfilePage implements OnInit {
  /** Changes `business`, a copy of the kitchen, in place of making one. */
  isEditing = false;
  /**
   * Decides whether saving updates or makes a kitchen. It is also what the form is compared with,
   * so it has to be the state from which the form was filled.
   */
  business?: IBusiness;
  /** Gets the kitchen as it was saved. */
  callback?: (status: string, kitchen: IBusiness) => void;
  /** Asks for nothing but the options. */
  isEditingDelivery = false;
  /** Begins with the options, for cash on delivery. */
  slideToCOD = false;
  /** House rules are edited nowhere yet: the page closes at once. */
  editRules = false;
  /** Callers pass it; whoever makes a kitchen owns it. */
  isOwner = true;

  protected step = 1;
  /**
   * A small start for the bar. From the first change of step on, it is the step divided by four.
   */
  protected progress = 0.12;
  protected isGoingBack = false;
  protected changingSlide = false;
  /**
   * Gives the page something to show until `ngOnInit` puts the real form in its place.
   */
  protected form = newForm('');
  protected readonly categories = new KitchenCategories();

  /**
   * Goes back to false only after a failure. After a success it stays set while the page closes,
   * so that nothing can be sent twice.
   */
  private isRequesting = false;
  private readonly nameInput = viewChild<ElementRef<HTMLInputElement>>('nameInput');
  private readonly content = viewChild.required(IonContent);
  private readonly dismiss = closePage<PageAnswer<'ModifyKitchenProfilePage'>>();
  private readonly refuse = refuseField();
  private readonly saving = inject(KitchenSaving);
  private readonly extras = inject(KitchenExtras);
  private readonly photos = inject(KitchenPhotos);
  private readonly srvUser = inject(UserService);
  private readonly srvShared = inject(SharedService);
  private readonly srvCategories = inject(Categories);
  private readonly srvCurrencies = inject(CurrencyService);
  private readonly srvGoogle = inject(GoogleService);
  private readonly markers = inject(Markers);
  private readonly deviceInfo = inject(DeviceInfo);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly prompts = inject(Prompts);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly translate = inject(TranslateService);
  private readonly modals = inject(Modals);
  private readonly isIos = inject(Profile).isIos;
  private readonly ga = inject(GoogleAnalyticsService);

  constructor() {
    keyboardMode('body', { bar: false });
    // The back key does the same as the page's own way back: one step at a time, and closing from
    // the first.
    onBackKey(() => {
      this.back();
      return true;
    });
    focusSteps(() => this.step);
  }

  async ngOnInit(): Promise<void> {
    if (this.isEditingDelivery || this.slideToCOD) this.step = LAST_STEP;
    if (this.slideToCOD) this.progress = 0.7;
    // Comes after the line for cash on delivery, so the full bar wins if both are set.
    if (this.isEditingDelivery) this.progress = 1;
    this.extras.lstCurrencies = Constants.allCurrencies;
    const { business } = this;
    if (!business) return this.show(newForm(this.srvUser.get().firstName));
    // Starts before the form is shown, so that neither waits for the other. The failure is caught
    // right here, as it may come before anyone awaits the result; it then counts as having no
    // newer state.
    const reading = this.saving.latest(business).catch(() => undefined);
    await this.show(formOf(business));

    // What another phone has changed is shown, too, unless the host has begun to change something here.
    const latest = await reading;
    // The reading may take a while. If the host has typed or is already saving, replacing the form
    // would throw that input away.
    if (!latest || this.isRequesting || !isUntouched(this.form, business)) return;
    // Has to change along with the form. Otherwise the other phone's changes would look like the
    // host's when saving.
    this.business = latest;
    await this.show(formOf(latest));
  }

  ionViewWillEnter(): void {
    this.ga.trackView('ModifyKitchenProfilePage');
  }

  ionViewDidEnter(): void {
    if (this.editRules) this.close();
    else if (this.isIos) this.focusName();
  }

  async ionViewWillLeave(): Promise<void> {
    await this.keyboard.closeKeyboard();
    this.srvShared.$PageActions.next({ action: 'KEYBOARD_CLOSED', data: null });
  }

  protected get isBlocked(): boolean {
    const { customName, position, pickupActive, deliveryActive } = this.form;
    // The place counts only on the third step, but a kitchen needs pickup or delivery on each. A
    // name of mere spaces passes here and is caught by `isStepValid`.
    return !customName || (this.step === 3 && !position) || (!pickupActive && !deliveryActive);
  }

  protected get fee(): string {
    const { deliveryFee, selectedCurrency } = this.form;
    // A fee of 2.5 with the symbol $ gives "$ 2.5", and without a currency "2.5", as the trim
    // takes off the leading space. A fee of 0 gives an empty text.
    return deliveryFee > 0 ? `${selectedCurrency?.currencySymbol ?? ''} ${deliveryFee}`.trim() : '';
  }

  /** The button in the foot. */
  protected async createKitchen(): Promise<void> {
    // The check of the step comes last because it shows a message, which must not appear for a tap
    // that is ignored anyway.
    if (this.changingSlide || this.isRequesting || !this.isStepValid()) return;
    if (this.step === LAST_STEP) return this.submit();
    // Fixed before the wait for the keyboard: two quick taps on step 1 both lead to step 2. Worked
    // out after the wait, the second would lead to step 3.
    const next = this.step + 1;
    await this.keyboard.closeKeyboard();
    this.goToStep(next);
  }

  protected back(): void {
    if (this.changingSlide || this.isRequesting) return;
    // Whoever came for the options alone has no earlier step to return to. With `slideToCOD` the
    // host can still go back from step 4 to step 3.
    if (this.step === 1 || this.isEditingDelivery) this.close();
    else this.goToStep(this.step - 1);
  }

  protected selectCat(chip: CategoryChip): void {
    this.categories.selectCat(chip);
  }

  protected async selectCats(): Promise<void> {
    const chosen = await this.modals.open('CategoriesSelectionPage', {
      preSelect: this.form.kitchenCats.map(({ id }) => id).join(),
      closeOnClear: false,
      actionBtnText: 'SELECT',
    });
    // Without an answer the earlier choice stays.
    if (chosen) this.categories.replace(chosen);
  }

  protected async selectLocation(): Promise<void> {
    const place = await this.modals.open('SelectLocationPage');
    if (!place || place === 'CANCELLED' || !place.latitude || !place.longitude) return;
    // Set before the look-up, which reads it from the form and later uses it to tell whether the
    // answer still fits.
    this.form.position = place;
    await this.geocode();
  }

  protected async selectDeliveryLocation(): Promise<void> {
    const { position: latLng, deliveryRadius: range } = this.form;
    const answer = await this.modals.open('SetGeofencePage', { latLng, range });
    // The answer may be a word or an object, and only one with a distance changes the radius.
    if (answer && answer !== 'CANCEL' && 'distance' in answer) this.form.deliveryRadius = answer.distance;
  }

  protected async setPriceFocus(): Promise<void> {
    const text = (await this.takePrice()) ?? '';
    // "2,5" becomes 2.5. A cancelled or empty input gives NaN, and the fee stays as it was.
    const fee = parseFloat(text.replace(',', '.')); // the only key that some phones offer for it
    if (!Number.isFinite(fee)) return;
    // 0.5 itself is accepted; 0.3 brings up the message and leaves the earlier fee in place.
    if (fee >= LOWEST_FEE) this.form.deliveryFee = fee;
    else this.srvToast.say('PRICE_LIMIT', { priceLimit: LOWEST_FEE });
  }

  /** Whoever makes a kitchen is asked for a card afterwards. */
  protected async selectChangeOnDelivery(isOn: boolean): Promise<void> {
    // Switched on at once and taken back below if no card was added. With a business card on file
    // it stays on, whatever the selection page answers.
    this.form.cashOnDeliveryActive = isOn;
    if (!isOn || !this.isEditing) return;
    if (this.srvUser.get().paymentCards.bizCards.length) {
      await this.modals.open('CreditCardsPage', { mode: 'SELECT' });
      return;
    }
    const answer = await this.modals.open('AddCardPage');
    if (answer?.status !== 'OK') this.form.cashOnDeliveryActive = false;
  }

  /** Uncalled: checks everything at once. Each step checks its own. */
  isValidVals(): boolean {
    const { customName, position, address1, city, state } = this.form;
    if (!customName.trim()) return this.complain('KITCHEN_NAME_REQUIRED');
    if (!position) {
      // Opens the map without waiting for it: the answer is false even if the host goes on to pick
      // a place.
      void this.selectLocation();
      return false;
    }
    if (!this.form.kitchenCats.length) return this.complain('SELECT_AT_LEAST_1_CATEGORY');
    if (!address1.trim()) return this.complain('ADDRESS_REQUIRED', 'address1');
    if (!city.trim()) return this.complain('CITY_REQUIRED', 'city');
    return !!state.trim() || this.complain('STATE_REQUIRED', 'state');
  }

  private close(): void {
    void this.dismiss({ status: 'CANCELLED' });
  }

  /** A modal takes the focus when it has come in, which is later than its page enters. */
  private focusName(): void {
    const name = this.nameInput()?.nativeElement;
    const modal = name?.closest('ion-modal.overlay-hidden');
    // Focusing waits for the modal only if it is still hidden, and `once` takes the listener off
    // again. If there is no name input, nothing happens.
    if (modal) modal.addEventListener('ionModalDidPresent', () => name?.focus(), { once: true });
    else name?.focus();
  }

  private goToStep(step: number): void {
    // Compares with the old step, so it has to come before the next line.
    this.isGoingBack = step < this.step;
    this.step = step;
    // Step 2 gives 2 / 4, half of the bar.
    this.progress = step / LAST_STEP;
    this.changingSlide = true;
    // For these 300 ms the foot button and the way back do nothing, so a double tap cannot skip a
    // step.
    setTimeout(() => (this.changingSlide = false), 300);
    void this.content().scrollToTop();
  }

  private async show(form: KitchenForm): Promise<void> {
    // All four must hold the same object. A helper left with the old form would change one that is
    // never saved.
    this.form = this.categories.form = this.extras.form = this.photos.form = form;
    await this.getCategories();
  }

  private isStepValid(): boolean {
    const { customName, address1, city, state, position } = this.form;
    if (this.step === 1) return !!customName.trim() || this.complain('KITCHEN_NAME_ERROR');
    if (this.step === 2) return !!this.form.kitchenCats.length || this.complain('SELECT_AT_LEAST_1_CATEGORY');
    // Reached on the last step, too, so an address is also demanded from a host who began with the
    // options.
    if (!address1.trim()) return this.complain('ENTER_ADDRESS_ONE', 'address1');
    if (!city.trim()) return this.complain('ENTER_CITY', 'city');
    if (!state.trim()) return this.complain('ENTER_STATE', 'state');
    return !!position || this.complain('SELECT_LOCATION_ERROR');
  }

  /**
   * The return type is the literal `false`, so that a check can end in `|| this.complain(…)` and
   * still give a boolean.
   */
  private complain(message: string, field?: string): false {
    if (field) this.refuse(field);
    this.srvToast.show({ message, duration: 4000, showCloseButton: true }, true);
    return false;
  }

  private async getCategories(): Promise<void> {
    // Loaded side by side. Failing to read the first-time categories counts as having none, as
    // does having skipped them; failing to load all categories is passed on to the caller.
    const [all, first] = await Promise.all([
      this.srvCategories.getAllCats(),
      this.markers.getCategoriesFirstTime().catch(() => undefined),
    ]);
    this.categories.load(all, (!first?.isSkipped && first?.data) || [], !this.isEditing);
  }

  /** Fills in the address of the picked place, but for what the host has typed meanwhile. */
  private async geocode(): Promise<void> {
    const { form } = this;
    // A copy, since the form itself changes while the look-up runs.
    const before = { ...form };
    const result = await this.srvGoogle.geocode(form.position!).catch(() => undefined);
    // Compares the objects, not the coordinates: once another place is picked, the answer for the
    // first one is dropped.
    if (result?.status !== 'OK' || form.position !== before.position) return;
    // If the city was empty before and the host has typed "Salem" by now, the two differ and
    // "Salem" stays.
    for (const field of ADDRESS) if (form[field] === before[field]) form[field] = result.data[field];
    await this.loadCurrencyInfo(result.data.country, before.position);
  }

  private async loadCurrencyInfo(country: string, position: typeof this.form.position): Promise<void> {
    const table = await this.srvCurrencies.getAllCurrencies();
    // Loading the table takes time as well, so the place is compared again.
    if (table.status !== 'OK' || this.form.position !== position) return;
    const local = currencyAt(country, this.srvUser.get().countryIsoCode, table.data);
    const usual = this.isEditing ? undefined : table.data.find(({ currencyCode }) => currencyCode === 'USD');
    // The currency of the place comes first, then the one already chosen. US dollars are the last
    // resort, and only for a new kitchen: when editing, a missing currency stays missing.
    this.form.selectedCurrency = local ?? this.form.selectedCurrency ?? usual;
    this.extras.lstCurrencies = table.data;
  }

  private takePrice(): Promise<string | undefined> {
    const symbol = this.form.selectedCurrency?.currencySymbol;
    const title: string = this.translate.instant('DELIVERY_FEE');
    return this.prompts.takeInputInAlert({
      title: symbol ? `${title} (${symbol})` : title,
      inputPlaceholder: this.translate.instant('PRICE'),
      inputType: 'tel',
      keyboardType: EKeyboardTypes.UIKeyboardTypeDecimalPad,
      maxLength: this.isIos ? 3 : undefined,
    });
  }

  private async submit(): Promise<void> {
    // Set before the first wait, so that a second tap finds it.
    this.isRequesting = true;
    this.srvLoader.showLoading(this.isEditing ? '' : this.translate.instant('CREATING_YOUR_HOME_KITCHEN_ACCOUNT'));
    try {
      await this.keyboard.closeKeyboard();
      await (this.business ? this.update(this.business) : this.register());
    } catch (failure) {
      this.isRequesting = false;
      // A `SaveFailure` carries a text meant for the user. Any other error is reported in general
      // terms.
      this.srvToast.say(failure instanceof SaveFailure ? failure.message : 'GENERAL_ERROR');
    } finally {
      // Runs after a failure, too, so the loader never outlasts the request.
      this.srvLoader.hideLoading();
    }
  }

  private async register(): Promise<void> {
    // A random 0.37 gives 3.7, rounded up to cover 4. Exactly 0 would give cover 0, which does not
    // exist, so it becomes 1.
    const cover = `${settings.mediaStoreUrl}/business-media/cover/B${Math.ceil(Math.random() * COVERS) || 1}.jpg`;
    const serialNumber = await this.deviceInfo.getSerialNumber();
    const business = await this.saving.create(
      newKitchen(this.form, this.srvUser.get(), serialNumber, cover),
      this.form,
    );
    // The upload needs the new id and can take long, so the page closes first and the host does
    // not wait for it.
    await this.dismiss({ status: 'OK', business });
    this.photos.uploadPhotos(business.id);
    const text = this.translate.instant('KITCHEN_CREATE_POPUP_TEXT');
    this.srvAlert.kitchenCreatePopup(text, { ContinueText: 'CLOSE' }).catch(() => undefined);
  }

  private async update(business: IBusiness): Promise<void> {
    // Takes the kitchen that the form was filled from, so that only the host's own changes are
    // sent.
    const saved = await this.saving.update(business, this.form);
    this.callback?.('OK', saved);
    await this.dismiss();
    this.photos.uploadPhotos(business.id);
    // Compares with the kitchen from before the save; the saved one already has the new currency.
    if (isCurrencyChanged(business, this.form)) {
      this.srvAlert.tell('KITCHEN_CURRENCY_CHANGED_MSG');
    }
  }
}
