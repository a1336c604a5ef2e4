/*
 * Checks that review settings survive the way from storage to the page's form and back, and that a
 * change never leaves "some" without a trigger.
 */
import { expect, it } from 'vitest';
import type { ReviewSettings } from '../../../../contract/transactions.ts';
import { changed, choicesOf, storedOf } from './review-choices';

it.each<Omit<ReviewSettings, 'excludedMerchants'>>([
  { requireMode: 'NONE' },
  { requireMode: 'ALL' },
  { requireMode: 'ALL_EXCEPT_RULE_APPLIED' },
  { requireMode: 'ALL_EXCEPT_EXCLUDED_MERCHANTS', reviewOnly: ['newMerchant'] },
  { requireMode: 'ALL_EXCEPT_RULE_APPLIED_AND_EXCLUDED_MERCHANTS', reviewOnly: ['transcationWithUncategorized'] },
])('%j is stored as it was read', (stored) => {
  // The list of merchants is left out of the result, so it is added only for reading.
  expect(storedOf(choicesOf({ ...stored, excludedMerchants: [] }))).toEqual(stored);
});

// With NONE, a list that isn't empty is what turns the exclusion on, so switching to "all"
// restores it.
it('merchants that were excluded stay so after a time without reviews', () => {
  const none = choicesOf({ requireMode: 'NONE', excludedMerchants: ['Metro Transit'] });
  expect(storedOf(changed(none, 'mode', 'all'))).toEqual({ requireMode: 'ALL_EXCEPT_EXCLUDED_MERCHANTS' });
});

/**
 * An empty reviewOnly still counts as "some", which gives a base with all triggers off.
 */
const some = choicesOf({ requireMode: 'ALL', excludedMerchants: [], reviewOnly: [] });
it.each([
  ['newMerchant', 'transcationWithUncategorized'],
  ['transactionWithAlert', 'transcationWithUncategorized'],
  ['transcationWithUncategorized', 'newMerchant'],
] as const)('without %s as the last one, %s comes back', (last, back) => {
  expect(changed({ ...some, [last]: true }, last, false)).toEqual({ ...some, [back]: true });
});

it('a trigger can be turned off while another is on, and "some" starts with one trigger', () => {
  const two = { ...some, newMerchant: true, transactionWithAlert: true };
  expect(changed(two, 'newMerchant', false)).toEqual({ ...some, transactionWithAlert: true });
  // No trigger is on in the base, so uncategorized transactions are chosen as the default.
  expect(changed({ ...some, mode: 'all' }, 'mode', 'some')).toEqual({ ...some, transcationWithUncategorized: true });
});
