import type { AccountRule, AlertAccount, AlertKind, AlertRule, AlertRules } from '../../../../contract/monitoring.ts';

export type Kind = 'ccRule' | 'chkgRule' | 'svgRule' | 'invstgRule';
export const kinds: { key: Kind; title: string }[] = [
  { key: 'ccRule', title: 'Credit cards' },
  { key: 'chkgRule', title: 'Checking accounts' },
  { key: 'svgRule', title: 'Savings accounts' },
  { key: 'invstgRule', title: 'Investment accounts' },
];

const without_balance = ['Line of Credit', 'Cash_In_Hand', 'Loans', 'Car Loan', 'Home Loan', 'Student Loan', 'Other'];
const offered: Partial<Record<AlertKind, (type: string) => boolean>> = {
  ACCOUNT_BALANCE_ALERT: (type) => !without_balance.includes(type),
  AVAILABLE_SPENDING_ALERT: (type) => type === 'Credit Card' || type === 'Checking',
  INCOME_ALERT: (type) => type === 'Checking',
};

/** The accounts that this kind of alert can apply to. */
export const GetAccounts = (accounts: readonly AlertAccount[], alertType: AlertKind): AlertAccount[] =>
  accounts.filter(({ type }) => offered[alertType]?.(type) ?? true);

export const rulesOf = (rules: AlertRules): AlertRule[] => kinds.flatMap(({ key }) => rules[key] ?? []);
export const isOn = (rules: AlertRules): boolean => rulesOf(rules).some(({ isActive }) => isActive);

/** Makes the same change to the rules of every kind of account, and to those of single accounts. */
export function withAll(
  rules: AlertRules,
  change: Partial<Pick<AlertRule, 'isActive' | 'enabledPush'>>,
  snooze?: { dateSnoozeUntil: string | null },
): AlertRules {
  const changed = kinds.flatMap(({ key }) => (rules[key] ? [[key, { ...rules[key], ...change, ...snooze }]] : []));
  const accountRules = rules.accountRules?.map((rule) => ({ ...rule, ...change }));
  return { ...rules, ...Object.fromEntries(changed), ...(accountRules && { accountRules }) };
}

export type MerchantStatus = 'Active' | 'Snoozed' | 'Inactive';

export function merchantStatus(rules: AlertRules): MerchantStatus {
  if (!isOn(rules)) return 'Inactive';
  return rulesOf(rules).some(({ dateSnoozeUntil }) => dateSnoozeUntil) ? 'Snoozed' : 'Active';
}

/** Removes the end of a pause, unless the alert is paused. */
export const withStatus = (rules: AlertRules, status: MerchantStatus): AlertRules =>
  withAll(rules, { isActive: status !== 'Inactive' }, status === 'Snoozed' ? undefined : { dateSnoozeUntil: null });

const test_pause = 240_000;
const inUTC = (time: number): string => new Date(time).toISOString().slice(0, 23);

/**
 * The end of a pause: the start of that day in UTC, or null if the day is over. Tests get a pause short enough to wait
 * for.
 */
export function snoozeEnd(day: string, now: number, is_test = false): string | null {
  if (is_test) return inUTC(now + test_pause);
  return day < inUTC(now).slice(0, 10) ? null : `${day}T00:00:00.000`;
}

/** An account without a rule of its own starts with the rule for its kind of account. */
export const accountRulesFrom = (rules: AlertRules, accounts: readonly AlertAccount[]): AccountRule[] =>
  accounts.map(({ id, type }) => {
    const known = rules.accountRules?.find(({ accountId }) => accountId === id);
    const kind: Record<string, Kind> = { 'Credit Card': 'ccRule', Checking: 'chkgRule', Savings: 'svgRule' };
    const { isActive = true, comparisonValue = 0, enabledPush = false } = rules[kind[type] ?? 'invstgRule'] ?? {};
    return known ?? { accountId: id, isActive, comparisonValue, enabledPush };
  });
