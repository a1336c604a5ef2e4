/*
 * Checks the whole sentence that offerText gives for a price, billed monthly or annually. The
 * cases follow the branches of the function: trial, introductory price, saving on the list price,
 * monthly saving and plain price.
 */
import { expect, test } from 'vitest';
import type { Price } from '../../../shared/plans/price-texts';
import { offerText } from './offer-text';

/**
 * The amounts fit together: 12 × $6.49 is $77.88, and $6.49 is about 35% below $9.99, the value of
 * save used in a case below.
 */
const yearly = { effectivePrice: '$6.49', effectiveYearPrice: '$77.88', listPrice: '$9.99' };
const trial = { ...yearly, freeTrial: true };
/**
 * Has no introDuration, so offerText falls back to 1 and speaks of “the first month”.
 */
const intro = { effectivePrice: '$9.99', introOffer: true, introPrice: '$0.99' };

const cases: [string, Price, boolean][] = [
  [
    "Try Premium free for 1 month. After that, it's $6.49/month (billed annually at $77.88). Cancel anytime.",
    { ...trial, freeTrialDurationInDays: 28 },
    true,
  ],
  [
    'Try Premium for free for 7 days, then only $6.49/month. Cancel anytime.',
    { ...trial, freeTrialDurationInDays: 7 },
    false,
  ],
  // A trial is mentioned before an introductory price.
  ['Try Premium for free for 7 days, then only $9.99/month. Cancel anytime.', { ...intro, freeTrial: true }, false],
  ['Try Premium for just $0.99 for the first month, $9.99/month after that. Cancel anytime.', intro, false],
  [
    'Try Premium for just $0.99/month for first 3 months. $9.99 after that. Cancel anytime.',
    { ...intro, introDuration: 3 },
    false,
  ],
  ['Try premium for just $0.99/month (billed annually). Cancel anytime.', { ...intro, introDuration: 12 }, true],
  [
    'Try premium for just $9.99 $6.49/month (billed annually). Cancel anytime.',
    { ...yearly, save: 35, monthlySave: 20 },
    true,
  ],
  [
    'Try Premium for just $6.49/month (billed annually at $77.88). SAVE 20%. Cancel anytime.',
    { ...yearly, monthlySave: 20 },
    true,
  ],
  ['Try premium for just $6.49/month. Cancel anytime.', { ...yearly, monthlySave: 20 }, false],
];

test.each(cases)('%s', (words, price, annual) => {
  const { text, list, after } = offerText(price, annual);
  // Only the case with save fills list and after. Dropping the missing parts first keeps stray
  // spaces out of the other sentences.
  expect([text, list, after].filter(Boolean).join(' ')).toBe(words);
});
