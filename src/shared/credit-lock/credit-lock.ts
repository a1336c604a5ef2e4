import { signal } from '@angular/core';
import type { LockStatus } from '../../../contract/identity.ts';
import { API } from '../api/api';
import { onForget } from '../core/forget';
import { accepted } from '../data/data-module';

const status = signal<LockStatus | null>(null);
onForget(() => status.set(null));

/** Whether lenders can see the report; null until somebody has asked. */
export const creditLock = status.asReadonly();

/** For pages that got it with their own data. */
export const takeCreditLock = (lock: LockStatus): void => status.set(lock);

export async function loadCreditLock(): Promise<LockStatus> {
  const { lock } = accepted(await API.fetch({ data: { action: 'get-credit-lock-status' }, silent: true }));
  status.set(lock);
  return lock;
}

/** Rejects when the service refuses. */
export async function setCreditLock(locks: boolean): Promise<void> {
  const action = locks ? 'make_credit_lock_lock' : 'make_credit_lock_unlock';
  status.set(accepted(await API.fetch({ data: { action }, silent: true, events: false })).lock);
}

export const isFrozen = (lock: LockStatus | null): boolean => lock === 'frozen' || lock === 'frozen_or_locked';

/** Frozen wins: that can't be undone here. */
export const lockLabel = (is_lock: boolean, is_frozen: boolean): 'Frozen' | 'Locked' | 'Unlocked' =>
  is_frozen ? 'Frozen' : is_lock ? 'Locked' : 'Unlocked';
