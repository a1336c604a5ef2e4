/*
 * Returns card records for a search or a list of ids, made for the calling reader.
 */
import { searchCards } from '../offers/card-search.ts';
import { cardRecord, cardsByIds } from '../offers/cards.ts';
import { readerOf } from '../public/eligibility.ts';
import { on } from '../calls/registry.ts';

on('cards/search', 'visitor', (caller) => ({ cards: searchCards(readerOf(caller)) }));

// A `pid` of "12c,34c" asks for the cards 12 and 34.
on('get-cc-data', 'visitor', ({ data, ...caller }) => ({
  cards: cardsByIds(data.pid.replaceAll('c', '').split(',')).map((seed) => cardRecord(seed, readerOf(caller))),
}));
