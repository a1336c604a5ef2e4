import type { TradelineUserData } from '../../../contract/report.ts';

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

/** The highest that a member can enter: of money, of a yearly rate in percent, and of what a dollar earns. */
export const ranges = { max: 999_999, rate: 100, rewards: 10 };

type Field = keyof TradelineUserData;

/** What may earn more than the rest: its title, and the field with its rate. */
export const categories = [
  { value: 'earnRateGas', title: 'Gas' },
  { value: 'earnRateGrocery', title: 'Groceries' },
  { value: 'earnRateRestaurant', title: 'Restaurants' },
  { value: 'earnRateTravel', title: 'Travel' },
] as const satisfies { value: Field; title: string }[];
export type Category = (typeof categories)[number];

/** What is put on a card each month. */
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
const rest = (whole: number, sum: number): number => Math.max(0, Math.round((whole - sum) * 100) / 100);

/**
 * The whole and its parts agree after one of the parts was changed: what they leave of the whole is "other", and parts that are
 * more than it raise it. Nothing is known any more once the last part was taken away.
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

/** The whole was typed: it can't be less than its parts. */
export const spendingOf = (spending: Spending, whole: number | null): Spending =>
  whole === null
    ? { monthlySpending: null, monthlySpendingOther: null }
    : { monthlySpending: whole, monthlySpendingOther: rest(whole, sumOf(spending)) };
