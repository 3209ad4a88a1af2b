/** The envelope of every reply. Its `status` tells whether `data` is what was asked for. */
export type IApiResponse<Data = unknown> = { status: 'ok'; data: Data } | { status: 'error'; data: IRefusal };

/** Why the server refused. The code is also the key of a text for the user. */
interface IRefusal {
  code: string;
  /** Only about cards: the reason in words. */
  msg?: string;
  errorReason?: string;
}

/** A page of a list. */
export interface IPaged<Item> {
  items: Item[];
  hasNextPage: boolean;
}
