import { activityKind, type ActivityKind } from '../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import type { KnownCash } from '../records/money-records.ts';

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
 * cash is 0: the rest must have come from another account.
 */
export function cashAfter({ cents, day, since }: KnownCash, activities: readonly InvestmentTransaction[]): number {
  const dayOf = ({ transactionDatetime }: InvestmentTransaction): string => transactionDatetime.slice(0, 10);
  return since
    .flatMap((id) => activities.find((activity) => activity.id === id) ?? [])
    .filter((activity) => dayOf(activity) >= day)
    .sort((a, b) => dayOf(a).localeCompare(dayOf(b)))
    .reduce((cash, activity) => {
      const sign = signs[activityKind(activity.investmentTransactionType) ?? 'Split'] ?? 0;
      return Math.max(0, cash + sign * centsOf(activity.amount));
    }, cents);
}
