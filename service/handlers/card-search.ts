import { searchCards } from '../offers/card-search.ts';
import { cardRecord, cardsByIds } from '../offers/cards.ts';
import { readerOf } from '../public/eligibility.ts';
import { on } from '../calls/registry.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('cards/search', (caller) => ({ cards: searchCards(readerOf(caller)) }), visitor);

on(
  'get-cc-data',
  ({ data, ...caller }) => ({
    cards: cardsByIds(data.pid.replaceAll('c', '').split(',')).map((seed) => cardRecord(seed, readerOf(caller))),
  }),
  visitor,
);
