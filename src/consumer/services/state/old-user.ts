import { EViewBy } from '../../interfaces/enums';
import type { ITimeOfDay, IUser } from '../../interfaces/user';

const SAME = [
  'accessToken',
  'authUserName',
  'firstName',
  'id',
  'key',
  'lastName',
  'refreshToken',
  'serialNumber',
  'localization',
  'thumbUrl',
  'localThumb',
  'phoneNumber',
  'countryName',
  'countryIsoCode',
  'countryCode',
  'latitude',
  'longitude',
  'expires_in',
  'loggedOut',
  'lstPendingOffers',
  'isHostModeOn',
  'notifyOnFirstActiveDeal',
] as const;

/** The record of the app's first versions, as far as it is not the same today. */
interface IOldUser extends Partial<Pick<IUser, (typeof SAME)[number]>> {
  authPassword?: string;
  timeZone?: string;
  appVersion?: string;
  appVersionCode?: string;
  osVersion?: string;
  doNotShowTutorailAgain?: boolean;
  isDoNotDisturbModeActive?: boolean;
  dndFrom?: IOldTime;
  dndTo?: IOldTime;
  viewType?: string;
  /** "M": metres. */
  distance?: string;
}

interface IOldTime extends Omit<ITimeOfDay, 'hour' | 'minute'> {
  hour: string;
  minute: string;
}

/** What the old record says; what it lacks stays out. */
export function fromOldUser(old: IOldUser, { config, device }: IUser): Partial<IUser> {
  const { appVersion, appVersionCode, osVersion } = old;
  return known({
    ...Object.fromEntries(SAME.map((field) => [field, old[field]])),
    oauthpassword: old.authPassword,
    timezone: old.timeZone,
    device: { ...device, ...known({ appVersion, appVersionCode, osVersion }) },
    config: {
      ...config,
      ...known({
        showMainTutorial: !old.doNotShowTutorailAgain,
        showMenuTutorial: false,
        isScanPopupShowed: false,
        isCategoriesShowed: false,
        doNotDisturb: old.isDoNotDisturbModeActive,
        doNotDisturbFrom: timeOfDay(old.dndFrom),
        doNotDisturbTo: timeOfDay(old.dndTo),
        viewType: old.viewType === 'fullView' ? EViewBy.LIST : EViewBy.GRID,
        units: old.distance ? { distance: old.distance === 'M' ? 'meter' : 'feet' } : undefined,
      }),
    },
  });
}

function timeOfDay(time: IOldTime | undefined): ITimeOfDay | undefined {
  return time && { ...time, hour: parseInt(time.hour), minute: parseInt(time.minute) };
}

type Known<Values> = { [Name in keyof Values]?: Exclude<Values[Name], undefined> };

function known<Values extends object>(values: Values): Known<Values> {
  return Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined)) as Known<Values>;
}
