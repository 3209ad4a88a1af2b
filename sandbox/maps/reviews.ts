/** What guests wrote about kitchens on two outside services. */

interface OutsideReview {
  author: string;
  /**
   * A bare lower-case word, here the author's first name, and not an address of a picture.
   */
  face: string;
  text: string;
  /**
   * The entries here use whole numbers, 4 and 5.
   */
  rating: number;
  /**
   * An age instead of a date, so the entries need no upkeep as time passes.
   */
  daysAgo: number;
}

/** By the ids that kitchens carry for those services. */
export const placeReviews: Record<string, OutsideReview[]> = {
  'place-102': [
    {
      author: 'Clara Winter',
      face: 'clara',
      text: 'Found her by the smell of the naan. Go hungry.',
      rating: 5,
      daysAgo: 12,
    },
    {
      author: 'George Ito',
      face: 'george',
      text: 'Excellent karahi, and she explains every spice.',
      rating: 4,
      daysAgo: 47,
    },
  ],
  'place-103': [
    {
      author: 'Mateo Ruiz',
      face: 'mateo',
      text: 'The only tortillas in town that taste like home.',
      rating: 5,
      daysAgo: 8,
    },
    {
      author: 'Hannah Lee',
      face: 'hannah',
      text: 'Friendly, fast and very good. Cash makes it easier.',
      rating: 5,
      daysAgo: 31,
    },
  ],
};

/**
 * The numbers in the ids follow those above, but not every kitchen is in both lists: "home-103" is
 * absent. Looking up such an id gives undefined, although the type does not say so, and callers
 * have to allow for it.
 */
export const homeReviews: Record<string, OutsideReview[]> = {
  'home-102': [
    {
      author: 'Dana K.',
      face: 'dana',
      text: 'Generous portions and a warm welcome. The raita is a must.',
      rating: 5,
      daysAgo: 20,
    },
    { author: 'Victor S.', face: 'victor', text: 'Great food. Parking is a small adventure.', rating: 4, daysAgo: 66 },
  ],
};
