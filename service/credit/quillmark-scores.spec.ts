import { expect, test } from '@playwright/test';
import { setIncome } from '../figures/household.ts';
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
