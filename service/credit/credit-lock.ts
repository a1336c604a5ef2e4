import type { LockState, LockStatus } from '../../contract/identity.ts';
import { now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import type { Member } from '../state.ts';
import { hasFeature } from '../figures/plan.ts';
import { textAbout } from '../people/texts.ts';

const hour = 3_600_000;

/**
 * Whether lenders can see the report now. Without a paid plan it is always unlocked, unless the member has frozen it at
 * the bureau.
 */
export function lockOf(member: Member): LockStatus {
  const { lock } = member;
  return lock.startsWith('frozen') || hasFeature(member, 'credit-lock') ? lock : 'unlocked';
}

const tell = (member: Member): void =>
  textAbout(member, 'creditLockFreeze', `Your credit report is now ${lockOf(member)}.`);

/** Locks a report again that was unlocked for some hours. */
export function lockAgain(member: Member): void {
  if (member.locksAt === null || member.locksAt > now().getTime()) return;
  Object.assign(member, { lock: 'locked', locksAt: null });
  tell(member);
}

export function lockState(member: Member): LockState {
  const lock = lockOf(member);
  return { lock, ...(lock === 'unlocked' && member.locksAt !== null && { locksAt: member.locksAt }) };
}

const no = (why: string): never => refuse(why, { displayMessages: [why] });

/**
 * Locks or unlocks the report, or unlocks it for some hours. A report that is frozen at the bureau can't be changed
 * here.
 */
export function setLock(member: Member, lock: 'locked' | 'unlocked', hours?: number): LockState {
  if (!hasFeature(member, 'credit-lock')) no('Credit Lock is part of Quillfin Premium.');
  if (!member.signon.full) no('You don’t have a credit report yet that could be locked.');
  if (member.lock.startsWith('frozen')) no('Your report is frozen at TransUnion. Please unfreeze it there first.');
  const before = lockOf(member);
  if (hours === undefined) Object.assign(member, { lock, locksAt: null });
  else if (Number.isInteger(hours) && hours > 0) member.locksAt = now().getTime() + hours * hour;
  else no('Please choose for how long.');
  if (lockOf(member) !== before) tell(member);
  return lockState(member);
}
