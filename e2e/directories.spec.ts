/*
 * Drives the bank, attorney and insurance directories and some public pages in a browser, and
 * checks what a visitor sees. The helpers are functions of the page, so a test passes its own page
 * and the elements are looked up again at the moment of use. Tests that need a failing service
 * take `sample`, plan the faults before the navigation or click that will meet them, and can read
 * the recorded calls afterwards. The steps within a test build on each other, because the chosen
 * place, the filters and the browser history carry over from one step to the next.
 */
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

const results = (page: Page) => page.getByRole('article');
/**
 * Collects the headings inside the results. The counts and orders checked below hold only while a
 * result has exactly one heading.
 */
const names = (page: Page) => results(page).getByRole('heading');
const sheet = (page: Page) => page.getByRole('dialog', { name: /^Filter/ });
/**
 * Waits until the dialog is visible, so a caller can use its fields at once. `close` waits in the
 * same way until it is gone.
 */
const open = async (page: Page) => {
  await page.getByRole('button', { name: /^Filter/ }).click();
  await expect(sheet(page)).toBeVisible();
};
const close = async (page: Page) => {
  await sheet(page).getByRole('button', { name: 'Hide Filters' }).click();
  await expect(sheet(page)).toBeHidden();
};

test('banks are found by place, and the place applies to other directories until it is removed', async ({ page }) => {
  await page.goto('/banks');
  await expect(results(page)).toHaveCount(10);
  await page.getByRole('button', { name: 'Q&A' }).click();
  await expect(page.getByText('Nobody has asked anything')).toBeHidden();
  await expect(page.getByText('What is the difference between a bank and a credit union?')).toBeVisible();
  const place = page.getByRole('combobox', { name: 'City and state' });
  // A full city name and Enter set the place without a suggestion being chosen. Below, `sch` and a
  // click on an option are the other way.
  await place.fill('Albany');
  await place.press('Enter');
  await expect(page.getByText('with a location close to or in Albany, NY')).toBeVisible();
  await place.fill('sch');
  await page.getByRole('option', { name: 'Schenectady, NY' }).click();
  // The place becomes the last part of the path: `Schenectady, NY` gives `schenectady-ny`. The `$`
  // makes the check fail if anything follows it.
  await expect(page).toHaveURL(/\/banks\/schenectady-ny$/);
  await expect(page.getByText('with a location close to or in Schenectady, NY')).toBeVisible();
  await expect(results(page).filter({ hasText: 'Harbor Bank' })).toContainText(
    /Nearby: Schenectady, NY.*miles|in town/,
  );
  await expect(results(page).filter({ hasText: 'Copperfield Trust' })).toBeHidden();

  // This loads a new document and names no place. The address can only gain `schenectady-ny` if
  // the place was kept outside the page's memory and is shared between directories.
  await page.goto('/attorneys');
  await expect(page).toHaveURL(/\/attorneys\/schenectady-ny$/);
  await page.getByRole('button', { name: 'Remove Schenectady, NY' }).click();
  await expect(page).toHaveURL(/\/attorneys$/);
  await expect(names(page)).toContainText(['Sunniva Lake']);
  await page.goto('/banks');
  await expect(page).toHaveURL(/\/banks$/);
});

test('a link at the end of a list leads to the top of another one, and "Back" to the link', async ({ page }) => {
  await page.goto('/banks');
  const link = page.getByRole('link', { name: 'Boston, MA' });
  await link.click();
  await expect(page).toHaveURL('/banks/boston-ma');
  await expect(page.getByRole('heading', { level: 1 })).toBeInViewport();
  // If the focus stayed on the link, someone using the keyboard would continue from the end of the
  // new list, not from its top.
  await expect(link).not.toBeFocused();
  await page.goBack();
  await expect(page).toHaveURL('/banks');
  // The link is at the end of the list, so it is in view only if going back also restores the
  // scroll position.
  await expect(link).toBeInViewport();
});

test('filters narrow the list, survive a reload, and can be removed one by one', async ({ page }) => {
  await page.goto('/banks');
  await open(page);
  await expect(sheet(page).getByRole('checkbox', { name: 'Private Banks' })).toBeHidden();
  await sheet(page).getByRole('button', { name: 'Show all' }).click();
  await sheet(page).getByRole('checkbox', { name: 'Private Banks' }).check();
  await sheet(page).getByRole('checkbox', { name: 'Savings Banks' }).check();
  await close(page);
  await page.getByRole('button', { name: 'Sort By' }).click();
  await page.getByRole('dialog', { name: 'Sort By' }).getByText('User Rating').click();
  await expect(page.getByRole('button', { name: 'Sort By' })).toHaveText('User Rating');
  const rated = ['Summit Bank', 'Fenwick Bank', 'Bayline Savings', 'Old Mill Savings Bank'];
  // This waits for the filtered list. `allTextContents` below reads once without waiting, and
  // could otherwise pick up the ten unfiltered names.
  await expect(names(page)).toHaveCount(4);
  const order = await names(page).allTextContents();
  // Both sides are sorted, so this checks only which banks are shown. Of the order by rating, only
  // one thing is checked: Old Mill is not last.
  expect(order.map((name) => name.trim()).sort()).toEqual([...rated].sort());
  expect(order.at(-1)).not.toContain('Old Mill');

  await page.reload();
  // An array fixes number and order, so the sorting has to survive the reload as well as the
  // filters.
  await expect(names(page)).toHaveText(order.map((name) => name.trim()));
  await page.getByRole('button', { name: 'Remove Private Banks' }).click();
  // The two kinds add up: four banks match either of them, and three remain for Savings Banks
  // alone.
  await expect(names(page)).toHaveCount(3);

  // The name contains characters that have a meaning in addresses.
  await open(page);
  await sheet(page).getByRole('searchbox', { name: 'Name' }).fill('slate & #');
  await close(page);
  await expect(page.getByRole('heading', { name: 'No Matching Search Results' })).toBeVisible();
  // Written into an address unescaped, `&` would end the value and `#` would begin the fragment.
  // The name has to come back whole, next to the kind that is still active.
  await expect(page.getByText('Name: slate & #, Savings Banks')).toBeVisible();
  await page.getByRole('button', { name: 'Reset Filters' }).click();
  await expect(results(page)).toHaveCount(10);
});

test('a list can show only the credit unions that somebody can join', async ({ page }) => {
  await page.goto('/banks');
  await open(page);
  await sheet(page).getByRole('button', { name: 'Only show my eligible credit unions' }).click();
  const facts = page.getByRole('dialog', { name: 'Credit unions you can join' });
  await facts.getByRole('button', { name: 'Save' }).click();
  await expect(facts.getByText('Please choose a state.')).toBeVisible();
  await facts.getByRole('combobox').click();
  await page.getByRole('option', { name: 'New York' }).click();
  await facts.getByRole('checkbox', { name: 'I work in education' }).check();
  await facts.getByRole('button', { name: 'Save' }).click();
  // Nobody has ticked this box by hand: saving the answers switches the filter on.
  await expect(sheet(page).getByRole('checkbox', { name: 'Credit Unions I Can Join' })).toBeChecked();
  await close(page);
  await expect(names(page)).toHaveText([/Lakeside Credit Union/, /Clearwater Credit Union/]);

  await open(page);
  await sheet(page).getByRole('button', { name: 'Edit eligibility' }).click();
  // The dialog opens before it knows the earlier answers.
  await expect(facts.getByRole('checkbox', { name: 'I work in education' })).toBeChecked();
  await facts.getByRole('checkbox', { name: 'I work in education' }).uncheck();
  await facts.getByRole('button', { name: 'Save' }).click();
  await close(page);
  // Clearwater depended on the work in education. With only the state left as an answer, Lakeside
  // remains.
  await expect(names(page)).toHaveText([/Lakeside Credit Union/]);

  await open(page);
  await sheet(page).getByRole('button', { name: 'Show all credit unions' }).click();
  await close(page);
  // Four results, not the ten of an unfiltered list: the eligibility is dropped, but the list is
  // still narrowed.
  await expect(names(page)).toHaveCount(4);
});

test('a list that fails can be requested again, and has pages', async ({ page, sample }) => {
  // Two answers fail, yet one click on Retry is enough. Both failures must therefore be used up
  // before the alert appears, which means that the page asks twice before it gives up.
  await sample.faults([{ name: 'search-institutions', status: 500, times: 2 }]);
  await page.goto('/banks');
  await expect(page.getByRole('alert')).toContainText('Oops there was a problem retrieving data');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('Page 1 of 2')).toBeVisible();
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Page 2 of 2')).toBeVisible();
  // A full page has ten results, so thirteen banks make one page of ten and a last page of three.
  await expect(names(page)).toHaveCount(3);
  await expect(page.getByRole('button', { name: 'Next' })).toBeDisabled();
});

test('insurance: the title names what is shown, and the best near a place come first', async ({ page }) => {
  await page.goto('/insurance-companies/car-insurance');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Insurance Companies');
  await expect(names(page)).toHaveText([/Evergreen/, /Wrenfield/, /Foxglove/, /Mossridge/, /Pennant/, /Copperline/]);
  // The `\1` demands the same number twice: `id=12i&ci=12ci` passes, `id=12i&ci=13ci` does not.
  await expect(page.getByRole('link', { name: 'Get a Quote: Evergreen Mutual' })).toHaveAttribute(
    'href',
    /\/r\/\?id=(\d+)i&ci=\1ci&clickId=/,
  );
  await open(page);
  await sheet(page).getByRole('checkbox', { name: 'Insurance Companies' }).uncheck();
  await sheet(page).getByRole('checkbox', { name: 'Insurance Agents' }).check();
  await close(page);
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Insurance Agents');
  await page.getByRole('combobox', { name: 'City and state' }).fill('Albany, NY');
  await page.getByRole('button', { name: 'Search this place' }).click();
  await expect(page).toHaveURL(/\/insurance-companies\/car-insurance\/albany-ny#sp=ib$/);
  await expect(names(page)).toHaveText([/Rosalind Baker/, /Emeka Strand/]);
  // No step of this test has chosen an order. Once a place is set, the list is sorted by rating by
  // itself.
  await expect(page.getByRole('button', { name: 'Sort By' })).toHaveText('User Rating');
  await page.getByRole('link', { name: 'Rosalind Baker', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Rosalind Baker');
  await page.goBack();
  await expect(names(page)).toHaveText([/Rosalind Baker/, /Emeka Strand/]);

  // The app opens this link itself, without starting again.
  await page.evaluate(() => Object.assign(window, { still_here: true }));
  await results(page)
    .first()
    .getByRole('link', { name: /Reviews$/ })
    .click();
  await expect(page.getByRole('heading', { name: 'Reviews', exact: true })).toBeInViewport();
  // The mark on `window` lives only as long as the document, so a full page load would have
  // removed it.
  expect(await page.evaluate(() => 'still_here' in window)).toBe(true);
});

test('about: texts open and close, experts come from the service, a store opens outside', async ({ page, sample }) => {
  await page.goto('/about');
  const leaders = page.getByRole('region', { name: 'Leadership' });
  await expect(leaders.getByRole('heading', { level: 3 })).toHaveCount(2);
  await leaders.getByRole('button', { name: 'show more' }).click();
  await expect(leaders.getByRole('heading', { level: 3 })).toHaveCount(4);
  await leaders.getByRole('button', { name: 'show less' }).click();
  await expect(leaders.getByRole('heading', { level: 3 })).toHaveCount(2);
  await expect(page.getByRole('region', { name: 'Our experts' })).toContainText('Credit & Debt Editor');

  // The file's answer counts, even if it is a failure.
  await sample.faults([{ name: 'GET /d2/about/data.json', answer: { error: true } }]);
  await page.reload();
  await expect(page.getByRole('alert')).toContainText('Oops, there was a problem retrieving data');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('region', { name: 'Our experts' })).toBeVisible();
});

test('a public page is shown although its file is missing', async ({ page, sample }) => {
  for (const [address, name, heading] of [
    ['/about?from=mail', 'GET /d2/about/data.json', 'Our experts'],
    ['/b/bayline-savings-4102', 'GET /d2/b/:id/data.json', 'Bayline Savings'],
    ['/mortgage-calculator', 'GET /d2/:name-calculator/data.json', 'Mortgage Calculator'],
  ] as const) {
    await sample.faults([{ name, status: 404 }]);
    await page.goto(address);
    await expect(page.getByRole('heading', { name: heading }).first()).toBeVisible();
  }
  const requests = (await sample.calls()).filter(({ name }) => name === 'GET /mobile-data');
  // The path is sent as `urijs` and a query parameter becomes a field of its own, so
  // `/about?from=mail` gives `from: 'mail'`. The comparison also fixes the order and allows one
  // request for each page.
  expect(requests.map(({ data }) => data)).toEqual([
    { urijs: '/about', from: 'mail' },
    { urijs: '/b/bayline-savings-4102' },
    { urijs: '/mortgage-calculator' },
  ]);
});
