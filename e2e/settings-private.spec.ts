/*
 * Fills in the private details of a member and checks what remains after a reload, after a refused
 * save, and after a first phone number has been verified. `pick` handles the drop-down lists, and
 * plain fields are filled directly.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * Opens the list by its label, then looks for the option in the whole page, so it doesn't matter
 * where the open list is placed.
 */
async function pick(page: Page, label: string, choice: string): Promise<void> {
  await page.getByRole('combobox', { name: label }).click();
  await page.getByRole('option', { name: choice, exact: true }).click();
}

test('private details are saved for the next visit', async ({ signedIn: page }) => {
  await page.goto('/settings/private-info');
  await expect(page.getByText('53%')).toBeVisible();
  // One is linked.
  await expect(page.getByRole('combobox', { name: 'Checking account' })).toBeDisabled();
  await pick(page, 'Education', "Bachelor's degree");
  await pick(page, 'Where you live', 'Rent');
  await page.getByLabel('Yearly income').fill('52000');
  await page.getByRole('button', { name: 'Add Loss' }).click();
  await pick(page, 'Month', 'March');
  // The share has risen from 53% to 59% before anything is saved, so it follows the form and not
  // the stored data.
  await expect(page.getByText('59%')).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Your changes were saved.')).toBeVisible();

  await page.reload();
  await expect(page.getByRole('combobox', { name: 'Education' })).toHaveText("Bachelor's degree");
  await expect(page.getByRole('combobox', { name: 'Where you live' })).toHaveText('Rent');
  await expect(page.getByRole('combobox', { name: 'Month' })).toHaveText('March');
  // Typed as 52000, and shown as an amount after the reload.
  await expect(page.getByLabel('Yearly income')).toHaveValue('$52,000');
});

test('a failed save is reported, and keeps the typed text', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/private-info');
  await page.getByLabel('Occupation').fill('Nurse');
  await sample.faults([{ name: 'settings/UpdatePrivateInfo', answer: { error: true, message: 'no' } }]);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Error saving your changes... Please try again.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByLabel('Occupation')).toHaveValue('Nurse');
  // The button must not stay busy after the failure, or the member couldn't try again.
  await expect(page.getByRole('button', { name: 'Save' })).toHaveAttribute('aria-busy', 'false');
});

test('a first phone number is added, and verified with a code', async ({ page }) => {
  await page.goto('/applogin');
  await signIn(page, 'sharer');
  await page.goto('/settings/private-info');
  await page.getByRole('button', { name: 'Add - Enhances Account Security' }).click();
  await page.getByLabel('Mobile phone number').fill('212 555 0161');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('group', { name: 'Code' }).getByRole('textbox').first().click();
  await page.keyboard.type('135790');
  // Of '212 555 0161', just the last four digits remain readable.
  await expect(page.getByText('(***) ***-0161')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Verify' })).toBeHidden();
  // The reload shows that the number was stored and not merely kept by the open page.
  await page.reload();
  await expect(page.getByText('(***) ***-0161')).toBeVisible();
});
