/*
 * Runs the money service on a sample member, moves the clock forward and checks which bills are
 * then due, overdue, inactive or priced differently. A test usually enters payments through pay,
 * payLender or importInto, marks one with makeRecurring or adds a rule, calls goTo, and reads the
 * outcome through nextDay, late, billsUntil, overdueBills or amountOf. The shared variable member
 * is replaced before each test, so helpers read it when they are called. Order matters: goTo
 * changes what counts as today, and with it whether the same payment is planned, on time or
 * missing.
 */
import { expect, test } from '@playwright/test';
import { amountDue } from '../../contract/account-pages.ts';
import { necessary } from '../../contract/categories.ts';
import { shiftDays, shiftMonths } from '../../contract/days.ts';
import type { Frequency, TransactionRecord } from '../../contract/transactions.ts';
import { addAccount, deleteTransactions, unsync } from '../accounts/linking.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { dayFromNow } from '../core/clock.ts';
import { reportedBills } from '../credit/reported-bills.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import type { Account, Rule } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { billsUntil, overdueBills } from '../days/reminders.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import { seedBilling } from '../seed/billing.ts';
import { cashId } from '../seed/money.ts';
import type { Member } from '../state.ts';
import { billOf, changeBill } from './bills.ts';
import { note } from './goal-transfers.ts';
import { savedFor } from './goals.ts';
import { importFile } from './import.ts';
import { add, deleteTransaction, edit, takeIn } from './intake.ts';
import { ofMerchant } from './payments.ts';
import { amountOf, nextPayment } from './due.ts';
import { recordOf } from './recurring.ts';
import { ruleOfMerchant } from './applied-rules.ts';
import { addRule, changeRule, deleteRule, makeRecurring, payRule, ruleOf } from './rules.ts';
import { split, unpair } from './transaction-groups.ts';
import { categoryFields, change, transactionOf } from './transactions.ts';
import '../handlers/index.ts';

// What the app says about bills and pay months later. These tests call the service's functions.

let member: Member;

// Today is Thursday, 2026-12-24, when a test begins, and most expected dates are counted from
// there. The table entries and helpers below may mention member at the top level, because their
// functions don't run before this has set it.
test.beforeEach(() => {
  member = start('2026-12-24');
  upToDate(member);
});

/** The bills that are overdue, or said to have ended. */
const late = (): string[] => [
  ...member.money.rules.flatMap((rule) => {
    // Looks at rules and at accounts, so a lender with both can be listed twice. Tests that
    // compare the whole list therefore also compare order and repetition. An inactive rule counts
    // here although nothing of it is overdue, which is why late and overdueBills can differ.
    const { subscriptionPaymentOverdue, isInactive, qfDisplayMerchantName: name } = recordOf(member, rule);
    return subscriptionPaymentOverdue || isInactive ? name : [];
  }),
  ...accountsOf(member).flatMap((account) =>
    billOf(member, accountId(account))?.subscriptionPaymentOverdue ? account.accountName : [],
  ),
];

const checking = 'b10427-checking';
/**
 * The values are functions because member is still undefined when this table is built. Each one
 * acts on the member of the test that calls it.
 */
const withoutNews: Record<string, () => unknown> = {
  'the plan includes no updates': () => (member.billing = seedBilling(member, 'QUILLFIN_BASIC')),
  'the account that pays isn’t synced': () => unsync(member, checking),
  'its transactions were deleted': () => (unsync(member, checking), deleteTransactions(member, checking)),
};
for (const [what, stop] of Object.entries(withoutNews))
  test(`no bill is overdue because its payment isn’t known yet: ${what}`, () => {
    // The sample member may have late bills from the start, so the test compares with this list
    // instead of expecting an empty one.
    const before = late();
    goTo(member, '2027-01-15');
    payLender('Harbor Rewards Card', 85);
    stop();
    goTo(member, '2027-02-05');
    expect(late()).toEqual(before);
    payLender('Beacon Home Lending', 980);
    goTo(member, '2027-04-12');
    expect(late()).toEqual(before);
    // Updates may come back with the plan, and the day after that is checked too: months without
    // news must not turn into missed payments at once.
    member.billing = seedBilling(member, 'QUILLFIN_PREMIUM');
    goTo(member, '2027-04-13');
    expect(late()).toEqual(before);
  });

test('a loan isn’t overdue if its lender got a payment from an account that isn’t linked', () => {
  const next = (): unknown => billOf(member, 'b10427-4')?.subscriptionNextPaymentDate;
  // Here the loan itself stays linked, so its lender can show that the February payment arrived
  // although the paying account is silent. On February 5 the next date is therefore March 3, not
  // an open February 3.
  unsync(member, 'b10427-checking');
  goTo(member, '2027-02-05');
  expect(next()).toBe('2027-03-03');
  // What isn't known isn't overdue either.
  unsync(member, 'b10427-4');
  // Now neither side brings news. March 3 has passed two days ago, and the date moves on to April
  // 3 instead of staying open.
  goTo(member, '2027-03-05');
  expect(next()).toBe('2027-04-03');
});

test('payments to our own credit account are no bill, though they stay the same', () => {
  const { account } = member.creditBuilder;
  if (!account) throw new Error('The sample member has no credit account');
  // The purchase is in cents and the payments are in dollars: 40,000 is $400, and the three newest
  // payments are 25 each. It leaves something to pay for several months.
  account.purchases.push({ id: 'more', day: '2026-12-20', cents: 40_000, product: '', name: 'More' });
  account.autopay.day = 1;
  goTo(member, '2027-04-20');
  const own = ofMerchant(member.money, 'Quillfin Credit Account');
  // This checks that there are equal payments in the first place. Without them, the missing rule
  // in the next expectation would prove nothing.
  expect(own.slice(0, 3).map(({ amount }) => amount)).toEqual([25, 25, 25]);
  expect(ruleOfMerchant(member.money, 'Quillfin Credit Account')).toBeUndefined();
});

const plan = 'Nova Medical Plan';

/** Adds payments in cash. Amounts above 0 are income. */
const pay = (source: 'file' | 'member', amount: number, days: string[], category = 0) =>
  takeIn(
    member,
    source,
    days.map((day, line) =>
      transaction(plan, {
        id: source === 'file' ? `imported-${day}-${line}` : `by-hand-${day}`,
        transactionDatetime: `${day}T00:00:00`,
        amount: Math.abs(amount),
        income: amount > 0,
        accountId: cashId(member.privateId),
        userCreated: true,
        imported: source === 'file',
        qfDisplaySubcategoryId: category,
      }),
    ),
  );

/** When the next payment is due; undefined if none is expected. */
function nextDay(): string | null | undefined {
  // An undefined result can mean that the merchant has no rule or that its rule expects nothing
  // more. A test that needs to tell these apart has to look up the rule itself.
  const rule = ruleOfMerchant(member.money, plan);
  return rule && nextPayment(member, rule);
}

/**
 * The same six days serve as pay and as parking below. The steps are 15 or 16 days long, so they
 * fit two fixed dates in a month, the 5th and the 20th, and not a rhythm of two weeks.
 */
const payday = ['2026-10-05', '2026-10-20', '2026-11-05', '2026-11-20', '2026-12-05', '2026-12-20'];
/**
 * Pay for the 15th and the end of the month. October 31 is a Saturday and November 15 a Sunday, so
 * those two come on Friday, October 30 and November 13. The other days are not Fridays.
 */
const fridays = ['2026-09-30', '2026-10-15', '2026-10-30', '2026-11-13', '2026-11-30', '2026-12-15'];
/**
 * Fridays exactly 14 days apart. December 18 plus 14 days gives the expected January 1.
 */
const biweekly = ['2026-10-09', '2026-10-23', '2026-11-06', '2026-11-20', '2026-12-04', '2026-12-18'];
// Nothing is marked as recurring here, so the dates alone must make a bill or pay. Two rows share
// the days of payday: 2,100 of income is expected again on January 5, while 6.50 for parking gives
// no date. The row from August ends more than four months before today, and three regular payments
// are then not enough.
for (const [what, amount, days, next] of [
  ['a bill on the last day of each month', -45, ['2026-09-30', '2026-10-31', '2026-11-30'], '2026-12-30'],
  ['a bill that is due today', -45, ['2026-09-24', '2026-10-24', '2026-11-24'], '2026-12-24'],
  ['a bill that moves around weekends', -900, ['2026-10-05', '2026-11-06', '2026-12-05'], '2027-01-05'],
  ['pay twice a month', 2100, payday, '2027-01-05'],
  ['pay in the middle and at the end of the month, or on the Friday before', 2100, fridays, '2026-12-30'],
  ['pay every two weeks', 2100, biweekly, '2027-01-01'],
  ['parking twice a month', -6.5, payday, undefined],
  ['a visit every other month', -145, ['2026-08-09', '2026-10-09', '2026-12-09'], undefined],
  ['a bill that ended in August', -20, ['2026-06-09', '2026-07-09', '2026-08-09'], undefined],
] satisfies [string, number, string[], string?][])
  test(`after ${what} in a file, the next payment is due ${next ?? 'never'}`, () => {
    // The sign of the amount decides between income and spending, and the stored amount is
    // positive. The ids of file lines come from day and position, so the same call repeated later
    // yields the same ids.
    pay('file', amount, days);
    expect(nextDay()).toBe(next);
  });

// New Year's Day is a Friday, and November 1 is a Sunday. Independence Day is a Sunday, too, so banks are closed on July 5.
for (const [what, amount, days, next] of [
  ['pay on the 1st and 15th', 1900, [...fridays.slice(1, 4), '2026-12-01', '2026-12-15', '2026-12-31'], '2027-01-15'],
  ['pay every other Friday', 1612, [...biweekly.slice(1), '2026-12-31'], '2027-01-15'],
] satisfies [string, number, string[], string][])
  test(`weekends and holidays don’t change the date of ${what}`, () => {
    // The clock stands on the last payday, December 31, so no listed payment is in the future.
    // That Thursday stands in for January 1, a holiday. Pay every other Friday must go on from the
    // holiday: January 1 plus 14 days is January 15, whereas counting from December 31 would give
    // January 14.
    goTo(member, days.at(-1) ?? '');
    pay('file', amount, days);
    expect(nextDay()).toBe(next);
  });

test('a bill that is marked without a date is due on the same one after a weekend, though it costs something else each time', () => {
  goTo(member, '2027-01-11');
  // Three separate files, because pay uses one amount for all its days. The newest comes first in
  // the list and is the one that gets marked.
  const [newest] = [
    [47.9, '2027-01-11'],
    [58.44, '2026-12-10'],
    [61.2, '2026-11-10'],
  ].flatMap(([amount, day]) => pay('file', -Number(amount), [String(day)]));
  if (newest) makeRecurring(member, newest, { subscriptionFrequency: 'MONTHLY' });
  // January 10 is a Sunday, so the newest payment came on Monday the 11th. The two before it were
  // on the 10th, and that date wins: February 10, not February 11.
  expect(nextDay()).toBe('2027-02-10');
});

test('a bill from a file follows when its date changes, but a date that the member has chosen stays', () => {
  pay('file', -45, ['2026-10-05', '2026-11-05', '2026-12-05']);
  goTo(member, '2027-03-12');
  // Three payments on the 12th outweigh the older ones on the 5th, and the next date follows to
  // April 12.
  pay('file', -45, ['2027-01-12', '2027-02-12', '2027-03-12']);
  expect(nextDay()).toBe('2027-04-12');
  const rule = ruleOfMerchant(member.money, plan) as Rule;
  // From here on the day is the member's choice. The payment of April 12 counts for April 20, so
  // May 20 is next.
  changeRule(member, rule, { ...rule, subscriptionDay: '20' });
  goTo(member, '2027-04-12');
  pay('file', -45, ['2027-04-12']);
  expect(nextDay()).toBe('2027-05-20');
  goTo(member, '2027-08-12');
  // Three more payments on the 12th would have moved a recognized date, as they did above. The
  // chosen 20th stays: the payment of August 12 covers August 20, and September 20 is next.
  pay('file', -45, ['2027-05-20', '2027-06-12', '2027-07-12', '2027-08-12']);
  expect(nextDay()).toBe('2027-09-20');
});

test('a bill has the date of its new contract, though the first payment was higher, until the member changes it back', () => {
  pay('file', -45, ['2026-10-05', '2026-11-05', '2026-12-05']);
  goTo(member, '2027-04-12');
  // The first payment on the new date is 71 instead of 45. It must not keep the three later
  // payments of 45 on the 12th from setting the date.
  pay('file', -71, ['2027-01-12']);
  pay('file', -45, ['2027-02-12', '2027-03-12', '2027-04-12']);
  expect(nextDay()).toBe('2027-05-12');
  const rule = ruleOfMerchant(member.money, plan) as Rule;
  // Setting the day back to the 5th beats the four payments on the 12th. The payment of May 12
  // then counts for May 5, a week late, and June 5 is next.
  changeRule(member, rule, { ...rule, subscriptionDay: '5' });
  goTo(member, '2027-05-12');
  pay('file', -45, ['2027-05-12']);
  expect(nextDay()).toBe('2027-06-05');
});

// The first date is in the future in all three rows. Weekday 5 is a Friday: January 8, then
// January 22.
for (const [subscriptionFrequency, dates, first, second] of [
  ['QUARTERLY', { subscriptionDay: '15' }, '2027-01-15', '2027-04-15'],
  ['YEARLY', { subscriptionDay: '3' }, '2027-03-03', '2028-03-03'],
  ['EVERY_TWO_WEEKS', { subscriptionWeekDay: '5' }, '2027-01-08', '2027-01-22'],
] as const)
  test(`a payment that was entered for ${first} is due then, and repeats from there: ${subscriptionFrequency}`, () => {
    // A single purchase from before says nothing about it.
    pay('member', -15, ['2026-10-05']);
    pay('member', -1100, [first]);
    // Payments of a merchant come newest first, so this is the planned one and not the purchase of
    // October.
    const [entered] = ofMerchant(member.money, plan);
    if (entered) makeRecurring(member, entered, { subscriptionFrequency, ...dates });
    expect(nextDay()).toBe(first);
    // On its own day the planned entry counts as paid, and the next date moves one period on
    // without another payment.
    goTo(member, first);
    expect(nextDay()).toBe(second);
  });

for (const [subscriptionFrequency, dates, next] of [
  ['EVERY_TWO_WEEKS', { subscriptionWeekDay: '4' }, '2027-01-07'],
  ['QUARTERLY', { subscriptionDay: '24' }, '2027-03-24'],
] as const)
  test(`an earlier purchase doesn’t change when a payment repeats: ${subscriptionFrequency}`, () => {
    // December 3 is a Thursday too, but three weeks before the marked payment. Steps of two weeks
    // from it would lead to December 31, while steps from December 24 lead to January 7. The
    // marked payment must be the one that sets the rhythm.
    pay('member', -90, ['2026-12-03']);
    const [entered] = pay('member', -90, ['2026-12-24']);
    if (entered) makeRecurring(member, entered, { subscriptionFrequency, ...dates });
    expect(nextDay()).toBe(next);
  });

// January 20 and February 20 have both gone by without payment. On February 10, 900 makes up for
// January and leaves February 20 open. The same amount a day after February 20 moves the date to
// March 20, and so does 1,800, which is two rents.
for (const [amount, day, next] of [
  [900, '2027-02-10', '2027-02-20'],
  [900, '2027-02-21', '2027-03-20'],
  [1_800, '2027-02-25', '2027-03-20'],
] as const)
  test(`after a rent was missed, ${amount} on ${day} leaves ${next} open`, () => {
    const [rent] = pay('member', -900, ['2026-12-20']);
    if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
    goTo(member, '2027-02-25');
    pay('member', -amount, [day]);
    expect(nextDay()).toBe(next);
    goTo(member, '2027-02-26');
    // Marking as paid has to close February 20 where it is still open. Where nothing is open it
    // must not use up March 20 in advance, so all three rows end on the same date.
    payRule(member, ruleOfMerchant(member.money, plan) as Rule);
    expect(nextDay()).toBe('2027-03-20');
  });

test('a rent that was entered in advance can be paid a day early', () => {
  const [rent] = pay('member', -900, ['2027-01-05']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '5' });
  goTo(member, '2027-01-04');
  // The planned entry itself is moved to January 4. It still pays the rent of January 5, so that
  // date must not come up again.
  if (rent) edit(member, rent.id, { transactionDatetime: '2027-01-04T12:00:00' });
  expect(nextDay()).toBe('2027-02-05');
});

test('the first rent can be paid a week early, and its planned payment deleted', () => {
  const [rent] = pay('member', -900, ['2027-01-05']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '5' });
  goTo(member, '2026-12-29');
  // This is a second entry, seven days before the planned one. Once it exists, deleting the
  // planned payment, from which the rule was made, must neither end the bill nor reopen January 5.
  pay('member', -900, ['2026-12-29']);
  if (rent) deleteTransaction(member, rent.id);
  expect(nextDay()).toBe('2027-02-05');
});

// The corrected payment sets the day, although the rule was made with the mistaken one. A date in
// the past makes the next month due: December 3 leads to January 3. A date still ahead is due
// itself: January 5 stays January 5.
for (const [entered, corrected, next] of [
  ['2026-12-24', '2026-12-03', '2027-01-03'],
  ['2027-01-20', '2027-01-05', '2027-01-05'],
  ['2027-12-03', '2026-12-03', '2027-01-03'],
] as const)
  test(`a rent that was entered for ${entered} by mistake is due on ${next} once that is corrected`, () => {
    const [rent] = pay('member', -900, [entered]);
    // Takes the day from the date and drops a leading zero: 2027-12-03 gives 03, then 3.
    const subscriptionDay = String(Number(entered.slice(8)));
    if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay });
    if (rent) edit(member, rent.id, { transactionDatetime: `${corrected}T12:00:00` });
    expect(nextDay()).toBe(next);
  });

test('a bill whose frequency and date are corrected is due a period after its only payment', () => {
  const [rent] = pay('member', -900, ['2026-12-24']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '24' });
  const rule = ruleOfMerchant(member.money, plan) as Rule;
  // The rule still holds day 24 here. Both corrections must come together in the result: December
  // 5 plus three months is March 5, not March 24.
  changeRule(member, rule, { ...rule, subscriptionFrequency: 'QUARTERLY' });
  if (rent) edit(member, rent.id, { transactionDatetime: '2026-12-05T12:00:00' });
  expect(nextDay()).toBe('2027-03-05');
});

test('a monthly bill that is quarterly now is next due three months after its newest payment', () => {
  const schedule = { subscriptionFrequency: 'MONTHLY', subscriptionDay: '5' } as const;
  const [bill] = pay('member', -50, ['2026-08-05', '2026-09-05', '2026-10-05', '2026-11-05']);
  if (bill) makeRecurring(member, bill, schedule);
  const [quarter] = pay('member', -60, ['2026-12-05']);
  // Marking another payment of the same merchant replaces the schedule. The three months run from
  // December 5, and the earlier monthly payments must not pull the date back to January.
  if (quarter) makeRecurring(member, quarter, { ...schedule, subscriptionFrequency: 'QUARTERLY' });
  expect(nextDay()).toBe('2027-03-05');
});

test('a loan asks for the corrected amount of a payment that was entered by mistake', () => {
  const loan = addAccount(member, { name: plan, qfLoanType: 'Installment Loan', balance: 9_000, requestId: '' });
  const [first] = pay('member', -3_120, ['2026-12-24']);
  if (!first) throw new Error('The payment is missing.');
  // Directs the payment to the loan before it is marked, so the bill belongs to that loan.
  first.accountIdTo = accountId(loan);
  makeRecurring(member, first, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '24' });
  // The rule was made while the payment stood at 3,120. The bill must follow the edit to 312
  // instead of keeping what it was marked with.
  edit(member, first.id, { amount: 312 });
  expect(billsUntil(member, '2027-01-24')).toContain('Nova Medical Plan: $312.00 is due on Jan 24.');
});

test('pay is expected without its last bonus', () => {
  const [first] = pay('member', 1_850, ['2027-01-08']);
  if (first) makeRecurring(member, first, { subscriptionFrequency: 'EVERY_TWO_WEEKS', subscriptionWeekDay: '5' });
  // The 3,700 of January 22 is exactly two usual amounts. It must neither raise the expected 1,850
  // nor count for two paydays: the next date is February 5, not February 19.
  for (const [day, amount, next] of [
    ['2027-01-22', 3_700, '2027-02-05'],
    ['2027-02-05', 1_850, '2027-02-19'],
    ['2027-02-19', 1_850, '2027-03-05'],
  ] as const) {
    goTo(member, day);
    pay('member', amount, [day]);
    const rule = ruleOfMerchant(member.money, plan) as Rule;
    expect([nextDay(), amountOf(member, rule)]).toEqual([next, 1_850]);
  }
});

test('a rent after one with a deposit is paid in full', () => {
  // This amount is twice the later 950, so the second payment looks like half a rent. It must
  // still settle February 5 in full, and the next date is March 5.
  const [first] = pay('member', -1_900, ['2027-01-05']);
  if (first) makeRecurring(member, first, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '5' });
  goTo(member, '2027-02-05');
  pay('member', -950, ['2027-02-03']);
  expect(nextDay()).toBe('2027-03-05');
});

test('a pension that begins next week is no bill', () => {
  pay('member', 640, ['2026-12-28']);
  const [entered] = ofMerchant(member.money, plan);
  if (entered) makeRecurring(member, entered, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '28' });
  const rule = ruleOfMerchant(member.money, plan);
  // The sign given to pay makes the rule income, even while its first payment is still to come. A
  // reminder for December 28 must therefore not list it among the bills.
  expect(rule && recordOf(member, rule).subscriptionType).toBe('INCOME');
  expect(billsUntil(member, '2026-12-28').join(' ')).not.toContain(plan);
});

test('a quarterly payment that was never made has the same dates whenever somebody asks', () => {
  pay('member', -600, ['2027-01-15']);
  const [entered] = ofMerchant(member.money, plan);
  if (entered) makeRecurring(member, entered, { subscriptionFrequency: 'QUARTERLY', subscriptionDay: '15' });
  // Takes the entry out of the list directly, so the rule stays as it is and has no payment left
  // to count from.
  member.money.transactions = member.money.transactions.filter((payment) => payment !== entered);
  const rule = ruleOfMerchant(member.money, plan) as Rule;
  // The last argument asks for the next date from a given day. January 10 still leads to January
  // 15, while February 10 and March 10 both lead to April 15. The quarters are tied to January and
  // don't start anew from the day of the question.
  const days = ['', '2027-01-10', '2027-02-10', '2027-03-10'].map((after) =>
    nextPayment(member, rule, undefined, after),
  );
  expect(days).toEqual(['2027-01-15', '2027-01-15', '2027-04-15', '2027-04-15']);
});

for (const [subscriptionFrequency, dates, next, second] of [
  ['QUARTERLY', { subscriptionDay: '15' }, '2027-01-15', '2027-04-15'],
  ['YEARLY', { subscriptionDay: '1' }, '2027-01-01', '2028-01-01'],
  ['EVERY_TWO_WEEKS', { subscriptionWeekDay: '4' }, '2027-01-07', '2027-01-21'],
] as const)
  test(`a schedule that begins on January 1, before any payment, is first due on ${next}: ${subscriptionFrequency}`, () => {
    goTo(member, '2027-01-01');
    const names = { qfDisplayMerchantName: plan, userDisplayMerchantName: plan };
    const schedule = { subscription: true, subscriptionFrequency, ...dates };
    // No payment exists, so the schedule has just the day of its creation and the chosen day to go
    // by. A date that falls on that same day counts: the yearly row is due on January 1, not a
    // year later.
    const rule = addRule(member, { ...names, userSubcategoryId: -1, labels: [], ignored: false, ...schedule });
    expect(nextDay()).toBe(next);
    // Six days late is still within the period of each row. The mark must count for the date that
    // was missed, so two weeks after January 7 gives January 21 and not a date counted from
    // January 13.
    goTo(member, shiftDays(next, 6));
    payRule(member, rule);
    expect(nextDay()).toBe(second);
  });

test('each missed payment of a bill is overdue, until it is inactive, and the next payment brings it back', () => {
  const [lesson] = pay('member', -45, ['2026-12-24']);
  if (lesson) makeRecurring(member, lesson, { subscriptionFrequency: 'WEEKLY', subscriptionWeekDay: '4' });
  goTo(member, '2027-01-20');
  // A weekly bill last paid on December 24 has missed December 31, January 7 and January 14.
  // January 21 is tomorrow and doesn't count yet.
  expect(overdueBills(member)).toHaveLength(3);
  goTo(member, '2027-04-19');
  // After months without payment the rule is inactive and its reminders stop. The helper late
  // still names it, because it includes inactive rules.
  expect(overdueBills(member)).toEqual([]);
  expect(late()).toContain(plan);
  // This payment has a date four days before today. It revives the rule, and the next date is a
  // week after the payment, not after today.
  pay('member', -45, ['2027-04-15']);
  expect(nextDay()).toBe('2027-04-22');
});

test('pay on two dates of each month stays so if weekends put some of it two weeks apart', () => {
  pay('file', 2_100, fridays);
  goTo(member, '2027-02-26');
  // From January 15 on, the paydays are four Fridays exactly 14 days apart, which alone would
  // point to March 12. The older dates show the 15th and the end of the month, so March 15 is
  // right.
  pay('file', 2_100, ['2026-12-31', '2027-01-15', '2027-01-29', '2027-02-12', '2027-02-26']);
  expect(nextDay()).toBe('2027-03-15');
});

test('pay that changes from weekly to twice a month is expected on its new dates', () => {
  const [salary] = pay('member', 620, ['2026-12-04', '2026-12-11', '2026-12-18']);
  // The weekly schedule also holds a day of the month, 4. The copy below keeps it and the weekday
  // when the frequency changes, and neither may decide the new dates.
  const weekly = { subscriptionFrequency: 'WEEKLY', subscriptionDay: '4', subscriptionWeekDay: '5' } as const;
  if (salary) makeRecurring(member, salary, weekly);
  for (const day of ['2026-12-31', '2027-01-15', '2027-01-31']) {
    goTo(member, day);
    pay('member', 1340, [day]);
  }
  const rule = ruleOfMerchant(member.money, plan) as Rule;
  changeRule(member, rule, { ...rule, subscriptionFrequency: 'TWICE_A_MONTH' });
  // The dates come from the payments of December 31, January 15 and January 31. The middle of
  // February is next.
  expect(nextDay()).toBe('2027-02-15');
});

test('a bill from a file is due until the next file, and doesn’t return once it was deleted', () => {
  pay('file', -312.5, ['2026-10-03', '2026-11-03', '2026-12-03']);
  expect(nextDay()).toBe('2027-01-03');
  // No file has come since December, so nobody knows whether January 3 was paid. The date moves on
  // to February 3 instead of being overdue.
  goTo(member, '2027-01-28');
  expect(nextDay()).toBe('2027-02-03');
  const { id } = ruleOfMerchant(member.money, plan) ?? {};
  deleteRule(member, ruleOf(member, String(id)));
  // The three older payments are still there, and with this one they look like a bill again. The
  // deletion by the member must outlast that.
  pay('file', -312.5, ['2027-01-03']);
  expect(nextDay()).toBeUndefined();
});

/**
 * Goes through the reading of a file, unlike pay, which hands finished transactions to takeIn.
 * Each line holds day, description and amount. Positive amounts are declared income, so -300 is
 * money spent.
 */
const importInto = (account: string, lines: string[]): unknown =>
  importFile(member, ['Date,Description,Amount', ...lines].join('\n'), {
    preview: false,
    positive_amounts: 'income',
    account_map: { '': account },
    existing_duplicates_bypass: true,
  });

for (const corrected of ['the payment', 'the rule'] as const)
  test(`the lender of a repaid loan is paid for the next one once ${corrected} names that, and the old one stays repaid`, () => {
    const account = cashId(member.privateId);
    const borrow = (name: string, balance: number): Account =>
      addAccount(member, { name, qfLoanType: 'Car Loan', balance, requestId: '' });
    // Two payments of 300 are more than the 500 owed, so this loan is repaid in February and the
    // payment of March 25 belongs elsewhere.
    const old = borrow('Old car', 500);
    // The clock moves before the import, so the lines are in the past when they arrive. The last
    // call then brings the rest of the state up to the same day.
    const receive = (day: string, lines: string[]): void => {
      goTo(member, day);
      importInto(account, lines);
      upToDate(member);
    };
    receive('2027-01-12', ['2027-01-10,HILL AUTO,-300']);
    const rule = addRule(member, {
      qfDisplayMerchantName: 'Hill Auto',
      userDisplayMerchantName: 'Hill Auto',
      userSubcategoryId: roles.debt,
      accountIdTo: accountId(old),
      labels: [],
      ignored: false,
      subscription: true,
      subscriptionFrequency: 'MONTHLY',
      subscriptionDay: '10',
    });
    receive('2027-03-26', ['2027-02-10,HILL AUTO,-300', '2027-03-25,HILL AUTO,-420']);
    const accountIdTo = accountId(borrow('New car', 20_000));
    const [newest] = ofMerchant(member.money, rule.qfDisplayMerchantName);
    const chosen = [accountId(borrow('Wrong one', 900)), accountIdTo];
    // The payment is first given to a wrong loan and then to the right one, and the last choice
    // has to win for later payments too. The other branch reaches the same state through the rule.
    if (corrected === 'the payment') for (const id of chosen) edit(member, newest?.id ?? '', { accountIdTo: id });
    else changeRule(member, rule, { ...rule, accountIdTo });
    receive('2027-04-26', ['2027-04-25,HILL AUTO,-420']);
    // Renaming the rule afterwards must not move payments between the loans again.
    changeRule(member, rule, { ...rule, userDisplayMerchantName: 'Hill' });

    const paid = ofMerchant(member.money, rule.qfDisplayMerchantName).map((payment) => payment.accountIdTo);
    // Newest first: April and March went to the new loan, February and January stay with the old
    // one. Correcting the rule must not take the earlier payments along.
    expect(paid).toEqual([accountIdTo, accountIdTo, accountId(old), accountId(old)]);
    upToDate(member);
    expect(balance(member, old)).toBe(0);
    // The rule was made for the 10th, but the two newest payments came on the 25th, and the date
    // follows them.
    expect(recordOf(member, rule).subscriptionNextPaymentDate).toBe('2027-05-25');
  });

test('a payment goes to the right loan once the rule is corrected, though it has repaid the wrong one', () => {
  const [wrong, right] = [200, 9_000].map((owed) =>
    addAccount(member, { name: `Loan of ${owed}`, qfLoanType: 'Personal Loan', balance: owed, requestId: '' }),
  ) as [Account, Account];
  goTo(member, '2027-01-12');
  importInto(cashId(member.privateId), ['2027-01-10,HILL AUTO,-300']);
  const rule = addRule(member, {
    qfDisplayMerchantName: 'Hill Auto',
    userDisplayMerchantName: 'Hill Auto',
    userSubcategoryId: roles.debt,
    accountIdTo: accountId(wrong),
    labels: [],
    ignored: false,
  });
  upToDate(member);
  // Only 200 was owed and 300 was paid. The balance stops at zero.
  expect(balance(member, wrong)).toBe(0);
  changeRule(member, rule, { ...rule, accountIdTo: accountId(right) });
  upToDate(member);
  // Loans are entered in dollars and balances are read in cents, so this is the full $200 again.
  // Taking the payment away must restore what was owed, not add the 300 to the zero.
  expect(balance(member, wrong)).toBe(20_000);
});

test('a typed bill whose payment is also in a file is only overdue once the next file lacks it', () => {
  const account = cashId(member.privateId);
  const facts = { transactionDatetime: '2026-12-01T12:00:00', accountId: account, userCreated: true };
  const [rent] = takeIn(member, 'member', [transaction('Rent', { id: 'by-hand-rent', amount: 900, ...facts })]);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '1' });
  // The file repeats the typed rent under another spelling and ends on December 20. It says
  // nothing about January 1, so on January 20 the rent isn't late yet.
  importInto(account, ['2026-12-01,RENT,-900', '2026-12-20,MARKET,-5']);
  goTo(member, '2027-01-20');
  expect(late()).not.toContain('Rent');
  // This file reaches January 19 and has no rent in it. Now the payment of January 1 is known to
  // be missing.
  importInto(account, ['2027-01-19,MARKET,-6']);
  expect(late()).toContain('Rent');
});

test('after a wrong import was deleted and repeated, its bills still have their reminders', () => {
  const days = ['2026-10-08', '2026-11-08', '2026-12-08'];
  const lines = pay('file', -45, days);
  // Sets the flag on the rule itself, as the member's choice. If there were no rule, the flag
  // would land on a throwaway object and the last expectation would fail.
  Object.assign(ruleOfMerchant(member.money, plan) ?? {}, { subscriptionSendReminder: true });
  for (const { id } of lines) deleteTransaction(member, id);
  // The lines come back with the same ids as the deleted ones. Their deletion must not block the
  // bill, and the rule has to return with its reminder.
  pay('file', -45, days);
  expect(ruleOfMerchant(member.money, plan)).toMatchObject({ subscription: true, subscriptionSendReminder: true });
});

for (const is_bill of [false, true])
  test(`pay that was typed as ${is_bill ? 'recurring' : 'a single payment'} is the same as in the next file`, () => {
    const account = cashId(member.privateId);
    const importPay = (days: string[]): unknown =>
      importInto(
        account,
        days.map((day) => `${day},GUSTO TRAILHEAD,2140.55`),
      );
    goTo(member, '2027-01-02');
    importPay(['2026-10-15', '2026-10-31', '2026-11-15', '2026-11-30', '2026-12-15', '2026-12-31']);
    goTo(member, '2027-01-15');
    const fields = { transactionDatetime: '2027-01-15T12:00:00', accountId: account, userCreated: true };
    const typed = transaction('Salary', { id: 'by-hand-pay', amount: 2140.55, income: true, ...fields });
    // Inside this test, pay is the typed transaction and hides the helper of that name.
    const [pay = typed] = takeIn(member, 'member', [typed]);
    const schedule = { subscriptionFrequency: 'TWICE_A_MONTH', subscriptionSemiMonthDays: '15,31' } as const;
    if (is_bill) makeRecurring(member, pay, schedule);
    goTo(member, '2027-02-01');
    // The file repeats January 15 under a different merchant name and with the same amount. It has
    // to be recognized as the typed payment.
    importPay(['2027-01-15', '2027-01-31']);
    const rules = member.money.rules.filter(({ qfDisplayMerchantName: name }) => /Salary|GUSTO/.test(name));
    // The list must hold exactly one date. A second rule for the typed name would add another
    // entry, also if both expected the same day.
    expect(rules.map((rule) => nextPayment(member, rule))).toEqual(['2027-02-15']);
  });

test('a recurring payment to a card keeps its merchant, whatever the file of the card calls it', () => {
  const { budgetingId: card = '' } = addAccount(member, {
    name: 'Hill Card',
    qfLoanType: 'Credit Card',
    requestId: '',
  });
  goTo(member, '2027-01-15');
  const fields = {
    transactionDatetime: '2027-01-15T12:00:00',
    accountId: cashId(member.privateId),
    userCreated: true,
  };
  const typed = transaction('Hill payment', { id: 'by-hand-card', amount: 60, accountIdTo: card, ...fields });
  const [payment = typed] = takeIn(member, 'member', [typed]);
  makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '15' });
  // The first line is the other side of the typed payment: 60 arrives on the card a day after it
  // left the cash account. It must be joined to that payment, so one transaction of 60 remains.
  importInto(card, ['2027-01-16,Thank you,60', '2027-01-12,Corner Shop,-8']);
  expect(payment.qfDisplayMerchantName).toBe('Hill payment');
  expect(member.money.transactions.filter(({ amount }) => amount === 60)).toEqual([payment]);
});

test('a recurring payment that was entered by mistake leaves no bill once it is deleted', () => {
  const entries = pay('member', -45, ['2026-11-24', '2026-12-24']);
  if (entries[1]) makeRecurring(member, entries[1], { subscriptionFrequency: 'MONTHLY', subscriptionDay: '24' });
  // The deletions run in order, and the date is read after each. With one payment left the bill
  // still has a date, and with none it is gone.
  const due = entries.map(({ id }) => (deleteTransaction(member, id), nextDay()));
  expect(due[0]).toBeDefined();
  expect(due[1]).toBeUndefined();
});

test('bills that are entered by hand since the plan has no updates are overdue once a payment is missing', () => {
  member.billing = seedBilling(member, 'QUILLFIN_BASIC');
  goTo(member, '2027-03-21');
  const entries = pay('member', -45, ['2027-01-20', '2027-02-20', '2027-03-20']);
  // Moves the entries from cash to the checking account, which has no updates in this plan. As the
  // member entered payments there since then, a missing April 20 counts as overdue rather than
  // unknown.
  for (const entry of entries) entry.accountId = checking;
  if (entries[2]) makeRecurring(member, entries[2], { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  goTo(member, '2027-04-28');
  expect(nextDay()).toBe('2027-04-20');
});

test('a payment that members enter themselves is overdue if they didn’t enter it again, whatever they got back', () => {
  const [rent] = pay('member', -900, ['2026-12-20']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  goTo(member, '2027-01-15');
  // Money from the same merchant, five days before the due date and more than the rent. As income
  // it must not settle January 20.
  pay('member', 1_500, ['2027-01-15']);
  goTo(member, '2027-01-28');
  expect(nextDay()).toBe('2027-01-20');
  expect(overdueBills(member)).toEqual(['Nova Medical Plan: $900.00 was due on Jan 20.']);
  goTo(member, '2027-02-28');
  // A second missed month is added to the first, with the oldest first.
  expect(overdueBills(member)).toEqual(
    ['Jan', 'Feb'].map((month) => `Nova Medical Plan: $900.00 was due on ${month} 20.`),
  );
});

test('a purchase isn’t the payment of a subscription to the same merchant, and doesn’t change what that costs', () => {
  const [newest] = pay('file', -14.99, ['2026-12-12', '2026-11-12', '2026-10-12']);
  if (newest) makeRecurring(member, newest, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '12' });
  pay('file', -62.5, ['2026-10-20', '2026-11-28']);
  goTo(member, '2027-01-08');
  // A purchase of 40 four days before the due date. It is far from 14.99, so January 12 stays
  // open, and the price ignores it as it ignores the 62.50.
  pay('file', -40, ['2027-01-08']);
  expect(nextDay()).toBe('2027-01-12');
  expect(recordOf(member, ruleOfMerchant(member.money, plan) as Rule).subscriptionAmount).toBe(14.99);
});

for (const amounts of [
  [31.2, 62.75, 118.1, 174.66, 118.1, 62.75],
  [40.2, 58.4, 95.1, 140.3],
])
  test(`a bill that varies costs as much as last time: ${amounts.join(', ')}`, () => {
    const shown = amounts.map((amount, month) => {
      const day = shiftMonths('2026-12-24', month);
      goTo(member, day);
      const [payment] = pay('member', -amount, [day]);
      // Marks just the first payment and gives no day, so later amounts have to be taken up by the
      // rule itself.
      if (payment && !month) makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY' });
      return amountOf(member, ruleOfMerchant(member.money, plan) as Rule);
    });
    // The first two months are not checked. From the third on, the amount must equal the newest
    // payment in both directions: 174.66 after 118.10, then 118.10 again.
    expect(shown.slice(2)).toEqual(amounts.slice(2));
  });

// In the first row two payments of 700 make up one rent of 1,400. In the second, 88.10 falls on
// the due date itself and still isn't the new price. In the third, 16.20 is close to 14.99, but
// comes ten days after the month was already paid.
for (const [what, first, amounts] of [
  ['a rent that was paid in two halves once', 1_400, { '2027-01-24': 1_400, '2027-02-24': 700, '2027-03-07': 700 }],
  ['a membership of a shop', 14.99, { '2027-01-22': 120.4, '2027-01-24': 88.1 }],
  [
    'a membership of a shop that sells something at nearly the same price',
    14.99,
    { '2027-01-24': 14.99, '2027-02-03': 16.2 },
  ],
] satisfies [string, number, Record<string, number>][])
  test(`the price stays the same for ${what}`, () => {
    const [payment] = pay('member', -first, ['2026-12-24']);
    if (payment) makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '24' });
    // The keys are dates as text, which JavaScript lists in the order they were written, so the
    // clock moves forward.
    for (const [day, amount] of Object.entries(amounts)) {
      goTo(member, day);
      pay('member', -amount, [day]);
    }
    expect(amountOf(member, ruleOfMerchant(member.money, plan) as Rule)).toBe(first);
  });

test('a bill has the price that the member has marked, whatever its merchant got before', () => {
  pay('member', -61.3, ['2026-10-12']);
  pay('member', -88.1, ['2026-11-20']);
  const [payment] = pay('member', -14.99, ['2026-12-24']);
  if (payment) makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY' });
  // The older payments of 61.30 and 88.10 must not enter into an average or a range.
  expect(amountOf(member, ruleOfMerchant(member.money, plan) as Rule)).toBe(14.99);
});

test('a subscription that costs $2 more stays one bill, with the new price', () => {
  pay('file', -14.99, ['2026-10-12', '2026-11-12', '2026-12-12']);
  goTo(member, '2027-01-12');
  // The higher amount comes exactly on the expected day. It has to move the date to February 12
  // and become the price, instead of leaving January 12 open or starting a second bill.
  pay('file', -16.99, ['2027-01-12']);
  expect([nextDay(), amountOf(member, ruleOfMerchant(member.money, plan) as Rule)]).toEqual(['2027-02-12', 16.99]);
});

test('a membership keeps its new price, though its shop then gets more', () => {
  const [first] = pay('member', -14.99, ['2026-10-12']);
  if (first) makeRecurring(member, first, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '12' });
  // The 16.99 comes on the due date and becomes the price. The three rising amounts after it lie
  // between due dates and must neither replace it nor pay January 12 early.
  for (const [day, amount] of Object.entries({
    '2026-11-12': 14.99,
    '2026-12-12': 16.99,
    '2026-12-20': 33,
    '2027-01-03': 52,
    '2027-01-08': 71,
  })) {
    goTo(member, day);
    pay('member', -amount, [day]);
  }
  expect([nextDay(), amountOf(member, ruleOfMerchant(member.money, plan) as Rule)]).toEqual(['2027-01-12', 16.99]);
});

test('a subscription that was marked without a date gets one as soon as its payments show it', () => {
  const [first] = pay('file', -14.99, ['2026-10-12']);
  if (first) makeRecurring(member, first, { subscriptionFrequency: 'MONTHLY' });
  // The purchase arrives before the two payments that show the day. Its 28th must not become the
  // date: the 14.99 on the 12th of three months gives January 12.
  pay('file', -62.5, ['2026-11-28']);
  pay('file', -14.99, ['2026-11-12', '2026-12-12']);
  expect(nextDay()).toBe('2027-01-12');
});

/** Marks the payments as recurring in the form for a rule, with a start date alone. */
const markFrom = (startDate: string, subscriptionFrequency: Frequency): Rule => {
  const names = { qfDisplayMerchantName: plan, userDisplayMerchantName: plan };
  // No day of the month is given, so the day has to come from the start date, as January 12 does
  // for the monthly bill below.
  const schedule = { subscription: true, subscriptionFrequency, startDate };
  return addRule(member, { ...names, userSubcategoryId: -1, labels: [], ignored: false, ...schedule });
};

// The fee of 45 is closer to 52.78 than the real payment of 152.43 is, so the amount alone would
// pick the wrong one. Nearness to the due date decides. The yearly payment comes 15 days before
// December 14 and still pays for it, so the next is a year later.
for (const [subscriptionFrequency, [begun, before], [other, fee], [paid, amount], next] of [
  ['YEARLY', ['2026-12-14', 168], ['2027-06-02', 35], ['2027-11-29', 171], '2028-12-14'],
  ['QUARTERLY', ['2026-12-21', 52.78], ['2027-01-29', 45], ['2027-03-21', 152.43], '2027-06-21'],
] as const)
  test(`a bill is paid at a new price, though its merchant also got a fee: ${subscriptionFrequency}`, () => {
    pay('file', -before, [begun]);
    markFrom(begun, subscriptionFrequency);
    goTo(member, paid);
    pay('file', -fee, [other]);
    pay('file', -amount, [paid]);
    expect(nextDay()).toBe(next);
  });

test('a bill that is paid some days before its start date is due again a month after that date', () => {
  pay('member', -87, ['2026-12-10']);
  markFrom('2027-01-12', 'MONTHLY');
  goTo(member, '2027-01-13');
  // Five days early and 20 more than last time, this still pays January 12. The next date counts
  // from the due date, not from January 7.
  pay('member', -107, ['2027-01-07']);
  expect(nextDay()).toBe('2027-02-12');
});

for (const next of ['Rent', 'Mortgage'])
  test(`the rent of a former home isn’t overdue once a new ${next.toLowerCase()} is paid`, () => {
    const payFor = (category: string, name: string, amount: number, months: string[]) =>
      takeIn(
        member,
        'file',
        months.map((month) =>
          transaction(name, {
            id: `${name} ${month}`,
            transactionDatetime: `${month}-01T00:00:00`,
            amount,
            userCreated: true,
            imported: true,
            accountId: cashId(member.privateId),
            ...categoryFields(member.money, firstCategories.get(category) ?? 0),
          }),
        ),
      );
    payFor('Rent', 'Maple Court', 1_150, ['2026-10', '2026-11', '2026-12']);
    // This second home was paid alongside the first for three months. Its payment in January is
    // thus no sign of a move, and the rent of the other one has to stay overdue.
    payFor(next, 'Elm Yard', 980, ['2026-10', '2026-11', '2026-12']);
    goTo(member, '2027-01-08');
    // Both were paid before.
    payFor(next, 'Elm Yard', 980, ['2027-01']);
    // An unrelated line from January 7, so the imported data reaches past January 1 and the
    // missing rent shows.
    pay('file', -20, ['2027-01-07']);
    expect(overdueBills(member).join(' ')).toContain('Maple Court');
    // A payee that didn't exist before takes over the role of the rent, whether it is filed as
    // rent or mortgage, and the old one stops being overdue.
    payFor(next, 'Birch Homes', 1_400, ['2027-01']);
    expect(overdueBills(member).join(' ')).not.toContain('Maple Court');
  });

for (const [what, amount, before] of [
  ['a fee', 25, 900],
  ['a repair', 1_600, 900],
  ['a key', 50, 912.4],
] as const)
  test(`${what} that a landlord gets before the rent is due doesn’t pay it`, () => {
    pay('member', -before, ['2026-11-20']);
    const [rent] = pay('member', -900, ['2026-12-20']);
    if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
    goTo(member, '2027-01-10');
    pay('member', -amount, ['2027-01-10']);
    // All three amounts come ten days early and none is close to 900, so January 20 stays open at
    // the full price. The text may say "about", as the two earlier payments differ in the last
    // row.
    expect(billsUntil(member, '2027-01-20').join(' ')).toMatch(/Nova Medical Plan: (about )?\$900.00 is due on Jan 20/);
  });

test('a payment that is entered as soon as it was marked as made isn’t also the next one', () => {
  const [rent] = pay('member', -900, ['2026-12-20']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  goTo(member, '2027-02-08');
  // The mark closes January 20. The entry of the same day is that very payment, so it must not
  // also close February 20.
  payRule(member, ruleOfMerchant(member.money, plan) as Rule);
  pay('member', -900, ['2027-02-08']);
  expect(nextDay()).toBe('2027-02-20');
});

test('a rent costs as much as before once two were paid together', () => {
  const [rent] = pay('member', -900, ['2026-12-20']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  goTo(member, '2027-02-18');
  pay('member', -1_800, ['2027-02-18']);
  // The 1,800 covers January 20 and February 20. It counts as two rents and not as a new price.
  expect(amountOf(member, ruleOfMerchant(member.money, plan) as Rule)).toBe(900);
});

test('an insurance stays a bill after it has paid for an accident', () => {
  pay('file', -310, ['2026-09-15', '2026-12-15']);
  // The newest transaction is income and much higher than the premiums. It must not turn the rule
  // into income, change its amount of 310 or shift the quarter that ends on March 15.
  pay('file', 2_400, ['2026-12-20']);
  const schedule = { subscription: true, subscriptionFrequency: 'QUARTERLY', subscriptionDay: '15' } as const;
  const names = { qfDisplayMerchantName: plan, userDisplayMerchantName: plan };
  const rule = addRule(member, { ...names, userSubcategoryId: -1, labels: [], ignored: false, ...schedule });
  expect(recordOf(member, rule)).toMatchObject({ subscriptionType: 'BILL', subscriptionAmount: 310 });
  expect(nextDay()).toBe('2027-03-15');
});

test('a quarterly bill that costs less this time is paid, though its merchant also got a fee', () => {
  const [water] = pay('member', -120, ['2026-12-24']);
  if (water) makeRecurring(member, water, { subscriptionFrequency: 'QUARTERLY', subscriptionDay: '24' });
  goTo(member, '2027-03-22');
  // The fee lies far from March 24 and must not count as the payment. The 102 two days before it
  // does, though it is less than 120.
  pay('member', -25, ['2027-01-10']);
  pay('member', -102, ['2027-03-22']);
  expect(nextDay()).toBe('2027-06-24');
});

test('a rent that three tenants pay on different days is paid once, also after a fee', () => {
  const [rent] = pay('member', -900, ['2026-11-20', '2026-12-20']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  pay('member', -25, ['2026-12-23']);
  goTo(member, '2027-01-24');
  // Three times 300 makes the 900, from ten days before the due date to four days after it.
  // Together they pay January 20 once, and the fee of December 23 has no part in it.
  pay('member', -300, ['2027-01-10', '2027-01-20', '2027-01-24']);
  expect(nextDay()).toBe('2027-02-20');
});

test('a payment to a debt collector isn’t overdue once it was made', () => {
  payLender('Ridgeline Recovery', 46);
  const [payment] = ofMerchant(member.money, 'Ridgeline Recovery');
  if (payment) makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '24' });
  goTo(member, '2026-12-26');
  expect(late()).not.toContain('Ridgeline Recovery');
});

test('one payment can make up for a missed one and also be the next one, which is due soon', () => {
  const lender = 'Hill Auto';
  addAccount(member, { name: lender, qfLoanType: 'Car Loan', balance: 9_000, requestId: '' });
  payLender(lender, 300);
  const [first] = ofMerchant(member.money, lender);
  if (first) makeRecurring(member, first, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '24' });
  goTo(member, '2027-02-20');
  expect(late()).toContain(lender);
  // January 24 is still open and February 24 is four days away. The 600 is twice the usual payment
  // and covers both dates.
  payLender(lender, 600);
  goTo(member, '2027-02-28');
  expect(late()).not.toContain(lender);
});

test('a payment to a lender three weeks before the due date isn’t missing after it', () => {
  const lender = 'Hill Auto';
  addAccount(member, { name: lender, qfLoanType: 'Car Loan', balance: 9_000, requestId: '' });
  payLender(lender, 300);
  const [first] = ofMerchant(member.money, lender);
  if (first) makeRecurring(member, first, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '24' });
  goTo(member, '2027-01-03');
  // This comes ten days after the first payment and 21 days before January 24. It has to count for
  // January, not as an extra for December, and it covers no more than that: February 24 is late
  // again.
  payLender(lender, 300);
  goTo(member, '2027-01-25');
  expect(late()).not.toContain(lender);
  goTo(member, '2027-02-25');
  expect(late()).toContain(lender);
});

const carLender = 'Northway Auto Finance';
/** Lives on until a car payment was due, which the bank hasn’t made. Returns what it would have been. */
function missCarPayment(): TransactionRecord {
  unsync(member, 'b10427-5');
  goTo(member, '2027-01-31');
  const { money } = member;
  // The newest payment by then is the one for January. It is taken straight out of the list, so
  // nothing treats it as deleted by the member, and callers can reuse its merchant and amount.
  const [missed] = ofMerchant(money, carLender);
  if (!missed) throw new Error('The payment is missing.');
  money.transactions = money.transactions.filter((payment) => payment !== missed);
  return missed;
}

test('a payment that a bank hasn’t made is still overdue after the next credit report, unless the loan is deferred', () => {
  missCarPayment();
  goTo(member, '2027-02-10');
  expect(overdueBills(member).join(' ')).toContain(carLender);
  const loan = accountsOf(member).find(({ accountName }) => accountName === carLender);
  // The remark on the account is enough to silence the reminder. The missed payment itself is
  // still missing.
  loan?.consolidatedAccountRemarks.push('Payment deferred');
  expect(overdueBills(member).join(' ')).not.toContain(carLender);
});

for (const [day, source, next] of [
  ['2027-02-15', 'bank', 'Feb 23'],
  ['2027-02-15', 'member', 'Feb 23'],
  ['2027-02-22', 'bank', 'Mar 23'],
] as const)
  test(`after a loan payment was missed, the one that the ${source} reports on ${day} leaves ${next} open`, () => {
    const missed = missCarPayment();
    goTo(member, day);
    const later = { id: 'later', transactionDatetime: `${day}T12:00:00`, userCreated: source === 'member' };
    // A copy of the missed payment with a new id and date. Eight days before February 23 it makes
    // up for January and leaves February open. One day before, it counts for February, and March
    // 23 is next.
    takeIn(member, source, [{ ...missed, ...later }]);
    expect(billsUntil(member, '2027-03-31')).toContain(`${carLender}: $312.00 is due on ${next}.`);
  });

test('a card that is paid as soon as its statement comes isn’t overdue', () => {
  const card = 'Hill Card';
  addAccount(member, { name: card, qfLoanType: 'Credit Card', balance: 2_000, requestId: '' });
  for (const day of ['2027-01-14', '2027-02-14']) {
    goTo(member, day);
    payLender(card, 100);
    const [payment] = ofMerchant(member.money, card);
    // The rule is made once, in January. The payments come on the 14th and the due day is the 6th,
    // so the one of February 14 is for March 6. On March 10 nothing is missing, and on April 10
    // the payment for April 6 is.
    if (payment && !ruleOfMerchant(member.money, card))
      makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '6' });
  }
  goTo(member, '2027-03-10');
  expect(late()).not.toContain(card);
  goTo(member, '2027-04-10');
  expect(late()).toContain(card);
});

for (const [schedule, days, due] of [
  [{ subscriptionFrequency: 'EVERY_TWO_WEEKS', subscriptionWeekDay: '5' }, ['01-08', '01-22', '02-05'], 'Feb 19'],
  [
    { subscriptionFrequency: 'TWICE_A_MONTH', subscriptionSemiMonthDays: '1,15' },
    ['01-01', '01-15', '02-01'],
    'Feb 15',
  ],
] as const)
  test(`half of a loan’s monthly payment is enough if it is paid ${schedule.subscriptionFrequency}`, () => {
    const lender = 'Hill Auto';
    const loan = addAccount(member, { name: lender, qfLoanType: 'Car Loan', balance: 9_000, requestId: '' });
    // The loan asks for 300 a month while each payment is 150. The lender must not look late after
    // any of the three payments, and the reminder has to name the half that is due next.
    changeBill(member, accountId(loan), { subscriptionAmount: 300 });
    for (const day of days) {
      goTo(member, `2027-${day}`);
      payLender(lender, 150);
      const [payment] = ofMerchant(member.money, lender);
      if (payment && !ruleOfMerchant(member.money, lender)) makeRecurring(member, payment, schedule);
      expect(late()).not.toContain(lender);
    }
    expect(billsUntil(member, '2027-02-28')).toContain(`${lender}: $150.00 is due on ${due}.`);
  });

test('a card isn’t overdue once anything was paid for its statement: only the bank knows the minimum', () => {
  const card = 'Northstar Cash Card';
  goTo(member, '2027-02-11');
  const [payment] = ofMerchant(member.money, card);
  // Shrinks the newest payment in place. It still has to count for the statement, whatever the
  // usual amount is.
  Object.assign(payment ?? {}, { amount: 20 });
  goTo(member, '2027-02-20');
  expect(late()).not.toContain(card);
});

const otherCard = 'Northstar Cash Card';

/** Changes the days on which the card was paid, the newest first. */
function payCardOn(days: readonly string[]): void {
  goTo(member, '2027-02-28');
  const { money } = member;
  // The list is read before any date changes, so position 0 stays the newest payment while the
  // loop runs.
  const payments = ofMerchant(money, otherCard);
  for (const [place, day] of days.entries())
    Object.assign(payments[place] ?? {}, { transactionDatetime: `${day}T00:00:00` });
  // Changed dates can put the list out of order, and the newest payment is found by being first.
  // These dates are written as year, month and day, so comparing them as text sorts them by time.
  money.transactions.sort((a, b) => b.transactionDatetime.localeCompare(a.transactionDatetime));
}

for (const days of [
  ['2027-02-01', '2027-01-08', '2026-12-05'],
  ['2027-02-04', '2027-01-09', '2026-12-04'],
])
  test(`a card that was paid on ${days.join(', ')} isn’t overdue while the next payment may still be on time`, () => {
    payCardOn(days);
    goTo(member, '2027-03-09');
    expect(late()).not.toContain(otherCard);
    goTo(member, '2027-03-25');
    const { money } = member;
    const [next] = ofMerchant(money, otherCard);
    // Takes the newest payment away after the later day is reached. The tolerance for irregular
    // dates has an end, and now the card must count as late.
    money.transactions = money.transactions.filter((payment) => payment !== next);
    expect(late()).toContain(otherCard);
  });

// In the first row, February 22 is an outlier and the 10th stays the due day. In the second, the
// 20th and 21st are shifts around weekends, and March 21 is expected.
for (const [what, days, due] of [
  ['a late payment', ['2027-02-22', '2027-01-08', '2026-12-10'], '2027-03-10'],
  ['two weekends', ['2027-02-22', '2027-01-20', '2026-12-21'], '2027-03-21'],
] as const)
  test(`after ${what}, a card is due on the same date as before`, () => {
    payCardOn(days);
    const card = accountsOf(member).find(({ accountName }) => accountName === otherCard);
    expect(card && billOf(member, accountId(card))?.subscriptionNextPaymentDate).toBe(due);
  });

test('whoever means to pay more to a card or loan isn’t late with what they have paid', () => {
  const before = late();
  // Sets a target of 2,000 for both accounts. Past and coming payments below it still settle what
  // was due, today and in February.
  for (const id of ['b10427-1', 'b10427-4']) changeBill(member, id, { subscriptionAmount: 2_000 });
  expect(late()).toEqual(before);
  goTo(member, '2027-02-12');
  expect(late()).toEqual(before);
});

test('a bill that was due on a Saturday isn’t overdue before its bank can have reported the payment', () => {
  const fields = { transactionDatetime: '2026-12-02T12:00:00', amount: 900, accountId: checking };
  const [rent] = takeIn(member, 'bank', [transaction(plan, { id: 'rent', ...fields })]);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '2' });
  const isOverdue = (day: string): unknown => {
    goTo(member, day);
    return recordOf(member, ruleOfMerchant(member.money, plan) as Rule).subscriptionPaymentOverdue;
  };
  // January 2 is a Saturday. Five days later the payment may still be on its way, and on the sixth
  // day it counts as overdue. The days must be asked in this order, as each call moves the clock.
  expect(['2027-01-07', '2027-01-08'].map(isOverdue)).toEqual([false, true]);
});

test('a payment stays overdue if the member says when the last one will be, and after that day', () => {
  const [rent] = pay('member', -900, ['2026-12-20']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  goTo(member, '2027-01-21');
  const rule = ruleOfMerchant(member.money, plan) as Rule;
  // The end date lies after the missed January 20 but before February 20. It rules out further
  // payments without forgiving the open one, which stays due even after January 25.
  changeRule(member, rule, { ...rule, endDate: '2027-01-25' });
  expect(nextDay()).toBe('2027-01-20');
  goTo(member, '2027-01-28');
  expect(nextDay()).toBe('2027-01-20');
  pay('member', -900, ['2027-01-28']);
  // With the last open payment made and none to follow, the rule is finished.
  expect(recordOf(member, rule).isInactive).toBe(true);
});

test('a check pays the bill that costs as much', () => {
  const [rent] = pay('member', -900, ['2026-12-05']);
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY' });
  goTo(member, '2027-01-07');
  const check = { id: 'check', transactionDatetime: '2027-01-06T12:00:00', amount: 900, accountId: checking };
  // The check has its own merchant name and comes from another account than the first rent. The
  // equal amount, a day after January 5, is what links it to the bill.
  takeIn(member, 'bank', [transaction('Check 1042', check)]);
  expect(nextDay()).toBe('2027-02-05');
});

test('a bill that is marked as paid on two devices is only paid once', () => {
  member = start('2026-12-24', ['by-hand']);
  goTo(member, '2027-01-15');
  const rule = ruleOfMerchant(member.money, 'Lakeline Power') as Rule;
  expect(nextPayment(member, rule)).toBe('2027-01-09');
  payRule(member, rule);
  // The second mark finds nothing overdue. It must not close February 9 as well.
  payRule(member, rule);
  expect(nextPayment(member, rule)).toBe('2027-02-09');
});

test('when a rule is deleted, its name also leaves a payment whose category the member has chosen since', () => {
  const { id = '' } = pay('file', -30, ['2026-12-03'])[0] ?? {};
  const { money } = member;
  const [first = 0, second = 0] = money.categories.flatMap(({ group }) => group).map((part) => part.userCategoryId);
  const rule = { qfDisplayMerchantName: plan, userDisplayMerchantName: 'Club', userSubcategoryId: first };
  addRule(member, { ...rule, labels: [], ignored: true, subscription: false });
  change(member, id, { userSubcategoryId: second });
  deleteRule(member, ruleOfMerchant(money, plan) as Rule);
  // The name and the ignored flag came from the rule and go back to what they were. The category
  // was the member's later choice, so it isn't reset with them.
  expect(transactionOf(member, id)).toMatchObject({
    userDisplayMerchantName: plan,
    ignored: false,
    userSubcategoryId: second,
  });
});

test('when a rule is deleted, a payment that it has changed twice gets the category back that the member chose', () => {
  const { id = '' } = pay('file', -30, ['2026-12-03'])[0] ?? {};
  const [first, own, second] = [necessary.groceries, 2_000_004_001, 2_000_004_002];
  const data = { qfDisplayMerchantName: plan, userDisplayMerchantName: plan, labels: [], ignored: false };
  const rule = addRule(member, { ...data, userSubcategoryId: first });
  change(member, id, { userSubcategoryId: own });
  // Changing the category in the rule overrides the one that the member set in between. That one
  // has to be remembered, because deleting the rule must bring it back rather than the groceries
  // of the first rule.
  changeRule(member, rule, { ...rule, userSubcategoryId: second });
  expect(transactionOf(member, id).userSubcategoryId).toBe(second);
  deleteRule(member, rule);
  expect(transactionOf(member, id).userSubcategoryId).toBe(own);
});

test('a bill whose payment was split costs as much as before', () => {
  const { money } = member;
  // Takes the same view before and after: what two bills cost, the newest payments of the loan,
  // and how many days are reported. A part counted as a payment of its own would change one of
  // these.
  const billed = (): unknown => [
    recordOf(member, ruleOfMerchant(money, 'Beacon Home Lending') as Rule).subscriptionAmount,
    recordOf(member, ruleOfMerchant(money, 'Albany Water') as Rule).subscriptionAmount,
    billOf(member, 'b10427-4')?.subscriptionPayments.slice(0, 2),
    reportedBills(member, '2026-12-24').map(({ days }) => days.length),
  ];
  const before = billed();
  for (const name of ['Beacon Home Lending', 'Albany Water', 'Lakeline Power']) {
    const [newest] = ofMerchant(money, name);
    if (!newest) throw new Error(`There is no payment to ${name}.`);
    const { id, userSubcategoryId, amount, accountIdTo } = newest;
    const part = { userDisplayMerchantName: name, userSubcategoryId, accountIdTo };
    // The two parts add up to the old amount and keep its merchant, category and target account,
    // so together they still stand for one payment.
    split(member, id, [
      { ...part, amount: 11.2 },
      { ...part, amount: amount - 11.2 },
    ]);
  }
  expect(billed()).toEqual(before);
});

test('what a rule says also holds for the payment with which its merchant is recognized as a bill', () => {
  goTo(member, '2027-01-08');
  const [rent] = member.money.transactions.filter(({ merchantName }) => /riverside/i.test(merchantName));
  // This is the payment that completes the pattern. It must carry both the new mark as a bill and
  // the older instruction of the rule to ignore it.
  expect(rent).toMatchObject({ ignored: true, subscription: true });
  expect(rent?.transactionDatetime.slice(0, 10)).toBe('2027-01-08');
});

/**
 * Looks at each main category before its subcategories and takes the first match, so a name used
 * twice gives the earlier one. An unknown name gives 0.
 */
const categoryNamed = (name: string): number =>
  member.money.categories
    .flatMap((main) => [main, ...main.group])
    .find(({ userCategoryName }) => userCategoryName === name)?.userCategoryId ?? 0;

/** Enters a payment in cash to a card or loan, and returns its account. */
function payLender(name: string, amount: number): string {
  // The name must be that of an existing account. The cast hides a miss from the type checker.
  const id = accountId(accountsOf(member).find(({ accountName }) => accountName === name) as Account);
  const category = { userSubcategoryId: categoryNamed('Debt Payments'), userDisplayMerchantName: name };
  const from = { ...blankTransaction, accountId: cashId(member.privateId), accountIdTo: id };
  // The payment is dated today at noon, so a test has to call goTo before this to choose the day.
  add(member, { ...category, ...from, amount, income: false, transactionDatetime: `${dayFromNow(0)}T12:00:00` });
  return id;
}

for (const [lender, category] of [
  ['Beacon Home Lending', 'Home'],
  ['Northway Auto Finance', 'Transportation'],
] as const)
  test(`a payment to ${lender} settles its bill also in the category ${category}`, () => {
    const [{ id = '', accountIdTo = '' } = {}] = ofMerchant(member.money, lender);
    const bills = (): unknown[] => [
      recordOf(member, ruleOfMerchant(member.money, lender) as Rule).subscriptionNextPaymentDate,
      billOf(member, accountIdTo)?.subscriptionNextPaymentDate,
    ];
    const before = bills();
    // Removes both signs of a debt payment, the category and the target account. The rule and the
    // account must still agree that December is paid.
    change(member, id, { userSubcategoryId: categoryNamed(category), accountIdTo: '' });
    // Without this, two missing dates would also be equal before and after.
    expect(before).toEqual([expect.stringMatching('2027-01'), expect.stringMatching('2027-01')]);
    expect(bills()).toEqual(before);
  });

// The 600 is less than the mortgage payment of 980, which stays due in full instead of dropping to
// 380. Likewise 50 leaves the card's 85 for January 6, while 90 covers it and moves the date to
// February 6.
for (const [account, amount, day, left, due] of [
  ['Beacon Home Lending', 600, '2026-12-24', 980, '2027-01-03'],
  ['Harbor Rewards Card', 50, '2026-12-24', 85, '2027-01-06'],
  ['Harbor Rewards Card', 90, '2026-12-30', 85, '2027-02-06'],
] as const)
  test(`after $${amount} for ${account} on ${day}, the next payment is $${left} on ${due}`, () => {
    goTo(member, day);
    const rule = ruleOfMerchant(member.money, account);
    // The extra money comes from cash. The bill must keep the account that usually pays it.
    const payer = () => rule && recordOf(member, rule).subscriptionEffectiveAccountId;
    const before = payer();
    const id = payLender(account, amount);
    const bill = billOf(member, id);
    expect([bill?.subscriptionNextPaymentDate, amountDue(bill ?? {})]).toEqual([due, left]);
    expect(amountDue(rule ? recordOf(member, rule) : (bill ?? {}))).toBe(left);
    expect(payer()).toBe(before);
  });

test('extra payments that are together as high as a usual one don’t replace it', () => {
  goTo(member, '2027-01-05');
  payLender('Northway Auto Finance', 150);
  goTo(member, '2027-01-20');
  payLender('Northway Auto Finance', 150);
  // The two payments make 300, close to the usual 312, but they came on separate days before
  // January 23. The regular payment must still be announced in full.
  expect(billsUntil(member, '2027-01-31')).toContain('Northway Auto Finance: $312.00 is due on Jan 23.');
});

test('a rule leaves the category of paired transfers alone, and changes nothing if it is refused', () => {
  const { money } = member;
  const name = 'Monthly savings';
  const rule = { qfDisplayMerchantName: name, userDisplayMerchantName: name, subscription: false, ignored: false };
  const add = (): Rule => addRule(member, { ...rule, userSubcategoryId: categoryNamed('Groceries'), labels: ['New'] });
  const added = add();
  goTo(member, '2027-01-20');
  const transfers = ofMerchant(money, name);
  // Makes sure that a transfer made after the rule was added is among those checked. The rule asks
  // for groceries, yet all of them stay transfers.
  expect(transfers[0]?.transactionDatetime).toMatch('2027-01-20');
  expect(new Set(transfers.map((transfer) => transfer.userCategoryName))).toEqual(new Set(['Transfers']));
  deleteRule(member, added);

  const [transfer] = ofMerchant(money, name);
  const goal = money.goals.find(({ id }) => id === transfer?.goalId);
  if (!transfer || !goal) throw new Error('The sample member no longer saves for a goal');
  // Once the pair is dissolved, the transfer is no longer protected from the rule, which would now
  // move it out of the goal.
  unpair(member, transfer);
  // Once all of it was taken out, the goal can't lose this transfer.
  note(member, goal, 'Spent', { amount: savedFor(member, goal) / 100, isAddToGoal: false, day: '2027-01-20' });
  // A full copy before the attempt. The refusal comes from a single payment, and by then neither
  // the rule, nor the label, nor changes to other transfers may have been kept.
  const state = structuredClone(money);
  expect(add).toThrow('There is only $0.00 in this goal.');
  expect(money).toEqual(state);
});
