/*
 * Changes a figure, a name, a plan or an account on one page, then opens other pages to see that
 * they agree with it. Most steps go through the same buttons and forms that a member uses, while
 * the sample fixture sets the clock or the starting data. The expected amounts belong to the
 * sample's data, so a change there has to be repeated here. The closing checks of several tests
 * run through expectOn, which visits a list of paths in order.
 */
import { expect, type Locator, type Page } from '@playwright/test';
import { openSharedAccount, signIn, stopSyncing, test } from './sample.ts';

// `service/figures.test.ts` compares what the service answers. These follow a change over the pages.

const main = (page: Page): Locator => page.getByRole('main');
const dialog = (page: Page): Locator => page.getByRole('dialog');

/** Every page is opened in its turn, without a reload. */
async function expectOn(page: Page, pages: Record<string, string | RegExp>): Promise<void> {
  for (const [path, text] of Object.entries(pages)) {
    await page.goto(path);
    // The path is the message of the assertion, since the texts alone wouldn't tell which page
    // failed.
    await expect(main(page), path).toContainText(text);
  }
}

test('a balance that a member enters changes their net worth, and not their credit report', async ({
  signedIn: page,
}) => {
  // No address is opened after this call, so it has to leave the page at the account, where the
  // button for the balance is.
  await stopSyncing(page, 'b10427-1');
  await page.getByRole('button', { name: 'Update the balance' }).click();
  await dialog(page).getByLabel('Balance').fill('4000');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(main(page)).toContainText('$4,000.00');
  // The report keeps the balance that the lender gave, $1,118, while the account above it already
  // shows $4,000. The credit analysis below must follow the report, and the other two pages the
  // new balance.
  await expect(page.locator('trd-report-details')).toContainText(/Balance\s*\$1,118/);
  await expectOn(page, {
    '/credit-analysis': '$1,118 of $6,000',
    '/net-worth': '$83,538',
    '/quillmark/spending': '$4,000',
  });
});

test('a loan has one name and one monthly payment', async ({ signedIn: page }) => {
  await page.goto('/accounts/b10427-5');
  await page.getByRole('button', { name: 'Edit Northway Auto Finance' }).click();
  await dialog(page).getByLabel('Account Name').fill('The wagon');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  const bill = page.locator('upcoming-payment');
  await bill.getByRole('button', { name: 'Edit as needed' }).click();
  await bill.getByLabel('Monthly payment').fill('1200');
  await bill.getByRole('button', { name: 'Save' }).click();
  // Waiting for the saved amount keeps the next page from being opened before the change has gone
  // through.
  await expect(bill).toContainText('$1,200');
  // A regular expression is matched against the text as it is, line breaks included. The s flag
  // lets the dot cross them between the name and the amount.
  await expectOn(page, {
    '/debt-payoff-plan': /The wagon.*\$1,200/s,
    '/credit-analysis': 'The wagon',
  });
  await page.goto('/transactions/recurring');
  await page.getByRole('button', { name: 'show more' }).first().click();
  await expect(main(page)).toContainText('$1,200.00');
  await page.goto('/budget');
  await page.getByRole('button', { name: 'Show more of Debt Payments' }).click();
  await expect(main(page)).toContainText('The wagon');
});

test('a plan that has ended is over on whichever page is opened first', async ({ page, sample }) => {
  await page.goto('/');
  await signIn(page);
  await page.goto('/settings/billing');
  // Names match as substrings by default, so exact keeps longer labels that contain this word out.
  await page.getByRole('button', { name: 'Cancel', exact: true }).click();
  await page.getByRole('button', { name: 'Yes', exact: true }).click();
  await expect(main(page)).toContainText('canceled');
  // The clock moves only after the cancellation, and the next page opened is not the billing page.
  // The end of the plan must therefore show without a visit to billing first.
  await sample.clock({ now: '2027-12-21T15:00:00Z' });
  await page.goto('/settings/main');
  await expect(main(page).locator('.plan')).toHaveText('Basic');
});

test("a shared account has its owner's plan, and the member keeps their own", async ({ signedIn: page }) => {
  await openSharedAccount(page);
  await page.goto('/identity-protection');
  await expect(main(page).getByRole('region', { name: 'Protection Level' })).toContainText('Basic');
  await page.goto('/settings/main');
  await expect(main(page).locator('.plan')).toHaveText('Basic');
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Maya Torres' }).click();
  // Choosing the member's own account leaves the settings. Opening the next page before that could
  // interrupt the switch.
  await expect(page).not.toHaveURL(/settings/);
  await expectOn(page, { '/identity-protection': '24/7', '/settings/billing': 'Premium' });
});

test('the first transaction brings the pages about transactions, and they stay', async ({ page, sample }) => {
  // The variant has to be in place before the sign-in, because the test starts from a member
  // without transactions.
  await sample.reset({ variants: ['empty'] });
  await page.goto('/');
  await signIn(page);
  const tab = page.locator('velmora-tabs-mobile').getByRole('link', { name: 'Transactions' });
  const credit = page.locator('velmora-tabs-mobile').getByRole('link', { name: 'Credit analysis' });
  // This link proves that the tab bar has been drawn. Without it, the next check would also pass
  // on a page that is still empty, since a missing element counts as hidden.
  await expect(credit).toBeVisible();
  await expect(tab).toBeHidden();
  await page.goto('/accounts/b10427-QF-DEFAULT-CASH-IN-HAND');
  await page.getByRole('button', { name: 'Add Transaction' }).click();
  await dialog(page).getByLabel('Amount').fill('7.35');
  await dialog(page).getByLabel('Merchant Name').fill('Flea Market');
  await dialog(page).getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The dialog closes once the entry is saved. Going to the dashboard earlier could cut the
  // request off.
  await expect(dialog(page)).toBeHidden();
  await page.goto('/dashboard');
  await expect(tab).toBeVisible();
});

test('the loan in the report takes the place of a linked one that is deleted', async ({ signedIn: page }) => {
  await page.goto('/net-worth');
  // The change in net worth is read before the deletion and compared afterwards. It stays the same
  // only if the loan in the report counts for as much as the linked one did.
  const gain = await main(page).locator('qf-delta').first().textContent();
  await page.goto('/accounts/b10427-5');
  await page.getByRole('button', { name: 'Delete Account' }).click();
  await dialog(page).getByRole('button', { name: 'Delete' }).click();
  // Deleting leads to this page by itself, so the check also waits for the deletion to finish.
  await expect(page.getByRole('heading', { level: 1, name: 'Net Worth' })).toBeVisible();
  await expect(main(page).locator('qf-delta').first()).toHaveText(gain ?? '');
  await page.goto('/transactions/recurring');
  await page.getByRole('button', { name: 'show more' }).first().click();
  await expect(main(page)).toContainText('Northway Auto Finance');
  await page.goto('/budget');
  await page.getByRole('button', { name: 'Show more of Debt Payments' }).click();
  // A count of exactly 1 catches both mistakes: a loan that has vanished with the account, and one
  // that is listed twice.
  for (const name of ['Northway Auto Finance', 'Other Debts'])
    await expect(main(page).getByText(name, { exact: true })).toHaveCount(1);
});
