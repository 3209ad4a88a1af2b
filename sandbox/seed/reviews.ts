/*
 * Turns two fixed tables into store records: what customers wrote about kitchens, and what
 * kitchens wrote about customers. Both tables hold only ids, and the names are looked up while
 * seeding, so people and kitchens must be in the store first. Each record gets the present time as
 * its date and keeps its age, such as "-2d 20:10", beside it in `relative`.
 */
import { type World } from '../world';

/** What guests wrote: kitchen, guest, stars, text, how long ago, and what the kitchen answered. */
type SeedReview = [
  businessId: number,
  customerId: number,
  rating: number,
  comment: string,
  ago: string,
  reply?: string,
];

/**
 * Each kitchen's rows run from newest to oldest. Kitchen 102 has 23 of them on purpose of paging:
 * seed.spec.ts expects pages of 10, 10, 3 and 0, so a row more or less for that kitchen changes
 * the test. Some rows cover the edges: an empty comment (101, "-23d 12:45") and a rating of 0
 * (102, "-30d 21:15").
 */
const reviews: SeedReview[] = [
  [
    101,
    1001,
    5,
    'The garlic sauce alone is worth the trip. Still warm when it arrived.',
    '-2d 20:10',
    'Thank you, Mia! I put an extra cup in your next bag.',
  ],
  [101, 1014, 5, 'Best shawarma I have had outside of Beirut. Generous portion, too.', '-5d 19:40'],
  [
    101,
    1015,
    4,
    'Lovely falafel, crisp outside and green inside. I would have liked more pickles.',
    '-9d 18:30',
    'More pickles it is. Just write it in the note.',
  ],
  [101, 1016, 5, 'Omar waited for me although I was twenty minutes late. Great food and great person.', '-16d 13:15'],
  [101, 1017, 4, '', '-23d 12:45'],
  [101, 1018, 5, 'We order here every Friday now.', '-31d 19:20'],
  [
    102,
    1001,
    5,
    'The lamb fell off the bone. Exactly as spicy as I had asked for.',
    '-1d 21:05',
    'So happy to hear that. See you soon!',
  ],
  [102, 1014, 5, 'Tastes like my neighbour’s cooking in Lahore, and I have missed that for ten years.', '-3d 20:30'],
  [102, 1015, 5, 'Fresh ginger, fresh chillies, fresh naan. Nothing to add.', '-4d 19:10'],
  [
    102,
    1016,
    4,
    'Very good, but bring water. "Medium" is hot here.',
    '-6d 18:50',
    'Next time order it "mild", that is what my children eat.',
  ],
  [102, 1017, 5, 'The pulao is fragrant and every grain stands alone.', '-7d 13:20'],
  [102, 1018, 5, 'Pickup was quick and the bag was packed with care.', '-8d 19:45'],
  [
    102,
    1019,
    3,
    'Good taste, but my order was fifteen minutes late.',
    '-10d 20:15',
    'I am sorry, the oven took its time that day. Your next naan is on me.',
  ],
  [102, 1020, 5, 'Ordered for six people and there was enough for eight.', '-12d 18:05'],
  [102, 1014, 5, 'Second time this month. The samosas are dangerous.', '-14d 17:40'],
  [102, 1015, 4, 'A little salty this time, still my favourite kitchen.', '-17d 19:25'],
  [102, 1016, 5, 'You can taste that the spices are ground by hand.', '-19d 20:00'],
  [102, 1017, 5, 'My children ask for "the rice lady" now.', '-21d 18:35', 'That made my day!'],
  [102, 1018, 4, 'Rich and filling. I keep half of it for lunch.', '-25d 13:10'],
  [102, 1019, 5, 'She remembered that I do not eat coriander. Who does that?', '-28d 19:55'],
  [102, 1020, 0, 'I could not pick it up in the end, but Amina was kind about it.', '-30d 21:15'],
  [102, 1014, 5, 'Perfect on a rainy evening.', '-34d 20:25'],
  [102, 1015, 5, 'The raita is so good that I drink what is left.', '-38d 19:05'],
  [102, 1016, 4, 'Solid home food at a fair price.', '-42d 18:20'],
  [102, 1017, 5, 'I had never eaten karahi before. Now I cook worse food than ever, because why bother.', '-47d 20:45'],
  [102, 1018, 5, 'Friendly, clean, delicious.', '-53d 12:50'],
  [102, 1019, 4, 'Tender meat and a sauce with depth. The naan was a bit cold after my bike ride.', '-60d 19:35'],
  [102, 1020, 5, 'Worth every minute of waiting.', '-66d 20:55'],
  [
    102,
    1014,
    5,
    'My first order on Kitchnest and it made me stay.',
    '-75d 18:15',
    'And it was one of my first, too. Thank you!',
  ],
  [103, 1015, 5, 'Real corn tortillas! The chipotle is smoky, not just hot.', '-3d 13:30'],
  [
    103,
    1016,
    5,
    'Rosa gave me a taste of the mole while I waited. I am coming back for it.',
    '-11d 18:40',
    'Saturday. Bring a friend.',
  ],
  [103, 1017, 4, 'Very good enchiladas, hard to eat in the car.', '-26d 12:25'],
  [104, 1018, 5, 'My lips were tingling for an hour. In a good way.', '-4d 19:50'],
  [104, 1019, 4, 'Silky tofu, plenty of rice. Arrived hot.', '-18d 20:20'],
  [
    105,
    1014,
    5,
    'Seven layers, I counted. The best Sunday in a long time.',
    '-6d 14:30',
    'You forgot to count the béchamel. Grazie, Ben!',
  ],
  [105, 1020, 5, 'Marta’s table feels like family after ten minutes.', '-13d 15:10'],
  [105, 1016, 4, 'Wonderful minestrone. Bring an appetite, she does not accept half plates.', '-27d 13:45'],
  [106, 1017, 5, 'Beautifully packed, and the rice is perfect.', '-5d 12:35'],
  [106, 1015, 5, 'Broth and noodles in two bowls: somebody has thought about this.', '-20d 19:15'],
  [107, 1018, 5, 'Crisp like glass. The coconut chutney is made while you wait.', '-15d 10:20'],
  [108, 1019, 5, 'Smoky, hot and happy. Grace sings while she cooks.', '-7d 18:55'],
  [108, 1014, 4, 'Huge portion of jollof, sweet plantain. Next time with less pepper for me.', '-22d 19:00'],
  [109, 1020, 5, 'We stayed for three hours and left with a jar of olives.', '-8d 21:30'],
  [111, 1016, 5, 'Order four things and share. The prawns go first.', '-9d 20:05'],
  [
    112,
    1017,
    5,
    'Gone by one o’clock, and now I know why.',
    '-10d 13:05',
    'Come at eleven. I keep the burnt ends for early birds.',
  ],
];

/** What kitchens wrote about their guests. */
const guestReviews: [
  businessId: number,
  customerId: number,
  orderId: number,
  rating: number,
  comment: string,
  ago: string,
][] = [
  [102, 1001, 3001, 5, 'On time and very friendly.', '-1d 21:30'],
  [101, 1001, 3002, 4, 'A kind guest. The bell was hard to find.', '-2d 20:40'],
  [101, 1015, 3007, 5, 'Always brings her own box.', '-5d 20:15'],
  [101, 1016, 3008, 4, 'Came a little late, but called before.', '-6d 19:10'],
];

/**
 * Ties a review to its order. The key is the kitchen id, a space and the exact `ago` text of the
 * row in `reviews`, so whoever edits one of these times must edit it here as well; otherwise the
 * review silently falls back to order 0. The customer is not part of the key, so no second review
 * of the same kitchen may carry the same `ago`. The same two orders, 3001 and 3002, also appear in
 * `guestReviews`.
 */
const ratedOrders: Record<string, number> = { '102 -1d 21:05': 3001, '101 -2d 20:10': 3002 };

/**
 * Must run after the customers and kitchens are seeded, because both loops look them up with
 * `need`. The clock is read once, so all records share one absolute time and differ only in
 * `relative`.
 */
export function seedReviews({ store, clock }: World): void {
  const now = clock.time();
  // A row without an answer has no sixth element; the default turns that into null, so `reply` is
  // never undefined in the record.
  for (const [businessId, customerId, rating, comment, ago, reply = null] of reviews) {
    const { firstName, thumbUrl } = store.customers.need(customerId);
    // Name and photo come from the customer record as it is now; the row itself holds neither. For
    // the order, "102 -1d 21:05" finds 3001, while "101 -5d 19:40" is not in the table and gives
    // 0.
    store.reviews.add({
      businessId,
      customerId,
      orderId: ratedOrders[`${businessId} ${ago}`] ?? 0,
      name: firstName,
      thumbUrl,
      comment,
      reply,
      rating,
      dateAdded: now,
      dateUpdated: now,
      relative: { dateAdded: ago, dateUpdated: ago },
    });
  }
  // Here the roles are swapped: the kitchen is the author, so `name` is its business name, and
  // `customerId` is the person who was rated. The order id stands in the row itself and needs no
  // lookup. These records carry no `dateUpdated`, hence the shorter `relative`.
  for (const [businessId, customerId, orderId, rating, comment, ago] of guestReviews) {
    const name = store.kitchens.need(businessId).businessName;
    const relative = { dateAdded: ago };
    store.guestReviews.add({ businessId, customerId, orderId, name, rating, comment, dateAdded: now, relative });
  }
}
