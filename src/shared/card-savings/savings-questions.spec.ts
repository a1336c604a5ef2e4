/*
 * Checks which questions follow from earlier answers, how the share of answered ones is counted,
 * and how the unit of a rewards rate is worded.
 */
import { expect, it } from 'vitest';
import type { TradelineRecord, TradelineUserData } from '../../../contract/report.ts';
import { savingPercent, savingsQuestions } from './savings-questions';
import { rewardsUnit } from './terms';

/**
 * Reduces the questions to their labels, so that the cases don't depend on order or on other
 * properties.
 */
const questions = (group: TradelineRecord['Key'], answers: Partial<TradelineUserData>, has_bill = false): string[] =>
  savingsQuestions(group, { tradeLineLogicalId: 't1', ...answers }, has_bill).map(({ label }) => label);

it.each<[TradelineRecord['Key'], Partial<TradelineUserData>, string, boolean]>([
  ['student', { degreeType: "Bachelor's" }, 'Major', true],
  ['student', { degreeType: 'Doctorate' }, 'Major', false],
  ['unknown', { accountType: 'Bill' }, 'Which bill?', true],
  ['unknown', { accountType: 'Bill' }, 'What is it for?', false],
  ['unknown', { accountType: 'Child Support / Alimony' }, 'What is it for?', true],
  ['collections', { willingSettleDebt: true }, 'How much could you pay at once?', true],
  ['credit-card', {}, 'How much do you pay each month?', true],
  ['credit-card', { payInFull: true }, 'How much do you pay each month?', false],
])('asks about %s what follows from %j', (group, answers, label, expected) =>
  expect(questions(group, answers).includes(label)).toBe(expected),
);

// With no answers the same question is expected in the table above; only has_bill makes the
// difference.
it('does not ask again for a known payment', () =>
  expect(questions('credit-card', {}, true)).not.toContain('How much do you pay each month?'));

it('counts a "no" as an answer', () => {
  // A lease has no interest question, so two remain: loan or lease, which is answered, and the
  // car, which isn't. That makes 50; if false counted as missing, it would be 0.
  const fields = { tradeLineLogicalId: 't1', loanLease: false };
  expect(savingPercent(savingsQuestions('auto', fields), fields)).toBe(50);
});

// A rate of exactly 1 takes the singular, and cash back is a plain percentage.
it.each([
  ['Points', 1, 'point per $'],
  ['Miles', 1.5, 'miles per $'],
  ['Cash Back', 1, '%'],
])('names the unit of %s at %s', (type, rate, unit) => expect(rewardsUnit(type, rate)).toBe(unit));
