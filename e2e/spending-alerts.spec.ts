/*
 * Checks that moving the sample's clock from 24 December to 6 January brings a deposit of
 * $2,425.00 into the filtered timeline and leaves one unconfirmed alert under identity protection,
 * without another sign-in.
 */
import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

test('what a bank reports brings alerts into the timeline and into identity protection', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-24T12:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  await sample.clock({ now: '2027-01-06T12:00:00Z' });
  await page.goto('/timeline?alerts=spending');
  await expect(page.getByRole('main')).toContainText('$2,425.00 from Fieldstone Studio came into Everyday Checking.');
  await page.goto('/identity-protection');
  await expect(page.getByRole('button', { name: 'Unconfirmed alerts 1' })).toBeVisible();
});
