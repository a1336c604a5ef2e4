import { searchCards } from '../offers/card-search.ts';
import { cardRecord, cardsByIds } from '../offers/cards.ts';
import { on } from '../calls/registry.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('cards/search', () => ({ cards: searchCards() }), visitor);

on(
  'get-cc-data',
  ({ data }) => ({ cards: cardsByIds(data.pid.replaceAll('c', '').split(',')).map(cardRecord) }),
  visitor,
);
