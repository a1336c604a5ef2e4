import type { BulkChanges } from '../../contract/transactions.ts';
import { Refusal } from '../core/errors.ts';
import type { Holder } from '../records/money-records.ts';
import { deleteTransaction, edit } from './intake.ts';
import { unmerge } from './merges.ts';
import { checkWhole, transactionOf } from './transactions.ts';

/** Separates a payment from what one of these accounts has received of it, and returns the id of that. */
function receivedIn(holder: Holder, id: string, accounts: string[]): string {
  const payment = holder.money.transactions.find((transaction) => transaction.id === id);
  const received = payment?.mergedTransaction;
  const is_payers = !payment || accounts.includes(payment.accountId);
  if (is_payers || !received?.userCreated || !accounts.includes(received.accountId)) return id;
  unmerge(holder, payment);
  return received.id;
}

function changeOne(holder: Holder, id: string, { labels, delete: gone, accounts = [], ...changes }: BulkChanges): void {
  if (gone) return void deleteTransaction(holder, receivedIn(holder, id, accounts));
  const transaction = transactionOf(holder, id);
  checkWhole(transaction);
  edit(holder, id, { ...changes, ...(labels && { labels: [...new Set([...transaction.labels, ...labels])] }) });
}

/** Changes several transactions. If some can't be changed, the others still are, and each reason is named once. */
export function changeMany(
  holder: Holder,
  ids: string[],
  changes: BulkChanges,
): { failedCount?: number; failedReason?: string } {
  const reasons: string[] = [];
  for (const id of ids)
    try {
      changeOne(holder, id, changes);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      reasons.push(error.message);
    }
  if (!reasons.length) return {};
  const count = reasons.length === 1 ? 'One transaction was' : `${reasons.length} transactions were`;
  const failedReason = [`${count} not changed.`, ...new Set(reasons)].join('<br/><br/>');
  return { failedCount: reasons.length, failedReason };
}
