/*
 * Checks when the achievements dialog opens and how it is left. It is reached by the menu link, by
 * the dashboard address with a query parameter, or by a dashboard widget, and closing it has to
 * leave the plain dashboard address behind. The tests start from a page that is already signed in,
 * or reset the sample and sign in themselves.
 */
import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

const address = '/dashboard?my_achievements=true';

test('the menu shows a member what they have reached, until they go back to the dashboard', async ({
  signedIn: page,
}) => {
  await page.goto('/settings');
  await page.getByRole('link', { name: 'Achievements' }).click();
  const overlay = page.getByRole('dialog');
  await expect(overlay.getByRole('heading', { name: 'New Achievements' })).toBeVisible();
  await expect(overlay).toContainText('6 Months of Checking In');
  await overlay.getByRole('button', { name: 'Back to Dashboard' }).click();
  await expect(overlay).toBeHidden();
  await expect(page).toHaveURL(/\/dashboard$/);
});

test('without achievements, or without an answer, there is the dashboard', async ({ signedIn: page, sample }) => {
  const events = { newEvents: [], nextEvents: [], oldEvents: [] };
  const fault = { name: 'get-celebratory-events', status: 500 } as const;
  // The first round answers the call with three empty lists, the second makes it fail with status
  // 500. Both have to end alike.
  for (const faults of [[{ name: fault.name, answer: { legalFirstName: '', events } }], [fault, fault]]) {
    await sample.faults(faults);
    await page.goto(address);
    await expect(page).toHaveURL(/\/dashboard$/);
    // A count of zero would also hold before the page had reacted, so the address is awaited
    // first.
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
});

test('a card on the dashboard shows the newest, and leads to all', async ({ page, sample }) => {
  await sample.reset({ variants: ['paid'] });
  await page.goto('/');
  await signIn(page, 'sharer');
  await page.getByRole('button', { name: 'Add a widget' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Achievements' }).click();
  const card = page.getByRole('region', { name: 'Achievements', exact: true });
  await expect(card).toContainText('6 Months of Checking In');
  await card.getByRole('button', { name: 'View all achievements' }).click();
  await expect(page.getByRole('dialog').getByRole('heading', { name: 'Past Achievements' })).toBeVisible();
});
