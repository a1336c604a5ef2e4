import { expect, test } from '@playwright/test';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { priceAt } from '../service/accounts/stocks.ts';
import { dayFromNow, setClock } from '../service/core/clock.ts';
import { SavedState } from '../service/core/saved-state.ts';
import { reset, state } from '../service/core/state.ts';
import { securities } from '../service/seed/stocks.ts';

test('members, visits and the date are there again after the service has ended, however it ended', async ({}, info) => {
  const path = join(info.outputDir, 'state.db');
  await mkdir(info.outputDir, { recursive: true });
  const [first, second] = state.members;
  if (!first || !second) throw new Error('The sample has no members');

  const before = new SavedState(path);
  first.firstName = 'Nia';
  first.money.receipts = { 'r1.png': { type: 'image/png', base64: 'aW5r' } };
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
  expect(state.members[0]?.money.receipts).toEqual({ 'r1.png': { type: 'image/png', base64: 'aW5r' } });
  expect(state.helpful).toEqual({ p1: true });
  expect(dayFromNow(0)).toBe('2027-03-04');
  expect(fund && [priceAt(fund, bought), priceAt(fund)]).toEqual([price, later]);
});
