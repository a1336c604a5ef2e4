import { randomUUID } from 'node:crypto';
import { isDay } from '../../contract/days.ts';
import type { NewTransaction, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, highestAmount } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { accountId, accountsOf, isDebt } from '../figures/account.ts';
import { roles } from '../records/money-categories.ts';
import type { Holder, Money } from '../records/money-records.ts';
import { isPlanned, transaction } from '../records/money-transaction.ts';
import { findBills } from './found-bills.ts';
import { keepLabels } from './labels.ts';
import { correct, merge } from './merges.ts';
import { checkReceipts } from './receipts.ts';
import { follow } from './rules.ts';
import { samePurchases } from './same-purchase.ts';
import { categoryFields, sortByDay } from './transactions.ts';

/** Where a new transaction comes from. */
export type Source = 'member' | 'file' | 'bank';

/**
 * Adds new transactions. All of them pass through here. Each one gets what is known about its merchant: our name for
 * it, its usual category, and whatever the merchant's rule says. A category from the member or from a file wins over
 * the rule; without one, `userSubcategoryId` must be 0.
 *
 * A purchase that the bank sends and the member enters becomes one transaction, whichever comes first. It is returned
 * in both cases. The lines of a file were compared before, so that the member could decide about them.
 */
export function takeIn(holder: Holder, source: Source, incoming: TransactionRecord[]): TransactionRecord[] {
  const { money } = holder;
  const existing = money.transactions;
  const { find, usualCategory } = merchantsOf(money, source);
  const debts = new Set(accountsOf(holder).filter(isDebt).map(accountId));
  // Each label is only looked up once, because all lines of a file can have the same ones.
  const texts = new Set(incoming.flatMap(({ labels }) => labels));
  const labels = new Map([...texts].map((text) => [text, keepLabels(money, [text])]));
  const added = (source === 'bank' ? withoutKnown(money, incoming) : incoming).map((given) => {
    const is_sorted = given.userSubcategoryId > 0;
    const { name, shown } = find(given.qfDisplayMerchantName) ?? {
      name: given.qfDisplayMerchantName,
      shown: given.userDisplayMerchantName,
    };
    // What comes into a card pays it off. That isn't income.
    const received = debts.has(given.accountId) ? roles.transfer : roles.income;
    const nowhere = given.income ? received : roles.uncategorized;
    const usual = given.qfDisplaySubcategoryId || usualCategory(name);
    const category = given.userSubcategoryId || stillThere(money, usual) || nowhere;
    const record: TransactionRecord = {
      ...given,
      userDisplayMerchantName: shown,
      qfDisplayMerchantName: name,
      ...categoryFields(money, category),
      qfDisplaySubcategoryId: category,
      labels: [...new Set(given.labels.flatMap((text) => labels.get(text) ?? []))],
      ...(source === 'bank' && { userOpened: false, needsConfirmation: true }),
    };
    return { record, is_sorted };
  });
  const records = added.map(({ record }) => record);
  money.transactions = [...records.toReversed(), ...existing];
  for (const { record, is_sorted } of added)
    // The form has offered the member the rule's labels.
    follow(holder, record, { category: is_sorted, labels: source === 'member' });

  /** What was merged into another transaction, and into which one. */
  const gone = new Map<TransactionRecord, TransactionRecord>();
  for (const [record, earlier] of source === 'file' ? [] : samePurchases(holder, records, existing)) {
    const other = merge(money, record, earlier);
    gone.set(other, other === record ? earlier : record);
  }
  money.transactions = money.transactions.filter((transaction) => !gone.has(transaction));
  sortByDay(money);
  const stored = records.map((record) => gone.get(record) ?? record);
  if (source !== 'member') findBills(holder, stored);
  return stored;
}

/** Banks send some transactions again. Those that are there already are brought up to date, and left out. */
function withoutKnown(money: Money, incoming: TransactionRecord[]): TransactionRecord[] {
  const sent = new Map(incoming.map((transaction) => [transaction.id, transaction]));
  for (const known of money.transactions) {
    const again = sent.get(known.id);
    if (!again) continue;
    correct(money, known, again);
    sent.delete(known.id);
  }
  return [...sent.values()];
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

/**
 * What we know about merchants from earlier transactions. The newest ones decide. For what a bank sends, we have a name
 * already, which the spelling of a file doesn't replace.
 */
function merchantsOf(
  { transactions }: Money,
  source: Source,
): {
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
      const is_ours = source !== 'bank' || !transaction.userCreated;
      if (!ours.has(key(name)) && is_ours) ours.set(key(name), { name, shown: name });
      // After a merge, the name may be what the member wrote about a single purchase.
      if (!members.has(key(shown)) && !transaction.merged) members.set(key(shown), { name, shown });
      if (!categories.has(key(name)) && category !== roles.uncategorized) categories.set(key(name), category);
    }
    return known.get(key(merchant));
  }
  return {
    find: (name) => look(ours, name) ?? (source === 'bank' ? undefined : look(members, name)),
    usualCategory: (name) => look(categories, name),
  };
}

/** A transaction that the member enters. */
export function add(holder: Holder, data: NewTransaction): TransactionRecord {
  const { transactionDatetime, amount, income, userDisplayMerchantName: name, userSubcategoryId, ...given } = data;
  const known = (id: string): boolean => accountsOf(holder).some((account) => accountId(account) === id);
  if (!isDay(transactionDatetime.slice(0, 10))) refuse('Choose a date.');
  if (!(amount > 0 && amount <= highestAmount)) refuse('Enter an amount.');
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
  const [added = entered] = takeIn(holder, 'member', [entered]);
  return added;
}
