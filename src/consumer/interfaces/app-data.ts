/** What the server tells after every log-in. */
export interface IAppData {
  appSettings: IAppSetting[];
  stripeKey: string;
  /** Alerts not seen yet. */
  alertsCount: number;
  isEmailVerified: boolean;
  isPhoneVerified: boolean;
  /** null while undecided. */
  isGovernmentIdVerified: boolean | null;
  /** false: the account is blocked. */
  isActive: boolean;
  lastCompleteOrder: number | null;
}

export interface IAppSetting {
  key: string;
  value: AppSettingValue;
}

export type AppSettingValue = string | number | boolean;
