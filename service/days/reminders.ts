import { shiftDays } from '../../contract/days.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { send } from '../people/codes.ts';
import type { Member } from '../state.ts';
import { accountsOf, nameOf } from '../figures/account.ts';
import { hasFeature } from '../figures/plan.ts';
import { billOf } from '../money/bills.ts';
import { amountOf, nextPayment } from '../money/payments.ts';
import { nextDue } from '../money/schedule.ts';
import type { Bill, Rule } from '../records/money-records.ts';

interface Reminder {
  settings: Bill;
  name: string;
  due: string | null;
  amount: number;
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

/** The reminders for bills of merchants and loans, which have rules, and for those of cards, which have none. */
function remindersOf(member: Member): Reminder[] {
  const { rules, bills } = member.money;
  return [
    ...rules
      .filter((rule) => rule.subscription && rule.subscriptionSendReminder && mayBeDue(rule))
      .map((rule) => ({
        settings: rule,
        name: rule.userDisplayMerchantName,
        due: nextPayment(member, rule),
        amount: amountOf(member, rule) ?? 0,
      })),
    ...accountsOf(member).flatMap((account): Reminder[] => {
      const settings = bills.get(account.budgetingId ?? '');
      const bill = settings?.subscriptionSendReminder && billOf(member, account.budgetingId ?? '');
      if (!bill) return [];
      const { subscriptionNextPaymentDate: due, subscriptionAmount: amount } = bill;
      return [{ settings, name: nameOf(account), due, amount }];
    }),
  ];
}

/** Reminds the member of the bills that are due soon: as many days ahead as they chose, and in the way they chose. */
export function remind(member: Member): void {
  if (!hasFeature(member, 'bill-reminders')) return;
  for (const { settings, name, due, amount } of remindersOf(member)) {
    if (due !== dayFromNow(daysAhead(settings))) continue;
    const text = `${name}: ${showMoney(centsOf(amount))} is due on ${showDay(due)}.`;
    if (settings.subscriptionAlertEmail) send('mail', member.email, text);
    if (settings.subscriptionAlertPush) send('push', 'the phone', text);
  }
}
