/*
 * Drives the sample app in a browser against a service process of its own, to show what outlasts a
 * sudden end of that process. The test buys something with a receipt, kills the process, starts
 * another on the same state file and port, and reads everything back through the page that stayed
 * open. At the end it resets the sample and checks that the purchase is gone. Both processes share
 * nothing but the file, so whatever the second one shows was written before the first one died.
 */
import { expect, test } from '@playwright/test';
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { signIn } from './sample.ts';

/** Starts a service that saves its state, and waits for its address. */
async function serve(path: string, port = '0'): Promise<{ service: ChildProcess; address: string }> {
  // Port 0 lets the system choose a free port, so the real address has to be read from the piped
  // output.
  const service = spawn(process.execPath, ['service/server.ts', '--keep', path, '--port', port], {
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  for await (const line of createInterface(service.stdout)) {
    const [address] = /http:\S+/.exec(line) ?? [];
    if (address) return { service, address };
  }
  throw new Error('The service ended before it was ready');
}

test('a purchase and its receipt survive a crash of the service, until the sample begins anew', async ({
  page,
}, info) => {
  const path = join(info.outputDir, 'state.db');
  await mkdir(info.outputDir, { recursive: true });
  const row = page.locator('transaction-item').filter({ hasText: 'Ferry Kiosk' });
  const day = page.getByRole('heading', { level: 2 }).first();
  const before = await serve(path);
  await page.goto(`${before.address}/__sample`);
  const first = await day.innerText();
  await page.getByRole('button', { name: 'Next day' }).click();
  await expect(day).not.toHaveText(first);
  const second = await day.innerText();

  await page.goto(before.address);
  await signIn(page);
  await page.getByRole('link', { name: 'Transactions' }).first().click();
  await page.getByRole('button', { name: 'Add a transaction' }).click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await form.getByLabel('Amount').pressSequentially('12.5');
  await form.getByLabel('Merchant Name').pressSequentially('Ferry Kiosk');
  await form.getByRole('combobox', { name: 'Category' }).click();
  await page.getByRole('button', { name: 'Groceries', exact: true }).click();
  await form.getByRole('combobox', { name: 'Account' }).click();
  await page.getByRole('option', { name: 'Cash', exact: true }).click();
  await form.locator('input[type=file]').setInputFiles('docs/sign-in.png');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(row).toContainText('$12.50');

  // SIGKILL can't be caught, so the service gets no chance to save on its way out.
  before.service.kill('SIGKILL');
  await once(before.service, 'exit');
  // The old port keeps the origin the same, so the open page can reload and its cookies and
  // storage still apply.
  const after = await serve(path, new URL(before.address).port);
  await page.reload();
  await row.getByRole('button').first().click();
  await page.getByRole('button', { name: 'Open sign-in.png' }).click();
  const receipt = page.getByRole('img', { name: 'sign-in.png' });
  await expect(receipt).toBeVisible();
  // A broken image can be visible too, but its natural width is 0.
  await expect(receipt).not.toHaveJSProperty('naturalWidth', 0);

  await page.goto(`${after.address}/__sample`);
  await expect(day).toHaveText(second);
  // The handler must be in place before the click, because Playwright dismisses a dialog that
  // nobody listens for.
  page.once('dialog', (question) => question.accept());
  await page.getByRole('button', { name: 'Begin anew' }).click();
  await expect(day).toHaveText(first);
  await page.goto(`${after.address}/transactions`);
  // A list that is still loading has no rows either, so the count of zero means something only
  // after the first item shows.
  await expect(page.locator('transaction-item').first()).toBeVisible();
  await expect(row).toHaveCount(0);
  after.service.kill();
});
