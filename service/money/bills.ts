import type { BillRecord } from '../../contract/account-pages.ts';
import type { RuleRecord } from '../../contract/rules.ts';
import { dayFromNow } from '../core/clock.ts';
import { shiftDays, shiftMonths } from '../../contract/days.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, balance, paymentOf, reportedPayment, setPayment } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import type { Holder } from '../seed/money-records.ts';

/** What the member said of a bill beside its amount: in its rule, or apart for cards, which have none. */
const keptOf = ({ money }: Holder, id: string): Partial<RuleRecord> =>
  money.rules.find(({ subscription, accountIdTo }) => subscription && accountIdTo === id) ?? (money.bills[id] ??= {});

/** The next payment to a card or loan; null while none was ever seen. */
export function billOf(holder: Holder, id: string): BillRecord | null {
  const record = accountsOf(holder).find((one) => accountId(one) === id);
  const payments = holder.money.transactions.filter(
    ({ accountIdTo, virtualTransfer }) => accountIdTo === id && !virtualTransfer,
  );
  const [newest] = payments;
  if (!record || !newest || !paymentOf(record)) return null;

  const kept = keptOf(holder, id);
  const due = kept.subscriptionNextPaymentDate ?? shiftMonths(dayOf(newest), 1);
  const is_card = record.Key === 'credit-card';
  return {
    subscriptionAmount: paymentOf(record) / 100,
    subscriptionEstimateAmount: reportedPayment(record) / 100,
    subscriptionNextPaymentDate: due,
    // Cards close their statement about 25 days before it is due.
    subscriptionStatementBalance: is_card ? balance(holder, record, shiftDays(due, -25)) / 100 : null,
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

/** What comes back, and how much it is. What is paid to a loan each month is the loan's to say. */
export function amountOf(holder: Holder, { accountIdTo, subscriptionAmount }: RuleRecord): number | undefined {
  const loan = accountIdTo && accountsOf(holder).find((one) => accountId(one) === accountIdTo);
  return (loan && paymentOf(loan) / 100) || subscriptionAmount;
}

export function changeBill(
  holder: Holder,
  id: string,
  { subscriptionAmount: amount, ...change }: Partial<RuleRecord>,
): void {
  const account = accountsOf(holder).find((one) => accountId(one) === id);
  if (account && amount !== undefined) setPayment(account, centsOf(amount));
  Object.assign(keptOf(holder, id), change);
}

/** The one after it is the next, and never one that is over. */
export function payBill(holder: Holder, id: string): void {
  let due = billOf(holder, id)?.subscriptionNextPaymentDate;
  if (!due) return;
  do due = shiftMonths(due, 1);
  while (due < dayFromNow(0));
  changeBill(holder, id, { subscriptionNextPaymentDate: due });
}
