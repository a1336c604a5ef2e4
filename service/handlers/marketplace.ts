import { cardById, cardNeeds } from '../cards.ts';
import { refuse } from '../errors.ts';
import { savingsAlerts } from '../programme.ts';
import { on } from '../registry.ts';

on('get_cards_needs', ({ member }) => ({
  ...cardNeeds(member),
  savings: savingsAlerts(member).filter(({ creditCardSavingsAlert }) => creditCardSavingsAlert),
}));

on(
  'dismiss-card-offer',
  ({ member, data }) => {
    if (!cardById(data.cardId)) refuse('This offer is no longer there.');
    const { programme } = member;
    programme.disliked = [...new Set([...programme.disliked, data.cardId])];
    return {};
  },
  { edits: true },
);
