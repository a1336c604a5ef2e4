/*
 * Checks how each ending of an identity check settles its promise, using a fake client that fires
 * the chosen callback when opened.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { checkIdentity } from './clients/identity';

/** What the partner's client will do next. */
let ending: [signal: string, event?: unknown];

class Client {
  readonly open = vi.fn(() => this.options[ending[0]]?.(ending[1]));
  constructor(private readonly options: Record<string, (event?: unknown) => void>) {
    // Delayed by a microtask, because `onReady` uses the variable that this constructor's result
    // is assigned to.
    queueMicrotask(() => options['onReady']?.());
  }
}

beforeAll(() => vi.stubGlobal('Persona', { Client }));
afterAll(() => vi.unstubAllGlobals());

it.each([
  ['completes', ['onComplete', { status: 'completed' }], 'passed'],
  ['ends without success', ['onComplete', { status: 'needs_review' }], { status: 'needs_review' }],
  ['is left', ['onCancel'], { status: 'canceled' }],
  ['fails', ['onError', 'no camera'], 'no camera'],
] as [string, typeof ending, unknown][])('a check that %s', async (_, next, expected) => {
  ending = next;
  const end = checkIdentity('inq_1').then(
    () => 'passed',
    (reason: unknown) => reason,
  );
  // The script was added synchronously by the first call, so it can be found here. Later cases
  // reuse the loaded client, and the repeated event changes nothing.
  document.head.querySelector('script:last-of-type')?.dispatchEvent(new Event('load'));
  expect(await end).toEqual(expected);
});
