import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

async function code(page: Page, digits: string, name: string | RegExp = 'Code'): Promise<void> {
  await page.getByRole('group', { name }).getByRole('textbox').first().click();
  await page.keyboard.type(digits);
}

test('a sign-in with the texted code leads to the page that was wanted', async ({ page, sample }) => {
  await page.clock.install();
  await page.goto('/settings/main');
  await signIn(page, 'twostep');
  await expect(page.getByText('texted to (•••) ••• - 0143')).toBeVisible();
  await page.getByRole('button', { name: 'Resend Code' }).click();
  await expect(page.getByRole('timer')).toHaveText(/^Please wait \d\d more seconds before requesting another code\.$/);
  await page.clock.runFor(30_000);
  await page.getByRole('button', { name: 'Resend Code' }).click();
  await expect
    .poll(async () => (await sample.calls()).filter(({ name }) => name === 'resend-auth-sms-code').length)
    .toBe(1);

  await code(page, '111111');
  await expect(page.getByText('The code provided is invalid')).toBeVisible();
  await code(page, '135790');
  await expect(page).toHaveURL('/settings/main');
  await page.reload();
  await expect(page.getByText('twostep@quill.test')).toBeVisible();
});

test('a code page without its sign-in asks for that again, and keeps where the member was going', async ({ page }) => {
  await page.goto('/join/loginverify?nt_redirect_to=%2Fsettings%2Fmain');
  await signIn(page);
  await expect(page).toHaveURL('/settings/main');
});
