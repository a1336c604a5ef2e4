import { expect } from '@playwright/test';
import { test } from './sample.ts';

test('a search suggests, finds and narrows results, and shows more', async ({ page, sample }) => {
  await page.goto('/search');
  const box = page.getByRole('searchbox', { name: 'Search' });
  await box.fill('insured');
  await page.getByRole('button', { name: 'Is the money in my bank insured?' }).click();
  await expect(page).toHaveURL('/edu/is-my-money-insured');

  await page.goto('/search');
  await box.fill('bank');
  await box.press('Enter');
  const companies = page.getByRole('link', { name: /Banks and Credit Unions/ });
  await expect(companies).toHaveCount(5);
  await page.getByRole('button', { name: 'See More Companies' }).click();
  await expect(companies).toHaveCount(10);

  await page.getByRole('button', { name: 'Credit Card' }).click();
  await expect(page.getByRole('heading', { name: 'Articles' })).toBeHidden();
  await expect(page.getByRole('link', { name: 'Juniper Everyday Card' })).toBeVisible();

  await sample.faults([{ name: 'GET search/site', answer: { error: true } }]);
  await page.getByRole('button', { name: 'All', exact: true }).click();
  await expect(page.getByText('Oops! Something went wrong.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('heading', { name: 'Articles' })).toBeVisible();

  await box.fill('maya');
  await box.press('Enter');
  await expect(page.getByRole('link', { name: /^Maya Torres @maya\.torres/ })).toHaveAttribute(
    'href',
    /profile\/m\d+i$/,
  );

  await box.fill('xyzzy');
  await box.press('Enter');
  await expect(page.getByRole('heading', { name: 'Sorry!' })).toBeVisible();
});
