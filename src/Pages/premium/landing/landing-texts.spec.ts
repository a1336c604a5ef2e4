/*
 * Checks the wording of both buttons for each kind of price, and which names lead to a landing
 * page.
 */
import { expect, it } from 'vitest';
import { landingOf } from './landings';
import { topButtonText, trialButtonText } from './landing-texts';

const price = { effectivePrice: '$9.99' };
/**
 * Without an argument the duration is undefined, which the last button words as a 7-day trial.
 */
const trial = (freeTrialDurationInDays?: number) => ({ ...price, freeTrial: true, freeTrialDurationInDays });
const intro = (introDuration: number) => ({ ...price, introOffer: true, introPrice: '$4.99', introDuration });

// The second row has a trial and an intro offer at once: the trial wins because topButtonText asks
// for it first. The first two rows also mark the border, where 28 days read as a month and 27
// don't.
it.each([
  [topButtonText(trial(28), false), 'Sign Up now for a free one-month trial'],
  [topButtonText({ ...trial(27), introOffer: true }, true), 'Upgrade now for a free 7-day trial'],
  [topButtonText(intro(1), true), 'Upgrade for $4.99 for the first month'],
  [topButtonText(intro(6), true), 'Upgrade for $4.99 for the first 6 months'],
  [topButtonText(price, false), 'Sign Up now for $9.99/month'],
  [topButtonText({ ...price, recurringInterval: 'YEAR' }, false), 'Sign Up now for $9.99/month (billed annually)'],
  [topButtonText({}, true), 'Upgrade'],
  [trialButtonText(trial(28), 'Upgrade'), 'Start Your Free 1 Month Trial'],
  [trialButtonText(trial(), 'Upgrade'), 'Start Your Free 7-Day Trial'],
  [trialButtonText(price, 'Sign Up'), 'Sign Up Now'],
])('says "%s"', (text, expected) => expect(text).toBe(expected));

it('has a page for each feature, and none for other names', () => {
  expect(landingOf('dark-web-monitoring')?.title).toBe('Shine a light on the dark web');
  // The feature's own tile is taken out of its group, which leaves its two neighbours.
  expect(landingOf('spending-trimmer')?.runs[0]).toEqual(['net_worth', 'portfolio_page']);
  // Every plain object inherits a constructor, so a lookup without Object.hasOwn would return a
  // function here.
  expect(landingOf('constructor')).toBeUndefined();
});
