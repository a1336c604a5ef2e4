/*
 * Checks the rules for the questions on made-up debts: which questions come up and in what order,
 * which answers count as missing, and how the answers to several questions merge into one record
 * per debt. The tests call plain functions, so they need no page or service.
 */
import { expect, test } from 'vitest';
import type { DebtFact } from '../../../../contract/debt-payoff.ts';
import type { Debt } from '../../../shared/goals/debt/debt-cache-service';
import { rateInput } from '../../../shared/credit/rate-rules';
import { factsOf, noAnswers, problemsOf, questionsFor } from './questions';

/**
 * The cast hides that only `standing` is filled in. Code under test that reads anything else from
 * a debt gets undefined.
 */
const debt = (logicalId: string, ...lacks: DebtFact[]): Debt =>
  ({ record: {}, standing: { logicalId, lacks } }) as unknown as Debt;
const debts = [debt('a', 'payInFull', 'apr'), debt('b', 'payInFull', 'apr'), debt('c', 'type', 'monthly'), debt('d')];

test('asks about cards first, and no more about those that are paid in full', () => {
  const questions = (payInFull: string[]) =>
    questionsFor(debts, { ...noAnswers, payInFull }).map((question) => [
      question.fact,
      ...question.debts.map(({ standing }) => standing.logicalId),
    ]);
  const other = [
    ['payInFull', 'a', 'b'],
    ['type', 'c'],
    ['monthly', 'c'],
  ];
  expect(questions([])).toEqual([...other, ['apr', 'a'], ['apr', 'b']]);
  // Only the `apr` question about `a` goes away. The question about cards still lists both, so
  // that the choice can be changed.
  expect(questions(['a'])).toEqual([...other, ['apr', 'b']]);
  expect(questionsFor([debt('d')], noAnswers)).toEqual([]);
});

test('checks the answers, and saves them in one record per debt', () => {
  const rate = { ...rateInput({ tradeLineLogicalId: 'b' }), interestRate: 19 };
  const answers = { payInFull: ['a'], type: { c: 'auto' as const }, monthly: { c: 200 }, apr: { b: rate } };
  const questions = questionsFor(debts, answers);
  expect(questions.map((question) => Object.keys(problemsOf(question, noAnswers)))).toEqual([
    [],
    ['type'],
    ['monthly'],
    ['apr'],
  ]);
  // A valid rate still leaves an `apr` key with an undefined value, so empty values are filtered
  // out.
  expect(questions.flatMap((question) => Object.values(problemsOf(question, answers)).filter(Boolean))).toEqual([]);
  expect(factsOf(questions, answers)).toMatchObject([
    { tradeLineLogicalId: 'a', payInFull: true, skipForDebtPayoff: true },
    { tradeLineLogicalId: 'b', payInFull: false, interestRate: 19 },
    { tradeLineLogicalId: 'c', loanGroup: 'auto', monthlyPayment: 200 },
  ]);
});
