import type { Answer } from '../../../contract/calls.ts';
import { events } from '../core/events';
import { onForget } from '../core/forget';
import { noteRead, revision } from '../core/revision';
import { accepted } from '../http/failure';

export { accepted } from '../http/failure';

const lifetime = 10 * 60_000;
/** How often one answer is requested while the data keeps changing. The last answer is returned, but not held. */
const attempts = 3;

interface Entry {
  value: unknown;
  until: number;
  /** The `revision` under which it was requested. */
  as_of?: string;
}
interface Request {
  answer: Promise<unknown>;
  as_of: string;
}

const cache = new Map<string, Entry>();
/** Requests that are under way, by the key under which their answer will be held. */
const asked = new Map<string, Request>();
const listeners = { remove: [] as ((key: string) => void)[], clear: [] as ((key: string) => void)[] };

function empty(): void {
  asked.clear();
  cache.clear();
}
onForget(empty);
events.subscribe('$page:dataclear', empty);

const keyOf = (name: string): string => `response:/${name}`;

const isGood = ({ until, as_of }: Entry): boolean =>
  until > Date.now() && (as_of === undefined || as_of === revision());

function held<T>(key: string): T | undefined {
  const entry = cache.get(key);
  return entry && isGood(entry) ? (entry.value as T) : undefined;
}

function hold(key: string, value: unknown, as_of: string, until = Date.now() + lifetime): void {
  asked.delete(key);
  cache.set(key, { value, until, as_of });
}

/** Returns the held answer or requests one. If the data changes before the answer arrives, it is requested again. */
async function request<T>(key: string, ask: () => Promise<Answer<T>>, source?: string, attempt = 1): Promise<T> {
  const value = held<T>(key);
  if (value !== undefined) return value;

  const as_of = revision();
  let own = asked.get(key);
  if (own?.as_of !== as_of) asked.set(key, (own = { answer: ask().then(accepted), as_of }));
  try {
    const given = (await own.answer) as T;
    const is_newest = asked.get(key) === own;
    if (is_newest && as_of === revision()) hold(key, given, as_of, source ? cache.get(source)?.until : undefined);
    else if (attempt < attempts) return await request(key, ask, source, attempt + 1);
    return given;
  } finally {
    if (asked.get(key) === own) asked.delete(key);
  }
}

/** Answers that pages share, by name. They are held until something changes. */
export const DataModule = {
  ResponseGet<T>(name: string): Promise<T> {
    const value = held<T>(keyOf(name));
    return value === undefined ? Promise.reject(new Error(`No answer "${name}"`)) : Promise.resolve(value);
  },

  ResponseSet: (name: string, value: unknown): void => hold(keyOf(name), value, revision()),

  /**
   * Returns the held answer, or requests one; calls that come meanwhile share the request. After a change, `ask` is
   * called again in the background, so it must not depend on older answers. An answer that is computed from another one
   * names that as its `source`: it expires together with it, and isn't computed in the background.
   */
  ResponseAsk<T>(name: string, ask: () => Promise<Answer<T>>, source?: string): Promise<T> {
    if (!source) noteRead(name, () => this.ResponseAsk(name, ask));
    return request(keyOf(name), ask, source && keyOf(source));
  },

  /**
   * Removes one entry by its full key. A key that ends with "/*" removes all entries that contain the text before it. After
   * a call that changes something, this isn't needed. It is for what changes elsewhere, such as an address that the member
   * confirms in their mailbox.
   */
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

  /** The answers that are still valid, by their full keys. */
  GetCache: (): Record<string, unknown> =>
    Object.fromEntries([...cache].flatMap(([key, entry]) => (isGood(entry) ? [[key, entry.value]] : []))),

  ValueGet: <T>(key: string): T | undefined => held<T>(key),
  ValueSet: (key: string, value: unknown): void => void cache.set(key, { value, until: Infinity }),

  /**
   * "remove" is emitted for each entry that is removed, "clear" for each call of `Remove`, even if nothing was held.
   */
  On: (event: keyof typeof listeners, handle: (key: string) => void): void => void listeners[event].push(handle),

  /** Drops everything without emitting events. */
  Forget: empty,
};
