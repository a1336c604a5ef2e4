/*
 * Runs the real service against a stubbed `fetch` whose answers are held back until a test
 * releases them. That makes it possible to change something while a request is still on its way
 * and to count exactly what was sent. Requests and their answers are matched by position, so the
 * order in which a test triggers them matters. Storage, session and the stub are set up again
 * before each test.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { events } from '../core/events';
import { forgetAll } from '../core/forget';
import { registerReporter } from '../core/report';
import { LocalStorage } from '../core/stored';
import { setVisit } from '../http/visit';
import { apiSession } from '../api/api';
import { markSession, setUserDetails } from '../session/user-session';
import { getTransactionDescription } from './_utils';
import { TransactionsService } from './transactions-service';

type Answer = (response: Response) => void;
const sent = vi.fn<(address: URL, options: RequestInit) => Promise<Response>>();
/**
 * The resolvers of the requests, in the order of sending: `waiting[1]` answers the second one.
 */
const waiting: Answer[] = [];
const reported = vi.fn();
let service: TransactionsService;

/**
 * Waits until the request at this place has been sent, because the service may send it only after
 * some asynchronous steps.
 */
const answer = async (place: number, body: unknown, status = 200): Promise<void> => {
  await vi.waitFor(() => expect(waiting.length).toBeGreaterThan(place));
  waiting[place]?.(Response.json(body, { status }));
};
const headers = (call: number): Headers => new Headers(sent.mock.calls[call]?.[1].headers);
/**
 * The merchant follows from the first letter of the id: a1 and a2 belong to "shop a", b1 to "shop
 * b".
 */
const review = (...ids: string[]) => ({ transactions: ids.map((id) => ({ id, merchantName: `shop ${id[0]}` })) });

// `waiting` is emptied together with the calls of `sent`, so that place 0 is the first request of
// each test.
beforeEach(() => {
  localStorage.clear();
  waiting.length = 0;
  reported.mockClear();
  sent.mockReset().mockImplementation(() => new Promise((resolve) => waiting.push(resolve)));
  vi.stubGlobal('fetch', sent);
  registerReporter({ captureMessage: reported, captureException: reported });
  setVisit('visit', btoa('k'.repeat(32)));
  apiSession({ pvt_id: '10', sess_id: 's1', qfid: 'visit' });
  service = TestBed.inject(TransactionsService);
});

it('loads a collection once, shows that it is busy, and keeps it when a newer one fails', async () => {
  const updates: string[] = [];
  service.updates.subscribe((update) => updates.push(update));
  const busy: boolean[] = [];
  const listening = events.subscribe('$page:vlm:transition', (on) => busy.push(on));

  const loading = service.LoadAccounts(true);
  expect(service.loadingStat.accounts).toBe(true);
  await answer(0, [{ id: 'a', name: 'Checking', qfLoanType: 'Bank Account' }]);
  expect(await loading).toMatchObject([{ id: 'a', icon: 'bank' }]);
  // Loading is announced before and after, with the new accounts in between.
  expect(updates).toEqual(['loading', 'accounts', 'loading']);
  expect(busy).toEqual([true, false]);

  await service.LoadAccounts();
  expect(sent).toHaveBeenCalledOnce();
  // The second argument asks again although the accounts are already held. Both a refusal in the
  // body and a failing status give null.
  const refused = service.LoadAccounts(false, true);
  await answer(1, { error: true });
  expect(await refused).toBeNull();
  const failed = service.LoadAccounts(false, true);
  await answer(2, {}, 500);
  expect(await failed).toBeNull();
  expect(reported.mock.calls[0]?.[0]).toBe('API budgeting/accounts/ac has invalid response');
  // Neither failure has replaced the accounts from the first answer.
  expect(service.GetAccountName('a')).toBe('Checking');
  listening.unsubscribe();
});

it.each([
  'LoadAccounts',
  'LoadCategories',
  'LoadLabels',
  'LoadMerchantAutoSuggestions',
  'LoadRules',
  'LoadRecurring',
  'LoadGoals',
] as const)('%s asks once, and again for another member', async (load) => {
  // Every answer here is empty, so the test also shows that an empty collection counts as loaded
  // and isn't requested again.
  const nothing = load === 'LoadMerchantAutoSuggestions' ? { accounts: [], merchants: [] } : [];
  const first = service[load]();
  await answer(0, nothing);
  expect(await first).toEqual(nothing);
  await service[load]();
  expect(sent).toHaveBeenCalledOnce();
  // Drops what was held for this member, so the same call must send a second request.
  forgetAll();
  void service[load]();
  await vi.waitFor(() => expect(sent).toHaveBeenCalledTimes(2));
});

it('one account that was added by hand is not the whole list', async () => {
  // Without a name the account isn't added.
  service.PushNewAccount({ id: 'n', qfLoanType: 'Car Loan' });
  expect(service.GetAccounts()).toEqual([]);
  service.PushNewAccount({ id: 'n', qfLoanType: 'Car Loan', name: 'Van' });
  expect(service.IsLenderAccount('n')).toBe(true);
  // The list now has one entry, but that must not be mistaken for a finished load.
  void service.LoadAccounts();
  await vi.waitFor(() => expect(sent).toHaveBeenCalled());
});

it('only goals reject: without an answer nobody knows whether there are any', async () => {
  const goals = service.LoadGoals();
  await answer(0, { error: true, message: 'Not now' });
  await expect(goals).rejects.toThrow('Not now');
});

it('never brings back a transaction that was reviewed while the list was on its way', async () => {
  const first = service.GetTransactionToReview();
  expect(sent.mock.calls.length).toBeLessThan(2);
  // The second caller joins the running request, so both get the same array.
  const shared = service.GetTransactionToReview();
  await answer(0, review('a1', 'a2', 'b1'));
  expect(await first).toHaveLength(3);
  expect(await shared).toBe(await first);

  // This request is on its way when a1 is reviewed. The review also removes a2, which has the same
  // merchant, and makes the answer outdated. The answer with all three is therefore ignored, a
  // third request is sent, and its answer with only b1 reaches the caller who is still waiting.
  const late = service.GetTransactionToReview(true);
  await vi.waitFor(() => expect(waiting).toHaveLength(2));
  service.UpdatePendingReview([{ id: 'a1', merchantName: 'shop a' }], true);
  await answer(1, review('a1', 'a2', 'b1'));
  await answer(2, review('b1'));
  expect((await late)?.map(({ id }) => id)).toEqual(['b1']);
  expect(service.hasPendingReview).toBe(true);

  // With this setting the list is empty without a request, even when a fresh one is demanded, so
  // the count stays at three.
  LocalStorage.set('tr_review_sett', { requireMode: 'NONE' });
  expect(await service.GetTransactionToReview(true)).toEqual([]);
  expect(sent).toHaveBeenCalledTimes(3);
});

it('in the phone app, a member without a web session asks with the access token', async () => {
  markSession(false);
  setUserDetails({ full: true, lo_pvt_id: '10' });
  LocalStorage.set('userAccessToken', 'token');
  void service.LoadLabels();
  await vi.waitFor(() => expect(sent).toHaveBeenCalled());
  expect([headers(0).get('AccessToken'), headers(0).get('PrivateID')]).toEqual(['token', '10']);
  expect(headers(0).get('SessionID')).toBeNull();
  LocalStorage.remove('userAccessToken');
  // Without the token no extra headers are left, and the request needs a session again.
  expect(service.GetApiExtra()).toEqual({ sess: true });
});

it('opens receipts with what the service signs, and asks again after a failure', async () => {
  const media = `https://media.${location.hostname}/r`;
  // When the permission can't be had, the address comes back unchanged. The failure isn't kept, so
  // the next call asks again.
  const failed = service.GetReceiptViewUrl(`${media}.pdf`);
  await answer(0, {}, 500);
  expect(await failed).toBe(`${media}.pdf`);

  // The old Policy is replaced in its place, not added a second time.
  const signed = service.GetReceiptViewUrl(`${media}.pdf?Policy=old`);
  await answer(1, { 'CloudFront-Policy': 'p', 'CloudFront-Signature': 's', 'CloudFront-Key-Pair-Id': 'k' });
  expect(await signed).toBe(`${media}.pdf?Policy=p&Signature=s&Key-Pair-Id=k`);
  // A picture on the media host opens by cookie and keeps its address. The next address is no PDF,
  // so it isn't signed either. Neither needs another request, which leaves two in all.
  expect(await service.GetReceiptViewUrl(`${media}.png`)).toBe(`${media}.png`);
  expect(await service.AppendCfQueryParams('https://else.test/r.png')).toBe('https://else.test/r.png');
  expect(sent).toHaveBeenCalledTimes(2);
});

it('describes a transaction as markup in which only our own links are markup', () => {
  // The merchant name looks like a tag and the category contains an ampersand; both must appear as
  // plain text.
  const record = { userDisplayMerchantName: '<img src=x>', userSubcategoryName: 'A & B', accountId: 'a' };
  const text = getTransactionDescription(record as never, service, false, false, true);
  const shown = document.createElement('p');
  shown.innerHTML = text;
  expect(shown.textContent).toBe('A & B · <img src=x>');
  expect(shown.querySelector('[data-link=OPEN_MERCHANT]')?.textContent).toBe('<img src=x>');
  expect(shown.querySelector('img')).toBeNull();
});
