/*
 * Drives the transactions page in a browser through Playwright, from search and filters to
 * entering, editing, deleting and downloading. Each test starts from the `signedIn` page, and
 * those that need trouble or other data also take `sample`, through which they inject faults,
 * reset the data or end the session. Elements are found by role and visible name, and rows through
 * a shared locator that queries the page anew at each use. Where a request has to fail, the fault
 * is set before the action that meets it and replaced by an empty list before the retry. The
 * expected names, amounts and dates belong to the sample data, so a change there can break the
 * tests here.
 */
import { readFile } from 'node:fs/promises';
import { expect, type Locator, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * A locator holds a query, not elements. One that was made before a reload or a new filter
 * therefore counts the rows that are there at the time of the check. Rows that the list doesn't
 * draw aren't counted.
 */
const rows = (page: Page) => page.locator('transaction-item');
const search = (page: Page) => page.getByRole('combobox', { name: 'Search transactions' });

/**
 * Works for the dialog of a new transaction as well as for a row that is open for editing. The
 * combobox is looked up within the form, but the choices on the whole page, so that they are found
 * wherever the list is drawn. With `exact`, Music can't match a longer name such as "Ignored ·
 * Music".
 */
async function choose(form: Locator, category: string): Promise<void> {
  await form.getByRole('combobox', { name: 'Category' }).click();
  await form.page().getByRole('button', { name: category, exact: true }).click();
}

test('finds transactions, and the address keeps the search', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  await expect(page.getByRole('heading', { name: 'Today' })).toBeVisible();
  await page.getByRole('button', { name: 'Search' }).click();
  // The next line types to whatever has the focus, so the field must have it first.
  await expect(search(page)).toBeFocused();
  await page.keyboard.type('greenleaf groceries');
  // Counts the rows that lack the merchant's name, so zero means that each drawn row has it. An
  // empty list would pass too, which the check of the first row after the reload rules out.
  await expect(rows(page).filter({ hasNotText: 'Greenleaf Market' })).toHaveCount(0);
  // The pattern wants the space as %20; a plus sign in its place would not match.
  await expect(page).toHaveURL(/searchText=greenleaf%20groceries/);

  await page.reload();
  await expect(search(page)).toHaveValue('greenleaf groceries');
  await expect(rows(page).first()).toContainText('Greenleaf Market');
  await expect(rows(page).filter({ hasNotText: 'Greenleaf Market' })).toHaveCount(0);

  // This opens another address of the same page, as the browser's buttons and links on other pages do.
  await page.evaluate("history.pushState(null, '', '/transactions'); dispatchEvent(new PopStateEvent('popstate'))");
  // The new address has no search text, so the field must become empty without a page load.
  // `pushState` fires no popstate event by itself, which is why the script dispatches one.
  await expect(search(page)).toHaveValue('');
  await expect(rows(page).filter({ hasText: 'Harbor Coffee' }).first()).toBeVisible();

  await search(page).fill('nowhere to be found');
  await page.getByRole('button', { name: 'Reset Filters' }).click();
  await expect(rows(page).filter({ hasText: 'Harbor Coffee' }).first()).toBeVisible();

  // Without its field, nobody would see that the list is still searched.
  await search(page).fill('greenleaf');
  await expect(rows(page).filter({ hasNotText: 'Greenleaf Market' })).toHaveCount(0);
  // The button that opened the field also closes it, and the search has to go with it: Harbor
  // Coffee is listed again.
  await page.getByRole('button', { name: 'Search' }).click();
  await expect(search(page)).toBeHidden();
  await expect(rows(page).filter({ hasText: 'Harbor Coffee' }).first()).toBeVisible();
});

test('a step back leads to the same rows, also after a reload', async ({ signedIn: page }) => {
  const tabs = page.getByRole('navigation', { name: 'Main' });
  await page.goto('/transactions');
  // The index starts at zero, so this is the twenty-first row. It stands for a position in the
  // list, not for a certain transaction, and is looked up again after the step back.
  const row = rows(page).nth(20);
  await row.scrollIntoViewIfNeeded();
  await tabs.getByRole('link', { name: 'dashboard' }).click();
  await expect(page).toHaveURL('/dashboard');
  // The reload drops what the page held in memory, so the scroll position has to come from
  // something that outlives it.
  await page.reload();
  // The dashboard must start at its top instead of taking over the scroll position of the list.
  await expect(page.getByRole('heading', { level: 1 })).toBeInViewport();
  await page.goBack();
  await expect(row).toBeInViewport();
});

test('the tab shows rows that were requested ahead, but none from before a change', async ({
  signedIn: page,
  sample,
}) => {
  const tabs = page.getByRole('navigation', { name: 'Main' });
  // Tells the request by its body, which asks for 100 entries. `postData` is null for a request
  // without a body, and the empty string then simply doesn't match.
  const ahead = () => page.waitForResponse((answer) => /"limit":100/.test(answer.request().postData() ?? ''));
  // The wait has to be registered before the navigation starts, or a quick answer could pass
  // unnoticed. `Promise.all` evaluates its array in order, so `ahead()` comes first here and
  // below.
  await Promise.all([ahead(), page.goto('/dashboard')]);
  // From here on a request for the list takes 30 seconds. Rows that show up sooner must come from
  // the answer that was fetched ahead.
  await sample.faults([{ name: 'POST budgetingsearch/filter', delay: 30_000, times: 99 }]);
  await tabs.getByRole('link', { name: 'transactions' }).click();
  await expect(page).toHaveURL('/transactions');
  await expect(rows(page).first()).toBeVisible();
  await sample.faults([]);

  // Back on the dashboard, rows are requested ahead once more. The page then holds an answer from
  // before the change that the other tab is about to make.
  await Promise.all([ahead(), tabs.getByRole('link', { name: 'dashboard' }).click()]);
  // A page of the same context shares the session, but not the memory of the first page, which
  // therefore isn't told directly about the new transaction.
  const other = await page.context().newPage();
  await other.goto('/transactions');
  await other.getByRole('button', { name: 'Add a transaction' }).click();
  const form = other.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').fill('35');
  await form.getByLabel('Merchant Name').fill('Corner Gym');
  await choose(form, 'Fitness');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(other.getByText('Transaction Added')).toBeVisible();
  await page.bringToFront();
  await tabs.getByRole('link', { name: 'transactions' }).click();
  // The rows fetched ahead lack this entry, so it can only show up if the tab asks for the list
  // again.
  await expect(rows(page).filter({ hasText: 'Corner Gym' })).toBeVisible();
});

test('an address beyond the last page shows the last page', async ({ signedIn: page }) => {
  await page.goto('/transactions?page=2');
  await expect(rows(page).first()).toBeVisible();
  // The dollar sign ties the number to the end of the address, so that page=10 or a further
  // parameter would not pass.
  await expect(page).toHaveURL(/page=1$/);
});

test('narrows the list by category and period, and turns a suggestion into a filter', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  const filters = page.getByRole('group', { name: 'Filters' });
  await filters.getByRole('button', { name: 'All Categories' }).click();
  const panel = page.getByRole('dialog', { name: 'Categories' });
  // Exactly one dialog may be open, so a panel that is drawn twice or inside another dialog fails
  // here.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await panel.getByRole('searchbox').fill('groc');
  await panel.getByRole('checkbox', { name: 'Groceries' }).check();
  // In this layout the choice takes effect with Apply. In the wider window of the next test, the
  // list changes with each tick.
  await panel.getByRole('button', { name: 'Apply' }).click();
  await expect(rows(page).filter({ hasNotText: 'Groceries' })).toHaveCount(0);
  await expect(page).toHaveURL(/parentCategories=/);

  await filters.getByRole('button', { name: 'All Dates' }).click();
  await page.getByRole('radio', { name: 'Last Month' }).check();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(page.getByRole('heading', { name: /^Dec / })).toHaveCount(0);

  // With another category, a transaction leaves the list.
  const newest = page.locator(`[data-id="${await rows(page).first().getAttribute('data-id')}"]`);
  // The locator holds the `data-id` of the transaction, not its place. Once the transaction has
  // left the list, "the first row" would simply mean the next one, and its count would never get
  // to zero.
  await newest.getByRole('button').click();
  await choose(newest, 'Music');
  await newest.getByRole('button', { name: 'Save' }).click();
  await expect(newest).toHaveCount(0);

  await filters.getByRole('button', { name: 'Remove the filter Groceries' }).click();
  await page.getByRole('button', { name: 'Search' }).click();
  // Sends the keys one by one, as a member would, so that suggestions can follow the typing.
  await search(page).pressSequentially('rainy');
  await page.getByRole('option', { name: /Rainy Day Savings/ }).click();
  // The chosen suggestion becomes an account filter, and the button that names the accounts now
  // shows the chosen one.
  await expect(filters.getByRole('button', { name: 'Rainy Day Savings', exact: true })).toBeVisible();
  await expect(rows(page).first()).toContainText('+$150.00');
  // Emptying the field also removes the filter that came from the suggestion: the button goes back
  // from Rainy Day Savings to All Accounts.
  await search(page).fill('');
  await expect(filters.getByRole('button', { name: 'All Accounts' })).toBeVisible();
});

test('beside the list, filters stay open for several choices, and a period without dates changes nothing', async ({
  signedIn: page,
}) => {
  // The width decides the layout. At this size the filters open beside the list and have no Apply;
  // Escape closes them.
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto('/transactions');
  const filters = page.getByRole('group', { name: 'Filters' });
  await filters.getByRole('button', { name: 'All Dates' }).click();
  await page.getByRole('radio', { name: 'Custom' }).click();
  // Custom was chosen, but no date was entered. Closing the panel in this state must leave the
  // button at All Dates.
  await page.keyboard.press('Escape');
  await expect(filters.getByRole('button', { name: 'All Dates' })).toBeVisible();

  await filters.getByRole('button', { name: 'All Dates' }).click();
  await page.getByRole('radio', { name: 'Custom' }).click();
  await page.getByLabel('From').fill('2026-12-01');
  await page.getByLabel('To', { exact: true }).fill('2026-12-05');
  await page.getByLabel('From').focus();
  // A date field has separate parts for month, day and year. Backspace empties one and Tab moves
  // to the next, so three rounds clear the whole of From. Escape then closes the panel. With only
  // To left, the period is open at its start, and the button reads "Start Date - Dec 05, 2026".
  for (const key of ['Backspace', 'Tab', 'Backspace', 'Tab', 'Backspace', 'Escape']) await page.keyboard.press(key);
  await expect(filters.getByRole('button', { name: 'Start Date - Dec 05, 2026', exact: true })).toBeVisible();
  // An address without parameters drops the period, so the categories below are tried on the
  // unfiltered list.
  await page.goto('/transactions');

  await filters.getByRole('button', { name: 'All Categories' }).click();
  await page.getByRole('checkbox', { name: 'Groceries' }).click();
  // Waits until the first choice has narrowed the list. The second checkbox is then clicked
  // without opening the panel again, which fails if the first choice closed it.
  await expect(rows(page).filter({ hasNotText: 'Groceries' })).toHaveCount(0);
  await page.getByRole('checkbox', { name: 'Restaurants' }).click();
  await expect(rows(page).filter({ hasText: 'Restaurants' })).not.toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL(/parentCategories=/);
  await page.reload();
  // After the reload both choices have to come from the address. The second category was added to
  // the first and didn't replace it.
  await expect(filters.getByRole('button', { name: '2 Categories', exact: true })).toBeVisible();
  await expect(rows(page).filter({ hasNotText: /Groceries|Restaurants/ })).toHaveCount(0);
});

test('sums up transactions by merchant, and leads to those of one', async ({ signedIn: page }) => {
  await page.goto('/transactions?dateText=last-month');
  await page.getByRole('button', { name: 'Merchants' }).click();
  const merchant = page.getByRole('button', { name: /Harbor Coffee.* transactions/ });
  // Text content joins neighbouring elements without a space, so the amount can run into the
  // count. In "$84.2012 transactions" the pattern takes .20 as the cents and 12 as the count;
  // without the part for the cents it would read 2012. If nothing matches, `count` is undefined
  // and the comparison below gets NaN.
  const [, count] = /\.\d\d\s*(\d+) transactions/.exec((await merchant.textContent()) ?? '') ?? [];
  await merchant.click();
  await expect(search(page)).toHaveValue('Harbor Coffee');
  // The count was made for last month, so the list only agrees with it if the period stays in
  // force when the merchant becomes the search text.
  await expect(rows(page)).toHaveCount(Number(count));
  await expect(rows(page).filter({ hasNotText: 'Harbor Coffee' })).toHaveCount(0);
});

test('says when the list fails to load, and loads it on request', async ({ signedIn: page, sample }) => {
  // The fault covers nine requests instead of one, so that a repeated request doesn't succeed
  // before the message is seen.
  await sample.faults([{ name: 'POST budgetingsearch/filter', status: 500, times: 9 }]);
  await page.goto('/transactions');
  await expect(page.getByText('Oops, there was a problem retrieving data')).toBeVisible();
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(rows(page).first()).toBeVisible();
});

test('scrolls through ten thousand transactions, and draws only a few', async ({ signedIn: page, sample }) => {
  // The data has to be replaced before the page opens, so that the list is loaded from the large
  // set.
  await sample.reset({ variants: ['10k'] });
  await page.goto('/transactions');
  await expect(rows(page).first()).toBeVisible();
  const scroller = page.getByRole('main');
  const next = page.getByRole('button', { name: 'Next' });
  // One jump to the end may not be enough, as the height can change while rows are drawn. So the
  // block scrolls again until the button is in view. The short timeout of 100 ms makes a try give
  // up quickly and leaves the waiting to `toPass`.
  await expect(async () => {
    await scroller.evaluate((element) => element.scrollTo(0, element.scrollHeight));
    await expect(next).toBeInViewport({ timeout: 100 });
  }).toPass();
  // `count` reads the number once and doesn't wait. The end of the page has been reached by now,
  // and still fewer than 400 rows may be in the document.
  expect(await rows(page).count()).toBeLessThan(400);

  await next.click();
  await expect(page).toHaveURL(/page=2/);
  // The button was at the bottom of the first page. The next page must not open at that scroll
  // position, but where its first heading from 2007 is in view.
  await expect(page.getByRole('heading', { name: /2007$/ }).first()).toBeInViewport();
});

test('changes a transaction in its row, and keeps the typed text when that fails', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/transactions?searchText=lumen');
  const row = rows(page).first();
  const totals = page.locator('transaction-totals');
  // A plain string, taken before the change. Unlike a locator it keeps the old figures, and the
  // check after the save compares with them.
  const spent = await totals.textContent();
  await row.getByRole('button').click();
  await row.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('searchbox', { name: 'Search categories' }).fill('music');
  await page.keyboard.press('Enter');
  // The labels are all there, and the keyboard is enough to choose one.
  await row.getByRole('combobox', { name: 'Labels' }).press('Enter');
  // The count is taken before anything is typed into the search, which narrows the choice.
  await expect(page.getByRole('checkbox')).toHaveCount(5);
  await page.getByRole('searchbox', { name: 'Search labels' }).fill('date night');
  // Tab moves from the search to the label that is left, Space ticks it and Escape closes the
  // choice, all without the mouse.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  await page.keyboard.press('Escape');
  await row.getByRole('textbox', { name: 'Note for this transaction' }).fill('Two tickets');
  await row.getByRole('switch', { name: 'Ignore transaction' }).click();

  await sample.faults([{ name: 'POST budgeting/transactions/:id', status: 500, times: 9 }]);
  await row.getByRole('button', { name: 'Save' }).click();
  // The alert is inside the row, so the row is still open after the failed save. The second Save
  // sends the same input without anything being typed again.
  await expect(row.getByRole('alert')).toBeVisible();
  await sample.faults([]);
  await row.getByRole('button', { name: 'Save' }).click();
  // The name of the button shows that the row is closed and has both changes. The focus has to
  // return to it, so that a member with a keyboard keeps their place.
  await expect(row.getByRole('button', { name: 'Ignored · Music' })).toBeFocused();
  // An ignored transaction no longer counts in the totals, so their text must differ from the one
  // read at the start.
  await expect(totals).not.toHaveText(spent ?? '');

  // What the row shows after the reload comes from the saved data and not from the form.
  await page.reload();
  await row.getByRole('button').click();
  await expect(row.getByRole('textbox', { name: 'Note for this transaction' })).toHaveValue('Two tickets');
  await row.getByRole('button', { name: 'Remove Date night' }).click();
  await row.getByRole('textbox', { name: 'Merchant Name' }).fill('');
  await row.getByRole('button', { name: 'Save' }).click();
  await expect(row.getByText('Enter a name')).toBeVisible();
  // Cancel throws away both the removed label and the emptied name, and the button carries the old
  // name again.
  await row.getByRole('button', { name: 'Cancel' }).click();
  await expect(row.getByRole('button', { name: 'Lumen Cinema' })).toBeFocused();
});

test('a note that is being typed is complete, whatever is saved meanwhile', async ({ signedIn: page, sample }) => {
  await page.goto('/transactions');
  const note = rows(page).nth(1).getByRole('textbox', { name: 'Note for this transaction' });
  // The answer to the save is held for 1000 ms. The note below has 30 characters at 60 ms each,
  // about 1800 ms of typing, so the answer arrives in the middle of it. With a shorter delay or
  // faster typing, the two would no longer overlap.
  await sample.faults([{ name: 'POST budgeting/transactions/:id', delay: 1000, times: 9 }]);
  await rows(page).nth(0).getByRole('button').click();
  await rows(page).nth(0).getByRole('switch', { name: 'Ignore transaction' }).click();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  // The second row is opened while the save of the first is still under way.
  await rows(page).nth(1).getByRole('button').click();
  await note.pressSequentially('with Nora and the two children', { delay: 60 });
  await expect(note).toHaveValue('with Nora and the two children');
});

test('a note that was not saved stays when the list changes, or fails to load', async ({ signedIn: page, sample }) => {
  await page.goto('/transactions');
  await rows(page).nth(1).getByRole('button').click();
  // Deliberately without an index: the new transaction further down is put on top, and the row
  // with the note moves from the second place to the third.
  const note = rows(page).getByRole('textbox', { name: 'Note for this transaction' });
  await note.pressSequentially('With Sam');
  await sample.gone({ gone: true });
  // Registered before the save, as the request for the list can fail right after it. It is awaited
  // after the click, so that the note is checked once the list, too, has failed to load.
  const list = page.waitForEvent('requestfailed', (request) => request.url().includes('budgetingsearch/filter'));
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await list;
  await expect(rows(page).getByRole('alert').filter({ hasText: "We couldn't tell" })).toBeVisible();
  await expect(note).toHaveValue('With Sam');

  await sample.gone({ gone: false });
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').fill('35');
  await form.getByLabel('Merchant Name').fill('Corner Gym');
  await choose(form, 'Fitness');
  await form.getByRole('button', { name: 'Save' }).click();
  // The list has been loaded again and has a new first row. The open note has to survive this as
  // well.
  await expect(rows(page).first()).toContainText('Corner Gym');
  await expect(note).toHaveValue('With Sam');
});

test('a note that was not saved is lost only if the member says so', async ({ signedIn: page }) => {
  await page.goto('/dashboard');
  const tabs = page.getByRole('navigation', { name: 'Main' });
  // Goes through the link instead of opening the address, so that `goBack` below has the dashboard
  // to return to within the app.
  await tabs.getByRole('link', { name: 'Transactions' }).click();
  await rows(page).nth(1).getByRole('button').click();
  const note = rows(page).getByRole('textbox', { name: 'Note for this transaction' });
  await note.pressSequentially('With Sam');
  // Five ways to lose the open row: a new period, the view by merchant, the selection mode, the
  // step back and another tab. They are functions so that each runs only when its turn comes.
  const leave = [
    async () => {
      await page.getByRole('button', { name: 'All Dates' }).click();
      await page.getByRole('radio', { name: 'Last Month' }).check();
      await page.getByRole('button', { name: 'Apply' }).click();
    },
    () => page.getByRole('button', { name: 'Merchants' }).click(),
    () => page.getByRole('button', { name: 'Select', exact: true }).click(),
    () => page.goBack(),
    () => tabs.getByRole('link', { name: 'Dashboard' }).click(),
  ];
  for (const way of leave) {
    await way();
    // Keep editing has to restore the exact state before the attempt, because the next way starts
    // from the same open note.
    await page.getByRole('button', { name: 'Keep editing' }).click();
    await expect(note).toHaveValue('With Sam');
  }
  // The period that was refused in the first round must not have been applied after all.
  await expect(page.getByRole('button', { name: 'All Dates' })).toBeVisible();
  await tabs.getByRole('link', { name: 'Dashboard' }).click();
  // Discard carries on with the navigation that was held up; the link isn't clicked a second time.
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(page.getByRole('heading', { name: 'Dashboard', exact: true })).toBeVisible();
});

test('two swipes change the priority', async ({ signedIn: page }) => {
  await page.goto('/transactions?searchText=harbor%20coffee');
  const row = rows(page).first();
  const swipe = async (): Promise<void> => {
    // `boundingBox` is null for a row that isn't visible, and the zeros would put the mouse in the
    // corner of the page. That is why the test waits for the row before the first swipe. The box
    // is read anew for each swipe, as the row may have moved.
    const { x, y, width, height } = (await row.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    await page.mouse.move(x + width * 0.6, y + height / 2);
    await page.mouse.down();
    // Drags to the left over half the width: in a row 400 pixels wide that starts at 0, from 240
    // to 40. The four steps produce moves in between, so that the page sees a drag and not one
    // jump.
    await page.mouse.move(x + width * 0.1, y + height / 2, { steps: 4 });
    await page.mouse.up();
  };
  await expect(row).toBeVisible();
  await swipe();
  // The first swipe only brings up a button with the priority. The second one sets it, and the row
  // then shows it as an image, also after a reload.
  await expect(row.getByRole('button', { name: 'Must have' })).toBeVisible();
  await swipe();
  await expect(row.getByRole('img', { name: 'Must have' })).toBeVisible();
  await page.reload();
  await expect(row.getByRole('img', { name: 'Must have' })).toBeVisible();
});

test('a payment that the member enters can be recurring, and the form says how payments can come in by themselves', async ({
  signedIn: page,
  sample,
}) => {
  // The offer to upgrade is checked below, and this variant of the data is chosen for it before
  // the page opens.
  await sample.reset({ variants: ['basic'] });
  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await expect(form.getByText('Tired of adding transactions manually?')).toContainText(
    'Upgrade to Premium to automatically sync your transactions for just $6.49/month. Cancel anytime.',
  );
  await form.getByLabel('Amount').fill('35');
  await form.getByLabel('Merchant Name').fill('Corner Gym');
  await choose(form, 'Fitness');
  await form.getByRole('switch', { name: 'Recurring' }).click();
  await form.getByLabel('Date', { exact: true }).fill('2026-12-05');
  await form.getByLabel('Start Date').fill('2027-02-10');
  await form.getByLabel('End Date').fill('2027-01-10');
  await form.getByRole('button', { name: 'Save' }).click();
  // The end on January 10 is before the start on February 10, and the message is expected twice in
  // the form. Nothing may be saved yet: after the end date is cleared and Save is pressed again,
  // the list has exactly one entry.
  await expect(form.getByText('The end date is before the start date.')).toHaveCount(2);
  await form.getByRole('button', { name: 'Clear End Date' }).click();
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(rows(page).filter({ hasText: 'Corner Gym' })).toHaveCount(1);
  await page.goto('/transactions/recurring');
  const bills = page.getByRole('region', { name: 'Bills' });
  await bills.getByRole('button', { name: 'show more' }).click();
  // The day of the month comes from the date of the payment, December 5. February 5 is still
  // before the start on February 10, so the first bill falls on March 5, 2027.
  await expect(bills.locator('recurring-row').filter({ hasText: 'Corner Gym' })).toContainText('Mar 5, 2027');
});

test('a transaction that the member enters follows the rule of its last merchant', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  // Nobody types so fast that the rules aren't there yet.
  const rules = page.waitForResponse((response) => response.url().includes('budgeting/rules'));
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  // The wait was registered before the click that opens the form, so an early answer isn't missed.
  await rules;
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').pressSequentially('4.65');
  // Each entry has a merchant, the category expected for it and how many Work labels the form must
  // show. The order matters: a merchant with a rule is followed by one with another rule, then by
  // one that leaves the category at Select. What the previous rule filled in has to go each time,
  // label included. The first merchant then returns to show that its rule applies again. `as
  // const` keeps the count a number and the names strings.
  for (const [merchant, category, labels] of [
    ['Harbor Coffee', 'Restaurants', 1],
    ['Lantern Streaming', 'Streaming', 0],
    ['Corner Bakery', 'Select', 0],
    ['Harbor Coffee', 'Restaurants', 1],
  ] as const) {
    await form.getByLabel('Merchant Name').fill('');
    await form.getByLabel('Merchant Name').pressSequentially(merchant);
    await page.keyboard.press('Tab');
    await expect(form.getByRole('combobox', { name: 'Category' })).toContainText(category);
    await expect(form.getByRole('button', { name: 'Remove Work' })).toHaveCount(labels);
  }
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(rows(page).filter({ hasText: '$4.65' })).toContainText('Restaurants');
});

test('the category says whether an entry is income, until the member chooses the type', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  // As long as nobody has touched the type, it follows the category in both directions: Paycheck
  // makes it Income, Groceries makes it Expense again.
  await choose(form, 'Paycheck');
  await expect(form.getByRole('radio', { name: 'Income' })).toBeChecked();
  await choose(form, 'Groceries');
  await expect(form.getByRole('radio', { name: 'Expense' })).toBeChecked();
  // A refund is income in a category for expenses.
  await form.getByRole('radio', { name: 'Income' }).check();
  await choose(form, 'Clothing');
  await expect(form.getByRole('radio', { name: 'Income' })).toBeChecked();
  // Transfers is the exception: it changes the type even after the member has chosen one.
  await choose(form, 'Transfers');
  await expect(form.getByRole('radio', { name: 'Transfer' })).toBeChecked();
});

test('saves a transaction once, however often it is sent, and deletes it', async ({ signedIn: page, sample }) => {
  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText('Enter an amount')).toBeVisible();

  await form.getByLabel('Amount').fill('1234.5');
  await form.getByLabel('Merchant Name').fill('Corner Shop');
  await choose(form, 'Groceries');
  // A small screenshot serves as a real PNG for the receipt, so no image file has to be kept
  // beside the tests.
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 200, height: 200 } });
  await form.locator('input[type=file]').setInputFiles({ name: 'bill.png', mimeType: 'image/png', buffer });
  await expect(form.getByRole('button', { name: 'Open bill.png' })).toBeVisible();
  // The typed text survives the end of the session.
  await sample.session({ expiresIn: 0 });
  // If a call in the background has noticed the end of the session first, the form is already out of reach.
  const save = form.getByRole('button', { name: 'Save' });
  // Two outcomes are fine: the click works, or it fails because the form is gone. If it fails
  // while the button is still visible, the check in `catch` fails the test.
  await save.click({ timeout: 3000 }).catch(() => expect(save).toBeHidden());
  await signIn(page);
  // The form has to come back after signing in, with the amount. 1234.5 is shown as $1,234.50.
  await expect(form.getByLabel('Amount')).toHaveValue('$1,234.50');
  // The browser itself repeats the request on each open connection.
  await sample.faults([{ name: 'POST budgeting/transactions', drop: 'after', times: 99 }]);
  await form.getByRole('button', { name: 'Save' }).click();
  // Repeated requests can take a while before the form gives up, hence the longer wait. The
  // message leaves open whether the entry was saved, so pressing Save again has to be harmless.
  await expect(form.getByText(/^We couldn't tell whether/)).toBeVisible({ timeout: 15_000 });
  await sample.faults([]);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Transaction Added')).toBeVisible();

  const row = rows(page).filter({ hasText: 'Corner Shop' });
  // Several requests were sent for this entry, and still there must be one row. The receipt,
  // attached before the session ended, must be on it too.
  await expect(row).toHaveCount(1);
  await expect(row).toContainText('$1,234.50');
  await expect(row.getByRole('img', { name: 'Has a receipt' })).toBeVisible();
  await row.getByRole('button').click();
  await page.getByRole('button', { name: 'Delete' }).click();
  // The button that confirms has the same name as the one that asks, so it is looked up within the
  // dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(row).toHaveCount(0);
  await page.reload();
  // A list that is still loading has no rows either. Without this wait, the count of zero below
  // would pass before the answer is there.
  await expect(rows(page).first()).toBeVisible();
  await expect(row).toHaveCount(0);
});

test('a transaction that the member entered can be corrected, and moves to its new day', async ({ signedIn: page }) => {
  await page.goto('/transactions?searchText=farmers');
  const row = rows(page).first();
  await row.getByRole('button').click();
  await row.getByLabel('Date').fill('2026-12-02');
  await row.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Everyday Checking' }).click();
  await row.getByRole('radio', { name: 'Income' }).check();
  // With Income chosen on a checking account, the category changes from Groceries to Income by
  // itself.
  await expect(row.getByRole('combobox', { name: 'Category' })).toContainText('Income');
  // What a card receives is a refund.
  await row.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Harbor Rewards Card' }).click();
  // On a card the same type brings back the category of the purchase. The steps that follow return
  // to the checking account and to Expense, and the category must still be Groceries after the
  // save.
  await expect(row.getByRole('combobox', { name: 'Category' })).toContainText('Groceries');
  await row.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Everyday Checking' }).click();
  await row.getByRole('radio', { name: 'Expense' }).check();
  await row.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'Dec 02, 2026' })).toBeVisible();
  await page.reload();
  await expect(row).toContainText('Groceries');
  await row.getByRole('button').click();
  await expect(row.getByLabel('Date')).toHaveValue('2026-12-02');
  await expect(row.getByRole('combobox', { name: 'Account' })).toHaveText('Everyday Checking');
});

test('an entry that is moved to the pay is income, and a transfer then comes from the other account', async ({
  signedIn: page,
}) => {
  await page.goto('/transactions?searchText=farmers');
  const row = rows(page).first();
  await row.getByRole('button').click();
  await choose(row, 'Paycheck');
  await expect(row.getByRole('radio', { name: 'Income' })).toBeChecked();
  await choose(row, 'Clothing');
  // The type was last set by the category and not by the member, so Clothing turns it back to
  // Expense.
  await expect(row.getByRole('radio', { name: 'Expense' })).toBeChecked();
  await row.getByRole('radio', { name: 'Income' }).check();
  await choose(row, 'Transfers');
  // Income was chosen by hand just before, so the money comes in, and the field for the other
  // account asks where it comes from.
  await expect(row.getByRole('combobox', { name: 'Transfer From' })).toBeVisible();
  await expect(row.getByRole('switch', { name: /^Do this for all/ })).toBeVisible();
});

test('pay in a new category is still income', async ({ signedIn: page }) => {
  // The label alone has no amount, so the locator goes up to its parent, which holds the label and
  // the figure.
  const income = page.getByText('Income', { exact: true }).locator('..');
  await page.goto('/transactions?searchText=fieldstone');
  const before = await income.innerText();
  await rows(page).first().getByRole('button').click();
  await rows(page).first().getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('searchbox', { name: 'Search categories' }).fill('Salary');
  await page.getByRole('button', { name: 'Add Category: Salary' }).click();
  // The first Save belongs to the dialog for the new category, the second to the row of the
  // transaction.
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(rows(page).first()).toContainText('Salary');
  // The total must be the same as before the change, so the pay still counts as income.
  // `useInnerText` reads the text as `innerText` did above; otherwise line breaks could make equal
  // figures differ.
  await expect(income).toHaveText(before, { useInnerText: true });
});

test('an entry that turns out to be a purchase from the bank is listed once', async ({ signedIn: page }) => {
  // The word "market" is in the old name and in the new one, so the entry doesn't drop out of the
  // search merely because it is renamed.
  await page.goto('/transactions?searchText=market&dateText=this-month');
  await rows(page).filter({ hasText: 'Farmers Market' }).getByRole('button').click();
  const panel = page.getByRole('group', { name: 'Farmers Market' });
  // Date, account, amount and name are changed to those of a purchase that the bank has already
  // listed.
  await panel.getByLabel('Date').fill('2026-12-08');
  await panel.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Everyday Checking' }).click();
  await panel.getByLabel('Amount').fill('71.36');
  await panel.getByLabel('Merchant Name').fill('Greenleaf Market');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(panel).toHaveCount(0);
  await expect(rows(page).filter({ hasText: '$26.50' })).toHaveCount(0);
  // Two rows with this amount would mean that the entry and the purchase are both listed. The
  // check before it makes sure that the entry hasn't stayed with its old amount.
  await expect(rows(page).filter({ hasText: '$71.36' })).toHaveCount(1);
});

test('search results can be downloaded in a browser', async ({ signedIn: page }) => {
  await page.goto('/transactions?shell=web&searchText=riverside');
  await expect(rows(page).first()).toContainText('Riverside Apartments');
  await page.getByRole('button', { name: 'More actions' }).click();
  // The wait starts before the click and is awaited only afterwards, so the download can't begin
  // unnoticed. `path` then waits until the file is complete.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download Transactions' }).click();
  const text = await readFile(await (await download).path(), 'utf8');
  expect(text).toContain('"Date","Name","Category"');
  // Amounts are written as plain numbers with a sign, empty columns stay as empty quotes, and the
  // last column says that the transaction is ignored.
  expect(text).toContain('"Riverside Apartments","Home","Everyday Checking","-1280.00","","","Ignored"');
  // Harbor Coffee is in the sample data but doesn't match the search, so the file must not hold
  // more than the results.
  expect(text).not.toContain('Harbor Coffee');

  await page.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Edit Transactions in Bulk' }).click();
  await expect(page.getByRole('checkbox', { name: 'Select all' })).toBeVisible();
});

test('a loan that is only in the credit report can be paid by hand', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').fill('126');
  // No merchant name is entered. With this category the form asks for a lender, whose name the row
  // carries afterwards.
  await choose(form, 'Debt Payments');
  await form.getByRole('combobox', { name: 'Lender' }).click();
  await page.getByRole('option', { name: 'Summit Personal Loan' }).click();
  await form.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Cash', exact: true }).click();
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(rows(page).filter({ hasText: 'Summit Personal Loan' }).first()).toContainText('$126.00');
  await expect(form).toBeHidden();
});

test('purchases can be made with the cards in the credit report', async ({ signedIn: page, sample }) => {
  // These variants are set before the page opens, and the first row below is then the purchase
  // that the test has entered.
  await sample.reset({ variants: ['empty', 'basic'] });
  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').fill('12.40');
  await form.getByLabel('Merchant Name').fill('Flea Market');
  await choose(form, 'Groceries');
  await form.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Harbor Rewards Card' }).click();
  await form.getByRole('button', { name: 'Save' }).click();

  const row = rows(page).first();
  await row.getByRole('button').click();
  await row.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Northstar Cash Card' }).click();
  await row.getByRole('button', { name: 'Save' }).click();
  // The field disappears when the row closes after the save. Leaving for the accounts before that
  // could cut the request off.
  await expect(row.getByRole('combobox', { name: 'Account' })).toBeHidden();
  await page.goto('/accounts');
  // The purchase was moved from one card to the other, and the accounts page has to show both of
  // these amounts afterwards.
  await expect(page.getByText('$654.55')).toBeVisible();
  await expect(page.getByText('$1,118.40')).toBeVisible();
});
