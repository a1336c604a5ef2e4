/*
 * Follows new and returning members through long journeys: the sign-up, the first linked bank, the
 * next day, and the step from a light account to a full one. The helpers at the top find things by
 * role and label, and pages are mostly reached through the links of the navigation, so the app
 * keeps running between steps as it does for a member. Steps build on what earlier ones entered,
 * so their order within a test can't be changed. Reloads are put where something shown must prove
 * to be stored.
 */
import { expect, type Page } from '@playwright/test';
import { introduce, joinAtOnce } from './join.ts';
import { declineQuickLogin, signIn, test } from './sample.ts';

const main = (page: Page) => page.getByRole('main');
const balances = (page: Page) => main(page).getByRole('region', { name: 'Account balances' });
/**
 * With several dialogs open, the last one in the document is meant. The same goes for the buttons
 * in press.
 */
const dialog = (page: Page) => page.getByRole('dialog').last();
/**
 * A string matches any button whose name contains it, in any case. Callers pass an expression that
 * starts with ^ where the beginning of the name has to match.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last().click();
const open = (page: Page, area: string) =>
  page.getByRole('navigation', { name: 'Areas' }).getByRole('link', { name: area }).click();
/**
 * Selects what the field holds and types over it key by key. Unlike fill, this sends the key
 * events that fields with formatting react to, and it replaces a value that is already there.
 */
const type = async (page: Page, label: string | RegExp, text: string) => {
  await page.getByLabel(label).click();
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.type(text);
};

/** The sample's date moves on while the app is in the background. */
async function sleepUntilTomorrow(page: Page): Promise<void> {
  // The second page shares the browser context and moves the sample's date, while the app's page
  // stays open and isn't reloaded.
  const other = await page.context().newPage();
  await other.goto('/__sample');
  // The heading is read before the click, so that its change shows that the new day has begun.
  // Waking the app sooner could let it load the old day again.
  const day = await other.getByRole('heading', { level: 2 }).first().innerText();
  await press(other, 'Next day');
  await expect(other.getByRole('heading', { level: 2 }).first()).not.toHaveText(day);
  await other.close();
  // The event is sent by hand to make the app look for new data, as it would on coming back to the
  // foreground.
  await page.evaluate("document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))");
}

test('a new member begins with their own answers, and their first bank fills the rest', async ({ page, sample }) => {
  // The journey includes a sign-up, a payment and a bank that syncs, which takes longer than the
  // usual limit for one test.
  test.setTimeout(180_000);
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await press(page, 'Sign Up');
  await expect(page.getByRole('heading', { name: 'Join Quillfin' })).toBeVisible();
  await joinAtOnce(page, 'new9@quill.test', '(212) 555-0169');
  await press(page, 'Skip');
  await declineQuickLogin(page);
  await expect(balances(page)).toContainText(/Cash.*\$0\.00/s);
  await expect(balances(page)).toContainText('Northway Auto Finance');
  // Without a bank there is cash and the loan from the report, but no checking account. The net
  // worth can't be compared with an earlier month yet either.
  await expect(balances(page)).not.toContainText('Checking');
  const worth = main(page).getByRole('region', { name: 'Net worth' });
  await expect(worth).toContainText('Debts');
  await expect(worth).not.toContainText('vs. last month');

  await open(page, 'Quillmark');
  await press(page, 'Get Started');
  await press(page, 'See details of Spending');
  await expect(main(page)).toContainText(/Income before taxes\s*\$5,167\s*Expenses\s*\$2,400/);
  await press(page, 'Back');
  await press(page, 'See details of Retirement');
  // The questions begin with the age from the sign-up.
  await expect(page.getByLabel('At what age do you want to retire?')).toHaveValue('60');
  await press(page, 'Back');
  await open(page, 'Budget');
  await press(page, 'Draft one for me');
  await press(page, 'Got It');
  // The draft takes over the $2,400 of expenses that the Spending details showed above.
  await expect(main(page)).toContainText('$2,400 budgeted');
  await expect(main(page)).toContainText('$3,875 budgeted');

  await open(page, 'Spending');
  await press(page, 'Start Your Budget');
  await press(page, /^Add transactions automatically/);
  // The button is looked up inside the region of this plan, because the same label may stand under
  // another one. With exact, a longer region name that contains the word doesn't match.
  await page.getByRole('region', { name: 'Premium', exact: true }).getByRole('button', { name: 'Upgrade Now' }).click();
  await expect(main(page)).toContainText(/Billing address\s*12 Elm St/);
  await type(page, 'Card number', '4242424242424242');
  await type(page, 'Expiry', '1229');
  await type(page, 'Security code', '123');
  await page.getByRole('checkbox', { name: 'I agree' }).check();
  await press(page, /^Pay /);
  await press(page, 'Sync Account');
  const bank = page.frameLocator('iframe[title="Link your accounts"]');
  await bank.getByRole('button', { name: 'Link all accounts' }).click();
  await dialog(page).getByText('Summit Personal Loan').click();
  await press(page, 'Continue');
  await press(page, 'Ok');
  await press(page, 'Get Started');
  await expect(page.getByText('Your accounts are syncing…')).toBeVisible();

  const amount = main(page).getByRole('region', { name: 'Latest spending' }).getByRole('link');
  // The amount has no digits until the first purchases have arrived, which may take longer than
  // the default wait. Reading it earlier would give a text without a number.
  await expect(amount).toHaveText(/\d/, { timeout: 30_000 });
  const spent = (await amount.innerText()).replace(/\s/g, '');
  await amount.click();
  // Transactions leaves out the cents of its totals, while the other pages round them.
  const dollars = Number(spent.replace(/\D/g, ''));
  // The total read above is rounded, so the cut one is either the same or one lower. For $1,235
  // the expression accepts $1,235 and $1,234. The lookahead stops a short amount such as $12 from
  // matching the beginning of $125.
  const whole = [dollars, dollars - 1].map((total) => `\\$${total.toLocaleString('en-US')}`).join('|');
  await expect(page.locator('transaction-totals')).toContainText(new RegExp(`Expenses(${whole})(?!\\d)`));
  await open(page, 'Budget');
  // Here the text must be the same as on the Spending page, since both round.
  await expect(main(page)).toContainText(`${spent} spent`);
  // The bank knows what is left of the pay after taxes.
  await expect(main(page)).toContainText('$3,680 budgeted');
  await page.reload();
  await expect(
    page.getByRole('navigation', { name: 'Main' }).getByRole('link', { name: 'Transactions' }),
  ).toBeVisible();
  await open(page, 'Dashboard');
  await expect(page.getByRole('button', { name: 'Report Unlocked' })).toBeVisible();
});

test('an app that was left open shows the purchases and prices of the next day, and they stay', async ({
  signedIn: page,
  sample,
}) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({});
  await page.goto('/portfolio');
  const total = main(page).getByRole('region', { name: 'Total value' });
  await expect(total).toContainText('$23,150');
  await sleepUntilTomorrow(page);
  await expect(total).not.toContainText('$23,150');
  // The amount of the new day isn't known in advance, so it is read once and must survive the
  // reload. Both sides use innerText, because the default textContent can differ from it in white
  // space.
  const worth = await total.innerText();
  await page.reload();
  await expect(total).toHaveText(worth, { useInnerText: true });
  await page.goto('/transactions');
  const rows = page.locator('transaction-item');
  // Counting doesn't wait for anything, so the first row has to be there before the count is
  // taken.
  await expect(rows.first()).toContainText('Juniper Bakery');
  const count = await rows.count();
  await page.reload();
  await expect(rows).toHaveCount(count);
});

test('what a member of a light account has entered is still there after the sign-up', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'light');
  await open(page, 'Budget');
  // A light account can create a budget, but isn't offered the draft. The visible button comes
  // first, so that the hidden one isn't just a page that hasn't loaded.
  await expect(page.getByRole('button', { name: 'Create a Budget' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Draft one for me' })).toBeHidden();
  await open(page, 'Spending');
  await press(page, 'Start Your Budget');
  await press(page, 'Add transactions manually');
  await type(page, 'Amount', '12.5');
  await type(page, 'Merchant Name', 'Ferry Kiosk');
  await dialog(page).getByRole('combobox', { name: 'Category' }).click();
  await press(page, 'Groceries');
  await dialog(page).getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Cash' }).click();
  await press(page, 'Save');
  await open(page, 'Transactions');
  const row = page.locator('transaction-item');
  // The locator has to match a single row, or the click fails. That also shows that the purchase
  // was stored once, and that editing changes it in place.
  await row.getByRole('button').click();
  await type(page, 'Amount', '15.25');
  await press(page, 'Save');
  await expect(row).toContainText('$15.25');

  await open(page, 'Credit analysis');
  await page.getByRole('link', { name: 'Get My Report' }).click();
  await introduce(page, '(212) 555-0170');
  // The purchase of $15.25 doesn't pull the cash below zero. It must still be listed among the
  // transactions, which the next step checks.
  await expect(balances(page)).toContainText(/Cash.*\$0\.00/s);
  await open(page, 'Transactions');
  await expect(row).toHaveText(/Ferry Kiosk.*\$15\.25/);

  // On the day after, the loans of the first credit report are no longer new.
  await sleepUntilTomorrow(page);
  await open(page, 'Net worth');
  // Waiting for a card by name proves that the list is filled. On an empty page, the check for the
  // missing mark would pass at once.
  await expect(main(page)).toContainText('Harbor Rewards Card');
  await expect(main(page)).not.toContainText('New');
});
