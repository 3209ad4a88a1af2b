import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { IHostOffer } from '../../../consumer/interfaces/offer';
import { Constants } from '../../../consumer/services/backend/constants';
import { limitOf } from '../../../consumer/services/menus/menu-price';
import { BusinessService } from '../../providers/business.service';
import { type EditorOptionType, type IEditorOption, getOptions } from './editor-options';
import { MenuHours } from './menu-hours';

/** What the host fills in, beside hours, photos and items. */
export type IMenuFields = Pick<
  IHostOffer,
  | 'title'
  | 'description'
  | 'price'
  | 'isShipable'
  | 'isDeliverable'
  | 'latitude'
  | 'longitude'
  | 'isRemoteLocation'
  | 'remoteAddress'
  | 'minSeatsAllowed'
  | 'gender'
  | 'offerStyle'
  | 'isRepeatable'
  | 'repeatSchedule'
  | 'cancelRepeatAfterDays'
  | 'categories'
>;

/** The menu in the editor, and what the option sheet says of it. */
@Injectable()
export class EditedMenu {
  /** The record of the host's lists, if the menu is there already. */
  stored?: IHostOffer;
  offerData: IMenuFields;
  hours: MenuHours;
  options = getOptions(false);

  /** The active kitchen itself: what its settings page saves counts here at once. */
  readonly business = inject(BusinessService).get();
  readonly selectedCurrency = Constants.allCurrenciesObj[(this.business.businessCurrency ?? '').toLowerCase()];
  /** The price must be higher. */
  readonly priceLimit = limitOf(this.selectedCurrency?.minValue);

  private readonly translate = inject(TranslateService);

  constructor() {
    const { pickupActive, latitude, longitude, gender, categories } = this.business;
    this.offerData = {
      title: '',
      description: '',
      price: '',
      isShipable: pickupActive,
      isDeliverable: false,
      latitude,
      longitude,
      isRemoteLocation: false,
      remoteAddress: '',
      minSeatsAllowed: 1,
      gender,
      offerStyle: 'family',
      isRepeatable: true,
      repeatSchedule: 'daily',
      cancelRepeatAfterDays: 30,
      categories: (categories ?? []).map(({ id }) => id),
    };
    this.hours = new MenuHours(this.midnight);
    const { start, end } = this.hours.dineInTime;
    this.setOption('dineInTime', `${start?.formattedTime}-${end?.formattedTime}`);
  }

  get isEditing(): boolean {
    return !!this.stored;
  }

  /** Changes this menu in place of making a new one. */
  edit(stored: IHostOffer): void {
    this.stored = stored;
    this.offerData = { ...stored, price: Number(stored.price) === -1 ? 0 : stored.price };
    this.hours = new MenuHours(this.midnight, stored);
    this.options = getOptions(true);
    this.optionOf('auto-repost')!.isHide = false;
    this.setOption('dineInTime', this.hours.startLabel);
    this.showSchedule();
  }

  optionOf(type: EditorOptionType): IEditorOption | undefined {
    return this.options.find((option) => option.type === type);
  }

  /** Shows a value that the host has added. */
  setOption(type: EditorOptionType, defaultValue?: string): void {
    const option = this.optionOf(type);
    if (option && defaultValue !== undefined) Object.assign(option, { isAdded: true, defaultValue });
  }

  showSchedule(): void {
    const { isRepeatable, repeatSchedule } = this.offerData;
    const defaultValue = isRepeatable ? this.translate.instant(repeatSchedule) : '';
    Object.assign(this.optionOf('auto-repost')!, { isAdded: isRepeatable, defaultValue });
  }

  private get midnight(): string {
    return this.translate.instant('MIDNIGHT');
  }
}
