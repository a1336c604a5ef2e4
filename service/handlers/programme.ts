/*
 * Runs the programme of alerts about improving credit and saving on cards. Most actions exist
 * twice: for somebody signed in, and with the ending _lo for somebody who followed a link in an
 * email. The second kind finds the member by the token in the data and then uses the same function
 * as the first. Answers are recorded with say, and the alerts are worked out again from the member
 * for each request.
 */
import type { AlertFeedback, ProgrammeAnswer, ProgrammeCalls } from '../../contract/programme.ts';
import { now } from '../core/clock.ts';
import { cardRecord, cardsByIds } from '../offers/cards.ts';
import { refuse } from '../core/errors.ts';
import { improvementAlerts, setMonthly } from '../credit/improvements.ts';
import { has, offeredCard, say } from '../credit/programme.ts';
import { savingsAlerts } from '../credit/savings.ts';
import { ownsHome, setOwnsHome } from '../figures/household.ts';
import { readerOf } from '../public/eligibility.ts';
import { on } from '../calls/registry.ts';
import { type Member, state } from '../state.ts';

/**
 * Picks the type of the data that a call takes from the contract, or never if it takes none.
 */
type Data<N extends keyof ProgrammeCalls> = ProgrammeCalls[N] extends { data: infer D } ? D : never;

const day = 24 * 3_600_000;
/** For this many milliseconds, the link in an email shows the tasks without signing in. */
const fresh = 14 * day;

/** The member who received the email with this token. */
function ownerOf({ accessToken }: { accessToken: string }): Member {
  // The address must still be the one the email went to, so a link stops working once the member
  // changes their email.
  const member = state.members.find(
    ({ email, programme: { mail } }) => accessToken && mail?.token === accessToken && mail.to === email,
  );
  // A token without an end doesn't expire here.
  if (!member || (member.programme.mail?.ends ?? Infinity) < now().getTime()) refuse('This link is no longer valid.');
  return member;
}

function answerOf(
  member: Member,
  { thresholdInsertionTsMillis: since }: Data<'get-quillstride-pii'> = {},
): ProgrammeAnswer {
  // An answer counts as confirmation if it is newer than the given time and isn't ACTIVE. Without
  // a time, alreadyConfirmed is false.
  const answered = Object.values(member.programme.said);
  return {
    creditImprovementAlerts: improvementAlerts(member),
    ccSavingsAlerts: savingsAlerts(member),
    alreadyConfirmed: Boolean(since) && answered.some(({ status, at }) => status !== 'ACTIVE' && at > Number(since)),
  };
}

on('get-action-plan-events', 'viewer', ({ member }) => answerOf(member));
on('get-quillstride-pii', 'viewer', ({ member, data }) => answerOf(member, data));
on('get-quillstride-events', 'visitor', ({ self, data }) => {
  const member = ownerOf(data);
  // Up to and including 14 days after the email, the alerts are shown. Later the token still finds
  // the member, but the lists are empty and the app is told to ask for a sign-in.
  const loginRequired = now().getTime() - (member.programme.mail?.at ?? 0) > fresh;
  return {
    isOwn: member === self,
    response: loginRequired
      ? { creditImprovementAlerts: [], ccSavingsAlerts: [], loginRequired }
      : answerOf(member, data),
  };
});

/** The reasons for dismissing an alert that are about the offered card. Another card may be offered instead. */
const not_this = ["I don't like this card", 'I already have this card'];
const approved = 'Approved';
const owner = 'I own my home';
/** Results of an application for a card. Unless it was approved, the alert comes back later with another card. */
const results = [approved, 'Declined', "I don't know yet"];

function take(member: Member, feedback: AlertFeedback): void {
  const { uuid, alertExpired, reason, cardId, minRiseInScore, minSavings } = feedback;
  if (!has(member, uuid)) refuse('This alert no longer exists.');
  // Disliking a card doesn't end the alert by itself. Unless alertExpired is set too, it stays
  // open and can offer another card.
  if (cardId && reason && not_this.includes(reason)) member.programme.disliked.push(cardId);
  if (reason === owner) setOwnsHome(member, true);
  const has_applied = results.includes(reason ?? '');
  const postponed = reason === 'Remind me later' || (has_applied && reason !== approved);
  if (alertExpired || postponed) {
    // A card is recorded only after an application. If the feedback doesn't name it, the card
    // offered at the moment is taken, which has to be looked up before say changes the alert.
    const card = has_applied ? (cardId ?? offeredCard(member, uuid)) : undefined;
    say(member, uuid, 'EXPIRED', { postponed, least: minRiseInScore ?? minSavings, card });
  }
}

on('user-action-feedback', 'editor', ({ member, data: { Request: answer } }) => {
  // Feedback without an alertType is the answer about the home, where each reason other than
  // owning counts as not owning.
  if ('alertType' in answer) take(member, answer);
  else setOwnsHome(member, answer.reason === owner);
});
on('save_event_feedback_lo', 'visitor', ({ data }) => void take(ownerOf(data), data));

function setStatus(
  member: Member,
  { alertUuid, alertStatus, alertType }: Data<'update_inside_alert'>,
): { expired: boolean } {
  if (!has(member, alertUuid)) refuse('This alert no longer exists.');
  // Members can take back that they own their home.
  if (alertType === 'reportRent6Months' && ownsHome(member)) setOwnsHome(member, false);
  say(member, alertUuid, alertStatus);
  // Deleted alerts are reported as expired too, since both are finished for the app.
  return { expired: alertStatus === 'EXPIRED' || alertStatus === 'DELETED' };
}

on('update_inside_alert', 'editor', ({ member, data }) => setStatus(member, data));
on('update_inside_alert_lo', 'visitor', ({ data }) => setStatus(ownerOf(data), data));

function simulate(member: Member, { DiscretionaryIncome: dollars }: Data<'run_payoff_simulation'>): void {
  if (!(dollars >= 0 && dollars <= 100_000)) refuse('Enter an amount from $0 to $100,000.');
  // Rounded to whole dollars first and then stored in cents: 250.60 becomes 251 and is kept as
  // 25,100.
  setMonthly(member, Math.round(dollars) * 100);
}

on('run_payoff_simulation', 'editor', ({ member, data }) => void simulate(member, data));
on('run_payoff_simulation_lo', 'visitor', ({ data }) => void simulate(ownerOf(data), data));

on('get-offer-cards', 'visitor', ({ data, ...caller }) => ({
  cards: cardsByIds(data.cardIds).map((seed) => cardRecord(seed, readerOf(caller))),
}));

on('update_snapshot_lg', 'visitor', ({ data }) => {
  // Throws for a link that has already ended, so the extra hour below can't revive one. For a link
  // that still works, the hour replaces its end, whether that was sooner or later.
  const member = ownerOf(data);
  member.snapshot = data.flag;
  // The link works for another hour, so that members who turn off the emails through it can finish what they are
  // doing.
  if (member.programme.mail) member.programme.mail.ends = now().getTime() + 3_600_000;
  return { status: data.flag };
});
