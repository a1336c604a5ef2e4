import { cardById, cardNeeds } from '../offers/cards.ts';
import { refuse } from '../core/errors.ts';
import { savingsAlerts } from '../credit/programme.ts';
import { on } from '../calls/registry.ts';
import { cardSeeds } from '../seed/cards.ts';

on(
  'get_cards_needs',
  ({ member }) => ({
    ...cardNeeds(member),
    savings: savingsAlerts(member).filter(({ creditCardSavingsAlert }) => creditCardSavingsAlert),
  }),
  { by: 'viewer', plan: 'basic' },
);

on(
  'dismiss-card-offer',
  ({ member, data: { cardId, lender } }) => {
    const card = cardById(cardId) ?? refuse('This offer is no longer available.');
    const all = lender ? cardSeeds.filter(({ issuer }) => issuer === card.issuer) : [card];
    const { programme } = member;
    programme.disliked = [...new Set([...programme.disliked, ...all.map(({ id }) => id)])];
    return {};
  },
  { by: 'editor', plan: 'basic' },
);
