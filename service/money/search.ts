/*
 * Turns the fields of a search into a list of conditions and keeps the transactions that meet all
 * of them. The result is then sorted, cut to a page and adapted to the accounts that were asked
 * for, on copies where a record has to differ. The list of merchants runs the same search without
 * pages and groups what it finds by display name. Both rely on the stored lists being newest
 * first, since no order is applied for a sort that the tables don't name.
 */
import { activityKind } from '../../contract/holdings.ts';
import { comparable, searchWords } from '../../contract/names.ts';
import type {
  InvestmentTransaction,
  MerchantEntry,
  TransactionRecord,
  TransactionSearch,
} from '../../contract/transactions.ts';
import { centsOf, showMoney, sum } from '../core/cents.ts';
import { accountId, everyAccount, nameOf } from '../figures/account.ts';
import { debtsPaid } from '../figures/loan-payments.ts';
import { counts, dayOf, isNiceToHave, isUpcoming, priorityOf, spent } from '../figures/spending.ts';
import { withNote } from './notes.ts';
import { needsReview } from './review.ts';
import { roles } from '../records/money-categories.ts';
import type { Member } from '../state.ts';
import { involves, notMerged } from '../records/money-transaction.ts';

type Test = (transaction: TransactionRecord) => boolean;

/**
 * An empty list gives undefined instead of a test that nothing could pass, and `tests` drops it.
 */
const any = <T>(
  list: T[] | undefined,
  test: (transaction: TransactionRecord, list: T[]) => boolean,
): Test | undefined => (list?.length ? (transaction) => test(transaction, list) : undefined);

/** The options of the filter "Other", by the names that the app uses. */
const others: Record<string, Test> = {
  Ignored: (transaction) => transaction.ignored,
  Recurring: (transaction) => transaction.subscription,
  Pending: (transaction) => transaction.status === 'pending',
  'Manually Added': (transaction) => transaction.userCreated,
  'With Notes': (transaction) => transaction.note !== '',
  'With Receipts': (transaction) => Boolean(transaction.attachments?.length),
};

const moves: Test = (transaction) => transaction.userCategoryId === roles.transfer;
/**
 * The category decides first, so a transfer is neither income nor an expense, whatever its
 * `income` flag says. Each transaction has just one of these types.
 */
const types: Record<string, Test> = {
  expense: (transaction) => !transaction.income && !moves(transaction),
  income: (transaction) => transaction.income && !moves(transaction),
  transfer: moves,
};

/** Investment activities have more fields to search for. On other transactions, these are undefined. */
const asActivity = (transaction: TransactionRecord) => transaction as Partial<InvestmentTransaction>;
/**
 * Without a known kind this is an empty text, which can be joined and compared like the other
 * fields.
 */
const kindOf = (transaction: TransactionRecord): string =>
  activityKind(asActivity(transaction).investmentTransactionType ?? '') ?? '';

/** The conditions of a search. Empty fields and empty lists don't limit it. */
function tests(member: Member, asked: TransactionSearch): Test[] {
  const { dateFrom, dateTo, minAmount, maxAmount, searchText, userDisplayMerchantName: merchant, accountIdTo } = asked;
  const words = searchWords(searchText ?? '');
  // Built once for each search, because `text` looks up a name for every transaction that it is
  // called with.
  const names = new Map(everyAccount(member).map((account) => [accountId(account), nameOf(account)]));
  // The words of a search can be spread over several of these fields, as they are looked up in one
  // joined text. Missing fields become empty in `join`. The amount is there twice, with plain
  // decimals and as the app shows it.
  const text = (transaction: TransactionRecord) =>
    [
      transaction.userDisplayMerchantName,
      // Statements still have this one after the member has renamed the merchant.
      transaction.qfDisplayMerchantName,
      transaction.userCategoryName,
      transaction.userSubcategoryName,
      names.get(transaction.accountIdTo ?? transaction.accountIdFrom ?? ''),
      transaction.note,
      asActivity(transaction).ticker,
      asActivity(transaction).description,
      kindOf(transaction),
      ...transaction.labels,
      transaction.amount.toFixed(2),
      showMoney(centsOf(transaction.amount)),
    ].join(' ');
  // Both calls return a function for single transactions, so what depends on the member is
  // prepared only once.
  const [priorityIn, is_nice] = [priorityOf(member), isNiceToHave(member)];
  const debts = debtsPaid(member);
  /** Payments needn't name the loan that they lower. */
  const lowers = (transaction: TransactionRecord, ids: string[]): boolean => {
    // Only the first loan counts. If there is none, the transaction doesn't match by this way.
    const [loan] = debts(transaction);
    return loan !== undefined && ids.includes(accountId(loan));
  };
  // The member can choose single categories and whole main categories.
  const categories = asked.categories ?? [];
  // Both lists share one test below, so a match in either is enough. As two tests, they would both
  // have to match.
  const parents = asked.parentCategories ?? [];
  // All entries must hold, while within a list one match is enough. The words are the exception:
  // every one must be found. Amounts are checked by type because 0 is a valid limit, and both
  // limits are inclusive. An unknown `type` sets no condition, but an unknown name in `other`
  // matches nothing.
  const tests = [
    any(asked.accounts, (transaction, ids) => involves(transaction, ids) || lowers(transaction, ids)),
    any(
      [...categories, ...parents],
      (transaction) =>
        categories.includes(transaction.userSubcategoryId) || parents.includes(transaction.userCategoryId),
    ),
    any(asked.importance, (transaction, wanted) =>
      wanted.some((priority) =>
        priority === 'NICE_TO_HAVE' ? is_nice(transaction) : priority === priorityIn(transaction),
      ),
    ),
    any(asked.labels, (transaction, wanted) => transaction.labels.some((label) => wanted.includes(label))),
    any(asked.other, (transaction, wanted) => wanted.some((name) => others[name]?.(transaction))),
    any(asked.symbols, (transaction, symbols) => symbols.includes(asActivity(transaction).ticker ?? '')),
    any(asked.securityTypes, (transaction, wanted) => wanted.includes(asActivity(transaction).securityType ?? '')),
    any(asked.investmentTypes, (transaction, kinds) => kinds.includes(kindOf(transaction))),
    asked.type && types[asked.type],
    any(words, (transaction) => words.every((word) => comparable(text(transaction)).includes(word))),
    dateFrom && ((transaction: TransactionRecord) => dayOf(transaction) >= dateFrom),
    dateTo && ((transaction: TransactionRecord) => dayOf(transaction) <= dateTo),
    typeof minAmount === 'number' && ((transaction: TransactionRecord) => transaction.amount >= minAmount),
    typeof maxAmount === 'number' && ((transaction: TransactionRecord) => transaction.amount <= maxAmount),
    merchant && ((transaction: TransactionRecord) => transaction.userDisplayMerchantName === merchant),
    accountIdTo && ((transaction: TransactionRecord) => transaction.accountIdTo === accountIdTo),
    asked.userCategoryId &&
      ((transaction: TransactionRecord) => String(transaction.userCategoryId) === asked.userCategoryId),
    asked.reviewed &&
      ((transaction: TransactionRecord) => String(!needsReview(member.money, transaction)) === asked.reviewed),
    asked.pendingReview && ((transaction: TransactionRecord) => needsReview(member.money, transaction)),
    asked.excludeVirtualTransfers && ((transaction: TransactionRecord) => !transaction.virtualTransfer),
  ];
  // Fields that weren't asked for have left undefined, false or an empty text in the list, and
  // these can't be called.
  return tests.filter((test) => typeof test === 'function');
}

/**
 * Any other sort, such as the `date-desc` that `merchants` passes, keeps the stored order.
 */
const order: Record<string, (a: TransactionRecord, b: TransactionRecord) => number> = {
  'date-asc': (a, b) => a.transactionDatetime.localeCompare(b.transactionDatetime),
  'amount-desc': (a, b) => b.amount - a.amount,
  'amount-asc': (a, b) => a.amount - b.amount,
};

/** Finds transactions. For a split transaction, it finds the parts instead of the whole. */
export function search(member: Member, asked: TransactionSearch): { transactions: TransactionRecord[]; total: number } {
  const { money } = member;
  const wanted = tests(member, asked);
  const all: TransactionRecord[] = asked.isInvestment ? money.activities : money.transactions;
  // `filter` makes a new array, so sorting it in place below doesn't reorder the member's own
  // records.
  const transactions = all.filter((transaction) => !transaction.isSplit && wanted.every((test) => test(transaction)));
  const sort = order[asked.sort ?? ''];
  if (sort) transactions.sort(sort);

  // The defaults also apply to fields that are explicitly undefined, which `merchants` uses to get
  // everything. An offset beyond the end gives an empty page, but `total` still counts all
  // matches.
  const { accounts = [], offset = 0, limit = transactions.length } = asked;
  const isFromOtherSide = ({ accountId }: TransactionRecord) => accounts.length > 0 && !accounts.includes(accountId);
  const page = transactions.slice(offset, offset + limit);
  return {
    transactions: page.map((transaction) => {
      // A transfer from account A to B that is recorded on A is also found when only B is asked
      // for. Seen from B, the money comes in, so the flag is set to true, on a copy that leaves
      // the stored record as it is.
      const listed = isFromOtherSide(transaction)
        ? { ...transaction, localIncomeFlag: !accounts.includes(transaction.accountIdFrom ?? '') }
        : transaction;
      // `merged` comes last so that it stays true, whatever `notMerged` sets.
      return withNote(money, listed.merged ? { ...listed, ...notMerged, merged: true } : listed);
    }),
    total: transactions.length,
  };
}

/**
 * Orders by size without the sign, so 80 received ranks above 50 spent. A merchant without a total
 * counts as 0.
 */
const sizeOf = ({ total }: MerchantEntry): number => Math.abs(total ?? 0);

const merchantOrder: Record<string, (a: MerchantEntry, b: MerchantEntry) => number> = {
  'date-asc': (a, b) => a.transactionDatetime.localeCompare(b.transactionDatetime),
  'amount-desc': (a, b) => sizeOf(b) - sizeOf(a),
  'amount-asc': (a, b) => sizeOf(a) - sizeOf(b),
};

/**
 * Finds merchants, with the day of the newest transaction, by default the most recent first. Their totals only include
 * transactions that count, up to today.
 */
export function merchants(member: Member, asked: TransactionSearch): MerchantEntry[] {
  const counted = counts(member);
  // The groups need all matches, not one page of them. The requested sort is for merchants and is
  // applied at the end, so it mustn't reorder the transactions here.
  const newest = { ...asked, sort: 'date-desc', limit: undefined, offset: undefined };
  // The groups keep the order in which their names first appear, so the merchant with the newest
  // transaction comes first.
  const merchants = Map.groupBy(
    search(member, newest).transactions,
    (transaction) => transaction.userDisplayMerchantName,
  );
  const entries = [...merchants.values()].flatMap((all) => {
    const [first] = all;
    // A group has at least one transaction, so this only narrows the type.
    if (!first) return [];
    // Only the total is limited to these; the count, the categories and the flags below cover all
    // matches. If nothing is left, the total is null rather than 0. Otherwise the sign is turned:
    // a sum of 4250 cents spent becomes -42.5.
    const added = all.filter((transaction) => counted(transaction) && !isUpcoming(transaction));
    const { userDisplayMerchantName, transactionDatetime, userSubcategoryId, userSubcategoryName } = first;
    return {
      userDisplayMerchantName,
      transactionDatetime,
      userSubcategoryId,
      userSubcategoryName,
      logo: first.merchantLogo,
      otherUserCategoriesCount: new Set(all.map((transaction) => transaction.userSubcategoryId)).size,
      subscription: all.some(({ subscription }) => subscription),
      hasNote: all.some(({ merchantNote }) => merchantNote),
      transactionCount: all.length,
      total: added.length ? -sum(added, spent) / 100 : null,
    };
  });
  // Without a listed sort, the order of the groups stays, with the most recent first.
  const sort = merchantOrder[asked.sort ?? ''];
  return sort ? entries.sort(sort) : entries;
}
