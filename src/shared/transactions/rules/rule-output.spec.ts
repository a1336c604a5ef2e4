/*
 * Checks the wording of `phrasesOf` by gluing each phrase together and joining the phrases with
 * semicolons.
 */
import { expect, it } from 'vitest';
import type { RuleRecord } from '../../../../contract/rules.ts';
import { phrasesOf } from './rule-output';

/**
 * Does nothing by itself: the names are equal and the category is -1. Without changes, only the
 * fallback phrase "rename to Cafe 12" is left.
 */
const plain: RuleRecord = {
  id: 1,
  qfDisplayMerchantName: 'Cafe 12',
  userDisplayMerchantName: 'Cafe 12',
  userSubcategoryId: -1,
  labels: [],
  ignored: false,
  subscription: false,
};

it.each<[string, Partial<RuleRecord>]>([
  ['rename to Cafe 12', {}],
  ['rename to Coffee', { userDisplayMerchantName: 'Coffee' }],
  ["label as 'A'", { labels: ['A'] }],
  ["label as 'A' and 'B'", { labels: ['A', 'B'] }],
  ["label as 'A', 'B', and 'C'", { labels: ['A', 'B', 'C'] }],
  ["assign Loan as the lender; set to 'ignore'", { accountNameTo: 'Loan', ignored: true }],
])('says "%s"', (text, rule) => {
  const phrases = phrasesOf({ ...plain, ...rule }).map(({ before, value, after = '' }) => before + value + after);
  expect(phrases.join('; ')).toBe(text);
});
