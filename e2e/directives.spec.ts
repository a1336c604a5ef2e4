/*
 * Tries out tips, overlays, swipes and scrolling on one room of the gallery, which is loaded
 * afresh before each test. The checks cover mouse and keyboard, and also where the focus and the
 * browser history end up, since an overlay that closes must leave the page as it was.
 */
import { expect } from '@playwright/test';
import { test } from './sample.ts';

test.beforeEach(({ page }) => page.goto('/gallery?room=directives').then());

test('a tip opens by key and by tap, and closing it in any way returns the focus', async ({ page }) => {
  const button = page.getByRole('button', { name: 'About the regular rate' });
  const tip = page.getByRole('dialog', { name: 'About the regular rate' });
  await button.focus();
  await page.keyboard.press('Enter');
  await expect(tip).toContainText('annual rate');
  await expect(tip).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(tip).toBeHidden();
  await expect(button).toBeFocused();

  await button.click();
  // Clicks near the corner of the backdrop, because its middle, the default, could be covered by
  // the tip.
  await page.locator('.cdk-overlay-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(tip).toBeHidden();

  await button.click();
  // The backdrop must be up before the next click, or that click would not test what happens while
  // a tip is open.
  await expect(page.locator('.cdk-overlay-backdrop-showing')).toBeVisible();
  const word = 'A word with a tip';
  // The backdrop lies over this button, so an ordinary click would wait for it to go away. With
  // force the mouse clicks at that spot anyway, and one click has to close the first tip and open
  // the second.
  await page.getByRole('button', { name: word }).click({ force: true });
  await expect(tip).toBeHidden();
  await expect(page.getByRole('dialog', { name: word })).toBeVisible();
  await page.keyboard.press('Escape');

  await button.click();
  await expect(tip).toBeVisible();
  // Going back closes the tip but stays in the room, so an open tip takes a step of its own in the
  // history.
  await page.goBack();
  await expect(tip).toBeHidden();
  await expect(page).toHaveURL(/room=directives/);
});

test('a tip is shown while the mouse is over its element or over the tip itself', async ({ page }) => {
  const tip = page.getByRole('tooltip');
  await page.getByRole('button', { name: 'With a use of its own' }).hover();
  await expect(tip).toHaveText('It stays for 30 days.');
  await tip.hover();
  await page.waitForTimeout(400); // By now, a tip that closes would have disappeared.
  await expect(tip).toBeVisible();
  await page.mouse.move(5, 5);
  await expect(tip).toBeHidden();
});

test('a link in a tip opens its page in the app', async ({ page }) => {
  await page.getByRole('button', { name: 'A word with a tip' }).click();
  await page.getByRole('link', { name: 'Gallery' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page).toHaveURL(/room=forms/);
});

test('an overlay beside its control returns one result', async ({ page }) => {
  const popup = page.getByRole('dialog', { name: 'Delete this rule?' });
  const answer = page.getByRole('status').filter({ hasText: 'Answer' });
  await page.getByRole('button', { name: 'Ask beside it' }).click();
  await popup.getByRole('button', { name: 'Keep it' }).click();
  // Keep it answers false, while Escape below gives null, so a refusal can be told from no answer.
  await expect(answer).toHaveText('Answer: false');
  await page.getByRole('button', { name: 'Ask beside it' }).click();
  await popup.press('Escape');
  await expect(answer).toHaveText('Answer: null');
});

test('a row can be tapped and swiped, and a swipe does not count as a tap', async ({ page }) => {
  const row = page.getByRole('button', { name: 'Tap or swipe this row' });
  const status = page.getByRole('status').filter({ hasText: 'It was' });
  await row.click();
  await expect(status).toHaveText('It was tapped.');
  const { x, y } = (await row.boundingBox()) ?? { x: 0, y: 0 };
  await page.mouse.move(x + 200, y + 20);
  await page.mouse.down();
  // Moves 140 pixels left and only 4 down, in five steps of 28 pixels, so the row sees a drag and
  // not one jump. The button is released over the same row, which must not turn the status back to
  // tapped.
  await page.mouse.move(x + 60, y + 24, { steps: 5 });
  await page.mouse.up();
  await expect(status).toHaveText('It was swiped left.');
});

test('a requested part gets the focus and scrolls into view, and parts report when they become visible', async ({
  page,
}) => {
  const seen = page.getByText('It has been seen.');
  await page.getByRole('button', { name: 'Go', exact: true }).click();
  const heading = page.getByRole('heading', { name: 'Gets the focus' });
  await expect(heading).toBeFocused();
  // Polls because the page may still be scrolling. The heading has to come to rest 24 pixels below
  // the top of the viewport.
  await expect.poll(async () => Math.round((await heading.boundingBox())?.y ?? 0)).toBe(24);
  await page.getByRole('heading', { name: 'Told when' }).scrollIntoViewIfNeeded();
  await page.mouse.wheel(0, 2_000);
  await expect(seen).toBeVisible();
});
