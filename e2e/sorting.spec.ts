/*
 * Drives the budgeting pages in a browser the way a member would, from recurring payments, labels,
 * categories and rules to merchants and file import, and checks what the pages then show. Elements
 * are mostly found by role and accessible name, so changing a label or message in the app also
 * means changing it here. Most tests start from a page that is already signed in; those that
 * depend on a certain date or member take a plain page and sign in themselves, after the date and
 * data are set. The sample fixture makes named requests fail, lose their answer or come late.
 * Where a test expects recovery, it replaces or clears those faults before it repeats the action.
 */
import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

test('lists recurring payments, and leads to the transactions', async ({ signedIn: page, sample }) => {
  await page.goto('/transactions/recurring');
  // A locator is looked up anew at each use, so this one still works after the page has been left,
  // reloaded and retried at the end of the test.
  const inactive = page.getByRole('region', { name: 'Inactive' });
  await expect(inactive).toContainText('1 inactive subscription, bill, etc.');
  await expect(inactive).toContainText('Inactive since');
  // A count of zero would also pass on a page that is still loading. The two texts awaited before
  // it show that the region has been filled.
  await expect(inactive.getByRole('img', { name: 'With a reminder' })).toHaveCount(0);
  await expect(page.getByRole('region', { name: 'Income' })).toContainText('+$');

  await page.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Add Transaction' }).click();
  // The dialog has to be gone before the next step, because an open one would take the click meant
  // for the link behind it.
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();

  const music = page.getByRole('region', { name: 'Subscriptions' }).getByRole('link', { name: 'Plume Music' });
  await music.click();
  await expect(page.getByRole('heading', { name: 'Plume Music', level: 1 })).toBeVisible();
  await expect(page.locator('transaction-item').first()).toContainText('Plume Music');

  await page.goBack();
  // The fault may strike up to nine times, so a client that repeats a failed request by itself
  // still ends up with the error. It is set after going back and takes effect with the reload,
  // which asks for the rules again.
  await sample.faults([{ name: 'GET budgeting/rules/subscription-rules', status: 500, times: 9 }]);
  await page.reload();
  await expect(page.getByText('Oops, there was a problem retrieving data')).toBeVisible();
  // The faults are cleared before Retry is pressed. Otherwise what is left of the nine could fail
  // that attempt too.
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(inactive).toBeVisible();
});

test('a payment that has ended is inactive from its last day on', async ({ signedIn: page }) => {
  await page.goto('/transactions/rules');
  await page.getByRole('button', { name: 'edit the rule for Plume Music' }).click();
  await page.getByLabel('End Date').fill('2026-12-01');
  await page.getByRole('button', { name: 'Save' }).click();
  // Waiting for the dialog to close shows that the save is through. Navigating right after the
  // click could cut the request off.
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.goto('/transactions/recurring');
  // Narrowing to single rows matters: the text of the whole region would let the name of one
  // payment and the date of another satisfy the check together.
  const inactive = page.getByRole('region', { name: 'Inactive' }).locator('recurring-row');
  // The date shown is the End Date itself, not the day after it: 2026-12-01 gives Dec 1.
  await expect(inactive.filter({ hasText: 'Plume Music' })).toContainText('Inactive since Dec 1, 2026');
});

test('labels are added, renamed and deleted, also where they are used', async ({ signedIn: page }) => {
  await page.goto('/transactions/labels');
  await page.getByRole('button', { name: 'Add a label' }).click();
  // No name is given, so this works only while the page has a single textbox; with two, Playwright
  // refuses to act on either.
  const name = page.getByRole('textbox');
  await expect(name).toBeFocused();
  // One character more than the 40 that are allowed, so this tests the limit exactly.
  await name.fill('x'.repeat(41));
  await page.keyboard.press('Enter');
  // The message is checked as the description of the field, which proves that assistive technology
  // links the two and not just that the text is somewhere on the page. The field stays open after
  // a refusal, so the next name goes into the same one.
  await expect(name).toHaveAccessibleDescription(/at most 40/);
  await name.fill('work');
  await page.keyboard.press('Enter');
  await expect(name).toHaveAccessibleDescription('You already have a label called "work".');
  await name.fill('Garden');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Edit Garden' })).toBeVisible();

  await page.getByRole('button', { name: 'Edit Date night' }).click();
  await page.getByRole('textbox', { name: 'Label name' }).fill('Evenings');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'Edit Evenings' })).toBeVisible();
  // The filter names the label by its text, so finding a transaction under the new name shows that
  // the rename reached the transactions and not just the list of labels.
  await page.goto('/transactions?dateText=all-time&labels=Evenings');
  await expect(page.locator('transaction-item').first()).toContainText('Trattoria Lucia');

  await page.goto('/transactions/labels');
  await page.getByRole('button', { name: 'Edit Evenings' }).click();
  await page.getByRole('button', { name: 'Delete' }).click();
  // The first Delete merely opens a confirmation. The second is looked up inside the dialog, since
  // both buttons have the same name.
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('button', { name: 'Edit Evenings' })).toHaveCount(0);
  // A filter for it is dropped.
  await page.goto('/transactions?dateText=all-time&labels=Evenings');
  // The whole address is tested, so the parameter has to be removed and not just ignored. The path
  // of this page doesn't contain the word itself.
  await expect(page).not.toHaveURL(/labels/);
  // With the filter gone the full list appears; a filter kept for a missing label would leave it
  // empty.
  await expect(page.locator('transaction-item').first()).toBeVisible();
});

test('never says that there is nothing when the list could not be loaded', async ({ signedIn: page, sample }) => {
  // Here the profile request fails, and the labels page has to say so instead of looking like that
  // of a member without labels.
  await sample.faults([{ name: 'get-profile', status: 500, times: 9 }]);
  await page.goto('/transactions/labels');
  await expect(page.getByRole('heading', { name: "Your labels couldn't be loaded" })).toBeVisible();
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('button', { name: 'Edit Vacation' })).toBeVisible();
});

test('a category is added, renamed, deleted with a new place for its transactions, and restored', async ({
  signedIn: page,
}) => {
  await page.goto('/transactions/categories');
  const dialog = page.getByRole('dialog');
  const travel = page.getByRole('region', { name: 'Travel' });
  await travel.getByRole('button', { name: 'add subcategory' }).click();
  await dialog.getByRole('textbox').fill('hotels');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('textbox')).toHaveAccessibleDescription('You already have a category called "hotels".');
  // The refused name left the dialog open, so the new one is typed over it without another click
  // on the add button.
  await dialog.getByRole('textbox').fill('Trains');
  await page.keyboard.press('Enter');
  await travel.getByRole('button', { name: 'Edit Trains' }).click();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  // A category without transactions can be deleted at once. The one deleted next has some and
  // needs a new place for them first.
  await expect(dialog).toContainText('It has no transactions.');
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(travel.getByRole('button', { name: 'Edit Trains' })).toHaveCount(0);

  await page.getByRole('button', { name: 'Edit Music' }).click();
  await dialog.getByRole('textbox').fill('Songs');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Edit Songs' }).click();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(dialog).toContainText('Choose another category');
  // Delete stays disabled until a target is chosen, so that no transaction is left without a
  // category.
  await expect(dialog.getByRole('button', { name: 'Delete' })).toBeDisabled();
  await dialog.getByRole('combobox', { name: 'Move them to' }).click();
  // Names match by substring unless exact is set, so a button such as "Edit Streaming" would match
  // as well. The choice is looked up on the page, not in the dialog, so it doesn't matter where
  // the list is attached.
  await page.getByRole('button', { name: 'Streaming', exact: true }).click();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('button', { name: 'Edit Songs' })).toHaveCount(0);

  await page.getByRole('button', { name: 'Add a category' }).click();
  // Written in lower case on purpose: "songs" has to be recognized as the deleted "Songs", and the
  // dialog then offers to restore it instead of adding a second one.
  await dialog.getByRole('textbox').fill('songs');
  await page.keyboard.press('Enter');
  await dialog.getByRole('button', { name: 'Restore it' }).click();
  // "Restore it" doesn't restore anything yet. It leads to the deleted category, shown with the
  // target its transactions went to, and the button there does the work.
  await expect(page.getByText("Mapped to 'Streaming'")).toBeVisible();
  await page.getByRole('button', { name: 'restore Songs' }).click();
  await expect(page.getByRole('button', { name: 'Edit Songs' })).toBeVisible();
});

test("a member's own category has an icon and a color", async ({ signedIn: page }) => {
  await page.goto('/transactions/categories');
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Edit Travel' }).click();
  // Travel isn't the member's own category, so its dialog has neither colors nor icons to choose
  // from.
  await expect(dialog.getByRole('radio')).toHaveCount(0);
  await dialog.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: 'Add Category' }).click();
  await dialog.getByRole('textbox').fill('Sailing');
  await dialog.getByRole('radio', { name: 'Aqua' }).check();
  await dialog.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Edit Sailing' }).click();
  await expect(dialog.getByRole('radio', { name: 'Aqua' })).toBeChecked();
  await dialog.getByRole('radio', { name: 'Violet' }).check();
  // Colors and icons are both radio buttons but belong to separate groups, so picking the gift
  // must not undo Violet. The color checked below would reveal that.
  await dialog.getByRole('radio', { name: 'gift' }).check();
  await dialog.getByRole('button', { name: 'Save' }).click();
  const icon = page.getByRole('region', { name: 'Sailing' }).locator('qf-icon').first();
  // This compares the computed style, which browsers report in rgb form however the color was
  // written.
  await expect(icon).toHaveCSS('color', 'rgb(128, 64, 191)');
  await page.reload();
  // The same check after a reload shows that the color was stored and not just kept on the page.
  await expect(icon).toHaveCSS('color', 'rgb(128, 64, 191)');
});

test('several categories are hidden together, and a picker leads to a hidden one', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/transactions/categories');
  await expect(page.getByText('3 categories are currently hidden.')).toBeVisible();
  await page.getByRole('button', { name: 'Edit Category Visibility' }).click();
  await page.getByRole('switch', { name: 'Show Travel' }).click();
  // Switching off a category takes its subcategories along: Flights goes off without being
  // touched.
  await expect(page.getByRole('switch', { name: 'Show Flights' })).not.toBeChecked();
  await sample.faults([{ name: 'POST budgeting/categories/settings/update', status: 500, times: 9 }]);
  await page.getByRole('button', { name: 'Save' }).click();
  // The wording admits that the outcome is unknown. The filter picks out this alert in case there
  // are others on the page.
  await expect(page.getByRole('alert').filter({ hasText: "We couldn't tell" })).toBeVisible();
  await sample.faults([]);
  // The switches aren't set again before the second Save, so the choices must have survived the
  // failed one.
  await page.getByRole('button', { name: 'Save' }).click();
  // The count rises from 3 to 6, so the one switch hid three categories, Flights among them.
  await expect(page.getByText('6 categories are currently hidden.')).toBeVisible();
  await expect(page.getByRole('region', { name: 'Travel' })).toHaveCount(0);

  await page.goto('/transactions/categories?type=unhide&categoryId=2000009001');
  // Being in the viewport is more than being visible, which also holds for an element that is
  // scrolled out of sight. The address has to open the switches and scroll to the one it names.
  await expect(page.getByRole('switch', { name: 'Show Flights' })).toBeInViewport();
});

test('a rule changes the transactions of its merchant, and deleting it restores them', async ({ signedIn: page }) => {
  // The prefix asks for all time, so that older transactions of the merchant are found too.
  const coffee = '/transactions?dateText=all-time&merchant=';
  await page.goto('/transactions/rules');
  // A second dialog can open on top, such as the confirmation of a deletion. Taking the first one
  // keeps this locator on the rule itself and to a single match.
  const dialog = page.getByRole('dialog').first();
  await page.getByRole('searchbox').fill('harbor');
  await expect(page.getByText('Rules containing ‘harbor’')).toBeVisible();
  await page.getByRole('button', { name: 'edit the rule for Harbor Coffee' }).click();
  await dialog.getByRole('textbox', { name: 'Rename to' }).fill('My Coffee');
  // Without its category the rule is left with a new name and a label, which is what the summary
  // below has to say.
  await dialog.getByRole('button', { name: 'Remove the category' }).click();
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(page.locator('rule-output')).toContainText('rename to My Coffee and label as');
  await page.goto(`${coffee}My Coffee`);
  await expect(page.locator('transaction-item').first()).toContainText('My Coffee');

  // The rule is still found under the merchant's original name, although its transactions are now
  // called My Coffee.
  await page.goto('/transactions/rules?merchant=Harbor Coffee');
  await dialog.getByRole('button', { name: 'delete rule' }).click();
  await page.getByRole('button', { name: 'Delete Rule & Revert' }).click();
  await expect(page.getByRole('heading', { name: 'No rules found' })).toBeVisible();
  await page.goto(`${coffee}Harbor Coffee`);
  // Finding a transaction under the old name again proves that the deletion reverted the rename
  // and didn't just stop the rule for later payments.
  await expect(page.locator('transaction-item').first()).toContainText('Harbor Coffee');

  await page.goto('/transactions/rules');
  await page.getByRole('button', { name: 'Add a rule' }).click();
  await dialog.getByLabel('Merchant').fill('greenleaf market');
  await dialog.getByRole('button', { name: 'Save' }).click();
  // A merchant alone isn't enough, the rule needs an action. The refusal keeps the dialog and the
  // merchant typed in it.
  await expect(dialog.getByRole('alert').filter({ hasText: 'Choose what the rule does.' })).toBeVisible();
  await dialog.getByRole('combobox', { name: 'Actions' }).click();
  await page.getByRole('checkbox', { name: 'Ignore Transaction' }).click();
  // Escape has to close just the list of actions; the dialog must stay open, as Save is pressed in
  // it next.
  await page.keyboard.press('Escape');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'edit the rule for Greenleaf Market' })).toBeVisible();

  // Details of a payment stay when something else is changed.
  await page.goto('/transactions/rules?merchant=Beacon Home');
  // The current name is read instead of written down here, so that exactly the same value can be
  // put back below.
  const name = await dialog.getByRole('textbox', { name: 'Rename to' }).inputValue();
  await dialog.getByRole('textbox', { name: 'Rename to' }).fill('Greenleaf Market');
  // Greenleaf Market got its rule a few steps earlier. Renaming another merchant to it brings up
  // an offer to edit that rule, which opens in a second dialog.
  await dialog.getByRole('button', { name: 'Edit existing rule' }).click();
  await expect(page.getByRole('dialog').last()).toContainText('Greenleaf Market');
  // This closes the upper dialog and leaves the first one with its unsaved changes.
  await page.keyboard.press('Escape');
  await dialog.getByRole('textbox', { name: 'Rename to' }).fill(name);
  await dialog.getByRole('switch', { name: 'Send me a reminder' }).click();
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog).toHaveCount(0);
  await page.reload();
  // The address still names the merchant, so the reload opens the rule again, now with stored
  // values. The reminder must be off while the lender, which wasn't touched, is still there.
  await expect(dialog.getByRole('switch', { name: 'Send me a reminder' })).not.toBeChecked();
  await expect(page.locator('rule-output')).toContainText('assign Beacon Home Lending as the lender');
});

test('a rule changes only the chosen transactions, and knows when the next one is due', async ({ page, sample }) => {
  // The dates expected below depend on this day, so the clock is set before the data is reset and
  // before anyone signs in. A page from the signedIn fixture would be signed in before the test
  // could do that.
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  await page.goto('/transactions/rules');
  await page.getByRole('button', { name: 'Add a rule' }).click();
  const dialog = page.getByRole('dialog').first();
  await dialog.getByLabel('Merchant').fill('Fuelway');
  // The status follows the checkboxes: it speaks of all transactions until one of them is clicked,
  // then of the selected ones only.
  await expect(dialog.getByRole('status')).toHaveText(/^This rule will affect all transactions\./);
  await dialog
    .getByRole('checkbox', { name: /Fuelway/ })
    .first()
    .click();
  await expect(dialog.getByRole('status')).toHaveText('This rule will affect only the transactions selected below.');
  await dialog.getByRole('textbox', { name: 'Rename to' }).fill('Gas.com');
  await dialog.getByRole('combobox', { name: 'Actions' }).click();
  await page.getByRole('checkbox', { name: 'Mark as Recurring' }).click();
  await page.keyboard.press('Escape');
  await dialog.getByRole('combobox', { name: 'Recurring frequency' }).click();
  await page.getByRole('option', { name: 'Every two weeks' }).click();
  await dialog.getByRole('combobox', { name: 'Due Date' }).click();
  await page.getByRole('option', { name: 'Every other Monday' }).click();
  await dialog.getByRole('button', { name: 'more options' }).click();
  await dialog.getByRole('switch', { name: 'Automatically create upcoming transactions' }).click();
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'edit the rule for Fuelway' })).toBeVisible();

  await page.goto('/transactions/merchants/Fuelway');
  // One transaction keeps the old name, so the rule left out what wasn't selected.
  await expect(page.locator('transaction-item')).toHaveCount(1);
  await page.goto('/transactions/merchants/Gas.com');
  // The switch for creating upcoming transactions was turned on, so the next payment is listed
  // ahead of those already made.
  await expect(page.locator('transaction-item').first()).toContainText('Upcoming');
  await page.goto('/transactions/recurring');
  const bill = page.locator('recurring-row').filter({ hasText: 'Gas.com' });
  await expect(bill).toContainText('Every two weeks');
  // The newest payment was made on Sunday, Dec 6, instead of the Monday after it. So the next one is due today.
  await expect(bill).toContainText('Dec 21, 2026');

  // The clock moves on five weeks without a reset, so the rule saved above is kept while its due
  // dates pass.
  await sample.clock({ now: '2027-01-25T15:00:00Z' });
  await page.reload();
  // The bank will tell of the payment.
  await expect(bill.getByRole('button', { name: 'mark Gas.com as paid' })).toBeVisible();
  await page.goto('/transactions/rules?merchant=Fuelway');
  // Counting on by two weeks from Dec 21 gives Jan 4 and Jan 18. The latter is the last due date
  // before Jan 25, and therefore the one that is asked about.
  await expect(dialog).toContainText('around your due date of Jan 18, 2027');
  await dialog.getByRole('button', { name: 'mark it as paid' }).click();
  await expect(dialog).toHaveCount(0);
  await page.goto('/transactions/recurring');
  // With its payment marked, the bill is due later and is no longer among the rows shown at first.
  await page.getByRole('region', { name: 'Bills' }).getByRole('button', { name: 'show more' }).click();
  // Two weeks after Jan 18, the date just settled, is Feb 1.
  await expect(bill).toContainText('Feb 1, 2027');
});

test('a merchant can be renamed, rated, linked to its company, and its details completed', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/transactions/merchants/Harbor%20Coffee');
  await expect(page.getByRole('img', { name: /^Spending by month/ })).toBeVisible();
  await page.getByRole('radio', { name: '4 of 5: Good' }).check();
  await page.getByRole('textbox', { name: 'Website' }).fill('harbor');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('textbox', { name: 'Website' })).toHaveAccessibleDescription(
    'Please enter a valid website URL.',
  );
  await page.getByRole('textbox', { name: 'Website' }).fill('harbor.example');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('link', { name: 'harbor.example' })).toHaveAttribute('href', 'https://harbor.example');

  // The company's name is right below the button that links the merchant to it.
  await page.getByRole('link', { name: 'Harbor Coffee Roasters' }).click({ position: { x: 20, y: 3 } });
  await expect(page.getByRole('heading', { name: 'Harbor Coffee Roasters', level: 1 })).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: 'Link this merchant' }).click();
  await expect(page.getByRole('heading', { name: 'Harbor Coffee Roasters', level: 1 })).toBeVisible();
  // Linking moves the merchant to the company's name, so the address changes too. The rating given
  // before has to come along, as the next check shows.
  await expect(page).toHaveURL(/merchants\/Harbor%20Coffee%20Roasters$/);
  await expect(page.getByRole('radio', { name: '4 of 5: Good' })).toBeChecked();
  await expect(page.getByText('Albany, NY')).toBeVisible();

  // The stars belong to the company while the merchant is linked to it, and a review can be added there.
  const others = async () =>
    (await (await page.request.get('/d2/profile/5201i/data.json')).json()).reviews.summary.total;
  // This value is read once and not retried like the checks on locators, so it relies on the
  // linked page having been awaited above. The member's own stars account for the total of 1.
  expect(await others()).toBe(1);
  await page.getByRole('button', { name: 'unlink' }).click();
  // These two checks wait until the merchant is unlinked. Without them the total could be read too
  // early and still be 1.
  await expect(page.getByRole('link', { name: 'Write a review' })).toBeHidden();
  await expect(page.getByRole('radio', { name: '4 of 5: Good' })).toBeChecked();
  expect(await others()).toBe(0);
  await page.getByRole('button', { name: 'Link this merchant' }).click();
  await page.getByRole('link', { name: 'Write a review' }).click();
  // The review starts with the stars given on the merchant's page, so the member doesn't have to
  // rate again.
  await expect(page.getByRole('radio', { name: '4 of 5' })).toBeChecked();
  await page.getByLabel('What should others know?').fill('The best beans on the quay.');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('region', { name: 'Your review' })).toBeVisible();
  await page.goto('/transactions/merchants/Harbor%20Coffee%20Roasters');
  await expect(page.getByRole('link', { name: 'See your review' })).toBeVisible();

  await page.getByRole('button', { name: 'Edit name' }).click();
  // The linked merchant asks for confirmation before its name can be edited. At the second rename
  // below, the field comes up at once.
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click();
  await page.getByLabel('Merchant Name').fill('My Coffee');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'My Coffee', level: 1 })).toBeVisible();
  // The website entered under the earlier name must follow the merchant to the new one, as must
  // its transactions.
  await expect(page.getByRole('link', { name: 'harbor.example' })).toBeVisible();
  await expect(page.locator('transaction-item').first()).toContainText('My Coffee');

  // The answers to the update are dropped, so the page can't learn from them that the change was
  // made. It must still end up with the new name.
  await sample.faults([{ name: 'POST budgetingsearch/merchant-details/update', drop: 'after', times: 9 }]);
  await page.getByRole('button', { name: 'Edit name' }).click();
  await page.getByLabel('Merchant Name').fill('Our Coffee');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Our Coffee', level: 1 })).toBeVisible();
});

test('a member without transactions starts a budget by entering one', async ({ page }) => {
  await page.goto('/');
  // This signs in a different member, one who has no transactions yet. That is why the test
  // doesn't use the signedIn page.
  await signIn(page, 'light');
  await page.goto('/transactions');
  await expect(page.getByRole('button', { name: 'Start Your Budget' })).toBeVisible();
  await page.goto('/spending');
  await page.getByRole('button', { name: 'Start Your Budget' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog).toContainText('Add transactions automatically with Quillfin Premium');
  await dialog.getByRole('button', { name: 'Add transactions manually' }).click();
  await dialog.getByLabel('Amount').fill('12');
  await dialog.getByLabel('Merchant').fill('Bakery');
  await dialog.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await dialog.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Cash' }).click();
  await dialog.getByRole('button', { name: 'Save' }).click();
  // A single transaction is enough for the offer to start a budget to disappear.
  await expect(page.getByRole('button', { name: 'Start Your Budget' })).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'Spending', level: 1 })).toBeVisible();

  // One purchase doesn't show which categories the member needs.
  await page.goto('/budget');
  await page.getByRole('button', { name: 'Draft one for me' }).click();
  await page.getByRole('button', { name: 'Got It' }).click();
  // The draft takes its $12 from the one purchase entered above. Travel had no spending and is
  // listed all the same, with $0.
  for (const text of ['$12 budgeted for Groceries', '$0 budgeted for Travel'])
    await expect(page.getByRole('button', { name: text })).toBeVisible();
});

test('importing a file leaves out transactions that exist already', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-21T15:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  const file = [
    'Posted on,Payee,Kind,Sum',
    '12/18/2026,"Quay Café, Inc.",Reading,-24.50',
    '12/19/2026,Lumen Cinema,Entertainment,-12.00',
    '12/19/2026,Lumen Cinema,Entertainment,-12.00',
    'soon,Nobody,Reading,-1.00',
    '12/16/2026,Harbor Coffee,Restaurants,-8.40',
    '12/17/2026,Greenleaf Market,Merchandise,-31.60',
  ].join('\n');
  await page.goto('/transactions/import');
  const next = page.getByRole('button', { name: 'Next' });
  await next.click();
  await expect(page.getByRole('alert')).toHaveText('Choose a file first.');
  const choose = (buffer: Buffer) =>
    page.locator('input[type=file]').setInputFiles({ name: 'bank.csv', mimeType: 'text/csv', buffer });
  // The text is repeated until the buffer is full. 2,200,000 bytes exceed 2 MB whether a megabyte
  // is counted as 1,000,000 or 1,048,576 bytes.
  await choose(Buffer.alloc(2_200_000, 'a,b\n'));
  await next.click();
  await expect(page.getByRole('alert')).toHaveText('Max File Size: 2MB');
  // A refused file stays chosen, so it is removed before the next one is tried.
  await page.getByRole('button', { name: 'Remove bank.csv' }).click();
  // The name and the type still claim CSV, so the refusal has to come from looking at the content.
  await choose(Buffer.from('504b030414000600', 'hex'));
  await next.click();
  await expect(page.getByRole('alert')).toContainText('save it as comma-separated values (CSV)');
  await page.getByRole('button', { name: 'Remove bank.csv' }).click();
  // Some programs don't write UTF-8.
  await choose(Buffer.from(file, 'latin1'));
  await next.click();

  // The amount column isn't recognized by its heading "Sum", so going on is refused. The headings
  // for date and payee are never assigned here, yet the row checked below shows both.
  await next.click();
  await expect(page.getByRole('alert')).toHaveText('Choose the column with the amount.');
  await page.getByRole('combobox', { name: 'Sum' }).click();
  await page.getByRole('option', { name: 'Amount' }).click();
  await page.getByRole('combobox', { name: 'Kind' }).click();
  await page.getByRole('option', { name: 'Category' }).click();
  // The accent survives only if the encoding was recognized: in Latin-1 it is a single byte that
  // isn't valid UTF-8 at this place.
  await expect(page.getByRole('row', { name: /Dec 18, 2026.*Quay Café, Inc\..*-\$24\.50/ })).toBeVisible();
  await next.click();

  // Pressed too early on purpose. Reading and Merchandise need a choice, while Entertainment and
  // Restaurants are matched by name.
  await next.click();
  await expect(page.getByRole('alert')).toHaveText('Choose a category for each of them.');
  await page.getByRole('combobox', { name: 'Reading' }).click();
  await page.getByRole('button', { name: 'Shopping', exact: true }).click();
  await page.getByRole('combobox', { name: 'Merchandise' }).click();
  await page.getByRole('button', { name: 'Uncategorized', exact: true }).click();
  await next.click();
  await page.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Harbor Rewards Card' }).click();
  await next.click();

  // Of the six lines, "soon" can't be read and the Harbor Coffee payment is already there, which
  // leaves 6 - 1 - 1 = 4. The two cinema lines both count for now.
  await expect(page.getByRole('heading', { name: /successfully match 4 of the 6/ })).toBeVisible();
  await expect(page.getByText('Line 5 "soon" isn’t a date.')).toBeVisible();
  await expect(page.getByRole('heading', { name: '1 line matches data' })).toBeVisible();
  // There is no Import button until the question about the equal lines is answered, as they may be
  // one purchase listed twice or two real ones.
  await expect(page.getByRole('button', { name: 'Import', exact: true })).toHaveCount(0);
  await page.getByRole('combobox', { name: /Lines 3, 4 are the same/ }).click();
  await page.getByRole('option', { name: 'Import one of them' }).click();
  // Importing one of the two equal lines takes the count from 4 to 3.
  await expect(page.getByRole('heading', { name: /successfully match 3 of the 6/ })).toBeVisible();
  await page.getByRole('button', { name: 'Import', exact: true }).click();
  await page.getByRole('button', { name: 'View Transactions' }).click();
  const books = page.locator('transaction-item').filter({ hasText: 'Quay Café, Inc.' });
  await expect(books).toContainText('$24.50');
  await expect(books).toContainText('Shopping');
  // “Uncategorized” leaves it to what the merchant is known for.
  await expect(page.locator('transaction-item').filter({ hasText: '$31.60' })).toContainText('Groceries');
});

test('a file is imported once, though the last answer was lost, and its lines follow the rules', async ({
  signedIn: page,
  sample,
}) => {
  // Debit and Credit are separate columns with unsigned amounts, so the column decides the sign:
  // 4.75 is spent and 2100.00 is received.
  const file = [
    'Date,Description,Debit,Credit',
    '"Dec 21, 2026",Harbor Coffee,4.75,',
    '"Dec 19, 2026",Acme Payroll,,2100.00',
  ].join('\n');
  await page.goto('/transactions?shell=web');
  const upload = page.locator('input[type=file]');
  const openImport = async (): Promise<void> => {
    await page.getByRole('button', { name: 'More actions' }).click();
    await page.getByText('Import Transactions').click();
    // The file input may be invisible behind a styled button, so the helper waits for it to be
    // attached instead of visible.
    await expect(upload).toBeAttached();
  };
  await openImport();
  // Going back and opening the import again shows that it can be left with the browser's button
  // and started anew from the same page.
  await page.goBack();
  await openImport();
  await upload.setInputFiles({ name: 'bank.csv', mimeType: 'text/csv', buffer: Buffer.from(file) });
  const next = page.getByRole('button', { name: 'Next' });
  await next.click();
  await expect(page.getByRole('row', { name: /Acme Payroll \$2,100\.00/ })).toBeVisible();
  await page.getByRole('combobox', { name: 'Date format' }).click();
  // The wrong format is chosen on purpose. "Dec 21, 2026" can't be read as YYYY-MM-DD, so no line
  // is left and the step can't be passed until the format is put right.
  await page.getByRole('option', { name: 'YYYY-MM-DD' }).click();
  await next.click();
  await expect(page.getByRole('alert')).toContainText('We can’t read any transactions');
  await page.getByRole('combobox', { name: 'Date format' }).click();
  await page.getByRole('option', { name: 'MMM DD, YYYY' }).click();
  await next.click();
  await page.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Everyday Checking' }).click();
  await next.click();
  await expect(page.getByRole('button', { name: 'Import', exact: true })).toBeVisible();
  await sample.faults([{ name: 'POST budgeting/transactions/importFlow/:source', drop: 'after', times: 99 }]);
  await page.getByRole('button', { name: 'Import', exact: true }).click();
  // With every answer lost, the page may try several times before it gives up, hence more time
  // than the usual five seconds.
  await expect(page.getByRole('alert')).toContainText("We couldn't tell", { timeout: 15_000 });
  // Nobody has to wait for the next one.
  await sample.faults([{ name: 'POST budgeting/transactions/importFlow/:source', delay: 2000 }]);
  // The same file is sent a second time, although the first attempt may have got through. The
  // count of 1 below shows that nothing was entered twice.
  await page.getByRole('button', { name: 'Import', exact: true }).click();
  // The answer is two seconds late and the member leaves meanwhile. The success message has to
  // appear on the page they went back to.
  await page.goBack();
  await expect(page.getByText('Your transactions were imported.')).toBeVisible();
  const imported = (text: string) => page.locator('transaction-item').filter({ hasText: text });
  await expect(imported('$4.75')).toHaveCount(1);
  // The file has no category column, so Restaurants must have been assigned during the import.
  await expect(imported('$4.75')).toContainText('Restaurants');
  await expect(imported('Acme Payroll')).toContainText('+$2,100.00');
});

test('everything in a file that was downloaded here is already there', async ({ signedIn: page }) => {
  await page.goto('/transactions?shell=web&dateText=all-time');
  await page.getByRole('button', { name: 'More actions' }).click();
  // The wait starts before the click and isn't awaited yet. Started afterwards, it could miss a
  // quick download and hang.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download Transactions' }).click();
  // The path is available once the download has finished, so the file is complete when it is
  // uploaded below.
  const file = await (await download).path();
  await page.goto('/transactions/import');
  await page.locator('input[type=file]').setInputFiles(file);
  const next = page.getByRole('button', { name: 'Next' });
  await next.click();
  await expect(page.getByRole('radio', { name: 'Income' })).toBeChecked();
  await next.click();
  // The categories in the file are the app's own, so this step is passed without choosing any.
  await next.click();
  // The accounts have the same names.
  await expect(page.getByRole('combobox', { name: 'Everyday Checking' })).toHaveText('Everyday Checking');
  await next.click();
  // All dates were downloaded, so every line has a counterpart and 0 are new. The total may be any
  // number of three digits, so small changes to the data don't break the test.
  await expect(page.getByRole('heading', { name: /successfully match 0 of the \d{3} transactions/ })).toBeVisible();
  await expect(page.getByText('There is nothing to import.')).toBeVisible();
});

test('the member says what the positive amounts of a card are, and sees what follows', async ({ signedIn: page }) => {
  const lines = ['12/18/2026,HARBOR COFFEE,8.40', '12/17/2026,BOOK NOOK,25.00', '12/15/2026,ONLINE PAYMENT,-98.00'];
  // Buffer.from adds no byte order mark, so the encoding has to be recognized from the content.
  const buffer = Buffer.from(['Date,Description,Amount', ...lines].join('\n'), 'utf16le');
  await page.goto('/transactions/import');
  await page.locator('input[type=file]').setInputFiles({ name: 'card.csv', mimeType: 'text/csv', buffer });
  await page.getByRole('button', { name: 'Next' }).click();
  // Two purchases are positive and the payment is negative, so positive amounts are taken for
  // spending. The signs are turned around for display: 25.00 becomes -$25.00 and -98.00 becomes
  // $98.00.
  await expect(page.getByRole('radio', { name: 'Spending' })).toBeChecked();
  await expect(page.getByRole('row', { name: /BOOK NOOK -\$25\.00/ })).toBeVisible();
  await expect(page.getByRole('row', { name: /ONLINE PAYMENT \$98\.00/ })).toBeVisible();
  await page.getByRole('radio', { name: 'Income' }).check();
  // The space directly before the dollar sign matters, because with a minus in between the pattern
  // wouldn't match.
  await expect(page.getByRole('row', { name: /BOOK NOOK \$25\.00/ })).toBeVisible();

  // The file is read anew, without the earlier answer.
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('radio', { name: 'Spending' })).toBeChecked();
  await expect(page.getByRole('row', { name: /BOOK NOOK -\$25\.00/ })).toBeVisible();
});

test('the payment of an overdue bill is entered where the member does that by hand', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-24T12:00:00Z' });
  await sample.reset({ variants: ['by-hand'] });
  await page.goto('/');
  await signIn(page);
  // The member signs in before the bill is due and time moves on afterwards, which makes the
  // payment overdue without changing any data.
  await sample.clock({ now: '2027-01-18T12:00:00Z' });
  await page.goto('/transactions/recurring');
  const water = page
    .getByRole('region', { name: 'Bills' })
    .locator('recurring-row')
    .filter({ hasText: 'Albany Water' });
  await expect(water).toContainText('Overdue');
  const add = water.getByRole('button', { name: 'add the payment to Albany Water' });
  const mark = water.getByRole('button', { name: 'mark Albany Water as paid' });
  // For this overdue payment the member can add it but not mark it as paid. Seeing "Overdue" first
  // makes sure that the row is there when the button is found missing.
  await expect(mark).toHaveCount(0);
  await add.click();
  // Nothing is typed, so the date and amount checked below come filled in with the dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(add).toHaveCount(0);
  await page.goto('/transactions/merchants/Albany%20Water');
  // The payment is dated Jan 12, when it was due, and not Jan 18, when it was entered. The s flag
  // lets the dots match line breaks in the text of the row.
  await expect(page.locator('transaction-item').first()).toContainText(/Jan 12.*Water.*\$41\.20/s);

  // Nobody has to enter the payments of weeks in which they were away.
  await sample.clock({ now: '2027-04-05T12:00:00Z' });
  await page.goto('/transactions/recurring');
  await expect(add).toBeVisible();
  // After a longer absence, marking as paid is offered next to adding.
  await mark.click();
  // One press settles all that was open by Apr 5, and the next date is Apr 12, the same day of the
  // month as in January.
  await expect(water).toContainText('Apr 12, 2027');
});
