/*
 * Checks which address asks for missing answers, and which part about emergencies comes next.
 */
import { expect, it } from 'vitest';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { componentAddress, type ComponentName, missingInput } from './components';

// Estate planning is found anywhere within the name, the other parts only by their exact name. An
// unknown name leads to the address without a part.
it.each<[ComponentName, string | null, string]>([
  ['credit', 'lifeInsuranceScore', '/quillmark/credit'],
  ['emergency', null, '/quillmark/emergency'],
  ['emergency', 'lifeInsuranceScore', '/quillmark/emergency/life-insurance?transition=true'],
  ['emergency', 'my-estatePlanningScore-2', '/quillmark/emergency/estate-planning?transition=true'],
  ['emergency', 'another', '/quillmark/emergency?transition=true'],
])('leads from "%s" with %s missing to %s', (name, missing, address) =>
  expect(componentAddress(name, missing)).toBe(address),
);

it('asks for a part that can’t be rated only once on the way through all parts', () => {
  const done = { score: 100, rating: 'Excellent' };
  const emergencyPrepScore = {
    emergencySavingsScore: done,
    healthInsuranceScore: done,
    disabilityInsuranceScore: done,
  };
  const scores = { emergencyPrepScore } as unknown as QuillmarkRecord['quillMark'];
  expect(missingInput(scores)).toBe('lifeInsuranceScore');
  // The search begins after the part that was answered. Life insurance still has no rating, but is
  // passed over, and disability insurance is done.
  expect(missingInput(scores, 'lifeInsuranceScore')).toBe('homeInsuranceScore');
  expect(missingInput(scores, 'homeInsuranceScore')).toBe('estatePlanningScore');
  // Nothing follows the last part, although three parts have no rating.
  expect(missingInput(scores, 'estatePlanningScore')).toBeNull();
});
