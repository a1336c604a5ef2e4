/*
 * Makes pages fail in different ways and checks that each failure names its cause and offers only
 * a step that can help. Wrong addresses lead back to a list, a refused request shows a contact
 * link, and a lost connection can be retried. Faults are set through the sample and stay until
 * they are lifted, so each case ends by clearing them before the next one starts.
 */
import { expect } from '@playwright/test';
import { go, signIn, test } from './sample.ts';

test('a page that can’t open says why, and offers a step that helps', async ({ signedIn: page, sample }) => {
  const failure = page.getByRole('alert');
  const retry = page.getByRole('button', { name: 'Retry' });
  const overview = page.getByRole('link', { name: 'Back to Overview' });

  for (const [address, text, list] of [
    ['/d/99999', 'Page not found', '/credit-cards'],
    ['/best-nothing', 'Page not found', '/best-credit-cards'],
    ['/luck-calculator', 'Page not found', '/calculators'],
    ['/accounts/nothing', /account/, '/accounts'],
    ['/news/99999', /no longer available/, '/news'],
  ] as const) {
    await page.goto(address);
    // A string has to match the whole heading, a pattern only a part of it.
    await expect(failure.getByRole('heading'), address).toHaveText(text);
    // Asking again for something that doesn't exist can't succeed, so no retry is offered.
    await expect(retry, address).toBeHidden();
    await overview.click();
    await expect(page, address).toHaveURL(list);
  }

  const accounts = page.getByRole('heading', { level: 1, name: 'Accounts' });
  await page.goto('/accounts');
  await expect(accounts).toBeVisible();
  // The fault is set only after Accounts has appeared, so that it meets the move to the budget and
  // not the first page.
  await sample.faults([{ name: '*', status: 403, times: 99 }]);
  await go(page, '/budget');
  await expect(page.getByText(/^Ray ID: \S+|IP Address/)).toBeVisible();
  await expect(page.getByRole('link', { name: 'email us' })).toHaveAttribute('href', /^mailto:/);
  await expect(retry).toBeHidden();
  await sample.faults([]);

  await page.goto('/accounts');
  await expect(accounts).toBeVisible();
  await sample.gone({ gone: true });
  await go(page, '/budget');
  await expect(failure).toContainText('Connection could not be established');
  await sample.gone({ gone: false });
  // The connection is back before the button is pressed, and the same page has to recover without
  // being opened anew.
  await retry.click();
  await expect(page.getByRole('heading', { level: 1, name: 'Budget' })).toBeVisible();
});

test('a visitor with a blocked address learns it at the sign-in', async ({ page, sample }) => {
  await page.goto('/');
  // The form has to be there before every call is refused, since the refusal should answer the
  // sign-in itself.
  await page.getByLabel('Email').waitFor();
  await sample.faults([{ name: '*', status: 403, times: 99 }]);
  await page.getByLabel('Email').fill('member@quill.test');
  await page.getByLabel('Password', { exact: true }).fill('Quill-Fin7');
  await page.getByRole('button', { name: 'Log In' }).click();
  await expect(page.getByRole('link', { name: 'email us' })).toBeVisible();
  await sample.faults([]);
  await page.goto('/');
  await signIn(page);
});

test('visitors whose browser lets no website store anything can look around', async ({ page }) => {
  // This is source text because it is pasted into the script below. The getter throws on every
  // read, as browsers do when storage is denied.
  const blocked = "{ configurable: true, get() { throw new DOMException('Denied', 'SecurityError'); } }";
  // Init scripts run before the page's own scripts, so even the app's first access to storage
  // fails.
  await page.addInitScript(`for (const name of ['localStorage', 'sessionStorage'])
    Object.defineProperty(window, name, ${blocked});`);
  await page.goto('/calculators');
  await expect(page.getByRole('heading', { name: 'Calculators', level: 1 })).toBeVisible();
});
