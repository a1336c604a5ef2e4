import { shiftDays } from '../../contract/days.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { send } from '../people/codes.ts';
import type { Member } from '../state.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import { hasFeature } from '../figures/plan.ts';
import { billOf } from '../money/bills.ts';
import { amountOf, nextPayment, paymentsOf } from '../money/payments.ts';
import { nextDue } from '../money/schedule.ts';
import type { Account, Bill, Rule } from '../records/money-records.ts';

interface Reminder {
  settings: Bill;
  due: string | null;
  text: (day: string) => string;
}

const daysAhead = ({ subscriptionAlertDaysPrior: days = 3 }: Bill): number => days;

/**
 * Whether a payment can be due on the day of which the member would be reminded today. Most rules have a fixed date, so
 * there is no need to look at their payments every day.
 */
function mayBeDue(rule: Rule): boolean {
  if (!rule.subscriptionDay && !rule.subscriptionSemiMonthDays) return true;
  const day = dayFromNow(daysAhead(rule));
  return nextDue(rule, undefined, shiftDays(day, -1)) === day;
}

const dollars = (amount: number): string => showMoney(centsOf(amount));

function accountReminder(member: Member, account: Account, settings: Bill): Reminder[] {
  const bill = billOf(member, accountId(account));
  if (!bill) return [];
  const {
    subscriptionNextPaymentDate: due,
    subscriptionStatementBalance: statement,
    subscriptionAmount: amount,
    subscriptionEstimateAmount: estimate,
  } = bill;
  const name = nameOf(account);
  if (statement === null) return [{ settings, due, text: (day) => `${name}: ${dollars(amount)} is due on ${day}.` }];
  // Only the bank knows the minimum of a card, unless the member has entered what they pay.
  const payment =
    amount === estimate ? `Minimum: about ${dollars(amount)} (our estimate).` : `Your payment: ${dollars(amount)}.`;
  const text = (day: string): string =>
    `${name}: payment due on ${day}. Statement balance: ${dollars(statement)}. ${payment}`;
  return [{ settings, due, text }];
}

function ruleReminder(member: Member, rule: Rule): Reminder {
  const payments = paymentsOf(member, rule);
  const [newest, previous] = payments;
  // Loans have a fixed payment. Everything else may cost as much as last time, or not.
  const varies = !rule.accountIdTo && newest?.amount !== previous?.amount;
  const amount = `${varies ? 'about ' : ''}${dollars(amountOf(member, rule, payments) ?? 0)}`;
  const name = rule.userDisplayMerchantName;
  return {
    settings: rule,
    due: nextPayment(member, rule, payments),
    text: (day) =>
      newest?.income ? `${amount} from ${name} is expected on ${day}.` : `${name}: ${amount} is due on ${day}.`,
  };
}

/** The reminders for payments that have a rule, and for accounts without one. */
function remindersOf(member: Member): Reminder[] {
  const { rules, bills } = member.money;
  const accounts = new Map(accountsOf(member).map((account) => [accountId(account), account]));
  return [
    ...rules
      .filter((rule) => rule.subscription && rule.subscriptionSendReminder && mayBeDue(rule))
      .flatMap((rule) => {
        const account = accounts.get(rule.accountIdTo ?? '');
        return account?.Key === 'credit-card' ? accountReminder(member, account, rule) : [ruleReminder(member, rule)];
      }),
    ...[...accounts].flatMap(([id, account]) => {
      const settings = bills.get(id);
      return settings?.subscriptionSendReminder ? accountReminder(member, account, settings) : [];
    }),
  ];
}

/** Reminds the member of what is due soon: as many days ahead as they chose, and in the way they chose. */
export function remind(member: Member): void {
  if (!hasFeature(member, 'bill-reminders')) return;
  for (const { settings, due, text } of remindersOf(member)) {
    if (due !== dayFromNow(daysAhead(settings))) continue;
    const message = text(showDay(due).replace(/, \d+$/, ''));
    if (settings.subscriptionAlertEmail) send('mail', member.email, message);
    if (settings.subscriptionAlertPush) send('push', 'the phone', message);
  }
}
