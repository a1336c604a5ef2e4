/*
 * Checks the wording of closingLine for trials, an intro offer, a plain price and a discount. The
 * trials of 28 and 27 days lie on either side of the border between a month and a week.
 */
import { expect, it } from 'vitest';
import { closingLine } from './closing-line';

it.each([
  [{ freeTrial: true, freeTrialDurationInDays: 28 }, 'Start Your Free 1-Month Trial'],
  [{ freeTrial: true, freeTrialDurationInDays: 27 }, 'Start Your Free 7-Day Trial'],
  [{ introOffer: true, introPrice: '$0.99', introDuration: 3 }, 'Upgrade for $0.99 for the first 3 months'],
  [{ effectivePrice: '$6.49' }, 'Upgrade to Premium'],
])('%j closes with "%s"', (price, text) => expect(closingLine(price).text).toBe(text));

// Although save is 50 here, toEqual accepts no additional text about it in the result.
it('a discount shows the list price, without percentages', () =>
  expect(closingLine({ introOfferDiscounted: true, listPrice: '$9.99', effectivePrice: '$4.99', save: 50 })).toEqual({
    text: 'Upgrade for',
    list: '$9.99',
    after: '$4.99/month',
  }));
