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

/** Calls `handle` shortly after something was changed in another tab. */
export function onChangeElsewhere(handle: () => void): void {
  let waiting: ReturnType<typeof setTimeout> | undefined;
  seen = revision();
  addEventListener('storage', () => {
    if (seen === revision()) return;
    seen = revision();
    clearTimeout(waiting);
    waiting = setTimeout(handle, pause);
  });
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
