import { expect, test } from '@playwright/test';
import { upToDate } from '../calls/up-to-date.ts';
import { setClock } from '../core/clock.ts';
import { accountsOf, balance, nameOf } from '../figures/account.ts';
import { reset } from '../sample/reset.ts';
import { type Member, state } from '../state.ts';

/** The balances after half a year in which the link of an account is broken from one day to another. */
function halfYear(broken?: { from: string; to: string }, name = 'Everyday Checking') {
  setClock('2026-12-25T12:00:00');
  reset();
  const member = state.members[0] as Member;
  const account = accountsOf(member).find((account) => nameOf(account) === name);
  const link = account?.tradeLineUserData.financialAccountUserData;
  if (!link) throw new Error('no link');
  for (const day of ['2026-12-25', '2027-01-20', '2027-02-05', '2027-05-20', '2027-06-25']) {
    setClock(`${day}T12:00:00`);
    upToDate(member);
    if (day === broken?.from) link.connectLinkExpired = true;
    if (day === broken?.to) link.connectLinkExpired = false;
  }
  upToDate(member);
  const balances = (day?: string): Record<string, number> =>
    Object.fromEntries(accountsOf(member).map((account) => [nameOf(account), balance(member, account, day)]));
  return { now: balances(), earlier: balances('2027-04-30') };
}

test('linked debts and savings know what was paid to them while the link of the paying account is broken', () => {
  const usual = halfYear();
  const { 'Everyday Checking': paid, ...others } = usual.now;
  const { 'Everyday Checking': before, ...still_broken } = halfYear({ from: '2027-01-20', to: '' }).now;
  expect(still_broken).toEqual(others);
  expect(before).not.toBe(paid);
  const repaired = { from: '2027-01-20', to: '2027-05-20' };
  expect(halfYear(repaired)).toEqual(usual);
  expect(halfYear(repaired, 'Tidewater Brokerage')).toEqual(usual);
});
