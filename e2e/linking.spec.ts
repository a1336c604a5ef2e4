/*
 * Follows accounts through being added by hand, linked through a bank, matched with loans or
 * manual accounts, and unlinked. The bank's part runs in an iframe, while the app asks its own
 * questions in a dialog, so the helpers keep the two apart. The sample fixture sets the member's
 * data, makes chosen requests fail and lists the calls that were made. A fault has to be set
 * before the click that triggers its request.
 */
import { expect, type Page } from '@playwright/test';
import { introduce } from './join.ts';
import { signIn, test } from './sample.ts';

/**
 * A locator is looked up again at each use, so these helpers still work after the dialog has moved
 * on to another question.
 */
const dialog = (page: Page) => page.getByRole('dialog');
const bank = (page: Page) => page.frameLocator('iframe[title="Link your accounts"]');
/**
 * Without exact, a name would also match as part of a longer one, and in any case.
 */
const press = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).click();

test('a manual account is added only once, even if the first answer is lost', async ({ signedIn: page, sample }) => {
  await page.goto('/gallery?room=accounts');
  await page.getByRole('button', { name: 'Add an account' }).click();
  await dialog(page).getByText('Manually').click();
  await press(page, 'Continue');
  await dialog(page).getByText('Credit Card', { exact: true }).click();
  await press(page, 'Continue');
  // The form is still empty here, so both messages have to appear at once, not one after the
  // other.
  await press(page, 'Add Account');
  await expect(dialog(page)).toContainText('Please enter a name.');
  await expect(dialog(page)).toContainText('Please enter a balance.');
  await dialog(page).getByLabel('Name').fill('Corner Shop Card');
  await dialog(page).getByLabel('Balance').fill('120.50');
  const limit = dialog(page).getByLabel('Credit Limit');
  // Nine digits are typed, but the field keeps only the first eight: 100000000 ends as
  // $10,000,000.
  await limit.pressSequentially('100000000');
  await expect(limit).toHaveValue('$10,000,000');
  // The account is saved, but the app doesn't get the answer and has to send the request again.
  await sample.faults([{ name: 'POST budgeting/accounts', drop: 'after' }]);
  await press(page, 'Add Account');
  await expect(page.getByText('Your accounts have changed.')).toBeVisible();
  const added = (await sample.calls()).filter(({ name }) => name === 'POST budgeting/accounts');
  // A repeated request must carry the same requestId, or it would count as a second account. The
  // set has one entry however often the call was sent, but none if it was never sent.
  expect(new Set(added.map(({ data }) => data['requestId'])).size).toBe(1);
});

test('on the free plan, members see what linking costs, and return to it after the upgrade', async ({
  page,
  sample,
}) => {
  await sample.reset({ variants: ['basic'] });
  await page.goto('/applogin?shell=web');
  await signIn(page);
  await page.goto('/gallery?room=accounts');
  await page.getByRole('button', { name: 'Link a bank' }).click();
  await expect(dialog(page)).toContainText(
    '$6.49/month. Allows you to automatically link your financial accounts and better protect your identity.',
  );
  // Waiting starts before the click, since a request that was already sent would be missed. The
  // promise is awaited below.
  const request = page.waitForRequest(/\/upgrade\?ref=/);
  await press(page, 'Upgrade Now');
  // The ref parameter holds the address to return to, and reading it through searchParams undoes
  // its URL encoding.
  expect(new URL((await request).url()).searchParams.get('ref')).toMatch(/\/accounts$/);
});

test('a loan that was linked before the first credit report counts once', async ({ page, sample }) => {
  test.slow();
  await sample.reset({ variants: ['paid'] });
  await page.goto('/');
  await signIn(page, 'light');
  await page.goto('/gallery?room=accounts');
  await page.getByRole('button', { name: 'Link a bank' }).click();
  await bank(page).getByRole('button', { name: 'Link all accounts' }).click();
  // Without a credit report there is nothing to match the loan with, so the dialog ends without a
  // question. The question comes only after the report below.
  await press(page, 'Ok');
  await page.goto('/credit-analysis');
  await page.getByRole('link', { name: 'Get My Report' }).click();
  await introduce(page, '(212) 555-0170');
  await expect(dialog(page)).toContainText('Is Personal Loan 4471 one of these?');
  await dialog(page).getByText('Summit Personal Loan').click();
  await press(page, 'Continue');
  await press(page, 'Ok');
  await expect(dialog(page)).toBeHidden();
  await page.goto('/net-worth');
  await expect(page.getByRole('main')).toContainText('Summit Personal Loan');
  // Both names stand for one debt. If the bank's name were listed too, the loan would count twice
  // in the net worth.
  await expect(page.getByRole('main')).not.toContainText('Personal Loan 4471');
});

test.describe('with a paid plan', () => {
  // The data is reset before signing in, so the session starts with the paid plan. A test that
  // needs other data resets it again.
  test.beforeEach(async ({ page, sample }) => {
    await sample.reset({ variants: ['paid'] });
    await page.goto('/');
    await signIn(page);
  });

  test('a bank is linked, its loan is matched, and the banner finishes', async ({ page }) => {
    test.slow();
    await page.goto('/gallery?room=accounts');
    await page.getByRole('button', { name: 'Link a bank' }).click();
    await bank(page).getByRole('button', { name: 'Link all accounts' }).click();
    await expect(dialog(page)).toContainText('Is Personal Loan 4471 one of these?');
    await dialog(page).getByText('Summit Personal Loan').click();
    await press(page, 'Continue');
    await expect(dialog(page)).toContainText('Successful Sync');
    await press(page, 'Ok');
    await expect(page.getByText('Your accounts have changed.')).toBeVisible();

    await page.goto('/dashboard');
    // The longer timeout is for the button itself, as the click waits until it is there and can be
    // pressed.
    await page.getByRole('button', { name: 'Refresh', exact: true }).click({ timeout: 20_000 });
    await expect(page.getByText('Sync complete')).toBeHidden();
    await page.getByText('Show all').first().click();
    await expect(page.getByText('Lakeside Checking')).toBeVisible();

    // Without the match, the account has the name from its bank again.
    await page.goto('/accounts/matching');
    // The box is labeled with the name from the report, and its value is the linked account that
    // is matched with it.
    await expect(page.getByRole('combobox', { name: 'Summit Personal Loan' })).toHaveText('Personal Loan 4471');
    await page.getByRole('combobox', { name: 'Summit Personal Loan' }).click();
    await page.getByRole('option', { name: 'Not matched' }).click();
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(page.getByText('Personal Loan 4471')).toBeVisible();
  });

  test('an account that was kept manually continues as the linked one', async ({ page, sample }) => {
    // This replaces the data from the hook above, and the test goes on without signing in again.
    await sample.reset({ variants: ['empty', 'paid'] });
    await page.goto('/accounts');
    await page.getByRole('button', { name: 'Add Bank Account' }).click();
    await dialog(page).getByText('Manually').click();
    await press(page, 'Continue');
    await dialog(page).getByLabel('Name').fill('Rent Money');
    await dialog(page).getByLabel('Balance').pressSequentially('-45.20');
    await press(page, 'Add Account');
    await expect(page.getByText('-$45.20')).toBeVisible();
    await page.getByText('Rent Money').click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Rent Money');
    // Linking starts from the page of the manual account, which is the one that will be replaced.
    await page.getByRole('button', { name: 'Sync Account' }).click();
    await bank(page).getByRole('button', { name: 'Link all accounts' }).click();
    await expect(dialog(page)).toContainText('Is Lakeside Checking one of these?');
    // The account of the page below is now another one, but the dialog still has a question.
    await sample.faults([{ name: 'POST budgeting/accounts/matches', drop: 'after', times: 99 }]);
    // With 99 lost answers, repeating the request can't help, so the app has to admit that it
    // doesn't know the outcome.
    await dialog(page).getByText('Rent Money').click();
    await press(page, 'Continue');
    await expect(dialog(page)).toContainText("We couldn't tell whether your answer was saved.");
    await sample.faults([]);
    // The same choice is sent once more. As the first one may have been saved already, the
    // repetition must not do harm, and the next question follows.
    await press(page, 'Continue');
    await dialog(page).getByText('None of these').click();
    await press(page, 'Continue');
    await press(page, 'Cancel');
    await press(page, 'Ok');
    // The page of the manual account can't stay open after the match, so closing the dialog leads
    // to the list.
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Accounts');
    // The linked account must not be listed beside the manual one. It keeps the name Rent Money,
    // and the bank's name is only added in parentheses on its page.
    await expect(page.getByText('Lakeside Checking')).toBeHidden();
    await page.getByText('Rent Money').click();
    await expect(page.getByText('(Lakeside Checking)')).toBeVisible();
  });

  test('one bank fails and is fixed, and a refused match changes nothing', async ({ page, sample }) => {
    await page.goto('/gallery?room=accounts');
    await page.getByRole('button', { name: 'Link a bank' }).click();
    await bank(page).getByRole('button', { name: 'Link, but one bank fails' }).click();
    await dialog(page).getByText('Summit Personal Loan').click();
    // This answer arrives, but reports an error. Its message is shown, and the question stays open
    // for another choice.
    await sample.faults([{ name: 'POST budgeting/accounts/matches', answer: { error: true, message: 'Not today.' } }]);
    await press(page, 'Continue');
    await expect(dialog(page)).toContainText('Not today.');
    await dialog(page).getByText('None of these').click();
    await press(page, 'Continue');
    // A loan without a match needs a type from the member before it can be saved.
    await dialog(page).getByRole('combobox').click();
    await page.getByRole('option', { name: 'Installment Loan' }).click();
    await press(page, 'Save');
    await expect(dialog(page)).toContainText(
      'The following institution was successfully synced: Lakeside Credit Union',
    );
    // Only the failed bank is left to do. This opens the bank's frame again, and the result then
    // names Summit Bank.
    await press(page, 'Fix Issue');
    await bank(page).getByRole('button', { name: 'Link all accounts' }).click();
    await expect(dialog(page)).toContainText('Successful Sync');
    await expect(dialog(page)).toContainText('Summit Bank is linked.');
  });

  test('if the answer about a linked bank is lost, asking again leads to its loan', async ({ page, sample }) => {
    await page.goto('/gallery?room=accounts');
    await page.getByRole('button', { name: 'Link a bank' }).click();
    // The fault is in place before the bank's button is pressed, because the app asks for the
    // result right after it.
    await sample.faults([{ name: 'GET budgeting/accounts/link-result', drop: 'before', times: 50 }]);
    await bank(page).getByRole('button', { name: 'Link all accounts' }).click();
    await expect(dialog(page).getByRole('alert')).not.toBeEmpty({ timeout: 30_000 });
    // As long as the result is unknown, the dialog must not claim success.
    await expect(dialog(page)).not.toContainText('Successful Sync');
    await sample.faults([]);
    // The bank has done its part, so this asks for the result again without going through its
    // frame.
    await press(page, 'Retry');
    await expect(dialog(page)).toContainText('Is Personal Loan 4471 one of these?');

    await press(page, 'Show more');
    const student = dialog(page).getByRole('radio', { name: 'Meridian Student Loans' });
    const edit = dialog(page)
      .getByText(/Already synced with Meridian/)
      .getByRole('button', { name: 'edit' });
    await edit.click();
    await press(page, 'Change Match');
    // Changing a match selects the loan that it belongs to now, and canceling has to take that
    // selection back.
    await expect(student).toBeChecked();
    await press(page, 'Cancel');
    await expect(student).not.toBeChecked();
    await edit.click();
    await press(page, 'Stop Syncing');
    await press(page, 'Keep Transactions');
    // Ending the sync of the student loan is a detour, so the open question about the other loan
    // has to come back.
    await expect(dialog(page)).toContainText('Is Personal Loan 4471 one of these?');
    await press(page, 'Cancel');
    await expect(dialog(page)).toContainText('Successful Sync');
  });

  test('if the bank itself reports nothing, nothing was linked', async ({ page, sample }) => {
    await page.goto('/gallery?room=accounts');
    await page.getByRole('button', { name: 'Link a bank' }).click();
    // Unlike a lost answer, a failure at the bank means that nothing was linked. Retry therefore
    // leads back to the bank's frame. The fault isn't cleared before the second attempt, so it is
    // expected to hit one request only.
    await sample.faults([{ name: 'GET /linked', status: 500 }]);
    await bank(page).getByRole('button', { name: 'Link all accounts' }).click();
    await expect(dialog(page).getByRole('alert')).toContainText('no account was linked');
    await press(page, 'Retry');
    await bank(page).getByRole('button', { name: 'Link all accounts' }).click();
    await expect(dialog(page)).toContainText('Is Personal Loan 4471 one of these?');
  });

  test('a bank that could not be unlinked stays linked', async ({ page, sample }) => {
    // The list is loaded anew each time, so the state comes from saved data and not from what the
    // dialog left on the page.
    const state = async () => {
      await page.goto('/accounts');
      return page.getByRole('listitem').or(page.locator('account-entry')).filter({ hasText: 'Harbor Rewards Card' });
    };
    const stop = async () => {
      await page.goto('/gallery?room=accounts');
      await page.getByRole('button', { name: 'Stop syncing' }).click();
      await press(page, 'Stop Syncing');
    };
    await sample.faults([
      { name: 'POST budgeting/accounts/:id/unsync', answer: { error: true, message: 'Not today.' } },
    ]);
    await stop();
    await expect(dialog(page)).toContainText('Not today.');
    // After the refusal the card has to be shown as synced still, even though the member had
    // confirmed.
    await expect(await state()).toContainText('Synced');

    await stop();
    // This question comes only when unlinking has worked. In the first attempt, the error took its
    // place.
    await press(page, 'Keep Transactions');
    await expect(page.getByText('Your accounts have changed.')).toBeVisible();
    await expect(await state()).toContainText('Sync Account');
  });
});
