import { expect, test } from '@playwright/test';
import { setClock } from '../core/clock.ts';
import { guessRate, openLoans, reportedPayment } from '../figures/account.ts';
import { reset } from '../sample/reset.ts';
import { state } from '../state.ts';
import { rateFromPayment } from './debts.ts';

test('the payment in the report leads to the rate that was guessed from it', () => {
  setClock('2026-12-24T12:00:00');
  reset();
  const [member] = state.members;
  if (!member) throw new Error('no member');
  const loans = openLoans(member).filter((loan) => loan.termMonths > 0 && reportedPayment(loan) > 0);
  expect(loans.length).toBeGreaterThan(2);
  for (const loan of loans) {
    const rate = rateFromPayment(member, loan.tradeLineLogicalId, reportedPayment(loan));
    expect(rate, loan.accountName).toBe(guessRate(loan));
  }
});
