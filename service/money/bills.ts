import type { BillRecord } from '../../contract/account-pages.ts';
import { shiftMonths } from '../../contract/days.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { getOrInsert } from '../core/maps.ts';
import {
  accountId,
  accountsOf,
  isRepaid,
  paymentOf,
  reportedPayment,
  setPayment,
  statementBalance,
} from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import type { Account, Bill, Holder, Rule } from '../records/money-records.ts';
import { isPlanned } from '../records/money-transaction.ts';
import { hasEmptyStatement, isUnknown, nextPayment } from './payments.ts';

const ruleFor = ({ money }: Holder, id: string): Rule | undefined =>
  money.rules.find(({ subscription, accountIdTo }) => subscription && accountIdTo === id);

/**
 * What the member has set for a bill, except for its amount. It is stored in the rule for its payments, or separately
 * if there is no such rule.
 */
const enteredFor = (holder: Holder, id: string): Bill => ruleFor(holder, id) ?? getOrInsert(holder.money.bills, id, {});

/**
 * The due date of the next payment. Without a rule, it is a month after the last one that was made or marked as made.
 */
function nextDay(holder: Holder, account: Account, newest: TransactionRecord): string {
  const id = accountId(account);
  const rule = ruleFor(holder, id);
  const by_rule = rule && nextPayment(holder, rule);
  if (by_rule) return by_rule;
  const { settledUntil = '' } = enteredFor(holder, id);
  let months = 1;
  for (;;) {
    const due = shiftMonths(dayOf(newest), months);
    if (due > settledUntil && !isUnknown(holder, newest, due) && !hasEmptyStatement(holder, account, due)) return due;
    months += 1;
  }
}

/** The next payment to a card or loan; null if there was none yet, or if the loan is repaid. */
export function billOf(holder: Holder, id: string): BillRecord | null {
  const account = accountsOf(holder).find((account) => accountId(account) === id);
  const payments = holder.money.transactions.filter(
    (payment) =>
      payment.accountIdTo === id && !payment.virtualTransfer && !isPlanned(payment) && dayOf(payment) <= dayFromNow(0),
  );
  const [newest] = payments;
  if (!account || !newest || !paymentOf(account) || isRepaid(holder, account)) return null;

  const kept = enteredFor(holder, id);
  const due = nextDay(holder, account, newest);
  const is_card = account.Key === 'credit-card';
  return {
    subscriptionAmount: paymentOf(account) / 100,
    subscriptionEstimateAmount: reportedPayment(account) / 100,
    subscriptionNextPaymentDate: due,
    subscriptionStatementBalance: is_card ? statementBalance(holder, account, due) / 100 : null,
    subscriptionPaymentOverdue: due < dayFromNow(0),
    subscriptionPayments: payments
      .slice(0, 12)
      .map(({ transactionDatetime, amount }) => ({ transactionDatetime, amount })),
    subscriptionSendReminder: kept.subscriptionSendReminder ?? false,
    subscriptionAlertDaysPrior: kept.subscriptionAlertDaysPrior ?? 3,
    subscriptionAlertEmail: kept.subscriptionAlertEmail ?? false,
    subscriptionAlertPush: kept.subscriptionAlertPush ?? false,
  };
}

export function changeBill(
  holder: Holder,
  id: string,
  { subscriptionAmount: amount, ...change }: Bill & { subscriptionAmount?: number },
): void {
  const account = accountsOf(holder).find((account) => accountId(account) === id);
  if (account && amount !== undefined) setPayment(account, centsOf(amount));
  Object.assign(enteredFor(holder, id), change);
}

/** Marks the bill as paid. */
export function payBill(holder: Holder, id: string): void {
  const due = billOf(holder, id)?.subscriptionNextPaymentDate;
  if (due) enteredFor(holder, id).settledUntil = settled(due);
}

/** Marking a payment as made also settles those that were due before today. */
export function settled(due: string): string {
  const yesterday = dayFromNow(-1);
  return due > yesterday ? due : yesterday;
}
