export interface ICountry {
  /** English name. */
  n: string;
  /** ISO code, lower case. */
  i: string;
  /** Dial code without "+". */
  d: string;
}
