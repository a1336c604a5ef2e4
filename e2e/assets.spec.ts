/*
 * Covers what members enter about their assets and debts: a home, a car and its loan, a savings
 * account and the terms of a debt. Most steps fill a form on a card or in a dialog and save it,
 * and several then reload the page to show that the value was stored and not just displayed. The
 * two helpers find cards by their exact name and the open dialog, and are looked up anew at each
 * use.
 */
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

const card = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const dialog = (page: Page) => page.getByRole('dialog');

test('a home is worth what the valuation says until its owner enters another value', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/net-worth');
  await page.getByRole('button', { name: 'Add an asset' }).first().click();
  await dialog(page).getByText('Real Estate Property').click();
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  // Saving the empty form first shows that the street address is required.
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toContainText('Please enter the street address.');
  await dialog(page).getByLabel('Street Address').fill('12 Elm St');
  await dialog(page).getByLabel('Zip Code').fill('12208');
  // Moves the focus out of the zip code, after which the dialog has to name the town that belongs
  // to it.
  await dialog(page).getByLabel('Property Name').click();
  await expect(dialog(page)).toContainText('Albany, NY');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toContainText("Great! We've added your new property.");
  await expect(dialog(page)).toContainText('Zestimate® home valuation from Zillow');
  await dialog(page).getByRole('button', { name: 'Go to Net Worth' }).click();

  await page.getByRole('link', { name: '12 Elm St' }).click();
  await expect(card(page, 'Details')).toContainText('Albany, NY 12208');
  await page.getByRole('textbox', { name: 'Current value' }).fill('250000');
  // Two failures are set, but the second click on "Save" has to succeed. The first click therefore
  // has to use up both before it shows the alert.
  await sample.faults([{ name: 'POST budgeting/assets/:id', status: 500, times: 2 }]);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'Details').getByRole('alert')).not.toBeEmpty();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'Current value')).toContainText('$250,000');
  await page.reload();
  await expect(card(page, 'Current value')).toContainText('$250,000');
  // Comes after the check for the new amount, so it cannot pass just because the card is still
  // empty. The owner's value must no longer be credited to the valuation.
  await expect(card(page, 'Current value')).not.toContainText('Zestimate');
});

test('a car loan can be linked to the car that it pays for', async ({ signedIn: page }) => {
  await page.goto('/accounts');
  await page.getByRole('link', { name: 'Northway Auto Finance' }).click();
  const savings = card(page, 'Savings Details');
  await savings.getByRole('button', { name: 'Answer the questions' }).click();
  await expect(savings.getByRole('combobox', { name: 'Car' })).toContainText('Wagon');
  await savings.getByRole('combobox', { name: 'Car' }).click();
  await page.getByRole('option', { name: 'Add New Car' }).click();
  await dialog(page).getByLabel('Nickname').fill('Roadster');
  await dialog(page).getByLabel('Current value').fill('9000');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The new car has to be selected as soon as it is saved, without being picked from the list.
  await expect(savings.getByRole('combobox', { name: 'Car' })).toContainText('Roadster');
  await savings.getByLabel('Interest Rate').fill('4.5');
  await savings.getByRole('button', { name: 'Save' }).click();
  await expect(savings).toContainText('67%');
  await page.reload();
  // The same share after a reload shows that it comes from stored answers.
  await expect(savings).toContainText('67%');
});

test('members are asked about what they have typed before a car is deleted, not afterwards', async ({
  signedIn: page,
}) => {
  await page.goto('/accounts/p10427-car');
  await page.getByLabel('Nickname').fill('Old Wagon');
  await page.getByRole('button', { name: 'Delete this vehicle' }).click();
  // Keeping the edits also calls off the deletion: no dialog is left, and the typed name stays.
  await dialog(page).getByRole('button', { name: 'Keep editing' }).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.getByLabel('Nickname')).toHaveValue('Old Wagon');
  await page.getByRole('button', { name: 'Delete this vehicle' }).click();
  await dialog(page).getByRole('button', { name: 'Discard' }).click();
  // Discarding puts the stored name back and goes straight on to the question about deleting. Once
  // that is answered, nothing may ask about edits again, so the address has to change at once.
  await expect(page.getByLabel('Nickname')).toHaveValue('Wagon');
  await dialog(page).getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page).toHaveURL('/net-worth');
});

test('savings grow until retirement, and a wrong company can be reported', async ({ signedIn: page }) => {
  await page.goto('/accounts/b10427-savings');
  await expect(card(page, 'Available balance')).toContainText('Not set aside');
  const projection = card(page, 'Retirement projection');
  await projection.getByRole('button', { name: 'Edit retirement projection' }).click();
  await projection.getByLabel('Monthly contribution').fill('100');
  await projection.getByLabel('Annual return').fill('5');
  // Read while the form is still open, so this is the projection for the values just typed. After
  // the reload, the stored values have to give the same figure.
  const worth = await projection.locator('qf-figure').innerText();
  await projection.getByRole('button', { name: 'Save' }).click();
  // The form closes once the values are saved. Reloading earlier could interrupt that.
  await expect(projection.getByLabel('Annual return')).toBeHidden();
  await page.reload();
  // innerText can contain line breaks where the compared text has single spaces, so the expected
  // text is brought into the same form.
  await expect(projection.locator('qf-figure')).toHaveText(worth.replace(/\s+/g, ' '));

  await page.goto('/accounts/b10427-1');
  const notice = page.locator('link-notice');
  await expect(notice.getByRole('link', { name: 'Harbor Bank' })).toHaveAttribute('href', /profile\/harbor-bank/);
  await notice.getByRole('button', { name: 'let us know' }).click();
  await notice.getByRole('button', { name: 'Account Name' }).click();
  // Sent without an explanation on purpose: choosing what is wrong is not enough, and the notice
  // has to ask for the rest.
  await notice.getByRole('button', { name: 'Send' }).click();
  await expect(notice).toContainText('Please tell us what is wrong.');
  await notice.getByLabel('Whose account is it?').fill('Harbor Store');
  await notice.getByRole('button', { name: 'Send' }).click();
  await expect(notice).toContainText('Thank you.');

  await page.getByRole('button', { name: 'My credit limit changes' }).click();
  await expect(dialog(page)).toContainText('What will the new limit be?');
});

test('the terms of a debt can be entered from the net worth page', async ({ signedIn: page }) => {
  await page.goto('/net-worth');
  await page.getByRole('button', { name: 'Payoff terms of Summit Personal Loan' }).click();
  await expect(dialog(page)).toContainText('Summit Personal Loan');
  // The terms are saved as the dialog offers them, so its initial values have to be acceptable
  // without any typing.
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toBeHidden();
  await expect(card(page, 'Net Worth')).toContainText('$86,420');
});
