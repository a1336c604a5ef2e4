/*
 * Checks which recommendations withCards keeps, and how often it reports a problem on the way.
 */
import { expect, it, vi } from 'vitest';
import type { SavingsAlertContent } from '../../../contract/card-savings.ts';
import { onConsole, registerReporter } from '../core/report';
import { withCards } from './inside-alert';

/**
 * The smallest entry that is kept: only the presence of creditCardData counts.
 */
const whole = { recommendedCard: { creditCardData: { id: '301' } } };

it.each([
  ['no list', undefined, null, 1],
  ['an empty list', [], null, 1],
  ['a card without its data', [{ recommendedCard: {} }, whole], [whole], 1],
  ['all there', [whole], [whole], 0],
])('%s', (_, recommendations, left, reports) => {
  const captureMessage = vi.fn<typeof onConsole.captureMessage>();
  // Everything but captureMessage stays the console reporter, so only the reports are counted.
  registerReporter({ ...onConsole, captureMessage });
  expect(withCards({ recommendations } as unknown as SavingsAlertContent)?.recommendations ?? null).toEqual(left);
  expect(captureMessage).toHaveBeenCalledTimes(reports);
});
