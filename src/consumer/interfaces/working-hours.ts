/**
 * Holds opening hours as a list of ranges, each tied to a day.
 */
export interface IWorkingHours {
  is_open_now: boolean;
  open: IOpenRange[];
}

export interface IOpenRange {
  /** 0 Monday to 6 Sunday. */
  day: number;
  /** "HHMM". */
  start: string;
  end: string;
  is_overnight: boolean;
}
