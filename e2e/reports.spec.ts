/*
 * Checks that the reports agree with one another, with the budget and with the transactions behind
 * them, and that their settings behave. The tests use the member fixture in place of the page: it
 * is signed in, and the browser and the service share a fixed day, which makes relative periods
 * predictable. Figures are found by the name of their row and the position of their cell, and then
 * compared as text or as numbers.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test as base } from './sample.ts';

const test = base.extend<{ member: Page }>({
  member: async ({ page, sample }, use) => {
    await sample.clock({ now: '2026-12-21T15:00:00Z' });
    await sample.reset({});
    await page.goto('/');
    await signIn(page);
    await use(page);
  },
});

/**
 * The name of a row is a row header and doesn't count as a cell, so cell 0 is the first figure
 * after it.
 */
const row = (page: Page, name: string) =>
  page.getByRole('row').filter({ has: page.getByRole('rowheader', { name, exact: true }) });
/**
 * Drops everything but digits, points and minus signs: "-$1,234.50" becomes -1234.5. Text without
 * any of these gives 0, not NaN, so a missing figure can pass for zero.
 */
const toNumber = (text: string): number => Number(text.replace(/[^\d.-]/g, ''));

test('a report can be opened from the list, and from another report', async ({ member: page }) => {
  await page.goto('/reports/nothing');
  await page.getByRole('link', { name: 'Spending by Label' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Spending by Label' })).toBeVisible();
  await page.getByRole('button', { name: 'Other reports' }).click();
  await page.getByRole('button', { name: 'Spending by Merchant' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Spending by Merchant' })).toBeVisible();
  await expect(row(page, 'Total Expenses')).toBeVisible();
});

test('a month costs the same in the report of expenses and in the budget report', async ({ member: page }) => {
  await page.goto('/reports/income-expenses');
  const spent = await row(page, 'Total Expenses').getByRole('cell').nth(1).innerText();
  await page.goto('/reports/budget');
  const budget = row(page, 'Total Expenses').getByRole('cell');
  // Cell 0 is the budget of this month and cell 3 that of an earlier one, so cell 4 is what was
  // spent in that earlier month. The other report has the same month in cell 1.
  await expect(budget.nth(4)).toHaveText(spent);
});

test('a figure is the sum of the transactions behind it, also after one of them was moved', async ({
  member: page,
}) => {
  await page.goto('/reports/income-expenses');
  const figure = row(page, 'Groceries').getByRole('button', { name: '$' }).nth(1);
  const total = toNumber(await figure.innerText());
  await figure.click();
  const drawer = page.getByRole('dialog');
  const amounts = drawer.locator('transaction-item .qf-money');
  // Reading all texts at once doesn't wait for anything, so the first amount has to be there
  // before the sum is taken.
  await expect(amounts.first()).toBeVisible();
  // Adds whole cents, because fractions of a dollar aren't exact: 19.99 * 100 gives
  // 1998.9999999999998, which rounds to 1999.
  const sum = async () =>
    (await amounts.allInnerTexts()).reduce((cents, text) => cents + Math.round(toNumber(text) * 100), 0);
  expect(await sum()).toBe(Math.round(total * 100));

  const count = await amounts.count();
  await drawer.locator('transaction-item').first().getByRole('button').click();
  await drawer.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Restaurants', exact: true }).click();
  await drawer.getByRole('button', { name: 'Save' }).click();
  // The moved transaction leaves the drawer because it no longer belongs to Groceries. Waiting for
  // the smaller count keeps the sum below from including it.
  await expect(amounts).toHaveCount(count - 1);
  const left = toNumber(await drawer.locator('.line .qf-money').first().innerText());
  expect(Math.round(left * 100)).toBe(await sum());
});

test('a report opens with the last settings, unless those failed', async ({ member: page, sample }) => {
  await page.goto('/reports');
  await page.getByRole('link', { name: 'Average Expenses' }).click();
  await page.getByRole('button', { name: 'Report period' }).click();
  await page.getByRole('radio', { name: 'Last 3 months' }).click();
  await expect(page.getByRole('columnheader', { name: 'Last 3 Months' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('link', { name: 'Average Expenses' }).click();
  await expect(page.getByRole('columnheader', { name: 'Last 3 Months' })).toBeVisible();

  // Only the request for the report's data fails; the member stays signed in and the rest of the
  // page works.
  await sample.faults([{ name: 'POST reports/data', status: 500 }]);
  await page.getByRole('button', { name: 'Display columns by' }).click();
  await page.getByRole('radio', { name: 'Total only' }).click();
  await expect(page.getByRole('alert')).toContainText('Oops, there was a problem retrieving data');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('columnheader', { name: 'Average' })).toBeVisible();
});

test('the breakdown of the monthly expenses comes to the same amount', async ({ member: page }) => {
  await page.goto('/quillmark/spending/expenses');
  // Takes the first amount in whole dollars. If there is none, the empty default turns into 0, and
  // the comparison fails unless the average is 0 too.
  const [amount = ''] = /\$[\d,]+/.exec(await page.locator('monthly-expenses').innerText()) ?? [];
  await page.getByRole('link', { name: 'view breakdown' }).click();
  await expect(page.getByText('The average of')).toBeVisible();
  const average = await row(page, 'All Expenses').getByRole('cell').first().innerText();
  // The average is rounded first, since the amount on the other page was read without cents.
  expect(Math.round(toNumber(average))).toBe(toNumber(amount));
});

test('a report waits until the dates are in order, and then covers exactly those', async ({ member: page }) => {
  await page.goto('/reports/income-expenses');
  await page.getByRole('button', { name: 'Report period' }).click();
  await page.getByRole('radio', { name: 'Custom period' }).click();
  await page.getByRole('textbox', { name: 'From' }).fill('2026-05-01');
  await page.getByRole('textbox', { name: 'To' }).fill('2026-03-31');
  await expect(page.getByText('The first date has to be before the last.')).toBeVisible();
  await page.getByRole('textbox', { name: 'To' }).fill('2026-06-30');
  // A list of texts has to match completely and in order: two months and no more, the newest
  // first.
  await expect(page.getByRole('columnheader', { name: /2026$/ })).toHaveText(['Jun 2026', 'May 2026']);

  // The page stays open past midnight.
  await page.clock.setFixedTime('2026-12-22T15:00:00Z');
  await page.getByRole('button', { name: 'Last 30 days' }).click();
  await expect(page.getByRole('textbox', { name: 'From' })).toHaveValue('2026-11-23');
  await expect(page.getByRole('textbox', { name: 'To' })).toHaveValue('2026-12-22');
  await expect(page.getByRole('columnheader', { name: 'Nov 23, 2026 to Dec 22, 2026' })).toBeVisible();
});

test('a custom period that was left without dates doesn’t switch off the other filters', async ({ member: page }) => {
  await page.goto('/reports/spending-merchant');
  await page.getByRole('button', { name: 'Report period' }).click();
  // The arrow keys choose everything on the way there.
  for (const name of ['Last 6 months', 'Last 12 months', 'This year-to-date', 'Last year'])
    await page.getByRole('radio', { name }).press('ArrowDown');
  // Each arrow press also selects the next choice, so the last one, from "Last year", ends on the
  // custom period before any dates were entered.
  await expect(page.getByRole('radio', { name: 'Custom period' })).toBeChecked();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Label', exact: true }).click();
  await page.getByRole('checkbox', { name: 'Date night' }).click();
  await page.keyboard.press('Escape');
  await expect(row(page, 'Trattoria Lucia')).toBeVisible();
  // A merchant without the label has to disappear, which shows that the label filter is applied
  // although the period is incomplete.
  await expect(row(page, 'Greenleaf Market')).toHaveCount(0);
});

test('the budget of this month can be changed in its report, and the past stays the same', async ({ member: page }) => {
  await page.goto('/reports/budget');
  const cells = row(page, 'Groceries').getByRole('cell');
  await cells.first().getByRole('button', { name: '$520' }).click();
  await page.getByRole('textbox', { name: 'Budget' }).fill('600');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(cells.first()).toHaveText('$600');
  await expect(cells.nth(3)).toHaveText('$520');
  // The budget of a past month is plain text without a button, so there is nothing to open and
  // change.
  await expect(cells.nth(3).getByRole('button')).toHaveCount(0);

  await row(page, 'Goals').getByRole('button', { name: '$150' }).first().click();
  // A single pattern, not a list, requires exactly one matching element, so the drawer has to hold
  // this one transaction and no other.
  await expect(page.getByRole('dialog').locator('transaction-item')).toHaveText(/Monthly savings/);
});
