import { daysBetween, shiftDays } from '../../contract/days.ts';
import { dueOn, moved } from '../../contract/recurrence.ts';
import type { RuleChange, RuleSelection } from '../../contract/rules.ts';
import type { Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { getOrInsert } from '../core/maps.ts';
import { accountId, everyAccount } from '../figures/account.ts';
import { isRepaid } from '../figures/balances.ts';
import { roles } from '../records/money-categories.ts';
import type { Bill, Rule } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { dayOf, isByHand, recordsIn, sameName } from '../records/money-transaction.ts';
import { isOver, isOverdue, nextPayment } from './due.ts';
import { keepLabels } from './labels.ts';
import { keepMoved, usualName } from './merchant-names.ts';
import {
  apply,
  type Given,
  grouped,
  merchantOf,
  paidOff,
  renames,
  revert,
  ruledBy,
  ruleOfMerchant,
  same,
  selected,
  setSince,
} from './applied-rules.ts';
import { lenderOf, ofMerchant, paymentsOf } from './payments.ts';
import { dropPlanned } from './planned-payments.ts';
import { checkDates, daysApart, nearDays } from './schedule.ts';
import { categoryFields, noGoal, noOtherSide, wholly } from './transactions.ts';

function checked(member: Member, data: RuleChange, own?: Rule): Partial<Rule> & RuleChange {
  const { money } = member;
  const merchant = own?.qfDisplayMerchantName ?? merchantOf(money, data.qfDisplayMerchantName.trim());
  if (!merchant) refuse('Enter a merchant.');
  if (Math.max(merchant.length, data.userDisplayMerchantName.trim().length) > 100)
    refuse('Enter a name of at most 100 characters.');
  if (money.rules.some((rule) => rule !== own && sameName(rule.qfDisplayMerchantName, merchant)))
    refuse('You already have a rule for this merchant.');
  checkDates(data);
  const { userSubcategoryId: category } = data;
  const names = category > -1 && category !== own?.userSubcategoryId ? categoryFields(money, category) : null;
  // Only debt payments have a lender, and only transfers another account. If the category doesn't change, both stay: a
  // mortgage payment, for example, has a lender although it is in another category.
  const main = money.categories.find(({ group }) =>
    group.some((subcategory) => subcategory.userCategoryId === category),
  );
  const may = (role: number): boolean => main?.userCategoryId === role || category === own?.userSubcategoryId;
  const lender = may(roles.debt) ? (data.accountIdTo ?? own?.accountIdTo) : undefined;
  const other = may(roles.transfer) ? (data.accountIdFrom ?? own?.accountIdFrom) : undefined;
  const known = new Set(everyAccount(member).map(accountId));
  if ([lender, other].some((id) => id && !known.has(id))) refuse('This account no longer exists.');
  return {
    ...data,
    labels: keepLabels(money, data.labels),
    qfDisplayMerchantName: merchant,
    userDisplayMerchantName: data.userDisplayMerchantName.trim() || usualName(money, merchant),
    userSubcategoryName: category > -1 ? (names?.userSubcategoryName ?? own?.userSubcategoryName) : undefined,
    accountIdTo: lender || undefined,
    accountIdFrom: other || undefined,
  };
}

export const ruleOf = ({ money }: Member, id: string): Rule =>
  money.rules.find((rule) => String(rule.id) === id) ?? refuse('This rule no longer exists.');

const remindersOf = (bill: Bill): Bill => ({
  subscriptionSendReminder: bill.subscriptionSendReminder,
  subscriptionAlertDaysPrior: bill.subscriptionAlertDaysPrior,
  subscriptionAlertEmail: bill.subscriptionAlertEmail,
  subscriptionAlertPush: bill.subscriptionAlertPush,
});

/**
 * Once the payments to a card or loan have a schedule, it takes over the reminders that were set for the account, unless
 * the member has chosen others.
 */
function takeReminders(member: Member, rule: Rule): void {
  if (!rule.subscription || rule.subscriptionSendReminder !== undefined) return;
  const lender = lenderOf(member, rule);
  const bill = lender && member.money.bills.get(accountId(lender));
  if (!bill?.subscriptionSendReminder) return;
  Object.assign(rule, remindersOf(bill));
  bill.subscriptionSendReminder = false;
}

export function addRule(member: Member, data: RuleChange): Rule {
  const { money } = member;
  return wholly(member, ruledBy(money, merchantOf(money, data.qfDisplayMerchantName.trim())), () => {
    const id = Math.max(0, ...money.rules.map((rule) => rule.id)) + 1;
    const all: RuleSelection = { applyToAllUnmodified: true, applyToAllModified: true, transactionIds: [] };
    const settledUntil = dayFromNow(-1);
    const rule: Rule = { id, subscription: false, ...all, settledUntil, ...checked(member, data) };
    const ids = selected(member, rule.qfDisplayMerchantName, rule);
    money.rules.push(rule);
    apply(member, rule, ids);
    takeReminders(member, rule);
    return rule;
  });
}

/**
 * Makes the payments of a merchant recurring, because the member said so about one of them. An existing rule keeps
 * everything but its schedule.
 */
export function makeRecurring(member: Member, payment: TransactionRecord, when: Recurrence): void {
  const { qfDisplayMerchantName: name, userCategoryId, accountIdTo } = payment;
  const rule = ruleOfMerchant(member.money, name);
  const schedule = { subscription: true, startDate: '', endDate: '', ...when };
  // What is entered in advance is the first payment.
  if (dayOf(payment) > dayFromNow(0) && !rule?.subscription) schedule.startDate ||= dayOf(payment);
  if (rule) {
    changeRule(member, rule, { ...rule, ...schedule }, isByHand(payment) ? payment : undefined);
    if (rule.subscriptionInactive) rule.subscriptionForceActive = true;
    rule.subscriptionAmount = payment.amount;
    Object.assign(payment, { subscription: true, subscriptionFrequency: rule.subscriptionFrequency ?? null });
    return;
  }
  // For transfers and debt payments, the rule also names the other account.
  const moves = userCategoryId === roles.transfer;
  const has_other = accountIdTo && (moves || userCategoryId === roles.debt);
  const added = addRule(member, {
    qfDisplayMerchantName: name,
    userDisplayMerchantName: usualName(member.money, name),
    userSubcategoryId: has_other ? payment.userSubcategoryId : -1,
    ...(has_other && { [moves ? 'accountIdFrom' : 'accountIdTo']: accountIdTo }),
    labels: [],
    ignored: false,
    ...schedule,
  });
  added.subscriptionAmount = payment.amount;
}

/**
 * A bill follows when the member corrects the payment that it comes from: its price, and its schedule if there is no other
 * payment, or if the schedule begins with this one.
 */
export function correctBill(member: Member, payment: TransactionRecord, before: TransactionRecord): void {
  const { money } = member;
  const rule = ruleOfMerchant(money, payment.qfDisplayMerchantName);
  if (!rule?.subscription) return;
  const hasPrice = ({ amount }: TransactionRecord): boolean => amount === rule.subscriptionAmount;
  if (hasPrice(before) && !ofMerchant(money, rule.qfDisplayMerchantName).some(hasPrice))
    rule.subscriptionAmount = payment.amount;

  const [day, was, today] = [dayOf(payment), dayOf(before), dayFromNow(0)];
  if (day === was) return;
  const is_only = paymentsOf(member, rule).every((other) => dayOf(other) === day);
  const is_first = rule.startDate === was;
  // Long before the start date, a payment wouldn't count.
  const follows = is_first ? day > today || day < shiftDays(was, -nearDays(rule)) : is_only;
  if (!follows) return;
  // What was entered in advance was due on that day, even if it is made somewhat earlier.
  const is_early = daysBetween(day, was) < daysApart[rule.subscriptionFrequency ?? 'MONTHLY'] / 2;
  const is_made = is_first && was > today && day <= today && is_early;
  const schedule = is_only && !is_made ? moved(rule, was, day) : rule;
  changeRule(member, rule, { ...schedule, ...(is_first && { startDate: day }) }, payment);
}

/** Whether a rule only says when something is paid, for example because we have found the bill. */
export const isSchedule = (rule: Rule): boolean =>
  rule.subscription && rule.userSubcategoryId < 0 && !rule.labels.length && !rule.ignored;

/** What the due dates follow from. An end that is still to come changes none of those before it. */
const scheduled = (rule: Rule): unknown[] => [
  rule.subscription,
  rule.subscriptionFrequency,
  rule.subscriptionDay,
  rule.subscriptionWeekDay,
  rule.subscriptionSemiMonthDays,
  rule.startDate,
  isOver(rule),
];

/** The next loan from a lender has a due date of its own, which its payments show. */
const dueWith = ({ subscriptionDay }: Recurrence, payment: TransactionRecord): Recurrence =>
  subscriptionDay ? { subscriptionDay: dueOn(dayOf(payment)).subscriptionDay } : {};

const transfersIn = (transactions: TransactionRecord[]): TransactionRecord[] =>
  transactions.filter(({ userCategoryId: category }) => category === roles.transfer);

/** What a rule made a transfer may have got its other account later. It loses that account if the rule no longer does so. */
function leaveAccounts(transfers: TransactionRecord[]): void {
  for (const payment of transfers)
    if (![roles.transfer, roles.debt].includes(payment.userCategoryId)) Object.assign(payment, noOtherSide, noGoal);
}

/** `entered` is a transaction that the member has just entered or edited, so the rule doesn't change it. */
export function changeRule(member: Member, rule: Rule, data: RuleChange, entered?: TransactionRecord): Rule {
  const { money } = member;
  const { qfDisplayMerchantName: name } = rule;
  return wholly(member, [rule, ...ruledBy(money, name)], () => {
    const changes = checked(member, data, rule);
    // This comes before the old rule is reverted, because the member has chosen among the transactions as they are now.
    const ids = selected(member, name, { ...rule, ...data });
    if (entered) ids.delete(entered.id);
    const { edited } = grouped(money, name, ruledBy(money, name));
    const repaid = paidOff(member, name, changes.accountIdTo);
    const [newest] = ofMerchant(money, name);
    const is_next = repaid.length > 0 && newest && !repaid.includes(newest) && changes.accountIdTo !== rule.accountIdTo;
    if (is_next && data.subscriptionDay === rule.subscriptionDay) Object.assign(changes, dueWith(rule, newest));
    const kept_as_is = [...edited, ...repaid, ...(entered ? [entered] : [])];
    const left = new Set(kept_as_is.map(({ id }) => id).filter((id) => !ids.has(id)));
    const known = selected(member, name, rule);
    const given = new Map(
      ruledBy(money, name).flatMap((transaction) =>
        known.has(transaction.id) ? [[transaction.id, setSince(member, rule, changes, transaction)]] : [],
      ),
    );
    const before = scheduled(rule);
    const transfers = transfersIn(ruledBy(money, name));
    const kept = revert(member, rule.id, left);
    Object.assign(rule, changes);
    apply(member, rule, ids, given, kept);
    leaveAccounts(transfers);
    if (!same(before, scheduled(rule))) rule.settledUntil = dayFromNow(-1);
    dropPlanned(member, rule);
    takeReminders(member, rule);
    return rule;
  });
}

/**
 * Once a loan is repaid, the next payments to its lender are for another one. The rule names that from the first payment on
 * for which the member has chosen it. If they chose a wrong loan first, the rule follows them to the right one.
 */
export function nextLoan(member: Member, payment: TransactionRecord, before: TransactionRecord): void {
  const { qfDisplayMerchantName: name, userCategoryId, accountIdTo: next } = payment;
  const rule = ruleOfMerchant(member.money, name);
  const loan = rule?.accountIdTo && lenderOf(member, rule);
  if (!loan || !next || userCategoryId !== roles.debt) return;
  const isForLoan = ({ accountIdTo }: TransactionRecord): boolean => accountIdTo === rule.accountIdTo;
  const was_wrong = isForLoan(before) && !ofMerchant(member.money, name).some(isForLoan);
  if (was_wrong || isRepaid(member, loan, shiftDays(dayOf(payment), -1)))
    Object.assign(rule, { accountIdTo: next, ...dueWith(rule, payment) });
}

/** Ends the schedule of a merchant's payments, because the member said so about one of them. */
export function endRecurring(member: Member, payment: TransactionRecord): void {
  const rule = ruleOfMerchant(member.money, payment.qfDisplayMerchantName);
  if (rule?.subscription) changeRule(member, rule, { ...rule, subscription: false }, payment);
}

/** Marks overdue payments as made, even though there is no transaction for them: see `payBill`. */
export function payRule(member: Member, rule: Rule): void {
  const due = nextPayment(member, rule);
  if (!due || !isOverdue(due)) return;
  // Without a payment, nothing else tells in which weeks or months the next ones are due.
  if (!paymentsOf(member, rule).length) rule.startDate ||= due;
  rule.settledUntil = dayFromNow(-1);
}

export function activateRule(rule: Rule): void {
  rule.subscriptionForceActive = true;
  if (rule.endDate && rule.endDate < dayFromNow(0)) rule.endDate = '';
  rule.settledUntil = dayFromNow(-1);
}

/** Takes a rule back that has just been added. */
export function undoRule(member: Member, rule: Rule): void {
  const { money } = member;
  const transfers = transfersIn(ruledBy(money, rule.qfDisplayMerchantName));
  revert(member, rule.id);
  leaveAccounts(transfers);
  dropPlanned(member, rule);
  money.rules = money.rules.filter((other) => other !== rule);
}

/** What a rule does to transactions. The rest of it is about the bill. */
const actionsOf = (member: Member, rule: Rule): Partial<Rule> => ({
  id: rule.id,
  ...(renames(member, rule) && { userDisplayMerchantName: rule.userDisplayMerchantName }),
  userSubcategoryId: rule.userSubcategoryId,
  userSubcategoryName: rule.userSubcategoryName,
  priority: rule.priority,
  accountIdTo: rule.accountIdTo,
  accountIdFrom: rule.accountIdFrom,
  labels: rule.labels,
  ignored: rule.ignored,
  applyToAllUnmodified: rule.applyToAllUnmodified,
  applyToAllModified: rule.applyToAllModified,
  transactionIds: rule.transactionIds,
});

/**
 * Does the same to all transactions of a merchant. A rule that only has a schedule takes it on. Returns what undoes it.
 */
export function changeAll(member: Member, data: RuleChange): () => void {
  const rule = ruleOfMerchant(member.money, data.qfDisplayMerchantName);
  if (rule && isSchedule(rule)) {
    const before = { ...rule };
    changeRule(member, rule, { ...rule, ...data });
    return () => void changeRule(member, rule, before);
  }
  const added = addRule(member, data);
  return () => undoRule(member, added);
}

/** Marks the payments of a bill that has just taken over another merchant. Nothing else changes in them. */
function markPayments(member: Member, rule: Rule): void {
  const { id, qfDisplayMerchantName: name } = rule;
  const given = ruledBy(member.money, name).map((payment): [string, Given] => [
    payment.id,
    { name: true, category: true, labels: true, ignored: true },
  ]);
  if (rule.subscription) apply(member, rule, selected(member, name, rule), new Map(given), member.money.ruled?.[id]);
}

type NameField = 'qfDisplayMerchantName' | 'userDisplayMerchantName';

/**
 * Gives merchants other names. What the member has set for them, such as a rule, goes with them, unless there is
 * something for the new name already.
 */
export function renameMerchants(
  member: Member,
  names: ReadonlyMap<string, string>,
  fields: NameField[] = ['qfDisplayMerchantName', 'userDisplayMerchantName'],
): void {
  if (!names.size) return;
  const { money } = member;
  const rename = (record: Partial<Record<NameField, string>>): void => {
    for (const field of fields) record[field] &&= names.get(record[field]) ?? record[field];
  };
  for (const record of money.transactions.flatMap(recordsIn)) rename(record);
  for (const rule of money.rules.filter(({ qfDisplayMerchantName: name }) => names.has(name))) {
    const other = ruleOfMerchant(money, names.get(rule.qfDisplayMerchantName) ?? '');
    if (other && other !== rule) {
      dropPlanned(member, rule);
      // The bill goes on with the other rule.
      if (rule.subscription && !other.subscription) {
        rename(rule);
        Object.assign(other, rule, actionsOf(member, other));
        markPayments(member, other);
      } else if (rule.subscriptionSendReminder && other.subscription && !other.subscriptionSendReminder)
        Object.assign(other, remindersOf(rule));
      money.rules = money.rules.filter((other) => other !== rule);
      continue;
    }
    rename(rule);
    for (const { before, after } of Object.values(money.ruled?.[rule.id] ?? {})) [before, after].forEach(rename);
    markPayments(member, rule);
  }
  for (const [before, now] of names) {
    if (before === now) continue;
    const known = money.merchants.get(before);
    if (known && !money.merchants.has(now)) money.merchants.set(now, known);
    money.merchants.delete(before);
    if (fields.includes('userDisplayMerchantName')) keepMoved(money, before, now);
  }
  const { review } = money;
  review.excludedMerchants = [...new Set(review.excludedMerchants.map((name) => names.get(name) ?? name))];
}

/** Whether a rule has or had a schedule. The frequency stays in the rule when the member turns the recurrence off. */
export const wasRecurring = ({ subscription, subscriptionFrequency }: Rule): boolean =>
  subscription || Boolean(subscriptionFrequency);

export function deleteRule(member: Member, rule: Rule): void {
  undoRule(member, rule);
  if (wasRecurring(rule)) getOrInsert(member.money.merchants, rule.qfDisplayMerchantName, {}).notRecurring = true;
}
