/*
 * Runs `API` and `$http` against a stubbed `fetch`, so the real code for sessions, visits, retries
 * and enciphering takes part. A test queues its answers in `answers`, and `sent` hands them out in
 * the order of the requests and records each request. The queue must therefore also hold answers
 * for requests that the code makes by itself, such as looking up a session or beginning a visit.
 * Before each test, member 10 is signed in with session s1 and looks at their own account.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { decipher, unseal } from '../../../contract/cipher.ts';
import type { SignOnRecord } from '../../../contract/session.ts';
import { baseUrl } from '../core/addresses';
import { Cookies } from '../core/cookies';
import { events } from '../core/events';
import { noteCounted, onChangeElsewhere } from '../core/revision';
import { LocalStorage } from '../core/stored';
import { $http, $httpAbort } from '../http/http-module';
import { clearQFID, setVisit } from '../http/visit';
import { shownAccount } from '../session/api-session';
import { getSignOn, setUserDetails } from '../session/user-session';
import { API, apiSession, beginSession } from './api';
import { enciphered, Encryption } from './encryption';
import { ownId } from './own-id';

/**
 * Known to the tests, so they can open what was enciphered for the visit.
 */
const key = btoa('k'.repeat(32));
/**
 * Functions rather than finished responses: a body can be read just once, and a function can
 * change the state at the moment its request arrives.
 */
let answers: (() => Promise<Response> | Response)[] = [];
/**
 * Once the queue is empty, a request gets `{}` with status 200.
 */
const sent = vi.fn<(address: URL, options: RequestInit) => Promise<Response>>(async () =>
  (answers.shift() ?? (() => Response.json({})))(),
);

beforeEach(() => {
  localStorage.clear();
  answers = [];
  // Forgets the recorded calls but keeps the implementation that serves the queue.
  sent.mockClear();
  vi.stubGlobal('fetch', sent);
  baseUrl(location.origin);
  // With a visit in place, enciphering needs no request to `/sid.php` that would use up an answer.
  setVisit('visit', key);
  apiSession({ pvt_id: '10', sess_id: 's1', qfid: 'visit' });
  shownAccount(null);
});

it('enciphers the named fields wherever they stand, lists as one text, and the rest not', () => {
  const data = { Request: { Email: 'a@b.test', Phones: ['1', '2'], Name: 'Ana' } };
  const { Request } = enciphered(data, { encryptprops: ['Email', 'Phones'] });
  expect(decipher(key, Request.Email)).toBe('a@b.test');
  expect(decipher(key, String(Request.Phones))).toBe('["1","2"]');
  expect(Request.Name).toBe('Ana');
  // The caller's object must stay readable, because a repeated call enciphers the same data again.
  expect(data.Request.Email).toBe('a@b.test');
  expect(Encryption.decrypt(Request.Email)).toBe('a@b.test');
  expect(() => Encryption.decrypt('plain')).toThrow();
});

it('seals what only the service may read', async () => {
  const { fields } = (await import('../../../.sample/private.json')) as { fields: string };
  // Opened with the sample's private part, not with the visit's key: the test plays the service
  // here.
  expect(unseal(fields, Encryption.APIEncrypt('Quill-Fin7'))).toBe('Quill-Fin7');
});

it('sends nothing in the clear when there is no key', async () => {
  clearQFID();
  // Answers the request for a new visit. It fails, so the login must not follow, and one request
  // in all is the proof.
  answers = [() => Response.json({}, { status: 500 })];
  const call = API.fetch({
    data: { action: 'login', email: 'a', password: 'b', remember: true },
    encryptprops: ['email'],
  });
  await expect(call).rejects.toThrow();
  expect(sent).toHaveBeenCalledOnce();
  expect(String(sent.mock.calls[0]?.[0])).toContain('/sid.php');
});

// The columns are the shared account, extra headers, the cookie of an active session and the
// events expected. On a shared account, the cookie decides: with it the member lacks a permission,
// without it the session is over.
it.each([
  ['of their own', undefined, {}, '', ['$api:invalid-session']],
  ['that is shared', '20', {}, '1', ['$app:error']],
  ['that is shared, only reading', '20', { 'X-Read-Only': 'true' }, '1', []],
  ['that is shared, after the session has ended', '20', {}, '', ['$api:invalid-session']],
])('tells who may not enter an account %s', async (_, acting_on, headers, active, wanted) => {
  Cookies.set('cy_sess_active', active);
  const told: string[] = [];
  // No row expects `$server:error`. It is heard so that a refusal reported as a server error fails
  // the test.
  const heard = (['$api:invalid-session', '$app:error', '$server:error'] as const).map((name) =>
    events.subscribe(name, () => told.push(name)),
  );
  if (acting_on) LocalStorage.set('auth-user', acting_on);
  shownAccount(acting_on ?? null);
  answers = [() => new Response('', { status: 401 })];
  await expect(API.fetch({ data: { action: 'get-profile' }, headers })).rejects.toMatchObject({ type: 'session' });
  expect(told).toEqual(wanted);
  heard.forEach((one) => one.unsubscribe());
});

it('makes calls about the account that this tab shows, whatever was chosen in another tab', async () => {
  shownAccount('20');
  LocalStorage.set('auth-user', '30');
  await API.fetch({ data: { action: 'get-profile' } });
  const headers = new Headers(sent.mock.calls[0]?.[1].headers);
  // `PrivateID` names the account that the call is about, `ActingUserPrivateID` the member who
  // asks. The 30 from the other tab appears in neither.
  expect([headers.get('PrivateID'), headers.get('ActingUserPrivateID')]).toEqual(['20', '10']);
});

it('sending a code doesn’t hide what has changed on another device', async () => {
  // Makes `noteChange` load the list of reading calls. Until that is there, every call counts as a
  // change.
  await API.fetch({ data: { action: 'get-profile' } });
  await import('../../../contract/reading.ts');
  const renew = vi.fn();
  onChangeElsewhere(renew);
  // Emitted while the call is still open, so the new count arrives in the middle of it.
  const heard = events.subscribe('$api:in-session', () => noteCounted(1));
  await API.fetch({ data: { action: 'email_token_verify', email: 'a@b.test' }, ...ownId() });
  await vi.waitFor(() => expect(renew).toHaveBeenCalledOnce());
  heard.unsubscribe();
});

it('a new sign-in on a shared account keeps its name and what the guest may do there', () => {
  const own = { id: 'maya', authUser: null, viewedName: 'Maya Torres', may_edit: true } as SignOnRecord;
  const shared = { authUser: '20', viewedName: 'Ana Lindqvist', may_edit: false };
  setUserDetails({ ...own, ...shared });
  shownAccount('20');
  // The new record has `authUser` null while the tab and the old record both say 20, so
  // `beginSession` leaves the old record in place.
  beginSession({
    cy_pvtid: '10',
    cy_sesid: 's2',
    __qfid: 'visit',
    qfencrypt: key,
    signon: own,
    expiresIn: null,
    canExtend: false,
  });
  expect(getSignOn()).toMatchObject(shared);
});

it('a late refusal of a call from before a sign-in repeats the call, and leaves the new session alone', async () => {
  const ended = vi.fn();
  const heard = events.subscribe('$api:invalid-session', ended);
  answers = [
    () => {
      // Plays a sign-in that finishes while the request is on its way. The refusal is then about
      // s1 but the held session is s2, so the call is repeated without a lookup.
      apiSession({ pvt_id: '10', sess_id: 's2', qfid: 'visit' });
      return new Response('', { status: 401 });
    },
    () => Response.json({ id: 1 }),
  ];
  expect(await API.fetch({ data: { action: 'get-profile' } })).toEqual({ id: 1 });
  expect(new Headers(sent.mock.calls[1]?.[1].headers).get('SessionID')).toBe('s2');
  expect(ended).not.toHaveBeenCalled();
  heard.unsubscribe();
});

it('repeats all calls that were refused at once because the member has signed in again in another tab', async () => {
  // Without this cookie, a refused call doesn't look for another session.
  Cookies.set('cy_sess_active', '1');
  const signon = { id: 'maya', authUser: null };
  const session = { cy_pvtid: '10', cy_sesid: 's2', __qfid: 'visit', qfencrypt: key, signon, expiresIn: null };
  const refuse = () => new Response('', { status: 401 });
  const accept = () => Response.json({ id: 1 });
  // Two refusals, one lookup that both calls share, then the two repeats. A second lookup would
  // take an answer meant for a repeat.
  answers = [refuse, refuse, () => Response.json(session), accept, accept];
  const ask = () => API.fetch({ data: { action: 'get-profile' } });
  expect(await Promise.all([ask(), ask()])).toEqual([{ id: 1 }, { id: 1 }]);
});

it('takes a page that something on the way has sent for a lost connection', async () => {
  // The status is 200, so the body alone gives away that the service didn't answer.
  answers = [() => new Response('<h1>Blocked by your network</h1>')];
  await expect(API.fetch({ data: { action: 'get-profile' } })).rejects.toMatchObject({ status: -10 });
});

it('tries again what may pass, and ends the busy state once', async () => {
  const after = vi.fn();
  answers = [() => new Response('', { status: 503 }), () => Response.json({ id: 1 })];
  expect(await $http({ retry: 1, after })).toEqual({ id: 1 });
  answers = [() => new Response('', { status: 403 })];
  await expect($http({ retry: 1, events: false, after })).rejects.toMatchObject({ status: 403 });
  // Two requests for the 503 and its repeat, one for the 403, which isn't tried again despite
  // `retry: 1`. `after` ran once for each `$http` call, not for each request.
  expect(sent).toHaveBeenCalledTimes(3);
  expect(after).toHaveBeenCalledTimes(2);
});

// In the second row, the first 60_000 counts characters and the other one milliseconds.
it.each([
  ['a form', { name: 'Ana' }, 20_000],
  ['a picture that is sent as text', { image: 'a'.repeat(60_000) }, 60_000],
  ['a file', new FormData(), 60_000],
])('waits long enough for %s', async (_, data, milliseconds) => {
  const timeout = vi.spyOn(AbortSignal, 'timeout');
  await $http({ data });
  expect(timeout).toHaveBeenLastCalledWith(milliseconds);
  timeout.mockRestore();
});

it('begins a new visit when the service has forgotten this one, and enciphers anew', async () => {
  const other = btoa('o'.repeat(32));
  // The refusal of the old visit, the new visit with its key, and the answer to the repeated
  // login.
  answers = [
    () => Response.json('csrf', { status: 400 }),
    () => Response.json({ __qfid: 'later', qfencrypt: other }),
    () => Response.json({}),
  ];
  const data = { action: 'login', email: 'a@b.test', password: 'b', remember: true } as const;
  await API.fetch({ data, encryptprops: ['email'], needs_session: false });
  const [, again] = sent.mock.calls[2] ?? [];
  expect(new Headers(again?.headers).get('X-QFID')).toBe('later');
  const { email } = JSON.parse(String(again?.body)) as { email: string };
  // Opens with the new key, so the repeat didn't reuse the text enciphered for the old visit.
  expect(decipher(other, email)).toBe('a@b.test');
});

it('takes an answer from maintenance for a failure', async () => {
  // Comes with status 200; the failure gets 503 and keeps the service's message.
  answers = [() => Response.json({ error: true, hint: 'maintainance', message: 'Back at noon.' })];
  await expect($http({})).rejects.toMatchObject({ status: 503, message: 'Back at noon.' });
});

// The first row aborts nothing itself: there, the second `$http` call with the same `id` has to do
// it.
it.each([
  ['a newer request', () => undefined],
  ['`$httpAbort`', () => $httpAbort('search')],
])('%s cancels the one with the same name, and the busy state is left to the newer one', async (_, abort) => {
  const after = vi.fn();
  // Stays open until its signal aborts, for the first request alone. Later ones use the queue
  // again.
  sent.mockImplementationOnce(
    (_, { signal }) =>
      new Promise((_resolve, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  );
  const first = $http({ id: 'search', after });
  // Attached before the abort, so the rejection has a handler when it comes.
  const lost = expect(first).rejects.toThrow();
  // The request must have reached `fetch` first, or the second call could get the answer that
  // never ends.
  await vi.waitFor(() => expect(sent).toHaveBeenCalled());
  abort();
  const second = $http({ id: 'search' });
  await lost;
  await second;
  expect(after).not.toHaveBeenCalled();
});

it('never tells other hosts who the member is', async () => {
  // Even a call that asks for `xsrf` gets no session, visit or account headers on another host,
  // and no cookies.
  await $http({ url: 'https://elsewhere.test/', xsrf: true });
  const [, options] = sent.mock.calls[0] ?? [];
  expect(options?.credentials).toBe('omit');
  expect([...new Headers(options?.headers).keys()]).toEqual(['content-type']);
});
