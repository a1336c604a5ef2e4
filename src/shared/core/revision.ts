import { onForget } from './forget';
import { LocalStorage } from './stored';

/** Milliseconds between the last change and the requests for new data. */
const pause = 300;
/** Data that was read within this time is loaded again after a change. */
const recent = 2 * 60_000;

/**
 * Identifies the present state of the member's data. Every change replaces it, in whichever tab the change was made. An
 * answer that was requested under another revision is out of date.
 */
export const revision = (): string => LocalStorage.get('revision') ?? '';

interface Read {
  ask: () => Promise<unknown>;
  at: number;
}
const reads = new Map<string, Read>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** The last revision that this tab knows of. */
let seen = '';

let handleElsewhere: (() => void) | undefined;
let waiting: ReturnType<typeof setTimeout> | undefined;

function changedElsewhere(): void {
  clearTimeout(waiting);
  waiting = setTimeout(() => handleElsewhere?.(), pause);
}

/** Calls `handle` shortly after something was changed in another tab or on another device. */
export function onChangeElsewhere(handle: () => void): void {
  handleElsewhere = handle;
  seen = revision();
  addEventListener('storage', () => {
    if (seen === revision()) return;
    seen = revision();
    changedElsewhere();
  });
}

let under_way = 0;
/** How many changes of this tab aren't in the count yet. It isn't always read with the answer. */
let uncounted = 0;

/**
 * To be called when a change is sent. Returns a function to be called once it has ended. Without an answer, nobody knows
 * yet whether the change was made.
 */
export function changeBegins(): (end: 'made' | 'refused' | 'unsure') => void {
  under_way += 1;
  uncounted += 1;
  return (end) => {
    under_way -= 1;
    if (end !== 'refused') return;
    // What was refused isn't counted, so what seemed to be this change was made elsewhere.
    if (uncounted) uncounted -= 1;
    else changedElsewhere();
  };
}

/**
 * To be called with each answer, and with how many changes the service has counted since the one before. Those that this
 * tab hasn't made were made elsewhere.
 */
export function noteCounted(more: number): void {
  const is_elsewhere = more > uncounted;
  // The count contains every change that has ended.
  uncounted = Math.min(under_way, Math.max(0, uncounted - more));
  if (!is_elsewhere) return;
  dataChanged();
  changedElsewhere();
}

/** To be called whenever the member's data has changed, or may have. */
export function dataChanged(): void {
  seen = crypto.randomUUID();
  LocalStorage.set('revision', seen);
  clearTimeout(timer);
  timer = setTimeout(askAhead, pause);
}

let in_background = false;

/** Whether a request that starts now is made in the background. Nobody waits for it, so its failure isn't shown. */
export const isInBackground = (): boolean => in_background;

/**
 * Remembers that a page has just read something. After the next change, `ask` loads it again before a page needs it.
 */
export function noteRead(name: string, ask: Read['ask']): void {
  if (!in_background) reads.set(name, { ask, at: Date.now() });
}

function askAhead(): void {
  in_background = true;
  for (const [name, { ask, at }] of reads) {
    if (Date.now() - at > recent) reads.delete(name);
    else ask().catch(() => undefined); // the next page that needs it asks again, and shows why it fails
  }
  in_background = false;
}

onForget(() => {
  clearTimeout(timer);
  reads.clear();
});
