/*
 * Checks the functions behind editing a transaction: what is saved, what becomes a rule for its
 * merchant, how a rule's effect is put into words, what is suggested and which fields are wrong.
 * Most of them compare an old record with an edited one, so the cases spread a base record and
 * change a few fields. An empty object or null means that there is nothing to save, suggest or
 * turn into a rule.
 */
import { expect, test } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { changesOf, changeTexts, errorsOf, isChangedBy, ruleChanges, ruleOf, suggestionFor } from './edit-changes';

const record = {
  userDisplayMerchantName: 'A',
  amount: 5,
  labels: ['Trip'],
  note: '',
  ignored: false,
} as TransactionRecord;

test('only changed fields are saved', () => {
  // The clone has a new `labels` array with the same content, so lists must be compared by
  // content, not by identity.
  expect(changesOf(record, structuredClone(record))).toEqual({});
  const edited = { ...record, labels: [], ignored: true, userOpened: true };
  // `userOpened` differs too but is not sent. `began` carries the labels from before the edit.
  expect(changesOf(record, edited)).toEqual({ labels: [], ignored: true, began: { labels: ['Trip'] } });
});

test('cleared fields are sent as empty values, missing fields are not sent', () => {
  const paid = { ...record, accountIdTo: '2', goalId: 1 };
  // JSON drops undefined values, so clearing needs an explicit one: an empty string for the
  // account, null for the goal.
  expect(changesOf(paid, { ...paid, accountIdTo: undefined, goalId: undefined })).toEqual({
    accountIdTo: '',
    goalId: null,
  });
  // An empty list and an absent one count as equal, so nothing is sent.
  expect(changesOf(record, { ...record, attachments: [], accountIdTo: undefined })).toEqual({});
});

test('a rule contains only changes that make sense for other transactions', () => {
  const old = { ...record, qfDisplayMerchantName: 'Shop', userSubcategoryId: 1 };
  // The values of a rule that sets nothing; -1 stands for no category.
  const nothing = { userDisplayMerchantName: '', userSubcategoryId: -1, labels: [], ignored: false };
  // A note and a removed label don't carry over to other transactions, so no rule is left.
  expect(ruleOf(old, { ...old, note: 'Once', labels: [] })).toBeNull();
  // Only the added label goes into the rule, not "Trip", which was there before.
  expect(ruleOf(old, { ...old, userSubcategoryId: 7, labels: ['Trip', 'Food'] })).toEqual({
    ...nothing,
    qfDisplayMerchantName: 'Shop',
    userSubcategoryId: 7,
    labels: ['Food'],
  });
  // The lender of a debt payment belongs to its category.
  const loan = { ...nothing, qfDisplayMerchantName: 'Shop', userSubcategoryId: 1, accountIdTo: 'loan' };
  expect(ruleOf(old, { ...old, accountIdTo: 'loan' }, 'debt')).toEqual(loan);
  // What becomes a transfer goes to the same account, or comes from there.
  const broker = { ...nothing, qfDisplayMerchantName: 'Shop', userSubcategoryId: 7, accountIdFrom: 'broker' };
  const moved = { ...old, userSubcategoryId: 7 };
  // Either direction ends up as `accountIdFrom` in the rule.
  expect(ruleOf(old, { ...moved, accountIdTo: 'broker' }, 'transfer')).toEqual(broker);
  expect(ruleOf(old, { ...moved, accountIdFrom: 'broker' }, 'transfer')).toEqual(broker);
  expect(ruleOf(old, { ...old, accountIdTo: 'savings' })).toBeNull();
  // Category 1 is listed although the old record has it already, while the empty name and labels
  // are left out.
  expect(ruleChanges(old, loan)).toEqual({ userSubcategoryId: 1, accountIdTo: 'loan' });
});

test('an edit adds to the existing rule of its merchant, and says what it changes', () => {
  const rule = {
    qfDisplayMerchantName: 'Shop',
    userDisplayMerchantName: '',
    userSubcategoryId: 7,
    labels: ['Trip'],
    ignored: false,
  };
  // The labels are merged without duplicates: "Trip" is in both lists and appears once.
  expect(ruleChanges({ labels: ['Food', 'Trip'] }, rule)).toEqual({ userSubcategoryId: 7, labels: ['Food', 'Trip'] });
  const pets = { ...record, userDisplayMerchantName: 'The Shop', userSubcategoryName: 'Pets' };
  const others = [pets, pets];
  // Both records would give the same text, which is listed once.
  expect(changeTexts(rule, others, 'Groceries')).toEqual(['Pets → Groceries', '+ Trip']);
  const renamed = { ...rule, userDisplayMerchantName: 'Deli', userSubcategoryId: -1, labels: [], ignored: true };
  expect(changeTexts(renamed, others, '')).toEqual(['The Shop → Deli', 'Ignored']);
  const sorted = { ...rule, labels: [] };
  // Without labels or a name in the rule, only the category can differ: 6 would become 7, and 7 is
  // already right.
  expect([6, 7].map((id) => isChangedBy(sorted, { ...pets, userSubcategoryId: id }))).toEqual([true, false]);
});

test('an unchanged transaction gets name and category suggested from others of its merchant', () => {
  // The user's name and category equal the `qf` ones, which marks the transaction as unchanged.
  const synced = {
    id: '1',
    userDisplayMerchantName: 'SQ MARKET',
    qfDisplayMerchantName: 'SQ MARKET',
    userSubcategoryId: 1,
    userSubcategoryName: 'Uncategorized',
    qfDisplaySubcategoryId: 1,
  };
  const sorted = { ...synced, id: '2', userSubcategoryId: 7, userSubcategoryName: 'Groceries' };
  const named = { ...synced, id: '3', userDisplayMerchantName: 'Farm stand' };
  // Name and category may come from different records: the name from 3, the category from 2.
  expect(suggestionFor(synced, [synced, sorted, named])).toEqual({ name: 'Farm stand', category: ['Groceries', 7] });
  expect(suggestionFor(sorted, [synced, sorted])).toEqual({});
  const replaced = { ...sorted, id: '4', qfDisplaySubcategoryId: 7 };
  // Category 7 is its own default here, so it counts as unchanged, but the other record offers
  // nothing different.
  expect(suggestionFor(replaced, [replaced, sorted])).toEqual({});
  const part = { ...sorted, userDisplayMerchantName: 'For Ben', parentId: '5' };
  // A record with a `parentId` is no model for others, so neither its name nor its category is
  // suggested.
  expect(suggestionFor(synced, [synced, part])).toEqual({});
});

test.each([
  ['A', 5, '2026-12-21', []],
  [' ', 5, '2026-12-21', ['userDisplayMerchantName']],
  ['x'.repeat(100), 5, '2026-12-21', []],
  ['x'.repeat(101), 0, '', ['userDisplayMerchantName', 'amount', 'transactionDatetime']],
])('%s for %d on "%s": %j is wrong', (userDisplayMerchantName, amount, transactionDatetime, wrong) => {
  // A name of only spaces counts as empty, and 100 characters is the longest that passes.
  expect(Object.keys(errorsOf({ userDisplayMerchantName, amount, transactionDatetime }))).toEqual(wrong);
});
