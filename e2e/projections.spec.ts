/*
 * Checks that each improvement suggestion stays on the score scale and, with two exceptions, beats
 * the score that plain waiting reaches in the same timeframe. The tests call the suggestion and
 * projection functions directly, without a page, after begin has put the shared state back.
 */
import { expect, test } from '@playwright/test';
import { highestScore, lowestScore } from '../contract/score.ts';
import { setClock } from '../service/core/clock.ts';
import { type Member, reset, state, type Variant } from '../service/core/state.ts';
import { improvementAlerts, savingsAlerts } from '../service/credit/programme.ts';
import { projectedScore } from '../service/credit/simulate.ts';

function begin(variants: Variant[], score?: number): Member {
  setClock('2026-12-21T15:00:00Z');
  reset(variants);
  // The state is shared between tests, so the member is read only after the reset.
  const [member] = state.members;
  if (!member) throw new Error('No member');
  if (score && member.scores[0]) member.scores[0].score = score;
  return member;
}

// The title names the variant, else the score, else 742: the pair with 845 is titled 845.
for (const [variants, score] of [[[]], [['no-score']], [['card-debt']], [[], 845], [[], 302]] as [Variant[], number?][])
  test(`suggestions promise more than waiting does, and never leave the scale: ${variants[0] ?? score ?? 742}`, () => {
    const member = begin(variants, score);
    for (const { alertType, alertContent } of improvementAlerts(member)) {
      const { creditScoreTo, timeframe } = alertContent;
      expect(creditScoreTo, alertType).toBeLessThanOrEqual(highestScore);
      expect(creditScoreTo, alertType).toBeGreaterThanOrEqual(lowestScore);
      // A time simulation is the waiting itself, so the scores must be equal. Recovery from
      // delinquency is held only to the scale.
      if (alertType === 'timeSimulation') expect(creditScoreTo).toBe(projectedScore(member, timeframe));
      else if (alertType !== 'recoverFromDelinquency')
        expect(creditScoreTo, alertType).toBeGreaterThan(projectedScore(member, timeframe));
    }
    for (const { alertContent } of savingsAlerts(member))
      expect(alertContent.creditScoreTo).toBeLessThanOrEqual(highestScore);
  });

test('a new card costs points at first, and its limit counts', () => {
  const member = begin([]);
  const open = (amount: number) => ({ addAccount: { accountType: 'Credit Card' as const, amount } });
  expect(projectedScore(member, 1, [open(3_000)])).toBeLessThan(projectedScore(member, 1));
  expect(projectedScore(member, 12, [open(3_000)])).toBeGreaterThan(projectedScore(member, 12));
  expect(projectedScore(member, 12, [open(9_000)])).toBeGreaterThan(projectedScore(member, 12, [open(3_000)]));
});
