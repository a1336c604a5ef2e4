/*
 * Pins down the rules for the quote query: what survives for a type of insurance, what a reset
 * keeps, when "More" is marked and which ZIP codes pass.
 */
import { expect, it } from 'vitest';
import { hasMore, IsValidZip, queryOf, resetFilters } from './quote-rules';

/**
 * Has no type, so the rules treat it as a car query and `ho` stays.
 */
const driver = { zip: '12208', age: '35', score: 'good', currently_insured: '1', ho: '0' };
const record = { accident: '1', dui: '1', sr_22: '1', license: 'expired' };

it('leaves out questions about driving for home insurance', () => {
  for (const type of ['home', 'renter'])
    expect(queryOf({ type, ...driver, ...record })).toEqual({
      type,
      zip: '12208',
      age: '35',
      score: 'good',
      currently_insured: '1',
    });
  // Even the clean defaults disappear here, because `resetFilters` passes its result through
  // `queryOf`.
  expect(resetFilters({ type: 'home', ...record }, 'all')).toEqual({ type: 'home' });
});

it('resets the filters behind "More", or everything about the driver', () => {
  const clean = { dui: '0', sr_22: '0', license: 'active' };
  expect(resetFilters({ ...driver, ...record })).toEqual({ ...driver, ...clean });
  expect(resetFilters({ ...driver, ...record, viewid: 'v1' }, 'all')).toEqual({ zip: '12208', viewid: 'v1', ...clean });
});

// Any answer about accidents counts, even "No", since the default is no answer at all. The license
// isn't looked at.
it.each([
  [{ accident: '0' }, true],
  [{ dui: '1' }, true],
  [{ dui: '0', sr_22: '0' }, false],
  [{ license: 'expired', age: '16' }, false],
])('marks "More" for %j: %s', (query, marked) => expect(hasMore(query)).toBe(marked));

it.each([
  ['12208', true],
  ['1220', false],
  ['122081', false],
  ['00000', false],
  ['1220a', false],
])('takes the ZIP code %s: %s', (zip, valid) => expect(IsValidZip(zip)).toBe(valid));
