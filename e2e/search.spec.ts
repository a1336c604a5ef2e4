/*
 * Tests the site search from two sides: which result comes first for words as people type them,
 * and how the page behaves around a search. The first test runs a table of phrases through one
 * search box. The second walks through suggestions, filters, errors and late answers, and it goes
 * on from the state that each step leaves behind, so its steps can't be reordered freely.
 */
import { expect } from '@playwright/test';
import { test } from './sample.ts';

test('whatever the app has is found by its name, as people type it', async ({ page }) => {
  // Each pair holds what is typed and the name that must come first. The phrases vary in case,
  // punctuation, word order and number, and some share no word with their result, such as "lawyers
  // near me" and "Attorneys".
  const first: [string, string][] = [
    ['What is APR?', 'What is the difference between APR and APY?'],
    ['mortgage rates', 'Mortgage Rates'],
    ['travel cards', 'Travel Cards'],
    ['does checking my score hurt', 'Does it hurt my score when I check it?'],
    ['CARDS, travel!', 'Travel Cards'],
    ['personal loan', 'Personal Loans'],
    ['home equity', 'Home Equity Loans'],
    ['savings accounts', 'Savings Accounts'],
    ['mortgage calculator', 'Mortgage Calculator'],
    ['How do credit scores work?', 'How Credit Scores Work'],
    ['credit cards', 'Credit Cards'],
    ['auto loans', 'Car Loans'],
    ['car loan rates', 'Car Loans'],
    ['albany bank', 'Harbor Bank'],
    ['lawyers near me', 'Attorneys'],
    ['fee annual', 'Best No Annual Fee Credit Cards'],
  ];
  await page.goto('/search');
  const box = page.getByRole('searchbox', { name: 'Search' });
  for (const [typed, name] of first) {
    await box.fill('');
    await box.pressSequentially(typed);
    await box.press('Enter');
    // The typed phrase is passed as the message, so a failure tells which pair it was.
    await expect(page.locator('.qf-row').first(), typed).toContainText(name);
  }
  // This link is among the results of the last pair, so a pair added after that one would take it
  // away.
  await page.getByRole('link', { name: 'Best No Annual Fee Credit Cards' }).click();
  await expect(page.getByRole('heading', { name: 'Best No Annual Fee Credit Cards', exact: true })).toBeVisible();
});

test('a search suggests, finds and narrows results, and shows more', async ({ page, sample }) => {
  await page.goto('/search');
  const box = page.getByRole('searchbox', { name: 'Search' });
  await box.fill('insured');
  // Enter isn't pressed here: the suggestion opens its article directly, without a page of
  // results.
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
  await page.getByRole('link', { name: 'Juniper Everyday Card' }).click();
  await expect(page).toHaveURL(/\/d\//);
  await page.goBack();
  // The filter has to survive the visit to the card, so both the pressed button and the hidden
  // articles are checked.
  await expect(page.getByRole('button', { name: 'Credit Card' })).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByRole('heading', { name: 'Articles' })).toBeHidden();

  // The fault is set just before the filter changes, so it is that new search that fails.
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

  // What is typed while results are on their way stays.
  await sample.faults([{ name: 'GET search/site', delay: 1_000 }]);
  await box.fill('travel cards');
  await box.press('Enter');
  // The box changes during the second that the answer is held back. The results for "travel cards"
  // must still appear, and must not write their own words over "xy".
  await box.fill('xy');
  await expect(page.getByRole('link', { name: /^Travel Cards/ })).toBeVisible();
  await expect(box).toHaveValue('xy');

  for (const unknown of ['xyzzy', 'c++']) {
    await box.fill(unknown);
    await box.press('Enter');
    // "c++" becomes "c%2B%2B" in the address, since a bare plus sign in a query is commonly read
    // as a space.
    await expect(page).toHaveURL(`/search?q=${encodeURIComponent(unknown)}`);
    await expect(page.getByRole('heading', { name: 'Sorry!' })).toBeVisible();
  }
});
