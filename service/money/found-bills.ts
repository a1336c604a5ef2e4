import { daysBetween, shiftMonths } from '../../contract/days.ts';
import type { Frequency, TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow, monthsBefore } from '../core/clock.ts';
import { debtsPaid } from '../figures/loan-payments.ts';
import { dayOf, inPeriod, isLendersView } from '../figures/spending.ts';
import { roles } from '../records/money-categories.ts';
import type { Payment, Rule } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { mostDays } from '../records/money-transaction.ts';
import { isPayment, ofMerchant, withoutParts } from './payments.ts';
import { ruleOfMerchant } from './applied-rules.ts';
import { isSchedule, makeRecurring, undoRule, wasRecurring } from './rules.ts';
import { isWithdrawal } from './merchant-text.ts';

// Which payments are bills or pay, though the member hasn't said so.

/** Only the payments of this many months count. So the newest one is at most two months old. */
const lately = 4;

/** Nobody has this many bills. Without a limit, a file that was made for it would take minutes. */
const most = 100;

/**
 * Three equal payments, a month apart, are a bill or pay. So is pay that came six times every two weeks, or twice a month. The
 * newest payment comes first.
 */
function frequencyOf(payments: Payment[]): Frequency | undefined {
  const days = payments.map(dayOf);
  const areEqual = (count: number): boolean =>
    payments.length >= count && payments.slice(0, count).every(({ amount }) => amount === payments[0]?.amount);
  /** Whether each of the last payments came so long after the one that was so many before it. */
  const areApart = (count: number, back: number, isApart: (before: string, day: string) => boolean): boolean =>
    days.slice(back, count).every((before, place) => isApart(before, days[place] ?? ''));
  const isMonth = (before: string, day: string): boolean =>
    Math.abs(daysBetween(shiftMonths(before, 1), day)) <= mostDays;
  const isTwoWeeks = (before: string, day: string): boolean => Math.abs(daysBetween(before, day) - 14) <= 1;
  if (areEqual(3) && areApart(3, 1, isMonth)) return 'MONTHLY';
  if (!payments[0]?.income || !areEqual(6)) return undefined;
  if (areApart(6, 1, isTwoWeeks)) return 'EVERY_TWO_WEEKS';
  return areApart(6, 2, isMonth) ? 'TWICE_A_MONTH' : undefined;
}

/**
 * Finds bills and pay among the newest payments of the merchants from whom something has arrived, and stores how often they are
 * paid, and how much. Cards have bills of their own, our credit account says itself what is due, and what the member has
 * deleted isn't found again.
 */
export function findBills(member: Member, arrived: readonly TransactionRecord[]): void {
  const { money } = member;
  const merchants = new Set(arrived.map(({ qfDisplayMerchantName: name }) => name));
  const [debts, isReported] = [debtsPaid(member), isLendersView(member)];
  const payments = inPeriod(member, { from: monthsBefore(lately), to: dayFromNow(0) }).filter(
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
    const subscriptionFrequency = frequencyOf(withoutParts(all));
    if (!newest || !subscriptionFrequency || money.merchants.get(merchant)?.notRecurring) return [];
    const isCalledSo = ({ subscription, userDisplayMerchantName: shown }: Rule): boolean =>
      subscription && shown === newest.userDisplayMerchantName;
    const rule = ruleOfMerchant(money, merchant) ?? money.rules.find(isCalledSo);
    return rule && wasRecurring(rule) ? [] : { newest, subscriptionFrequency };
  });
  for (const { newest, subscriptionFrequency } of found.slice(0, most))
    makeRecurring(member, newest, { subscriptionFrequency });
}

/** Removes the rule of a merchant if we have found it. Rules with more than a schedule are the member's own. */
export function dropFound(member: Member, merchant: string): void {
  const rule = ruleOfMerchant(member.money, merchant);
  if (rule && isSchedule(rule) && !rule.subscriptionSendReminder) undoRule(member, rule);
}

/** Takes back what was found in transactions that were a mistake, unless there are others of the same merchant. */
export function dropMistaken(member: Member, gone: readonly TransactionRecord[]): void {
  const merchants = new Set(gone.map(({ qfDisplayMerchantName: name }) => name));
  for (const { qfDisplayMerchantName: name } of [...member.money.rules])
    if (merchants.has(name) && !ofMerchant(member.money, name).length) dropFound(member, name);
}

/** Takes back the bills and pay that were found before another account's file has shown that the money only moved. */
export function dropMoved(member: Member, moved: readonly TransactionRecord[]): void {
  const isMoved = ({ accountIdTo, userCategoryId }: TransactionRecord): boolean =>
    accountIdTo !== undefined || userCategoryId === roles.transfer;
  for (const name of new Set(moved.map(({ qfDisplayMerchantName }) => qfDisplayMerchantName)))
    if (ofMerchant(member.money, name).every(isMoved)) dropFound(member, name);
}
