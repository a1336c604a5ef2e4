import { expect, it } from 'vitest';
import { scoreChangesDate, timeZone } from './device-record';

it.each([
  [new Date(2026, 4, 31), '2026/04/01', '2026/05/31'],
  [new Date(2027, 0, 15), '2026/12/01', '2027/01/15'],
])('on %s the score changes go from %s to %s', (today, dateFrom, dateTo) =>
  expect(scoreChangesDate(today)).toMatchObject({ dateFrom, dateTo }),
);

it('sends the name of a time zone only if it consists of letters', () => {
  const today = new Date();
  expect(timeZone('Central European Time', today)).toBe('Central European Time');
  expect(timeZone('America/New_York', today)).toBe(today.getTimezoneOffset());
});
