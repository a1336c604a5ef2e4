import { isArray, isObject } from './types';

/** Records from answers and addresses are merged too. These keys would change the prototype that all objects share. */
export const isUnsafeKey = (key: string): boolean => ['__proto__', 'constructor', 'prototype'].includes(key);

export function objectCopy<T>(value: T): T {
  if (isArray(value)) return value.map(objectCopy) as T;
  if (value instanceof Date) return new Date(value) as T;
  if (!isObject(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, objectCopy(part)])) as T;
}

function _extend(target: unknown, source: unknown): unknown {
  if (!isObject(source)) return objectCopy(source);
  const merged = isObject(target) ? target : {};
  for (const [key, value] of Object.entries(source)) {
    if (!isUnsafeKey(key)) merged[key] = _extend(merged[key], value);
  }
  return merged;
}

/** Merges `source` into `target`, record by record; lists are replaced. With `copy` the target itself isn't changed. */
export const objectMerge = <T extends object, S>(target: T, source: S, copy = false): T & S =>
  _extend(copy ? objectCopy(target) : target, source ?? {}) as T & S;

/**
 * The record with these keys first, and all others after them in the order of the alphabet, which is also that of days.
 * An iPhone mixes up the fields of the service's answers, so whatever shows them in a list needs this.
 */
export function inOrder<T extends object>(record: T, first: readonly string[] = []): T {
  const place = (key: string): number => (first.includes(key) ? first.indexOf(key) : first.length);
  return Object.fromEntries(Object.entries(record).sort(([a], [b]) => place(a) - place(b) || (a < b ? -1 : 1))) as T;
}

/** If `handle` returns false, the walk ends. The same goes for `arrayForEach`. */
export function objectForEach<T extends object>(
  object: T,
  handle: (this: unknown, value: T[keyof T], key: string) => unknown,
  this_object: unknown = object,
): void {
  const type = object === null ? 'null' : typeof object;
  if (type !== 'object') throw new TypeError(`Object.forEach called on non-object. The given value is ${type}`);
  if (typeof handle !== 'function') throw new TypeError('The given iterator is not a function');
  for (const [key, value] of Object.entries(object)) {
    if (handle.call(this_object ?? object, value, key) === false) return;
  }
}

export function arrayForEach<T>(list: readonly T[], handle: (item: T, index: number) => unknown): void {
  list.some((item, index) => handle(item, index) === false);
}

/** Removes the item from the list, or adds it if it is missing. */
export const toggleItem = <T>(list: readonly T[], item: T): T[] =>
  list.includes(item) ? list.filter((other) => other !== item) : [...list, item];

export const makeArrayUnique = <T>(list: readonly T[]): T[] => [...new Set(list)];

/** The first key that holds the value. */
export const getKeyByValue = (record: Record<string, unknown> | null | undefined, value: unknown): string | undefined =>
  Object.entries(record ?? {}).find(([, entry]) => entry === value)?.[0];

/** Returns the list with the entries of two labels swapped. If one is missing, the list is unchanged. */
export function swapArrayPositions<T extends { label: string }>(
  list: readonly T[],
  first: string,
  second: string,
): T[] {
  const [a, b] = [first, second].map((label) => list.find((entry) => entry.label === label));
  if (!a || !b) return [...list];
  return list.map((entry) => (entry === a ? b : entry === b ? a : entry));
}
