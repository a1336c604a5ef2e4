/*
 * Finds, edits, adds and deletes the transactions of one member, working directly on the lists in
 * `money`. Each operation makes its checks before it writes, and a failed check ends in `refuse`,
 * which doesn't return, so that a refused request leaves the records as they were. Categories are
 * given by id and their names are looked up, while labels that aren't known yet join the member's
 * list. Editing and deleting both start from the record that `transactionOf` finds.
 */
import { randomUUID } from 'node:crypto';
import type { CategoryRecord } from '../contract/categories.ts';
import type { NewTransaction, TransactionChanges, TransactionRecord } from '../contract/transactions.ts';
import { accountId, accountsOf } from './derive.ts';
import { refuse } from './errors.ts';
import { roles } from './seed/money-categories.ts';
import type { Holder, Money } from './seed/money-records.ts';
import { transaction } from './seed/money-transaction.ts';

/**
 * Returns the record that is held, not a copy: `change` writes to it, and `remove` recognises it
 * by identity.
 */
export function transactionOf({ money }: Holder, id: string): TransactionRecord {
  const found = money.transactions.find((one) => one.id === id);
  return found ?? refuse('This transaction no longer exists.');
}

/** The names that go with the id of a category. */
export function categoryFields(
  { categories }: Money,
  id: number,
): Pick<TransactionRecord, 'userSubcategoryId' | 'userSubcategoryName' | 'userCategoryId' | 'userCategoryName'> {
  // A deleted category doesn't match, so nothing can be moved into it.
  const has = (one: CategoryRecord): boolean => one.userCategoryId === id && !one.isDeleted;
  const main = categories.find((one) => has(one) || one.group.some(has));
  // The id may be that of a subcategory or of a main category. In the second case the group has no
  // match, and the main category's name fills both name fields.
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
    // Case is ignored, and the list is searched again for each text, so "Trip" and "trip" in one
    // request add one label.
    const known = labels.some((one) => one.labelText.toLowerCase() === labelText.toLowerCase());
    // With the ids 1 and 4, the next is 5. The 0 makes the first label of an empty list 1.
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

/**
 * Fields that are missing from `changes` stay as they are, whereas `labels` replaces the whole
 * list.
 */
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
  } = changes;
  const own = found.userCreated || found.virtualTransfer;
  if (name !== undefined && (!name.trim() || name.length > 100)) refuse('Enter a name of at most 100 characters.');
  if (amount !== undefined && !own) refuse("The amount is the bank's.");
  // Written as a negation so that NaN is refused, too.
  if (amount !== undefined && !(amount > 0 && amount <= 999_999_999)) refuse('Enter an amount.');
  // Whoever only names other fields sends the category along as it is.
  const moved = category !== undefined && category !== found.userSubcategoryId && categoryFields(money, category);

  const { transfer, debt } = roles;
  // A transaction that leaves the transfer or debt categories loses its other account and its
  // goal. `Object.assign` also copies undefined values, which is what clears these fields.
  const apart = moved && !found.virtualTransfer && ![transfer, debt].includes(moved.userCategoryId);
  if (labels) keepLabels(money, labels);
  // Conditions that fail spread false or undefined, which adds nothing. Amounts are rounded to
  // cents: 12.346 becomes 12.35.
  return Object.assign(found, {
    ...(name !== undefined && { userDisplayMerchantName: name.trim() }),
    ...moved,
    ...(apart && noOtherSide),
    ...(priority && { priority }),
    ...(labels && { labels }),
    ...(note !== undefined && { note }),
    ...(ignored !== undefined && { ignored }),
    ...(amount !== undefined && { amount: Math.round(amount * 100) / 100 }),
  });
}

/**
 * The pattern checks the shape, and parsing rejects days such as 2024-13-01.
 */
const isDay = (text: string): boolean => /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(Date.parse(text));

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

  // `categoryFields` can still refuse here, so labels and the transaction are only stored
  // afterwards. Income gets no priority.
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
    userCreated: true,
  });
  keepLabels(money, given.labels);
  // The search expects the newest first. With the days 10, 8 and 5, a new one for day 8 goes to
  // index 1, before its equal; one for day 3 finds no place and goes to the end.
  const place = money.transactions.findIndex((one) => one.transactionDatetime <= transactionDatetime);
  money.transactions.splice(place < 0 ? money.transactions.length : place, 0, made);
  return made;
}

export function remove(holder: Holder, id: string): object {
  const found = transactionOf(holder, id);
  if (!found.userCreated && !found.virtualTransfer) refuse('Only transactions that you added can be deleted.');
  // The list is replaced by a new one, so a reference to the earlier array still contains the
  // transaction.
  holder.money.transactions = holder.money.transactions.filter((one) => one !== found);
  return {};
}
