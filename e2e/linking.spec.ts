import { expect, type Page } from '@playwright/test';
import { signIn, test } from './sample.ts';

const dialog = (page: Page) => page.getByRole('dialog');
const bank = (page: Page) => page.frameLocator('iframe[title="Link your accounts"]');
const press = (page: Page, name: string) => dialog(page).getByRole('button', { name }).click();

/** Somebody with a paid plan, in the gallery: it has all ways into linking. */
async function begin(page: Page, sample: { reset(body: object): Promise<void> }, variants: string[] = ['paid']) {
  await sample.reset({ variants });
  await page.goto('/gallery?room=accounts');
  await signIn(page).catch(() => undefined);
}

test('an account that is kept by hand is added once, also when the first answer is lost', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/gallery?room=accounts');
  await page.getByRole('button', { name: 'Add an account' }).click();
  await dialog(page).getByText('Manually').click();
  await press(page, 'Continue');
  await dialog(page).getByText('Credit Card', { exact: true }).click();
  await press(page, 'Continue');
  await press(page, 'Add Account');
  await expect(dialog(page)).toContainText('Please enter a name.');
  await dialog(page).getByLabel('Name').fill('Corner Shop Card');
  await dialog(page).getByLabel('Balance').fill('120.50');
  await dialog(page).getByLabel('Credit Limit').fill('99999999');
  await expect(dialog(page).getByLabel('Credit Limit')).toHaveValue('$10,000,000');
  await sample.faults([{ name: 'POST budgeting/accounts', drop: 'after' }]);
  await press(page, 'Add Account');
  await expect(page.getByText('Your accounts have changed.')).toBeVisible();
  await page.goto('/dashboard');
  await expect(page.getByText('Corner Shop Card')).toHaveCount(1);
});
