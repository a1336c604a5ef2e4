import type { RuleRecord } from '../../contract/rules.ts';
import { frequencyNames } from '../../contract/transactions.ts';
import { billOf } from './bills.ts';
import { isPay, lenderOf, paymentsOf } from './payments.ts';
import { amountOf, firstOpen, isInactive, isOver, isOverdue, nextPayment } from './due.ts';
import { showDay } from '../core/clock.ts';
import { accountId, accountsOf, everyAccount, isWorking, nameOf } from '../figures/account.ts';
import { hasFeature } from '../figures/plan.ts';
import { dayOf } from '../figures/spending.ts';
import type { Account, Payment, Rule } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { isByHand } from '../records/money-transaction.ts';

/** The rule's record as it is sent to the app, with the names of its accounts and its next payment. */
export function recordOf(member: Member, { settledUntil, plannedFor, lastPayment, ...rule }: Rule): RuleRecord {
  const account = (id: string | undefined): Account | undefined =>
    everyAccount(member).find((account) => accountId(account) === id);
  const [to, from] = [account(rule.accountIdTo), account(rule.accountIdFrom)];
  const kept = { ...rule, settledUntil, plannedFor, lastPayment };
  const payments = paymentsOf(member, kept);
  const record = {
    ...rule,
    accountNameTo: to && nameOf(to),
    accountNameFrom: from && nameOf(from),
    subscriptionAmount: amountOf(member, kept, payments),
  };
  if (!rule.subscription) return record;
  const ended = isOver(rule) ? rule.endDate : rule.subscriptionInactiveDate;
  const since = ended ?? (payments[0] ? dayOf(payments[0]) : firstOpen(member, kept, payments));
  return recurring(
    member,
    { ...record, isInactive: isInactive(member, kept, payments) },
    { payments, day: nextPayment(member, kept, payments), since },
  );
}

/** A payment that the member has entered in an account that no bank keeps up to date. */
function lastEntered(member: Member, [newest]: Payment[]): RuleRecord['lastEntered'] {
  if (!newest?.accountId || !newest.userSubcategoryId || !isByHand(newest)) return undefined;
  const { accountId: id, userSubcategoryId } = newest;
  const payer = accountsOf(member).find((account) => accountId(account) === id);
  const link = payer?.tradeLineUserData.financialAccountUserData;
  return link && !isWorking(member, link) ? { userSubcategoryId, accountId: id } : undefined;
}

function recurring(
  member: Member,
  rule: RuleRecord,
  { payments, day, since }: { payments: Payment[]; day: string | null; since: string | null },
): RuleRecord {
  // For payments to an account, the details come from its bill, so that both pages agree.
  const lender = lenderOf(member, rule);
  const bill = lender ? billOf(member, accountId(lender)) : null;
  // A single payment from another account, such as one in cash, doesn't change where the next one is expected.
  const payers = payments.slice(0, 3).map((payment) => payment.accountId);
  const usual = payers.find((id, place) => payers.indexOf(id) < place) ?? payers[0];
  // That account may have been deleted since.
  const payer = everyAccount(member).find((account) => accountId(account) === usual);
  return {
    ...rule,
    subscriptionType: rule.subscriptionType ?? (isPay(member, rule, payments) ? 'INCOME' : 'BILL'),
    subscriptionEffectiveAccountId: payer ? accountId(payer) : rule.subscriptionEffectiveAccountId,
    subscriptionNextPaymentDate: day,
    subscriptionPaymentOverdue: isOverdue(day),
    // The form for a new transaction can't begin with a transfer.
    lastEntered: rule.accountIdFrom ? undefined : lastEntered(member, payments),
    ...(typeof bill?.subscriptionStatementBalance === 'number' && {
      subscriptionStatementBalance: bill.subscriptionStatementBalance,
    }),
    recurringData: {
      reminder: rule.subscriptionSendReminder === true && hasFeature(member, 'bill-reminders'),
      interval: rule.subscriptionFrequency ? frequencyNames[rule.subscriptionFrequency] : '',
      date: day ? showDay(day) : '',
      ...(rule.isInactive && since && { inactive_date: showDay(since), inactive_date_raw: Date.parse(since) }),
    },
  };
}
