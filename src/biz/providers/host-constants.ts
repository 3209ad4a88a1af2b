/** Fixed values of the host's screens. */
export const HostConstants = {
  /** Ratings that a kitchen needs before it goes live. */
  BUSINESS_ACTIVATE_AFTERS_USERS: 5,
  IS_BUY_ON_FLY_ENABLED: true,
  /** Marks every menu that a host saves. */
  APPLICATION_SOURCE: 'biz_app',
} as const;
