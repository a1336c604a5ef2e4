/*
 * Runs offer() over a table of prices and compares the joined sentence with the expected wording.
 * The cases cover each branch, and 27 and 28 days sit on both sides of the limit for a month.
 */
import { expect, it } from 'vitest';
import type { Price } from '../../plans/price-texts';
import { offer } from './offer';

/**
 * The two amounts differ, so a mix-up of list and effective price shows in the text.
 */
const price: Price = { listPrice: 9.99, effectivePrice: 6.49 };

it.each<[string, Price, string]>([
  [
    'a trial of 28 days',
    { ...price, freeTrial: true, freeTrialDurationInDays: 28 },
    'Upgrading to Quillfin Premium for 1 month for free,',
  ],
  [
    'a trial of 27 days',
    { ...price, freeTrial: true, freeTrialDurationInDays: 27 },
    'Upgrading to Quillfin Premium for 7-day for free,',
  ],
  [
    'an intro of a month',
    { ...price, introOffer: true, introPrice: 0.99, introDuration: 1 },
    '$0.99 for the first month. Allows',
  ],
  [
    'an intro of 3 months',
    { ...price, introOffer: true, introPrice: 0.99, introDuration: 3 },
    'for the first 3 months. Allows',
  ],
  ['a discount', { ...price, introOfferDiscounted: true }, 'Upgrade for $9.99 $6.49/month. Allows'],
  ['a plain price', price, 'Upgrade for $6.49/month. Allows'],
  ['no price yet', {}, 'Allows you to automatically link'],
])('offers automatic linking with %s', (_name, known, text) => {
  // Only a discount fills all three parts: "Upgrade for", "$9.99" and "$6.49/month. …". Empty
  // parts are dropped before joining, so they add no extra spaces.
  const { text: start, list = '', after = '' } = offer(known);
  expect([start, list, after].filter(Boolean).join(' ')).toContain(text);
});
