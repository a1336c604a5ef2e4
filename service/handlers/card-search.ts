import { searchCards } from '../card-search.ts';
import { cardRecord, cardsByIds } from '../cards.ts';
import { on } from '../registry.ts';

on('cards/search', () => ({ cards: searchCards() }), { session: false });

on('get-cc-data', ({ data }) => ({ cards: cardsByIds(data.pid.replaceAll('c', '').split(',')).map(cardRecord) }), {
  session: false,
});
