import dayjs, { type ConfigType, type Dayjs } from 'dayjs/esm';
import advancedFormat from 'dayjs/esm/plugin/advancedFormat';
import customParseFormat from 'dayjs/esm/plugin/customParseFormat';
import localizedFormat from 'dayjs/esm/plugin/localizedFormat';
import relativeTime from 'dayjs/esm/plugin/relativeTime';
import utc from 'dayjs/esm/plugin/utc';

// Dates read English in every language of the app: no other locale is ever loaded.
dayjs.extend(advancedFormat);
dayjs.extend(customParseFormat);
dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);
dayjs.extend(utc);

/** Reads a time of the server, UTC unless it names an offset, for display in local time. */
export function fromServer(time: ConfigType): Dayjs {
  return dayjs.utc(time).local();
}

export function formatDate(time: Dayjs, format: string): string {
  return time.isValid() ? time.format(format) : 'Invalid date';
}

export { dayjs, type Dayjs };
