/*
 * Walks through the login settings of a signed-in member in a real browser: changing the password,
 * turning on 2-step verification, managing email addresses and reading the list of sign-ins. The
 * tests act on the page through its labels and roles, and use `sample` where they must look behind
 * it, to read recorded calls, confirm an address or make a save fail. Steps within a test build on
 * one another, so a password or address set early on is the one that later steps need.
 */
import { expect, type Page } from '@playwright/test';
import { signIn, solveCaptcha, test } from './sample.ts';

/**
 * Expects the form to be open, and returns right after the click without waiting for an answer, so
 * the caller has to check the outcome. Leaving out `again` repeats `wanted`; passing it makes a
 * mismatch, such as 'Newer-Pass8' against 'Newer-Pass9'.
 */
async function changePassword(page: Page, current: string, wanted: string, again = wanted): Promise<void> {
  await page.getByLabel('Current password').fill(current);
  // Labels match as substrings in any letter case unless told otherwise, so without `exact` this
  // would also find 'Confirm new password', and `fill` refuses to choose between two fields.
  await page.getByLabel('New password', { exact: true }).fill(wanted);
  await page.getByLabel('Confirm new password').fill(again);
  await page.getByRole('button', { name: 'Update Password' }).click();
}

test('the password is changed, and sign-ins ask for a code', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/login');
  await page.getByRole('button', { name: 'Edit password' }).click();
  // The current password is right here, but the new one equals it, so the complaint belongs to the
  // new field.
  await changePassword(page, 'Quill-Fin7', 'Quill-Fin7');
  const wanted = page.getByLabel('New password', { exact: true });
  await expect(wanted).toHaveAccessibleDescription(/different password/);
  await expect(wanted).toBeFocused(); // Otherwise, what is typed next could end up there.
  // These failures also prepare the captcha that is solved further down; with fewer of them it
  // might not appear.
  for (const wrong of ['Wrong-Pass1', 'Wrong-Pass2', 'Wrong-Pass3']) {
    await changePassword(page, wrong, 'Newer-Pass8');
    await expect(page.getByLabel('Current password')).toHaveAccessibleDescription('Password is invalid.');
  }
  // The current password is right, yet the two new ones differ, so nothing may change: the next
  // call still has to give 'Quill-Fin7' as the current one.
  await changePassword(page, 'Quill-Fin7', 'Newer-Pass8', 'Newer-Pass9');
  await expect(page.getByLabel('Confirm new password')).toHaveAccessibleDescription('Passwords do not match');
  await changePassword(page, 'Quill-Fin7', 'Newer-Pass8');
  await solveCaptcha(page); // The captcha appears after several wrong passwords.
  await expect(page.getByRole('heading', { name: 'Got It!' })).toBeVisible();
  await expect(page.getByText('Your password has been updated')).toBeVisible();
  // The recorded calls are searched as one JSON string, so a plain password would be found at
  // whatever depth it sits. 'Pass8' covers the new password and 'Fin7' the old one.
  const sent = (await sample.calls()).filter(({ name }) => name === 'update-password');
  expect(JSON.stringify(sent)).not.toMatch(/Pass8|Fin7/);

  await page.getByRole('button', { name: 'Back to Settings' }).click();
  await page.getByRole('switch', { name: '2-Step Verification' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  // Using the new password here also shows that the change above took effect.
  await page.getByLabel('Password', { exact: true }).fill('Newer-Pass8');
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Please enter the code that we just texted at')).toBeVisible();
  // The digits go to whatever has the focus, so the first box is clicked before the whole code is
  // typed in one go.
  await page.getByRole('group', { name: 'Code' }).getByRole('textbox').first().click();
  await page.keyboard.type('135790');
  await expect(page.getByRole('switch', { name: '2-Step Verification' })).toBeChecked();

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await signIn(page, 'member', 'Newer-Pass8');
  // The right password alone no longer leads into the app: the sign-in stops at the step for the
  // code.
  await expect(page).toHaveURL(/\/join\/loginverify/);
});

test('an address is added and made the primary one, and the old one is removed', async ({ signedIn: page }) => {
  await page.goto('/settings/login');
  await page.getByRole('button', { name: 'Add New Email' }).click();
  // A locator is looked up anew at each use, so this one serves the dialog for adding an address
  // and later the one for removing it.
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Email').fill('maya@quill.test');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await expect(dialog.getByText('already on your account')).toBeVisible();
  for (const [typed, meant] of [
    ['newest@gmial.com', 'newest@gmail.com'],
    ['newest@hotmial.com', 'newest@hotmail.com'],
  ] as const) {
    // The suggestion is checked but not taken. Overwriting the field starts the next round, and
    // finally gives the address that is really added.
    await dialog.getByLabel('Email').fill(typed);
    await dialog.getByRole('button', { name: 'Continue' }).click();
    await expect(dialog.getByRole('button', { name: meant })).toBeVisible();
  }
  await dialog.getByLabel('Email').fill('newest@quill.test');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  // Five digits, one short of the six required. The password filled in next survives the refusal,
  // which is why only the code is entered again.
  await dialog.getByLabel('Enter verification code sent to the above email:').fill('24681');
  await dialog.getByLabel('Enter your current password:').fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await expect(dialog.getByText('The code must have 6 digits.')).toBeVisible();
  await dialog.getByLabel('Enter verification code sent to the above email:').fill('246810');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await expect(dialog.getByText('has been added to your account')).toBeVisible();
  await dialog.getByRole('button', { name: 'Ok' }).click();

  await page.getByRole('button', { name: 'Make Primary: newest@quill.test' }).click();
  await expect(page.getByRole('listitem').filter({ hasText: 'Primary' }).first()).toContainText('newest@quill.test');
  await page.getByRole('button', { name: 'Edit member@quill.test' }).click();
  // Pressed by keyboard, because the dialog then asks for the password and must move the focus
  // there: the typing below goes to the focused element, not to a named field.
  await dialog.getByRole('button', { name: 'Yes, Remove' }).press('Enter');
  await expect(dialog.getByLabel('Enter your current password:')).toBeFocused();
  await page.keyboard.type('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Yes, Remove' }).click();
  await expect(dialog).toBeHidden();
  await page.reload();
  // Checked before the removed address, since a list that is still loading would also pass as not
  // showing it.
  await expect(page.getByText('newest@quill.test')).toBeVisible();
  await expect(page.getByText('member@quill.test')).toBeHidden();
});

test('an unconfirmed address is confirmed by mail, or changed first', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/login');
  await page.getByRole('button', { name: 'Resend Verification Email' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByText('Please click on the link in the email that we just sent to')).toBeVisible();
  await dialog.getByRole('button', { name: 'Edit Email' }).click();
  await dialog.getByLabel('Email').fill('torres2@quill.test');
  await dialog.getByLabel('Enter your current password:').fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog.getByText('torres2@quill.test')).toBeVisible();
  // Confirms the address behind the page's back, as the link in the mail would, so the open dialog
  // still believes that it is unconfirmed.
  await sample.confirm({ email: 'torres2@quill.test' });
  // Nobody needs another link for it, though this dialog still offers one.
  await dialog.getByRole('button', { name: 'Edit Email' }).click();
  await dialog.getByRole('button', { name: 'Resend Verification Email' }).click();
  await expect(dialog).toBeHidden();
  await expect(page.getByText('Unconfirmed')).toBeHidden();
});

test('an address can be removed right after it was changed', async ({ signedIn: page }) => {
  await page.goto('/settings/login');
  await page.getByRole('button', { name: 'Edit torres@quill.test' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Email').fill('torres2@quill.test');
  await dialog.getByLabel('Enter your current password:').fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.getByRole('button', { name: 'Edit Email' }).click();
  await dialog.getByRole('button', { name: 'Remove Email' }).click();
  // The first press brings up the password field, and the second one, below, carries out the
  // removal.
  await dialog.getByRole('button', { name: 'Yes, Remove' }).click();
  await dialog.getByLabel('Enter your current password:').fill('Quill-Fin7');
  await dialog.getByRole('button', { name: 'Yes, Remove' }).click();
  await expect(dialog).toBeHidden();
  // Matches part of a text, so it counts the addresses still shown.
  await expect(page.getByText('@quill.test')).toHaveCount(2);
});

test('the list of sign-ins leads to settings that make the account safer', async ({ signedIn: page }) => {
  await page.goto('/settings/login');
  await page.getByRole('link', { name: 'Login Activity' }).click();
  await expect(page.getByRole('listitem').first()).toContainText('Quillfin, Android');
  await expect(page.getByRole('listitem').first()).toContainText('Current');
  await expect(page.getByText('Albany, NY, United States').first()).toBeVisible();
  // A warning about a sign-in leads here, too.
  await page.goto('/settings/activity?suspicious=1');
  await expect(page.getByText("Look for a sign-in that wasn't you")).toBeVisible();
  await page.getByRole('link', { name: 'Something looks wrong' }).click();
  await page.getByRole('link', { name: 'Turn on 2-Step Verification' }).click();
  // The link does more than open the settings: it also starts the setup, which Escape abandons
  // without turning the switch on.
  await expect(page.getByRole('dialog', { name: 'Your mobile phone' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('switch', { name: '2-Step Verification' })).not.toBeChecked();
});

test('a switch that could not be saved moves back', async ({ signedIn: page, sample }) => {
  await page.goto('/settings/login');
  // Set before the click, so that the save it triggers meets the error. The switch was off, shows
  // on for the attempt, and has to end up off.
  await sample.faults([{ name: 'update_snapshot', answer: { error: true } }]);
  const snapshot = page.getByRole('switch', { name: 'Quillstride Snapshot' });
  await snapshot.click();
  await expect(page.getByText('Error saving your changes... Please try again.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(snapshot).not.toBeChecked();
});
