import type { DebtGraph, DebtPayoff, DebtPlan, DebtStanding } from '../../../../contract/debt-payoff.ts';
import type { LoanGroup, TradelineRecord, TradelineUserData } from '../../../../contract/report.ts';
import { monthOf } from '../../credit/rate-rules';
import type { ChartPoint } from '../../display/chart/plot';
import { dayOf, readDate } from '../../util/dates';
import { formatMoney } from '../../util/money';
import { numberToCurrency } from '../../util/numbers';
import { limitOf, nameOf } from '../../money/account';

/** A debt as the plan lists it. What is a text here is shown as it comes. */
export interface PayoffPlanRow {
  id: string;
  name: string;
  balance: string;
  nextpay: string;
  paydate: string;
  fasterby: string;
  /** The collector's terms have to be agreed on first. */
  negotiate: boolean;
  deferred: boolean;
  pastdue: string;
  /** "30 days late", and the month of that figure. */
  late: string;
  latedate: string;
  rate: string;
  /** Why it is left out of the plan. */
  reason: string;
  /** How much of a loan is paid off, or of a limit is free, from 0 to 1; null where that isn't known. */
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

export const monthsText = (months: number): string => `${months} month${months === 1 ? '' : 's'}`;
export const isCard = (group: string): boolean => group === 'credit-card' || group === 'credit-cards';

/** "3.9% till May 2027, then 22.9%"; a rate that the service has guessed says so. */
export function rateText(said: TradelineUserData, { apr, estimated }: Pick<DebtPayoff, 'apr' | 'estimated'>): string {
  const { promotionalRate, promotionalInterestRate: intro, promotionalPeriodEndDate: end } = said;
  const until_day = readDate(end);
  const lasts = promotionalRate && typeof intro === 'number' && until_day && until_day > new Date();
  const rate = `${apr}%${estimated ? ' (estimate)' : ''}`;
  if (!lasts) return rate;
  const until = `${intro}% till ${monthOf(end)}`;
  return typeof said.interestRate === 'number' ? `${until}, then ${rate}` : until;
}

/** What a card's limit leaves free, or what of a loan is paid off. */
export function progressOf(record: TradelineRecord, balance: number): Pick<PayoffPlanRow, 'progress' | 'progressinfo'> {
  // For a loan it is the amount at its beginning.
  const whole = limitOf(record) / 100;
  if (!whole || record.Key === 'collections') return { progress: null, progressinfo: '' };
  const rest = Math.max(0, whole - balance);
  const progress = rest / whole;
  const what = isCard(record.Key) || ['revolv', 'loc', 'heloc'].includes(record.Key) ? 'available' : 'paid off';
  return { progress, progressinfo: `${numberToCurrency(rest)} ${what} (${Math.round(progress * 100)}%)` };
}

export function planRow(record: TradelineRecord, { role, balance }: DebtStanding, payoff?: DebtPayoff): PayoffPlanRow {
  const money = (dollars: number): string => formatMoney(Math.round(dollars * 100));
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
    pastdue: role === 'pastDue' ? money(record.amountPastDue) : '',
    late: role === 'pastDue' ? `${Number(record.payStatusHistory[0]) * 30} days late` : '',
    latedate: monthOf(record.payStatusStartDate),
    reason: role === 'excluded' ? (record.tradeLineUserData.reasonWhySkipped ?? reasons[0] ?? '') : '',
    rate: planned ? rateText(record.tradeLineUserData, payoff) : '',
    ...progressOf(record, balance),
  };
}

/** The overall values, as the page shows them: null where there is nothing to say. */
export const payoffValues = (plan: DebtPlan) => ({
  savings: Math.round(plan.overallSavings) || null,
  timeline: plan.overallMonthsFaster || null,
  min: plan.minRequired,
  payamount: plan.monthlyDebtPayment || null,
  endline: plan.zuredavEzavUd_Oda || null,
});

/** Ranges in months; 0 is all that is known. */
const ranges = [
  [3, '3M'],
  [6, '6M'],
  [12, '1Y'],
  [24, '2Y'],
] as const;

const startOf = (months: number, newest: string): string => {
  const [year = 0, month = 0, day = 0] = newest.split('-').map(Number);
  // A month that is too short ends it.
  const last = new Date(year, month - months, 0).getDate();
  return dayOf(new Date(year, month - 1 - months, Math.min(day, last)));
};

/** The newest points of a category, in the order of time. */
export function pointsOf(graph: DebtGraph, category: string, months: number): ChartPoint[] {
  const all = Object.entries(graph[category] ?? {})
    .map(([date, value]) => ({ date, value }))
    .sort((a, b) => a.date.localeCompare(b.date));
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

export const reasons = [
  'I pay my bill in full every month',
  "I'm not the one paying this account",
  'This information is not accurate',
  'Balance on this account is already low',
  'Other',
];

/** The reason that is stored, in today's words. */
export const storedReason = (group: string, reason = ''): string =>
  reason.toLowerCase() === 'pay in full' ? (buildAccountExcludeList(group, 0)[0] ?? '') : reason;

/** The reasons that fit an account. One of the member's own stands first. */
export function buildAccountExcludeList(group: string, balance: number, reason?: string): string[] {
  const fitting = reasons.filter((_, i) => !(i === 3 && balance > 100) && !(i === 0 && !isCard(group)));
  const known = !reason || fitting.some((one) => one.toLowerCase() === reason.toLowerCase());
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
