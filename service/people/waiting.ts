import { daysBetween } from '../../contract/days.ts';
import { dayFromNow } from '../core/clock.ts';
import type { WaitReason, Waits } from '../seed/people.ts';

/** How many days members have to wait, by the reason. */
const periods: Record<WaitReason, number> = {
  locked: 30,
  /** They gave the credit bureau too many wrong answers. */
  duplicate: 7,
  /** The bureau couldn't verify who they are. They may have mistyped something, or have to call the bureau first. */
  incorrect: 30,
  /** The bureau couldn't find their report. */
  too_many_registration_attempts: 30,
  /** The bureau has a difficulty, and answers the next day. */
  tu_technical_difficulty: 1,
  /** The bureau knows too little about them. Lenders report once a month. */
  no_vantage_score: 30,
};

export const isWaitReason = (text: string): text is WaitReason => Object.hasOwn(periods, text);

/** The bureau couldn't find or verify the member by the details that they have entered. One of them may be mistyped. */
export const isUnmatched = (status: string): status is WaitReason =>
  status === 'incorrect' || status === 'too_many_registration_attempts';

/** The member has answered everything, but didn't get a report or a score. They may ask again some days later. */
export const mayAskAgain = (status: string): status is WaitReason =>
  isUnmatched(status) || status === 'no_vantage_score';

interface Waiting {
  waits?: Waits;
}

/** The member has to wait from today on. */
export function letWait(member: Waiting, reason: WaitReason): void {
  member.waits = { ...member.waits, [reason]: dayFromNow(periods[reason]) };
}

/** For how many more days the reason applies; 0 if the member doesn't have to wait, or no longer. */
export function daysLeft({ waits }: Waiting, reason: WaitReason): number {
  const until = waits?.[reason];
  return until ? Math.max(0, daysBetween(dayFromNow(0), until)) : 0;
}

/** Whether the member has waited for this reason, and may go on. */
export const hasWaited = (member: Waiting, reason: WaitReason): boolean =>
  Boolean(member.waits?.[reason]) && !daysLeft(member, reason);
