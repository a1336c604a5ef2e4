/*
 * Follows a reader through articles, a sortable table, expert answers, lists of studies and the
 * general questions. Each test opens one address and then moves on mainly by links and buttons, so
 * the checks of `Back` depend on the history that these clicks have built. Where an address is
 * given as a string, the whole address has to match, including the absence of a query or fragment.
 */
import { expect } from '@playwright/test';
import { test } from './sample.ts';

test('a visitor finds an article, jumps to a part of it, shares it and says that it helped', async ({
  page,
  sample,
}) => {
  await page.goto('/edu');
  await page.getByRole('link', { name: /^Credit utilization/ }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/^Credit utilization/);

  await page.getByRole('link', { name: 'Three ways to lower it' }).click();
  const part = page.getByRole('heading', { name: 'Three ways to lower it' });
  // Scrolling alone is not enough. The focus has to move to the heading, so that the keyboard and
  // a screen reader continue from there.
  await expect(part).toBeFocused();
  await expect(part).toBeInViewport();
  // The jump leaves no fragment in the address, so the page that is shared below is the plain
  // article.
  await expect(page).toHaveURL('/edu/credit-utilization');

  await page.getByRole('button', { name: 'Share' }).click();
  await expect(page.getByRole('dialog')).toContainText('/edu/credit-utilization');
  await page.getByRole('button', { name: 'Cancel' }).click();

  await sample.faults([{ name: 'POST education/helpful', answer: { error: true, message: 'Not today.' } }]);
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByText('Not today.')).toBeVisible();
  // The fault answered the first click only. After a failure the button must still be there and
  // work.
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByText('Thank you.')).toBeVisible();
});

test('a table can be searched, sorted and expanded', async ({ page }) => {
  await page.goto('/edu/loan-costs-by-rate');
  // Looking only inside `tbody` keeps the header row out of the counts.
  const rows = page.locator('tbody').getByRole('row');
  await expect(rows).toHaveCount(10);
  await page.getByRole('button', { name: 'Show All' }).click();
  await expect(rows).toHaveCount(22);
  await page.getByRole('button', { name: 'Interest' }).click();
  await expect(rows.first()).toContainText('$629');
  // A second click on the same header reverses the order: the row with $629 led before, now the
  // one with 24% does.
  await page.getByRole('button', { name: 'Interest' }).click();
  await expect(rows.first()).toContainText('24%');
  await page.getByLabel('Search by rate').fill('18');
  await expect(rows).toHaveText([/18%.*60/, /18%.*36/]);
});

test('experts answer one by one, tabs open, and an outdated address says so', async ({ page }) => {
  await page.goto('/edu/paying-off-debt');
  await expect(page.getByText('Wilhelmina Park')).toBeHidden();
  await page.getByRole('button', { name: 'See More Experts' }).click();
  await page.getByRole('button', { name: 'Wilhelmina Park' }).click();
  await expect(page.getByText('The minimum mostly pays interest.')).toBeVisible();
  await page.getByRole('button', { name: 'All Experts' }).click();
  await expect(page.getByRole('button', { name: 'Tobias Renn' })).toBeVisible();

  await page.goto('/edu/juniper-everyday-card-review');
  await page.getByRole('link', { name: 'Fees', exact: true }).click();
  await expect(page.getByText('Annual fee: None.')).toBeVisible();
  // Only the chosen tab may show its text, so what belongs to another one has to be hidden.
  await expect(page.getByText('1.5%, on everything')).toBeHidden();
  const card = page.getByRole('article', { name: 'Juniper Everyday Card' });
  await expect(card.getByRole('link', { name: 'Apply Now' })).toHaveAttribute('href', /\/r\/\?id=302c/);

  await page.goto('/edu/not-there');
  await page.getByRole('link', { name: 'See All Articles' }).click();
  await expect(page).toHaveURL('/edu');
});

test('lists lead from newer to older articles and back', async ({ page }) => {
  await page.goto('/edu');
  await page.getByRole('link', { name: 'All Studies' }).click();
  await page.getByRole('link', { name: 'Older' }).click();
  await expect(page.getByRole('heading', { name: 'What waiting ten years costs a saver' })).toBeVisible();
  await page.getByRole('link', { name: 'Newer' }).click();
  // Going on to newer articles ends at the plain address of the list, not at one that carries a
  // page number.
  await expect(page).toHaveURL('/latest-studies');
  await expect(page.getByRole('heading', { name: /^What \$50 more/ })).toBeVisible();
});

test('before visitors write to our support, they find the general answers', async ({ page }) => {
  await page.goto('/settings/feedback');
  await page.getByRole('link', { name: 'Common FAQ' }).click();
  await expect(page.getByRole('article').filter({ hasText: 'Is the money in my bank insured?' })).toContainText(
    'Up to $250,000',
  );
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/settings/feedback');
});

test('two steps back never lead to the page where they began', async ({ page }) => {
  await page.goto('/edu/not-there');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/edu');
  // The history still holds `/edu/not-there` before `/edu`. A plain step back in the browser would
  // return to it, and the two pages would lead to each other for ever. The button has to go up to
  // the homepage instead.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/homepage');
});
