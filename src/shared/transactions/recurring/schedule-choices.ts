/*
 * Builds the choices for the schedule of a rule as pairs of lists, in which a label and its value
 * have the same index. `dueDays` maps a frequency to its due days and to the field that stores
 * them, so a form needs no cases of its own.
 */
import { twiceAMonth } from '../../../../contract/recurrence.ts';
import type { RuleRecord } from '../../../../contract/rules.ts';
import { type Frequency, frequencyNames } from '../../../../contract/transactions.ts';
import { numberSuffix } from '../../util/numbers';

interface Choices {
  labels: readonly string[];
  values: readonly string[];
}

const choices = (all: Record<string, string>): Choices => ({ labels: Object.values(all), values: Object.keys(all) });

export const frequencies = choices(frequencyNames);

/**
 * `satisfies` makes the type check fail if a subscription type has no label here.
 */
export const recurringTypes = choices({
  SUBSCRIPTION: 'Subscription',
  BILL: 'Bill',
  INCOME: 'Income',
} satisfies Record<NonNullable<RuleRecord['subscriptionType']>, string>);

const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
const month_days = Array.from({ length: 31 }, (_, i) => i + 1);

/** The field in which a rule stores its due days, and the days to choose from. */
export interface DueDays extends Choices {
  field: 'subscriptionDay' | 'subscriptionWeekDay' | 'subscriptionSemiMonthDays';
}

/**
 * The values count from "0" for Sunday to "6" for Saturday. Weekly and two-week schedules share
 * them and the field, and differ only in their labels.
 */
const by_week = { field: 'subscriptionWeekDay', values: weekdays.map((_, i) => String(i)) } as const;
const weekly: DueDays = { ...by_week, labels: weekdays };
const two_weeks: DueDays = { ...by_week, labels: weekdays.map((day) => `Every other ${day}`) };
/**
 * The labels follow the order of `twiceAMonth`, so a change there has to be repeated here.
 */
const semi_monthly: DueDays = {
  field: 'subscriptionSemiMonthDays',
  values: twiceAMonth,
  labels: ['1st and 15th of each month', '15th and last day of each month', '5th and 20th of each month'],
};

/**
 * Day 31 is stored as "31" but reads "Last day".
 */
const monthly: DueDays = {
  field: 'subscriptionDay',
  values: month_days.map(String),
  labels: month_days.map((day) => (day === 31 ? 'Last day' : numberSuffix(day))),
};

/**
 * A frequency that isn't named here gets the days of the month.
 */
export function dueDays(frequency?: Frequency): DueDays | null {
  if (!frequency) return null;
  if (frequency === 'WEEKLY') return weekly;
  if (frequency === 'EVERY_TWO_WEEKS') return two_weeks;
  return frequency === 'TWICE_A_MONTH' ? semi_monthly : monthly;
}

export const alertDays: Choices = {
  values: ['1', '2', '3', '5', '7'],
  labels: ['1 day before', '2 days before', '3 days before', '5 days before', '7 days before'],
};
