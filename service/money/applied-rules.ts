import { shiftDays } from '../../contract/days.ts';
import { changedSince } from '../../contract/lists.ts';
import type { RuleChange, RuleSelection } from '../../contract/rules.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { accountId, everyAccount } from '../figures/account.ts';
import { isRepaid, knownDays } from '../figures/balances.ts';
import { debtsPaid, likeliestLoan } from '../figures/loan-payments.ts';
import { isEarned } from '../figures/spending.ts';
import type { Money, Rule } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { categoryKeys, dayOf, sameName } from '../records/money-transaction.ts';
import { keepMoved, usualName } from './merchant-names.ts';
import { ofMerchant } from './payments.ts';
import { categoryFields, change } from './transactions.ts';

export const same = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);

export const ruleOfMerchant = ({ rules }: Money, name: string): Rule | undefined =>
  rules.find((rule) => sameName(rule.qfDisplayMerchantName, name));

/** Whether the member has changed a transaction: it differs from what we or the merchant's rule would make of it. */
function isEdited(money: Money, transaction: TransactionRecord, rule?: Rule): boolean {
  const { qfDisplayMerchantName: ours, userDisplayMerchantName: shown } = transaction;
  return (
    ![ours, usualName(money, ours), rule?.userDisplayMerchantName].includes(shown) ||
    ![transaction.qfDisplaySubcategoryId, rule?.userSubcategoryId].includes(transaction.userSubcategoryId) ||
    transaction.labels.some((label) => !rule?.labels.includes(label)) ||
    (transaction.ignored && !rule?.ignored)
  );
}

/** The transactions that a merchant's rule changes. Those that were split return once their parts are joined again. */
export const ruledBy = (money: Money, name: string): TransactionRecord[] => [
  ...ofMerchant(money, name),
  ...money.transactions.filter(
    (transaction) => transaction.isSplit && sameName(transaction.qfDisplayMerchantName, name),
  ),
];

type Groups = Record<'unedited' | 'edited', TransactionRecord[]>;

export function grouped(money: Money, name: string, transactions: TransactionRecord[]): Groups {
  const rule = ruleOfMerchant(money, name);
  const groups = Map.groupBy(transactions, (transaction) => isEdited(money, transaction, rule));
  return { unedited: groups.get(false) ?? [], edited: groups.get(true) ?? [] };
}

export function affected({ money }: Member, typed: string): Groups {
  const name = merchantOf(money, typed);
  return grouped(money, name, ofMerchant(money, name));
}

/**
 * The payments of a merchant that have repaid another loan than the one that its rule names next. Members often get their
 * next loan from the same lender, and would owe the old one again without them. But if they had both loans by then, and have
 * paid nothing since, they may only have chosen the wrong one.
 */
export function paidOff(member: Member, merchant: string, next?: string): TransactionRecord[] {
  const nextLoan = everyAccount(member).find((account) => accountId(account) === next);
  if (!nextLoan) return [];
  const [debts, payments] = [debtsPaid(member), ruledBy(member.money, merchant)];
  const [[since = ''], [newest]] = [knownDays(member, nextLoan), payments];
  return payments.filter((payment) => {
    const [loan] = debts(payment);
    if (!loan || loan === nextLoan || !isRepaid(member, loan)) return false;
    const wasRepaid = (before: TransactionRecord): boolean => isRepaid(member, loan, shiftDays(dayOf(before), -1));
    return !wasRepaid(payment) && (dayOf(payment) < since || (newest && wasRepaid(newest)));
  });
}

export function selected(
  member: Member,
  merchant: string,
  wanted: Partial<RuleSelection> & Pick<RuleChange, 'accountIdTo'>,
): Set<string> {
  const { applyToAllUnmodified = true, applyToAllModified = false, transactionIds = [], accountIdTo } = wanted;
  const kept = paidOff(member, merchant, accountIdTo);
  const others = ruledBy(member.money, merchant).filter((transaction) => !kept.includes(transaction));
  const { unedited, edited } = grouped(member.money, merchant, others);
  const all = [...(applyToAllUnmodified ? unedited : []), ...(applyToAllModified ? edited : [])];
  const known = new Set([...unedited, ...edited].map(({ id }) => id));
  return new Set([...all.map(({ id }) => id), ...transactionIds.filter((id) => known.has(id))]);
}

type Change = NonNullable<Money['ruled']>[string][string];

/** The fields of a transaction that the member has set. Rules don't change them. */
export interface Given {
  name?: boolean;
  category?: boolean;
  labels?: boolean;
  ignored?: boolean;
}

/** A rule can also bring back our name for a merchant that the member has renamed. */
export const renames = (
  { money }: Member,
  { qfDisplayMerchantName: ours, userDisplayMerchantName: name }: Rule,
): boolean => name !== usualName(money, ours);

/**
 * What the member has set in a transaction since the rule was applied to it. It stays so, unless they change this aspect
 * of the rule as well.
 */
export function setSince(member: Member, rule: Rule, next: RuleChange, transaction: TransactionRecord): Given {
  const { userDisplayMerchantName: name, userSubcategoryId: category, labels, ignored } = rule;
  return {
    name:
      name === next.userDisplayMerchantName && renames(member, rule) && transaction.userDisplayMerchantName !== name,
    category: category === next.userSubcategoryId && category > -1 && transaction.userSubcategoryId !== category,
    labels: same(labels, next.labels) && labels.some((label) => !transaction.labels.includes(label)),
    ignored: ignored && next.ignored && !transaction.ignored,
  };
}

/**
 * Changes a transaction as its merchant's rule says. Returns what has changed, or null. Both sides of a transfer keep
 * their category. So do purchases if the rule is about income: clients pay through the same services as the member.
 */
function obey(member: Member, rule: Rule, transaction: TransactionRecord, given: Given = {}): Change | null {
  const before = structuredClone(transaction);
  const sorts = rule.userSubcategoryId > -1 && rule.userSubcategoryId !== transaction.userSubcategoryId;
  const keeps_category =
    given.category ||
    transaction.paired ||
    (sorts && !transaction.income && isEarned(member)(categoryFields(member.money, rule.userSubcategoryId)));
  change(member, transaction.id, {
    ...(renames(member, rule) && !given.name && { userDisplayMerchantName: rule.userDisplayMerchantName }),
    ...(sorts && !keeps_category && { userSubcategoryId: rule.userSubcategoryId }),
    ...(rule.labels.length && !given.labels && { labels: [...new Set([...transaction.labels, ...rule.labels])] }),
    ...(rule.ignored && !given.ignored && { ignored: true }),
  });
  const other = rule.accountIdTo ? likeliestLoan(member, rule.accountIdTo, transaction) : rule.accountIdFrom;
  if (other && other !== transaction.accountId && !keeps_category)
    transaction[transaction.income ? 'accountIdFrom' : 'accountIdTo'] = other;
  if (rule.subscription)
    Object.assign(transaction, { subscription: true, subscriptionFrequency: rule.subscriptionFrequency ?? null });
  return changeOf(before, transaction);
}

function changeOf(before: TransactionRecord, after: TransactionRecord): Change | null {
  const keys = [...new Set([...Object.keys(before), ...Object.keys(after)])] as (keyof TransactionRecord)[];
  const is_moved = before.userSubcategoryId !== after.userSubcategoryId;
  // These are stored together, because members can rename and merge categories before the rule is reverted.
  const changed = keys.filter((key) => !same(before[key], after[key]) || (is_moved && categoryKeys.includes(key)));
  const pick = (from: TransactionRecord) => Object.fromEntries(changed.map((key) => [key, from[key]]));
  return changed.length ? { before: pick(before), after: structuredClone(pick(after)) } : null;
}

/** What a rule changes independently of the category. All other fields depend on that. */
const aspects = [['userDisplayMerchantName'], ['labels'], ['ignored'], ['subscription', 'subscriptionFrequency']];
const aspectOf = ([field]: [string, unknown]): string[] | undefined => aspects.find((fields) => fields.includes(field));

/** The aspects in which the member has changed a transaction since a rule did, except for the labels: each is its own. */
const touchedSince = ({ after }: Change, transaction: TransactionRecord): Set<string[] | undefined> =>
  new Set(
    Object.entries(after)
      .filter(([field, value]) => field !== 'labels' && !same(transaction[field as keyof TransactionRecord], value))
      .map(aspectOf),
  );

/** Two changes as one. Reverting it brings back what the member has set `between` them, or else before the first. */
function joined(first: Change, second: Change, between: TransactionRecord): Change {
  const touched = touchedSince(first, between);
  const newer = Object.entries(second.before).filter(
    (entry) => touched.has(aspectOf(entry)) || !(entry[0] in first.after),
  );
  // An aspect is more than the fields that the second change differs in.
  const again = new Set(Object.entries(second.after).map(aspectOf));
  const replaced = Object.entries(first.after).filter(
    (entry) => touched.has(aspectOf(entry)) && again.has(aspectOf(entry)),
  );
  const set = Object.fromEntries(replaced.map(([field]) => [field, between[field as keyof TransactionRecord]]));
  return {
    before: { ...first.before, ...set, ...Object.fromEntries(newer) },
    after: { ...first.after, ...set, ...second.after },
  };
}

/**
 * Applies a rule to existing transactions. The changes are stored, so that they can be reverted, together with `earlier`
 * ones. `given` has what the member has set.
 */
export function apply(
  member: Member,
  rule: Rule,
  ids: ReadonlySet<string>,
  given: ReadonlyMap<string, Given> = new Map(),
  earlier: Record<string, Change> = {},
): void {
  const { money } = member;
  const ruled = { ...earlier };
  for (const transaction of ruledBy(money, rule.qfDisplayMerchantName)) {
    const before = structuredClone(transaction);
    // If the rule has no schedule, none of the merchant's payments are recurring any more.
    if (!rule.subscription) Object.assign(transaction, { subscription: false, subscriptionFrequency: null });
    if (ids.has(transaction.id)) obey(member, rule, transaction, given.get(transaction.id));
    const changed = changeOf(before, transaction);
    const known = earlier[transaction.id];
    keepMoved(money, before.userDisplayMerchantName, transaction.userDisplayMerchantName);
    if (changed) ruled[transaction.id] = known ? joined(known, changed, before) : changed;
  }
  money.ruled = { ...money.ruled, [rule.id]: ruled };
}

/** Applies the merchant's rule to a new transaction. */
export function follow(member: Member, transaction: TransactionRecord, given: Given): void {
  const { money } = member;
  const rule = ruleOfMerchant(money, transaction.qfDisplayMerchantName);
  if (!rule) return;
  const changed = obey(member, rule, transaction, given);
  if (changed) ((money.ruled ??= {})[rule.id] ??= {})[transaction.id] = changed;
  // If the rule only applies to a list of transactions, the new one is added to the list.
  if (rule.applyToAllUnmodified === false) rule.transactionIds = [...(rule.transactionIds ?? []), transaction.id];
}

/**
 * Reverts what a rule has changed in a transaction, except for those aspects that the member has changed since then, or
 * for all of them if it `is_left` as it is. Returns the change that wasn't reverted.
 */
function takeBack(money: Money, target: TransactionRecord, { before, after }: Change, is_left = false): Change | null {
  const touched = touchedSince({ before, after }, target);
  const stays = (entry: [string, unknown]): boolean => is_left || touched.has(aspectOf(entry));
  const part = (fields: Partial<TransactionRecord>, wanted: boolean): Partial<TransactionRecord> =>
    Object.fromEntries(Object.entries(fields).filter((entry) => stays(entry) === wanted));
  const { userDisplayMerchantName: name } = target;
  const labels = before.labels && !is_left && changedSince(after.labels, before.labels, target.labels);
  Object.assign(target, part(before, false), labels && { labels });
  keepMoved(money, name, target.userDisplayMerchantName);
  return is_left || touched.size ? { before: part(before, true), after: part(after, true) } : null;
}

/** Reverts what a rule has changed. Transactions in `left` stay as they are. Returns the changes that weren't reverted. */
export function revert({ money }: Member, id: number, left?: ReadonlySet<string>): Record<string, Change> {
  const transactions = new Map(money.transactions.map((transaction) => [transaction.id, transaction]));
  const kept: Record<string, Change> = {};
  for (const [transaction, change] of Object.entries(money.ruled?.[id] ?? {})) {
    const target = transactions.get(transaction);
    const rest = target && takeBack(money, target, change, left?.has(transaction));
    if (rest) kept[transaction] = rest;
  }
  delete money.ruled?.[id];
  return kept;
}

/** The rule of a transaction's merchant no longer applies to it, because it is from another one. */
export function leaveRule({ money }: Member, transaction: TransactionRecord): void {
  const rule = ruleOfMerchant(money, transaction.qfDisplayMerchantName);
  const change = rule && money.ruled?.[rule.id]?.[transaction.id];
  if (!change) return;
  takeBack(money, transaction, change);
  delete money.ruled?.[rule.id]?.[transaction.id];
}

/** Our name for a merchant. Members may know it by another one. */
export const merchantOf = ({ transactions }: Money, typed: string): string =>
  (
    transactions.find((transaction) => sameName(transaction.qfDisplayMerchantName, typed)) ??
    transactions.find((transaction) => sameName(transaction.userDisplayMerchantName, typed))
  )?.qfDisplayMerchantName ?? typed;
