import type { BulkChanges } from '../../contract/transactions.ts';
import { Refusal, refuse } from '../core/errors.ts';
import type { Member } from '../state.ts';
import { deleteTransaction, edit } from './intake.ts';
import { unmerge } from './merges.ts';
import { joinAgain } from './moved-money.ts';
import { checkWhole, hasPriority, transactionOf } from './transactions.ts';

/**
 * Deletes a transaction. A payment to a lender stays if the member is looking at the lender's account, but not at the one
 * that has paid. Then only what the lender has received is deleted.
 */
function deleteOne(member: Member, id: string, accounts: string[]): void {
  const payment = member.money.transactions.find((transaction) => transaction.id === id);
  const received = payment?.mergedTransaction;
  const is_payers = !payment || accounts.includes(payment.accountId);
  if (is_payers || !received?.userCreated || !accounts.includes(received.accountId))
    return deleteTransaction(member, id);
  unmerge(member, payment);
  deleteTransaction(member, received.id);
  joinAgain(member, payment);
}

function changeOne(member: Member, id: string, { labels, delete: gone, accounts = [], ...changes }: BulkChanges): void {
  if (gone) return deleteOne(member, id, accounts);
  const transaction = transactionOf(member, id);
  checkWhole(transaction);
  if (changes.priority && !hasPriority(transaction)) refuse('Only expenses have a priority.');
  edit(member, id, { ...changes, ...(labels && { labels: [...new Set([...transaction.labels, ...labels])] }) });
}

/** Changes several transactions. If some can't be changed, the others still are, and each reason is named once. */
export function changeMany(
  member: Member,
  ids: string[],
  changes: BulkChanges,
): { failedCount?: number; failedReason?: string } {
  const reasons: string[] = [];
  for (const id of ids)
    try {
      changeOne(member, id, changes);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      reasons.push(error.message);
    }
  if (!reasons.length) return {};
  const count = reasons.length === 1 ? 'One transaction was' : `${reasons.length} transactions were`;
  const failedReason = [`${count} not changed.`, ...new Set(reasons)].join('<br/><br/>');
  return { failedCount: reasons.length, failedReason };
}
