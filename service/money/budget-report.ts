import type { BudgetCategoryRow, BudgetGroupRow, BudgetMonthData, BudgetTarget } from '../../contract/budget.ts';
import type {
  ReportCell,
  ReportData,
  ReportLine,
  ReportMonth,
  ReportPlace,
  ReportRequest,
  ReportSum,
} from '../../contract/reports.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { hadBudget, modeIn, transactionsBehind } from './budget-month.ts';
import { centsOf } from '../core/cents.ts';
import { monthData } from './budget-rows.ts';
import { movedCents } from './moved-money.ts';
import { monthsOf, reportPeriod } from './reports.ts';
import type { Member } from '../state.ts';

type Row = BudgetCategoryRow | BudgetGroupRow;

const none: ReportCell = { amount: 0, hasTransactions: false };
const isMixed = (row: Partial<Row> | undefined): boolean => row !== undefined && 'isMixed' in row && !!row.isMixed;
/** One amount in the report. Rows that can't have a budget in this type of budget have none, instead of 0. */
const cell = (row: Pick<Row, 'actual' | 'amount'> & Partial<Row>, signed = isMixed(row)): ReportCell => ({
  amount: row.actual,
  budget: row.amount || row.editable || row.eligibleForShowRemain !== false ? row.amount : undefined,
  // Categories with both income and expenses are only edited on the budget page, which explains the sign.
  ...(row.editable && !signed && { budgetEdit: targetOf(row) }),
  hasTransactions: row.actual !== 0,
});
const targetOf = (row: Partial<BudgetCategoryRow & BudgetGroupRow>): BudgetTarget => ({
  userCategoryId: row.userCategoryId,
  userSubcategoryId: row.userSubcategoryId,
  accountId: row.accountId,
  goalId: row.goalId,
});
const add = (cells: ReportCell[]): ReportCell => ({
  amount: cells.reduce((cents, { amount }) => cents + centsOf(amount), 0) / 100,
  budget: cells.some(({ budget }) => budget !== undefined)
    ? cells.reduce((cents, { budget = 0 }) => cents + centsOf(budget), 0) / 100
    : undefined,
  hasTransactions: cells.some(({ hasTransactions }) => hasTransactions),
});
const summed = (cells: ReportCell[]): ReportSum => ({ cells, total: add(cells) });
const nameOf = (row: Row): string => ('userCategoryName' in row ? row.userCategoryName : row.userSubcategoryName);

/** Combines the rows of several months, so that each category is one line with an amount for each month. */
function lines(months: Row[][], signed = false): ReportLine[] {
  const names = new Map(months.flat().map((row) => [row.idAttr, nameOf(row)]));
  return [...names].map(([id, name]) => {
    const rows = months.map((month) => month.find(({ idAttr }) => idAttr === id));
    // Payments to these cards aren't part of the row, because their purchases are in the other rows.
    const subs = rows.map((row) =>
      row && 'group' in row ? row.group.filter(({ isSyncedCreditCard }) => !isSyncedCreditCard) : [],
    );
    const is_signed = signed || rows.some(isMixed);
    return {
      id,
      name,
      ...summed(rows.map((row) => (row ? cell(row, is_signed) : none))),
      subs: lines(subs, is_signed),
    };
  });
}

/** The months of the report, without those before the member had a budget: nothing could remain of it. */
const monthsIn = (member: Member, request: ReportRequest): ReportMonth[] =>
  monthsOf(reportPeriod(member, request)).filter(({ date }) => hadBudget(member, date.slice(0, 7)));

/**
 * The report of the budget, with the same figures as the budget page. Budgets are monthly, so it always has whole
 * months.
 */
export function budgetReport(member: Member, request: ReportRequest): ReportData {
  const months = monthsIn(member, request);
  const data = months.map(({ date }): BudgetMonthData => {
    const month = date.slice(0, 7);
    return monthData(member, month, request.budgeting_mode ?? modeIn(member, month));
  });
  const rows = (income: boolean): BudgetCategoryRow[][] =>
    data.map(({ categories }) =>
      categories.filter(
        (row) => row.isIncomeCategory === income && !row.isGoal && (row.actual || row.amount || row.group.length),
      ),
    );
  const [goals] = lines(data.map(({ categories }) => categories.filter((row) => row.isGoal)));
  const sums = data.map(({ budget_summary }) => budget_summary);
  return {
    months: months.map((month, i) => {
      const transfers = data[i]?.transfer_transactions ?? [];
      return {
        ...month,
        budgeting_mode: data[i]?.originalBudgetingMode,
        transfers,
        totalTransfers: movedCents(transfers) / 100,
      };
    }),
    income: lines(rows(true)),
    expenses: lines(rows(false)),
    ...(goals?.cells.some(({ amount, budget }) => amount || budget) && { goals }),
    totals: {
      income: summed(sums.map((month) => cell({ actual: month.actualIncome, amount: month.budgetedIncome }))),
      expenses: summed(sums.map((month) => cell({ actual: month.actual, amount: month.budgeted }))),
    },
  };
}

/** The transactions behind one line of the report in one month. */
function behind(member: Member, month: string, request: ReportRequest, place: ReportPlace): TransactionRecord[] {
  const { categories } = monthData(member, month, request.budgeting_mode ?? modeIn(member, month));
  const row = categories.find(({ idAttr }) => idAttr === place.id);
  const line = place.sub_id === undefined ? row : row?.group.find(({ idAttr }) => idAttr === place.sub_id);
  return line ? transactionsBehind(member, month, line) : [];
}

export const budgetTransactions = (member: Member, request: ReportRequest, place: ReportPlace): TransactionRecord[] =>
  (place.month ? [place.month] : monthsIn(member, request).map(({ date }) => date))
    .flatMap((date) => behind(member, date.slice(0, 7), request, place))
    .sort((a, b) => b.transactionDatetime.localeCompare(a.transactionDatetime));
