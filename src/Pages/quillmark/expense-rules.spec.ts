/*
 * Tests how stored choices, the plan and synced accounts decide whether monthly expenses follow
 * the accounts, and which accounts count as linked. The first test runs a table of cases through
 * autoUpdated, the second passes a minimal report to syncedAccounts.
 */
import { expect, it } from 'vitest';
import type { BureauReport } from '../../../contract/report.ts';
import { autoUpdated, type ExpensesInfo, syncedAccounts } from './expense-rules';

/**
 * The amount in the form, which stays unless a calculated one replaces it.
 */
const typed = { monthlyHouseholdExpenses: 900 };
/**
 * The most favorable circumstances; each case below overrides at most one of them.
 */
const paid = { is_paid: true, has_any_synced: true, has_checking_synced: true };

// The last two columns are the expected choice and amount. Undefined means that no choice was
// recorded, which differs from false.
it.each<[string, ExpensesInfo, Partial<typeof paid>, boolean | undefined, number]>([
  ['a paid plan that never chose', { autoDeterminedMonthlyExpenses: 2500 }, {}, true, 2500],
  ['nothing worked out yet', { autoDeterminedMonthlyExpenses: null }, {}, true, 900],
  ['only a card synced', { autoDeterminedMonthlyExpenses: 400 }, { has_checking_synced: false }, undefined, 900],
  ['the free plan', { autoDeterminedMonthlyExpenses: 2500 }, { is_paid: false }, undefined, 900],
  ['a choice against it', { autoUpdateMonthlyExpenses: false }, {}, undefined, 900],
  ['no synced account anymore', { autoUpdateMonthlyExpenses: true }, { has_any_synced: false }, false, 900],
])('follows the accounts as it should with %s', (_, initial, known, follows, amount) => {
  const fields = autoUpdated(typed, { initial, ...paid, ...known });
  expect([fields.autoUpdateMonthlyExpenses, fields.monthlyHouseholdExpenses]).toEqual([follows, amount]);
});

it('an account whose bank wants a new sign-in is still linked', () => {
  // The expired link must set is_sync_broken without clearing the two synced flags.
  const link = { synced: true, connectLinkExpired: true, qfAccountType: 'Checking' };
  const bank = [{ Key: 'bank', tradeLineUserData: { financialAccountUserData: link } }];
  const report = { accounts: { other: { bank }, tradelines: { opened: {} } } } as unknown as BureauReport;
  expect(syncedAccounts(report)).toEqual({ has_any_synced: true, has_checking_synced: true, is_sync_broken: true });
});
