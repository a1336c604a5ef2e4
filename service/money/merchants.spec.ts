/*
 * Checks that what a member enters for a merchant, such as a name, details, a bucket or a bill,
 * stays with this merchant when more purchases arrive. Most tests take a sample member from start,
 * bring in purchases through takeIn or add, change the merchant or a rule, and then bring in more
 * or read the result. Purchases have two names here: qfDisplayMerchantName, which renaming leaves
 * alone, and userDisplayMerchantName, which is shown. The order of the steps matters, because a
 * later purchase has to pick up what was chosen before it arrived.
 */
import { randomUUID } from 'node:crypto';
import { expect, test } from '@playwright/test';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { estimate } from '../credit/simulate.ts';
import { memberNamed } from '../handlers/ask-as.ts';
import type { Bucket } from '../records/money-records.ts';
import { roles } from '../records/money-categories.ts';
import { transaction } from '../records/money-transaction.ts';
import { blankTransaction, start } from '../sample/test-steps.ts';
import { cashId } from '../seed/money.ts';
import { changeBill } from './bills.ts';
import { amountOf } from './due.ts';
import { beginBuckets, movedTo } from './budget-buckets.ts';
import { add, edit, takeIn } from './intake.ts';
import type { Source } from './known-merchants.ts';
import { changeMerchant, linkMerchant, merchantDetails } from './merchants.ts';
import { recordOf } from './recurring.ts';
import { exclude } from './review.ts';
import { addRule, makeRecurring } from './rules.ts';
import { search } from './search.ts';
import { change } from './transactions.ts';

// All records inherit something under these names.
for (const name of ['__proto__', 'constructor'])
  test(`what a member enters for "${name}" reaches nobody else`, () => {
    // On a plain object, a lookup of these names finds Object.prototype or the Object function
    // instead of nothing. Anything written to what was found would then be there for every member.
    const self = start('2026-12-24');
    const other = memberNamed('sharer');
    const merchant = { userDisplayMerchantName: name };
    const purchase = { id: name, transactionDatetime: '2026-12-01T12:00:00', amount: 5, accountId: '' };
    // Both members get a purchase with this name, so that merchantDetails finds a merchant for
    // either of them.
    for (const { money } of [self, other]) money.transactions.unshift(transaction(name, purchase));
    // Besides the other member's details, this lists the own keys of Object and Object.prototype,
    // where a stray write would leave a new key. It is a function because it has to read them
    // again after the changes.
    const others = () => [merchantDetails(other, merchant), [Object, Object.prototype].map(Reflect.ownKeys)];
    const before = others();

    const details = { phone: '5185550199', notes: 'Closed on Mondays', rating: 4 };
    // The same text goes into three functions that store something for it: as a merchant name, as
    // the second argument of changeBill and as an account in an estimate.
    changeMerchant(self, merchant, details);
    changeBill(self, name, { subscriptionSendReminder: true });
    estimate(self, { changeLimit: { account: name, amount: 1 } });

    // Without this check, the test would also pass if nothing had been stored at all.
    expect(merchantDetails(self, merchant)).toMatchObject(details);
    expect(others()).toEqual(before);
  });

test('a merchant keeps its new name, however its next purchase arrives', () => {
  const self = start('2026-12-24');
  // Inside this test, this takes the place of the imported add. The random id keeps a purchase
  // from being taken for an earlier one, and the two flags follow from the source: a file sets
  // both, a member only userCreated, a bank neither.
  const add = (source: Source, name: string): TransactionRecord => {
    const [added] = takeIn(self, source, [
      transaction(name, {
        id: randomUUID(),
        transactionDatetime: '2026-12-22T12:00:00',
        amount: 5,
        accountId: '',
        userCreated: source !== 'bank',
        imported: source === 'file',
      }),
    ]);
    return added as TransactionRecord;
  };
  const shown = (source: Source, name: string): string => add(source, name).userDisplayMerchantName;

  // Linking also renames the merchant to the name of its company, so the three spellings below
  // must all arrive as "Greenleaf Market Co-op".
  linkMerchant(self, { userDisplayMerchantName: 'Greenleaf Market' });
  expect([
    shown('bank', 'Greenleaf Market'),
    shown('file', 'GREENLEAF MARKET ALBANY NY'),
    shown('member', 'greenleaf market'),
  ]).toEqual(Array(3).fill('Greenleaf Market Co-op'));

  // The name of a single purchase isn't the merchant's.
  change(self, add('bank', 'Harbor Coffee').id, { userDisplayMerchantName: 'With Sam' });
  // Only the one purchase is called "With Sam", so this renames that purchase. The next one from
  // Harbor Coffee still arrives under its usual name.
  changeMerchant(self, { userDisplayMerchantName: 'With Sam' }, { name: 'With Samuel' });
  expect(shown('bank', 'Harbor Coffee')).toBe('Harbor Coffee');
  // Now the merchant is addressed by its usual name, so the new name is also for purchases that
  // arrive later.
  changeMerchant(self, { userDisplayMerchantName: 'Harbor Coffee' }, { name: 'The Harbor' });
  expect(shown('bank', 'Harbor Coffee')).toBe('The Harbor');
});

test('a merchant stays in its bucket and out of the review once a bank has named it', () => {
  // This member begins without transactions, so the final list has just the two that are bought
  // here.
  const self = start('2026-12-24', ['empty']);
  const text = 'BLUE BIRD CAFE 0231 ALBANY';
  // Both purchases have the same merchantName. Only the name given to transaction differs, as it
  // does when a bank knows a better one than the file.
  const buy = (source: Source, name: string, day: string): void => {
    const facts = { transactionDatetime: `${day}T12:00:00`, amount: 20, accountId: '', merchantName: text };
    const from = { userCreated: source === 'file', imported: source === 'file' };
    takeIn(self, source, [transaction(name, { id: day, ...facts, ...from })]);
  };
  buy('file', text, '2026-12-20');
  self.money.review = exclude({ ...self.money.review, requireMode: 'ALL' }, text, true);
  // The buckets have to exist before the next line can take their ids for the move.
  beginBuckets(self);
  const [must, nice] = self.money.plan.buckets as [Bucket, Bucket];
  // The move and the exclusion above are stored under the raw text of the file, not under the name
  // that the bank will send two days later.
  self.money.plan.moves = [{ month: '2026-12', merchant: text, from: nice.id, to: must.id }];
  buy('bank', 'Blue Bird Cafe', '2026-12-22');
  // The purchase from the file has taken on the bank's name as well, so both rows are equal: same
  // name, same bucket, nothing to confirm.
  expect(
    self.money.transactions.map((purchase) => [
      purchase.qfDisplayMerchantName,
      movedTo(self, purchase),
      purchase.needsConfirmation,
    ]),
  ).toEqual(Array(2).fill(['Blue Bird Cafe', must.id, false]));
});

test('two merchants that were given the same name can be told apart again', () => {
  const self = start('2026-12-24');
  const ours = 'Greenleaf Market';
  // Selects by qfDisplayMerchantName, so it still finds these purchases after they were renamed,
  // and collects the names under which they are shown.
  const names = (): Set<string> =>
    new Set(
      self.money.transactions.flatMap(({ qfDisplayMerchantName: name, userDisplayMerchantName: shown }) =>
        name === ours ? shown : [],
      ),
    );
  changeMerchant(self, { userDisplayMerchantName: ours }, { name: 'Harbor Coffee' });
  expect(names()).toEqual(new Set(['Harbor Coffee']));
  const rule = { userSubcategoryId: -1, labels: [], ignored: false };
  // The shown name no longer tells the two merchants apart, so the rule says by
  // qfDisplayMerchantName whose purchases get their own name back.
  addRule(self, { ...rule, qfDisplayMerchantName: ours, userDisplayMerchantName: ours });
  expect(names()).toEqual(new Set([ours]));
});

test('a payment whose merchant gets the name of a bill is for this bill, unless it has one of its own', () => {
  const self = start('2026-12-24', ['empty']);
  const pay = (name: string, day: string, amount: number): TransactionRecord => {
    const facts = { id: `imported-${name}-${day}`, transactionDatetime: `${day}T12:00:00`, amount, accountId: '' };
    const [paid] = takeIn(self, 'file', [transaction(name, { ...facts, userCreated: true, imported: true })]);
    return paid as TransactionRecord;
  };
  // Has one pair for each rule, in the order in which the bills were made: the next date and the
  // amount.
  const next = (): unknown[] =>
    self.money.rules.map((rule) => [recordOf(self, rule).subscriptionNextPaymentDate, amountOf(self, rule)]);
  makeRecurring(self, pay('Insurance', '2026-11-05', 88.2), { subscriptionFrequency: 'MONTHLY', subscriptionDay: '5' });
  makeRecurring(self, pay('ELM MUTUAL', '2026-12-14', 40), { subscriptionFrequency: 'MONTHLY', subscriptionDay: '14' });
  // This merchant has no bill. Once it is called Insurance, its payment of December 5 belongs to
  // the bill of that name.
  pay('OAK ASSURANCE', '2026-12-05', 91.75);
  for (const name of ['ELM MUTUAL', 'OAK ASSURANCE'])
    changeMerchant(self, { userDisplayMerchantName: name }, { name: 'Insurance' });
  // The first bill moves on from November 5 to January 5 and takes the newer amount, 91.75 instead
  // of 88.20. ELM MUTUAL keeps its own bill with day 14 and 40.
  expect(next()).toEqual([
    ['2027-01-05', 91.75],
    ['2027-01-14', 40],
  ]);
  const typed = { ...blankTransaction, transactionDatetime: '2026-12-24T23:59:59' };
  const given = { userDisplayMerchantName: 'Insurance', userSubcategoryId: roles.uncategorized };
  // Three merchants are now shown as Insurance. The amount of 40 is that of the ELM MUTUAL bill,
  // so the entry is assigned to this one.
  const entry = add(self, { ...typed, ...given, amount: 40, accountId: cashId(self.privateId) });
  expect(entry.qfDisplayMerchantName).toBe('ELM MUTUAL');
});

test('merchants that were given the same name share their details, wherever the next purchase is from', () => {
  const self = start('2026-12-31');
  const details = { phone: '5185550199', rating: 4 };
  changeMerchant(self, { userDisplayMerchantName: 'Farmers Market' }, details);
  // The details were stored for Farmers Market. With the rename, they also have to reach the
  // record of the merchant whose name it gets.
  changeMerchant(self, { userDisplayMerchantName: 'Farmers Market' }, { name: 'Greenleaf Market' });
  // Each round makes another merchant the source of the newest purchase, and the details must be
  // the same after both.
  for (const name of ['Greenleaf Market', 'Farmers Market']) {
    const purchase = { id: name, transactionDatetime: '2026-12-30T12:00:00', amount: 5, accountId: '' };
    takeIn(self, 'bank', [transaction(name, purchase)]);
    expect(merchantDetails(self, { userDisplayMerchantName: 'Greenleaf Market' })).toMatchObject(details);
  }
});

test('an entry with the wrong merchant gets the name that is typed, and loses what the wrong rule did', () => {
  const self = start('2026-12-24');
  const typed = { ...blankTransaction, transactionDatetime: '2026-12-24T23:59:59' };
  const { accountId, userSubcategoryId } = self.money.transactions[0] as TransactionRecord;
  const given = { userDisplayMerchantName: 'Riverside Apartments', amount: 45, accountId, userSubcategoryId };
  const entry = add(self, { ...typed, ...given });
  // A rule for the merchant that was typed first has made the entry ignored. The edit below must
  // undo this along with the name.
  expect(entry.ignored).toBe(true);
  edit(self, entry.id, { userDisplayMerchantName: 'Flowers' });
  expect(entry.ignored).toBe(false);
  changeMerchant(self, { userDisplayMerchantName: 'Flowers' }, { name: 'The Flower Shop' });
  // The entry's merchant now has a name of its own, The Flower Shop. A newly typed name must win
  // over it.
  edit(self, entry.id, { userDisplayMerchantName: 'Juniper Bakery' });
  expect(entry.userDisplayMerchantName).toBe('Juniper Bakery');
});

test('a merchant stays the same without the marks in its name, and its bill gets the corrected spelling', () => {
  const self = start('2026-12-24');
  const pay = (userDisplayMerchantName: string, day: string): TransactionRecord => {
    const typed = { ...blankTransaction, amount: 30, userSubcategoryId: roles.uncategorized };
    const accountId = cashId(self.privateId);
    return add(self, { ...typed, userDisplayMerchantName, transactionDatetime: `${day}T23:59:59`, accountId });
  };
  const first = pay('joes gym', '2026-11-20');
  makeRecurring(self, first, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  // Corrects the spelling with a typographic apostrophe, after the bill was made under the plain
  // one.
  edit(self, first.id, { userDisplayMerchantName: 'Joe’s Gym' });
  // Without marks, "joes-gym" and "Joe’s Gym" are the same, so the new entry gets the corrected
  // spelling and pays the bill, which moves on to January 20.
  expect(pay('joes-gym', '2026-12-20').userDisplayMerchantName).toBe('Joe’s Gym');
  const [bill] = self.money.rules.filter(({ userDisplayMerchantName: name }) => name === 'Joe’s Gym');
  expect(bill && recordOf(self, bill).subscriptionNextPaymentDate).toBe('2027-01-20');
  pay('Chick-fil-A', '2026-12-22');
  pay('Café Sol', '2026-12-22');
  pay('J.Crew & Co, Inc.', '2026-12-22');
  // An ampersand equals "and", and dots, commas, spaces and case don't count.
  expect(pay('j crew and co inc', '2026-12-23').userDisplayMerchantName).toBe('J.Crew & Co, Inc.');
  // Two entries each exist for the gym and for J.Crew. A search for "and" alone must find nothing,
  // although it matches the ampersand within a longer text.
  for (const [searchText, count] of [
    ['joes gym', 2],
    ["joe's gym", 2],
    ['Joe’s', 2],
    ['chickfila', 1],
    ['chick fil a', 1],
    ['cafe sol', 1],
    ['jcrew and co', 2],
    ['and', 0],
  ] as const)
    expect(search(self, { searchText }).total).toBe(count);
});
