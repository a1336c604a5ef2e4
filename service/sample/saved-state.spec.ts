/*
 * Checks that the state survives in a file, and what happens to it when the file is busy or holds
 * older data. A test changes the shared `state`, saves it, calls `reset` to wipe the memory, and
 * makes a second `SavedState` on the same path, whose constructor reads the rows back into
 * `state`. As all tests work on that one `state`, each starts it afresh. The last test needs no
 * file: it looks at what `reset` does to visits.
 */
import { expect, test } from '@playwright/test';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { priceAt } from '../accounts/stocks.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { dayFromNow, setClock } from '../core/clock.ts';
import { signIn, visitOf } from '../people/visits.ts';
import { securities } from '../seed/stocks.ts';
import { state } from '../state.ts';
import { reset } from './reset.ts';
import { SavedState } from './saved-state.ts';
import { start } from './test-steps.ts';

test('members, visits and the date are there again after the service has ended, however it ended', async ({}, info) => {
  const path = join(info.outputDir, 'state.db');
  await mkdir(info.outputDir, { recursive: true });
  start('2026-12-24');
  const [first, second] = state.members;
  if (!first || !second) throw new Error('The sample has no members');

  // The constructor takes the layout and saves everybody. The changes below come after it, so the
  // new keys in `privateInfo` and `helpful` don't become part of the layout, and the file still
  // fits fresh data.
  const before = new SavedState(path);
  first.firstName = 'Nia';
  // `Save([first])` alone would renew the member's row but not the one with the transactions,
  // which is written again only for members who were brought up to date. Its text is made during
  // the save, so shortening the list afterwards still counts.
  upToDate(first);
  first.money.transactions.length = 1;
  state.answered.set('call', { body: { id: 7 }, visit: 'v1', until: 8 });
  Object.assign(first.privateInfo, { entries: [1] }); // Looks like a map, but isn't.
  // This member is neither brought up to date nor given to `Save`, so the row from the constructor
  // stays and "Ana" comes back.
  second.firstName = 'Not saved';
  state.helpful['p1'] = true;
  const fund = securities[0];
  const [price, bought] = [fund && priceAt(fund), dayFromNow(0)];
  setClock('2027-03-04T12:00:00');
  const later = fund && priceAt(fund);
  // If the price were the same on both days, the last check of this test would prove nothing about
  // the date.
  expect(later).not.toBe(price);
  before.Save([first]);

  // Memory and clock are both set back, so that whatever is found below can only come from the
  // file.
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
  // Holds the write lock, so `Save` waits for its timeout of 3 seconds and then throws. The list
  // of changed members is cleared only after a successful write, so the first member is still on
  // it when the second is saved.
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
  // Both rounds use the same file. The first finds it empty and leaves "Nia" in it; the second has
  // one more field, so the saved rows are dropped and the name is "Maya" again.
  for (const added of [{}, { added: 'a field' }]) {
    reset();
    const [first] = state.members;
    if (!first) throw new Error('The sample has no members');
    // This has to come before the constructor, which takes the layout.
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
  // Missing subcategories are added at the end, so the order can match `names` only because the
  // last one is removed here.
  home.group.pop();
  Object.assign(first, { savings: 900 });
  const [rule] = first.money.rules;
  if (!rule) throw new Error('The sample has no rules');
  const rules = first.money.rules.length;
  // Another spelling of the same merchant: lower case and a hyphen at the end. Reading has to
  // merge the two rules, which brings the count back to `rules`.
  first.money.rules.push({ ...rule, qfDisplayMerchantName: `${rule.qfDisplayMerchantName.toLowerCase()}-` });
  saved.SaveAll();

  reset();
  new SavedState(path);
  // Reading puts new objects into `state`, so the member has to be looked up again; `first` is
  // still the old one.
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
  // A shallow copy is enough, because `reset` finds the member of a visit by `privateId`, and no
  // fresh member has this one.
  const joined = { ...first, privateId: '999999' };
  state.members.push(joined);
  const visits = [first, joined].map((member) => {
    const visit = visitOf(undefined);
    signIn(visit, member, true);
    return visit;
  });
  // The visits are changed in place, so the objects gathered above show the result.
  reset();
  expect(visits.map(({ session }) => session?.member)).toEqual([first.privateId, undefined]);
});
