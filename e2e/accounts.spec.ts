/*
 * Browser tests of the list of accounts, the page of a single account, and what a member can
 * change there: names, balances, bank links, bills, holdings and matches with the credit report.
 * Tests either start from the signedIn fixture or call sample.reset() with variants of the data
 * and sign in afterwards, in that order. sample.faults() makes chosen requests fail, wait or give
 * another answer, and sample.clock() sets the date. The page is searched mainly by accessible
 * names and amounts are compared as text, so a changed label or changed sample data shows up here
 * as a failure.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, stopSyncing, test } from './sample.ts';

/**
 * The name must match in full; otherwise a region whose longer name contains it would be found as
 * well, and an action on two matches fails.
 */
const card = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const dialog = (page: Page) => page.getByRole('dialog');
/**
 * Starts from a fresh load of the list, so it needs the name that the account has at that moment,
 * also after a renaming. The check of the heading makes sure that the next step doesn't act on the
 * list while the account's page is still opening.
 */
const open = async (page: Page, name: string) => {
  await page.goto('/accounts');
  await page.getByRole('link', { name, exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
};

test('every account is listed in its group and leads to its own page', async ({ signedIn: page }) => {
  await page.goto('/accounts');
  await expect(card(page, 'Bank Accounts')).toContainText('$16,766');
  // Group totals are rounded to whole dollars. The two cards hold $1,118.40 and $642.15, as other
  // tests show; that makes $1,760.55, which appears as $1,761.
  await expect(card(page, 'Credit Cards')).toContainText('$1,761');
  // allTextContents() doesn't wait for anything. It finds the whole list because the totals above
  // have been awaited.
  const names = await page.getByRole('region').getByRole('link').allTextContents();
  // With an empty list the loop would check nothing and the test would still pass.
  expect(names.length).toBeGreaterThan(10);
  for (const name of names) {
    // The names were copied as text beforehand, so they outlast the change of pages. Each must be
    // unique, as a click on two matching links fails.
    await page.getByRole('link', { name, exact: true }).click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
    await expect(card(page, 'Current balance')).toBeVisible();
    await page.getByRole('button', { name: 'Back', exact: true }).click();
  }
});

test('the dashboard leads to accounts too, and a card shows how much of its limit is used and how it is paid', async ({
  signedIn: page,
}) => {
  await page.getByRole('link', { name: 'Everyday Checking' }).click();
  await expect(card(page, 'Current balance')).toContainText('$4,286.14');
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  // Back returns to where the member came from, here the dashboard and not the list of accounts.
  await expect(card(page, 'Account balances')).toBeVisible();

  await open(page, 'Harbor Rewards Card');
  await expect(card(page, 'Current balance')).toContainText('$1,118.40');
  await expect(card(page, 'Current balance')).toContainText('19% used');
  await page.getByRole('button', { name: 'Show more payments' }).click();
  // The row is found by the year at the start of its name, so other years in the table don't
  // match.
  await expect(page.getByRole('row', { name: /^2026/ })).toContainText('Nov. on time');
});

test('a renamed account has its new name on every page, and cash shows the balance that was entered', async ({
  signedIn: page,
  sample,
}) => {
  await open(page, 'Cash');
  // open() has already seen the heading, so the button is missing from the page of the account and
  // not just from a page that hasn't loaded.
  await expect(page.getByRole('button', { name: 'Delete Account' })).toBeHidden();
  await page.getByRole('button', { name: 'Edit Cash' }).click();
  // A single space is not empty, so the form has to disregard blanks to refuse it.
  await dialog(page).getByLabel('Account Name').fill(' ');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toContainText('Please enter a name.');
  await dialog(page).getByLabel('Account Name').fill('Purse');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Purse');

  await page.getByRole('button', { name: 'Update the balance' }).click();
  await dialog(page).getByLabel('Balance').fill('');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toContainText('Please enter balance');
  await dialog(page).getByLabel('Balance').fill('61.25');
  // Two failures for one click. The next Save goes through, so the first must have used up both:
  // the request is repeated once before the member sees an error. With one failure, the repetition
  // would succeed and no alert would appear.
  await sample.faults([{ name: 'POST budgeting/accounts/:id/user-data', status: 500, times: 2 }]);
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page).getByRole('alert')).not.toBeEmpty();
  // Nothing is typed again, so the balance must have stayed in the dialog after the failure.
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'Current balance')).toContainText('$61.25');

  await open(page, 'Summit Personal Loan');
  await page.getByRole('button', { name: 'Edit Summit Personal Loan' }).click();
  await dialog(page).getByLabel('Account Name').fill('Kitchen');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Kitchen');
  // A new page load drops what the last page kept in memory, so the name and the balance have to
  // come from what was saved.
  await page.goto('/accounts');
  await expect(card(page, 'Installment Loans')).toContainText('Kitchen');
  await expect(card(page, 'Cash in Hand')).toContainText('$61.25');
});

test('deleting a card removes its link and transactions, but not its entry in the report', async ({
  signedIn: page,
}) => {
  await page.goto('/net-worth');
  await page.getByRole('link', { name: 'Northstar Cash Card' }).click();
  await page.getByRole('button', { name: 'Delete Account' }).click();
  await dialog(page).getByRole('button', { name: 'Delete' }).click();
  // The member came from the net worth report, and is brought back there after deleting, not to
  // the list of accounts.
  await expect(page.getByRole('heading', { level: 1, name: 'Net Worth' })).toBeVisible();
  await page.goto('/accounts');
  // The card is still listed, but now with an offer to sync it, as its entry in the credit report
  // doesn't depend on the deleted link.
  await expect(page.getByRole('button', { name: 'Sync Account: Northstar Cash Card' })).toBeVisible();
});

test('a sync that fails can be tried again, and ends with new data', async ({ signedIn: page, sample }) => {
  await open(page, 'Everyday Checking');
  // Both failures are used up by the first click, repetition included, so that "Try again"
  // succeeds.
  await sample.faults([{ name: 'POST budgeting/accounts/:id/refresh', status: 500, times: 2 }]);
  await page.getByRole('button', { name: 'Sync Now' }).click();
  await expect(page.getByText('Something went wrong and we could not sync your data.')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('This account is syncing…')).toBeVisible();
  // Syncing goes on after the request has been accepted, hence the longer wait.
  await expect(page.getByText('Sync complete.')).toBeVisible({ timeout: 20_000 });
  // After a finished sync the button must be back and start another one.
  await page.getByRole('button', { name: 'Sync Now' }).click();
  await expect(page.getByText('This account is syncing…')).toBeVisible();
});

test('problems that need the member come first, and can be solved from there', async ({ page, sample }) => {
  // The data is replaced before the sign-in, so that the session begins with the expired link.
  await sample.reset({ variants: ['expired-link'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/accounts');
  // Only describes where to look. The same locator therefore serves on both loads of the list.
  const first = card(page, 'Needs your attention');
  // Somebody who has left the bank can't sign in there any more.
  await first.getByRole('link', { name: 'Harbor Rewards Card' }).click();
  await expect(page.getByRole('button', { name: 'Stop syncing' })).toBeVisible();
  await page.goto('/accounts');
  await first.getByRole('button', { name: 'Fix Issue: Harbor Rewards Card' }).click();
  // A button inside the frame shows that its content has loaded; the iframe element alone could
  // still be empty.
  await expect(page.frameLocator('iframe[title="Link your accounts"]').getByRole('button').first()).toBeVisible();
});

test('a problem at the bank is explained, without a button that could not help', async ({ page, sample }) => {
  await sample.reset({ variants: ['bank-issue'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/accounts');
  await page.getByRole('button', { name: 'What is wrong with Harbor Rewards Card' }).click();
  await expect(page.getByText('Harbor Bank is working on its systems.')).toBeVisible();
  // The pattern fits any button whose name ends with the card's. The one match is the question
  // clicked above, so there is no "Fix Issue: Harbor Rewards Card" beside it.
  await expect(page.getByRole('button', { name: /Harbor Rewards Card$/ })).toHaveCount(1);
});

test('without accounts there is an offer, and after a failure a way to try again', async ({ page, sample }) => {
  await sample.reset({ variants: ['empty'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/accounts');
  await expect(card(page, 'Investments')).toContainText('You have no investment accounts synced.');
  await page.getByRole('button', { name: 'Add Bank Account' }).click();
  await expect(dialog(page)).toBeVisible();
  // One entry for the first request and one for its repetition. Retry then gets the real report.
  await sample.faults([
    { name: 'get-report', status: 500 },
    { name: 'get-report', status: 500 },
  ]);
  await page.goto('/accounts');
  await expect(page.getByText('There was an error in trying to retrieve your accounts')).toBeVisible();
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(card(page, 'Bank Accounts')).toBeVisible();

  // The bureau leaves out groups without accounts.
  await sample.faults([{ name: 'get-report', answer: { accounts: {} } }]);
  // This report has no groups at all, not even empty ones. The page must take a missing group for
  // an empty one and still show the cash.
  await page.goto('/accounts');
  await expect(card(page, 'Cash in Hand')).toBeVisible();
});

test('a loan in the report is matched with one synced account, and no two loans with the same account', async ({
  signedIn: page,
  sample,
}) => {
  // The options are searched in the whole page and not within the combobox, since an open list
  // need not be drawn inside it.
  const choose = async (loan: string, account: string) => {
    await page.getByRole('combobox', { name: loan }).click();
    await page.getByRole('option', { name: account }).click();
  };
  await open(page, 'Harbor Rewards Card');
  await page.getByRole('link', { name: 'Change match' }).click();
  // The second card still holds this account, so for a moment two loans claim the same one.
  // Setting the other to "Not matched" resolves that, in whichever order the member does it.
  await choose('Harbor Rewards Card', 'Northstar Cash Card');
  await expect(page.getByRole('alert').first()).toContainText('You cannot have more than one');
  await choose('Northstar Cash Card', 'Not matched');
  await expect(page.getByText('You cannot have more than one')).toBeHidden();
  // As with the balance, two failures make one visible error, and the second Save sends the same
  // choices again.
  await sample.faults([{ name: 'POST budgeting/accounts/matches', status: 500, times: 2 }]);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('alert').last()).not.toBeEmpty();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Harbor Rewards Card');
  await page.goto('/accounts');
  // The first card now shows the balance of the account that it was matched with. Its former
  // account belongs to no loan any more and moves to the other accounts, with a link to match it.
  await expect(card(page, 'Credit Cards')).toContainText('$642.15');
  await expect(card(page, 'Other Accounts').getByRole('link', { name: 'Match accounts' })).toBeVisible();
});

test('the next payment can be corrected, and a bill that was paid elsewhere is no longer overdue', async ({
  page,
  sample,
}) => {
  // The date comes first because the expected due date hangs on it: seen from Dec 21, 2026, the
  // next payment is due on Jan 6, 2027.
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({ variants: ['by-hand'] });
  await page.goto('/');
  await signIn(page, 'monthly');
  await open(page, 'Harbor Rewards Card');
  const bill = page.locator('upcoming-payment');
  await expect(bill).toContainText('by Jan 6, 2027');
  await bill.getByRole('button', { name: 'Edit as needed' }).click();
  // An empty field must not be saved as zero; the form asks for an amount above $0.
  await bill.getByLabel('Monthly payment').fill('');
  await bill.getByRole('button', { name: 'Save' }).click();
  await expect(bill).toContainText('Please enter an amount above $0.');
  await bill.getByLabel('Monthly payment').fill('120.5');
  await bill.getByRole('button', { name: 'Save' }).click();
  await expect(bill).toContainText('The amount due is provided by you.');

  // The name is a pattern with :id in it, so the faults below meet the change of a rule without
  // knowing its id.
  const change = 'POST budgeting/rules/subscription-rules/:id';
  const reminder = bill.getByRole('switch', { name: 'Send me a reminder' });
  await sample.faults([{ name: change, status: 500, times: 2 }]);
  await reminder.click();
  // The message is awaited before the switch is checked. By then the change has been refused, and
  // the switch must have gone back to "off".
  await expect(page.locator('mat-snack-bar-container')).toBeVisible();
  await expect(reminder).not.toBeChecked();

  // What is chosen while the last choice is being saved is saved as well, even if the member leaves at once.
  await sample.faults([{ name: change, delay: 1500, times: 9 }]);
  // Each save now takes at least a second and a half, which leaves time for the next two choices
  // and for Back while the first is still on its way.
  await reminder.click();
  await bill.getByRole('checkbox', { name: 'By email' }).click();
  await bill.getByRole('combobox', { name: 'Alert' }).click();
  await page.getByRole('option', { name: '7 days before' }).click();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  // The toast about the refused change may still be on its way out.
  await expect(page.getByText(/^\s*The upcoming payment was changed\./)).toBeVisible();
  // Loads the account anew, so all three choices are read from what was saved.
  await open(page, 'Harbor Rewards Card');
  await expect(reminder).toBeChecked();
  await expect(bill.getByRole('checkbox', { name: 'By email' })).not.toBeChecked();
  await expect(bill).toContainText('7 days before');

  // By Feb 10 the January date has passed. The amount that was entered in December must still hold
  // for the later payment.
  await sample.clock({ now: '2027-02-10T15:00:00Z' });
  await open(page, 'Harbor Rewards Card');
  await expect(bill).toContainText('$120.50');
  // The credit report says that a payment is missing.
  await open(page, 'Summit Personal Loan');
  await bill.getByRole('button', { name: 'Mark it as paid' }).click();
  // Marking the bill as paid moves it on to the next date. That is awaited first, so "overdue"
  // isn't just missing while the panel is being redrawn.
  await expect(bill).toContainText('by Feb 28, 2027');
  await expect(bill).not.toContainText('overdue');
});

test('a payment that the member enters or corrects shows in its account at once', async ({ signedIn: page }) => {
  await open(page, 'Cash');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  await dialog(page).getByLabel('Amount').fill('7.35');
  await dialog(page).getByLabel('Merchant Name').fill('Flea Market');
  await dialog(page).getByRole('combobox', { name: 'Category' }).click();
  // The categories are buttons, not options, and are looked for in the page as a whole.
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The cash was $84.00: less 7.35, that leaves $76.65.
  await expect(page.getByText('$76.65')).toBeVisible();
  await page.getByRole('button', { name: 'Flea Market' }).click();
  await page.getByLabel('Amount').fill('17.35');
  await page.getByRole('button', { name: 'Save' }).click();
  // The corrected amount replaces the old one: 84.00 less 17.35 is $66.65. Taking it off on top of
  // the first would give $59.30.
  await expect(page.getByText('$66.65')).toBeVisible();
});

test('what the member enters on the page of a home loan is a payment to it', async ({ signedIn: page }) => {
  await open(page, 'Beacon Home Lending');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  await dialog(page).getByLabel('Amount').fill('120');
  // The lender is filled in from the page that the dialog was opened on, so just the account that
  // pays is left to choose.
  await expect(dialog(page).getByRole('combobox', { name: 'Lender' })).toHaveText('Beacon Home Lending');
  await dialog(page).getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Everyday Checking' }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The amount was typed without a sign. On the page of the loan it counts as money received,
  // hence the plus.
  await expect(page.locator('recent-transaction')).toContainText('+$120.00');
});

// Makes one test for a home loan and one for a card, as a payment has to reach the page of either
// kind of debt.
for (const debt of ['Beacon Home Lending', 'Northstar Cash Card'])
  test(`a payment to ${debt} that is not linked shows on its page, too`, async ({ page, sample }) => {
    await sample.reset({ variants: ['empty', 'paid'] });
    await page.goto('/');
    await signIn(page);
    await open(page, debt);
    await page.getByRole('button', { name: 'Add Transaction' }).click();
    await dialog(page).getByRole('button', { name: 'Add transactions manually' }).click();
    await dialog(page).getByLabel('Amount').fill('120');
    // Entered as a transfer, the payment names both sides: the debt under "To" and the cash under
    // "From".
    await dialog(page).getByText('Transfer', { exact: true }).click();
    await dialog(page).getByRole('combobox', { name: 'To' }).click();
    await page.getByRole('option', { name: debt }).click();
    await dialog(page).getByRole('combobox', { name: 'From' }).click();
    // Must be exact, because "Cash" is also part of "Northstar Cash Card".
    await page.getByRole('option', { name: 'Cash', exact: true }).click();
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(page.locator('recent-transaction')).toContainText('+$120.00');
  });

test('the first transaction of an account that is not linked makes it a manual one', async ({ page, sample }) => {
  await sample.reset({ variants: ['empty', 'paid'] });
  await page.goto('/');
  await signIn(page);
  await open(page, 'Harbor Rewards Card');
  await page.getByRole('button', { name: 'Add Transaction' }).click();
  await dialog(page).getByRole('button', { name: 'Add transactions manually' }).click();
  // The account is already chosen, although it has no link and no transactions of its own yet.
  await expect(dialog(page).getByRole('combobox', { name: 'Account' })).toHaveText('Harbor Rewards Card');
  await dialog(page).getByLabel('Amount').fill('7.35');
  await dialog(page).getByLabel('Merchant Name').fill('Flea Market');
  await dialog(page).getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('recent-transaction')).toContainText('Flea Market');
});

test('a mortgage pays for one home at a time', async ({ signedIn: page }) => {
  await open(page, 'Beacon Home Lending');
  const home = page.getByRole('region', { name: 'Home value' });
  await expect(home).toContainText('$196,500');
  await home.getByRole('combobox').click();
  await page.getByText('Add Property').click();
  await dialog(page).getByLabel('Name').fill('Cabin');
  await dialog(page).getByLabel('Current value').fill('90000');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The new property is chosen as soon as it is saved, so its value takes the place of $196,500
  // without another click.
  await expect(home).toContainText('The value you have provided for this property is $90,000.');

  await home.getByRole('combobox').click();
  await page.getByRole('option', { name: '418 Juniper St' }).click();
  await expect(home).toContainText('$196,500');
  // The reload shows that going back to the first home was saved and not merely displayed.
  await page.reload();
  await expect(home).toContainText('$196,500');
});

test('an account stops following its bank, and keeps its balance and transactions', async ({ signedIn: page }) => {
  await stopSyncing(page, 'b10427-checking');
  // After a reload the page has to know from the saved data that the account no longer follows its
  // bank.
  await page.reload();
  await expect(page.getByRole('button', { name: 'Sync Account' })).toBeVisible();

  // From now on, the member enters its transactions, or links the bank again.
  const add = page.getByRole('button', { name: 'Add a transaction' });
  // The same button leads to both ways. The first ends at the form for typing and is cancelled, so
  // that the second can start from a closed dialog.
  await add.click();
  await dialog(page).getByRole('button', { name: 'Add transactions manually' }).click();
  await expect(dialog(page).getByLabel('Amount')).toBeVisible();
  await dialog(page).getByRole('button', { name: 'Cancel' }).click();
  await add.click();
  await dialog(page)
    .getByRole('button', { name: /by syncing your account/ })
    .click();
  await expect(page.frameLocator('iframe[title="Link your accounts"]').getByRole('button').first()).toBeVisible();
});

test('a manual investment account accepts new holdings, and can be deleted', async ({ signedIn: page }) => {
  await open(page, 'Old 401(k)');
  await page.getByRole('button', { name: 'Add Holding' }).click();
  await dialog(page).getByRole('combobox', { name: 'Type of holding' }).click();
  await page.getByRole('option', { name: 'Cash' }).click();
  await expect(dialog(page).getByRole('combobox', { name: 'Account' })).toHaveText('Old 401(k)');
  await dialog(page).getByLabel('Amount').fill('250');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The amount stands beside the heading and not in it, so the check goes one element up with
  // "..".
  await expect(page.getByRole('heading', { name: 'Cash' }).locator('..')).toContainText('$250.00');
  await expect(card(page, 'Current balance')).toContainText('$8,470.00');

  await page.getByRole('button', { name: 'Delete Account' }).click();
  await dialog(page).getByRole('button', { name: 'Delete' }).click();
  // Unlike the card that was opened from the net worth report, this account was opened from the
  // list, and deleting it leads back there.
  await expect(page.getByRole('heading', { level: 1, name: 'Accounts' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Old 401(k)' })).toBeHidden();
});

test('a card says what would cost less, and its rewards are saved as the member enters them', async ({
  signedIn: page,
}) => {
  await open(page, 'Harbor Rewards Card');
  await expect(card(page, 'Save on This Card')).toContainText('In place of your Harbor Rewards Card');
  const savings = card(page, 'Savings Details');
  // The options need an exact match, as a short one such as "No" could be part of another option's
  // text.
  const choose = async (name: string, option: string) => {
    await savings.getByRole('combobox', { name }).click();
    await page.getByRole('option', { name: option, exact: true }).click();
  };
  await savings.getByRole('button', { name: 'Answer the questions' }).click();
  await choose('Does it give more on some purchases?', 'Yes');
  // This combobox is recognised by the text that it shows, since the others on the card are open
  // to the same role.
  await savings.getByRole('combobox').filter({ hasText: 'Add a category' }).click();
  await page.getByRole('option', { name: 'Travel' }).click();
  // A new category starts at 2. The test then enters 3, so that after the reload a saved answer
  // can be told from the starting value.
  await expect(savings.getByLabel('Travel')).toHaveValue('2');
  await savings.getByLabel('Travel').fill('3');
  await savings.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Your answers are saved.')).toBeVisible();
  await page.reload();
  await savings.getByRole('button', { name: 'Answer the questions' }).click();
  await expect(savings.getByLabel('Travel')).toHaveValue('3');
  // For a card that is no longer used there is nothing to save, so the suggestion has to go once
  // this is stored.
  await choose('Do you still use this card?', 'No');
  await savings.getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'Save on This Card')).toBeHidden();
});

test('without Premium, a linked account says that its updates are paused, and takes a typed balance', async ({
  page,
  sample,
}) => {
  // This variant has the linked account but not the plan that pays for its updates.
  await sample.reset({ variants: ['basic'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/accounts/b10427-checking');
  await expect(page.getByText('Updates from your bank are paused.')).toBeVisible();
  // The notice is awaited first, so the missing button belongs to a page that has loaded.
  await expect(page.getByRole('button', { name: 'Sync Now' })).toBeHidden();
  await page.getByRole('button', { name: 'Update the balance' }).click();
  // The account is still linked, and yet a typed balance is accepted while the bank sends none.
  await dialog(page).getByLabel('Balance').fill('120.50');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'Current balance')).toContainText('$120.50');
  await page.getByRole('button', { name: 'Upgrade to Premium' }).click();
  // The offer must name the reason it was opened for, which is syncing, and not just the plan in
  // general.
  await expect(dialog(page)).toContainText('Automatic Financial Account Sync comes with Quillfin Premium');
});
