/*
 * Tests how goals for savings, debts and credit scores are listed, created, changed, funded, spent
 * from and deleted. Most tests take the `goals` fixture, which sets a fixed day, resets the sample
 * data, signs in and opens the list. They act through the dialog helpers, then check the page and,
 * through `sent`, the data that reached the backend. Within a test the amounts build on one
 * another, so changing a step usually changes the figures expected after it.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, stopSyncing, test as base } from './sample.ts';

/**
 * "Goal", "Goals", "Goal Activity" and "Completed Goals" contain one another, so a match on parts
 * of the name would find several regions.
 */
const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const dialog = (page: Page) => page.getByRole('dialog');
const save = (page: Page) => dialog(page).getByRole('button', { name: 'Save' });
/**
 * The list is opened inside the dialog, but its options are looked for in the whole page, so they
 * are found wherever the list is drawn. `exact` keeps a choice from matching a longer one.
 */
const choose = async (page: Page, name: string, choice: string) => {
  await dialog(page).getByRole('combobox', { name }).click();
  await page.getByRole('option', { name: choice, exact: true }).click();
};
/**
 * Returns once the form for this kind of goal is there, so that callers can fill it in at once.
 */
const begin = async (page: Page, kind: string) => {
  await page.getByRole('button', { name: 'Set a New Goal' }).click();
  await dialog(page).getByRole('button', { name: kind }).click();
  await expect(save(page)).toBeVisible();
};
type Sent = Record<string, unknown>;

/**
 * Adds two fixtures to those of the sample. A test that doesn't name `goals` gets none of its
 * preparation and has to sign in and open the list itself.
 */
const test = base.extend<{ goals: Page; sent: (name: string) => Promise<Sent[]> }>({
  goals: async ({ page, sample }, use) => {
    // The day is fixed before anything is loaded, so that months, years and "this month" mean the
    // same in each run.
    await sample.clock({ now: '2026-12-21T15:00:00Z' });
    await sample.reset({});
    await page.goto('/');
    await signIn(page);
    await page.goto('/goals');
    await use(page);
  },
  // Hands over a function, not a list: the calls are read anew each time, in the state they have
  // at that point of the test. It keeps those with the given name and returns just their data.
  sent: async ({ sample }, use) =>
    use(async (name) => (await sample.calls()).filter((call) => call.name === name).map(({ data }) => data)),
});

test('goals are grouped by whether they are reached', async ({ goals: page }) => {
  // A list of patterns checks the number and the order of the links as well as their text, so an
  // additional goal would fail here.
  await expect(section(page, 'Goals').getByRole('link')).toHaveText([
    /Emergency fund.*\$11,100.*Goal: \$15,000/,
    /Car loan below \$10,000.*\$1,548.*Goal: \$3,000/,
  ]);
  await expect(section(page, 'Completed Goals').getByRole('link')).toHaveText([/Credit score of 720/]);
});

test('the first savings goal starts with the existing savings, and is created once', async ({ page, sample, sent }) => {
  // The "empty" variant has no goals yet, so the kinds of goal are offered on the page itself and
  // `begin` isn't needed.
  await sample.reset({ variants: ['empty'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/goals');
  await page.getByRole('button', { name: 'Vacation' }).click();
  await save(page).click();
  const name = dialog(page).getByLabel('What is the name for this goal?');
  await expect(name).toBeFocused();
  await name.fill('Lisbon');
  await dialog(page).getByText('Each month').click();
  await dialog(page).getByLabel('How much do you want to save each month?').fill('150');
  await dialog(page).getByLabel('How much have you saved so far?').fill('75.50');
  await choose(page, 'Which account holds the money?', 'Cash');
  // Makes the first attempt fail. The form has to stay open with its values, because the next
  // click saves them without filling in anything again.
  await sample.faults([{ name: 'POST budget/save-savings-goal', answer: { error: true, message: 'Not today.' } }]);
  await save(page).click();
  await expect(dialog(page).getByText('Not today.')).toBeVisible();
  await save(page).dblclick();
  await expect(page.getByText('Congrats on adding a goal!')).toBeVisible();
  // The 75.50 saved so far count towards the goal, shown as $75, but not towards this month, which
  // starts at $0.
  await expect(section(page, 'Goals').getByRole('link')).toHaveText([/Lisbon.*\$75.*Goal: \$150\/mo.*\$0 this month/]);
  // One call from the failed attempt and one from the double click, whose second click must not
  // create another goal.
  expect(await sent('POST budget/save-savings-goal')).toHaveLength(2);
  await section(page, 'Goals').getByRole('link').click();
  await expect(section(page, 'Goal Activity')).toContainText('Starting Balance');
});

test('a failed start is reported, and an address can open the form for a new goal', async ({ goals: page, sample }) => {
  // With nine failures in store, repeated requests during the reload fail as well, and the message
  // is sure to appear. The remaining ones are cleared before "Retry".
  await sample.faults([{ name: 'GET budgeting/goals', status: 500, times: 9 }]);
  await page.reload();
  await expect(page.getByText('Oops, there was a problem retrieving data')).toBeVisible();
  await sample.faults([]);
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(section(page, 'Goals')).toBeVisible();
  await page.goto('/goals?status=set-new-goal');
  await expect(dialog(page)).toContainText('What is your goal?');
});

test('a debt goal covers the chosen debts up to the end of its month', async ({ goals: page, sent }) => {
  await begin(page, 'Pay off debt');
  await dialog(page).getByLabel('What is the name for this goal?').fill('Cards to zero');
  // The sum of the debts is shown once there is something to add up. With both cards ticked it is
  // $1,761, which leaves room for the 1700 below.
  await expect(dialog(page)).not.toContainText('Currently');
  await dialog(page).getByLabel('Harbor Rewards Card').check();
  await dialog(page).getByLabel('Northstar Cash Card').check();
  await expect(dialog(page)).toContainText('(Currently: $1,761)');
  await dialog(page).getByLabel('How much do you want to pay off?').fill('1700');
  await choose(page, 'Month', 'February');
  await choose(page, 'Year', '2028');
  await save(page).click();
  await expect(section(page, 'Goals')).toContainText('Cards to zero');
  const [goal] = await sent('POST user/AddGoal');
  // The form asks for a month and a year, and the last day of that month is sent. February 2028 is
  // in a leap year, hence the 29th.
  expect(goal).toMatchObject({ type: 'PAYOFF_DEBT', targetPayoffAmount: 1700, targetDate: '2028-02-29' });
  // A new goal goes out without an id. Changing one uses the same call, but with its id.
  expect(goal).not.toHaveProperty('id');
  expect(goal?.['tradelineLogicalIds']).toHaveLength(2);
});

test('a credit goal ends with suggestions for reaching it', async ({ goals: page }) => {
  await begin(page, 'Raise my credit score');
  await dialog(page).getByLabel('What is the name for this goal?').fill('Excellent');
  await dialog(page).getByLabel('Which score do you want to reach?').fill('740');
  await choose(page, 'Month', 'June');
  await choose(page, 'Year', '2027');
  await save(page).click();
  // 740 is refused with a message that names 742. The dialog stays open, so correcting the score
  // is enough: 780 goes through with the name and date as they were.
  await expect(dialog(page).getByRole('alert')).toContainText('742');
  await dialog(page).getByLabel('Which score do you want to reach?').fill('780');
  await save(page).click();
  await expect(dialog(page)).toContainText('Great! The goal has been set.');
  await dialog(page).getByRole('button', { name: 'Back to Goals' }).click();
  await expect(section(page, 'Goals').getByRole('link', { name: /Excellent/ })).toContainText('Goal: 780');
});

test('a member without an account adds one, and finds the form as it was', async ({ goals: page }) => {
  await begin(page, 'Car');
  await dialog(page).getByLabel('What is the name for this goal?').fill('New wheels');
  await choose(page, 'Which account holds the money?', 'Create new account');
  // The form for the account takes the place of the one for the goal, so the typed name has to be
  // kept elsewhere until the member returns.
  await expect(dialog(page).getByLabel('What is the name for this goal?')).toHaveCount(0);
  // Here "Close" leads one step back to the goal and doesn't close the dialog.
  await dialog(page).getByRole('button', { name: 'Close' }).click();
  await expect(dialog(page).getByLabel('What is the name for this goal?')).toHaveValue('New wheels');

  await choose(page, 'Which account holds the money?', 'Create new account');
  await dialog(page).getByText('Manually').click();
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  await dialog(page).getByText('Bank Account').click();
  await dialog(page).getByRole('button', { name: 'Continue' }).click();
  await dialog(page).getByLabel('Name').pressSequentially('Car savings');
  await dialog(page).getByLabel('Balance').pressSequentially('900');
  await dialog(page).getByRole('button', { name: 'Add Account' }).click();
  await expect(dialog(page).getByLabel('What is the name for this goal?')).toHaveValue('New wheels');
  // The new account is already chosen on return, without opening the list again.
  await expect(dialog(page).getByRole('combobox', { name: 'Which account' })).toHaveText('Car savings');
});

test('money in the goal’s own account is only recorded, and nobody can spend more than there is', async ({
  goals: page,
}) => {
  await page.getByRole('link', { name: /Emergency fund/ }).click();
  await expect(section(page, 'Goal')).toContainText('$11,100');
  await page.getByRole('button', { name: 'Add to Goal' }).click();
  // Confirming without an amount sends nobody on: the cursor goes to the field that is missing.
  await dialog(page).getByRole('button', { name: 'Confirm' }).click();
  await expect(dialog(page).getByLabel('Amount')).toBeFocused();
  // One cent more than the $1,380.35 in the account that belong to no goal. The refusal comes at
  // the last step, and "Back" returns to the amount.
  await dialog(page).getByLabel('Amount').fill('1380.36');
  await dialog(page).getByRole('button', { name: 'Confirm' }).click();
  await dialog(page).getByRole('button', { name: 'Create Virtual Transfer' }).click();
  await expect(dialog(page)).toContainText('Only $1,380.35 in Rainy Day Savings belongs to no goal yet.');
  await dialog(page).getByRole('button', { name: 'Back' }).click();
  await dialog(page).getByLabel('Amount').fill('200');
  await dialog(page).getByRole('button', { name: 'Confirm' }).click();
  await expect(dialog(page)).toContainText(
    '(i.e. "Rainy Day Savings"), we will be creating a virtual transfer of $200.00.',
  );
  await dialog(page).getByRole('button', { name: 'Create Virtual Transfer' }).click();
  // $11,100 and the $200 just reserved. The money stays in the same account, so the transfer is
  // virtual and becomes the newest entry.
  await expect(section(page, 'Goal')).toContainText('$11,300');
  const rows = section(page, 'Goal Activity').locator('transaction-item');
  // Two entries at first, the newest on top. "Show more" brings the number to 16 and then
  // disappears, as there is nothing left to load.
  await expect(rows).toHaveText([/Virtual Transfer/, /Monthly savings/]);
  await page.getByRole('button', { name: 'Show more' }).click();
  await expect(rows).toHaveCount(16);
  await expect(page.getByRole('button', { name: 'Show more' })).toBeHidden();

  // A name for what was reserved concerns no other transaction.
  const reserved = rows.first();
  await reserved.getByRole('button').click();
  await reserved.getByLabel('Merchant Name').fill('Bonus');
  // The counter follows the typing: "Bonus" has 5 of the 100 letters allowed.
  await expect(reserved).toContainText('5/100');
  await expect(reserved.getByRole('switch', { name: /^Do this for all/ })).toHaveCount(0);
  await reserved.getByRole('button', { name: 'Save' }).click();
  await expect(reserved).toHaveText(/^Bonus/);

  await page.getByRole('button', { name: 'Spend from Goal' }).click();
  // Again one cent too much, this time measured against what the goal holds after the transfer:
  // 11,300.00.
  await dialog(page).getByLabel('Amount').fill('11300.01');
  await dialog(page).getByRole('button', { name: 'Confirm' }).click();
  await dialog(page).getByRole('button', { name: 'Create Virtual Transfer' }).click();
  await expect(dialog(page).getByRole('alert')).toContainText('There is only $11,300.00 in this goal.');
});

test('a goal follows its savings to another account', async ({ goals: page }) => {
  await page.goto('/goals/1');
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Edit goal' }).click();
  await dialog(page).getByRole('button', { name: 'Choose another' }).click();
  // Choosing another account proposes what the goal already holds, so that the move neither adds
  // nor loses money: it is $11,100 before and after.
  await expect(dialog(page).getByLabel('How much have you saved so far?')).toHaveValue('$11,100');
  await choose(page, 'Which account holds the money?', 'Tidewater Brokerage');
  await dialog(page).getByRole('button', { name: 'Update Goal' }).click();
  await expect(section(page, 'Goal')).toContainText('On your Tidewater Brokerage');
  await expect(section(page, 'Goal')).toContainText('$11,100');
});

test('a transfer from another account is found among its transactions', async ({ goals: page, sent }) => {
  await begin(page, 'Education');
  await dialog(page).getByLabel('What is the name for this goal?').fill('Evening school');
  await dialog(page).getByLabel('How much do you want to save?').fill('2000');
  await choose(page, 'Which account holds the money?', 'Tidewater Brokerage');
  await save(page).click();
  await page.getByRole('link', { name: /Evening school/ }).click();
  await page.getByRole('button', { name: 'Add to Goal' }).click();
  await choose(page, 'From account', 'Everyday Checking');
  // Typed key by key with short pauses, the amount passes through 9 and 90 on its way to 900. The
  // single call expected below shows that the search waits until the typing stops.
  await dialog(page).getByLabel('Amount').pressSequentially('900', { delay: 50 });
  await expect(dialog(page)).toContainText(
    "We cannot identify a transfer of $900.00 between your 'Everyday Checking' and the account designated to track your balance for this goal (i.e., 'Tidewater Brokerage') around today.",
  );
  expect(await sent('POST budget/goal-transfer-candidates')).toHaveLength(1);
  await dialog(page).getByLabel('Amount').fill('400');
  // With a matching transfer in the list, "Confirm" stays hidden until the member has picked it.
  await expect(dialog(page).getByRole('button', { name: 'Confirm' })).toBeHidden();
  await dialog(page)
    .getByRole('radio', { name: /Tidewater Brokerage.*\$400.00/ })
    .check();
  await dialog(page).getByRole('button', { name: 'Confirm' }).click();
  await expect(section(page, 'Goal')).toContainText('$400');
});

/**
 * Savings goals and the others are deleted by different calls, which also name the id differently:
 * `goalId` or `id`. Both send it as text. Each row becomes a test of its own.
 */
const deleted = [
  [1, 'POST budget/delete-savings-goal', { goalId: '1' }],
  [2, 'POST user/RemoveGoal', { id: '2' }],
] as const;
for (const [id, call, data] of deleted)
  test(`goal ${id} is deleted by "${call}", after the member confirms`, async ({ goals: page, sample, sent }) => {
    // Goes through the menu from the start, so it can be used again after the dialog has closed,
    // whichever answer was given before.
    const answer = async (name: string) => {
      await page.getByRole('button', { name: 'More', exact: true }).click();
      await page.getByRole('button', { name: 'Delete goal' }).click();
      await dialog(page).getByRole('button', { name }).click();
    };
    await page.goto(`/goals/${id}`);
    await answer('Keep it');
    await expect(dialog(page)).toBeHidden();
    // Keeping the goal must not reach the backend at all.
    expect(await sent(call)).toEqual([]);
    await sample.faults([{ name: call, answer: { error: true, message: 'Not today.' } }]);
    await answer('Delete it');
    await expect(page.getByText('Not today.')).toBeVisible();
    await answer('Delete it');
    await expect(page).toHaveURL(/\/goals$/);
    await expect(section(page, 'Goals').getByRole('link')).toHaveCount(1);
    // The refused attempt and the successful one send the same data, so two equal calls are
    // expected.
    expect(await sent(call)).toMatchObject([data, data]);
    // The old address of a deleted goal may still be opened, and has to lead to the list.
    await page.goto(`/goals/${id}`);
    await expect(page).toHaveURL(/\/goals$/);
  });

test('a goal is changed in the same form that created it', async ({ goals: page, sent }) => {
  const payOff = async (amount: string) => {
    await page.getByRole('button', { name: 'More', exact: true }).click();
    await page.getByRole('button', { name: 'Edit goal' }).click();
    // Waits until the debts are in the form, so that the amount isn't filled in before the goal
    // has been loaded into it.
    await expect(dialog(page)).toContainText('Northway Auto Finance');
    await dialog(page).getByLabel('How much do you want to pay off?').fill(amount);
    await dialog(page).getByRole('button', { name: 'Update Goal' }).click();
  };
  await page.goto('/goals/2');
  // $1,548 are already paid off, so lowering the target from 3000 to 1500 completes the goal at
  // once. Raising it back to 3000 below has to undo that.
  await payOff('1500');
  await expect(section(page, 'Goal')).toContainText('Completed');
  // Only what was changed is sent: the rest may have been changed on another device.
  const changed = { id: 2, targetPayoffAmount: 1500, requestId: expect.any(String) };
  expect(await sent('POST user/AddGoal')).toEqual([changed]);
  await payOff('3000');
  await expect(section(page, 'Goal')).not.toContainText('Completed');
});

test('a goal isn’t saved as long as its day is incomplete', async ({ goals: page, sent }) => {
  await page.goto('/goals/1');
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Edit goal' }).click();
  const day = dialog(page).getByLabel('By when?');
  const update = dialog(page).getByRole('button', { name: 'Update Goal' });
  // Two Tabs lead past the first two parts of the date to the year. The first round empties it,
  // and the second types just two digits. Both times saving has to be refused and the cursor put
  // back into the date.
  for (const year of ['Backspace', '28']) {
    await day.focus();
    await page.keyboard.press('Tab');
    await page.keyboard.press('Tab');
    await (year === 'Backspace' ? page.keyboard.press(year) : page.keyboard.type(year));
    await update.click();
    await expect(day).toBeFocused();
  }
  expect(await sent('POST budget/save-savings-goal')).toEqual([]);
  await day.fill('2028-05-01');
  await update.click();
  await expect(dialog(page)).toBeHidden();
  // With the date whole again there is exactly one call in the record, so neither of the refused
  // attempts was sent late.
  expect(await sent('POST budget/save-savings-goal')).toMatchObject([{ goalDate: '2028-05-01' }]);
});

test('money that has left the account is missing for its goals, until the member says that it was spent', async ({
  signedIn: page,
}) => {
  // The balance is going to be entered by hand, so the account must no longer be updated by its
  // bank.
  await stopSyncing(page, 'b10427-savings');
  await page.getByRole('button', { name: 'Update the balance' }).click();
  await page.getByRole('dialog').getByLabel('Balance').fill('4000');
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  const available = page.getByRole('region', { name: 'Available balance' });
  // The goal holds $11,100 and the account now just $4,000, which leaves 11,100 - 4,000 = 7,100
  // short. What isn't set aside stops at zero and doesn't turn negative.
  await expect(available).toContainText('Not set aside$0.00Short of your goals$7,100.00');
  await page.goto('/goals');
  await expect(page.getByRole('link', { name: 'Emergency fund' })).toContainText(
    'Rainy Day Savings is $7,100.00 short',
  );
  await page.getByRole('link', { name: 'Emergency fund' }).click();
  const warning = page.getByText('Rainy Day Savings is $7,100.00 short of what your goals need.');
  await expect(warning).toBeVisible();
  await page.getByRole('button', { name: 'Spend from Goal' }).click();
  // Spending exactly the missing amount brings the goal down to the $4,000 that are really there,
  // and with that the warning has to go.
  await page.getByRole('dialog').getByLabel('Amount').fill('7100');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('button', { name: 'Create Virtual Transfer' }).click();
  await expect(page.getByText('Saved so far$4,000')).toBeVisible();
  await expect(warning).toBeHidden();
});
