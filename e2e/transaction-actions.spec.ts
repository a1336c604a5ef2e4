/*
 * Drives the list of transactions through what a member can do there, from splits, rules, notes
 * and receipts to transfers, sharing, review and newly synced data. Many tests search with open,
 * which also opens the first row, and then work in a group named after the merchant, often with a
 * dialog above it. Locators are resolved anew at each use, so one constant can stand for the form
 * of a row that was closed and opened again. Where a test reloads the page, it tells what was
 * saved from what was merely shown.
 */
import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

const rows = (page: Page) => page.locator('transaction-item');
const dialog = (page: Page, name: string | RegExp) => page.getByRole('dialog', { name });

/**
 * Opens the first row that the search finds, so the search text has to put the wanted transaction
 * on top. Encoding keeps the space in 'harbor coffee' from breaking the address: it becomes
 * harbor%20coffee.
 */
async function open(page: Page, search: string): Promise<void> {
  await page.goto(`/transactions?searchText=${encodeURIComponent(search)}`);
  await rows(page).first().getByRole('button').click();
}

test('splits a transaction to the cent, and undoes the split', async ({ signedIn: page }) => {
  await open(page, 'orchard');
  const whole = page.getByRole('group', { name: 'Orchard Outfitters' });
  await whole.getByRole('button', { name: 'Split' }).click();
  const form = dialog(page, 'Split $23.52');
  const second = form.getByRole('group', { name: 'Part 2' });
  await second.getByLabel('Amount').fill('3.53');
  // Part 1 wasn't touched; it gets the rest, $23.52 less $3.53.
  await expect(form.getByRole('group', { name: 'Part 1' }).getByLabel('Amount')).toHaveValue('$19.99');
  await second.getByLabel('Transaction Name').fill('Orchard snacks');
  await second.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();

  await form.getByRole('button', { name: 'Add Split' }).click();
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText('Each part needs an amount.')).toBeVisible();
  await form.getByRole('button', { name: 'Remove part 3' }).click();
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(rows(page).filter({ hasText: '$23.52' })).toHaveCount(0);
  await expect(rows(page).filter({ hasText: 'Orchard snacks' })).toContainText('$3.53');

  await page.reload();
  // The search text is still in the address after the reload, so the same list comes back, now
  // with what was really stored.
  await expect(rows(page).filter({ hasText: '$19.99' })).toHaveCount(1);
  await rows(page).filter({ hasText: 'Orchard snacks' }).getByRole('button').click();
  // This name isn't saved. The split form has to take it over from the open row, and it still
  // deals with the whole of $23.52 although it is opened from a part.
  await page.getByRole('group', { name: 'Orchard snacks' }).getByLabel('Merchant Name').fill('Orchard pears');
  await page.getByRole('button', { name: 'Split', exact: true }).click();
  await expect(second.getByLabel('Transaction Name')).toHaveValue('Orchard pears');
  await form.getByRole('button', { name: 'Remove All Splits' }).click();
  await expect(rows(page).filter({ hasText: '$23.52' })).toHaveCount(1);
  // Looking for the whole alone wouldn't do: a part that stayed behind would go unnoticed.
  await expect(rows(page).filter({ hasText: 'Orchard snacks' })).toHaveCount(0);
});

test('after a split or a deletion, the list is where the transaction was', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  await rows(page).filter({ hasText: 'Clearline Fiber' }).first().getByRole('button').click();
  await page.getByRole('group', { name: 'Clearline Fiber' }).getByRole('button', { name: 'Split' }).click();
  await dialog(page, 'Split $68.00').getByRole('group', { name: 'Part 2' }).getByLabel('Amount').fill('8');
  await dialog(page, 'Split $68.00').getByRole('button', { name: 'Save' }).click();
  // The split replaces the row, and the list must not jump away from it: toBeInViewport fails for
  // a row that exists but is scrolled out of sight.
  await expect(rows(page).filter({ hasText: '$8.00' }).first()).toBeInViewport();

  await rows(page).filter({ hasText: 'Farmers Market' }).first().getByRole('button').click();
  // This constant hides the open helper in the whole test, so the helper can't be called here, not
  // even above this line.
  const open = page.getByRole('group', { name: 'Farmers Market' });
  await open.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(open).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Dec 04, 2026' })).toBeInViewport();
});

test('a transaction without a date can be neither saved nor split', async ({ signedIn: page }) => {
  await open(page, 'farmers');
  const whole = page.getByRole('group', { name: 'Farmers Market' });
  await whole.getByLabel('Date').fill('');
  // Both buttons run into the same check, and each time the field gets the focus back, although
  // the click went to the button.
  for (const name of ['Save', 'Split']) {
    await whole.getByRole('button', { name, exact: true }).click();
    await expect(whole.getByText('Choose a date')).toBeVisible();
    await expect(whole.getByLabel('Date')).toBeFocused();
  }
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a split that fails changes nothing, and saves a typed amount together with the parts', async ({
  signedIn: page,
  sample,
}) => {
  await open(page, 'farmers');
  const whole = page.getByRole('group', { name: 'Farmers Market' });
  // The amount is typed but not saved, so the split form has to start from $80.00 and not from the
  // stored $26.50.
  await whole.getByLabel('Amount').fill('80');
  await whole.getByRole('button', { name: 'Split' }).click();
  const form = dialog(page, 'Split $80.00');
  await form.getByRole('group', { name: 'Part 2' }).getByLabel('Amount').fill('30');
  await sample.faults([{ name: 'POST budgeting/transactions/:id/split', status: 500, times: 9 }]);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText(/^We couldn't tell/)).toBeVisible();
  await page.reload();
  // Neither the parts nor the typed $80 may have been stored: the reload has to bring back the old
  // amount.
  await expect(rows(page).first()).toContainText('$26.50');

  await sample.faults([]);
  await rows(page).first().getByRole('button').click();
  await whole.getByLabel('Amount').fill('80');
  await whole.getByRole('button', { name: 'Split' }).click();
  await form.getByRole('group', { name: 'Part 2' }).getByLabel('Amount').fill('30');
  await form.getByRole('button', { name: 'Save' }).click();
  // $80 less $30 leaves $50 for the first part, which shows that the typed amount was saved along
  // with the split.
  await expect(rows(page).filter({ hasText: '$50.00' })).toHaveCount(1);
});

test('the rule opens above the row with what was changed there, and nothing is lost on the way out', async ({
  signedIn: page,
}) => {
  await open(page, 'harbor coffee');
  const row = page.getByRole('group', { name: 'Harbor Coffee' });
  await row.getByRole('textbox', { name: 'Note for this transaction' }).fill('With Sam');
  // The note is typed but not saved, so leaving the row for the merchant's transactions brings a
  // question. Keep editing must leave the note in place.
  await row.getByRole('button', { name: 'All from this merchant' }).click();
  await page.getByRole('button', { name: 'Keep editing' }).click();
  await row.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('searchbox', { name: 'Search categories' }).fill('groceries');
  await page.keyboard.press('Enter');
  await row.getByRole('button', { name: 'Edit existing rule' }).click();
  const rule = dialog(page, 'Harbor Coffee');
  // The category was chosen in the row and not saved there; the rule has to take it over.
  await expect(rule.getByRole('combobox', { name: 'Category' })).toContainText('Groceries');
  await rule.getByRole('button', { name: 'Save' }).click();
  await expect(rule).toHaveCount(0);
  await expect(row.getByRole('textbox', { name: 'Note for this transaction' })).toHaveValue('With Sam');
  await row.getByRole('button', { name: 'Save' }).click();
  // The row closes once it is saved. Reloading any earlier could cut the request off.
  await expect(row).toHaveCount(0);
  await page.reload();
  await expect(rows(page).first()).toContainText('Groceries');
});

test('changes all transactions of a merchant by a rule, after showing them', async ({ signedIn: page }) => {
  await open(page, 'willow');
  const row = page.getByRole('group', { name: 'Willow Pharmacy' });
  await row.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('searchbox', { name: 'Search categories' }).fill('fitness');
  await page.keyboard.press('Enter');
  await row.getByRole('switch', { name: 'Do this for all from Willow Pharmacy' }).click();
  await row.getByRole('button', { name: 'Save' }).click();
  await dialog(page, /^Change \d+ more transactions/)
    .getByRole('button', { name: 'Change All' })
    .click();
  // The fourth row shows that the changed list has loaded. Without this line, the next one would
  // also pass on an empty list.
  await expect(rows(page).filter({ hasText: 'Fitness' }).nth(3)).toBeVisible();
  await expect(rows(page).filter({ hasNotText: 'Fitness' })).toHaveCount(0);

  await rows(page).first().getByRole('button').click();
  const note = row.getByRole('textbox', { name: 'Note for this transaction' });
  await note.pressSequentially('Vitamins');
  await row.getByRole('button', { name: 'Delete rule' }).click();
  await page.getByRole('button', { name: 'Delete Rule & Revert' }).click();
  await expect(rows(page).filter({ hasText: 'Pharmacy' }).nth(3)).toBeVisible();
  await expect(rows(page).filter({ hasText: 'Fitness' })).toHaveCount(0);
  await expect(note).toHaveValue('Vitamins');
});

test('a hashtag in the note adds a label, and removing it removes the label', async ({ signedIn: page }) => {
  await open(page, 'lumen');
  const row = page.getByRole('group', { name: 'Lumen Cinema' });
  const note = row.getByRole('textbox', { name: 'Note for this transaction' });
  // Typing key by key lets the suggestions follow the text: #vac is enough for #Vacation, which is
  // selected and so taken by Enter.
  await note.pressSequentially('Popcorn #vac');
  await expect(row.getByRole('option', { name: '#Vacation' })).toHaveAttribute('aria-selected', 'true');
  await page.keyboard.press('Enter');
  // The completed label ends with a space, so typing can go on at once. The keyboard types into
  // whatever has the focus, so the note must have kept it.
  await expect(note).toHaveValue('Popcorn #Vacation ');
  await page.keyboard.type('and #cinema');
  await row.getByRole('option', { name: '#cinema' }).click();
  await expect(row.getByRole('button', { name: 'Remove cinema' })).toBeVisible();
  await row.getByRole('button', { name: 'Remove Vacation' }).click();
  // Removing the label takes out the hashtag and one of the spaces around it: 'Popcorn #Vacation
  // and #cinema' becomes 'Popcorn and #cinema'.
  await expect(note).toHaveValue('Popcorn and #cinema');
  await row.getByRole('button', { name: 'Save' }).click();
  await page.reload();
  await rows(page).first().getByRole('button').click();
  await expect(row.getByRole('button', { name: 'Remove cinema' })).toBeVisible();
});

test('saves receipts, shows them, and offers the plan that includes them', async ({ signedIn: page }) => {
  await open(page, 'lumen');
  await page.getByRole('button', { name: 'Receipt', exact: true }).click();
  const receipts = page.getByRole('group', { name: 'Receipts' });
  // A file input has no role to look for, so it is found by its type. setInputFiles works on it
  // even if it is hidden.
  const choose = receipts.locator('input[type=file]');
  await choose.setInputFiles({ name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('no picture') });
  await expect(receipts.getByRole('alert')).toHaveText('Choose a picture or a PDF.');
  // A piece of the page serves as a real PNG that the browser can decode; arbitrary bytes wouldn't
  // do for a picture that is opened below.
  const picture = await page.screenshot({ clip: { x: 0, y: 0, width: 200, height: 200 } });
  await choose.setInputFiles({ name: 'ticket.png', mimeType: 'image/png', buffer: picture });
  await receipts.getByRole('button', { name: 'Open ticket.png' }).click();
  await expect(page.getByRole('img', { name: 'ticket.png' })).toBeVisible();
  // Escape may close only the picture; the row with the unsaved receipt has to stay open for Save.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Save' }).click();

  await page.reload();
  await expect(rows(page).first().getByRole('img', { name: 'Has a receipt' })).toBeVisible();
  await rows(page).first().getByRole('button').click();
  await receipts.getByRole('button', { name: 'Open ticket.png' }).click();
  await expect(page.getByRole('img', { name: 'ticket.png' })).toBeVisible();
});

test('photos of a receipt are saved', async ({ signedIn: page }) => {
  await open(page, 'lumen');
  await page.getByRole('button', { name: 'Receipt', exact: true }).click();
  const receipts = page.getByRole('group', { name: 'Receipts' });
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 200, height: 200 } });
  // Both rounds use the same file name. The count must still rise from 1 to 2: a second photo is
  // added and doesn't replace the first.
  for (const count of [1, 2]) {
    // Waiting starts before the click and is awaited after it, because the event could otherwise
    // come before anything listens for it.
    const chooser = page.waitForEvent('filechooser');
    await receipts.getByRole('button', { name: 'Take photo' }).click();
    await (await chooser).setFiles({ name: 'bill 1.png', mimeType: 'image/png', buffer });
    await expect(receipts.getByRole('button', { name: /^Open / })).toHaveCount(count);
  }
  await page.getByRole('button', { name: 'Save' }).click();
  await page.reload();
  await rows(page).first().getByRole('button').click();
  await receipts
    .getByRole('button', { name: /^Open / })
    .last()
    .click();
  await expect(page.getByRole('img', { name: /^receipt-/ })).toBeVisible();
});

test('a member on the free plan is offered the features that it lacks', async ({ page }) => {
  await page.goto('/applogin');
  // This test signs in by itself because it needs the sharer account.
  await signIn(page, 'sharer');
  await open(page, 'lumen');
  await page.getByRole('button', { name: 'Receipt', exact: true }).click();
  await expect(page.getByRole('dialog', { name: /Uploading Receipts/ })).toBeVisible();
  await page.goto('/transactions?recurring=true');
  await expect(page.getByRole('dialog', { name: /Bill Reminders/ })).toBeVisible();
});

test('separates transactions that were paired or merged', async ({ signedIn: page }) => {
  await open(page, 'monthly savings');
  const savings = page.getByRole('group', { name: 'Monthly savings' });
  await savings.getByRole('switch', { name: 'Ignore transaction' }).click();
  await savings.getByRole('button', { name: 'Save' }).click();
  // Cancelling leaves the row open and the transfer as it was, so the test can go on from there.
  await dialog(page, 'Change both sides of this transfer?').getByRole('button', { name: 'Cancel' }).click();
  // Counting doesn't wait, so it is done while the list is at rest. Unpairing turns one row into
  // two, hence before + 1 below.
  const before = await rows(page).count();
  await savings.getByRole('button', { name: 'This transaction is paired' }).click();
  const pair = dialog(page, 'This transaction is paired');
  await expect(pair.getByRole('row', { name: /Account/ })).toContainText('Everyday Checking');
  await pair.getByRole('button', { name: 'Unpair' }).click();
  await expect(rows(page).filter({ hasText: '+$150.00' })).toHaveCount(1);
  await expect(rows(page)).toHaveCount(before + 1);

  // Each part knows that the whole was merged.
  await open(page, 'taqueria');
  await page.getByRole('button', { name: 'Split', exact: true }).click();
  const parts = dialog(page, /^Split/);
  await parts.getByRole('group', { name: 'Part 2' }).getByLabel('Amount').fill('10');
  await parts.getByRole('button', { name: 'Save' }).click();
  await rows(page).filter({ hasText: '$10.00' }).getByRole('button').click();
  await page.getByRole('button', { name: 'This transaction is merged' }).click();
  // Unmerging from one part has to bring back the transaction that had been merged in, which is
  // then found by its own name.
  await page.getByRole('button', { name: 'Unmerge' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.goto('/transactions?searchText=sam');
  await expect(rows(page)).toContainText(['Lunch with Sam']);
});

test('a transfer is changed and deleted in both accounts, after the member agrees', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = dialog(page, 'Add Transaction');
  // force skips the checks that Playwright makes before a click, such as whether another element
  // covers the radio button.
  await form.getByRole('radio', { name: 'Transfer' }).click({ force: true });
  await form.getByLabel('Amount').fill('50');
  await form.getByRole('combobox', { name: 'From' }).click();
  await page.getByRole('option', { name: 'Everyday Checking' }).click();
  // Exact, because 'To' would otherwise match any name that contains these letters, whatever their
  // case.
  await form.getByRole('combobox', { name: 'To', exact: true }).click();
  await page.getByRole('option', { name: 'Rainy Day Savings' }).click();
  await form.getByRole('button', { name: 'Save' }).click();

  const transfer = rows(page).filter({ hasText: 'Transfer to: Rainy Day Savings' }).first();
  await expect(transfer).toContainText('$50.00');
  await transfer.getByRole('button').click();
  const panel = page.getByRole('group', { name: 'Rainy Day Savings' });
  await panel.getByLabel('Amount').fill('60.5');
  await panel.getByRole('button', { name: 'Save' }).click();
  const both = dialog(page, 'Change both sides of this transfer?');
  // The change is entered on the paying side; the dialog must show it mirrored, with $60.50 going
  // out and +$60.50 coming in.
  await expect(both.getByRole('row', { name: /Amount/ })).toHaveText(/\$60\.50.*\+\$60\.50/);
  await both.getByRole('button', { name: 'Change Both' }).click();
  await expect(transfer).toContainText('$60.50');

  await transfer.getByRole('button').click();
  await panel.getByRole('button', { name: 'This transaction is paired' }).click();
  // Waiting for Got it matters: Unpair is also hidden while the dialog hasn't opened yet, and the
  // next check would then prove nothing.
  await expect(page.getByRole('button', { name: 'Got it' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Unpair' })).toBeHidden();
  await page.getByRole('button', { name: 'Got it' }).click();
  await panel.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Delete Both' }).click();
  await expect(rows(page).filter({ hasText: '$60.50' })).toHaveCount(0);
});

test('a note about a merchant is shown with all its transactions', async ({ signedIn: page, sample }) => {
  await open(page, 'lumen');
  await page.getByRole('button', { name: 'Merchant note' }).click();
  const form = dialog(page, 'Note about Lumen Cinema');
  await form.getByRole('textbox').fill('x'.repeat(401));
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByRole('textbox')).toHaveAccessibleDescription('Note cannot be more than 400 characters');
  await form.getByRole('textbox').fill('Cheap on Tuesdays');
  await sample.faults([{ name: 'POST budgetingsearch/merchant-details/update/note', status: 500, times: 9 }]);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByRole('alert')).toContainText(
    "We couldn't tell whether your note about Lumen Cinema was saved.",
  );
  await sample.faults([]);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Cheap on Tuesdays')).toBeVisible();
  // The other rows have it at once, and so does this one when it is opened again.
  for (const row of [rows(page).first(), rows(page).last()]) {
    // The open row has to be closed first, because its Cancel and Merchant note buttons must be
    // the only ones on the page: a click on a name that matches twice fails.
    await page.getByRole('button', { name: 'Cancel' }).click();
    await expect(page.getByRole('button', { name: 'Cancel' })).toBeHidden();
    await row.getByRole('button').click();
    await page.getByRole('button', { name: 'Merchant note' }).click();
    await expect(form.getByRole('textbox')).toHaveValue('Cheap on Tuesdays');
    await form.getByRole('button', { name: 'Cancel' }).click();
    // The form's Cancel button has to be gone before the next round looks for the row's own.
    await expect(form).toBeHidden();
  }
  await page.reload();
  await rows(page).last().getByRole('button').click();
  await expect(page.getByText('Cheap on Tuesdays')).toBeVisible();
});

test('shares a transaction for viewing only', async ({ signedIn: page, sample }) => {
  await open(page, 'lumen');
  await page.getByRole('button', { name: 'Share' }).click();
  await page.getByRole('button', { name: 'View Only' }).click();
  // exec gives null when there is no match; the empty array and the default then make link an
  // empty string instead of throwing.
  const [link = ''] = /http\S+\/txn\/[\w-]+/.exec((await page.getByText('/txn/').first().textContent()) ?? '') ?? [];
  const shares = (await sample.calls()).filter(({ name }) => name.includes('create-share'));
  // The value is sent as the text 'false', not as a boolean. Comparing the whole array also makes
  // sure that just one share was requested.
  expect(shares.map(({ data }) => data['allow_edits'])).toEqual(['false']);
  await page.goto(link);
  await expect(page.getByRole('heading', { name: 'Lumen Cinema' })).toBeVisible();
});

test('changes many transactions at once, and says which stayed as they were', async ({ signedIn: page }) => {
  await page.goto('/transactions?searchText=harbor%20coffee&dateText=this-month');
  await page.getByRole('button', { name: 'Select' }).click();
  const bar = page.getByRole('region', { name: 'Selected transactions' });
  await rows(page).first().getByRole('checkbox').click();
  await expect(bar.getByText('1 selected')).toBeVisible();
  await bar.getByRole('button', { name: 'Delete' }).click();
  // Deleting ends with a message here, and the selection survives it: the labels below go to the
  // same row.
  await page.getByRole('button', { name: 'Got it' }).click();
  await bar.getByRole('button', { name: 'Labels' }).click();
  await dialog(page, 'Add Labels').getByRole('combobox', { name: 'Labels' }).click();
  await page.getByRole('searchbox', { name: 'Search labels' }).fill('Coffee');
  await page.keyboard.press('Enter');
  // Enter picks the label and Escape closes the list of labels; the dialog must stay open for
  // Apply.
  await page.keyboard.press('Escape');
  await dialog(page, 'Add Labels').getByRole('button', { name: 'Apply' }).click();
  await expect(bar).toBeHidden();
  await page.goto('/transactions?labels=Coffee');
  await expect(rows(page)).toHaveCount(1);

  // A paired transfer keeps its category, while the other transactions change.
  await page.goto('/transactions?dateText=last-month&searchText=savings');
  await page.getByRole('button', { name: 'Select' }).click();
  await bar.getByRole('checkbox', { name: 'Select all' }).click();
  await bar.getByRole('button', { name: 'Category' }).click();
  await dialog(page, 'Set Category').getByRole('combobox').click();
  await page.getByRole('searchbox', { name: 'Search categories' }).fill('Sailing');
  // The category doesn't exist yet, so it is created on the way. Saving it leads back to Set
  // Category with the new one chosen, ready for Apply.
  await page.getByRole('button', { name: 'Add Category: Sailing' }).click();
  await dialog(page, 'New category').getByRole('button', { name: 'Save' }).click();
  await dialog(page, 'Set Category').getByRole('button', { name: 'Apply' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('One transaction was not changed.')).toBeVisible();
  await expect(page.getByText("it's not you")).toBeHidden();
});

test('new transactions are reviewed one by one', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  await page.getByRole('button', { name: '3 transactions to review' }).click();
  const review = dialog(page, 'Review');
  const card = review.getByRole('group').first();
  // Kept to find this transaction in the list at the end, after the review has moved on to others.
  const first = await card.getAttribute('aria-label');
  await review.getByRole('radio', { name: 'Must have' }).click();
  await review.getByRole('button', { name: 'Confirm', exact: true }).click();
  await expect(review.getByText('You still have 2 transactions')).toBeVisible();

  // A swipe to the left skips the transaction for now, but what was typed isn't lost without a question.
  await review.getByRole('textbox', { name: 'Note for this transaction' }).pressSequentially('For Sam');
  await review.getByRole('button', { name: 'Skip' }).click();
  await page.getByRole('button', { name: 'Keep editing' }).click();
  await expect(review.getByRole('textbox', { name: 'Note for this transaction' })).toHaveValue('For Sam');
  // The box is measured from the corner of the visible area, which is also where mouse coordinates
  // count from, so scrolling has to come first.
  await review.locator('.qf-ink').scrollIntoViewIfNeeded();
  const { x, y, width } = (await review.locator('.qf-ink').boundingBox()) ?? { x: 0, y: 0, width: 0 };
  await page.mouse.move(x + width - 20, y + 30);
  await page.mouse.down();
  // Drags from 20 pixels inside the right edge to 40 pixels from the left one: in a card 400 wide,
  // that is 340 pixels to the left, and 2 down. The steps send several moves in between, as a
  // finger would.
  await page.mouse.move(x + 40, y + 32, { steps: 5 });
  await page.mouse.up();
  await page.getByRole('button', { name: 'Discard' }).click();
  // One transaction was confirmed and one skipped, so 3 less 2 leaves 1.
  await expect(review.getByText('You still have 1 transaction remaining')).toBeVisible();
  await review.getByRole('button', { name: /review this merchant again/ }).click();
  await page.getByRole('button', { name: 'Back to Transactions' }).click();
  await expect(page.getByRole('button', { name: '1 transaction to review' })).toBeVisible();
  await expect(
    rows(page)
      .filter({ hasText: first ?? '' })
      .first()
      .getByRole('img', { name: 'Must have' }),
  ).toBeVisible();
});

test('a transaction that is split in the review is reviewed', async ({ signedIn: page }) => {
  await page.goto('/transactions');
  await page.getByRole('button', { name: '3 transactions to review' }).click();
  const review = dialog(page, 'Review');
  await review.getByRole('button', { name: 'Split' }).click();
  const parts = dialog(page, /^Split/);
  await parts.getByRole('group', { name: 'Part 2' }).getByLabel('Amount').fill('4');
  await parts.getByRole('button', { name: 'Save' }).click();
  // Splitting counts as reviewing the whole: 3 become 2, and the new parts don't join the queue.
  await expect(review.getByText('You still have 2 transactions')).toBeVisible();
  await review.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('button', { name: '2 transactions to review' })).toBeVisible();
  await expect(rows(page).filter({ hasText: '$4.00' })).toHaveCount(1);
});

// Makes one test for each scheme. With as const, the values keep their literal types, which
// emulateMedia requires instead of just any string.
for (const colorScheme of ['light', 'dark'] as const)
  test(`everything that opens over the list is accessible in the ${colorScheme} scheme`, async ({ signedIn: page }) => {
    // Each scheme runs five analyses in a single test, so it gets two and a half minutes.
    test.setTimeout(150_000);
    await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' });
    const checked = async (part = '[role=dialog]'): Promise<void> => {
      const { violations } = await new AxeBuilder({ page }).include(part).analyze();
      const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical');
      // Lesser findings are let through. The ids and the HTML of the elements are compared with an
      // empty list, so a failure names the broken rule and where it is broken.
      expect(serious.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);
    };
    await open(page, 'alder');
    await expect(page.getByRole('button', { name: 'Open Receipt' })).toBeVisible();
    // This part lies in the list and isn't a dialog, so the default selector wouldn't cover it.
    await checked('transaction-edit');
    await page.getByRole('button', { name: 'Split' }).click();
    await expect(dialog(page, /^Split/).getByRole('group', { name: 'Part 2' })).toBeVisible();
    await checked();
    await open(page, 'monthly savings');
    await page.getByRole('button', { name: 'This transaction is paired' }).click();
    await expect(page.getByRole('button', { name: 'Unpair' })).toBeVisible();
    await checked();

    await page.goto('/transactions?searchText=lumen');
    await page.getByRole('button', { name: 'Select' }).click();
    await rows(page).first().getByRole('checkbox').click();
    await checked('main');
    await page.getByRole('button', { name: 'Done' }).click();
    await page.getByRole('button', { name: /to review/ }).click();
    await expect(dialog(page, 'Review')).toBeVisible();
    await checked();
  });

test('says when more transactions are coming in, and loads them on request', async ({ signedIn: page, sample }) => {
  await sample.reset({ variants: ['syncing'] });
  await page.goto('/transactions');
  await expect(rows(page).first()).toBeVisible();
  const before = await rows(page).first().innerText();
  await page.getByRole('button', { name: 'Refresh' }).click({ timeout: 20_000 });
  // Both texts have to be innerText: textContent could differ from it without any change in the
  // list, and the check would pass for nothing.
  await expect(rows(page).first()).not.toHaveText(before, { useInnerText: true });
});

test('a bank that is linked from the list soon has its transactions there, and its accounts in the filter', async ({
  signedIn: page,
}) => {
  // Triples the time limit, as the linked bank takes a while to deliver.
  test.slow();
  await page.goto('/transactions');
  await page.waitForLoadState('networkidle');
  await page.getByRole('button', { name: 'All Accounts' }).click();
  await page.getByRole('button', { name: 'Sync Account' }).click();
  // The bank's form is a document of its own inside an iframe, which locators of the outer page
  // don't reach.
  const bank = page.frameLocator('iframe[title="Link your accounts"]');
  await bank.getByRole('button', { name: 'Link all accounts' }).click();
  await page.getByRole('dialog').getByText('Summit Personal Loan').click();
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await page.getByRole('button', { name: 'Refresh' }).click({ timeout: 30_000 });
  await page.getByRole('button', { name: 'All Accounts' }).click();
  await expect(page.getByText('Lakeside Checking').first()).toBeVisible();
});

test('a member who waits for their first transactions sees them as soon as they arrive', async ({
  signedIn: page,
  sample,
}) => {
  await sample.reset({ variants: ['syncing'] });
  // The list stays empty however often the page asks, up to 99 times, while the sample is still
  // syncing.
  await sample.faults([{ name: 'POST budgetingsearch/filter', answer: { transactions: [], total: 0 }, times: 99 }]);
  await page.goto('/transactions');
  await expect(page.getByText(/still coming in|are syncing/)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Start Your Budget' })).toBeHidden();
  await sample.faults([]);
  // There is no reload and no click: the page has to ask again by itself and show the transactions
  // within 20 seconds.
  await expect(page.getByRole('heading', { name: 'Today' })).toBeVisible({ timeout: 20_000 });
});

test('suggests the changes that were made to other transactions of the merchant', async ({ signedIn: page }) => {
  await open(page, 'trattoria');
  const row = page.getByRole('group', { name: 'Trattoria Lucia' });
  const category = row.getByRole('combobox', { name: 'Category' });
  await category.click();
  await page.getByRole('searchbox', { name: 'Search categories' }).fill('gifts');
  await page.keyboard.press('Enter');
  await row.getByRole('button', { name: 'Save' }).click();
  // From here on, row and category stand for the second transaction, as the first one was closed
  // by saving.
  await rows(page).nth(1).getByRole('button').click();
  await row.getByText('Suggestion:').getByRole('button', { name: 'Gifts & Donations' }).click();
  await expect(category).toContainText('Gifts & Donations');
  await expect(row.getByText('Suggestion:')).toBeHidden();
});
