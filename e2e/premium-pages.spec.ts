/*
 * Follows visitors and members across the pages that sell a plan, and checks that the price or
 * next step named on one page is the one met on the next. The browser page comes from the `test`
 * of sample.ts, and the name handed to signIn picks the kind of account, with none for the default
 * member. State travels between steps in the browser context, so a discount earned by a link can
 * be looked for at a checkout opened later. The test about missing prices also replaces an answer
 * of the service, before the page that asks for it is opened.
 */
import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

test('an offer is sold at the price that its page shows', async ({ page }) => {
  await page.goto('/applogin?shell=web');
  await signIn(page, 'sharer');
  await page.goto('/premium/first-month-free');
  await expect(page.getByText('$7.99/month')).toBeVisible();
  await page.getByRole('button', { name: 'Upgrade now for a free one-month trial' }).click();
  await page.getByRole('button', { name: 'Get Started' }).click();
  await expect(page.getByText(/Free until .*, then \$7.99 a month/)).toBeVisible();
});

test("a visitor who comes through a member's link pays $10 less", async ({ page }) => {
  await page.goto('/premium?shell=web&friend=12');
  await expect(page.getByRole('button', { name: 'Sign Up now for $6.49/month' })).toBeVisible();
  await page.getByRole('button', { name: 'Additional $10 off at checkout' }).click();
  // The discount is taken from the year and then spread over its months: 12 × $6.49 = $77.88, less
  // $10 is $67.88, and a twelfth of that is $5.66.
  await expect(page.getByRole('button', { name: /now for \$5.66\/month/ })).toBeVisible();

  // A second page in the same context shares cookies and storage with the first. The checkout
  // address has no friend in it, so the $67.88 for the year can only come from what the browser or
  // the service remembers.
  const checkout = await page.context().newPage();
  await checkout.goto('/applogin');
  await signIn(checkout, 'sharer');
  await checkout.goto('/settings/buy?plantype=premium');
  await expect(checkout.getByText('$67.88').first()).toBeVisible();
});

test("a plan from the iPhone's store is changed and cancelled there, and the website says how", async ({ page }) => {
  await page.goto('/upgrade?shell=web');
  await page.getByRole('link', { name: 'Log In' }).click();
  await signIn(page, 'appstore');
  await expect(page.getByRole('heading', { name: 'Choose Your Plan' })).toBeVisible();
  await page.goto('/premium/plus');
  await page.getByRole('button', { name: 'Upgrade now for $10.99/month' }).click();
  await expect(page.getByText('Tap See All Plans')).toBeVisible();
  await page.getByRole('link', { name: 'Plan & Billing' }).click();
  await page.getByRole('button', { name: 'Cancel', exact: true }).click();
  await expect(page.getByRole('dialog')).toContainText('Tap Cancel Subscription.');
});

test('a visitor joins from the page, unless the address is taken', async ({ page }) => {
  await page.goto('/premium/budgeting?shell=web');
  await page.getByRole('textbox', { name: 'Email' }).fill('member@quill.test');
  await page.getByLabel('I agree').check();
  await page.getByRole('button', { name: 'Sign Up', exact: true }).click();
  await expect(page.getByRole('alert')).toContainText('Email already in use');
  await page.getByRole('textbox', { name: 'Email' }).fill('landed@quill.test');
  // Ticking a box that is already ticked does nothing, so this step holds whether or not the form
  // kept its state after the refusal.
  await page.getByLabel('I agree').check();
  await page.getByRole('button', { name: 'Sign Up', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Resend Code' })).toBeVisible();
});

test('a page without prices still leads on', async ({ page, sample }) => {
  // The fault has to be in place before the page is opened, because the prices are requested while
  // it loads.
  await sample.faults([{ name: 'payments/GetUpgradePlans', answer: { error: true, message: 'No prices right now.' } }]);
  await page.goto('/premium?shell=web');
  await page.getByRole('button', { name: 'Sign Up', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Join Quillfin' })).toBeVisible();
});

test('members see which features work, and what more features would cost', async ({ page }) => {
  await page.goto('/applogin?shell=web');
  await signIn(page);
  await page.goto('/identity-protection/premium-features');
  await expect(page.getByText('Premium+ costs $4.50 a month more than you pay now.')).toBeVisible();
  await expect(page.getByRole('listitem').filter({ hasText: 'Dark Web Monitoring' })).toContainText('Active');
  await expect(page.getByRole('listitem').filter({ hasText: 'Priority Support' })).toContainText('Premium+');
  await page.getByRole('button', { name: 'Upgrade to Premium+' }).click();
  await expect(page.getByRole('heading', { name: 'Choose Your Plan' })).toBeVisible();
});
