/*
 * Builds the answer for the net worth page: totals, two sections of grouped entries, a history for
 * the charts and the debts that are left out. The periods come first, and the changes of entries,
 * sections and the total are measured against them, so their keys match. Amounts stay in cents
 * while they are subtracted or summed and become dollars only at the end. Accounts, other assets
 * and recently repaid loans are brought into one entry shape before they are grouped by type.
 */
import {
  type NetWorthAccountEntry,
  type NetWorthChanges,
  type NetWorthData,
  type NetWorthHistory,
  type NetWorthSection,
  type NetWorthTypeGroup,
  netWorthTypes,
} from '../../contract/net-worth.ts';
import { excludeReason } from '../../contract/account.ts';
import { dayFromNow } from '../core/clock.ts';
import { excludedDebts } from '../accounts/debts.ts';
import { shiftMonths } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, closedLoans, isDebt, isOwed, nameOf } from '../figures/account.ts';
import { balance, knownDays, valuedDays, valueOf } from '../figures/balances.ts';
import { netWorth, worthSince } from '../figures/worth.ts';
import { on } from '../calls/registry.ts';
import type { Member } from '../state.ts';

type Periods = NetWorthData['periods'];

function periodsOf(member: Member): Periods {
  const [today, first] = [dayFromNow(0), worthSince(member)];
  const named = (
    [
      ['1M', 1],
      ['3M', 3],
      ['6M', 6],
      ['1Y', 12],
    ] as const
  ).map(([name, months]) => ({
    name,
    from: shiftMonths(today, -months),
  }));
  // Days are compared as text, which works because they are written as year, month, day. With a
  // first day of 2026-10-01 and today 2026-12-25, 1M starts on 2026-11-25 and stays, 3M would
  // start on 2026-09-25 and is dropped, and All starts on 2026-10-01. Without a day before today
  // there are no periods at all.
  return first < today ? [...named.filter(({ from }) => from > first), { name: 'All', from: first }] : [];
}

/** How much an amount has changed in each period, in dollars. `at` returns the amount on a day, in cents. */
const changesOf = (periods: Periods, at: (day?: string) => number): NetWorthChanges =>
  Object.fromEntries(periods.map(({ name, from }) => [name, (at() - at(from)) / 100]));

/**
 * The value of an account or asset with its changes. `first` is the first day on which it is known. The changes are null
 * if it was only added today.
 */
function entry(
  periods: Periods,
  [first = dayFromNow(0)]: string[],
  at: (day?: string) => number,
): Pick<NetWorthAccountEntry, 'value' | 'changes'> {
  // An empty list of days falls back to today through the default, so it counts as new too. The
  // nulls keep the period names as keys.
  const is_new = first >= dayFromNow(0);
  const changes = is_new ? Object.fromEntries(periods.map(({ name }) => [name, null])) : changesOf(periods, at);
  return { value: at() / 100, changes };
}

/** Loans that were paid off within the last year. They are listed because members may look for them. */
function repaidLoans(member: Member): NetWorthAccountEntry[] {
  // Counts calendar months and ignores the day, so in December 2026 a loan closed in December 2025
  // is 12 months old and still listed, and one closed in November 2025 is 13 and dropped. Today is
  // read at noon local time, because a bare date would be parsed as midnight UTC and could fall
  // into the previous month.
  const months = (day: Date): number => day.getFullYear() * 12 + day.getMonth();
  return closedLoans(member)
    .map((record) => ({
      id: accountId(record),
      name: nameOf(record),
      kind: record.Key,
      value: 0,
      changes: {},
      monthsSinceClose: months(new Date(`${dayFromNow(0)}T12:00`)) - months(new Date(record.dateClosed)),
    }))
    .filter(({ monthsSinceClose }) => monthsSinceClose <= 12);
}

function entries(member: Member, periods: Periods): Record<NetWorthSection['slug'], NetWorthAccountEntry[]> {
  // A record that isDebt accepts but isOwed doesn't ends up in neither list. The trade line id is
  // only added to debts that still have a balance.
  const accounts = (debts: boolean): NetWorthAccountEntry[] =>
    accountsOf(member)
      .filter((record) => (debts ? isOwed(record) : !isDebt(record)))
      .map((record) => ({
        id: accountId(record),
        ...entry(periods, knownDays(member, record), (day) => balance(member, record, day)),
        name: nameOf(record),
        kind: record.Key,
        ...(debts &&
          record.tradeLineLogicalId &&
          balance(member, record) > 0 && { tradeLineLogicalId: record.tradeLineLogicalId }),
      }));
  const owned = member.money.assets.map((asset) => ({
    id: asset.id,
    ...entry(periods, valuedDays(member, asset), (day) => valueOf(member, asset, day)),
    name: asset.name,
    kind: asset.kind,
  }));
  return { assets: [...accounts(false), ...owned], debts: [...accounts(true), ...repaidLoans(member)] };
}

/** The entries by type. Within a type, the largest comes first. */
const grouped = (slug: NetWorthSection['slug'], all: NetWorthAccountEntry[]): Record<string, NetWorthTypeGroup> =>
  Object.fromEntries(
    netWorthTypes[slug].flatMap(([kind, name]) => {
      // Filtering makes a new array, so sorting leaves the shared rows alone. Entries whose kind
      // isn't in netWorthTypes are not listed.
      const data = all.filter((entry) => entry.kind === kind).sort((a, b) => b.value - a.value);
      // Adding whole cents avoids the rounding errors of adding dollars such as 0.1 and 0.2.
      const cents = data.reduce((sum, { value }) => sum + centsOf(value), 0);
      return data.length ? [[name, { total: cents / 100, data }]] : [];
    }),
  );

on('net-worth/history', 'viewer', ({ member }) => {
  const periods = periodsOf(member);
  const rows = entries(member, periods);
  const section = (slug: NetWorthSection['slug'], title: string): NetWorthSection => ({
    slug,
    title,
    balance: netWorth(member)[slug] / 100,
    changes: changesOf(periods, (day) => netWorth(member, day)[slug]),
    data: grouped(slug, rows[slug]),
  });

  // The history has every day of the last month, and before that one day in seven. Counting back
  // from the end of the list gives the last day the remainder 0, so the newest value is included.
  // The days on which periods start are kept as well, so that each change has a matching point in
  // the chart.
  const all_days = steps({ from: worthSince(member), to: dayFromNow(0) });
  const daily = shiftMonths(dayFromNow(0), -1);
  const days = all_days
    .filter((day, i) => day >= daily || (all_days.length - 1 - i) % 7 === 0 || periods.some(({ from }) => from === day))
    .map((day) => ({ day, ...netWorth(member, day) }));
  const history = (of: 'total' | 'assets' | 'debts'): NetWorthHistory =>
    Object.fromEntries(days.map((worth) => [worth.day, worth[of] / 100]));

  return {
    netWorth: netWorth(member).total / 100,
    changes: changesOf(periods, (day) => netWorth(member, day).total),
    periods,
    netWorthHistoricalValues: history('total'),
    assetsHistoricalValues: history('assets'),
    debtHistoricalValues: history('debts'),
    all_sections: [section('assets', 'Assets'), section('debts', 'Debt')],
    excluded_accounts: excludedDebts(member).map((record) => ({
      id: accountId(record),
      name: nameOf(record),
      reason: excludeReason(record),
    })),
  };
});
