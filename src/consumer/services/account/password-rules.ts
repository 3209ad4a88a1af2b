export const MIN_PASSWORD_LENGTH = 6;

/** What is sent has no blanks at its ends, so blanks alone are no password. */
function isLongEnough(typed: string): boolean {
  return typed.length >= MIN_PASSWORD_LENGTH && typed.trim() !== '';
}

/** The key of the reason why a new password, typed twice, cannot be taken, and the field that is at fault. */
export function refusalOf<Field extends string>(
  [name, password]: [Field, string],
  [againName, again]: [Field, string],
): { field: Field; message: string } | undefined {
  if (!isLongEnough(password)) return { field: name, message: 'CHANGE_PASSWORD_VALIDATION_ERROR_1' };
  const isSame = again.trim() === password.trim() && isLongEnough(again);
  return isSame ? undefined : { field: againName, message: 'CHANGE_PASSWORD_VALIDATION_ERROR_2' };
}
