import { dateOf, weekdayOf } from './days.ts';
import type { Recurrence } from './transactions.ts';

/** The dates to choose from for what is due twice a month. The 31st stands for the last day. */
export const twiceAMonth = ['1,15', '15,31', '5,20'];

/**
 * The two dates in each month for something that comes twice a month, once on this day. It is empty if no choice has it: then
 * the dates follow from the payments. What is due on the last day of the month can come a few days early.
 */
function twiceWith(day: string): string {
  const date = dateOf(day);
  return twiceAMonth.find((dates) => dates.split(',').includes(String(date < 28 ? date : 31))) ?? '';
}

/** When something is due that repeats from this date on: on the 5th or on Saturdays for "2026-12-05". */
export const dueOn = (
  date: string,
): Pick<Recurrence, 'subscriptionDay' | 'subscriptionWeekDay' | 'subscriptionSemiMonthDays'> => ({
  subscriptionDay: String(dateOf(date)),
  subscriptionWeekDay: String(weekdayOf(date)),
  subscriptionSemiMonthDays: twiceWith(date),
});

/** The schedule after the date of its first payment was changed. What is due on the same day of the month or week follows. */
export function moved<T extends Recurrence>(schedule: T, from: string, to: string): T {
  const [before, now] = [dueOn(from), dueOn(to)];
  const follow = (key: keyof typeof now): Recurrence => (schedule[key] === before[key] ? { [key]: now[key] } : {});
  return {
    ...schedule,
    ...follow('subscriptionDay'),
    ...follow('subscriptionWeekDay'),
    ...follow('subscriptionSemiMonthDays'),
  };
}
