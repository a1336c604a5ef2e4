import { shiftDays } from '../../contract/days.ts';
import { isExpired, type SavedCard } from '../../contract/checkout.ts';
import { showMoney } from '../core/cents.ts';
import { dayFromNow, now, showDay } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { endOfPeriod, nextPlan, priceOn } from '../figures/plan.ts';
import { knownPrice } from '../figures/plan-prices.ts';
import type { OwnPlan, StoredCharge } from '../records/billing.ts';
import { chargeText, dropInvoice, lastDayToPay, openInvoice } from './billing.ts';
import { mailPrivately } from './mails.ts';

const titleOf = ({ nickname }: OwnPlan): string => knownPrice(nickname).title;

/**
 * Brings the member's plan up to today, one period after the other: each is paid for when it begins, a change that was
 * requested takes effect, and a trial becomes a paid plan. What was cancelled, or isn't paid for, ends.
 */
export function renewPlan(member: Member): void {
  const today = dayFromNow(0);
  for (let { plan } = member.billing; plan && plan.until <= today; { plan } = member.billing) {
    if (lastDay(member, plan)) break;
    renew(member, plan);
  }
  const { plan } = member.billing;
  const last = plan && lastDay(member, plan);
  if (plan && last && last < today) endPlan(member, plan);
}

/** The last day of a plan that is cancelled or unpaid; null if the plan continues. */
function lastDay(member: Member, { cancelled, since, until }: OwnPlan): string | null {
  const invoice = openInvoice(member);
  if (!invoice) return cancelled ? until : null;
  return cancelled ? shiftDays(since, -1) : lastDayToPay(invoice);
}

function renew(member: Member, plan: OwnPlan): void {
  const { billing, privateId } = member;
  const day = plan.until;
  Object.assign(plan, nextPlan(plan), { next: null });
  const worth = priceOn(plan, day);
  Object.assign(plan, { since: day, until: endOfPeriod(plan, day), worth, trial: false });
  billing.waiting = {};

  const credit = plan.in_store ? 0 : Math.min(billing.credit, worth);
  billing.credit -= credit;
  const card = plan.in_store || credit === worth ? null : billing.default_card;
  const payer = billing.cards.find(({ payment_method_id }) => payment_method_id === card);
  const is_paid = plan.in_store || credit === worth || (payer && accepts(payer, day));
  const charge: StoredCharge = {
    id: `in_${privateId}_${day}`,
    day,
    description: chargeText(plan.nickname, credit),
    cents: worth - credit,
    card,
    ...(is_paid ? { status: 'paid' } : { status: 'declined', open: true }),
  };
  billing.charges.unshift(charge);
  if (charge.open)
    mailPrivately(
      member,
      `Your payment of ${showMoney(charge.cents)} for ${titleOf(plan)} was declined. Your plan ends if it isn’t paid by ${showDay(lastDayToPay(charge))}.`,
      '/settings/billing',
    );
}

/**
 * Whether a card can be charged for a renewal. Payments that need the member's confirmation fail, because nobody is
 * there.
 */
const accepts = (card: SavedCard, day: string): boolean =>
  !['0341', '3184'].includes(card.last4) && !isExpired(card, day);

function endPlan(member: Member, plan: OwnPlan): void {
  const { billing } = member;
  const invoice = openInvoice(member);
  const unlocks = member.lock === 'locked' ? ' Your credit report is no longer locked.' : '';
  mailPrivately(member, `Your ${titleOf(plan)} plan has ended.${unlocks}`, '/settings/billing');
  dropInvoice(member);
  if (invoice) {
    // The checkout suggests the first card, which shouldn't be the one that was declined.
    const was_declined = (card: SavedCard): boolean => card.payment_method_id === invoice.card;
    billing.cards.sort((a, b) => Number(was_declined(a)) - Number(was_declined(b)));
  }
  Object.assign(billing, { plan: null, default_card: null, waiting: {} });
  // Members without a plan can't unlock their report, and the next plan begins with it unlocked.
  if (!member.lock.startsWith('frozen')) Object.assign(member, { lock: 'unlocked', locksAt: null });
  // What was found until now stays known. It isn't searched for again.
  member.searchedAt = now().getTime();
}
