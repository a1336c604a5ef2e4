import { activityKind } from '../../contract/holdings.ts';
import type {
  InvestmentTransaction,
  MerchantEntry,
  TransactionRecord,
  TransactionSearch,
} from '../../contract/transactions.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import { counts, dayOf, isUpcoming, spent } from '../figures/spending.ts';
import { withNote } from './notes.ts';
import { needsReview } from './review.ts';
import { roles } from '../seed/money-categories.ts';
import type { Holder } from '../seed/money-records.ts';

type Test = (one: TransactionRecord) => boolean;

const any = <T>(list: T[] | undefined, test: (one: TransactionRecord, list: T[]) => boolean): Test | undefined =>
  list?.length ? (one) => test(one, list) : undefined;

/** The options of the filter "Other", by the names that the app uses. */
const others: Record<string, Test> = {
  Ignored: (one) => one.ignored,
  Recurring: (one) => one.subscription,
  Pending: (one) => one.status === 'pending',
  'Manually Added': (one) => one.userCreated,
  'With Notes': (one) => one.note !== '',
  'With Receipts': (one) => Boolean(one.attachments?.length),
};

const moves: Test = (one) => one.userCategoryId === roles.transfer;
const types: Record<string, Test> = {
  expense: (one) => !one.income && !moves(one),
  income: (one) => one.income && !moves(one),
  transfer: moves,
};

/** Investment activities have more fields to search for. On other transactions, these are undefined. */
const asActivity = (one: TransactionRecord) => one as Partial<InvestmentTransaction>;
const kindOf = (one: TransactionRecord): string => activityKind(asActivity(one).investmentTransactionType ?? '') ?? '';

/** The conditions of a search. Empty fields and empty lists don't limit it. */
function tests(holder: Holder, asked: TransactionSearch): Test[] {
  const { dateFrom, dateTo, minAmount, maxAmount, searchText, userDisplayMerchantName: merchant, accountIdTo } = asked;
  const words = (searchText ?? '').toLowerCase().split(/\s+/).filter(Boolean);
  const names = new Map(accountsOf(holder).map((one) => [accountId(one), nameOf(one)]));
  const text = (one: TransactionRecord) =>
    [
      one.userDisplayMerchantName,
      one.userSubcategoryName,
      names.get(one.accountIdTo ?? ''),
      one.note,
      asActivity(one).ticker,
      asActivity(one).description,
      kindOf(one),
      ...one.labels,
      one.amount.toFixed(2),
    ]
      .join(' ')
      .toLowerCase();
  // The member can choose single categories and whole main categories.
  const categories = asked.categories ?? [];
  const parents = asked.parentCategories ?? [];
  const found = [
    any(asked.accounts, (one, ids) => ids.includes(one.accountId) || ids.includes(one.accountIdTo ?? '')),
    any(
      [...categories, ...parents],
      (one) => categories.includes(one.userSubcategoryId) || parents.includes(one.userCategoryId),
    ),
    any(asked.importance, (one, wanted) => wanted.some((priority) => priority === one.priority)),
    any(asked.labels, (one, wanted) => one.labels.some((label) => wanted.includes(label))),
    any(asked.other, (one, wanted) => wanted.some((name) => others[name]?.(one))),
    any(asked.symbols, (one, symbols) => symbols.includes(asActivity(one).ticker ?? '')),
    any(asked.securityTypes, (one, wanted) => wanted.includes(asActivity(one).securityType ?? '')),
    any(asked.investmentTypes, (one, kinds) => kinds.includes(kindOf(one))),
    asked.type && types[asked.type],
    any(words, (one) => words.every((word) => text(one).includes(word))),
    dateFrom && ((one: TransactionRecord) => dayOf(one) >= dateFrom),
    dateTo && ((one: TransactionRecord) => dayOf(one) <= dateTo),
    typeof minAmount === 'number' && ((one: TransactionRecord) => one.amount >= minAmount),
    typeof maxAmount === 'number' && ((one: TransactionRecord) => one.amount <= maxAmount),
    merchant && ((one: TransactionRecord) => one.userDisplayMerchantName === merchant),
    accountIdTo && ((one: TransactionRecord) => one.accountIdTo === accountIdTo),
    asked.userCategoryId && ((one: TransactionRecord) => String(one.userCategoryId) === asked.userCategoryId),
    asked.reviewed && ((one: TransactionRecord) => String(!needsReview(holder.money, one)) === asked.reviewed),
    asked.pendingReview && ((one: TransactionRecord) => needsReview(holder.money, one)),
    asked.excludeVirtualTransfers && ((one: TransactionRecord) => !one.virtualTransfer),
  ];
  return found.filter((test) => typeof test === 'function');
}

const order: Record<string, (a: TransactionRecord, b: TransactionRecord) => number> = {
  'date-asc': (a, b) => a.transactionDatetime.localeCompare(b.transactionDatetime),
  'amount-desc': (a, b) => b.amount - a.amount,
  'amount-asc': (a, b) => a.amount - b.amount,
};

/** Finds transactions. For a split transaction, it finds the parts instead of the whole. */
export function search(holder: Holder, asked: TransactionSearch): { transactions: TransactionRecord[]; total: number } {
  const { money } = holder;
  const wanted = tests(holder, asked);
  const all: TransactionRecord[] = asked.isInvestment ? money.activities : money.transactions;
  const found = all.filter((one) => !one.isSplit && wanted.every((test) => test(one)));
  const sort = order[asked.sort ?? ''];
  if (sort) found.sort(sort);

  const { accounts = [], offset = 0, limit = found.length } = asked;
  const comes = ({ accountId, accountIdTo = '' }: TransactionRecord) =>
    accounts.includes(accountIdTo) && !accounts.includes(accountId);
  const page = found.slice(offset, offset + limit);
  return {
    transactions: page.map((one) => withNote(money, comes(one) ? { ...one, localIncomeFlag: true } : one)),
    total: found.length,
  };
}

/** Finds merchants, the most recent first. Their totals only include transactions that count, up to today. */
export function merchants(holder: Holder, asked: TransactionSearch): MerchantEntry[] {
  const counted = counts(holder);
  const newest = { ...asked, sort: 'date-desc', limit: undefined, offset: undefined };
  const found = Map.groupBy(search(holder, newest).transactions, (one) => one.userDisplayMerchantName);
  return [...found.values()].flatMap((all) => {
    const [first] = all;
    if (!first) return [];
    const added = all.filter((one) => counted(one) && !isUpcoming(one));
    const { userDisplayMerchantName, transactionDatetime, userSubcategoryId, userSubcategoryName } = first;
    return {
      userDisplayMerchantName,
      transactionDatetime,
      userSubcategoryId,
      userSubcategoryName,
      logo: first.merchantLogo,
      otherUserCategoriesCount: new Set(all.map((one) => one.userSubcategoryId)).size,
      subscription: all.some(({ subscription }) => subscription),
      hasNote: all.some(({ merchantNote }) => merchantNote),
      transactionCount: all.length,
      total: added.length ? -added.reduce((sum, one) => sum + spent(one), 0) / 100 : null,
    };
  });
}
