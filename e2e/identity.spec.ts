/*
 * Exercises identity protection: alerts and their archive, dark web monitoring, the credit lock,
 * alert rules and the matching dashboard card. The helpers find regions, dialogs and alerts by
 * their accessible names, so renaming a heading in the app also affects the tests. Most tests
 * receive a page that is already signed in, while those about the free or ended plan sign in
 * themselves. Failures are produced by giving the sample service faults by name, and reloads check
 * that a change was stored and not just drawn.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

/**
 * An exact name keeps a region from being confused with one whose longer name contains the same
 * words.
 */
const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
const dialog = (page: Page) => page.getByRole('dialog');
/**
 * Finds the whole alert by its heading, so that a button can then be looked up inside that one
 * alert. Titles have to be unique among the alerts on the page.
 */
const alert = (page: Page, title: string) =>
  page.locator('timeline-event', { has: page.getByRole('heading', { name: title }) });
/**
 * Returns the headings in page order. Comparing them with an array checks their number and order
 * as well as their texts.
 */
const titles = (page: Page, name: string) => section(page, name).locator('timeline-event h3');

/**
 * Clicks just the first box and types the whole code on the keyboard, so this relies on the page
 * moving the focus from box to box.
 */
const typeCode = async (page: Page, code: string) => {
  const boxes = dialog(page).getByRole('group', { name: 'Code' }).getByRole('textbox');
  await boxes.first().click();
  await page.keyboard.type(code);
};

/**
 * The account has to be signed in before the address is opened. Callers take the plain page
 * fixture, not the signed-in one, which would already belong to another account.
 */
const asFree = async (page: Page, address: string): Promise<void> => {
  await page.goto('/');
  await signIn(page, 'sharer');
  await page.goto(address);
};

test('a confirmed alert makes room for the next, and moves to the archive', async ({ signedIn: page }) => {
  await page.goto('/identity-protection');
  const level = section(page, 'Protection Level');
  await expect(level).toContainText(/Premium, monitoring 24\/7.*Open alerts\s*3/);
  // Three alerts are open, but this section lists two. Confirming one therefore brings "New
  // collection" into view, and the count falls from 3 to 2.
  await expect(titles(page, 'Accounts and Inquiries')).toHaveText(['New inquiry', 'Late payment reported']);
  await alert(page, 'New inquiry').getByRole('button', { name: 'Got It' }).click();
  await expect(level).toContainText(/Open alerts\s*2/);
  await expect(titles(page, 'Accounts and Inquiries')).toHaveText(['Late payment reported', 'New collection']);

  await page.getByRole('link', { name: 'All Alerts' }).click();
  await expect(titles(page, 'Open alerts')).toHaveText(['Late payment reported', 'New collection']);
  // The alert confirmed last stands first in the archive.
  await expect(titles(page, 'Archived Alerts').first()).toHaveText('New inquiry');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(level).toBeVisible();
});

test('an archived alert comes back when the member undoes it', async ({ signedIn: page }) => {
  await page.goto('/identity-protection/alerts');
  // Waiting for the starting count of 6 makes the later steps to 7 and back to 6 meaningful.
  await expect(titles(page, 'Archived Alerts')).toHaveCount(6);
  await alert(page, 'Late payment reported').getByRole('button', { name: 'Got It' }).click();
  await expect(titles(page, 'Archived Alerts')).toHaveCount(7);
  await expect(page.getByText('You confirmed the late payment.')).toBeVisible();
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(titles(page, 'Archived Alerts')).toHaveCount(6);
  // The alert returns to its old place in the middle, not to the end of the list.
  await expect(titles(page, 'Open alerts')).toHaveText(['New inquiry', 'Late payment reported', 'New collection']);
});

test('an address is monitored once it is verified, and a finding becomes an alert', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/identity-protection/dark-web');
  await page.getByRole('button', { name: 'Add Email Address' }).click();
  // Sent with an empty field on purpose, to see the message for a missing address.
  await dialog(page).getByRole('button', { name: 'Send Code' }).click();
  await expect(dialog(page)).toContainText('Please enter your email.');
  await dialog(page).getByLabel('Email Address').fill('found@quill.test');
  await dialog(page).getByRole('button', { name: 'Send Code' }).click();
  await typeCode(page, '000000');
  await expect(dialog(page)).toContainText('This code isn’t right.');
  // The dialog stays open after a wrong code, so the right one can be typed without requesting
  // another.
  await typeCode(page, '246810');
  await expect(dialog(page)).toContainText('We found your email in 1 data breach.');
  await dialog(page).getByRole('button', { name: 'View Details' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Dark Web Alerts');
  await expect(section(page, 'Open alerts')).toContainText('found@quill.test was found on the dark web.');
  // The member sees the address in the alert, but it must not appear in the calls that the sample
  // has recorded.
  expect(JSON.stringify(await sample.calls())).not.toContain('found@quill.test');
});

test('a monitored number is replaced by another, and never shown in full', async ({ signedIn: page }) => {
  await page.goto('/identity-protection/dark-web');
  const phones = section(page, 'Phone Number');
  await expect(phones).toContainText('•••• 0142');
  await phones.getByRole('button', { name: 'Edit' }).click();
  const number = dialog(page).getByLabel('Phone Number');
  // The list masks the number down to its last four digits, while the field for editing holds all
  // of it.
  await expect(number).toHaveValue('(212) 555-0142');
  // Sending the number unchanged is refused, as it is already monitored.
  await dialog(page).getByRole('button', { name: 'Send Code' }).click();
  await expect(dialog(page)).toContainText('We’re already monitoring this.');
  await number.fill('');
  // Typed key by key, so the field formats the number as it grows. The eleventh digit, the final
  // 1, is dropped and leaves (212) 555-0199.
  await number.pressSequentially('21255501991');
  await expect(number).toHaveValue('(212) 555-0199');
  await dialog(page).getByRole('button', { name: 'Send Code' }).click();
  await typeCode(page, '135790');
  await expect(dialog(page)).toContainText('Great! We just started monitoring the Dark Web for this phone number.');
  await dialog(page).getByRole('button', { name: 'Got It' }).click();
  // An array with one pattern requires exactly one item, which shows that the old number was
  // replaced and not kept beside the new one.
  await expect(phones.getByRole('listitem')).toHaveText([/•••• 0199/]);
});

test('passwords are added and removed without being shown', async ({ signedIn: page, sample }) => {
  await page.goto('/identity-protection/passwords');
  const rows = page.getByRole('row');
  await expect(rows).toHaveCount(2);
  // Fills in and submits a dialog that is already open. The empty password and the known one are
  // refused and leave it open, so the first three calls share one dialog.
  const add = async (password: string) => {
    await dialog(page).getByLabel('Password', { exact: true }).fill(password);
    await dialog(page).getByRole('button', { name: 'Add' }).click();
  };
  await page.getByRole('button', { name: 'Add New Password' }).click();
  await add('');
  await expect(dialog(page)).toContainText('Password is required.');
  await add('sunshine');
  await expect(dialog(page)).toContainText('We’re already monitoring this.');
  await add('qwerty');
  await expect(rows.last()).toContainText('found on the dark web');
  await page.getByRole('button', { name: 'Remove password 2' }).click();
  await dialog(page).getByRole('button', { name: 'Remove' }).click();
  await page.getByRole('button', { name: 'Add New Password' }).click();
  await add('Rowan-Ferry-81');
  // The count is the starting 2 plus one, because "qwerty" was added and a password removed before
  // this one was added.
  await expect(rows).toHaveCount(3);
  await page.getByRole('switch', { name: 'Display password 1' }).uncheck();
  await page.getByRole('button', { name: 'Remove password 2' }).click();
  await dialog(page).getByRole('button', { name: 'Remove' }).click();
  await expect(rows).toHaveCount(2);
  // Calls are checked at the end, after the password has been both added and removed, so both
  // steps are covered.
  expect(JSON.stringify(await sample.calls())).not.toContain('Rowan-Ferry-81');

  await page.goto('/identity-protection');
  await expect(section(page, 'Dark Web Monitoring')).toContainText('found in 3 data breaches');
  await expect(section(page, 'Dark Web Monitoring')).not.toContainText('Password strength');
});

test('the report shows as unlocked only when the service says so', async ({ signedIn: page, sample }) => {
  await page.goto('/identity-protection?jump_to=credit-lock');
  const lock = section(page, 'Credit Lock');
  // Goes all the way to pressing "Unlock", but doesn't wait for the outcome, because the first
  // call is meant to fail and the second to succeed.
  const toggle = async () => {
    await lock.getByRole('button', { name: 'Lock or Unlock' }).click();
    await dialog(page).getByRole('switch').click();
    await dialog(page).getByRole('button', { name: 'Unlock', exact: true }).click();
  };
  const answer = { error: true, displayMessages: ['Not today.', 'Perhaps tomorrow.'] };
  // Without a number of times, the fault is used up by one call. The second toggle below succeeds
  // although the faults were never cleared.
  await sample.faults([{ name: 'make_credit_lock_unlock', answer }]);
  await toggle();
  // The service's separate messages are joined with a space.
  await expect(dialog(page)).toContainText('Not today. Perhaps tomorrow.');
  await dialog(page).getByRole('button', { name: 'Got It' }).click();
  // The exact match matters, because "Unlocked" contains "locked" and matching ignores case
  // otherwise.
  await expect(lock.getByText('Locked', { exact: true })).toBeVisible();
  await toggle();
  await expect(lock.getByText('Unlocked', { exact: true })).toBeVisible();
  // Loading the page again shows that the new state comes from the service and not from the switch
  // that was moved.
  await page.reload();
  await expect(lock.getByText('Unlocked', { exact: true })).toBeVisible();
});

test('the free plan has no lock, and one search of the dark web', async ({ page, sample }) => {
  await asFree(page, '/identity-protection');
  await expect(section(page, 'Credit Lock').getByText('Unlocked', { exact: true })).toBeVisible();
  const monitoring = section(page, 'Dark Web Monitoring');
  const search = monitoring.getByRole('button', { name: 'run dark web search' });
  await expect(search).toBeVisible();
  // Reading the monitoring data fails up to nine times, so repeated attempts can't hide the
  // failure. The page then has to say that the outcome is unknown, without announcing a completed
  // scan.
  await sample.faults([{ name: 'user_monitoring_data', status: 500, times: 9 }]);
  await search.click();
  await expect(page.getByText("We couldn't tell whether the search was made.")).toBeVisible();
  await expect(dialog(page)).toBeHidden();
  await sample.faults([]);
  // The button is still there after the unclear outcome, so the member can try again. It
  // disappears once a result is shown.
  await search.click();
  await expect(dialog(page)).toContainText('Dark Web Scan Complete');
  await dialog(page).getByRole('button', { name: 'Got It' }).click();
  await expect(monitoring).toContainText(/not found in any data breaches\s+as of/);
  await expect(search).toHaveCount(0);
});

test('what was monitored with Premium can be removed after the plan has ended', async ({ page, sample }) => {
  // The sample has to be reset before the first page is loaded, so that the sign-in already meets
  // the ended plan with its leftover phone number.
  await sample.reset({ variants: ['basic'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/identity-protection/dark-web');
  const phones = section(page, 'Phone Number');
  await phones.getByRole('button', { name: 'Remove •••• 0142' }).click();
  await dialog(page).getByRole('button', { name: 'Remove' }).click();
  await expect(phones).toContainText('No Phone Number Monitored');
});

test('redirected mail can be monitored for another address', async ({ signedIn: page }) => {
  await page.goto('/identity-protection');
  const usps = section(page, 'USPS Address Monitoring');
  await expect(usps).toContainText('418 Juniper St');
  await usps.getByRole('button', { name: 'Edit' }).click();
  // The address is picked by its text, and nothing changes in the section until it is saved.
  await dialog(page).getByText('27 Harbor View Rd').click();
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(usps).toContainText('27 Harbor View Rd');
});

test('rules for transaction alerts are saved, for kinds of accounts or single ones', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/identity-protection');
  await page.getByRole('button', { name: 'Manage Alerts' }).click();
  const fees = page.getByRole('switch', { name: 'Bank Fee' });
  // Makes a single save fail, so the later save of the balance rule goes through.
  await sample.faults([{ name: 'save-alert-rules', answer: { error: true, message: 'Not today.' } }]);
  await fees.click();
  await expect(page.getByText('Not today.')).toBeVisible();
  // The switch starts out on, and the failed save must leave it on. The message is awaited first,
  // since the switch could move for a moment while the request is running.
  await expect(fees).toBeChecked();

  await page.getByRole('button', { name: 'Edit Account Balance' }).click();
  // This value for the whole kind of account is given up when the dialog changes to individual
  // accounts, and just the 900 below is checked after the reload.
  await dialog(page).getByLabel('Checking accounts').fill('750');
  await dialog(page).getByRole('combobox', { name: 'Set balance thresholds' }).click();
  await page.getByRole('option', { name: 'On Individual Accounts' }).click();
  await expect(dialog(page).getByLabel('Everyday Checking')).toBeVisible();
  await dialog(page).getByLabel('Everyday Checking').fill('900');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  // The dialog has to be gone before the reload, which could otherwise interrupt the save.
  await expect(dialog(page)).toHaveCount(0);
  await page.reload();
  await page.getByRole('button', { name: 'Edit Account Balance' }).click();
  await expect(dialog(page).getByLabel('Everyday Checking')).toHaveValue('$900');
});

test('alerts about new merchants are paused until a certain day', async ({ signedIn: page }) => {
  await page.goto('/identity-protection/manage-alerts');
  const row = page.getByRole('listitem').filter({ hasText: 'New Merchant' });
  await row.getByRole('button', { name: 'Edit' }).click();
  await dialog(page).getByRole('combobox', { name: 'Alert status' }).click();
  await page.getByRole('option', { name: 'Snoozed' }).click();
  // Saving without a day is refused and keeps the dialog open, so the day can be added and saved
  // again.
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toContainText('Please choose a day.');
  // The digits are typed as month, day and year, so 03042099 becomes Mar 4, 2099. A day that far
  // ahead keeps the pause from running out.
  await dialog(page).getByLabel('Snooze until').pressSequentially('03042099');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(row).toContainText('Snoozed until Mar 4, 2099');
  // Using the switch in the row ends the pause without opening the dialog.
  await row.getByRole('switch').click();
  await expect(row).not.toContainText('Snoozed');
});

test('a notification for each transaction needs the phone’s consent', async ({ signedIn: page }) => {
  await page.goto('/identity-protection/manage-alerts');
  const toggle = page.getByRole('switch', { name: 'New Transaction' });
  await toggle.click();
  // The question for permission is drawn in the page here, so the test can answer it like any
  // other button.
  await page.getByRole('button', { name: "Don't allow" }).click();
  await expect(toggle).not.toBeChecked();
  // After a refusal, notifications can only be allowed in the phone's settings.
  await toggle.click();
  await expect(dialog(page)).toContainText('Settings > Apps > Quillfin > Notifications');
  await dialog(page).getByRole('button', { name: 'Open Settings' }).click();
  await page.getByRole('checkbox', { name: 'Notifications' }).check();
  await page.getByRole('button', { name: 'Back to Quillfin' }).click();
  // The switch turns on upon returning from the settings, without another click on it.
  await expect(toggle).toBeChecked();
  await page.getByRole('button', { name: 'Edit New Transaction' }).click();
  // The dialog must agree with the switch in the list, and the reload below shows that the choice
  // was kept.
  await expect(dialog(page).getByRole('switch', { name: 'Alert status' })).toBeChecked();
  await dialog(page).getByRole('button', { name: 'Close' }).click();
  await page.reload();
  await expect(toggle).toBeChecked();
});

test('the dashboard confirms all alerts at once, undoes it, and opens the lock from their texts', async ({
  signedIn: page,
}) => {
  // The card isn't on the dashboard at first, so it is added before anything can be confirmed.
  await page.getByRole('button', { name: 'Add a widget' }).click();
  await page.getByRole('button', { name: 'Identity alerts' }).click();
  const card = section(page, 'Identity alerts');
  await expect(card.locator('timeline-event')).toHaveCount(2);
  await card.getByRole('button', { name: 'Confirm all' }).click();
  await expect(card).toContainText('2 alerts confirmed.');
  await card.getByRole('button', { name: 'Undo' }).click();
  // Open alerts have a "Got It" button, so two of them mean that both alerts were restored.
  await expect(card.getByRole('button', { name: 'Got It' })).toHaveCount(2);

  // An alert's text can carry a button whose data-link names an action in the app. This one is
  // meant to open the credit lock.
  const description = 'Keep others out: <button data-link="SHOW_CREDIT_LOCK_STATUS">unlock or lock</button>';
  const event = { eventId: 'x', category: 'financial', title: 'New inquiry', description, details: [], insertionTs: 1 };
  const answer = { data: { alerts: [event], waiting: [], total: 1 } };
  // All cards load again after a change, and only those with alerts get this answer.
  await page.route('**/widgets/values', async (route) => {
    // The request still reaches the sample, because its answer shows which card asked. Passing the
    // response along keeps its status and headers while the body is replaced.
    const response = await route.fetch();
    const values = await response.json();
    await route.fulfill({ response, json: values.data?.alerts ? answer : values });
  });
  // The route was added after the card had loaded, so this click is needed to make it load again
  // and receive the prepared alert.
  await card.getByRole('button', { name: 'Got It' }).first().click();
  await card.getByRole('button', { name: 'unlock or lock' }).click();
  await dialog(page).getByRole('button', { name: 'Unlock', exact: true }).click();
  await expect(page.getByText('Your TransUnion credit report is now unlocked.')).toBeVisible();
  await page.getByRole('button', { name: 'Report Unlocked' }).click();
  // Locks the report again from the button that shows its state, which checks the way back as
  // well.
  await dialog(page).getByRole('button', { name: 'Lock', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Report Locked' })).toBeVisible();
});
