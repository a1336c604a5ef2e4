import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

test('the report shows each account with all that the bureau says of it', async ({ signedIn: page }) => {
  await page.goto('/credit-report');
  const loan = page.getByRole('button', { name: 'Summit Personal Loan' });
  await loan.click();
  await expect(loan).toHaveAttribute('aria-expanded', 'true');
  await expect(page.getByRole('definition').filter({ hasText: '$126.00' }).first()).toBeVisible();
  await expect(page.getByRole('definition').filter({ hasText: '3 late' })).toBeVisible();
  await expect(page.getByRole('row', { name: /^2026 .*30 days late/ })).toBeVisible();

  const closed = page.getByRole('button', { name: '2 Closed Accounts' });
  await expect(page.getByText('Orchard Store Card')).toBeHidden();
  await closed.click();
  await expect(page.getByText('Orchard Store Card')).toBeVisible();
  await expect(closed).toContainText('Hide details');
  await expect(page.getByRole('button', { name: '1 Closed Collection' })).toContainText('Show details');
});

test('an address leads to its entry, also when it is closed', async ({ signedIn: page }) => {
  await page.goto('/credit-report');
  await page.goto('/credit-report/collection/t10427-11?closed=true');
  const entry = page.getByRole('button', { name: 'Pinecrest Collections' });
  await expect(entry).toHaveAttribute('aria-expanded', 'true');
  await expect(entry).toBeInViewport();
});

test('a report that fails to load can be asked for again', async ({ signedIn: page, sample }) => {
  await sample.faults([{ name: 'get-report', status: 500, times: 2 }]);
  await page.goto('/credit-report');
  await expect(page.getByText('Oops, there was a problem retrieving data')).toBeVisible();
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('heading', { name: 'Open Accounts' })).toBeVisible();
});

test('a light member gets the report page without accounts', async ({ page }) => {
  await page.goto('/applogin');
  await signIn(page, 'light');
  await page.goto('/credit-report');
  await expect(page.getByText('There are no open accounts on your report.')).toBeVisible();
});
