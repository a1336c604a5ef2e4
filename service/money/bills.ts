import type { BillRecord } from '../../contract/account-pages.ts';
import { centsOf } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { getOrInsert } from '../core/maps.ts';
import { accountId, accountsOf, isDebt, paymentOf, reportedPayment, setPayment } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import type { Account, Bill, Payment } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { eachTime, paymentsOf, paymentsToLender, timesAMonth } from './payments.ts';
import { atMostOwed, ruleFor, statementOf } from './lenders.ts';
import { amountOf, firstOpen, isAsking, isOverdue } from './due.ts';

// The bills on the pages of cards and loans.

/**
 * What the member has set for a bill, except for its amount. It is stored in the rule for its payments, or separately
 * if there is no such rule.
 */
const enteredFor = (member: Member, id: string): Bill => ruleFor(member, id) ?? getOrInsert(member.money.bills, id, {});

/** Without a rule, a card or loan is paid every month. */
const billFor = (member: Member, account: Account) =>
  ruleFor(member, accountId(account)) ?? {
    ...enteredFor(member, accountId(account)),
    subscriptionFrequency: 'MONTHLY' as const,
    accountIdTo: accountId(account),
    qfDisplayMerchantName: account.accountName,
  };

/**
 * The next payment to a card or loan; null if nobody knows when it is due, or if the loan is repaid. With `after`, it
 * is the first one that is due after that day, even if an earlier one is overdue.
 */
export function billOf(member: Member, id: string, after = ''): BillRecord | null {
  const account = accountsOf(member).find((account) => accountId(account) === id);
  // Our own credit account says itself what is due.
  if (!account || !isDebt(account) || account.isCreditBuilderReportAccount) return null;
  const rule = ruleFor(member, id);
  const bill = billFor(member, account);
  const payments = paymentsOf(member, bill);
  if (!rule?.subscriptionForceActive && !isAsking(member, account, firstOpen(member, bill, payments))) return null;
  const due = firstOpen(member, bill, payments, after);
  // Of a debt that isn't in the credit report, we only know a monthly payment if the member has made it recurring.
  const estimate = eachTime(account, reportedPayment(account), rule) || (rule && amountOf(member, rule, payments)) || 0;
  const amount = eachTime(account, paymentOf(account), rule) || estimate;
  if (!due || !amount) return null;
  const entered = enteredFor(member, id);
  return {
    subscriptionAmount: atMostOwed(member, account, amount),
    subscriptionEstimateAmount: atMostOwed(member, account, estimate),
    ...(timesAMonth(account, rule) > 1 && { subscriptionInParts: true }),
    subscriptionNextPaymentDate: due,
    subscriptionStatementBalance: statementOf(member, account, due),
    subscriptionPaymentOverdue: isOverdue(due),
    subscriptionPayments: paymentsToLender(member, account)
      .slice(0, 12)
      .map(({ transactionDatetime, amount }) => ({ transactionDatetime, amount })),
    subscriptionSendReminder: entered.subscriptionSendReminder ?? false,
    subscriptionAlertDaysPrior: entered.subscriptionAlertDaysPrior ?? 3,
    subscriptionAlertEmail: entered.subscriptionAlertEmail ?? false,
    subscriptionAlertPush: entered.subscriptionAlertPush ?? false,
  };
}

export function changeBill(
  member: Member,
  id: string,
  { subscriptionAmount: amount, ...change }: Bill & { subscriptionAmount?: number },
): void {
  const account = accountsOf(member).find((account) => accountId(account) === id);
  if (account && amount !== undefined) setPayment(account, centsOf(amount) * timesAMonth(account, ruleFor(member, id)));
  Object.assign(enteredFor(member, id), change);
}

/**
 * Notes the last payment of each bill that was paid from an account. This is needed before the account's transactions are
 * deleted, because the amount of a bill and its next due date follow from its payments.
 */
export function keepLastPayments(member: Member, account: string): void {
  const note = (bill: Bill, [newest]: Payment[]): void => {
    if (newest?.accountId !== account) return;
    const { transactionDatetime, amount, income, accountId, userCreated, imported, userSubcategoryId } = newest;
    bill.lastPayment = { transactionDatetime, amount, income, accountId, userCreated, imported, userSubcategoryId };
  };
  for (const rule of member.money.rules) note(rule, paymentsOf(member, rule));
  for (const debt of accountsOf(member).filter(isDebt))
    if (!ruleFor(member, accountId(debt)))
      note(enteredFor(member, accountId(debt)), paymentsOf(member, billFor(member, debt)));
}

/** To be called before a card or loan is deleted that is repaid or left to others. Later, nobody would know of that. */
export function endBill(member: Member, id: string): void {
  const rule = ruleFor(member, id);
  const [newest] = rule ? paymentsOf(member, rule) : [];
  if (!rule || !newest) return;
  Object.assign(rule, { subscriptionInactive: true, subscriptionInactiveDate: dayOf(newest) });
  delete rule.subscriptionForceActive;
}

/** Marks the bill as paid, with all that was due before today. If it was marked already, the next payment stays due. */
export function payBill(member: Member, id: string): void {
  if (billOf(member, id)?.subscriptionPaymentOverdue) enteredFor(member, id).settledUntil = dayFromNow(-1);
}
