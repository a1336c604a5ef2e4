import type { Answer } from '../../../../contract/calls.ts';
import type { Scenario, Simulation } from '../../../../contract/simulator.ts';
import { API, HttpFailure } from '../../api/api';
import { ProfileClear } from '../../data/profile-data';
import { counted } from '../../util/numbers';

export type Outcome = 'limit' | 'error' | { text: string; score: number; info: string };

/** We know that a larger medical bill changes nothing here. The service estimates smaller ones. */
export const isSettled = (info: Scenario): boolean =>
  'collections' in info && info.collections.accountType === 'Medical' && info.collections.amount >= 500;

/** Checks first whether simulations are left. If not, there is no estimate, whatever else the answer says. */
export function outcomeOf(answer: Answer<Simulation> | null, current: number): Outcome {
  const { simulationsAvailable, simulationSuccess, newScore, alternateScore, explanatoryMessage } = (answer ??
    {}) as Simulation;
  if (simulationsAvailable !== undefined && simulationsAvailable < 1) return 'limit';
  if (answer?.error || simulationSuccess === false) return 'error';
  if (typeof newScore !== 'number' || typeof alternateScore !== 'number') return 'error';
  return { text: resultText(current, newScore, alternateScore), score: newScore, info: explanatoryMessage ?? '' };
}

function resultText(current: number, score: number, other: number): string {
  const [least = 0, most = 0] = [score - current, other - current].sort((a, b) => Math.abs(a) - Math.abs(b));
  if (!most) return 'Your score is estimated to stay the same.';
  const direction = most > 0 ? 'increase' : 'decrease';
  if (least === most) return `Your score is estimated to ${direction} by ${counted(Math.abs(most), 'point')}.`;
  // A range from a loss to a gain includes no change at all, so it starts at 0.
  const from = Math.sign(least) === Math.sign(most) ? Math.abs(least) : 0;
  return `Your score is estimated to ${direction} between ${from} and ${Math.abs(most)} points.`;
}

export async function simulate(info: Scenario, current: number): Promise<Outcome> {
  if (isSettled(info)) return outcomeOf({ newScore: current, alternateScore: current }, current);
  const data = { action: 'get-crd-sim-score', info } as const;
  const answer = await API.fetch({ data, silent: true, events: false }).catch((failure: unknown) => {
    if (!(failure instanceof HttpFailure)) throw failure;
    return null;
  });
  const outcome = outcomeOf(answer, current);
  // The profile contains the number of simulations left, so it must be loaded again.
  if (outcome === 'limit') ProfileClear();
  return outcome;
}
