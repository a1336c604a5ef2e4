/*
 * Checks that the nested fields of both systems end up in one flat payload with the same `message`
 * and `background`.
 */
import { expect, it } from 'vitest';
import { notificationPayload } from './notification-payload';

// In the first row, the outer title "Top" is spread over "Deep", while `uri` comes up from `data`.
// In the third, `aps.data` is the base, the rest of `aps` goes over it, and the nested `data` is
// deleted; `background: 1` becomes `true`.
it.each([
  [
    'Android: what stands outside wins',
    false,
    { title: 'Top', body: 'Text', data: { title: 'Deep', uri: '/a' }, tap: 'background' },
    { title: 'Top', body: 'Text', message: 'Text', uri: '/a', tap: 'background', background: true },
  ],
  ['Android: a message stays without a body', false, { message: 'Kept', tap: 'bar' }, { message: 'Kept', tap: 'bar' }],
  [
    'iOS: the data of "aps", and its alert as message',
    true,
    { aps: { alert: 'Text', badge: 1, data: { uri: '/a' } }, background: 1 },
    { uri: '/a', alert: 'Text', badge: 1, message: 'Text', background: true },
  ],
  [
    'iOS: an alert with a title of its own',
    true,
    { aps: { alert: { title: 'T', body: 'Text' } } },
    { alert: { title: 'T', body: 'Text' }, message: 'Text' },
  ],
  ['iOS: neither', true, { uri: '/a', tap: 'background' }, { uri: '/a', tap: 'background', background: true }],
])('%s', (_, is_ios, raw, payload) => expect(notificationPayload(raw, is_ios)).toEqual(payload));
