/*
 * Checks which page an entry leads to and what the member can rate for it. The entries are partial
 * objects cast to the record types, so they hold just the fields that matter here.
 */
import { beforeEach, expect, it } from 'vitest';
import type { Inquiry, TradelineRecord } from '../../../contract/report.ts';
import { registerPages } from '../core/address-kind';
import { linkedPage, ratedFor } from './linked-page';

// linkedPage accepts only addresses that count as pages. These patterns cover the expected ones,
// but not /elsewhere/harbor.
beforeEach(() => registerPages([], ['d/**', 'profile/**']));

const bank = { creditorSubInfoName: 'Harbor Bank', creditorSubInfoLink: 'profile/harbor-bank' };
const subscriber = { cardId: '7', cardName: 'Harbor Rewards' };
const chosen = { cardId: '305', cardIdName: 'Harvest Table Card' };
/**
 * The key tradeLineUserData is what marks an account, so it is present even when empty. The bare
 * bank object lacks it and is handled as an inquiry.
 */
const account = (facts: object, user_data: object = {}) =>
  ({ ...facts, tradeLineUserData: user_data }) as unknown as TradelineRecord;

it.each([
  ['the bank', account(bank), 'Harbor Bank', '/profile/harbor-bank', true],
  ['the card that it reported', account({ ...bank, subscriber }), 'Harbor Bank', '/d/cc-7c/', true],
  [
    'the card that the member has chosen',
    account({ ...bank, subscriber }, chosen),
    chosen.cardIdName,
    '/d/cc-305c/',
    false,
  ],
  [
    'the debt collector',
    account({ cardLinkName: 'Ridgeline', cardLink: 'profile/ridgeline' }),
    'Ridgeline',
    '/profile/ridgeline',
    true,
  ],
  ['the company that asked', bank as Inquiry, 'Harbor Bank', '/profile/harbor-bank', true],
])('leads to %s', (_, entry, linkname, address, has_inaccurate) =>
  expect(linkedPage(entry)).toEqual({ linkname, address, has_inaccurate }),
);

it('returns null if there is no page', () => {
  // The first entry has a name but no link. The second has both, but its address isn't a
  // registered page.
  expect(linkedPage(account({ creditorSubInfoName: 'Pinecrest' }))).toBeNull();
  expect(linkedPage(account({ ...bank, creditorSubInfoLink: 'elsewhere/harbor' }))).toBeNull();
});

it('lets the member rate the company behind an account or a reported bill, or the card that they have', () => {
  const names = { ...bank, creditorSubInfoUUID: 'b', creditBuilderMerchantUid: 'p' };
  const own = { isCreditBuilderReportAccount: true, creditBuilderMerchantName: 'Power & Light' };
  expect(ratedFor(account(names))).toEqual({ uid: 'b', name: 'Harbor Bank' });
  // The chosen card 305 is rated as "305c", ahead of the bank's own id.
  expect(ratedFor(account(names, chosen))).toEqual({ uid: '305c', name: chosen.cardIdName });
  expect(ratedFor(account({ ...names, ...own }))).toEqual({ uid: 'p', name: 'Power & Light' });
});
