/*
 * Checks that ending an account, category, label or home leaves no reference to it in the member's
 * data. Each row of the table names the value, the request that ends it and the places where it
 * may remain. The test first creates references with `limitTo`, then searches everything stored
 * for the member before and after the request. New data is therefore searched too, without being
 * listed here.
 */
import { expect, test } from '@playwright/test';
import { start } from '../sample/test-steps.ts';
import { askAs } from './ask-as.ts';
import './index.ts';

type Ask = ReturnType<typeof askAs>;

/** Where a value is stored, as a key or as a text. Positions in lists are left out. */
function placesOf(stored: unknown, value: string, path = ''): string[] {
  // Values are compared as texts, so the number 2000003000 matches the id '2000003000'. The search
  // has no guard against cycles, so the data must not contain itself.
  if (typeof stored !== 'object' || !stored) return String(stored) === value ? [path] : [];
  const entries = stored instanceof Map ? [...stored] : Object.entries(stored);
  return entries.flatMap(([key, part]: [unknown, unknown]) => {
    const name = String(key);
    const place = Array.isArray(stored) ? path : `${path}.${name}`;
    // A matching key is reported by its own place, and what is stored under it isn't searched
    // further.
    return name === value && !Array.isArray(stored) ? place : placesOf(part, value, place);
  });
}

/** Cards, dashboards and alerts that are limited to an account, a category or a label. */
function limitTo(ask: Ask, { account, category, label }: { account: string; category: number; label: string }): void {
  const card = { type: '#SPENDING_TIME' as const, sett: { accountId: account, parentCategoryIds: [category] } };
  const dashboard = { dashboardName: 'user_Mine', live: false };
  // The dashboard has to be created first, because limits are only taken over when an existing one
  // is saved.
  ask('POST widgets/dashboardsettings', { ...dashboard, widgets: [card], customizationOptions: null });
  const customizationOptions = { accounts: [account], labels: [label] };
  ask('POST widgets/dashboardsettings', { ...dashboard, widgets: [], customizationOptions });
  ask('save-alert-rules', { alertType: 'NEW_TRANSACTION_ALERT', rules: { accountIds: [account] } });
  ask('POST budgeting/accounts/:id/user-data', { monthlyContribution: 100 }, { id: account });
}

const [groceries, shopping] = [2_000_003_000, 2_000_007_000];

// What is listed last may still name them: it is about the time before, or brings them back.
for (const [what, value, end, kept] of [
  [
    'an account',
    'b10427-checking',
    (ask) => ask('DELETE budgeting/accounts/:id', {}, { id: 'b10427-checking' }),
    ['creditBuilder.closed', 'money.bills', 'money.ended', 'money.history', 'money.left', 'money.rules.lastPayment'],
  ],
  [
    'an investment account that turns out to be a linked one',
    'b10427-retirement',
    (ask) => {
      // The linked retirement account takes the place of the other one, and no reference to its
      // own id may remain.
      const match = { budgetingId: 'b10427-brokerage', tradeLineLogicalId: 'b10427-retirement' };
      ask('POST budgeting/accounts/matches', { matches: [match] });
    },
    [],
  ],
  [
    'a category',
    String(groceries),
    (ask) => ask('POST budgeting/categories/delete/:id', { mappedCategoryId: shopping }, { id: String(groceries) }),
    ['money.budget.category', 'money.categories'],
  ],
  ['a label', 'Work', (ask) => ask('DELETE budgeting/labels/:id', {}, { id: '4' }), []],
  [
    'a home',
    'p10427-home',
    (ask) => ask('DELETE budgeting/assets/:id', {}, { id: 'p10427-home' }),
    ['money.ended', 'money.history'],
  ],
] satisfies [string, string, (ask: Ask) => unknown, string[]][])
  test(`nothing refers to ${what} any longer once it has ended`, () => {
    const member = start('2026-12-26');
    const ask = askAs(member);
    limitTo(ask, { account: 'b10427-checking', category: groceries, label: 'Work' });
    const left = (): string[] => {
      // Paths begin with a dot, so '.money.bills' becomes 'money.bills' and can be compared with
      // the kept places.
      const places = placesOf(member, value).map((place) => place.slice(1));
      // A kept place also covers everything below it, because only the beginning has to match.
      return [...new Set(places)].filter((place) => !kept.some((known) => place.startsWith(known)));
    };
    // Without any reference at the start, the check after the request would pass without proving
    // anything.
    expect(left()).not.toEqual([]);
    end(ask);
    expect(left()).toEqual([]);
  });
