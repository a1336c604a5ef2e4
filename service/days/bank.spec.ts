import { expect, test } from '@playwright/test';
import { match } from '../accounts/linking.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { setClock } from '../core/clock.ts';
import { balance, openLoans, reportedBalance } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import { add } from '../money/intake.ts';
import { roles } from '../records/money-categories.ts';
import { reset } from '../sample/reset.ts';
import { cashId } from '../seed/money.ts';
import { type Member, state } from '../state.ts';
import { beginLink, endLink } from './bank.ts';

for (const [day, entered, since] of [
  ['2027-01-10', ['2026-12-25'], 0],
  ['2027-01-30', ['2026-12-25', '2026-12-28'], 12_600],
] as const)
  test(`a loan whose bank is linked on ${day} owes what is left, and the payment that was missed still counts`, () => {
    const goTo = (day: string): void => {
      setClock(`${day}T12:00:00`);
      upToDate(member);
    };
    setClock('2026-12-25T12:00:00');
    reset(['empty']);
    const member = state.members[0] as Member;
    const loan = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan');
    if (!loan) throw new Error('no loan');
    for (const day of entered) {
      goTo(day);
      add(member, {
        requestId: '',
        transactionDatetime: `${day}T12:00:00`,
        amount: 126,
        income: false,
        userDisplayMerchantName: loan.accountName,
        userSubcategoryId: roles.debt,
        accountId: cashId(member.privateId),
        accountIdTo: loan.tradeLineLogicalId,
        labels: [],
        note: '',
      });
    }
    goTo(day);
    expect(loan.amountPastDue).toBe(0);
    const before = reportedBalance(member, loan);
    beginLink(member, {});
    endLink(member, 'linked');
    match(member, [{ budgetingId: 'b-lakeside-1', tradeLineLogicalId: loan.tradeLineLogicalId }]);
    Object.assign(member.money.sync ?? {}, { begun: 0 });
    upToDate(member);

    // The missed payment and the regular one, which the bank has reported.
    const december = member.money.transactions.filter(
      (payment) => dayOf(payment).startsWith('2026-12') && payment.userCategoryId === roles.debt,
    );
    expect(december.map(({ amount }) => amount)).toEqual([126, 126]);
    // A part of each payment is interest.
    const repaid = before - balance(member, loan);
    expect(repaid).toBeGreaterThanOrEqual(since * 0.7);
    expect(repaid).toBeLessThanOrEqual(since);
  });
