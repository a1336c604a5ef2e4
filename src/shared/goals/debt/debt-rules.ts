import { excludeReason, isCard, isRevolving, reasons } from '../../../../contract/account.ts';
import type { DebtGraph, DebtPayoff, DebtPlan, DebtStanding } from '../../../../contract/debt-payoff.ts';
import type { LoanGroup, TradelineRecord } from '../../../../contract/report.ts';
import { monthOf, rateText } from '../../credit/rate-rules';
import type { ChartPoint } from '../../display/chart/plot';
import { compareDates, dayOf } from '../../util/dates';
import { cents, formatMoney } from '../../util/money';
import { counted, numberToCurrency } from '../../util/numbers';
import { limitOf, nameOf } from '../../money/account';

/** A debt as a row of the plan. Its texts are shown as they are. */
export interface PayoffPlanRow {
  id: string;
  name: string;
  balance: string;
  nextpay: string;
  paydate: string;
  fasterby: string;
  /** The member first has to agree on terms with the collector. */
  negotiate: boolean;
  deferred: boolean;
  pastdue: string;
  /** Such as "30 days late", and the month when that was reported. */
  late: string;
  latedate: string;
  rate: string;
  /** Why the debt is left out of the plan. */
  reason: string;
  /** The part of a loan that is paid off, or of a credit limit that is free, from 0 to 1; null if unknown. */
  progress: number | null;
  progressinfo: string;
}

export const debtCategories: Partial<Record<string, string>> = {
  TOTAL: 'All debt',
  'credit-card': 'Credit cards',
  revolv: 'Revolving',
  loc: 'Credit lines',
  home: 'Home loans',
  heloc: 'Home equity',
  auto: 'Car loans',
  student: 'Student loans',
  install: 'Personal loans',
  unknown: 'Other',
  collections: 'Collections',
};

export const monthsText = (months: number): string => counted(months, 'month');

/** How much of a card's limit is free, or how much of a loan is paid off. */
export function progressOf(record: TradelineRecord, balance: number): Pick<PayoffPlanRow, 'progress' | 'progressinfo'> {
  // For loans, the limit is the original amount. Debt collectors only report balances.
  const whole = record.Key === 'collections' ? (record.highestBalance ?? 0) : limitOf(record) / 100;
  if (!whole) return { progress: null, progressinfo: '' };
  const rest = Math.max(0, whole - balance);
  const progress = rest / whole;
  const what = isRevolving(record) ? 'available' : 'paid off';
  return { progress, progressinfo: `${numberToCurrency(rest)} ${what} (${Math.round(progress * 100)}%)` };
}

export function planRow(
  record: TradelineRecord,
  { role, balance, pastDue }: DebtStanding,
  payoff?: DebtPayoff,
): PayoffPlanRow {
  const money = (dollars: number): string => formatMoney(cents(dollars));
  const planned = role === 'plan' && payoff;
  return {
    id: record.tradeLineLogicalId,
    name: nameOf(record),
    balance: money(balance),
    nextpay: planned ? money(payoff.diveZirezir_Ade) : '',
    paydate: planned ? payoff.reveRu_Zar : '',
    fasterby: planned && payoff.monthsFaster > 0 ? `${monthsText(payoff.monthsFaster)} faster` : '',
    negotiate: role === 'collection',
    deferred: role === 'deferred',
    pastdue: role === 'pastDue' ? money(pastDue) : '',
    late: role === 'pastDue' ? `${Number(record.payStatusHistory[0]) * 30} days late` : '',
    latedate: monthOf(record.payStatusStartDate),
    reason: role === 'excluded' ? excludeReason(record) : '',
    rate: planned ? rateText(record.tradeLineUserData, payoff) : '',
    ...progressOf(record, balance),
  };
}

/** The overall values of the plan, for the page. They are null if there is nothing to show. */
export const payoffValues = (plan: DebtPlan) => ({
  savings: Math.round(plan.overallSavings) || null,
  timeline: plan.overallMonthsFaster || null,
  min: plan.minRequired,
  payamount: plan.monthlyDebtPayment || null,
  /** The member hasn't chosen this total: it is what they have paid so far, and their debts need less. */
  is_kept: plan.suggestedAmount && Math.floor(plan.monthlyDebtPayment) > Math.ceil(plan.minRequired),
  endline: plan.zuredavEzavUd_Oda || null,
});

/** Ranges of the chart, in months. The range 0 means the whole history. */
const ranges = [
  [3, '3M'],
  [6, '6M'],
  [12, '1Y'],
  [24, '2Y'],
] as const;

const startOf = (months: number, newest: string): string => {
  const [year = 0, month = 0, day = 0] = newest.split('-').map(Number);
  // If the month is too short for this day, use its last day.
  const last = new Date(year, month - months, 0).getDate();
  return dayOf(new Date(year, month - 1 - months, Math.min(day, last)));
};

/** The points of a category in the last `months`, sorted by time. */
export function pointsOf(graph: DebtGraph, category: string, months: number): ChartPoint[] {
  const all = Object.entries(graph[category] ?? {})
    .map(([date, value]) => ({ date, value }))
    .sort((a, b) => compareDates(a.date, b.date));
  const newest = all.at(-1)?.date;
  return months && newest ? all.filter(({ date }) => date >= startOf(months, newest)) : all;
}

/** The ranges that the history is long enough for. */
export function timeOptions(graph: DebtGraph): { value: number; label: string }[] {
  const days = pointsOf(graph, 'TOTAL', 0).map(({ date }) => date);
  const [first, newest] = [days[0], days.at(-1)];
  if (!first || !newest || first === newest) return [];
  const known = ranges.filter(([months]) => first < startOf(months, newest));
  return [...known.map(([value, label]) => ({ value, label })), { value: 0, label: 'All' }];
}

/** The reasons that fit an account. If the stored reason isn't among them, it is added at the top. */
export function buildAccountExcludeList(group: string, balance: number, reason?: string): string[] {
  const fitting = reasons.filter((_, i) => !(i === 3 && balance > 100) && !(i === 0 && !isCard(group)));
  const known = !reason || fitting.some((text) => text.toLowerCase() === reason.toLowerCase());
  return known ? fitting : [reason, ...fitting];
}

export const loanTypes: [LoanGroup, string][] = [
  ['credit-card', 'Credit card'],
  ['home', 'Home loan'],
  ['auto', 'Car loan'],
  ['student', 'Student loan'],
  ['install', 'Personal loan'],
  ['loc', 'Line of credit'],
];
