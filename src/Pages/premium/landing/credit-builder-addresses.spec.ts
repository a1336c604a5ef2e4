/*
 * Checks how the way back to the credit builder is added to an address, and which step a member is
 * sent to next.
 */
import { expect, test } from 'vitest';
import { _withCreditBuilderReturn, memberAddress } from './credit-builder-addresses';

/**
 * Already encoded once as a query. The cases encode it again, because it sits inside the value of
 * redirect_to.
 */
const home = 'redirect_to=%2Fcredit-builder&from=credit-builder-app';

test.each([
  ['/join', '/join?from=credit-builder-app&credit_builder_full_reg=1'],
  [
    '/join?redirect_to=%2Fbuy%3Fa%3D1&x=2',
    `/join?redirect_to=${encodeURIComponent(`/buy?a=1&${home}`)}&x=2&from=credit-builder-app&credit_builder_full_reg=1`,
  ],
  [
    '/join?from=news&credit_builder_full_reg=1&redirect_to=%2Fbuy',
    `/join?from=news&credit_builder_full_reg=1&redirect_to=${encodeURIComponent(`/buy?${home}`)}`,
  ],
  ['', ''],
])('"%s" returns to the credit builder', (url, returning) => expect(_withCreditBuilderReturn(url)).toBe(returning));

// An enhanced account that isn't full has to join first, even with a Premium plan. Only the start
// of each address is compared.
test.each([
  [{ userPlan: 'QUILLFIN_PREMIUM', enhanced: true, full: true }, /^\/upgrade/],
  [{ userPlan: 'QUILLFIN_PREMIUM', enhanced: true, full: false }, /^\/join\?redirect_to=%2Fsettings%2Fbuy/],
  [{ userPlan: 'QUILLFIN_PREMIUM_EXPRESS', enhanced: false, full: false }, /^\/join/],
  [{ userPlan: 'QUILLFIN_BASIC', enhanced: true, full: true }, /^\/settings\/buy/],
] as const)('%j goes on at %s', (member, address) => expect(memberAddress(member)).toMatch(address));
