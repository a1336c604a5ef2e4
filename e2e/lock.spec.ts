/*
 * Checks, in a browser with a simulated phone and clock, when the app locks and what opens it
 * again. Most tests sign in on a fake clock, choose a PIN, biometrics or neither, then call `away`
 * to leave, move the clock on and come back. `type` and `press` answer the lock, and `sample`
 * shortens the session or makes the service fail. The clock has to be installed before the page
 * loads, so `signIn` comes before `away`. One minute away leaves the app open here, and sixteen
 * lock it.
 */
import { expect, type Page } from '@playwright/test';
import { phone } from './phone.ts';
import { showPasswordForm, signIn as signInAs, test } from './sample.ts';

const minute = 60_000;
/**
 * Playwright refuses to click if two buttons match, and `exact` compares the whole name with its
 * case. So "Log In" can't hit "Log in with Fingerprint".
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const locked = (page: Page) => page.getByRole('dialog', { name: 'Quillfin is locked' });

/**
 * Enters a PIN on the digit buttons. It first waits for an empty pad, because a digit pressed
 * while the previous entry is still being judged would count towards the wrong PIN. That wait also
 * lets callers enter several PINs in a row without checks in between.
 */
async function type(page: Page, pin: string): Promise<void> {
  await expect(page.getByRole('status').filter({ hasText: '0 of 4 digits entered' })).toBeVisible();
  for (const digit of pin) await press(page, digit);
}

/** Signs in without staying signed in, because the lock doesn't apply to members who do. */
async function signIn(page: Page, address = '/join/login'): Promise<void> {
  // These journeys take an hour on this clock. At midnight, the page would start again.
  await page.clock.install({ time: new Date().setHours(12, 0, 0, 0) });
  // The clock is already installed here, so the timers that the page starts while loading run on
  // it too.
  await page.goto(address);
  await showPasswordForm(page);
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await page.getByLabel('Stay signed in').uncheck();
  await press(page, 'Log In');
}

/** Leaves the app and comes back. `leave` is any way out of the app, `come_back` any way in. */
async function away(
  page: Page,
  minutes: number,
  leave: 'leave' | 'back' = 'leave',
  come_back = () => phone(page, 'return'),
): Promise<void> {
  // The app isn't covered right after a prompt of the phone, so this lets some time pass.
  await page.clock.fastForward(1_500);
  await phone(page, leave);
  await expect(page.getByRole('dialog', { name: 'Home screen' })).toBeVisible();
  // The system shows its last picture of the app before the lock can appear. So that picture must show nothing about
  // the member.
  if (leave === 'leave') {
    // Browsers report an opaque colour as `rgb(…)` and one with transparency as `rgba(…)`. A
    // see-through splash, such as `rgba(0, 0, 0, 0)`, fails this pattern.
    await expect(page.locator('#app-splash')).toHaveCSS('background-color', /^rgb\(/);
    // Open popovers are in the browser's top layer, above the splash whatever its z-index, so they
    // have to turn invisible themselves. With none open, the loop does nothing.
    for (const open of await page.locator(':popover-open').all()) await expect(open).toHaveCSS('opacity', '0');
  }
  // Jumps ahead instead of waiting: 16 minutes are 960,000 ms, and a timer that is due several
  // times in that span fires once.
  await page.clock.fastForward(minutes * minute);
  await come_back();
}

test('a PIN opens the app after a long absence, and after five wrong PINs only the password does', async ({ page }) => {
  await signIn(page);
  await press(page, 'Use PIN Instead');
  await expect(heading(page, 'Create your PIN')).toBeVisible();
  await type(page, '2468');
  await expect(heading(page, 'Confirm your PIN')).toBeVisible();
  await type(page, '2469');
  await expect(page.getByRole('alert')).toHaveText("The PINs don't match. Please start again.");
  // The mismatch threw away the first entry as well, so the PIN is needed twice again: once to
  // create it and once to confirm it.
  await type(page, '2468');
  await type(page, '2468');
  await expect(page.getByText('Your PIN is set')).toBeVisible();

  await page.goto('/gallery?room=forms');
  const field = page.getByRole('textbox').first();
  await field.fill('half a word');
  // Sixteen minutes inside the app aren't an absence. After one more minute away, the field still
  // has the focus, so the time before leaving wasn't counted.
  await page.clock.fastForward(16 * minute);
  await away(page, 1);
  await expect(field).toBeFocused();
  await away(page, 16);
  await expect(locked(page)).toBeVisible();
  await expect(field).toBeHidden();
  // If this button had the focus, a stray Enter or Space would sign the member out.
  await expect(page.getByRole('button', { name: 'Log Out' })).not.toBeFocused();
  // Chromium lets a page refuse to close a modal dialog once, but not a second time without other
  // input in between. A single Escape wouldn't show that the lock stays.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  // Leaving a locked app and returning at once mustn't open it. The PIN on the next line can only
  // be entered if the pad is still there.
  await away(page, 0, 'back');
  await type(page, '2468');
  await expect(locked(page)).toBeHidden();
  await expect(field).toHaveValue('half a word');
  await expect(field).toBeFocused();

  // A dialog hides the page from screen readers, but not the lock.
  await page.goto('/gallery?room=overlay');
  await press(page, 'A question');
  // Without a name, this matches any exposed dialog, and two matches would be an error. It is
  // therefore used only while the lock is gone.
  const question = page.getByRole('dialog');
  await expect(question).toBeVisible();
  await away(page, 16);
  await type(page, '2468');
  await expect(locked(page)).toBeHidden();
  await expect(question).toBeVisible();
  // Role queries skip what is hidden from screen readers. The button behind the question has to be
  // hidden again after unlocking, or the lock would have undone the dialog's work.
  await expect(page.getByRole('button', { name: 'A question' })).toBeHidden();

  await away(page, 16);
  for (let i = 0; i < 5; i += 1) await type(page, '1111');
  await expect(locked(page)).toContainText('please log in using your email and password');
  // A list in `toHaveText` fixes the number and the order of the buttons, so the digits must be
  // gone too.
  await expect(locked(page).getByRole('button')).toHaveText(['Log Out', 'Log In']);
  await press(page, 'Log Out');
  await expect(heading(page, 'Welcome back')).toBeVisible();
  // In a browser, this prefix stands for the phone's secure store, which has what the PIN opens.
  const stored = await page.evaluate(`JSON.stringify([
    Object.entries(localStorage).filter(([name]) => !name.startsWith('capacitor-storage_')),
    {...sessionStorage},
    document.cookie,
  ])`);
  // The text joins local storage without the prefixed entries, session storage and the cookies
  // that scripts can read. After logging out, it may contain neither the member's name or address
  // nor the PIN or password.
  expect(stored).not.toMatch(/Maya|Torres|member@|2468|Quill-Fin7/);

  // Whoever has forgotten their PIN chooses a new one after signing in with the password.
  await signIn(page);
  await press(page, 'Use PIN Instead');
  await type(page, '1357');
  await expect(heading(page, 'Confirm your PIN')).toBeVisible();
  await type(page, '1357');
  await expect(page.getByText('Your PIN is set')).toBeVisible();
  await away(page, 16);
  await type(page, '1357');
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('members without a PIN or biometrics find what they typed once they have signed in again', async ({ page }) => {
  await signIn(page);
  // Declines the offer of a PIN or biometrics, which leaves the password as the way back in.
  await press(page, 'Close');
  await page.goto('/transactions');
  await press(page, 'Add a transaction');
  const amount = page.getByRole('dialog', { name: 'Add Transaction' }).getByLabel('Amount');
  await amount.pressSequentially('12.5');
  await away(page, 16);
  await press(page, 'Log In');
  // The encoded `%2Ftransactions` is the page the member was locked out of, and signing in leads
  // back there.
  await expect(page).toHaveURL('/applogin?session_expire=1&nt_redirect_to=%2Ftransactions');
  await expect(amount).toBeHidden();
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Log In');
  await press(page, 'Close');
  // Nothing here opens the form again. As the locator looks inside its dialog, the page must have
  // reopened it with the amount, now formatted: 12.5 became $12.50.
  await expect(amount).toHaveValue('$12.50');
});

test('biometrics open the app and sign in, even after the session has ended', async ({ page, sample }) => {
  await signIn(page);
  await press(page, 'Use Fingerprint');
  await expect(page.getByText('you can log in to Quillfin using your Fingerprint authentication.')).toBeVisible();
  await expect(page.getByText('Congrats!', { exact: true })).toBeHidden();
  await press(page, 'Continue');

  // The session lasts 20 minutes and the absence below 30, so the member meets a lock and an ended
  // session at once.
  await sample.session({ expiresIn: 20 * minute, canExtend: true });
  await page.reload();
  await page.getByRole('link', { name: 'More' }).click();
  await expect(page.getByText('Maya Torres')).toBeVisible();
  await away(page, 30);
  await press(page, 'Cancel');
  await expect(locked(page)).toContainText('Please authenticate in order to continue.');
  await press(page, 'Retry');
  await press(page, 'Touch the sensor');
  await expect(locked(page)).toBeHidden();
  await expect(page.getByText('Maya Torres')).toBeVisible();
  // One sign-in came from the password form. The second can only come from the fingerprint, which
  // had to replace the ended session.
  const sign_ins = (await sample.calls()).filter(({ name }) => name === 'login');
  expect(sign_ins).toHaveLength(2);

  await press(page, 'Log Out');
  await press(page, 'Log in with Fingerprint');
  await press(page, 'Cancel');
  // Cancelling is the member's choice, not a failure, so there is no alert.
  await expect(page.getByRole('alert')).toBeHidden();
  await press(page, 'Log in with Fingerprint');
  await press(page, 'Touch the sensor');
  await expect(page.getByRole('heading', { name: 'More' })).toBeVisible();

  // The password was changed on another device, so the saved one isn't tried again.
  await sample.faults([{ name: 'login', answer: { error: true, message: 'invalid login' } }]);
  await away(page, 30);
  await press(page, 'Touch the sensor');
  await expect(page).toHaveURL('/applogin?session_expire=1&nt_redirect_to=%2Fsettings');
  await expect(page.getByRole('status')).toHaveText('Your email or password has changed. Log in with the new one.');
  await expect(page.getByLabel('Email')).toBeVisible();
});

test("biometrics that open the first member's account are off for the second member", async ({ page }) => {
  await signIn(page);
  await press(page, 'Use Fingerprint');
  await press(page, 'Continue');
  await page.goto('/settings');
  await press(page, 'Log Out');
  await signInAs(page, 'monthly');
  await page.goto('/settings/login');
  await expect(page.getByRole('switch', { name: 'Biometric Authentication' })).not.toBeChecked();
});

test('a notification that is tapped after a long absence waits for the lock, and logging out discards it', async ({
  page,
}) => {
  await signIn(page);
  await press(page, 'Use Fingerprint');
  await press(page, 'Continue');
  // The simulated phone keeps its state as JSON under one key. Spreading the old state changes the
  // permission and leaves the enrolled fingerprint and the rest alone.
  await page.evaluate(
    "localStorage.phone = JSON.stringify({ ...JSON.parse(localStorage.phone), notifications: 'granted' })",
  );
  // Serves as `come_back`: the notification arrives while the app is away, and tapping it is what
  // opens the app.
  const tap = async () => {
    await phone(page, { notify: { title: 'Score', data: { uri: '/settings/main' } } });
    await press(page, 'Score');
  };
  await away(page, 16, 'leave', tap);
  await expect(locked(page)).toBeVisible();
  // The lock holds the notification's page back, and the address doesn't change until the sensor
  // is touched.
  await expect(page).toHaveURL('/dashboard');
  await press(page, 'Touch the sensor');
  await expect(page).toHaveURL('/settings/main');

  await page.goBack();
  await away(page, 16, 'leave', tap);
  await press(page, 'Cancel');
  await press(page, 'Log Out');
  await signIn(page);
  await expect(heading(page, 'Dashboard')).toBeVisible();
  // A short absence brings no lock. If the discarded notification were still waiting, this return
  // could open its page.
  await away(page, 1);
  await expect(page).toHaveURL('/dashboard');

  await away(page, 16);
  await expect(locked(page)).toBeVisible();
  // Reloading is no way past the lock. It ends at the sign-in page, because this member doesn't
  // stay signed in.
  await page.reload();
  await expect(heading(page, 'Welcome back')).toBeVisible();
});

test('members who stay signed in continue where they were, and a link opens its page', async ({ signedIn: page }) => {
  await page.getByRole('link', { name: 'More' }).click();
  // The page is stored some time after the click, so the test waits for it before it leaves. The
  // second poll checks that starting at `/` didn't replace it.
  await expect.poll(() => page.evaluate("localStorage['cy_last_visited_page.string']")).toBe('/settings');
  await page.goto('/');
  await expect(page).toHaveURL('/settings');
  await expect.poll(() => page.evaluate("localStorage['cy_last_visited_page.string']")).toBe('/settings');
  await phone(page, { open: 'https://elsewhere.example/settings/main' });
  // Builds a full link on the app's own host, whatever address the tests run at. The link before
  // it has a path the app knows, but a foreign host.
  await phone(page, { open: new URL('/dashboard', page.url()).href });
  await expect(heading(page, 'Dashboard')).toBeVisible();
});
