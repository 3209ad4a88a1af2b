/** Reply to a token request: a token or an error. */
export interface ITokenReply {
  access_token?: string;
  refresh_token?: string;
  /** Seconds. */
  expires_in?: number;
  error?: string;
  error_description?: string;
}
