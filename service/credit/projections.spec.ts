/*
 * Tests whether the suggestions to members keep their word: what they promise is compared with
 * forecasts, with estimates and with the score that follows once time has passed. A test starts
 * the sample anew, changes the member's report or enters payments, and asks again. The alerts are
 * worked out from the member as they are at that moment, so most tests wrap the question in a
 * small function and call it before and after the change. Payments are entered on the current day,
 * so the clock must be moved after them, not before.
 */
import { expect, test } from '@playwright/test';
import { shiftMonths } from '../../contract/days.ts';
import type { ImprovementType } from '../../contract/programme.ts';
import { highestScore, lowestScore } from '../../contract/score.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { accountId, isForeign, openLoans } from '../figures/account.ts';
import { add } from '../money/intake.ts';
import { roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import type { Variant } from '../sample/reset.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import { cashId } from '../seed/money.ts';
import type { Member } from '../state.ts';
import { improvementAlerts } from './improvements.ts';
import { say } from './programme.ts';
import { savingsAlerts } from './savings.ts';
import { estimate, projectedScore } from './simulate.ts';

/**
 * Replaces the latest score if one is given. Members without a score keep having none, because
 * there is no first entry to change.
 */
function begin(variants: Variant[], score?: number, day = '2026-12-21'): Member {
  const member = start(day, variants);
  if (score && member.scores[0]) member.scores[0].score = score;
  return member;
}

// The scores 845 and 302 lie near the ends of the scale, where a rise or fall that isn't capped
// would leave it. The first case gives neither a variant nor a score, so its title falls back to
// 742.
for (const [variants, score] of [[[]], [['no-score']], [['card-debt']], [[], 845], [[], 302]] as [Variant[], number?][])
  test(`suggestions promise more than waiting does, and never leave the scale: ${variants[0] ?? score ?? 742}`, () => {
    const member = begin(variants, score);
    for (const { alertType, alertContent } of improvementAlerts(member)) {
      const { creditScoreTo, timeframe } = alertContent;
      expect(creditScoreTo, alertType).toBeLessThanOrEqual(highestScore);
      expect(creditScoreTo, alertType).toBeGreaterThanOrEqual(lowestScore);
      // Waiting is itself one of the suggestions and has to equal the forecast for its months. The
      // warning about late payments is held to the scale alone, and the others must beat waiting
      // over the same months.
      if (alertType === 'timeSimulation') expect(creditScoreTo).toBe(projectedScore(member, timeframe));
      else if (alertType !== 'recoverFromDelinquency')
        expect(creditScoreTo, alertType).toBeGreaterThan(projectedScore(member, timeframe));
    }
    for (const { alertContent } of savingsAlerts(member))
      expect(alertContent.creditScoreTo).toBeLessThanOrEqual(highestScore);
  });

test('only members who rent their home are asked to have their rent reported', () => {
  const member = begin(['renter']);
  const asks = () => improvementAlerts(member).some(({ alertType }) => alertType === 'reportRent6Months');
  expect(asks()).toBe(true);
  member.monthlyRent = 0;
  expect(asks()).toBe(false);
  // Object.assign returns the member, so the same statement also sets that they own their home. An
  // unknown rent (null) then doesn't lead to the question, just as a rent of 0 doesn't.
  Object.assign(member, { monthlyRent: null }).quillmark.ownHome = true;
  expect(asks()).toBe(false);
});

for (const [group, type, answer] of [
  ['auto', 'carLoanRefinance', { loanLease: false }],
  ['install', 'loanRefinance', { prepaymentPenalty: true }],
] as const)
  test(`another lender isn’t suggested for a loan with the answer ${JSON.stringify(answer)}`, () => {
    const member = begin(['card-debt']);
    const entered = member.report.accounts.tradelines.opened[group]?.[0]?.tradeLineUserData;
    if (!entered) throw new Error('No loan');
    const isSuggested = () => savingsAlerts(member).some(({ alertType }) => alertType === type);
    // A rate of 28% makes another lender worthwhile. The suggestion is seen to be there first, so
    // that its absence below can be put down to the answer.
    Object.assign(entered, { interestRate: 28, skipForDebtPayoff: false });
    expect(isSuggested()).toBe(true);
    Object.assign(entered, answer);
    expect(isSuggested()).toBe(false);
  });

/**
 * Looks among the open debts and throws if the name is missing, so a renamed sample account stops
 * the test instead of letting it pay to nowhere.
 */
function debtNamed(member: Member, name: string): Account {
  const debt = openLoans(member).find(({ accountName }) => accountName === name);
  if (!debt) throw new Error(`No debt "${name}"`);
  return debt;
}

/** What the member enters by hand today. */
const enter = (member: Member, fields: { amount: number; accountId: string; accountIdTo?: string }): object =>
  add(member, {
    ...blankTransaction,
    transactionDatetime: `${dayFromNow(0)}T12:00:00`,
    userDisplayMerchantName: 'By hand',
    userSubcategoryId: fields.accountIdTo ? roles.debt : roles.uncategorized,
    ...fields,
  });

/** Pays this many dollars to a debt. */
const pay = (member: Member, name: string, amount: number): object =>
  enter(member, { amount, accountId: cashId(member.privateId), accountIdTo: accountId(debtNamed(member, name)) });

// Each change works on the second credit card of the report. The first two edit the card itself,
// while the third enters a payment of 642 dollars and leaves the reported card alone.
for (const [why, change] of [
  ['has a payment past due', (_, card) => void (card.amountPastDue = 35)],
  ['was opened lately', (_, card) => void (card.dateOpened = showDay(dayFromNow(-40)))],
  ['was paid since the report', (member, card) => pay(member, card.accountName, 642)],
] as [string, (member: Member, card: Account) => void][])
  test(`the balance of a card isn’t moved if it ${why}`, () => {
    const member = begin(['empty']);
    const [, card] = member.report.accounts.tradelines.opened['credit-card'] ?? [];
    if (!card) throw new Error('No card');
    // Suggestions to move a balance come from both lists. Returning their types rather than a
    // count lets a failure show which one was left.
    const moves = () =>
      [...improvementAlerts(member), ...savingsAlerts(member)].flatMap(({ alertType }) =>
        ['balanceTransfer', 'creditCardRefinance', 'CreditCardSavings'].includes(alertType) ? alertType : [],
      );
    expect(moves()).toHaveLength(3);
    change(member, card);
    // Brings the accounts in line with what was entered, so that the payment is seen as well as
    // the edits to the card.
    upToDate(member);
    expect(moves()).toEqual([]);
  });

test('members who have just opened a card aren’t told to open another one', () => {
  const member = begin([]);
  const told = () =>
    [...improvementAlerts(member), ...savingsAlerts(member)].flatMap(({ alertType }) =>
      ['addCreditCard', 'CreditCardDeals'].includes(alertType) ? alertType : [],
    );
  expect(told()).toHaveLength(2);
  // They were approved for the card that another suggestion offered.
  say(member, 'balance-transfer', 'EXPIRED', { card: '321' });
  // The answer put card 321 among the disliked ones. Answering with ACTIVE takes it out again,
  // because the saved answer still names the card, and both suggestions return.
  expect(told()).toEqual([]);
  say(member, 'balance-transfer', 'ACTIVE');
  expect(told()).toHaveLength(2);
  const [card] = member.report.accounts.tradelines.opened['credit-card'] ?? [];
  // A card opened 40 days ago has the same effect without any answer.
  Object.assign(card ?? {}, { dateOpened: showDay(dayFromNow(-40)) });
  expect(told()).toEqual([]);
});

test('a bonus for a new card says what applying does to the score, without what time brings', () => {
  const member = begin(['card-debt']);
  const deal = savingsAlerts(member).find(({ dealsAlert }) => dealsAlert)?.dealsAlert;
  // An inquiry without a new account is what a declined application leaves behind. The estimate is
  // for today, so no points from waiting are mixed in.
  const [declined] = estimate(member, { addInquiry: { accountType: 'Credit Card' } });
  expect(declined).toBeLessThan(742);
  // The loss is given as a positive number: if an inquiry took the score from 742 to 737, the deal
  // would say 5.
  expect(deal?.scoreChangeDeclined).toBe(742 - declined);
});

/**
 * Adds a phone bill that is reported from today on. Its period has no end, so it goes on while the
 * clock moves.
 */
function reportPhone({ creditBuilder }: Member): void {
  const phone = { id: 'clearline-fiber', merchant: 'Clearline Fiber', kind: 'TELCO' } as const;
  creditBuilder.bills.push({ ...phone, state: 'enabled', periods: [{ since: dayFromNow(0) }] });
}

/** What a suggestion promises on January 1, and the score after the months that it names. */
function follow(type: ImprovementType, variants: Variant[], how?: (member: Member) => void) {
  // The promise is read before the member acts on it, since acting may change or remove the
  // suggestion. The clock then moves by the promised number of months, so a timeframe of 6 leads
  // to July 1. The score is undefined if the member still has none.
  const member = begin(variants, undefined, '2027-01-01');
  const promise = improvementAlerts(member).find(({ alertType }) => alertType === type)?.alertContent;
  if (!promise) throw new Error(`No suggestion "${type}"`);
  how?.(member);
  goTo(member, shiftMonths('2027-01-01', promise.timeframe));
  return { promise, score: member.scores[0]?.score };
}

for (const [type, how] of [
  ['payoffCollectionsAccounts', (member) => pay(member, 'Ridgeline Recovery', 138)],
  ['recoverFromDelinquency', (member) => pay(member, 'Summit Personal Loan', 126)],
  ['reportUtility6Months', reportPhone],
] as [ImprovementType, (member: Member) => void][])
  test(`members who follow a suggestion get the points that it promises: ${type}`, () => {
    const { promise, score = 0 } = follow(type, [], how);
    // The second run does nothing but wait, so subtracting it leaves what the action brought. With
    // a promise of 6 points, scores of 750 and 743 differ by 7 and still pass. The sign of the
    // promise is dropped, so its size alone counts.
    const { score: otherwise = 0 } = follow(type, []);
    // Both scores are rounded, so a point may be missing.
    expect(Math.abs(score - otherwise - Math.abs(promise.riseInScore))).toBeLessThanOrEqual(1);
  });

// Pays four debts of different kinds on December 21. The forecast for the next month is made after
// them and must match the score of January 1 exactly.
test('a forecast knows what was paid since the last report', () => {
  const member = begin(['empty']);
  pay(member, 'Summit Personal Loan', 126);
  pay(member, 'Ridgeline Recovery', 138);
  pay(member, 'Northstar Cash Card', 500);
  pay(member, 'Meridian Student Loans', 14_863.01);
  upToDate(member);
  // The forecast has to be taken before the clock moves, or it would look one report further
  // ahead.
  const expected = projectedScore(member, 1);
  goTo(member, '2027-01-01');
  expect(member.scores[0]?.score).toBe(expected);
});

test('a forecast expects members to go on using the cards that they pay in full, also if they never said so', () => {
  const member = begin([]);
  // The answer is deleted rather than set to false, because false would say that the member
  // doesn't pay in full. Without it, the forecast has to rely on how the cards were used.
  for (const card of member.report.accounts.tradelines.opened['credit-card'] ?? [])
    delete card.tradeLineUserData.payInFull;
  const forecastOn = (day: string): number => {
    goTo(member, day);
    return projectedScore(member, 1);
  };
  // The first day has to be asked about first, as both calls move the same member forward in time.
  const before = forecastOn('2027-04-02');
  // Both cards were paid since then.
  expect(forecastOn('2027-04-11')).toBe(before);
});

test('a forecast doesn’t expect members who pay in full to repeat a large purchase', () => {
  const member = begin(['empty']);
  goTo(member, '2027-03-20');
  // Without an account to pay to, this is a purchase on the card and not a payment. It raises the
  // balance before the report of April 1.
  enter(member, { amount: 2_500, accountId: accountId(debtNamed(member, 'Harbor Rewards Card')) });
  goTo(member, '2027-04-01');
  const expected = projectedScore(member, 1);
  pay(member, 'Harbor Rewards Card', 2_500);
  goTo(member, '2027-05-01');
  // The forecast of April 1 should expect the 2,500 to be paid and not spent again. Ordinary
  // spending in April may differ a little from what was expected, hence the 2 points.
  expect(Math.abs((member.scores[0]?.score ?? 0) - expected)).toBeLessThanOrEqual(2);
});

test('six reported payments bring the promised first score', () => {
  // Six months of a reported phone bill give a member their first score. The same months without
  // it leave the score undefined, so time alone can't be the cause.
  const { promise, score } = follow('reportUtility6Months', ['no-score'], reportPhone);
  expect(score).toBe(promise.creditScoreTo);
  expect(follow('reportUtility6Months', ['no-score']).score).toBeUndefined();
});

test('nobody is told to report bills whose further payments add nothing', () => {
  const member = begin([], undefined, '2027-01-01');
  const { creditBuilder } = member;
  const rise = () =>
    improvementAlerts(member).find(({ alertType }) => alertType === 'reportUtility6Months')?.alertContent.riseInScore;
  const stop = () => creditBuilder.bills.forEach((bill) => (bill.state = 'previous'));
  // Six payments are still to come here, for 6 points. Two are reported by March 1, which leaves
  // 4.
  expect(rise()).toBe(6);
  reportPhone(member);
  goTo(member, '2027-03-01');
  stop();
  // Two of its payments have been reported, and of the other bills more than six.
  expect(rise()).toBe(4);
  creditBuilder.bills.forEach((bill) => (bill.state = 'enabled'));
  // Five more months make seven with the two before, so the phone bill too has passed the six that
  // count and there is nothing left to promise.
  goTo(member, '2027-08-01');
  stop();
  expect(rise()).toBeUndefined();
});

test('a new card costs points at first, and its limit counts', () => {
  const member = begin([]);
  const open = (amount: number) => ({ addAccount: { accountType: 'Credit Card' as const, amount } });
  // Both sides look at the same month, so what time brings cancels out. After one month the new
  // account weighs more, and after twelve its limit does. The last line compares two new cards and
  // so shows the effect of the limit by itself.
  expect(projectedScore(member, 1, [open(3_000)])).toBeLessThan(projectedScore(member, 1));
  expect(projectedScore(member, 12, [open(3_000)])).toBeGreaterThan(projectedScore(member, 12));
  expect(projectedScore(member, 12, [open(9_000)])).toBeGreaterThan(projectedScore(member, 12, [open(3_000)]));
});

test('who has come to an agreement with a collection agency isn’t told to negotiate', () => {
  const member = begin([]);
  const isTold = () => improvementAlerts(member).some(({ alertType }) => alertType === 'payoffCollectionsAccounts');
  expect(isTold()).toBe(true);
  const [debt] = member.report.accounts.tradelines.opened.collections ?? [];
  // The sample has one collection. Once it has an agreed amount and term, no account is left to
  // negotiate about and the whole suggestion goes.
  Object.assign(debt?.tradeLineUserData ?? {}, { negotiatedAmount: 150, negotiatedMonths: 10 });
  expect(isTold()).toBe(false);
});

test('nobody is told to pay off a medical collection for a better score', () => {
  const member = begin([]);
  const told = () => {
    const plan = improvementAlerts(member).find(({ alertType }) => alertType === 'payoffCollectionsAccounts');
    return plan?.alertContent.extraInformation.collectionsAccounts?.length;
  };
  const { collections = [] } = member.report.accounts.tradelines.opened;
  const [debt] = collections;
  if (!debt) throw new Error('No collection');
  // The copy needs an id of its own, and a reported balance under that id, to count as a second
  // debt. It still shares its nested user data with the first.
  const other = { ...debt, tradeLineLogicalId: 'other' };
  member.money.reported[other.tradeLineLogicalId] = [[dayFromNow(0), 64_000]];
  collections.push(other);
  expect(told()).toBe(2);
  // The type is set on the copy's top level, so the first collection isn't affected and remains
  // the one that is counted.
  other.collectionCreditType = 'Medical';
  expect(told()).toBe(1);
});

test('an answer also counts for the accounts that are left once another is settled', () => {
  const member = begin([]);
  const warning = () => improvementAlerts(member).find(({ alertType }) => alertType === 'recoverFromDelinquency');
  const [car] = member.report.accounts.tradelines.opened.auto ?? [];
  Object.assign(car ?? {}, { amountPastDue: 312 });
  // The uuid is kept from the warning about two accounts. Once the loan is paid, the warning names
  // one account, and the answer below must still reach it. An id made from the list of accounts
  // would have changed, and the warning would stay.
  const { uuid = '', alertContent } = warning() ?? {};
  expect(alertContent?.extraInformation.delinquentAccounts).toHaveLength(2);
  pay(member, 'Summit Personal Loan', 126);
  upToDate(member);
  expect(warning()?.alertContent.extraInformation.delinquentAccounts).toHaveLength(1);
  say(member, uuid, 'EXPIRED');
  expect(warning()).toBeUndefined();
});

test('a warning about late payments tells a loan from a card', () => {
  const member = begin([]);
  Object.assign(member.report.accounts.tradelines.opened['credit-card']?.[0] ?? {}, { amountPastDue: 40 });
  const warning = improvementAlerts(member).find(({ alertType }) => alertType === 'recoverFromDelinquency');
  // Reduces the accounts to name and kind, so that the comparison also checks that the card and
  // the loan are both listed, in this order.
  const late = warning?.alertContent.extraInformation.delinquentAccounts?.map(({ accountName, isLoan }) => [
    accountName,
    isLoan,
  ]);
  expect(late).toEqual([
    ['Harbor Rewards Card', false],
    ['Summit Personal Loan', true],
  ]);
});

test('a secured card is only suggested if its small limit helps', () => {
  // Starts the sample anew on each call, so the three cases don't affect one another.
  const suggestion = (variants: Variant[], score?: number) =>
    improvementAlerts(begin(variants, score)).find(({ alertType }) => alertType === 'addCreditCard')?.alertContent;
  // At the usual score a card with a limit of 3,000 is offered. At 541 that is out of reach, and a
  // small limit wouldn't help enough to suggest one.
  expect(suggestion([])).toMatchObject({ creditLimitAmount: 3_000 });
  expect(suggestion([], 541)).toBeUndefined();
  // Their first account brings a score.
  expect(suggestion(['no-score'])).toMatchObject({ creditLimitAmount: 100 });
});

test('closing a card ends its limit, but not its debt', () => {
  const member = begin(['card-debt']);
  const [, full] = member.report.accounts.tradelines.opened['credit-card'] ?? [];
  const closed = { closeAccount: [full?.tradeLineLogicalId ?? ''] };
  // Month 0 leaves time out of it. The debt stays while the limit goes, so a larger share of the
  // remaining limits is used, which must cost more than 4 points.
  expect(projectedScore(member, 0, [closed])).toBeLessThan(projectedScore(member, 0) - 4);
});

test('paying off an old loan costs points, because it is closed then', () => {
  const member = begin([]);
  const [loan] = member.report.accounts.tradelines.opened.student ?? [];
  const account = loan?.tradeLineLogicalId ?? '';
  // A balance of 1 is nearly the same debt as 0, but the loan stays open. The difference between
  // the two estimates is therefore the price of closing it, which must be more than 2 points.
  const [score] = estimate(member, { changeBalance: { account, amount: 1 } });
  expect(estimate(member, { changeBalance: { account, amount: 0 } })[0]).toBeLessThan(score - 2);
});

test('members are only advised to leave an account if its limit doesn’t help more than its late payments hurt', () => {
  const member = begin(['card-debt']);
  const isAdvised = (): boolean => improvementAlerts(member).some(({ alertType }) => alertType === 'removeAuthorized');
  expect(isAdvised()).toBe(true);
  // The limit is written as text, as in the report. At $9,000 the account of the other person
  // helps more than its late payments hurt, so leaving it would lower the score.
  Object.assign(openLoans(member).find(isForeign) ?? {}, { creditLimit: '$9,000.00' });
  expect(isAdvised()).toBe(false);
});

test('a suggestion saves less than the interest that is left', () => {
  const member = begin(['card-debt']);
  const [car] = member.report.accounts.tradelines.opened.auto ?? [];
  const saved = () =>
    Object.fromEntries(
      savingsAlerts(member).map((alert) => [alert.alertType, Number(alert.alertTitle.replace(/\D/g, ''))]),
    );
  const { carLoanRefinance: usual = 0 } = saved();
  // $11,420 at 12% cost $2,871 more with $312 a month, and $2,094 with $400.
  expect(usual).toBeGreaterThan(1_000);
  expect(usual).toBeLessThan(2_871);
  // Paying 400 a month instead of 312 leaves less interest to save, so the promise has to shrink
  // with it.
  Object.assign(car?.tradeLineUserData ?? {}, { monthlyPayment: 400 });
  expect(saved()['carLoanRefinance']).toBeLessThan(usual);
  // $3,150 at 21.5% cost $1,934 more with $88 a month, which is what the lender asks for.
  const cards = savingsAlerts(member).flatMap(({ creditCardSavingsAlert: alert }) => alert?.cardSavings ?? []);
  // If the largest saving is below the interest that is left on this card, so are the others.
  expect(Math.max(...cards)).toBeLessThan(1_934);
});
