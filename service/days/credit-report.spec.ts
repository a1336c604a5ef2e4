import { expect, test } from '@playwright/test';
import { costOf } from '../accounts/debts.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { setClock } from '../core/clock.ts';
import { accountsOf, balance, balanceDay, isDebt, openLoans, reportedBalance } from '../figures/account.ts';
import { reset } from '../sample/reset.ts';
import { type Member, state } from '../state.ts';

test('a linked debt follows the credit report while the plan lacks updates, and then its bank again', () => {
  setClock('2026-12-24T12:00:00');
  reset();
  const [member] = state.members;
  if (!member) throw new Error('no member');
  upToDate(member);
  const debts = accountsOf(member).filter(
    (account) => isDebt(account) && account.tradeLineUserData.financialAccountUserData?.synced,
  );
  expect(debts.length).toBeGreaterThan(2);
  const { plan } = member.billing;
  member.billing.plan = null;

  setClock('2027-03-05T12:00:00');
  upToDate(member);
  for (const debt of debts)
    expect([balance(member, debt), balanceDay(member, debt)]).toEqual([reportedBalance(member, debt), '2027-03-01']);

  member.billing.plan = plan;
  upToDate(member);
  for (const debt of debts)
    expect(balance(member, debt)).toBe(debt.tradeLineUserData.financialAccountUserData?.bank?.cents);
});

for (const what of ['from its bank', 'from the credit report'])
  test(`a loan that is known ${what} ends when the payoff plan says, if all its payments are made`, () => {
    setClock('2027-01-05T12:00:00');
    reset();
    const member = state.members[0] as Member;
    if (what === 'from the credit report') member.billing.plan = null;
    const months = (): number => {
      upToDate(member);
      const loan = openLoans(member).find(({ Key }) => Key === 'student');
      return loan ? costOf(member, loan).months : 0;
    };
    const before = months();
    expect(before).toBeGreaterThan(12);
    setClock('2028-01-05T12:00:00');
    expect(months()).toBe(before - 12);
  });
