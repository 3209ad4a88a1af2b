import type { PushKind } from './enums';

/** What a push notification tells the app. Values that came as text are texts, ids included. */
export interface IPushPayload {
  type: PushKind;
  orderId?: string;
  /** The order's id, under the name that an alert has for it. */
  keyId?: string;
  /** "False": meant for the host. */
  isCustomer?: string;
  convId?: string;
  username?: string;
  thumbUrl?: string;
  /** The text that the notification showed. */
  msg?: string;
}
