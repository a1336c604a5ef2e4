import { randomUUID } from 'node:crypto';
import type { CategoryRecord } from '../../contract/categories.ts';
import type { CategoryMapping, ImportAnswer, ImportRequest, ImportSample } from '../../contract/import.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { copiedAccounts, includeLines, isIncluded } from '../figures/balance-changes.ts';
import { onlyRepaid } from '../figures/balances.ts';
import { centsOf } from '../core/cents.ts';
import { HttpError, refuse } from '../core/errors.ts';
import { describe } from './file-columns.ts';
import { gapsBefore, keepEnds, linesAfterBalance, noteOpenings } from './file-balances.ts';
import { readRows } from './file-table.ts';
import { dateFormats } from './file-values.ts';
import { type ImportRow, readFile } from './import-file.ts';
import { merchantIn } from './merchant-text.ts';
import { keepManually } from '../accounts/linking.ts';
import { roles } from '../records/money-categories.ts';
import type { Money } from '../records/money-records.ts';
import { dayOf, isByHand, transaction } from '../records/money-transaction.ts';
import type { Member } from '../state.ts';
import { settleEntries, takeIn } from './intake.ts';
import { samePurchases, sourceOf } from './same-purchase.ts';
import { sortByDay } from './transactions.ts';

const largest = 2 * 1024 * 1024;
/** Twenty years with 200 transactions a month. */
const mostTransactions = 50_000;
const tooMany = 'You can have at most 50,000 transactions. Choose a file with fewer of them.';
const mostLabels = 1000;
/** The member can import several files at once, for example on two devices. */
const mostImports = 10;

const sampleOf = ({ transactionDatetime, userDisplayMerchantName, amount }: ImportRow): ImportSample => ({
  transactionDatetime,
  userDisplayMerchantName,
  amount,
});

const keyOf = ({ transactionDatetime: day, otherDate, userDisplayMerchantName, amount, account, balance }: ImportRow) =>
  `${day} ${otherDate} ${userDisplayMerchantName.toLowerCase()} ${centsOf(amount)} ${account} ${balance}`;

/** The member's category with this name or id. */
function findCategory({ categories }: Money, wanted: string | number | undefined): CategoryMapping | null {
  const is = ({ userCategoryId, userCategoryName, isDeleted }: CategoryRecord): boolean =>
    !isDeleted &&
    (typeof wanted === 'string' ? userCategoryName.toLowerCase() === wanted.toLowerCase() : userCategoryId === wanted);
  const main = categories.find((category) => is(category) || category.group.some(is));
  const category = main?.group.find(is) ?? main;
  if (!main || !category) return null;
  const { userCategoryId: id, userCategoryName } = category;
  return {
    id,
    name: userCategoryName,
    parentId: main.userCategoryId,
    parentName: main.userCategoryName,
    category_display_name: userCategoryName,
  };
}

/**
 * Lines that the member has deleted, so the next file shouldn't bring them back. If nothing is left of a file, or if its
 * lines now go into another account, the import has gone wrong, and is repeated.
 */
function deletedLines(
  { transactions, deletedLines: deleted = [] }: Money,
  incoming: TransactionRecord[],
): TransactionRecord[] {
  const files = new Set(deleted.length ? transactions.map(sourceOf) : []);
  const accounts = new Set(incoming.map(({ accountId }) => accountId));
  return deleted.filter((line) => files.has(sourceOf(line)) && accounts.has((line.importedAs ?? line).accountId));
}

/** Text has no such characters, but spreadsheets, pictures and PDFs do, whatever their name ends with. */
const isSpreadsheet = (file: string): boolean => /[\0-\x08]/.test(file);

/** Files for accounting programs, with the endings OFX, QFX, QBO and QIF. */
const isForPrograms = (file: string): boolean =>
  /^\s*(?:OFXHEADER|<\?(?:xml|OFX)|<OFX>|!(?:Type|Account|Option):)/i.test(file);

const unique = (all: string[]): string[] => [...new Set(all.filter(Boolean))];

/**
 * Handles one step of an import. Each step sends the whole file again, so only the member's answers are stored between
 * steps.
 */
export function importFile(member: Member, file: string, asked: ImportRequest): ImportAnswer {
  const { money } = member;
  if (Buffer.byteLength(file) > largest) throw new HttpError(413);
  if (isSpreadsheet(file))
    refuse(
      'This file can’t be read. In your spreadsheet, save it as comma-separated values (CSV), and choose that file.',
    );
  if (isForPrograms(file))
    refuse('This file can’t be read. At your bank, choose comma-separated values (CSV) for the download.');
  const lines = readRows(file);
  if (lines.length > mostTransactions) refuse(tooMany);
  const import_id = asked.import_id ?? randomUUID();
  const { [import_id]: earlier, ...others } = money.import ?? {};
  const answers: ImportRequest = { ...earlier?.answers, ...asked };

  const columns = describe(lines);
  if (lines.length === Number(columns.headersDetected))
    refuse('This file has no transactions. Choose a file with comma-separated values (CSV).');
  const { has_headers = columns.headersDetected, date_format_string = columns.dateFormat } = answers;
  const column_map = answers.column_map ?? columns.suggestedFieldsMap;
  const headers = Object.values(columns.rawFileHeaders).join();
  const { rows: read, ...findings } = readFile(lines, {
    columns: column_map,
    has_headers,
    format: date_format_string,
    positive_amounts: answers.positive_amounts,
    direction_before: money.fileDirections?.get(headers),
  });
  const rows = withRepayments(member, read, answers);

  const named = unique(rows.map(({ category }) => category)).map((name) => [name, findCategory(money, name)] as const);
  const mappedCategories = Object.fromEntries(
    named.flatMap(([name, category]) => (category ? [[name, category]] : [])),
  );
  const unmappedCategories = named.flatMap(([name, category]) => (category ? [] : name));
  const spent = new Set(rows.flatMap(({ amount, category }) => (amount < 0 ? category : [])));

  const groups = [...Map.groupBy(rows, keyOf).values()].filter((group) => group.length > 1);
  const repeated = new Set(
    groups.flatMap((group) => (answers.internal_duplicates_bypass?.[group[0]?.line ?? 0] ? group.slice(1) : [])),
  );
  const single = rows.filter((row) => !repeated.has(row));
  const purchases = transactionsOf(single, answers, mappedCategories);
  const uploaded = [...money.transactions, ...deletedLines(money, purchases)];
  const pairs = asked.bypass_existing_duplicate_check ? [] : samePurchases(member, purchases, uploaded);
  const known = new Set(pairs.map(([purchase]) => purchase));
  const existing = new Set(single.filter((_, place) => known.has(purchases[place] as TransactionRecord)));
  const is_wanted = (row: ImportRow): boolean => !(answers.existing_duplicates_bypass && existing.has(row));
  const wanted = single.filter(is_wanted);
  // After a lost answer, the member may repeat the last step. The same import isn't carried out twice.
  const wish = JSON.stringify({ ...answers, preview: false });
  const gaps = gapsBefore(member, read, accountChosen(answers));
  if (!asked.preview && earlier?.done !== wish) {
    const transactions = transactionsOf(wanted, answers, mappedCategories);
    const later = linesAfterBalance(member, rows, accountChosen(answers));
    save(member, transactions, answers.existing_duplicates_bypass ? pairs : []);
    includeLines(
      member,
      transactions.filter((_, place) => wanted[place] && !later.has(wanted[place])),
    );
    if (transactions[0]) noteOpenings(member, rows, accountChosen(answers), sourceOf(transactions[0]));
    keepEnds(member, read, accountChosen(answers));
    money.fileCategories ??= new Map();
    for (const [name, { id }] of Object.entries(answers.category_map ?? {})) money.fileCategories.set(name, id);
    const direction = answers.positive_amounts ?? findings.likely_direction;
    if (findings.asks_direction && direction) (money.fileDirections ??= new Map()).set(headers, direction);
    money.fileAccounts ??= new Map();
    for (const [i, { account }] of wanted.entries())
      if (account) money.fileAccounts.set(account, transactions[i]?.accountId ?? '');
  }
  money.import = Object.fromEntries([
    ...Object.entries(others).slice(1 - mostImports),
    [import_id, { answers, done: asked.preview ? earlier?.done : wish }],
  ]);
  const accountNames = [...new Set(rows.map(({ account }) => account))];
  return {
    import_id,
    use_polling_flow: false,
    ...columns,
    dateFormat: date_format_string,
    dateFormatOptions: dateFormats,
    ...findings,
    sample: rows.slice(0, 10).map((row) => ({ ...sampleOf(row), dateInFile: row.dateInFile })),
    bypass_category_mapping_screen: !named.length,
    mappedCategories,
    unmappedCategories,
    unmappedIncome: unmappedCategories.filter((name) => !spent.has(name)),
    categoriesBefore: Object.fromEntries(
      unmappedCategories.flatMap((name) => {
        const before = findCategory(money, money.fileCategories?.get(name));
        return before ? [[name, before]] : [];
      }),
    ),
    accountNames,
    accountsBefore: Object.fromEntries([...(money.fileAccounts ?? [])].filter(([name]) => accountNames.includes(name))),
    dataRowCount: lines.length - (has_headers ? 1 : 0),
    wouldBeImported: wanted.length,
    existingMatches: [...existing].map(({ line }) => line),
    // If all of them are there already, there is nothing to decide.
    internalDuplicates: groups.flatMap((group) =>
      group[0] && group.some(is_wanted) ? { ...sampleOf(group[0]), lines: group.map(({ line }) => line) } : [],
    ),
    gaps,
    transactions: wanted.map(sampleOf),
  };
}

/** Tells which account the member has chosen for a line. */
function accountChosen({ account_map = {} }: ImportRequest): (row: ImportRow) => string {
  const accounts = new Map(Object.entries(account_map));
  return ({ account }) => accounts.get(account) ?? accounts.get('') ?? '';
}

/**
 * Members may call the payments in a lender's file spending. But nobody spends from such a loan, so what seems to be
 * nothing else has repaid it.
 */
function withRepayments(member: Member, rows: ImportRow[], answers: ImportRequest): ImportRow[] {
  const accountOf = accountChosen(answers);
  const repaid = onlyRepaid(accountsOf(member));
  for (const row of rows) if (row.amount > 0) repaid.delete(accountOf(row));
  return rows.map((row) => (repaid.has(accountOf(row)) ? { ...row, amount: -row.amount } : row));
}

/** The lines as transactions. As long as the member hasn't chosen an account, they have none. */
function transactionsOf(
  rows: ImportRow[],
  answers: ImportRequest,
  categories: Record<string, CategoryMapping>,
): TransactionRecord[] {
  const file = `imported-${randomUUID()}`;
  const accountOf = accountChosen(answers);
  const categoriesByName = new Map(Object.entries({ ...categories, ...answers.category_map }));
  // "Uncategorized" says nothing about a purchase, so it gets the usual category of its merchant.
  const categoryOf = ({ category }: ImportRow): number => {
    const { id = 0 } = categoriesByName.get(category) ?? {};
    return id === roles.uncategorized ? 0 : id;
  };
  return rows.map((row) =>
    transaction(merchantIn(row.userDisplayMerchantName), {
      merchantName: row.userDisplayMerchantName,
      id: `${file}-${row.line}`,
      transactionDatetime: `${row.transactionDatetime}T00:00:00`,
      amount: Math.abs(row.amount),
      income: row.amount > 0,
      accountId: accountOf(row),
      userSubcategoryId: categoryOf(row),
      labels: row.labels,
      note: row.note,
      userCreated: true,
      imported: true,
    }),
  );
}

/**
 * Members copy the balance of an account while some purchases that they have entered are still pending there. These aren't
 * part of that balance, so they count from the day on which the bank has posted them.
 */
function postEntries(member: Member, known: ReturnType<typeof samePurchases>): void {
  const { money } = member;
  const accounts = new Set(copiedAccounts(member).map(accountId));
  for (const [line, entry] of known) {
    const copied = money.known[line.accountId]?.find(({ day }) => day < dayOf(line));
    if (!copied || !accounts.has(line.accountId) || !isByHand(entry) || entry.isSplit) continue;
    if (entry.accountId !== line.accountId || !isIncluded(copied, entry)) continue;
    copied.included = copied.included.filter((id) => id !== entry.id);
    entry.transactionDatetime = line.transactionDatetime;
  }
  sortByDay(money);
}

/** Adds the lines of a file. `known` has those that are left out, each with the same purchase among the others. */
function save(member: Member, transactions: TransactionRecord[], known: ReturnType<typeof samePurchases>): void {
  const { money } = member;
  const accounts = new Set(accountsOf(member).map(accountId));
  if (transactions.some((transaction) => !accounts.has(transaction.accountId)))
    refuse('Choose an account for these transactions.');
  if (money.transactions.length + transactions.length > mostTransactions) refuse(tooMany);
  const added = new Set(transactions.flatMap(({ labels }) => labels));
  for (const { labelText } of money.labels) added.delete(labelText);
  if (added.size && money.labels.length + added.size > mostLabels)
    refuse('You can have at most 1,000 labels. Choose another column for them.');
  // Cards that are only in the credit report become accounts that can have transactions.
  const lines = [...transactions, ...known.map(([line]) => line)];
  const chosen = new Set(lines.map((line) => line.accountId));
  const own = new Map([...chosen].map((id) => [id, keepManually(member, id)]));
  for (const line of lines) line.accountId = own.get(line.accountId) ?? '';
  settleEntries(member, known);
  postEntries(member, known);
  takeIn(member, 'file', transactions);
}
