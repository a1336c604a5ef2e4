import type { CategoryRecord } from '../contract/categories.ts';
import type { TransactionChanges, TransactionRecord } from '../contract/transactions.ts';
import { refuse } from './errors.ts';
import { roles } from './seed/money-categories.ts';
import type { Holder, Money } from './seed/money-records.ts';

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
  if (amount !== undefined && !(amount > 0 && amount <= 999_999_999)) refuse('Enter an amount.');
  // Whoever only names other fields sends the category along as it is.
  const moved = category !== undefined && category !== found.userSubcategoryId && categoryFields(money, category);

  const { transfer, debt } = roles;
  const apart = moved && !found.virtualTransfer && ![transfer, debt].includes(moved.userCategoryId);
  if (labels) keepLabels(money, labels);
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
