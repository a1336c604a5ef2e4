/*
 * Plays through the life of a credit account: opening it, paying, autopay, overdue payments,
 * statements, reported bills, purchases and closing. Most tests begin with a signed-in member on a
 * fixed date, because due dates, weekends and reviews depend on the day; the others prepare their
 * own member and variant of the data. Time passes by moving the service's clock and loading a page
 * again. Lost answers and refusals are injected to see that money moves once and that nothing
 * changes on a refusal.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test as base } from './sample.ts';

/**
 * Exact names matter here, since 'Credit account' and similar titles could otherwise match longer
 * ones as well.
 */
const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const dialog = (page: Page) => page.getByRole('dialog');
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * Looks for the button inside the dialog, which keeps apart buttons that the page behind it may
 * also have, such as Cancel or Make Payment.
 */
const answer = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).click();

/**
 * Adds two fixtures to the shared test. A test that doesn't ask for member gets neither its date
 * nor its sign-in, and has to do both itself.
 */
const test = base.extend<{ member: Page; sent: (name: string) => Promise<Record<string, unknown>[]> }>({
  member: async ({ page, sample }, use) => {
    // This is a Monday, at ten in New York.
    await sample.clock({ now: '2026-12-21T15:00:00Z' });
    // The reset follows the clock, so that the sample data is laid out around the chosen day. Both
    // come before the first page is loaded.
    await sample.reset({});
    await page.goto('/');
    await signIn(page);
    await use(page);
  },
  // Returns the data of the calls with one name, in the order they were made. It reads them when
  // it is called, so it belongs after the step being checked.
  sent: async ({ sample }, use) =>
    use(async (name) => (await sample.calls()).filter((call) => call.name === name).map(({ data }) => data)),
});

test('a payment is made once, on a business day, and never for more than is owed', async ({ member: page, sample }) => {
  await page.goto('/credit-builder');
  await expect(section(page, 'Amount due')).toContainText('$25.00');
  await tap(page, 'Make Payment');
  const amount = page.getByRole('textbox', { name: 'Amount' });
  // The digits are typed without a decimal point and mean 4,199 dollars, not 41.99. The warning
  // appears while typing.
  await amount.pressSequentially('4199');
  await expect(page.getByText('higher than your current balance of $41.99')).toBeVisible();
  // Enter must not send the payment: the focus stays in the field, and the amount remains there to
  // be corrected.
  await amount.press('Enter');
  await expect(amount).toBeFocused();
  await expect(amount).toHaveValue('$4,199');
  await amount.fill('16.99');
  // Christmas is followed by a weekend.
  const pay_on = page.getByLabel('Pay on');
  // December 25, 2026 is a Friday and a holiday, so the next business day is Monday the 28th. The
  // message gives that day at once, but the field keeps what was typed until the member leaves it.
  await pay_on.pressSequentially('12252026');
  await expect(pay_on).toHaveValue('2026-12-25');
  await expect(page.getByText('Your payment is scheduled for Dec 28, 2026.')).toBeVisible();
  await pay_on.blur();
  await expect(pay_on).toHaveValue('2026-12-28');

  // The payment is made but its answer is lost. One tap must still lead to the row in the list,
  // without an error and without a second tap.
  await sample.faults([{ name: 'POST creditaccount/SchedulePayment', drop: 'after' }]);
  await tap(page, 'Schedule Payment');
  const rows = section(page, 'Upcoming payments already scheduled').getByRole('listitem');
  await expect(rows).toContainText(['$25.00 Payment', '$16.99 Payment']);
  // Of the balance of 41.99, the payment of 16.99 is already scheduled, which leaves 25.00; one
  // cent more is refused. The other scheduled payment of $25.00 doesn't lower this limit.
  await amount.fill('25.01');
  await tap(page, 'Schedule Payment');
  await expect(page.getByText('You can pay up to $25.00, with the payments that are scheduled.')).toBeVisible();

  // The first round declines the question and the second confirms it, so the dialog is shown not
  // to cancel anything by merely opening.
  await tap(page, 'Cancel the payment of $16.99');
  await answer(page, 'Keep it');
  await expect(dialog(page)).toBeHidden();
  await tap(page, 'Cancel the payment of $16.99');
  await answer(page, 'Cancel');
  await expect(rows).toContainText(['$25.00 Payment', 'Canceled']);
  // A canceled payment stays in the list, and its button now restores it.
  await tap(page, 'Enable the payment of $16.99');
  await expect(rows).toContainText(['$25.00 Payment', '$16.99 Payment']);
});

test('nothing is paid without the account that the member chose', async ({ member: page, sample }) => {
  await page.goto('/accounts/b10427-checking');
  // The warning also has to appear where the account is unlinked, not just in the settings of the
  // credit account. Cancelling here leaves the account for the removal below.
  await tap(page, 'Stop syncing');
  await expect(dialog(page)).toContainText('Nothing will be paid until you choose another account');
  await answer(page, 'Cancel');

  await page.goto('/credit-builder?tab=credit_reporting');
  await tap(page, 'Remove Everyday Checking');
  await expect(dialog(page)).toContainText('Nothing will be paid until you choose another account');
  await answer(page, 'Remove');
  await tap(page, 'Previously Reported');
  await expect(section(page, 'Previously reported')).toContainText('Lakeline Power');
  await expect(section(page, 'Reporting Issues')).toBeHidden();

  // This is after the day on which autopay would have paid.
  await sample.clock({ now: '2026-12-30T15:00:00Z' });
  await page.goto('/credit-builder');
  // The balance is unchanged although the due day has passed, which proves that no other account
  // was charged in place of the removed one.
  await expect(section(page, 'Credit account')).toContainText('Balance $41.99');
  await page.getByRole('link', { name: 'Choose an Account' }).click();
  await tap(page, 'Sync Another Checking Account');
  // Linking takes place in a frame of its own, which page locators don't reach into without
  // frameLocator.
  await page
    .frameLocator('iframe[title="Link your accounts"]')
    .getByRole('button', { name: 'Link all accounts' })
    .click();
  await dialog(page).getByText('Summit Personal Loan').click();
  await answer(page, 'Continue');
  await answer(page, 'Ok');
  await page.getByLabel('Lakeside Checking').check();
  await tap(page, 'Save');
  await expect(section(page, 'Credit account')).toBeVisible();
  await page.goto('/credit-builder/payment');
  // A full payment of the balance from the newly chosen account shows that the choice has taken
  // effect.
  await expect(section(page, 'Paid from')).toContainText('Lakeside Checking');
  await page.getByRole('textbox', { name: 'Amount' }).fill('41.99');
  await tap(page, 'Schedule Payment');
  await expect(section(page, 'Upcoming payments already scheduled')).toContainText('$41.99 Payment');
});

test('a refused cancellation is reported, and changes nothing', async ({ member: page, sample }) => {
  await page.goto('/credit-builder');
  const refused = { error: true, message: 'Not today.' };
  await sample.faults([{ name: 'POST creditaccount/CancelScheduledPayment', answer: refused }]);
  // The refused attempt. The scheduled payment must still be listed afterwards, and the same steps
  // succeed once the refusal has been used up.
  await tap(page, 'Cancel the payment of $25.00');
  await expect(dialog(page)).toContainText('your scheduled payment of $25.00 on Dec 27, 2026?');
  await answer(page, 'Cancel');
  await expect(dialog(page)).toContainText('Not today.');
  await answer(page, 'Got it');
  await expect(section(page, 'Latest activity')).toContainText('Scheduled payment');
  await tap(page, 'Cancel the payment of $25.00');
  await answer(page, 'Cancel');
  await expect(section(page, 'Latest activity')).not.toContainText('Scheduled payment');
});

test('autopay ends only after it is confirmed and saved', async ({ member: page, sent }) => {
  await page.goto('/credit-builder/payment');
  await tap(page, 'edit settings');
  const autopay = page.getByRole('switch', { name: 'Autopay' });
  // Cancelling the question must turn the switch back on, and confirming it merely changes the
  // form; nothing is stored before Save.
  await autopay.click();
  await answer(page, 'Cancel');
  await expect(autopay).toBeChecked();
  await autopay.click();
  await answer(page, 'Disable');
  await expect(autopay).not.toBeChecked();
  // Leaving with an unsaved change asks first, and Keep editing returns to the form with the
  // switch still off.
  await tap(page, 'Back');
  await answer(page, 'Keep editing');
  await tap(page, 'Save');
  await expect(page.getByRole('heading', { name: 'Make a Payment' })).toBeVisible();
  await expect(page.getByText('Friendly reminder')).toBeHidden();
  await expect(section(page, 'Upcoming payments already scheduled')).toBeHidden();
  // Takes the first recorded call. If the switch itself had already sent something, its data would
  // show up here. The request id varies, so any text will do, but no further fields are accepted.
  const [settings] = await sent('POST creditaccount/UpdateAutopaySettings');
  expect(settings).toEqual({ autopayOptIn: false, requestId: expect.any(String) });
});

test('a missed payment is overdue on every page until it is made', async ({ member: page, sample }) => {
  // Autopay has to be off first; otherwise it would pay on the due day and nothing could become
  // overdue.
  await page.goto('/credit-builder/autopay-settings');
  await page.getByRole('switch', { name: 'Autopay' }).click();
  await answer(page, 'Disable');
  await tap(page, 'Save');
  await expect(page.getByRole('heading', { name: 'Autopay' })).toBeHidden();
  await sample.clock({ now: '2027-03-02T15:00:00Z' });
  // The words and the date may be in separate elements or on separate lines, so any amount of
  // white space between them is accepted, and none.
  const since = /past due since\s*Jan 5, 2027/i;
  for (const path of ['/credit-builder', '/accounts/t10427-3']) {
    await page.goto(path);
    await expect(page.getByRole('main')).toContainText(since);
  }
  await page.goto('/tasks');
  await tap(page, "Let's Start");
  // From January 5 to March 2, 2027 there are 26 days left in January, 28 in February and 2 in
  // March, which makes 56.
  await expect(page.getByRole('row', { name: /Quillfin Credit Account/ })).toContainText('56 days');
  await page.goto('/store');
  await page.getByRole('button', { name: /A First Home/ }).click();
  await expect(dialog(page)).toContainText(since);

  // The store offers the payment in place of the purchase while the account is overdue. Once a
  // payment of the full balance is scheduled, the same product can be bought again.
  await answer(page, 'Make Payment');
  await page.getByRole('textbox', { name: 'Amount' }).fill('41.99');
  await tap(page, 'Schedule Payment');
  await expect(section(page, 'Upcoming payments already scheduled')).toContainText('$41.99 Payment');
  await page.goto('/store');
  await page.getByRole('button', { name: /A First Home/ }).click();
  await expect(dialog(page)).toContainText('Buy Now for $24.50');
});

test('statements show their period, and can be downloaded', async ({ member: page }) => {
  await page.goto('/credit-builder');
  await tap(page, 'View Statements');
  await expect(section(page, 'Details')).toContainText('Nov 12, 2026 - Dec 11, 2026');
  // The payment belongs to the day after the period: the statement closes on December 11, and its
  // amount is due to be paid on the 27th.
  await expect(section(page, 'Details')).toContainText('$25 payment scheduled on Dec 27, 2026');
  await page.getByRole('combobox', { name: 'Statement' }).click();
  await page.getByRole('option', { name: 'Jun 2026' }).click();
  // The label and its value are neighbouring elements, and their texts are joined without a space.
  await expect(section(page, 'Details')).toContainText('Opened DateMay 11, 2026');
  await expect(section(page, 'Activity')).toContainText('Budget Workbook');
});

test('an account is opened step by step, and a member who leaves continues at the same step', async ({
  page,
  sample,
}) => {
  // The same member is on the free plan without this variant, and would be offered an upgrade
  // instead of the first step.
  await sample.reset({ variants: ['paid'] });
  await page.goto('/');
  await signIn(page, 'sharer');
  await page.goto('/credit-builder');
  await tap(page, 'Get Started');
  await tap(page, 'Continue');
  await expect(page.getByText('Please add your phone number.')).toBeVisible();
  await tap(page, 'Add phone number');
  await dialog(page).getByLabel('Mobile phone number').fill('2125550177');
  await answer(page, 'Continue');
  await dialog(page).getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await answer(page, 'Continue');
  // The code has one box per digit. Typing starts in the first, and the page has to move on from
  // box to box by itself.
  await page.getByRole('group', { name: 'Code' }).getByRole('textbox').first().click();
  await page.keyboard.type('135790');
  await expect(page.getByText('(212) 555-0177')).toBeVisible();
  await tap(page, 'Continue');
  await expect(page.getByLabel('I have read the terms')).toBeVisible();
  await tap(page, 'Continue');
  await expect(page.getByText('Please agree to the terms first.')).toBeVisible();
  // The reload stands for leaving. The member comes back to the terms and not to the first step,
  // but still has to tick the box, because consent that wasn't submitted isn't kept.
  await page.reload();
  await page.getByLabel('I have read the terms').check();
  await tap(page, 'Continue');
  await expect(page.getByLabel('Lakeshore Checking')).toBeChecked();
  await tap(page, 'Continue');
  await page.getByLabel('I authorize Quillfin').check();
  await tap(page, 'Open My Account');
  // Opening the account takes longer than the usual wait for an expectation, so this one gets 20
  // seconds.
  await expect(page.getByText('Your Quillfin Credit Account is open')).toBeVisible({ timeout: 20_000 });
  await tap(page, 'Go to Credit Account');
  await expect(section(page, 'Credit account')).toContainText('Credit Limit $500.00');
});

test('bills are reported with the member’s consent, and others can be added', async ({ member: page }) => {
  await page.goto('/credit-builder?tab=credit_reporting');
  await expect(section(page, 'Eligible Bills')).toContainText('We found 1 bill eligible');
  await tap(page, 'Enable Credit Builder');
  await expect(section(page, 'We will report')).toContainText('Clearline Fiber');
  // This second button of the same name sends the consent. Without the tick it must explain what
  // is missing and report nothing.
  await tap(page, 'Enable Credit Builder');
  await expect(page.getByText('Please agree first.')).toBeVisible();
  await page.getByLabel('I agree that Quillfin reports').check();
  await tap(page, 'Enable Credit Builder');
  await expect(section(page, 'Currently Reported')).toContainText('Clearline Fiber');

  await tap(page, 'ADD gas bill');
  await page.getByLabel('Greenleaf Market').check();
  await tap(page, 'Continue');
  await page.getByLabel('I certify that I am not already reporting').check();
  await tap(page, 'Add Bill');
  await answer(page, 'Got It');
  await expect(section(page, 'Pending Merchants')).toContainText('Greenleaf Market');
  // After a reload the bill is still pending, but the message that confirmed it must not open
  // again.
  await page.reload();
  await expect(section(page, 'Pending Merchants')).toBeVisible();
  await expect(dialog(page)).toBeHidden();

  // Ending the consent moves the bills from the current to the previous ones, which sit behind a
  // button of their own.
  await tap(page, 'Disable Credit Builder');
  await answer(page, 'Disable');
  await expect(section(page, 'Currently Reported')).toBeHidden();
  await tap(page, 'Previously Reported');
  await expect(section(page, 'Previously reported')).toContainText('Lakeline Power');

  // Without consent, this asks for it first.
  await tap(page, 'ADD gas bill');
  await page.getByLabel('I agree that Quillfin reports').check();
  await tap(page, 'Enable Credit Builder');
  await expect(page.getByLabel('Greenleaf Market')).toBeVisible();
  // The consent counts from the moment it is given, even if the member then goes back without
  // adding the gas bill.
  await tap(page, 'Back');
  await expect(section(page, 'Currently Reported')).toContainText('Clearline Fiber');
});

test('members who first have to link an account see which bills it pays before they agree', async ({
  page,
  sample,
}) => {
  // A member without linked accounts, on a plan that includes this feature.
  await sample.reset({ variants: ['empty', 'paid'] });
  await page.goto('/');
  await signIn(page, 'sharer');
  await page.goto('/credit-builder?tab=credit_reporting');
  await tap(page, 'ADD phone bill');
  await tap(page, 'Sync Checking Account');
  await page.frameLocator('iframe').getByRole('button', { name: 'Link all accounts' }).click();
  await dialog(page).getByLabel('Summit Personal Loan').check();
  await answer(page, 'Continue');
  await answer(page, 'Ok');
  await expect(dialog(page)).toContainText('We are looking for bills');
  // The search goes on when its dialog is closed, and asking for the bill again shows the running
  // search instead of starting over with linking.
  await page.keyboard.press('Escape');
  await tap(page, 'ADD phone bill');
  await expect(dialog(page)).toContainText('We are looking for bills');
  // The result appears on the page without a reload, after a search that may take longer than the
  // default wait.
  await expect(section(page, 'Eligible Bills')).toContainText('We found 2 bills eligible', { timeout: 20_000 });
});

test('rent that does not look like rent is asked about, and a mortgage rules it out', async ({ member: page }) => {
  await page.goto('/credit-builder/add?type=rent');
  // A pharmacy serves as a payee that doesn't look like a landlord, so the question is raised.
  await page.getByLabel('Willow Pharmacy').check();
  await tap(page, 'Continue');
  await expect(dialog(page)).toContainText('Are you sure this is a rent payment?');
  await answer(page, 'Yes, this is my rent');
  await expect(page.getByText('Rent can’t be reported while you have an active mortgage.')).toBeVisible();
  // The member stays at the choice of payments, as the mortgage rules out the rent whatever was
  // answered.
  await expect(page.getByRole('button', { name: 'Continue' })).toBeVisible();
});

test('a lease proves that payments are rent', async ({ page, sample }) => {
  // This variant has no mortgage in the way, so the same payee gets past the question and a
  // document is asked for.
  await sample.reset({ variants: ['renter'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/credit-builder/add?type=rent');
  await page.getByLabel('Willow Pharmacy').check();
  await tap(page, 'Continue');
  await answer(page, 'Yes, this is my rent');
  await page.getByLabel('I certify that this rent payment').check();
  await tap(page, 'Add Bill');
  await expect(page.getByText('Please attach a document first.')).toBeVisible();
  // The path is relative to the directory in which the tests are started. Any existing file would
  // do, as the test looks only at its name.
  await page.locator('input[type=file]').setInputFiles('docs/sign-in.png');
  await expect(page.getByRole('button', { name: 'Open sign-in.png' })).toBeVisible();

  // It is still there after a second look at the payments, and after an answer that was lost.
  await tap(page, 'Change');
  await tap(page, 'Continue');
  await answer(page, 'Yes, this is my rent');
  await page.getByLabel('I certify that this rent payment').check();
  // All answers are lost until the faults are cleared, so the page can't find out by itself
  // whether the bill was added.
  await sample.faults([{ name: 'POST creditaccount/AddBill', drop: 'after', times: 99 }]);
  await tap(page, 'Add Bill');
  await expect(page.getByRole('alert').filter({ hasText: "We couldn't tell" })).toBeVisible();
  await sample.faults([]);
  // The second attempt may find the bill already added. The member must see the usual confirmation
  // and not a complaint about a duplicate.
  await tap(page, 'Add Bill');
  await answer(page, 'Got It');
  await expect(section(page, 'Pending Merchants')).toContainText('Willow Pharmacy');
});

test('an added bill is reported after its review, or on hold until it is corrected', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  // With this variant one bill is already on hold, next to the rent that the test adds.
  await sample.reset({ variants: ['renter', 'review'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/credit-builder/add?type=rent');
  // What can be the rent comes first.
  await page.getByRole('radio', { name: 'Riverside Apartments' }).and(page.getByRole('radio').first()).check();
  await tap(page, 'Continue');
  await page.getByLabel('I certify that this rent payment').check();
  await tap(page, 'Add Bill');
  await answer(page, 'Got It');
  await expect(section(page, 'Pending Merchants')).toContainText('Riverside Apartments');
  await expect(section(page, 'On Hold')).toContainText('This doesn’t look like the company that sends your gas bill.');
  // A gas bill on hold doesn't count as added, so the member can still choose another one.
  await expect(page.getByRole('button', { name: 'ADD gas bill' })).toBeVisible();
  // The review ends with the passing of time: two days later the rent has moved from the pending
  // to the reported bills.
  await sample.clock({ now: '2026-12-23T15:00:00Z' });
  await page.reload();
  await expect(section(page, 'Currently Reported')).toContainText('Riverside Apartments');
  await expect(section(page, 'Pending Merchants')).toBeHidden();
});

test('a product is bought once, on the credit account', async ({ member: page, sample }) => {
  await page.goto('/store');
  await page.getByRole('button', { name: /A First Home/ }).click();
  // The purchase is made but its answer is lost, which is when a careless repetition would charge
  // the member twice.
  await sample.faults([{ name: 'POST creditaccount/BuyProduct', drop: 'after' }]);
  await answer(page, 'Buy Now for $24.50');
  await expect(dialog(page)).toContainText('Thank you for your purchase!');
  await answer(page, 'Back to Store');
  await page.getByRole('radio', { name: 'Past Purchases' }).click();
  // Exactly one entry, and below the balance agrees: 41.99 + 24.50 = 66.49. A second charge would
  // give 90.99.
  await expect(page.getByRole('button', { name: /A First Home/ })).toHaveCount(1);
  await page.goto('/credit-builder');
  await expect(section(page, 'Credit account')).toContainText('Balance $66.49');
});

test('a balance has to be paid before the account is closed', async ({ member: page }) => {
  await page.goto('/credit-builder');
  await tap(page, 'clicking here');
  await expect(dialog(page)).toContainText('your balance of $41.99 is paid');
  // The dialog leads to the payment and doesn't close the account while something is owed.
  await answer(page, 'Make Payment');
  await expect(page.getByRole('heading', { name: 'Make a Payment' })).toBeVisible();
});

test('members of the free plan are offered Premium', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'sharer');
  await page.goto('/credit-builder');
  await tap(page, 'Get Started');
  await expect(dialog(page)).toContainText('Premium');
  // Loading the page again gets rid of the offer, which would otherwise cover the link to the
  // store.
  await page.goto('/credit-builder');
  await tap(page, 'Visit the e-store');
  await page.getByRole('button', { name: /A First Home/ }).click();
  // The store can be visited on the free plan, and the limit is explained when a product is
  // opened.
  await expect(dialog(page)).toContainText("Accounts on the Basic plan aren't allowed to make purchases.");
});
