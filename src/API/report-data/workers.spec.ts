/*
 * Checks a request's way from a page's thread through `workerHost` and back, then some text
 * helpers. No real worker starts: `registerWorkers` gets functions that return a `FakeWorker`,
 * which hands messages to `workerHost` and replies to `onmessage`. The helper tests compare fixed
 * inputs with fixed results.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { registerWorkers } from '../../shared/core/workers';
import { NormalizeAddress } from '../../shared/util/normalize-address';
import { payHistory } from '../../shared/util/pay-history';
import { stringContainsAny } from '../../shared/util/string-contains-any';
import { webWorker, type WorkerSetUp } from '../../shared/core/web-worker';
import { workerHost } from './worker-host';

/**
 * `JSON.stringify` throws on this object, but `structuredClone` can copy it.
 */
const circle: { self?: object } = {};
circle.self = circle;
const mains = {
  double: ({ value }: { value: number }) => value * 2,
  record: () => ({ sum: 1 }),
  circle: () => Promise.reject(circle),
};

/** A worker that runs on the page's own thread. Its messages are copied, as a real worker's are. */
class FakeWorker {
  onmessage?: (event: { data: unknown }) => void;
  /**
   * `onmessage` is looked up at each reply, so it can be set after construction, and replies after
   * `terminate` are dropped.
   */
  private readonly _hear = workerHost(mains, (reply) => this.onmessage?.({ data: structuredClone(reply) }));
  postMessage = (message: WorkerSetUp): void => void this._hear(structuredClone(message));
  terminate = (): void => (this.onmessage = undefined);
}

beforeEach(() => {
  const start = () => new FakeWorker() as unknown as Worker;
  registerWorkers({ double: start, record: start, circle: start });
});

it('answers each request with its own result, and a failure with its reason', async () => {
  const thread = webWorker.createThread('double');
  // Both requests wait on one thread, so each answer must find its own request: 2 gives 4 and 3
  // gives 6.
  const answers = await Promise.all([2, 3].map((value) => thread.request<{ data: number }>({ value })));
  expect(answers.map(({ data }) => data)).toEqual([4, 6]);
  expect(await webWorker.createThread('record').request({})).toMatchObject({ sum: 1 });

  const failure = await webWorker
    .createThread('circle')
    .request({})
    .catch((error: Error) => error);
  // The host can't serialize the object, so it sends only the text from `String`, and the error
  // has no cause.
  expect(failure).toMatchObject({ message: '[object Object]', cause: undefined });
});

it('a thread that is ended rejects the requests that are waiting', async () => {
  const thread = webWorker.createThread('double');
  const answer = thread.request({ value: 1 });
  // Runs before any reply, because the host awaits the result even of a plain function.
  thread.terminate();
  await expect(answer).rejects.toThrow('The thread has ended');
});

it('a thread whose script could not be loaded also rejects later requests', async () => {
  const worker = new FakeWorker() as unknown as Worker;
  registerWorkers({ double: () => worker });
  const thread = webWorker.createThread('double');
  vi.spyOn(console, 'error').mockReturnValue(undefined);
  worker.onerror?.({} as ErrorEvent);
  await expect(thread.request({ value: 1 })).rejects.toThrow("couldn't be loaded");
});

/**
 * Writes a month as one character: the first letter of its class, or for an empty month `_` if
 * `ok` is undefined and `-` if not.
 */
const signs = (start: string, history: string) =>
  payHistory(start, history).map(({ year, months }) => [
    year,
    months.map(({ class: kind, ok }) => (kind === 'empty' ? (ok === undefined ? '_' : '-') : kind[0])).join(''),
  ]);

// The history runs backwards from the start month. In the first case C is March 2026, U February
// and 1 January; the other eleven reach back to February 2025, which leaves January 2025 as `_`.
it.each([
  [
    '2026-03-01',
    'CU1' + 'C'.repeat(11),
    [
      [2025, '_bbbbbbbbbbb'],
      [2026, 'lgb---------'],
    ],
  ],
  ['2026-02-28', 'CC', [[2026, 'bb----------']]],
  ['2026-12-01', 'C', [[2026, '___________b']]],
  ['2026-12-01', '', []],
])('payments from %s back, "%s"', (start, history, expected) => expect(signs(start, history)).toEqual(expected));

// Here 9 is March, 6 February and 1 January, so in calendar order the values are 30, 180 and
// undefined.
it('says how late a payment was if the bureau reports it', () =>
  expect(
    payHistory('2026-03-01', '961')[0]
      ?.months.slice(0, 3)
      .map(({ value }) => value),
  ).toEqual([30, 180, undefined]));

it.each([
  [{ postalCode: '19801' }, ', 19801'],
  [{ city: 'Wilmington \t', state: 'DE', postalCode: ' 19801' }, 'Wilmington, DE 19801'],
])('the address line of %j is "%s"', (record, line) => expect(NormalizeAddress(record).complete_addr).toBe(line));

it('searches only texts', () => {
  expect(stringContainsAny('car loan', [7, 'loan'])).toBe(true);
  expect(stringContainsAny('car loan', 'loan')).toBe(false);
  expect(() => stringContainsAny(7 as never, [])).toThrow('The given value is number');
});
