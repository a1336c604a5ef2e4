/*
 * Checks the helpers that `utilities` gathers, together with the date, diff and input rules beside
 * them. Most tests are tables of an input and its expected result; the rest follow several steps
 * in which the order matters. Tests that depend on the time install a fake clock or fake timers,
 * which are taken away after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { DatetoUTC, DateToText, NormalizeTimestamp } from './dates';
import { getChanges } from './diff';
import { states } from './states';
import * as utilities from './utilities';
import { cleanInput, globalName, Validators } from './validators';

const { numberFormat, numberToCurrency, numberToHexColor, toNumber } = utilities;

// Runs after a failed test too, so that a frozen date can't reach the next one.
afterEach(() => vi.useRealTimers());

// Several rows hold rounding cases. 1.005 is stored slightly below its written value, so plain
// rounding to two places would give 1.00. 999,999 stays "1000k", because rounding doesn't move it
// on to "m". `map` also passes the index and the list, which `numberSuffix` and `numberToHexColor`
// have to ignore.
it.each([
  [numberToCurrency(-1_234_567), '-$1,234,567'],
  [numberToCurrency(1234.5, 2), '$1,234.5'],
  [numberToCurrency(1234.5, 2, '$', ',', '.', true), '$1,234.50'],
  [numberToCurrency(12, 2), '$12'],
  [numberToCurrency(1.005, 2), '$1.01'],
  [numberToCurrency(-0.4), '$0'],
  [numberToCurrency(1234.5, -1, '€', '', ','), '€1,234,5'],
  [numberToCurrency(NaN), '$0'],
  [numberToCurrency(null), '$0'],
  [numberFormat(1500), '1.5k'],
  [numberFormat(2_500_000), '2.5m'],
  [numberFormat(999.6), '1000'],
  [numberFormat(-1500), '-1.5k'],
  [numberFormat(1999, 1, true), '1.9k'],
  [numberFormat(1_999_999_999, 1, true), '1.9g'],
  [numberFormat(1000), '1k'],
  [numberFormat(999_999), '1000k'],
  [numberFormat(12.345, 2), '12.35'],
  [toNumber('<span class="h2">$12.50</span>'), 12.5],
  [toNumber('-$1,200'), -1200],
  [toNumber('N/A'), NaN],
  [toNumber('2026-12-21'), NaN],
  [toNumber(null), NaN],
  [utilities.CountDecimals(12.345), 3],
  [utilities.CountDecimals(1e-7), 7],
  [[1, 2, 3, 11, 13, 22, 101, 111].map(utilities.numberSuffix).join(' '), '1st 2nd 3rd 11th 13th 22nd 101st 111th'],
  [
    [0, 25, 50, 75, 100, -5, 130].map(numberToHexColor).join(' '),
    '#bf4040 #80bf40 #40bfbf #8040bf #bf4040 #bf4040 #bf4040',
  ],
  [utilities.numberToPhone('555.123.4567'), '(555) 123-4567'],
  [utilities.numberToPhone('+1 555 123 4567'), '(555) 123-4567'],
  [utilities.numberToPhone('12345'), '12345'],
  [utilities.decoded('a%20b'), 'a b'],
  [utilities.decoded('50%off'), '50%off'],
  [utilities.stringCapitalize('NORMAL'), 'Normal'],
  [utilities.getStateName('ca'), 'California'],
  [cleanInput('a < b & "c"\u00a0>'), 'a &lt; b &amp; "c"&nbsp;&gt;'],
])('%j is %j', (input, expected) => expect(input).toEqual(expected));

// Every row pairs a text that fits with one that fails, mostly by a single sign: the semicolon in
// "a;b", the brackets in "(4)", the slash in "4/5". An empty `aptno` fits, since the field is
// optional.
it.each([
  ['name', "Anne-Marie O'Neil", 'Anne_Marie'],
  ['name', 'José Muñoz O’Neil', 'José 2'],
  ['string', 'Torres™ [a|b]', 'a;b'],
  ['city', 'St. Louis', 'St. Louis 2'],
  ['street', '12 Main St. #4', '12 Main St. (4)'],
  ['street', "12 1/2 O'Farrell St", '<12>'],
  ['aptno', '', '4/5'],
  ['state', 'ny', 'nyc'],
] as const)('the %s rule takes "%s", not "%s"', (rule, fits, fails) =>
  expect([Validators[rule].test(fits), Validators[rule].test(fails)]).toEqual([true, false]),
);

// The pattern repeats the keys of `states` by hand. Trying all 676 pairs of letters shows when one
// of them was changed without the other.
it('accepts the codes of all states, and no others', () => {
  const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  const codes = letters.flatMap((first) => letters.map((second) => first + second));
  // The pairs are built in alphabetical order, so the keys have to be sorted before they are
  // compared.
  expect(codes.filter((code) => Validators.state.test(code))).toEqual(Object.keys(states).sort());
});

it.each([
  ['Café №5, 100% «größe» 👩‍👧\nzweite Zeile', true],
  ['a <b> c', false],
  ['a\u0000b', false],
])('%j as a name or a note: %s', (text, fits) => expect(globalName.test(text)).toBe(fits));

it('merges records, replaces lists, and leaves the originals unchanged', () => {
  const [target, source] = [{ a: { b: 1, list: [1, 2, 3] } }, { a: { c: 2, list: [{ d: 4 }] } }];
  const merged = utilities.objectMerge(target, source, true);
  expect(merged).toEqual({ a: { b: 1, c: 2, list: [{ d: 4 }] } });
  // Emptying the merged list would also empty the source's list if the merge had taken it over
  // instead of copying it.
  merged.a.list.length = 0;
  expect([target.a.list.length, source.a.list.length]).toEqual([3, 1]);
  // Without the third argument, the target itself is returned, not a new record.
  expect(utilities.objectMerge(target, source)).toBe(target);

  // `JSON.parse` makes "__proto__" an ordinary key, whereas in a literal it would set the
  // prototype. Only so does the merge meet it as an entry.
  utilities.objectMerge(
    {},
    JSON.parse('{"__proto__": {"stolen": true}, "constructor": {"prototype": {"stolen": true}}}'),
  );
  // A new record would inherit the key if the merge had written to the shared prototype.
  expect({}).not.toHaveProperty('stolen');
});

it('reads and writes the queries of addresses', () => {
  const { objectFromParam, objectSerialize } = utilities;
  // The first "=" ends the key, so later ones belong to the value. A key without a value and one
  // with broken encoding both give null, a plus sign isn't turned into a space, and the last "&"
  // adds no entry.
  expect(objectFromParam('token=a%3Db==&bare&bad=%E0%A4&plus=a+b&')).toEqual({
    token: 'a=b==',
    bare: null,
    bad: null,
    plus: 'a+b',
  });
  // With the third argument, keys without a value are kept apart and left out of `paramstring`,
  // which stays encoded.
  expect(objectFromParam('a=%20b&bare', '', true)).toEqual({
    params: { a: ' b' },
    paramstring: 'a=%20b',
    nulls: { bare: '' },
  });
  // Null and empty values are dropped, but 0 has to stay.
  expect(objectSerialize({ q: 'a&b c', page: 0, none: null, empty: '' })).toBe('q=a%26b%20c&page=0');
});

it('stops when the handler returns false, and rejects values without entries', () => {
  const seen: unknown[] = [];
  // `push` returns the new length: 1 < 2 goes on, 2 < 2 is false and stops before "c". The next
  // line continues with the same list, so 8 makes the length 4 and ends that walk.
  utilities.objectForEach({ a: 1, b: 2, c: 3 }, (value, key) => seen.push(key) < 2 && value);
  utilities.arrayForEach([7, 8, 9], (item) => seen.push(item) < 4);
  expect(seen).toEqual(['a', 'b', 7, 8]);
  expect(() => utilities.objectForEach('text' as never, () => 0)).toThrow('non-object. The given value is string');
});

it('walks through a long list in chunks, and can be stopped', () => {
  // `performance.now` isn't faked here, because the test moves that clock itself.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  let elapsed = 0;
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => elapsed);
  const seen: number[] = [];
  // Each item takes 150 ms of the default 200. The second starts at 150, and at 300 the chunk is
  // over. This first chunk runs before the call returns.
  const stop = utilities.arrayForEachAsync([1, 2, 3, 4, 5], (item) => {
    seen.push(item);
    elapsed += 150;
  });
  expect(seen).toEqual([1, 2]);
  // The next chunk starts at 300 and handles items at 300 and 450; at 600 it is over, with 5 still
  // waiting.
  vi.advanceTimersByTime(1);
  expect(seen).toEqual([1, 2, 3, 4]);
  stop();
  vi.advanceTimersByTime(10);
  expect(seen).toHaveLength(4);
  // `afterEach` restores the timers but not this spy.
  clock.mockRestore();
});

// In lists of equal length, only the changed entries are returned, without their positions; a
// longer list comes whole. A key that is absent from the changed record, like `c` in the last row,
// isn't reported.
it.each([
  ['a new key', {}, { a: 1 }, { a: 1 }],
  ['equal lists, which would wipe the stored ones', { a: [1, { b: 2 }] }, { a: [1, { b: 2 }] }, {}],
  [
    'the changed entry',
    { a: [{ n: 1 }, { n: 2 }, { n: 3 }] },
    { a: [{ n: 1 }, { n: 5 }, { n: 3 }] },
    { a: [{ n: 5 }] },
  ],
  ['a longer list', { a: [1] }, { a: [1, 2] }, { a: [1, 2] }],
  ['inner records', { a: { b: 1, c: { d: 2 } }, e: {} }, { a: { b: 1, c: { d: 3 } }, e: {} }, { a: { c: { d: 3 } } }],
  ['a record instead of a text', { a: 'b' }, { a: { b: 1 } }, { a: { b: 1 } }],
  ['a cleared field', { a: 'b', c: 1 }, { a: '' }, { a: '' }],
])('finds %s', (_, original, changed, expected) => expect(getChanges(original, changed)).toEqual(expected));

it.each([
  ['2023-03-05', { shortM: true }, 'Mar 5, 2023'],
  ['2026-03-05', { shortM: true, noCurrentYear: true }, 'Mar 5'],
  ['2023-03-22', { nthDate: true }, 'March 22nd, 2023'],
  ['2023-03-13', { nthDate: true, noYear: true }, 'March 13th'],
  ['2023-03-05', { twoDigitsDate: true }, 'March 05, 2023'],
  ['2023-03-05', { shortM: true, noDate: true }, 'Mar 2023'],
  ['2023-03-05T09:05:00', { withTime: true }, 'March 5, 2023 at 09:05'],
  [new Date(2023, 2, 5).getTime(), {}, 'March 5, 2023'],
  ['20230305', {}, ''],
  ['soon', {}, ''],
  [0, {}, ''],
])('writes %j with %j as "%s"', (value, options, expected) => {
  // Sets the current year to 2026, which `noCurrentYear` leaves out. Months count from 0, so 11 is
  // December.
  vi.useFakeTimers({ now: new Date(2026, 11, 21) });
  expect(DateToText(value, options)).toBe(expected);
});

it('reads times in UTC and times in seconds', () => {
  expect(DateToText('2026-12-31T00:30:00Z', { withTime: true }, true)).toBe('December 31, 2026 at 00:30');
  expect(DateToText(DatetoUTC('2026-12-31'))).toBe('December 31, 2026');
  expect(NormalizeTimestamp(1_700_000_000)).toBe(1_700_000_000_000);
  expect(NormalizeTimestamp(1_700_000_000_000)).toBe(1_700_000_000_000);
  // New York is four hours behind UTC in summer, so 02:30 becomes 22:30 on the day before.
  const summer = utilities.convertUtcTimeNumberToEst(Date.UTC(2026, 6, 1, 2, 30));
  expect(DateToText(summer, { withTime: true })).toBe('June 30, 2026 at 22:30');
});

it('reads the ratings of a product', () => {
  const { ratings, max_qf_rating, terms } = utilities.parseRatingsInfo(
    'low | total | 4.2, travel|total|4.5|12, travel|fees|3',
  );
  expect(ratings).toMatchObject({ low: { total: 4.2 }, travel: { total: 4.5, fees: 3 } });
  // `all` is the same record as `travel`, not a copy, so the alias below is found on both.
  expect(ratings['all']).toBe(ratings['travel']);
  expect(ratings['all']).toMatchObject({ need_name_alias: 'travel' });
  expect([max_qf_rating, terms]).toEqual([4.5, { travel: 12 }]);
  expect(utilities.parseRatingsInfo('')).toEqual({ ratings: { all: { need_name_alias: '' } }, max_qf_rating: 0 });
});

// A negative count, a text without a number and a value that isn't a record all give null.
// `NUM_TOP_TEN_QAS` goes before `NUM_TOP_QA`.
it.each([
  [{ NUM_TOP_TEN_QA: -1 }, null],
  [{ NUM_TOP_TEN_QA: 'many' }, null],
  [{ NUM_TOP_TEN_QAS: ' 7 ', NUM_TOP_QA: 3 }, 7],
  [{}, null],
  ['7', null],
])('counts the questions of %j: %j', (data, expected) => expect(utilities.getQuestionsCount(data)).toBe(expected));

it('includes the account in the id', () => {
  // The account fills exactly 12 places: a longer one is cut, and 42 gets ten zeros in front.
  const [long, short] = [utilities.generateUUIDV4('1234567890abcdef'), utilities.generateUUIDV4(42)];
  // The variant sets the two highest bits to 10, so that group starts with 8, 9, a or b.
  expect(long).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-1234567890ab$/);
  expect(short).toMatch(/-000000000042$/);
});
