/*
 * Drives the calculator pages in a browser and checks what a visitor reads there: the headline
 * result, the input fields and the alerts. Two locator helpers find the headline and the input
 * region, and they are looked up anew at each use, so they stay valid after a navigation. The
 * tests steer the service through `sample`, which sets its clock, makes it fail or vanish, and
 * lists the calls it received. Such a change has to come before the step that loads or
 * recalculates, because the page reacts to it only then.
 */
import { expect, type Page } from '@playwright/test';
import { calculatorPage } from '../service/seed/calculators.ts';
import { signIn, test } from './sample.ts';

/**
 * A status without a heading inside is left out, so a plain status message is not taken for the
 * result.
 */
const headline = (page: Page) => page.getByRole('status').filter({ has: page.getByRole('heading') });
const numbers = (page: Page) => page.getByRole('region', { name: 'Your numbers' });

test('every calculator shows its first result at once', async ({ page }) => {
  await page.goto('/calculators');
  const links = page.getByRole('navigation', { name: /Calculators$/ }).getByRole('link');
  await expect(links.first()).toBeVisible();
  // `evaluateAll` does not wait for elements, hence the visibility check before it. The addresses
  // are copied as strings because the loop leaves this page, and the link locator would then
  // search the next one.
  const addresses = await links.evaluateAll((all) => all.map((link) => link.getAttribute('href') ?? ''));
  expect(addresses.length).toBeGreaterThanOrEqual(10);
  for (const address of addresses) {
    await page.goto(address);
    await expect(headline(page), address).toHaveText(/\d/);
    // A negative check passes at once on a page that is still empty. It means something only
    // because the headline has already shown a digit.
    await expect(page.getByRole('main'), address).not.toHaveText(/NaN|undefined|null/);
  }
});

test('a mortgage follows the inputs, which are still there the next time', async ({ page, sample }) => {
  await page.goto('/');
  await signIn(page);
  await page.goto('/mortgage-calculator');
  await expect(headline(page)).toContainText('$2,320.36');
  await expect(numbers(page).getByText('Term in years')).toBeHidden();
  await numbers(page).getByRole('button', { name: 'More Options' }).click();
  // This click switches the taxes and insurance off: $2,320.36 − $1,820.36 takes exactly $500 from
  // the month, and the tax field disappears with them.
  await numbers(page).getByText('Add taxes and insurance').click();
  await expect(headline(page)).toContainText('$1,820.36');
  await expect(numbers(page).getByLabel('Property tax a year')).toBeHidden();
  await numbers(page).getByLabel('Home price').fill('272000');
  await numbers(page).getByRole('radio', { name: '15' }).click();
  await expect(headline(page)).toContainText('$1,742.21');

  // 300,000 down on a home of 272,000 leaves nothing to borrow, so an alert appears. The empty
  // field below is a different case and gets its message beside the inputs.
  await numbers(page).getByLabel('Down payment').fill('300000');
  await expect(page.getByRole('alert')).toHaveText('With this down payment you need no mortgage.');
  await numbers(page).getByLabel('Down payment').fill('');
  await expect(numbers(page).getByText('Enter a number')).toBeVisible();

  // On another device, only the service knows the inputs.
  await page.evaluate(() => localStorage.removeItem('cy_cal_inputs_mortgage-calculator.object'));
  // The headline must return to the last valid result, so neither the 300,000 nor the emptied down
  // payment may come back after loading.
  await page.reload();
  await expect(headline(page)).toContainText('$1,742.21');
  expect((await sample.calls()).some(({ name }) => name === 'calculators/GetCalculatorValues')).toBe(true);
});

test('a visitor looks at another calculator and comes back to the same numbers', async ({ page }) => {
  await page.goto('/mortgage-calculator');
  await numbers(page).getByLabel('Home price').fill('272000');
  await expect(headline(page)).not.toContainText('$2,320.36');
  await page.getByRole('link', { name: 'Refinance' }).click();
  await expect(headline(page)).toContainText('You save each month');
  await expect(numbers(page).getByRole('button', { name: 'More Options' })).toBeVisible();
  // At this width the options no longer need a button. In the narrower default window it is
  // visible, which the tests that click it rely on.
  await page.setViewportSize({ width: 1280, height: 900 });
  await expect(numbers(page).getByRole('button', { name: 'More Options' })).toBeHidden();
  await page.goBack();
  await expect(numbers(page).getByLabel('Home price')).toHaveValue('$272,000');
});

test('a mortgage is still there after months and a year, and begins next month', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-24T12:00:00' });
  await page.goto('/');
  await signIn(page);
  await page.goto('/mortgage-calculator');
  // Payments begin in the month after the clock's date: from January 2027, 360 monthly payments
  // end in December 2056.
  await expect(headline(page)).toContainText('until December 2056');
  await numbers(page).getByLabel('Home price').fill('272000');
  await expect(headline(page)).not.toContainText('$2,320.36');
  for (const [now, until] of [
    ['2027-02-24T12:00:00', 'until February 2057'],
    ['2027-12-24T12:00:00', 'until December 2057'],
  ] as const) {
    // The clock is moved before loading, so the stored price meets a new date. In February 2027
    // the first payment falls in March, and the last in February 2057.
    await sample.clock({ now });
    await page.goto('/mortgage-calculator');
    await expect(headline(page)).toContainText(until);
    await expect(numbers(page).getByLabel('Home price')).toHaveValue('$272,000');
  }
});

test('the links lead to results, to cards that cost less, and to questions', async ({ page, sample }) => {
  await page.goto('/credit-card-payoff-calculator');
  const sections = page.getByRole('navigation', { name: 'Sections' });
  const go = (name: string) => sections.getByRole('button', { name }).click();
  await expect(headline(page)).toHaveText(/\d/);
  await go('RESULTS');
  await expect(page.getByRole('region', { name: 'Results' })).toBeFocused();
  await expect(page.getByText('You pay in total')).toBeInViewport();
  await go('RATES');
  const card = page.getByRole('article', { name: 'Tidewater Transfer Card' });
  await expect(card.getByRole('link', { name: 'Apply Now' })).toBeInViewport();
  // The call is reported after the card comes into view, with nothing on the page to wait for, so
  // the list is polled.
  await expect
    .poll(async () => (await sample.calls()).some(({ data }) => data['adview_section'] === 'calculator'))
    .toBe(true);
  // The debt is so small that it is paid off long before the months without interest end. So the fee decides.
  await numbers(page).getByLabel('You owe').fill('900');
  await expect(page.getByRole('article', { name: /Card$/ }).first()).not.toHaveAccessibleName(
    'Tidewater Transfer Card',
  );
  await page.getByRole('button', { name: 'Ad Disclosure' }).click();
  await expect(page.getByText('originate from paying advertisers')).toBeInViewport();
  await go('Q&A');
  await expect(page.getByText('Which card comes first?')).toBeInViewport();
});

test('an unknown calculator says so', async ({ page }) => {
  await page.goto('/luck-calculator');
  await expect(page.getByRole('alert')).toBeVisible();
});

test('incomplete blocks of results leave the others as they are', async ({ page, sample }) => {
  const record = calculatorPage('savings');
  const not_a_table = {
    tableContentVariableName: 'years',
    mapDataArrayVariableName: 'years',
    textVariableName: 'years',
  };
  // Makes 48 blocks: for each kind from O0 to O23, one with nothing but its kind and one with null
  // rows, empty rows and a word as its number of decimals.
  const broken = Array.from({ length: 24 }, (_, i) => `O${i}`).flatMap((kind) => [
    { kind },
    { kind, rows: [null, {}, [null, {}]], noOfDecimals: 'two', ...not_a_table },
  ]);
  // The broken blocks stand first, so a failure that stopped the drawing would also lose the real
  // results behind them.
  const answer = { ...record, OUTPUTS: [...broken, ...record.OUTPUTS] };
  await sample.faults([{ name: 'GET /d2/:name-calculator/data.json', answer }]);
  await page.goto('/savings-calculator');
  await expect(page.getByText('You put in')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Q&A' })).toBeVisible();
});

test('a state is found by a part of its name, and its taxes count', async ({ page }) => {
  await page.goto('/home-affordability-calculator');
  await numbers(page).getByRole('button', { name: 'More Options' }).click();
  const before = await headline(page).textContent();
  const state = numbers(page).getByLabel('State');
  await state.fill('Jersy');
  // Leaving the field is what settles the typed text. "Jersy" matches no state, so the alert
  // appears and the headline keeps its earlier value.
  await state.blur();
  await expect(numbers(page).getByRole('alert')).toHaveText('No matches found');
  await expect(headline(page)).toHaveText(before ?? '');
  await state.fill('jersey');
  await page.getByText('New Jersey').click();
  await expect(numbers(page).getByRole('alert')).toBeHidden();
  await expect(state).toHaveValue('New Jersey');
  await expect(headline(page)).not.toHaveText(before ?? '');
});

test('a calculator keeps its results without a connection, and goes on by itself', async ({ page, sample }) => {
  await page.goto('/mortgage-calculator');
  await expect(headline(page)).toContainText('$2,320.36');
  await sample.gone({ gone: true });
  await numbers(page).getByLabel('Home price').fill('272000');
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(headline(page)).toContainText('$2,320.36');
  await sample.gone({ gone: false });
  // Only the service was away, so the browser itself reports no change of connection. The event is
  // sent by hand, after the service is back, and the page then calculates the waiting price
  // without another input.
  await page.evaluate("dispatchEvent(new Event('online'))");
  await expect(headline(page)).not.toContainText('$2,320.36');
  await expect(page.getByRole('alert')).toBeHidden();
});
