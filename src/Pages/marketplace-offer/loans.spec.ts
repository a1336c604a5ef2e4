/*
 * Checks the pure helpers behind the loan pages: rates and vehicle facts, the grouping of car loan
 * offers, text building and form validation. The tables pair an input with the exact result, so
 * order counts as well as content.
 */
import { describe, expect, it } from 'vitest';
import type { BureauReport, TradelineUserData } from '../../../contract/report.ts';
import type { LoanOffer } from '../../../contract/offers.ts';
import { PageDataSet, rateOf, vehicleOf } from './car-loans';
import { foundLine, namesInText } from '../../shared/listing/loan-texts';
import { fieldsOf, requestErrors } from './request-fields';

const facts = (more: Partial<TradelineUserData>): TradelineUserData => ({ tradeLineLogicalId: 't1', ...more });

describe('car loans', () => {
  // In the second row the reported 65 gives way to the estimate, which is rounded from 7.126 to
  // 7.13 and marked as estimated. With neither rate the result is null, not 0.
  it.each([
    [{ interestRate: 4.5 }, { apr: 4.5, estimated: false }],
    [
      { interestRate: 65, estimatedInterestRate: 7.126 },
      { apr: 7.13, estimated: true },
    ],
    [{}, { apr: null, estimated: false }],
  ])('%j has the rate %j', (more, rate) => expect(rateOf(facts(more))).toEqual(rate));

  // A mileage of 12 matches no text and is left out, while the year beside it still appears.
  it('shows only known codes', () => {
    expect(vehicleOf(facts({ carMileage: 175000, carEstimatedValue: 65000 }))).toEqual(['over 150k', 'over $50k']);
    expect(vehicleOf(facts({ carYear: 2020, carMileage: 12 }))).toEqual(['2020']);
  });

  it('lists the longest term first and numbers the offers of all loans', () => {
    const loan = (id: string, accountName: string) => ({
      tradeLineLogicalId: id,
      accountName,
      monthlyPayment: '$312.00',
      tradeLineUserData: facts({}),
    });
    // The first name gets "Car Loan" appended; the second already ends with it in capitals and
    // must not get it twice.
    const auto = [loan('a', 'Harbor'), loan('b', 'Northway CAR LOAN')];
    const report = { accounts: { tradelines: { opened: { auto } } } } as unknown as BureauReport;
    // The terms are deliberately unsorted, and the keys below put `b` before `a`, while the loans
    // are expected in the order of the report.
    const offers = [36, 72, 60].map((termLength) => ({ termLength }) as LoanOffer);
    const { carLoansAcc, offersGeneral } = PageDataSet(report, {
      carLoansEd: { b: offers, a: offers, any: offers },
    });
    expect(carLoansAcc.map(({ headname }) => headname)).toEqual(['My Harbor Car Loan', 'My Northway CAR LOAN']);
    const places = [...carLoansAcc.flatMap(({ offersGroup }) => offersGroup), ...offersGeneral];
    // With one offer per group, `before` runs from 0 to 8 across both loans and the general
    // offers, without restarting at a new loan.
    expect(places.map(({ months, before }) => [months, before])).toEqual(
      [72, 60, 36, 72, 60, 36, 72, 60, 36].map((months, i) => [months, i]),
    );
    // The first group of each block of three is expanded, hence 0, 3 and 6.
    expect(places.flatMap(({ expanded, before }) => (expanded ? before : []))).toEqual([0, 3, 6]);
  });
});

it.each([
  [['A'], 'A'],
  [['A', 'B', 'C'], 'A, B and C'],
])('%j reads "%s"', (names, text) => expect(namesInText(names)).toBe(text));

it.each([
  [1, false, '1 OFFER FOUND'],
  [2, false, '2 OFFERS FOUND'],
  [1, true, '1 MORE OFFER FOUND'],
])('%i found, more: %s', (count, more, text) => expect(foundLine(count, more)).toBe(text));

// The lowest accepted amount is 1000, so 999 fails. An income of 0 counts as filled in, and an
// empty phone passes although a six-digit one doesn't.
it.each([
  [1, { ideal_loan: 999, borrow_reason: 'x' }, ['ideal_loan']],
  [1, { ideal_loan: 1000, borrow_reason: 'x' }, []],
  [2, { employment: 'x', own_type: 'x', income: 0, phone: '212555' }, ['phone']],
  [2, {}, ['employment', 'income', 'own_type']],
] as const)('step %i with %j lacks %j', (step, fields, wrong) => {
  // Fields without an error text are dropped, so just the names of the wrong ones are compared.
  const errors = Object.entries(requestErrors(step, { ...fieldsOf(), ...fields }));
  expect(errors.flatMap(([name, text]) => (text ? [name] : []))).toEqual(wrong);
});
