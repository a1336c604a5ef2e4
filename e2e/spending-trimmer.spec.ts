/*
 * Checks the spend trimmer page against other pages that show the same money. The member fixture
 * signs in with the clock at 21 December 2026 and hands over a page that is open at
 * /spend-trimmer, so the tests that take it start there. The last test uses base instead, because
 * it needs other sample data and two dates of its own.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test as base } from './sample.ts';

const test = base.extend<{ member: Page }>({
  member: async ({ page, sample }, use) => {
    await sample.clock({ now: '2026-12-21T15:00:00Z' });
    await sample.reset({});
    await page.goto('/');
    await signIn(page);
    await page.goto('/spend-trimmer');
    await use(page);
  },
});

/**
 * Keeps digits, points and minus signs, so '$1,234.50' becomes 1234.5. Text with none of these
 * gives 0 rather than NaN.
 */
const toNumber = (text: string): number => Number(text.replace(/[^\d.-]/g, ''));

test('categories that grew lead to their transactions, and the month leads to its report', async ({ member: page }) => {
  const month = page.getByRole('definition').first();
  const spent = await month.innerText();

  await page.getByRole('group', { name: 'Largest spending increases' }).getByRole('button').first().click();
  const drawer = page.getByRole('dialog');
  const amounts = drawer.locator('transaction-item .qf-money');
  // Reading all texts doesn't wait, so without this line the sum could be taken over an empty
  // drawer.
  await expect(amounts.first()).toBeVisible();
  // Adding whole cents avoids the rounding errors of fractions: $12.30 and $4.45 give 1230 + 445 =
  // 1675, which the next line rounds to $17.
  const sum = (await amounts.allInnerTexts()).reduce((cents, text) => cents + Math.round(toNumber(text) * 100), 0);
  await expect(drawer.getByRole('button', { pressed: true })).toContainText(`$${Math.round(sum / 100)}`);
  await drawer.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('link', { name: 'View full report' }).click();
  const total = page.getByRole('row', { name: /^Total Expenses/ }).getByRole('cell');
  await expect(total.first()).toBeVisible();
  // The trimmer's figure is compared in whole dollars, so the report's total is rounded first.
  expect(Math.round(toNumber(await total.first().innerText()))).toBe(toNumber(spent));
});

test('the page handles another period, a larger household, and a service that fails', async ({
  member: page,
  sample,
}) => {
  const groceries = page
    .getByRole('row', { name: /^Groceries/ })
    .getByRole('cell')
    .nth(1);
  const alone = toNumber(await groceries.innerText());
  await page.getByRole('button', { name: 'similar households' }).click();
  await page.getByRole('radio', { name: '3 people' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  // The amount for three people arrives some time after the dialog is saved, so it is read again
  // and again until it exceeds the first one.
  await expect.poll(async () => toNumber(await groceries.innerText())).toBeGreaterThan(alone);

  await sample.faults([{ name: 'POST spending-trimmer/data', status: 500 }]);
  await page.getByRole('button', { name: 'November 2026' }).click();
  await page.getByRole('button', { name: 'December 2026 so far' }).click();
  await expect(page.getByRole('alert')).toContainText('Oops, there was a problem retrieving data');
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  // The retry has to load the period that failed, not fall back to November.
  await expect(page.getByRole('button', { name: 'December 2026 so far' })).toBeVisible();
  // A month that isn't over has no report.
  await expect(page.getByRole('link', { name: 'View full report' })).toBeHidden();
});

base('at the start of a month, the purchases of the last one aren’t forgotten', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-25T15:00:00Z' });
  await sample.reset({ variants: ['empty', 'paid'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/accounts');
  await page.getByRole('link', { name: 'Harbor Rewards Card' }).click();
  await page.getByRole('button', { name: 'Add Transaction' }).click();
  await page.getByRole('button', { name: 'Add transactions manually' }).click();
  await page.getByLabel('Amount').fill('7.35');
  await page.getByLabel('Merchant Name').fill('Flea Market');
  await page.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('recent-transaction')).toContainText('Flea Market');

  // Eight days later it is January, and the purchase of 25 December lies in the month before.
  await sample.clock({ now: '2027-01-02T15:00:00Z' });
  await page.goto('/spend-trimmer');
  await expect(page.getByText('Your transactions begin on Dec 25, 2026.')).toBeVisible();
});
