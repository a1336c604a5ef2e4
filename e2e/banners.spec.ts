/*
 * Checks the banner that asks members to confirm or replace their contact details, the questions
 * about expenses and income, and the dialogs for a blocked address and for maintenance. Each
 * banner test signs in as a sample member whose details are in a particular state. Changes made
 * outside the page are noticed when a visibilitychange event arrives, which comeBack sends. The
 * failure dialogs are opened by a message from the iframe of the older application, which failWith
 * posts.
 */
import { expect, type Locator, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

const banner = (page: Page) => page.getByRole('region', { name: 'Contact information' });

/** Makes the page behave as if the member had come back from another app. */
const comeBack = (page: Page) =>
  page.evaluate("document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))");

test('until the address is confirmed, every page asks for it, and has room for the banner from the start', async ({
  page,
  sample,
}) => {
  // Otherwise, the page still moves in when its title is measured.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto('/');
  await signIn(page, 'unconfirmed');
  const title = page.getByRole('heading', { level: 1 });
  await expect(banner(page)).toBeVisible();
  // The title's position with the banner in place, to be compared with its position before the
  // banner's code has arrived.
  const place = await title.boundingBox();
  // The banner's code arrives late.
  let before: typeof place = null;
  // Every script passes through here unchanged. The one that contains the banner's wording is held
  // back until the title is visible, so the title is measured while the banner cannot be there
  // yet.
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    if ((await response.text()).includes('Ensure 24/7')) {
      await expect(title).toBeVisible();
      before = await title.boundingBox();
    }
    await route.fulfill({ response });
  });
  await page.reload();
  await expect(banner(page)).toBeVisible();
  // Equal positions mean that the room was kept free. If no script had matched, before would still
  // be null and the comparison would fail.
  expect(before).toEqual(place);
  // Waits for handlers that are still running, so that none of them acts on a request after its
  // route is gone.
  await page.unrouteAll({ behavior: 'wait' });
  await banner(page).getByRole('button', { name: 'Ensure 24/7 Credit Monitoring' }).click();
  await expect(banner(page)).toContainText('Verify your email address (unconfirmed@quill.test)');

  // The call is answered, but the answer itself reports an error, and the banner has to treat that
  // as a failure. The next click gets the normal answer.
  await sample.faults([{ name: 'resend-email-verify', answer: { error: true, message: 'limit exceeded' } }]);
  await banner(page).getByRole('button', { name: 'Resend Verification' }).click();
  await expect(banner(page).getByRole('alert')).toContainText("couldn't send");
  await banner(page).getByRole('button', { name: 'Resend Verification' }).click();
  await expect(banner(page)).toContainText("We've sent an email to you.");

  // The banner stays on the next pages, including those of the older application.
  await page.goto('/credit-score-changes');
  await expect(page.frameLocator('iframe').getByRole('heading', { name: 'What Changed' })).toBeVisible();
  await expect(banner(page)).toBeVisible();

  // The confirmation happens outside the page, so the banner can only learn of it when the event
  // below makes it look again. The order of the two steps matters.
  await sample.confirm({ email: 'unconfirmed@quill.test' });
  await comeBack(page);
  await expect(banner(page)).toContainText("Thanks! We've updated your info.");
  await page.frameLocator('iframe').getByRole('button', { name: 'Back' }).click();
  await expect(title).toHaveText('Dashboard');
  await expect(banner(page)).toBeHidden();
});

test('an address that our emails come back from is replaced, and then confirmed', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'bounced');
  await expect(banner(page)).toContainText("You're Missing Important Credit Alerts");
  await banner(page).getByRole('button', { name: 'Fix It' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Email').fill('bea@gmial.com');
  await dialog.getByLabel('Enter your current password:').fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Save' }).click();
  // The domain was misspelled, so the first "Save" offers a corrected address instead of sending.
  // Choosing it fills the form, and a second "Save" is needed.
  await dialog.getByRole('button', { name: 'bea@gmail.com' }).click();
  await dialog.getByRole('button', { name: 'Save' }).click();
  const sent = 'Please click on the link in the email that we just sent to bea@gmail.com';
  await expect(dialog).toContainText(sent);
  await dialog.getByRole('button', { name: 'Edit Email' }).click();
  await dialog.getByRole('button', { name: 'Resend Verification Email' }).click();
  await expect(dialog).toContainText(sent);
  await page.keyboard.press('Escape');
  // The banner has moved on from asking for a new address to asking that the new one be verified.
  await expect(banner(page)).toContainText('Please verify your email address.');
});

test('a number that does not receive our texts is replaced by one that was verified with a code', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'wrongphone');
  await banner(page).getByRole('button', { name: 'Fix It' }).click();
  const dialog = page.getByRole('dialog');
  // The old number is submitted unchanged first, and has to be refused.
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await expect(dialog).toContainText('This number is invalid.');
  await dialog.getByLabel('Mobile phone number').fill('2125550199');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await dialog.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await dialog.getByRole('group', { name: 'Code' }).getByRole('textbox').first().click();
  // The digits are typed on the keyboard after a click on the first box, so the page itself has to
  // spread them over the boxes.
  await page.keyboard.type('135790');
  await expect(banner(page)).toContainText("Thanks! We've updated your info.");
});

test('the details that offers depend on are asked for one after the other', async ({ page, sample }) => {
  await page.goto('/');
  await signIn(page, 'outdated');
  const more = page.getByRole('button', { name: 'More', exact: true }).first();
  await more.click();
  await expect(page.getByRole('button', { name: 'Dashboard Settings' })).toBeVisible();
  await more.click({ trial: true }); // The menu doesn't cover its own button.

  await page.goto('/settings/main');
  const expenses = page.getByRole('region', { name: 'Expenses' });
  await expenses.getByRole('button', { name: 'Important: Confirm Expenses' }).click();
  await expenses.getByLabel('Monthly Expenses').clear();
  await expenses.getByRole('button', { name: 'Update' }).click();
  await expect(expenses).toContainText('Please enter an amount.');
  await expenses.getByLabel('Monthly Expenses').fill('2400');
  // When the member comes back from another app, the profile is loaded again, because they may have changed it there.
  const looked = page.waitForResponse(/get-profile/);
  // The wait for the profile is already running at this point, since the response could come
  // before a later wait began. The 2400 typed above must survive the reload of the profile, which
  // the check of the sent data confirms.
  await comeBack(page);
  await looked;
  const owns = expenses.getByLabel('I own my home');
  await expect(owns).toBeChecked();
  await owns.uncheck();
  await expenses.getByLabel('Monthly Rent').fill('900');
  // Owning a home rules out rent, so ticking the box again has to clear the 900 and not merely
  // keep it out of sight.
  await owns.check();
  await expect(expenses.getByLabel('Monthly Rent')).toHaveValue('');
  await expenses.getByRole('button', { name: 'Update' }).click();
  await page.getByRole('button', { name: 'Please confirm your income of $58,200' }).click();
  // Takes the first recorded call of that name. Without one, sent is undefined and the expectation
  // fails.
  const [sent] = (await sample.calls()).filter(({ name }) => name === 'update-income-with-expenses');
  expect(sent?.data).toMatchObject({ MonthlyExpenses: 2400 });
  // Zero is a valid income, and the member has to get on to the offers with it.
  await page.getByRole('dialog').getByLabel('Yearly income').fill('0');
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await page.getByRole('link', { name: 'View Your Car Insurance Score' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Car insurance offers');
  await expect(page.getByText('your credit score, which is very good (742)')).toBeVisible();
});

/**
 * Opens the failure dialog as the older application would, by posting a message from inside its
 * iframe to the page around it. The heading is awaited first, so that the iframe exists and has
 * loaded.
 */
async function failWith(page: Page, data: object): Promise<Locator> {
  await page.goto('/credit-score-changes');
  await expect(page.frameLocator('iframe').getByRole('heading', { name: 'What Changed' })).toBeVisible();
  const failure = { type: 'event', event: '$server:error', data };
  // Index 0 is the page's main frame, so 1 is the iframe. The expression runs there, which makes
  // the iframe the sender. If there were no such frame, nothing would be posted and the caller
  // would wait for a dialog in vain.
  await page.frames()[1]?.evaluate(`parent.postMessage(${JSON.stringify(failure)}, '*')`);
  return page.getByRole('dialog');
}

test('a member whose IP address is blocked reads why, and can quote the id of the request', async ({
  signedIn: page,
}) => {
  const dialog = await failWith(page, { status: 403, rayid: '8f2c' });
  await expect(dialog).toContainText('This IP address has been blocked due to suspicious activity.');
  await expect(dialog).toContainText('IP Address: 127.0.0.1');
  await expect(dialog).toContainText('Ray ID: 8f2c');
});

test('during maintenance, "Retry" asks whether the service is back', async ({ signedIn: page, sample }) => {
  const dialog = await failWith(page, { status: 503 });
  await expect(dialog).toContainText('Sorry! Be Right Back.');
  // Set after the dialog has opened, so the first "Retry" is the one that hears of maintenance.
  // The second gets the normal answer and closes the dialog.
  await sample.faults([{ name: 'bogus-call', answer: { error: true, hint: 'maintainance' } }]);
  const retry = dialog.getByRole('button', { name: 'Retry' });
  const check = page.waitForResponse(/bogus-call/);
  await retry.click();
  await check;
  // The response alone does not mean that the page has dealt with it. The button has to be idle
  // again before the second click.
  await expect(retry).toHaveAttribute('aria-busy', 'false');
  await retry.click();
  await expect(dialog).toBeHidden();
});
