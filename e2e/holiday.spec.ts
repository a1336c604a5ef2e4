/*
 * Drives the holiday budget calculator in a browser while setting the date and the answers of a
 * sample service. The form sits in an iframe, so its fields are reached through a frame locator,
 * while links, addresses and the snack bar belong to the outer page. Both tests set the clock
 * before the first load, since the offer depends on the date.
 */
import { expect } from '@playwright/test';
import { go, openSharedAccount, signIn, test } from './sample.ts';

test('a holiday budget follows the confirmed figures, and is offered until Christmas', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await page.goto('/');
  await signIn(page);
  await page.goto('/settings');
  await page.getByRole('link', { name: 'My Holiday Budget' }).click();
  const older = page.frameLocator('iframe');
  await expect(older.getByText('What you can spend on the holidays')).toBeVisible();

  await older.getByLabel('Yearly income').fill('60000');
  await older.getByLabel('Monthly expenses').fill('4400');
  await older.getByLabel('Savings').fill('2000');
  await older.getByRole('button', { name: 'Recalculate' }).click();
  // Her pay is $4,850 a month, so the budget is half of $450, plus a twentieth of $2,000.
  await expect(older.getByText('$320')).toBeVisible();
  await expect(older.getByRole('article').first()).toBeVisible();
  await expect(older.getByText('Quillfin is compensated for')).toBeVisible();

  // Nothing is left each month, so the budget is small and no cards are suggested.
  await older.getByLabel('Monthly expenses').fill('5200');
  // Expenses of 5200 exceed the pay of 4850. The fault may answer up to nine calls, so it has to
  // be cleared below before a calculation can succeed.
  await sample.faults([
    { name: 'holidaycalculator-calculate', answer: { error: true, message: 'Not today.' }, times: 9 },
  ]);
  await older.getByRole('button', { name: 'Recalculate' }).click();
  await expect(older.getByRole('alert')).toHaveText('Not today.');
  await sample.faults([]);
  await older.getByRole('button', { name: 'Recalculate' }).click();
  await expect(older.getByText('small presents')).toBeVisible();
  // This count would also hold before the result arrives, so the text above has to be awaited
  // first.
  await expect(older.getByRole('article')).toHaveCount(0);

  // Members who go on at once hear the result where they are by then.
  await sample.faults([{ name: 'holidaycalculator-calculate', delay: 1000 }]);
  // The answer is held back for a second, which leaves time to change the page while the
  // calculation is still running.
  await older.getByRole('button', { name: 'Recalculate' }).click();
  await go(page, '/accounts');
  await expect(page.locator('mat-snack-bar-container')).toContainText('Your holiday budget was calculated.');

  await sample.clock({ now: '2026-12-27T15:00:00Z' });
  await page.goto('/');
  await page.goto('/holiday-budget');
  await expect(page).toHaveURL('/dashboard');
});

test("guests can try other figures, which leaves the owner's as they are", async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await page.goto('/');
  await signIn(page);
  await openSharedAccount(page);
  const owner = { timeframe: 12, creditScoreFrom: 701, creditScoreTo: 715, creditLimitAmount: 3_000 };
  await sample.faults([{ name: 'holidaycalculator-get-alert', answer: [owner] }]);
  await page.goto('/holiday-budget');
  const older = page.frameLocator('iframe');
  const income = older.getByLabel('Yearly income');
  // Read before the field is overwritten, to compare with after the reload.
  const usual = await income.inputValue();
  await income.fill('60000');
  await older.getByLabel('Monthly expenses').fill('4400');
  await older.getByLabel('Savings').fill('2000');
  // Matches both "Calculate" and "Recalculate".
  await older.getByRole('button', { name: /alculate/ }).click();
  await expect(older.getByText('$320')).toBeVisible();
  // 701 comes from the owner's answer above, so the guest's result still uses the owner's credit
  // score.
  await expect(older.getByText('701')).toBeVisible();
  await expect(income).toHaveValue('$60,000');
  await page.reload();
  await expect(income).toHaveValue(usual);
});
