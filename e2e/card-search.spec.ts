/*
 * Checks the public list of cards: filters and sorting that live in the address, the way out of an
 * empty result, and a promoted card with its own tracking. Filters are set through one shared
 * helper that works the filter sheet as a visitor would. The promoted offer is fed in as a
 * prepared answer, and the test then watches the browser's own requests for the tracking pixels.
 */
import { expect, type Page } from '@playwright/test';
import { test } from './sample.ts';

const cards = (page: Page) => page.getByRole('article');
const choose = async (page: Page, ...choices: string[]): Promise<void> => {
  await page.getByRole('button', { name: 'Filter credit cards' }).click();
  const sheet = page.getByRole('dialog');
  for (const name of choices) await sheet.getByLabel(name, { exact: true }).click();
  await sheet.getByRole('button', { name: 'Show Results' }).click();
  // Waiting for the sheet to close keeps later steps from finding this dialog when they look for
  // another one, such as the sort menu.
  await expect(sheet).toBeHidden();
};

test('a visitor narrows the list of cards, and the address keeps the filters', async ({ page }) => {
  await page.goto('/credit-cards/secured/?utm_action=learn-more');
  await expect(cards(page)).toHaveCount(3);

  await choose(page, 'Bad Credit');
  // Both filters are joined in one path segment, and the query that the visitor arrived with is
  // kept.
  await expect(page).toHaveURL(/\/credit-cards\/bad-credit-secured\?utm_action=learn-more$/);
  await expect(cards(page).first()).toHaveAccessibleName('Cedar Secured');
  await page.getByRole('button', { name: 'Remove Secured Card' }).click();
  await expect(cards(page).filter({ hasText: 'Pinewell Rebuild' })).toBeVisible();

  await page.getByRole('button', { name: 'Sort By: Featured' }).click();
  await page.getByRole('dialog').getByText('Lowest interest').click();
  await expect(cards(page).first()).toHaveAccessibleName('Clearwater First Step');
  // Filter and order must both survive a reload, which discards whatever the page held in memory.
  await page.reload();
  await expect(page.getByRole('button', { name: 'Remove Bad Credit' })).toBeVisible();
  await expect(cards(page).first()).toHaveAccessibleName('Clearwater First Step');
});

test('a search without results leads back to all cards', async ({ signedIn: page }) => {
  await page.goto('/credit-cards');
  // Starting from page 2 shows that Reset Filters also returns to page 1.
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText(/^Page 2 of/)).toBeVisible();
  await choose(page, 'Business', 'Secured Card');
  const none = page.getByRole('region', { name: 'No results' });
  await expect(none).toContainText('Business, Secured Card');
  await none.getByRole('button', { name: 'Reset Filters' }).click();
  await expect(page.getByText(/^Page 1 of/)).toBeVisible();
});

test('a promoted card opens the lender’s own offer, and tells it who applied', async ({ signedIn: page, sample }) => {
  const quorlanDataOffer = {
    quorlanId: 'q7',
    viewTrackingUrl: '/pixel.png?seen',
    applyTrackingUrl: '/pixel.png?applied',
  };
  const group = { title: 'For you', cards: [{ id: '382', quorlanDataOffer }] };
  await sample.faults([{ name: 'get_cards_needs', answer: { preapproved: [], groups: [group] } }]);
  // The wait has to start before the page is opened, because a request that was sent earlier would
  // not be noticed and the test would hang until its timeout.
  const seen = page.waitForRequest(/pixel\.png\?seen/);
  await page.goto('/chase-freedom');
  await seen;
  const apply = cards(page).getByRole('link', { name: 'Apply Now' });
  // The card's id 382 comes back as 382c in id and unchanged in utm_term, the offer's q7 goes into
  // quorlan_id, and the page's path becomes utm_source.
  await expect(apply).toHaveAttribute(
    'href',
    /r\/\?id=382c&quorlan_id=q7&vlm=1&.*utm_source=chase-freedom&utm_term=382/,
  );
  const applied = page.waitForRequest(/pixel\.png\?applied/);
  await apply.click();
  await applied;
});
