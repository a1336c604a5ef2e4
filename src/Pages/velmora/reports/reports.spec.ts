/*
 * Checks the rules of the reports without rendering a component: how amounts are written, which
 * filters are valid or restored, and how tableOf and sheetOf arrange the figures. The table tests
 * share one small set of data with two months. Tests that need something else spread it into a new
 * object, so it stays the same for the others.
 */
import { expect, test } from 'vitest';
import type { ReportData, ReportSum } from '../../../../contract/reports.ts';
import { defaultReportFilter, GetSavedReportFilter, ReportTypes, SaveReportFilter } from './_reports_utils';
import { getAmountText } from './amount-text';
import { rangeProblem, startFilter, withLabel } from './report-filter-rules';
import { switcherOrder } from './report-page-list-popup';
import { csvOf } from '../../../shared/util/csv';
import { sheetOf, tableOf } from './report-table';

// Without options, a negative amount loses its sign and a positive one gets a plus and green. The
// last case shows that reverseAmount makes 5 count as negative, so both disappear.
test.each([
  [undefined, {}, '—', 'center'],
  [0, {}, '$0', ''],
  [-12.5, {}, '$12.50', ''],
  [-12.5, { makeNegativeRed: true, negativeWithMinusSign: true }, '-$12.50', 'color-red'],
  [1234, {}, '+$1,234', 'color-light-green-3'],
  [5, { reverseAmount: true }, '$5', ''],
])('%s with %j is shown as %s', (amount, options, text, classes) => {
  expect(getAmountText(amount, options)).toEqual({ text, classes });
});

test('a custom period needs both dates', () => {
  // Only the end is missing here, which is enough to drop the start as well.
  const custom = { ...defaultReportFilter, period: 'CUSTOM_PERIOD', startDate: '2026-01-01' } as const;
  expect(startFilter(custom)).toEqual(defaultReportFilter);
  const whole = { ...custom, endDate: '2026-01-31' };
  expect(startFilter(whole)).toEqual(whole);
});

test.each([
  ['2026-05-01', '2026-03-31', 'before the last'],
  ['2026-05-01', '2026-06-30', ''],
  ['2026-05-01', '2026-12-25', 'up to today'],
  ['1999-05-01', '2026-06-30', 'from 2000'],
  [null, '2026-06-30', ''],
])('a custom period from %s to %s: "%s"', (startDate, endDate, problem) => {
  // toMatch looks for a part of the text, and an empty part is found in any message. The pattern
  // makes sure that there really is no message.
  expect(rangeProblem({ startDate, endDate }, '2026-12-24')).toMatch(problem || /^$/);
});

test('a label stands once, and "all" takes the others away', () => {
  // withLabel takes the label out before it adds it at the end, so adding it twice has no effect.
  expect(withLabel(['Trip'], 'Trip', true)).toEqual(['Trip']);
  expect(withLabel(['Trip', 'Home'], 'Trip', false)).toEqual(['Home']);
  expect(withLabel(['Trip'], 'all', true)).toEqual([]);
});

test('a report opens with its labels again, also after they were renamed, but not after they were deleted', () => {
  const labelled = (id: number, labelText: string) => ({ id, labelText });
  const filter = { ...defaultReportFilter, labels: ['Work', 'Trip'] };
  SaveReportFilter('budget', filter, [labelled(1, 'Home'), labelled(2, 'Work'), labelled(3, 'Trip')]);
  // Label 1 now has the old name of label 2, and label 3 is gone. Getting "Office" back proves
  // that labels are found by id. A search by name would return "Work".
  const now = [labelled(1, 'Work'), labelled(2, 'Office')];
  expect(GetSavedReportFilter('budget', now)).toEqual({ ...filter, labels: ['Office'] });
});

test('the current report comes first in the list', () => {
  const order = (active?: string) => switcherOrder(ReportTypes, active).map(({ url }) => url);
  const all = ReportTypes.map(({ url }) => url);
  expect(order('budget')).toEqual(['budget', ...all.filter((url) => url !== 'budget')]);
  // Holds as long as every entry of ReportTypes is visible in the reports page, because
  // switcherOrder drops the others.
  expect(order()).toEqual(all);
});

/**
 * Gives each month and the total the same budget; it isn't added up. The list of amounts can't be
 * empty, as reduce has no initial value.
 */
const sum = (amounts: number[], budget?: number): ReportSum => {
  const cell = (amount: number) => ({ amount, budget, hasTransactions: true });
  return { cells: amounts.map(cell), total: cell(amounts.reduce((a, b) => a + b)) };
};
/**
 * The months stand with the latest first, as tableOf expects. Income and the totals have no
 * budget. The amounts 0.1 and 0.2 reveal rounding errors, and the name "=Food" is there for the
 * spreadsheet test.
 */
const data: ReportData = {
  months: ['2026-12-01', '2026-11-01'].map((date) => ({
    date,
    label: date.slice(0, 7),
    budgeting_mode: 'BY_CATEGORY',
  })),
  income: [{ id: '1', name: 'Income', ...sum([10, 20]), subs: [] }],
  expenses: [
    { id: '2', name: '=Food', ...sum([0.1, 0.2], 0.3), subs: [{ id: '3', name: 'Out', ...sum([1, 2]), subs: [] }] },
  ],
  totals: { income: sum([10, 20]), expenses: sum([0.1, 0.2]) },
};

test('shows the latest month first and the total last, and the chart in chronological order', () => {
  const table = tableOf('income-expenses', data, 'MONTHS');
  expect(table.tableHeaders).toEqual(['2026-12', '2026-11', 'Total']);
  // Income minus expenses: 10 - 0.1, 20 - 0.2 and 30 - 0.3.
  expect(table.netIncomeRows[0]?.row.map(({ text }) => text)).toEqual(['+$9.90', '+$19.80', '+$29.70']);
  // Row 1 is the food line, after the one for income, and cell 1 is November, the older month.
  expect(table.tableRows[1]?.subs[0]?.row[1]?.place).toEqual({ id: '2', sub_id: '3', month: '2026-11-01' });
  expect(table.chart_action_list[0]?.points.map(({ date }) => date)).toEqual(['2026-11-01', '2026-12-01']);
});

test('a budget has three figures per month, and three columns if only the total is shown', () => {
  const table = tableOf('budget', data, 'MONTHS');
  expect(table.tablePreHeaders).toEqual(['2026-12', '2026-11', 'Total']);
  expect(table.tableRows[1]?.row.slice(0, 3).map(({ text }) => text)).toEqual(['$0.30', '$0.10', '$0.20']);
  const total = tableOf('budget', data, 'TOTAL_ONLY');
  // The names above the headers and the budget modes belong to months, so both are empty for a
  // total.
  expect([total.tablePreHeaders, total.usedBudgetTypes, total.tableHeaders.length]).toEqual([[], [], 3]);
});

test('nothing remains in total if some months had no amount for a category', () => {
  const cells = [{ amount: 3, budget: 5 }, { amount: 4 }].map((cell) => ({ ...cell, hasTransactions: true }));
  const total = { amount: 7, budget: 5, hasTransactions: true };
  const expenses = data.expenses.map((line) => ({ ...line, cells, total }));
  const { tableRows } = tableOf('budget', { ...data, income: [], expenses }, 'MONTHS');
  // Three cells each for the first month, the second month and the total. The total shows no -2
  // for 5 - 7, since the 5 covers just one of the two months.
  expect(tableRows[0]?.row.map(({ text }) => text)).toEqual(['$5', '$3', '$2', '—', '$4', '—', '$5', '$7', '—']);
});

test('no name works as a formula in the spreadsheet', () => {
  expect(csvOf(sheetOf(tableOf('income-expenses', data, 'TOTAL_ONLY'))).split('\r\n')[2]).toBe(`"'=Food","0.30"`);
});

test('money for goals is no expense, but reduces the remaining income', () => {
  const goals = { id: 'category 1', name: 'Goals', ...sum([5, 5], 4), subs: [] };
  const { tableRows, netIncomeRows } = tableOf('budget', { ...data, goals }, 'MONTHS');
  expect(tableRows.map(({ title }) => title)).toEqual(['Income', '=Food']);
  // Cell 1 is the actual amount of the latest month: 5 for goals, then 10 - 0.1 - 5 = 4.90 as the
  // rest.
  expect(netIncomeRows.map(({ row }) => row[1]?.text)).toEqual(['$5', '+$4.90']);
  // Saving more than planned isn't marked as a problem.
  expect(netIncomeRows[0]?.row[2]).toEqual({ text: '-$1', classes: '' });
});
