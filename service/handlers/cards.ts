/*
 * Serves the pages of cards and deposit products, glossary terms and card comparisons. Pages are
 * looked up by product id, which some calls first cut from the end of a longer name, and an
 * unknown product ends in a 404.
 */
import { cardPage } from '../offers/card-pages.ts';
import { cardRecord, cardsByIds } from '../offers/cards.ts';
import { depositPage } from '../offers/deposit-pages.ts';
import { readerOf } from '../public/eligibility.ts';
import { HttpError } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { glossary } from '../seed/glossary.ts';

/**
 * It throws and never returns, so it can stand after `??` where a page is expected.
 */
const missing = (): never => {
  throw new HttpError(404);
};

/** "gold-rewards-card-1234c" is the product 1234c. */
const productId = (slug: string): string => slug.slice(slug.lastIndexOf('-') + 1);

on('GET /d2/:id/data.json', 'visitor', ({ params: { id }, ...caller }) => cardPage(id, readerOf(caller)) ?? missing());

on(
  'GET /mobile/details-cc',
  'visitor',
  ({ data: { uri }, ...caller }) => cardPage(productId(uri), readerOf(caller)) ?? missing(),
);

on(
  'GET /d2/b/:id/data.json',
  'visitor',
  ({ params: { id }, ...caller }) => depositPage(productId(id), readerOf(caller)) ?? missing(),
);

on('Glossary.GetContent', 'visitor', ({ data: { terms } }) => {
  // `Object.hasOwn` keeps inherited names such as "constructor" from being taken for terms. An
  // unknown term gives an empty list, not an error.
  const text = Object.hasOwn(glossary, terms) && glossary[terms];
  return { terms: text ? [{ content: `<p>${text}</p>` }] : [] };
});

// The ids lose a final "c" before the lookup, so "1234c" becomes "1234".
on('cards/compare', 'visitor', ({ data: { ids }, ...caller }) => ({
  cards: cardsByIds(ids.map((id) => id.replace(/c$/, ''))).map((seed) => cardRecord(seed, readerOf(caller))),
}));
