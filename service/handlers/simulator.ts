/*
 * Estimates how a change would move a member's score, and counts the simulation against the person
 * asking, not the member.
 */
import { dayFromNow } from '../core/clock.ts';
import { scoreOf } from '../figures/credit.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { estimate, simulationsLeft } from '../credit/simulate.ts';

on('get-crd-sim-score', 'viewer', ({ member, self, data: { info } }) => {
  const simulationsAvailable = simulationsLeft(self);
  if (simulationsAvailable < 1) return { simulationsAvailable, simulationSuccess: false };
  if (!scoreOf(member).score) refuse('There’s no score to start from.');
  // The count was read before this entry, so the reply gives the number from before this
  // simulation.
  self.simulations.push(dayFromNow(0));
  const [newScore, alternateScore] = estimate(member, info);
  return { simulationsAvailable, simulationSuccess: true, newScore, alternateScore };
});
