import type { RuleRecord } from '../../../../contract/rules.ts';

export type GroupKey = 'subs' | 'bills' | 'income' | 'inactive';

/** Payments that have ended are in one group, whatever their type. */
export const groupOf = ({ isInactive, subscriptionType: type }: RuleRecord): GroupKey =>
  isInactive ? 'inactive' : type === 'INCOME' ? 'income' : type === 'BILL' ? 'bills' : 'subs';

const time = (day?: string | null): number => (day ? Date.parse(day) : 0);

/**
 * Sorts a group: payments without a date come first because they need one, then late payments, then the next ones.
 * Ended payments start with the latest end.
 */
export function Rearrange(rules: readonly RuleRecord[], key: GroupKey): RuleRecord[] {
  const last = (rule: RuleRecord): number => rule.recurringData?.inactive_date_raw ?? 0;
  return [...rules].sort(
    (a, b) =>
      Number(Boolean(a.subscriptionNextPaymentDate)) - Number(Boolean(b.subscriptionNextPaymentDate)) ||
      Number(b.subscriptionPaymentOverdue ?? false) - Number(a.subscriptionPaymentOverdue ?? false) ||
      (key === 'inactive'
        ? last(b) - last(a)
        : time(a.subscriptionNextPaymentDate) - time(b.subscriptionNextPaymentDate)),
  );
}
