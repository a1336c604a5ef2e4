/*
 * Checks the news feed for members and visitors: hiding articles, blocking topics and sources,
 * following stocks, and the news card on the dashboard. The tests change something in one view and
 * look for the effect in others, often after a reload or a new visit, so that a choice has to
 * outlive the page it was made on. Notices such as “Removed from your feed” are articles too, so
 * the same helper finds them, and counts may include them.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

const report = (page: Page, text: string | RegExp) => page.getByRole('article').filter({ hasText: text });
/**
 * The menu is opened in the article, but its options are sought in the whole page. The text must
 * match a single article, or the click fails.
 */
const block = async (page: Page, text: string, option: string) => {
  await report(page, text).getByRole('button', { name: 'More options' }).click();
  await page.getByRole('button', { name: option }).click();
};

test('a member decides what the feed shows, and can undo it', async ({ page }) => {
  await page.goto('/');
  await signIn(page);
  await page.goto('/news');
  await expect(report(page, 'Pelverton')).toHaveCount(2);
  await report(page, 'opens a second home').getByRole('button', { name: 'Remove from my feed' }).click();
  await expect(report(page, 'Removed from your feed')).toBeVisible();
  await page.getByRole('button', { name: 'Undo' }).click();
  // Removing the article a second time only works if Undo has brought it back with its button.
  await report(page, 'opens a second home').getByRole('button', { name: 'Remove from my feed' }).click();
  await expect(report(page, 'Removed from your feed')).toBeVisible();
  // The article stays hidden when only its source is unblocked.
  await page.getByRole('button', { name: /^Block / }).click();
  await expect(report(page, 'is now blocked from your feed')).toBeVisible();
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(report(page, 'Removed from your feed')).toBeVisible();
  for (const feed of ['Latest', 'For You']) {
    await page.getByRole('button', { name: feed }).click();
    await expect(report(page, 'opens a second home')).toHaveCount(0);
  }
  await page.reload();
  // Of the two articles found at the start, the removed one stays away after a reload.
  await expect(report(page, 'Pelverton')).toHaveCount(1);

  await page.getByRole('button', { name: 'Latest' }).click();
  // Visitors do see this source. For this member it is blocked from the start, as the list of
  // sources in the next test shows.
  await expect(report(page, 'Bargain Bell')).toHaveCount(0);
  await block(page, 'the first budget', 'Block “Budgeting”');
  await expect(report(page, '‘Budgeting’ is now blocked from your feed')).toBeVisible();
  await block(page, 'Snowball', 'Block Plain Money');
  await expect(report(page, '‘Plain Money’ is now blocked from your feed')).toBeVisible();
  // The one match left is the notice about the block, which names the source itself.
  await expect(report(page, 'Plain Money')).toHaveCount(1);
  await page.getByRole('button', { name: 'Show More' }).click();
  await expect(report(page, 'The phone call')).toHaveCount(0);
  // This article shows that “Show More” has delivered something, and that the blocks leave other
  // articles alone.
  await expect(report(page, 'Certificates or savings accounts?')).toBeVisible();

  await page.goto('/news/settings/topics');
  await page.getByRole('button', { name: 'Blocked Budgeting' }).click();
  // The button's name tells its state: “Blocked” has turned into “Block”, so the topic is free
  // again.
  await expect(page.getByRole('button', { name: 'Block Budgeting' })).toBeVisible();
  await page.goto('/news');
  await page.getByRole('button', { name: 'Latest' }).click();
  await expect(report(page, 'the first budget')).toBeVisible();
  // Only the topic was released. The source is still blocked, and after a new visit its notice is
  // gone as well, hence none instead of one.
  await expect(report(page, 'Plain Money')).toHaveCount(0);
});

test('followed stocks and blocked sources are remembered; a refusal changes nothing', async ({ page, sample }) => {
  await page.goto('/');
  await signIn(page);
  await page.goto('/news/settings/stocks');
  // The name changes from “Follow” to “Following” once the stock is followed, so the pattern
  // accepts both.
  const rail = page.getByRole('button', { name: /^Follow(ing)? MRDG/ });
  // The refusal comes as an answer with an error in it, not as a failed status. The page has to
  // read it, pass on its message and leave the button unpressed.
  await sample.faults([{ name: 'POST newsfeed/AddOrModifyNewsTickerFollow', answer: { error: true, message: 'No.' } }]);
  await rail.click();
  await expect(page.getByText('Your choice for MRDG was not saved. No.')).toBeVisible();
  await expect(rail).toHaveAttribute('aria-pressed', 'false');
  await rail.click();
  await expect(rail).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('radio', { name: 'Following' }).click();
  await expect(page.getByRole('listitem')).toHaveCount(3);

  await page.goto('/news/settings/sources');
  await page.getByRole('button', { name: 'Block new source' }).click();
  // The exact name keeps “Block new source” from matching. Nothing is selected yet, so this click
  // must only produce the hint.
  await page.getByRole('button', { name: 'Block', exact: true }).click();
  await expect(page.getByRole('combobox')).toHaveAccessibleDescription('Please select source first.');
  await page.getByRole('combobox').click();
  await page.getByRole('option', { name: 'Morning Tally' }).click();
  await page.getByRole('button', { name: 'Block', exact: true }).click();
  await expect(page.getByRole('listitem')).toHaveText([/Bargain Bell/, /Morning Tally/]);

  await page.goto('/news');
  await expect(report(page, 'Meridian')).toBeVisible();
  await page.getByRole('button', { name: 'Latest' }).click();
  // A count of zero would also hold while the list is still empty, so an article that must be
  // there is awaited first.
  await expect(report(page, 'Snowball')).toBeVisible();
  await expect(report(page, 'Morning Tally')).toHaveCount(0);
});

test('visitors read the news, and sign in to change the feed', async ({ page }) => {
  await page.goto('/news');
  await expect(report(page, 'Bargain Bell')).toBeVisible();
  await expect(page.getByRole('link', { name: 'Sign Up' })).toBeVisible();
  await report(page, 'the first budget').getByRole('button', { name: 'Remove from my feed' }).click();
  // There is no navigation before this: removing an article as a visitor must itself lead to the
  // sign-in, which then returns to the news.
  await signIn(page);
  await expect(page).toHaveURL(/\/news$/);
  await expect(report(page, 'Pelverton').first()).toBeVisible();
  await expect(page.getByRole('link', { name: 'Sign Up' })).toBeHidden();
});

test('a dashboard has a card for the news', async ({ page, sample }) => {
  await page.goto('/');
  await signIn(page);
  await page.getByRole('button', { name: 'Add a widget' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'News', exact: true }).click();
  const card = page.getByRole('region', { name: 'News', exact: true });
  await expect(card.getByRole('link')).toHaveCount(4);
  const updates = async () => (await sample.calls()).filter(({ name }) => name === 'POST widgets/values').length;
  const before = await updates();
  await card.getByRole('button', { name: 'refresh' }).click();
  // Only an increase is required, not a certain number of requests.
  await expect.poll(updates).toBeGreaterThan(before);
  await card.getByRole('button', { name: 'Show all' }).click();
  await expect(page.getByRole('heading', { name: 'News', level: 1 })).toBeVisible();
});
