import { dateOf, daysBetween, shiftDays, weekdayOf } from '../../contract/days.ts';
import { normalized } from '../../contract/names.ts';
import type { RuleChange } from '../../contract/rules.ts';
import type { Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow, monthsBefore } from '../core/clock.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { debtsPaid } from '../figures/loan-payments.ts';
import { dayOf, inPeriod, isLendersView } from '../figures/spending.ts';
import { roles } from '../records/money-categories.ts';
import type { Holder, Payment, Rule } from '../records/money-records.ts';
import { isByHand, recordsIn } from '../records/money-transaction.ts';
import {
  isAboutDue,
  isPayment,
  lenderOf,
  ofMerchant,
  paidTo,
  paymentsOf,
  transactionsFor,
  withoutParts,
} from './payments.ts';
import { ruleOfMerchant } from './applied-rules.ts';
import { isOver } from './due.ts';
import { dropPlanned } from './planned-payments.ts';
import { categoryFields } from './transactions.ts';
import { isSchedule, makeRecurring, renameMerchants, undoRule, wasRecurring } from './rules.ts';
import { isCheck, isWithdrawal } from './merchant-text.ts';
import { mergeRounded } from './rounded-entries.ts';
import { areAlike, mostAlike, mostDaysToCash, wordsOf } from './same-purchase.ts';
import {
  beginOn,
  commonDate,
  daysApart,
  isFixed,
  isPaidFor,
  late,
  mayBeDue,
  nextExpected,
  usualDate,
} from './schedule.ts';

/** In this many months in a row, a payment has to be the same. */
const enough = 3;
/** Only the payments of this many months count. So the newest one is at most two months old. */
const lately = 4;

/** Nobody has this many bills. Without a limit, a file that was made for it would take minutes. */
const most = 100;

/**
 * Whether each payment was made for the due date after the one before it. The newest comes first. Around weekends and
 * holidays, payments move by some days.
 */
const isRegular = (payments: Payment[], schedule: Recurrence, moved = 3): boolean =>
  payments.slice(1).every((before, place) => {
    const payment = payments[place];
    const due = nextExpected(schedule, [{ day: dayOf(before), part: 1 }]);
    return payment?.amount === before.amount && due && Math.abs(daysBetween(due, dayOf(payment))) <= moved;
  });

/** The date for which all of these payments can be or, if there is none, the usual one, or the one in the middle. */
function dueDate(payments: TransactionRecord[]): string {
  const days = payments.map(dayOf);
  const known = commonDate(days, payments[0]?.income === true) ?? usualDate(days);
  return known ?? String(days.map(dateOf).sort((a, b) => a - b)[days.length >> 1] ?? 0);
}

/** The schedule of the newest payments of a merchant; null if there is none. Only pay comes more than once a month. */
function scheduleOf(payments: TransactionRecord[]): Recurrence | null {
  const monthly = payments.slice(0, enough);
  // Most merchants get other amounts each time. Looking for their dates would take long.
  if (monthly.length < enough || new Set(monthly.map(({ amount }) => amount)).size > 1) return null;
  const once: Recurrence = {
    subscriptionFrequency: 'MONTHLY',
    subscriptionDay: dueDate(monthly),
  };
  if (isRegular(monthly, once)) return once;
  const pay = payments.slice(0, 2 * enough);
  const [newest] = pay;
  if (!newest?.income || pay.length < 2 * enough) return null;
  const by_week: Recurrence = {
    subscriptionFrequency: 'EVERY_TWO_WEEKS',
    subscriptionWeekDay: String(weekdayOf(dayOf(newest))),
  };
  if (isRegular(pay, by_week, 1)) {
    // The newest pay may have come a day early, before a holiday.
    const weekdays = pay.map((payment) => weekdayOf(dayOf(payment))).sort();
    return { ...by_week, subscriptionWeekDay: String(weekdays[enough]) };
  }
  const twice: Recurrence = {
    subscriptionFrequency: 'TWICE_A_MONTH',
    subscriptionSemiMonthDays: [0, 1]
      .map((half) => Number(dueDate(pay.filter((_, place) => place % 2 === half))))
      .sort((a, b) => a - b)
      .join(),
  };
  return isRegular(pay, twice) ? twice : null;
}

/**
 * Whether pay comes in another rhythm than its rule says, for example because the member has entered the pay of a month
 * as one amount. Around weekends and holidays, pay on two dates of each month can look like pay every two weeks.
 */
function isOutdated(rule: Rule, schedule: Recurrence, payments: Payment[]): boolean {
  const { subscription, subscriptionFrequency: frequency, endDate } = rule;
  if (!subscription || endDate || frequency === schedule.subscriptionFrequency) return false;
  return frequency !== 'TWICE_A_MONTH' || !isRegular(payments.slice(0, 2 * enough), rule);
}

/**
 * Whether a monthly bill is paid on another date now, for example since a new contract: the last payments weren't made near
 * the date in its rule, but those before them were. Otherwise, the member has chosen that date, and it stays. It also does
 * if they want to be reminded of it, because they may only have paid late.
 */
function hasNewDate(holder: Holder, rule: Rule): boolean {
  const payments = mayMove(holder, rule) ? paymentsOf(holder, rule).slice(0, 3 * enough) : [];
  const were_near = payments.map((payment) => isAboutDue(rule, payment));
  const moved = were_near.indexOf(true);
  // The first payment for a new contract often has another amount. If there are more than three equal ones, the date was
  // changed before, and the member has changed it back.
  const is_new = moved === enough || payments[enough]?.amount !== payments[0]?.amount;
  return moved >= enough && is_new && !were_near.slice(moved, moved + enough).includes(false);
}

function mayMove(holder: Holder, rule: Rule): boolean {
  const { subscription, subscriptionFrequency, subscriptionDay, subscriptionSendReminder, endDate } = rule;
  if (!subscription || subscriptionFrequency !== 'MONTHLY' || !subscriptionDay) return false;
  if (endDate || subscriptionSendReminder) return false;
  // A lender's due date stays the same, even if it is always paid late.
  return !lenderOf(holder, rule);
}

/**
 * The date on which a monthly subscription was renewed, if it has another one since then: for at least a month, the member had
 * canceled or paused it. If they had only paid late, the payment after that one shows it. Nobody pauses their rent or power.
 */
function renewedOn(holder: Holder, rule: Rule): string | undefined {
  const lately = mayMove(holder, rule) ? transactionsFor(holder, rule).slice(0, 4) : [];
  const [newest] = lately;
  if (!newest || newest.userCategoryId === roles.home || isAboutDue(rule, newest)) return undefined;
  const was_paused = lately.some((payment, place) => {
    const before = lately[place + 1];
    return before && daysBetween(dayOf(before), dayOf(payment)) > 2 * daysApart.MONTHLY;
  });
  return was_paused ? String(dateOf(dayOf(newest))) : undefined;
}

/** Gives a bill another date, from now on. */
function moveTo(holder: Holder, rule: Rule, subscriptionDay: string | undefined): void {
  Object.assign(rule, { subscriptionDay, settledUntil: dayFromNow(-1) });
  dropPlanned(holder, rule);
}

/**
 * Lets bills and pay go on after the last day that the member has named if the same amount is paid on two due dates in a row
 * after it, for example because a lease was extended. Many contracts ask for one more payment after they were canceled.
 */
export function goOn(holder: Holder, arrived: readonly TransactionRecord[]): void {
  const merchants = new Set(arrived.map(({ qfDisplayMerchantName: name }) => name));
  for (const rule of holder.money.rules) {
    const { subscription, endDate, qfDisplayMerchantName: name } = rule;
    if (!subscription || !endDate || !isOver(rule) || !merchants.has(name)) continue;
    const paid = paymentsOf(holder, rule).filter((payment) => dayOf(payment) > endDate && isAboutDue(rule, payment));
    if (paid.length > 1 && isRegular(paid.slice(0, 2), { ...rule, endDate: '' }))
      Object.assign(rule, { endDate: '', settledUntil: dayFromNow(-1) });
  }
}

/**
 * Gives monthly bills that were added before their first payment the longer name that their merchant has in the payments, so
 * that these pay for them: "NETFLIX.COM" for "Netflix". Merchants that were known before are others, and so are those in
 * another category.
 */
export function nameBills(holder: Holder, arrived: readonly TransactionRecord[]): void {
  const { money } = holder;
  const arriving = new Set(arrived);
  for (const rule of money.rules) {
    const { subscription, subscriptionFrequency, lastPayment, qfDisplayMerchantName: ours } = rule;
    if (!subscription || subscriptionFrequency !== 'MONTHLY' || lastPayment) continue;
    if (lenderOf(holder, rule) || paidTo(holder, rule).length) continue;
    const category = rule.userSubcategoryId > 0 && categoryFields(money, rule.userSubcategoryId).userCategoryId;
    const mayPay = (payment: TransactionRecord): boolean =>
      !payment.income &&
      wordsOf(payment.qfDisplayMerchantName).startsWith(wordsOf(ours)) &&
      (!isFixed(rule) || isAboutDue(rule, payment)) &&
      (!category || [category, roles.uncategorized].includes(payment.userCategoryId)) &&
      !ruleOfMerchant(money, payment.qfDisplayMerchantName) &&
      ofMerchant(money, payment.qfDisplayMerchantName).every((other) => arriving.has(other));
    const [name, ...others] = new Set(arrived.filter(mayPay).map((payment) => payment.qfDisplayMerchantName));
    if (name && !others.length) rule.qfDisplayMerchantName = name;
  }
}

/**
 * Finds bills and pay among the newest payments of the merchants from whom something has arrived. Cards have bills of
 * their own, our credit account says itself what is due, and what the member has deleted isn't found again.
 */
export function findBills(holder: Holder, arrived: readonly TransactionRecord[]): void {
  const { money } = holder;
  const merchants = new Set(arrived.map(({ qfDisplayMerchantName: name }) => name));
  addDates(holder, merchants);
  const [debts, isReported] = [debtsPaid(holder), isLendersView(holder)];
  const payments = inPeriod(holder, { from: monthsBefore(lately), to: dayFromNow(0) }).filter(
    (transaction) =>
      merchants.has(transaction.qfDisplayMerchantName) &&
      isPayment(transaction) &&
      // The bank has these payments, too.
      transaction.replaced === undefined &&
      // Some people withdraw the same amount each month, but nobody expects it.
      !isWithdrawal(transaction) &&
      transaction.userCategoryId !== roles.transfer &&
      !isReported(transaction) &&
      !debts(transaction).some((debt) => debt.Key === 'credit-card' || debt.isCreditBuilderReportAccount),
  );
  const found = [...Map.groupBy(payments, ({ qfDisplayMerchantName: name }) => name)].flatMap(([merchant, all]) => {
    const [newest] = all;
    if (!newest || money.merchants.get(merchant)?.notRecurring) return [];
    // What the member has entered before may be the same money in other amounts.
    const reported = isByHand(newest) ? [] : all.filter((payment) => !isByHand(payment));
    const regular = [all, reported].map(withoutParts).find(scheduleOf);
    const schedule = regular && scheduleOf(regular);
    if (!schedule) return [];
    const isCalledSo = ({ subscription, userDisplayMerchantName: shown }: Rule): boolean =>
      subscription && shown === newest.userDisplayMerchantName;
    const rule = ruleOfMerchant(money, merchant) ?? money.rules.find(isCalledSo);
    const is_known = rule && wasRecurring(rule) && !(newest.income && isOutdated(rule, schedule, regular));
    if (!is_known) return { newest, schedule };
    return hasNewDate(holder, rule) ? { newest, schedule, moved: rule } : [];
  });
  for (const { newest, schedule, moved } of found.slice(0, most)) {
    if (moved) moveTo(holder, moved, schedule.subscriptionDay);
    else makeRecurring(holder, newest, schedule);
  }
}

/**
 * The payment with which a bill begins that is due once or twice a year: the highest one on the chosen date or, if there was
 * none on that date, some days before or after it, or else the highest of all. What else was bought from its merchant doesn't
 * tell in which month it is due.
 */
function beginOf(holder: Holder, data: RuleChange): Pick<Rule, 'startDate' | 'subscriptionAmount'> {
  const payments = withoutParts(paidTo(holder, data)).filter((payment) => dayOf(payment) <= dayFromNow(0));
  const isOnDate = (payment: Payment): boolean => isPaidFor(data.subscriptionDay ?? '', dayOf(payment), payment.income);
  const distance = (payment: Payment): number => (isOnDate(payment) ? 0 : isAboutDue(data, payment) ? 1 : 2);
  const [likely] = payments.toSorted((a, b) => distance(a) - distance(b) || b.amount - a.amount);
  return likely ? { startDate: beginOn(dayOf(likely), data), subscriptionAmount: likely.amount } : {};
}

/**
 * Adds the date to a bill that the member marks as monthly without one. Its merchant may also get other payments, such as
 * purchases or those for a second contract, so the newest one doesn't tell when the bill is due. Of the amounts that are
 * paid every month, the highest does. The member can choose another date. Rarer bills get their first payment.
 */
export function withDate(holder: Holder, data: RuleChange): RuleChange & Pick<Rule, 'subscriptionAmount'> {
  const { qfDisplayMerchantName: name, subscription, subscriptionFrequency, subscriptionDay, startDate } = data;
  if (!subscription || startDate || lenderOf(holder, data)) return data;
  if (subscriptionFrequency === 'YEARLY' || subscriptionFrequency === 'TWICE_A_YEAR')
    return { ...data, ...beginOf(holder, data) };
  if (subscriptionFrequency !== 'MONTHLY' || subscriptionDay) return data;
  const [from, to] = [monthsBefore(lately), dayFromNow(0)];
  const payments = ofMerchant(holder.money, name).filter((payment) => dayOf(payment) >= from && dayOf(payment) <= to);
  const [monthly] = [...Map.groupBy(withoutParts(payments), ({ amount }) => amount)]
    .sort(([a], [b]) => b - a)
    .flatMap(([, same]) => scheduleOf(same) ?? [])
    .filter((schedule) => schedule.subscriptionFrequency === 'MONTHLY');
  return { ...data, ...monthly };
}

/**
 * Adds the date to bills that didn't show it yet when they were marked, such as a subscription that had just begun, and
 * changes it for those that were renewed on another date.
 */
function addDates(holder: Holder, merchants: ReadonlySet<string>): void {
  for (const rule of holder.money.rules) {
    if (!merchants.has(rule.qfDisplayMerchantName)) continue;
    const subscriptionDay = renewedOn(holder, rule) ?? withDate(holder, rule).subscriptionDay;
    if (subscriptionDay !== rule.subscriptionDay) moveTo(holder, rule, subscriptionDay);
  }
}

/** Whether an amount can be what the member has typed: many people round it. */
const isRounded = (typed: Payment, { amount }: Payment): boolean => Math.abs(amount - typed.amount) < 1;

/**
 * Finds the merchants of bills and pay that a file calls otherwise than earlier ones: when something is due, the same
 * amount, or nearly what the member has typed, is paid from the same account, but to a merchant that is new to us. After a
 * change of banks, the account is another one, and the merchant has a similar name. Checks only have a number, also if a bank
 * reports them. `names` has our names for the merchants of these lines, as far as we know them. Returns their names, with ours.
 */
export function renamedIn(
  { money }: Holder,
  lines: readonly TransactionRecord[],
  names: ReadonlyMap<string, string | undefined>,
): Map<string, string> {
  const there = new Set([...names.values()].map((name = '') => normalized(name)));
  const due = new Map(
    money.rules
      .map((rule) => [normalized(rule.qfDisplayMerchantName), rule] as const)
      .filter(([name, { subscription }]) => subscription && !there.has(name)),
  );
  const found = new Map<string, string[]>();
  const byAmount = due.size ? Map.groupBy(lines, ({ amount }) => amount) : new Map<number, TransactionRecord[]>();
  const look = (rule: Rule, newest: Payment, since = shiftDays(dayOf(newest), 1)): void => {
    const { qfDisplayMerchantName: ours } = rule;
    const { accountId: payer, income, amount } = newest;
    const equal = byAmount.get(amount) ?? [];
    const alike = equal.length || !isByHand(newest) ? equal : lines.filter((line) => isRounded(newest, line));
    const fitting = alike.slice(0, mostAlike).filter((line) => {
      const { accountId, qfDisplayMerchantName: name } = line;
      const mostLate = isCheck(line) ? mostDaysToCash : late;
      const [from, to] = [shiftDays(dayOf(line), -mostLate), shiftDays(dayOf(line), late)];
      const is_new = !names.get(name) && dayOf(line) >= since;
      const may_be = accountId === payer || areAlike(name, ours);
      return is_new && may_be && line.income === income && mayBeDue(rule, { from, to });
    });
    const [name, ...others] = new Set(fitting.map((line) => line.qfDisplayMerchantName));
    // Each check has another number.
    if (name && (!others.length || fitting.every(isCheck)))
      for (const theirs of [name, ...others]) found.set(theirs, [...(found.get(theirs) ?? []), ours]);
  };
  // The member may have given a payment the name of the bill, for example a check in another amount.
  const called = new Map([...due].map(([name, { userDisplayMerchantName: shown }]) => [shown, name]));
  const billed = new Set(due.keys());
  for (const newest of due.size ? money.transactions : []) {
    const own = normalized(newest.qfDisplayMerchantName);
    const name = billed.has(own) ? own : (called.get(newest.userDisplayMerchantName) ?? own);
    const rule = isPayment(newest) ? due.get(name) : undefined;
    if (rule) look(rule, newest);
    if (rule) due.delete(name);
  }
  // The others were deleted with their account. The file can have the last one again.
  for (const rule of due.values()) if (rule.lastPayment) look(rule, rule.lastPayment, dayOf(rule.lastPayment));
  // Two bills can cost the same.
  return new Map([...found].flatMap(([name, [ours = '', ...others]]) => (others.length ? [] : [[name, ours]])));
}

/** Removes the rule of a merchant if we have found it. Rules with more than a schedule are the member's own. */
export function dropFound(holder: Holder, merchant: string): void {
  const rule = ruleOfMerchant(holder.money, merchant);
  if (rule && isSchedule(rule) && !rule.subscriptionSendReminder) undoRule(holder, rule);
}

/** Takes back what was found in transactions that were a mistake, unless there are others of the same merchant. */
export function dropMistaken(holder: Holder, gone: readonly TransactionRecord[]): void {
  const merchants = new Set(gone.map(({ qfDisplayMerchantName: name }) => name));
  for (const { qfDisplayMerchantName: name } of [...holder.money.rules])
    if (merchants.has(name) && !ofMerchant(holder.money, name).length) dropFound(holder, name);
}

/**
 * Lets typed bills go on with the payments that a bank or a file has for them, so that they keep their name and reminders.
 * What was typed before the account was there is merged with its payments first. Otherwise, a bill that was found later is the
 * same one if it is due at the same time, costs nearly as much, and is paid from the same account, unless that was deleted. The
 * other bills of a deleted account go on in the same way, if they cost exactly as much, or the merchant has a similar name.
 */
export function handOver(holder: Holder): void {
  const { money } = holder;
  const merged = mergeRounded(holder);
  for (const name of merged.values()) dropFound(holder, name);
  renameMerchants(holder, merged, ['qfDisplayMerchantName']);
  const accounts = new Set(accountsOf(holder).map(accountId));
  const bills = money.rules.flatMap((rule) => {
    const [newest] = rule.subscription ? paymentsOf(holder, rule) : [];
    return newest ? { rule, newest } : [];
  });
  const isGone = ({ accountId: payer = '' }: Payment): boolean => !accounts.has(payer);
  const pairs = bills
    .filter(({ newest }) => isByHand(newest) || isGone(newest))
    .flatMap(({ rule, newest: entry }) => {
      const time = { from: shiftDays(dayOf(entry), -late), to: shiftDays(dayOf(entry), late) };
      return bills.flatMap(({ rule: found, newest }) => {
        const apart = Math.abs(newest.amount - entry.amount);
        const is_same =
          isRounded(entry, newest) &&
          found.id > rule.id &&
          newest.income === entry.income &&
          (newest.accountId === entry.accountId || isGone(entry)) &&
          (isByHand(entry) || !apart || areAlike(rule.qfDisplayMerchantName, found.qfDisplayMerchantName)) &&
          found.subscriptionFrequency === rule.subscriptionFrequency &&
          mayBeDue(found, time) &&
          // Otherwise, another typed bill has taken it over before.
          !ofMerchant(money, found.qfDisplayMerchantName).flatMap(recordsIn).some(isByHand);
        return is_same ? { rule, found, apart, is_typed: isByHand(entry) } : [];
      });
    });
  const done = new Set<Rule>();
  for (const { rule, found, is_typed } of pairs.sort((a, b) => a.apart - b.apart)) {
    if (done.has(rule) || done.has(found)) continue;
    done.add(rule).add(found);
    const { qfDisplayMerchantName: name } = found;
    dropFound(holder, name);
    const names = new Map([[rule.qfDisplayMerchantName, name]]);
    renameMerchants(holder, names, is_typed ? ['qfDisplayMerchantName'] : undefined);
  }
}

/** Takes back the bills and pay that were found before another account's file has shown that the money only moved. */
export function dropMoved(holder: Holder, moved: readonly TransactionRecord[]): void {
  const isMoved = ({ accountIdTo, userCategoryId }: TransactionRecord): boolean =>
    accountIdTo !== undefined || userCategoryId === roles.transfer;
  for (const name of new Set(moved.map(({ qfDisplayMerchantName }) => qfDisplayMerchantName)))
    if (ofMerchant(holder.money, name).every(isMoved)) dropFound(holder, name);
}
