/*
 * Checks the plain functions behind the timeline: reading and writing the filters in the address,
 * tapping filters, merging event lists, placing offers and wording the upgrade text. They run on
 * simple values without Angular or requests, so partial objects are cast to the full types.
 */
import { expect, it } from 'vitest';
import type { UpgradePrices } from '../../../shared/plans/plan-prices';
import { listed, type ListedEvent, offersAfter, upgradeText } from './timeline-data';
import { categoriesOf, getSelectFiltersFromQuery, queryOf, toggled } from './timeline-filters';

it.each([
  [undefined, ['unconfirmed']],
  ['unconfirmed', ['unconfirmed']],
  ['all', ['all']],
  ['credit_score,nonsense,credit_score', ['credit_score']],
  ['spending,credit_score', ['spending', 'credit_score']],
  ['nonsense', []],
])('the address with alerts=%s selects %j', (alerts, selected) => {
  expect(getSelectFiltersFromQuery({ alerts })).toEqual(selected);
  // The page writes its selection to the address and reads it back, so both directions have to
  // agree. An empty selection is written as "none", an unknown name that selects nothing; an empty
  // text would select the unconfirmed events instead.
  expect(getSelectFiltersFromQuery({ alerts: queryOf(selected) })).toEqual(selected);
});

it('a tap adds a category or takes it away; "All" and "Unconfirmed" stand alone', () => {
  const taps = ['credit_score', 'accounts', 'credit_score', 'accounts', 'all', 'spending', 'unconfirmed'];
  let selected = ['unconfirmed'];
  // Each tap starts from the result of the one before. The fourth removes the last category, which
  // leaves an empty list.
  expect(taps.map((key) => (selected = toggled(selected, key)).join())).toEqual([
    'credit_score',
    'credit_score,accounts',
    'accounts',
    '',
    'all',
    'spending',
    'unconfirmed',
  ]);
  // The result follows the order of the filter table, not of the selection.
  expect(categoriesOf(['accounts', 'credit_score'])).toEqual(['credit_score', 'financial']);
  expect(categoriesOf(['all'])).not.toContain('unconfirmed');
});

it('shows each month and each event once', () => {
  const event = (eventId: string, day: string) =>
    ({ eventId, insertionTs: Date.parse(`${day}T12:00:00`) }) as ListedEvent;
  const first = listed([event('a', '2026-12-20'), event('b', '2026-12-01')]);
  // Event b comes twice, as when two loaded pages overlap. It has no heading because a already
  // opens December 2026.
  const both = listed([...first, event('b', '2026-12-01'), event('c', '2025-12-24')]);
  expect(both.map(({ eventId, event_date }) => [eventId, event_date])).toEqual([
    ['a', 'December 2026'],
    ['b', undefined],
    ['c', 'December 2025'],
  ]);
});

it('offers an upgrade after the second event and after every 30 more', () =>
  expect(Array.from({ length: 70 }, (_, i) => i).filter(offersAfter)).toEqual([1, 31, 61]));

it.each([
  [{ freeTrial: true, freeTrialDurationInDays: 7 }, false, 'with a 7-day free trial and'],
  [{ freeTrial: true, freeTrialDurationInDays: 31 }, false, 'with a one month free trial and'],
  [{ introOffer: true, introPrice: '1' }, true, 'for only $1 for the first month and'],
  [{ effectivePrice: '8.25' }, true, 'for only $8.25 per month (billed annually) and'],
  [{ effectivePrice: '8.25', save: 17 }, true, 'for only $8.25 per month (17% off) and'],
  [{ effectivePrice: '9.99' }, false, 'for only $9.99 per month and'],
])('the offer %j', (price, is_qf_premium_annual, text) =>
  expect(
    upgradeText({ upgradePlans: { QUILLFIN_PREMIUM: { price } }, is_qf_premium_annual } as unknown as UpgradePrices),
  ).toContain(`Quillfin Premium ${text} get access`),
);
