/*
 * Checks the functions for selections as a round trip. Ticked ids become a payload, the payload
 * decides the message, and turning it back into ticks must give the same ids.
 */
import { expect, it } from 'vitest';
import { type Groups, payloadOf, selectionMessage, tickedBy } from './selection';

const ids = (...all: string[]) => all.map((id) => ({ id }));
const groups: Groups<{ id: string }> = { unedited: ids('a', 'b'), edited: ids('c') };
const all = 'This rule will affect all transactions. Modify below to apply selectively.';
const unedited = 'This rule will affect all transactions you have not edited. Modify below to apply selectively.';
const some = 'This rule will affect only the transactions selected below.';

// In the last case both groups are empty. That still gives the default selection, because only the
// unedited group counts as complete when it is empty.
it.each([
  { transactions: groups, ticked: ['b', 'a'], payload: [true, false, []], message: unedited },
  { transactions: groups, ticked: ['a'], payload: [false, false, ['a']], message: some },
  { transactions: groups, ticked: ['a', 'b', 'c'], payload: [true, true, []], message: some },
  { transactions: groups, ticked: ['c'], payload: [false, true, []], message: some },
  { transactions: { ...groups, edited: [] }, ticked: ['a', 'b'], payload: [true, false, []], message: all },
  { transactions: { unedited: [], edited: [] }, ticked: [], payload: [true, false, []], message: all },
])('ticked $ticked of $transactions: $message', ({ transactions, ticked, payload, message }) => {
  const selection = payloadOf(transactions, new Set(ticked));
  // Depends on the order of the properties that `payloadOf` returns: unedited flag, edited flag,
  // ids.
  expect(Object.values(selection)).toEqual(payload);
  expect(selectionMessage(transactions.edited.length > 0, selection)).toBe(message);
  // Sorted, because the ticks come back in the order of the groups.
  expect([...tickedBy(transactions, selection)].sort()).toEqual(ticked.toSorted());
});
