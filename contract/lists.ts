/**
 * Lists that were changed, as the form began with them. With these, only what was added or removed since then changes:
 * somebody else may have changed the same list meanwhile. Without them, the whole list is replaced.
 */
export interface Began<Lists> {
  began?: Partial<Lists>;
}

/**
 * A list as it is `now`, with what was added and removed from `before` to `after`. If `before` isn't known, it is `after`.
 * Entries are the same if they have the same id.
 */
export function changedSince<T>(
  before: readonly T[] | undefined,
  after: readonly T[],
  now: readonly T[],
  idOf: (entry: T) => unknown = (entry) => entry,
): T[] {
  if (!before) return [...after];
  const idsOf = (list: readonly T[]): Set<unknown> => new Set(list.map(idOf));
  const [earlier, chosen, present] = [idsOf(before), idsOf(after), idsOf(now)];
  return [
    ...now.filter((entry) => chosen.has(idOf(entry)) || !earlier.has(idOf(entry))),
    ...after.filter((entry) => !earlier.has(idOf(entry)) && !present.has(idOf(entry))),
  ];
}
