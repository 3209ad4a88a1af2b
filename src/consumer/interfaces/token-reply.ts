/** A log-in. The token holds until the next one: every start of the app logs in again. */
export interface ITokenReply {
  access_token: string;
  refresh_token: string;
  /** Seconds. */
  expires_in: number;
  /** Only for a host: "True" unless the account is blocked. */
  'as:is_active'?: string;
}

/** Why there is no token: the body of the failed request. */
export interface ITokenRefusal {
  error: string;
  /** The reason in words, for the user. */
  error_description: string;
}
