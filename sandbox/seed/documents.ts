/*
 * Fills the document store with starting data: settings for customers, rating entries, one setting
 * for a business user, and a chat between customer 1001 and Omar's kitchen. The chat takes its
 * names and thumbs from other records through need, so customers 1001 and 1002 and kitchen 101
 * have to be stored before seedDocuments runs.
 */
import { CONVERSATION_PREFIX, type IChatUser } from '../../src/consumer/interfaces/conversation';
import { toTime } from '../documents/values';
import { type World } from '../world';

const rated = [
  '3001-RATE-A-KITCHEN',
  '3002-RATE-A-KITCHEN',
  '201-RATE-A-GUEST',
  '202-RATE-A-GUEST',
  '203-RATE-A-GUEST',
];

/** Who wrote what, and how many minutes ago. */
const talk: [from: number, text: string, minutes: number][] = [
  [1001, 'Hi Omar! Is there garlic in the shawarma marinade?', 190],
  [1002, 'A little. I can make yours without, it only needs to marinate separately.', 184],
  [1001, 'That would be wonderful, thank you.', 181],
  [1002, 'Done. It will be ready when you come.', 26],
];

export function seedDocuments(world: World): void {
  const { store, clock } = world;
  // Copies only the top level of data, so nested objects such as the chat users are still shared
  // between the documents handed over.
  const put = (id: string, data: object) => store.documents.put({ id, version: 1, data: { ...data } });

  for (const { id } of store.customers.all()) {
    // Leaves out 1003 to 1013, the owners of kitchens 102 to 112.
    if (id <= 1002 || id >= 1014) put(`users/${id}`, { customer_order_status_changed: 'true' });
  }
  for (const id of rated) {
    const [number, ...words] = id.split('-');
    // The id 3001-RATE-A-KITCHEN gives the field -RATE-A-KITCHEN with the number 3001.
    put(`ratings-review/${id}`, { [`-${words.join('-')}`]: Number(number) });
  }
  put('business-users/1002', { IsCODPopupShow: true });

  const chatUser = (id: number, more: Partial<IChatUser>): IChatUser => ({
    id,
    username: store.customers.need(id).firstName,
    thumb: store.customers.need(id).thumbUrl,
    isCreator: false,
    isKitchen: false,
    isWatchingConv: false,
    kitchenId: null,
    unread_count: 0,
    device_token: '',
    ...more,
  });
  const users = [
    chatUser(1001, { isCreator: true, unread_count: 1 }),
    chatUser(1002, { username: store.kitchens.need(101).businessName, isKitchen: true, kitchenId: 101 }),
  ];
  const path = `conversations/${CONVERSATION_PREFIX}C-1001_KC-1002_K-101`;
  const messages = talk.map(([from, content, minutes], index) => {
    const at = new Date(clock.now() - minutes * 60_000);
    // Only the last message is unread, which has to agree with unread_count 1 for customer 1001
    // and with has_unread_messages.
    const isRead = index < talk.length - 1;
    return {
      id: `00000000-0000-4000-8000-00000000090${index + 1}`,
      type: 'text',
      content,
      html_content: content,
      delivered: isRead,
      seen: isRead,
      user: users.find(({ id }) => id === from),
      created: toTime(at),
      created_formatted: `${at.toISOString().slice(0, 19)}+00:00`,
      updated: toTime(at),
      params: null,
    };
  });
  for (const message of messages) put(`${path}/messages/${message.id}`, message);
  // Repeats the newest message and its time, so both follow when talk gets another line.
  put(path, {
    chatContainIDs: users.map(({ id }) => String(id)),
    created: messages[0]!.created,
    creator: users[0],
    has_unread_messages: true,
    id: path.split('/')[1],
    isGroupConversation: false,
    lastMessage: messages.at(-1),
    lastMessageShown: false,
    thumb: '',
    title: '',
    typing: { status: false, user: {} },
    unread_count: 0,
    updated: messages.at(-1)!.created,
    users,
  });
}
