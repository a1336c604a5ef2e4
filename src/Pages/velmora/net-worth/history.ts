import type { NetWorthData, NetWorthHistory, NetWorthPeriod } from '../../../../contract/net-worth.ts';
import { formatDay } from '../../../shared/util/dates';
import { inOrder } from '../../../shared/util/objects';

export type Tab = 'overview' | 'assets' | 'debts';

/** The oldest day comes first. */
export const historyOf = (data: NetWorthData, tab: Tab): NetWorthHistory =>
  inOrder(
    {
      overview: data.netWorthHistoricalValues,
      assets: data.assetsHistoricalValues,
      debts: data.debtHistoricalValues,
    }[tab],
  );

/**
 * The longest period that the history covers, up to six months. If that period isn't offered, the current one stays.
 */
export function defaultPeriod(
  history: NetWorthHistory,
  offered: readonly NetWorthPeriod[],
  current: NetWorthPeriod,
): NetWorthPeriod {
  const days = Object.keys(history).filter((day) => !Number.isNaN(Date.parse(day)));
  const months = new Set(days.map((day) => day.slice(0, 7))).size;
  const longest = months >= 6 ? '6M' : months >= 3 ? '3M' : '1M';
  return offered.includes(longest) ? longest : current;
}

const day_ms = 86_400_000;

/** The points of the chart. Up to a month, there is one per day. Longer periods have one per week, or fewer. */
export function inPeriod(history: NetWorthHistory, from: string, is_daily: boolean): NetWorthHistory {
  const days = Object.entries(history).filter(([day]) => day >= from);
  const age = (day: string): number => (Date.parse(days.at(-1)?.[0] ?? '') - Date.parse(day)) / day_ms;
  const step = is_daily ? 1 : 7 * Math.ceil(age(from) / 7 / 60);
  return Object.fromEntries(days.filter(([day]) => day === from || age(day) % step === 0));
}

/** A text that says what a change is compared with. */
export function sinceText({ name, from }: NetWorthData['periods'][number], today: string): string {
  const texts: Partial<Record<NetWorthPeriod, string>> = {
    '1M': 'vs. last month',
    '3M': 'vs. 3 months ago',
    '6M': 'vs. 6 months ago',
    '1Y': 'vs. last year',
  };
  return texts[name] ?? `since ${formatDay(from, today)}`;
}

export function closedNote(months: number): string {
  if (months === 0) return 'This account was closed this month.';
  if (months === 1) return 'This account is currently closed but was open last month.';
  return `This account is currently closed but was open ${months} months ago.`;
}
