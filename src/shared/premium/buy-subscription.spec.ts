/*
 * Replaces `window.open` with a mock and compares the recorded addresses in order: first the
 * sign-in for a visitor, then two checkouts for a member. No page is really opened.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { SignOnRecord } from '../../../contract/session.ts';
import { baseUrl } from '../core/addresses';
import { markSession, setUserDetails } from '../session/user-session';
import { BuySubscription, ToCheckoutURL } from './buy-subscription';

const { origin } = location;
const opened = vi.fn();
beforeEach(() => {
  localStorage.clear();
  opened.mockClear();
  baseUrl(origin);
  vi.stubGlobal('open', opened);
});

it('sends a visitor to the sign-in, and a member to the checkout', async () => {
  expect(await BuySubscription('abc', null, false, 'premiumplus')).toBe('redirect');
  markSession(true);
  setUserDetails({ full: true } as SignOnRecord);
  // Both checkouts carry `abc` as `YWJj`, its Base64 form. A type or view id that is null or left
  // out adds no parameter to the address, so only the second one has `plantype`.
  await BuySubscription('abc', '/accounts?a=1', false, null, false, 'v1');
  await ToCheckoutURL('abc', '/settings/billing', 'premium');
  expect(opened.mock.calls).toEqual([
    [
      `${origin}/join/login?session_expire=1&plantype=premiumplus&redirect_to=${encodeURIComponent(origin)}%2Fupgrade`,
      '_top',
    ],
    [`${origin}/settings/buy?plan=YWJj&ref=%2Faccounts%3Fa%3D1&upgview_id=v1`, '_top'],
    [`${origin}/settings/buy?plan=YWJj&plantype=premium&ref=%2Fsettings%2Fbilling`, '_top'],
  ]);
});
