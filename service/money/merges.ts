import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { roles } from '../records/money-categories.ts';
import type { Money } from '../records/money-records.ts';
import { categoryKeys, isByHand, notMerged } from '../records/money-transaction.ts';
import { otherSide, partsOf } from './transaction-groups.ts';
import { firstPriority, inCategory, insert } from './transactions.ts';

// Two transactions for the same purchase are merged into one, and can be separated again.

type Field = keyof TransactionRecord;

const pick = (transaction: TransactionRecord, fields: readonly Field[]): Partial<TransactionRecord> =>
  Object.fromEntries(fields.map((field) => [field, transaction[field]]));

const transfer: Field[] = ['accountIdTo', 'accountNameTo', 'accountIdFrom', 'accountNameFrom', 'paired'];

/** Transactions without a category of their own are in these. */
const nowhere = [roles.income, roles.transfer, roles.uncategorized];

/**
 * What the member can choose for a transaction, and whether they have. Neither the spelling of a file nor a missing
 * category is a choice. Of a transaction that they have entered, everything is.
 */
const choices: [fields: Field[], isChosen: (transaction: TransactionRecord) => boolean][] = [
  [
    ['userDisplayMerchantName'],
    ({ userDisplayMerchantName: name, merchantName, qfDisplayMerchantName: ours }) =>
      ![merchantName, ours].includes(name),
  ],
  [
    categoryKeys,
    ({ imported, userSubcategoryId: id, qfDisplaySubcategoryId: ours }) =>
      imported ? !nowhere.includes(id) : id !== ours,
  ],
  [['priority'], ({ priority }) => priority === 'MUST_HAVE'],
  [['labels'], ({ labels }) => labels.length > 0],
  [['note'], ({ note }) => note !== ''],
  [['attachments'], ({ attachments }) => Boolean(attachments?.length)],
  [['ignored'], ({ ignored }) => ignored],
];

const chosenFor = (transaction: TransactionRecord): Partial<TransactionRecord> =>
  pick(
    transaction,
    choices.flatMap(([fields, isChosen]) => (isByHand(transaction) || isChosen(transaction) ? fields : [])),
  );

/** What the parts of a split purchase have in common with it. */
const facts: Field[] = [
  'transactionDatetime',
  'status',
  'income',
  'accountId',
  'merchantName',
  'qfDisplayMerchantName',
  'merchantLogo',
  'userCreated',
  'imported',
  'merged',
];

/** Makes a transaction the whole of these parts. If it has another amount, the first part takes the difference. */
function giveParts(parts: TransactionRecord[], whole: TransactionRecord): void {
  let more = centsOf(whole.amount) - sum(parts, ({ amount }) => centsOf(amount));
  for (const part of parts) {
    const before = centsOf(part.amount);
    const cents = Math.max(0, before + more);
    more -= cents - before;
    Object.assign(part, pick(whole, facts), { parentId: whole.id, amount: cents / 100 });
  }
}

/** The whole of a split purchase isn't listed, so its parts say whether it is merged, and lead to that. */
function markParts(money: Money, whole: TransactionRecord): void {
  if (whole.isSplit) for (const part of partsOf(money, whole)) part.merged = whole.merged;
}

/** Others may have the address under which the member shares a transaction, so it stays valid. */
function moveAddress(money: Money, from: string, to: string): void {
  const { [from]: address, ...others } = money.shared ?? {};
  if (address) money.shared = { ...others, [to]: address };
}

/** Lets an entry count again that was ignored because the bank had reported its day. */
export function countAgain(entry: TransactionRecord): void {
  if (entry.replaced) entry.ignored = false;
  delete entry.replaced;
}

/**
 * Merges a transaction that arrives with one that is there. What the bank has sent stays; of other two, the one that is
 * there. It takes over what the member has chosen, and the parts. The caller removes the other one, which is returned.
 */
export function merge(money: Money, incoming: TransactionRecord, existing: TransactionRecord): TransactionRecord {
  const [kept, other] = incoming.userCreated ? [existing, incoming] : [incoming, existing];
  countAgain(other);
  const is_transfer = Boolean(kept.accountIdTo ?? kept.accountIdFrom);
  const is_other_side = kept.income !== other.income;
  const is_named = Boolean(other.accountIdTo ?? other.accountIdFrom);
  const is_received = !is_transfer && is_other_side && !is_named;
  const named = is_named && is_other_side ? otherSide(other) : other;
  // What a file says about a purchase, or what its merchant is known for, gives way to what the member has typed.
  const is_typed =
    isByHand(incoming) &&
    existing.imported &&
    existing.userSubcategoryId === existing.qfDisplaySubcategoryId &&
    !nowhere.includes(incoming.userSubcategoryId);
  const after: Partial<TransactionRecord> = {
    ...chosenFor(incoming),
    ...chosenFor(existing),
    ...(is_typed && pick(incoming, categoryKeys)),
    ...(is_transfer ? pick(kept, categoryKeys) : pick(named, is_named ? [...transfer, ...categoryKeys] : transfer)),
    // The other one is the same payment as its lender has received it.
    ...(is_received && { accountIdTo: other.accountId }),
    // What the member has typed in that account says nothing about the category of the payment.
    ...(is_received && isByHand(other) && pick(kept, [...categoryKeys, 'priority'])),
    ...(is_received && kept.userCategoryId === roles.uncategorized && inCategory(money, kept, roles.debt)),
    // The other account of a transfer has its own name for it.
    ...(is_other_side && pick(kept, ['userDisplayMerchantName'])),
    ...(kept.goalId === undefined && pick(other, ['goalId', 'goalName', 'isAddToGoal'])),
    // The member may have added something to both of them.
    ...((kept === existing || kept.merged) && {
      labels: [...new Set([...existing.labels, ...incoming.labels])],
      note: [...new Set([existing.note, incoming.note])].filter(Boolean).join(' '),
      attachments: [...(existing.attachments ?? []), ...(incoming.attachments ?? [])],
    }),
  };
  const before = pick(kept, [...(Object.keys(after) as Field[]), 'merged', 'mergedTransaction', 'mergeChanges']);
  Object.assign(kept, after, {
    merged: true,
    mergedTransaction: other,
    mergeChanges: { before, after },
    userOpened: true,
    needsConfirmation: false,
  });
  moveAddress(money, other.id, kept.id);
  if (other.isSplit) {
    const parts = partsOf(money, other);
    // Only one split can stay.
    if (kept.isSplit) money.transactions = money.transactions.filter((transaction) => !parts.includes(transaction));
    else giveParts(parts, kept);
    other.isSplit = kept.isSplit ? undefined : true;
    kept.isSplit = true;
  }
  markParts(money, kept);
  return other;
}

const same = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);

/** Brings back both transactions as they were. What the member has changed since then stays with the first. */
export function unmerge({ money }: { money: Money }, transaction: TransactionRecord): TransactionRecord {
  const { mergedTransaction: other, mergeChanges: { before = {}, after = {} } = {} } = transaction;
  if (!other) return transaction;
  const changed = (Object.keys(after) as Field[]).filter((field) => !same(transaction[field], after[field]));
  Object.assign(transaction, notMerged, before, pick(transaction, changed));
  // If it was merged as soon as it arrived, it had no priority yet.
  Object.assign(transaction, firstPriority(transaction));
  if (other.isSplit) {
    const parts = partsOf(money, transaction);
    giveParts(parts, other);
    // The member may have removed the split since then.
    other.isSplit = parts.length > 0 || undefined;
    transaction.isSplit = undefined;
  }
  markParts(money, transaction);
  insert(money, other);
  return transaction;
}

/** The member says that two transactions are different purchases, so they aren't merged again. */
export function separate(member: { money: Money }, transaction: TransactionRecord): TransactionRecord {
  if (transaction.mergedTransaction) transaction.mergedTransaction.separated = true;
  return unmerge(member, transaction);
}

/** Before transactions are deleted, this brings back what the member had entered or imported. */
export function unmergeAll(member: { money: Money }, gone: TransactionRecord[]): void {
  for (const transaction of gone) while (transaction.mergedTransaction) unmerge(member, transaction);
}

/** A bank sends a transaction again once it is posted. Its amount may then include a tip. */
export function correct(money: Money, known: TransactionRecord, sent: TransactionRecord): void {
  Object.assign(known, pick(sent, ['amount', 'status', 'transactionDatetime', 'merchantName']));
  if (known.isSplit) giveParts(partsOf(money, known), known);
}
