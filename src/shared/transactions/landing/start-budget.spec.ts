/*
 * Checks the price text for each kind of offer.
 */
import { expect, it } from 'vitest';
import { startPrice } from './start-budget';

// The intro price wins over the regular one, and a trial over the price.
it.each([
  [{}, ''],
  [{ effectivePrice: '9.99' }, '($9.99/month)'],
  [{ introOffer: true, introPrice: '1.00', effectivePrice: '9.99' }, '($1/month)'],
  [{ freeTrial: true, freeTrialDurationInDays: 31, effectivePrice: '9.99' }, '(free for 1 month)'],
  [{ freeTrial: true, freeTrialDurationInDays: 7 }, '(free for 7 days)'],
])('%j costs "%s"', (price, text) => expect(startPrice(price as never)).toBe(text));
