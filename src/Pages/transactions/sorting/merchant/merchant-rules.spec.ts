/*
 * Pins down the checks of the merchant form, the rule for showing a chart and the two forms of a
 * web address. The table cases change one field of an otherwise empty input, so an error can come
 * only from that field.
 */
import { expect, it } from 'vitest';
import { has_chart, type MerchantInput, TextAsLink, Validate } from './merchant-rules';

/**
 * Passes all checks as it stands, which is what makes it usable as a base.
 */
const empty: MerchantInput = {
  website: '',
  phone: '',
  mapsUrl: '',
  notes: '',
  street: '',
  city_state: '',
  country: '',
};

// An undefined message means that no error at all is expected. The phone cases surround the
// accepted 9 and 10 digits with 8 and 11. The last note breaks two rules, length and characters,
// and must report the characters.
it.each<[keyof MerchantInput, string, string | undefined]>([
  ['website', 'shop.example', undefined],
  ['website', 'HTTPS://www.shop.example/a/b?c=d e', undefined],
  ['website', 'localhost', 'Please enter a valid website URL.'],
  ['mapsUrl', 'https://maps', 'Please enter a valid Maps URL.'],
  ['phone', '(518) 555-0110', undefined],
  ['phone', '518 555 011', undefined],
  ['phone', '5185550', 'Please enter a valid phone number.'],
  ['phone', '15185550110', 'Please enter a valid phone number.'],
  ['city_state', 'Los Angeles,CA', undefined],
  ['city_state', 'Los Angeles', "Please enter as 'City, ST' (e.g., 'Los Angeles, CA')."],
  ['city_state', 'Los Angeles, CAL', "Please enter as 'City, ST' (e.g., 'Los Angeles, CA')."],
  ['notes', 'x'.repeat(400), undefined],
  ['notes', 'x'.repeat(401), 'Note cannot be more than 400 characters'],
  ['notes', `<b>${'x'.repeat(401)}`, 'Please use only letters, numbers and common punctuation.'],
])('%s "%s"', (field, text, message) => {
  expect(Validate({ ...empty, [field]: text })).toEqual(message ? { [field]: message } : {});
});

it('checks a long address without delay', () => {
  const begun = performance.now();
  // The path has 5,000 repeated parts and then a '!' that the pattern doesn't accept, so the match
  // must fail at the very end. A pattern that backtracks badly would take far longer than the
  // limit.
  Validate({ ...empty, website: `a.b/${'/a'.repeat(5_000)}!` });
  expect(performance.now() - begun).toBeLessThan(500);
});

// Equal months of different years count as two, as the last case shows.
it.each([
  [{}, false],
  [{ '2026-12-01': 20 }, false],
  [{ '2026-11-01': 20, '2026-12-01': 20 }, true],
  [{ '2025-12-01': 20, '2026-12-01': 20 }, true],
])('a chart for %j: %s', (spending, shows) => expect(has_chart(spending)).toBe(shows));

it('opens an address that was typed without "https://"', () => {
  expect(TextAsLink('www.shop.example/', true)).toBe('https://www.shop.example/');
  expect(TextAsLink('https://www.shop.example/')).toBe('shop.example');
});
