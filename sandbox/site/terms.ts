/**
 * Holds the wording of the sandbox's terms and privacy notes as plain data, apart from any markup.
 * Both lists consist of pairs with the heading first and its paragraph second, in reading order.
 * Nothing is computed here, so a change of wording needs no change of code.
 */
type Section = [heading: string, text: string];

/** What the public site says in this world; the real site has the texts that count. */
export const terms: Section[] = [
  [
    'Who we are',
    'Kitchnest brings together people who cook at home and people who like to eat well. The cook sells the food; we run the place where you meet.',
  ],
  ['Orders', 'An order is binding once the kitchen has accepted it. Until then you can cancel it free of charge.'],
  [
    'Payment',
    'Your card is charged when the kitchen accepts, not before. With cash you pay the cook when you get your food.',
  ],
  ['Allergies', 'Dishes are made in private kitchens. Ask the cook before you order if you have to avoid anything.'],
  ['Good manners', 'Be on time, be kind, and rate fairly. Accounts that harm others are closed.'],
];

/**
 * Has the same shape as `terms`, so one piece of code can lay out both. Swapping heading and text
 * would still compile, as both are strings.
 */
export const privacy: Section[] = [
  [
    'What we keep',
    'Your name, your contact details, your orders and your messages, because the kitchens need them to serve you.',
  ],
  [
    'Where you are',
    'Your position is used to show kitchens near you. Kitchens see your address only when they deliver to it.',
  ],
  ['Your card', 'Card numbers go straight to the payment service. We keep the brand and the last four digits.'],
  ['Your photos', 'Photos of your identity card are seen by the people who check them and by nobody else.'],
  ['Leaving', 'Write to support when you want your account and everything in it deleted.'],
];
