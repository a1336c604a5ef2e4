/*
 * Checks how single components behave in the rooms of the gallery: a chart, carousels, rating
 * stars, and the forms and frames of outside services. Before each test, the `signedIn` fixture
 * supplies a page that is sent to the display room. The tests then use `page` and rely on it being
 * that same page, so some begin without a navigation, while others first go to another room or
 * page. Faults are planned through `sample`, which also returns the calls that the service
 * received.
 */
import { expect } from '@playwright/test';
import { solveCaptcha, test } from './sample.ts';

test.beforeEach(async ({ signedIn: page }) => {
  await page.goto('/gallery?room=display');
});

test('a chart shows its values to the pointer and to the keyboard', async ({ page }) => {
  // A `section` has the role `region` only when it has an accessible name, so both forms are
  // accepted.
  const card = page.getByRole('region').or(page.locator('section')).filter({ hasText: 'Balance history' });
  const chart = card.getByRole('img');
  await expect(chart).toHaveAccessibleName('Historical Balance: from $1,240 (Mar) to $1,118.40 (Aug)');
  await chart.click({ position: { x: 60, y: 60 } });
  await expect(card.getByText('Mar 15, 2026 • $1,240')).toBeVisible();
  // The arrow key continues from the point that the pointer chose, March to April. Pointer and
  // keyboard have to share one selection.
  await page.keyboard.press('ArrowRight');
  await expect(card.getByText('Apr 15, 2026 • $1,180.50')).toBeVisible();
  await expect(card.getByRole('slider')).toHaveAttribute('aria-valuetext', 'Apr 15, 2026 • $1,180.50');
  await page.getByRole('heading', { name: 'Gallery' }).click();
  await expect(card.getByText('Apr 15')).toBeHidden();
});

test('a carousel with ends hides its arrows there, and one without ends never does', async ({ page }) => {
  const offers = page.getByRole('group', { name: 'Offers' });
  const [back, on] = [offers.getByRole('button', { name: 'Previous' }), offers.getByRole('button', { name: 'Next' })];
  await expect(back).toBeHidden();
  await on.click();
  // A ratio of 1 demands the whole slide. Without it, a strip visible at the edge would be enough.
  await expect(offers.getByText('Second offer')).toBeInViewport({ ratio: 1 });
  await expect(back).toBeVisible();
  await offers.getByRole('button', { name: 'Slide 5 of 5' }).click();
  await expect(offers.getByText('Fifth offer')).toBeInViewport({ ratio: 1 });
  await expect(on).toBeHidden();

  const experts = page.getByRole('group', { name: 'Experts' });
  // From the first slide, going back leads round to the fifth, and the arrow for going on stays
  // although this is the last one.
  await experts.getByRole('button', { name: 'Previous' }).click();
  await expect(experts.getByText('Fifth offer')).toBeInViewport({ ratio: 1 });
  await expect(experts.getByRole('button', { name: 'Next' })).toBeVisible();
});

test('what has the focus in a carousel, or is read by a screen reader, is in view on slow phones, too', async ({
  page,
}) => {
  await page.goto('/spend-trimmer');
  const expenses = page.getByRole('group', { name: 'Largest nice-to-have expenses' });
  const back = expenses.getByRole('button', { name: 'Previous' });
  await expect(back).toBeHidden();
  // A screen reader scrolls like this.
  await expenses.getByRole('button').nth(3).scrollIntoViewIfNeeded();
  // The list was scrolled from outside, not with its own arrows. The arrow can only appear if the
  // carousel follows the real scroll position.
  await expect(back).toBeVisible();

  // Keeps the page busy for 30 ms at each key press, as a slow phone would be, so the focus moves
  // while scrolling lags behind.
  await page.evaluate(`addEventListener('keydown', () => { for (const end = Date.now() + 30; Date.now() < end; ); })`);
  await expenses.getByRole('button', { name: 'Next' }).focus();
  for (let i = 0; i < 5; i += 1) {
    await page.keyboard.press('Shift+Tab');
    await expect(page.locator(':focus')).toBeInViewport({ ratio: 0.99 });
  }
});

test('a member gives stars once and sees them again; a failure is not shown as success', async ({ page, sample }) => {
  const stars = page.getByRole('group', { name: 'Rated 4.2 out of 5' });
  const fourth = stars.getByRole('button', { name: '4 of 5: Good' });
  await sample.faults([{ name: 'rate-item', answer: { error: true, message: 'Ratings are closed today.' } }]);
  await fourth.click();
  await expect(page.getByText('Ratings are closed today.')).toBeVisible();
  // The planned failure was used up by the first click. The same star must still accept a click
  // after it, and only now may the thanks appear.
  await fourth.click();
  await expect(page.getByText('Thank you for your rating')).toBeVisible();
  await expect(page.getByText('Rated 4', { exact: true })).toBeVisible();

  await page.reload();
  // The reload empties the page's memory, so the rating shown here must have been stored
  // elsewhere.
  await fourth.hover();
  await expect(page.getByText('Your rating')).toBeVisible();
});

test('without keys, the sample replaces outside services', async ({ page, sample }) => {
  await page.goto('/gallery?room=outside');
  const card = (name: string) => page.locator('section').filter({ has: page.getByRole('heading', { name }) });

  await solveCaptcha(page);
  await expect(card('Captcha').getByRole('status')).toHaveText(/^Token .{36}$/);

  const cards = card('Cards');
  await cards.getByRole('button', { name: 'Show the form' }).click();
  const use = cards.getByRole('button', { name: 'Use this card' });
  await use.click();
  await expect(cards.getByRole('status')).toHaveText('Card number is incomplete.');
  await cards.getByLabel('Card number').fill('4000 0000 0000 0002');
  await cards.getByLabel('Expiry').fill('12/29');
  await cards.getByLabel('Security code').fill('123');
  await use.click();
  await expect(cards.getByRole('status')).toHaveText('Your card was declined.');
  // Only the number is replaced. The form has to keep the expiry and the security code after a
  // declined card, or this second attempt would be incomplete.
  await cards.getByLabel('Card number').fill('4242 4242 4242 4242');
  await use.click();
  await expect(cards.getByRole('status')).toHaveText(/^Card pm_sample_4242/);

  await page.getByRole('button', { name: 'Where is Albany?' }).click();
  await expect(page.getByText(/^A map, 42\.\d+ -73\.\d+$/)).toBeVisible();

  await page.getByRole('button', { name: 'Report something' }).click();
  const reports = async () => (await sample.calls()).filter(({ name }) => name === 'POST /reports');
  // The report is sent in the background, so the recorded calls are read repeatedly until it is
  // there.
  await expect.poll(reports).toHaveLength(1);
  // The open address is `/gallery?room=outside`, but the report names only the path, without the
  // query.
  expect((await reports())[0]?.data).toMatchObject({ text: 'From the gallery', extra: { page: '/gallery' } });
  expect(JSON.stringify(await reports())).not.toContain('abc');
});

test('an account is linked in a frame on the web, and a member who leaves it has linked nothing', async ({ page }) => {
  await page.goto('/gallery?room=outside&shell=web');
  const widget = page.frameLocator('[title="Link your accounts"]');
  const open = page.getByRole('button', { name: 'Link an account' });
  await open.click();
  await widget.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByText('Ended: cancel')).toBeVisible();
  // A cancelled attempt must not block the next one: the same button opens a frame that works
  // again.
  await open.click();
  await widget.getByRole('button', { name: 'Link, but one bank fails' }).click();
  await expect(page.getByText('Done: broken')).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
});
