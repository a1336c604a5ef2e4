import type { SpendingKind } from '../../contract/card-savings.ts';

/** What a card earns, in cents for each dollar. A point or a mile is worth one cent. */
export interface Earning extends Partial<Record<Exclude<SpendingKind, 'Other'>, number>> {
  base: number;
  /** The dollars a year up to which a kind of spending earns its own rate. Above, it earns the base rate. */
  limits?: Partial<Record<SpendingKind, number>>;
  /** In dollars, for members who spend this much in the first months. */
  bonus?: { worth: number; spend: number; months: number };
}

/** What each card earns, by card id. Cards that aren't listed earn nothing. */
export const earnings: Record<string, Earning> = {
  '302': { base: 1.5, bonus: { worth: 150, spend: 500, months: 3 } },
  '303': { base: 2, bonus: { worth: 600, spend: 4_000, months: 3 } },
  '304': { base: 2 },
  '305': { base: 1, Grocery: 3, Restaurant: 3, bonus: { worth: 200, spend: 500, months: 3 } },
  '306': { base: 1, Gas: 4, limits: { Gas: 4_000 } },
  '307': { base: 1, Travel: 5, Restaurant: 3, bonus: { worth: 750, spend: 5_000, months: 3 } },
  '310': { base: 1.25, bonus: { worth: 200, spend: 500, months: 3 } },
  '320': { base: 1, bonus: { worth: 200, spend: 500, months: 3 } },
  '321': { base: 1 },
  '322': { base: 1, Gas: 2, Restaurant: 2 },
  '382': { base: 1, bonus: { worth: 200, spend: 500, months: 3 } },
};

/** Which categories belong to each kind of spending. They are main categories, except for gas. */
export const categoriesOf: Record<number, SpendingKind> = {
  2_000_003_000: 'Grocery',
  2_000_004_000: 'Restaurant',
  2_000_005_001: 'Gas',
  2_000_009_000: 'Travel',
};
