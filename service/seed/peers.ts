import { firstCategories } from '../records/money-categories.ts';

/** What a person who lives alone spends in a month, in dollars, by main category. */
const alone: Record<string, number> = {
  Home: 1_240,
  Groceries: 365,
  Restaurants: 210,
  Transportation: 240,
  Entertainment: 85,
  Shopping: 160,
  Health: 95,
  Travel: 120,
  'Gifts & Donations': 45,
};

/** How much of what people spend on their home isn't rent or a mortgage, but electricity or repairs, for example. */
export const besidesRent = 0.2;

/**
 * What each further person adds, as a part of the first one's spending. It is less than 1, because people share a flat
 * and a car.
 */
const more = 0.42;

/** By the id of the category. */
export const peersOf = (size: number): ReadonlyMap<number, number> =>
  new Map(
    Object.entries(alone).map(([name, amount]) => [
      firstCategories.get(name) ?? 0,
      Math.round(amount * (1 + more * (size - 1))),
    ]),
  );
