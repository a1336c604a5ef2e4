import { expect } from '@playwright/test';
import { signIn, test } from './sample.ts';

test('colors change at once, and another start page applies from the next sign-in', async ({
  signedIn: page,
  sample,
}) => {
  await page.goto('/settings/preferences');
  await page.getByRole('radio', { name: 'dark' }).click();
  await expect(page.locator('body')).toHaveClass(/dark/);

  const landing = page.getByRole('combobox', { name: 'Page after login' });
  await expect(landing).toHaveText('Dashboard - Main');
  await sample.faults([{ name: 'settings/UpdatePrivateInfo', answer: { error: true } }]);
  await landing.click();
  await page.getByRole('option', { name: 'Dashboard - Travel' }).click();
  await expect(page.getByText('Error saving your changes... Please try again.')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(landing).toHaveText('Dashboard - Main');

  await sample.faults([]);
  await landing.click();
  await page.getByRole('option', { name: 'Dashboard - Travel' }).click();
  await expect(page.getByText('Saved')).toBeVisible();
  await page.reload();
  await expect(landing).toHaveText('Dashboard - Travel');
  const saved = (await sample.calls()).findLast(({ name }) => name === 'settings/UpdatePrivateInfo');
  expect(saved?.data).not.toHaveProperty('theme');

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Log Out' }).click();
  await signIn(page);
  await expect(page).toHaveURL(/\/dashboard\/user_Travel/);
});

test('on the free plan, a tap anywhere on a card opens the offer', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'firm');
  await page.goto('/settings/preferences');
  const text = await page.getByText('Keep the page that you open most within reach.').boundingBox();
  await page.mouse.click((text?.x ?? 0) + 5, (text?.y ?? 0) + (text?.height ?? 0) - 5);
  await expect(page.getByRole('dialog')).toContainText('Premium');
});
