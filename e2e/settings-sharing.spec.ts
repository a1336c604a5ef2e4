import { expect } from '@playwright/test';
import { openSharedAccount, signIn, test } from './sample.ts';

test('an invitation is accepted, and leads to the other account and back', async ({ signedIn: page }) => {
  await page.goto('/settings');
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Switch user' })).toBeHidden();

  await page.goto('/settings/authorized-users');
  await page.getByRole('button', { name: 'Respond to invite' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('checkbox').first().check();
  await dialog.getByRole('button', { name: 'Accept' }).click();
  await expect(dialog.getByText('Please agree to the above terms.')).toBeVisible();
  await dialog.getByRole('checkbox').last().check();
  await dialog.getByRole('button', { name: 'Accept' }).click();
  await expect(dialog.getByRole('heading', { name: 'Success!' })).toBeVisible();
  await dialog.getByRole('button', { name: 'Got it' }).click();

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Ana Lindqvist' }).click();
  await expect(page).not.toHaveURL(/settings/);
  await page.goto('/settings/main');
  await expect(page.getByText('sharer@quill.test')).toBeVisible();
  for (const own of ['login', 'preferences']) {
    await page.goto(`/settings/${own}`);
    await expect(page).toHaveURL(/account_sharing=true/);
  }

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Maya Torres' }).click();
  await expect(page).not.toHaveURL(/settings/);
  await page.goto('/settings/main');
  await expect(page.getByText('member@quill.test')).toBeVisible();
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
  await expect(page.getByLabel('Merchant Name')).toBeDisabled();
  await expect(page.getByRole('button', { name: 'Save' })).toBeHidden();
  await expect(page.getByRole('button', { name: 'Add a transaction' })).toBeHidden();
  await page.goto('/budget');
  await expect(page.getByRole('main')).toContainText('budgeted');
  await expect(page.getByRole('button', { name: /Change$/ })).toHaveCount(0);

  const owner = await browser.newPage({ baseURL });
  await owner.goto('/applogin');
  await signIn(owner, 'sharer');
  await owner.goto('/settings/authorized-users');
  await owner.getByRole('button', { name: 'edit access of Maya Torres' }).click();
  await owner.getByRole('radio', { name: 'Can see and change everything' }).check();
  await owner.getByRole('button', { name: 'Save' }).click();
  await expect(owner.getByRole('dialog')).toHaveCount(0);
  await owner.close();

  await page.reload();
  await expect(page.getByRole('button', { name: /Change$/ }).first()).toBeVisible();
  await page.goto('/goals/1');
  await page.getByRole('button', { name: 'Add to Goal' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Amount').fill('5');
  await dialog.getByRole('button', { name: 'Confirm' }).click();
  await dialog.getByRole('button', { name: 'Create Virtual Transfer' }).click();
  await expect(page.getByRole('region', { name: 'Goal Activity' })).toContainText('$5.00');
});

test('a declined invitation disappears, and a refused answer says why', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/authorized-users');
  const dialog = page.getByRole('dialog');
  const decline = async () => {
    await page.getByRole('button', { name: 'Respond to invite' }).click();
    await dialog.getByRole('button', { name: 'Decline' }).click();
  };
  const errorCodes = ['First', 'Second', 'Third'].map((displayMessage) => ({ displayMessage }));
  await sample.faults([{ name: 'POST QuillfinAccess/RejectShare', answer: { error: true, errorCodes } }]);
  await decline();
  await expect(dialog).toContainText('Third');
  await dialog.getByRole('button', { name: 'Got it' }).click();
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
  await dialog.getByLabel('Email').fill('rui@family.test');
  await dialog.getByRole('button', { name: 'Send Invitation' }).click();
  await expect(dialog).toContainText('an invitation to rui@family.test');
  await dialog.getByRole('button', { name: 'Got it' }).click();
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
  await expect(dialog.getByRole('alert')).toHaveText('This is your own address.');
  await expect(dialog.getByLabel('Name')).toHaveValue('Rui Torres');

  await dialog.getByLabel('Email').fill('rui@family.test');
  await sample.faults([{ name: 'POST QuillfinAccess/AddShare', drop: 'after', times: 99 }]);
  await send.click();
  await expect(dialog.getByRole('alert')).toContainText(
    "We couldn't tell whether the invitation for Rui Torres was sent",
  );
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
  await expect(page.getByRole('dialog')).toContainText('Oops. You already have five authorized users');
});
