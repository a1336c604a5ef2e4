/*
 * Counts failures per key in a sliding window of 24 hours, kept as timestamps in the caller's map.
 */
import { now } from '../core/clock.ts';
import type { Tries } from '../state.ts';

const lifetime = 24 * 60 * 60_000;

/** How often something went wrong in the last 24 hours. */
export const countTries = (tries: Tries, what: string): number => recent(tries, what).length;

/**
 * Writing back only recent times keeps the list from growing.
 */
export const noteTry = (tries: Tries, what: string): void =>
  void tries.set(what, [...recent(tries, what), now().getTime()]);

const recent = (tries: Tries, what: string): number[] =>
  (tries.get(what) ?? []).filter((at) => at > now().getTime() - lifetime);
