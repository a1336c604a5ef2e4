/*
 * Checks how far a preference reaches: whether it applies at once or from the next sign-in, on
 * another device, and for another member in the same browser. One test breaks a save to see the
 * old choice return, another keeps two separate browser contexts signed in and compares them, and
 * the last one covers the offer shown on the free plan.
 */
import { expect, type Page } from '@playwright/test';
import { go, signIn, test } from './sample.ts';

test('colors change at once, and another start page applies from the next sign-in', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/settings/preferences');
  await page.getByRole('radio', { name: 'dark' }).click();
  await expect(page.locator('body')).toHaveClass(/dark/);
  // The first paint has them, too: they don't wait for the app.
  await page.route('**/*.js', (route) => route.abort());
  // With scripts blocked the app can't start, so a dark color scheme has to come with the page
  // itself.
  await page.reload();
  await expect(page.locator('html')).toHaveCSS('color-scheme', 'dark');
  await page.unroute('**/*.js');
  await page.reload();

  const landing = page.getByRole('combobox', { name: 'Page after login' });
  await expect(landing).toHaveText('Dashboard - Main');
  await sample.faults([{ name: 'settings/UpdatePrivateInfo', answer: { error: true } }]);
  await landing.click();
  await page.getByRole('option', { name: 'Dashboard - Travel' }).click();
  await expect(page.getByText('Error saving your changes... Please try again.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(landing).toHaveText('Dashboard - Main');

  // Clears the fault, so that the same choice can now be saved.
  await sample.faults([]);
  await landing.click();
  await page.getByRole('option', { name: 'Dashboard - Travel' }).click();
  await expect(page.getByText('Saved')).toBeVisible();
  await page.reload();
  await expect(landing).toHaveText('Dashboard - Travel');
  // Takes the latest of these calls, the one that succeeded. The color chosen earlier must not be
  // sent along with it.
  const saved = (await sample.calls()).findLast(({ name }) => name === 'settings/UpdatePrivateInfo');
  expect(saved?.data).not.toHaveProperty('theme');

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await signIn(page);
  await expect(page).toHaveURL(/\/dashboard\/user_Travel/);
});

test('what a member has chosen holds on every device, and for nobody else', async ({ signedIn: page, browser }) => {
  // A new context shares no cookies or storage with `page`, so whatever shows up in both has come
  // from the server.
  const other = await (await browser.newContext()).newPage();
  await other.goto('/');
  await signIn(other);
  const second_tab = (device: Page) => device.getByRole('navigation', { name: 'Main' }).getByRole('link').nth(1);
  const privacy = (device: Page) => device.getByRole('checkbox', { name: 'Do not sell or share' });
  const reviews = (device: Page) => device.getByRole('button', { name: '3 transactions to review' });
  const review = async (device: Page, mode: 'None' | 'All'): Promise<void> => {
    await device.goto('/budget/settings');
    // Listens before the click, so a quick answer isn't missed, and the caller moves on after the
    // save was answered. `force` skips the checks for whether the radio button can be clicked,
    // which a styled cover could fail.
    const saved = device.waitForResponse((answer) => answer.url().includes('update-settings'));
    await device.getByRole('radio', { name: mode, exact: true }).check({ force: true });
    await saved;
  };

  await page.goto('/settings/preferences');
  await page.getByRole('combobox', { name: 'Second tab' }).click();
  await page.getByRole('option', { name: 'Budget' }).click();
  await expect(page.getByText('Saved')).toBeVisible();
  await page.goto('/settings/private-info');
  await privacy(page).check();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Your changes were saved.')).toBeVisible();
  await review(page, 'None');
  await go(page, '/transactions');
  // Shows that the page has loaded; before that, the missing review button would prove nothing.
  await expect(page.getByRole('button', { name: 'Select' })).toBeVisible();
  await expect(reviews(page)).toBeHidden();

  await other.goto('/settings/private-info');
  await expect(privacy(other)).toBeChecked();
  await review(other, 'All');
  await go(other, '/transactions');
  await expect(reviews(other)).toBeVisible();
  await expect(second_tab(other)).toContainText('Budget', { ignoreCase: true });
  // Leaves the list and comes back, which has to be enough to pick up what the other device has
  // just saved.
  await go(page, '/dashboard');
  await go(page, '/transactions');
  await expect(reviews(page)).toBeVisible();

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await signIn(page, 'monthly');
  // Same browser, different member: the tab and the privacy choice of the one before must not
  // carry over.
  await expect(second_tab(page)).toContainText('Transactions', { ignoreCase: true });
  await page.goto('/settings/private-info');
  await expect(privacy(page)).not.toBeChecked();
});

test('on the free plan, a tap anywhere on a card opens the offer', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'firm');
  await page.goto('/settings/preferences');
  const text = await page.getByText('Keep the page that you open most within reach.').boundingBox();
  // Clicks 5 pixels inside the lower left corner of the text. For a box at x 20 and y 100 with a
  // height of 40, that is the point 25, 135. A click by coordinates lands on whatever lies on top
  // there, even if it isn't the text.
  await page.mouse.click((text?.x ?? 0) + 5, (text?.y ?? 0) + (text?.height ?? 0) - 5);
  await expect(page.getByRole('dialog')).toContainText('Premium');
});
