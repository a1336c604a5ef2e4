/*
 * Runs the app as installed on a simulated Android phone or iPhone, and checks what happens when
 * the connection, the system or a native screen lets it down. `nativePhone` makes the phone, and
 * `start` launches the app and returns its page. Tests change `phone.state` between steps to cut
 * the connection or hand over a photo, and use `asked` to learn whether the app called a native
 * function. The phone outlives its pages: a second `start` stands for a new launch with what the
 * first one stored, so locators of the earlier page are of no use after it.
 */
import { expect, type Page } from '@playwright/test';
import { nativePhone } from './native.ts';
import { declineQuickLogin, showPasswordForm, test } from './sample.ts';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * A full address, because a bare path would lead to the address of the test run instead of the
 * app's own origin.
 */
const open = (page: Page, address: string) => page.goto(`https://localhost${address}`);

/**
 * Expects the app to be at its sign-in page already. It returns once the dashboard is there, so
 * callers can cut the connection or end the app without interrupting the sign-in.
 */
async function signIn(page: Page, stays = true): Promise<void> {
  await showPasswordForm(page);
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  // `setChecked` sets the box either way, so the result doesn't depend on how the form starts out.
  await page.getByLabel('Stay signed in').setChecked(stays);
  await press(page, 'Log In');
  await declineQuickLogin(page);
  await expect(heading(page, 'Dashboard')).toBeVisible();
}

// Declares one test for each system. `as const` keeps the two names as literal types instead of
// plain strings.
for (const system of ['android', 'ios'] as const)
  test(`pages of the older application open: ${system}`, async ({ context, address, sample }) => {
    // The Holiday Budget ends at Christmas.
    await sample.clock({ now: '2026-12-21T15:00:00Z' });
    const phone = await nativePhone(context, address, system);
    const page = await phone.start();
    await signIn(page);
    // A frame locator is looked up at each use, so this one also finds the new frame after each
    // `open`.
    const older = page.frameLocator('iframe');
    await open(page, '/credit-score-changes');
    await expect(older.getByText('12 Points')).toBeVisible();
    await open(page, '/alerts/10427-CreditCardSavings-t10427-1/card-savings/0_305');
    await expect(older.locator('savings-calculation .save')).toBeVisible();
    await open(page, '/holiday-budget');
    await expect(older.getByText('What you can spend on the holidays')).toBeVisible();
    // Comes last, so that it covers all three pages.
    expect(phone.state.unanswered).toEqual([]);
  });

test('a note that meets a tunnel stays in its form until it is saved', async ({ context, address }) => {
  const phone = await nativePhone(context, address);
  const page = await phone.start();
  await signIn(page);
  await open(page, '/transactions');
  // The list can hold several purchases from this merchant, and the note concerns the first one
  // shown.
  await page.locator('transaction-item').filter({ hasText: 'Harbor Coffee' }).first().getByRole('button').click();
  await press(page, 'Merchant note');
  const form = page.getByRole('dialog', { name: 'Note about Harbor Coffee' });
  await form.getByRole('textbox').fill('Free refills');
  // Nobody wants to wait for the whole limit twice.
  await page.evaluate(
    'AbortSignal.timeout = ((limit, ms) => limit(ms / 5)).bind(null, AbortSignal.timeout.bind(AbortSignal))',
  );
  // Set after the shortened limit is in place: a limit of 10 seconds is now 2. The change belongs
  // to this page and would be gone after a reload.
  phone.state.connection = 'lost';
  await form.getByRole('button', { name: 'Save' }).click();
  // The request got no answer, so the app can claim neither success nor failure. The longer
  // timeout leaves room for the limits that still have to run out.
  await expect(form.getByRole('alert')).toContainText("We couldn't tell whether", { timeout: 20_000 });
  await expect(form.getByRole('textbox')).toHaveValue('Free refills');
  phone.state.connection = 'good';
  // The text is still in the form, so saving again needs no typing.
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Free refills')).toBeVisible();
});

test('a start without a connection keeps the installed update and the member', async ({ context, address }) => {
  const phone = await nativePhone(context, address);
  await signIn(await phone.start());
  // The first start needed the connection to sign in. From here on, the phone is offline before
  // the app launches.
  phone.state.connection = 'none';
  const page = await phone.start();
  await expect(heading(page, 'No connection')).toBeVisible();
  // Ten seconds after the start, the phone goes back to the previous version.
  expect(await phone.asked('LiveUpdate.ready', 9_000)).toBe(true);
  // The dashboard has to appear by itself, without a reload or another sign-in, as soon as the
  // connection is back.
  phone.state.connection = 'good';
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('a start whose first page waits for the service keeps the installed update', async ({
  context,
  address,
  sample,
}) => {
  const phone = await nativePhone(context, address);
  await signIn(await phone.start());
  // The delay of 12 seconds is longer than the 9 seconds allowed below. The app therefore has to
  // report that it is ready before its first page has its data.
  await sample.faults([{ name: 'GET widgets/dashboardsettings/:name', delay: 12_000 }]);
  await phone.start();
  expect(await phone.asked('LiveUpdate.ready', 9_000)).toBe(true);
});

test('only members who stay signed in still are when the phone has ended the app', async ({ context, address }) => {
  const phone = await nativePhone(context, address);
  await signIn(await phone.start());
  // Launches the app again after a sign-in that lasts. The dashboard must appear without a
  // password.
  let page = await phone.start();
  await expect(heading(page, 'Dashboard')).toBeVisible();
  await open(page, '/settings');
  await press(page, 'Log Out');
  // The same journey with the box unchecked. The next start must ask for the password.
  await signIn(page, false);
  page = await phone.start();
  await expect(page.getByLabel('Password', { exact: true })).toBeVisible();
});

test('members who sign out without a connection stay signed out', async ({ context, address }) => {
  const phone = await nativePhone(context, address);
  let page = await phone.start();
  await signIn(page);
  await open(page, '/settings');
  // The page has to be complete before the connection goes, or there would be no button to press.
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();
  // With the connection lost, the service can't learn of the sign-out. The app has to remember it
  // by itself.
  phone.state.connection = 'lost';
  await press(page, 'Log Out');
  const password = page.getByLabel('Password', { exact: true });
  await expect(password).toBeVisible();
  phone.state.connection = 'good';
  // The service can be reached again now. Neither this reload nor the new start below may bring
  // the member back.
  await page.reload();
  await expect(password).toBeVisible();
  page = await phone.start();
  await expect(page.getByLabel('Password', { exact: true })).toBeVisible();
});

test('a transaction and its photo are still there if Android ends the app for the camera', async ({
  context,
  address,
}) => {
  const phone = await nativePhone(context, address);
  let page = await phone.start();
  await signIn(page);
  // A function, because `page` is replaced after the restart. A locator stored here would keep
  // pointing at the page of the ended app.
  const form = () => page.getByRole('dialog', { name: 'Add Transaction' });
  await open(page, '/transactions');
  await press(page, 'Add a transaction');
  await form().getByLabel('Amount').fill('12.5');
  await press(page, 'Take photo');
  // The app must have called the camera before it is ended, or the restart wouldn't interrupt a
  // photo.
  expect(await phone.asked('Camera.getPhoto', 5_000)).toBe(true);

  // Any PNG will do as the photo, so a screenshot serves. It has to be set before `start`, since
  // the app has to pick up the lost photo in its next launch.
  phone.state.lost_photo = { format: 'png', base64String: (await page.screenshot()).toString('base64') };
  page = await phone.start();
  await press(page, 'Add a transaction');
  // The amount was never saved. It comes back from what the app kept while the camera was open.
  await expect(form().getByLabel('Amount')).toHaveValue('$12.50');
  await expect(form().getByRole('button', { name: 'Open receipt' })).toBeVisible();
});

test('so are the changes of an existing transaction', async ({ context, address }) => {
  const phone = await nativePhone(context, address);
  let page = await phone.start();
  await signIn(page);
  // Looks up the item on the current page, which changes with the restart.
  const first = () => page.locator('transaction-item').first();
  await open(page, '/transactions?searchText=harbor');
  await first().getByRole('button').click();
  await first().getByLabel('Merchant Name').fill('Breakfast');
  await press(page, 'Receipt');
  await press(page, 'Take photo');
  expect(await phone.asked('Camera.getPhoto', 5_000)).toBe(true);

  phone.state.lost_photo = { format: 'png', base64String: (await page.screenshot()).toString('base64') };
  page = await phone.start();
  // The new merchant name was never saved, so the old search still finds the same transaction. Its
  // form has to show the unsaved name.
  await open(page, '/transactions?searchText=harbor');
  await first().getByRole('button').click();
  await expect(first().getByLabel('Merchant Name')).toHaveValue('Breakfast');
  await expect(first().getByRole('button', { name: 'Open receipt' })).toBeVisible();
});

test('members are told if the screen for linking a bank doesn’t open', async ({ context, address }) => {
  const page = await (await nativePhone(context, address)).start();
  await signIn(page);
  await open(page, '/accounts');
  await page.getByRole('button', { name: 'Sync Account' }).first().click();
  await expect(page.getByRole('dialog').getByRole('alert')).toContainText('couldn’t connect to your bank');
});

test('so are people who have lost their address if the check of their identity document doesn’t open', async ({
  context,
  address,
}) => {
  const page = await (await nativePhone(context, address)).start();
  await open(page, '/join/lostpass');
  await press(page, "I don't have access to my email");
  await page.getByLabel('Cell phone number').fill('212 555 0142');
  await page.getByRole('checkbox').check();
  await press(page, 'Continue');
  // The keyboard types into whatever has the focus. One click is enough, even if the page moves
  // the focus on after each digit.
  await page.getByRole('group').getByRole('textbox').first().click();
  await page.keyboard.type('135790');
  await press(page, "Let's do it");
  await expect(page.getByRole('dialog')).toContainText("We couldn't check your document");
});

test('a phone without an app for mail shows the address', async ({ context, address, sample }) => {
  const page = await (await nativePhone(context, address)).start();
  await signIn(page);
  // From here on, calls to the service are refused, so the sign-in has to come first. The high
  // count makes repeated attempts fail too, until the page offers to write an email.
  await sample.faults([{ name: '*', status: 403, times: 99 }]);
  await page.getByRole('navigation', { name: 'Main' }).getByRole('link', { name: 'Debt payoff' }).click();
  await page.getByRole('link', { name: 'email us' }).click();
  await expect(page.getByText(/No app on this phone opens \S+@\S+/)).toBeVisible();
});

test("the member's picture and saved receipts come from the service", async ({ context, address }) => {
  const phone = await nativePhone(context, address);
  const page = await phone.start();
  await signIn(page);
  // A small but real PNG, so that the picture can be decoded and shown.
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 200, height: 200 } });
  await open(page, '/settings/public-info');
  await page.getByLabel('Add a Picture').setInputFiles({ name: 'me.png', mimeType: 'image/png', buffer });
  await press(page, 'Save Picture');
  await expect(page.getByText('Your picture was saved.')).toBeVisible();
  await expect(page.locator('qf-avatar img')).toBeVisible();
  // Finds a transaction that already has a receipt, so the image has to be fetched rather than
  // taken from this session.
  await open(page, '/transactions?searchText=alder');
  await page.locator('transaction-item').first().getByRole('button').click();
  await press(page, 'Open Receipt');
  await expect(page.getByRole('img', { name: 'Receipt' })).toBeVisible();
});

test('an iPhone notices what has changed about the member', async ({ context, address }) => {
  const phone = await nativePhone(context, address, 'ios');
  const page = await phone.start();
  const errors: string[] = [];
  // Listens from before the sign-in, so errors from any later step are collected. Comparing with
  // an empty list at the end prints their texts if there are some.
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  await signIn(page);
  await open(page, '/timeline');
  const tab = page.getByRole('navigation', { name: 'Main' }).getByRole('link', { name: 'Dashboard' });
  await expect(tab).toContainText('3 new alerts');
  await page.getByRole('button', { name: 'Got It' }).first().click();
  await expect(tab).toContainText('2 new alerts');
  // The lower count must survive a reload, so changing the number on the page alone isn't enough.
  await page.reload();
  await expect(tab).toContainText('2 new alerts');
  expect(errors).toEqual([]);
});

test('an iPhone, which mixes up the fields of answers, shows everything in its order', async ({ context, address }) => {
  const phone = await nativePhone(context, address, 'ios');
  const page = await phone.start();
  await signIn(page);
  await open(page, '/net-worth');
  const types = page.getByRole('region', { name: 'Assets' }).getByRole('heading', { level: 3 });
  // With a list, `toContainText` accepts further headings in between but insists on this order.
  // Fields that arrive mixed up therefore can't decide how the page is sorted.
  await expect(types).toContainText(['Bank Accounts', 'Cash in Hand', 'Investments']);
  // The chart ends with the newest day.
  await expect(page.locator('net-worth-page svg').getByText('Today')).toBeVisible();
});

test('on Android, a captcha in a page that opens slowly can be solved', async ({ context, address }) => {
  const phone = await nativePhone(context, address);
  const page = await phone.start();
  await showPasswordForm(page);
  // This address makes the sample ask for a captcha, which is why the shared `signIn` isn't used.
  // No step below deals with the captcha, so reaching the dashboard is the proof that it was
  // solved.
  await page.getByLabel('Email').fill('captcha@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await press(page, 'Log In');
  await declineQuickLogin(page);
  await expect(heading(page, 'Dashboard')).toBeVisible();
});

test('an update leaves what is being typed, and runs from the next start on', async ({ context, address, sample }) => {
  const phone = await nativePhone(context, address);
  const page = await phone.start();
  await signIn(page);
  await sample.updates({ label: 'v5' });
  // Holds the update back for 6 seconds, so that it arrives while the form is in use.
  await sample.faults([{ name: 'GET /quillfin/app/bundle.json', delay: 6_000 }]);
  await open(page, '/transactions');
  await press(page, 'Add a transaction');
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').fill('12.5');
  await form.getByLabel('Merchant Name').fill('Ferry Kiosk');
  // Waits until the phone has the update lined up for its next start. The timeout has to exceed
  // the delay of 6 seconds.
  await expect.poll(() => phone.state.next, { timeout: 20_000 }).toBe('v5');
  // Continues in the same form after the update has arrived. The amount and merchant typed before
  // have to be in the saved transaction.
  await form.getByRole('combobox', { name: 'Category' }).click();
  await expect(page.getByRole('dialog', { name: 'Category' })).toBeVisible();
  await page.keyboard.type('groceries');
  await page.keyboard.press('Enter');
  await press(page, 'Save');
  await expect(page.locator('transaction-item').filter({ hasText: 'Ferry Kiosk' })).toContainText('$12.50');
  // Checked after saving: a reload at any earlier point would be in the list of calls.
  expect(phone.state.calls).not.toContain('LiveUpdate.reload');
});
