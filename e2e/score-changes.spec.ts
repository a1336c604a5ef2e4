/*
 * Follows a member through a comparison of two credit reports that is shown in a frame, while the
 * chosen months are kept in the address of the page around it. A failed comparison, a retry, a
 * visit to an explanation and a reload on the next day each have to leave that choice intact. The
 * frame's locator looks the frame up anew at each use, so it still works after the reload.
 */
import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

test('a member compares two reports and learns what a change means', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  await page.getByRole('button', { name: 'Recent Changes' }).click();
  const older = page.frameLocator('iframe');
  await expect(older.getByText('12 Points')).toBeVisible();

  // If a comparison fails, the page says so and keeps the old one.
  const fault = { name: 'get-score-changes', status: 500 } as const;
  await sample.faults([fault, fault]);
  await older.getByRole('combobox', { name: 'From' }).click();
  await older.getByRole('option', { name: 'Oct 2026' }).click();
  await expect(older.getByRole('alert')).toContainText("couldn't be compared");
  await expect(older.getByText('12 Points')).toBeHidden();
  // The rows still lead to the accounts that they are about.
  const inquiries = older.getByRole('link', { name: 'Number of Inquiries' });
  await expect(inquiries).toHaveAttribute('href', /no-of-inquiries$/);

  await older.getByRole('button', { name: 'Try again' }).click();
  await expect(older.getByText('15 Points')).toBeVisible();
  // %2F is an encoded slash, so the range runs from 2026/10/01 to 2026/12/21, the day that the
  // clock was set to.
  await expect(page).toHaveURL(/from=2026%2F10%2F01&to=2026%2F12%2F21$/);

  await inquiries.click();
  await expect(older.getByRole('heading', { name: 'What is an inquiry?' })).toBeVisible();
  await expect(older.getByRole('cell', { name: 'Northway Auto Finance' })).toBeVisible();
  await page.goBack();
  await expect(older.getByText('15 Points')).toBeVisible();

  // The next day, the address still names the same months.
  await sample.clock({ now: '2026-12-22T15:00:00Z' });
  await page.reload();
  await expect(older.getByRole('combobox', { name: 'From' })).toHaveText('Oct 2026');
  // The address still ends on 12/21 though it is now the 22nd, and that report must still count as
  // the latest.
  await expect(older.getByRole('combobox', { name: 'To' })).toHaveText('Latest Report');
});
