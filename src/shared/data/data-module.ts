import type { Answer } from '../../../contract/calls.ts';
import { HttpFailure } from '../api/api';
import { events } from '../core/events';
import { onForget } from '../core/forget';

const lifetime = 10 * 60_000;

interface Entry {
  value: unknown;
  until: number;
}

const cache = new Map<string, Entry>();
/** What is on its way, by the key under which it will be held. */
const asked = new Map<string, Promise<unknown>>();
const listeners = { remove: [] as ((key: string) => void)[], clear: [] as ((key: string) => void)[] };

function empty(): void {
  asked.clear();
  cache.clear();
}
onForget(empty);
events.subscribe('$page:dataclear', empty);

const keyOf = (name: string): string => `response:/${name}`;

function held<T>(key: string): T | undefined {
  const entry = cache.get(key);
  return entry && entry.until > Date.now() ? (entry.value as T) : undefined;
}

/** The answers that pages share, by name, until a change makes them stale. */
export const DataModule = {
  ResponseGet<T>(name: string): Promise<T> {
    const value = held<T>(keyOf(name));
    return value === undefined ? Promise.reject(new Error(`No answer "${name}"`)) : Promise.resolve(value);
  },

  ResponseSet(name: string, value: unknown): void {
    asked.delete(keyOf(name));
    cache.set(keyOf(name), { value, until: Date.now() + lifetime });
  },

  /** The held answer, else a new one; all who want it meanwhile share one request. */
  async ResponseAsk<T>(name: string, ask: () => Promise<Answer<T>>): Promise<T> {
    const key = keyOf(name);
    const value = held<T>(key);
    if (value !== undefined) return value;

    const earlier = asked.get(key) as Promise<T> | undefined;
    const answer = earlier ?? ask().then(accepted);
    asked.set(key, answer);
    try {
      const given = await answer;
      // Removed while it was on its way: this answer is from before the change.
      if (asked.get(key) !== answer) return held<T>(key) ?? (await this.ResponseAsk(name, ask));
      if (!earlier) this.ResponseSet(name, given);
      return given;
    } finally {
      if (asked.get(key) === answer) asked.delete(key);
    }
  },

  /** One entry by its whole key, or with "/*" at the end all that contain what stands before. */
  Remove(key: string): void {
    listeners.clear.forEach((handle) => handle(key));
    const group = key.endsWith('/*') ? key.slice(0, -1) : null;
    const keys = [...new Set([...cache.keys(), ...asked.keys()])];
    for (const one of keys.filter((name) => (group ? name.includes(group) : name === key))) {
      asked.delete(one);
      cache.delete(one);
      listeners.remove.forEach((handle) => handle(one));
    }
  },

  GetCache: (): Record<string, unknown> => Object.fromEntries([...cache].map(([key, { value }]) => [key, value])),

  ValueGet: <T>(key: string): T | undefined => held<T>(key),
  ValueSet: (key: string, value: unknown): void => void cache.set(key, { value, until: Infinity }),

  /** "remove" for each entry that goes, "clear" for what was asked to go, held or not. */
  On: (event: keyof typeof listeners, handle: (key: string) => void): void => void listeners[event].push(handle),

  /** Drops all that is held, and tells nobody. */
  Forget: empty,
};

/** Every data module passes its answers through here, so that nobody can take a refusal for success. */
export function accepted<T>(answer: Answer<T>): T {
  if (answer.error) throw new HttpFailure(200, { data: answer, message: answer.message });
  return answer;
}
