/** An address to which a host is paid out. */
export interface IPayoutEmail {
  email: string;
  isDefault: boolean;
}
