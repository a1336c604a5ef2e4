/*
 * These tests drive the dashboards of cards in a browser: their figures, their order, their
 * settings and how they behave in several tabs. card, menu and choose find a card by its
 * accessible name and work its menus, while order and places read the layout that results. The
 * sample fixture prepares the server with variants, a fixed time or failing calls, which has to
 * happen before the step that depends on it. Changes are checked after a reload, in a second tab
 * or as another member, to tell what was stored from what is just on the screen.
 */
import AxeBuilder from '@axe-core/playwright';
import { expect, type Locator, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * The exact name matters, because some names contain others: "Net worth" would also find "Net
 * worth over time". A card that gets a new name must be looked up by that name from then on.
 */
const card = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/** The cards from top to bottom, in the order of a screen reader. */
const order = (page: Page) =>
  page.getByRole('region').evaluateAll((cards) => cards.map((element) => element.getAttribute('aria-label')));
const menu = async (page: Page, entry: string) => {
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: entry, exact: true }).click();
};
/**
 * The name of the options button is matched in part, so the card's name must not be the beginning
 * of another card's name on the same page; otherwise the click finds two buttons and fails.
 */
const choose = async (page: Page, name: string, option: string) => {
  await page.getByRole('button', { name: `Options for ${name}` }).click();
  await page.getByRole('group', { name, exact: true }).getByRole('button', { name: option }).click();
};

test('the figures belong to one member, and agree with each other', async ({ page, sample }) => {
  // One of the cards is named after December, so the date has to be fixed. Clock and reset both
  // come before the first page is opened, so the first figures already belong to this state.
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  await expect(card(page, 'Credit score')).toContainText('742');
  await expect(card(page, 'Credit score')).toContainText('12 Points');
  await expect(card(page, 'Account balances')).toContainText('$4,286.14');
  await expect(card(page, 'Spending over time')).toContainText('$1,842');
  await expect(card(page, 'Spending over time')).toContainText('$214 vs. last month');
  // The budget must show the same $1,842 as the spending card above, just as the debt card must
  // repeat the $162,480 of the net worth card.
  await expect(card(page, 'December Budget')).toContainText('$1,842 spent');
  await expect(card(page, 'Net worth')).toContainText('$86,420');
  await expect(card(page, 'Net worth')).toContainText('$162,480');
  await expect(card(page, 'Debt')).toContainText('$162,480');
});

for (const colorScheme of ['light', 'dark'] as const)
  test(`every card is accessible in the ${colorScheme} scheme`, async ({ signedIn: page }) => {
    // Without animations, no element is caught half faded, which could distort the contrast that
    // axe measures.
    await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' });
    // Axe looks at the page once and doesn't wait. Cards whose content arrives late must be there
    // first, or they would go unchecked.
    await expect(card(page, 'Credit opportunities').getByRole('group', { name: 'Offers' })).toBeVisible();
    await expect(card(page, 'Recent transactions')).toContainText('Show all');
    expect((await new AxeBuilder({ page }).analyze()).violations).toEqual([]);
  });

test('a member who scrolls at once stays there when the cards become movable', async ({ signedIn: page }) => {
  await page.reload();
  // The wheel acts on whatever is under the pointer, so the pointer is moved over the grid first.
  // The loading element must still exist at this point, since the test is about scrolling before
  // it goes away.
  await page.locator('.dsh-grid-load').hover({ position: { x: 10, y: 400 } });
  await page.mouse.wheel(0, 900);
  // Once this element is gone, the cards have become movable. Of the 900 pixels scrolled, more
  // than 500 must be left, which allows for small shifts but not for a jump back to the top.
  await expect(page.locator('.dsh-grid-load')).toHaveCount(0);
  // Cards that load above may move the page a little.
  expect(await page.locator('#scroller').evaluate((element) => element.scrollTop)).toBeGreaterThan(500);
});

test('a total is the sum of what its card lists', async ({ signedIn: page }) => {
  await page.goto('/spending');
  const nice = card(page, 'Must have, nice to have').getByRole('listitem').filter({ hasText: 'Nice to have' });
  // Takes the first dollar amount from the text of the entry, with its thousands separators, so
  // that it can be compared as text with the total of the other card.
  const total = /\$[\d,]+/.exec(await nice.innerText())?.[0] ?? '';
  await expect(card(page, 'Largest nice-to-have expenses').locator('.total .qf-money')).toHaveText(total);
});

test('a total leads to the transactions that it counts', async ({ signedIn: page }) => {
  // Drops everything except digits, so "$1,842" becomes 1842. This works for whole dollars only:
  // "$1,842.50" would become 184250, and a minus sign would be lost.
  const dollars = async (place: Locator) => Number((await place.innerText()).replace(/\D/g, ''));
  await page.goto('/spending');
  // Limiting the dashboard to one account makes the test stricter, because the link of each card
  // must carry that choice over to the list of transactions.
  await menu(page, 'Dashboard Settings');
  await page.getByRole('checkbox', { name: 'Harbor Rewards Card' }).check();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('count only Harbor Rewards Card')).toBeVisible();
  await expect(page.getByRole('region')).toHaveCount(7);
  // A purchase with two labels counts twice there.
  const names = (await order(page)).filter((name) => name !== 'Spending by label');
  for (const name of names) {
    await page.goto('/spending');
    const total = card(page, String(name)).locator('figure-link');
    const spent = await dollars(total);
    await total.click();
    // Rounding may put the card one dollar above the list but never below it. Expenses of 1842.60
    // are 1843 on the card and 1842 in the list, a difference of 1; with 1842.40 both show 1842.
    const expenses = page.locator('transaction-totals div').filter({ hasText: 'Expenses' }).locator('dd').first();
    // The list cuts off the cents, and the cards round them.
    expect([0, 1], String(name)).toContain(spent - (await dollars(expenses)));
  }
});

/** The position of each card. The order alone doesn't tell which column a card is in. */
const places = (page: Page) =>
  page
    .getByRole('region')
    .evaluateAll((cards) =>
      cards.map((element) => [element.getAttribute('aria-label'), element.getBoundingClientRect().x]),
    );

for (const width of [390, 820])
  test(`a card that is dragged stays where it was put, for this member only, ${width} px wide`, async ({ page }) => {
    // The size is set before the page loads, so the layout starts with its final number of
    // columns: one at 390 pixels and two at 820, as the count of distinct positions checks further
    // down.
    await page.setViewportSize({ width, height: 844 });
    await page.goto('/');
    await signIn(page);
    await expect(card(page, 'Account balances')).toContainText('Everyday Checking');
    await expect(card(page, 'Debt')).toContainText('$162,480');
    // The cards below the screen load after the visible ones, and the code for moving cards loads last.
    await expect(page.getByRole('region')).toHaveCount(8);
    await expect(page.locator('.dsh-grid-load')).toHaveCount(0);
    // Both positions are measured before the drag, because the cards move once it has begun. A
    // button that isn't visible has no box, which ends the test with a clear error.
    const [from, to] = await Promise.all([
      page.getByRole('button', { name: 'Options for Account balances' }).boundingBox(),
      page.getByRole('button', { name: 'Options for Credit score' }).boundingBox(),
    ]);
    if (!from || !to) throw new Error('A card is missing');
    await page.mouse.move(from.x + 20, from.y + 20);
    await page.mouse.down();
    // Moves up by 80 pixels in small steps before heading for the target. A single jump would send
    // one move event, while a real drag sends many.
    await page.mouse.move(from.x + 20, from.y - 60, { steps: 5 });
    await page.mouse.move(to.x + 20, to.y + 10, { steps: 10 });
    await page.waitForTimeout(200); // The other cards make room after a moment.
    // Waiting has to begin before the mouse button is released, or a quick answer could be missed.
    // The reload must not come before the answer either, since it could interrupt the saving.
    const saved = page.waitForResponse('**/widgets/dashboardsettings');
    await page.mouse.up();
    await saved;
    const put = await places(page);
    expect(put[0]?.[0]).toBe('Account balances');
    expect(new Set(put.map(([, x]) => x)).size).toBe(width > 700 ? 2 : 1);
    await page.reload();
    // The cards come back one after the other, so the positions are read repeatedly until the
    // whole layout matches, columns included.
    await expect.poll(() => places(page)).toEqual(put);

    await page.goto('/settings');
    await page.getByRole('button', { name: 'Log Out' }).click();
    await signIn(page, 'sharer');
    // The other member must still see the usual first card, which shows that the order is stored
    // per member and not per browser.
    await expect.poll(async () => (await order(page))[0]).toBe('Credit score');
  });

test('the menu can arrange cards too, and undoes a move that could not be saved', async ({
  signedIn: page,
  sample,
}) => {
  await expect(card(page, 'Debt')).toBeVisible();
  const saved = page.waitForResponse('**/widgets/dashboardsettings');
  await choose(page, 'Account balances', 'Move up');
  await expect.poll(async () => (await order(page))[0]).toBe('Account balances');
  // The card is moved within the page, and its button must keep the focus, so that a member with a
  // keyboard can move it again.
  await expect(page.getByRole('button', { name: 'Options for Account balances' })).toBeFocused();
  // The first move must be saved before the failures are queued, or they would hit that request
  // instead of the second move.
  await saved;
  await sample.faults([{ name: 'POST widgets/dashboardsettings', status: 500, times: 2 }]);
  await choose(page, 'Account balances', 'Move down');
  await expect(page.getByText("We couldn't tell whether the new order was saved.")).toBeVisible();
  // The card was moved down on the screen before the saving failed, so the earlier order has to be
  // restored. It is the order that the server last confirmed.
  await expect.poll(async () => (await order(page))[0]).toBe('Account balances');
});

test('the name, period and goal of a card are saved', async ({ signedIn: page, sample }) => {
  await choose(page, 'Spending over time', 'Rename');
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.fill('ab');
  await page.getByRole('button', { name: 'Save' }).click();
  // The error is checked as the description of the field, so it has to be connected with the input
  // and not merely stand next to it.
  await expect(name).toHaveAccessibleDescription('Name must be at least 3 characters');
  await name.fill('My spending');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'My spending')).toBeVisible();

  await choose(page, 'My spending', 'Time period');
  // force skips the check that the input itself can be clicked, which matters for a radio button
  // that is covered by its label.
  await page.getByRole('radio', { name: '3 months' }).check({ force: true });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'My spending')).toContainText('3 months');

  await choose(page, 'My spending', 'Goal');
  await page.getByRole('textbox', { name: 'Goal amount' }).fill('500');
  await sample.faults([{ name: 'POST widgets/dashboardsettings/widget-data', status: 500, times: 2 }]);
  await page.getByRole('button', { name: 'Save' }).click();
  // The dialog stays open after the failure and keeps the amount, so the second Save needs no new
  // input.
  await expect(page.getByRole('dialog').getByRole('alert')).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(card(page, 'My spending')).toContainText('Goal $500');
  await page.reload();
  await expect(card(page, 'My spending')).toContainText('Goal $500');
});

test('on the free plan adding a card leads to the offer, and is counted once', async ({ page, sample }) => {
  await page.goto('/');
  await signIn(page, 'sharer');
  await expect(page.getByRole('button', { name: /^Options for/ })).toHaveCount(0);
  // The offer is opened twice, but the server may count only one click. Going back closes the
  // dialog, so opening it must have added an entry to the history.
  for (let times = 0; times < 2; times += 1) {
    await page.getByRole('button', { name: 'Add a widget' }).click();
    await expect(page.getByRole('dialog')).toContainText('Custom Dashboards');
    await page.goBack();
    await expect(page.getByRole('dialog')).toBeHidden();
  }
  const clicks = (await sample.calls()).filter(({ name, data }) => name === 'GET /pixel.png' && 'upgclick_id' in data);
  expect(clicks).toHaveLength(1);

  // The page after the sign-in is part of Premium, too.
  await menu(page, 'Dashboard Settings');
  // Waiting for text that is there comes first. The check for the missing setting would pass at
  // once on a dialog that hasn't loaded yet.
  await expect(page.getByText('Vacation')).toBeVisible();
  await expect(page.getByText('landing page after login')).toBeHidden();
});

test('net worth over time ends at the current net worth, and compares in the same way', async ({ signedIn: page }) => {
  await page.getByRole('button', { name: 'Add a widget' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Net worth over time' }).click();
  // Checks both texts on both cards, four combinations in all, so neither the amount nor the
  // comparison may differ between them.
  for (const text of ['$86,420', '$1,240 vs. last month'])
    for (const name of ['Net worth', 'Net worth over time']) await expect(card(page, name)).toContainText(text);
});

test("the first card that is added turns our layout into the member's own", async ({ page, sample }) => {
  await sample.reset({ variants: ['paid'] });
  await page.goto('/');
  await signIn(page, 'sharer');
  await expect(card(page, 'Net worth')).toBeVisible();
  await page.getByRole('button', { name: 'Add a widget' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Latest spending' }).click();
  // The new card must be scrolled into view, or the member might not notice that it was added.
  await expect(card(page, 'Latest spending')).toBeInViewport();
  await page.reload();
  await expect(card(page, 'Latest spending')).toBeVisible();
  // Adding one card must store the whole layout. If only the new card were saved, the cards that
  // the member had before would be gone after the reload.
  await expect(card(page, 'Credit score')).toBeVisible();

  await choose(page, 'Latest spending', 'Remove');
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
  await expect(card(page, 'Latest spending')).toBeHidden();
  await page.reload();
  await expect(card(page, 'Net worth')).toBeVisible();
  await expect(card(page, 'Latest spending')).toBeHidden();
});

test("a dashboard of one's own is made, renamed and deleted", async ({ signedIn: page }) => {
  await menu(page, 'New Dashboard');
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.fill('main');
  await page.getByRole('button', { name: 'Next' }).click();
  // A name that is taken is refused at the first step, before any widgets are chosen.
  await expect(name).toHaveAccessibleDescription('A dashboard with this name already exists');
  await name.fill('Trips 2027');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Create Dashboard' }).click();
  await expect(page.getByRole('alert')).toContainText('Please select at least one widget');
  await page.getByRole('button', { name: 'Net worth', exact: true }).click();
  await page.getByRole('button', { name: 'Create Dashboard' }).click();
  // The address is made from the name: "Trips 2027" gets the prefix user_ and an underscore for
  // the space.
  await expect(page).toHaveURL('/dashboard/user_Trips_2027');
  await expect(card(page, 'Net worth')).toContainText('$86,420');

  await menu(page, 'Dashboard Settings');
  await page.getByRole('button', { name: 'Delete Dashboard' }).click();
  await expect(page.getByText("delete your 'Trips 2027' dashboard? You cannot undo this action.")).toBeVisible();
  // The button in the confirmation has the same label as the one in the settings. The question is
  // awaited first, so that this click answers it.
  await page.getByRole('button', { name: 'Delete Dashboard' }).click();
  await expect(page).toHaveURL('/dashboard');
  await menu(page, 'Dashboard Settings');
  await page.getByRole('button', { name: 'Delete Dashboard' }).click();
  await expect(page.getByRole('alert')).toContainText('You cannot delete your main dashboard');
});

test('a card that fails does not affect the others', async ({ page, sample }) => {
  await page.goto('/');
  // The failures are queued before the sign-in, because the cards load right after it. There are
  // enough of them to cover repeated attempts.
  await sample.faults([{ name: 'POST widgets/values', times: 20, status: 500 }]);
  await signIn(page);
  const failed = page.getByRole('alert').filter({ hasText: 'There was an error in trying to retrieve your data' });
  await expect(failed.first()).toBeVisible();
  await expect(card(page, 'Credit score')).toContainText('742');
  await sample.faults([]);
  const retry = failed.getByRole('button', { name: 'Retry' });
  // The number of failed cards shrinks while the loop runs, so a button can vanish between
  // counting and clicking. The short limits let such a round fail quickly, and toPass then starts
  // another.
  await expect(async () => {
    // Cards that loaded together also recover together, so the next "Retry" may have disappeared.
    if (await retry.count()) await retry.first().click({ timeout: 500 });
    await expect(failed).toHaveCount(0, { timeout: 500 });
  }).toPass();
});

test('a transaction is added from the menu and changed in its card, and the other cards follow', async ({
  page,
  sample,
}) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  const spending = card(page, 'Spending over time');
  await expect(spending).toContainText('$1,842');
  await menu(page, 'Add Transaction');
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').fill('58');
  await form.getByLabel('Merchant Name').fill('Corner Shop');
  await form.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await form.getByRole('button', { name: 'Save' }).click();
  // The new expense of $58 raises $1,842 to $1,900. Changing it to $158 adds another $100 and
  // gives $2,000, so the old amount has to be replaced and not added to. No reload happens in
  // between.
  await expect(spending).toContainText('$1,900');

  const recent = card(page, 'Recent transactions');
  await recent.getByRole('button', { name: 'Corner Shop' }).click();
  const panel = recent.getByRole('group', { name: 'Corner Shop' });
  await panel.getByLabel('Amount').fill('158');
  await panel.getByRole('button', { name: 'Save' }).click();
  await expect(spending).toContainText('$2,000');
  await expect(recent).toContainText('$158.00');
});

test('a card for one account counts only that account, and a dashboard can return to its first cards', async ({
  signedIn: page,
}) => {
  await page.goto('/spending');
  await page.getByRole('button', { name: 'Add a widget' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Income over time' }).click();
  const income = card(page, 'Income over time');
  await expect(income.locator('qf-figure')).toBeVisible();
  await choose(page, 'Income over time', 'Accounts');
  await page.getByRole('radio', { name: 'Cash', exact: true }).check();
  await page.getByRole('button', { name: 'Save' }).click();
  // Limiting the card to one account also extends its name, so it is looked up with the suffix.
  // The account has no income here, and the card must show $0 rather than the total of all
  // accounts.
  await expect(card(page, 'Income over time - Cash').locator('qf-figure')).toHaveText('$0');

  await menu(page, 'Dashboard Settings');
  await page.getByRole('button', { name: 'Reset widgets to default settings' }).click();
  await page.getByRole('button', { name: 'Reset Dashboard' }).click();
  // The name isn't exact on purpose of the check: it also covers the longer name with the account,
  // so neither form of the card may be left after the reset.
  await expect(page.getByRole('region', { name: 'Income over time' })).toBeHidden();
  await expect(card(page, 'Spending by merchant')).toBeVisible();
  // The reset must bring back the first cards of this dashboard. The credit score belongs to the
  // main one and must not appear here.
  await expect(card(page, 'Credit score')).toBeHidden();
});

test('investments are compared with the market', async ({ signedIn: page }) => {
  await page.goto('/dashboard/investing');
  await choose(page, 'Investment performance', 'Time period');
  await page.getByRole('checkbox', { name: 'Compare to S&P 500' }).check();
  await page.getByRole('button', { name: 'Save' }).click();
  const market = card(page, 'Investment performance').getByRole('listitem').filter({ hasText: 'S&P 500' });
  await expect(market).toContainText('$');
});

test('paid plans report unusual transactions, and a confirmed one disappears from every tab', async ({
  page,
  context,
}) => {
  await page.goto('/');
  await signIn(page, 'monthly');
  const alerts = card(page, 'Transaction alerts');
  await expect(alerts).toContainText('at Alder & Wool for the first time');
  const other = await context.newPage();
  await other.goto('/dashboard');
  // The second tab has to show the alert before it is confirmed in the first. Otherwise its
  // absence at the end would prove nothing.
  await expect(card(other, 'Transaction alerts')).toContainText('at Alder & Wool for the first time');
  await alerts.getByRole('button', { name: 'Confirm 1 alert below' }).click();
  await expect(alerts).toContainText('1 alert confirmed.');
  await expect(alerts).toContainText('Nothing unusual', { timeout: 10_000 });
  // The second tab is never reloaded, so the news of the confirmation has to reach it by itself.
  await expect(card(other, 'Transaction alerts')).toContainText('Nothing unusual', { timeout: 10_000 });
});

test('whatever is changed in two tabs is there after a reload', async ({ page, context }) => {
  await page.goto('/');
  await signIn(page, 'monthly');
  await expect(card(page, 'Net worth')).toBeVisible();
  const other = await context.newPage();
  await other.goto('/dashboard');
  await expect(card(other, 'Debt')).toBeVisible();

  await page.getByRole('button', { name: 'Add a widget' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Latest spending' }).click();
  await choose(page, 'Net worth', 'Rename');
  await page.getByRole('textbox', { name: 'Name' }).fill('All I have');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();

  // The second tab was loaded before the card was added in the first. The test waits for an answer
  // that contains the added card, which shows that saving the move here did not overwrite the
  // change made there.
  const saved = other.waitForResponse(
    async (answer) => answer.url().endsWith('/dashboardsettings') && (await answer.text()).includes('SPENDING_LATEST'),
  );
  await choose(other, 'Debt', 'Move up');
  await saved;
  await expect(card(other, 'All I have')).toBeVisible();
  await page.reload();
  // The expected order joins the changes of both tabs: the new name from the first, and "Debt"
  // moved above that card from the second.
  const first = ['Credit score', 'Account balances', 'Debt', 'All I have'];
  for (const tab of [page, other]) await expect.poll(async () => (await order(tab)).slice(0, 4)).toEqual(first);
  await card(page, 'Latest spending').scrollIntoViewIfNeeded();
});

test('in a wide window, a card that grows leaves the others in their columns', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 2400 });
  await page.goto('/');
  await signIn(page);
  await expect(page.getByRole('region')).toHaveCount(8);
  await expect(page.locator('.dsh-grid-load')).toHaveCount(0);
  await choose(page, 'Debt', 'Move up');
  // Maps the name of each card to its left edge. Cards in the same column share that value, so a
  // changed value means a changed column.
  const columns = async () => new Map((await places(page)) as [string, number][]);
  const before = await columns();
  await choose(page, 'Net worth', 'Size');
  await page.getByRole('radio', { name: 'Large' }).check({ force: true });
  await page.getByRole('button', { name: 'Save' }).click();
  // The card grows some time after the dialog is saved. Reading the columns earlier could compare
  // the old layout with itself.
  await expect.poll(async () => (await card(page, 'Net worth').boundingBox())?.width).toBeGreaterThan(700);
  const after = await columns();
  // Lists the cards whose left edge differs from before. Only the enlarged one may have moved
  // sideways; the others may move up or down.
  expect([...after].filter(([name, x]) => before.get(name) !== x).map(([name]) => name)).toEqual(['Net worth']);
  await page.reload();
  await expect.poll(columns).toEqual(after);
});

test('any name leads back to its dashboard, and the tab to the main one', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'monthly');
  await menu(page, 'New Dashboard');
  // The percent sign and the slash have a meaning of their own in addresses, so the name only
  // leads back to its dashboard if they are handled on the way there and back.
  await page.getByRole('textbox', { name: 'Name' }).fill('50% / Trips');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Net worth', exact: true }).click();
  await page.getByRole('button', { name: 'Create Dashboard' }).click();
  await expect(page.getByRole('heading', { name: '50% / Trips' })).toBeVisible();
  await page.locator('.vlm-tab').filter({ hasText: 'dashboard' }).first().click();
  await expect(page).toHaveURL('/dashboard');
  await page.getByRole('button', { name: 'Other dashboards' }).click();
  await page.getByRole('button', { name: '50% / Trips' }).click();
  await expect(card(page, 'Net worth')).toBeVisible();
  // This dashboard was made with one card. A count of one shows that the menu really led to it and
  // not to the main dashboard, which also has a net worth card.
  await expect(page.getByRole('region')).toHaveCount(1);
});

test('a guest who may only look is offered no changes', async ({ page, sample }) => {
  await sample.reset({ variants: ['paid', 'shared'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/settings');
  await page.getByText('Ana Lindqvist').click();
  await expect(page.getByText("This is Ana Lindqvist's account.")).toBeVisible();
  // The guest's view must be filled before the buttons are counted, since an empty page has no
  // buttons for changes either.
  await expect(card(page, 'Credit alerts')).toContainText('New');
  // Covers the beginnings of labels that change something. "More" is matched only as the whole
  // label, so a longer one that starts with this word isn't counted.
  const changes = /^(Options for|Add [at]|More$|Confirm|Got It|Not for me|Dismiss|Star)/;
  await expect(page.locator('main').getByRole('button', { name: changes })).toHaveCount(0);
});

test('alerts that are confirmed on one card are confirmed on the others', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'monthly');
  await page.getByRole('button', { name: 'Add a widget' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Identity alerts' }).click();
  const inquiry = card(page, 'Identity alerts').getByText('New inquiry');
  // The alert must be visible on the added card first, so that its disappearance can only follow
  // from the confirmation on the other card.
  await expect(inquiry).toBeVisible();
  await card(page, 'Credit alerts')
    .getByRole('button', { name: /^Confirm \d/ })
    .click();
  await expect(inquiry).toBeHidden();
});
