/*
 * Runs the account data functions against a stubbed fetch that records each address and answers
 * from a small table. The tests mostly count the recorded addresses, because that shows whether an
 * answer was held, asked for again or never requested. Before each test the stored values, the
 * held data and the record of addresses are emptied, and a visit and a session are set up. The
 * last two tests need no request and only compare formatted text.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { ownId } from '../api/own-id';
import { encipher } from '../../../contract/cipher.ts';
import { baseUrl } from '../core/addresses';
import { events } from '../core/events';
import { LocalStorage } from '../core/stored';
import { setVisit } from '../http/visit';
import { apiSession } from '../session/api-session';
import { getSignOn, markSession } from '../session/user-session';
import * as accountData from './account-data';

/**
 * The visit gets the same key that the tests encrypt with, so an enciphered order id can be
 * decrypted again.
 */
const key = btoa('k'.repeat(32));
/** By a part of the address; everything else is answered with an empty record. */
let answers: Record<string, object> = {};
/**
 * Emptied through its length before each test, since the stubbed fetch and the tests share this
 * one array.
 */
const asked: string[] = [];

// The table of answers isn't reset here, so a test that depends on a reply has to set its own.
beforeEach(() => {
  localStorage.clear();
  events.emit('$page:dataclear');
  asked.length = 0;
  baseUrl(location.origin);
  setVisit('visit', key);
  apiSession({ pvt_id: '10', sess_id: 's1', qfid: 'visit' });
  vi.stubGlobal('fetch', async (address: URL) => {
    asked.push(address.pathname + address.search);
    // The first part found in the address wins. "unlink" contains "link", so an entry named "link"
    // would answer both requests, while "unlink" answers just the one.
    const [, answer = {}] = Object.entries(answers).find(([part]) => String(address).includes(part)) ?? [];
    return Response.json(answer);
  });
});

it('asks for the subscription once, until the plan changes', async () => {
  const activeProduct = { orderId: encipher(key, 'QF-1'), recurringInterval: 'YEAR', productName: 'QUILLFIN_PREMIUM' };
  answers = { 'get-available-plans': { activeProduct } };
  // The order id was sent enciphered and comes back readable. The same readable id goes into the
  // sign-on record, as checked below.
  expect(await accountData.GetAvailablePlans()).toMatchObject({ activeProduct: { orderId: 'QF-1' } });
  await accountData.GetAvailablePlans();
  expect(asked).toHaveLength(1);
  expect(getSignOn()?.activePlan?.orderId).toBe('QF-1');
  expect(LocalStorage.get('premium_interval')).toBe('YEAR');

  accountData.ClearUpgradePlan();
  expect(LocalStorage.get('premium_interval')).toBeUndefined();
  await accountData.GetAvailablePlans();
  expect(asked).toHaveLength(2);

  markSession(false);
  // An answer is still held from the call before, but the session is checked first, so a
  // signed-out visitor doesn't get it.
  expect(await accountData.GetAvailablePlans()).toBeNull();
  expect(asked).toHaveLength(2);
});

it('hands out plans that a page may change, and refusals, which it never holds', async () => {
  answers = { GetUpgradePlans: { data: { QUILLFIN_PREMIUM: { price: { nickname: 'a' } } } } };
  const first = await accountData.GetUpgradePlan('1');
  // Spoils the returned record on purpose. The next call for group 1 must still find the plan,
  // which works only because callers get a copy of what is held.
  if (!first.error) first.data.QUILLFIN_PREMIUM = undefined;
  expect(await accountData.GetUpgradePlan('1')).toHaveProperty('data.QUILLFIN_PREMIUM.price.nickname', 'a');
  // Group and promoted plan are both part of the name under which prices are held, so this is a
  // second request and not a hit on group 1.
  await accountData.GetUpgradePlan(null, { planId: 'trial' });
  expect(asked).toHaveLength(2);

  accountData.ClearUpgradePlan();
  // The refusal comes with status 200, and that is why it is returned to the caller as a record. A
  // failure with another status would be thrown.
  answers = { GetUpgradePlans: { error: true, message: 'Not now' } };
  expect(await accountData.GetUpgradePlan('1')).toMatchObject({ error: true, message: 'Not now' });
  await accountData.GetUpgradePlan(null, { planId: 'trial' });
  expect(asked).toHaveLength(4);
});

it('gives the transactions data service only holdings that are new', async () => {
  answers = { 'investments/holdings': { holdings: [{ symbol: 'QTMK' }] } };
  const service = {
    SetHoldings: vi.fn(),
    ClearHoldings: vi.fn(),
    GetApiExtra: () => ({ sess: true }),
    LoadAutoSuggestions: vi.fn(async () => undefined),
  };
  const found = await accountData.GetHoldingsData(false, service);
  // Neither new nor passed on: the held answer is used, and the service isn't told a second time.
  await accountData.GetHoldingsData();
  expect(service.SetHoldings.mock.calls).toEqual([[found]]);
  // Forces a new request. No service is passed, yet SetHoldings is called again, so the one from
  // the first call is remembered. ClearHoldingsData reaches it in the same way.
  await accountData.GetHoldingsData(true);
  expect(service.SetHoldings).toHaveBeenCalledTimes(2);
  accountData.ClearHoldingsData();
  expect(service.ClearHoldings).toHaveBeenCalledOnce();
  expect(asked).toHaveLength(2);

  await accountData.GetTransactionDataExpiredSession(service, true);
  expect(service.LoadAutoSuggestions).not.toHaveBeenCalled();
  await accountData.GetTransactionDataExpiredSession(service, false);
  // The suggestions are loaded once, although the call is repeated, and not at all when the second
  // argument is true.
  await accountData.GetTransactionDataExpiredSession(service, false);
  expect(service.LoadAutoSuggestions).toHaveBeenCalledOnce();
});

it('links an asset only after the old links are gone', async () => {
  const once = ownId();
  expect(await accountData.LinkAssetWithLoan('a/1', [], [], once)).toEqual({ message: 'Nothing to link-unlink.' });
  await expect(accountData.LinkAssetWithLoan('', ['b1'], [], once)).rejects.toMatchObject({
    message: 'Asset id required.',
  });
  // Having nothing to change and having no asset id are both settled before any request is made.
  expect(asked).toEqual([]);

  answers = { unlink: { error: true, message: 'This loan is gone.' } };
  await expect(accountData.LinkAssetWithLoan('a/1', ['b1'], ['b2'], once)).rejects.toThrow('This loan is gone.');
  // The refused unlink stops the function before it links anything. The slash in the id is
  // encoded, so it can't split the path.
  expect(asked).toEqual(['/home/rpc/v3/budgeting/assets/a%2F1/unlink']);
  answers = {};
  await accountData.LinkAssetWithLoan('a/1', ['b1'], ['b2'], once);
  // Skips the refused attempt from above, which leaves the unlink and the link of the second try,
  // in that order.
  expect(asked.slice(1).map((address) => address.split('/').at(-1))).toEqual(['unlink', 'link']);
});

// Separators appear only once a character follows them: "4242" stays as it is, and "42424" becomes
// "4242-4". Other characters are dropped before grouping, and surplus digits are cut off, after 10
// for a phone number and 16 for a card. A plate gets its dash after two leading letters, so
// "n1234567" has none.
it.each([
  [
    accountData.FormatPhoneNumber,
    ['', '5', '555', '5551', '555123', '5551234', ' +555-123 4567 89'],
    ['', '(5', '(555', '(555) 1', '(555) 123', '(555) 123-4', '(555) 123-4567'],
  ],
  [
    accountData.FormatCreditCard,
    ['x', '4242', '42424', '4242 4242-4242.4242 99'],
    ['', '4242', '4242-4', '4242-4242-4242-4242'],
  ],
  [accountData.FormatLicensePlate, ['ny', 'ny12578ad 60f8', 'n1234567'], ['NY', 'NY-12578AD60F8', 'N1234567']],
])('formats what is typed', (format, typed, wanted) => expect(typed.map(format)).toEqual(wanted));

it.each([
  [
    { addressLine1: '12 Elm St', addressLine2: 'Apt 4', city: 'Austin', state: 'TX', zipcode: '78701' },
    '12 Elm St Apt 4 <br>Austin, TX 78701',
  ],
  [{ addressLine1: '12 Elm St', zipcode: '78701' }, '12 Elm St <br>78701'],
  [{ city: 'Austin' }, 'Austin'],
])('writes an address: %j', (address, wanted) => {
  // Missing parts leave no stray comma or break behind. With true as the second argument, the
  // break becomes a comma, as in "12 Elm St, 78701". A city alone has no break and reads the same
  // in both forms.
  expect(accountData.AddressHtmlFormat(address)).toBe(wanted);
  expect(accountData.AddressHtmlFormat(address, true)).toBe(wanted.replace(' <br>', ', '));
});
