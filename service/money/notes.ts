import type { TransactionRecord } from '../../contract/transactions.ts';
import { refuse } from '../core/errors.ts';
import { getOrInsert } from '../core/maps.ts';
import type { Money } from '../records/money-records.ts';

/** The member's note about a merchant. It is stored once, and answers add it to each of the merchant's transactions. */
export const noteOf = ({ merchants }: Money, { qfDisplayMerchantName: name }: TransactionRecord): string =>
  merchants.get(name)?.notes ?? '';

export const withNote = <T extends TransactionRecord>(money: Money, transaction: T): T => {
  const merchantNote = noteOf(money, transaction);
  return merchantNote ? { ...transaction, merchantNote } : transaction;
};

export const withNotes = <T extends TransactionRecord>(money: Money, transactions: T[]): T[] =>
  transactions.map((transaction) => withNote(money, transaction));

/** The member may have given several merchants the same name. They then share the note. */
export function setNote(money: Money, transactions: TransactionRecord[], notes: string): void {
  if (notes.length > 400) refuse('Note cannot be more than 400 characters');
  for (const name of new Set(transactions.map(({ qfDisplayMerchantName }) => qfDisplayMerchantName)))
    getOrInsert(money.merchants, name, {}).notes = notes;
}
