import { beforeEach, expect, it } from 'vitest';
import { dataChanged } from '../core/revision';
import { RequestIds } from './request-ids';

beforeEach(() => localStorage.clear());

/** One run of a change that makes these requests. */
async function run(completed: boolean, ...requests: object[]): Promise<string[]> {
  const ids = new RequestIds();
  const given: string[] = [];
  for (const data of requests) given.push(await ids.once.once('POST /payments', data));
  ids.End(completed);
  return given;
}
const file = (content: string): FormData => {
  const form = new FormData();
  form.set('picture', new File([content], 'me.png'));
  return form;
};

it.each([
  ['fields', { cents: 400 }, { cents: 400 }, { cents: 500 }],
  ['files', file('a'), file('a'), file('b')],
])('the same %s have the same id until they are sent, and others have another', async (_, first, same, other) => {
  const [id] = await run(false, first);
  expect(await run(false, other)).not.toContain(id);
  expect(await run(true, same)).toEqual([id]);
  expect(await run(true, same)).not.toContain(id);
});

it('each request of a change has its own id, also in the next run', async () => {
  const ids = await run(false, { name: 'a' }, { name: 'b' }, { name: 'b' });
  expect(new Set(ids).size).toBe(3);
  expect(await run(true, { name: 'a' }, { name: 'b' }, { name: 'b' })).toEqual(ids);
});

it('what is switched on, off and on again is switched three times', async () => {
  const [on] = await run(false, { on: true });
  dataChanged(); // by the call that switched it off
  expect(await run(true, { on: true })).not.toContain(on);
});
