/*
 * Drives a browser through the offer of a paid plan, from a locked feature to the web checkout or,
 * with the shell "ios", to a purchase in a dialog. The tests for web and Android go through
 * open(), which signs in and brings up the offer. The iPhone's tests sign in on their own, because
 * they start on other pages. Through sample, some tests set the answers to single calls or read
 * which calls were made.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * Opens a page that offers an upgrade, for a member on the free plan. It must be a browser's own window, because the
 * checkout replaces the page.
 */
async function open(page: Page, shell = 'web', before = () => Promise.resolve()): Promise<void> {
  // Only this address names the shell. The next goto doesn't repeat it, so the app has to keep it
  // across page loads.
  await page.goto(`/applogin?shell=${shell}`);
  await signIn(page, 'sharer');
  await page.goto('/gallery?room=premium');
  // The gallery has loaded and the click is still to come, so an answer set in here meets the
  // dialog's request for prices.
  await before();
  await page.getByRole('button', { name: 'Dark Web Monitoring' }).click();
}

const price = (page: Page) => page.getByText('Upgrade now for only $6.49/month, billed annually. Cancel anytime.');

test('an upgrade leads from the button to the checkout, always at the same price', async ({ page, sample }) => {
  await open(page);
  const dialog = page.getByRole('dialog', { name: 'Dark Web Monitoring comes with Quillfin Premium' });
  await expect(price(page)).toBeVisible();
  await dialog.getByRole('button', { name: 'Back' }).click();
  await expect(dialog).toBeHidden();
  await page.getByRole('button', { name: 'Dark Web Monitoring' }).click();
  await expect(price(page)).toBeVisible();
  await page.getByRole('button', { name: 'Upgrade Now' }).click();
  await page.waitForURL(/settings\/buy/);

  const query = Object.fromEntries(new URL(page.url()).searchParams);
  // Any further parameter would fail this. The values are already decoded, so ref reads as a plain
  // path; plan stays in Base64, as cHJlbWl1bS15ZWFy.
  expect(query).toEqual({
    plan: btoa('premium-year'),
    ref: '/gallery?room=premium',
    upgview_id: expect.stringMatching(/\w+/),
  });
  // The recorded page is the path alone, while ref above keeps its query. Calls without this field
  // drop out here.
  const pixels = (await sample.calls()).map(({ data }) => data).filter((data) => data['upgview_page'] === '/gallery');
  const seen = {
    upgview_id: query['upgview_id'],
    upgview_page: '/gallery',
    upgview_section: 'gallery',
    upgview_groupid: '1',
    upgview_vantage_score: expect.any(String),
  };
  // The dialog was opened twice, yet exactly one view and then one click may be recorded, both
  // with the id that the checkout got.
  expect(pixels).toEqual([seen, { ...seen, upgclick_id: expect.any(String) }]);
});

test('prices that fail to load can be requested again; every step is accessible', async ({ page, sample }) => {
  const checked = async () => {
    const { violations } = await new AxeBuilder({ page }).include('[role=dialog]').analyze();
    expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);
  };
  const refused = { error: true, message: 'No prices right now.' };
  // Nothing clears this refusal later, so the first request has to use it up for Retry to get
  // prices.
  await open(page, 'web', () => sample.faults([{ name: 'payments/GetUpgradePlans', answer: refused }]));
  await expect(page.getByRole('alert')).toHaveText('No prices right now.');
  await checked();
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(price(page)).toBeVisible();
  await page.getByRole('radio', { name: 'Premium+' }).check();
  await expect(page.getByText('Upgrade now for only $10.99/month')).toBeVisible();
  for (const colorScheme of ['light', 'dark'] as const) {
    // Contrast can differ between the schemes. Dark, the last one, and the reduced motion stay set
    // for the rest of the test.
    await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' });
    await checked();
  }
  await page.getByRole('button', { name: 'See All Features' }).click();
  await expect(page.getByRole('heading', { name: 'Quillfin Premium+ Features' })).toBeFocused();
  await page.getByText('Credit Builder').click();
  await expect(page.getByText('We report the rent and bills')).toBeVisible();
  await checked();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('button', { name: 'Upgrade Now' })).toBeVisible();
});

test('a member who wants to lock their report can read how a freeze differs', async ({ page }) => {
  await open(page, 'android');
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Credit lock' }).click();
  await page.getByRole('link', { name: 'credit lock and credit freeze.' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(
    'Credit lock and credit freeze: what is the difference?',
  );
  await expect(page.getByRole('dialog')).toBeHidden();
});

test("the iPhone's store sells what a visitor has chosen, and what an offer on a page names", async ({ page }) => {
  await page.goto('/upgrade?shell=ios');
  // Without exact, the name would also match the region "Premium+", because names are otherwise
  // compared by substring.
  await page.getByRole('region', { name: 'Premium', exact: true }).getByRole('button', { name: 'Sign Up' }).click();
  await page.getByRole('button', { name: 'Log In' }).click();
  await signIn(page, 'sharer');
  await expect(page).toHaveURL(/\/upgrade\?upgview_id=\w+/);
  await page.goto('/settings/preferences');
  await page.getByRole('button', { name: 'Premium: Landing Page After Login' }).click();
  await page.getByRole('button', { name: 'Upgrade Now' }).click();
  await page.getByRole('button', { name: 'Buy' }).click();
  // By now, the offer has left the page.
  await expect(page.getByRole('dialog')).toContainText('Welcome to Quillfin Premium');
  await page.getByRole('button', { name: 'Get Started' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
});

test("a plan from the iPhone's store is active at once, also in the dialog that offered it", async ({ page }) => {
  await page.goto('/applogin?shell=ios');
  await signIn(page, 'sharer');
  await page.goto('/transactions/rules');
  await page.getByRole('button', { name: 'edit the rule for Plume Music' }).click();
  const reminder = page.getByRole('switch', { name: 'Send me a reminder' });
  // A plain click, because check() insists on a switch that is on afterwards, and here the click
  // brings up the offer.
  await reminder.click();
  await page.getByRole('button', { name: 'Upgrade Now' }).click();
  await expect(page.getByText('com.quillfin.premium.year')).toBeVisible();
  await page.getByRole('button', { name: 'Buy' }).click();
  await page.getByRole('button', { name: 'Get Started' }).click();
  await expect(reminder).toBeChecked(); // as it was stored with an earlier plan
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  // This loads the app anew, so the plan can't come from what the previous page held in memory.
  await page.goto('/settings/billing');
  await expect(page.getByText('App Store')).toBeVisible();
});

test('the iPhone’s store doesn’t sell a plan to members who pay for one on the web', async ({ page, sample }) => {
  await page.goto('/applogin?shell=ios');
  await signIn(page);
  // They buy it while this page is open.
  await sample.faults([{ name: 'get-available-plans', answer: {}, times: 99 }]);
  // While the empty answer lasts, the page doesn't learn of the paid plan and shows the button.
  await page.goto('/upgrade');
  const buy = page.getByRole('region', { name: 'Premium+', exact: true }).getByRole('button', { name: 'Upgrade Now' });
  await expect(buy).toBeVisible();
  // This has to wait until the button is visible and come before the click. Earlier, the page
  // could already learn of the plan; later, the click could still meet the empty answer.
  await sample.faults([]);
  await buy.click();
  await expect(page.getByRole('dialog')).toContainText('You bought your plan on our website.');
});
