import { computed, signal } from '@angular/core';
import type { Reply } from '../../../contract/calls.ts';
import type { LockRefusal, LockState, LockStatus } from '../../../contract/identity.ts';
import { API, type HttpFailure } from '../api/api';
import type { Once } from '../change/change';
import { onForget } from '../core/forget';
import { revision } from '../core/revision';
import { accepted } from '../data/data-module';
import { shownAccount } from '../session/api-session';
import { DateToText } from '../util/dates';

/** The last status that was loaded, with the account that it belongs to. */
const loaded = signal<(LockState & { as_of: string; account: string | null }) | null>(null);
onForget(() => loaded.set(null));
const status = computed(() => (loaded()?.account === shownAccount() ? loaded() : null));

/** Whether lenders can see the report; null until it has been loaded. */
export const creditLock = computed(() => status()?.lock ?? null);

/** The same, but null if something has changed since it was loaded. */
export function currentLock(): LockStatus | null {
  const held = status();
  return held && held.as_of === revision() ? held.lock : null;
}

/** For pages that load the status with their own data. */
export const setCreditLock = ({ lock, locksAt }: LockState): void =>
  loaded.set({ lock, locksAt, as_of: revision(), account: shownAccount() });

/** Such as " until Dec 27", for a report that will be locked again. */
export const lockedAgain = computed(() => {
  const { locksAt } = status() ?? {};
  return locksAt ? ` until ${DateToText(locksAt, { shortM: true, noCurrentYear: true })}` : '';
});

export async function loadCreditLock(): Promise<LockStatus> {
  const state = accepted(await API.fetch({ data: { action: 'get-credit-lock-status' }, silent: true }));
  setCreditLock(state);
  return state.lock;
}

const options = { silent: true, events: false };

/** Locks the report. With `hours`, it is locked only after that time. Rejects if the service refuses. */
export const lockReport = async (once: Once, hours?: number): Promise<void> =>
  _Take(await API.fetch({ data: { action: 'make_credit_lock_lock', ...(hours && { hours }) }, ...options, ...once }));

export const unlockReport = async (once: Once): Promise<void> =>
  _Take(await API.fetch({ data: { action: 'make_credit_lock_unlock' }, ...options, ...once }));

const _Take = (answer: Reply<'make_credit_lock_lock'>): void => setCreditLock(accepted(answer));

/** Why the lock couldn't be changed. */
export const lockFailureText = ({ data }: HttpFailure): string =>
  (data as Partial<LockRefusal> | undefined)?.displayMessages?.join('\n') ??
  'Unfortunately, something went wrong. Please try again later.';

export const isFrozen = (lock: LockStatus | null): boolean => lock === 'frozen' || lock === 'frozen_or_locked';

/** "Frozen" comes first, because a freeze can't be lifted in the app. */
export const lockLabel = (is_lock: boolean, is_frozen: boolean): 'Frozen' | 'Locked' | 'Unlocked' =>
  is_frozen ? 'Frozen' : is_lock ? 'Locked' : 'Unlocked';
