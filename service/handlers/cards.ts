import { cardPage } from '../offers/card-pages.ts';
import { cardRecord, cardsByIds } from '../offers/cards.ts';
import { depositPage } from '../offers/deposit-pages.ts';
import { HttpError } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { glossary } from '../seed/glossary.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

const missing = (): never => {
  throw new HttpError(404);
};

/** "gold-rewards-card-1234c" is the product 1234c. */
const productId = (slug: string): string => slug.slice(slug.lastIndexOf('-') + 1);

on('GET /d2/:id/data.json', ({ self, params: { id } }) => cardPage(id, self) ?? missing(), visitor);

on('GET /mobile/details-cc', ({ self, data: { uri } }) => cardPage(productId(uri), self) ?? missing(), visitor);

on('GET /d2/b/:id/data.json', ({ self, params: { id } }) => depositPage(productId(id), self) ?? missing(), visitor);

on(
  'Glossary.GetContent',
  ({ data: { terms } }) => {
    const text = Object.hasOwn(glossary, terms) && glossary[terms];
    return { terms: text ? [{ content: `<p>${text}</p>` }] : [] };
  },
  visitor,
);

on(
  'cards/compare',
  ({ data: { ids } }) => ({ cards: cardsByIds(ids.map((id) => id.replace(/c$/, ''))).map(cardRecord) }),
  visitor,
);
