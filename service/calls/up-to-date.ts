import { playUntil, settle } from '../days/live.ts';
import { dayFromNow } from '../core/clock.ts';
import { type Member, state } from '../state.ts';

/**
 * Brings the member's data up to this moment. It runs before each answer, so that all pages agree whichever is opened
 * first. Calling it again changes nothing.
 */
export function upToDate(member: Member): void {
  playUntil(member, dayFromNow(0));
  settle(member);
}

/**
 * Plays the missed days of everybody who has signed in since the sample began, because messages are sent on their day
 * even if nobody opens the app. The other members have no use for messages. Returns whose days were played.
 */
export function catchUp(): Member[] {
  const active = state.members.filter(({ signIns }) => signIns.some(({ session }) => session));
  active.forEach(upToDate);
  return active;
}
