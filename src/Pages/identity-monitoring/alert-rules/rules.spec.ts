/*
 * Checks the pure functions behind the alert rules: which accounts an alert offers, when a pause
 * ends, and how a status or a change spreads over the rules. The cases share one rule, used for
 * two kinds of account, and a fixed time, so no result depends on the clock.
 */
import { expect, it } from 'vitest';
import type { AlertRule, AlertRules } from '../../../../contract/monitoring.ts';
import { accountRulesFrom, GetAccounts, merchantStatus, snoozeEnd, withAll, withStatus } from './rules';

const rule: AlertRule = {
  isActive: true,
  comparisonValue: 5,
  dateSnoozeUntil: '2026-12-24T00:00:00.000',
  enabledPush: true,
};
const rules: AlertRules = { ccRule: rule, chkgRule: rule };

const ids = ['chkgRule', 'svgRule', 'ccRule', 'invstgRule', 'loan'] as const;
/**
 * The loan has no kind, so it is offered just for alerts that have no list of allowed kinds.
 */
const accounts = ids.map((id) => ({ id, name: id, kind: id === 'loan' ? null : id }));
it.each([
  ['ACCOUNT_BALANCE_ALERT', ['chkgRule', 'svgRule', 'ccRule', 'invstgRule']],
  ['AVAILABLE_SPENDING_ALERT', ['chkgRule', 'ccRule']],
  ['INCOME_ALERT', ['chkgRule']],
  ['BANK_FEE_ALERT', ids],
] as const)('%s offers its accounts', (type, offered) =>
  expect(GetAccounts(accounts, type).map(({ id }) => id)).toEqual(offered),
);

/**
 * 90 minutes before the shared rule's pause ends, as its date is read as UTC.
 */
const now = Date.parse('2026-12-23T22:30:00Z');
// An earlier day gives null, while today still passes because the comparison is strict. The last
// row ignores the day and adds 240,000 ms: 22:30 becomes 22:34.
it.each([
  ['2026-12-22', false, null],
  ['2026-12-23', false, '2026-12-23T00:00:00.000'],
  ['2027-01-04', false, '2027-01-04T00:00:00.000'],
  ['2026-12-22', true, '2026-12-23T22:34:00.000'],
])('a pause until %s (test: %s) ends at %s', (day, is_test, end) => expect(snoozeEnd(day, now, is_test)).toBe(end));

it.each([
  ['Inactive', false, null],
  ['Active', true, null],
  ['Snoozed', true, rule.dateSnoozeUntil],
] as const)('%s: for all kinds of accounts', (status, isActive, dateSnoozeUntil) => {
  const changed = withStatus(rules, status);
  expect(changed).toEqual({ ccRule: { ...rule, isActive, dateSnoozeUntil }, chkgRule: changed.ccRule });
  expect(merchantStatus(changed, now)).toBe(status);
});

// At exactly midnight the end is no longer later than now, so the pause counts as over.
it('an alert is active again once its pause is over', () =>
  expect(merchantStatus(rules, Date.parse('2026-12-24T00:00:00Z'))).toBe('Active'));

it('single accounts follow changes to all accounts, and start with the rule for their kind', () => {
  const [checking, savings] = accountRulesFrom({ chkgRule: rule }, accounts);
  expect([checking?.comparisonValue, savings?.comparisonValue]).toEqual([5, 0]);
  const changed = withAll({ ...rules, accountRules: [{ accountId: 'a', ...rule }] }, { enabledPush: false });
  expect([changed.ccRule?.enabledPush, changed.accountRules?.[0]?.enabledPush]).toEqual([false, false]);
  // The shared rules must stay untouched, as `withAll` returns copies.
  expect(rules.ccRule?.enabledPush).toBe(true);
});
