/*
 * Follows a PIN from its creation to the sign-ins that depend on it: after the password or address
 * has changed, behind a locked screen, and next to biometrics. `choosePin` signs in and hands over
 * to `setPin`, which the sign-up test also uses by itself; `typePin` serves the settings form,
 * whereas the lock and sign-in screens take the digits as button presses. The PIN '2468' set at
 * the start of a test has to match the digits pressed later.
 */
import { expect, type Page } from '@playwright/test';
import { code, introduce } from './join.ts';
import { phone } from './phone.ts';
import { go, signIn, test } from './sample.ts';

/**
 * Exact names matter most for the digits: '2' would otherwise fit any button whose name contains a
 * 2.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * Signs in without staying signed in, which brings up the page where `setPin` finds its button. It
 * ends with the PIN set and the member signed in.
 */
async function choosePin(page: Page, pin: string): Promise<void> {
  await page.goto('/join/login');
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await page.getByLabel('Stay signed in').uncheck();
  await press(page, 'Log In');
  await setPin(page, pin);
}

async function setPin(page: Page, pin: string): Promise<void> {
  await press(page, 'Use PIN Instead');
  for (const heading of ['Create your PIN', 'Confirm your PIN']) {
    // Both steps use the same digit buttons, so digits pressed before the heading changes could
    // still count for the first step.
    await expect(page.getByRole('heading', { name: heading })).toBeVisible();
    for (const digit of pin) await press(page, digit);
  }
  await expect(page.getByText('Your PIN is set')).toBeVisible();
}

async function typePin(page: Page, label: string, pin: string): Promise<void> {
  // `exact` tells 'New PIN' from 'Confirm new PIN', which contains it when letter case is ignored.
  await page.getByRole('group', { name: label, exact: true }).getByRole('textbox').first().click();
  await page.keyboard.type(pin);
}

test('the PIN is changed; biometrics are turned on, and turned off with a new sign-in', async ({ page }) => {
  await choosePin(page, '2468');
  await page.goto('/settings/login');
  await press(page, 'Edit PIN');
  await typePin(page, 'Current PIN', '1111');
  await typePin(page, 'New PIN', '1357');
  await typePin(page, 'Confirm new PIN', '1357');
  await press(page, 'Update PIN');
  await expect(page.getByText('This is not your current PIN.')).toBeVisible();
  // Only the current PIN is typed again, so the new one has to survive the refusal.
  await typePin(page, 'Current PIN', '2468');
  await press(page, 'Update PIN');
  await expect(page.getByText('Your PIN has been updated')).toBeVisible();
  await press(page, 'Back to Settings');

  await press(page, 'Edit PIN');
  await typePin(page, 'New PIN', '8642');
  await typePin(page, 'Confirm new PIN', '8642');
  // The PIN is '1357' by now, so these are five wrong guesses. Either message is accepted inside
  // the loop, and the check after it requires that the limit was reached by the last guess.
  for (const guess of ['1111', '2222', '3333', '4444', '5555']) {
    await typePin(page, 'Current PIN', guess);
    await press(page, 'Update PIN');
    await expect(page.getByText(/This is not your current PIN|There were too many wrong PINs/)).toBeVisible();
  }
  await expect(page.getByText('There were too many wrong PINs.')).toBeVisible();
  await press(page, 'Cancel');

  const biometrics = page.getByRole('switch', { name: 'Biometric Authentication' });
  await biometrics.click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Password', { exact: true }).fill('Wrong-Pass1');
  await press(page, 'Submit');
  await expect(dialog.getByText('Password is invalid.')).toBeVisible();
  await dialog.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Submit');
  await expect(biometrics).toBeChecked();
  // With biometrics on, the PIN can't be edited here.
  await expect(page.getByRole('button', { name: 'Edit PIN' })).toBeHidden();

  await biometrics.click();
  await expect(page.getByRole('dialog')).toContainText('will prompt you to log in again');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible();
});

test('after a password change the PIN still signs in, even if the session ended behind the lock', async ({
  page,
  sample,
}) => {
  // Replaces the page's timers before the app loads, so that `fastForward` can later skip minutes
  // without real waiting.
  await page.clock.install();
  await choosePin(page, '2468');
  for (const name of [/^more$/i, /^settings$/i, /^login$/i]) await page.getByRole('link', { name }).click();
  await press(page, 'Edit password');
  await page.getByLabel('Current password').fill('Quill-Fin7');
  await page.getByLabel('New password', { exact: true }).fill('Newer-Pass8');
  await page.getByLabel('Confirm new password').fill('Newer-Pass8');
  // The member doesn't wait for the answer.
  await sample.faults([{ name: 'update-password', delay: 1000 }]);
  await press(page, 'Update Password');
  // Leaves the form during the delay of one second, so the news of the changed password has to
  // appear on another page.
  await press(page, 'All Settings');
  await expect(page.getByText('Your password was changed.')).toBeVisible();

  // The app isn't covered right after a prompt of the phone, so this lets some time pass.
  await page.clock.fastForward(1_500);
  await phone(page, 'leave');
  await expect(page.locator('#app-splash')).toBeVisible();
  // Sixteen minutes pass while the app is away, and then the session ends too. Returning therefore
  // needs both an unlock and a new sign-in.
  await page.clock.fastForward(16 * 60_000);
  await sample.session({ expiresIn: 0 });
  await phone(page, 'return');
  // The page is shown at once, and the session is renewed a moment later.
  const renewed = page.waitForResponse((answer) => answer.url().includes('user_action=login'));
  for (const digit of '2468') await press(page, digit);
  await expect(page.getByRole('dialog', { name: 'Quillfin is locked' })).toBeHidden();
  // Loading another page earlier could cut off the renewal, which has to succeed with the new
  // password.
  await renewed;
  await page.goto('/settings/login');
  await expect(page.getByRole('button', { name: 'Edit PIN' })).toBeVisible();
});

/**
 * Makes `now` the primary address and then removes `before`. Both must be on the account, `now`
 * not yet primary, and the password still 'Quill-Fin7'.
 */
async function replaceAddress(page: Page, before: string, now: string): Promise<void> {
  const dialog = page.getByRole('dialog');
  await page.goto('/settings/login');
  await press(page, `Make Primary: ${now}`);
  await press(page, `Edit ${before}`);
  await press(page, 'Yes, Remove');
  await dialog.getByLabel('Enter your current password:').fill('Quill-Fin7');
  await press(page, 'Yes, Remove');
  await expect(dialog).toBeHidden();
}

test('with a new address the PIN still signs in, and after a change elsewhere the phone asks for the password', async ({
  page,
  sample,
  browser,
  baseURL,
}) => {
  const enterPin = async (): Promise<void> => {
    await go(page, '/settings');
    await press(page, 'Log Out');
    for (const digit of '2468') await press(page, digit);
  };
  await choosePin(page, '2468');
  await replaceAddress(page, 'member@quill.test', 'maya@quill.test');
  // The address was changed on this very device, so the PIN must go on working without being set
  // again.
  await enterPin();
  await expect(page).toHaveURL('/dashboard');

  await sample.confirm({ email: 'torres@quill.test' });
  // A page opened from the browser gets a context of its own, with separate cookies and storage,
  // and so acts as a second device.
  const elsewhere = await browser.newPage({ baseURL });
  await elsewhere.goto('/applogin?shell=web');
  await signIn(elsewhere, 'maya');
  await replaceAddress(elsewhere, 'maya@quill.test', 'torres@quill.test');
  // This device hasn't learned of the new address, so its PIN leads to a request for the password.
  await enterPin();
  await expect(page.getByText('Your email or password has changed.')).toBeVisible();
  await page.reload();
  await page.getByLabel('Email').fill('torres@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Log In');
  await expect(page).toHaveURL('/dashboard');
  // After one sign-in with the password the old PIN works again, though nobody has set it anew.
  await enterPin();
  await expect(page).toHaveURL('/dashboard');
});

test('the PIN also signs in if the address was corrected during the sign-up', async ({ page }) => {
  await page.goto('/applogin');
  await page.getByLabel('Email').fill('newmail@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Log In');
  await press(page, 'Use another email');
  await page.getByLabel('Email').fill('ned@quill.test');
  await press(page, 'Continue');
  await code(page, '246810');
  await introduce(page, '2125550169');
  await setPin(page, '2468');
  await go(page, '/settings');
  await press(page, 'Log Out');
  for (const digit of '2468') await press(page, digit);
  await expect(page).toHaveURL('/dashboard');
});
