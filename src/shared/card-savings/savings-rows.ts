import type { CardFigures, SavingsPick, SpendingKind } from '../../../contract/card-savings.ts';
import { type Bar, barsOf } from '../display/bars';
import type { ComparedRow } from '../display/side-by-side';
import type { Share } from '../display/shares';
import { cents, formatMoney } from '../util/money';
import { counted } from '../util/numbers';

const money = (dollars: number): string => formatMoney(cents(dollars));

/** Whether purchases are compared. As long as nobody knows what the member's card earns on them, only a bonus counts. */
export const countsPurchases = (cards: readonly CardFigures[]): boolean =>
  cards.some(({ monthlyRewards }) => monthlyRewards > 0);

/** Rewards count as positive, costs as negative. */
const figures: { label: string; value: (card: CardFigures) => number }[] = [
  { label: 'Interest', value: ({ totalInterest }) => -totalInterest },
  { label: 'Fees', value: ({ totalMembershipFees }) => -totalMembershipFees },
  { label: 'Balance Transfer Fee', value: ({ balanceTransferFeeAmount }) => -balanceTransferFeeAmount },
];

const row = (label: string, values: number[]): ComparedRow => ({
  label,
  values: values.map(money),
  bad: values.map((value) => value < 0),
});

/** The member's card comes first. Rows in which both cards have nothing are left out. */
export function comparedRows(cards: readonly [CardFigures, CardFigures], untilPayoff: boolean): ComparedRow[] {
  const rewards = countsPurchases(cards) ? 'Rewards Value' : 'Bonus Value';
  const rows = [...figures, { label: rewards, value: (card: CardFigures) => card.rewards }]
    .map(({ label, value }) => ({ label, values: cards.map(value) }))
    .filter(({ values }) => values.some(Boolean));
  const label = untilPayoff ? 'Total Until Payoff' : 'Two Year Total';
  return [
    ...rows.map(({ label: name, values }) => row(name, values)),
    {
      ...row(
        label,
        cards.map(({ totalCost }) => -totalCost),
      ),
      total: true,
    },
  ];
}

/** The parts that make up the rewards, if there are several. */
export function moreRows(cards: readonly [CardFigures, CardFigures]): ComparedRow[] {
  if (!countsPurchases(cards)) return [];
  const bonus = cards.map(({ rewardsBonus }) => rewardsBonus);
  const ongoing = cards.map(({ ongoingRewards }) => ongoingRewards);
  return bonus.some(Boolean) ? [row('Bonus Value', bonus), row('Ongoing Rewards Value', ongoing)] : [];
}

const names: [SpendingKind, string][] = [
  ['Gas', 'Gas'],
  ['Travel', 'Travel'],
  ['Grocery', 'Groceries'],
  ['Restaurant', 'Restaurants'],
  ['Other', 'Other'],
];

/** What the member spends with a card each month, and what each card pays for it. */
export function spendingRows({ parameters, userCard, recommendedCard }: SavingsPick): ComparedRow[] {
  const { monthlySpending, monthlySpendingBy } = parameters;
  const cards = [userCard, recommendedCard];
  return [
    ...names
      .filter(([kind]) => monthlySpendingBy[kind])
      .map(([kind, label]) => ({
        label,
        values: [monthlySpendingBy[kind], ...cards.map(({ monthlyRewardsBy: rewards }) => rewards[kind])].map(money),
      })),
    {
      label: 'Total',
      values: [monthlySpending, ...cards.map(({ monthlyRewards }) => monthlyRewards)].map(money),
      total: true,
    },
  ];
}

/** How many months each card needs to pay off the balance; empty if there is no balance. */
export function payoffChart({ userCard, recommendedCard }: SavingsPick): Bar[] {
  const bars = [
    { name: 'Recommended Card', value: recommendedCard.payoffMonth },
    { name: 'Current Card', value: userCard.payoffMonth },
  ];
  if (!bars.some(({ value }) => value)) return [];
  return barsOf(bars.map((bar) => ({ ...bar, text: counted(bar.value, 'month') })));
}

const two_years = 24;

export const spendingChart = ({ parameters }: SavingsPick): Share[] =>
  names.map(([kind, name]) => ({ name, value: cents(parameters.monthlySpendingBy[kind]) }));

/** The rewards of the new card over two years. */
export function rewardsChart({ recommendedCard: { monthlyRewardsBy, rewards } }: SavingsPick): Share[] {
  const parts = names.map(([kind, name]) => ({ name, value: cents(monthlyRewardsBy[kind]) * two_years }));
  const bonus = cents(rewards) - parts.reduce((sum, { value }) => sum + value, 0);
  return [...parts, { name: 'Initial Bonus', value: Math.max(0, bonus) }];
}

/** The balance, year by year. Columns without any amounts are left out. */
export function yearRows({ amortizationTable: years }: CardFigures): { heads: string[]; rows: ComparedRow[] } {
  const columns = [
    { head: 'Interest', value: (year: (typeof years)[number]) => year.interest },
    { head: 'Fees', value: (year: (typeof years)[number]) => year.fees },
    { head: 'Rewards', value: (year: (typeof years)[number]) => year.rewards },
  ].filter(({ value }) => years.some(value));
  const rows = years.map((year) => ({
    label: `Year ${year.year}`,
    values: [...columns.map(({ value }) => money(value(year))), money(year.balance)],
  }));
  const totals = columns.map(({ value }) => money(years.reduce((sum, year) => sum + value(year), 0)));
  return {
    heads: [...columns.map(({ head }) => head), 'Still owed'],
    rows: [...rows, { label: 'Total', values: [...totals, ''], total: true }],
  };
}
