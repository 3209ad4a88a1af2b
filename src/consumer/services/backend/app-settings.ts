import type { AppSettingValue, IAppSetting } from '../../interfaces/app-data';

/** The server's settings, laid over the built-in ones. Values stay as sent, often texts: convert them where they are used. */
export class AppSettings {
  BUSINESS_GEO_FENCE_RADIUS_METERS: AppSettingValue = 500;
  RESERVE_EXPIRE_IN_MINUTES: AppSettingValue = 5;
  STANDBY_CAN_RESERVE_IN_MINUTES: AppSettingValue = 3;
  CATEGORY_RESERVE_COUNT_EXCEEDED: AppSettingValue = 2;
  RESERVE_COUNT_EXCEEDED: AppSettingValue = 4;
  AUTO_REDEEM_DISTANCE_IN_METERS: AppSettingValue = 50;
  MIN_SLIDER_ENABLE_DEALS_COUNT: AppSettingValue = 8;
  EXPIRE_SERVICE_IN_DAYS: AppSettingValue = 7;
  OFFER_VISIBLE_BEFORE_MINUTES: AppSettingValue = 20;
  REWARD_OFFER_VALID_FOR_DAYS: AppSettingValue = 30;
  ENABLE_STORIES: AppSettingValue = true;
  ENABLE_BUY_ON_FLY: AppSettingValue = 1;
  /** The smallest payout. */
  MIN_REQUEST_PAYOUT_USD: AppSettingValue = 25;
  /** JSON text of {`android`, `ios`}, the newest versions in the stores; it may be encoded twice. */
  UPDATED_VERSIONS: AppSettingValue = '';
  /** Sent in US cents; turned into dollars right after each load. */
  ORDER_SERVICE_CHARGES_IN_CENTS: AppSettingValue = '';

  constructor(sent: IAppSetting[] | null = []) {
    for (const { key, value } of sent ?? []) Object.assign(this, { [key]: value });
  }

  /** Uncalled: */
  get(name: string): AppSettingValue | undefined {
    return Object.hasOwn(this, name) ? (this as unknown as Record<string, AppSettingValue>)[name] : undefined;
  }

  /** Uncalled: */
  getGeoFenceRadius(): number {
    return Number(this.BUSINESS_GEO_FENCE_RADIUS_METERS);
  }

  /** Uncalled: */
  getReserveExpiryMinutes(): number {
    return Number(this.RESERVE_EXPIRE_IN_MINUTES);
  }

  /** Uncalled: */
  getStandbyCanReserveInMinutes(): number {
    return Number(this.STANDBY_CAN_RESERVE_IN_MINUTES);
  }

  /** Uncalled: */
  getReserveCountExceeded(): number {
    return Number(this.RESERVE_COUNT_EXCEEDED);
  }

  /** Uncalled: */
  getAutoRedeemDistance(): number {
    return Number(this.AUTO_REDEEM_DISTANCE_IN_METERS);
  }

  /** Uncalled: */
  getMinSliderEnableDealsCount(): number {
    return Number(this.MIN_SLIDER_ENABLE_DEALS_COUNT);
  }

  getServiceExpireInDays(): number {
    return Number(this.EXPIRE_SERVICE_IN_DAYS);
  }

  /** Uncalled: */
  getOfferShowBeforeMinutes(): number {
    return Number(this.OFFER_VISIBLE_BEFORE_MINUTES);
  }

  /** Uncalled: */
  getRewardOfferValidForDays(): number {
    return Number(this.REWARD_OFFER_VALID_FOR_DAYS);
  }

  /** Uncalled: */
  getEnableStories(): boolean {
    return Number(this.ENABLE_STORIES) === 1;
  }

  /** Uncalled: */
  getEnableBuyOnFly(): boolean {
    return Number(this.ENABLE_BUY_ON_FLY) === 1;
  }

  getMinReqPayoutUSD(): number {
    return Number(this.MIN_REQUEST_PAYOUT_USD);
  }

  /** Uncalled: */
  getUpdateVersions(): string {
    return String(this.UPDATED_VERSIONS);
  }
}
