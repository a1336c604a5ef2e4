/*
 * Translates between the ticks a member sees and the selection that a rule stores. tickedBy turns
 * a selection into ids, and payloadOf turns ids back into the shortest selection, with a flag for
 * a whole group and single ids for the rest. The other two functions compare selections and word
 * the message.
 */
import type { RuleSelection } from '../../../../../contract/rules.ts';

export type GroupType = 'unedited' | 'edited';
export type Groups<T> = Readonly<Record<GroupType, readonly T[]>>;

/** What a rule does when nobody says anything else. */
export const untouched: RuleSelection = { applyToAllUnmodified: true, applyToAllModified: false, transactionIds: [] };

/** The ids that a selection stands for. */
export function tickedBy(
  groups: Groups<{ id: string }>,
  { applyToAllUnmodified = true, applyToAllModified = false, transactionIds = [] }: Partial<RuleSelection>,
): ReadonlySet<string> {
  // A set, because an id may be in a group that applies whole and in transactionIds too.
  return new Set([
    ...(applyToAllUnmodified ? groups.unedited.map(({ id }) => id) : []),
    ...(applyToAllModified ? groups.edited.map(({ id }) => id) : []),
    ...transactionIds,
  ]);
}

/** A group that is ticked whole is sent as such, so that it also holds for what has come in meanwhile. */
export function payloadOf({ unedited, edited }: Groups<{ id: string }>, ticked: ReadonlySet<string>): RuleSelection {
  const all = (group: readonly { id: string }[]): boolean => group.every(({ id }) => ticked.has(id));
  const applyToAllUnmodified = all(unedited);
  // every() is true for an empty group, so without the length test a rule with no edited
  // transactions would claim them all. For the unedited group that result is kept, which makes two
  // empty groups equal to untouched.
  const applyToAllModified = edited.length > 0 && all(edited);
  // With unedited 1 and 2, edited 3 and the ticks 1 and 3, the edited group is sent whole and
  // transactionIds is ['1'].
  const single = [...(applyToAllUnmodified ? [] : unedited), ...(applyToAllModified ? [] : edited)];
  const transactionIds = single.map(({ id }) => id).filter((id) => ticked.has(id));
  return { applyToAllUnmodified, applyToAllModified, transactionIds };
}

/**
 * The order of the ids doesn't matter; toSorted() copies, so neither selection is changed.
 */
export const isSameSelection = (a: RuleSelection, b: RuleSelection): boolean =>
  a.applyToAllUnmodified === b.applyToAllUnmodified &&
  a.applyToAllModified === b.applyToAllModified &&
  a.transactionIds.toSorted().join() === b.transactionIds.toSorted().join();

export function selectionMessage(has_edited: boolean, selection: RuleSelection): string {
  if (!isSameSelection(selection, untouched)) return 'This rule will affect only the transactions selected below.';
  return `This rule will affect all transactions${has_edited ? ' you have not edited' : ''}. Modify below to apply selectively.`;
}
