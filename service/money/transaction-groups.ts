import { randomUUID } from 'node:crypto';
import type { SplitPart, SplitTransaction, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, everyAccount } from '../figures/account.ts';
import { refuse } from '../core/errors.ts';
import type { Money } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { notMerged } from '../records/money-transaction.ts';
import { everyGoal } from './goals.ts';
import { inCategory, insert, noGoal, noOtherSide, transactionOf } from './transactions.ts';

// Transactions that belong together: a whole and its parts, and the two sides of a transfer.

export const partsOf = ({ transactions }: Money, { id }: TransactionRecord): TransactionRecord[] =>
  transactions.filter(({ parentId }) => parentId === id);

/** A split transaction with its parts. `id` can be the whole or one of the parts. */
export function splitOf(member: Member, id: string): SplitTransaction {
  const transaction = transactionOf(member, id);
  const item = transaction.parentId ? transactionOf(member, transaction.parentId) : transaction;
  return { item, children: partsOf(member.money, item) };
}

export function split(member: Member, id: string, parts: SplitPart[]): SplitTransaction {
  const { money } = member;
  const { item, children } = splitOf(member, id);
  if (item.status === 'pending') refuse('This transaction is still pending.');
  if (item.goalId !== undefined) refuse('This transaction serves a goal. Take it off the goal first.');
  if (item.paired) refuse('Both sides of a transfer go together. Unpair them first.');
  if (parts.length < 2) refuse('Split it into at least two parts.');
  if (parts.some(({ amount }) => !(amount > 0))) refuse('Each part needs an amount.');
  const whole = parts.reduce((sum, { amount }) => sum + centsOf(amount), 0);
  if (whole !== centsOf(item.amount)) refuse('The parts must add up to the full amount.');
  const accounts = new Set([undefined, ...everyAccount(member).map(accountId)]);

  const made = parts.map((part): TransactionRecord => {
    const { id: known, userDisplayMerchantName: name, amount, userSubcategoryId } = part;
    const [accountIdTo, accountIdFrom] = [part.accountIdTo || undefined, part.accountIdFrom || undefined];
    if (!name.trim() || name.length > 100) refuse('Enter a name of at most 100 characters.');
    if (!accounts.has(accountIdTo) || !accounts.has(accountIdFrom)) refuse('This account no longer exists.');
    const before = children.find((transaction) => transaction.id === known) ?? {
      ...structuredClone(item),
      id: `part-${randomUUID()}`,
      isSplit: undefined,
      ...notMerged,
      merged: item.merged,
    };
    return {
      ...before,
      ...inCategory(money, before, userSubcategoryId),
      userDisplayMerchantName: name.trim(),
      amount: centsOf(amount) / 100,
      accountIdTo,
      accountIdFrom,
      parentId: item.id,
      needsConfirmation: false,
    };
  });
  // They have what a rule has changed in the whole, so it can be reverted in them, too.
  for (const changes of Object.values(money.ruled ?? {})) {
    const change = changes[item.id];
    if (change) for (const { id } of made) changes[id] ??= structuredClone(change);
  }
  // If the member has chosen the whole for a rule, the rule is also for its parts.
  for (const rule of money.rules)
    if (rule.transactionIds?.includes(item.id))
      rule.transactionIds = [...new Set([...rule.transactionIds, ...made.map(({ id }) => id)])];
  money.transactions = money.transactions.filter((transaction) => !children.includes(transaction));
  Object.assign(item, { isSplit: true, needsConfirmation: false });
  money.transactions.splice(money.transactions.indexOf(item) + 1, 0, ...made);
  return { item, children: made };
}

/** Turns parts into ordinary transactions if their whole no longer exists, so that the member can change and delete them. */
export function freeParts({ transactions }: Money): void {
  const ids = new Set(transactions.map(({ id }) => id));
  for (const transaction of transactions)
    if (transaction.parentId && !ids.has(transaction.parentId)) delete transaction.parentId;
}

export function unsplit(member: Member, id: string): SplitTransaction {
  const { item, children } = splitOf(member, id);
  member.money.transactions = member.money.transactions.filter((transaction) => !children.includes(transaction));
  item.isSplit = undefined;
  // The member may have added some to the parts.
  const all = [item, ...children];
  const receipts = all.flatMap(({ attachments }) => attachments ?? []);
  if (receipts.length) item.attachments = [...new Map(receipts.map((receipt) => [receipt.url, receipt])).values()];
  item.labels = [...new Set(all.flatMap(({ labels }) => labels))];
  // Each part began with the note of the whole.
  const notes = [...new Set(all.map(({ note }) => note))];
  item.note = notes.filter((note) => !notes.some((other) => other !== note && other.includes(note))).join(' ');
  return { item, children: [] };
}

/** A transfer between two accounts is stored once. This is the same transfer as the other account sees it. */
export function otherSide(transaction: TransactionRecord): TransactionRecord {
  const other = transaction.accountIdTo ?? transaction.accountIdFrom ?? '';
  const [to, from] = transaction.accountIdTo ? [undefined, transaction.accountId] : [transaction.accountId, undefined];
  return {
    ...structuredClone(transaction),
    id: `${transaction.id}-other`,
    accountId: other,
    accountIdTo: to,
    accountIdFrom: from,
    accountNameTo: undefined,
    accountNameFrom: undefined,
    income: !transaction.income,
  };
}

export function detailsOf(member: Member, id: string): TransactionRecord {
  const transaction = transactionOf(member, id);
  return transaction.paired ? { ...transaction, pairedTransaction: otherSide(transaction) } : transaction;
}

const alone: Partial<TransactionRecord> = { paired: undefined, ...noOtherSide };

/** The other account's side of a transfer, as its own transaction. */
function sideAlone(member: Member, transfer: TransactionRecord): TransactionRecord {
  const side = { ...otherSide(transfer), ...alone, ...notMerged };
  const { known, paidInto } = member.money;
  // A balance that contains the transfer also contains this side of it.
  for (const balance of [...(known[side.accountId] ?? []), paidInto?.[side.accountId]])
    if (balance?.included.includes(transfer.id)) balance.included.push(side.id);
  const account = everyAccount(member).find((account) => accountId(account) === side.accountId);
  // Without a bank, only the member can say what has happened in the other account.
  const is_reported = account?.tradeLineUserData.financialAccountUserData?.synced;
  return is_reported ? side : { ...side, userCreated: true, imported: false };
}

/** If the transfer serves a goal, the side in the goal's account still does. */
export function unpair(member: Member, transaction: TransactionRecord): TransactionRecord {
  if (!transaction.paired) return transaction;
  const other = sideAlone(member, transaction);
  const goal = everyGoal(member).find(({ id }) => id === transaction.goalId);
  const is_served_there = goal?.accountId === other.accountId;
  Object.assign(transaction, alone, is_served_there && noGoal);
  insert(member.money, { ...other, ...(!is_served_there && noGoal) });
  return transaction;
}

/**
 * Before a transfer is deleted together with its account, this keeps the other account's side as its own transaction.
 */
export function leaveOtherSide(member: Member, transfer: TransactionRecord): void {
  if (transfer.paired) insert(member.money, sideAlone(member, transfer));
}
