import type { ImportAnswer, ImportField, ImportSample } from '../../../../../contract/import.ts';
import { formatMoney } from '../../../../shared/util/money';

export type Screen = 1 | 2 | 3 | 4 | 5 | 6;

/** What a column can be matched to. */
export const fields: Readonly<Record<ImportField, string>> = {
  transactionDate: 'Date',
  userDisplayMerchantName: 'Merchant',
  amount: 'Amount',
  category: 'Category',
  accountName: 'Account',
  labels: 'Labels',
  note: 'Note',
};
export const ignore = 'Ignore';

/** By the key of a column: the field that it holds, or nothing. */
export type ColumnChoices = Readonly<Record<string, ImportField | ''>>;

export const columnChoices = ({ rawFileHeaders, suggestedFieldsMap }: ImportAnswer): ColumnChoices =>
  Object.fromEntries(
    Object.keys(rawFileHeaders).map((key) => {
      const [field] = Object.entries(suggestedFieldsMap).find(([, column]) => column === key) ?? [];
      return [key, (field as ImportField | undefined) ?? ''];
    }),
  );

/** A field has one column: another one gives it up. */
export const chooseColumn = (choices: ColumnChoices, column: string, field: ImportField | ''): ColumnChoices =>
  Object.fromEntries(
    Object.entries(choices).map(([key, held]) => [key, key === column ? field : held === field ? '' : held]),
  );

/** Without a column for the date, the suggested one. */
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
    .filter((field) => !columns[field])
    .map((field) => `Choose the column with the ${fields[field].toLowerCase()}.`);

/** "-$1,234.50": below 0 was spent. */
export const importAmount = ({ amount }: ImportSample): string => formatMoney(Math.round(amount * 100));

const day = (date: string, options: Intl.DateTimeFormatOptions): string =>
  new Date(date).toLocaleDateString('en-US', { ...options, timeZone: 'UTC' });
export const dateParsed = ({ transactionDatetime: date }: ImportSample): string =>
  day(date, { month: 'short', day: 'numeric', year: 'numeric' });
export const dateRaw = ({ transactionDatetime: date }: ImportSample): string =>
  day(date, { month: '2-digit', day: '2-digit', year: '2-digit' });

interface Steps {
  columnMappingSkipped: boolean;
  categoryMappingSkipped: boolean;
}

/** The step before; 0 leaves the wizard. */
export function stepBefore(screen: Screen, { columnMappingSkipped, categoryMappingSkipped }: Steps): Screen | 0 {
  if (screen === 4 && categoryMappingSkipped) return columnMappingSkipped ? 1 : 2;
  return (screen - 1) as Screen | 0;
}

/** Duplicates inside the file need an answer before anything is imported. */
export const mayImport = (
  { internalDuplicates }: Pick<ImportAnswer, 'internalDuplicates'>,
  choices: Readonly<Record<string, boolean>>,
): boolean => !internalDuplicates.length || Object.keys(choices).length > 0;
