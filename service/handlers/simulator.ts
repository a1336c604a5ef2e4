import { dayFromNow } from '../clock.ts';
import { refuse } from '../errors.ts';
import { on } from '../registry.ts';
import { estimate, simulationsLeft } from '../simulate.ts';

on('get-crd-sim-score', ({ member, data: { info } }) => {
  const simulationsAvailable = simulationsLeft(member);
  if (simulationsAvailable < 1) return { simulationsAvailable, simulationSuccess: false };
  if (!member.signon.score) refuse('There is no score to begin with.');
  member.simulations.push(dayFromNow(0));
  const [newScore, alternateScore] = estimate(member, info);
  return { simulationsAvailable, simulationSuccess: true, newScore, alternateScore };
});
