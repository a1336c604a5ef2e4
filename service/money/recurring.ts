import type { RuleRecord } from '../../contract/rules.ts';
import { amountOf, billOf } from './bills.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import type { Account, Holder } from '../seed/money-records.ts';

const intervals: Record<string, string> = {
  WEEKLY: 'Weekly',
  EVERY_TWO_WEEKS: 'Every two weeks',
  TWICE_A_MONTH: 'Twice a month',
  MONTHLY: 'Monthly',
  QUARTERLY: 'Quarterly',
  YEARLY: 'Yearly',
};

/** A rule as the app gets it: with the names of its accounts, and with what is known today of a payment that comes back. */
export function recordOf(holder: Holder, rule: RuleRecord): RuleRecord {
  const account = (id: string | undefined): Account | undefined =>
    accountsOf(holder).find((one) => accountId(one) === id);
  const [to, from] = [account(rule.accountIdTo), account(rule.accountIdFrom)];
  const record = {
    ...rule,
    accountNameTo: to && nameOf(to),
    accountNameFrom: from && nameOf(from),
    subscriptionAmount: amountOf(holder, rule),
  };
  return rule.subscription ? recurring(holder, record) : record;
}

function recurring(holder: Holder, rule: RuleRecord): RuleRecord {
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
