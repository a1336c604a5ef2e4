/*
 * Drives signed-in pages in a browser and checks what the keyboard and the window size must not
 * break: where the focus goes, what stays visible and where cards begin. The tests take the page
 * of the signedIn fixture and share no variables, so they don't depend on each other's order.
 * Focus and visibility go through assertions that retry, while positions are read once as bounding
 * boxes in CSS pixels.
 */
import { expect } from '@playwright/test';
import { test } from './sample.ts';

test('a transaction is added with the keyboard alone, and Escape leaves the form', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  const add = page.getByRole('button', { name: 'Add a transaction' });
  await add.press('Enter');
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await expect(form).toBeVisible();
  // Saving the empty form has to move the focus to the first field with a problem. The typing
  // below relies on that, because page.keyboard writes to whatever has the focus.
  await form.getByRole('button', { name: 'Save' }).press('Enter');
  const amount = form.getByLabel('Amount');
  await expect(amount).toBeFocused();
  await expect(amount).toHaveAccessibleDescription('Enter an amount');
  await page.keyboard.type('12.5');
  // Enter in a field submits the form as well. The amount now passes, so its message goes away and
  // the focus moves on to the next field that is missing.
  await page.keyboard.press('Enter');
  await expect(form.getByLabel('Merchant Name')).toBeFocused();
  await expect(amount).toHaveAccessibleDescription('');
  await page.keyboard.type('Ferry Kiosk');
  await page.keyboard.press('Enter');
  const category = form.getByRole('combobox', { name: 'Category' });
  await expect(category).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Category' })).toBeVisible();
  // Nothing is clicked before this typing, so the dialog itself must have taken the focus when it
  // opened.
  await page.keyboard.type('groceries');
  await page.keyboard.press('Enter');
  await expect(category).toHaveText('Groceries');
  await form.getByRole('button', { name: 'Save' }).press('Enter');
  await expect(page.locator('transaction-item').filter({ hasText: 'Ferry Kiosk' })).toContainText('$12.50');

  await add.press('Enter');
  await expect(form).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(form).toBeHidden();
  await expect(add).toBeFocused();
});

test('after an overlay that hid the header, the focus returns to the button in the header', async ({
  signedIn: page,
}) => {
  await page.goto('/dashboard');
  const add = page.getByRole('button', { name: 'Add a widget' }).first();
  await add.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Add a widget' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(add).toBeFocused();
});

test('what has the focus is never hidden behind the bar at the bottom', async ({ signedIn: page }) => {
  await page.goto('/accounts');
  const bar = page.getByRole('navigation', { name: 'Main' });
  await expect(bar).toBeVisible();
  // Only links and buttons inside the main region match. With the focus anywhere else the count is
  // 0, and the loop skips that stop.
  const focused = page.getByRole('main').locator('a:focus, button:focus');
  let stops = 0;
  // Tab walks down the page and Shift+Tab back up, because a stop can end up behind the bar in one
  // direction and not in the other.
  for (const key of ['Tab', 'Shift+Tab'])
    for (let i = 0; i < 25; i += 1) {
      await page.keyboard.press(key);
      if (!(await focused.count()) || (await bar.locator(':focus').count())) continue;
      stops += 1;
      const [stop, edge] = [await focused.boundingBox(), await bar.boundingBox()];
      // The lower edge of the focused element (y + height) may touch the upper edge of the bar,
      // but not pass it. The element's text is the message, so a failure tells which stop it was.
      expect((stop?.y ?? 0) + (stop?.height ?? 0), await focused.innerText()).toBeLessThanOrEqual(edge?.y ?? 0);
    }
  // At most 50 stops can be counted. Without this minimum, the test would also pass if the focus
  // had never reached the page.
  expect(stops).toBeGreaterThan(20);
});

test('in a wide window, pages begin at the same line, use the width, and lead to "More"', async ({
  signedIn: page,
}) => {
  await page.setViewportSize({ width: 1280, height: 900 });
  for (const address of ['/goals', '/goals/1', '/accounts/b10427-1', '/settings', '/profile/harbor-bank-5301i']) {
    await page.goto(address);
    const heading = page.getByRole('heading', { level: 1 });
    await expect(page).toHaveTitle((await heading.innerText()).trim());
    const cards = await page.locator('.qf-card').evaluateAll((all) => all.map((card) => card.getBoundingClientRect()));
    expect(Math.min(...cards.map(({ left }) => left)), address).toBe(80);
    // More than one distinct left edge means that the cards stand in at least two columns.
    // Rounding keeps fractions of a pixel from counting as a column.
    expect(new Set(cards.map(({ left }) => Math.round(left))).size, address).toBeGreaterThan(1);
  }
  await page.goto('/accounts');
  await expect(page.getByRole('navigation', { name: 'Areas' }).getByRole('link', { name: 'More' })).toBeInViewport({
    ratio: 1,
  });
  await page.goto('/settings/private-info');
  expect((await page.getByRole('main').locator('form').boundingBox())?.width).toBeLessThanOrEqual(592);
});
