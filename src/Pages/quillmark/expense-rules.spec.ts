import { expect, it } from 'vitest';
import { autoUpdated, type ExpensesInfo } from './expense-rules';

const typed = { monthlyHouseholdExpenses: 900 };
const paid = { is_paid: true, has_any_synced: true, waits: false };

it.each<[string, ExpensesInfo, Partial<typeof paid>, boolean | undefined, number]>([
  ['a paid plan that never chose', { autoDeterminedMonthlyExpenses: 2500 }, {}, true, 2500],
  ['nothing worked out yet', { autoDeterminedMonthlyExpenses: null }, {}, true, 900],
  ['the free plan', { autoDeterminedMonthlyExpenses: 2500 }, { is_paid: false }, undefined, 900],
  ['a choice against it', { autoUpdateMonthlyExpenses: false }, {}, undefined, 900],
  ['a switch-on that waited for an account', { autoUpdateMonthlyExpenses: false }, { waits: true }, true, 900],
  ['no synced account anymore', { autoUpdateMonthlyExpenses: true }, { has_any_synced: false }, false, 900],
])('follows the accounts as it should with %s', (_, initial, known, follows, amount) => {
  const fields = autoUpdated(typed, { initial, ...paid, ...known });
  expect([fields.autoUpdateMonthlyExpenses, fields.monthlyHouseholdExpenses]).toEqual([follows, amount]);
});
