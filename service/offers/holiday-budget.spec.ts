/*
 * Runs the holiday calculator through its handlers and checks the budget in message2, along with
 * the inputs it falls back on. Each test first calls start with a day in December, because the
 * budget is refused outside the season.
 */
import { expect, test } from '@playwright/test';
import { askAs, memberNamed } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { start } from '../sample/test-steps.ts';

test('the holiday budget counts on the pay that arrives, not on the income before taxes', () => {
  start('2026-12-20');
  const budget = (name: string, income: number): string => {
    const inputs = { income, monthlyExpenses: 3_000, savings: 2_000, confirmed: true } as const;
    return askAs(memberNamed(name))('holidaycalculator-calculate', inputs).message2;
  };
  // $3,750 of $5,000 a month are left after taxes. Maya's bank shows that she gets $4,850.
  expect(budget('light', 60_000)).toBe('470');
  expect(budget('member', 60_000)).toBe('1020');
  expect(budget('member', 100_000)).toBe('1720');
  // $36,000 is $3,000 a month before taxes, which caps the $4,850 that the bank shows. Expenses
  // take all of it, so only a twentieth of the $2,000 in savings remains.
  expect(budget('member', 36_000)).toBe('100');
});

test('whatever the member leaves as it is follows what they have changed elsewhere', () => {
  const ask = askAs(start('2026-12-20'));
  ask('settings/UpdatePrivateInfo', { income: 90_000 });
  const budget = ask('holidaycalculator-calculate', { savings: 5_000, confirmed: true });
  expect([budget.income, ask('settings/GetPrivateInfo').income]).toEqual([90_000, 90_000]);
});

// With savings at 0, the 470 is purely half of what is left each month, which must therefore be
// from $940 to just under $960.
test('somebody whose account is overdrawn has no savings for the holidays', () => {
  const ask = askAs(start('2026-12-20', ['empty']));
  ask('POST budgeting/accounts', { requestId: '', name: 'Checking', qfLoanType: 'Bank Account', balance: -45 });
  const { savings, message2 } = ask('holidaycalculator-calculate', { income: 60_000, confirmed: true });
  expect([savings, message2]).toEqual([0, '470']);
});
