/*
 * Turns report data into the texts of a table, its summary rows and its charts. tableOf first
 * fixes the list of columns, and headers, cells, budget modes and transfers are all built from
 * that one list, which keeps them lined up. A budget report gets three cells per column, the
 * others get one. The place stored in a cell leads back to its transactions, and textAt uses it to
 * find the same figure in a table that was built again later. sheetOf flattens a finished table
 * into plain rows.
 */
import type { BudgetTarget } from '../../../../contract/budget.ts';
import type {
  ReportCell,
  ReportData,
  ReportLine,
  ReportPlace,
  ReportSlug,
  ReportSum,
} from '../../../../contract/reports.ts';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import type { ChartPoint } from '../../../shared/display/chart/plot';
import { addDollars, formatTotal } from '../../../shared/util/money';
import { type AmountText, getAmountText } from './amount-text';
import { GetBudgetModeName, type ReportFilter } from './_reports_utils';

export interface TableCell extends AmountText {
  /** Identifies the transactions behind the cell, if there are any. */
  place?: ReportPlace;
  /** The cell contains a budget that can be changed. */
  budgetEdit?: { target: BudgetTarget; amount: number; month: string };
  /** The first of several cells for the same month or total. */
  begins?: boolean;
}

export interface ReportRow {
  /**
   * For a sub line, this is the id of the parent, a space and its own id, such as "2 3", so the
   * same sub line under two parents gets two ids.
   */
  id: string;
  title: string;
  row: TableCell[];
  subs: ReportRow[];
}

export interface TransferCell extends AmountText {
  transfers: TransactionRecord[];
}

export interface ReportTable {
  /** The number of cells per month. */
  span: number;
  /**
   * One name per column, each standing above as many headers as span says. Empty unless a budget
   * is shown by month.
   */
  tablePreHeaders: string[];
  tableHeaders: string[];
  /** A single month has no average beside it. */
  has_average: boolean;
  tableRows: ReportRow[];
  summaryRows: ReportRow[];
  netIncomeRows: ReportRow[];
  /**
   * One text per column, empty for the total, so that the positions match the columns.
   */
  usedBudgetTypes: string[];
  transfersRows: TransferCell[];
  chart_action_list: { slug: string; title: string; points: ChartPoint[] }[];
}

type Kind = 'income' | 'expenses' | 'goals' | 'net';

/** Spending is the normal case and has no color. Only refunds have a sign. */
const plain = { negativeWithMinusSign: true, makePositiveGreen: false, positiveWithPlusSign: false };
/**
 * Income and net income leave the green color and the plus sign at their defaults, so 9.9 is shown
 * as +$9.90.
 */
const styles = {
  income: { negativeWithMinusSign: true, makeNegativeRed: true },
  expenses: plain,
  goals: plain,
  net: { negativeWithMinusSign: true, makeNegativeRed: true },
};

/**
 * Goes through addDollars because a bare 0.3 - 0.1 gives 0.19999999999999998.
 */
const less = (a: number, b: number): number => addDollars(a, -b);

/** The indexes of the months, the latest first. null stands for the column with the total or average. */
function columnsOf(slug: ReportSlug, months: number, display: ReportFilter['display_column']): (number | null)[] {
  // Has to come before the check for a single month, which would otherwise show that month instead
  // of the total.
  if (display === 'TOTAL_ONLY') return [null];
  const all = Array.from({ length: months }, (_, i) => i);
  // The total of a single month would only repeat it, so there is no second column.
  if (months === 1) return all;
  // The average is the point of its report, so it comes first. A total comes after the months that it consists of.
  return slug === 'average-expenses' ? [null, ...all] : [...all, null];
}

export function tableOf(slug: ReportSlug, data: ReportData, display: ReportFilter['display_column']): ReportTable {
  const { months, totals } = data;
  const budget = slug === 'budget';
  const columns = columnsOf(slug, months.length, display);
  const total = slug === 'average-expenses' ? 'Average' : 'Total';
  const names = columns.map((at) => (at === null ? total : (months[at]?.label ?? '')));

  // Makes the cells of one row, in the order of the columns. For a budget, the order Budget,
  // Actual, Remaining has to match tableHeaders.
  const cells = ({ cells: by_month, total: whole }: ReportSum, kind: Kind, place?: ReportPlace): TableCell[] =>
    columns.flatMap((at): TableCell[] => {
      const cell: ReportCell = (at === null ? whole : by_month[at]) ?? whole;
      // Stays undefined in the total column. A place without a month therefore stands for the
      // whole period.
      const month = at === null ? undefined : months[at]?.date;
      const actual: TableCell = {
        ...getAmountText(cell.amount, styles[kind]),
        ...(place && cell.hasTransactions && { place: { ...place, ...(month && { month }) } }),
      };
      if (!budget) return [actual];
      // Nothing can be compared with the budget of only some months. Net income is itself what is left.
      const is_whole = at !== null || by_month.every(({ amount, budget }) => budget !== undefined || !amount);
      // With a budget of 5 and 3 spent, 2 remains. If the next month has 4 spent and no budget,
      // the total has a budget of 5 and 7 spent, but shows a dash instead of -2. A month with
      // neither amount nor budget doesn't prevent a total.
      const left =
        cell.budget === undefined || kind === 'net' || !is_whole ? undefined : less(cell.budget, cell.amount);
      // Only a month can have its budget changed, never the total. A remaining amount below zero
      // is red for expenses, but not for income or goals.
      return [
        {
          ...getAmountText(cell.budget, plain),
          begins: true,
          ...(cell.budgetEdit && month && { budgetEdit: { target: cell.budgetEdit, amount: cell.budget ?? 0, month } }),
        },
        actual,
        getAmountText(left, { ...plain, makeNegativeRed: kind === 'expenses' }),
      ];
    });
  const rows = (lines: ReportLine[], kind: Kind, parent?: string): ReportRow[] =>
    lines.map((line) => ({
      id: parent === undefined ? line.id : `${parent} ${line.id}`,
      title: line.name,
      row: cells(line, kind, parent === undefined ? { id: line.id } : { id: parent, sub_id: line.id }),
      subs: rows(line.subs, kind, line.id),
    }));
  // Passes no place, so a sum never leads to transactions, and textAt can't find it.
  const sumRow = (title: string, sum: ReportSum, kind: Kind): ReportRow => ({
    id: title,
    title,
    row: cells(sum, kind),
    subs: [],
  });

  const with_income = slug === 'income-expenses' || budget;
  // Without a budget in a, the result has none either. A budget missing in b counts as 0.
  const rest = (a: ReportCell, b?: ReportCell): ReportCell => ({
    amount: less(a.amount, b?.amount ?? 0),
    ...(a.budget !== undefined && { budget: less(a.budget, b?.budget ?? 0) }),
    hasTransactions: false,
  });
  // Pairs the cells by index, so both sums need the same months in the same order. The total is
  // subtracted on its own, not added up from the months, so it also fits if it is an average.
  const without = (a: ReportSum, b: ReportSum): ReportSum => ({
    cells: a.cells.map((cell, i) => rest(cell, b.cells[i])),
    total: rest(a.total, b.total),
  });
  // Goals aren't subtracted yet. That happens in netIncomeRows, and only if the data has goals.
  const net = without(totals.income, totals.expenses);
  // The table starts with the latest month, the chart with the oldest.
  const points = ({ cells: by_month }: ReportSum): ChartPoint[] =>
    months.map(({ date }, i) => ({ date, value: by_month[i]?.amount ?? 0 })).reverse();
  const expenses = { slug: 'expenses', title: 'Expenses', points: points(totals.expenses) };

  return {
    span: budget ? 3 : 1,
    tablePreHeaders: budget && display !== 'TOTAL_ONLY' ? names : [],
    tableHeaders: !budget
      ? names
      : display === 'TOTAL_ONLY'
        ? ['Total Budget', 'Total Actual', 'Total Remaining']
        : names.flatMap(() => ['Budget', 'Actual', 'Remaining']),
    has_average: slug === 'average-expenses' && columns.includes(null),
    tableRows: [...rows(data.income, 'income'), ...rows(data.expenses, 'expenses')],
    summaryRows: [
      ...(with_income ? [sumRow('Total Income', totals.income, 'income')] : []),
      sumRow(slug === 'average-expenses' ? 'All Expenses' : 'Total Expenses', totals.expenses, 'expenses'),
    ],
    netIncomeRows: data.goals
      ? [...rows([data.goals], 'goals'), sumRow('Net Income After Goals', without(net, data.goals), 'net')]
      : slug === 'income-expenses'
        ? [sumRow('Income After Expenses', net, 'net')]
        : [],
    usedBudgetTypes:
      budget && display !== 'TOTAL_ONLY'
        ? columns.map((at) => {
            const mode = at === null ? undefined : months[at]?.budgeting_mode;
            return mode ? GetBudgetModeName(mode) : '';
          })
        : [],
    transfersRows: budget
      ? columns.map((at) => {
          // The total column collects the transfers of all months, a month column just its own.
          const own = at === null ? months : months.slice(at, at + 1);
          const total = addDollars(...own.map(({ totalTransfers = 0 }) => totalTransfers));
          return { ...getAmountText(total, plain), transfers: own.flatMap(({ transfers = [] }) => transfers) };
        })
      : [],
    chart_action_list:
      slug === 'income-expenses'
        ? [
            expenses,
            { slug: 'income', title: 'Income', points: points(totals.income) },
            { slug: 'net', title: 'Income After Expenses', points: points(net) },
          ]
        : [expenses],
  };
}

/** The amount of a cell. Once it has no transactions anymore, it can't be found, and is 0. */
export function textAt(table: ReportTable | null, { id, sub_id, month }: ReportPlace): string {
  // The summary rows are left out because their cells have no place.
  const rows = [...(table?.tableRows ?? []), ...(table?.netIncomeRows ?? [])];
  const cells = rows.flatMap((row) => [row, ...row.subs]).flatMap(({ row }) => row);
  const cell = cells.find(({ place }) => place && place.id === id && place.sub_id === sub_id && place.month === month);
  return cell?.text ?? formatTotal(0);
}

/** The rows for a spreadsheet. */
export function sheetOf({ span, tablePreHeaders, tableHeaders, ...table }: ReportTable): string[][] {
  const rows = [...table.tableRows, ...table.summaryRows, ...table.netIncomeRows];
  // With a span of 3, header 4 belongs to name 1, which gives "2026-11 Actual". Without names
  // above, the header stands alone.
  const headers = tableHeaders.map((text, i) =>
    [tablePreHeaders[Math.floor(i / span)], text].filter(Boolean).join(' '),
  );
  // Leaves bare numbers: +$1,234 becomes 1234, and -$12.50 keeps its minus. A dash becomes an
  // empty cell.
  const amounts = ({ row }: ReportRow): string[] => row.map(({ text }) => text.replace(/[+$,—]/g, ''));
  return [
    ['', ...headers],
    ...rows.flatMap((row) => [
      [row.title, ...amounts(row)],
      ...row.subs.map((sub) => [`${row.title}: ${sub.title}`, ...amounts(sub)]),
    ]),
  ];
}
