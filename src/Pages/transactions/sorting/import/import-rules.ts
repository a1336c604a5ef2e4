import type { ImportAnswer, ImportField, ImportSample } from '../../../../../contract/import.ts';
import { cents, formatMoney } from '../../../../shared/util/money';

export type Screen = 1 | 2 | 3 | 4 | 5 | 6;

/** The fields that a column can be matched to. */
export const fields: Readonly<Record<ImportField, string>> = {
  transactionDate: 'Date',
  userDisplayMerchantName: 'Merchant',
  amount: 'Amount',
  transactionType: 'Type (debit or credit)',
  moneyOut: 'Money out',
  moneyIn: 'Money in',
  category: 'Category',
  accountName: 'Account',
  labels: 'Labels',
  note: 'Note',
};
export const ignore = 'Ignore';

/** The chosen field for each column, by the column's key. Empty if the column isn't used. */
export type ColumnChoices = Readonly<Record<string, ImportField | ''>>;

export const columnChoices = ({ rawFileHeaders, suggestedFieldsMap }: ImportAnswer): ColumnChoices =>
  Object.fromEntries(
    Object.keys(rawFileHeaders).map((key) => {
      const [field] = Object.entries(suggestedFieldsMap).find(([, column]) => column === key) ?? [];
      return [key, (field as ImportField | undefined) ?? ''];
    }),
  );

/** Matches a column to a field. If another column had that field, it loses it. */
export const chooseColumn = (choices: ColumnChoices, column: string, field: ImportField | ''): ColumnChoices =>
  Object.fromEntries(
    Object.entries(choices).map(([key, current]) => [key, key === column ? field : current === field ? '' : current]),
  );

/** The fields by column. If no column is matched to the date, the suggested one is used. */
export function getColumnMap(
  choices: ColumnChoices,
  suggested: ImportAnswer['suggestedFieldsMap'] = {},
): Partial<Record<ImportField, string>> {
  const chosen = Object.fromEntries(Object.entries(choices).flatMap(([key, field]) => (field ? [[field, key]] : [])));
  const { transactionDate } = suggested;
  return { ...(transactionDate && { transactionDate }), ...chosen };
}

const needed = ['transactionDate', 'userDisplayMerchantName', 'amount'] as const;

export const missingFields = (columns: Partial<Record<ImportField, string>>): string[] =>
  needed
    .filter((field) => !columns[field] && !(field === 'amount' && (columns.moneyOut || columns.moneyIn)))
    .map((field) => `Choose the column with the ${fields[field].toLowerCase()}.`);

/** An amount from the file. Spending is negative: "-$1,234.50". */
export const importAmount = ({ amount }: ImportSample): string => formatMoney(cents(amount));

export const dateParsed = ({ transactionDatetime: date }: ImportSample): string =>
  new Date(date).toLocaleDateString('en-US', { month: 'short', day: 'numeric', year: 'numeric', timeZone: 'UTC' });

interface Steps {
  columnMappingSkipped: boolean;
  categoryMappingSkipped: boolean;
}

/** The previous step; 0 closes the import. */
export function stepBefore(screen: Screen, { columnMappingSkipped, categoryMappingSkipped }: Steps): Screen | 0 {
  if (screen === 4 && categoryMappingSkipped) return columnMappingSkipped ? 1 : 2;
  return (screen - 1) as Screen | 0;
}

/** If the file contains duplicates, the member has to decide about them first. */
export const mayImport = (
  { internalDuplicates }: Pick<ImportAnswer, 'internalDuplicates'>,
  choices: Readonly<Record<string, boolean>>,
): boolean => !internalDuplicates.length || Object.keys(choices).length > 0;
