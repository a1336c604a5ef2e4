import { expect, test } from '@playwright/test';
import type { IncomeSource } from '../../contract/quillmark.ts';
import { setExpenses, setIncome } from '../figures/household.ts';
import { reset } from '../sample/reset.ts';
import { type Member, state } from '../state.ts';
import { scoreRecord } from './score-record.ts';

test('an income of 0 is rated, an unknown one is not', () => {
  reset();
  const member = state.members[0] as Member;
  const rating = (income: number | null) => {
    setIncome(member, income);
    return scoreRecord(member).quillMark.spendingScore.rating;
  };
  expect([null, 0, 58_200].map(rating)).toEqual(['InProgress', 'Poor', 'Good']);
});

test('savings that nobody knows are not rated, but those of members who have none are', () => {
  reset(['empty']);
  const member = state.members[0] as Member;
  setExpenses(member, 1_000);
  const rating = (savings?: number) => {
    Object.assign(member.quillmark, { hasDependents: false, savings });
    return scoreRecord(member).quillMark.emergencyPrepScore.emergencySavingsScore?.rating;
  };
  expect([undefined, 0, 3_000].map(rating)).toEqual(['InProgress', 'Poor', 'Excellent']);
});

test('only members whom others depend on need life insurance, however many children they have', () => {
  reset();
  const member = state.members[0] as Member;
  const score = (hasDependents: boolean) => {
    Object.assign(member.quillmark, { hasDependents, numOfKids: 2, currentLifeInsuranceCoverage: 0 });
    return scoreRecord(member).quillMark.emergencyPrepScore.lifeInsuranceScore?.score;
  };
  expect([true, false].map(score)).toEqual([0, 100]);
});

test('the retirement plan counts income that begins later for less, and the savings that were only typed', () => {
  reset(['empty']);
  const member = state.members[0] as Member;
  const { incomeInfo, retirementInfo } = member.quillmark;
  const pension: IncomeSource = { id: 'pension', name: 'Pension', type: 'PENSION', annualIncome: 1_000 };
  const planned = (years: number) => {
    const startAge = (retirementInfo?.retirementAge ?? 0) + years;
    if (incomeInfo) incomeInfo.incomeSources = [{ ...pension, futureIncome: true, startAge }];
    return scoreRecord(member).retirementPlan;
  };
  expect([0, 5, 30].map((years) => planned(years)?.fromIncome)).toEqual([1_000, 800, 0]);
  expect(planned(0)?.fromSavings).toBe(0);
  member.quillmark.savings = 30_000;
  expect(planned(0)?.fromSavings).toBeGreaterThan(100);
});
