/*
 * Runs one scenario over a table of changes that members can make, and checks that a change is
 * made once or not at all, whatever happens to the request. For each entry the service refuses,
 * fails, loses its answer or answers late, and the page's words are compared with the service's
 * real state. The state after one successful change serves as the reference for the later parts,
 * each of which starts from a fresh reset. A new kind of change needs just another entry in the
 * table.
 */
import { expect, type Page } from '@playwright/test';
import type { CallName } from '../contract/calls.ts';
import { go, test } from './sample.ts';

interface Change {
  /**
   * Faults are matched by this name, so it has to be the very call that makes the change. With
   * another name no fault would occur and the refusal would never be shown.
   */
  call: CallName;
  path: string;
  /**
   * Brings the page to the point where one tap makes the change. It runs after every reset, so it
   * must work from a freshly opened page and must not make the change itself.
   */
  fill?: (page: Page) => Promise<void>;
  /**
   * Makes the attempt. It is called several times in a row on the same page, after errors too, so
   * it has to work from whatever the last attempt left open.
   */
  tap: (page: Page) => Promise<void>;
  /** The words for a refusal, if the service's own aren't shown. */
  refused?: string;
  /** After a lost answer the page shows that the change was made, and nothing is left to be tapped. */
  gone?: true;
}

const dialog = (page: Page) => page.getByRole('dialog');
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const save = (page: Page) => dialog(page).getByRole('button', { name: 'Save' }).click();
const choose = async (page: Page, name: string, choice: string) => {
  await dialog(page).getByRole('combobox', { name }).click();
  // The options are looked up on the whole page, since the opened list need not be inside the
  // dialog.
  await page.getByRole('option', { name: choice, exact: true }).click();
};

/**
 * The words for an unknown outcome, as opposed to a refusal, where it is certain that nothing was
 * changed.
 */
const unsure = /We couldn't tell whether/;

const changes: Record<string, Change> = {
  'a payment': {
    call: 'POST creditaccount/SchedulePayment',
    path: '/credit-builder/payment',
    fill: (page) => page.getByRole('textbox', { name: 'Amount' }).fill('16.99'),
    tap: (page) => tap(page, 'Schedule Payment'),
  },
  'a new transaction': {
    call: 'POST budgeting/transactions',
    path: '/transactions',
    fill: async (page) => {
      await tap(page, 'Add a transaction');
      await dialog(page).getByLabel('Amount').fill('4');
      await dialog(page).getByLabel('Merchant Name').fill('Coffee Cart');
      await dialog(page).getByRole('combobox', { name: 'Category' }).click();
      await tap(page, 'Groceries');
    },
    tap: save,
  },
  'a new name': {
    call: 'POST budgeting/accounts/:id/user-data',
    path: '/accounts/b10427-savings',
    fill: async (page) => {
      await tap(page, 'Edit Rainy Day Savings');
      await dialog(page).getByLabel('Account Name').fill('For later');
    },
    tap: save,
  },
  'a deletion': {
    call: 'DELETE budgeting/accounts/:id',
    path: '/accounts/b10427-retirement',
    tap: async (page) => {
      await tap(page, 'Delete Account');
      await dialog(page).getByRole('button', { name: 'Delete' }).click();
    },
    gone: true,
  },
  'a switch': {
    call: 'POST budgeting/rules/subscription-rules/:id',
    path: '/accounts/b10427-1',
    tap: (page) => page.getByRole('switch', { name: 'Send me a reminder' }).click(),
    gone: true,
  },
  'a card': {
    call: 'payments/AddPaymentMethod',
    path: '/settings/add-payment-method',
    fill: async (page) => {
      await page.getByLabel('Card number').fill('4000 0000 0000 5556');
      await page.getByLabel('Expiry').fill('12/29');
      await page.getByLabel('Security code').fill('123');
    },
    tap: (page) => tap(page, 'Save'),
  },
  'a split': {
    call: 'POST budgeting/transactions/:id/split',
    path: '/transactions?searchText=orchard',
    fill: async (page) => {
      await page.locator('transaction-item').first().getByRole('button').click();
      await tap(page, 'Split');
      await dialog(page).getByRole('group', { name: 'Part 2' }).getByLabel('Amount').fill('3.53');
    },
    tap: save,
  },
  'a rule': {
    call: 'POST budgeting/rules/:id',
    path: '/transactions/rules?merchant=Harbor Coffee',
    fill: (page) => dialog(page).getByRole('textbox', { name: 'Rename to' }).fill('My Coffee'),
    tap: save,
  },
  'a goal': {
    call: 'POST user/AddGoal',
    path: '/goals',
    fill: async (page) => {
      await tap(page, 'Set a New Goal');
      await dialog(page).getByRole('button', { name: 'Raise my credit score' }).click();
      await dialog(page).getByLabel('What is the name for this goal?').fill('Excellent');
      await dialog(page).getByLabel('Which score do you want to reach?').fill('780');
      await choose(page, 'Month', 'June');
      await choose(page, 'Year', '2027');
    },
    tap: save,
  },
  'a property': {
    call: 'POST budgeting/assets',
    path: '/net-worth',
    fill: async (page) => {
      await page.getByRole('button', { name: 'Add an asset' }).first().click();
      await dialog(page).getByText('Real Estate Property').click();
      await dialog(page).getByRole('button', { name: 'Continue' }).click();
      await dialog(page).getByLabel('Street Address').fill('12 Elm St');
      await dialog(page).getByLabel('Zip Code').fill('12208');
      // Moving on to the next field leaves the zip code, and the city that belongs to it must have
      // appeared before the form is saved.
      await dialog(page).getByLabel('Property Name').click();
      await expect(dialog(page)).toContainText('Albany, NY');
    },
    tap: save,
  },
  'a password': {
    call: 'update-password',
    path: '/settings/login',
    fill: async (page) => {
      await tap(page, 'Edit password');
      await page.getByLabel('Current password').fill('Quill-Fin7');
      await page.getByLabel('New password', { exact: true }).fill('Newer-Pass8');
      await page.getByLabel('Confirm new password').fill('Newer-Pass8');
    },
    tap: async (page) => {
      await page.keyboard.press('Escape'); // the message of the last attempt
      await tap(page, 'Update Password');
    },
    refused: 'Error saving your changes... Please try again.',
  },
  'a label': {
    call: 'POST budgeting/labels',
    path: '/transactions/labels',
    fill: async (page) => {
      await tap(page, 'Add a label');
      await page.getByRole('textbox').fill('Garden');
    },
    tap: (page) => page.keyboard.press('Enter'),
  },
  'a dashboard card': {
    call: 'POST widgets/dashboardsettings/widget',
    path: '/dashboard',
    // The service keeps the total of the plan that this card asks for once it can be seen.
    fill: async (page) => {
      // Start waiting before the scrolling that triggers the request. It is recognised by its
      // body, not by its address.
      const plan = page.waitForResponse((response) => !!response.request().postData()?.includes('calculate-debt'));
      await page.getByRole('region', { name: 'Debt', exact: true }).scrollIntoViewIfNeeded();
      await plan;
    },
    tap: async (page) => {
      await tap(page, 'Add a widget');
      await dialog(page).getByRole('button', { name: 'Net worth over time' }).click();
    },
  },
  'a budget': {
    call: 'POST budget/set-amount',
    path: '/budget',
    fill: async (page) => {
      await page.getByRole('button', { name: /budgeted for Groceries\. Change/ }).click();
      await page.getByRole('textbox', { name: 'Budget for Groceries' }).fill('600');
    },
    tap: (page) => page.keyboard.press('Enter'),
  },
  'the credit lock': {
    call: 'make_credit_lock_unlock',
    path: '/identity-protection',
    tap: async (page) => {
      const got_it = dialog(page).getByRole('button', { name: 'Got It' });
      // The introduction may or may not be open, and isVisible() answers at once without waiting,
      // so a missing one costs no time.
      if (await got_it.isVisible()) await got_it.click();
      await tap(page, 'Lock or Unlock');
      await dialog(page).getByRole('switch').click();
      await dialog(page).getByRole('button', { name: 'Unlock', exact: true }).click();
    },
    gone: true,
  },
};

/** The lines that one of two records has more often. A payment that is made twice only repeats its lines. */
function difference(one: string, other: string): string[] {
  // Equal texts need no parsing, which is the usual case at the end of a poll.
  if (one === other) return [];
  // For each line, how often it occurs in the other record minus how often in the first. A set of
  // lines would miss a repeated payment, because all of its lines exist already.
  const more = new Map<string, number>();
  const count = (text: string, by: number) => {
    // Indented output puts every value on a line of its own, so a difference names the single
    // field that changed.
    for (const line of JSON.stringify(JSON.parse(text), null, 1).split('\n'))
      more.set(line, (more.get(line) ?? 0) + by);
  };
  count(one, -1);
  count(other, 1);
  // Lines that balance out to 0 are dropped. A line found once in the first record and twice in
  // the other gives -1 + 2 = 1 and is listed as "1 × …"; a line that is missing from the other
  // gets a negative number. The order of lines isn't compared.
  return [...more].flatMap(([line, times]) => (times ? [`${times} × ${line}`] : []));
}

for (const [what, { call, path, fill, tap, refused = 'Not today.', gone }] of Object.entries(changes))
  test(`${what}: made once or not at all, and the member is told which`, async ({ signedIn: page, sample }) => {
    // Resets the service before loading the page, so that the page shows the fresh data and every
    // part begins from the same state.
    const open = async () => {
      await sample.reset({});
      await page.goto(path);
      await fill?.(page);
    };
    const says = (text: string | RegExp) => expect(page.getByText(text).first()).toBeVisible();
    // Polls, because the change may still be on its way when the page has already spoken. An empty
    // list as the expected value makes a failure print the lines that differ.
    const holds = (wanted: string) => expect.poll(async () => difference(wanted, await sample.state())).toEqual([]);

    await open();
    // Opening a page can itself alter what the service keeps, so the first record is taken when
    // the requests have calmed down.
    await page.waitForLoadState('networkidle');
    const before = await sample.state();
    await sample.faults([
      { name: call, answer: { error: true, message: 'Not today.', displayMessages: ['Not today.'] } },
    ]);
    await tap(page);
    await says(refused);
    // Two failures in a row also cover a repeated request or a question about the outcome. The
    // page then can't know what happened and must say so, while the state is still the one from
    // before.
    await sample.faults([{ name: call, status: 500, times: 2 }]);
    await tap(page);
    await says(unsure);
    await holds(before);
    await tap(page);
    // The third tap meets no fault. Its result is kept as the reference: the change, made exactly
    // once.
    await expect.poll(() => sample.state()).not.toBe(before);
    const after = await sample.state();

    await open();
    // Here the change is made but its answer is lost. The high count makes sure that no attempt
    // gets an answer until the faults are cleared.
    await sample.faults([{ name: call, drop: 'after', times: 99 }]);
    await tap(page);
    await says(unsure);
    await holds(after);
    await sample.faults([]);
    if (!gone) {
      // The member tries again, as the message suggests. The service must recognise the repeated
      // change, so the state stays equal to the one after a single success.
      await tap(page);
      await page.waitForLoadState('networkidle');
      await holds(after);
    }

    await open();
    // The delay leaves time to go to another page before the answer arrives.
    await sample.faults([{ name: call, delay: 500 }]);
    await tap(page);
    await go(page, '/news');
    // The outcome has to reach the member on the new page, in a sentence with a form like " was
    // saved." or " were added.".
    await expect(page.locator('mat-snack-bar-container')).toContainText(/ (was|were) \w+\./);
    await holds(after);
    // The late answer must not pull the member back to the page where the change was begun.
    await expect(page).toHaveURL('/news');
  });
