/*
 * Drives pages with key presses and checks where the focus ends up, whether the open filters keep
 * it, and whether typed text survives work in another tab. Locator presses focus their element
 * first, while presses through the page's keyboard go to whatever has the focus at that moment, so
 * the latter depend on the order of the steps before them. Most tests start from the signed-in
 * page of the shared fixture.
 */
import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

test('Tab stays in the open filters, and goes around', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'All filters' }).press('Enter');
  const first = dialog.locator('summary').first();
  await expect(first).toBeVisible();
  let rounds = 0;
  // Each stop adds 1 to rounds when the first summary has the focus, else 0. Two visits prove that
  // the focus went around. The limit of 80 ends the loop if it never returns, and the check below
  // then fails.
  for (let stops = 0; rounds < 2 && stops < 80; stops += 1) {
    await page.keyboard.press('Tab');
    // This needs a focused element inside the dialog, so it fails at the first Tab that leaves it
    // or lands out of sight.
    await expect(dialog.locator(':focus')).toBeInViewport();
    rounds += await first.and(page.locator(':focus')).count();
  }
  expect(rounds).toBe(2);
});

test.describe('in a wide window', () => {
  test.use({ viewport: { width: 1280, height: 800 } });

  test('another area is five keys away', async ({ signedIn: page }) => {
    await page.goto('/transactions');
    await expect(page.getByRole('navigation', { name: 'Areas' }).getByRole('link', { name: 'spending' })).toBeVisible();
    // Raw keys wait for nothing, so the link above has to be visible before the first one is sent.
    for (const key of ['Tab', 'Enter', 'Shift+Tab', 'Shift+Tab', 'Enter']) await page.keyboard.press(key);
    await expect(page).toHaveURL(/\/spending/);
  });
});

test('two cards are compared without a mouse', async ({ signedIn: page }) => {
  await page.goto('/marketplace/cards-for-me');
  for (const i of [0, 1])
    await page
      .getByRole('checkbox', { name: /^Compare/ })
      .nth(i)
      .press('Space');
  await expect(page.getByText('2 cards to compare')).toBeAttached();
  const compare = page.getByRole('button', { name: 'Compare', exact: true });
  let keys = 0;
  // The search goes backwards from the second checkbox. A count doesn't wait, so it tells at once
  // whether the button has the focus. After 30 keys the loop gives up.
  while (!(await compare.and(page.locator(':focus')).count()) && keys < 30) {
    await page.keyboard.press('Shift+Tab');
    keys += 1;
  }
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog')).toBeVisible();
});

test('what was typed stays while another tab opens pages', async ({ page, sample }) => {
  // After Christmas, there is no holiday budget.
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await page.goto('/');
  await signIn(page);
  await page.goto('/holiday-budget');
  const income = page.frameLocator('iframe').getByLabel('Yearly income');
  await income.fill('');
  // Typing key by key runs the field's own formatting, which makes $71,000 of 71000.
  await income.pressSequentially('71000');
  // A page of the same context shares cookies and storage with the first one, which isn't reloaded
  // before the last check.
  const other = await page.context().newPage();
  for (const address of ['/dashboard', '/transactions', '/accounts', '/budget', '/goals']) {
    await other.goto(address);
    await expect(other.locator('h1').first()).toBeVisible();
  }
  await expect(income).toHaveValue('$71,000');
});

test('when a button disappears, the focus goes to what took its place', async ({ signedIn: page }) => {
  // An address with two buttons is listed twice, because each button is tried on a newly opened
  // page.
  for (const [address, name] of [
    ['/accounts/b10427-1', 'edit as needed'],
    ['/accounts/b10427-1', 'Answer the questions'],
    ['/accounts/b10427-2', 'Show review'],
    ['/goals/1', 'show more'],
    ['/premium', 'Show All Features'],
    ['/settings/login', 'Make Primary: maya@quill.test'],
    ['/timeline', 'CONFIRM ALL ALERTS'],
    ['/transactions', 'Select'],
  ] as const) {
    await page.goto(address);
    // The focus is followed once the bars around the page have loaded.
    await expect(page.locator('pull-to-refresh')).toBeAttached();
    const button = page.getByRole('button', { name, exact: true });
    await button.press('Enter');
    await expect(button).toBeHidden();
    // When a focused element is removed, browsers usually fall back to the body, which is outside
    // main and wouldn't match here.
    await expect(page.getByRole('main').locator(':focus')).toBeVisible();
  }
});

test('a link followed by key leads to the top of the next document', async ({ signedIn: page }) => {
  await page.goto('/settings/legal/terms');
  await page.getByRole('button', { name: 'Clear preferences' }).waitFor();
  await page.getByRole('link', { name: 'Offers & Advertising' }).last().press('Enter');
  // A new page shown at the old scroll position would fail here, because the link was pressed far
  // from the heading.
  await expect(page.getByRole('heading', { level: 1, name: 'Offers & Advertising' })).toBeInViewport();
  await expect(page.getByRole('main')).toBeFocused();
});
