import type { TradelineUserData } from '../../../contract/report.ts';
import { cents } from '../util/money';

export const rewardsOptions = ['Cash Back', 'Points', 'Miles', 'None'];
export const brandOptions = ['Northlight Airways', 'Harbor Hotels', 'Meridian Air', 'Another brand'];
export const issuerOptions = [
  'Cedar Savings',
  'Clearwater Credit Union',
  'Fieldstone Bank',
  'Juniper Bank',
  'Larkspur Bank',
  'Meridian Trust',
  'Northlight Bank',
  'Pinewell Bank',
  'Tidewater Federal',
  'Another issuer',
];

/** The unit of what a dollar earns. */
export const earnedUnit = (rewardsType: string | undefined): string =>
  rewardsType === 'Cash Back' ? 'cent' : rewardsType === 'Miles' ? 'mile' : 'point';

/** The unit of a reward: "points per $", or "point per $" for exactly one. */
export const rewardsUnit = (rewardsType: string | undefined, rate: number | null | undefined): string =>
  rewardsType === 'Cash Back' ? '%' : `${earnedUnit(rewardsType)}${rate === 1 ? '' : 's'} per $`;

/** The highest values that a member can enter: an amount, a yearly rate in percent, and what a dollar earns. */
export const ranges = { max: 999_999, rate: 100, rewards: 10 };

type Field = keyof TradelineUserData;

/** The categories that can earn more than the base rate: their titles, and the fields with their rates. */
export const categories = [
  { value: 'earnRateGas', title: 'Gas' },
  { value: 'earnRateGrocery', title: 'Groceries' },
  { value: 'earnRateRestaurant', title: 'Restaurants' },
  { value: 'earnRateTravel', title: 'Travel' },
] as const satisfies { value: Field; title: string }[];
export type Category = (typeof categories)[number];

/** What the member spends with a card each month, by category. */
export const spendingFields = [
  { value: 'monthlySpendingGas', title: 'Gas' },
  { value: 'monthlySpendingGrocery', title: 'Groceries' },
  { value: 'monthlySpendingRestaurant', title: 'Restaurants' },
  { value: 'monthlySpendingTravel', title: 'Travel' },
] as const satisfies { value: Field; title: string }[];
export type SpendingField = (typeof spendingFields)[number]['value'];

export type Spending = Pick<TradelineUserData, SpendingField | 'monthlySpendingOther' | 'monthlySpending'>;

const sumOf = (spending: Spending): number =>
  spendingFields.reduce((sum, { value }) => sum + (spending[value] ?? 0), 0);
const rest = (whole: number, sum: number): number => Math.max(0, cents(whole - sum) / 100);

/**
 * Adjusts the total after one of its parts was changed. What the parts leave of the total is "other", and if they add
 * up to more, the total rises. Once the last part is removed, everything is unknown again.
 */
export function SetMonthlySpendingDetails(spending: Spending, input: SpendingField): Spending {
  const sum = sumOf(spending);
  const known = sum > 0 || typeof spending[input] === 'number';
  const parts = spendingFields.map(({ value }) => [value, known ? (spending[value] ?? 0) : null]);
  const whole = Math.max(sum, spending.monthlySpending ?? 0);
  return {
    ...Object.fromEntries(parts),
    monthlySpendingOther: known ? rest(whole, sum) : null,
    monthlySpending: known ? whole : null,
  };
}

/** Adjusts "other" after the total was typed. The total can't be less than its parts. */
export const spendingOf = (spending: Spending, whole: number | null): Spending =>
  whole === null
    ? { monthlySpending: null, monthlySpendingOther: null }
    : { monthlySpending: whole, monthlySpendingOther: rest(whole, sumOf(spending)) };
