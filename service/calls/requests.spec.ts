/*
 * Runs parseRequest against the real contract with a table of requests, covering dropped fields,
 * converted texts and refusals.
 */
import { expect, test } from '@playwright/test';
import type { CallName } from '../../contract/calls.ts';
import { parseRequest } from './requests.ts';

/**
 * `arrives` is what the handler would get, or null if the whole request must be refused. An
 * unknown field is only dropped, while a missing or misfitting one refuses everything.
 */
const cases: [what: string, call: CallName, sent: object, arrives: object | null][] = [
  ['a field that the contract names', 'settings/UpdatePrivateInfo', { weight: 70 }, { weight: 70 }],
  ['an unknown field', 'settings/UpdatePrivateInfo', { entries: [1], weight: 70 }, { weight: 70 }],
  ['a missing field', 'settings/UpdateOptOut', {}, null],
  ['0 for false', 'update-notification-info', { Request: { twoFactorAuthentication: 0 } }, null],
  ['texts from an address', 'Answers.GetForPage', { uri: '/7', p: '2' }, { uri: '/7', p: 2 }],
  [
    'the fields of both types that it fits',
    'POST budgeting/transactions/review/update-settings',
    { merchantName: 'Harbor', excludeMerchant: true, requireMode: 'ALL', reviewOnly: [] },
    { merchantName: 'Harbor', excludeMerchant: true, requireMode: 'ALL', reviewOnly: [] },
  ],
  [
    'what the saved state uses for maps',
    'POST /reports',
    { kind: 'a', text: 'b', extra: { c: [{ $map: [1] }] } },
    null,
  ],
  ['a number too large to be one', 'POST spending-trimmer/household-size', { size: 1e999 }, null],
];

for (const [what, call, sent, arrives] of cases)
  test(`a handler gets only what fits the contract: ${what}`, () => {
    // The word "fields" is part of parseRequest's own message, so an error with another text
    // doesn't count as a refusal.
    if (arrives) expect(parseRequest(call, sent)).toEqual(arrives);
    else expect(() => parseRequest(call, sent)).toThrow('fields');
  });
