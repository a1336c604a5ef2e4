import { randomUUID } from 'node:crypto';
import type { CategoryRecord } from '../../contract/categories.ts';
import type { NewTransaction, TransactionChanges, TransactionRecord } from '../../contract/transactions.ts';
import { isDay } from '../../contract/days.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { refuse } from '../core/errors.ts';
import { roles } from '../seed/money-categories.ts';
import type { Holder, Money } from '../seed/money-records.ts';
import { transaction } from '../seed/money-transaction.ts';
import { checkMove, hasMoved, savedBy } from './goals.ts';
import { checkReceipts } from './receipts.ts';

export function transactionOf({ money }: Holder, id: string): TransactionRecord {
  const found = money.transactions.find((one) => one.id === id);
  return found ?? refuse('This transaction no longer exists.');
}

/** The names that go with the id of a category. */
export function categoryFields(
  { categories }: Money,
  id: number,
): Pick<TransactionRecord, 'userSubcategoryId' | 'userSubcategoryName' | 'userCategoryId' | 'userCategoryName'> {
  const has = (one: CategoryRecord): boolean => one.userCategoryId === id && !one.isDeleted;
  const main = categories.find((one) => has(one) || one.group.some(has));
  const chosen = main?.group.find(has) ?? main;
  if (!main || !chosen) refuse('This category no longer exists.');
  return {
    userSubcategoryId: id,
    userSubcategoryName: chosen.userCategoryName,
    userCategoryId: main.userCategoryId,
    userCategoryName: main.userCategoryName,
  };
}

/** Labels that are new get a place in the member's list. */
export function keepLabels({ labels }: Money, texts: string[]): void {
  for (const labelText of texts) {
    const known = labels.some((one) => one.labelText.toLowerCase() === labelText.toLowerCase());
    if (!known) labels.push({ id: Math.max(0, ...labels.map(({ id }) => id)) + 1, labelText });
  }
}

/** What is neither a transfer nor a payment of a debt has no other side, and serves no goal. */
const noOtherSide: Partial<TransactionRecord> = {
  accountIdTo: undefined,
  accountNameTo: undefined,
  accountIdFrom: undefined,
  accountNameFrom: undefined,
  goalId: undefined,
  goalName: undefined,
  isAddToGoal: undefined,
};

/** A transfer names two accounts, a payment the debt. */
function otherSide(holder: Holder, found: TransactionRecord, changes: TransactionChanges): Partial<TransactionRecord> {
  const named = (['accountIdTo', 'accountIdFrom'] as const).filter((key) => changes[key] !== undefined);
  const fields = named.map((key) => {
    const id = changes[key] || undefined;
    const known = accountsOf(holder).some((one) => accountId(one) === id);
    if (id && !known) refuse('This account no longer exists.');
    if (id && id === found.accountId) refuse('Choose two different accounts.');
    return { [key]: id, [key.replace('Id', 'Name')]: undefined };
  });
  return Object.assign({}, ...fields);
}

/** Put aside for a goal is what comes to its account, taken from it what leaves it. */
function servedGoal({ money }: Holder, found: TransactionRecord, id: number | null): Partial<TransactionRecord> {
  if (id === null) return { goalId: undefined, goalName: undefined, isAddToGoal: undefined };
  const goal = money.goals.find((one) => one.id === id) ?? refuse('This goal no longer exists.');
  const { accountId: own, accountIdTo: to, accountIdFrom: from } = found;
  if (!goal.accountId || ![own, to, from].includes(goal.accountId))
    refuse("This transfer isn't with the goal's account.");
  return { goalId: id, goalName: goal.name, isAddToGoal: goal.accountId === (found.income ? own : to) };
}

/** What the goal of a transaction gets, in cents. */
const given = (one: TransactionRecord): number => (one.goalId !== undefined && hasMoved(one) ? savedBy([one]) : 0);

/** A correction can't give a goal more than its account has left, nor take more than the goal has. */
function checkGoals(holder: Holder, before: TransactionRecord, after?: TransactionRecord): void {
  const moves = new Map<number, number>();
  const add = (goalId: number | undefined, cents: number): void => {
    if (goalId !== undefined) moves.set(goalId, (moves.get(goalId) ?? 0) + cents);
  };
  add(before.goalId, -given(before));
  if (after) add(after.goalId, given(after));
  for (const goal of holder.money.goals) if (moves.get(goal.id)) checkMove(holder, goal, moves.get(goal.id) ?? 0);
}

export function change(holder: Holder, id: string, changes: TransactionChanges): TransactionRecord {
  const { money } = holder;
  const found = transactionOf(holder, id);
  const {
    userDisplayMerchantName: name,
    userSubcategoryId: category,
    priority,
    labels,
    note,
    ignored,
    amount,
    attachments,
    subscription,
    goalId,
  } = changes;
  const own = (found.userCreated || found.virtualTransfer) && !found.parentId;
  if (name !== undefined && (!name.trim() || name.length > 100)) refuse('Enter a name of at most 100 characters.');
  if (amount !== undefined && !own) refuse("The amount is the bank's.");
  if (amount !== undefined && !(amount > 0 && amount <= 999_999_999)) refuse('Enter an amount.');
  checkReceipts(money, attachments, found.attachments);
  // Whoever only names other fields sends the category along as it is.
  const moved = category !== undefined && category !== found.userSubcategoryId && categoryFields(money, category);
  if (moved && found.paired) refuse('Both sides of a transfer keep their category. Unpair them first.');

  const { transfer, debt } = roles;
  const apart = moved && !found.virtualTransfer && ![transfer, debt].includes(moved.userCategoryId);
  const accounts = otherSide(holder, found, changes);
  const changed = { ...found, ...(apart && noOtherSide), ...accounts };
  const goal = goalId === undefined ? {} : servedGoal(holder, changed, goalId);
  checkGoals(holder, found, { ...changed, ...goal, ...(amount !== undefined && { amount }) });
  if (labels) keepLabels(money, labels);
  return Object.assign(found, {
    ...(name !== undefined && { userDisplayMerchantName: name.trim() }),
    ...moved,
    ...(apart && noOtherSide),
    ...accounts,
    ...goal,
    ...(priority && { priority }),
    ...(labels && { labels }),
    ...(note !== undefined && { note }),
    ...(ignored !== undefined && { ignored }),
    ...(amount !== undefined && { amount: Math.round(amount * 100) / 100 }),
    ...(attachments !== undefined && { attachments }),
    ...(subscription === false && { subscription, subscriptionFrequency: null }),
  });
}

export function add(holder: Holder, data: NewTransaction): TransactionRecord {
  const { money } = holder;
  const { transactionDatetime, amount, income, userDisplayMerchantName: name, userSubcategoryId, ...given } = data;
  const known = (id: string): boolean => accountsOf(holder).some((one) => accountId(one) === id);
  if (!isDay(transactionDatetime.slice(0, 10))) refuse('Choose a date.');
  if (!(amount > 0 && amount <= 999_999_999)) refuse('Enter an amount.');
  if (!name.trim() || name.length > 100) refuse('Enter a name of at most 100 characters.');
  if (!known(given.accountId) || (given.accountIdTo && !known(given.accountIdTo)))
    refuse('This account no longer exists.');
  if (given.accountId === given.accountIdTo) refuse('Choose two different accounts.');
  checkReceipts(money, given.attachments);

  const made = transaction(name.trim(), {
    id: `by-hand-${randomUUID()}`,
    transactionDatetime,
    amount: Math.round(amount * 100) / 100,
    income,
    accountId: given.accountId,
    ...(given.accountIdTo && { accountIdTo: given.accountIdTo }),
    ...(given.priority && !income && { priority: given.priority }),
    ...categoryFields(money, userSubcategoryId),
    qfDisplaySubcategoryId: userSubcategoryId,
    labels: given.labels,
    note: given.note,
    attachments: given.attachments ?? null,
    userCreated: true,
  });
  // Whoever writes a transfer down names both its sides.
  if (made.accountIdTo && made.userCategoryId === roles.transfer) made.paired = true;
  keepLabels(money, given.labels);
  return insert(money, made);
}

/** The newest first. */
export function insert({ transactions }: Money, made: TransactionRecord): TransactionRecord {
  const place = transactions.findIndex((one) => one.transactionDatetime <= made.transactionDatetime);
  transactions.splice(place < 0 ? transactions.length : place, 0, made);
  return made;
}

/** A transaction that is already gone counts as deleted. */
export function remove(holder: Holder, id: string): object {
  const found = holder.money.transactions.find((one) => one.id === id);
  if (!found) return {};
  if (!found.userCreated && !found.virtualTransfer) refuse('Only transactions that you added can be deleted.');
  if (found.parentId) refuse('This is part of a split transaction. Remove the split first.');
  checkGoals(holder, found);
  holder.money.transactions = holder.money.transactions.filter((one) => one !== found);
  return {};
}
