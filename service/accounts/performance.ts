import type { PerformanceValues, WidgetSettings } from '../../contract/dashboard.ts';
import { activityKind } from '../../contract/holdings.ts';
import { shiftDays } from '../../contract/days.ts';
import { type Period, steps } from '../../contract/periods.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import { historyOf, isOf, isSynced } from './portfolio.ts';
import type { Holder, Position } from '../records/money-records.ts';
import { index } from '../seed/stocks.ts';
import { priceAt, securityOf } from './stocks.ts';

const most_points = 95;

/** Evenly spaced days of a period, few enough for a chart. The last day is always included. */
function daysOf(period: Period): string[] {
  const days = steps(period);
  const each = Math.ceil(days.length / most_points);
  return days.filter((_, i) => (days.length - 1 - i) % each === 0);
}

/** The number of shares on a day: today's, without the changes since then. */
function unitsAt({ money }: Holder, position: Position, day: string): number {
  const all = money.activities.filter(isOf(position));
  const until = all.filter((activity) => dayOf(activity) <= day);
  return position.units - historyOf(all).units + historyOf(until).units;
}

/** The running total of daily gains. They are in cents, the totals in dollars. */
function addedUp(gains: number[]): number[] {
  let sum = 0;
  return gains.map((gain) => Math.round((sum += gain)) / 100);
}

/** How investments have performed: for each day, the shares held multiplied by the change of their price. */
export function performance(
  holder: Holder,
  period: Period,
  { accountId: chosen = 'all', includeBenchmark = false }: WidgetSettings,
): PerformanceValues {
  const all = accountsOf(holder).filter(({ Key }) => Key === 'inv');
  const synced = all.filter(isSynced);
  const shown = synced.filter((account) => chosen === 'all' || accountId(account) === chosen);
  const ids = shown.map(accountId);
  const activities = holder.money.activities.filter((activity) => ids.includes(activity.accountId));
  const first = activities.at(-1);
  const begins = first && dayOf(first) > period.from ? dayOf(first) : null;
  // The first day's gain is measured from the closing price of the day before.
  const labels = daysOf({ from: shiftDays(begins ?? period.from, -1), to: period.to });

  let invested = activities
    .filter(
      (activity) => dayOf(activity) > (labels[0] ?? '') && activityKind(activity.investmentTransactionType) === 'Buy',
    )
    .reduce((sum, { amount }) => sum + centsOf(amount), 0);
  const market = labels.map((day) => priceAt(index, day));
  const alike = labels.map(() => 0);
  const accounts = shown.map((record) => {
    const gains = labels.map(() => 0);
    for (const position of holder.money.holdings.filter((holding) => holding.accountId === accountId(record))) {
      const security = securityOf(position.symbol);
      if (!security) continue;
      const prices = labels.map((day) => priceAt(security, day));
      const units = labels.map((day) => unitsAt(holder, position, day));
      invested += (units[0] ?? 0) * (prices[0] ?? 0);
      for (let i = 1; i < labels.length; i += 1) {
        const [held = 0, before = 0, marketBefore = 0] = [units[i - 1], prices[i - 1], market[i - 1]];
        gains[i] = (gains[i] ?? 0) + held * ((prices[i] ?? 0) - before);
        alike[i] = (alike[i] ?? 0) + held * before * ((market[i] ?? 0) / marketBefore - 1);
      }
    }
    return { id: accountId(record), name: nameOf(record), values: addedUp(gains) };
  });
  const total = accounts.reduce((sum, { values }) => sum + centsOf(values.at(-1) ?? 0), 0);
  return {
    labels,
    accounts,
    benchmark: includeBenchmark ? addedUp(alike) : null,
    total: total / 100,
    percent: invested ? Math.round((total / invested) * 10_000) / 100 : 0,
    priorActivityDate: begins,
    hasManualInvestmentAccounts: synced.length < all.length,
    hasSyncedInvestmentsAccount: synced.length > 0,
  };
}
