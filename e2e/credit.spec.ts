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

test('the analysis takes the score apart, and leads to the accounts behind it', async ({ signedIn: page }) => {
  await page.goto('/credit-analysis');
  await expect(page.getByRole('img', { name: /^Credit score 742/ })).toBeVisible();
  const headings = page.getByRole('main').getByRole('heading', { level: 2 });
  await expect(headings).toHaveText([
    'Missed Payments',
    'Collections & Public Records',
    'Credit Utilization',
    'Account Age',
    'Account Mix',
    'Inquiries',
  ]);
  await expect(page.getByRole('region', { name: 'Credit Utilization' })).toContainText('$1,806 of $10,000 in use');
  // There is no simulator yet.
  await expect(page.getByText('Simulator')).toBeHidden();

  await page.getByRole('region', { name: 'Missed Payments' }).getByRole('link', { name: 'Summit' }).click();
  await expect(page.getByRole('button', { name: 'Summit Personal Loan' })).toHaveAttribute('aria-expanded', 'true');
});

test('the analysis does without a score, and without accounts', async ({ page, sample }) => {
  await sample.reset({ variants: ['no-score'] });
  await page.goto('/applogin');
  await signIn(page);
  await page.goto('/credit-analysis');
  await expect(page.getByRole('img', { name: 'No credit score yet' })).toBeVisible();
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await page.goto('/applogin');
  await signIn(page, 'light');
  await page.goto('/credit-analysis');
  await expect(page.getByRole('heading', { name: 'Nothing to analyze yet' })).toBeVisible();
});
