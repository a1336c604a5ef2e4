/*
 * Works out what the investments in synced accounts have gained over a period, as daily series for
 * a chart. The shares held on one day are multiplied by the price change to the next; these gains,
 * in cents, are added up for each account into running totals in dollars. The same money is put
 * through the price changes of an index for comparison. Accounts and index share one list of days,
 * so their values line up by position.
 */
import type { PerformanceValues, WidgetSettings } from '../../contract/dashboard.ts';
import { activityKind } from '../../contract/holdings.ts';
import { shiftDays } from '../../contract/days.ts';
import { type Period, steps } from '../../contract/periods.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import { historyOf, isOf, isSynced } from './holdings.ts';
import type { Position } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { index } from '../seed/stocks.ts';
import { priceAt, securityOf } from './stocks.ts';

const most_points = 95;

/** Leaves evenly spaced values, few enough for a chart. The first and the last are always included. */
function thinOut<T>(values: T[]): T[] {
  const last = values.length - 1;
  // Up to 95 values the step is 1 and all stay. For 200 it is 3, counted back from the last: 199,
  // 196 and so on down to 1, and then 0, which makes 68 values.
  const each = Math.ceil(values.length / most_points);
  return values.filter((_, i) => i === 0 || (last - i) % each === 0);
}

/** The number of shares on each day: today's, without the changes since then. */
function unitsOn({ money }: Member, position: Position, days: string[]): number[] {
  const all = money.activities.filter(isOf(position));
  // The shares that the activities don't explain. With 10 held today and 4 from activities this is
  // 6, so a day on which the activities had come to 3 gets 9.
  const unitsAfter = position.units - historyOf(all).units;
  const changes = new Set(all.map(dayOf));
  let units = 0;
  return days.map((day, i) => {
    // The first day takes in everything before it. After that, the number is carried over until a
    // day with an activity, so the days have to be consecutive and in ascending order.
    if (i === 0 || changes.has(day))
      units = unitsAfter + historyOf(all.filter((activity) => dayOf(activity) <= day)).units;
    return units;
  });
}

/** The running total of daily gains. They are in cents, the totals in dollars. */
function addedUp(gains: number[]): number[] {
  let sum = 0;
  // The sum itself stays unrounded, so fractions of a cent add up: three gains of 0.4 give 0, 0.01
  // and 0.01.
  return gains.map((gain) => Math.round((sum += gain)) / 100);
}

/** How investments have performed: for each day, the shares held multiplied by the change of their price. */
export function performance(
  member: Member,
  period: Period,
  { accountId: chosen = 'all', includeBenchmark = false }: WidgetSettings,
): PerformanceValues {
  const all = accountsOf(member).filter(({ Key }) => Key === 'inv');
  const synced = all.filter(isSynced);
  const shown = synced.filter((account) => chosen === 'all' || accountId(account) === chosen);
  const ids = shown.map(accountId);
  const activities = member.money.activities.filter((activity) => ids.includes(activity.accountId));
  // Takes the last activity for the earliest, which needs a list with the newest first.
  const first = activities.at(-1);
  const begins = first && dayOf(first) > period.from ? dayOf(first) : null;
  // The first day's gain is measured from the closing price of the day before.
  const days = steps({ from: shiftDays(begins ?? period.from, -1), to: period.to });

  // Purchases on the first day are left out here, as `units[0]` includes them and its value is
  // added below.
  let invested = activities
    .filter(
      (activity) => dayOf(activity) > (days[0] ?? '') && activityKind(activity.investmentTransactionType) === 'Buy',
    )
    .reduce((sum, { amount }) => sum + centsOf(amount), 0);
  const market = days.map((day) => priceAt(index, day));
  const alike = days.map(() => 0);
  const accounts = shown.map((record) => {
    const gains = days.map(() => 0);
    for (const position of member.money.holdings.filter((holding) => holding.accountId === accountId(record))) {
      const security = securityOf(position.symbol);
      if (!security) continue;
      const prices = days.map((day) => priceAt(security, day));
      const units = unitsOn(member, position, days);
      invested += (units[0] ?? 0) * (prices[0] ?? 0);
      for (let i = 1; i < days.length; i += 1) {
        // Shares count from the day after they were bought: 10 held while the price goes from
        // 2,000 to 2,050 cents gain 500. Had the index risen by 1%, the same 20,000 cents would
        // have gained 200.
        const [held = 0, before = 0, marketBefore = 0] = [units[i - 1], prices[i - 1], market[i - 1]];
        gains[i] = (gains[i] ?? 0) + held * ((prices[i] ?? 0) - before);
        alike[i] = (alike[i] ?? 0) + held * before * ((market[i] ?? 0) / marketBefore - 1);
      }
    }
    return { id: accountId(record), name: nameOf(record), values: addedUp(gains) };
  });
  const total = accounts.reduce((sum, { values }) => sum + centsOf(values.at(-1) ?? 0), 0);
  // A total of 1,234 cents on 50,000 invested gives 2.47 percent.
  return {
    labels: thinOut(days),
    accounts: accounts.map((account) => ({ ...account, values: thinOut(account.values) })),
    benchmark: includeBenchmark ? thinOut(addedUp(alike)) : null,
    total: total / 100,
    percent: invested ? Math.round((total / invested) * 10_000) / 100 : 0,
    priorActivityDate: begins,
    hasManualInvestmentAccounts: synced.length < all.length,
    hasSyncedInvestmentsAccount: synced.length > 0,
  };
}
