/*
 * Tests how recurring payments are sorted within a group and which group they belong to. Small
 * builders fill in the required fields, so a case states only what matters to it, and the order is
 * compared by name.
 */
import { expect, it } from 'vitest';
import type { RuleRecord } from '../../../../contract/rules.ts';
import { groupOf, Rearrange } from './recurring-groups';

/**
 * The defaults describe a payment without a date, a type or an end.
 */
const rule = (name: string, more: Partial<RuleRecord>): RuleRecord => ({
  id: 1,
  qfDisplayMerchantName: name,
  userDisplayMerchantName: name,
  userSubcategoryId: -1,
  labels: [],
  ignored: false,
  subscription: true,
  ...more,
});
const names = (rules: RuleRecord[]): string[] => rules.map((entry) => entry.userDisplayMerchantName);

it('lists payments without a date first, then late ones', () => {
  // 'late' comes before 'next' although its date is three days later, because being overdue is
  // compared before the date. A null date and a missing one are equal, so those two keep the order
  // they have here.
  const rules = [
    rule('later', { subscriptionNextPaymentDate: '2027-01-20' }),
    rule('next', { subscriptionNextPaymentDate: '2027-01-02' }),
    rule('late', { subscriptionNextPaymentDate: '2027-01-05', subscriptionPaymentOverdue: true }),
    rule('unknown', { subscriptionNextPaymentDate: null }),
    rule('unknown too', {}),
  ];
  expect(names(Rearrange(rules, 'bills'))).toEqual(['unknown', 'unknown too', 'late', 'next', 'later']);
});

it('lists ended payments by their end, the latest first', () => {
  // Without an end the value counts as 0, which puts 'never said' behind 2 and 1.
  const ended = (name: string, inactive_date_raw?: number): RuleRecord =>
    rule(name, { isInactive: true, recurringData: { reminder: false, interval: '', date: '', inactive_date_raw } });
  expect(names(Rearrange([ended('never said'), ended('old', 1), ended('new', 2)], 'inactive'))).toEqual([
    'new',
    'old',
    'never said',
  ]);
});

it('groups all ended payments, whatever their type', () => {
  // The end is tested before the type, otherwise this would be 'income'.
  expect(groupOf(rule('', { subscriptionType: 'INCOME', isInactive: true }))).toBe('inactive');
  expect(groupOf(rule('', { subscriptionType: 'INCOME' }))).toBe('income');
  expect(groupOf(rule('', { subscriptionType: 'BILL' }))).toBe('bills');
  expect(groupOf(rule('', {}))).toBe('subs');
});
