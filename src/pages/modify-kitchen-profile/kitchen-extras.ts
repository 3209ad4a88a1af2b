/*
 * Handles what the host taps and types in the wizard and writes the results into the wizard's
 * form, which must be assigned first. Choices that need a dialog or a page are awaited, and an
 * empty answer leaves the earlier choice in place. Work that depends on the screen, such as
 * resizing or focusing a text area, is put off by a frame or a timer and looks up its element only
 * then. The lists of currencies and suggested names are kept here, outside the form.
 */
import { ElementRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { capitalize } from '../../base/texts';
import type { ICurrency } from '../../consumer/interfaces/currency';
import { EKeyboardTypes } from '../../consumer/interfaces/enums';
import type { IHouseRule } from '../../consumer/interfaces/house-rule';
import { AlertService } from '../../consumer/services/dialogs/alert.service';
import { Prompts } from '../../consumer/services/dialogs/prompts';
import { ToastService } from '../../consumer/services/dialogs/toast.service';
import { dropExcess } from '../../consumer/services/menus/menu-price';
import { Modals } from '../../navigation/modals';
import { NavStack } from '../../navigation/nav-stack';
import { Overlays } from '../../navigation/overlays';
import { customRule } from './house-rules';
import { type KitchenForm, type SeatingOption, getSelectedSeatingCapacity } from './kitchen-form';

/**
 * In pixels, and only for the description; the other text areas grow without a limit.
 */
const MOST_HEIGHT = 80;

/** Uncalled: what the wizard saves with a kitchen, without controls yet. One for each wizard. */
@Injectable()
export class KitchenExtras {
  /** The wizard's own. */
  form!: KitchenForm;
  /**
   * Has to be filled from outside before a currency can be chosen.
   */
  lstCurrencies: ICurrency[] = [];
  kitchenNames: string[] = [];

  /**
   * ElementRef belongs to a component, so this class has to be provided by one; text areas are
   * then searched for inside that component alone.
   */
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly stack = inject(NavStack);
  private readonly modals = inject(Modals);
  private readonly overlays = inject(Overlays);
  private readonly prompts = inject(Prompts);
  private readonly srvAlert = inject(AlertService);
  private readonly srvToast = inject(ToastService);
  private readonly translate = inject(TranslateService);

  async selectCurrency(): Promise<void> {
    const currencies = this.lstCurrencies;
    // Compares objects and not codes: a selected currency that is a copy of a row would leave
    // every row unmarked.
    for (const row of currencies) row.isSelected = row === this.form.selectedCurrency;
    const chosen = await this.modals.open('SelectCurrencyPage', { currencies });
    if (chosen) this.form.selectedCurrency = chosen;
  }

  /** The same as a sheet. */
  async openSelectCurrency(): Promise<void> {
    const rows = this.lstCurrencies.map((currency) => ({ text: currency.currencyName, data: currency }));
    const buttons = [...rows, { text: 'Cancel', role: 'cancel' }];
    const chosen = await this.overlays.actionSheet<ICurrency>({ header: 'Select Currency', buttons });
    if (chosen) this.form.selectedCurrency = chosen;
  }

  async selectSeatingOption(option: SeatingOption): Promise<void> {
    // Nothing is deselected yet, because the host may still close the prompt.
    if (option.value === 'other') return this.showCustomSeatingOption(option);
    this.deselectSeatingOptions();
    option.isSelected = true;
  }

  deselectSeatingOptions(): void {
    for (const option of this.form.seatingOptions) option.isSelected = false;
  }

  async showCustomSeatingOption(option: SeatingOption): Promise<void> {
    const text = await this.prompts.takeInputInAlert({
      title: 'SEATING_CAPACITY',
      inputPlaceholder: 'e.g. 10, 12',
      inputType: 'tel',
      keyboardType: EKeyboardTypes.UIKeyboardTypeNumberPad,
      maxLength: 3,
    });
    // Reads the leading digits, so "8 or so" gives 8. A closed prompt or plain words give NaN, and
    // the return comes before the deselecting so that the earlier option survives.
    const seats = parseInt(text ?? '');
    if (Number.isNaN(seats)) return;
    this.deselectSeatingOptions();
    Object.assign(option, { customValue: String(seats), isSelected: true });
  }

  validateStep3(): boolean {
    const option = getSelectedSeatingCapacity(this.form);
    // A plain option has an empty customValue, which parses to NaN, and NaN < 1 is false, so it
    // passes. Turning this into ">= 1" would refuse each plain option; as written, only a typed
    // number below 1 fails.
    if (option && !(parseInt(option.customValue) < 1)) return true;
    const message = 'SEATING_OPTION_NOT_SELECTED_ERROR';
    this.srvToast.show({ message, duration: 4000, showCloseButton: true }, true);
    return false;
  }

  /** Takes a rule or a note in the host's own words. */
  async addSetting(rule: IHouseRule): Promise<void> {
    // Set before the prompt, so the row stays on even if no text is given.
    rule.value = true;
    const title = rule.group === 'RULE' ? 'ADD_NEW_RULE' : 'ADDITIONAL_NOTES';
    const label = await this.prompts.takeInputInAlert({ title });
    if (!label?.trim()) return;
    const { kitchenSettings } = this.form;
    // The length is read before the push: with 13 rules the new one gets number 13.
    kitchenSettings.push(customRule(rule, kitchenSettings.length, label));
    rule.isEditing = true;
  }

  onDescChange(): void {
    this.fit('description', MOST_HEIGHT);
  }

  onRuleTextChange(): void {
    this.fit('rule');
  }

  onAboutTextChange(): void {
    this.fit('about');
  }

  focusRule(): void {
    this.focus('rule');
  }

  focusabout(): void {
    this.focus('about');
  }

  selectGender(gender: KitchenForm['gender']): void {
    this.form.gender = gender;
  }

  nameChange(): void {
    // The suggestions follow what is typed: "mia & tom" leads to "Mia & Tom's Home Kitchen".
    const name = capitalize(this.form.customName);
    this.kitchenNames = [`${name}'s Home Kitchen`, `${name}'s Home Dining Room`];
  }

  selectName(name: string): void {
    // "Other" is a reserved entry that opens a page and leaves the current name alone.
    if (name === 'Other') void this.modals.open('KitchenCustomNamePage');
    else this.form.customName = name;
  }

  pickupChanged(): void {
    // Names the switch that was just moved, as that is the one to go back on if both are off.
    this.keepOneOn('pickupActive');
  }

  deliveryChanged(): void {
    this.keepOneOn('deliveryActive');
  }

  keyupPrice(field: HTMLInputElement): void {
    // Three digits before the point and two after it: "1200" becomes "120" and "12.505" becomes
    // "12.50".
    dropExcess(field, 3, 2);
  }

  openTutorials(): void {
    void this.stack.push('TutorialPage');
  }

  whyWeNeedCard(): void {
    const text = this.translate.instant('TO_MAINTINA_SYSTEM_CREDIBILITY_TEXT');
    // Nobody waits for this popup, so a rejection is swallowed here; otherwise it would surface as
    // an unhandled one.
    this.srvAlert.kitchenCreatePopup(text, {}, 'WHY_WE_NEED_CARD').catch(() => undefined);
  }

  /** Switches an option back on, once its switch has moved, if nothing else is left. */
  private keepOneOn(option: 'pickupActive' | 'deliveryActive'): void {
    // Both options are read after the delay, so turning the other one on in the meantime also
    // counts.
    setTimeout(() => {
      if (this.form.pickupActive || this.form.deliveryActive) return;
      this.form[option] = true;
      this.srvToast.say('PICKUP_OR_DELIVERY_REQUIRED');
    }, 300);
  }

  /** Makes a text area as high as its text. */
  private fit(name: string, most = Infinity): void {
    requestAnimationFrame(() => {
      const area = this.textArea(name);
      if (!area) return;
      // scrollHeight is never less than the height the area already has, so without this reset an
      // area could grow but not shrink when text is deleted.
      area.style.blockSize = '';
      area.style.blockSize = `${Math.min(area.scrollHeight, most)}px`;
    });
  }

  private focus(name: string): void {
    // The area is looked up when the time is over, so it may appear during the wait; if there is
    // none, nothing happens.
    setTimeout(() => this.textArea(name)?.focus(), 400);
  }

  private textArea(name: string): HTMLTextAreaElement | null {
    // The name stands unquoted in the selector, so it has to be a plain identifier. The first
    // match wins.
    return this.page.querySelector(`textarea[name=${name}]`);
  }
}
