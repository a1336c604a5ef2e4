/*
 * Checks the stock page, the portfolio, an account page, the list of investment activities and the
 * investing dashboard, largely by following numbers from one to the next. The small helpers look
 * elements up anew at each use, so they stay valid while dialogs open and close. Failures are
 * staged with sample.faults, and an empty list ends them again. The figures depend on the sample's
 * holdings, so a change to those has to be carried through the sums here.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * Takes the last dialog in the document, so that a form opened from another dialog is meant and
 * not the one beneath it.
 */
const dialog = (page: Page) => page.getByRole('dialog').last();
const card = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const choose = async (page: Page, name: string, choice: string) => {
  await dialog(page).getByRole('combobox', { name }).click();
  await page.getByRole('option', { name: choice, exact: true }).click();
};
const save = (page: Page) => dialog(page).getByRole('button', { name: 'Save' }).click();

test('visitors see a stock, its chart and all its news, and can sign in from there', async ({ page }) => {
  await page.goto('/invest/s/lhse');
  await expect(card(page, 'Lanternhouse Streaming')).toContainText('$187.45');
  await expect(page.getByRole('img', { name: /^Price: from/ })).toBeVisible();
  await page.getByRole('button', { name: '1Y' }).click();
  await expect(page.getByRole('button', { name: '1Y' })).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByRole('button', { name: '10Y' })).toHaveCount(0);

  const news = card(page, 'News').getByRole('link');
  await expect(news).toHaveCount(5);
  // News loads in steps as the end of the list comes into view. The count is given only 500 ms, so
  // that toPass soon scrolls again, to what is the last link by then.
  await expect(async () => {
    await news.last().scrollIntoViewIfNeeded();
    await expect(news).toHaveCount(12, { timeout: 500 });
  }).toPass();
  await expect(card(page, 'News').getByRole('button', { name: 'Share' })).toHaveCount(12);

  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByLabel('Email')).toBeVisible();
});

test('an unknown stock says so, and a known one is shown even without its news', async ({ signedIn: page, sample }) => {
  await page.goto('/invest/s/zzzz');
  await expect(page.getByText("We don't know a stock or fund with this symbol.")).toBeVisible();
  // The number of failures has to exceed the page's own attempts; otherwise one of them succeeds
  // and the alert doesn't appear.
  await sample.faults([{ name: 'POST newsfeed/RetrieveLatestOneTickerNews', status: 500, times: 20 }]);
  await page.goto('/invest/s/hrbl');
  // By then, the page has tried several times.
  await expect(card(page, 'News').getByRole('alert')).toContainText("The news couldn't be loaded.", {
    timeout: 30_000,
  });
  await sample.faults([]);
  await card(page, 'News').getByRole('button', { name: 'Retry' }).click();
  await expect(card(page, 'News').getByRole('link').first()).toBeVisible();
  await expect(page.getByText('$54.10 per share')).toBeVisible();
});

test('a holding that is added manually counts everywhere, and follows purchases and sales', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/portfolio');
  await expect(card(page, 'Total value')).toContainText('$23,150');
  await page.getByRole('button', { name: 'Add a holding' }).click();
  await dialog(page).getByRole('button', { name: 'Add Manually' }).click();
  await save(page);
  await expect(dialog(page)).toContainText('Please enter number of shares.');
  const symbol = dialog(page).getByLabel('Symbol');
  await symbol.fill('glbd');
  await dialog(page).getByLabel('Number of shares').fill('10');
  await save(page);
  await expect(symbol).toHaveAccessibleDescription(/^GLBD is in this account already/);
  await symbol.fill('');
  // Typing key by key, unlike fill, sends the key events that a list of suggestions may depend on.
  await symbol.pressSequentially('pelver');
  await page.getByRole('option', { name: '(PLVR) Pelverton Software' }).click();
  await expect(symbol).toHaveValue('PLVR');
  await dialog(page).getByRole('button', { name: 'Enter cost per share' }).click();
  await dialog(page).getByLabel('Cost per share').fill('200');
  await expect(dialog(page)).toContainText('$2,000.00 total cost');
  await dialog(page).getByLabel('Date of purchase').fill('2026-01-15');
  // The page can't know the outcome and must say so instead of claiming success or failure. The
  // second Save then has to end with a single holding: $23,150 plus 10 shares at $241.60 is
  // $25,566, while a doubled holding would give $27,982.
  await sample.faults([{ name: 'POST investments/holdings', drop: 'after', times: 99 }]);
  await save(page);
  await expect(dialog(page)).toContainText("We couldn't tell whether the holding was added.");
  await sample.faults([]);
  await save(page);
  await expect(page.getByText('Holding Added')).toBeVisible();
  await expect(card(page, 'Total value')).toContainText('$25,566');
  await expect(page.locator('holding-entry').filter({ hasText: 'Pelverton' })).toContainText('Up $416');

  await page.goto('/accounts/b10427-retirement');
  await expect(card(page, 'Current balance')).toContainText('$10,636');
  // The holding opens by itself, and hides the page behind it from the test.
  await page.goto('/accounts/b10427-retirement?hld=plvr');
  await dialog(page).getByRole('button', { name: 'Add an activity' }).click();
  await choose(page, 'Activity Type', 'Sell');
  await dialog(page).getByRole('textbox', { name: 'Shares' }).fill('11');
  const price = dialog(page).getByLabel('Price per Share');
  await price.fill('240.5');
  await price.press('Tab');
  await expect(price).toHaveValue('$240.50');
  await price.fill('240');
  // Eleven shares are one more than the account holds, so this sale must be refused.
  await save(page);
  await expect(dialog(page).getByRole('alert')).toContainText('There are fewer shares of PLVR in this account.');
  await dialog(page).getByRole('textbox', { name: 'Shares' }).fill('4');
  await save(page);
  await expect(page.getByText('Activity Added')).toBeVisible();
  await expect(dialog(page)).toContainText('6 shares');
  // Four of the ten shares are sold, so six remain at a cost of $200 each.
  await expect(dialog(page).getByLabel('Cost of all shares')).toHaveValue('$1,200');
  await dialog(page).getByRole('button', { name: /^Sold/ }).click();
  await dialog(page).getByRole('textbox', { name: 'Shares', exact: true }).fill('5');
  // Takes the first Save in the dialog. Pressing it while the sale is changed brings a question,
  // and after Keep editing, Cancel drops the 5.
  await dialog(page).getByRole('button', { name: 'Save' }).first().click();
  await page.getByRole('button', { name: 'Keep editing' }).click();
  await dialog(page).getByRole('button', { name: 'Cancel' }).click();
  await dialog(page).getByRole('button', { name: 'Close' }).click();
  // Selling 4 shares at $240 that were valued at $241.60 loses 4 times $1.60, which is $6.40, and
  // $10,636 less $6.40 is $10,629.60. Had the change to 5 shares been saved, it would be $10,628.
  await expect(card(page, 'Current balance')).toContainText('$10,629.60');
});

test('activities are found by symbol and type; only those that the member entered can be changed', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/investments?symbols=GLBD');
  const rows = page.locator('investment-item');
  // Given an array, toHaveText demands exactly this many rows, in this order. 60 shares for
  // $603.00 are $10.05 each, so the 80 shares below come to $804.00.
  await expect(rows).toHaveText([/Bought 60 shares.*\$603\.00/, /Bought 60 shares.*\$603\.00/]);
  await rows.first().click();
  await page.getByRole('textbox', { name: 'Shares' }).fill('0');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(rows.first()).toContainText('Please enter share.');
  await page.getByRole('textbox', { name: 'Shares' }).fill('80');
  // Without times, the fault applies to one call: the second Save goes through although the faults
  // aren't cleared.
  await sample.faults([{ name: 'POST investments/activities/:id', answer: { error: true, message: 'Not today.' } }]);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(rows.first().getByRole('alert')).toContainText('Not today.');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(rows.first()).toHaveText(/Bought 80 shares.*\$804\.00/);

  await page.goto('/investments?investmentTypes=Fee');
  await expect(rows).toHaveText([/Fee.*\$4\.95/, /Fee.*\$4\.95/, /Fee.*\$4\.95/]);
  await rows.first().click();
  await expect(rows.first()).toContainText('Tidewater Brokerage');
  // The details open here as well, but there is no Save, since the member didn't enter this
  // activity.
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Show less' }).click();

  await page.goto('/investments?symbols=GLBD&investmentTypes=Fee');
  // The reset has to drop the filters that came with the address: a deposit couldn't be listed
  // among the fees.
  await page.getByRole('button', { name: 'Reset Filters' }).click();
  await expect(rows.first()).toContainText('Deposit');
});

test('the investing dashboard agrees with the portfolio, and leads to all activity', async ({ signedIn: page }) => {
  await page.goto('/dashboard/investing');
  await expect(card(page, 'Portfolio')).toContainText('$23,150');
  await expect(card(page, 'Investment performance')).toContainText('Only synced accounts are included');
  await card(page, 'Investment activity').getByRole('button', { name: 'Show more' }).click();
  await card(page, 'Investment activity').getByRole('button', { name: 'View All' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Investment Activity');
});

test('without a linked account there is no performance, but a way to link one', async ({ page, sample }) => {
  // The data is replaced before signing in, so the dashboard is loaded for a member whose
  // investments were entered manually.
  await sample.reset({ variants: ['manual-investments'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/dashboard/investing');
  const performance = card(page, 'Investment performance');
  await expect(performance).toContainText('Sync your accounts to see your investment performance.');
  await expect(performance.getByRole('button', { name: 'Sync Account' })).toBeVisible();
});
