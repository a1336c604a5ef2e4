import type { CategoryRecord } from '../../contract/categories.ts';
import { changedSince } from '../../contract/lists.ts';
import type { TransactionChanges, TransactionRecord } from '../../contract/transactions.ts';
import { isDay } from '../../contract/days.ts';
import { highestAmount } from '../core/cents.ts';
import { accountId, accountsOf, everyAccount, isDebt } from '../figures/account.ts';
import { refuse } from '../core/errors.ts';
import { roles, usualPriorityIn } from '../records/money-categories.ts';
import type { Money } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { mergedInto, notMerged } from '../records/money-transaction.ts';
import { checkMove, everyGoal, hasMoved, savedBy } from './goals.ts';
import { keepLabels } from './labels.ts';
import { checkReceipts } from './receipts.ts';

/** Where the last transaction was found. */
let place = 0;

/** Many transactions are changed in the order of the list, so the search begins where the last one ended. */
function find({ transactions }: Money, id: string): TransactionRecord | undefined {
  for (let i = 0; i < transactions.length; i += 1) {
    const index = (place + i) % transactions.length;
    if (transactions[index]?.id !== id) continue;
    place = index;
    return transactions[index];
  }
  return undefined;
}

export const transactionOf = ({ money }: Member, id: string): TransactionRecord =>
  find(money, id) ?? refuse('This transaction no longer exists.');

/** The fields of a transaction that depend on its category. */
export function categoryFields(
  { categories }: Money,
  id: number,
): Pick<TransactionRecord, 'userSubcategoryId' | 'userSubcategoryName' | 'userCategoryId' | 'userCategoryName'> {
  const has = (category: CategoryRecord): boolean => category.userCategoryId === id && !category.isDeleted;
  const main = categories.find((category) => has(category) || category.group.some(has));
  const chosen = main?.group.find(has) ?? main;
  if (!main || !chosen) refuse('This category no longer exists.');
  return {
    userSubcategoryId: id,
    userSubcategoryName: chosen.userCategoryName,
    userCategoryId: main.userCategoryId,
    userCategoryName: main.userCategoryName,
  };
}

/** Neither transfers nor money that comes in have a priority. */
export const hasPriority = ({
  income,
  userCategoryId,
}: Pick<TransactionRecord, 'income' | 'userCategoryId'>): boolean => !income && userCategoryId !== roles.transfer;

/** Expenses without a priority get the usual one, so that the filters find them. */
export const firstPriority = (transaction: TransactionRecord): Pick<TransactionRecord, 'priority'> =>
  transaction.priority || !hasPriority(transaction)
    ? {}
    : { priority: usualPriorityIn(transaction.userCategoryId, transaction.userSubcategoryId) };

/** The priority in another category. The usual one isn't the member's choice, so it follows the category. */
export function priorityIn(
  transaction: TransactionRecord,
  category: ReturnType<typeof categoryFields>,
): Pick<TransactionRecord, 'priority'> {
  const { priority: before, userCategoryId, userSubcategoryId } = transaction;
  const is_chosen = before !== usualPriorityIn(userCategoryId, userSubcategoryId);
  const priority = is_chosen && hasPriority({ ...transaction, ...category }) ? before : undefined;
  return { priority, ...firstPriority({ ...transaction, ...category, priority }) };
}

/** A transaction's fields in another category. */
export function inCategory(money: Money, transaction: TransactionRecord, id: number): Partial<TransactionRecord> {
  const category = categoryFields(money, id);
  return { ...category, ...priorityIn(transaction, category) };
}

export const noOtherSide: Partial<TransactionRecord> = {
  accountIdTo: undefined,
  accountNameTo: undefined,
  accountIdFrom: undefined,
  accountNameFrom: undefined,
};
export const noGoal: Partial<TransactionRecord> = { goalId: undefined, goalName: undefined, isAddToGoal: undefined };

/**
 * What a transaction loses in another category: only transfers have a goal. A second account stays for them, and for
 * payments to a lender.
 */
function leftBehind(
  member: Member,
  { virtualTransfer, accountIdTo, accountIdFrom }: TransactionRecord,
  { userCategoryId }: ReturnType<typeof categoryFields>,
): Partial<TransactionRecord> {
  if (virtualTransfer || userCategoryId === roles.transfer) return {};
  const isLender = (id?: string): boolean =>
    everyAccount(member).some((account) => isDebt(account) && accountId(account) === id);
  const has_lender = userCategoryId === roles.debt && [accountIdTo, accountIdFrom].some(isLender);
  return has_lender ? noGoal : { ...noGoal, ...noOtherSide };
}

/** The changes of the other account: where a transfer goes to or comes from, or which debt is paid. */
function otherSide(
  member: Member,
  transaction: TransactionRecord,
  changes: TransactionChanges,
): Partial<TransactionRecord> {
  const named = (['accountIdTo', 'accountIdFrom'] as const).filter((key) => changes[key] !== undefined);
  const fields = named.map((key) => {
    const id = changes[key] || undefined;
    const known = everyAccount(member).some((account) => accountId(account) === id);
    if (id && !known) refuse('This account no longer exists.');
    if (id && id === transaction.accountId) refuse('Choose two different accounts.');
    return { [key]: id, [key.replace('Id', 'Name')]: undefined };
  });
  return Object.assign({}, ...fields);
}

/**
 * The goal that a transfer is for. Money that comes into the goal's account is put aside; money that leaves it is taken
 * out.
 */
function servedGoal(member: Member, transaction: TransactionRecord, id: number | null): Partial<TransactionRecord> {
  if (id === null) return noGoal;
  // A transfer of an earlier month can still belong to a goal that was deleted.
  const goals = transaction.goalId === id ? everyGoal(member) : member.money.goals;
  const goal = goals.find((goal) => goal.id === id) ?? refuse('This goal no longer exists.');
  const { accountId: own, accountIdTo: to, accountIdFrom: from } = transaction;
  if (!goal.accountId || ![own, to, from].includes(goal.accountId))
    refuse("This transfer isn't with the goal's account.");
  return { goalId: id, goalName: goal.name, isAddToGoal: goal.accountId === (transaction.income ? own : to) };
}

/** The cents that a transaction adds to its goal. It is negative if money is taken out, and 0 without a goal. */
const given = (transaction: TransactionRecord): number =>
  transaction.goalId !== undefined && hasMoved(transaction) ? savedBy([transaction]) : 0;

/** Refuses a correction that gives a goal more than its account has left, or takes out more than the goal has. */
function checkGoals(member: Member, before: TransactionRecord, after?: TransactionRecord): void {
  const moves = new Map<number, number>();
  const add = (goalId: number | undefined, cents: number): void => {
    if (goalId !== undefined) moves.set(goalId, (moves.get(goalId) ?? 0) + cents);
  };
  add(before.goalId, -given(before));
  if (after) add(after.goalId, given(after));
  for (const goal of member.money.goals)
    if (moves.get(goal.id)) checkMove(member, goal, moves.get(goal.id) ?? 0, { before, after });
}

const ways = ['accountId', 'accountIdTo', 'accountIdFrom', 'income'] as const;

/**
 * After the accounts or the direction of a transfer were corrected, it may take money out of its goal, or have none any
 * more.
 */
function stillServed(member: Member, before: TransactionRecord, after: TransactionRecord): Partial<TransactionRecord> {
  const { goalId } = after;
  if (goalId === undefined || ways.every((way) => before[way] === after[way])) return {};
  const account = everyGoal(member).find(({ id }) => id === goalId)?.accountId;
  const is_involved = !!account && [after.accountId, after.accountIdTo, after.accountIdFrom].includes(account);
  return servedGoal(member, after, is_involved ? goalId : null);
}

/** When, where and in which direction money moved. The bank knows that, unless the member entered the transaction. */
function corrected(
  member: Member,
  transaction: TransactionRecord,
  { transactionDatetime: date, accountId: account, income }: TransactionChanges,
): Partial<TransactionRecord> {
  if (date === undefined && account === undefined && income === undefined) return {};
  if (!transaction.userCreated || transaction.parentId || transaction.isSplit)
    refuse('Only transactions that you added can be corrected.');
  if (date !== undefined && !isDay(date.slice(0, 10))) refuse('Choose a date.');
  if (account !== undefined && !accountsOf(member).some((known) => accountId(known) === account))
    refuse('This account no longer exists.');
  return {
    ...(date !== undefined && { transactionDatetime: date }),
    ...(account !== undefined && { accountId: account }),
    ...(income !== undefined && { income }),
  };
}

/** The parts of a split transaction take its place, so a change to the whole would have no effect. */
export function checkWhole({ isSplit }: TransactionRecord): void {
  if (isSplit) refuse('This transaction was split meanwhile.');
}

export function change(member: Member, id: string, changes: TransactionChanges): TransactionRecord {
  const { money } = member;
  const transaction = transactionOf(member, id);
  const {
    userDisplayMerchantName: name,
    userSubcategoryId: category,
    priority,
    note,
    ignored,
    amount,
    subscription,
    goalId,
    reviewed,
    began,
  } = changes;
  const labels = changes.labels && changedSince(began?.labels, changes.labels, transaction.labels);
  const attachments =
    changes.attachments &&
    changedSince(began?.attachments, changes.attachments, transaction.attachments ?? [], ({ url }) => url);
  const own = (transaction.userCreated || transaction.virtualTransfer) && !transaction.parentId;
  if (name !== undefined && (!name.trim() || name.length > 100)) refuse('Enter a name of at most 100 characters.');
  if (amount !== undefined && !own) refuse("The amount is the bank's.");
  if (amount !== undefined && !(amount > 0 && amount <= highestAmount)) refuse('Enter an amount.');
  checkReceipts(money, attachments, transaction.attachments);
  // The app also sends the category if the member has only changed other fields.
  const moved = category !== undefined && category !== transaction.userSubcategoryId && categoryFields(money, category);
  if (moved && transaction.paired)
    refuse(
      `Both sides of a transfer keep their category. ${transaction.userCreated ? 'Delete it and add it again.' : 'Unpair them first.'}`,
    );

  const left = moved && leftBehind(member, transaction, moved);
  const facts = corrected(member, transaction, changes);
  const accounts = otherSide(member, { ...transaction, ...facts }, changes);
  const changed = { ...transaction, ...facts, ...left, ...accounts };
  if (changed.accountIdTo === changed.accountId) refuse('Choose two different accounts.');
  const goal = goalId === undefined ? stillServed(member, transaction, changed) : servedGoal(member, changed, goalId);
  checkGoals(member, transaction, { ...changed, ...goal, ...(amount !== undefined && { amount }) });
  const { transactionDatetime, amount: before, income, accountId } = transaction;
  const is_corrected = amount !== undefined || Object.keys(facts).length > 0;
  const has_turned = changed.income !== income;
  if (transaction.imported && is_corrected)
    transaction.importedAs ??= { transactionDatetime, amount: before, income, accountId };
  Object.assign(transaction, {
    ...facts,
    ...(name !== undefined && { userDisplayMerchantName: name.trim() }),
    ...moved,
    ...(moved && priorityIn(changed, moved)),
    ...(has_turned && changed.income && { priority: undefined }),
    ...left,
    ...accounts,
    ...goal,
    ...(priority && hasPriority({ ...changed, ...moved }) && { priority }),
    ...(labels && { labels: keepLabels(money, labels) }),
    ...(note !== undefined && { note }),
    ...(ignored !== undefined && { ignored }),
    ...(amount !== undefined && { amount: Math.round(amount * 100) / 100 }),
    ...(attachments !== undefined && { attachments }),
    ...(subscription === false && { subscription, subscriptionFrequency: null }),
    ...(reviewed && { userOpened: true, needsConfirmation: false }),
  });
  if (has_turned) Object.assign(transaction, firstPriority(transaction));
  if (facts.transactionDatetime) sortByDay(money);
  return transaction;
}

/** Runs `work`. If it refuses, these transactions and rules are as they were before, and so are the lists. */
export function wholly<T>({ money }: Member, records: readonly object[], work: () => T): T {
  const before = structuredClone(records);
  const lists = { labels: [...money.labels], rules: [...money.rules], ruled: { ...money.ruled } };
  try {
    return work();
  } catch (refusal) {
    for (const [place, record] of records.entries()) {
      const nothing = Object.fromEntries(Object.keys(record).map((key) => [key, undefined]));
      Object.assign(record, nothing, before[place]);
    }
    Object.assign(money, lists);
    sortByDay(money);
    throw refusal;
  }
}

/** Sorts the transactions, the newest first. */
export function sortByDay(money: Money): void {
  money.transactions.sort(({ transactionDatetime: a }, { transactionDatetime: b }) => (a < b ? 1 : a > b ? -1 : 0));
}

export function insert(money: Money, made: TransactionRecord): TransactionRecord {
  money.transactions.unshift(made);
  sortByDay(money);
  return made;
}

/** A transaction that is already gone counts as deleted. */
export function remove(member: Member, id: string): void {
  const transaction = find(member.money, id);
  if (!transaction) return;
  if (!transaction.userCreated && !transaction.virtualTransfer)
    refuse('Only transactions that you added can be deleted.');
  if (transaction.parentId) refuse('This is part of a split transaction. Remove the split first.');
  checkWhole(transaction);
  checkGoals(member, transaction);
  member.money.transactions = member.money.transactions.filter((other) => other !== transaction);
  if (!transaction.imported) return;
  (member.money.deletedLines ??= []).push(transaction);
  // What is known from another account about the same money stays there: a line of its file, or an entry of the payment
  // that it has received.
  const others = mergedInto(transaction).filter(({ accountId }) => accountId !== transaction.accountId);
  const lines = others.filter(({ imported }) => imported);
  // A transfer that names both accounts is what the member has just deleted.
  const received = others.filter(
    ({ income, accountIdTo, accountIdFrom }) => income !== transaction.income && !accountIdTo && !accountIdFrom,
  );
  for (const other of lines.length ? lines : received) insert(member.money, { ...other, ...notMerged });
}
