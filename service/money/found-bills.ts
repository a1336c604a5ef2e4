import type { Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { dayOf } from '../figures/spending.ts';
import type { Holder } from '../records/money-records.ts';
import { makeRecurring, ruleOfMerchant } from './rules.ts';

/** In this many months, a payment has to be the same. */
const enough = 3;

/** The schedule of payments that were made on the same one or two days of each month; null if there is none. */
function scheduleOf(payments: TransactionRecord[]): Recurrence | null {
  const dates = [...new Set(payments.map((payment) => Number(dayOf(payment).slice(8))))].sort((a, b) => a - b);
  const is_regular =
    payments.length >= enough * dates.length && new Set(payments.map(({ amount }) => amount)).size === 1;
  if (!is_regular || dates.length > 2) return null;
  return dates.length === 1
    ? { subscriptionFrequency: 'MONTHLY', subscriptionDay: String(dates[0]) }
    : { subscriptionFrequency: 'TWICE_A_MONTH', subscriptionSemiMonthDays: dates.join() };
}

/** Finds bills and pay among transactions that have arrived together, as the first ones of a bank do. */
export function findBills(holder: Holder, arrived: readonly TransactionRecord[]): void {
  for (const [merchant, payments] of Map.groupBy(arrived, (transaction) => transaction.qfDisplayMerchantName)) {
    const [newest] = payments;
    const schedule = scheduleOf(payments);
    if (newest && schedule && !ruleOfMerchant(holder.money, merchant)) makeRecurring(holder, newest, schedule);
  }
}
