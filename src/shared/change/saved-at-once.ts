import { ApplicationRef, computed, inject, linkedSignal, type Signal, signal } from '@angular/core';
import { HttpFailure, type Once } from '../api/api';
import { isTemporary } from '../http/failure';
import { CurrentPage } from '../page/current-page';
import { change } from './change';
import { attempt } from './request-ids';

interface Options<T> {
  /** Saves some of the values. It may return the record as the service has it now. */
  send: (changes: Partial<T>, once: Once) => Promise<T | undefined>;
  /** The words for the messages, as for `change()`. */
  says: readonly [what: string, happens: `${'was' | 'were'} ${string}`];
  reason?: (refusal: HttpFailure) => string;
}

export type SavedAtOnce<T> = Signal<T> & {
  /** Shows new values right away and saves them. Returns whether that worked; if not, the old values are back. */
  save: (changes: Partial<T>) => Promise<boolean>;
  /** The values that aren't saved yet. */
  unsaved: Signal<Partial<T>>;
};

/**
 * A record whose values are saved as soon as the member changes them, such as a group of switches. Changes that are
 * made while others are on their way are sent after them, also if the member leaves the page.
 */
export function savedAtOnce<T extends object>(source: () => T, { send, says, reason }: Options<T>): SavedAtOnce<T> {
  const page = inject(CurrentPage);
  const app = inject(ApplicationRef);
  const stored = linkedSignal(source);
  const unsaved = signal<Partial<T>>({});
  const waiting = (): boolean => Object.keys(unsaved()).length > 0;

  async function sendNext(): Promise<void> {
    const changes = unsaved();
    try {
      const now = await attempt((once) => send(changes, once));
      // Older data may have arrived, but not be shown yet. It would replace the change.
      app.tick();
      stored.update((before) => now ?? { ...before, ...changes });
      page.RenewIfLoading();
    } finally {
      // What the member has changed again meanwhile is sent next.
      const sent = new Map(Object.entries(changes));
      const newer = Object.entries(unsaved()).filter(([key, value]) => !sent.has(key) || sent.get(key) !== value);
      unsaved.set(Object.fromEntries(newer) as Partial<T>);
    }
  }

  const all = change({
    send: async () => {
      const failures: unknown[] = [];
      while (waiting()) await sendNext().catch((failure: unknown) => failures.push(failure));
      // After a lost answer, the page has to load its data again, so it matters more than a refusal.
      const lost = failures.find((failure) => failure instanceof HttpFailure && isTemporary(failure));
      if (failures.length) throw lost ?? failures[0];
    },
    says: () => says,
    reason,
  });
  let sending = Promise.resolve();
  const sendAll = async (): Promise<void> => {
    // The changes tell one run from the next. Without them, it would seem to be a second tap.
    do await all.run(unsaved());
    while (waiting());
  };

  return Object.assign(
    computed((): T => ({ ...stored(), ...unsaved() })),
    {
      unsaved: unsaved.asReadonly(),
      save: async (changes: Partial<T>): Promise<boolean> => {
        unsaved.update((before) => ({ ...before, ...changes }));
        if (!all.busy()) sending = sendAll();
        await sending;
        return Object.entries(changes).every(([key, value]) => stored()[key as keyof T] === value);
      },
    },
  );
}
