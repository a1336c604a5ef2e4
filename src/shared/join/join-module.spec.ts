/*
 * Tests the helpers for joining: how replies and statuses are read, where unfinished registrations
 * continue, and which failures are shown or reported. Most results are seen from outside, by
 * subscribing to the events that the helpers emit or by reading the `join-data` group.
 * Subscriptions are ended before the expectations, so a failed test leaves no listener behind.
 */
import { beforeEach, expect, it } from 'vitest';
import { events, type NavigateRequest } from '../core/events';
import { LocalStorage } from '../core/stored';
import { AppData } from '../http/app-data';
import { HttpFailure } from '../http/failure';
import {
  AppError,
  beginJoining,
  HandleUserDropOff,
  IsFullUserLogin,
  ParseTestQueries,
  RegistrationStatusToScreen,
  ServerError,
} from './join-module';

// The group is shared by the tests in this file, and leftovers would break the exact comparisons
// below.
beforeEach(() => AppData.clearGroup('join-data'));

const formdata = (registrationStatus: string, fullUser = true) => ({ formdata: { fullUser, registrationStatus } });

// The first reply would count as full by its form data, but `fullUser` at the top level wins.
// Below that, an empty status passes and "pending" doesn't, although `formdata` claims a full user
// in both.
it.each([
  [{ fullUser: false, ...formdata('') }, false],
  [formdata('CORRECT_INACTIVE'), true],
  [formdata('pending'), false],
  [formdata(''), true],
  [{}, false],
])('%j is a full member: %s', (reply, full) => expect(IsFullUserLogin(reply)).toBe(full));

// Statuses match in any case, and unknown ones lead nowhere.
it.each([
  ['INCOME', 'income'],
  ['duplicate', 'notice::too_many_authentication_tries'],
  ['ofac', 'notice::ofac'],
  ['whatever', undefined],
])('status %s leads to %s', (status, screen) => expect(RegistrationStatusToScreen(status)).toBe(screen));

it('continues at the screen where the visitor left, or shows a notice first', () => {
  const went: NavigateRequest[] = [];
  const subscription = events.subscribe('$page:navigate', (request) => went.push(request));
  // The stored address is meant for a single notice: it goes into the state of the last navigation
  // and is then removed.
  LocalStorage.set('ofac_payments_url', 'https://sanctions.test/list');
  for (const screen of ['emailverify', 'income', 'notice::ofac']) HandleUserDropOff('join', screen);
  subscription.unsubscribe();
  expect(went.map(({ url, state }) => [decodeURIComponent(url), state])).toEqual([
    ['/join/emailverify', { transition: 'fwd' }],
    ['/join/notice', { transition: 'fwd', type: 'welcomeback', next: 'income' }],
    [
      '/join/notice',
      { transition: 'fwd', type: 'ofac', next: null, ofac_url: 'https://sanctions.test/list', ofac_origin: 'PAYMENTS' },
    ],
  ]);
  expect(LocalStorage.get('ofac_payments_url')).toBeUndefined();
});

// Without `test: 'yes'` the error and status are ignored. With it, 504 is accepted but 502 isn't,
// and the delay "x" can't be parsed, so it becomes 0.
it.each([
  [
    { error: '500', status: 'FULFILL_FAIL' },
    { test: false, apidelay: 0, cardUniverse: null },
  ],
  [
    { test: 'yes', error: '502', delay: 'x' },
    { test: true, apidelay: 0, cardUniverse: null },
  ],
  [
    { test: 'yes', error: '504', delay: '20' },
    { test: true, apidelay: 20, cardUniverse: null, testError: 504 },
  ],
])('the test switches %j set %j', (query, expected) => {
  ParseTestQueries(query);
  expect(AppData.group('join-data')).toEqual(expected);
});

it('begins a sign-up without anything of an earlier one but the test switches', () => {
  ParseTestQueries({ test: 'yes' });
  beginJoining({ light_signup: true, redirect: '/profile/x' });
  beginJoining({ signup_em: 'a@b.test' });
  // `toEqual` ignores keys that are undefined, such as `testError` here. `light_signup` and
  // `redirect` from the first sign-up must be gone.
  expect(AppData.group('join-data')).toEqual({ test: true, apidelay: 0, cardUniverse: null, signup_em: 'a@b.test' });
});

it('reports a failed step only when the service behind it failed', () => {
  const reported: (string | undefined)[] = [];
  const subscription = events.subscribe('$server:error', ({ sentrymsg }) => reported.push(sentrymsg));
  const failure = (status: number, data: object = {}) => ({ status, data, rayid: undefined });
  // Status 403 is never reported, even with an `http_code`; the next failure has no `http_code`.
  // The last two differ in the third argument, which drops "Registration" from the text.
  AppError(failure(403, { http_code: 500 }));
  AppError(failure(200));
  AppError(failure(200, { http_code: 500 }), 'phone_send_verify_code');
  AppError(failure(200, { http_code: 500 }), 'resend-auth-sms-code', true);
  subscription.unsubscribe();
  expect(reported).toEqual([
    'Registration XHR Error(phone_send_verify_code) - 500 api status',
    'XHR Error(resend-auth-sms-code) - 500 api status',
  ]);
});

it('blames the service only for its own failures', () => {
  const told: (string | undefined)[] = [];
  const subscription = events.subscribe('$app:error', ({ content }) => told.push(content));
  // Status -10 shows the failure's own message about the connection, while 500 gets the general
  // apology from `AppError`.
  ServerError(new HttpFailure(-10));
  ServerError(new HttpFailure(500));
  subscription.unsubscribe();
  expect(told).toEqual([expect.stringContaining('your internet'), expect.stringContaining('our engineers')]);
});
