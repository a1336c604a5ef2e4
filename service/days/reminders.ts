import { amountDue } from '../../contract/account-pages.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { send } from '../people/codes.ts';
import { mailPrivately } from '../people/mails.ts';
import type { Member } from '../state.ts';
import { accountId, accountsOf, nameOf, reportedPayment } from '../figures/account.ts';
import { debtsPaid } from '../figures/loan-payments.ts';
import { overdue, toPay } from '../figures/credit-account.ts';
import { hasFeature } from '../figures/plan.ts';
import { billOf } from '../money/bills.ts';
import { isPay, lenderOf, lendersOf, paymentsOf } from '../money/payments.ts';
import { isInactive, isOverdue, leftToPay, nextPayment, patience } from '../money/due.ts';
import type { Account, Bill, Rule } from '../records/money-records.ts';

interface Reminder {
  settings: Bill;
  due: string | null;
  is_overdue?: boolean;
  is_income?: boolean;
  /** Whether it is on the page of recurring payments. */
  is_listed?: boolean;
  /** The page with the bill, for messages that are only about this one. */
  link?: string;
  text: (day: string, verb: 'is' | 'was') => string;
}

const daysAhead = ({ subscriptionAlertDaysPrior: days = 3 }: Bill): number => days;

const dollars = (amount: number): string => showMoney(centsOf(amount));

function accountReminder(member: Member, account: Account, settings: Bill, after: string): Reminder[] {
  const bill = billOf(member, accountId(account), after);
  // A statement without a balance leaves nothing to pay.
  if (!bill || !amountDue(bill)) return [];
  const {
    subscriptionNextPaymentDate: due,
    subscriptionPaymentOverdue: is_overdue,
    subscriptionStatementBalance: statement,
    subscriptionAmount: amount,
    subscriptionEstimateAmount: estimate,
  } = bill;
  const [name, link] = [nameOf(account), `/accounts/${accountId(account)}`];
  const [asked, about] = [dollars(amountDue(bill)), { settings, due, is_overdue, link }];
  if (account.Key !== 'credit-card')
    return [{ ...about, text: (day, verb) => `${name}: ${asked} ${verb} due on ${day}.` }];
  // Only the bank knows the minimum of a card. Without a credit report, the amount is what the member pays.
  const is_estimated = amount === estimate && reportedPayment(account) > 0;
  const payment = is_estimated ? `Minimum: about ${asked} (our estimate).` : `Your payment: ${asked}.`;
  const balance = statement === null ? '' : ` Statement balance: ${dollars(statement)}.`;
  const text = (day: string): string => `${name}: payment due on ${day}.${balance} ${payment}`;
  return [{ ...about, text }];
}

function ruleReminder(member: Member, rule: Rule, after: string): Reminder {
  const payments = paymentsOf(member, rule);
  const [newest, previous] = payments;
  const due = nextPayment(member, rule, payments, after);
  // Loans have a fixed payment. Everything else may cost as much as last time, or not.
  const varies = !lenderOf(member, rule) && previous && newest?.amount !== previous.amount;
  const known = leftToPay(member, rule, due, payments);
  const amount = known && `${varies ? 'about ' : ''}${dollars(known)}`;
  const name = rule.userDisplayMerchantName;
  const is_income = isPay(member, rule, payments);
  return {
    settings: rule,
    due,
    is_overdue: isOverdue(due),
    is_income,
    link: '/transactions/recurring',
    text: (day, verb) =>
      is_income
        ? `${amount} from ${name} is expected on ${day}.`
        : `${name}${amount ? `: ${amount}` : ''} ${verb} due on ${day}.`,
  };
}

/** Our own credit account has no bill. With autopay, there is nothing to remind of. */
function creditReminders({ creditBuilder: { account } }: Member): Reminder[] {
  if (!account) return [];
  const [next, late] = [toPay(account), overdue(account)];
  // What is due next includes what is overdue, which has a reminder of its own.
  const added = next ? next.cents - (overdue(account, next.day)?.cents ?? 0) : 0;
  const reminder = (cents: number, due: string, is_overdue: boolean): Reminder => ({
    settings: {},
    due,
    is_overdue,
    text: (day, verb) => `Quillfin Credit Account: ${showMoney(cents)} ${verb} due on ${day}.`,
  });
  return [
    ...(next && added ? [reminder(added, next.day, false)] : []),
    ...(late ? [reminder(late.cents, late.since, true)] : []),
  ];
}

/** The first payments that are expected after a day: those that have a rule, and those to accounts without one. */
function expected(
  member: Member,
  isWanted: (settings: Rule | Bill) => boolean = () => true,
  after: (settings: Rule | Bill) => string = () => dayFromNow(-1),
): Reminder[] {
  const { rules, bills } = member.money;
  const accounts = new Map(accountsOf(member).map((account) => [accountId(account), account]));
  const recurring = rules.filter(({ subscription }) => subscription);
  const ruled = new Set(recurring.map((rule) => lenderOf(member, rule)));
  const listed = recurring.filter(isWanted).flatMap((rule) => {
    const account = lenderOf(member, rule);
    return account?.Key === 'credit-card'
      ? accountReminder(member, account, rule, after(rule))
      : [ruleReminder(member, rule, after(rule))];
  });
  const debts = debtsPaid(member);
  /** Whether a listed bill pays this loan, although its name doesn't say so, or together with others. */
  const hasBill = (loan: Account): boolean => {
    const paid = member.money.transactions.filter((payment) => debts(payment)[0] === loan);
    const merchants = new Set(paid.map(({ qfDisplayMerchantName: name }) => name));
    const isFor = (rule: Rule): boolean =>
      lenderOf(member, rule)
        ? lendersOf(member, rule, paymentsOf(member, rule)).includes(loan)
        : merchants.has(rule.qfDisplayMerchantName);
    return recurring.some((rule) => isFor(rule) && !isInactive(member, rule));
  };
  return [
    ...listed.map((reminder) => ({ ...reminder, is_listed: true })),
    ...[...accounts].flatMap(([id, account]) => {
      const settings = bills.get(id) ?? {};
      if (ruled.has(account) || !isWanted(settings) || (!settings.subscriptionSendReminder && hasBill(account)))
        return [];
      return accountReminder(member, account, settings, after(settings));
    }),
  ];
}

const shortDay = (day: string): string => showDay(day).replace(/, \d+$/, '');

/** Reminds the member of what is due soon: as many days ahead as they chose, and in the way they chose. */
export function remind(member: Member): void {
  if (!hasFeature(member, 'bill-reminders')) return;
  const isWanted = (settings: Rule | Bill): boolean => settings.subscriptionSendReminder === true;
  // A weekly bill can be due once more before the day of which the member is reminded.
  const after = (settings: Rule | Bill): string => dayFromNow(daysAhead(settings) - 1);
  for (const { settings, due, link, text } of expected(member, isWanted, after)) {
    if (due !== dayFromNow(daysAhead(settings))) continue;
    const message = text(shortDay(due), 'is');
    if (settings.subscriptionAlertEmail) mailPrivately(member, message, link);
    if (settings.subscriptionAlertPush) send('push', 'the phone', message, link);
  }
}

/** `is_listed` limits them to those that are on the page of recurring payments, or to the others. */
const inOrder = (reminders: Reminder[], verb: 'is' | 'was', is_listed?: boolean): string[] =>
  reminders
    .filter((reminder) => is_listed === undefined || is_listed === Boolean(reminder.is_listed))
    .flatMap(({ due, is_income, text }) => (due && !is_income ? { due, text } : []))
    .sort((a, b) => a.due.localeCompare(b.due))
    .map(({ due, text }) => text(shortDay(due), verb));

/** The bills that are due from today to the end of a day, the next one first. */
export const billsUntil = (member: Member, last: string, is_listed?: boolean): string[] =>
  inOrder(
    [...expected(member), ...creditReminders(member)].filter(
      ({ due }) => due !== null && due >= dayFromNow(0) && due <= last,
    ),
    'is',
    is_listed,
  );

/**
 * The bills that weren't paid, the oldest first. One that was missed twice is there twice, but not for months: then the
 * member has most likely just not entered the payments.
 */
export function overdueBills(member: Member, is_listed?: boolean): string[] {
  const missedAfter = (day: string): Reminder[] => {
    const missed = expected(member, undefined, () => day).filter(({ is_overdue }) => is_overdue);
    const [first] = missed.flatMap(({ due }) => due ?? []).sort();
    return first ? [...missed.filter(({ due }) => due === first), ...missedAfter(first)] : [];
  };
  const late = creditReminders(member).filter(({ is_overdue }) => is_overdue);
  return inOrder([...missedAfter(dayFromNow(-patience - 1)), ...late], 'was', is_listed);
}
