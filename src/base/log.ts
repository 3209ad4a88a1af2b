/** Notes for whoever reads the console. Errors and warnings stay apart from the rest. */
class Logger {
  debug = true;

  i(...values: unknown[]): void {
    if (this.debug) console.log(values);
  }

  e(...values: unknown[]): void {
    if (this.debug) console.error(values);
  }

  Warn(...values: unknown[]): void {
    if (this.debug) console.warn(values);
  }
}

export const log = new Logger();

/** Secrets, and what people log in with: a guest does with the id of the device. */
const PRIVATE = /password|token|username|email|phone|serialnumber|uuid|udid/i;

/** Writes a record field by field, any other value as it is. */
export function logObjectProps(value: unknown, title = ''): void {
  if (title) console.log(title);
  if (typeof value !== 'object' || value === null) {
    console.log(value);
    return;
  }
  const fields = JSON.parse(JSON.stringify(value, (name, field) => (PRIVATE.test(name) ? undefined : field)));
  for (const [name, field] of Object.entries(fields)) console.log(name, field);
  console.log('------------- Object finished -------------');
}
