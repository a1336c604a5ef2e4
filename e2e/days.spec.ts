/*
 * Moves the sample's clock by days, months or years and checks what has changed meanwhile:
 * reminders in the outbox, the next date of a recurring bill, and pages about things that have
 * ended. The clock is set before the first page is opened and moved on later, so the order of
 * steps in each test matters.
 */
import { expect } from '@playwright/test';
import type { Message } from '../service/state.ts';
import { signIn, stopSyncing, test } from './sample.ts';

test('reminders are sent on their day, though nobody opens the app', async ({ page, sample, address }) => {
  await sample.clock({ now: '2026-12-24T12:00:00' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  // With its page closed, the test has no client left to send anything, so messages found later
  // were made without one.
  await page.close();
  await sample.later({ months: 1 });
  const messages = (await (await fetch(`${address}/__sample/outbox`)).json()) as Message[];
  const fiber = messages.find(({ text }) => text === 'Clearline Fiber: $68.00 is due on Jan 15.');
  // The reminder comes three days before the bill: Jan 12 for Jan 15. If no message matched, the 0
  // gives a date around 1970, and the test fails on a readable comparison.
  expect(new Date(fiber?.at ?? 0).toDateString()).toBe('Tue Jan 12 2027');
});

test('no bill is overdue because its account is not synced, and its payment arrives once it is again', async ({
  page,
  sample,
}) => {
  await sample.clock({ now: '2026-12-24T12:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  const bill = page.locator('recurring-row').filter({ hasText: 'Lakeline Power' });
  await stopSyncing(page, 'b10427-checking');
  await sample.clock({ now: '2027-01-24T12:00:00' });
  await page.goto('/transactions/recurring');
  await expect(bill).toContainText('Feb 9, 2027');
  await expect(bill).not.toContainText('Overdue');
  await page.goto('/accounts/b10427-checking');
  await page.getByRole('button', { name: 'Sync Account' }).click();
  await page
    .frameLocator('iframe[title="Link your accounts"]')
    .getByRole('button', { name: 'Link all accounts' })
    .click();
  await page.getByRole('dialog').getByRole('button', { name: 'Ok' }).click();
  // Waits until the payment has arrived, since leaving the page earlier could interrupt the sync.
  await expect(page.locator('recent-transaction')).toContainText('Fieldstone Studio');
  await page.goto('/transactions/recurring');
  await expect(bill).toContainText('Feb 9, 2027');
});

test('after some years, pages tell what has ended', async ({ page, sample }) => {
  // Each sign-in plays the days since the last visit. Those of two years could take longer than a page is waited for.
  for (const now of ['2027-07-15T12:00:00Z', '2028-02-15T12:00:00Z', '2028-09-15T12:00:00Z']) {
    await sample.clock({ now });
    // Without its cookies the browser is signed out, so signIn can run again in every round.
    await page.context().clearCookies();
    await page.goto('/');
    await signIn(page);
  }
  for (const [path, says, no_longer] of [
    ['/net-worth', 'currently closed but was open last month', /\bNew\b/],
    ['/accounts/t10427-7', 'Closed', 'What would happen if'],
    ['/settings/billing', 'Expired 8/2028', 'Expires 8/2028'],
    ['/identity-protection/dark-web', 'found in 3 data breaches', 'not searched yet'],
  ] as const) {
    await page.goto(path);
    await expect(page.getByText(says).first()).toBeVisible();
    // A count of 0 also holds on a page that is still empty. The check for the expected text must
    // therefore come first.
    await expect(page.locator('.qf-main').getByText(no_longer)).toHaveCount(0);
  }
});
