/*
 * Checks how long lenders' answers last, which offers a score opens, and when an offer carries a
 * note about joining a credit union. Each test starts on a fixed day, changes one thing, such as
 * the day, the scores or the saved eligibility, and then reads the same offers again. The import
 * without names is there for its side effects.
 */
import { expect, test } from '@playwright/test';
import { askAs } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { goTo, start } from '../sample/test-steps.ts';
import { cardFor, openTo } from './cards.ts';
import { loanOffers, partnerLoans } from './personal-loans.ts';

test('lenders keep to their answers for 30 days, and the request stays', () => {
  const member = start('2027-01-31');
  const ask = askAs(member);
  ask('start-prequal-search', { consent: true, idealAmount: 7_500, annualIncome: 58_200, phoneForPrequal: null });
  // Each call lets one more lender answer, and DONE comes only on the call after the last one, so
  // the loop needs no body.
  while (ask('get-prequal-offers').status !== 'DONE');

  const statusOn = (day: string): string => {
    goTo(member, day);
    return ask('get-prequal-offers').status;
  };
  // January 31 plus 30 days is March 2, the last valid day. A day later the search is too old, but
  // its request is still returned.
  expect(statusOn('2027-03-02')).toBe('DONE');
  expect(statusOn('2027-03-03')).toBe('NONE');
  expect(ask('get-prequal-offers').request).toEqual({ idealAmount: 7_500, annualIncome: 58_200 });
});

test('members with bad credit are only offered what accepts their score', () => {
  const member = start('2027-01-31');
  const offersAt = (score: number): [loans: number, cards: string[]] => {
    // All entries get the same score, so it doesn't matter which of them is used.
    member.scores = member.scores.map((entry) => ({ ...entry, score, exact: score }));
    const cards = openTo(member).filter(({ id }) => ['311', '314', '315', '325', '319'].includes(id));
    // The first number counts groups of loans, not loans. partnerLoans returns one group at most,
    // so it is 1 or 0.
    return [partnerLoans(member).length, cards.map(({ name }) => name)];
  };
  expect(offersAt(540)).toEqual([1, ['Cedar Secured', 'Pinewell Rebuild', 'Juniper Campus', 'Juniper Allowance']]);
  expect(offersAt(410)).toEqual([0, ['Cedar Secured', 'Juniper Allowance']]);
});

test('members are told which credit unions they must be able to join, and not offered what they can’t have', () => {
  const member = start('2027-01-31');
  const unions = () =>
    Object.fromEntries(
      loanOffers(member, 'car-loans', { li: 'r', amt: '11420' })
        .filter(({ originator }) => /Credit Union/.test(originator.lender))
        .map(({ originator, must_join }) => [originator.lender, must_join !== undefined]),
    );
  // False means that the lender is offered without a note. A lender that the member can't join has
  // no key at all, as in the second expectation.
  expect(unions()).toEqual({
    'Lakeside Credit Union': false,
    'Clearwater Credit Union': true,
    'Prairie Light Credit Union': true,
    'Sentry Post Credit Union': true,
  });
  const cards = () =>
    openTo(member)
      .filter(({ name }) => name === 'Clearwater Zero Card')
      .map((seed) => cardFor(member, seed).must_join !== undefined);
  expect(cards()).toEqual([true]);
  askAs(member)('Profile.SaveEligibility', { state: 'NY', military: true, teacher: false });
  expect(unions()).toEqual({ 'Lakeside Credit Union': false, 'Sentry Post Credit Union': false });
  expect(cards()).toEqual([]);
  askAs(member)('Profile.SaveEligibility', { state: 'NY', military: false, teacher: true });
  expect(cards()).toEqual([false]);
});

test('a visitor who can join a credit union isn’t told to check that first, on any page with its cards', () => {
  start('2026-12-24');
  const ask = askAs();
  const notes = (): boolean[] => {
    const listed = ask('cards/search').cards.find(({ name }) => name === 'Clearwater Zero Card');
    const { card } = ask('GET /d2/:id/data.json', {}, { id: '301c' });
    const { sections } = ask('GET /d2/best-:name/data.json', {}, { name: 'balance-transfer-credit-cards' });
    // A card that isn't found would give false, so the first expectation also proves that all
    // three places have it.
    return [listed, card, sections[0]?.cards[0]?.card].map((offer) => offer?.must_join !== undefined);
  };
  expect(notes()).toEqual([true, true, true]);
  ask('Profile.SaveEligibility', { state: 'NY', military: false, teacher: true });
  expect(notes()).toEqual([false, false, false]);
});
