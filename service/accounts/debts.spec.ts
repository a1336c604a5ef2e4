/*
 * Checks the payoff calculations on a sample member whose clock starts on a fixed day, so that
 * months and amounts can be written down exactly. The tests change loans or move the day with
 * `goTo`, then compare the figures. A plan's total is remembered only through `keepTotal`, and
 * `correctDebts` lets a remembered total follow a correction. `debtPlan` takes cents and
 * `leftToSettle` returns them, but the amounts in a plan are dollars.
 */
import { expect, test } from '@playwright/test';
import { upToDate } from '../calls/up-to-date.ts';
import { dayFromNow } from '../core/clock.ts';
import { dueNow } from '../figures/credit-account.ts';
import { guessRate, isForeign, openLoans, repaidBy, reportedPayment } from '../figures/account.ts';
import { noteBalances } from '../figures/balance-changes.ts';
import { balance } from '../figures/balances.ts';
import { netWorth } from '../figures/worth.ts';
import { scoreRecord } from '../credit/score-record.ts';
import { goTo, start } from '../sample/test-steps.ts';
import type { Account } from '../records/money-records.ts';
import { unsync } from './linking.ts';
import {
  correctDebts,
  costOf,
  debtOf,
  debtPlan,
  debtStatus,
  keepTotal,
  leftToSettle,
  rateFromPayment,
} from './debts.ts';

test('the payment in the report leads to the rate that was guessed from it', () => {
  const member = start('2026-12-24');
  const loans = openLoans(member).filter((loan) => loan.termMonths > 0 && reportedPayment(loan) > 0);
  // Without this, the loop could pass with no loan to check.
  expect(loans.length).toBeGreaterThan(2);
  for (const loan of loans) {
    const rate = rateFromPayment(member, loan.tradeLineLogicalId, reportedPayment(loan));
    expect(rate, loan.accountName).toBe(guessRate(loan));
  }
});

test('what is owed on somebody else’s card is no debt of the member, unless they include it', () => {
  const member = start('2026-12-24', ['card-debt']);
  const card = openLoans(member).find(isForeign);
  if (!card) throw new Error('no card');
  // A function, because the score must be worked out again after the card is included.
  const spendingScore = () => scoreRecord(member).quillMark.spendingScore.score ?? 0;
  const [debts, score] = [netWorth(member).debts, spendingScore()];
  card.tradeLineUserData.skipForDebtPayoff = false;
  expect(netWorth(member).debts).toBe(debts + balance(member, card));
  expect(spendingScore()).toBeLessThan(score);
});

test('our own credit account costs no interest, and nobody has to say so', () => {
  const member = start('2026-12-24');
  const own = openLoans(member).find((loan) => loan.isCreditBuilderReportAccount);
  // Nothing is entered for this account first, so its rate must be known by itself. If the sample
  // lacked the account, `asked` would be undefined and the match would fail.
  const asked = debtStatus(member).accounts.find(({ logicalId }) => logicalId === own?.tradeLineLogicalId);
  expect(asked).toMatchObject({ esrate: 0, lacks: [] });
});

test('missed payments to our own credit account are part of its next payment in the payoff plan, and of no other', () => {
  const member = start('2026-12-24');
  upToDate(member);
  const { account } = member.creditBuilder;
  if (!account) throw new Error('no credit account');
  const before = debtPlan(member, 0);
  unsync(member, account.payer);
  goTo(member, '2027-02-12');
  const own = openLoans(member).find((loan) => loan.isCreditBuilderReportAccount);
  const plan = debtPlan(member, 0);
  const next = plan.accounts.find(({ logicalId }) => logicalId === own?.tradeLineLogicalId)?.diveZirezir_Ade;
  // More than the usual $25 proves that missed payments were added. Otherwise the next comparison
  // could hold without any.
  expect(next).toBeGreaterThan(25);
  expect(next).toBe(dueNow(account) / 100);
  expect(plan.monthlyDebtPayment).toBe(before.monthlyDebtPayment);
});

test('the payoff plan names the next payment to our own credit account, even if it isn’t the usual one', () => {
  const member = start('2026-12-24');
  const own = openLoans(member).find((loan) => loan.isCreditBuilderReportAccount);
  const next = () =>
    debtPlan(member, 0).accounts.find(({ logicalId }) => logicalId === own?.tradeLineLogicalId)?.diveZirezir_Ade;
  const { payments = [] } = member.creditBuilder.account ?? {};
  expect(next()).toBe(25);
  // This lands in the member's own list, and tomorrow makes it the next scheduled payment: 4,000
  // cents, so $40.
  payments.push({ id: 'more', day: dayFromNow(1), cents: 4_000 });
  expect(next()).toBe(40);
  // Taken out before the day moves, so that the extra payment can't count as made.
  payments.pop();
  goTo(member, '2027-01-20');
  // `paidAhead` can bring the next payment below the usual one: with 2,500 cents usual and 1,699
  // due, it takes off 801.
  expect(next()).toBe(16.99);
});

test('a loan ends in the same month of the payoff plan, whether this month’s payment was already made or not', () => {
  const member = start('2026-12-24');
  const id = openLoans(member).find(({ Key }) => Key === 'student')?.tradeLineLogicalId;
  // The end is the number of payments, less one, plus the months until the next. With January's
  // payment still to come, 96 - 1 + 0 gives 95 months from January 2027; once it is made, 95 - 1 +
  // 1 gives the same.
  const ends = ['2026-12-28', '2027-01-01', '2027-01-28'].map((day) => {
    goTo(member, day);
    return debtPlan(member, 0).accounts.find(({ logicalId }) => logicalId === id)?.reveRu_Zar;
  });
  expect(ends).toEqual(['Dec 2034', 'Dec 2034', 'Dec 2034']);
});

test('a collection is settled for less than is owed, unless the member doesn’t want that', () => {
  const member = start('2026-12-24');
  const debt = openLoans(member).find(({ Key }) => Key === 'collections');
  if (!debt) throw new Error('no collection');
  // Nothing is paid yet, so this is three quarters of 18,400.
  expect(leftToSettle(member, debt)).toBe(13_800);
  // Only an explicit false asks for the whole debt; no answer counts as willing.
  debt.tradeLineUserData.willingSettleDebt = false;
  expect(leftToSettle(member, debt)).toBe(18_400);
});

test('what was paid to a collection agency before an agreement isn’t part of the agreed amount', () => {
  const member = start('2026-12-24', ['empty']);
  upToDate(member);
  const debt = openLoans(member).find(({ Key }) => Key === 'collections');
  if (!debt) throw new Error('no collection');
  // Lowers today's balance by this many cents, so payments add up from call to call. With 0 it
  // only reads what is left.
  const owedAfter = (cents: number): number => {
    noteBalances(member, debt, [[dayFromNow(0), balance(member, debt) - cents]]);
    return leftToSettle(member, debt);
  };
  // The agency accepts 13,800 of the 18,400, and 5,000 of that is now paid.
  expect(owedAfter(5_000)).toBe(8_800);
  const agree = (amount: number | null): void =>
    correctDebts(member, () =>
      Object.assign(debt.tradeLineUserData, { negotiatedAmount: amount, negotiatedMonths: 2 }),
    );
  // The first agreement makes `correctDebts` note the 5,000 already paid. The target becomes 8,800
  // + 5,000, so the full $88 is still to pay.
  agree(88);
  expect(owedAfter(0)).toBe(8_800);
  expect(owedAfter(4_400)).toBe(4_400);
  // Changing existing terms keeps the noted 5,000. The target is 9,000 + 5,000, of which 9,400 is
  // paid, and 4,600 is left.
  agree(90);
  expect(owedAfter(0)).toBe(4_600);
});

test('the payoff plan keeps its total while debts end, until the member excludes one', () => {
  const member = start('2026-12-24');
  const planOn = (day: string, named = 0) => {
    goTo(member, day);
    const plan = debtPlan(member, named);
    keepTotal(member, plan);
    return plan;
  };
  // The order matters: the first plan stores the total that the later one has to keep.
  const [first, later] = [planOn('2026-12-25'), planOn('2030-07-01')];
  expect(later.minRequired).toBeLessThan(first.minRequired - 300);
  expect(later.monthlyDebtPayment).toBe(first.monthlyDebtPayment);
  // The last four characters are the year. The month isn't compared.
  expect(later.zuredavEzavUd_Oda.slice(-4)).toBe(first.zuredavEzavUd_Oda.slice(-4));

  const exclude = (Key: string): void =>
    correctDebts(member, () => {
      const loan = openLoans(member).find((loan) => loan.Key === Key);
      Object.assign(loan?.tradeLineUserData ?? {}, { skipForDebtPayoff: true });
    });
  exclude('student');
  const without = planOn('2030-07-01');
  // The suggested total drops by exactly what the excluded loan needed. The comparison is
  // approximate because these are differences of dollar fractions.
  expect(later.monthlyDebtPayment - without.monthlyDebtPayment).toBeCloseTo(later.minRequired - without.minRequired);
  expect(without.minRequired).toBeLessThan(later.minRequired);
  // Naming an amount marks the total as the member's own, so the next exclusion must leave the
  // $2,000 alone.
  planOn('2030-07-01', 200_000);
  exclude('home');
  expect(planOn('2030-07-01').monthlyDebtPayment).toBe(2_000);
});

test('who pays more than a lender asks for saves more with the payoff plan, and may pay less again', () => {
  const member = start('2026-12-24');
  const before = debtPlan(member, 0);
  const home = openLoans(member).find(({ Key }) => Key === 'home');
  correctDebts(member, () => Object.assign(home?.tradeLineUserData ?? {}, { monthlyPayment: 1_200 }));
  const after = debtPlan(member, 0);
  // The lender asks for $980, and 1,200 - 980 is 220. The required minimum ignores what the member
  // chooses to pay, so it stays.
  expect(after.monthlyDebtPayment).toBe(before.monthlyDebtPayment + 220);
  expect(after.overallSavings).toBeGreaterThan(before.overallSavings);
  expect(after.minRequired).toBe(before.minRequired);
  // A named total is no longer raised to what the member pays now, only to what the lenders need.
  keepTotal(member, debtPlan(member, 160_000));
  expect(debtPlan(member, 0).monthlyDebtPayment).toBe(1_600);
});

test('once a card’s debt is paid off, the plan asks whether it is paid in full, and keeps its share', () => {
  const member = start('2026-12-24');
  const card = openLoans(member).find(({ accountName }) => accountName === 'Northstar Cash Card');
  if (!card) throw new Error('no card');
  // The rate matters too: `correctDebts` treats a card as paid off only if its rate is known.
  const answer = (payInFull: boolean): void =>
    correctDebts(member, () => Object.assign(card.tradeLineUserData, { payInFull, interestRate: 20 }));
  const planOn = (day: string) => {
    goTo(member, day);
    const plan = debtPlan(member, 0);
    keepTotal(member, plan);
    const { lacks } = debtStatus(member).accounts.find(({ logicalId }) => logicalId === card.tradeLineLogicalId) ?? {};
    return { total: plan.monthlyDebtPayment, lacks };
  };
  answer(false);
  const first = planOn('2026-12-25');
  expect(first.lacks).toEqual([]);
  // The question appears only while `payInFull` is undefined, so the earlier "no" must no longer
  // count once the debt is gone.
  expect(planOn('2027-02-02').lacks).toEqual(['payInFull']);
  answer(true);
  // The card leaves the plan, but a paid-off card is left out of the sums both before and after
  // the correction, so the total doesn't shrink.
  expect(planOn('2027-02-03')).toEqual({ total: first.total, lacks: [] });
  // The answer was a mistake.
  answer(false);
  expect(planOn('2027-02-03')).toEqual({ total: first.total, lacks: [] });
});

test('a home equity line costs what its lender asks for, which can be only the interest', () => {
  const member = start('2026-12-24');
  const line = openLoans(member).find(({ Key }) => Key === 'home');
  if (!line) throw new Error('no home loan');
  // On a card, the minimum would be at least the month's interest plus 1% of the balance. A home
  // equity line keeps the lender's $980.
  Object.assign(line, { Key: 'heloc', termMonths: 0, monthlyPayment: '$980.00' });
  expect(debtOf(member, line).minimum).toBe(98_000);
});

test('what the lender of a home collects for taxes and insurance doesn’t pay off its loan any sooner', () => {
  const member = start('2026-12-24');
  const loan = openLoans(member).find(({ Key }) => Key === 'home') as Account;
  Object.assign(loan, { creditLimit: '$150,000.00', termMonths: 360 });
  loan.tradeLineUserData.interestRate = 6.5;
  // About $948.11 a month repays $150,000 at 6.5% in 360 months, so the other $451.89 of the
  // $1,400 must count as taxes and insurance.
  const [alone, with_taxes] = ['$948.11', '$1,400.00'].map((monthlyPayment) => {
    Object.assign(loan, { monthlyPayment });
    return { ...costOf(member, loan), repaid: repaidBy(loan, reportedPayment(loan), 13_000_000) };
  });
  // Only the monthly cost differs. The months, the total and what is repaid must all be equal.
  expect(with_taxes).toEqual({ ...alone, monthly: 140_000 });
});
