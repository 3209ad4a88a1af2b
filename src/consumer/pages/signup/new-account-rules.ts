import { MIN_PASSWORD_LENGTH } from '../../services/account/password-rules';

export interface ISignupForm {
  firstName: string;
  lastName: string;
  email: string;
  password: string;
}

export interface IFault {
  field: keyof ISignupForm;
  /** Key of a text for the user. */
  message?: string;
  /** The text stays until the user closes it. */
  stays?: boolean;
}

/** What is wrong with the form of a new account, if anything. Whether the address is a real one remains to be seen. */
export function faultIn({ firstName, lastName, email, password }: ISignupForm): IFault | undefined {
  if (!isName(firstName)) return { field: 'firstName', message: 'ENTER_FIRST_NAME' };
  if (!isName(lastName)) return { field: 'lastName', message: 'ENTER_LAST_NAME' };
  if (!isEmail(email)) return { field: 'email', message: 'ENTER_VALID_EMAIL' };
  if (!firstName.trim()) return { field: 'firstName', message: 'ENTER_FIRST_NAME', stays: true };
  if (!lastName.trim()) return { field: 'lastName', message: 'ENTER_LAST_NAME', stays: true };
  if (password.length < MIN_PASSWORD_LENGTH) return { field: 'password', message: 'INVALID_PASSWORD' };
  return undefined;
}

/** By the rule of web forms. */
export function isEmail(text: string): boolean {
  const field = Object.assign(document.createElement('input'), { type: 'email', required: true, value: text });
  return field.checkValidity();
}

function isName(text: string): boolean {
  return text.length >= 3 && text.length <= 20;
}
