/*
 * Checks the functions behind the score pages directly, without drawing a page or asking the
 * server. The cases cover how values read, which months are offered, how a pair of dates is
 * corrected, what a row says and how two lists are paired. Today's date is passed in where it
 * matters, so the results don't depend on the day of the run.
 */
import { expect, it } from 'vitest';
import type { ScoreChange, ScoreUnit } from '../../../../contract/score-changes.ts';
import { keyOf, pairs } from './change-details';
import { detailsOf, flagOf, formatValue, monthsFor, ParseChange, pointsOf, settled } from './score-changes';

// From 12 months on the text is in years, so 30 / 12 gives 2.5. Money is given in dollars, and a
// value of null reads as nothing.
it.each<[ScoreUnit, number | null, string]>([
  ['pct', 0.1234, '12.34%'],
  ['pct', 0.5, '50%'],
  ['months', 1, '1 Mon'],
  ['months', 11, '11 Mos'],
  ['months', 12, '1 Yr'],
  ['months', 30, '2.5 Yrs'],
  ['months', -24, '-2 Yrs'],
  ['money', 1642, '$1,642'],
  ['money', null, ''],
  ['bool', 1, 'YES'],
  ['bool', 0, 'NO'],
  ['count', 3, '3'],
])('%s: %s reads "%s"', (unit, value, text) => expect(formatValue(value, unit)).toBe(text));

/**
 * Oldest first, as monthsFor expects: it drops the last entry, for which "Latest Report" stands.
 */
const history = ['2026/09/01', '2026/10/01', '2026/11/01', '2026/12/01'];

// Months count from 0, so 11 is December. The 31st matters because one month back from it would be
// November 31, which rolls over to December 1; monthsFor avoids this by counting from the first.
it.each([
  ['on the last of a month', new Date(2026, 11, 31)],
  ['on its first', new Date(2026, 11, 1)],
])('each month is offered once, the newest first: %s', (_, today) => {
  const { from, to } = monthsFor(history, today);
  expect(from.map(({ date }) => date)).toEqual(['2026/11/01', '2026/10/01', '2026/09/01']);
  expect(to.map(({ text }) => text)).toEqual(['Latest Report', 'Nov 2026', 'Oct 2026', 'Sep 2026']);
});

it.each([
  ['what fits stays', 'from', '2026/09/01', '2026/11/01', '2026/09/01', '2026/11/01'],
  ['the same month empties the other', 'from', '2026/10/01', '2026/10/01', '2026/10/01', ''],
  ['the same month empties the other', 'to', '2026/10/01', '2026/10/01', '', '2026/10/01'],
  ['a later start moves the end', 'from', '2026/11/01', '2026/10/01', '2026/11/01', '2026/12/21'],
  ['an earlier end moves the start', 'to', '2026/11/01', '2026/10/01', '2026/09/01', '2026/10/01'],
  ['nothing is earlier', 'to', '2026/11/01', '2026/09/01', '', '2026/09/01'],
] as const)('%s (%s)', (_, side, from, to, new_from, new_to) => {
  // On this day the end can be 12/21, 11/01, 10/01 or 09/01, and the start 11/01, 10/01 or 09/01.
  // A start of 11/01 therefore moves the end one place up to 12/21, and an end of 09/01 has no
  // start below it.
  const months = monthsFor(history, new Date(2026, 11, 21));
  expect(settled(side, { from, to }, months)).toEqual({ from: new_from, to: new_to });
});

const dates = { from: 'November 1, 2026', to: 'December 21, 2026' };
const change = (more: Partial<ScoreChange>): ScoreChange => ({
  label: 'No. of Cards',
  arrow: 'Up',
  delta: -20,
  valueFrom: 120,
  valueTo: 100,
  uom: 'money',
  tip: 'Why.',
  ...more,
});

it('a row is read aloud as it is shown, without the size of a change in medical debt', () => {
  // The minus moves behind the dollar sign only in the spoken label; the visible value keeps it in
  // front.
  expect(ParseChange(change({}), 'cards', dates)).toMatchObject({
    value: '-$20',
    haslink: true,
    label: 'Number of Cards. Positive impact. Change, $-20. November 1, 2026, $120. December 21, 2026, $100.',
  });
  const medical = ParseChange(change({ label: 'Medical Debt', arrow: 'Neutral' }), 'medical_debt', dates);
  expect(medical).toMatchObject({
    value: null,
    haslink: false,
    label: 'Medical Debt. November 1, 2026, $120. December 21, 2026, $100.',
  });
  // Only the exact key medical_debt hides the value, but any key that contains it loses the link.
  expect(ParseChange(change({}), 'old_medical_debt', dates)).toMatchObject({ value: '-$20', haslink: false });
});

it.each([
  [0, 12, 'rose', 12],
  [0, -12, 'fell', -12],
  [0, 0, null, 0],
  [1, 12, null, 12],
  [2, 12, null, 0],
] as const)('status %i with %i points', (publishStatus, delta, flag, points) => {
  // The dates and the history are empty because neither function reads them.
  const comparison = {
    delta: { vantage_score: change({ delta }) },
    objectDateFrom: '',
    objectDateTo: '',
    reportHistoryDates: [],
    publishStatus,
  };
  expect([flagOf(comparison), pointsOf(comparison)]).toEqual([flag, points]);
});

it.each([
  ['AB', '', 'A None B -'],
  ['', 'AB', 'None A - B'],
  ['AB', 'CDE', 'A C B D - E'],
  ['', '', ''],
])('"%s" beside "%s" is "%s"', (left, right, cells) => {
  // Each letter becomes one record, and a dash below marks a blank cell. Two empty lists make no
  // rows at all, so not even "None" appears.
  const list = (names: string) => [...names].map((accountNameText) => ({ accountNameText }));
  const shown = pairs(list(left), list(right)).flat();
  expect(shown.map((cell) => cell?.value ?? '-').join(' ')).toBe(cells);
});

// Holds only for keys without hyphens of their own, since keyOf turns every hyphen into an
// underscore.
it('the key of a change can be read from its address', () => {
  const address = detailsOf('is_oldest_account_closed');
  expect(address).toBe('/credit-score-changes/is-oldest-account-closed');
  expect(keyOf(address.split('/').at(-1) ?? '')).toBe('is_oldest_account_closed');
});
