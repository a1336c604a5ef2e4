/*
 * Plays both sides of a shared account: an owner who grants, changes and withdraws access, and a
 * guest who uses the account next to their own. Ana Lindqvist, signed in as "sharer", is the usual
 * owner and Maya Torres the usual guest. When both are needed, the second person gets a page from
 * the browser fixture, which has a session of its own. Switching accounts is a step that takes
 * time, so the tests wait until the page has left the settings before they go on. Links opened
 * through the phone helper lead to the guest's own account, unlike addresses that are loaded
 * directly.
 */
import { type Browser, expect, type Page } from '@playwright/test';
import { finish } from './join.ts';
import { phone } from './phone.ts';
import { go, openSharedAccount, signIn, test } from './sample.ts';

/**
 * Opens Ana's settings for Maya and leaves the dialog open for the caller to go on with. The page
 * has to be signed in as the owner already.
 */
const openAccess = async (owner: Page): Promise<void> => {
  await owner.goto('/settings/authorized-users');
  await owner.getByRole('button', { name: 'edit access of Maya Torres' }).click();
};

/**
 * Returns only when the dialog is gone, so that callers can rely on the new permission. The name
 * has to match exactly, because "Can view" is also the beginning of "Can view and edit".
 */
const allow = async (owner: Page, choice: 'Can view' | 'Can view and edit'): Promise<void> => {
  await openAccess(owner);
  await owner.getByRole('radio', { name: choice, exact: true }).check();
  await owner.getByRole('button', { name: 'Save' }).click();
  await expect(owner.getByRole('dialog')).toHaveCount(0);
};

/** The owner of the shared account, who lets the guest change it. */
async function openOwner(browser: Browser, baseURL?: string): Promise<Page> {
  // A page made from the browser gets a new context with its own cookies, so the owner and the
  // guest can be signed in side by side. The base address is passed on because the tests use
  // relative ones.
  const owner = await browser.newPage({ baseURL });
  await owner.goto('/applogin');
  await signIn(owner, 'sharer');
  await allow(owner, 'Can view and edit');
  return owner;
}

test('an invitation is accepted, and leads to the other account and back', async ({ signedIn: page }) => {
  await page.goto('/settings');
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();
  // There is nobody to switch to before the invitation is accepted.
  await expect(page.getByRole('heading', { name: 'Switch user' })).toBeHidden();

  await page.goto('/settings/authorized-users');
  await page.getByRole('button', { name: 'Respond to invite' }).click();
  const dialog = page.getByRole('dialog');
  // Only the first box is ticked, so accepting must be refused until the last one is ticked as
  // well.
  await dialog.getByRole('checkbox').first().check();
  await dialog.getByRole('button', { name: 'Accept' }).click();
  await expect(dialog.getByText('Please agree to the above terms.')).toBeVisible();
  await dialog.getByRole('checkbox').last().check();
  await dialog.getByRole('button', { name: 'Accept' }).click();
  await expect(dialog.getByRole('heading', { name: 'Success!' })).toBeVisible();
  await dialog.getByRole('button', { name: 'Got it' }).click();

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Ana Lindqvist' }).click();
  // Leaving the settings is the sign that the switch is done. Loading the next page earlier could
  // interrupt it.
  await expect(page).not.toHaveURL(/settings/);
  await page.goto('/settings/main');
  await expect(page.getByText('sharer@quill.test')).toBeVisible();
  // These pages belong to a member's own account. While another one is open they lead elsewhere,
  // with a mark in the address.
  for (const own of ['/settings/login', '/settings/preferences', '/settings/invite', '/marketplace/loan-request']) {
    await page.goto(own);
    await expect(page).toHaveURL(/account_sharing=true/);
  }

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Maya Torres' }).click();
  await expect(page).not.toHaveURL(/settings/);
  await page.goto('/settings/main');
  await expect(page.getByText('member@quill.test')).toBeVisible();
});

test('every page says whose account it is, and other tabs follow when the member switches', async ({
  signedIn: page,
  context,
}) => {
  await openSharedAccount(page);
  const owner = page.getByRole('region', { name: 'Shared account' });
  for (const address of ['/transactions', '/credit-score-changes', '/settings/main']) {
    await page.goto(address);
    await expect(owner).toContainText("This is Ana Lindqvist's account.");
  }
  // The tab comes from the same context, so it shares the session and shows the shared account
  // without signing in.
  const other = await context.newPage();
  await other.goto('/budget');
  await expect(other.getByRole('region', { name: 'Shared account' })).toBeVisible();

  await owner.getByRole('link', { name: 'Switch user' }).click();
  await page.getByRole('button', { name: 'Maya Torres' }).click();
  await expect(page).not.toHaveURL(/settings/);
  await expect(owner).toBeHidden();
  // Nobody touches this tab: it has to leave the budget by itself after the switch in the first
  // one.
  await expect(other).not.toHaveURL(/budget/);
  // The heading comes first, since a tab that is still loading wouldn't show the region either.
  await expect(other.getByRole('heading', { level: 1 })).toBeVisible();
  await expect(other.getByRole('region', { name: 'Shared account' })).toBeHidden();
});

test('switching asks before it would discard what was typed in another tab', async ({ page, context, sample }) => {
  // With this variant the account is shared from the start, so no invitation has to be accepted.
  await sample.reset({ variants: ['paid', 'shared'] });
  await page.goto('/?shell=web');
  await page.goto('/login');
  await signIn(page);
  const other = await context.newPage();
  await other.goto('/settings/feedback');
  await other.getByRole('button', { name: /Billing/ }).click();
  const message = other.getByLabel('Your message');
  await message.fill('Half a thought');

  await page.goto('/settings');
  const dialog = page.getByRole('dialog');
  const owner = page.getByRole('button', { name: 'Ana Lindqvist' });
  await owner.click();
  // The question appears in the tab where the member switches, although the text is in the other
  // one. Keeping it must cancel the switch in both.
  await dialog.getByRole('button', { name: 'Keep editing' }).click();
  await expect(dialog).toBeHidden();
  await expect(message).toHaveValue('Half a thought');
  await owner.click();
  await dialog.getByRole('button', { name: 'Discard' }).click();
  // Once the text is given up, the other tab follows into Ana's account.
  await expect(other.getByRole('region', { name: 'Shared account' })).toBeVisible();
});

test('what was sent to a member opens in their own account', async ({ signedIn: page, sample }) => {
  await page.goto('/gallery?room=native');
  await page.getByRole('button', { name: 'Notifications', exact: true }).click();
  await page.getByRole('button', { name: 'Allow', exact: true }).click();
  await expect(page.getByText('Notifications are on')).toBeVisible();
  await openSharedAccount(page);
  const owner = page.getByRole('region', { name: 'Shared account' });
  // Loading an address directly keeps the shared account. The same address opened through the
  // phone helper, as below, switches to the member's own.
  await page.goto('/credit-report');
  await expect(owner).toBeVisible();
  await phone(page, { open: '/credit-report' });
  await expect(owner).toBeHidden();
  await expect(page).toHaveURL(/credit-report/);

  // If the session has ended, too, a closed app learns what was tapped before anybody has signed in.
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Ana Lindqvist' }).click();
  await expect(owner).toBeVisible();
  await phone(page, 'leave');
  // The session ends while the app is in the background and before the notification arrives. The
  // app is then closed, so the tap has to start it without a session.
  await sample.session({ expiresIn: 0 });
  await phone(page, { notify: { title: 'Your report', data: { uri: '/credit-report' } } });
  await page.getByRole('button', { name: 'Close the app' }).click();
  await page.getByRole('button', { name: 'Your report' }).click();
  // The page to sign in carries the destination in its address, so it isn't lost on the way.
  await expect(page).toHaveURL(/nt_redirect_to/);
  await signIn(page);
  // A string is compared with the whole address, so this also proves that the parameter is gone
  // after signing in.
  await expect(page).toHaveURL('/credit-report');
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  await expect(owner).toBeHidden();

  // A browser can't tell a link from a typed address.
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Ana Lindqvist' }).click();
  await expect(owner).toBeVisible();
  await page.goto('/settings/authorized-users');
  // The page doesn't switch accounts on its own here; it explains and leaves the choice to the
  // guest.
  await expect(owner).toContainText('That page is only in your own account.');
  await owner.getByRole('button', { name: 'Open it there' }).click();
  await expect(page).toHaveURL('/settings/authorized-users');
  await expect(owner).toBeHidden();
});

test('guests without a credit report see that of the account they use', async ({
  signedIn: page,
  browser,
  baseURL,
}) => {
  await page.goto('/settings/authorized-users');
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Add Authorized User' }).click();
  await dialog.getByLabel('Name').fill('Leo Okafor');
  await dialog.getByLabel('Email').fill('light@quill.test');
  await dialog.getByRole('button', { name: 'Send Invitation' }).click();
  // The invitation has to be out before the guest signs in to look for it.
  await expect(dialog).toContainText('an invitation to');

  const guest = await browser.newPage({ baseURL });
  await guest.goto('/applogin');
  await signIn(guest, 'light');
  // Maya is the owner this time, so her name is given; without one, the helper opens Ana's
  // account.
  await openSharedAccount(guest, 'Maya Torres');
  // One heading is a pattern and the others are strings. Without "as const", the address would get
  // the type of both, too, and goto takes only strings.
  for (const [address, heading] of [
    ['/dashboard', 'Dashboard'],
    ['/debt-payoff-plan', 'Debt Payoff'],
    ['/quillmark', /Quillmark/],
  ] as const) {
    await guest.goto(address);
    await expect(guest.getByRole('heading', { level: 1, name: heading })).toBeVisible();
  }

  // Their own sign-up goes on in their own account.
  await guest.goto('/join');
  // Signing up concerns the guest and not the owner, so it has to be continued in the guest's
  // account, at the step for the name.
  await guest.getByRole('button', { name: 'Open it there' }).click();
  await expect(guest).toHaveURL('/join/name');
});

test('guests who may only look find no control that would be refused', async ({ page, sample }) => {
  await sample.reset({ variants: ['paid', 'shared'] });
  await page.goto('/');
  await signIn(page);
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Ana Lindqvist' }).click();
  await expect(page).not.toHaveURL(/settings/);
  // The pattern is tied to the start of the name. "Learn More, Save…" below may therefore stay,
  // while "Save" or "Save changes" would count as a control.
  const controls = /^(Add|Edit|Remove|Update|Save|Lock or|Make Payment|Schedule|Get Started|Enable|Sync|Fix)/;
  for (const address of [
    '/identity-protection',
    '/identity-protection/dark-web',
    '/identity-protection/manage-alerts',
    '/quillmark/emergency/savings',
    '/quillmark/spending/expenses',
    '/quillmark/retirement/income',
    '/credit-builder?tab=credit_reporting',
    '/credit-builder',
    '/transactions/recurring',
    '/accounts/b10562-retirement',
  ]) {
    await page.goto(address);
    // Waiting for the heading gives the next two checks their meaning, as nothing is found on an
    // empty page either.
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    await expect(page.locator('main').getByRole('button', { name: controls })).toHaveCount(0);
    // Switches may still show how something is set, as long as they are disabled.
    await expect(page.locator('main').getByRole('switch', { disabled: false })).toHaveCount(0);
  }
  await page.goto('/accounts/b10562-2');
  await page.getByRole('button', { name: /^Learn More, Save/ }).click();
  await expect(page.getByText('New Card')).toBeVisible();
  await expect(page.locator('main').getByRole('button', { name: controls })).toHaveCount(0);
  await page.goto('/investments');
  await page
    .getByRole('button', { name: /Bought 60 shares/ })
    .first()
    .click();
  // The entry has to be open before its buttons are looked for.
  await expect(page.getByRole('button', { name: 'Show less' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^(Save|Delete)$/ })).toHaveCount(0);
  await page.goto('/transactions/merchants/Harbor%20Coffee');
  await expect(page.getByRole('heading', { name: 'Rules' })).toBeVisible();
  await expect(page.getByRole('button', { name: controls })).toHaveCount(0);
  // These pages exist only to change things, so guests are sent to the page above. The address is
  // compared as a whole: "/budget/settings" wouldn't pass for "/budget".
  for (const [address, above] of [
    ['/budget/settings', '/budget'],
    ['/transactions/categories', '/transactions'],
  ] as const) {
    await page.goto(address);
    await expect(page).toHaveURL(above);
  }
  await page.goto('/reports/budget');
  const groceries = page.getByRole('row', { name: /^Groceries/ }).getByRole('cell');
  // In the row of a category, the second cell keeps its button while the first, for this guest,
  // has none.
  await expect(groceries.nth(1).getByRole('button')).toBeVisible();
  await expect(groceries.first().getByRole('button')).toBeHidden();
  // Wide cards offer their periods without the menu.
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto('/spending');
  await expect(page.getByRole('heading', { name: 'Spending over time' })).toBeVisible();
  await expect(page.getByRole('radiogroup', { name: 'Time period' })).toBeHidden();
});

test('guests who may edit aren’t offered what would reach the owner instead of them', async ({
  page,
  sample,
  browser,
  baseURL,
}) => {
  await sample.reset({ variants: ['paid', 'shared'] });
  // The permission to edit is granted before the guest signs in, so what is missing below isn't
  // missing for lack of it.
  await openOwner(browser, baseURL);
  await page.goto('/');
  await signIn(page);
  await page.goto('/settings');
  await page.getByRole('button', { name: 'Ana Lindqvist' }).click();
  await expect(page).not.toHaveURL(/settings/);
  for (const [address, shown, hidden] of [
    ['/accounts/b10562-2', 'Upcoming payment', 'Send me a reminder'],
    ['/credit-report', 'Open Accounts', 'Email'],
  ] as const) {
    await page.goto(address);
    await expect(page.getByRole('heading', { name: shown })).toBeVisible();
    // A count of zero is stricter than being hidden: the text must not be in the page at all. It
    // has to match exactly, so that longer texts with the same word don't count.
    await expect(page.getByText(hidden, { exact: true })).toHaveCount(0);
  }
});

test('people who are invited finish signing up first, and find the invitation at the end', async ({
  signedIn: page,
  browser,
  baseURL,
}) => {
  await page.goto('/settings/authorized-users');
  await page.getByRole('button', { name: 'Add Authorized User' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Name').fill('Uma');
  await dialog.getByLabel('Email').fill('unfinished@quill.test');
  await dialog.getByRole('button', { name: 'Send Invitation' }).click();
  await expect(dialog).toContainText("We've sent an invitation");

  // She gets a context of her own, so she starts signed out, while the member who invited her
  // stays signed in.
  const hers = await browser.newPage({ baseURL });
  const notice = hers.getByText('To respond to this invite, you must complete the account registration');
  await hers.goto('/settings/authorized-users');
  await signIn(hers, 'unfinished');
  await expect(notice).toBeVisible();
  // The next time, she is still signed in.
  await hers.goto('/settings/authorized-users');
  // The notice has to come both right after signing in and when the session already exists, as the
  // two ways reach the page differently.
  await expect(notice).toBeVisible();
  await hers.getByRole('button', { name: "Let's Do It" }).click();
  await finish(hers);
  // Finishing the registration leads back to the invitation without opening its address again.
  await expect(hers.getByRole('button', { name: 'Respond to invite' })).toBeVisible();
});

test('a link into their own account opens once guests give up what they are typing', async ({
  signedIn: page,
  browser,
  baseURL,
}) => {
  await openSharedAccount(page);
  // The button to add a transaction is only offered to guests who may edit, so the owner has to
  // allow that first.
  await openOwner(browser, baseURL);
  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  await page.getByRole('dialog').getByLabel('Amount').fill('12.5');
  await phone(page, { open: '/budget' });
  // The link waits for this answer. Only then does it switch to the guest's own account and open
  // the budget there.
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(page).toHaveURL('/budget');
  await expect(page.getByRole('region', { name: 'Shared account' })).toBeHidden();
});

test('a guest whose access ends is told so once, and what they have typed is in neither account', async ({
  signedIn: page,
  browser,
  baseURL,
}) => {
  await openSharedAccount(page);
  const owner = await openOwner(browser, baseURL);

  await page.goto('/transactions');
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').fill('12.5');
  await form.getByLabel('Merchant Name').fill('Ferry Kiosk');
  await form.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  // A link into the guest's own account would take the form away from the account that it belongs to.
  await phone(page, { open: '/budget' });
  // The link is cancelled, so the form stays open and still belongs to Ana's account.
  await page.getByRole('button', { name: 'Keep editing' }).click();
  await openAccess(owner);
  // Access ends while the form is filled in but not saved. The guest's page isn't told, so its
  // Save meets the refusal.
  await owner.getByRole('button', { name: 'Remove Access' }).click();
  await owner.getByRole('button', { name: 'Got it' }).click();

  await form.getByRole('button', { name: 'Save' }).click();
  const notice = page.getByRole('dialog', { name: 'Your access to this account has ended' });
  await expect(notice).toBeVisible();
  await notice.getByRole('button', { name: 'Got it' }).click();
  await expect(page).toHaveURL('/dashboard');
  await expect(page.getByRole('region', { name: 'Shared account' })).toBeHidden();
  // The transaction could have gone wrong in two ways: stored for the owner in spite of the
  // refusal, or sent again after the return to the guest's account. So both lists are searched,
  // each after its first row has appeared.
  for (const account of [page, owner]) {
    await account.goto('/transactions');
    await expect(account.locator('transaction-item').first()).toBeVisible();
    await expect(account.getByText('Ferry Kiosk')).toBeHidden();
  }
  // The guest's page has been loaded again since, and the notice must not come back.
  await expect(notice).toBeHidden();
});

test('guests are only offered what they may do', async ({ signedIn: page, browser, baseURL }) => {
  await openSharedAccount(page);
  await page.goto('/goals/1');
  await expect(page.getByRole('region', { name: 'Goal Activity' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Add to Goal' })).toBeHidden();
  await page.goto('/transactions');
  await page
    .getByRole('button', { name: /^Harbor Coffee/ })
    .first()
    .click();
  // A guest who may only look can still open a transaction, but its fields are disabled and there
  // is nothing to save.
  await expect(page.getByLabel('Merchant Name')).toBeDisabled();
  await expect(page.getByRole('button', { name: 'Save' })).toBeHidden();
  await expect(page.getByRole('button', { name: 'Add a transaction' })).toBeHidden();
  await page.goto('/budget');
  await expect(page.getByRole('main')).toContainText('budgeted');
  await expect(page.getByRole('button', { name: /Change$/ })).toHaveCount(0);

  // From here on the guest may edit. The open page is loaded again to learn of it, and the
  // controls that were missing above appear.
  const owner = await openOwner(browser, baseURL);
  await page.reload();
  await expect(page.getByRole('button', { name: /Change$/ }).first()).toBeVisible();
  await page.goto('/goals/1');
  await page.getByRole('button', { name: 'Add to Goal' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Amount').fill('5');
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  await dialog.getByRole('button', { name: 'Create Virtual Transfer' }).click();
  await expect(page.getByRole('region', { name: 'Goal Activity' })).toContainText('$5.00');

  // A page that is already open finds out with the next change, and says so once: a second message would be a toast.
  await page.goto('/credit-analysis?jump_to=alerts');
  await expect(page.getByRole('button', { name: "Yes, I'm On It" })).toBeVisible();
  // The guest's page isn't loaded again after this, so it still offers a button that is no longer
  // allowed.
  await allow(owner, 'Can view');
  await page.getByRole('button', { name: "Yes, I'm On It" }).click();
  await expect(dialog).toContainText('Missing Permission');
  // This element is the toast of Angular Material. The dialog is awaited first, so a toast that
  // came with it would be seen.
  await expect(page.locator('mat-snack-bar-container')).toBeHidden();
});

test('an invitation that is withdrawn disappears from an app that is open', async ({
  signedIn: page,
  browser,
  baseURL,
}) => {
  const invitation = page.getByRole('button', { name: 'Respond to invite' });
  await page.goto('/settings/authorized-users');
  await expect(invitation).toBeVisible();
  // The guest leaves the page before access is withdrawn, and returns only afterwards.
  await go(page, '/budget');

  const owner = await browser.newPage({ baseURL });
  await owner.goto('/applogin');
  await signIn(owner, 'sharer');
  await openAccess(owner);
  await owner.getByRole('button', { name: 'Remove Access' }).click();
  await owner.getByRole('button', { name: 'Got it' }).click();

  await go(page, '/settings/authorized-users');
  // The button shows that the page is there, so the missing invitation isn't just one that hasn't
  // loaded yet.
  await expect(page.getByRole('button', { name: 'Add Authorized User' })).toBeVisible();
  await expect(invitation).toBeHidden();
});

test('a declined invitation disappears, and a refused answer says why', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/authorized-users');
  const dialog = page.getByRole('dialog');
  // Used twice, for the answer that is refused and for the one that goes through. It ends with the
  // click and leaves the outcome to the caller.
  const decline = async () => {
    await page.getByRole('button', { name: 'Respond to invite' }).click();
    await dialog.getByRole('button', { name: 'Decline' }).click();
  };
  // The answer carries three errors, and the message of the last has to be among what the guest
  // reads.
  const errorCodes = ['First', 'Second', 'Third'].map((displayMessage) => ({ displayMessage }));
  await sample.faults([{ name: 'POST QuillfinAccess/RejectShare', answer: { error: true, errorCodes } }]);
  await decline();
  await expect(dialog).toContainText('Third');
  await dialog.getByRole('button', { name: 'Got it' }).click();
  // The fault was used up by the first answer, so the invitation is still there and can now be
  // declined.
  await decline();
  await expect(dialog).toContainText('You have declined');
  await dialog.getByRole('button', { name: 'Got it' }).click();
  await expect(page.getByText('Ana Lindqvist')).toBeHidden();
});

test('a member gives access to their account, changes it and withdraws it', async ({ signedIn: page }) => {
  await page.goto('/settings/authorized-users');
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Add Authorized User' }).click();
  await dialog.getByLabel('Name').fill('Rui Torres');
  // The address is typed key by key, with a space in front as it may come from a phone's keyboard.
  // The confirmation below names it without the space.
  await dialog.getByLabel('Email').pressSequentially(' rui@family.test');
  await dialog.getByRole('button', { name: 'Send Invitation' }).click();
  await expect(dialog).toContainText('an invitation to rui@family.test');
  await dialog.getByRole('button', { name: 'Got it' }).click();
  // After loading again, the entry must come from the server and not from what the page remembers.
  await page.reload();
  await page.getByRole('button', { name: 'edit access of Rui Torres' }).click();
  await expect(dialog).toContainText('Pending acceptance');
  await dialog.getByRole('button', { name: 'Remove Access' }).click();
  await dialog.getByRole('button', { name: 'Got it' }).click();
  await expect(page.getByText('Rui Torres')).toBeHidden();
});

test('a refused invitation keeps what was typed, and a lost answer invites nobody twice', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/settings/authorized-users');
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Add Authorized User' }).click();
  await dialog.getByLabel('Name').fill('Rui Torres');
  await dialog.getByLabel('Email').fill('member@quill.test');
  const send = dialog.getByRole('button', { name: 'Send Invitation' });
  await send.click();
  // The member is signed in with this very address. The refusal leaves the dialog open with the
  // name still in it, so only the address has to be typed again.
  await expect(dialog.getByRole('alert')).toHaveText('This is your own address.');
  await expect(dialog.getByLabel('Name')).toHaveValue('Rui Torres');

  await dialog.getByLabel('Email').fill('rui@family.test');
  // Every answer is lost after the invitation has been handled, so repeated tries in the page fail
  // as well, and it has to admit that it doesn't know the outcome.
  await sample.faults([{ name: 'POST QuillfinAccess/AddShare', drop: 'after', times: 99 }]);
  await send.click();
  await expect(dialog.getByRole('alert')).toContainText(
    "We couldn't tell whether the invitation for Rui Torres was sent",
  );
  // The connection works again. The second click must end in the usual confirmation although the
  // invitation already exists, and the list must hold it once.
  await sample.faults([]);
  await send.click();
  await expect(dialog).toContainText('an invitation to rui@family.test');
  await dialog.getByRole('button', { name: 'Got it' }).click();
  await expect(page.getByText('Rui Torres')).toHaveCount(1);
});

test('at most five people can have access', async ({ page }) => {
  await page.goto('/applogin');
  await signIn(page, 'sharer');
  await page.goto('/settings/authorized-users');
  await page.getByRole('button', { name: 'Add Authorized User' }).click();
  // This owner already has five people, so the dialog says so at once and doesn't wait for a name
  // or an address.
  await expect(page.getByRole('dialog')).toContainText('Oops. You already have five authorized users');
});
