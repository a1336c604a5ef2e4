import { randomUUID } from 'node:crypto';
import type { CategoryMapping, ImportAnswer, ImportRequest, ImportSample } from '../../contract/import.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import { HttpError, refuse } from '../core/errors.ts';
import { dateFormats, describe, type ImportRow, readFile, readRows } from './import-file.ts';
import type { Holder, Money } from '../seed/money-records.ts';
import { transaction } from '../seed/money-transaction.ts';
import { takeIn } from './intake.ts';

const largest = 2 * 1024 * 1024;

const sampleOf = ({ transactionDatetime, userDisplayMerchantName, amount }: ImportRow): ImportSample => ({
  transactionDatetime,
  userDisplayMerchantName,
  amount,
});

const keyOf = ({ transactionDatetime, userDisplayMerchantName, amount }: ImportSample): string =>
  `${transactionDatetime} ${userDisplayMerchantName.toLowerCase()} ${Math.round(amount * 100)}`;

/** The member's category with this name. */
function categoryNamed({ categories }: Money, name: string): CategoryMapping | null {
  const is = (category: { userCategoryName: string; isDeleted: boolean }): boolean =>
    !category.isDeleted && category.userCategoryName.toLowerCase() === name.toLowerCase();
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

const unique = (all: string[]): string[] => [...new Set(all.filter(Boolean))];

/**
 * Handles one step of an import. Each step sends the whole file again, so only the member's answers are stored between
 * steps.
 */
export function importFile(holder: Holder, file: string, asked: ImportRequest): ImportAnswer {
  const { money } = holder;
  if (Buffer.byteLength(file) > largest) throw new HttpError(413);
  const lines = readRows(file);
  if (lines.length < 2) refuse('This file has no transactions. Choose a file with comma-separated values (CSV).');
  const import_id = asked.import_id ?? randomUUID();
  const told: ImportRequest = { ...money.import?.[import_id]?.told, ...asked };

  const columns = describe(lines);
  const { has_headers = columns.headersDetected, date_format_string = columns.dateFormat } = told;
  const column_map = told.column_map ?? columns.suggestedFieldsMap;
  const { rows, errors, unsigned } = readFile(lines, {
    columns: column_map,
    has_headers,
    format: date_format_string,
    unsigned_amounts: told.unsigned_amounts,
  });

  const named = unique(rows.map(({ category }) => category)).map((name) => [name, categoryNamed(money, name)] as const);
  const mappedCategories = Object.fromEntries(
    named.flatMap(([name, category]) => (category ? [[name, category]] : [])),
  );
  const unmappedCategories = named.flatMap(([name, category]) => (category ? [] : name));

  const known = new Set(
    money.transactions.map((transaction) =>
      keyOf({
        ...transaction,
        transactionDatetime: dayOf(transaction),
        amount: transaction.income ? transaction.amount : -transaction.amount,
      }),
    ),
  );
  const existing = rows.filter((row) => known.has(keyOf(row)));
  const groups = [...Map.groupBy(rows, keyOf).values()].filter((group) => group.length > 1);
  const skipped = new Set([
    ...(told.existing_duplicates_bypass ? existing : []),
    ...groups.flatMap((group) => (told.internal_duplicates_bypass?.[group[0]?.line ?? 0] ? group.slice(1) : [])),
  ]);
  const wanted = rows.filter((row) => !skipped.has(row));
  // After a lost answer, the member may repeat the last step. The same import isn't carried out twice.
  const wish = JSON.stringify({ ...told, preview: false });
  const done = money.import?.[import_id]?.done;
  if (!asked.preview && done !== wish) make(holder, wanted, told, mappedCategories);
  money.import = { [import_id]: { told, done: asked.preview ? done : wish } };
  return {
    import_id,
    use_polling_flow: false,
    ...columns,
    dateFormat: date_format_string,
    dateFormatOptions: dateFormats,
    unsigned,
    sample: rows.slice(0, 10).map(sampleOf),
    bypass_category_mapping_screen: !named.length,
    mappedCategories,
    unmappedCategories,
    accountNames: unique(rows.map(({ account }) => account)),
    dataRowCount: lines.length - (has_headers ? 1 : 0),
    wouldBeImported: wanted.length,
    errors,
    existingMatches: existing.map(({ line }) => line),
    internalDuplicates: groups.flatMap((group) =>
      group[0] ? { ...sampleOf(group[0]), lines: group.map(({ line }) => line) } : [],
    ),
    transactions: wanted.map(sampleOf),
  };
}

function make(
  holder: Holder,
  rows: ImportRow[],
  { category_map = {}, account_map = {} }: ImportRequest,
  categories: Record<string, CategoryMapping>,
): void {
  const accounts = new Set(accountsOf(holder).map(accountId));
  const made = rows.map((row) => {
    const account = account_map[row.account] ?? account_map[''] ?? '';
    if (!accounts.has(account)) refuse('Choose an account for these transactions.');
    const income = row.amount > 0;
    return transaction(row.userDisplayMerchantName, {
      id: `imported-${randomUUID()}`,
      transactionDatetime: `${row.transactionDatetime}T00:00:00`,
      amount: Math.abs(row.amount),
      income,
      accountId: account,
      userSubcategoryId: (category_map[row.category] ?? categories[row.category])?.id ?? 0,
      ...(!income && { priority: 'NICE_TO_HAVE' }),
      labels: row.labels,
      note: row.note,
      userCreated: true,
      imported: true,
    });
  });
  takeIn(holder, 'file', made);
}
