import { activityKind, type ActivityKind } from '../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import type { KnownCash, Point } from '../records/money-records.ts';

/** Whether an activity adds to the cash of its account or takes from it. The others don't touch it. */
const signs: Partial<Record<ActivityKind, 1 | -1>> = {
  Sell: 1,
  Dividend: 1,
  'Return of capital': 1,
  Deposit: 1,
  Buy: -1,
  Withdrawal: -1,
  Fee: -1,
};

/**
 * The cash of an account in cents: the last known amount, changed by the activities that were entered since then.
 * Activities dated before the day of that amount are already part of it. If a purchase costs more than there is, the
 * cash is 0: the rest must have come from another account. `paid` is what is known to have come from there.
 */
export function cashAfter(
  { cents, day, since }: KnownCash,
  activities: readonly InvestmentTransaction[],
  paid: readonly Point[] = [],
): number {
  const changes = since
    .flatMap((id) => activities.find((activity) => activity.id === id) ?? [])
    .map(({ transactionDatetime, investmentTransactionType: type, amount }): Point => {
      const sign = signs[activityKind(type) ?? 'Split'] ?? 0;
      return [transactionDatetime.slice(0, 10), sign * centsOf(amount)];
    })
    .filter(([date]) => date >= day);
  return (
    [...changes, ...paid]
      // What comes in on a day can be spent on the same day, whichever the member has entered first.
      .sort(([a, first], [b, second]) => a.localeCompare(b) || second - first)
      .reduce((cash, [, change]) => Math.max(0, cash + change), cents)
  );
}
