import { expect, it } from 'vitest';
import type { ShownPrice } from '../../plans/plan-prices';
import { offer } from './offer';

const price: Partial<ShownPrice> = { listPrice: 9.99, effectivePrice: 6.49 };

it.each<[string, Partial<ShownPrice>, number | null, string]>([
  ['a trial of 28 days', price, 28, 'Upgrading to Quillfin Premium for 1 month for free,'],
  ['a trial of 27 days', price, 27, 'Upgrading to Quillfin Premium for 7-day for free,'],
  [
    'an intro of a month',
    { ...price, introOffer: true, introPrice: 0.99, introDuration: 1 },
    null,
    '$0.99 for the first month. Allows',
  ],
  [
    'an intro of 3 months',
    { ...price, introOffer: true, introPrice: 0.99, introDuration: 3 },
    null,
    'for the first 3 months. Allows',
  ],
  ['a discount', { ...price, introOfferDiscounted: true }, null, 'Upgrade for $9.99 $6.49/month. Allows'],
  ['a plain price', price, null, 'Upgrade for $6.49/month. Allows'],
  ['no price yet', {}, null, 'Allows you to automatically link'],
])('offers automatic linking with %s', (_name, known, trial, text) => {
  const { text: start, list = '', after = '' } = offer(known, trial);
  expect([start, list, after].filter(Boolean).join(' ')).toContain(text);
});
