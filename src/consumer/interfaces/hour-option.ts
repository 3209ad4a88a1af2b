export interface IHourOption {
  /** Two digits on the 24-hour clock. */
  time: string;
  /** Such as "01 PM". */
  formattedTime: string;
}
