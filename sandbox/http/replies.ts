/** The envelope of every backend reply; a caller that reads nothing gets {}. */
export const ok = (data: unknown = {}) => ({ status: 'ok', data });

/** "No" to a request that was understood: HTTP 200 with a code that the app shows in the user's language. */
export class Refusal extends Error {
  constructor(
    readonly code: string,
    readonly more: object = {},
  ) {
    super(code);
  }
}

export function refuse(code: string, more?: object): never {
  throw new Refusal(code, more);
}

/** A real HTTP error. The app takes it for a failed connection, so there are few. */
export class HttpError extends Error {
  constructor(
    readonly statusCode: number,
    readonly body: object,
  ) {
    super(`HTTP ${statusCode}`);
  }
}

export const unauthorized = () => new HttpError(401, { status: 'error', data: { code: 'unauthorized' } });
