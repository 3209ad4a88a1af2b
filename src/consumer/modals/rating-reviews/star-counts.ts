export interface StarCount {
  rating: number;
  count: number;
}

/** One row for each number of stars, from 5 down to 1. */
export function starCounts(counted: StarCount[]): StarCount[] {
  return [5, 4, 3, 2, 1].map((rating) => counted.find((row) => row.rating === rating) ?? { rating, count: 0 });
}
