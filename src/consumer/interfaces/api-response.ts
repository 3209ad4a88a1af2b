/** The envelope of every reply. A refusal carries its code in `data.code`. */
export interface IApiResponse<Data = unknown> {
  status: 'ok' | 'error';
  data: Data;
}

export interface IRefusal {
  code: string;
  msg?: string;
}

/** A page of a list. */
export interface IPaged<Item> {
  items: Item[];
  hasNextPage: boolean;
}
