/*
 * Keeps the list of personal data that is watched for a member, and the rules for their
 * transaction alerts. Typed values are cleaned, checked against the plan and the present list, and
 * compared by their prints; new emails and phone numbers also need the code that was sent to them.
 * One call both reads and updates the list, and answers with its new state. Alert rules are merged
 * with the stored ones and checked before they are saved.
 */
import type { Fields } from '../../contract/calls.ts';
import { encipher } from '../../contract/cipher.ts';
import type {
  AccountKind,
  AlertChanges,
  AlertRules,
  MonitorData,
  MonitoredEntry,
  MonitoredFields,
  MonitorType,
} from '../../contract/monitoring.ts';
import { now } from '../core/clock.ts';
import { isCode, sendCode } from '../people/codes.ts';
import { HttpError, refuse } from '../core/errors.ts';
import { isSearched, monitoredAccounts, searchedAt } from '../credit/monitoring.ts';
import { on } from '../calls/registry.ts';
import { monitored, type MonitoredItem, printOf } from '../seed/identity.ts';
import type { Member, Visit } from '../state.ts';
import { unlocked } from '../core/vault.ts';
import { hasFeature } from '../figures/plan.ts';

/**
 * Maps the lists in a request to the type of their items. The values also serve as the types that
 * a member with monitoring may add, so a new entry here opens that type too.
 */
const fields: Partial<Record<keyof MonitoredFields, MonitorType>> = {
  emails: 'email',
  phones: 'phone',
  creditCards: 'credit_card',
  ids: 'id',
  driversLicenses: 'drivers_license',
  bankAccounts: 'bank_account',
  passwords: 'password',
  passports: 'passport',
  ssns: 'ssn',
};

const isMonitored = (member: Member): boolean => hasFeature(member, 'dark-web-monitoring');
const openTypes = (member: Member): MonitorType[] => (isMonitored(member) ? Object.values(fields) : []);

/**
 * `member` is whose list is shown and `self` is who asks. An item that hasn't been searched
 * reports 0 exposures and no date, whatever is stored for it. `canRemove` follows the same rule as
 * `replace` and `removing`, which both keep the member's own email.
 */
function monitorData(member: Member, self: Member, { fieldKey }: Visit): MonitorData {
  return {
    items: member.monitored.map((item) => {
      const { id, type, shown, number, onMainPage } = item;
      const searched = isSearched(member, item);
      return {
        id,
        type,
        shown,
        // Guests don't see the owner's phone number.
        ...(number && self === member && { phone: encipher(fieldKey, unlocked(number)) }),
        searched,
        exposedCount: searched ? item.exposedCount : 0,
        exposedAt: searched ? item.exposedAt : null,
        canRemove: shown !== member.email,
        onMainPage,
      };
    }),
    alertsProcessedTimestamp: searchedAt(member),
    eligibleForFreeSearch: !isMonitored(member) && !member.searchedAt,
    openTypes: openTypes(member),
  };
}

/**
 * Brings different spellings to one form, so that their prints match: “(555) 010-0199” becomes
 * “5550100199”, and “ab-12 c” becomes “AB12C”. Passwords stay as typed, since case, spaces and
 * signs are part of them.
 */
const clean = (type: MonitorType, value: string): string => {
  if (type === 'password') return value;
  if (type === 'email') return value.trim().toLowerCase();
  return value.replace(/[^a-z\d]/gi, '').toUpperCase();
};

/** The value as it is monitored. Refuses what can't be added to the member's list. */
function addable(member: Member, type: MonitorType, typed: string): string {
  const value = clean(type, typed);
  if (!value) refuse('Please enter what we should look for.');
  if (!openTypes(member).includes(type)) refuse('Upgrade to Premium to have this monitored.');
  const print = printOf(type, value);
  if (member.monitored.some((item) => item.print === print)) refuse('We’re already monitoring this.');
  return value;
}

const add = (member: Member, type: MonitorType, typed: string): MonitoredItem =>
  monitored(type, addable(member, type, typed));

/** Members can only have their own addresses and numbers monitored. This checks the code that was sent there. */
function prove(visit: Visit, to: string, code: string | undefined): void {
  // A missing code counts as an empty one. `last` uses the code up. `to` must be in its cleaned
  // form, as that is where the code was sent.
  if (!isCode(visit, to, code ?? '', { last: true })) refuse('invalid code');
}

/**
 * Returns the items that stay, not those that go. `values` is a JSON list of plain values, cleaned
 * like new ones so that their prints match; without it, nothing is removed.
 */
const removing = (member: Member, type: MonitorType, values: string | undefined): MonitoredItem[] => {
  const prints = (JSON.parse(values ?? '[]') as string[]).map((value) => printOf(type, clean(type, value)));
  return member.monitored.filter(({ print, shown }) => !prints.includes(print) || shown === member.email);
};

/** Replaces all monitored items of one type. Items that the member saw, and that aren't in `entries`, are removed. */
function replace(
  visit: Visit,
  member: Member,
  type: MonitorType,
  entries: MonitoredEntry[],
  { verificationCode: code, began }: Fields<'user_monitoring_data'>,
): void {
  // Entries with a `value` are new, the others refer to present items by `id`. This runs before
  // the list is assigned, so a refusal leaves the list as it was.
  const new_items = entries.flatMap((entry) => {
    if (!('value' in entry)) return [];
    if (type === 'email' || type === 'phone') prove(visit, clean(type, entry.value), code);
    return [add(member, type, entry.value)];
  });
  const remaining = member.monitored.flatMap((item) => {
    const entry = entries.find((entry) => 'id' in entry && entry.id === item.id);
    // `began` holds the ids the member started from. If it is [a, b] and c has been added since, c
    // stays although `entries` doesn't mention it. Without `began`, unmentioned items of this type
    // go.
    const is_new = began && !began.includes(item.id);
    const stays = item.type !== type || entry || is_new || item.shown === member.email;
    const onMainPage = entry && 'id' in entry ? (entry.onMainPage ?? item.onMainPage) : item.onMainPage;
    return stays ? [{ ...item, onMainPage }] : [];
  });
  member.monitored = [...remaining, ...new_items];
}

on('user_monitoring_data', 'viewer', ({ member, self, mayEdit, visit, data }) => {
  // Guests who may not edit can see the monitored items, but not change them.
  if (data.update && !mayEdit) throw new HttpError(401);
  if (!data.update) return monitorData(member, self, visit);
  // The one search without the monitoring feature. Its time is set before the answer is put
  // together, so the answer no longer offers a free search.
  if (data.runOneTimeCheck) {
    if (isMonitored(member) || member.searchedAt) refuse('You have used your free search.');
    member.searchedAt = now().getTime();
  }
  for (const [field, type] of Object.entries(fields)) {
    const list = data[field as keyof MonitoredFields];
    // A field that is absent leaves its type alone, whereas the list “[]” removes all items of
    // that type that `replace` doesn't have to keep.
    if (list) replace(visit, member, type, JSON.parse(list), data);
  }
  for (const [type, added, removed] of [
    ['email', data.addedEmail, data.removedEmail],
    ['phone', data.addedPhone, data.removedPhone],
  ] as const) {
    // Removed values only count together with an added one, as its replacement.
    if (!added) continue;
    prove(visit, clean(type, added), data.verificationCode);
    // The new item is checked against the list before anything is removed, so a refusal here costs
    // the member no items.
    const item = add(member, type, added);
    member.monitored = [...removing(member, type, removed), item];
  }
  return monitorData(member, self, visit);
});

on('send_verification_code', 'editor', ({ member, visit, data: { email, phoneNumber } }) => {
  // `addable` comes first, so no code goes out for something that would be refused anyway. It also
  // returns the cleaned value, which `prove` later expects.
  if (phoneNumber) sendCode(visit, 'text', addable(member, 'phone', phoneNumber));
  else sendCode(visit, 'mail', addable(member, 'email', email ?? member.email));
});

on('get-alert-rules', 'viewer', ({ member }) => {
  const accounts = monitoredAccounts(member);
  return { rules: member.alertRules, accounts, accountsMonitored: accounts.length };
});

/**
 * Builds new rules and leaves `before` untouched. A change to a kind overwrites only the fields it
 * names. Account rules are replaced by account: with rules for 1 and 2 stored, a change for 2
 * gives the old 1 and the new 2. Leaving `accountRules` out keeps them all, and null clears them.
 */
function withChanges(before: AlertRules, { accountRules, accountIds, ...kinds }: AlertChanges): AlertRules {
  const changed = new Set(accountRules?.map(({ accountId }) => accountId));
  const others = before.accountRules?.filter(({ accountId }) => !changed.has(accountId)) ?? [];
  const rules = Object.entries(kinds).map(([kind, rule]) => [kind, { ...before[kind as AccountKind], ...rule }]);
  return {
    ...before,
    ...Object.fromEntries(rules),
    ...(accountRules !== undefined && { accountRules: accountRules ? [...others, ...accountRules] : undefined }),
    ...(accountIds !== undefined && { accountIds }),
  };
}

on('save-alert-rules', 'editor', ({ member, data: { alertType, rules: changes } }) => {
  if (!hasFeature(member, 'transaction-alerts')) refuse('Transaction alerts are part of Quillfin Premium.');
  // Only the object's own keys count, so an inherited name such as “toString” is refused as well.
  if (!Object.hasOwn(member.alertRules, alertType)) refuse('There is no such alert.');
  const rules = withChanges(member.alertRules[alertType], changes);
  const { ccRule, chkgRule, svgRule, invstgRule, accountRules = [] } = rules;
  const all = [ccRule, chkgRule, svgRule, invstgRule, ...accountRules];
  // The merged rules are checked, before they are stored. A rule without an amount counts as zero
  // and passes.
  if (all.some((rule) => (rule?.comparisonValue ?? 0) < 0)) refuse('Please enter an amount of zero or more.');
  member.alertRules[alertType] = rules;
  return { rules };
});
