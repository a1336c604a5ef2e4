/*
 * Follows a savings alert for one of the member's cards into its calculation, edits the card's
 * terms there and checks what the new terms change. Both tests pass through the same alert and the
 * same dialog. The sample service sets the date, refuses a save on request and lists the calls it
 * got, so the tests can compare what was sent with what is shown.
 */
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

test('an intro rate is only saved with its end, and stays until then', async ({ signedIn: page, sample }) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  const dialog = page.getByRole('dialog');
  const edit = async (): Promise<void> => {
    await page.goto('/marketplace/cards-for-me');
    await alert(page)
      .getByRole('button', { name: /^Learn More/ })
      .click();
    await alert(page).getByRole('button', { name: 'See the Calculation' }).click();
    await dialog.getByRole('button', { name: 'Edit your card' }).click();
  };
  await edit();
  await dialog.getByLabel('Regular APR').fill('21.5');
  await dialog.getByLabel('This is an intro rate').check();
  await dialog.getByRole('button', { name: 'Save', exact: true }).click();
  // The first Save is held back because an intro rate needs an end, and the focus moves to the
  // field that is missing.
  const months = dialog.getByLabel(/months/i);
  await expect(months).toBeFocused();
  await months.fill('6');
  await dialog.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(dialog.getByLabel('This is an intro rate')).toBeHidden();

  // A day later is well within the 6 months. Since edit() loads the page again, the ticked box and
  // the 21.5, typed as the regular APR, must come from what was saved.
  await sample.clock({ now: '2026-12-22T15:00:00Z' });
  await edit();
  await expect(dialog.getByLabel('This is an intro rate')).toBeChecked();
  await expect(dialog.getByLabel('Intro rate', { exact: true })).toHaveValue(/^21\.5/);
});

/**
 * The first test can use this although it stands above it: test bodies run after the whole module
 * has been evaluated.
 */
const alert = (page: Page) => page.locator('cc-savings').filter({ hasText: 'Harbor Rewards Card' });

test('a better card is found, opened, and compared again with other terms', async ({ signedIn: page, sample }) => {
  await page.goto('/marketplace/cards-for-me');
  await page.getByRole('button', { name: 'Savings', exact: true }).click();
  await expect(alert(page).getByRole('heading', { level: 3 })).toHaveText(/^Save \$\d+ with the Harvest Table Card$/);
  await alert(page)
    .getByRole('button', { name: /^Learn More/ })
    .click();
  await alert(page).getByRole('button', { name: 'See the Calculation' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByRole('row', { name: /^Two Year Total/ })).toBeVisible();
  await dialog.getByRole('button', { name: 'Edit your card' }).click();

  await expect(dialog.getByRole('heading', { name: 'Harbor Rewards Card' })).toBeVisible();
  await dialog.getByLabel('Base rewards rate').fill('9');
  // The refusal covers one save, so the same click succeeds the second time, with the 9 still in
  // the field.
  await sample.faults([{ name: 'save-tradeline-input', answer: { error: true } }]);
  await dialog.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(dialog.getByRole('alert')).toHaveText('Error saving your changes... Please try again.');
  await expect(dialog.getByLabel('Base rewards rate')).toHaveValue('9');
  await dialog.getByRole('button', { name: 'Save', exact: true }).click();
  const saved = (await sample.calls()).findLast(({ name }) => name === 'save-tradeline-input');
  // An exact match: the one edited field is sent, without the terms that were left alone.
  expect(saved?.data['inputs']).toEqual([{ tradeLineLogicalId: expect.any(String), earnRateBase: 9 }]);
  // No other card has better rewards.
  await expect(page.getByText("We'll keep looking for better deals.")).toBeVisible();
  await expect(alert(page)).toHaveCount(0);
});
