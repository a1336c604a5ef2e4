import { computed, linkedSignal, type Signal, signal, untracked, type WritableSignal } from '@angular/core';

export interface FormValue<T> extends WritableSignal<T> {
  /** Whether the member has changed the value and not saved it yet. */
  readonly changed: Signal<boolean>;
  /** The value that the member began to change; without changes, the value in the data. */
  readonly before: () => T;
  /** To be called after saving: the value stays as it is until new data comes, unless it was changed meanwhile. */
  saved(stored?: T): void;
  /** Goes back to the value in the data. */
  reset(): void;
}

/**
 * The value of a form field that begins with the page's data and follows it. Once the member has changed it, new data
 * no longer replaces it, until it is saved or reset, or until `about` identifies another record.
 */
export function formValue<T>(data: () => T, about: () => unknown = () => null): FormValue<T> {
  const record = computed(about);
  const changed = linkedSignal({ source: record, computation: () => false });
  const begun = signal<T | undefined>(undefined);
  const value = linkedSignal<{ now: T; record: unknown }, T>({
    source: () => ({ now: data(), record: record() }),
    computation: ({ now }, before) => (before && untracked(changed) ? before.value : now),
  });
  const put = value.set;
  const set = (next: T): void => {
    if (!untracked(changed)) begun.set(untracked(value));
    changed.set(true);
    put(next);
  };
  return Object.assign(value, {
    changed: changed.asReadonly(),
    before: () => (changed() ? (begun() as T) : value()),
    set,
    update: (next: (now: T) => T): void => set(next(untracked(value))),
    saved(stored = untracked(value)): void {
      begun.set(stored);
      changed.set(untracked(value) !== stored);
    },
    reset(): void {
      changed.set(false);
      put(untracked(data));
    },
  });
}
