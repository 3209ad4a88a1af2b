import { signal } from '@angular/core';
import { webStorage } from '../../../platform/web-storage';
import { settings } from '../../../settings/settings';
import type { ICurrency } from '../../interfaces/currency';
import type { IHourOption } from '../../interfaces/hour-option';
import { AppSettings } from './app-settings';

const TABS_PARAMS = 'TABS_PARAMS';

/** What the whole app reads: fixed tables, the build's settings, and what is loaded after each log-in. */
export class Constants {
  /** The hours from 01 to 23; midnight has no row. */
  static readonly hours: readonly IHourOption[] = Array.from({ length: 23 }, (_, index) => hourOption(index + 1));
  /** For dayjs: a time of the server. */
  static readonly ServerTimeFormat = 'YYYY-MM-DDTHH:mm:ss.SSS';

  static readonly isProd = settings.isProduction;
  static readonly BASE_URL = settings.isProduction ? settings.productionUrl : settings.developmentUrl;
  static readonly ENV = { isDevApi: !settings.isProduction, isDevEnv: false };
  static readonly GOOGLE_API_KEY = settings.googleApiKey;
  static readonly YELP_API_KEY = settings.yelpApiKey;
  static readonly ScriptStore = [
    {
      name: 'google',
      src: `${settings.googleMapsUrl}/maps/api/js?v=3.exp&key=${settings.googleApiKey}&libraries=places,geometry,drawing`,
      type: 'script',
    },
  ] as const;

  /** What the home feed asks for, one entry after the other. */
  static readonly OffersFeedSequence = [
    { categoryType: 'food', feedType: 'others_nearby', offersType: 'others_nearby' },
  ] as const;
  /** What the kitchens tab asks for, one entry after the other. */
  static readonly PlacesFeedSequence = [
    { placesType: 'subscribed' },
    { placesType: 'subscribed_categories' },
    { placesType: null },
  ] as const;

  /** The server's currencies; empty until the first log-in. */
  static allCurrencies: ICurrency[] = [];
  static AppSettings = new AppSettings();
  /** Publishable key of the card processor, from the server. */
  static STRIPEKEY = '';
  /** Ratings that a kitchen needs before it goes live; the server sends the current number. */
  static BUSINESS_ACTIVATE_AFTERS_USERS = 5;
  /** Unit words in the current language, for code that has no translations at hand. */
  static readonly translations = {
    TEXT_MILES: '',
    TEXT_MILE: '',
    TEXT_KM: '',
    TEXT_FT: '',
    TEXT_METERS: '',
    TEXT_ABOUT: '',
    TEXT_MINUTES: '',
    TEXT_MINUTE: '',
    TEXT_HOURS: '',
    TEXT_HOUR: '',
    TEXT_DAYS: '',
    TEXT_DAY: '',
    TEXT_LEFT: '',
    TEXT_min: '',
    TEXT_mins: '',
    TEXT_hr: '',
    TEXT_hrs: '',
  };

  private static readonly currencyTable = signal<Record<string, ICurrency | undefined>>({});

  /** The same by lower-case code. Prices on the screen follow it. */
  static get allCurrenciesObj() {
    return this.currencyTable();
  }

  static set allCurrenciesObj(table) {
    this.currencyTable.set(table);
  }

  /** Leaves a record for the tab page that is about to be shown. */
  static setTabsParams(params?: object): void {
    webStorage.setItem(TABS_PARAMS, JSON.stringify(params) ?? 'undefined');
  }

  /** Takes that record: the next call finds none. */
  static getTabsParams<Params = Record<string, unknown>>(): Params | undefined {
    const text = webStorage.getItem(TABS_PARAMS);
    if (!text || text === 'undefined') return undefined;
    webStorage.removeItem(TABS_PARAMS);
    try {
      return JSON.parse(text);
    } catch {
      return undefined;
    }
  }
}

function hourOption(hour: number): IHourOption {
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  return { time: twoDigits(hour), formattedTime: `${twoDigits(hour % 12 || 12)} ${hour < 12 ? 'AM' : 'PM'}` };
}
