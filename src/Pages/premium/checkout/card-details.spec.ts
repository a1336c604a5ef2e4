/*
 * Runs the field checks on one valid set of card details with small changes, against a fixed day,
 * and compares the names of the fields that fail.
 */
import { expect, it } from 'vitest';
import { checkDetails } from './card-details';

const details = {
  expDate: '08/2028',
  name: '',
  line1: '1 Main St',
  line2: '',
  city: '',
  state: '',
  postalCode: '12208',
};

it.each([
  [{}, []],
  [{ expDate: '5/26' }, []],
  [{ expDate: '0526' }, []],
  [{ expDate: '0426' }, ['expDate']],
  [{ expDate: '4/2026' }, ['expDate']],
  [{ expDate: '12/2100' }, []],
  [{ expDate: '12/2025' }, ['expDate']],
  [{ expDate: '12/2101' }, ['expDate']],
  [{ expDate: '13/2028' }, ['expDate']],
  [{ expDate: '' }, ['expDate']],
  [{ line1: ' ', postalCode: '1220' }, ['line1', 'postalCode']],
  [{ postalCode: '12208-1234' }, ['postalCode']],
])('finds what is wrong with %j', (changes, wrong) => {
  // The day is the last of May 2026, so "5/26" still passes while "0426" has expired.
  expect(Object.keys(checkDetails({ ...details, ...changes }, '2026-05-31'))).toEqual(wrong);
});
