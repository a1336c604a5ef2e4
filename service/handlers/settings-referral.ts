/*
 * Shows members what they earned by bringing friends, and lets them accept the terms and choose
 * where payouts go. Everything is worked out from member.referral on each request, and a member
 * without one gets the fixed answer none. Accepting the terms returns the whole program again,
 * because that is when the link appears.
 */
import type { Referral, ReferralProgram } from '../../contract/settings.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { emailsOf } from '../people/members.ts';
import { isPending, payoutAddress } from '../people/referrals.ts';
import { on } from '../calls/registry.ts';
import type { Member } from '../state.ts';
import { dollarsPerFriend, type StoredReferral } from '../seed/referral.ts';

/** The friends who joined and the payouts, the newest first. */
function activity(referral: StoredReferral): Referral[] {
  const friends = referral.friends.map((friend): Referral => {
    const { name, joined: date, qualifies } = friend;
    // Pending is tested first, so a friend who qualifies can still be shown as pending, with the
    // full amount beside it.
    const status = isPending(referral, friend) ? 'pending' : qualifies ? 'Confirmed' : 'Not Qualified';
    return { name, email: '', status, revenue: qualifies ? `$${dollarsPerFriend}` : '$0', date };
  });
  // Payouts are listed with a minus sign, as money that leaves the balance.
  const payouts = referral.payouts.map(({ day: date, email, dollars }): Referral => ({
    name: 'PayPal',
    email,
    status: 'payout',
    revenue: `-$${dollars}`,
    date,
  }));
  // The dates are compared as text, with b before a to get the newest first.
  return [...friends, ...payouts].sort((a, b) => b.date.localeCompare(a.date));
}

const none = {
  affiliateProgramEligible: false,
  title: '',
  description: '',
  acceptedTerms: false,
  link: '',
  totalRevenue: 0,
  currentRevenue: 0,
  pendingRevenue: 0,
  pendingDate: null,
  payoutAccount: null,
  activity: [],
};

function program(member: Member): ReferralProgram {
  const { referral } = member;
  if (!referral) return none;
  const { acceptedTerms, friends, paysOn } = referral;
  // Counts the qualifying friends that also pass the given test and multiplies by the amount per
  // friend. If three qualify and two of them pass, that makes two amounts.
  const earned = (counts: (friend: (typeof friends)[0]) => boolean): number =>
    friends.filter((friend) => friend.qualifies && counts(friend)).length * dollarsPerFriend;
  // The link stays empty until the terms are accepted. The current revenue covers friends who
  // joined in this calendar month, by the first seven characters of the date. The total includes
  // both the current and the pending amounts.
  return {
    affiliateProgramEligible: true,
    title: 'Give a clear view, get <b>$20</b>',
    description:
      'You get $20 for everybody who joins Quillfin with your link and signs up for Premium. <a href="/settings/feedback">Questions?</a>',
    acceptedTerms,
    link: acceptedTerms ? `https://quillfin.example/premium?friend=${member.signon.id}` : '',
    totalRevenue: earned(() => true),
    currentRevenue: earned(({ joined }) => joined.slice(0, 7) === dayFromNow(0).slice(0, 7)),
    pendingRevenue: earned((friend) => isPending(referral, friend)),
    pendingDate: paysOn,
    payoutAccount: payoutAddress(member)?.value ?? null,
    activity: activity(referral),
  };
}

on('affiliateprograms/GetProgramInfo', 'self', ({ self }) => program(self));

on('affiliateprograms/AcceptTerms', 'self', ({ self }) => {
  // The return also tells the type checker that there is a referral below.
  if (!self.referral) return refuse('not eligible');
  self.referral.acceptedTerms = true;
  return program(self);
});

on('affiliateprograms/GetPaypalEmail', 'self', ({ self }) => ({ paypalAccountEmailId: payoutAddress(self)?.id }));

on('affiliateprograms/UpdatePaypalEmail', 'self', ({ self, data: { paypalAccountEmailId } }) => {
  const email = emailsOf(self).find(({ id }) => id === paypalAccountEmailId);
  // An unknown id and an unconfirmed address end in the same refusal.
  if (!email?.confirmed) refuse('Choose one of your confirmed addresses.');
  // Stores the id, not the address itself.
  self.payoutEmailId = paypalAccountEmailId;
});
