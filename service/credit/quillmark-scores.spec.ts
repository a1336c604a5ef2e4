/*
 * Checks how unknown, zero and ordinary answers turn into scores and retirement amounts. Each test
 * creates its own sample member, changes it in place and calls scoreRecord after each change, so
 * the cases within a test share state and run in order.
 */
import { expect, test } from '@playwright/test';
import type { IncomeSource } from '../../contract/quillmark.ts';
import { setExpenses, setIncome } from '../figures/household.ts';
import { start } from '../sample/test-steps.ts';
import { scoreRecord } from './score-record.ts';

test('an income of 0 is rated, an unknown one is not', () => {
  const member = start('2026-12-24');
  const rating = (income: number | null) => {
    setIncome(member, income);
    return scoreRecord(member).quillMark.spendingScore.rating;
  };
  // Poor at an income of 0 needs a sample member with both expenses and debt: without debt, that
  // half alone would give 50 points, which is Fair.
  expect([null, 0, 58_200].map(rating)).toEqual(['InProgress', 'Poor', 'Good']);
});

test('savings that nobody knows are not rated, but those of members who have none are', () => {
  const member = start('2026-12-24', ['empty']);
  setExpenses(member, 1_000);
  const rating = (savings?: number) => {
    Object.assign(member.quillmark, { hasDependents: false, savings });
    return scoreRecord(member).quillMark.emergencyPrepScore.emergencySavingsScore?.rating;
  };
  expect([undefined, 0, 3_000].map(rating)).toEqual(['InProgress', 'Poor', 'Excellent']);
});

test('only members whom others depend on need life insurance, however many children they have', () => {
  const member = start('2026-12-24');
  const score = (hasDependents: boolean) => {
    Object.assign(member.quillmark, { hasDependents, numOfKids: 2, currentLifeInsuranceCoverage: 0 });
    return scoreRecord(member).quillMark.emergencyPrepScore.lifeInsuranceScore?.score;
  };
  // Without dependents the needed coverage is 0, which counts as fully met. With them it is a
  // multiple of income, so the sample income must be above 0.
  expect([true, false].map(score)).toEqual([0, 100]);
});

test('the retirement plan counts income for less if it begins later or ends, and savings for what they are now', () => {
  const member = start('2026-12-24', ['empty']);
  const { incomeInfo, retirementInfo } = member.quillmark;
  const pension: IncomeSource = { id: 'pension', name: 'Pension', type: 'PENSION', annualIncome: 1_000 };
  const from = (years: number, yearsIncomeLasts?: number): IncomeSource => ({
    ...pension,
    futureIncome: true,
    startAge: (retirementInfo?.retirementAge ?? 0) + years,
    ...(yearsIncomeLasts && { incomeLastsOption: 'Other', yearsIncomeLasts }),
  });
  const planned = (...incomeSources: IncomeSource[]) => {
    // Replaces the sources of the previous call, so cases don't add up.
    if (incomeInfo) incomeInfo.incomeSources = incomeSources;
    return scoreRecord(member);
  };
  const sources = [from(0), from(5), from(30), from(0, 5), from(0, 40)];
  const counted = sources.map((source) => planned(source).retirementPlan?.fromIncome);
  // The amounts fit a plan of 25 years: starting 5 years late leaves 20/25 of 1,000, and lasting
  // only 5 years leaves 5/25.
  expect(counted).toEqual([1_000, 800, 0, 200, 1_000]);
  // The first one has ended when the second one begins.
  expect(planned(from(0, 5), from(5)).incomeInfo?.totalMonthlyIncomeAtRetirement).toBe(1_000);
  expect(planned().retirementPlan?.fromSavings).toBe(0);
  member.quillmark.savings = 30_000;
  // Over 25 years, or 300 months, 30,000 gives 100 a month without any growth.
  expect(planned().retirementPlan?.fromSavings).toBe(100);
});
