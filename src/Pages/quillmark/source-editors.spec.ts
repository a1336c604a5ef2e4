/*
 * Checks the rules behind the source forms without showing a form: the pure functions get small
 * hand-made records and answers, and their results are compared with what members should see. The
 * first half covers how one answer changes others, for property, Social Security and the usual
 * start and end of an income. The second half covers what is still missing from a record: income,
 * expenses and kinds that were selected without sources. Most inputs are partial objects cast to
 * the full type, so a function that starts reading another field can fail here.
 */
import { expect, it } from 'vitest';
import type { IncomeSource, QuillmarkRecord } from '../../../contract/quillmark.ts';
import type { Answers } from './questions';
import { incomeFollows, incomeLimitText, propertyFollows } from './source-editors';
import { checklistUpdate, needsExpenses, needsIncome, type SourceData, wholeIncome } from './sources';

/**
 * The amount counts as monthly unless `uiAnnual` is set, despite its name. The id joins property
 * and amount, so two rents of one home differ only if their amounts do.
 */
const rent = (associatedPropertyName: string, annualIncome: number, uiAnnual = false): IncomeSource => ({
  id: associatedPropertyName + annualIncome,
  name: 'Rent',
  type: 'RENTAL',
  annualIncome,
  uiAnnual,
  associatedPropertyName,
});
const record = (parts: object): QuillmarkRecord => parts as QuillmarkRecord;

// The ninth change is still free and the tenth reaches the limit. Both 1 and 0 days read as
// "tomorrow".
it.each([
  [9, 30, ''],
  [10, 30, 'in 30 days'],
  [12, 2, 'in 2 days'],
  [12, 1, 'tomorrow'],
  [12, 0, 'tomorrow'],
])('after %i changes of income, with %i days to go, says "%s"', (incomeUpdateCount, daysUntilIncomeUnlocked, when) => {
  const { incomeInfo } = record({ incomeInfo: { incomeUpdateCount, daysUntilIncomeUnlocked } });
  const text = when && `Please try again ${when} or later.`;
  expect(incomeLimitText(incomeInfo).endsWith(text)).toBe(true);
  expect(!incomeLimitText(incomeInfo)).toBe(!when);
});

// Columns: the title, the answers now, the answers before, the listed income and the fields
// expected. A rent of 600 a year has to become 50 a month, and a match with an amount of 0 is
// passed over for the next one.
it.each<[string, Answers, Answers, IncomeSource[], Answers]>([
  ['rent of a year', { name: 'Lake House' }, {}, [rent('lake house', 600, true)], { monthlyRentalComp: 50 }],
  ['rent of a month', { name: 'Lake House' }, {}, [rent('lake house', 600)], { monthlyRentalComp: 600 }],
  ['the next match', { name: 'Lake' }, {}, [rent('lake', 0), rent('lake', 70)], { monthlyRentalComp: 70 }],
  ['a home without a name', { name: '', primaryHome: true }, { name: '' }, [], { name: 'Primary Home' }],
  ['a home that is none', { name: 'Primary Home', primaryHome: false }, { name: 'Primary Home' }, [], { name: '' }],
  ['a typed name', { name: '12 Elm St', primaryHome: false }, { name: '12 Elm St' }, [], { name: '12 Elm St' }],
])('fills in for a property: %s', (_, answers, before, incomeSources, expected) =>
  expect(propertyFollows(answers, before, record({ incomeInfo: { incomeSources } }))).toMatchObject(expected),
);

it('fills in the form for Social Security with known data', () => {
  const data = (defaultSsb: number, retirementAge: number) =>
    ({ wallet: { retirementInfo: { retirementAge } }, inputs: { defaultSsb } }) as SourceData;
  // The earlier answers carry no type, so the change to SSB is seen as new and the form gets
  // filled in.
  const follow = (defaultSsb: number, answers: Answers = {}, retirementAge = 66) =>
    incomeFollows({ ...answers, type: 'SSB' }, answers, data(defaultSsb, retirementAge));
  expect(follow(600)).toMatchObject({ name: 'Social Security', annualIncome: 50, starts: 'later', startAge: 66 });
  // Without an estimate the amount is null instead of 0, which leaves the question open.
  expect(follow(0)['annualIncome']).toBeNull();
  expect(follow(600, { annualIncome: 70, name: 'Mine' })).toMatchObject({ annualIncome: 70, name: 'Mine' });
  // Someone who retires at 57 still starts at 62.
  expect(follow(600, {}, 57)).toMatchObject({ startAge: 62 });
});

it.each([
  ['WORK', false, 'now', 'Until I retire'],
  ['WORK', true, 'now', 'For rest of my life'],
  ['PENSION', false, undefined, 'For rest of my life'],
  ['PENSION', true, 'now', 'For rest of my life'],
  ['OTHER', false, 'now', undefined],
  ['SSB', true, undefined, 'For rest of my life'],
])('knows when an income usually starts and ends: %s, retired: %s', (type, retired, starts, incomeLastsOption) => {
  // At 60, a retired member is too young for Social Security, so the last row expects no start to
  // be chosen.
  const data = { wallet: { age: 60, retirementInfo: { retired } }, inputs: {} } as SourceData;
  const answers = { type, starts: 'now', incomeLastsOption: 'Until I retire' };
  expect(incomeFollows(answers, {}, data)).toMatchObject({ starts, incomeLastsOption });
});

it.each<[string, Partial<IncomeSource>[], string | undefined]>([
  ['alone', [], 'Income'],
  ['with Social Security from age 67', [{ futureIncome: true }], 'Income'],
  ['with one of its parts', [{}], undefined],
])('knows whether a new income would be a part of the total: %s', (_, others, name) => {
  const incomeSources = [{ name: 'Income', total: true, annualIncome: 62_000 }, ...others];
  expect(wholeIncome(record({ incomeInfo: { incomeSources } }))).toBe(name);
});

it('knows which data the spending component is missing', () => {
  // An income of 0 is an answer; only null is missing.
  expect([null, 0, 36_000].map((income) => needsIncome(record({ income })))).toEqual([true, false, false]);
  expect(
    [undefined, {}, { expensesInfoNeeded: false }].map((expensesInfo) => needsExpenses(record({ expensesInfo }))),
  ).toEqual([true, true, false]);
});

it('marks selected kinds without sources as missing, separately for each kind', () => {
  // The one account is a bank account, so the investments stay without a source although both
  // kinds share a section.
  const with_bank = record({ investmentInfo: { investmentSources: [{ type: 'BANK', balance: 1 }] } });
  expect(checklistUpdate(with_bank, ['bank', 'investment'])).toMatchObject({
    investmentInfo: { bankSelected: true, bankInfoNeeded: false, investmentSelected: true, investmentInfoNeeded: true },
    incomeInfo: { incomeSelected: false, incomeInfoNeeded: false },
  });
});
