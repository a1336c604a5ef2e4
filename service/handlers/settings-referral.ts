import type { Referral, ReferralProgram } from '../../contract/settings.ts';
import { now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { emailsOf } from '../people/members.ts';
import { on } from '../core/registry.ts';
import type { Member } from '../core/state.ts';

const self = { by: 'self', plan: 'basic' } as const;

const names = ['Noor', 'Ben', 'Chloe', 'Dev', 'Elif', 'Finn', 'Grace', 'Hugo', 'Iris', 'Jonas', 'Kaya'];
const surnames = ['Hale', 'Ortiz'];

const dayBefore = (days: number): string => {
  const day = now();
  day.setDate(day.getDate() - days);
  return day.toISOString().slice(0, 10);
};

/** The invited people, the newest first. */
const activity = (payout: string): Referral[] =>
  Array.from({ length: 21 }, (_, i) => {
    const name = `${names[i % names.length]} ${surnames[Math.floor(i / names.length)]}`;
    const date = dayBefore(3 + i * 9);
    if (i === 4) return { name: 'PayPal', email: payout, status: 'payout', revenue: '-$120', date };
    const status = i < 2 ? 'pending' : i % 5 === 0 ? 'Not Qualified' : 'Confirmed';
    return { name, email: '', status, revenue: status === 'Not Qualified' ? '$0' : '$20', date };
  });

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

const amount = ({ revenue }: Referral): number => Number(revenue.replace('$', ''));

function program(member: Member): ReferralProgram {
  if (!member.referral) return none;
  const { acceptedTerms, payoutEmailId } = member.referral;
  const payout = emailsOf(member).find(({ id }) => id === payoutEmailId)?.value ?? null;
  const list = activity(payout ?? '');
  const earned = (counts: (referral: Referral) => boolean): number =>
    list
      .filter((referral) => referral.status !== 'payout' && counts(referral))
      .reduce((sum, referral) => sum + amount(referral), 0);
  return {
    affiliateProgramEligible: true,
    title: 'Give a clear view, get <b>$20</b>',
    description:
      'You get $20 for everybody who signs up for Quillfin Premium with your link. <a href="/settings/feedback">Questions?</a>',
    acceptedTerms,
    link: acceptedTerms ? `https://quillfin.example/premium?friend=${member.signon.id}` : '',
    totalRevenue: earned(() => true),
    currentRevenue: earned(({ date }) => date.slice(0, 7) === dayBefore(0).slice(0, 7)),
    pendingRevenue: earned(({ status }) => status === 'pending'),
    pendingDate: dayBefore(-9),
    payoutAccount: payout,
    activity: list,
  };
}

on('affiliateprograms/GetProgramInfo', ({ self }) => program(self), self);

on(
  'affiliateprograms/AcceptTerms',
  ({ self }) => {
    if (!self.referral) return refuse('not eligible');
    self.referral.acceptedTerms = true;
    return program(self);
  },
  self,
);

on('affiliateprograms/GetPaypalEmail', ({ self }) => ({ paypalAccountEmailId: self.referral?.payoutEmailId }), self);

on(
  'affiliateprograms/UpdatePaypalEmail',
  ({ self, data: { paypalAccountEmailId } }) => {
    const email = emailsOf(self).find(({ id }) => id === paypalAccountEmailId);
    if (!email?.confirmed) refuse('email not confirmed');
    self.referral = { acceptedTerms: false, ...self.referral, payoutEmailId: paypalAccountEmailId };
    return {};
  },
  self,
);
