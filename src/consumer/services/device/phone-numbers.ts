import type { CountryCode } from 'libphonenumber-js';

/** The library is large, so it is fetched when the first number is entered. */
const library = () => import('libphonenumber-js');

/** Uncalled: writes a phone number with "+" and dial code. One that does not fit the country keeps its digits. */
export async function format(phone: string, isoCode: string): Promise<string> {
  const { parsePhoneNumberFromString } = await library();
  const number = parsePhoneNumberFromString(phone, isoCode.toUpperCase() as CountryCode)?.number;
  return number ?? `+${phone.replace(/\D/g, '')}`;
}

/** The ISO code of the country, if the number tells it. */
export async function countryForE164Number(number: string): Promise<string | undefined> {
  const { parsePhoneNumberFromString } = await library();
  return parsePhoneNumberFromString(number)?.country;
}
