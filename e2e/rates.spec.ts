/*
 * Opens the public rate lists for mortgages, cars and personal loans, changes filters, and checks
 * that amounts, payments and lenders follow. Most steps read the first article again, and the
 * locators look it up anew on each use, so one made before a filter changes still serves after it.
 * No test signs in. The sample fixture runs even where a test doesn't ask for it, so each test
 * starts from reset data.
 */
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

const dialog = (page: Page) => page.getByRole('dialog');
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('the cost of a mortgage depends on its amount, its fees and the credit', async ({ page }) => {
  await page.goto('/mortgage-rates?lt=30f&pr=cu');
  const loan = page.getByRole('article').first();
  await expect(loan).toContainText('Clearwater Credit Union');
  // This is 6.2% on $300,000 over 360 months, plus $600 for the lender.
  await expect(loan).toContainText('$1,837');
  // The fee is what lifts this above 6.2%: paying $1,837 a month for the $299,400 left after the
  // $600 comes to about 6.22% a year.
  await expect(loan).toContainText('6.22%');

  await button(page, 'Good Credit').click();
  await dialog(page).getByText('Excellent Credit').click();
  await expect(loan).toContainText('$1,799');
  await button(page, 'Loan amount: $300,000').click();
  await dialog(page).getByLabel('Loan amount').fill('150000');
  await dialog(page).getByRole('button', { name: 'Show Results' }).click();
  // At the same rate, half the amount costs half as much. A payment shown as $1,799 halves to
  // between $899.25 and $899.75, so $899 means that the better credit still applies.
  await expect(loan).toContainText('$899');

  await page.getByRole('radio', { name: 'Refinance' }).click();
  await expect(page).toHaveURL(/pt=r/);
  await expect(loan).toContainText('$909');
});

test('the amounts for buying and refinancing a car are separate', async ({ page }) => {
  await page.goto('/car-loans?la=30000');
  await expect(button(page, 'Loan amount: $30,000')).toBeVisible();
  await page.getByRole('radio', { name: 'Refinance' }).click();
  await expect(button(page, 'Refinance amount: $25,000')).toBeVisible();
  await expect(page.getByRole('article').first()).toContainText('$25,000 Loan');
  // Both kinds of purchase share the $30,000 from the address, so choosing Refinance must not
  // overwrite it.
  await page.getByRole('radio', { name: 'Used Car' }).click();
  await expect(page.getByRole('article').first()).toContainText('$30,000 Loan');
});

test('a visitor without a credit history sees only lenders that accept them', async ({ page }) => {
  await page.goto('/personal-loans/no-credit-history');
  await expect(button(page, 'No Credit History')).toBeVisible();
  const loan = page.getByRole('article').first();
  await loan.getByRole('button', { name: 'More Details' }).click();
  await expect(loan).toContainText('Limited History/No Credit');
});

test('lenders near the place are shown below a list, and the list works without them', async ({ page, sample }) => {
  await page.goto('/personal-loans?loc=Albany%2C%20NY');
  const near = page.getByRole('region', { name: 'Banks Offering Personal Loans in Albany, NY' });
  await expect(near.getByRole('listitem').first()).toContainText('in town');
  await expect(near.getByRole('listitem').last()).toContainText('6.2 miles');

  await sample.faults([{ name: 'products/more', status: 500, times: 9 }]);
  await page.reload();
  await expect(page.getByRole('article').first()).toBeVisible();
  // There are no alerts while the page is still loading either, so this says something only after
  // the list has appeared.
  await expect(page.getByRole('alert')).toHaveCount(0);
  await expect(near).toBeHidden();
});

test('an amount can be typed and pasted, and the list waits until it is complete', async ({ page }) => {
  await page.goto('/mortgage-rates');
  await button(page, 'Loan amount: $300,000').click();
  const field = dialog(page).getByLabel('Loan amount');
  await field.press('ControlOrMeta+a');
  await page.keyboard.type('450000');
  await expect(field).toHaveValue(/^\$?450,?000$/);
  await page.keyboard.press('Enter');
  await expect(dialog(page)).toBeHidden();
  await expect(page.getByRole('article').first()).toContainText('$450,000 Loan');

  await button(page, 'Loan amount: $450,000').click();
  await field.press('ControlOrMeta+a');
  // Inserted text arrives without key presses, as a paste does. The first piece leaves an amount
  // of 2, which isn't complete; the second makes it 250000.
  await page.keyboard.insertText('2');
  await page.keyboard.insertText('50000');
  await dialog(page).getByRole('button', { name: 'Show Results' }).click();
  await expect(page.getByRole('article').first()).toContainText('$250,000 Loan');
});
