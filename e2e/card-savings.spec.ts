import { expect, type Page } from '@playwright/test';
import { figures, type Terms } from '../service/offers/card-savings.ts';
import { test } from './sample.ts';

const none = { Gas: 0, Travel: 0, Grocery: 0, Restaurant: 0, Other: 0 };
const card: Terms = { rate: 24, yearly: 9_500, monthly: 0, transfer: 0, earns: { ...none, Gas: 4, Other: 1 } };

test('a card is compared by what it costs and earns', () => {
  const spending = { ...none, Gas: 10_000, Other: 20_000 };
  const bonus = { worth: 150, spend: 900, months: 3 };
  // Two yearly fees, and 24 months with $6 of rewards.
  expect(figures({ ...card, bonus }, { owed: 0, payment: 0, spending }, false)).toMatchObject({
    totalMembershipFees: 190,
    ongoingRewards: 144,
    rewardsBonus: 150,
    totalCost: -104,
    payoffMonth: 0,
  });
  const dearer = { ...bonus, spend: 901 };
  expect(figures({ ...card, bonus: dearer }, { owed: 0, payment: 0, spending }, false).rewardsBonus).toBe(0);
  // The fee is 3% of $100, and $50 are paid back each month. So a third payment is needed for the fee.
  const moved = { ...card, yearly: 0, transfer: 3, intro: { rate: 0, months: 12 } };
  expect(figures(moved, { owed: 10_000, payment: 5_000, spending: none }, true)).toMatchObject({
    balanceTransferFeeAmount: 3,
    totalInterest: 0,
    totalCost: 3,
    payoffMonth: 3,
  });
});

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
  const months = dialog.getByLabel(/months/i);
  await expect(months).toBeFocused();
  await months.fill('6');
  await dialog.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(dialog.getByLabel('This is an intro rate')).toBeHidden();

  await sample.clock({ now: '2026-12-22T15:00:00Z' });
  await edit();
  await expect(dialog.getByLabel('This is an intro rate')).toBeChecked();
  await expect(dialog.getByLabel('Intro rate', { exact: true })).toHaveValue(/^21\.5/);
});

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
  await sample.faults([{ name: 'save-tradeline-input', answer: { error: true } }]);
  await dialog.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(dialog.getByRole('alert')).toHaveText('Error saving your changes... Please try again.');
  await expect(dialog.getByLabel('Base rewards rate')).toHaveValue('9');
  await dialog.getByRole('button', { name: 'Save', exact: true }).click();
  const saved = (await sample.calls()).findLast(({ name }) => name === 'save-tradeline-input');
  expect(saved?.data['inputs']).toEqual([{ tradeLineLogicalId: expect.any(String), earnRateBase: 9 }]);
  // No other card has better rewards.
  await expect(page.getByText("We'll keep looking for better deals.")).toBeVisible();
  await expect(alert(page)).toHaveCount(0);
});
