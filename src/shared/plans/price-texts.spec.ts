/*
 * Compares the finished sentences about prices, trials and savings word for word. Small builders
 * vary one base price, and each row pairs the result of a text function with the sentence it must
 * equal. The functions already run while the table is built, so an exception in one would stop the
 * whole file, not just its row.
 */
import { expect, it } from 'vitest';
import { buyText, choiceText, differenceLine, offerLine, type Price, saveText, upgradeLine } from './price-texts';

const price: Price = { listPrice: '$9.99', effectivePrice: '$6.49' };
const intro = (introDuration: number): Price => ({ ...price, introOffer: true, introPrice: 0.99, introDuration });
const trial = (freeTrialDurationInDays: number): Price => ({ ...price, freeTrial: true, freeTrialDurationInDays });
const discounted: Price = { ...price, introOfferDiscounted: true, save: 35 };
/**
 * Joins the parts in the order in which they are shown. Absent ones are dropped, so that no double
 * spaces appear.
 */
const joined = ({ text, list, after }: ReturnType<typeof upgradeLine>) => [text, list, after].filter(Boolean).join(' ');

// A trial of 28 days is the shortest one called a month; 27 falls back to a week. The monthly
// saving is shown only while `save` is absent or 0. An effective price of '$' is unknown, so the
// sentence leaves it out.
it.each([
  [buyText(trial(28)), 'Start Free 1 Month Trial'],
  [buyText(trial(27)), 'Start Free 7-Day Trial'],
  [buyText(price), 'Upgrade Now'],
  [choiceText(price, true), '$6.49/month, paid annually'],
  [choiceText(intro(1), false), '$0.99/month for the first 1 month, $6.49/month after that'],
  [choiceText(intro(3), false), '$0.99/month for the first 3 months, $6.49/month after that'],
  [saveText({ monthlySave: 18 }, true), 'SAVE 18%'],
  [saveText({ monthlySave: 18, save: 35 }, true), ''],
  [saveText(discounted, true), '35% OFF'],
  [saveText(discounted, false), ''],
  [joined(upgradeLine(price, true)), 'Upgrade now for only $6.49/month, billed annually. Cancel anytime.'],
  [joined(upgradeLine({ effectivePrice: '$' }, false)), 'Upgrade now. Cancel anytime.'],
  [
    joined(upgradeLine(intro(1), false)),
    'Upgrade for $0.99 for the first month. $6.49/month after that. Cancel anytime.',
  ],
  [
    joined(upgradeLine(intro(3), false)),
    'Upgrade for $0.99 for the first 3 months. $6.49/month after that. Cancel anytime.',
  ],
  [joined(upgradeLine(discounted, true)), 'Upgrade for $9.99 $6.49/month, billed annually. Cancel anytime.'],
  [
    joined(differenceLine({ effectivePrice: '$10.99' }, '$4.50')),
    'Upgrade now for only $4.50/month more relative to your current plan.',
  ],
  [joined(offerLine({ ...price, save: 35 }, true)), 'Upgrade for $6.49/month (35% off)'],
  [joined(offerLine({ ...price, monthlySave: 18 }, true)), 'Upgrade for $6.49/month, billed annually (SAVE 18%)'],
  [joined(offerLine(price, false)), 'Upgrade for $6.49/month'],
])('says "%s"', (text, expected) => expect(text).toBe(expected));
