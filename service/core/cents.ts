const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** An amount such as "$6,000.00", for texts that the app shows unchanged. */
export const showMoney = (cents: number): string => dollars.format(cents / 100);

/** The same, without cents if there are none: "$6,000" or "$1.50". */
export const shortDollars = (cents: number): string => showMoney(cents).replace('.00', '');

/** The same, rounded to dollars. */
export const wholeDollars = (cents: number): string => shortDollars(Math.round(cents / 100) * 100);

/** The most dollars that a member can enter. */
export const highestAmount = 999_999_999;

export const centsOf = (amount: number): number => Math.round(amount * 100);

export function sum<T>(list: Iterable<T>, cents: (item: T) => number): number {
  let total = 0;
  for (const item of list) total += cents(item);
  return total;
}

/** The amount in the middle, which doesn't change because of a single unusual one. Of two, it is the lower one. */
export const middle = (amounts: number[]): number =>
  amounts.toSorted((a, b) => a - b)[Math.ceil(amounts.length / 2) - 1] ?? 0;
