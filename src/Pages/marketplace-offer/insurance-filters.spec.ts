/*
 * Pins down how a member's report, profile and own answer about their home become the first
 * insurance filters, including cases where some or all of them are missing.
 */
import { expect, it } from 'vitest';
import { firstFilters, type Known } from './insurance-filters';

const known = (postalCode: string, loans: object = {}): Known['report'] =>
  ({ userData: { addresses: [{ postalCode }] }, accounts: { tradelines: { opened: loans, closed: {} } } }) as never;

it('begins with what is known of a member, and with nothing else', () => {
  const profile = { age: 24, hadAccident: false, vantageScore: 742 };
  const renter = { report: known('12208-1234'), profile, quillmark: { ownHome: false } };
  // The postal code is cut to five digits, and an age of 24 falls into the group that starts at
  // 16.
  const driver = { zip: '12208', age: '16', score: 'good' };
  expect(firstFilters('car', renter)).toEqual({ type: 'car', ho: '0', ...driver });
  expect(firstFilters('home', renter)).toEqual({ type: 'renter', ...driver });
  expect(firstFilters('car', { ...renter, profile: { ...profile, hadAccident: true } }).accident).toBe('1');
  // The mortgage in the report only counts if members haven't said whether they own their home.
  const paying = { ...renter, report: known('12208', { home: [{}] }) };
  expect(firstFilters('home', paying).type).toBe('renter');
  expect(firstFilters('home', { ...paying, quillmark: null }).type).toBe('home');
  // With neither an answer nor a mortgage, ownership stays unknown: ho is left out, and home isn't
  // turned into renter.
  const unasked = { ...renter, quillmark: { ownHome: null } };
  expect(firstFilters('car', unasked)).toEqual({ type: 'car', ...driver });
  expect(firstFilters('home', unasked).type).toBe('home');
  // toEqual ignores keys that are undefined, so zip, age and score may be present without a value.
  expect(firstFilters('car', { report: null, profile: null, quillmark: null })).toEqual({ type: 'car' });
});
