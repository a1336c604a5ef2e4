import { liveUntil, settle } from '../days/live.ts';
import { dayFromNow } from './clock.ts';
import type { Member } from './state.ts';

/**
 * Brings the member's data up to this moment. It runs before each answer, so that all pages agree whichever is opened
 * first. Calling it again changes nothing.
 */
export function upToDate(member: Member): void {
  liveUntil(member, dayFromNow(0));
  settle(member);
}
