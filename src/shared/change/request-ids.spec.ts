/*
 * Checks when a repeated request gets its old id back and when it gets a new one. Each test plays
 * a sequence of attempts through one helper, which collects the ids given and ends each attempt as
 * completed or failed. The attempts share the open requests that the module under test remembers,
 * so their order matters.
 */
import { beforeEach, expect, it } from 'vitest';
import type { CallName } from '../../../contract/calls.ts';
import { dataChanged } from '../core/revision';
import { attempt } from './request-ids';

beforeEach(() => localStorage.clear());

const add: CallName = 'POST budgeting/transactions';
const remove: CallName = 'DELETE budgeting/transactions/:id';
const set: CallName = 'save-tradeline-input';

type Run = [name: CallName, completed: boolean, ...requests: object[]];
/** One run of a change that makes these requests. */
async function run([name, completed, ...requests]: Run): Promise<string[]> {
  const given: string[] = [];
  const failure = new Error('lost');
  await attempt(async ({ once }) => {
    for (const data of requests) given.push(await once(name, name, data));
    dataChanged(); // as after every call
    // Thrown after the revision has moved, so the failed requests are stored with the new revision
    // and an immediate repeat still matches.
    if (!completed) throw failure;
  }).catch((thrown: unknown) => expect(thrown).toBe(failure));
  return given;
}
/**
 * Each call builds a new form, so equal ids can only come from equal content.
 */
const file = (content: string): FormData => {
  const form = new FormData();
  form.set('picture', new File([content], 'me.png'));
  return form;
};

it.each([
  ['fields', { cents: 400 }, { cents: 400 }, { cents: 500 }],
  ['files', file('a'), file('a'), file('b')],
])('the same %s have the same id until they are sent, and others have another', async (_, first, same, other) => {
  const [id] = await run([add, false, first]);
  expect(await run([add, false, other])).not.toContain(id);
  // The failed run with other data in between leaves the first id open. Completing this run closes
  // it, so the next one gets a new id.
  expect(await run([add, true, same])).toEqual([id]);
  expect(await run([add, true, same])).not.toContain(id);
});

it('each request of a change has its own id, also in the next run', async () => {
  // The second `{ name: 'b' }` has the same fingerprint as the first, so it is told apart by its
  // position: three requests, three ids.
  const ids = await run([set, false, { name: 'a' }, { name: 'b' }, { name: 'b' }]);
  expect(new Set(ids).size).toBe(3);
  expect(await run([set, true, { name: 'a' }, { name: 'b' }, { name: 'b' }])).toEqual(ids);
});

const coffee = { coffee: 4 };
it.each<[title: string, between: Run[], is_same: boolean]>([
  ['a coffee, once more', [], true],
  ['a coffee, an account is renamed, the coffee once more', [[set, true, { name: 'a' }]], true],
  ['a coffee, a tea that also fails, the coffee once more', [[add, false, { tea: 3 }]], true],
  ['a coffee, which is deleted, another coffee', [[remove, true, {}]], false],
  ['a coffee, which is deleted without an answer, another coffee', [[remove, false, {}]], false],
])('after a lost answer: %s', async (_, between, is_same) => {
  const [id] = await run([add, false, coffee]);
  for (const step of between) await run(step);
  expect((await run([add, true, coffee]))[0] === id).toBe(is_same);
});

it.each([true, false])('what is switched on, off and on again is switched three times', async (completed) => {
  const [on] = await run([set, false, { on: true }]);
  // Even a failed switch-off moves the revision, which is enough to retire the first id.
  await run([set, completed, { on: false }]);
  expect(await run([set, true, { on: true }])).not.toContain(on);
});
