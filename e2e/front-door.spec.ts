/*
 * Drives the Quillfin app in a browser through Playwright: joining, signing in, locking and
 * unlocking, restarting, losing the session or the connection, going back, and leaving settings
 * that aren't saved. The small helpers below hold the steps that several tests share, and they
 * work on whatever screen the page currently shows, so the order of calls within a test matters.
 * The `sample` fixture changes how the backend behaves in the middle of a test, and `signedIn`
 * hands over a page that is past the sign-in. Tests that move time install the page clock before
 * the first page is loaded.
 */
import { expect, type Page } from '@playwright/test';
import { phone } from './phone.ts';
import { go, showPasswordForm, signIn, signInForm, test } from './sample.ts';

/**
 * In milliseconds, the unit of `fastForward`: `away(page, 14)` moves the clock by 14 * 60_000 =
 * 840,000.
 */
const minute = 60_000;
/**
 * Without `exact`, a name also matches as a part of a longer one: "Back" would find "Back to
 * Quillfin" too, and a click fails when two buttons match.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { level: 1, name });
/**
 * Used for both outcomes. `toBeHidden` also passes when there is no such dialog at all.
 */
const locked = (page: Page) => page.getByRole('dialog', { name: 'Quillfin is locked' });

/** All digits arrive before the page is updated, as on a slow phone. */
async function typePin(page: Page): Promise<void> {
  // The count has to be back at zero first. Otherwise the keys could arrive before the screen
  // listens, or be added to digits from the previous entry.
  await expect(page.getByRole('status').filter({ hasText: '0 of 4 digits entered' })).toBeVisible();
  // The string runs in the browser as one script, so nothing is drawn between the four keys. They
  // go to the document, so no field needs the focus.
  await page.evaluate("for (const key of '2468') document.dispatchEvent(new KeyboardEvent('keydown', { key }))");
}

/**
 * Needs the screen that offers quick login, and leaves the page with the PIN confirmed.
 */
async function setPin(page: Page): Promise<void> {
  await press(page, 'Use PIN Instead');
  await typePin(page);
  // Both rounds show the same count of digits, so the heading is what tells the second round from
  // the first.
  await expect(page.getByRole('heading', { name: 'Confirm your PIN' })).toBeVisible();
  await typePin(page);
  await expect(page.getByText('Your PIN is set')).toBeVisible();
}

/**
 * Needs `page.clock.install()` earlier in the test. The home screen has to be visible before the
 * clock jumps, so that the minutes pass while the app is in the background.
 */
async function away(page: Page, minutes: number): Promise<void> {
  await page.clock.fastForward(1_500);
  await phone(page, 'leave');
  await expect(page.getByRole('dialog', { name: 'Home screen' })).toBeVisible();
  await page.clock.fastForward(minutes * minute);
  await phone(page, 'return');
}

/** Closes the app, and opens it again from the phone's home screen. */
async function restart(page: Page): Promise<void> {
  await phone(page, 'leave');
  await press(page, 'Close the app');
  // The wait begins before the click, because a page that loads quickly could otherwise fire the
  // event before anybody listens.
  const opened = page.waitForEvent('domcontentloaded');
  await press(page, 'Quillfin');
  await opened;
}

/** Types into the fields of a screen for joining, beginning where the screen has put the cursor. */
async function fill(page: Page, title: string, ...values: string[]): Promise<void> {
  await expect(heading(page, title)).toBeVisible();
  // The keyboard types into whatever has the focus, so without this wait the first letters could
  // be lost.
  await expect(page.locator('join-screen input:focus')).toBeVisible();
  // Each value after the first costs one Tab, and an empty one types nothing, which skips a stop.
  // 'Brand-New7', '', 'Brand-New7' gives: type, Tab, nothing, Tab, type.
  for (const [i, value] of values.entries()) {
    if (i) await page.keyboard.press('Tab');
    await page.keyboard.type(value);
  }
  // The screens for codes, "Check your email" and "Check your phone", have to move on by
  // themselves after the last digit. The next step in the test waits for the screen that follows.
  if (!title.startsWith('Check')) await page.keyboard.press('Enter');
}

test('somebody with a real name and address joins by keyboard, and their PIN opens the app the next day', async ({
  page,
}) => {
  // Has to come before the first load, so that the timers and dates of the page follow the clock
  // that `fastForward` moves.
  await page.clock.install();
  await page.goto('/');
  await press(page, 'Sign Up');
  await expect(page.getByLabel('Email')).toBeFocused();
  await page.keyboard.type('jose+bank@quill.test');
  // Enter sends the form with the terms not yet agreed to. The detour to the policy then shows
  // that the typed address survives leaving the page.
  await page.keyboard.press('Enter');
  await expect(page.getByText('Please agree to the terms')).toBeVisible();
  await page.getByRole('link', { name: 'Privacy Policy' }).first().click();
  await expect(heading(page, /Privacy/)).toBeVisible();
  await page.goBack();
  await expect(page.getByLabel('Email')).toHaveValue('jose+bank@quill.test');
  await page.getByLabel('I agree to').check();
  await press(page, 'Sign Up');

  await fill(page, 'Check your email', '246810');
  // The eye in the first field comes before the second one.
  await fill(page, 'Your Password', 'Brand-New7', '', 'Brand-New7');
  await fill(page, "What's your name?", 'José', 'O’Neil');
  await fill(page, 'Where do you live?', "12 O'Farrell St", '', 'Albany', 'New York', '12207-1234');
  await fill(page, 'When were you born?', '4/12/1988');
  await expect(heading(page, 'Your cell phone')).toBeVisible();
  // Two steps back lead from the phone number past the birthday to the address. After the
  // correction, Enter has to lead straight to the phone number again, as the birthday is already
  // known: the next `fill` expects that heading.
  await press(page, 'Back');
  await expect(heading(page, 'When were you born?')).toBeVisible();
  await press(page, 'Back');
  await expect(page.getByLabel('Street address')).toHaveValue("12 O'Farrell St");
  await page.getByLabel('Street address').fill("14 O'Farrell St");
  await page.keyboard.press('Enter');
  await fill(page, 'Your cell phone', '(212) 555-0171');
  await fill(page, 'Check your phone', '135790');
  await fill(page, 'Your Social Security number', '987654320');
  // `fill` has pressed Enter with the box still unticked, which is what brings up this message.
  await expect(page.getByText('Please allow this')).toBeVisible();
  await page.getByLabel('I allow Quillfin to get my credit report').check();
  await press(page, 'Continue');
  await page.getByLabel('Yearly income').fill('52000');
  await press(page, 'Continue');
  const no = page.getByRole('button', { name: 'No', exact: true });
  await no.click();
  // After the first "No", either another such question or the expenses may follow. `isVisible`
  // answers at once without waiting, so this line first waits until one of the two is there.
  await no.or(page.getByLabel('Monthly expenses')).waitFor();
  if (await no.isVisible()) await no.click();
  await page.getByLabel('Monthly expenses').fill('2100');
  await press(page, 'Continue');

  // The question about quick login waits until the member has seen the offer.
  await press(page, 'Skip');
  await expect(page.getByText("We'll ask for it after you've been away for 15 minutes")).toBeVisible();
  await setPin(page);
  // A whole day, 24 * 60 minutes, passes before the restart, and the PIN alone has to be enough to
  // reach the dashboard.
  await page.clock.fastForward(24 * 60 * minute);
  await restart(page);
  await expect(heading(page, 'Welcome back')).toBeVisible();
  await typePin(page);
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('a locked app asks for the PIN and the texted code, and shows the page as it was', async ({ page, sample }) => {
  await page.clock.install();
  await page.goto('/');
  await page.getByLabel('Email').fill('twostep@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Log In');
  await fill(page, 'Check your phone', '135790');
  await setPin(page);

  await page.goto('/settings/feedback');
  await press(page, 'Complaint');
  await page.getByLabel('Your message').fill('half a sent');
  // 14 minutes stay below the 15 that the offer of quick login names, so the member goes on typing
  // without a PIN.
  await away(page, 14);
  await expect(page.getByLabel('Your message')).toHaveValue('half a sent');
  // The session lasts 30 minutes and the member is away for 45. That exceeds both limits, so the
  // PIN alone isn't enough and the texted code is asked for as well.
  await sample.session({ expiresIn: 30 * minute });
  await away(page, 45);
  await expect(locked(page)).toBeVisible();
  await typePin(page);
  await expect(locked(page)).toContainText('Please enter the 6-digit code');
  await expect(page.getByRole('group', { name: 'Code' }).getByRole('textbox').first()).toBeFocused();
  await page.keyboard.type('000000');
  await expect(locked(page)).toContainText('The code provided is invalid');
  // After a wrong code the cursor has to be back in the first box, because the next digits are
  // typed without clicking anywhere.
  await expect(page.getByRole('group', { name: 'Code' }).getByRole('textbox').first()).toBeFocused();
  await page.keyboard.type('135790');
  await expect(locked(page)).toBeHidden();
  await expect(page.getByLabel('Your message')).toHaveValue('half a sent');
});

test('members who tick the box stay signed in, and their PIN works again once they have signed out', async ({
  page,
  sample,
}) => {
  await page.goto('/');
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Log In');
  await setPin(page);
  await page.goto('/settings');
  await press(page, 'Log Out');
  // The test signs in by password here to reach the box. After the second "Log Out" it types the
  // PIN straight away.
  await showPasswordForm(page);
  // Setting up the PIN has unticked the box.
  await expect(page.getByLabel('Stay signed in')).not.toBeChecked();
  await page.getByLabel('Stay signed in').check();
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Log In');
  await expect(heading(page, 'Dashboard')).toBeVisible();
  await page.getByRole('link', { name: 'More' }).click();
  await expect(heading(page, 'More')).toBeVisible();
  // With the box ticked, the restarted app opens the page last seen, with neither password nor PIN
  // in between.
  await restart(page);
  await expect(heading(page, 'More')).toBeVisible();
  // On a small phone, too, nobody has to scroll to the last key, nor to what is wrong.
  await page.setViewportSize({ width: 360, height: 660 });
  await press(page, 'Log Out');
  // `ratio: 1` asks for the whole key to be in view. By default a visible sliver would do.
  await expect(page.getByRole('button', { name: 'Delete', exact: true })).toBeInViewport({ ratio: 1 });
  await sample.gone({ gone: true });
  await typePin(page);
  await expect(page.getByText('Connection could not be established.')).toBeInViewport({ ratio: 1 });
  await sample.gone({ gone: false });
  // The failed attempt has to clear the digits, or `typePin` would wait in vain for a count of
  // zero.
  await typePin(page);
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('in a browser, a session that has run out leads to the sign-in, and from there back to the page', async ({
  page,
}) => {
  await page.clock.install();
  await page.goto('/join/login?shell=web');
  // The box has to be unticked before signing in, since this test is about a session that ends.
  await page.getByLabel('Stay signed in').uncheck();
  await signIn(page);
  await page.goto('/settings/feedback');
  await press(page, 'Complaint');
  await page.getByLabel('Your message').fill('half a sent');
  // The page isn't touched during these 31 minutes: the message has to appear by itself.
  await page.clock.fastForward(31 * minute);
  await expect(page.getByText('Your session has ended.')).toBeVisible();
  await expect(page.getByLabel('Stay signed in')).not.toBeChecked();
  await signIn(page);
  await expect(page.getByLabel('Your message')).toHaveValue('half a sent');
  // Tabs of one context share cookies and local storage. The second tab still has to show the
  // sign-in, so the first tab's session must not carry over.
  const other = await page.context().newPage();
  await other.goto('/settings/main?shell=web');
  await expect(signInForm(other)).toBeVisible();
});

test('without a connection the app says so, and opens the last page as soon as there is one', async ({
  signedIn: page,
  sample,
}) => {
  await page.getByRole('link', { name: 'More' }).click();
  await expect(heading(page, 'More')).toBeVisible();
  await sample.gone({ gone: true });
  await restart(page);
  await expect(page.getByRole('alert')).toContainText('No connection');
  await press(page, 'Try again');
  await expect(page.getByRole('alert')).toContainText('No connection');
  await sample.gone({ gone: false });
  // Nothing is pressed here: the app has to notice the connection itself, which may take longer
  // than the usual five seconds of an `expect`.
  await expect(heading(page, 'More')).toBeVisible({ timeout: 10_000 });
  await sample.gone({ gone: true });
  await press(page, 'Check for updates');
  await expect(page.getByText("We couldn't check. Try again.")).toBeVisible();
});

test('"Back" leads to the previous page on phones that know nothing of it, and the last tab wins', async ({
  signedIn: page,
  sample,
}) => {
  // Init scripts run ahead of the page's own scripts on each load, so `navigation` stays missing
  // after the reload and the full page loads further down, too.
  await page.addInitScript("Object.defineProperty(window, 'navigation', { value: undefined, writable: true })");
  await page.goto('/settings');
  await page.getByRole('link', { name: 'News', exact: true }).click();
  await expect(heading(page, 'News')).toBeVisible();
  await page.locator('main a[href*="/news/"]').first().click();
  await expect(page).toHaveURL(/\/news\/./);
  // What is kept in memory is gone after a reload, and "Back" still has to know both earlier
  // pages.
  await page.reload();
  await press(page, 'Back');
  await expect(page).toHaveURL('/news');
  await press(page, 'Back');
  await expect(page).toHaveURL('/settings');
  await go(page, '/alerts/10427-CreditCardSavings-t10427-1/card-savings/0_305');
  await page.frameLocator('iframe').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/settings');
  // Some links load the app anew.
  await page.evaluate("location.assign('/upgrade')");
  await press(page, 'Back');
  await expect(page).toHaveURL('/settings');

  // The slow report keeps the first tab busy while the second one is clicked, so that two page
  // changes overlap.
  await sample.faults([{ name: 'get-report', delay: 3_000 }]);
  const bar = page.getByRole('navigation', { name: 'Main' });
  await bar.getByRole('link', { name: 'credit analysis' }).click();
  await expect(bar.getByRole('link', { name: 'credit analysis' })).toHaveAttribute('aria-current', 'page');
  await bar.getByRole('link', { name: 'transactions' }).click();
  await expect(bar.getByRole('link', { name: 'transactions' })).toHaveAttribute('aria-current', 'page');
  await expect(heading(page, 'Transactions')).toBeVisible();
});

test('visitors from a search engine see whose site it is, and "Back" leads to a page that exists', async ({ page }) => {
  await page.goto('/profile/harbor-bank-5301i?shell=web');
  await expect(page).toHaveTitle(/Harbor Bank/);
  await expect(page.getByRole('link', { name: 'Quillfin homepage' })).toBeVisible();
  await page.getByRole('navigation', { name: 'Footer' }).getByRole('link', { name: 'Terms' }).click();
  await expect(heading(page, /Terms/)).toBeVisible();
  await page.goBack();
  // The visitor came straight to the profile, so there is no earlier page of the site to return
  // to, and "Back" falls back to the homepage.
  await press(page, 'Back');
  await expect(page).toHaveURL('/homepage');
  await page.goto('/d/larkspur-double-cash-back-304c');
  await page.getByRole('link', { name: 'Sign Up', exact: true }).click();
  await expect(heading(page, 'Join Quillfin')).toBeVisible();
});

test('members who skipped quick login turn biometrics on in the settings, and the app locks from then on', async ({
  page,
}) => {
  await page.clock.install();
  await page.goto('/');
  await signIn(page);
  // An hour is well past the limit, but without quick login there is nothing to unlock with, so no
  // lock may appear.
  await away(page, 60);
  await expect(locked(page)).toBeHidden();
  await page.goto('/settings/login');
  await page.getByRole('switch', { name: 'Biometric Authentication' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Password', { exact: true }).fill('Wrong-Pass1');
  await press(page, 'Submit');
  await expect(dialog).toContainText('Password is invalid.');
  await dialog.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Submit');
  await expect(page.getByRole('switch', { name: 'Biometric Authentication' })).toBeChecked();
  // 16 minutes is just over the limit of 15. The same absence that did nothing before now brings
  // up the sensor, and the settings page is there again afterwards.
  await away(page, 16);
  await press(page, 'Touch the sensor');
  await expect(heading(page, 'Login & Security')).toBeVisible();
});

test('a notice always has a way out', async ({ page }) => {
  await page.goto('/');
  await page.getByLabel('Email').fill('sanctions@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Log In');
  await expect(page.getByText('a record on the sanctions list')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Back to Quillfin' })).toBeVisible();
  // Signing in as somebody else afterwards shows that the notice doesn't stay behind on the
  // device.
  await press(page, 'Log Out');
  await signIn(page, 'sharer');
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('unsaved settings are lost only if the member says so', async ({ signedIn: page }) => {
  await page.goto('/settings/main');
  await page.getByRole('link', { name: 'Private Info' }).click();
  await page.getByLabel('Occupation').fill('Baker');
  await press(page, 'All Settings');
  await press(page, 'Keep editing');
  await expect(page.getByLabel('Occupation')).toHaveValue('Baker');
  // The browser's own way back has to ask the same question as the button on the page.
  await page.goBack();
  await press(page, 'Discard');
  await expect(heading(page, 'Settings')).toBeVisible();

  // In a browser, the tab can also be closed.
  await page.goto('/settings/private-info?shell=web');
  // Browsers ask before closing only if the user has interacted with the page. Key presses count
  // as that, whereas `fill` sets the value without any.
  await page.getByLabel('Occupation').pressSequentially('Baker');
  const question = page.waitForEvent('dialog');
  // `runBeforeUnload` makes closing the tab ask first. Dismissing the question keeps the tab open,
  // with the text still in it.
  await page.close({ runBeforeUnload: true });
  await (await question).dismiss();
  await expect(page.getByLabel('Occupation')).toHaveValue('Baker');
});

test('settings that are being saved can’t be edited, and the member can leave meanwhile', async ({
  signedIn: page,
  sample,
}) => {
  // Five seconds leave enough time to check the field and go back while the request is still under
  // way.
  await sample.faults([{ name: 'settings/UpdatePrivateInfo', delay: 5_000 }]);
  await page.goto('/settings/main');
  await page.getByRole('link', { name: 'Private Info' }).click();
  await page.getByLabel('Occupation').fill('Baker');
  await press(page, 'Save');
  await expect(page.getByLabel('Occupation')).not.toBeEditable();
  await press(page, 'All Settings');
  await expect(heading(page, 'Settings')).toBeVisible();
});
