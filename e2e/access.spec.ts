/*
 * Browser tests of who can get at an account: sign-in codes, password changes, recoveries, mailed
 * links, and people who sign in after one another in the same browser. Pages of one context share
 * their cookies and so play two tabs of one browser, while a page from a new context plays
 * somebody on another device. Many tests bring one side to a halfway state, let the other side
 * act, and then check what the first can still do. Fixtures and sign-in helpers come from
 * sample.ts; code() and recover() hold the steps that several tests share.
 */
import { expect, type Page } from '@playwright/test';
import { joinAtOnce } from './join.ts';
import { go, mailedLink, signIn, signInForm, test } from './sample.ts';

/**
 * Clicks the first box of the group and then types through the keyboard, so any further boxes are
 * filled only if the page moves the focus on by itself. It returns when the keys are pressed, not
 * when the server has answered; callers have to wait for the outcome themselves.
 */
async function code(page: Page, digits: string): Promise<void> {
  await page.getByRole('group', { name: 'Code' }).getByRole('textbox').first().click();
  await page.keyboard.type(digits);
}

test('members who have joined are sent from the questions of the sign-up to the start page', async ({
  signedIn: page,
}) => {
  for (const screen of ['ssn', 'birthday', 'addtld']) {
    // A full page load for each screen, so the redirect can't lean on anything that an earlier
    // screen kept in memory.
    await page.goto(`/join/${screen}`);
    await expect(page).toHaveURL('/dashboard');
  }
});

test('turning off two-step verification needs the password, unless it was typed since signing in', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'twostep');
  await code(page, '135790');
  await expect(page).toHaveURL('/dashboard');
  await page.goto('/settings/login');
  // Locators search anew at each use, so these two go on working while the dialog closes and opens
  // again.
  const codes = page.getByRole('switch', { name: '2-Step Verification' });
  const dialog = page.getByRole('dialog');

  await codes.click();
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(dialog).toBeHidden();
  // The click alone must not count: after Cancel the switch has to stand at "on" again.
  await expect(codes).toBeChecked();

  await codes.click();
  await dialog.getByLabel('Password', { exact: true }).fill('Wrong-Pass1');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(dialog.getByText('Password is invalid.')).toBeVisible();
  // The dialog stays open after the refusal, and fill() replaces the wrong password instead of
  // adding to it.
  await dialog.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(codes).not.toBeChecked();
  // The switch is off by now, so this click asks to turn it on. Continue, not the Submit of the
  // password step, is the button to wait for.
  await codes.click();
  await dialog.getByRole('button', { name: 'Continue' }).waitFor();
});

test('a tab starts over when somebody else signs in in another one, and sends nothing in their name', async ({
  signedIn: page,
  context,
}) => {
  await page.goto('/settings/feedback');
  await page.getByRole('button', { name: /Billing/ }).click();
  // The message stays unsent in this tab while the account changes in the other one.
  await page.getByLabel('Your message').fill('This is from Maya');

  const other = await context.newPage();
  await other.goto('/applogin');
  await signIn(other, 'sharer');
  // At once, before this tab has looked who is signed in. On a slow machine, it may have looked already.
  const start = page.waitForURL('/dashboard');
  // The tab may leave the page before the button can be clicked. The click would then wait for a
  // button that is gone, so it races with the arrival at the start page. With timeout 0 it can't
  // give up first and fail the test.
  await Promise.race([page.getByRole('button', { name: 'Send', exact: true }).click({ timeout: 0 }), start]);
  await start;
  await page.goto('/settings/main');
  await expect(page.getByText('sharer@quill.test')).toBeVisible();
  // page.request uses the cookies of this browser context. The answer is searched as one string,
  // so the message would be found in whatever field it was kept.
  const sent = await (await page.request.get('/__sample/outbox')).json();
  expect(JSON.stringify(sent)).not.toContain('This is from Maya');
});

// Makes two tests. Without "as const", both place and here would have the type string | boolean.
for (const [place, here] of [
  ['in the same tab', true],
  ['in another tab', false],
] as const)
  test(`after a sign-out in another tab, whoever signs in ${place} sees nothing of the member before`, async ({
    signedIn: page,
    context,
  }) => {
    await page.goto('/accounts');
    await expect(page.getByText('Everyday Checking')).toBeVisible();
    const other = await context.newPage();
    await other.goto('/settings');
    await other.getByRole('button', { name: 'Log Out' }).click();
    // Nothing is done in this tab after the sign-out, so it has to notice by itself; that gets ten
    // seconds.
    await expect(signInForm(page)).toBeVisible({ timeout: 10_000 });
    await signIn(here ? page : other, 'sharer');
    // When the sign-in happens in the other tab, this one must also reach the start page without a
    // click.
    await expect(page).toHaveURL('/dashboard');
    await go(page, '/accounts');
    await expect(page.getByText('Lakeshore Checking')).toBeVisible();
    // The new member's account is awaited first. On a list that is still loading, toBeHidden()
    // would pass at once and prove nothing.
    await expect(page.getByText('Everyday Checking')).toBeHidden();
  });

test('wrong codes stop the browser that typed them, and nobody else', async ({ page, browser }) => {
  await page.goto('/');
  await signIn(page, 'twostep');
  for (let tries = 0; tries < 5; tries += 1) {
    // The wait begins before the typing, as a quick answer could otherwise be missed. Awaiting it
    // in each round keeps the next code from being typed before the last one was judged.
    const answer = page.waitForResponse(/login-verify-code/);
    await code(page, '111111');
    await answer;
  }
  await expect(page.getByText('Please try again in 24 hours.')).toBeVisible();

  // A new context has none of the first browser's cookies. The same member gets in from here, so
  // the stop can't hang on the account.
  const elsewhere = await (await browser.newContext()).newPage();
  await elsewhere.goto('/');
  await signIn(elsewhere, 'twostep');
  await code(elsewhere, '135790');
  await expect(elsewhere).toHaveURL('/dashboard');
});

test('a new password signs the member out everywhere else', async ({ signedIn: page, browser }) => {
  const elsewhere = await (await browser.newContext()).newPage();
  await elsewhere.goto('/');
  await signIn(elsewhere);
  await page.goto('/settings/login');
  await page.getByRole('button', { name: 'Edit password' }).click();
  await page.getByLabel('Current password').fill('Quill-Fin7');
  await page.getByLabel('New password', { exact: true }).fill('Newer-Pass8');
  await page.getByLabel('Confirm new password').fill('Newer-Pass8');
  await page.getByRole('button', { name: 'Update Password' }).click();
  await expect(page.getByText('Your password has been updated')).toBeVisible();
  await page.getByRole('button', { name: 'Back to Settings' }).click();

  // The other browser learns of the change when it loads a page. The one that changed the password
  // must still be signed in afterwards.
  await elsewhere.goto('/transactions');
  await expect(elsewhere.getByRole('button', { name: 'Log In' })).toBeVisible();
  await page.goto('/settings/main');
  await expect(page.getByText('member@quill.test')).toBeVisible();
});

/** Begins to recover an account, up to the code that is mailed. */
async function recover(page: Page, email: string): Promise<void> {
  await page.goto('/join/lostpass');
  await page.getByLabel('Email').fill(email);
  await page.getByRole('button', { name: 'Continue' }).click();
  // The sentence with the address shows that the request was answered. Callers type the code or
  // fetch the mailed link next, and would be too early without this wait.
  await expect(page.getByText(`just sent to ${email}`)).toBeVisible();
}

test('a new password ends the recovery that somebody else has begun', async ({ page, browser }) => {
  const stranger = await (await browser.newContext()).newPage();
  await recover(stranger, 'light@quill.test');
  await code(stranger, '246810');
  // The stranger has passed the code and only has to choose a password. This is the state that the
  // member's own change must end.
  await expect(stranger.getByLabel('New password', { exact: true })).toBeVisible();

  await page.goto('/applogin');
  await signIn(page, 'light');
  await page.goto('/settings/login');
  await page.getByRole('button', { name: 'Edit password' }).click();
  await page.getByLabel('Current password').fill('Quill-Fin7');
  await page.getByLabel('New password', { exact: true }).fill('Newer-Pass8');
  await page.getByLabel('Confirm new password').fill('Newer-Pass8');
  await page.getByRole('button', { name: 'Update Password' }).click();
  await expect(page.getByText('Your password has been updated')).toBeVisible();

  // The stranger's form has been open all along and looks unchanged, so the refusal can show only
  // when it is sent.
  await stranger.getByLabel('New password', { exact: true }).fill('Stranger-Pass9');
  await stranger.getByLabel(/^Confirm/).fill('Stranger-Pass9');
  await stranger.getByRole('button', { name: 'Continue' }).click();
  await expect(stranger.getByRole('alert')).toContainText('Please start again.');
});

test('a code stays valid, whatever somebody else does with the same address', async ({ page, browser }) => {
  await page.goto('/join');
  await page.getByLabel('Email').fill('zoe@quill.test');
  await page.getByRole('checkbox', { name: /^I agree/ }).check();
  await page.getByRole('button', { name: 'Sign Up' }).click();
  await expect(page.getByRole('group', { name: 'Code' })).toBeVisible();

  const stranger = await (await browser.newContext()).newPage();
  await recover(stranger, 'zoe@quill.test');
  // Five wrong codes are as many as stop a browser in the two-step test. Here they are spent on
  // the recovery, and the code of the sign-up must survive them.
  for (let tries = 0; tries < 5; tries += 1) {
    const answer = stranger.waitForResponse(/lostpass-verify-email/);
    await code(stranger, '111111');
    await answer;
  }
  await code(page, '246810');
  await expect(page.getByRole('heading', { name: 'Your Password' })).toBeVisible();
});

test('an address belongs to whoever confirms it, not to whoever enters it', async ({ signedIn: page, browser }) => {
  const dialog = page.getByRole('dialog');
  await page.goto('/settings/login');
  await page.getByRole('button', { name: 'Edit torres@quill.test' }).click();
  await dialog.getByLabel('Email').fill('nils@family.test');
  await dialog.getByLabel('Enter your current password:').fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog.getByText('nils@family.test')).toBeVisible();
  const link = await mailedLink(page);

  const nils = await (await browser.newContext()).newPage();
  await nils.goto('/join');
  await joinAtOnce(nils, 'nils@family.test', '(212) 555-0171');
  await expect(nils.getByRole('button', { name: 'Respond to invite' })).toBeVisible();

  // The link was mailed to Nils, but it is about Maya's account.
  for (const reader of [nils, page]) {
    // Both get an error: Nils because the link concerns another account, and Maya because the
    // address has become his in the meantime. toMatchObject() ignores other fields of the answer.
    const answer = reader.waitForResponse(/activate-user-token/);
    await reader.goto(link);
    expect(await (await answer).json()).toMatchObject({ error: true });
  }
  await page.goto('/settings/login');
  await expect(page.getByText('Unconfirmed')).toBeVisible();
  await page.goto('/settings/authorized-users');
  await expect(page.getByRole('button', { name: 'Respond to invite' })).toHaveCount(1);
});

test('a recovery goes on where the mailed link is opened, and ends where it began', async ({ page, browser }) => {
  await recover(page, 'light@quill.test');
  const link = await mailedLink(page);

  const elsewhere = await (await browser.newContext()).newPage();
  // Opened twice, because the first visit must not use the link up.
  for (let opened = 0; opened < 2; opened += 1) {
    await elsewhere.goto(link);
    await expect(elsewhere.getByLabel('New password', { exact: true })).toBeVisible();
  }
  // The digits are those that pass in other recoveries, so the refusal comes from the opened link
  // and not from a wrong code.
  await code(page, '246810');
  await expect(page.getByRole('alert')).toContainText('no longer valid. Please start again.');
  await expect(page.getByLabel('New password', { exact: true })).toBeHidden();
});

test('a new number ends the recovery that somebody has begun with the old phone', async ({ page, browser }) => {
  // Without exact, a name also matches as part of a longer label and in any case, so "edit" would
  // find "Edit password" as well.
  const press = (who: Page, name: string) => who.getByRole('button', { name, exact: true }).click();
  const thief = await (await browser.newContext()).newPage();
  await thief.goto('/join/lostemail');
  await thief.getByLabel('Cell phone number').fill('212 555 0143');
  await thief.getByRole('checkbox').check();
  await press(thief, 'Continue');
  await code(thief, '135790');
  await expect(thief.getByRole('button', { name: "Let's do it" })).toBeVisible();

  await page.goto('/applogin');
  await signIn(page, 'twostep');
  await press(page, 'edit');
  await page.getByRole('group', { name: 'Birthday' }).getByRole('textbox').first().click();
  await page.keyboard.type('04121988');
  await page.getByRole('group', { name: 'Last 4 Digits of SSN' }).getByRole('textbox').first().click();
  await page.keyboard.type('4320');
  await press(page, 'Continue');
  await code(page, '246810');
  await page.getByLabel('New cell phone number').fill('212 555 0160');
  await press(page, 'Continue');
  // Two codes are asked for, one before the new number and one after it. Waiting for its last
  // digits keeps the second code from being typed too early.
  await expect(page.getByText('0160')).toBeVisible();
  await code(page, '135790');
  await expect(page).toHaveURL('/dashboard');

  // The old step is still on the screen of the first browser; the refusal is expected once
  // Complete is pressed.
  await press(thief, "Let's do it");
  await press(thief, 'Complete');
  await expect(thief.getByRole('alert')).toContainText('no longer valid');
});

test('other websites can’t operate the sample', async ({ request }) => {
  // The request fixture works without a page, so it can set an Origin header, which scripts in a
  // browser are not allowed to do.
  const reset = await request.post('/__sample/reset', { headers: { Origin: 'https://other.example' }, data: {} });
  expect(reset.status()).toBe(403);
});
