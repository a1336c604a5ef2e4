import type { RuleRecord } from '../../contract/rules.ts';
import { billOf } from './bills.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import type { Holder } from '../seed/money-records.ts';

const intervals: Record<string, string> = {
  WEEKLY: 'Weekly',
  EVERY_TWO_WEEKS: 'Every two weeks',
  TWICE_A_MONTH: 'Twice a month',
  MONTHLY: 'Monthly',
  QUARTERLY: 'Quarterly',
  YEARLY: 'Yearly',
};

/** With what is known of it today. */
export function recurring(holder: Holder, rule: RuleRecord): RuleRecord {
  const { subscriptionNextPaymentDate: next, endDate } = rule;
  const ended = endDate && endDate < dayFromNow(0) ? endDate : undefined;
  const since = ended ?? rule.subscriptionInactiveDate;
  const isInactive = !!ended || (rule.subscriptionInactive === true && !rule.subscriptionForceActive);
  // What is paid to a card or loan is the bill that the account's page shows.
  const bill = rule.accountIdTo ? billOf(holder, rule.accountIdTo) : null;
  return {
    ...rule,
    isInactive,
    subscriptionPaymentOverdue: !isInactive && Boolean(next && next < dayFromNow(0)),
    ...(typeof bill?.subscriptionStatementBalance === 'number' && {
      subscriptionStatementBalance: bill.subscriptionStatementBalance,
    }),
    recurringData: {
      reminder: rule.subscriptionSendReminder === true,
      interval: intervals[rule.subscriptionFrequency ?? ''] ?? '',
      date: next ? showDay(next) : '',
      ...(isInactive && since && { inactive_date: showDay(since), inactive_date_raw: Date.parse(since) }),
    },
  };
}
