/*
 * Follows a visitor from the public homepage or the app's first page to signing in, searching,
 * adding a transaction, watching the film and requesting the app by text message. Adding shell=web
 * to the address selects the page for browsers, and without it the root address opens with the
 * sign-in. The tests share two small helpers, one to press a button by its exact name and one to
 * find the headline that identifies the homepage.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * Names match parts of words unless exact is set. On the homepage, "Play" would also match the
 * "Google Play" button, and Playwright refuses to click when several elements match.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const headline = (page: Page) => page.getByRole('heading', { name: 'Know where you stand' });

test('in a browser, a visitor can read first, and finds both ways to get in', async ({ page }) => {
  await page.goto('/?shell=web');
  await expect(headline(page)).toBeVisible();
  await press(page, 'Sign Up');
  await expect(page).toHaveURL('/homepage/myhub?tab=signup');
  await expect(page.getByLabel('Email')).toBeFocused();
  // The empty field says what is missing once it loses the focus. That moves the button, but not during the press.
  await page.getByRole('button', { name: 'Log In', exact: true }).click({ delay: 120 });
  await expect(page).toHaveURL('/homepage/myhub');
  await page.reload();
  await signIn(page);
  await expect(page).toHaveURL('/dashboard');
  // A signed-in member can still open the homepage, where a link to the dashboard is offered.
  await page.goto('/homepage/myhub');
  await expect(headline(page)).toBeVisible();
  await page.getByRole('link', { name: 'Go to my money' }).click();
  await expect(page).toHaveURL('/dashboard');
});

test('in the app the sign-in comes first, and offers for everybody come below it', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('link', { name: 'Savings accounts' }).click();
  await expect(page).toHaveURL('/savings-accounts');
  // The search field is on the first page, so the test goes back after each result that opened
  // another page.
  await page.goBack();
  await page.getByRole('searchbox', { name: 'Search' }).fill('insured');
  await page.getByRole('button', { name: 'Is the money in my bank insured?' }).click();
  await expect(page).toHaveURL('/edu/is-my-money-insured');
  await page.goBack();
  await page.getByRole('searchbox', { name: 'Search' }).fill('quayside');
  await page.getByRole('button', { name: 'Quayside Total Market Fund QTMK' }).click();
  await expect(page).toHaveURL('/invest/s/qtmk');
});

test('the sign-in is the largest element to be painted, not the sections that follow it', async ({ page }) => {
  // Init scripts run before the page's own scripts on each load, so the flag is already stored
  // when the app first reads it. Setting it after goto would be too late for the first paint.
  await page.addInitScript("localStorage['CapacitorStorage.has_logged'] = 'true'");
  await page.goto('/');
  // Waits for a later part of the page, so that its sections had their chance to be painted before
  // the entries are read.
  await page.getByRole('searchbox', { name: 'Search' }).waitFor();
  // The code is a string because it runs in the browser. With buffered set, the observer also
  // receives entries recorded before it existed, and the last entry is the largest element so far.
  const largest = await page.evaluate(`new Promise((resolve) => {
    new PerformanceObserver((list) => resolve(list.getEntries().at(-1).element.textContent)).observe({
      type: 'largest-contentful-paint',
      buffered: true,
    });
  })`);
  expect(largest).toBe('Welcome back');
});

test('a visitor who wants to add a transaction signs in first, and then finds the form', async ({ page }) => {
  await page.goto('/homepage?add_transaction=1');
  await expect(page).toHaveURL(/^.*\/applogin\?.*redirect_to=/);
  await signIn(page);
  // Filtering by text keeps other dialogs from matching.
  const form = page.getByRole('dialog').filter({ hasText: 'Add Transaction' });
  await expect(form).toBeVisible();
  await form.getByRole('button', { name: 'Cancel' }).click();
  await expect(form).toBeHidden();
  await press(page, 'Add Transaction');
  await expect(form).toBeVisible();

  // Reloading the page doesn't open the form again.
  await page.goto('/homepage?refresh=1&add_transaction=1');
  // The headline shows that the page has been drawn. Without this wait, the check for a hidden
  // form could pass before the form had a chance to open.
  await expect(headline(page)).toBeVisible();
  await expect(form).toBeHidden();
});

test('the film plays on request, can be paused, and can start again', async ({ page }) => {
  await page.goto('/?shell=web');
  const scene = (name: string) => page.getByRole('heading', { name });
  // Jumps to the end of the running animations, so the test needn't sit through the film. The
  // browser throws an error for an animation that repeats forever, so adding one to this page
  // would break this step.
  const finish = () => page.evaluate('document.getAnimations().forEach((animation) => animation.finish())');
  await press(page, 'See how it works');
  await finish();
  await expect(scene('Know where it goes')).toBeVisible();
  await press(page, 'Pause');
  await expect(scene('Know where it goes')).toBeVisible();
  await press(page, 'Play');
  await finish();
  await expect(scene('Watch it grow')).toBeVisible();
  await finish();
  await expect(scene('See your credit score')).toBeVisible();
  // The first button is back after the third scene, which is how the film can be started again.
  await expect(page.getByRole('button', { name: 'See how it works' })).toBeVisible();
});

test('a visitor at a computer gets a text with the app, but only a few times', async ({ page }) => {
  await page.goto('/?shell=web');
  const dialog = page.getByRole('dialog');
  // The order of the rows matters. The first number is refused as invalid, the next three requests
  // succeed with one number written in three ways, and the last one meets the limit.
  for (const [phone, store, message] of [
    ['12', 'App Store', 'Please enter a valid US mobile phone number.'],
    ['(212) 555-0111', 'App Store', 'The link to the app is on its way to you.'],
    ['212 555 0111', 'Google Play', 'The link to the app is on its way to you.'],
    ['2125550111', 'Google Play', 'The link to the app is on its way to you.'],
    ['2125550111', 'Google Play', 'we could not send you an SMS due to repeated attempts'],
  ] as const) {
    await press(page, store);
    await expect(dialog).toContainText(store);
    await dialog.getByLabel('Mobile phone number').fill(phone);
    await dialog.getByRole('button', { name: 'Text me the link' }).click();
    await expect(dialog).toContainText(message);
    await dialog.getByRole('button', { name: 'Close' }).last().click();
    // Neighbouring rows expect the same message, so a dialog left open could satisfy the next row
    // with the old text.
    await expect(dialog).toBeHidden();
  }
});
