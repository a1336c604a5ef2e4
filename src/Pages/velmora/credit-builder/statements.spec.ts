/*
 * Checks the texts and decisions that the statement helpers produce, by calling them directly with
 * small literal objects. Tables cover the payment status and the question whether anything is to
 * be paid. The list of payments and the names of a statement have tests of their own. No state is
 * shared between the cases, so their order doesn't matter.
 */
import { describe, expect, it } from 'vitest';
import {
  GetPaymentStatusText,
  GetSelectedPeriod,
  GetShortStatementMonth,
  paymentLines,
  ShouldShowPaymentDates,
} from './statements';

const status = (done: boolean, last: string, next: string, minimumAmountDueCents: number) => ({
  lastScheduledPaymentDone: done,
  lastScheduledPaymentEffectiveDateStr: last,
  nextScheduledPaymentEffectiveDateStr: next,
  minimumAmountDueCents,
});

// The last three objects show when silence is right: a minimum that is still due, a completed
// payment without a date, and no statement at all. None of them may claim that no payment is
// needed.
it.each([
  [status(true, 'Dec 2', 'Dec 28', 2500), 'Payment made on Dec 2'],
  [status(false, '', 'Dec 28', 2500), 'Payment scheduled for Dec 28'],
  [status(false, '', '', 0), 'No payment needed'],
  [status(false, '', '', 2500), ''],
  [status(true, '', '', 0), ''],
  [null, ''],
])('of %j says "%s"', (statement, expected) => expect(GetPaymentStatusText(statement)).toBe(expected));

describe('the payments of a statement', () => {
  const payment = (amountCents: number, effectiveDateStr: string, done = false, cancelled = false) => ({
    amountCents,
    effectiveDateStr,
    done,
    status: cancelled ? ('CANCELLED' as const) : ('SCHEDULED' as const),
  });

  // The completed payment is in both lists and must give one line. The payment of 100 without a
  // date and the cancelled one are dropped, and -2500 is written as $25.
  it('are listed once each, scheduled ones first', () => {
    const completed = payment(1250, 'Dec 2', true);
    const scheduledPayments = [
      completed,
      payment(-2500, 'Dec 28'),
      payment(100, ''),
      payment(100, 'Dec 29', false, true),
    ];
    expect(paymentLines({ scheduledPayments, donePayments: [completed] })).toEqual([
      '$25 payment scheduled on Dec 28',
      '$12.50 payment made on Dec 2',
    ]);
  });
});

it('names a statement by its period and its month', () => {
  const period = { periodStartDate: 'Nov 14, 2026', periodEndDate: 'Dec 13, 2026' };
  expect(GetSelectedPeriod({ ...period, statementDate: '2026-12-13' })).toBe('Nov 14, 2026 - Dec 13, 2026');
  expect(GetSelectedPeriod(period)).toBe('Nov 14, 2026');
  expect(GetShortStatementMonth({ statementDate: '2026-12-13' })).toBe('Dec 2026');
  expect(GetShortStatementMonth({ statementDateStr: ' the last one ' })).toBe('the last one');
  expect(GetShortStatementMonth({})).toBe('Statement');
});

// A numeric balance of 0 wins over the text "$25". Only a text without a readable number hands the
// decision to the current balance.
it.each([
  [{ newBalanceCents: 0, balanceStr: '$25' }, '$30', false],
  [{ balanceStr: '<b>$25</b>' }, '$0', true],
  [{ balanceStr: 'unknown' }, '$30', true],
])('%j with a balance of %s is to be paid: %s', (statement, current, expected) =>
  expect(ShouldShowPaymentDates(statement, current)).toBe(expected),
);
