/*
 * Drives the product lists through their filters, sorting, paging and comparison, and compares
 * what the boxes show with figures worked out by hand or read from the pages themselves. Much of
 * the state is in the address, so tests either open an address with filters in it or check the
 * address after a click. The small helpers at the top build locators, which are looked up again at
 * each use and therefore stay valid after a reload or a new sort. Some tests replace answers of
 * the service through the sample fixture.
 */
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

const product = (page: Page, name: string | RegExp) => page.getByRole('article', { name });
const dialog = (page: Page) => page.getByRole('dialog');
/**
 * Names match by part and without regard to case unless exact is set, so a short name such as Next
 * could otherwise find several buttons and make the click fail.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Returns the promise of the click, so callers must await it before they look at the list behind
 * the dialog.
 */
const show = (page: Page) => dialog(page).getByRole('button', { name: 'Show Results' }).click();

test('a visitor finds the CD that earns the most for their deposit', async ({ page }) => {
  await page.goto('/cd-rates');
  await expect(page.getByText('29 CDs')).toBeVisible();

  await button(page, 'Deposit Amount: $10,000').click();
  await dialog(page).getByLabel('Deposit Amount').fill('100000');
  await show(page);
  await expect(button(page, 'Deposit Amount: $100,000')).toBeVisible();
  await button(page, 'Filter CDs').click();
  await dialog(page).getByRole('checkbox', { name: 'Credit unions', exact: true }).uncheck();
  await show(page);

  await button(page, 'Sort By: Featured').click();
  await dialog(page).getByText('Highest APY').click();
  // This locator means whichever box is first at the moment of the check, so the lines below it
  // also test the order after the reload.
  const best = page.getByRole('article').first();
  await expect(best).toContainText('1-Year Jumbo CD');
  await expect(best).toContainText('4.55%');
  // 4.55% of the $100,000 deposit is $4,550 for one year, which shows that the new deposit is used
  // and not the $10,000 of the start.
  await expect(best).toContainText('$4,550');

  // The address contains the filters, so the list survives a reload. Removing a tag removes its filter.
  await page.reload();
  await expect(best).toContainText('1-Year Jumbo CD');
  await button(page, 'Remove Banks').click();
  // The whole address is compared, so this also proves that no parameter for the removed filter is
  // left, while deposit and order stay.
  await expect(page).toHaveURL('/cd-rates?da=100000&srt=apy');
});

test("an account's fee is subtracted from its interest, until the balance is high enough", async ({ page }) => {
  await page.goto('/savings-accounts?mfee=w&srt=as&da=2000');
  const saver = product(page, 'Harbor Saver');
  // 0.5% of $2,000 is $10 with no fee taken off. The lookahead rejects longer amounts such as
  // $100, which also start with $10.
  await expect(saver).toContainText(/Earns in 1 year on \$2,000\s*\$10(?!\d)/);
  // At this balance twelve fees make $60, so the year ends at $1.25 − $60 = −$58.75, shown as
  // -$59.
  await page.goto('/savings-accounts?mfee=w&srt=as&da=250');
  // 0.5% of $250 is $1.25, and the fee is $5 a month.
  await expect(saver).toContainText(/Earns in 1 year on \$250\s*-\$59/);
});

test('a list has pages, and the way back leaves the list at once', async ({ page }) => {
  // Gives the history a known entry before the list, for the step back at the end to land on.
  await page.goto('/homepage');
  await page.goto('/checking-accounts');
  await expect(page.getByText('Page 1 of 3')).toBeVisible();
  const first = await page.getByRole('article').first().textContent();
  await button(page, 'Next').click();
  await expect(page.getByText('Page 2 of 3')).toBeVisible();
  // The check repeats until the first box has changed, so it also covers the moment in which the
  // old page is still shown.
  await expect(page.getByRole('article').first()).not.toHaveText(first ?? '');
  await page.getByRole('link', { name: 'Prepaid cards' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Prepaid Debit Cards');
  await expect(page.getByText('30 prepaid debit cards')).toBeVisible();
  await page.goBack();
  // One step back skips the second page and the first kind of product, so neither turning a page
  // nor changing the kind may add an entry to the history.
  await expect(page).toHaveURL('/homepage');
});

test('filters that have no results together say so, and can be reset', async ({ page }) => {
  await page.goto('/cd-rates/1-year?mfee=y');
  // The term comes from the path and the fee from the query, and the message has to name both.
  await expect(page.getByText('unable to locate any CDs')).toContainText('1 year, Monthly fee');
  await button(page, 'Reset Filters').click();
  // The full count of 29 means that the reset also dropped the term that was part of the path.
  await expect(page.getByText('29 CDs')).toBeVisible();
});

test('a place only matters for accounts with branches', async ({ page }) => {
  await page.goto('/checking-accounts?branch=online');
  const count = page.getByRole('status').filter({ hasText: /\d checking accounts/ });
  const online = await count.textContent();
  await page.goto('/checking-accounts?branch=online&loc=Albany%2C%20NY');
  // Online accounts have no branches to be near, so adding a place must leave their number as it
  // was.
  await expect(count).toHaveText(online ?? '');
});

test('one institution’s accounts have a list of their own', async ({ page }) => {
  await page.goto('/checking-accounts?pr=cu');
  const free = product(page, 'Lakeside Free Checking');
  await free.getByRole('button', { name: 'More Details' }).click();
  await free.getByRole('link', { name: 'View all checking accounts from Lakeside Credit Union' }).click();
  await expect(page.getByText('2 checking accounts')).toBeVisible();
  await button(page, 'Remove Lakeside Credit Union').click();
  // The bare address shows that the filter for credit unions, with which the test began, did not
  // come back with the removal.
  await expect(page).toHaveURL('/checking-accounts');
});

test('chosen products are shown side by side, even after a reload', async ({ page }) => {
  await page.goto('/cd-rates?term=12,12');
  const compare = (name: string) => page.getByRole('checkbox', { name: `Compare 1-Year CD, ${name}` });
  const bar = page.getByRole('region', { name: 'Compare' });
  await compare('Juniper Bank').check();
  await expect(bar).toContainText('Choose another one');
  await compare('Harbor Bank').check();
  await compare('Bayline Savings').check();
  // With three chosen, the bar sums up what it doesn't list. Taking one away again leaves two for
  // the comparison.
  await expect(bar).toContainText('+1 more');
  await compare('Bayline Savings').uncheck();
  // The choice isn't in the address that was opened, so the reload tests that it is kept somewhere
  // else.
  await page.reload();
  await expect(compare('Harbor Bank')).toBeChecked();
  await bar.getByRole('button', { name: 'Compare' }).click();
  await expect(dialog(page).getByRole('row', { name: /^APY/ })).toHaveText(/4\.50%\s*3\.75%/);
  await dialog(page).getByRole('button', { name: 'Close' }).click();
  await bar.getByRole('button', { name: 'Reset' }).click();
  await expect(compare('Juniper Bank')).not.toBeChecked();
  await expect(bar).toBeHidden();
});

test('a list that cannot be loaded can be requested again', async ({ page, sample }) => {
  await sample.faults([{ name: 'products/list', status: 500, times: 9 }]);
  await page.goto('/savings-accounts');
  await expect(page.getByRole('alert')).toContainText('there was a problem retrieving data');
  // Clears the failures that are left of the nine, as the next request could otherwise meet one of
  // them.
  await sample.faults([]);
  await button(page, 'Retry').click();
  await expect(page.getByText('32 savings accounts')).toBeVisible();
});

// Registers one test for each address, with a pattern whose first group catches the figure to
// compare.
for (const [address, shown] of [
  ['/cd-rates?srt=as', /Earns in [^$]* on \$10,000\s*(-?\$[\d,.]+)/],
  ['/savings-accounts?srt=mfee', /Monthly Fee\s*(None|\$[\d,.]+)/],
  ['/checking-accounts?srt=mfee', /Monthly Fee\s*(None|\$[\d,.]+)/],
] as const)
  test(`${address} is sorted by the figures in its boxes`, async ({ page }) => {
    await page.goto(address);
    const figures: number[] = [];
    // Without a match the number of pages becomes 0 and the loop doesn't run. The check for more
    // than 20 figures then fails, so an empty list can't pass as sorted.
    const [, pages = ''] = /of (\d+)/.exec((await page.getByText(/^Page 1 of/).textContent()) ?? '') ?? [];
    for (let number = 1; number <= Number(pages); number += 1) {
      // Reading the texts of the boxes doesn't wait for anything, so the page number must be up to
      // date first.
      await expect(page.getByText(`Page ${number} of ${pages}`)).toBeVisible();
      for (const text of await page.getByRole('main').getByRole('article').allInnerTexts())
        figures.push(Number((shown.exec(text)?.[1] ?? 'missing').replace('None', '0').replace(/[$,]/g, '')));
      if (number < Number(pages)) await button(page, 'Next').click();
    }
    expect(figures.length).toBeGreaterThan(20);
    // Earnings go from high to low and fees from low to high. None counts as 0, and -$1,059 is
    // read as -1059.
    const direction = address.startsWith('/cd') ? -1 : 1;
    // toSorted returns a copy, so the figures are compared in the order in which they were shown.
    // Equal figures keep their places.
    expect(figures).toEqual(figures.toSorted((a, b) => direction * (a - b)));
  });

test('the list shows only the credit unions that the member can join', async ({ page }) => {
  await page.goto('/savings-accounts');
  await button(page, 'Filter savings accounts').click();
  await dialog(page).getByRole('checkbox', { name: 'Banks', exact: true }).uncheck();
  await dialog(page).getByText('Credit unions you can join').click();
  // This question opens while the filters are still in use, so it is found by its name. It is
  // saved first, and then the filters are applied.
  const who = page.getByRole('dialog', { name: 'Credit unions you can join' });
  await who.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Illinois' }).click();
  await who.getByRole('button', { name: 'Save' }).click();
  await show(page);
  // A list of patterns also fixes the number of boxes: exactly two, both from this credit union.
  await expect(page.getByRole('article')).toHaveText([/Prairie Light/, /Prairie Light/]);
});
