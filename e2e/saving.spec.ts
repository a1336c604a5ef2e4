/*
 * Checks that what a member saves takes effect once and is reported truthfully, whatever happens
 * to the answer, the session or the page in the meantime. Most tests open a form, arrange a fault
 * through the sample, save, and then act before or after the answer comes. The faults are set
 * after the page has what it needs, so that they hit the save or the load that follows it. Payment
 * tests start from a fixed clock and fresh data, because they count payments of the same amount.
 * The later tests follow typed text through closed dialogs, other tabs, outside links and ended
 * sessions.
 */
import { expect, type Page } from '@playwright/test';
import { phone } from './phone.ts';
import { go, signIn, test as base } from './sample.ts';

const dialog = (page: Page) => page.getByRole('dialog');
/**
 * The exact name matters, since Playwright otherwise also accepts buttons that merely contain the
 * text, in any case.
 */
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const toast = (page: Page) => page.locator('mat-snack-bar-container');
/**
 * Playwright runs this setup anew for each test that asks for the member, so a payment made in one
 * test doesn't add to the count in the next.
 */
const test = base.extend<{ member: Page }>({
  member: async ({ page, sample }, use) => {
    // A Monday, at ten in New York.
    await sample.clock({ now: '2026-12-21T15:00:00Z' });
    await sample.reset({});
    await page.goto('/');
    await signIn(page);
    await use(page);
  },
});

const schedule = 'POST creditaccount/SchedulePayment';
const payments = (page: Page) => page.getByRole('region', { name: 'Upcoming payments already scheduled' });
/**
 * This types the amount and submits. Tests that tap the button alone do so to prove that the form
 * kept its amount.
 */
const pay = async (page: Page) => {
  await page.getByRole('textbox', { name: 'Amount' }).fill('16.99');
  await tap(page, 'Schedule Payment');
};

test('a payment whose answer was lost is made once, even from a form that was left meanwhile', async ({
  member: page,
  sample,
}) => {
  await page.goto('/credit-builder/payment');
  // The request is carried out and only its answer is lost, which is why the payment shows up in
  // the list below. The high count keeps a repeated attempt from getting an answer either.
  await sample.faults([{ name: schedule, drop: 'after', times: 99 }]);
  await pay(page);
  await expect(page.getByRole('alert')).toHaveText(
    "We couldn't tell whether your payment of $16.99 was scheduled. Please check before you try again.",
  );
  await expect(payments(page)).toContainText('$16.99 Payment');
  // The form stays filled, so the member can try again without typing the amount anew.
  await expect(page.getByRole('textbox', { name: 'Amount' })).toHaveValue('$16.99');

  // Leaving a filled form brings up a question, so the move is awaited only after Discard has
  // answered it.
  const leaving = go(page, '/accounts');
  await tap(page, 'Discard');
  await leaving;
  await go(page, '/credit-builder/payment');
  await sample.faults([]);
  // This sends the same amount from a new form. The service has already made the first payment, so
  // a count of one after the reload shows that both attempts were taken as the same payment.
  await pay(page);
  await expect(toast(page)).toContainText('$16.99 will be paid');
  await page.reload();
  await expect(payments(page).getByText('$16.99 Payment')).toHaveCount(1);
  // Another one is another payment.
  await pay(page);
  await expect(payments(page).getByText('$16.99 Payment')).toHaveCount(2);
});

test('a payment whose answer was lost is made once, even if the member has to sign in again', async ({
  member: page,
  sample,
}) => {
  await page.goto('/credit-builder/payment');
  await sample.faults([{ name: schedule, drop: 'after', times: 99 }]);
  await pay(page);
  await expect(payments(page)).toContainText('$16.99 Payment');
  // Requests that are still running could meet the ended session first, and then the tap below
  // would not be what finds out.
  await page.waitForLoadState('networkidle');
  await sample.faults([]);
  await sample.session({ expiresIn: 0 });
  await tap(page, 'Schedule Payment');
  await signIn(page);

  // Nothing is typed again here: the amount has come back with the form after the sign-in.
  await tap(page, 'Schedule Payment');
  await expect(toast(page)).toContainText('$16.99 will be paid');
  await page.reload();
  await expect(payments(page).getByText('$16.99 Payment')).toHaveCount(1);
  // Still signed in, and another payment is another payment.
  await pay(page);
  await expect(payments(page).getByText('$16.99 Payment')).toHaveCount(2);
});

test('without a connection the form stays and says so, and one more tap is enough', async ({
  member: page,
  sample,
}) => {
  await page.goto('/credit-builder/payment');
  // The page has to be complete before the connection goes, or there would be no form to submit.
  await expect(payments(page)).toBeVisible();
  await sample.gone({ gone: true });
  await pay(page);
  // The pattern spans the end of the first sentence and the start of the reason, so both must
  // stand in the same alert.
  await expect(page.getByRole('alert')).toContainText(/was scheduled\. Connection could not be established/);
  await sample.gone({ gone: false });
  await tap(page, 'Schedule Payment');
  await expect(payments(page).getByText('$16.99 Payment')).toHaveCount(1);
});

// Each entry is a form that closes only when the next page has loaded. It names the call that
// saves and the request that follows it, which is the one to slow down.
for (const [what, { path, fill, save, call, next }] of Object.entries({
  'a vehicle': {
    path: '/quillmark/retirement/income/vehicle',
    fill: async (page: Page) => {
      await tap(page, 'Add a vehicle');
      await page.getByLabel('Name').fill('Sailing boat');
      await page.getByLabel('Current value').fill('8000');
    },
    save: 'Save',
    call: 'POST budgeting/assets',
    next: 'get-quillmark',
  },
  'a transfer to a goal': {
    path: '/goals/1',
    fill: async (page: Page) => {
      await tap(page, 'Add to Goal');
      await dialog(page).getByLabel('Amount').fill('200');
      await tap(page, 'Confirm');
    },
    save: 'Create Virtual Transfer',
    call: 'POST budget/create-virtual-transfer',
    next: 'GET budgeting/goals',
  },
} as const))
  test(`${what} is added once, though its form stays open while the next page loads`, async ({
    member: page,
    sample,
  }) => {
    await page.goto(path);
    await fill(page);
    await page.waitForLoadState('networkidle');
    // Two seconds of delay on the following load leave the form open after the save itself is
    // done, which is the moment for a second click.
    await sample.faults([{ name: next, delay: 2000 }]);
    const save_button = page.getByRole('button', { name: save, exact: true });
    // The wait is set up before the click so that a quick request isn't missed. A call may be
    // named in the address or in the body, so both are searched: "GET budgeting/goals" is looked
    // for as "budgeting/goals", while "get-quillmark" stays as it is.
    const asked = page.waitForRequest((request) =>
      (request.url() + (request.postData() ?? '')).includes(next.replace('GET ', '')),
    );
    await save_button.click();
    await asked;
    // A dispatched event skips Playwright's wait for an enabled button, so the second click is
    // sent at once, whatever state the button is in.
    await save_button.dispatchEvent('click');
    await expect(save_button).toBeHidden();
    // The calls that reached the sample are counted, not the rows on the page, so a repeated save
    // can't hide behind a list that hasn't been refreshed.
    expect((await sample.calls()).filter(({ name }) => name === call)).toHaveLength(1);
  });

test.describe('a member who goes on at once', () => {
  for (const [fault, text] of [
    [{}, 'Your payment of $16.99 was scheduled.'],
    [{ answer: { error: true, message: 'Not today.' } }, 'Your payment of $16.99 was not scheduled. Not today.'],
    [{ status: 500, times: 2 }, "We couldn't tell whether your payment of $16.99 was scheduled."],
  ] as const)
    test(`hears: ${text}`, async ({ member: page, sample }) => {
      await page.goto('/credit-builder/payment');
      // The delay of 1.5 seconds leaves time to reach the other page first. The empty fault adds
      // nothing to it, so that payment succeeds, only late.
      await sample.faults([{ name: schedule, delay: 1500, ...fault }]);
      await pay(page);
      await go(page, '/accounts');
      await expect(toast(page)).toContainText(text);
      // The late answer may show a message but must not pull the member back to the payment page.
      await expect(page).toHaveURL('/accounts');
    });

  test('stays where they are when an account is deleted', async ({ member: page, sample }) => {
    await page.goto('/accounts');
    await page.getByRole('link', { name: 'Northstar Cash Card', exact: true }).click();
    await sample.faults([{ name: 'DELETE budgeting/accounts/:id', delay: 2000 }]);
    await tap(page, 'Delete Account');
    await dialog(page).getByRole('button', { name: 'Delete' }).click();
    // The dialog closes while the deletion is still held back for two seconds, so the member is
    // free to move on before it is confirmed.
    await expect(dialog(page)).toBeHidden();
    await go(page, '/settings/private-info');
    await expect(toast(page)).toContainText('“Northstar Cash Card” was deleted.');
    await expect(page).toHaveURL('/settings/private-info');
  });

  test('goes on typing while another field is refused', async ({ member: page, sample }) => {
    await page.goto('/settings/public-info');
    const [website, job] = [page.getByLabel('Website'), page.getByLabel('Job title')];
    await website.fill('nowhere');
    await sample.faults([{ name: 'Settings.SavePublicInfo', delay: 1000 }]);
    await tap(page, 'Save');
    await expect(job).not.toBeEditable();
    // Playwright waits here until the field can be edited again, so the typing starts as soon as
    // the form is released.
    await job.fill('');
    // Nine letters at 200 milliseconds each take about 1.8 seconds. If the refusal moved the focus
    // to the website field in that time, later letters would land there and the job title would be
    // incomplete.
    await job.pressSequentially('Carpenter', { delay: 200 });
    await expect(website).toHaveAccessibleDescription('Please enter an address such as example.com.');
    await expect(job).toHaveValue('Carpenter');
  });
});

/** Opens the card's page, and types a new name. */
const rename = async (page: Page) => {
  await page.goto('/accounts');
  await page.getByRole('link', { name: 'Northstar Cash Card', exact: true }).click();
  await tap(page, 'Edit Northstar Cash Card');
  await dialog(page).getByLabel('Account Name').fill('Daily card');
};

test('a dialog that is closed while it saves still changes its page, and every other tab', async ({
  signedIn: page,
  sample,
}) => {
  // A second tab in the same context shares cookies and storage with the first. It is never
  // reloaded, so the new name can only reach it while it stands open.
  const other = await page.context().newPage();
  await other.goto('/accounts');
  await expect(other.getByRole('link', { name: 'Northstar Cash Card', exact: true })).toBeVisible();

  await rename(page);
  // The fault is set after the dialog has been filled, and its delay leaves time to close the
  // dialog before the save is answered.
  await sample.faults([{ name: 'save-tradeline-input', delay: 1500 }]);
  await tap(page, 'Save');
  await dialog(page).getByRole('button', { name: 'Close' }).click();
  await expect(dialog(page)).toBeHidden();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Daily card');

  await expect(other.getByRole('link', { name: 'Daily card', exact: true })).toBeVisible();
});

test('a change on one device appears on the other by its next page', async ({ signedIn: page, browser }) => {
  const cash = page.getByRole('region', { name: 'Cash in Hand' });
  await go(page, '/accounts');
  // This first visit makes the page load the old balance, so the later visit fails if that figure
  // is merely shown again.
  await expect(cash).toContainText('$84.00');
  await go(page, '/dashboard');

  // A new context has cookies and storage of its own, as another device would, and therefore signs
  // in separately. Inside this test the name hides the imported helper.
  const phone = await (await browser.newContext()).newPage();
  await phone.goto('/');
  await signIn(phone);
  await phone.goto('/transactions');
  await tap(phone, 'Add a transaction');
  await dialog(phone).getByLabel('Amount').fill('35');
  await dialog(phone).getByLabel('Merchant Name').fill('Coffee Cart');
  await dialog(phone).getByRole('combobox', { name: 'Category' }).click();
  await tap(phone, 'Groceries');
  await dialog(phone).getByRole('combobox', { name: 'Account' }).click();
  await phone.getByRole('option', { name: 'Cash', exact: true }).click();
  await tap(phone, 'Save');
  await expect(dialog(phone)).toBeHidden();

  await go(page, '/accounts');
  // The purchase of $35.00 from $84.00 leaves $49.00.
  await expect(cash).toContainText('$49.00');
});

test('a link from outside the app asks before it closes a dialog with typed text', async ({ signedIn: page }) => {
  await rename(page);
  const account = page.url();
  await phone(page, { open: '/goals' });
  await tap(page, 'Keep editing');
  await expect(dialog(page).getByLabel('Account Name')).toHaveValue('Daily card');
  await expect(page).toHaveURL(account);
  // Somebody who opens another link before they answer is still asked only once.
  await phone(page, { open: '/budget' });
  // The question must be open before the second link arrives, or the case of two links and one
  // answer isn't met.
  await expect(page.getByRole('button', { name: 'Discard' })).toBeVisible();
  await phone(page, { open: '/goals' });
  // A single Discard has to be enough, and it leads to the link that was opened last.
  await tap(page, 'Discard');
  await expect(page.getByRole('heading', { name: 'Goals', level: 1 })).toBeVisible();
  // One step back reaches the account, so the link to the budget that was never followed has left
  // no entry in the history.
  await page.goBack();
  await expect(page).toHaveURL(account);
});

test('a dialog comes back with its page after the session has ended, for the same member only', async ({
  signedIn: page,
  sample,
}) => {
  const end = async () => {
    await rename(page);
    // What the page still asks for would find out first.
    await page.waitForLoadState('networkidle');
    await sample.session({ expiresIn: 0 });
    await tap(page, 'Save');
    await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible();
    await expect(dialog(page)).toBeHidden();
  };
  await end();
  await signIn(page);
  await expect(dialog(page).getByLabel('Account Name')).toHaveValue('Daily card');
  // The restored text counts as unsaved, so going back asks about it as it would have before the
  // session ended.
  await page.goBack();
  await tap(page, 'Discard');
  await expect(dialog(page)).toBeHidden();

  // The second round looks for the card under its old name again, which also shows that the
  // discarded name was never saved.
  await end();
  await signIn(page, 'sharer');
  await expect(page).toHaveURL('/dashboard');
  // The whole markup is searched, because text that is merely hidden would still be there for the
  // next member to find.
  expect(await page.evaluate('document.body.innerHTML')).not.toContain('Daily card');
});

test('a session that runs out by itself leads to the homepage, and from there back to what was typed', async ({
  page,
  sample,
}) => {
  // The fake clock has to be installed before the first page loads, so that the page's timers run
  // on it.
  await page.clock.install();
  await page.goto('/join/login');
  await page.getByLabel('Stay signed in').uncheck();
  await signIn(page);
  await sample.session({ expiresIn: 600_000, canExtend: false });
  await rename(page);
  // Pages ask for some things once they are quiet. Each answer keeps the session alive.
  await page.clock.fastForward(10_000);
  await page.waitForLoadState('networkidle');
  // The session lasts 600 seconds, and 601 carry the page just past its end without a real wait.
  await page.clock.fastForward(601_000);
  await expect(page).toHaveURL(/\/homepage\?session_expire=1/);
  // The fake clock moves time in the browser only, so the session is ended at the sample as well.
  await sample.session({ expiresIn: 0 });
  await signIn(page);
  await expect(dialog(page).getByLabel('Account Name')).toHaveValue('Daily card');
});
