import type { RuleChange, RuleRecord, RuleSelection } from '../../contract/rules.ts';
import type { Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow } from '../core/clock.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import { checkDates, nextDue } from './schedule.ts';
import { roles } from '../seed/money-categories.ts';
import type { Holder, Money } from '../seed/money-records.ts';
import { categoryFields, change, keepLabels } from './transactions.ts';
import { amountOf } from './bills.ts';

const same = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);
const lower = (text: string): string => text.trim().toLowerCase();

/** Those that a rule has made, before their day. */
const isUpcoming = (one: TransactionRecord, { id }: RuleRecord): boolean =>
  one.id.startsWith(`upcoming-${id}-`) && dayOf(one) > dayFromNow(0);

const ofMerchant = ({ transactions }: Money, name: string): TransactionRecord[] =>
  transactions.filter(
    (one) =>
      !one.isSplit &&
      !one.virtualTransfer &&
      !one.id.startsWith('upcoming-') &&
      lower(one.qfDisplayMerchantName) === lower(name),
  );

/** Neither we nor the merchant's rule made it what it is. */
function isEdited(one: TransactionRecord, rule?: RuleRecord): boolean {
  return (
    ![one.qfDisplayMerchantName, rule?.userDisplayMerchantName].includes(one.userDisplayMerchantName) ||
    ![one.qfDisplaySubcategoryId, rule?.userSubcategoryId].includes(one.userSubcategoryId) ||
    one.labels.some((label) => !rule?.labels.includes(label)) ||
    (one.ignored && !rule?.ignored)
  );
}

export function affected({ money }: Holder, typed: string): Record<'unedited' | 'edited', TransactionRecord[]> {
  const name = merchantOf(money, typed);
  const rule = money.rules.find((one) => lower(one.qfDisplayMerchantName) === lower(name));
  const groups = Map.groupBy(ofMerchant(money, name), (one) => isEdited(one, rule));
  return { unedited: groups.get(false) ?? [], edited: groups.get(true) ?? [] };
}

function selected(holder: Holder, merchant: string, wanted: Partial<RuleSelection>): Set<string> {
  const { unedited, edited } = affected(holder, merchant);
  const { applyToAllUnmodified = true, applyToAllModified = false, transactionIds = [] } = wanted;
  const all = [...(applyToAllUnmodified ? unedited : []), ...(applyToAllModified ? edited : [])];
  const known = new Set([...unedited, ...edited].map(({ id }) => id));
  return new Set([...all.map(({ id }) => id), ...transactionIds.filter((id) => known.has(id))]);
}

/** What it changes is kept, so that it can be taken back. */
function apply(holder: Holder, rule: RuleRecord, ids: ReadonlySet<string>): void {
  const { money } = holder;
  const ruled: NonNullable<Money['ruled']>[string] = {};
  for (const one of ofMerchant(money, rule.qfDisplayMerchantName)) {
    const old = structuredClone(one);
    // It comes back or it doesn't: none of them can say otherwise.
    if (!rule.subscription) Object.assign(one, { subscription: false, subscriptionFrequency: null });
    if (ids.has(one.id)) {
      change(holder, one.id, {
        // Without a new name, those that the member gave stay.
        ...(rule.userDisplayMerchantName !== rule.qfDisplayMerchantName && {
          userDisplayMerchantName: rule.userDisplayMerchantName,
        }),
        ...(rule.userSubcategoryId > -1 &&
          rule.userSubcategoryId !== one.userSubcategoryId && { userSubcategoryId: rule.userSubcategoryId }),
        ...(rule.labels.length && { labels: [...new Set([...one.labels, ...rule.labels])] }),
        ...(rule.ignored && { ignored: true }),
      });
      const other = rule.accountIdTo ?? rule.accountIdFrom;
      if (other && other !== one.accountId) one[one.income ? 'accountIdFrom' : 'accountIdTo'] = other;
      if (rule.subscription)
        Object.assign(one, { subscription: true, subscriptionFrequency: rule.subscriptionFrequency ?? null });
    }
    const keys = [...new Set([...Object.keys(old), ...Object.keys(one)])] as (keyof TransactionRecord)[];
    const changed = keys.filter((key) => !same(old[key], one[key]));
    const pick = (from: TransactionRecord) => Object.fromEntries(changed.map((key) => [key, from[key]]));
    if (changed.length) ruled[one.id] = { before: pick(old), after: structuredClone(pick(one)) };
  }
  money.ruled = { ...money.ruled, [rule.id]: ruled };
}

/** Whatever the member has changed since is theirs. */
function revert({ money }: Holder, id: number): void {
  for (const [transaction, { before, after }] of Object.entries(money.ruled?.[id] ?? {})) {
    const one = money.transactions.find((other) => other.id === transaction);
    const untouched = one && Object.entries(after).every(([key, value]) => same(one[key as keyof typeof one], value));
    if (untouched) Object.assign(one, before);
  }
  delete money.ruled?.[id];
}

/** When and how much the next one is, as the last ones tell. */
function plan({ money }: Holder, rule: RuleRecord): void {
  const [newest] = ofMerchant(money, rule.qfDisplayMerchantName).filter((one) => dayOf(one) <= dayFromNow(0));
  rule.subscriptionNextPaymentDate = nextDue(rule, newest && dayOf(newest));
  if (!newest) return;
  rule.subscriptionType ??= newest.income ? 'INCOME' : 'BILL';
  rule.subscriptionAmount ??= newest.amount;
  rule.subscriptionEffectiveAccountId ??= newest.accountId;
}

/** The next one stands among the transactions before it comes, where the member wants that. */
function announce(holder: Holder, rule: RuleRecord): void {
  const { money } = holder;
  money.transactions = money.transactions.filter((one) => !isUpcoming(one, rule));
  const { subscription, subscriptionCreateTransactions, subscriptionNextPaymentDate: due } = rule;
  const amount = amountOf(holder, rule);
  const [newest] = ofMerchant(money, rule.qfDisplayMerchantName);
  if (!subscription || !subscriptionCreateTransactions || !due || !amount || !newest) return;
  const id = `upcoming-${rule.id}-${due}`;
  const own = { id, transactionDatetime: `${due}T23:59:59`, amount, userCreated: true };
  const ruled = {
    userDisplayMerchantName: rule.userDisplayMerchantName,
    ...(rule.userSubcategoryId > -1 && categoryFields(money, rule.userSubcategoryId)),
    labels: rule.labels,
    ignored: rule.ignored,
    subscription,
    subscriptionFrequency: rule.subscriptionFrequency ?? null,
  };
  const place = money.transactions.findIndex((one) => one.transactionDatetime <= own.transactionDatetime);
  money.transactions.splice(place, 0, {
    ...structuredClone(newest),
    ...ruled,
    ...own,
    attachments: null,
    status: 'posted',
  });
}

/** As the transactions spell it. The member may know it by another name. */
const merchantOf = ({ transactions }: Money, typed: string): string =>
  (
    transactions.find((one) => lower(one.qfDisplayMerchantName) === lower(typed)) ??
    transactions.find((one) => lower(one.userDisplayMerchantName) === lower(typed))
  )?.qfDisplayMerchantName ?? typed;

function checked(holder: Holder, data: RuleChange, own?: RuleRecord): Partial<RuleRecord> & RuleChange {
  const { money } = holder;
  const merchant = own?.qfDisplayMerchantName ?? merchantOf(money, data.qfDisplayMerchantName.trim());
  if (!merchant) refuse('Enter a merchant.');
  if (Math.max(merchant.length, data.userDisplayMerchantName.trim().length) > 100)
    refuse('Enter a name of at most 100 characters.');
  if (money.rules.some((one) => one !== own && lower(one.qfDisplayMerchantName) === lower(merchant)))
    refuse('You already have a rule for this merchant.');
  checkDates(data);
  const { userSubcategoryId: category } = data;
  const names = category > -1 && category !== own?.userSubcategoryId ? categoryFields(money, category) : null;
  // Only payments of debts get a lender, only transfers another account. One that we know otherwise, as of a mortgage, stays.
  const main = money.categories.find(({ group }) => group.some((one) => one.userCategoryId === category));
  const may = (role: number): boolean => main?.userCategoryId === role || category === own?.userSubcategoryId;
  const lender = may(roles.debt) ? (data.accountIdTo ?? own?.accountIdTo) : undefined;
  const other = may(roles.transfer) ? (data.accountIdFrom ?? own?.accountIdFrom) : undefined;
  const known = new Set(accountsOf(holder).map(accountId));
  if ([lender, other].some((id) => id && !known.has(id))) refuse('This account no longer exists.');
  keepLabels(money, data.labels);
  return {
    ...data,
    qfDisplayMerchantName: merchant,
    userDisplayMerchantName: data.userDisplayMerchantName.trim() || merchant,
    userSubcategoryName: category > -1 ? (names?.userSubcategoryName ?? own?.userSubcategoryName) : undefined,
    accountIdTo: lender || undefined,
    accountIdFrom: other || undefined,
  };
}

export const ruleOf = ({ money }: Holder, id: string): RuleRecord =>
  money.rules.find((one) => String(one.id) === id) ?? refuse('This rule no longer exists.');

export function addRule(holder: Holder, { requestId, ...data }: RuleChange & { requestId: string }): RuleRecord {
  void requestId; // who answers twice looks at it
  const { rules } = holder.money;
  const id = Math.max(0, ...rules.map((one) => one.id)) + 1;
  const all: RuleSelection = { applyToAllUnmodified: true, applyToAllModified: true, transactionIds: [] };
  const rule: RuleRecord = { id, subscription: false, ...all, ...checked(holder, data) };
  const ids = selected(holder, rule.qfDisplayMerchantName, rule);
  rules.push(rule);
  apply(holder, rule, ids);
  if (rule.subscription) plan(holder, rule);
  announce(holder, rule);
  return rule;
}

/** What the member says of a payment holds for its merchant. A rule that is there keeps the rest of what it says. */
export function comeBack(holder: Holder, made: TransactionRecord, when: Recurrence): void {
  const { qfDisplayMerchantName: name } = made;
  const rule = holder.money.rules.find((one) => lower(one.qfDisplayMerchantName) === lower(name));
  const schedule = { subscription: true, startDate: '', endDate: '', ...when };
  if (rule) {
    changeRule(holder, rule, { ...rule, ...schedule }, made);
    if (rule.subscriptionInactive) rule.subscriptionForceActive = true;
    Object.assign(made, { subscription: true, subscriptionFrequency: rule.subscriptionFrequency ?? null });
  } else
    addRule(holder, {
      requestId: '',
      qfDisplayMerchantName: name,
      userDisplayMerchantName: name,
      userSubcategoryId: -1,
      labels: [],
      ignored: false,
      ...schedule,
    });
}

const scheduled = (rule: RuleRecord): unknown[] => [
  rule.subscription,
  rule.subscriptionFrequency,
  rule.subscriptionDay,
  rule.subscriptionWeekDay,
  rule.subscriptionSemiMonthDays,
  rule.startDate,
  rule.endDate,
];

/** `written`: the member has just said all of this one. */
export function changeRule(
  holder: Holder,
  rule: RuleRecord,
  data: RuleChange,
  written?: TransactionRecord,
): RuleRecord {
  const changes = checked(holder, data, rule);
  // As the member saw them, with the rule as it was.
  const ids = selected(holder, rule.qfDisplayMerchantName, { ...rule, ...data });
  if (written) ids.delete(written.id);
  const before = scheduled(rule);
  revert(holder, rule.id);
  Object.assign(rule, changes);
  apply(holder, rule, ids);
  if (rule.subscription && !same(before, scheduled(rule))) plan(holder, rule);
  announce(holder, rule);
  return rule;
}

/** It was paid, though no payment was seen. */
export function payRule(holder: Holder, rule: RuleRecord): void {
  const { subscriptionNextPaymentDate: due } = rule;
  if (due) rule.subscriptionNextPaymentDate = nextDue(rule, due);
  announce(holder, rule);
}

export function activateRule(holder: Holder, rule: RuleRecord): void {
  rule.subscriptionForceActive = true;
  if (rule.endDate && rule.endDate < dayFromNow(0)) rule.endDate = '';
  rule.subscriptionNextPaymentDate ??= nextDue(rule, undefined);
  announce(holder, rule);
}

export function deleteRule(holder: Holder, rule: RuleRecord): void {
  const { money } = holder;
  revert(holder, rule.id);
  announce(holder, { ...rule, subscription: false });
  money.rules = money.rules.filter((one) => one !== rule);
}
