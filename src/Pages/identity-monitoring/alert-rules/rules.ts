import {
  type AccountKind,
  type AccountRule,
  type AlertAccount,
  type AlertChanges,
  type AlertKind,
  type AlertRule,
  type AlertRules,
  ruleOf,
} from '../../../../contract/monitoring.ts';
import { changedFields, isSame } from '../../../shared/util/diff';

export const kinds: { key: AccountKind; title: string }[] = [
  { key: 'ccRule', title: 'Credit cards' },
  { key: 'chkgRule', title: 'Checking accounts' },
  { key: 'svgRule', title: 'Savings accounts' },
  { key: 'invstgRule', title: 'Investment accounts' },
];

const offered: Partial<Record<AlertKind, readonly AccountKind[]>> = {
  ACCOUNT_BALANCE_ALERT: kinds.map(({ key }) => key),
  AVAILABLE_SPENDING_ALERT: ['ccRule', 'chkgRule'],
  INCOME_ALERT: ['chkgRule'],
};

const onlyNotifications: readonly AlertKind[] = [
  'INCOME_ALERT',
  'LARGE_PURCHASE_ALERT',
  'SUSPICIOUS_TRANSACTION_ALERT',
  'BANK_FEE_ALERT',
  'SUBSCRIPTION_ALERT',
  'NEW_TRANSACTION_ALERT',
];
/** Whether guests can change more than on and off. Notifications go to the owner's phone. */
export const hasSettingsForGuests = (alertType: AlertKind): boolean => !onlyNotifications.includes(alertType);

/** The accounts that this kind of alert can apply to. */
export function GetAccounts(accounts: readonly AlertAccount[], alertType: AlertKind): AlertAccount[] {
  const allowed = offered[alertType];
  return accounts.filter(({ kind }) => !allowed || (kind && allowed.includes(kind)));
}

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

/** The rules that differ, each with its changed fields. */
export function changesIn(before: AlertRules, now: AlertRules): AlertChanges {
  const { accountRules: earlier, accountIds: limit = null } = before;
  const changed = kinds.map(({ key }) => [key, changedFields<Partial<AlertRule>>(before[key] ?? {}, now[key] ?? {})]);
  const accountRules = now.accountRules?.filter((rule) => !earlier?.some((other) => isSame(other, rule)));
  return {
    ...Object.fromEntries(changed.filter(([, fields]) => Object.keys(fields ?? {}).length)),
    ...(accountRules?.length && { accountRules }),
    ...(earlier && !now.accountRules && { accountRules: null }),
    ...changedFields({ accountIds: limit }, { accountIds: now.accountIds ?? null }),
  };
}

export type MerchantStatus = 'Active' | 'Snoozed' | 'Inactive';

/** The day on which the alert goes on; empty if it isn't paused, or not anymore. */
export function snoozedUntil(rules: AlertRules, now = Date.now()): string {
  const ends = rulesOf(rules).map(({ dateSnoozeUntil }) => dateSnoozeUntil ?? '');
  return ends.find((end) => Date.parse(`${end}Z`) > now)?.slice(0, 10) ?? '';
}

export function merchantStatus(rules: AlertRules, now?: number): MerchantStatus {
  if (!isOn(rules)) return 'Inactive';
  return snoozedUntil(rules, now) ? 'Snoozed' : 'Active';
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

/** The rules that the accounts follow now. */
export const accountRulesFrom = (rules: AlertRules, accounts: readonly AlertAccount[]): AccountRule[] =>
  accounts.map((account) => {
    const { isActive = true, comparisonValue = 0, enabledPush = false } = ruleOf(rules, account) ?? {};
    return { accountId: account.id, isActive, comparisonValue, enabledPush };
  });
