import { searchCards } from '../offers/card-search.ts';
import { cardRecord, cardsByIds } from '../offers/cards.ts';
import { on } from '../core/registry.ts';

on('cards/search', () => ({ cards: searchCards() }), { session: false });

on('get-cc-data', ({ data }) => ({ cards: cardsByIds(data.pid.replaceAll('c', '').split(',')).map(cardRecord) }), {
  session: false,
});
