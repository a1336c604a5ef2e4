/*
 * Checks the pure rules for matching columns, going back and formatting a row, without Angular or
 * the service.
 */
import { expect, it } from 'vitest';
import {
  chooseColumn,
  type ColumnChoices,
  dateParsed,
  getColumnMap,
  importAmount,
  missingFields,
  stepBefore,
} from './import-rules';

const choices: ColumnChoices = { 0: 'transactionDate', 1: 'userDisplayMerchantName', 2: '', 3: 'amount' };

it('sends each field with its column, without ignored columns', () => {
  expect(getColumnMap(choices)).toEqual({ transactionDate: '0', userDisplayMerchantName: '1', amount: '3' });
  // Column 2 takes the amount from column 3, because a field can belong to one column at a time.
  const moved = chooseColumn(choices, '2', 'amount');
  expect(getColumnMap(moved).amount).toBe('2');
  expect(moved['3']).toBe('');
  // With column 0 ignored, the suggested date column 5 fills in. The suggested note is not taken
  // over: the fallback covers the date alone.
  const without_date = getColumnMap(chooseColumn(choices, '0', ''), { transactionDate: '5', note: '6' });
  expect(without_date).toEqual({ transactionDate: '5', userDisplayMerchantName: '1', amount: '3' });
  expect(missingFields({ transactionDate: '0', amount: '3' })).toEqual(['Choose the column with the merchant.']);
  const found = { transactionDate: '0', userDisplayMerchantName: '1' };
  // Money out can stand in for the amount.
  expect(missingFields({ ...found, moneyOut: '2' })).toEqual([]);
  expect(missingFields(found)).toEqual(['Choose the column with the amount.']);
});

// Each row has the screen, whether columns and categories were skipped, and the expected screen.
it.each([
  [5, false, false, 4],
  [4, false, false, 3],
  [4, false, true, 2],
  [4, true, true, 1],
  [1, false, false, 0],
] as const)('from %s, with steps skipped (%s, %s), back to %s', (screen, columns, categories, before) => {
  expect(stepBefore(screen, { columnMappingSkipped: columns, categoryMappingSkipped: categories })).toBe(before);
});

it('shows a row as it will be imported', () => {
  // A date without a time is read as UTC, so the day must stay the same in any time zone.
  const row = { transactionDatetime: '2024-01-05', userDisplayMerchantName: 'Shop', amount: -1234.5 };
  expect([dateParsed(row), importAmount(row)]).toEqual(['Jan 5, 2024', '-$1,234.50']);
});
