/*
 * Follows visitors from a list of offers to the page of one card or account, and on to comparing,
 * applying or reading about a reviewer. Most steps go through roles and accessible names, so
 * renaming a button or heading breaks them. Where the screen alone proves too little, the tests
 * read the calls recorded by `sample`, to see which view a visit belongs to or how often details
 * were requested. Faults are set before the step that sends the request, since they act on the
 * answer to it.
 */
import { expect } from '@playwright/test';
import { test } from './sample.ts';

test('a member reads about a card, compares it and applies', async ({ signedIn: page, sample }) => {
  await page.goto('/marketplace');
  const offer = page.getByRole('article', { name: 'Larkspur Double Cash Back' });
  await page.getByRole('checkbox', { name: 'Compare Larkspur Double Cash Back' }).check();
  await page.getByRole('checkbox', { name: 'Compare Clearwater Zero Card' }).check();
  // Names match as substrings by default, so `exact` keeps out other regions whose names merely
  // contain "Compare".
  await page.getByRole('region', { name: 'Compare', exact: true }).getByRole('button', { name: 'Compare' }).click();
  const comparison = page.getByRole('dialog');
  // Given a list, `toContainText` wants these texts in this order, the order of ticking, but
  // tolerates further column headers.
  await expect(comparison.getByRole('columnheader')).toContainText([
    'Larkspur Double Cash Back',
    'Clearwater Zero Card',
  ]);
  await page.keyboard.press('Escape');
  await offer.getByRole('link', { name: 'Larkspur Double Cash Back', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Larkspur Double Cash Back' })).toBeVisible();

  await page.getByRole('button', { name: 'Balance Transfer Fee details' }).click();
  await expect(page.getByRole('dialog')).toContainText('What moving a balance to this card costs');
  await page.keyboard.press('Escape');

  await page.getByRole('link', { name: /4,015/ }).click();
  await expect(page.getByRole('heading', { name: 'Larkspur Double Cash Back Reviews' })).toBeInViewport();
  await page.getByRole('navigation', { name: 'On this page' }).getByRole('button', { name: 'Compare' }).click();
  await expect(page.getByRole('heading', { name: 'Compared With Similar Cards' })).toBeInViewport();

  // The wait starts before the click and is awaited only after it. Otherwise the new window could
  // open before anyone listens, and the test would hang until its timeout.
  const opened = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Apply Now' }).first().click();
  await expect((await opened).getByRole('heading', { name: 'Larkspur Double Cash Back' })).toBeVisible();
  // The visit continues with the view of the offer that led here, and is counted only once.
  const visits = (await sample.calls()).filter(({ data }) => String(data['adview_page']).startsWith('/d/'));
  const viewId = new URL(page.url()).searchParams.get('viewId');
  expect(viewId).toBeTruthy();
  // `in` asks whether the key is there, whatever its value: the first call is the view, the second
  // the click. Comparing the whole list also fails on a third call, such as a view counted twice.
  expect(visits.map(({ data }) => [data['adview_id'], data['adview_pid'], 'adview_click' in data])).toEqual([
    [viewId, '304', false],
    [viewId, '304', true],
  ]);
});

test('a visitor can read the page although its file is missing, and try again when nothing loads', async ({
  page,
  sample,
}) => {
  const file = { name: 'GET /d2/:id/data.json', status: 404 } as const;
  const generated = { name: 'GET /mobile/details-cc', status: 500, times: 2 } as const;
  // With the file missing, the page falls back to the generated details, which fail twice with a
  // 500. The third request gets through and brings the heading, hence the three equal entries
  // expected below.
  await sample.faults([file, generated, file]);
  await page.goto('/d/larkspur-double-cash-back-304c');
  await expect(page.getByRole('alert')).toContainText('Oops there was a problem retrieving data');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Larkspur Double Cash Back' })).toBeVisible();
  const requests = (await sample.calls()).filter(({ name }) => name === generated.name);
  expect(requests.map(({ data }) => data['uri'])).toEqual(Array(3).fill('larkspur-double-cash-back-304c'));
});

test('if nobody pays us, another card is offered, and a discontinued card has no application', async ({ page }) => {
  await page.goto('/d/cedar-simple-323c');
  const other = page.getByRole('complementary', { name: 'Another card' });
  await other.getByRole('button', { name: /Consider instead/ }).click();
  await expect(other.getByRole('link', { name: 'Apply Now' })).toBeVisible();
  await other.getByRole('button', { name: 'Close' }).click();
  await expect(other).toBeHidden();
  // Closing the suggestion takes away its own link, so what is counted here belongs to the card
  // itself, which can still be applied for.
  await expect(page.getByRole('link', { name: 'Apply Now' })).not.toHaveCount(0);

  await page.goto('/d/326c');
  // This text is awaited first because a count of zero would also hold on a page that has not
  // loaded yet.
  await expect(page.getByText('Fieldstone Bank doesn’t offer this anymore')).toBeVisible();
  await expect(page.getByRole('link', { name: 'Apply Now' })).toHaveCount(0);
});

test('an account in the list has a page with its rates', async ({ page, sample }) => {
  await page.goto('/savings-accounts');
  await page
    .getByRole('article', { name: /^Bayline Savings/ })
    .getByRole('link', { name: 'Bayline Savings' })
    .first()
    .click();
  const rates = page.getByRole('region', { name: 'Bayline Savings Rates' });
  // `nth` counts from zero, so this is the third row. The amount and the rate may touch or have
  // space between them.
  await expect(rates.getByRole('row').nth(2)).toHaveText(/\$5,000\+\s*4.40%/);
  await expect(rates.getByRole('definition').last()).toHaveText('$100');

  // Without an explanation, the dialog closes by itself.
  await sample.faults([{ name: 'Glossary.GetContent', answer: { terms: [] } }]);
  const tip = rates.getByRole('button', { name: 'APY details' });
  await tip.click();
  // Before the request is sent the dialog may not have opened at all, and "hidden" would prove
  // nothing. Waiting for the call puts the check after the opening, and the focus must then be
  // back on the button.
  await expect.poll(async () => (await sample.calls()).some(({ name }) => name === 'Glossary.GetContent')).toBe(true);
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(tip).toBeFocused();
});

test('a visitor reads who checked a review, and then their profile', async ({ page }) => {
  await page.goto('/d/larkspur-double-cash-back-304c');
  // The link opens a dialog on this page when used from the keyboard. The profile is a separate
  // page, reached only through the link inside.
  await page.getByRole('link', { name: 'Wesley Okonjo' }).press('Enter');
  const person = page.getByRole('dialog', { name: 'Wesley Okonjo' });
  await expect(person).toContainText('Wesley tries every budget that he recommends');
  await person.getByRole('link', { name: 'See full profile' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Wesley Okonjo' })).toBeVisible();
});

test('an account is compared with similar ones', async ({ page }) => {
  await page.goto('/savings-accounts?shell=web');
  await page.getByRole('link', { name: 'Bayline Savings', exact: true }).first().click();
  // One account is ticked in its own rates and the other among the similar ones. Both must land in
  // the same comparison: two columns, with the account of this page first.
  await page.getByRole('region', { name: 'Bayline Savings Rates' }).getByLabel('Add to Compare').check();
  await page.getByRole('region', { name: 'People Also Apply For' }).getByLabel('Add to Compare').first().check();
  await page.getByRole('button', { name: 'Compare', exact: true }).click();
  const columns = page.getByRole('dialog').getByRole('columnheader');
  await expect(columns).toHaveCount(2);
  await expect(columns.first()).toContainText('Bayline Savings');
});
