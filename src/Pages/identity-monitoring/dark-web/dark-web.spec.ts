/*
 * Checks the edge cases of the helpers behind dark web monitoring, which need no component or
 * service: the outcome of a check, the wording of breach counts, input rules and request fields.
 */
import { expect, it } from 'vitest';
import { breachesText, checkOutcome } from './dark-web-check';
import { fieldsFor, inputRule, itemProblem } from './monitor-types';

// With a `patience` of 15,000, a wait that began at 1,000 still goes on at 16,000 and is over at
// 16,001.
it.each([
  ['found before anything else', true, null, 1_000, 99_000, 'found'],
  ['searched after it was added', false, 1_001, 1_000, 1_200, 'not-found'],
  ['searched in the same moment', false, 1_000, 1_000, 1_200, 'again'],
  ['exactly at the end of the wait', false, null, 1_000, 16_000, 'again'],
  ['past the end of the wait', false, null, 1_000, 16_001, 'timeout'],
  ['no wait under way', false, 9_000, null, 9_000, 'timeout'],
] as const)('an item that is %s', (_, exposed, processed, started, now, outcome) =>
  expect(checkOutcome(exposed, processed, started, now)).toBe(outcome),
);

it.each([
  [0, 'data breaches'],
  [1, '1 data breach'],
  [1204, '1,204 data breaches'],
])('%i breaches', (count, text) => expect(breachesText(count)).toBe(text));

// The phone and card texts have one digit too many, which the format has to drop.
it.each([
  ['phone', '21255501429', '(212) 555-0142'],
  ['credit_card', '42424242424242421', '4242-4242-4242-4242'],
  ['passport', 'us12345678', 'US-12345678'],
] as const)('%s: "%s" is shown as "%s"', (type, typed, shown) => {
  const { format, maxlength } = inputRule(type);
  expect(format?.(typed)).toBe(shown);
  expect(shown.length).toBeLessThanOrEqual(maxlength);
  expect(itemProblem(type, shown)).toBe('');
  expect(itemProblem(type, shown.slice(0, 3))).toMatch(/^Please enter your full/);
});

// Ending in 1 instead of 2, the first number sums to 79 instead of 80. The third has 15 digits,
// the shortest length accepted.
it.each([
  ['4242-4242-4242-4241', /check the digits/],
  ['4111-1111-1111-1111', /^$/],
  ['3782-8224-6310-005', /^$/],
])('the card number %s: %s', (number, problem) => expect(itemProblem('credit_card', number)).toMatch(problem));

it('sends only the given fields, with lists as texts', () =>
  expect(fieldsFor({ added_phone: '(212) 555-0199', removed_phone: ['2125550142'] })).toEqual({
    addedPhone: '(212) 555-0199',
    removedPhone: '["2125550142"]',
  }));
