const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** An amount in a text that the app shows as it comes. */
export const showMoney = (cents: number): string => dollars.format(cents / 100);

export const centsOf = (amount: number): number => Math.round(amount * 100);

export function sum<T>(list: Iterable<T>, cents: (one: T) => number): number {
  let total = 0;
  for (const one of list) total += cents(one);
  return total;
}

/** Of a text such as "$6,000.00"; 0 where it holds no number. */
export const centsIn = (text: string): number => centsOf(Number(text.replace(/[^\d.]/g, '')));
