/*
 * Drives the budget page in a browser against sample data, from single amounts to buckets, goals,
 * settings and the questions that set up a first budget. Tests that ask for the budget fixture
 * begin signed in on December 2026, while two others sign in by themselves because they need
 * another plan or member. Faults are planted just before the step that they should hit, and the
 * text of the page then shows what was kept. The dollar figures in the tests hang together, so a
 * change to the sample data alters sums in many places.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Locator, type Page } from '@playwright/test';
import type { CallName } from '../contract/calls.ts';
import { signIn, test as base } from './sample.ts';

/**
 * With exact, the whole name has to match, including upper and lower case. Otherwise a part of a
 * longer name would do.
 */
const region = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const month = (page: Page) => region(page, 'Month');
/**
 * A row is recognized by a button inside it that has exactly this name. The button may also belong
 * to one of the parts shown when the row is open, so a part's name can find the row around it.
 */
const row = (page: Page, name: string) =>
  page.locator('budget-row').filter({ has: page.getByRole('button', { name, exact: true }) });
/**
 * Picks an entry from the More menu of the page. The menu has to be closed and no dialog may be in
 * the way.
 */
const choose = async (page: Page, name: string) => {
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name, exact: true }).click();
};
/**
 * Does one whole edit: opens the amount, types the new one and presses Enter. It returns without
 * waiting for the answer of the server, so callers have to expect the new figure before they rely
 * on it.
 */
const setBudget = async (page: Page, name: string, amount: string) => {
  // The current amount comes first in the button's name and is different each time, so only the
  // end is matched. The category's name becomes part of a regular expression and has to be free of
  // characters that mean something there.
  await page.getByRole('button', { name: new RegExp(`budgeted for ${name}\\. Change`) }).click();
  const field = page.getByRole('textbox', { name: `Budget for ${name}` });
  // The field takes the focus when it opens. Waiting for that keeps the text from being filled in
  // too early.
  await expect(field).toBeFocused();
  await field.fill(amount);
  await field.press('Enter');
};

/**
 * Runs axe on the page as it is at this moment, so a dialog has to be open already if it is to be
 * examined. Minor and moderate findings don't fail the test.
 */
const isAccessible = async (page: Page) => {
  const { violations } = await new AxeBuilder({ page }).analyze();
  const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
  // Comparing the findings with an empty list, rather than counting them, makes a failure print
  // each rule with the HTML of the elements concerned.
  expect(serious.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);
};

/**
 * Playwright prepares this fixture only for tests that name it. They receive the ordinary page,
 * already signed in, and usually rename it to page.
 */
const test = base.extend<{ budget: Page }>({
  budget: async ({ page, sample }, use) => {
    // The day is fixed because figures depend on it. The clock and the data have to be set before
    // the first page loads, or that page would show another state.
    await sample.clock({ now: '2026-12-21T15:00:00Z' });
    await sample.reset({});
    await page.goto('/');
    await signIn(page);
    await page.goto('/budget');
    // The test begins only when the month is on the screen, so its first click can't come before
    // the page has loaded.
    await expect(month(page)).toContainText('December 2026');
    await use(page);
  },
});

test('the month and its rows agree with the dashboard', async ({ budget: page }) => {
  // The figures belong together: $3,126 budgeted less $1,842 spent leaves $1,284. From December 21
  // to 31 there are 11 days, today included, and 1,284 / 11 is about $117 per day.
  for (const text of ['$1,284', '$117 per day', '$1,842 spent', '$3,126 budgeted'])
    await expect(month(page)).toContainText(text);
  // The amount and its label are separate elements without a space between them, so their texts
  // run together as "$212remaining". Many expectations below are written in this way.
  await expect(row(page, 'Home')).toContainText('$212remaining $1,420 budgeted');
  await expect(row(page, 'Restaurants')).toContainText('-$36over');
  // Categories without an amount stay out of the list until the member asks for all of them.
  await expect(row(page, 'Travel')).toBeHidden();
  await page.getByRole('button', { name: 'Show All Categories' }).click();
  await expect(row(page, 'Travel')).toBeVisible();
  await page.getByRole('button', { name: 'Show more of Home' }).click();
  await expect(row(page, 'Home')).toContainText('Mortgage$980spent');
});

test('several quick taps load only the month where they end, and a reload keeps it', async ({
  budget: page,
  sample,
}) => {
  // Counts the requests for a month that the server has received so far. Opening the page has
  // caused some already, so only the difference from an earlier count says something.
  const monthsLoaded = async () => (await sample.calls()).filter(({ name }) => name === 'POST budget/month').length;
  const before = await monthsLoaded();
  // The clicks come from one script. On a busy machine, separate clicks would be so slow that each month would load.
  await page
    .getByRole('button', { name: 'Previous month' })
    .evaluate((button: HTMLElement) => [1, 2, 3].forEach(() => button.click()));
  // Three taps back from December 2026 end in September. October and November must not be
  // requested, hence exactly one more call below.
  await expect(page).toHaveURL(/month=2026-09/);
  await expect(month(page)).toContainText('in net income.');
  expect(await monthsLoaded()).toBe(before + 1);
  // A month that arrives between two taps doesn't set the choice back.
  await sample.faults([{ name: 'POST budget/month', delay: 150 }]);
  // The taps are 330 ms apart and the answer is held back for 150 ms, so an answer has time to
  // arrive while the member is still tapping. Three steps back from September have to end in June,
  // whatever arrives in between.
  await page.getByRole('button', { name: 'Previous month' }).evaluate(async (button: HTMLElement) => {
    for (let tap = 0; tap < 3; tap++) {
      button.click();
      await new Promise((resolve) => setTimeout(resolve, 330));
    }
  });
  await expect(page).toHaveURL(/month=2026-06/);
  await page.getByRole('button', { name: 'Next month' }).evaluate((button: HTMLElement) => {
    for (let tap = 0; tap < 3; tap++) button.click();
  });
  await expect(page).toHaveURL(/month=2026-09/);
  // September is over, so none of its amounts has a button to change it.
  await expect(page.getByRole('button', { name: /Change$/ })).toHaveCount(0);
  // The month is part of the address, which is how it outlives the reload. The button that opens
  // the list of months bears its name.
  await page.reload();
  await page.getByRole('button', { name: 'September 2026' }).click();
  await page.getByRole('dialog', { name: 'Months' }).getByRole('button', { name: 'January 2027' }).click();
  // A month that hasn't begun is measured against the income: $4,850 less $3,276 leaves $1,574.
  // December's $3,126 and the $150 for the savings goal make up the $3,276.
  await expect(month(page)).toContainText('You have $1,574 of remaining income.$4,850 income$3,276 budgeted');

  await sample.faults([{ name: 'POST budget/month', status: 500, times: 9 }]);
  await page.getByRole('button', { name: 'Next month' }).click();
  await expect(page.getByText('Oops, there was a problem retrieving data')).toBeVisible();
  // The faults have to go before the click on Retry, because some of the nine are still waiting
  // and would make it fail as well.
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(month(page)).toContainText('February 2027');
});

test('an amount is set in its row, and an amount that could not be saved stays in its field', async ({
  budget: page,
  sample,
}) => {
  await setBudget(page, 'Groceries', '600');
  // $336 has been spent on groceries, so $600 leaves $264. The month rises by $80, from $3,126 to
  // $3,206, because the amount was $520 before.
  await expect(row(page, 'Groceries')).toContainText('$264remaining $600 budgeted');
  await expect(month(page)).toContainText('$3,206 budgeted');
  // After Enter the field is gone. The focus goes back to the button that opened it, so that a
  // keyboard user doesn't lose the place.
  await expect(page.getByRole('button', { name: '$600 budgeted for Groceries. Change' })).toBeFocused();

  // What was typed stays in the field, and can be saved again or given up.
  const failure = { name: 'POST budget/set-amount', status: 500 } as const;
  // Two failures are needed for one attempt to fail, since the request is sent again after the
  // first error. Both are used up here, and the later saves in this test succeed.
  await sample.faults([failure, failure]);
  await setBudget(page, 'Groceries', '700');
  await expect(row(page, 'Groceries').getByRole('alert')).toBeVisible();
  const groceries = page.getByRole('textbox', { name: 'Budget for Groceries' });
  await expect(groceries).toHaveValue('$700');
  await groceries.press('Escape');
  await expect(row(page, 'Groceries')).toContainText('$600 budgeted');

  // Another window comes to the front. Nothing is saved, and the field is still there when the member returns.
  await page.getByRole('button', { name: /budgeted for Home\. Change/ }).click();
  const field = page.getByRole('textbox', { name: 'Budget for Home' });
  await field.fill('1500');
  // Only the event is sent; the field keeps the real focus, as it does when the whole window loses
  // it. The click on the heading below does take the focus away, and that saves the amount.
  await field.dispatchEvent('blur');
  await expect(field).toHaveValue('$1,500');
  await page.getByRole('heading', { name: 'Budget' }).click();
  await expect(row(page, 'Home')).toContainText('$1,500 budgeted');

  // The tap that ends editing leads to the next month, although this one is loaded again.
  await page.getByRole('button', { name: /budgeted for Home\. Change/ }).click();
  // The locator looks for the field anew each time it is used, so it also finds the one that has
  // just been opened again.
  await field.fill('1600');
  await page.getByRole('button', { name: 'Next month' }).click();
  await expect(month(page)).toContainText('January 2027');
  // An amount set in December also holds for January. Nothing has been spent there yet, so all
  // $1,600 remain.
  await expect(row(page, 'Home')).toContainText('$1,600remaining $1,600 budgeted');
  await expect(row(page, 'Groceries')).toContainText('$600 budgeted');

  // The next amount opens with one click, although the field above it closes while the button of the mouse is down.
  await page.getByRole('button', { name: /budgeted for Home\. Change/ }).click();
  await expect(field).toBeFocused();
  // The mouse button is held for half a second. Pressing it takes the focus from the upper field
  // and closes it. If that moved the rows, the release would hit another element and the click
  // would be lost.
  await page.getByRole('button', { name: /budgeted for Groceries\. Change/ }).click({ delay: 500 });
  await expect(groceries).toBeFocused();
  // In a wide window, the warning about the income doesn't move the rows either.
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto('/budget');
  await page.getByRole('button', { name: /budgeted for Groceries\. Change/ }).click();
  // $9,000 alone is more than the income of $4,850, which brings up the warning while the next
  // click is under way.
  await groceries.fill('9000');
  await page.getByRole('button', { name: /budgeted for Home\. Change/ }).click({ delay: 500 });
  await expect(field).toBeFocused();
  await expect(page.getByText(/^Budgeted .* over your income$/)).toBeVisible();
});

test('a row opens with its transactions, and one that is moved disappears from it', async ({ budget: page }) => {
  await page.getByRole('button', { name: 'Restaurants', exact: true }).click();
  const drawer = page.getByRole('dialog', { name: 'Restaurants' });
  await expect(drawer).toContainText('$216 spent so far');
  await expect(drawer.getByRole('region', { name: 'Nice to have' })).toContainText('Trattoria Lucia');
  // With $216 spent, a budget of $250 leaves $34.
  await setBudget(page, 'Restaurants', '250');
  await expect(drawer).toContainText('Remaining in December 2026$34');

  await drawer.getByRole('button', { name: /Trattoria Lucia/ }).click();
  await drawer.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('searchbox', { name: 'Search categories' }).fill('groceries');
  // Enter takes the category that the search has found, without a click on it.
  await page.keyboard.press('Enter');
  await drawer.getByRole('button', { name: 'Save' }).click();
  // The transaction takes $69 with it: $216 becomes $147. Of the $250, $103 then remain in the
  // row.
  await expect(drawer).toContainText('$147 spent so far');
  await expect(drawer.getByText('Trattoria Lucia')).toHaveCount(0);
  await drawer.getByRole('button', { name: 'Close' }).click();
  await expect(row(page, 'Restaurants')).toContainText('$103remaining');
});

test('a transaction that is dragged to the other list changes its priority', async ({ budget: page, sample }) => {
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  const [must, nice] = [region(page, 'Must have'), region(page, 'Nice to have')];
  // Drags by hand with the mouse, by default from "Nice to have" to "Must have". The pointer goes
  // to the heading first and then to the first entry, because a drag needs movement while the
  // button is down. The target list needs at least one entry to hover over.
  const drag = async (name: RegExp, from = nice, to = must) => {
    await from.getByRole('button', { name }).hover();
    await page.mouse.down();
    await to.getByRole('heading').hover();
    await to.getByRole('button').first().hover();
    await page.mouse.up();
  };
  await sample.faults([{ name: 'POST budgeting/transactions/bulk-edit', status: 500, times: 9 }]);
  await drag(/Farmers Market/);
  await expect(page.getByText("We couldn't tell whether the new priority was saved.")).toBeVisible();
  // After a failed save the transaction is back in its old list, so the same drag can be tried
  // again.
  await expect(nice).toContainText('Farmers Market');
  await sample.faults([]);
  await drag(/Farmers Market/);
  await expect(must).toContainText('Farmers Market');
  // All transactions of a merchant form one row, and are moved together.
  const market = /Greenleaf Market.*4 transactions/;
  await must.getByRole('button', { name: market }).click();
  // With the merchant's row open, its four transactions and the one from Farmers Market show five
  // marks.
  await expect(must.getByRole('img', { name: 'Must have' })).toHaveCount(5);
  // The row is closed again so that it is dragged as one piece.
  await must.getByRole('button', { name: market }).click();
  await drag(market, must, nice);
  await expect(nice).toContainText('$270.08');
  // The reload shows that the server has the new priorities, and not just the page.
  await page.reload();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  // A list with one pattern also demands that nothing else is left among the must-haves.
  await expect(must.locator('transaction-item')).toHaveText([/Farmers Market/]);
  await expect(nice).toContainText('$270.08');
});

test('pending and planned transactions are listed separately in their row', async ({ budget: page }) => {
  await page.getByRole('button', { name: 'Transportation', exact: true }).click();
  // The heading of the region contains the sum of the pending transactions, so this name checks
  // the amount too.
  await expect(region(page, 'Pending ($2.75)')).toContainText('Metro Transit');
  await page.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: 'Next month' }).click();
  await expect(month(page)).toContainText('of remaining income');
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await page.getByRole('button', { name: 'add transaction' }).click();
  // The form opens above the drawer of the category, which is a dialog as well. The last one is
  // the form.
  const form = page.getByRole('dialog').last();
  // Today, December 21, lies outside the month on the screen. The form therefore suggests the
  // first day of January.
  await expect(form.getByLabel('Date')).toHaveValue('2027-01-01');
  await form.getByRole('textbox', { name: 'Amount' }).fill('80');
  await form.getByRole('combobox', { name: 'Merchant Name' }).fill('Party supplies');
  await form.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('searchbox', { name: 'Search categories' }).fill('groceries');
  await page.keyboard.press('Enter');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(region(page, 'Upcoming')).toContainText('Party supplies');
});

test('a category is added, renamed and hidden', async ({ budget: page }) => {
  await page.getByRole('button', { name: 'Add Category' }).click();
  const name = page.getByRole('textbox', { name: 'Category name' });
  // Neither the small letter nor the space at the end makes this a new name: it still counts as
  // the same category as Groceries.
  await name.fill('groceries ');
  await page.getByRole('textbox', { name: 'Budget for a month' }).fill('25');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(name).toHaveAccessibleDescription('You already have a category called "groceries".');
  await isAccessible(page);
  await name.fill('Chess club');
  await page.getByRole('button', { name: 'Save' }).click();
  // The new category adds its $25 to the $3,126. The name that was refused before has added
  // nothing.
  await expect(month(page)).toContainText('$3,151 budgeted');

  await page.getByRole('button', { name: 'Chess club', exact: true }).click();
  await page.getByRole('button', { name: 'Change the name' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Chess');
  await page.keyboard.press('Enter');
  const drawer = page.getByRole('dialog', { name: 'Chess' });
  await expect(drawer.getByRole('heading', { name: 'Chess', exact: false })).toBeVisible();
  // An amount of zero is valid and is shown as $0.
  await setBudget(page, 'Chess', '0');
  await expect(drawer).toContainText('$0 budgeted');
  await isAccessible(page);
  await drawer.getByRole('button', { name: 'hide category' }).click();
  // The first button only asks; this one in the confirmation hides the category. The exact name
  // tells it apart from "hide category".
  await page.getByRole('button', { name: 'Hide', exact: true }).click();
  await expect(drawer.getByRole('button', { name: 'unhide category' })).toBeVisible();
  await drawer.getByRole('button', { name: 'Close' }).click();
  await expect(row(page, 'Chess')).toContainText('Hidden');
  // The category was hidden before.
  await expect(row(page, 'Education')).toContainText('Hidden');
});

test('a late answer leaves the focus where the member is typing', async ({ budget: page, sample }) => {
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await page.getByRole('button', { name: 'Change the name' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Food');
  // The answer to the new name takes a second. Meanwhile the drawer still says Groceries, so the
  // next button is found by the old name.
  await sample.faults([{ name: 'POST budget/set-name', delay: 1000 }]);
  await page.keyboard.press('Enter');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /budgeted for Groceries\. Change/ })
    .click();
  // Keys go to whatever has the focus, so the field has to be open before the typing starts.
  await expect(page.getByRole('dialog').locator('input:focus')).toBeVisible();
  // Three characters at 700 ms each take longer than the delayed answer, which thus arrives in the
  // middle of the typing. If it moved the focus, some digits would be lost and the amount wouldn't
  // be $120.
  await page.keyboard.type('120', { delay: 700 });
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Food' })).toContainText('$120 budgeted');
});

test('payments to a linked card count when the member wants them to', async ({ budget: page, sample }) => {
  await page.getByRole('button', { name: 'Show more of Debt' }).click();
  await page.getByRole('button', { name: 'Northstar Cash Card' }).click();
  const include = page.getByRole('switch', { name: 'Include in my budget' });
  // One click uses up both failures, because the request is repeated once. The second click below
  // gets through without clearing the faults.
  await sample.faults([{ name: 'POST budget/set-debt-inclusion', status: 500, times: 2 }]);
  await include.click();
  await expect(page.getByText("We couldn't tell whether your choice for Northstar Cash Card was saved.")).toBeVisible();
  // The switch goes back to its old position, as the page can't tell whether the choice was saved.
  await expect(include).not.toBeChecked();
  await include.click();
  await expect(include).toBeChecked();
  await page.getByRole('button', { name: 'Close' }).click();
  // The payments to this card add $63 to what was spent: $1,842 becomes $1,905.
  await expect(month(page)).toContainText('$1,905 spent');
  await expect(row(page, 'Debt Payments')).toContainText('$560remaining');
});

test('the type, the order and the view of a budget are remembered', async ({ budget: page }) => {
  await choose(page, 'Change order');
  // Home comes first by default, with Groceries right below it, so one step is enough to reach the
  // top.
  await page.getByRole('button', { name: 'Move Groceries up' }).click();
  await page.getByRole('button', { name: 'Close' }).click();
  await choose(page, 'Show what is spent');
  // The view now shows what was spent instead of what remains: $336, the same figure that leaves
  // $264 of a budget of $600.
  await expect(page.locator('budget-row').first()).toContainText('Groceries$336spent');
  await page.reload();
  await expect(page.locator('budget-row').first()).toContainText('Groceries$336spent');

  await choose(page, 'Budget type');
  // With force, Playwright doesn't check first whether the radio button can receive a click, for
  // instance because something lies over it. It still fails if the button isn't selected
  // afterwards.
  await page.getByRole('radio', { name: 'Simple' }).check({ force: true });
  await page.getByRole('button', { name: 'Save' }).click();
  await setBudget(page, 'Expenses', '2000');
  // In the simple type one amount covers all expenses: $2,000 less $1,842 leaves $158.
  await expect(month(page)).toContainText('$158');
  // The earlier month was budgeted in another type. The page says so and offers the way back to
  // that type.
  await page.getByRole('button', { name: 'Previous month' }).click();
  await expect(page.getByText("We're showing your budget in 'Simple'")).toBeVisible();
  await page.getByRole('button', { name: 'original budget type' }).click();
  await expect(page.getByText('which is how you originally budgeted')).toBeVisible();
});

test('the type, the order and a name that are refused stay where the member can save them again', async ({
  budget: page,
  sample,
}) => {
  // Here the server answers properly but says no, unlike the failures with status 500. The refusal
  // holds for one request, so the next try succeeds. The message contains the name of the call,
  // which proves that the expected request was refused.
  const refuse = (name: CallName) => sample.faults([{ name, answer: { error: true, message: `Not today: ${name}` } }]);
  const dialog = page.getByRole('dialog');
  await choose(page, 'Change order');
  await refuse('POST budget/save-order');
  await page.getByRole('button', { name: 'Move Groceries up' }).click();
  await expect(page.getByText('Not today: POST budget/save-order')).toBeVisible();
  // The refused move is undone on the screen: Groceries had gone above Home, and Home is first
  // again.
  await expect(dialog.getByRole('listitem').first()).toHaveText('Home');
  await page.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await page.getByRole('button', { name: 'Change the name' }).click();
  const name = page.getByRole('textbox', { name: 'Name' });
  await name.fill('Food');
  await refuse('POST budget/set-name');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('alert')).toHaveText('Not today: POST budget/set-name');
  await expect(name).toHaveValue('Food');
  // The field has kept both the text and the focus, so pressing Enter once more is enough to save
  // the name.
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('heading', { name: 'Food' })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();

  await choose(page, 'Budget type');
  await page.getByRole('radio', { name: 'Simple' }).check({ force: true });
  await refuse('POST budget/set-budgeting-setting');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Not today: POST budget/set-budgeting-setting')).toBeVisible();
  // The choice of Simple is still selected, so it is saved without being made again.
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(dialog).toHaveCount(0);
  await expect(page.getByRole('button', { name: /budgeted for Expenses/ })).toBeVisible();
});

test('buckets hold categories, which can be moved, and an empty bucket can be deleted', async ({ budget: page }) => {
  await choose(page, 'Budget type');
  await page.getByRole('radio', { name: 'By Bucket' }).check({ force: true });
  await page.getByRole('button', { name: 'Save' }).click();
  // Another type groups the same amounts differently, and the total of the month stays as it was.
  await expect(month(page)).toContainText('$3,126 budgeted');
  await expect(row(page, 'Must have')).toContainText('$2,150 budgeted');

  await page.getByRole('button', { name: 'Add Bucket' }).click();
  await page.getByRole('textbox', { name: 'Bucket name' }).fill('Fun');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(row(page, 'Fun')).toBeVisible();

  // A category that is created in a bucket stays there, even if new categories usually go elsewhere.
  await row(page, 'Must have').getByRole('button', { name: 'Must have', exact: true }).click();
  await page.getByRole('button', { name: 'add subcategory' }).click();
  await page.getByRole('textbox', { name: 'Category name' }).fill('Medicine');
  await page.getByRole('button', { name: 'Save' }).click();
  // The form has closed and only the drawer of the bucket is left. Otherwise the Close button in
  // the next step might not be unique.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Show more of Must have' }).click();
  await expect(row(page, 'Must have')).toContainText('Medicine');

  await page.getByRole('button', { name: 'Show more of Nice to have' }).click();
  // Moves Entertainment to a bucket by way of its drawer. The row of the bucket that holds it has
  // to be open, and no dialog may be open before or after.
  const move = async (to: string) => {
    await page.getByRole('button', { name: 'Entertainment', exact: true }).click();
    await page.getByRole('button', { name: 'move to a bucket' }).click();
    await page.getByRole('radio', { name: to }).check({ force: true });
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await move('Fun');
  // Without an amount of its own, a bucket has those of its categories.
  await expect(row(page, 'Fun')).toContainText('$74 budgeted');
  await expect(month(page)).toContainText('$3,126 budgeted');
  await setBudget(page, 'Fun', '50');
  // The bucket's own $50 now replaces the $74 of its category. About $31 was spent on
  // entertainment, so $19 remain.
  await expect(row(page, 'Fun')).toContainText('$19remaining');
  await page.getByRole('button', { name: 'Fun', exact: true }).click();
  await page.getByRole('button', { name: 'delete bucket' }).click();
  // A bucket that still holds a category can't be deleted. The dialog only explains this and has
  // no button to go on. The capital letters distinguish that button from "delete bucket" in the
  // drawer.
  await expect(page.getByRole('button', { name: 'Delete Bucket', exact: true })).toHaveCount(0);
  await page.getByRole('button', { name: 'Got it' }).click();
  await page.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: 'Show more of Fun' }).click();
  // Once Entertainment is back in its old bucket, Fun is empty and the same steps lead to a real
  // confirmation.
  await move('Nice to have');
  await page.getByRole('button', { name: 'Fun', exact: true }).click();
  await page.getByRole('button', { name: 'delete bucket' }).click();
  await page.getByRole('button', { name: 'Delete Bucket', exact: true }).click();
  await expect(row(page, 'Fun')).toHaveCount(0);
});

test("a merchant counts in another bucket for one month, and a row's parts can be sorted", async ({
  budget: page,
  sample,
}) => {
  await choose(page, 'Budget type');
  await page.getByRole('radio', { name: 'By Bucket' }).check({ force: true });
  await page.getByRole('button', { name: 'Save' }).click();
  // Finds a button inside any open dialog. The exact name matters, because "Move" is also part of
  // "move a merchant" and "move to a bucket".
  const links = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true });
  const [must, nice] = [row(page, 'Must have'), row(page, 'Nice to have')];
  await expect(must).toContainText('$555remaining');
  await expect(nice).toContainText('$107remaining');

  await nice.getByRole('button', { name: 'Nice to have', exact: true }).click();
  await links('move a merchant').click();
  await page.getByRole('combobox', { name: 'Merchant' }).click();
  await page.getByRole('option', { name: 'Lumen Cinema' }).click();
  await links('Move').click();
  await expect(page.getByRole('dialog').locator('transaction-item').filter({ hasText: 'Lumen' })).toHaveCount(0);
  await links('change order').click();
  await page.getByRole('button', { name: 'Move Entertainment up' }).click();
  // The list for the order lies above the drawer, and each has a Close button. The last one
  // belongs to the list, and after that only the drawer's is left.
  await page.getByRole('button', { name: 'Close' }).last().click();
  await page.getByRole('button', { name: 'Close' }).click();
  // The cinema's $31 changes sides: Must have falls from $555 to $524, and Nice to have rises from
  // $107 to $138.
  await expect(must).toContainText('$524remaining');
  await expect(nice).toContainText('$138remaining');
  await page.getByRole('button', { name: 'Show more of Nice to have' }).click();
  // Entertainment stays in its bucket, now at the top, although its only merchant counts elsewhere
  // and leaves it with $0.
  await expect(nice.locator('li').first()).toContainText('Entertainment$0');

  // Now the merchant moves back.
  await page.getByRole('button', { name: 'Show more of Must have' }).click();
  await must.getByRole('button', { name: 'Lumen Cinema' }).click();
  await expect(page.getByRole('dialog').locator('transaction-item')).toHaveCount(1);
  await links('move to a bucket').click();
  await page.getByRole('radio', { name: 'Nice to have' }).check({ force: true });
  await links('Save').click();
  await expect(must).toContainText('$555remaining');
  // The spending appears as $32 although the remainders changed by $31. Each figure is rounded to
  // whole dollars by itself, so they can't be derived from each other exactly. The new order has
  // survived both moves.
  await expect(nice.locator('li').first()).toContainText('Entertainment$32');
  const sent = (await sample.calls()).map(({ name }) => name);
  // The order within a bucket has a call of its own. Sending the other one would change the order
  // of the rows instead.
  expect(sent).toContain('POST budget/save-bucket-order');
  expect(sent).not.toContain('POST budget/save-order');
});

test('a row shows its past, leads to its transactions, and its category can be deleted', async ({ budget: page }) => {
  const open = () => page.getByRole('button', { name: 'Entertainment', exact: true }).click();
  await open();
  await page.getByRole('button', { name: 'show historical spending' }).click();
  await expect(region(page, 'Historical spending')).toContainText(/\$\d\d a month/);
  await page.getByRole('link', { name: 'see in transactions' }).click();
  await expect(page.getByRole('heading', { name: 'Transactions', level: 1 })).toBeVisible();
  // The link passes the category on, so the list shows its single transaction and nothing else.
  await expect(page.locator('transaction-item')).toHaveText([/Lumen Cinema/]);

  await page.goBack();
  // The filter above the transactions has the same name.
  await expect(page.getByRole('heading', { name: 'Budget', level: 1 })).toBeVisible();
  await open();
  await page.getByRole('button', { name: 'delete category' }).click();
  await page.getByRole('combobox', { name: 'Move them to' }).click();
  // The row on the page behind the dialog may have a button with the same name. The last one is
  // the entry in the list that has just opened.
  await page.getByRole('button', { name: 'Shopping', exact: true }).last().click();
  await page.getByRole('dialog').last().getByRole('button', { name: 'Delete', exact: true }).click();
  // The transactions of the deleted category now count in Shopping, and the row of Entertainment
  // is gone.
  await expect(row(page, 'Shopping')).toContainText('$143remaining');
  await expect(row(page, 'Entertainment')).toHaveCount(0);
});

test('a budget can show the merchants of each category', async ({ budget: page }) => {
  await choose(page, 'Budget type');
  await page.getByRole('radio', { name: 'By Merchant' }).check({ force: true });
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Show more of Entertainment' }).click();
  // The merchants only break the category down; its budget of $74 stays one amount.
  await expect(row(page, 'Entertainment')).toContainText('$74 budgeted');
  await page.getByRole('button', { name: 'Lumen Cinema', exact: true }).click();
  await expect(page.getByRole('dialog').locator('transaction-item')).toHaveText(/Lumen Cinema/);
});

test('savings for goals are part of the budget', async ({ budget: page }) => {
  await page.getByRole('button', { name: 'Show more of Goals' }).click();
  const fund = row(page, 'Goals').locator('li');
  await expect(fund).toContainText('$150saved $150 budgeted');
  // This amount is $100 higher than before, so what is left to budget falls from $1,574 to $1,474.
  // The $3,126 of the month, which covers the spending, doesn't change.
  await setBudget(page, 'Emergency fund', '250');
  // Money put aside doesn't count as spending.
  await expect(page.getByText('You have $1,474 remaining to budget')).toBeVisible();
  await expect(month(page)).toContainText('$3,126 budgeted');

  await page.getByRole('button', { name: 'Emergency fund', exact: true }).click();
  // More dialogs open above this one later. The first one remains the drawer.
  const drawer = page.getByRole('dialog').first();
  await expect(drawer.locator('transaction-item')).toHaveText(/Monthly savings/);
  await drawer.getByRole('button', { name: 'Add to Goal' }).click();
  await page.getByRole('textbox', { name: 'Amount' }).fill('40');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('button', { name: 'Create Virtual Transfer' }).click();
  await expect(drawer.locator('transaction-item')).toHaveCount(2);
  await page.getByRole('button', { name: 'Close' }).click();
  // The virtual transfer of $40 counts like real savings: $150 becomes $190.
  await expect(fund).toContainText('$190saved');
});

test('a category can be for income, or for both', async ({ budget: page }) => {
  const add = async (name: string, type: string) => {
    await page.getByRole('button', { name: 'Add a category' }).click();
    await page.getByRole('textbox', { name: 'Name' }).fill(name);
    await page.getByRole('radio', { name: type }).check({ force: true });
    // Only the type for both asks for a confirmation before it can be saved.
    if (type.startsWith('Both')) await page.getByRole('button', { name: 'OK' }).click();
    await page.getByRole('button', { name: 'Save' }).click();
    // Waits until the category is listed, so that the next one isn't begun while this one is still
    // being saved.
    await expect(page.getByRole('region', { name })).toBeVisible();
  };
  await page.getByRole('link', { name: 'Manage Categories' }).click();
  await add('Rent from the flat', 'Mostly Income');
  await add('Flea markets', 'Both Expenses & Income');
  await page.goto('/budget');
  // These are the income that was there already and the new rent. Flea markets has no amount yet
  // and appears only with all categories.
  await expect(region(page, 'Income').locator('budget-row')).toHaveCount(2);
  await setBudget(page, 'Rent from the flat', '300');
  // Expected income adds to what can be budgeted: $1,574 and $300 make $1,874.
  await expect(page.getByText('You have $1,874 remaining to budget')).toBeVisible();
  await page.getByRole('button', { name: 'Show All Categories' }).click();
  // In a category for both, the plus sign says that the amount is income. It therefore raises the
  // remainder by $200, to $2,074, instead of lowering it.
  await setBudget(page, 'Flea markets', '+200');
  await expect(page.getByText('You have $2,074 remaining to budget')).toBeVisible();
  await expect(row(page, 'Flea markets')).toContainText('+$200 budgeted');
  await page.getByRole('button', { name: 'budgeted for Flea markets. Change' }).click();
  await expect(page.getByRole('textbox', { name: 'Budget for Flea markets' })).toBeFocused();
  await page.keyboard.type('-5');
  await page.keyboard.press('Enter');
  // A negative amount is refused in the row and the field stays open, so the correction can be
  // typed over it.
  await expect(row(page, 'Flea markets').getByRole('alert')).toContainText('Enter an amount');
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('+150');
  await page.keyboard.press('Enter');
  await expect(row(page, 'Flea markets')).toContainText('+$150 budgeted');

  await page.goto('/dashboard');
  await page.getByRole('button', { name: 'Options for Spending over time' }).click();
  await page.getByRole('button', { name: 'Spending category' }).click();
  // The category that should be there is checked first. Before the list has loaded, the other one
  // would be missing in any case and the next check would prove nothing.
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Flea markets' })).toBeVisible();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Rent from the flat' })).toHaveCount(0);

  await page.goto('/transactions/categories');
  await page.getByRole('button', { name: 'Edit Flea markets' }).click();
  await page.getByRole('radio', { name: 'Mostly Expenses' }).check({ force: true });
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Edit Rent from the flat' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.getByRole('dialog')).toContainText('It has no transactions.');
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  // The list is back, so the deletion is finished. Leaving the page earlier could cut the request
  // off.
  await expect(page.getByRole('button', { name: 'Edit Flea markets' })).toBeVisible();
  await page.goto('/budget');
  await expect(region(page, 'Income').locator('budget-row')).toHaveCount(1);
  // The remainder is back at the $1,574 from before: the $300 went with its category, and the $150
  // no longer counts as income in one that is for expenses.
  await expect(page.getByText('You have $1,574 remaining to budget')).toBeVisible();
});

test('the member chooses what needs review, and at least one reason stays selected', async ({
  budget: page,
  sample,
}) => {
  await choose(page, 'Budget settings');
  await page.getByRole('radio', { name: 'Only some' }).check({ force: true });
  // The result of map is an array of unknown length for TypeScript. The cast says that it holds
  // exactly these two switches.
  const [fresh, uncategorized] = ['From new merchants', 'Without a category'].map((name) =>
    page.getByRole('switch', { name }),
  ) as [Locator, Locator];
  await expect(uncategorized).toBeChecked();
  await uncategorized.click();
  // Switching off the last reason switches the other one on, so the choice "Only some" can't end
  // up without a reason.
  await expect(fresh).toBeChecked();
  await isAccessible(page);
  await page.reload();
  await expect(fresh).toBeChecked();
  await expect(uncategorized).not.toBeChecked();

  await sample.faults([{ name: 'POST budgeting/transactions/review/update-settings', status: 500, times: 2 }]);
  await uncategorized.click();
  await expect(page.getByText("We couldn't tell whether your settings were saved.")).toBeVisible();
  // After the failure the switch shows the last setting known to be saved. Both faults are used up
  // by this one click.
  await expect(uncategorized).not.toBeChecked();

  await page.getByRole('button', { name: 'See excluded merchants' }).click();
  await page.getByRole('button', { name: 'Review Metro Transit again' }).click();
  await expect(page.getByRole('dialog')).not.toContainText('Metro Transit');
  await page.getByRole('button', { name: 'Got It' }).click();

  await page.getByRole('switch', { name: 'Show the income that is left' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  // The row now compares the budget with the income: $4,850 less the $1,420 for Home leaves
  // $3,430.
  await expect(row(page, 'Home')).toContainText('$3,430 of income left');
});

// Takes the plain page instead of the budget fixture, because the sample data has to be in the
// basic variant before the member signs in.
test('syncing and alerts are for paid plans', async ({ page, sample }) => {
  await sample.reset({ variants: ['basic'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/budget');
  await page.getByRole('button', { name: 'Premium: Automatic Financial Account Sync' }).click();
  await expect(page.getByRole('dialog')).toContainText('Automatic Financial Account Sync');
  await page.goto('/budget/settings');
  await page.getByRole('radio', { name: 'Only some' }).check({ force: true });
  const alerts = page.getByRole('switch', { name: 'With an alert' });
  await alerts.click();
  await expect(page.getByRole('dialog')).toContainText('Transaction Alerts');
  await page.getByRole('dialog').getByRole('button', { name: 'Back' }).click();
  // The member has looked at the offer and gone back. The switch must not look as if alerts were
  // on.
  await expect(alerts).not.toBeChecked();
});

test('a reset clears the amounts, and they can be calculated again', async ({ budget: page }) => {
  await choose(page, 'Reset budget');
  // Cancelling comes first, to show that opening the dialog alone changes nothing.
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(month(page)).toContainText('$3,126 budgeted');
  await choose(page, 'Reset budget');
  await page.getByRole('button', { name: 'Reset', exact: true }).click();
  await expect(month(page)).toContainText('$0 budgeted');
  // With a budget of $0, everything spent so far, $1,842, is over it.
  await expect(month(page)).toContainText('Oops! You seem to have spent $1,842 over your budget.');
  // Categories without an amount don't disappear while the member fills in the others.
  await setBudget(page, 'Home', '1400');
  await expect(month(page)).toContainText('$1,400 budgeted');
  await setBudget(page, 'Travel', '90');
  // Travel adds its $90 to the $1,400 for Home. Its row can be reached here without showing all
  // categories first.
  await expect(month(page)).toContainText('$1,490 budgeted');
  await choose(page, 'Auto-calculate');
  await page.getByRole('button', { name: 'Calculate', exact: true }).click();
  await expect(row(page, 'Groceries')).not.toContainText('$0 budgeted');
  // Calculated amounts replace those typed in, the $90 for Travel included. Without an amount the
  // row is hidden again.
  await expect(row(page, 'Travel')).toBeHidden();
});

test('the page says when transactions are coming in, and then shows them', async ({ budget: page, sample }) => {
  // The fixture has signed the member in already, and this second reset doesn't end that. A reload
  // is enough to see the other data.
  await sample.reset({ variants: ['syncing'] });
  await page.reload();
  await expect(page.getByRole('status').getByText(/sync/)).toBeVisible();
  await expect(month(page)).toContainText('$1,771 spent');
  // The button appears only when the transactions have arrived, which may take longer than usual,
  // hence the longer limit. The new ones add $71: $1,771 becomes $1,842.
  await page.getByRole('button', { name: 'Refresh' }).click({ timeout: 20_000 });
  await expect(page.getByRole('button', { name: 'Refresh' })).toBeHidden();
  await expect(month(page)).toContainText('$1,842 spent');
});

test('a member without a budget can begin one', async ({ budget: page, sample }) => {
  await sample.reset({ variants: ['empty'] });
  await page.reload();
  await page.getByRole('button', { name: 'Draft one for me' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Got It' }).click();
  // The mortgage in the report, $980, is part of the expenses that the member entered.
  await expect(month(page)).toContainText('$2,800 budgeted');
  await expect(row(page, 'Home')).toContainText('$1,166 budgeted');
  await setBudget(page, 'Home', '1186');
  // The draft can be edited like any other budget: $20 more for Home raises the total from $2,800
  // to $2,820.
  await expect(month(page)).toContainText('$2,820 budgeted');
});

test('questions lead to a budget with the chosen categories and amounts', async ({ budget: page, sample }) => {
  await sample.reset({ variants: ['empty'] });
  await page.reload();
  // From here on, there is a page of the app to go back to.
  const create = page.getByRole('button', { name: 'Create a Budget' });
  await expect(create).toBeVisible();
  for (const tab of ['spending', 'budget']) {
    await page.getByRole('link', { name: tab, exact: true }).first().click();
    // Each address has to be reached before the next click, so that both pages really end up in
    // the history.
    await expect(page).toHaveURL(`/${tab}`);
  }
  await create.click();
  // The dialog for the categories has a Next button too. Looking only inside this region keeps the
  // two apart.
  const next = page.getByRole('region', { name: 'Your new budget' }).getByRole('button', { name: 'Next' });
  await page.getByRole('radio', { name: 'Customize my categories' }).check({ force: true });
  await next.click();
  const setup = page.getByRole('dialog');
  // The first checkbox stands for the whole group, so clearing it clears Mortgage along with the
  // rest of Home.
  await setup.getByRole('region', { name: 'Home' }).getByRole('checkbox').first().uncheck({ force: true });
  await expect(setup.getByRole('checkbox', { name: 'Mortgage' })).not.toBeChecked();
  await isAccessible(page);
  await setup.getByRole('button', { name: 'Next' }).click();

  await expect(page.getByRole('heading', { name: 'Budget type' })).toBeVisible();
  await next.click();
  await page.getByRole('button', { name: 'Skip', exact: true }).click();
  await page.getByRole('textbox', { name: 'Income' }).fill('3000');
  await next.click();
  await expect(page.getByRole('textbox', { name: 'Groceries' })).toBeVisible();
  // Each question is an entry in the history of the browser. Going back returns to the income with
  // its answer still filled in.
  await page.goBack();
  await expect(page.getByRole('textbox', { name: 'Income' })).toHaveValue('$3,000');
  await next.click();
  // Without this amount, "Home" would come first.
  await page.getByRole('textbox', { name: 'Groceries' }).fill('400');
  await next.click();
  await expect(page.getByRole('heading', { name: 'Congrats!' })).toBeVisible();
  await page.getByRole('button', { name: 'Got it' }).click();
  await expect(row(page, 'Groceries')).toContainText('$400 budgeted');
  // The mortgage has to be paid all the same.
  await expect(row(page, 'Home')).toContainText('Hidden');
});

test('without anything to draft from, the questions leave all categories to be filled in', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'light');
  await page.goto('/budget');
  await page.getByRole('button', { name: 'Create a Budget' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  // The three questions are those about the type of budget, the import of transactions and the
  // income. None of them needs an answer.
  for (let question = 0; question < 3; question++)
    await page.getByRole('button', { name: 'Skip', exact: true }).click();
  await page.getByRole('textbox', { name: 'Home' }).fill('1200');
  await page.getByRole('button', { name: 'Next' }).click();
  // The next category has to be on the screen first, or the click on Skip could still hit the
  // question about Home.
  await expect(page.getByRole('textbox', { name: 'Groceries' })).toBeVisible();
  await page.getByRole('button', { name: 'Skip', exact: true }).click();
  await page.getByRole('button', { name: 'Got it' }).click();
  await expect(row(page, 'Home')).toContainText('$1,200 budgeted');
  // A skipped category isn't hidden here. It stays in the list with $0, ready to be filled in.
  await expect(row(page, 'Travel')).toContainText('$0 budgeted');
});

test('a file imported during the setup decides the first amounts', async ({ budget: page, sample }) => {
  await sample.reset({ variants: ['empty'] });
  await page.reload();
  await page.getByRole('button', { name: 'Create a Budget' }).click();
  const next = page.getByRole('button', { name: 'Next' });
  await next.click();
  await page.getByRole('link', { name: 'Learn more' }).click();
  await expect(page.getByRole('heading', { level: 1, name: /50\/30\/20/ })).toBeVisible();
  // The explanation is a page of its own. Going back has to lead to the same question and not to
  // the start of the setup.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { name: 'Budget type' })).toBeVisible();
  await next.click();

  await page.getByRole('button', { name: 'Import a File' }).click();
  await expect(page.getByRole('heading', { name: 'Import Transactions' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Import a File' }).click();
  // The transactions are from November, the month before the one in which the setup takes place.
  // Positive amounts are income and negative ones are spending.
  const lines = [
    '11/01/2026,Acme Payroll,2100.00',
    '11/04/2026,Greenleaf Market,-78.20',
    '11/28/2026,Harbor Coffee,-4',
  ];
  // The file exists only in memory, so the test needs none on the disk. The lines follow the
  // header, and the column names are what the next step works with.
  await page.locator('input[type="file"]').setInputFiles({
    name: 'bank.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(['Date,Merchant,Amount', ...lines].join('\n')),
  });
  await next.click();
  await expect(page.getByRole('heading', { name: /Columns/ })).toBeVisible();
  await next.click();
  await page.getByRole('combobox', { name: 'Account' }).click();
  // The account of this file isn't known yet.
  await page.getByRole('option', { name: 'Add an account' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByText('Manually').click();
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await dialog.getByText('Bank Account').click();
  await dialog.getByRole('button', { name: 'Continue' }).click();
  // Types key by key, so the form sees the same events as from a real keyboard, which fill doesn't
  // produce.
  await dialog.getByLabel('Name').pressSequentially('My Checking');
  await dialog.getByLabel('Balance').pressSequentially('900');
  await dialog.getByRole('button', { name: 'Add Account' }).click();
  // The new account is selected at once; the member doesn't have to look for it in the list.
  await expect(page.getByRole('combobox', { name: 'Account' })).toHaveText('My Checking');
  await next.click();
  await page.getByRole('button', { name: 'Import', exact: true }).click();
  await page.getByRole('button', { name: 'Continue with Your Budget' }).click();

  await expect(page.getByRole('textbox', { name: 'Income' })).toHaveValue('$2,100');
  // The income from the file has been suggested as $2,100. After the reload the setup goes on from
  // the same place, without importing the file again.
  await page.reload();
  // The file has no categories, so nobody knows yet what the home costs.
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Got it' }).click();
  // The spending in the file is $78.20 and $4.00, together $82.20. The suggested amount is rounded
  // up to the next dollar, which gives $83.
  await expect(row(page, 'Uncategorized')).toContainText('$83 budgeted');
});
