import { expect, it } from 'vitest';
import { type Groups, payloadOf, selectionMessage, tickedBy } from './selection';

const ids = (...all: string[]) => all.map((id) => ({ id }));
const groups: Groups<{ id: string }> = { unedited: ids('a', 'b'), edited: ids('c') };
const all = 'This rule will affect all transactions. Modify below to apply selectively.';
const unedited = 'This rule will affect all transactions you have not edited. Modify below to apply selectively.';
const some = 'This rule will affect only the transactions selected below.';

it.each([
  { found: groups, ticked: ['b', 'a'], payload: [true, false, []], message: unedited },
  { found: groups, ticked: ['a'], payload: [false, false, ['a']], message: some },
  { found: groups, ticked: ['a', 'b', 'c'], payload: [true, true, []], message: some },
  { found: groups, ticked: ['c'], payload: [false, true, []], message: some },
  { found: { ...groups, edited: [] }, ticked: ['a', 'b'], payload: [true, false, []], message: all },
  { found: { unedited: [], edited: [] }, ticked: [], payload: [true, false, []], message: all },
])('ticked $ticked of $found: $message', ({ found, ticked, payload, message }) => {
  const selection = payloadOf(found, new Set(ticked));
  expect(Object.values(selection)).toEqual(payload);
  expect(selectionMessage(found.edited.length > 0, selection)).toBe(message);
  expect([...tickedBy(found, selection)].sort()).toEqual(ticked.toSorted());
});
