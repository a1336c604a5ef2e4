import { cardById, cardNeeds } from '../cards.ts';
import { refuse } from '../errors.ts';
import { savingsAlerts } from '../programme.ts';
import { on } from '../registry.ts';
import { cardSeeds } from '../seed/cards.ts';

on('get_cards_needs', ({ member }) => ({
  ...cardNeeds(member),
  savings: savingsAlerts(member).filter(({ creditCardSavingsAlert }) => creditCardSavingsAlert),
}));

on(
  'dismiss-card-offer',
  ({ member, data: { cardId, lender } }) => {
    const card = cardById(cardId) ?? refuse('This offer is no longer there.');
    const all = lender ? cardSeeds.filter(({ issuer }) => issuer === card.issuer) : [card];
    const { programme } = member;
    programme.disliked = [...new Set([...programme.disliked, ...all.map(({ id }) => id)])];
    return {};
  },
  { edits: true },
);
