/** The kitchens of a full world and what they cook. */

export interface SeedDish {
  /**
   * Becomes the id of the menu record and, through keyOf, its key, so it has to be unique across
   * all kitchens and not just within one. The dishes run from 201 to 243 without a gap. menuRecord
   * also derives the posting minute from it, as 59 minus the id modulo 50: dish 201 gets 09:58 and
   * dish 243 gets 09:16. The minutes start again at 59 with id 250, so a kitchen with dishes on
   * both sides of that number would lose its posting order.
   */
  id: number;
  /**
   * Copied unchanged to the menu record. Seeded orders refer to a dish by its id, so a title can
   * be reworded without touching them. Renumbering a dish is different: each offerId that points
   * at it has to change too, such as the 201 in orders 3002 to 3007.
   */
  title: string;
  /**
   * Copied to the menu record as it stands, with no trimming or shortening. Some texts say in
   * words what another field says in data, and nothing keeps the two in step. Dish 224 is
   * described as free of charge and has price 0, and dish 209 takes all morning and has a
   * cookingTime of 90, so change such pairs together.
   */
  description: string;
  /**
   * An amount in whole units of the kitchen's currency, with decimals where needed: 12.5 for the
   * shawarma plate. The currency itself is not stated here. Kitchen 106 is switched to JPY in
   * menus.ts, which is why its dishes cost 1400, 1200 and 800 while the others stay below 20. This
   * differs from deliveryFee, which is kept in hundredths and divided by 100 when seedOrders adds
   * it to a total. Zero is a valid price and marks the free tasting portion, dish 224.
   */
  price: number;
  /** Name of the drawing. */
  picture: string;
  /**
   * The order matters, because menuRecord takes the first entry as the single categoryId and keeps
   * the full list beside it. Falafel Box with 2, 16 and 7 is therefore filed under 2. Give at
   * least one entry: with an empty list categoryId would be undefined, and the non-null assertion
   * there hides that from the type checker. A dish does not inherit from its kitchen, so Lentil
   * Soup can list 10 although kitchen 101 does not.
   */
  categories: number[];
  /**
   * One string with commas between the words and no spaces, not an array like categories.
   * menuRecord passes it on without splitting or cleaning it, so a space typed after a comma would
   * end up in the record.
   */
  tags: string;
  /** Minutes. */
  cookingTime: number;
  /** Served from 5 to 9 in the evening instead of all day. */
  evening?: boolean;
  /** Cooked once, some days ago. */
  past?: boolean;
}

/**
 * The short form of a kitchen, holding just what differs from one to the next. kitchenRecord in
 * menus.ts adds the defaults, opening hours, image paths and keys, and then lays the entry from
 * special over the result. Fees, currency, ratings and the switches for pickup or delivery
 * therefore belong in special under the same id, not here. A field added to this interface has no
 * effect until kitchenRecord also copies it.
 */
export interface SeedKitchen {
  /**
   * Ties together data in several places, so renumbering a kitchen means following it through all
   * of them. It selects the entry in special, gives the kitchen its key, and yields the location
   * id as ten times the id plus 1: kitchen 101 gets location 1011. Kitchen 112 gets 1121, which
   * leaves 1122 free for its market stall. It also sets the age of the record, so kitchen 101 was
   * added 101 days ago and kitchen 112 was added 112 days ago. The seeded chat looks up kitchen
   * 101 by number.
   */
  id: number;
  /**
   * The id is that of a customer, and it links the kitchen and its manager entry to that person.
   * Owners run from 1002 to 1013, one for each kitchen. seedDocuments skips the numbers 1003 to
   * 1013 when it writes user settings, so a new owner outside that range would be treated like an
   * ordinary customer there. The face is a file name without its ending and serves two images:
   * omar gives the cover kitchens/omar.webp and the thumb people/omar.svg. kitchenRecord does not
   * read the first and last name.
   */
  owner: { id: number; firstName: string; lastName: string; face: string };
  /**
   * Stored as businessName. For kitchen 101 it is also the name under which Omar appears in the
   * seeded chat, because seedDocuments replaces his first name with the name of the kitchen.
   * Changing it here changes the chat as well.
   */
  name: string;
  /**
   * Stored as businessDescription, a different field name from the one used for dishes. The text
   * can promise things that are set elsewhere: Marta asks for a verified ID, and the matching rule
   * is the businessRules entry of kitchen 105 in special. Daniel mentions a market stall, which
   * seedKitchens adds as a further location. Rewording the text changes neither.
   */
  description: string;
  /**
   * Just the street line. The position on the map is not looked up from it but calculated from the
   * away offsets, starting at the place in the world's settings. Moving a kitchen therefore takes
   * two edits, one to the street and one to the offsets, and nothing checks that they agree.
   */
  address1: string;
  /** Kilometres north and east of the place. */
  away: [north: number, east: number];
  /**
   * Belongs to the kitchen as a whole and is written separately from the lists of its dishes.
   * Neither is calculated from the other, so a category added to a dish does not show up here by
   * itself: kitchen 111 lists 1 and 15, while three of its desserts also carry 9. kitchenRecord
   * passes on this same array and not a copy, so code that changes the list in place could change
   * the seed data too.
   */
  categories: number[];
  /**
   * The order has two effects. The first three dishes that have a picture supply the photos that
   * follow the cover in dineInPhotos, so kitchen 111 with its fifteen dishes shows rolls, pho and
   * sandwich. If no dish has a picture, as in kitchen 110, that list stays empty and even the
   * cover is left out of it. Ids should also rise down the list, because the posting minute falls
   * as the id grows, and this is what makes later dishes older.
   */
  dishes: SeedDish[];
}

/**
 * Sorted by distance from the place, nearest first. The offsets are legs of a right triangle, so
 * kitchen 105 with 1.84 north and 1.84 east is about 2.6 km away, between kitchen 104 at 2.4 and
 * kitchen 106 at about 3.1. The list goes from 0.8 km for kitchen 101 to 11 km for kitchen 112. In
 * each kitchen the last dish is the one marked past, and the rest repeat daily. Kitchen 110 covers
 * the case without pictures and kitchen 111 the case of a long menu. Keep these cases when
 * editing, since other seed data refers to kitchens and dishes by number.
 */
export const kitchens: SeedKitchen[] = [
  {
    id: 101,
    owner: { id: 1002, firstName: 'Omar', lastName: 'Host', face: 'omar' },
    name: "Omar's Home Kitchen",
    description:
      'Levantine cooking the way my grandmother taught me in Tripoli: slow marinades, fresh herbs and bread from my own oven. I cook for ten people a day, so everything is made to order.',
    address1: '1420 NW Hoyt Street',
    away: [0.8, 0],
    categories: [2, 16, 8],
    dishes: [
      {
        id: 201,
        title: 'Chicken Shawarma Plate',
        description:
          'Chicken thighs marinated overnight in yoghurt, cumin and cardamom, roasted until the edges are crisp. With garlic sauce, pickled turnips, tomatoes and warm flatbread.',
        price: 12.5,
        picture: 'shawarma',
        categories: [2, 16, 8],
        tags: 'chicken,halal,garlic',
        cookingTime: 35,
      },
      {
        id: 202,
        title: 'Falafel Box',
        description:
          'Eight falafel fried to order from soaked chickpeas, parsley and coriander. With hummus, tahini, cucumber salad and pickles.',
        price: 9,
        picture: 'falafel',
        categories: [2, 16, 7],
        tags: 'vegan,chickpeas',
        cookingTime: 20,
        evening: true,
      },
      {
        id: 203,
        title: 'Lentil Soup',
        description:
          'Red lentils with carrots and cumin, finished with lemon and a spoon of browned onions. Comes with toasted flatbread.',
        price: 8,
        picture: 'lentils',
        categories: [2, 10, 7],
        tags: 'vegan,soup',
        cookingTime: 30,
        past: true,
      },
    ],
  },
  {
    id: 102,
    owner: { id: 1003, firstName: 'Amina', lastName: 'Siddiqui', face: 'amina' },
    name: "Amina's Home Kitchen",
    description:
      'Lahori home food, cooked in small pots and never rushed. I grind my own spices every week and will happily make your dish milder or hotter.',
    address1: '815 NE Couch Street',
    away: [0, 1.2],
    categories: [1, 11, 8],
    dishes: [
      {
        id: 204,
        title: 'Lamb Karahi',
        description:
          'Tender lamb cooked down with tomatoes, green chillies and fresh ginger until the sauce clings to the meat. With one naan.',
        price: 14,
        picture: 'karahi',
        categories: [1, 11, 8],
        tags: 'lamb,halal,spicy',
        cookingTime: 50,
      },
      {
        id: 205,
        title: 'Vegetable Pulao',
        description:
          'Basmati rice steamed with peas, carrots, cloves and cinnamon. Served with cucumber raita and a slice of lemon.',
        price: 10,
        picture: 'pulao',
        categories: [1, 11, 7],
        tags: 'vegetarian,rice',
        cookingTime: 35,
      },
      {
        id: 206,
        title: 'Potato Samosas',
        description:
          'Four samosas with potatoes, peas and crushed coriander seed in a flaky crust, with mint and tamarind chutney.',
        price: 7,
        picture: 'samosas',
        categories: [1, 11, 7],
        tags: 'vegetarian,snack',
        cookingTime: 30,
        past: true,
      },
    ],
  },
  {
    id: 103,
    owner: { id: 1004, firstName: 'Rosa', lastName: 'Delgado', face: 'rosa' },
    name: "Rosa's Home Kitchen",
    description:
      'Puebla in Portland. Corn tortillas pressed by hand, salsas made in the morning, and always a pot of beans on the stove.',
    address1: '2630 SW Corbett Avenue',
    away: [-1.9, 0],
    categories: [3, 17],
    dishes: [
      {
        id: 207,
        title: 'Chicken Tinga Tacos',
        description:
          'Three soft corn tortillas with chicken simmered in tomato and smoky chipotle, topped with avocado, onion and fresh cheese.',
        price: 11,
        picture: 'tacos',
        categories: [3, 17],
        tags: 'chicken,corn',
        cookingTime: 25,
      },
      {
        id: 208,
        title: 'Black Bean Enchiladas',
        description:
          'Corn tortillas rolled around black beans and sweet potato, baked in green tomatillo sauce and finished with sour cream.',
        price: 10,
        picture: 'enchiladas',
        categories: [3, 17, 7],
        tags: 'vegetarian,beans',
        cookingTime: 30,
      },
      {
        id: 209,
        title: 'Pork Tamales',
        description:
          'Two tamales steamed in the husk, filled with pork in red chilli sauce. A weekend dish that takes all morning.',
        price: 9,
        picture: 'tamales',
        categories: [3, 17],
        tags: 'pork,corn',
        cookingTime: 90,
        past: true,
      },
    ],
  },
  {
    id: 104,
    owner: { id: 1005, firstName: 'Lin', lastName: 'Zhao', face: 'lin' },
    name: "Lin's Home Kitchen",
    description:
      'Sichuan classics from a family of cooks in Chengdu. I roast the peppercorns on the day, so expect them to tingle.',
    address1: '2905 W Burnside Street',
    away: [0, -2.4],
    categories: [1, 13],
    dishes: [
      {
        id: 210,
        title: 'Mapo Tofu',
        description:
          'Silken tofu in a glossy sauce of fermented beans, minced pork and Sichuan pepper, over steamed rice. Also without meat: just write a note.',
        price: 10,
        picture: 'tofu',
        categories: [1, 13],
        tags: 'tofu,spicy',
        cookingTime: 20,
      },
      {
        id: 211,
        title: 'Pan-Fried Dumplings',
        description:
          'Ten dumplings with pork and cabbage, crisp below and soft on top. With black vinegar and chilli oil.',
        price: 9,
        picture: 'dumplings',
        categories: [1, 13],
        tags: 'pork,snack',
        cookingTime: 25,
        past: true,
      },
    ],
  },
  {
    id: 105,
    owner: { id: 1006, firstName: 'Marta', lastName: 'Conti', face: 'marta' },
    name: "Marta's Home Kitchen",
    description:
      'Sunday lunch from Bologna on any day of the week. You are welcome at my table, so I like to know who is coming: guests need a verified ID.',
    address1: '1733 NE Broadway',
    away: [1.84, 1.84],
    categories: [4, 18],
    dishes: [
      {
        id: 212,
        title: 'Lasagne',
        description:
          'Seven thin layers of fresh pasta with a ragù that simmers for four hours, béchamel and aged Parmesan. A corner piece if you ask early.',
        price: 13,
        picture: 'lasagne',
        categories: [4, 18],
        tags: 'beef,pasta',
        cookingTime: 60,
      },
      {
        id: 213,
        title: 'Minestrone',
        description:
          'Thick vegetable soup with borlotti beans, courgettes and small pasta. With a piece of crusty bread and good olive oil.',
        price: 7,
        picture: 'minestrone',
        categories: [4, 18, 10, 7],
        tags: 'vegetarian,soup',
        cookingTime: 40,
      },
      {
        id: 214,
        title: 'Spaghetti al Pomodoro',
        description:
          'Spaghetti with sweet tomatoes, basil and nothing else that would get in the way. Grated Parmesan comes on the side.',
        price: 9,
        picture: 'pasta',
        categories: [4, 18, 7],
        tags: 'vegetarian,pasta',
        cookingTime: 20,
        past: true,
      },
    ],
  },
  {
    id: 106,
    owner: { id: 1007, firstName: 'Yuki', lastName: 'Tanaka', face: 'yuki' },
    name: "Yuki's Home Kitchen",
    description:
      'Quiet Japanese home cooking: good rice, good stock, few ingredients. I change the side dishes with the season.',
    address1: '2140 SE Clinton Street',
    away: [-2.19, 2.19],
    categories: [1, 14],
    dishes: [
      {
        id: 215,
        title: 'Salmon Bento',
        description:
          'Salt-grilled salmon with rice, rolled omelette, spinach in sesame and quick pickles, packed in a box that travels well.',
        price: 1400,
        picture: 'bento',
        categories: [1, 14],
        tags: 'fish,rice',
        cookingTime: 30,
      },
      {
        id: 216,
        title: 'Miso Ramen',
        description:
          'Fresh noodles in a rich miso broth with corn, spring onion and a soft egg. Broth and noodles come in two bowls, so nothing gets soggy.',
        price: 1200,
        picture: 'noodles',
        categories: [1, 14, 10],
        tags: 'noodles,soup',
        cookingTime: 25,
      },
      {
        id: 217,
        title: 'Onigiri Trio',
        description: 'Three rice balls wrapped in crisp seaweed: salmon, pickled plum, and tuna with mayonnaise.',
        price: 800,
        picture: 'onigiri',
        categories: [1, 14],
        tags: 'rice,snack',
        cookingTime: 15,
        past: true,
      },
    ],
  },
  {
    id: 107,
    owner: { id: 1008, firstName: 'Priya', lastName: 'Nair', face: 'priya' },
    name: "Priya's Home Kitchen",
    description:
      'South Indian breakfasts served at any hour. The batter ferments for two days, the chutneys are made while you wait.',
    address1: '2288 NW Thurman Street',
    away: [2.47, -2.47],
    categories: [1, 12, 7],
    dishes: [
      {
        id: 218,
        title: 'Masala Dosa',
        description:
          'A crisp rice and lentil crêpe filled with spiced potatoes, with coconut chutney and a bowl of sambar.',
        price: 9,
        picture: 'dosa',
        categories: [1, 12, 7],
        tags: 'vegan,potatoes',
        cookingTime: 20,
      },
      {
        id: 219,
        title: 'Chana Masala',
        description: 'Chickpeas in a dark tomato and onion sauce with ginger and dried mango, over rice.',
        price: 9,
        picture: 'chana',
        categories: [1, 12, 7],
        tags: 'vegan,chickpeas',
        cookingTime: 35,
        past: true,
      },
    ],
  },
  {
    id: 108,
    owner: { id: 1009, firstName: 'Grace', lastName: 'Okafor', face: 'grace' },
    name: "Grace's Home Kitchen",
    description: 'Party food from Lagos for every Tuesday. Smoky rice, sweet plantain, and pepper as hot as you dare.',
    address1: '3956 N Mississippi Avenue',
    away: [4.2, 0],
    categories: [5],
    dishes: [
      {
        id: 220,
        title: 'Jollof Rice',
        description:
          'Long-grain rice cooked in a smoky sauce of tomatoes, red peppers and thyme, with fried plantain on the side.',
        price: 12,
        picture: 'jollof',
        categories: [5],
        tags: 'rice,spicy',
        cookingTime: 45,
      },
      {
        id: 221,
        title: 'Pepper Chicken',
        description:
          'Two chicken legs, first simmered, then fried and tossed in a sauce of roasted peppers and onions.',
        price: 13,
        picture: 'chicken',
        categories: [5],
        tags: 'chicken,spicy',
        cookingTime: 40,
        past: true,
      },
    ],
  },
  {
    id: 109,
    owner: { id: 1010, firstName: 'Sofia', lastName: 'Papadakis', face: 'sofia' },
    name: "Sofia's Home Kitchen",
    description:
      'Recipes from my mother’s taverna in Chania, with olive oil from our own trees. The table is long and always full.',
    address1: '4310 SE Belmont Street',
    away: [0, 4.8],
    categories: [4, 19],
    dishes: [
      {
        id: 222,
        title: 'Moussaka',
        description:
          'Baked layers of aubergine, potato and cinnamon-scented minced lamb under a golden crust. Rests for an hour so that it cuts cleanly.',
        price: 13,
        picture: 'moussaka',
        categories: [4, 19],
        tags: 'lamb,aubergine',
        cookingTime: 75,
      },
      {
        id: 223,
        title: 'Village Salad',
        description:
          'Tomatoes, cucumber, olives and a thick slice of feta with oregano. Bread for the juices at the bottom.',
        price: 8,
        picture: 'salad',
        categories: [4, 19, 7],
        tags: 'vegetarian,salad',
        cookingTime: 10,
        past: true,
      },
    ],
  },
  {
    id: 110,
    owner: { id: 1011, firstName: 'Anna', lastName: 'Kowalska', face: 'anna' },
    name: "Anna's Home Kitchen",
    description:
      'Brand new here. Come and try a small portion on the house while I find out what the neighbourhood likes.',
    address1: '8012 SW Capitol Highway',
    away: [-5.5, 0],
    categories: [4, 20],
    dishes: [
      {
        id: 224,
        title: 'Tasting Portion',
        description: 'Three pierogi of the day with butter and onions, free of charge. Tell me how you like them.',
        price: 0,
        picture: '',
        categories: [4, 20],
        tags: 'snack',
        cookingTime: 15,
      },
      {
        id: 225,
        title: 'Beetroot Soup',
        description: 'Clear, sweet and sour, with small mushroom dumplings.',
        price: 6,
        picture: '',
        categories: [4, 20, 10],
        tags: 'vegetarian,soup',
        cookingTime: 40,
        past: true,
      },
    ],
  },
  {
    id: 111,
    owner: { id: 1012, firstName: 'Thuy', lastName: 'Nguyen', face: 'thuy' },
    name: "Thuy's Home Kitchen",
    description: 'Street food from Saigon in small portions. Order three or four for one person and share the rest.',
    address1: '5120 SW Scholls Ferry Road',
    away: [0, -6.3],
    categories: [1, 15],
    dishes: [
      {
        id: 226,
        title: 'Summer Rolls',
        description: 'Two rice paper rolls with prawns, herbs and cool noodles. Peanut sauce for dipping.',
        price: 7,
        picture: 'rolls',
        categories: [1, 15],
        tags: 'prawns,fresh',
        cookingTime: 15,
      },
      {
        id: 227,
        title: 'Small Beef Pho',
        description: 'A cup of clear, star-anise-scented broth with rice noodles and thin slices of beef.',
        price: 8,
        picture: 'pho',
        categories: [1, 15, 10],
        tags: 'beef,noodles',
        cookingTime: 15,
      },
      {
        id: 228,
        title: 'Half Banh Mi',
        description: 'Crisp bread with lemongrass pork, pickled carrots, cucumber and coriander.',
        price: 6,
        picture: 'sandwich',
        categories: [1, 15],
        tags: 'pork,bread',
        cookingTime: 10,
      },
      {
        id: 229,
        title: 'Lemongrass Chicken',
        description: 'Two grilled drumsticks with lemongrass, garlic and a little honey.',
        price: 9,
        picture: 'chicken',
        categories: [1, 15],
        tags: 'chicken,grill',
        cookingTime: 25,
      },
      {
        id: 230,
        title: 'Green Papaya Salad',
        description: 'Shredded papaya with mint, lime and roasted peanuts. Light and sharp.',
        price: 6,
        picture: 'salad',
        categories: [1, 15, 7],
        tags: 'vegan,fresh',
        cookingTime: 10,
      },
      {
        id: 231,
        title: 'Coconut Rice',
        description: 'Jasmine rice cooked in coconut milk, with toasted sesame.',
        price: 5,
        picture: 'coconutRice',
        categories: [1, 15, 7],
        tags: 'vegan,rice',
        cookingTime: 20,
      },
      {
        id: 232,
        title: 'Salt and Pepper Prawns',
        description: 'Six prawns in a thin, crisp coat with garlic, chilli and spring onion.',
        price: 11,
        picture: 'prawns',
        categories: [1, 15],
        tags: 'prawns,fried',
        cookingTime: 15,
      },
      {
        id: 233,
        title: 'Steamed Dumplings',
        description: 'Four soft dumplings with mushrooms and pork under fried shallots.',
        price: 7,
        picture: 'dumplings',
        categories: [1, 15],
        tags: 'pork,snack',
        cookingTime: 20,
      },
      {
        id: 234,
        title: 'Egg Fried Rice',
        description: 'Yesterday’s rice, a hot pan, egg, peas and spring onion. As it should be.',
        price: 6,
        picture: 'friedRice',
        categories: [1, 15, 7],
        tags: 'vegetarian,rice',
        cookingTime: 10,
      },
      {
        id: 235,
        title: 'Grilled Corn',
        description: 'Sweet corn brushed with scallion butter and a pinch of dried shrimp.',
        price: 5,
        picture: 'corn',
        categories: [1, 15],
        tags: 'corn,grill',
        cookingTime: 10,
      },
      {
        id: 236,
        title: 'Peanut Noodles',
        description: 'Cold rice noodles with crushed peanuts, cucumber and a sweet and sour dressing.',
        price: 8,
        picture: 'takeaway',
        categories: [1, 15, 7],
        tags: 'vegan,noodles',
        cookingTime: 10,
      },
      {
        id: 237,
        title: 'Mango Sticky Rice',
        description: 'Warm sticky rice, ripe mango and salted coconut cream.',
        price: 7,
        picture: 'mango',
        categories: [1, 15, 9],
        tags: 'vegan,sweet',
        cookingTime: 20,
      },
      {
        id: 238,
        title: 'Caramel Custard',
        description: 'Silky custard with dark coffee caramel. One spoon is never enough.',
        price: 5,
        picture: 'custard',
        categories: [1, 15, 9],
        tags: 'vegetarian,sweet',
        cookingTime: 40,
      },
      {
        id: 239,
        title: 'Beef Stew with Star Anise',
        description: 'Beef and carrots braised until they fall apart, with a piece of baguette.',
        price: 12,
        picture: 'beefStew',
        categories: [1, 15],
        tags: 'beef,stew',
        cookingTime: 90,
      },
      {
        id: 240,
        title: 'Pandan Waffles',
        description: 'Green, chewy and fragrant, straight from the iron.',
        price: 5,
        picture: 'waffles',
        categories: [1, 15, 9],
        tags: 'vegetarian,sweet',
        cookingTime: 10,
        past: true,
      },
    ],
  },
  {
    id: 112,
    owner: { id: 1013, firstName: 'Daniel', lastName: 'Brooks', face: 'daniel' },
    name: "Daniel's Home Kitchen",
    description:
      'Texas barbecue over oak. I light the smoker at midnight and sell until it is gone. Pick it up at the yard or at the market stall.',
    address1: '10240 SW Barbur Boulevard',
    away: [-11, 0],
    categories: [6],
    dishes: [
      {
        id: 241,
        title: 'Smoked Brisket',
        description:
          'Two thick slices of beef brisket, smoked for twelve hours with salt, pepper and patience. With pickles and white bread.',
        price: 18,
        picture: 'brisket',
        categories: [6],
        tags: 'beef,smoked',
        cookingTime: 30,
      },
      {
        id: 242,
        title: 'Corn Bread',
        description: 'A warm square from the iron skillet with honey butter.',
        price: 5,
        picture: 'bread',
        categories: [6, 9],
        tags: 'vegetarian,baked',
        cookingTime: 15,
      },
      {
        id: 243,
        title: 'Buttermilk Pancakes',
        description: 'Three thick pancakes with maple syrup and a slice of butter that is too big on purpose.',
        price: 8,
        picture: 'pancakes',
        categories: [6, 9],
        tags: 'vegetarian,sweet',
        cookingTime: 20,
        past: true,
      },
    ],
  },
];
