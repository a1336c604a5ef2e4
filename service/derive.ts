/** Every figure that more than one answer holds is worked out here, in whole cents, by one function. */

const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** An amount in a text that the app shows as it comes. */
export const showMoney = (cents: number): string => dollars.format(cents / 100);
