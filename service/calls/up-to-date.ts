import { playUntil, settle } from '../days/live.ts';
import { dayFromNow, inZoneOf } from '../core/clock.ts';
import { type Member, state } from '../state.ts';

/**
 * The private ids of everybody who was brought up to date since the last save. Nobody else's transactions can have
 * changed.
 */
export const updated = new Set<string>();

/**
 * Brings the member's data up to this moment. It runs before each answer, so that all pages agree whichever is opened
 * first. Calling it again changes nothing.
 */
export function upToDate(member: Member): void {
  updated.add(member.privateId);
  inZoneOf(member, () => {
    playUntil(member, dayFromNow(0));
    settle(member);
  });
}

/**
 * Plays the missed days of everybody who has signed in since the sample began, because messages are sent on their day
 * even if nobody opens the app. The other members have no use for messages.
 */
export const catchUp = (): void =>
  state.members.filter(({ signIns }) => signIns.some(({ session }) => session)).forEach(upToDate);
