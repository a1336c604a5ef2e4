import type { RuleRecord } from '../contract/rules.ts';
import { dayFromNow } from './clock.ts';
import { shiftDays, shiftMonths } from './periods.ts';

type Schedule = Pick<
  RuleRecord,
  'subscriptionFrequency' | 'subscriptionDay' | 'subscriptionWeekDay' | 'subscriptionSemiMonthDays'
>;

/** A day of the month that `day` is in; a month that is too short ends before it. */
function inMonth(day: string, date: number): string {
  const first = `${day.slice(0, 7)}-01`;
  const last = Number(shiftDays(shiftMonths(first, 1), -1).slice(8));
  return `${day.slice(0, 7)}-${String(Math.min(date, last)).padStart(2, '0')}`;
}

const months: Partial<Record<NonNullable<Schedule['subscriptionFrequency']>, number>> = { QUARTERLY: 3, YEARLY: 12 };

/** The first day after `today` on which it is due again; null while that can't be said. `last` is when it came last. */
export function nextDue(schedule: Schedule, last: string | undefined, today = dayFromNow(0)): string | null {
  const {
    subscriptionFrequency: frequency,
    subscriptionDay,
    subscriptionWeekDay,
    subscriptionSemiMonthDays,
  } = schedule;
  if (!frequency) return null;

  if (frequency === 'WEEKLY' || frequency === 'EVERY_TWO_WEEKS') {
    if (!subscriptionWeekDay && !last) return null;
    const weekday = subscriptionWeekDay ? Number(subscriptionWeekDay) : new Date(last ?? today).getUTCDay();
    const from = last ?? today;
    // The day that the last one stands for, which may have come a little early or late.
    let day = shiftDays(from, ((weekday - new Date(from).getUTCDay() + 10) % 7) - 3);
    while (day <= today) day = shiftDays(day, frequency === 'WEEKLY' ? 7 : 14);
    return day;
  }

  const dates =
    frequency === 'TWICE_A_MONTH'
      ? (subscriptionSemiMonthDays ?? '').split(',').filter(Boolean).map(Number)
      : [Number(subscriptionDay ?? last?.slice(8))].filter(Boolean);
  if (!dates.length) return null;
  const step = months[frequency] ?? 1;
  let month = `${(step > 1 && last ? shiftMonths(`${last.slice(0, 7)}-01`, step) : today).slice(0, 7)}-01`;
  for (;;) {
    const found = dates.map((date) => inMonth(month, date)).find((day) => day > today);
    if (found) return found;
    month = shiftMonths(month, step);
  }
}
