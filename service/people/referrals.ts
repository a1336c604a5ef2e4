import { shiftMonths } from '../../contract/days.ts';
import type { EmailRecord } from '../../contract/settings.ts';
import { dayFromNow, inZoneOf } from '../core/clock.ts';
import { type Member, state } from '../state.ts';
import { dollarsPerFriend, type Friend, type StoredReferral } from '../seed/referral.ts';
import { emailsOf, nameOf } from './members.ts';

/** The member through whose link somebody has joined earns something for their first plan. */
export function noteReferral(buyer: Member): void {
  const referrer = state.members.find(({ signon }) => signon.id === buyer.referredBy);
  delete buyer.referredBy;
  if (!referrer?.referral) return;
  // Where the friend lives, it may still be the day before the last payout, which would seem to include them.
  const joined = inZoneOf(referrer, () => dayFromNow(0));
  referrer.referral.friends.unshift({ name: nameOf(buyer) || 'A friend', joined, qualifies: true });
  referrer.changes += 1;
}

/** The address of the PayPal account that earnings go to. */
export const payoutAddress = (member: Member): EmailRecord | undefined =>
  emailsOf(member).find(({ id }) => id === member.payoutEmailId);

/** Whether the member's reward for this friend is still to be paid out. */
export const isPending = ({ payouts }: StoredReferral, { joined, qualifies }: Friend): boolean =>
  qualifies && joined >= (payouts[0]?.day ?? '');

/**
 * Pays out each month what the member has earned since the last payout. Without an address, it waits. Friends may have
 * joined after the day that is played: the next payout includes them.
 */
export function payReferrals(member: Member): void {
  const { referral } = member;
  const today = dayFromNow(0);
  if (!referral || referral.paysOn > today) return;
  referral.paysOn = shiftMonths(referral.paysOn, 1);
  const address = payoutAddress(member);
  const pending = referral.friends.filter((friend) => friend.joined < today && isPending(referral, friend));
  if (address && pending.length)
    referral.payouts.unshift({ day: today, email: address.value, dollars: pending.length * dollarsPerFriend });
}
