/*
 * Checks the referral page and the choice of the address that earnings go to. The second test
 * moves the sample's clock over a payout day, to see a pending amount turn into a payment. The
 * last one uses an account outside the programme, which keeps a link to copy but sees nothing of
 * earnings.
 */
import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

test('the referral link appears after the agreement, and earnings go to the chosen address', async ({
  signedIn: page,
}) => {
  await page.goto('/settings/invite');
  await expect(page.getByText('all time earnings')).toBeVisible();
  // There are 22 entries, shown 20 at first, so the button adds the last two.
  await expect(page.getByRole('listitem')).toHaveCount(20);
  await page.getByRole('button', { name: 'Show More' }).click();
  await expect(page.getByRole('listitem')).toHaveCount(22);

  await page.getByRole('button', { name: 'View Referral Link' }).click();
  await page.getByRole('button', { name: 'I do not agree' }).click();
  // Declining stores nothing, so the agreement is asked for again. After agreeing, the link stays
  // even when the page is loaded anew.
  await page.getByRole('button', { name: 'View Referral Link' }).click();
  await page.getByRole('button', { name: 'I agree' }).click();
  const link = page.getByText(/quillfin\.example\/premium\?friend=/);
  await expect(link).toBeVisible();
  await page.reload();
  await expect(link).toBeVisible();

  await page.goto('/settings/payout-account');
  await expect(page.getByLabel('maya@quill.test')).toBeChecked();
  await page.getByLabel('member@quill.test').check();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Saved')).toBeVisible();
  await page.reload();
  await expect(page.getByLabel('member@quill.test')).toBeChecked();
});

test('what is pending is paid out on its day, and friends joined when they did', async ({ page, sample }) => {
  const rows = page.getByRole('listitem');
  await sample.clock({ now: '2026-12-24T12:00:00' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  await page.goto('/settings/invite');
  await expect(page.getByText('$40.00 pending')).toBeVisible();
  await expect(rows.first()).toHaveText(/Noor Hale.*Pending.*Dec 21/);

  await sample.clock({ now: '2027-01-03T12:00:00' });
  await page.goto('/settings/payout-account');
  await page.getByLabel('member@quill.test').check();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Saved')).toBeVisible();
  await page.goto('/settings/invite');
  await expect(rows.first()).toHaveText(/Paid out to maya@quill.test.*-\$40.*Jan 2/);
  // The payment is now the first row, and the friend's entry moves to the second. Its date stays
  // the same but gains the year, since December 21 is now in the past year.
  await expect(rows.nth(1)).toHaveText(/Noor Hale.*Confirmed.*Dec 21, 2026/);
});

test('members outside the programme can still tell friends', async ({ page }) => {
  await page.goto('/applogin');
  await signIn(page, 'sharer');
  await page.goto('/settings/invite');
  // This waits until the page is there; the checks below would also pass while it is still empty.
  await expect(page.getByRole('button', { name: 'Copy Link' })).toBeVisible();
  await expect(page.getByText('Earnings')).toBeHidden();
  await expect(page.getByText('Referral Activity')).toBeHidden();
  await expect(page.getByRole('button', { name: 'View Referral Link' })).toBeHidden();
});
