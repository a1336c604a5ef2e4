import type { Began } from '../../../contract/lists.ts';
import { isArray, isObject } from './types';

/** Whether two values have the same content. */
export function isSame(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (a instanceof Date && b instanceof Date) return a.getTime() === b.getTime();
  if (isArray(a) && isArray(b)) return a.length === b.length && a.every((item, i) => isSame(item, b[i]));
  if (!isObject(a) || !isObject(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => key in b && isSame(a[key], b[key]));
}

/**
 * The fields of a form that differ from what it began with. Only they are sent, because the others may have been changed
 * elsewhere meanwhile.
 */
export const changedFields = <T extends object>(before: T, now: T): Partial<T> =>
  Object.fromEntries(
    Object.entries(now).filter(([key, value]) => !isSame(value, before[key as keyof T])),
  ) as Partial<T>;

/** The same, with the earlier versions of changed `lists`: the service then keeps what others have added or removed. */
export function changedLists<T extends object, Name extends keyof T>(
  before: T,
  now: T,
  ...lists: Name[]
): Partial<T> & Began<Pick<T, Name>> {
  const changes = changedFields(before, now);
  const changed = lists.filter((name) => name in changes);
  if (!changed.length) return changes;
  return {
    ...changes,
    began: Object.fromEntries(changed.map((name) => [name, before[name]])) as Partial<Pick<T, Name>>,
  };
}

/**
 * The same for records inside records. Of lists of equal length, only the changed entries are sent. What hasn't changed
 * is left out, because an empty list would wipe the stored one.
 */
export function getChanges<T extends object>(original: object, changed: T): Partial<T> {
  const before = original as Record<string, unknown>;
  const changes: Record<string, unknown> = {};
  for (const [key, value] of Object.entries(changed)) {
    const old = before[key];
    if (Object.hasOwn(before, key) && isSame(old, value)) continue;
    if (isObject(old) && isObject(value)) {
      const inner = getChanges(old, value);
      if (Object.keys(inner).length) changes[key] = inner;
    } else if (isArray(old) && isArray(value) && old.length === value.length) {
      changes[key] = value.filter((item, i) => !isSame(item, old[i]));
    } else changes[key] = value;
  }
  return changes as Partial<T>;
}
