import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

const rows = (page: Page) => page.locator('transaction-item');
const search = (page: Page) => page.getByRole('combobox', { name: 'Search transactions' });

test('finds transactions, and the address keeps what was asked', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  await expect(page.getByRole('heading', { name: 'Today' })).toBeVisible();
  await page.getByRole('button', { name: 'Search' }).click();
  await expect(search(page)).toBeFocused();
  await page.keyboard.type('greenleaf groceries');
  await expect(rows(page).filter({ hasNotText: 'Greenleaf Market' })).toHaveCount(0);
  await expect(page).toHaveURL(/searchText=greenleaf%20groceries/);

  await page.reload();
  await expect(search(page)).toHaveValue('greenleaf groceries');
  await expect(rows(page).first()).toContainText('Greenleaf Market');
  await expect(rows(page).filter({ hasNotText: 'Greenleaf Market' })).toHaveCount(0);

  await search(page).fill('nowhere to be found');
  await page.getByRole('button', { name: 'Reset Filters' }).click();
  await expect(rows(page).filter({ hasText: 'Harbor Coffee' }).first()).toBeVisible();
});

test('narrows the list by category and period, and takes a suggestion for a filter', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  const filters = page.getByRole('group', { name: 'Filters' });
  await filters.getByRole('button', { name: 'All Categories' }).click();
  const panel = page.getByRole('dialog', { name: 'Categories' });
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await panel.getByRole('searchbox').fill('groc');
  await panel.getByRole('checkbox', { name: 'Groceries' }).check();
  await panel.getByRole('button', { name: 'Apply' }).click();
  await expect(rows(page).filter({ hasNotText: 'Groceries' })).toHaveCount(0);
  await expect(page).toHaveURL(/parentCategories=/);

  await filters.getByRole('button', { name: 'All Dates' }).click();
  await page.getByRole('radio', { name: 'Last Month' }).check();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByRole('heading', { name: /^Dec / })).toHaveCount(0);

  await filters.getByRole('button', { name: 'Remove the filter All Categories' }).click();
  await page.getByRole('button', { name: 'Search' }).click();
  await search(page).pressSequentially('rainy');
  await page.getByRole('option', { name: /Rainy Day Savings/ }).click();
  await expect(filters.getByRole('button', { name: 'Rainy Day Savings', exact: true })).toBeVisible();
  await expect(rows(page).first()).toContainText('+$150.00');
  await search(page).fill('');
  await expect(filters.getByRole('button', { name: 'All Accounts' })).toBeVisible();
});

test('says so when the list fails, and loads it on demand', async ({ signedIn: page, sample }) => {
  await sample.faults([{ name: 'POST budgetingsearch/filter', status: 500, times: 9 }]);
  await page.goto('/transactions');
  await expect(page.getByText('Oops, there was a problem retrieving data')).toBeVisible();
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(rows(page).first()).toBeVisible();
});

test('scrolls through ten thousand transactions, and draws only a few', async ({ signedIn: page, sample }) => {
  await sample.reset({ variants: ['10k'] });
  await page.goto('/transactions');
  await expect(rows(page).first()).toBeVisible();
  const scroller = page.getByRole('main');
  const next = page.getByRole('button', { name: 'Next' });
  await expect(async () => {
    await scroller.evaluate((element) => element.scrollTo(0, element.scrollHeight));
    await expect(next).toBeInViewport({ timeout: 100 });
  }).toPass();
  expect(await rows(page).count()).toBeLessThan(400);

  await next.click();
  await expect(page).toHaveURL(/page=2/);
  await expect(page.getByRole('heading', { name: /2007$/ }).first()).toBeInViewport();
});
