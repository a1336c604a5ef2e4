/*
 * Drives the net worth page, the portfolio and their dialogs in a browser, against a sample
 * service with known figures. The expected sums hang together: assets of $248,900 less debts of
 * $162,480 make the $86,420 that several tests start from or return to. Tests that need another
 * variant of the data, or another time at the service, prepare the sample first and then sign in
 * themselves; the others receive a page that is already signed in. Faults are set just before the
 * step that has to meet them.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * Without the exact name, “Holdings” would also find “Real-time Holdings”, and a check of one
 * element fails when its locator matches two.
 */
const card = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const dialog = (page: Page) => page.getByRole('dialog');
/**
 * The text may stand anywhere in the entry, in upper or lower case, so a name used here must not
 * occur in a second entry.
 */
const row = (page: Page, name: string) => page.locator('worth-entry').filter({ hasText: name });

test('assets minus debts are the net worth, as on the dashboard, and every account leads to its page', async ({
  signedIn: page,
}) => {
  await page.goto('/net-worth');
  const lead = card(page, 'Net Worth');
  await expect(lead).toContainText('$86,420');
  await expect(lead).toContainText('vs. 6 months ago');
  await lead.getByRole('button', { name: '1M' }).click();
  await expect(lead).toContainText('vs. last month');
  // This is read once, without retrying. The check for “vs. last month” has to come first, so that
  // the lead has already left the six-month comparison.
  const change = await lead.locator('.qf-delta').innerText();
  await expect(card(page, 'Assets')).toContainText('$248,900');

  await page.getByRole('button', { name: /^Debt/ }).click();
  // Keyboard and screen reader users have to land in the section that they opened, so the focus
  // must move along with the view.
  await expect(page.getByRole('heading', { name: 'Debt' }).first()).toBeFocused();
  await expect(page.locator('.qf-ink')).toContainText('$162,480');
  const excluded = page.locator('.qf-row').filter({ hasText: "I'm not the one paying this account" });
  await expect(excluded).toContainText('Summit Personal Loan');
  await expect(row(page, 'Rainy Day Savings')).toBeHidden();
  await page.getByRole('link', { name: 'Harbor Rewards Card' }).click();
  await expect(card(page, 'Current balance')).toContainText('$1,118.40');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(lead).toContainText('$86,420');

  await page.goto('/dashboard');
  const widget = page.locator('current-net-worth');
  await expect(widget).toContainText('$86,420');
  // The dashboard has to show the same change as the one-month view. innerText can contain line
  // breaks between elements, so white space is reduced to single spaces before the whole text is
  // compared.
  await expect(widget.locator('.qf-delta').first()).toHaveText(change.replace(/\s+/g, ' '));
});

test('an asset counts from the day it is added, and is edited and deleted on its page', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/net-worth');
  await page.getByRole('button', { name: 'Add an asset' }).first().click();
  await expect(dialog(page).getByRole('button', { name: 'Continue' })).toBeDisabled();
  await dialog(page).getByText('Other Asset').click();
  await expect(dialog(page).getByRole('radio', { checked: true })).toHaveCount(1);
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toContainText('Please enter a name.');
  await dialog(page).getByLabel('Name').fill('Cello');
  await dialog(page).getByLabel('Current value').fill('3580');
  // The first Save has to end in an alert, and both faults must be used up by the time the second
  // one succeeds. Nothing is typed in between, so the dialog must stay open and keep its values
  // after a failure.
  await sample.faults([
    { name: 'POST budgeting/assets', status: 500 },
    { name: 'POST budgeting/assets', status: 500 },
  ]);
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page).getByRole('alert')).not.toBeEmpty();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // 86,420 + 3,580 = 90,000: the new asset counts at once, without a reload.
  await expect(card(page, 'Net Worth')).toContainText('$90,000');
  await expect(row(page, 'Cello')).toContainText('New');
  // The test doesn't scroll to the entry, and this check doesn't either. The page itself has to
  // bring it into view.
  await expect(row(page, 'Cello')).toBeInViewport();

  await page.getByRole('link', { name: 'Cello' }).click();
  await page.getByRole('textbox', { name: 'Current value' }).fill('2580');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'Current value')).toContainText('$2,580');
  await page.getByRole('button', { name: 'Back' }).click();
  // The edit replaces the old value instead of adding to it: 86,420 + 2,580 = 89,000.
  await expect(card(page, 'Net Worth')).toContainText('$89,000');

  await page.getByRole('link', { name: 'Cello' }).click();
  await page.getByRole('button', { name: 'Delete this asset' }).click();
  await dialog(page).getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(card(page, 'Net Worth')).toContainText('$86,420');
  await expect(row(page, 'Cello')).toBeHidden();
});

test('accounts can be linked or added manually', async ({ signedIn: page }) => {
  await page.goto('/net-worth');
  await page.getByRole('button', { name: 'Add an asset' }).first().click();
  await dialog(page).getByText('Bank Account').click();
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  await expect(dialog(page)).toContainText('How would you like to add your account?');
  // The steps of the dialog are part of the browser's history. Going back must lead to the
  // previous question, not away from the page.
  await page.goBack();
  await expect(dialog(page)).toContainText('What kind of asset is it?');
  // No kind is chosen again here. A click waits for an enabled button, so this also shows that the
  // earlier choice was kept.
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  await dialog(page).getByText('Manually').click();
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  await dialog(page).getByLabel('Name').fill('Holiday Jar');
  await dialog(page).getByLabel('Balance').fill('80');
  await dialog(page).getByRole('button', { name: 'Add Account' }).click();
  await expect(row(page, 'Holiday Jar')).toContainText('$80.00');

  await page.getByRole('button', { name: 'Add a debt account' }).click();
  await expect(dialog(page)).toContainText('How would you like to add your debt account?');
  await dialog(page).getByText('Manually').click();
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  // The same holds for debts: after going back, “Manually” must still be chosen, or the next click
  // would wait in vain.
  await page.goBack();
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  await dialog(page).getByRole('radio', { name: /^Loan/ }).check();
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  await dialog(page).getByLabel('Name').fill('From Aunt Mae');
  await dialog(page).getByLabel('Balance').fill('500');
  await dialog(page).getByRole('button', { name: 'Add Account' }).click();
  // Both new accounts count, each with its own sign: 86,420 + 80 − 500 = 86,000.
  await expect(card(page, 'Net Worth')).toContainText('$86,000');
});

test('says when the figures cannot be loaded', async ({ signedIn: page, sample }) => {
  // The page has to give up and show its alert while these last. Retry must then load the figures
  // without a new visit.
  await sample.faults([
    { name: 'net-worth/history', status: 500 },
    { name: 'net-worth/history', status: 500 },
  ]);
  await page.goto('/net-worth');
  await expect(page.getByRole('alert')).toContainText('There was an error in trying to retrieve your data');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(card(page, 'Net Worth')).toContainText('$86,420');
});

test('what a collection agency has agreed to stays the same while it is paid', async ({ signedIn: page }) => {
  // A locator is looked up anew at each use, so this one serves both times that the dialog is
  // opened.
  const agreed = dialog(page).getByLabel('Amount that you agreed on');
  const openTerms = async () => {
    await page.goto('/net-worth');
    await row(page, 'Ridgeline Recovery').getByRole('button', { name: 'Payoff terms' }).click();
  };
  await openTerms();
  await agreed.fill('150');
  await dialog(page).getByLabel('Number of monthly payments').fill('3');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The dialog closes before the test moves on. Leaving the page earlier could cut off the request
  // that saves the terms.
  await expect(dialog(page)).toBeHidden();

  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  await dialog(page).getByLabel('Amount').fill('50');
  await dialog(page).getByRole('combobox', { name: 'Category' }).click();
  // The choices are sought in the whole page, not in the dialog. Categories are buttons, whereas
  // lenders and accounts are options.
  await page.getByRole('button', { name: 'Debt Payments', exact: true }).click();
  await dialog(page).getByRole('combobox', { name: 'Lender' }).click();
  await page.getByRole('option', { name: 'Ridgeline Recovery' }).click();
  await dialog(page).getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Cash', exact: true }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toBeHidden();

  await openTerms();
  await expect(dialog(page)).toContainText('$50 paid off');
  // One of three payments of $50 has been made. The agreed amount must still read $150 and not the
  // remaining $100; the payment is only shown beside it.
  await expect(agreed).toHaveValue('$150');
});

test('a loan that was paid off within the year still has its row', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-23T12:00:00Z' });
  // The order matters: the reset happens while the sample's clock is a year ahead of the time at
  // which the member then signs in.
  await sample.reset({});
  await sample.clock({ now: '2025-12-23T12:00:00Z' });
  await page.goto('/');
  await signIn(page);
  await page.goto('/net-worth');
  await expect(page.getByText('This account is currently closed but was open 6 months ago.')).toBeVisible();
});

test('a security in two accounts is one holding, which leads to either', async ({ signedIn: page }) => {
  await page.goto('/net-worth');
  await page.getByRole('link', { name: 'Investments' }).click();
  await expect(card(page, 'Total value')).toContainText('$23,150');
  const names = page.getByRole('region', { name: 'Real-time Holdings' }).locator('.qf-name');
  await expect(names).toHaveText(['Quayside Total Market Fund', 'Harborlight Energy', 'Beaconridge Foods']);
  // The second click reverses the order of the first. The list must end up as the exact reverse of
  // the one above, since an array of texts is compared by position and by length.
  await page.getByRole('button', { name: 'Price' }).click();
  await page.getByRole('button', { name: 'Price' }).click();
  await expect(names).toHaveText(['Beaconridge Foods', 'Harborlight Energy', 'Quayside Total Market Fund']);

  await page.getByRole('button', { name: 'All accounts' }).click();
  await dialog(page).getByRole('checkbox', { name: 'Tidewater Brokerage' }).uncheck();
  await dialog(page).getByRole('button', { name: 'Show' }).click();
  // With the brokerage account left out, only the 60 shares in the other account remain. The full
  // holding is 84.5 + 60 = 144.5 shares.
  await expect(card(page, 'Holdings')).toContainText('60 shares');
  await expect(card(page, 'Real-time Holdings')).toBeHidden();
  await page.reload();
  // After a reload, the choice of accounts is gone and the combined list is back, but the order by
  // price has been kept.
  await expect(names).toHaveText(['Beaconridge Foods', 'Harborlight Energy', 'Quayside Total Market Fund']);

  await page.getByRole('button', { name: 'Quayside Total Market Fund' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('QTMK');
  await page.getByRole('button', { name: 'edit', exact: true }).click();
  // One button for each account that holds the security, in this order. The patterns tie the
  // number of shares to the right account.
  await expect(dialog(page).getByRole('button', { name: /shares/ })).toHaveText([/Brokerage.*84\.5/, /401.*60/]);
  await dialog(page).getByRole('button', { name: 'Old 401(k)' }).click();
  await expect(dialog(page)).toContainText('$71.15 per share');
  await expect(dialog(page).locator('investment-item')).toHaveCount(2);
  // The page behind the open dialog has changed to the account. A plain selector finds its heading
  // even if the dialog hides the page from assistive technology, which a search by role would not.
  await expect(page.locator('h1')).toHaveText('Old 401(k)');
  await dialog(page).getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('QTMK');
});

test('asks what a holding cost when nobody else knows', async ({ page, sample }) => {
  await sample.reset({ variants: ['missing-cost'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/portfolio');
  await page.getByRole('button', { name: 'FIX IT' }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The message has to be tied to the field itself, so that a screen reader reads it there.
  await expect(dialog(page).getByLabel('Cost of all shares')).toHaveAccessibleDescription('Please enter an amount.');
  await dialog(page).getByLabel('Cost of all shares').fill('1000');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // A cost of $1,000 and a gain of $128 mean that the shares are worth $1,128.
  await expect(page.locator('holding-entry').filter({ hasText: 'Greenlake Bond Fund' })).toContainText('Up $128');

  await page.getByRole('button', { name: 'Greenlake Bond Fund' }).click();
  await dialog(page).getByLabel('Value of all shares').fill('900');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The value falls from $1,128 to $900, which is $228 less: 23,150 − 228 = 22,922.
  await expect(card(page, 'Total value')).toContainText('$22,922');
  await page.getByRole('button', { name: 'Greenlake Bond Fund' }).click();
  await dialog(page).getByRole('button', { name: 'Delete Holding' }).click();
  await expect(dialog(page).getByRole('heading', { name: /^Delete / })).toBeFocused();
  await dialog(page).getByRole('button', { name: 'Delete', exact: true }).click();
  // The holding leaves with its latest value: 22,922 − 900 = 22,022.
  await expect(card(page, 'Total value')).toContainText('$22,022');
});

test('prices are updated while the market is open', async ({ signedIn: page, sample }) => {
  const updates = async () => (await sample.calls()).filter(({ name }) => name === 'GET investments/holdings').length;
  // The page keeps the time that is set here, because the sample's clock isn't moved.
  await sample.reset({ anew: true });
  // The clock has to be in place before the page loads, so that the page's timers run on it and
  // only advance with runFor.
  await page.clock.install({ time: '2026-12-23T21:00:00Z' });
  await page.goto('/portfolio');
  await expect(card(page, 'Total value')).toBeVisible();
  const before = await updates();
  // These are minutes and seconds: 65 seconds bring exactly one more request. The five minutes
  // after that must not add another.
  await page.clock.runFor('01:05');
  await expect.poll(updates).toBe(before + 1);
  await page.clock.runFor('05:00');
  await expect.poll(updates).toBe(before + 1);
});

test('a member without investments is invited to begin', async ({ page, sample }) => {
  await sample.reset({ variants: ['empty'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/portfolio');
  await page.getByRole('button', { name: "Let's Get Started" }).click();
  await expect(dialog(page)).toContainText('How would you like to add your holding?');
});
