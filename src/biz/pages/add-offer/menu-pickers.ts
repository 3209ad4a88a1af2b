/*
 * Opens the prompts and pages through which the host sets a menu's place, schedule, price, seats,
 * style, guests and description. A typical flow reads EditedMenu, waits for an answer, leaves
 * everything as it was when none comes, and otherwise writes offerData first and the option's text
 * on the sheet after it. The two switches for pickup and delivery go the other way: they write at
 * once and take the value back later. EditedMenu is the shared state, as OptionSheetComponent
 * shows the same offerData and options that are changed here.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { supplant } from '../../../base/texts';
import { EKeyboardTypes } from '../../../consumer/interfaces/enums';
import { GoogleService } from '../../../consumer/services/device/google.service';
import { Maps } from '../../../consumer/services/device/maps';
import { AlertService, isYes } from '../../../consumer/services/dialogs/alert.service';
import { Prompts } from '../../../consumer/services/dialogs/prompts';
import { ToastService } from '../../../consumer/services/dialogs/toast.service';
import { Categories } from '../../../consumer/services/menus/categories';
import { LoadingService } from '../../../navigation/loading.service';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { EditedMenu } from './edited-menu';
import { getOptions } from './editor-options';

/** Asks the host for what the option sheet offers, and notes the answers in the menu and in the sheet. */
@Injectable()
export class MenuPickers {
  private readonly menu = inject(EditedMenu);
  private readonly modals = inject(Modals);
  private readonly stack = inject(NavStack);
  private readonly prompts = inject(Prompts);
  private readonly categories = inject(Categories);
  private readonly maps = inject(Maps);
  private readonly srvGoogle = inject(GoogleService);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly srvLoader = inject(LoadingService);
  private readonly translate = inject(TranslateService);

  /** The switch has moved already; it goes back if the kitchen does not let customers pick up. */
  onShipableChnage(isOn: boolean): void {
    this.menu.offerData.isShipable = isOn;
    // Switching off needs no leave from the kitchen, so only a switch turned on can get past this
    // line.
    if (!isOn || this.menu.business.pickupActive) return;
    // The value has to stand at true for a moment. Put back at once, it would be false before and
    // after, and a binding that compares values would leave the moved switch where it is.
    setTimeout(() => (this.menu.offerData.isShipable = false), 400);
    void this.offerKitchenSettings('PLEASE_EBABLE_PICKUP');
  }

  /** The same for a kitchen that does not deliver. */
  deliveryChange(isOn: boolean): void {
    // The value is written before the check, so the menu counts as deliverable for the 400 ms
    // until it is taken back.
    this.menu.offerData.isDeliverable = isOn;
    if (!isOn || this.menu.business.deliveryActive) return;
    setTimeout(() => (this.menu.offerData.isDeliverable = false), 400);
    void this.offerKitchenSettings('PLEASE_EBABLE_DELIVERY');
  }

  /**
   * The new point goes into offerData before the address is looked up, because getAddressLocation
   * takes its coordinates from there and not from an argument.
   */
  async selectMenuLocation(): Promise<void> {
    const { offerData } = this.menu;
    const businessLoc = { latitude: offerData.latitude, longitude: offerData.longitude };
    const point = await this.modals.open('SelectLocationPage', { businessLoc });
    // A page closed without an answer and one that says 'CANCELLED' both leave the old place
    // standing.
    if (!point || point === 'CANCELLED') return;
    Object.assign(offerData, point, { isRemoteLocation: true });
    this.srvLoader.showLoading();
    await this.getAddressLocation();
    this.srvLoader.hideLoading();
  }

  /** The address of where the menu is served. */
  async getAddressLocation(): Promise<void> {
    const { offerData } = this.menu;
    // These are the coordinates as they were at the start. They are compared with offerData after
    // the waiting, so that a late reply for an earlier place cannot overwrite the address of a
    // newer one.
    const { latitude, longitude } = offerData;
    await this.maps.injectScripts();
    // A failed request becomes undefined and so ends in the same alert as a reply whose status is
    // not 'OK'.
    const reply = await this.srvGoogle.geocode({ latitude, longitude }).catch(() => undefined);
    // Another place may have been chosen meanwhile.
    if (offerData.latitude !== latitude || offerData.longitude !== longitude) return;
    if (reply?.status !== 'OK') {
      this.srvAlert.tell('GENERAL_ERROR');
      return;
    }
    // The menu keeps the whole address as JSON text, while the sheet shows two parts of it: "12
    // Main St" and "Portland" become "12 Main St Portland".
    offerData.remoteAddress = JSON.stringify(reply.data);
    this.menu.setOption('menu_location', `${reply.data.address1} ${reply.data.address2}`);
  }

  async repeatMenu(): Promise<void> {
    const { offerData, isEditing } = this.menu;
    const { isRepeatable = false, repeatSchedule, cancelRepeatAfterDays } = offerData;
    // The schedule page gets the present values when a menu is being edited, and null for a new
    // menu.
    const scheduleData = isEditing ? { isRepeatable, repeatSchedule, cancelRepeatAfterDays } : null;
    const schedule = await this.modals.open('ScheduleMenuPage', { scheduleData });
    if (!schedule) return;
    // Just the fields that the page returns are overwritten. showSchedule comes after this, when
    // offerData already holds the new schedule.
    Object.assign(offerData, schedule);
    this.menu.showSchedule();
  }

  async takePrice(): Promise<void> {
    const { selectedCurrency, priceLimit, offerData } = this.menu;
    const answer = await this.prompts.takeInputInAlert({
      title: 'PRICE',
      inputPlaceholder: this.translate.instant('PRICE'),
      inputType: 'tel',
      keyboardType: EKeyboardTypes.UIKeyboardTypeDecimalPad,
      maxLength: 5,
    });
    // Without an answer the text is empty and parses to NaN, which ends the flow with the old
    // price kept. "12.5" gives 12.5.
    const price = parseFloat(answer ?? '');
    if (isNaN(price)) return;
    // The minimum itself is accepted: with a minValue of 5, 4.99 brings the toast and 5 passes.
    // Without a currency the minimum is 0. Unlike takeMinSeats, this does not ask again.
    if (price < (selectedCurrency?.minValue ?? 0)) {
      this.srvToast.say('PRICE_LIMIT', { priceLimit });
      return;
    }
    offerData.price = price;
    this.menu.setOption('price', '');
  }

  /** Asks again until there is room for so many. */
  async takeMinSeats(): Promise<void> {
    const { seatingCapacity } = this.menu.business;
    // A kitchen without a stated capacity counts as having 0 seats, so a number above 0 is
    // refused.
    const capacity = seatingCapacity ?? 0;
    const answer = await this.prompts.takeInputInAlert({
      title: 'MINIMUM_SEATS',
      message: supplant(this.translate.instant('MIN_SEATS_MAX_LIMIT'), { capacity }),
      inputPlaceholder: 'e.g. 1, 2',
      inputType: 'tel',
      keyboardType: EKeyboardTypes.UIKeyboardTypeNumberPad,
      maxLength: 3,
    });
    // Parsing stops at the first character that is no digit, so "2.5" gives 2. An empty or missing
    // answer gives NaN and is the way out of the repeated question.
    const seats = parseInt(answer ?? '');
    if (isNaN(seats)) return;
    // With a capacity of 20, an answer of 25 brings the message and then the prompt again, while
    // 20 is taken.
    if (seats > capacity) {
      const message = supplant(this.translate.instant('MIN_SEATS_GREATER_THAN_SEATING_CAPACITY'), { capacity });
      // The message is awaited so that the next prompt does not open on top of it.
      await this.srvAlert.tell(message);
      return this.takeMinSeats();
    }
    this.menu.offerData.minSeatsAllowed = seats;
    this.menu.setOption('minSeats', String(seats));
  }

  async selectMenuStyle(): Promise<void> {
    const { offerData } = this.menu;
    const style = await this.modals.open('SelectMenuStylePage', { preSelect: offerData.offerStyle });
    if (!style) return;
    offerData.offerStyle = style;
    // The menu stores the style as the page gave it. The sheet gets its translation, looked up
    // under the style's name in capitals.
    this.menu.setOption('menuStyle', this.translate.instant(style.toUpperCase()));
  }

  async selectMenuGender(): Promise<void> {
    const { offerData } = this.menu;
    const gender = await this.modals.open('SelectMenuGuestGenderPage', { preSelect: offerData.gender });
    if (!gender) return;
    offerData.gender = gender;
    // Here the sheet gets the stored value itself, without a translation.
    this.menu.setOption('gender', gender);
  }

  /** Uncalled: */
  async openCategories(): Promise<void> {
    const { offerData } = this.menu;
    // The page takes its preselection as one text, so the ids 2 and 7 go in as "2,7". They come
    // back as category objects, of which the ids alone are kept.
    const preSelect = offerData.categories.join();
    const categories = await this.modals.open('CategoriesSelectionPage', { preSelect, closeOnClear: false });
    if (categories) offerData.categories = categories.map(({ id }) => id);
  }

  /** Uncalled: */
  getCategoriesNames(): string {
    // The kitchen's own categories stand first, and find takes the first match, so their title
    // wins where an id is in both lists. An id found in neither list drops out of the text.
    const known = [...(this.menu.business.categories ?? []), ...this.categories.lstCategories];
    const titles = this.menu.offerData.categories.map((id) => known.find((category) => category.id === id)?.title);
    return titles.filter(Boolean).join(', ');
  }

  /** Asks before it takes a description away. */
  async toggleDescription(): Promise<void> {
    const option = this.menu.optionOf('description');
    if (!option) return;
    if (!option.isAdded) {
      option.isAdded = true;
    } else if (await isYes(this.srvAlert.confirmAlert('REMOVE_MENU_DESCRIPTION_CONFIRMATION'))) {
      option.isAdded = false;
      // The text has to go as well, because the record is built from offerData.description and
      // does not look at isAdded.
      this.menu.offerData.description = '';
    }
  }

  /**
   * A refusal ends it here. The switch goes back by its own timer, whatever the answer is.
   */
  private async offerKitchenSettings(question: string): Promise<void> {
    if (await isYes(this.srvAlert.confirmAlert(question))) await this.openKitchenSettings();
  }

  private async openKitchenSettings(): Promise<void> {
    // The page works on a deep copy, so what the host changes there does not reach menu.business
    // through this object.
    await this.stack.push('ModifyKitchenProfilePage', {
      isEditingDelivery: true,
      isEditing: true,
      business: structuredClone(this.menu.business),
      callback: (status) => status === 'OK' && this.takeKitchenSettings(),
    });
  }

  /** The sheet starts anew with them. */
  private takeKitchenSettings(): void {
    // The values come from menu.business and not from the copy handed to the page, so the new
    // settings must be in menu.business before the callback runs. Both switches follow the
    // kitchen, whichever of them led there.
    const { business, offerData, isEditing } = this.menu;
    offerData.isShipable = business.pickupActive;
    offerData.isDeliverable = business.deliveryActive;
    this.menu.options = getOptions(isEditing);
  }
}
