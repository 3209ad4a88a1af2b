import type { AlertType } from './enums';

/** A notice in the list of alerts. */
export interface IAlert {
  id: number;
  type: AlertType;
  /** The menu or order that it is about. */
  keyId: number;
  /** May hold simple HTML. */
  message: string;
  dateAdded: string;
}
