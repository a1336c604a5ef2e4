/*
 * Browser tests for the insurance quote pages, for visitors and for signed-in members. Each test
 * works on what a person sees, counting or reading the articles that hold the quotes. The `sample`
 * fixture supplies the other side: it lists the calls that the service received, and its faults
 * delay, fail or replace an answer. A fault has to be set before the click or the navigation that
 * it should affect. The filter tests share a helper that leaves no dialog open, so that its calls
 * can follow one another.
 */
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

/**
 * A locator is looked up again at each use, so this expression gives the present quotes even after
 * a filter has replaced them.
 */
const quotes = (page: Page) => page.getByRole('article');

/**
 * Without a question, picking the choice has to close the dialog by itself. With one, the search
 * is limited to that question's group, since a word such as "Yes" may occur in several, and Escape
 * closes the dialog. The last wait keeps a following call from finding the old dialog.
 */
async function choose(page: Page, chip: string, choice: string, question?: string): Promise<void> {
  await page.getByRole('group', { name: 'Filters' }).getByRole('button', { name: chip, exact: true }).click();
  const list = page.getByRole('dialog');
  await (question ? list.getByRole('group', { name: question }) : list).getByText(choice, { exact: true }).click();
  if (question) await page.keyboard.press('Escape');
  await expect(list).toBeHidden();
}

test('a visitor finds the cheapest company, and what it would charge them', async ({ page, sample }) => {
  await page.goto('/cheap-car-insurance');
  await expect(quotes(page).first()).toContainText('#1 for Women');
  await expect(page.getByRole('link', { name: /After a DUI.*Copperline Auto/ })).toHaveAttribute(
    'href',
    /\/r\/\?id=\d+i$/,
  );

  await page.getByRole('button', { name: 'Compare Quotes' }).click();
  await expect(page.getByLabel('ZIP Code')).toHaveAccessibleDescription('Enter the five digits of your ZIP code.');
  await page.getByLabel('ZIP Code').fill('12208');
  await page.getByText('No', { exact: true }).click();
  await page.getByRole('button', { name: 'Compare Quotes' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Car Insurance Quotes');
  await expect(page.getByRole('button', { name: 'Not insured now', exact: true })).toBeVisible();

  // The wait starts before the click, because a popup that opens earlier than the wait would be
  // missed.
  const opened = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Get a Quote: Foxglove Direct' }).click();
  await expect((await opened).getByRole('heading', { name: 'Foxglove Direct' })).toBeVisible();
  const seen = (await sample.calls()).filter(({ data }) => data['adview_offer_type'] === 'Car_Insurance_Widget');
  // If no call has that offer type, `seen[0]` is undefined and this fails as well.
  expect(seen[0]?.data['session_id']).toBeTruthy();
});

test('each filter loads new quotes, and the address keeps the filters', async ({ page, sample }) => {
  await page.goto('/ci/results?type=car&zip=12208&retun_json=no');
  await expect(quotes(page)).toHaveCount(6);
  // The filters add up: six quotes become three with SR-22, and one with a suspended license too.
  // Removing "More" clears both answers at once, which brings back all six.
  await choose(page, 'More', 'Yes', 'Do you need SR-22?');
  await expect(quotes(page)).toHaveCount(3);
  await page.reload();
  await expect(quotes(page)).toHaveCount(3);
  await choose(page, 'More', 'Suspended', 'Status of Driver’s License');
  await expect(quotes(page)).toHaveCount(1);
  await page.getByRole('button', { name: 'Remove the filter More' }).click();
  await expect(quotes(page)).toHaveCount(6);
  // The pattern ends with `$`, so the `retun_json` of the first address must be gone, and the
  // cleared answers are written out as values.
  await expect(page).toHaveURL(/\/ci\/results\?type=car&zip=12208&sr_22=0&license=active&dui=0$/);

  // The answer to an earlier request arrives too late. The app may also have cancelled that request.
  await sample.faults([{ name: 'GET /ci/results', delay: 1_500 }]);
  // This has to be set up before the choice is made. It catches the first request with an age,
  // which is the one for "Under 25".
  const earlier = page.waitForRequest(/ci\/results.*age=/);
  await choose(page, 'Age', 'Under 25');
  // The chip now bears the chosen answer, so the second call finds it under that name.
  await choose(page, 'Under 25', '65 and older');
  await expect(quotes(page).first()).toContainText('Evergreen Mutual');
  // The response is null if the request was cancelled, and then there is nothing to wait for.
  // Otherwise the late answer has fully arrived before the quotes are checked once more.
  await (await (await earlier).response())?.finished();
  await expect(quotes(page).first()).toContainText('Evergreen Mutual');

  await sample.faults([{ name: 'GET /ci/results', status: 500 }]);
  // A failed request must leave the six earlier quotes in place, next to the alert.
  await choose(page, 'Credit', 'Bad');
  await expect(page.getByRole('alert')).toContainText('These are the ones from before');
  await expect(quotes(page)).toHaveCount(6);
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByRole('alert')).toBeHidden();
});

test('a visitor who finds nothing can start again', async ({ page, sample }) => {
  await sample.faults([{ name: 'GET /ci/results', answer: { ads: [] } }]);
  await page.goto('/ci/results?score=bad&age=16');
  await expect(page.getByRole('heading', { name: 'No Matching Search Results' })).toBeVisible();
  await page.getByRole('button', { name: 'Reset Filters' }).click();
  await expect(quotes(page)).toHaveCount(6);
});

test('members get quotes for their own details, and say only once that they rent', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/marketplace/car-insurance-for-me');
  await expect(page.getByRole('button', { name: '12208', exact: true })).toBeVisible();
  await expect(quotes(page)).toHaveCount(6);

  await page.getByRole('button', { name: '12208', exact: true }).click();
  // Four digits are one too few. The form stays open with its message, so the same field can be
  // filled again.
  await page.getByRole('textbox', { name: 'ZIP Code' }).fill('1000');
  await page.getByRole('button', { name: 'Show Quotes' }).click();
  await expect(page.getByRole('textbox', { name: 'ZIP Code' })).toHaveAccessibleDescription(
    'Enter the five digits of a ZIP code.',
  );
  await page.getByRole('textbox', { name: 'ZIP Code' }).fill('10001');
  await page.getByRole('button', { name: 'Show Quotes' }).click();
  await expect(quotes(page).first()).toContainText('$122');
  await page.reload();
  await expect(page.getByRole('button', { name: '10001', exact: true })).toBeVisible();

  await page.getByRole('link', { name: 'Home insurance' }).click();
  await expect(page.getByRole('radio', { name: 'Homeowner' })).toBeChecked();
  await page.getByRole('radio', { name: 'Renter' }).click();
  await expect(quotes(page).first()).toContainText('Foxglove Direct');
  const feedback = (await sample.calls()).filter(({ name }) => name === 'user-action-feedback');
  // An array has to match in length too, so a second feedback call would fail this.
  expect(feedback).toMatchObject([{ data: { Request: { reason: 'I rent my home' }, utm_action: 'i-rent-my-home' } }]);
  await page.reload();
  await expect(page.getByRole('radio', { name: 'Renter' })).toBeChecked();
});

test('the dashboard shows the same price as the page of quotes', async ({ signedIn: page }) => {
  const offers = page.getByRole('region', { name: 'Credit opportunities' });
  await offers.getByRole('button', { name: 'Slide 7 of' }).click();
  const offer = offers.getByRole('article');
  // The text below is read at once, without retrying, so the slide has to be in view first.
  await expect(offer.first()).toBeInViewport();
  const [name, price] = [
    await offer.first().getByRole('heading').innerText(),
    await offer.first().locator('.price').innerText(),
  ];
  await offers.getByRole('button', { name: 'View Top More Providers' }).click();
  await expect(page).toHaveURL(/car-insurance-for-me/);
  await expect(quotes(page).first().getByRole('heading')).toHaveText(name);
  // The price was read as inner text. Comparing the default text content could differ by hidden
  // text or white space.
  await expect(quotes(page).first().locator('.price')).toHaveText(price, { useInnerText: true });
});
