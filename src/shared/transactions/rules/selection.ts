/*
 * Converts between the ticks in a list of transactions and the selection that is stored with a
 * rule. `payloadOf` and `tickedBy` undo each other as long as the groups are the same and contain
 * all ticked ids.
 */
import type { RuleSelection } from '../../../../contract/rules.ts';

export type GroupType = 'unedited' | 'edited';
export type Groups<T> = Readonly<Record<GroupType, readonly T[]>>;

/** The default selection of a rule. */
export const untouched: RuleSelection = { applyToAllUnmodified: true, applyToAllModified: false, transactionIds: [] };

/** The ids of the selected transactions. */
export function tickedBy(
  groups: Groups<{ id: string }>,
  { applyToAllUnmodified = true, applyToAllModified = false, transactionIds = [] }: Partial<RuleSelection>,
): ReadonlySet<string> {
  // An empty selection, as for a new rule, ticks all unedited transactions because of the defaults
  // above.
  return new Set([
    ...(applyToAllUnmodified ? groups.unedited.map(({ id }) => id) : []),
    ...(applyToAllModified ? groups.edited.map(({ id }) => id) : []),
    ...transactionIds,
  ]);
}

/**
 * A completely selected group is sent as a flag instead of ids, so that it includes transactions that have arrived in
 * the meantime.
 */
export function payloadOf({ unedited, edited }: Groups<{ id: string }>, ticked: ReadonlySet<string>): RuleSelection {
  // `every` is true for an empty group. The edited group therefore needs its own length check, or
  // a list without edited transactions would never match `untouched`.
  const all = (group: readonly { id: string }[]): boolean => group.every(({ id }) => ticked.has(id));
  const applyToAllUnmodified = all(unedited);
  const applyToAllModified = edited.length > 0 && all(edited);
  const single = [...(applyToAllUnmodified ? [] : unedited), ...(applyToAllModified ? [] : edited)];
  // With unedited a and b, edited c, and ticks on a and c, the flags are false and true, and the
  // ids are just a.
  const transactionIds = single.map(({ id }) => id).filter((id) => ticked.has(id));
  return { applyToAllUnmodified, applyToAllModified, transactionIds };
}

/**
 * Compares sorted copies of the ids, so their order doesn't matter.
 */
export const isSameSelection = (a: RuleSelection, b: RuleSelection): boolean =>
  a.applyToAllUnmodified === b.applyToAllUnmodified &&
  a.applyToAllModified === b.applyToAllModified &&
  a.transactionIds.toSorted().join() === b.transactionIds.toSorted().join();

export function selectionMessage(has_edited: boolean, selection: RuleSelection): string {
  if (!isSameSelection(selection, untouched)) return 'This rule will affect only the transactions selected below.';
  return `This rule will affect all transactions${has_edited ? ' you have not edited' : ''}. Modify below to apply selectively.`;
}
