import { expect, it } from 'vitest';
import { scoreChangesDate, systemOf, timeZone } from './device-record';

it.each([
  ['Mozilla/5.0 (Linux; Android 16; Pixel 8 Build/BP2A; wv) AppleWebKit/537.36 Chrome/143.0.0.0 Mobile', 'Android 16'],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 18_7 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148', 'iPhone OS 18.7'],
  ['Mozilla/5.0 (Windows NT 10.0; Win64; x64; rv:146.0) Gecko/20100101 Firefox/146.0', 'Windows NT 10.0'],
  ['Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 Chrome/143.0.0.0 Safari/537.36', 'Linux'],
])('%s is %s', (userAgent, system) => expect(systemOf(userAgent)).toBe(system));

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
