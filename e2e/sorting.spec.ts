import { expect } from '@playwright/test';
import { test } from './sample.ts';

test('lists what comes back, and leads to the payments', async ({ signedIn: page, sample }) => {
  await page.goto('/transactions/recurring');
  const inactive = page.getByRole('region', { name: 'Inactive' });
  await expect(inactive).toContainText('1 inactive subscription, bill, etc.');
  await expect(inactive).toContainText('Inactive since');
  await expect(inactive.getByRole('img', { name: 'With a reminder' })).toHaveCount(0);
  await expect(page.getByRole('region', { name: 'Income' })).toContainText('+$');

  const music = page.getByRole('region', { name: 'Subscriptions' }).getByRole('link', { name: 'Plume Music' });
  await music.click();
  await expect(page.locator('transaction-item').first()).toContainText('Plume Music');
  await expect(page.locator('transaction-item').filter({ hasNotText: 'Plume Music' })).toHaveCount(0);

  await page.goBack();
  await sample.faults([{ name: 'GET budgeting/rules/subscription-rules', status: 500, times: 9 }]);
  await page.reload();
  await expect(page.getByText('Oops, there was a problem retrieving data')).toBeVisible();
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(inactive).toBeVisible();
});

test('labels are added, renamed and deleted, also where they are used', async ({ signedIn: page }) => {
  await page.goto('/transactions/labels');
  await page.getByRole('button', { name: 'Add a label' }).click();
  const name = page.getByRole('textbox');
  await expect(name).toBeFocused();
  await name.fill('x'.repeat(41));
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert').filter({ hasText: 'at most 40' })).toBeVisible();
  await name.fill('work');
  await page.keyboard.press('Enter');
  await expect(name).toHaveAccessibleDescription('You have a label "work" already.');
  await name.fill('Garden');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Edit Garden' })).toBeVisible();

  await page.getByRole('button', { name: 'Edit Date night' }).click();
  await name.fill('Evenings');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'Edit Evenings' })).toBeVisible();
  await page.goto('/transactions?dateText=all-time&labels=Evenings');
  await expect(page.locator('transaction-item').first()).toContainText('Trattoria Lucia');

  await page.goto('/transactions/labels');
  await page.getByRole('button', { name: 'Edit Evenings' }).click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('button', { name: 'Edit Evenings' })).toHaveCount(0);
  await page.goto('/transactions?dateText=all-time&labels=Evenings');
  await expect(page.getByRole('heading', { name: 'No transactions found' })).toBeVisible();
});

test('never says that there is nothing when it could not be loaded', async ({ signedIn: page, sample }) => {
  await sample.faults([{ name: 'get-profile', status: 500, times: 9 }]);
  await page.goto('/transactions/labels');
  await expect(page.getByRole('heading', { name: "Your labels couldn't be loaded" })).toBeVisible();
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('button', { name: 'Edit Vacation' })).toBeVisible();
});

test('a category is added, renamed, deleted with a new place for its transactions, and restored', async ({
  signedIn: page,
}) => {
  await page.goto('/transactions/categories');
  const dialog = page.getByRole('dialog');
  const travel = page.getByRole('region', { name: 'Travel' });
  await travel.getByRole('button', { name: 'add subcategory' }).click();
  await dialog.getByRole('textbox').fill('hotels');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('textbox')).toHaveAccessibleDescription('You have a category "hotels" already.');
  await dialog.getByRole('textbox').fill('Trains');
  await page.keyboard.press('Enter');
  await travel.getByRole('button', { name: 'Edit Trains' }).click();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(dialog).toContainText('It has no transactions.');
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(travel.getByRole('button', { name: 'Edit Trains' })).toHaveCount(0);

  await page.getByRole('button', { name: 'Edit Music' }).click();
  await dialog.getByRole('textbox').fill('Songs');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Edit Songs' }).click();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(dialog).toContainText('Choose another category');
  await expect(dialog.getByRole('button', { name: 'Delete' })).toBeDisabled();
  await dialog.getByRole('combobox', { name: 'Move them to' }).click();
  await page.getByRole('button', { name: 'Streaming', exact: true }).click();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('button', { name: 'Edit Songs' })).toHaveCount(0);

  await page.getByRole('button', { name: 'Deleted Categories' }).click();
  await expect(page.getByText("Mapped to 'Streaming'")).toBeVisible();
  await page.getByRole('button', { name: 'restore Songs' }).click();
  await expect(page.getByRole('button', { name: 'Edit Songs' })).toBeVisible();
});

test('categories are hidden together, and a picker leads to a hidden one', async ({ signedIn: page, sample }) => {
  await page.goto('/transactions/categories');
  await expect(page.getByText('3 categories are currently hidden.')).toBeVisible();
  await page.getByRole('button', { name: 'Edit Category Visibility' }).click();
  await page.getByRole('switch', { name: 'Show Travel' }).click();
  await expect(page.getByRole('switch', { name: 'Show Flights' })).not.toBeChecked();
  await sample.faults([{ name: 'POST budgeting/categories/settings/update', status: 500, times: 9 }]);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('alert').filter({ hasText: 'Something went wrong' })).toBeVisible();
  await sample.faults([]);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('6 categories are currently hidden.')).toBeVisible();
  await expect(page.getByRole('region', { name: 'Travel' })).toHaveCount(0);

  await page.goto('/transactions/categories?type=unhide&categoryId=2000009001');
  await expect(page.getByRole('switch', { name: 'Show Flights' })).toBeInViewport();
});
