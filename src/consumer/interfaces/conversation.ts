/** Every conversation id begins with it; the ids of customer, kitchen owner and kitchen follow. */
export const CONVERSATION_PREFIX = 'parlavo_';

/** Written by the document store's own clock; absent until it has confirmed the write. */
export type ServerTime = { seconds: number; nanoseconds: number } | null;

export interface IConversation {
  id: string;
  /** Account ids of the two participants. */
  chatContainIDs: [string, string];
  created: ServerTime;
  creator: IChatUser;
  has_unread_messages: boolean;
  isGroupConversation: boolean;
  lastMessage: IChatMessage | null;
  lastMessageShown: boolean;
  thumb: string;
  title: string;
  typing: { status: boolean; user: Partial<IChatUser> | null };
  unread_count: number;
  updated: ServerTime;
  /** The creator first. */
  users: IChatUser[];
}

export interface IChatUser {
  id: number;
  username: string;
  thumb: string;
  isCreator: boolean;
  isKitchen: boolean;
  isWatchingConv: boolean;
  kitchenId: number | null;
  unread_count: number;
  device_token: string;
}

export interface IChatMessage {
  id: string;
  type: 'text' | 'custom_menu';
  content: string;
  html_content: string;
  delivered: boolean;
  seen: boolean;
  user: IChatUser;
  /** A text until the message is stored. */
  created: ServerTime | string;
  created_formatted: string;
  updated: ServerTime;
  /** JSON text of the menu of a "custom_menu" message. */
  params: string | null;
}
