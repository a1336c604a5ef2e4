/*
 * Checks `openDates` and `checkDates` with the clock set to noon on 24 December 2026. Each row of
 * the table gives a schedule and the days of its payments, the oldest first, and expects one date
 * as the first that is still open. A missed date would come before the next one, so a row also
 * fails if a payment leaves an older date open. The other tests look at the whole list and at the
 * limits of the dates.
 */
import { expect, test } from '@playwright/test';
import { setClock } from '../core/clock.ts';
import { checkDates, openDates, type Schedule } from './schedule.ts';

/**
 * Without a day, `subscriptionDay` is undefined, so the due date has to come from the payments or
 * the start date.
 */
const monthly = (subscriptionDay?: string): Schedule => ({ subscriptionFrequency: 'MONTHLY', subscriptionDay });
const quarterly = (subscriptionDay?: string): Schedule => ({ subscriptionFrequency: 'QUARTERLY', subscriptionDay });
const friday = { subscriptionFrequency: 'EVERY_TWO_WEEKS', subscriptionWeekDay: '5' } as const;

// The card’s row, for example: the payment of 14 November closes 6 December, as 25 days ahead is 9
// December. The one of 14 December reaches 8 January and closes 6 January, so 6 February is next.
// An undefined result means that no date is left before the end date.
for (const [what, schedule, paid, next] of [
  ['after a weekend', monthly('12'), ['2026-11-12', '2026-12-14'], '2027-01-12'],
  ['always on another date', monthly('12'), ['2026-10-02', '2026-11-02', '2026-12-02'], '2027-01-12'],
  ['not this month', monthly('12'), ['2026-10-12', '2026-11-12'], '2026-12-12'],
  ['marked as paid', { ...monthly('12'), settledUntil: '2026-12-20' }, ['2026-10-12', '2026-11-12'], '2027-01-12'],
  ['three weeks late', monthly('1'), ['2026-10-01', '2026-11-01', '2026-12-22'], '2027-01-01'],
  ['twice', monthly('1'), ['2026-11-01', '2026-12-01', '2026-12-03'], '2027-01-01'],
  ['without a chosen date', monthly(), ['2026-10-05', '2026-11-05', '2026-12-07'], '2027-01-05'],
  ['on a new date', monthly(), ['2026-09-05', '2026-10-05', '2026-11-12', '2026-12-12'], '2027-01-12'],
  ['on the second Wednesday', monthly(), ['2026-10-14', '2026-11-11', '2026-12-09'], '2027-01-13'],
  [
    'as soon as a card’s statement comes',
    { ...monthly('6'), daysToPay: 25 },
    ['2026-11-14', '2026-12-14'],
    '2027-02-06',
  ],
  ['every other Friday, a day early', friday, ['2026-11-27', '2026-12-10'], '2026-12-25'],
  ['every other Friday since another one', friday, ['2026-11-20', '2026-12-04', '2026-12-11'], '2026-12-25'],
  [
    'on Tuesday for Monday',
    { subscriptionFrequency: 'WEEKLY', subscriptionWeekDay: '1' },
    ['2026-12-15'],
    '2026-12-21',
  ],
  [
    'twice a month',
    { subscriptionFrequency: 'TWICE_A_MONTH' },
    ['2026-11-20', '2026-12-05', '2026-12-21'],
    '2027-01-05',
  ],
  ['a day before its month', quarterly('1'), ['2026-08-31', '2026-11-30'], '2027-03-01'],
  ['a day after its month', quarterly('31'), ['2026-05-01', '2026-08-01'], '2026-10-31'],
  ['late, since a start date', { ...quarterly(), startDate: '2026-08-10' }, ['2026-08-10', '2026-11-19'], '2027-02-10'],
  ['before its start date', { ...monthly('5'), startDate: '2027-02-06' }, ['2026-12-05'], '2027-03-05'],
  ['before a first Friday', { ...friday, startDate: '2027-01-06' }, ['2026-12-11'], '2027-01-08'],
  ['for the last time', { ...monthly('12'), endDate: '2026-12-31' }, ['2026-11-12', '2026-12-12'], undefined],
  [
    'after it was marked as paid',
    { ...monthly('20'), settledUntil: '2026-12-22' },
    ['2026-11-20', '2026-12-24'],
    '2027-01-20',
  ],
] satisfies [string, Schedule, string[], string?][])
  test(`a bill that was paid ${what} is next due ${next ?? 'never'}`, () => {
    setClock('2026-12-24T12:00:00');
    expect(openDates(schedule, paid)[0]).toBe(next);
  });

test('all missed dates are open, and the next one', () => {
  setClock('2026-12-24T12:00:00');
  expect(openDates(monthly('12'), ['2026-10-12'])).toEqual(['2026-11-12', '2026-12-12', '2027-01-12']);
  // The third argument excludes its own day too, so 12 January is gone and the list goes on to
  // February.
  expect(openDates(monthly('12'), ['2026-10-12'], '2027-01-12')).toEqual(['2027-02-12']);
});

test('a bill can’t begin when years have five digits', () => {
  expect(() => checkDates({ startDate: '9999-12-31' })).toThrow('Choose an earlier start date.');
  // Due dates are counted on from the start date, while an end date is only compared with others.
  expect(() => checkDates({ startDate: '2027-01-01', endDate: '9999-12-31' })).not.toThrow();
});
