import { expect, test } from '@playwright/test';
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { DatabaseSync } from 'node:sqlite';
import { priceAt } from '../service/accounts/stocks.ts';
import { upToDate } from '../service/calls/up-to-date.ts';
import { dayFromNow, setClock } from '../service/core/clock.ts';
import { SavedState } from '../service/sample/saved-state.ts';
import { reset } from '../service/sample/reset.ts';
import { state } from '../service/state.ts';
import { signIn as signInTo, visitOf } from '../service/people/visits.ts';
import { securities } from '../service/seed/stocks.ts';
import { signIn } from './sample.ts';

test('members, visits and the date are there again after the service has ended, however it ended', async ({}, info) => {
  const path = join(info.outputDir, 'state.db');
  await mkdir(info.outputDir, { recursive: true });
  reset();
  const [first, second] = state.members;
  if (!first || !second) throw new Error('The sample has no members');

  const before = new SavedState(path);
  first.firstName = 'Nia';
  upToDate(first);
  first.money.transactions.length = 1;
  state.answered.set('call', { body: { id: 7 }, visit: 'v1', until: 8 });
  Object.assign(first.privateInfo, { entries: [1] }); // Looks like a map, but isn't.
  second.firstName = 'Not saved';
  state.helpful['p1'] = true;
  const fund = securities[0];
  const [price, bought] = [fund && priceAt(fund), dayFromNow(0)];
  setClock('2027-03-04T12:00:00');
  const later = fund && priceAt(fund);
  expect(later).not.toBe(price);
  before.Save([first]);

  reset();
  setClock(new Date().toISOString());
  new SavedState(path);
  expect(state.members.map(({ firstName }) => firstName).slice(0, 2)).toEqual(['Nia', 'Ana']);
  expect(state.members[0]?.money.transactions).toHaveLength(1);
  expect(state.answered.get('call')).toEqual({ body: { id: 7 }, visit: 'v1', until: 8 });
  expect(state.members[0]?.privateInfo).toHaveProperty('entries', [1]);
  expect(state.helpful).toEqual({ p1: true });
  expect(dayFromNow(0)).toBe('2027-03-04');
  expect(fund && [priceAt(fund, bought), priceAt(fund)]).toEqual([price, later]);
});

test('what could not be saved while the file was in use is saved with the next change', async ({}, info) => {
  const path = join(info.outputDir, 'state.db');
  await mkdir(info.outputDir, { recursive: true });
  reset();
  const saved = new SavedState(path);
  const [first, second] = state.members;
  if (!first || !second) throw new Error('The sample has no members');
  const other = new DatabaseSync(path);
  other.exec('BEGIN IMMEDIATE');
  first.firstName = 'Nia';
  expect(() => saved.Save([first])).toThrow('locked');
  other.exec('ROLLBACK');
  second.firstName = 'Bea';
  saved.Save([second]);

  reset();
  new SavedState(path);
  expect(state.members.map(({ firstName }) => firstName).slice(0, 2)).toEqual(['Nia', 'Bea']);
});

test('data from before a field was added, anywhere in a record, gives way to fresh data', async ({}, info) => {
  const path = join(info.outputDir, 'state.db');
  await mkdir(info.outputDir, { recursive: true });
  for (const added of [{}, { added: 'a field' }]) {
    reset();
    const [first] = state.members;
    if (!first) throw new Error('The sample has no members');
    Object.assign(first.report.userData, added);
    const saved = new SavedState(path);
    expect(state.members[0]?.firstName).toBe('Maya');
    first.firstName = 'Nia';
    saved.Save([first]);
  }
});

test('members whom an earlier version has saved keep their savings, get the categories that were added since, and have one rule for each merchant', async ({}, info) => {
  const path = join(info.outputDir, 'state.db');
  await mkdir(info.outputDir, { recursive: true });
  reset();
  const saved = new SavedState(path);
  const [first] = state.members;
  const home = first?.money.categories.find(({ userCategoryName }) => userCategoryName === 'Home');
  if (!first || !home) throw new Error('The sample has no member with a home');
  const names = home.group.map(({ userCategoryName }) => userCategoryName);
  home.group.pop();
  Object.assign(first, { savings: 900 });
  const [rule] = first.money.rules;
  if (!rule) throw new Error('The sample has no rules');
  const rules = first.money.rules.length;
  first.money.rules.push({ ...rule, qfDisplayMerchantName: `${rule.qfDisplayMerchantName.toLowerCase()}-` });
  saved.SaveAll();

  reset();
  new SavedState(path);
  const [member] = state.members;
  const now = member?.money.categories.find(({ userCategoryName }) => userCategoryName === 'Home');
  expect(now?.group.map(({ userCategoryName }) => userCategoryName)).toEqual(names);
  expect(member?.quillmark.savings).toBe(900);
  expect(member?.money.rules).toHaveLength(rules);
});

test('after a new beginning, the sample members are still signed in, and nobody else is', () => {
  reset();
  const [first] = state.members;
  if (!first) throw new Error('The sample has no members');
  const joined = { ...first, privateId: '999999' };
  state.members.push(joined);
  const visits = [first, joined].map((member) => {
    const visit = visitOf(undefined);
    signInTo(visit, member, true);
    return visit;
  });
  reset();
  expect(visits.map(({ session }) => session?.member)).toEqual([first.privateId, undefined]);
});

/** Starts a service that saves its state, and waits for its address. */
async function serve(path: string, port = '0'): Promise<{ service: ChildProcess; address: string }> {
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

  before.service.kill('SIGKILL');
  await once(before.service, 'exit');
  const after = await serve(path, new URL(before.address).port);
  await page.reload();
  await row.getByRole('button').first().click();
  await page.getByRole('button', { name: 'Open sign-in.png' }).click();
  const receipt = page.getByRole('img', { name: 'sign-in.png' });
  await expect(receipt).toBeVisible();
  await expect(receipt).not.toHaveJSProperty('naturalWidth', 0);

  await page.goto(`${after.address}/__sample`);
  await expect(day).toHaveText(second);
  page.once('dialog', (question) => question.accept());
  await page.getByRole('button', { name: 'Begin anew' }).click();
  await expect(day).toHaveText(first);
  await page.goto(`${after.address}/transactions`);
  await expect(page.locator('transaction-item').first()).toBeVisible();
  await expect(row).toHaveCount(0);
  after.service.kill();
});
