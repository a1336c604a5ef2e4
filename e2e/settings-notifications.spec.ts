/*
 * Checks that notification switches show what is really stored, also when saves are slow, refused,
 * or fail without a clear answer. `toggle` finds a switch by its name, while `sample.faults`
 * delays or spoils the calls behind it and `sample.calls` shows what was sent. Faults are set
 * before the click that should meet them, and a reload or new visit afterwards separates saved
 * choices from those merely shown. Other tests follow the setup of emails, texts and phone
 * notifications, where one choice can bring others with it.
 */
import { expect, type Page } from '@playwright/test';
import { phone } from './phone.ts';
import { signIn, test } from './sample.ts';

/**
 * Returns a locator, not a found element, so a switch kept in a constant can still be used after a
 * reload.
 */
const toggle = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });

test('choices apply at once, and one that cannot be saved is undone', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/notifications');
  await toggle(page, 'Everything else').click();
  await toggle(page, 'New followers').click();
  // Asks for presence in the page rather than visibility, so a status meant for screen readers
  // passes as well.
  await expect(page.getByRole('status').getByText('Changes Saved')).toBeAttached();

  await sample.faults([{ name: 'set_notification_rpc', answer: { error: true } }]);
  await toggle(page, 'Mentions of you').click();
  await expect(page.getByText('Error saving your profile notifications... Please try again')).toBeVisible();
  await page.keyboard.press('Escape');
  // It was on before the click, so being on again means that the refused change was taken back.
  await expect(toggle(page, 'Mentions of you')).toBeChecked();

  // Quick choices are all saved, also if the member doesn't wait.
  await sample.faults([{ name: 'update-notification-info', delay: 700, times: 9 }]);
  // 'Car loans' is switched twice and ends up on as before, 'Credit cards' once and ends up off.
  // The delay keeps earlier answers outstanding during the later clicks.
  for (const name of ['Car loans', 'Credit cards', 'Car loans']) await toggle(page, name).click();
  // Leaves the page while saves may still be under way; their result is reported on the page that
  // follows.
  await page.getByRole('link', { name: 'Manage transaction alerts' }).click();
  await expect(page.getByText('Your credit notifications were saved.')).toBeVisible();
  // Three clicks, three calls: the two that cancel each other out are sent as well.
  expect((await sample.calls()).filter(({ name }) => name === 'update-notification-info')).toHaveLength(3);

  // A new visit shows the stored state: the switches clicked once have changed, while the refused
  // one and the one clicked twice have not.
  await page.goto('/settings/notifications');
  await expect(toggle(page, 'Everything else')).not.toBeChecked();
  await expect(toggle(page, 'Credit cards')).not.toBeChecked();
  await expect(toggle(page, 'Car loans')).toBeChecked();
  await expect(toggle(page, 'New followers')).toBeChecked();
  await expect(toggle(page, 'Mentions of you')).toBeChecked();
});

test('a switch that has returned after a failure can be tapped again', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/notifications');
  const replies = toggle(page, 'Replies to what you wrote');
  // The late answers are for the first two clicks and the failures for the third. The switch
  // starts on, so the clicks go off, on, off; the failure returns it to on, and the fourth click
  // turns it off for good. That click can succeed only once both failures are used up.
  await sample.faults([
    { name: 'set_notification_rpc', delay: 700, times: 2 },
    { name: 'set_notification_rpc', status: 500, times: 2 },
  ]);
  const sent = async () => (await sample.calls()).filter(({ name }) => name === 'set_notification_rpc').length;
  // Calls made earlier are part of the log, so the test counts from here instead of from zero.
  const before = await sent();
  await replies.click();
  await replies.click();
  // Waits until both calls have been recorded. A third click before that could take a late answer
  // instead of a failure.
  await expect.poll(sent).toBe(before + 2);
  await replies.click();
  await expect(page.getByText(/We couldn't tell whether/)).toBeVisible();
  await expect(replies).toBeChecked();
  await replies.click();
  await expect(page.getByRole('status').getByText('Changes Saved')).toBeAttached();
  await page.reload();
  await expect(replies).not.toBeChecked();
});

test('a saved switch stays as it is when older data arrives', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/notifications');
  // Despite its name, the constant holds the switch 'Everything else'. Waiting for it to be on
  // also lets the first load finish before reads are counted.
  const loans = toggle(page, 'Everything else');
  await expect(loans).toBeChecked();
  // After a lost answer the page loads its data again. Meanwhile, another switch is saved.
  let reads = 0;
  // Listening starts before the click that causes this response, and the promise is awaited later,
  // inside the route handler.
  const saved = page.waitForResponse(/user_action=update-notification-info/);
  // The data is fetched at once but handed over late. The first read therefore still says that
  // 'Everything else' is on, and reaches the page after that switch has been saved as off. Later
  // reads pass without the wait.
  await page.route(/user_action=get-user-notifications/, async (route) => {
    const response = await route.fetch();
    reads += 1;
    if (reads === 1) await saved;
    await route.fulfill({ response }).catch(() => undefined); // the page may not wait for it anymore
  });
  // A status of 500 leaves open whether the change was stored, unlike an answer that says `error`,
  // so the page has to read its data again.
  await sample.faults([{ name: 'set_notification_rpc', status: 500, times: 2 }]);
  await toggle(page, 'New followers').click();
  // The old data must have been requested before the next click; otherwise it would already
  // contain the new choice.
  await expect.poll(() => reads).toBe(1);
  await loans.click();
  await expect(page.getByText(/We couldn't tell whether/)).toBeVisible();
  await expect(loans).not.toBeChecked();
});

test('emails are turned on and off one by one, and a new score comes with its updates', async ({ signedIn: page }) => {
  await page.goto('/settings/notifications');
  const summary = toggle(page, 'Monthly Summary');
  const score = toggle(page, 'New Score');
  const bills = toggle(page, 'Bills Due');
  await summary.click();
  await bills.click();
  await page.getByRole('radio', { name: 'Monthly' }).click();
  // Nothing in this test has clicked 'New Score' so far: choosing how often the score is updated
  // turned it on.
  await expect(score).toBeChecked();
  await bills.click();

  await page.reload();
  await expect(summary).toBeChecked();
  await expect(bills).not.toBeChecked();
  await expect(page.getByRole('radio', { name: 'Monthly' })).toBeChecked();
  await page.getByRole('radio', { name: 'Important' }).click();
  await expect(summary).toBeHidden();
  // 'Bills Due' is off and the summary is gone, so after this click none of the three emails is
  // left, and the switch above them goes off too.
  await score.click();
  await expect(toggle(page, 'By email')).not.toBeChecked();
});

// The opposite direction of the test before: here the email is chosen first, and the monthly
// updates follow from it.
test('turning on the email about a new score begins the score updates', async ({ signedIn: page }) => {
  await page.goto('/settings/notifications');
  await toggle(page, 'New Score').click();
  await expect(page.getByRole('radio', { name: 'Monthly' })).toBeChecked();
  await expect(toggle(page, 'By email')).toBeChecked();
});

test('texts to a number that has not received them begin with a new code', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'wrongphone');
  await page.goto('/settings/notifications');
  const texts = toggle(page, 'Text me about changes');
  await texts.click();
  // Agreeing and confirming the number isn't enough for this member: the password and a code come
  // next, and the switch turns on after those.
  await page.getByRole('button', { name: 'I agree' }).click();
  await page.getByRole('button', { name: 'Yes, it is' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await dialog.getByRole('group', { name: 'Code' }).getByRole('textbox').first().click();
  await page.keyboard.type('135790');
  await expect(texts).toBeChecked();
  await expect(page.getByText("You're Missing Urgent Credit Alerts.")).toBeHidden();
});

test('texts begin once the member agrees and confirms the number', async ({ signedIn: page }) => {
  await page.goto('/settings/notifications');
  const texts = toggle(page, 'Text me about changes');
  await texts.click();
  // Backing out before agreeing must leave the switch off, and the next click has to start from
  // the beginning.
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(texts).not.toBeChecked();
  await texts.click();
  await page.getByRole('button', { name: 'I agree' }).click();
  await page.getByRole('button', { name: 'Yes, it is' }).click();
  await expect(texts).toBeChecked();
  await expect(page.getByRole('group', { name: 'What the texts are about' })).toBeVisible();

  // Without a number, the texts end.
  const change = page.getByRole('button', { name: 'Change your number' });
  const dialog = page.getByRole('dialog');
  await change.click();
  await dialog.getByRole('button', { name: 'Remove My Number' }).click();
  await expect(dialog.getByLabel('Password', { exact: true })).toBeFocused();
  // The wrong password keeps the dialog open, so the second round fills the same field. Waiting
  // for the refusal keeps the rounds from overlapping.
  for (const password of ['Wrong-Pass1', 'Quill-Fin7']) {
    await dialog.getByLabel('Password', { exact: true }).fill(password);
    await dialog.getByRole('button', { name: 'Continue' }).click();
    if (password === 'Wrong-Pass1') await expect(dialog).toContainText('This is not your current password.');
  }
  await expect(change).toBeHidden();
  await expect(texts).not.toBeChecked();
});

test('features that the free plan lacks lead to the plan that has them', async ({ page }) => {
  await page.goto('/applogin');
  await signIn(page, 'sharer');
  await page.goto('/settings/notifications');
  await page.getByRole('button', { name: 'Premium: transaction alerts' }).click();
  await expect(page.getByRole('dialog')).toContainText('Transaction Alerts');
});

test('at a computer, notifications on the phone can be turned on once a test has arrived there', async ({
  page,
  sample,
}) => {
  await page.goto('/?shell=web');
  await page.getByRole('button', { name: 'Log In', exact: true }).click();
  await signIn(page);
  await page.goto('/settings/notifications');
  await page.getByRole('radio', { name: 'Weekly' }).click();
  const push = toggle(page, 'On my phone');
  const dialog = page.getByRole('dialog');
  const refusal = { error: true, displayMessages: ['No phone is known.', 'Please open the app there first.'] };
  await sample.faults([{ name: 'misc/InitializePushVerification', answer: refusal }]);
  await push.click();
  // Looks for the second of the two messages, so a dialog that showed just the first would not
  // pass.
  await expect(dialog.getByRole('alert')).toContainText('Please open the app there first.');
  // The answer says that polling is over but reports no arrival, which the page has to take as a
  // failure.
  await sample.faults([{ name: 'poll_push_verification_status', answer: { isPollingComplete: true } }]);
  await dialog.getByRole('button', { name: 'Send Again' }).click();
  await expect(page.getByText('Your phone didn’t get our notification.')).toBeVisible();
  await expect(push).not.toBeChecked();

  await push.click();
  await expect(dialog).toContainText('Tap the notification');
  // The switch turns on after the test notification is found to have arrived, so this check gets
  // more time.
  await expect(push).toBeChecked({ timeout: 10_000 });
  await page.reload();
  await expect(push).toBeChecked();
});

test("the switch for notifications follows the phone's settings", async ({ signedIn: page }) => {
  await page.goto('/settings/notifications');
  const notifications = toggle(page, 'Notifications on this phone');
  await notifications.click();
  await page.getByRole('button', { name: 'Allow', exact: true }).click();
  await expect(notifications).toBeChecked();
  await phone(page, 'leave');
  // Changes the permission between leaving and returning, as a member would in the phone's own
  // settings. The spread keeps the rest of the stored state, and the braces keep `state` out of
  // the page's global scope.
  await page.evaluate(`{
    const state = JSON.parse(localStorage.phone);
    localStorage.phone = JSON.stringify({ ...state, notifications: 'denied' });
  }`);
  await phone(page, 'return');
  await expect(notifications).not.toBeChecked();
});
