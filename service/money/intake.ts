import { randomUUID } from 'node:crypto';
import { daysBetween, isDay } from '../../contract/days.ts';
import type { NewTransaction, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import { roles } from '../seed/money-categories.ts';
import type { Holder, Money } from '../seed/money-records.ts';
import { isPlanned, transaction } from '../seed/money-transaction.ts';
import { keepLabels } from './labels.ts';
import { sameName } from './payments.ts';
import { checkReceipts } from './receipts.ts';
import { follow } from './rules.ts';
import { categoryFields, sortByDay } from './transactions.ts';

/** Where a new transaction comes from. */
export type Source = 'member' | 'file' | 'bank';

/**
 * Adds new transactions. All of them pass through here. Each one gets what is known about its merchant: our name for
 * it, its usual category, and whatever the merchant's rule says. A category from the member or from a file wins over
 * the rule; without one, `userSubcategoryId` must be 0. Transactions from a bank are merged with those that the member
 * had already entered, and the others need a review.
 */
export function takeIn(holder: Holder, source: Source, arriving: TransactionRecord[]): TransactionRecord[] {
  const { money } = holder;
  const { find, usualCategory } = merchantsOf(money);
  const written = source === 'bank' ? money.transactions.filter(isWritten) : [];
  const made = arriving.map((given) => {
    const is_sorted = given.userSubcategoryId > 0;
    const { name, shown } = find(given.qfDisplayMerchantName) ?? {
      name: given.qfDisplayMerchantName,
      shown: given.userDisplayMerchantName,
    };
    const nowhere = given.income ? roles.income : roles.uncategorized;
    const usual = given.qfDisplaySubcategoryId || usualCategory(name);
    const category = given.userSubcategoryId || stillThere(money, usual) || nowhere;
    const record: TransactionRecord = {
      ...given,
      userDisplayMerchantName: shown,
      qfDisplayMerchantName: name,
      ...categoryFields(money, category),
      qfDisplaySubcategoryId: category,
      labels: keepLabels(money, given.labels),
      ...(source === 'bank' && { userOpened: false, needsConfirmation: true }),
    };
    return { record, is_sorted };
  });
  money.transactions.unshift(...made.map(({ record }) => record).reverse());
  for (const { record, is_sorted } of made) {
    // The form has offered the member the rule's labels.
    follow(holder, record, { category: is_sorted, labels: source === 'member' });
    const earlier = written.find((transaction) => isSamePurchase(transaction, record));
    if (!earlier) continue;
    written.splice(written.indexOf(earlier), 1);
    merge(money, record, earlier);
  }
  sortByDay(money);
  return made.map(({ record }) => record);
}

/** A category that the member has deleted leads to the one that replaced it, if there is any. */
function stillThere({ categories }: Money, id: number | undefined): number | undefined {
  const named = categories
    .flatMap((main) => [main, ...main.group])
    .filter((category) => category.userCategoryId === id);
  return named.some((category) => !category.isDeleted) ? id : named[0]?.mappedCategoryId;
}

interface KnownMerchant {
  /** Our name for it. */
  name: string;
  /** The name that the member sees. */
  shown: string;
}

const key = (name: string): string => name.trim().toLowerCase();

/** What we know about merchants from earlier transactions. The newest ones decide. */
function merchantsOf({ transactions }: Money): {
  find: (name: string) => KnownMerchant | undefined;
  usualCategory: (name: string) => number | undefined;
} {
  const [ours, members, categories] = [
    new Map<string, KnownMerchant>(),
    new Map<string, KnownMerchant>(),
    new Map<string, number>(),
  ];
  let read = 0;
  /** Most merchants were paid lately, so there is no need to read all transactions. */
  function look<T>(known: Map<string, T>, merchant: string): T | undefined {
    for (; read < transactions.length && !known.has(key(merchant)); read += 1) {
      const transaction = transactions[read];
      if (!transaction || transaction.virtualTransfer || isPlanned(transaction)) continue;
      const {
        qfDisplayMerchantName: name,
        userDisplayMerchantName: shown,
        qfDisplaySubcategoryId: category,
      } = transaction;
      if (!ours.has(key(name))) ours.set(key(name), { name, shown: name });
      if (!members.has(key(shown))) members.set(key(shown), { name, shown });
      if (!categories.has(key(name)) && category !== roles.uncategorized) categories.set(key(name), category);
    }
    return known.get(key(merchant));
  }
  return {
    find: (name) => look(ours, name) ?? look(members, name),
    usualCategory: (name) => look(categories, name),
  };
}

/** Whether the member has entered a transaction that may still arrive from the bank, too. */
const isWritten = (transaction: TransactionRecord): boolean =>
  transaction.userCreated &&
  !transaction.imported &&
  !transaction.virtualTransfer &&
  !transaction.isSplit &&
  !transaction.parentId &&
  !isPlanned(transaction);

/** Banks date some purchases a few days later. */
const most_days = 3;

const isSamePurchase = (written: TransactionRecord, arrived: TransactionRecord): boolean =>
  sameName(written.qfDisplayMerchantName, arrived.qfDisplayMerchantName) &&
  written.income === arrived.income &&
  centsOf(written.amount) === centsOf(arrived.amount) &&
  Math.abs(daysBetween(dayOf(written), dayOf(arrived))) <= most_days;

/** Replaces the member's own transaction with the bank's. Everything that the member has set for it is copied. */
function merge(money: Money, arrived: TransactionRecord, written: TransactionRecord): void {
  const { userDisplayMerchantName, userSubcategoryId, userSubcategoryName, userCategoryId, userCategoryName } = written;
  const { priority, labels, note, ignored, attachments } = written;
  money.transactions = money.transactions.filter((transaction) => transaction !== written);
  Object.assign(arrived, {
    ...{ userDisplayMerchantName, userSubcategoryId, userSubcategoryName, userCategoryId, userCategoryName },
    ...{ priority, labels, note, ignored, attachments },
    merged: true,
    mergedTransaction: written,
    userOpened: true,
    needsConfirmation: false,
  });
}

/** A transaction that the member enters. */
export function add(holder: Holder, data: NewTransaction): TransactionRecord {
  const { transactionDatetime, amount, income, userDisplayMerchantName: name, userSubcategoryId, ...given } = data;
  const known = (id: string): boolean => accountsOf(holder).some((account) => accountId(account) === id);
  if (!isDay(transactionDatetime.slice(0, 10))) refuse('Choose a date.');
  if (!(amount > 0 && amount <= 999_999_999)) refuse('Enter an amount.');
  if (!name.trim() || name.length > 100) refuse('Enter a name of at most 100 characters.');
  if (!known(given.accountId) || (given.accountIdTo && !known(given.accountIdTo)))
    refuse('This account no longer exists.');
  if (given.accountId === given.accountIdTo) refuse('Choose two different accounts.');
  checkReceipts(holder.money, given.attachments);

  const category = categoryFields(holder.money, userSubcategoryId);
  const entered = transaction(name.trim(), {
    id: `by-hand-${randomUUID()}`,
    transactionDatetime,
    amount: centsOf(amount) / 100,
    income,
    accountId: given.accountId,
    ...(given.accountIdTo && { accountIdTo: given.accountIdTo }),
    ...(given.priority && !income && { priority: given.priority }),
    ...category,
    labels: given.labels,
    note: given.note,
    attachments: given.attachments ?? null,
    userCreated: true,
    // Members who enter a transfer name both of its accounts.
    ...(given.accountIdTo && category.userCategoryId === roles.transfer && { paired: true }),
  });
  const [made = entered] = takeIn(holder, 'member', [entered]);
  return made;
}
