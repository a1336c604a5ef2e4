/*
 * Shows card offers together with the savings alerts that concern credit cards, and keeps on the
 * member's `programme` which cards or lenders they have dismissed.
 */
import { cardById, cardNeeds } from '../offers/cards.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { savingsAlerts } from '../credit/savings.ts';
import { on } from '../calls/registry.ts';

on('get_cards_needs', 'viewer', ({ member }) => ({
  ...cardNeeds(member),
  savings: savingsAlerts(member).filter(({ creditCardSavingsAlert }) => creditCardSavingsAlert),
}));

/** For this many days, offers from a lender that the member has refused aren't shown. */
const refusedFor = 90;

on('dismiss-card-offer', 'editor', ({ member, data: { cardId, lender } }) => {
  const card = cardById(cardId) ?? refuse('This offer is no longer available.');
  const { programme } = member;
  // A lender is stored with the day its refusal ends, and refusing it again starts a new period. A
  // single card has no end date, and the set keeps its id from being listed twice.
  if (lender) programme.refused[card.issuer] = dayFromNow(refusedFor);
  else programme.disliked = [...new Set([...programme.disliked, card.id])];
});
