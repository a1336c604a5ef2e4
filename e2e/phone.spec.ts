/*
 * Runs the app as it behaves on a phone: notifications, the phone's search, updates of the app's
 * bundle, and the space under the clock. The helper phone() sends the app to the background,
 * brings it back or delivers a notification, and buttons on the imitated home screen then do what
 * a finger would. The sample records the calls that the app makes and decides which update is on
 * offer. Listeners for console messages have to be created before the step that causes the
 * message.
 */
import { expect, type Page } from '@playwright/test';
import { phone } from './phone.ts';
import { signIn, test } from './sample.ts';

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * Call this before the action and await the result after it. A message that was logged earlier
 * isn't found.
 */
const reported = (page: Page, text: string) =>
  page.waitForEvent('console', { predicate: (message) => message.text().includes(text) });

test('a tapped notification opens its page, from the background and from a closed app, and never another site', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/gallery?room=native');
  await press(page, 'Notifications');
  await press(page, 'Allow');
  await expect(page.getByText('Notifications are on')).toBeVisible();
  const registered = async () => (await sample.calls()).filter(({ name }) => name === 'notifications/RegisterDevice');
  // The first registration has no earlier one to replace, so its only entry is null.
  await expect.poll(async () => (await registered()).map(({ data }) => data['previous'])).toEqual([null]);

  // The notification's button is named after title and body. With the address as body, each tap
  // finds its own notification: "Score: /settings/main".
  const tap = async (uri: string) => {
    await phone(page, 'leave');
    await phone(page, { notify: { title: 'Score', body: uri, data: { uri, utm_source: 'alerts' } } });
    await press(page, `Score: ${uri}`);
    await expect(dialog(page, 'Home screen')).toBeHidden();
  };
  await tap('/settings/main');
  await expect(page).toHaveURL('/settings/main');
  const counted = async () => (await sample.calls()).filter(({ name }) => name === 'GET /mobile.png');
  await expect.poll(async () => (await counted()).map(({ data }) => data['utm_source'])).toEqual(['alerts']);

  await tap('https://elsewhere.example/settings');
  // The foreign address is counted as well, which makes two. Waiting for that count shows that the
  // tap was handled before the page's address is checked; otherwise the check could pass too
  // early.
  await expect.poll(async () => (await counted()).length).toBe(2);
  await expect(page).toHaveURL('/settings/main');

  await page.goto('/settings');
  await phone(page, 'leave');
  await phone(page, { notify: { title: 'For Maya only' } });
  // The notification stays unopened, so it is still waiting when its owner logs out.
  await phone(page, 'return');
  await press(page, 'Log Out');
  await expect(page.getByRole('heading', { name: 'Welcome back' })).toBeVisible();
  // The device belongs to nobody now, and shows nothing of hers.
  await expect.poll(async () => (await registered()).length).toBe(2);
  await phone(page, 'leave');
  await expect(page.getByText('For Maya only')).toBeHidden();
  await phone(page, { notify: { title: 'Bill', data: { uri: '/settings/main' } } });
  await press(page, 'Close the app');
  // Without a body, the button is named by the title alone.
  await press(page, 'Bill');
  // Nobody is signed in when the app starts from the notification, so the target travels through
  // the sign-in and is reached after it.
  await expect(page).toHaveURL(/nt_redirect_to/);
  await signIn(page, 'sharer');
  await expect(page).toHaveURL('/settings/main');
  // Another member uses the same phone now.
  await expect.poll(async () => (await registered()).length).toBe(3);
});

test("the phone's search finds pages of the app, and opens them in a running app and in a closed one", async ({
  signedIn: page,
}) => {
  // The phone searches what the app has stored, so the entries must exist before the app is left.
  await expect.poll(() => page.evaluate("localStorage['phone-search'] ?? ''")).toContain('Credit Monitoring');
  const find = async (term: string, result: string, closed = false) => {
    await phone(page, 'leave');
    if (closed) await press(page, 'Close the app');
    await page.getByRole('searchbox', { name: 'Search' }).fill(term);
    await press(page, result);
  };
  // A term that finds no page still offers the app itself, which opens on the dashboard.
  await find('my nothing', 'Quillfin');
  await expect(page).toHaveURL('/dashboard');
  await find('credit alerts', 'Credit Monitoring');
  await expect(page).toHaveURL('/timeline');
  await find('savings boise', 'Savings Accounts in Boise,Idaho', true);
  await expect(page).toHaveURL('/savings-accounts/boise-idaho');
});

test('a signed bundle is installed, a forged one is refused, and one that fails to start is replaced by the one before', async ({
  page,
  sample,
}) => {
  await sample.updates({ label: 'v2', kind: 'forged' });
  const refused = reported(page, 'Native App Updater refused an update');
  await page.goto('/');
  // The refusal has to be logged first; the address alone would look the same before the update
  // was even examined.
  await refused;
  await expect(page).toHaveURL('/homepage');

  await sample.updates({ label: 'v2' });
  await page.reload();
  await expect(page.getByText('Installing Updates')).toBeVisible();
  await expect(page).toHaveURL('/updates/v2/homepage');
  await signIn(page);
  await page.goto('/updates/v2/settings');
  // Following a link shows that navigation inside the installed bundle keeps the prefix
  // /updates/v2.
  await page.getByRole('link', { name: 'Settings' }).click();
  await expect(page).toHaveURL('/updates/v2/settings/main');
  expect(await page.evaluate("localStorage['cy_support_id.string']")).toMatch(/5\.2\.0-v2$/);

  await sample.updates({ label: 'v3', kind: 'broken' });
  const taken_back = reported(page, 'Native App Updater failed to install update');
  await page.reload();
  await expect(page.getByText('Installing Updates')).toBeVisible();
  // The page is at v2 before the update too, so only this message proves that v3 was tried and
  // taken back.
  await taken_back;
  await expect(page).toHaveURL(/\/updates\/v2\//);
});

test('a web view that is too old for the app says so', async ({ page }) => {
  // Removing one newer browser function before the app starts is enough to stand for an old web
  // view.
  await page.addInitScript('delete URL.parse');
  await page.goto('/');
  await expect(page.getByRole('heading')).toHaveText('Please update your phone or browser');
});

test('an app that is older than the one in the store only asks to be updated', async ({ page, sample }) => {
  // The support id above ends in 5.2.0-v2. Compared number by number, 5.10.0 is newer than 5.2.0;
  // compared as text it would come first, and no notice would appear.
  await sample.updates({ store: '5.10.0' });
  await page.goto('/');
  const notice = dialog(page, 'A new version is available');
  await expect(notice).toContainText('A new version is available on Play Store.');
  await page.keyboard.press('Escape');
  // Escape must not close the notice, and the list with one entry requires that there is exactly
  // one button.
  await expect(notice.getByRole('button')).toHaveText(['Update Now']);
});

test('the clock of an iPhone covers no part of what fills the screen', async ({ signedIn: page }) => {
  // The insets are set through the DevTools protocol, which needs a Chromium browser.
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 59, bottom: 34 } });
  for (const [address, button, first] of [
    ['/budget', 'Home', 'Close'],
    ['/dashboard', 'Add a widget', 'Close'],
    ['/dashboard', 'Dashboard Settings', 'Back'],
  ] as const) {
    await page.goto(address);
    if (first === 'Back') await page.getByRole('button', { name: 'More', exact: true }).click();
    await press(page, button);
    const control = page.getByRole('dialog').getByRole('button', { name: first });
    // The top inset is 59, so a control that starts at 59 or above fails. A control without a box
    // gives undefined, which fails too.
    expect((await control.boundingBox())?.y).toBeGreaterThan(59);
    await control.click();
    await expect(page.getByRole('dialog')).toBeHidden();
  }
  // Pages that are scrolled don't show their text behind the clock.
  await page.goto('/transactions');
  // The point lies 30 pixels from the top, inside the strip of 59. The frame itself has to be
  // there, not text that was scrolled under it.
  await expect.poll(() => page.evaluate(() => document.elementFromPoint(195, 30)?.localName)).toBe('member-frame');
});
