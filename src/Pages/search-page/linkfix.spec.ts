/*
 * Checks that relative links gain a leading slash, and that a scheme, a host or leading
 * backslashes are dropped.
 */
import { expect, it } from 'vitest';
import { LinkFix } from './linkfix';

it.each([
  ['edu/a', '/edu/a'],
  ['/edu/a?b=1', '/edu/a?b=1'],
  ['https://elsewhere.test/edu/a', '/edu/a'],
  ['//elsewhere.test', '/'],
  ['/\\elsewhere.test', '/elsewhere.test'],
])('%s leads to %s below the address of the service', (link, expected) =>
  expect(new LinkFix().transform(link)).toBe(expected),
);
