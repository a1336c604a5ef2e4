/*
 * Moves a sample member's clock from December 24, 2026 to later days and checks what that brings:
 * transactions, balances, bills, credit reports, mails and achievements. The tests set up a member
 * with begin or start, change its data directly or through the app's functions, call look to move
 * the clock, and then read the results. The member is changed in place, so the order of those
 * calls matters, and a reference run needs a member of its own. Mails are read from state.outbox,
 * which belongs to the shared state and not to the member. Amounts that members enter are in
 * dollars, while balances and Credit Builder payments are in cents.
 */
import { expect, test } from '@playwright/test';
import { addAccount, findAccount } from '../accounts/linking.ts';
import { dayFromNow, monthFromNow } from '../core/clock.ts';
import { achievements, noteCheckIn } from '../credit/achievements.ts';
import { reportingGroups } from '../credit/reported-bills.ts';
import { variables } from '../credit/score-variables.ts';
import { accountId, accountsOf, closedLoans, openLoans, setPayment } from '../figures/account.ts';
import { setBalance } from '../figures/balance-changes.ts';
import { balance, reportedBalance } from '../figures/balances.ts';
import { overdue, planAutopay } from '../figures/credit-account.ts';
import { dayOf, spent, sums } from '../figures/spending.ts';
import { memberNamed } from '../handlers/ask-as.ts';
import { billOf, changeBill } from '../money/bills.ts';
import { goalRecord } from '../money/goals.ts';
import { add } from '../money/intake.ts';
import { recordOf } from '../money/recurring.ts';
import { makeRecurring } from '../money/rules.ts';
import { cardOf, order } from '../people/billing.ts';
import { landingOf } from '../people/landing.ts';
import { signOnOf } from '../people/sign-on.ts';
import { roles } from '../records/money-categories.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import { type Member, state } from '../state.ts';

/** Looks at the member's data on these days. */
function look(member: Member, ...days: string[]): Member {
  // The days are visited in the order given, on the same object, which is also returned so that a
  // call can be nested in an expectation. A day may lie before the previous one or be the same.
  for (const day of days) goTo(member, day);
  return member;
}

function begin(name = 'member'): Member {
  // The start day itself is looked at as well, so whatever it brings is already there before a
  // test takes its first values.
  start('2026-12-24');
  return look(memberNamed(name), '2026-12-24');
}

/** A payment to a debt, as the member enters it. */
const payment = {
  ...blankTransaction,
  transactionDatetime: '2026-12-24T12:00:00',
  userDisplayMerchantName: 'By hand',
  userSubcategoryId: roles.debt,
  accountId: 'b10427-checking',
};

/**
 * Date.UTC counts months from 0, so 11 is December, and days past the 31st roll over: i = 7 gives
 * 2027-01-01, and daily(60) ends on 2027-02-22. Working in UTC keeps toISOString from landing on a
 * neighbouring day in other time zones.
 */
const daily = (count: number): string[] =>
  Array.from({ length: count }, (_, i) => new Date(Date.UTC(2026, 11, 25 + i)).toISOString().slice(0, 10));
/**
 * Bank accounts count as positive and the others as debts. Moving $100 from checking to savings,
 * or using it to repay a card in the list, therefore leaves the sum unchanged.
 */
const worth = (member: Member, ids: string[]): number =>
  accountsOf(member)
    .filter((account) => ids.includes(accountId(account)))
    .reduce((sum, account) => sum + (account.Key === 'bank' ? 1 : -1) * balance(member, account), 0);
/**
 * Days are compared as YYYY-MM-DD strings, whose alphabetical order is that of the calendar. The
 * default is the day after the start, which leaves out what the sample came with.
 */
const since = (member: Member, day = '2026-12-25') => member.money.transactions.filter((one) => dayOf(one) >= day);

for (const email of ['member', 'monthly'])
  test(`two months at once are the same as day by day (${email})`, () => {
    const days = daily(60);
    const first = begin(email);
    // The copy has to be taken before either member moves on. It then goes through 60 single days,
    // while the first one jumps straight to the last of them.
    const often = look(structuredClone(first), ...days);
    expect(look(first, days.at(-1) ?? '')).toEqual(often);
    // Two members without new transactions would be equal too, so this makes sure that something
    // has happened.
    expect(since(often).length).toBeGreaterThan(60);
    // If the clock goes back and forth, nothing happens twice.
    expect(look(often, '2026-12-28', days.at(-1) ?? '').money.transactions).toHaveLength(
      often.money.transactions.length,
    );
  });

test('the balances change by exactly what came in and went out', () => {
  const member = begin();
  const own = ['b10427-checking', 'b10427-savings', 'b10427-1', 'b10427-2'];
  const credit = member.creditBuilder.account;
  const before = worth(member, own);
  look(member, '2027-03-31');
  // The transactions come in the opposite order of the account's payments, hence the reverse.
  // Payments dated on the start day or on the last day are not expected among them.
  expect(
    since(member)
      .filter(({ merchantName }) => merchantName.startsWith('QUILLFIN'))
      .map(spent),
  ).toEqual(
    credit?.payments.flatMap(({ day, cents }) => (day > '2026-12-24' && day < '2027-03-31' ? cents : [])).reverse(),
  );
  // A payment to one of the member's own accounts moves money without changing the total. What
  // remains is money that came in or went out; spent is positive for money going out, so the worth
  // must change by the negative sum.
  const outside = since(member).filter(({ accountIdTo }) => !own.includes(accountIdTo ?? ''));
  expect(worth(member, own) - before).toBe(-outside.reduce((sum, one) => sum + spent(one), 0));
  // What the member ignores stays ignored.
  expect(sums(member, since(member, '2027-03-01')).expenses).toBeLessThan(350_000);
});

test('a broken link brings nothing, and the missed days once it is repaired', () => {
  const id = 'b10427-checking';
  const ids = (member: Member): string[] =>
    since(member)
      .filter(({ accountId }) => accountId === id)
      .map((one) => `${one.id} ${one.amount}`);
  // The yardstick is a member whose link never broke. Comparing ids with amounts shows a
  // transaction that is missing, doubled or changed.
  const always = ids(look(begin(), '2027-02-12'));

  const member = begin();
  const [, link] = findAccount(member, id);
  link.connectLinkExpired = true;
  look(member, '2027-01-15', '2027-02-12');
  expect(ids(member)).toEqual([]);
  // Payments can't be seen while the link is broken, so their absence must not make the bill
  // overdue.
  expect(billOf(member, 'b10427-4')?.subscriptionPaymentOverdue).toBe(false);
  link.connectLinkExpired = false;
  // The clock already stands on this day. Looking again must still fetch the missed days, even
  // though no time has passed since the last look.
  look(member, '2027-02-12');
  expect(ids(member)).toEqual(always);
  expect(billOf(member, 'b10427-4')?.subscriptionPaymentOverdue).toBe(false);
});

test('after the last day of Premium nothing arrives, and the next plan brings what is missing, once', () => {
  const known = (member: Member) => [
    since(member).map(({ id, amount }) => [id, amount]),
    accountsOf(member).map((account) => balance(member, account)),
  ];
  // This member keeps the plan all along and shows what the other one must have in the end.
  const always = look(begin('monthly'), '2027-03-05');

  const member = begin('monthly');
  Object.assign(member.billing.plan ?? {}, { cancelled: true });
  for (const rule of member.money.rules) rule.subscriptionAlertEmail = true;
  member.privateInfo.selectedLandingPage = 'Credit Report';
  look(member, '2027-01-05');
  // splice(0) empties the outbox while reading it. The later check for reminders therefore sees
  // just the mails sent after this point.
  expect(state.outbox.splice(0).some(({ text }) => text.includes('is due on'))).toBe(true);
  look(member, '2027-03-04');
  // Transactions the member created may still appear; those from elsewhere must stop.
  expect(since(member, '2027-01-05').filter(({ userCreated }) => !userCreated)).toEqual([]);
  expect(state.outbox.filter(({ text }) => text.includes('is due on'))).toEqual([]);
  // The chosen landing page is ignored without a plan but not forgotten: it applies again after
  // the order below.
  expect(landingOf(member)).toBeUndefined();
  // Until updates go on, members can type the balances themselves.
  setBalance(member, 'b10871-checking', 100);

  const card = cardOf(member, 'pm_sample_4242_1230');
  order(member, { requestId: '', nickname: 'premium-by-month', any_group: true, card });
  // known includes the balances, so the one typed in by hand has to give way to what the bank's
  // transactions lead to.
  expect(known(look(member, '2027-03-05'))).toEqual(known(always));
  expect(landingOf(member)).toBe('/credit-report');
});

test('bills are only reported with Premium, and what was reported stays', () => {
  const member = start('2026-12-24', ['basic']);
  // A function, because the groups must be worked out anew after the clock has moved.
  const counts = () => reportingGroups(member).pausedAccounts.map((bill) => bill.totalOnTimePayments);
  const before = counts();
  // Without this, two empty lists would pass as unchanged.
  expect(before).toHaveLength(2);
  look(member, '2027-02-28');
  expect(counts()).toEqual(before);
});

test('once the banks are no longer asked, the app knows since when transactions are missing', () => {
  const member = start('2026-12-24', ['basic']);
  // Null means that nothing is missing. It holds on the start day even without Premium, and still
  // holds in February for the member whose bank keeps being asked.
  expect(signOnOf(member).last_synced).toBeNull();
  expect(signOnOf(look(member, '2027-02-28')).last_synced).toBe('2026-12-24');
  expect(signOnOf(look(begin(), '2027-02-28')).last_synced).toBeNull();
});

test('the transfer that a rule has created in advance counts once, as the one of the bank', () => {
  const member = begin();
  const transfer = member.money.transactions.find((one) => one.goalId === 1 && one.userCategoryId === roles.transfer);
  const [goal] = member.money.goals;
  if (!transfer || !goal) throw new Error('The sample has no transfer to a goal');
  makeRecurring(member, transfer, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  // makeRecurring puts the new rule at the end of the list, which is where it is picked up here.
  Object.assign(member.money.rules.at(-1) ?? {}, { subscriptionCreateTransactions: true });
  // Saved amounts are in cents. The transfer of January 20 adds 150, from 11,100 to 11,250, and
  // the one of February 20 another 150. If the created transfer and the bank's both counted,
  // January 20 would already show 11,400. On the day of a transfer, the upcoming one is already
  // next month's.
  for (const [day, saved, next] of [
    ['2027-01-19', 11_100, '2027-01-20'],
    ['2027-01-20', 11_250, '2027-02-20'],
    ['2027-02-25', 11_400, '2027-03-20'],
  ] as const) {
    const { currentAmount, upcoming } = goalRecord(look(member, day), goal);
    expect([currentAmount, upcoming && dayOf(upcoming)]).toEqual([saved, next]);
  }
});

/** What three payments of $126 repay of the Summit Personal Loan, in cents. The rest is interest. */
const threePayments = 32_460;

test('each month brings a credit report, with a score and an alert about it', () => {
  const member = look(begin(), '2027-03-05');
  const days = ['2027-03-01', '2027-02-01', '2027-01-01'];
  // Scores are listed with the newest first, one for the first day of each month.
  expect(member.scores.slice(0, 3).map(({ day }) => day)).toEqual(days);
  const events = member.events.flatMap(({ scoreChange }) => scoreChange?.to ?? []);
  expect(member.scores.slice(0, 3)).toMatchObject(events.slice(0, 3));
  const late = accountsOf(member).find(({ accountName }) => accountName === 'Summit Personal Loan');
  // The history starts with the latest report. The three new ones add a 1 each, because the usual
  // payments cover their own month but not the one that was missed. The debt still falls, from
  // 231,000 to 198,540 cents.
  expect(late?.payStatusHistory).toMatch(/^11111C/);
  expect(late && balance(member, late)).toBe(231_000 - threePayments);
});

test('members who pay what they missed, beside the usual payment, are on time again', () => {
  const member = look(begin(), '2027-01-05');
  const loan = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan');
  if (!loan) throw new Error('The sample has no late loan');
  // This comes on top of the usual payment and makes up for the missed one. The report of January
  // 1 is already out and keeps its 1, so the history begins with C for March and February,
  // followed by the older 1s.
  add(member, { ...payment, transactionDatetime: '2027-01-05T12:00:00', amount: 126, accountIdTo: accountId(loan) });
  look(member, '2027-03-05');
  expect(loan.payStatusHistory).toMatch(/^CC111C/);
  expect(loan).toMatchObject({ amountPastDue: 0, payStatus: 'On-Time' });
  // Less is owed, so there is less interest.
  expect(balance(member, loan)).toBeLessThan(231_000 - 12_600 - threePayments);
});

test('without a linked bank, the report knows what the member has entered', () => {
  // Each call begins with a fresh member, so the two runs don't affect each other. The payments
  // must be entered before the clock reaches January 1, when the report is made.
  const reported = (amounts: Record<string, number> = {}) => {
    const member = begin('sharer');
    for (const loan of openLoans(member)) {
      const amount = amounts[loan.accountName];
      if (amount) add(member, { ...payment, accountId: 'b10562-checking', amount, accountIdTo: accountId(loan) });
    }
    const loans = openLoans(look(member, '2027-01-01'));
    const find = (name: string) => loans.find(({ accountName }) => accountName === name);
    const card = find('Harbor Rewards Card');
    return { late: find('Summit Personal Loan')?.amountPastDue, owed: card && reportedBalance(member, card) };
  };
  const { late, owed = 0 } = reported();
  expect(late).toBe(126);
  // The $126 clears what was overdue, and the $600 lowers the reported card balance by 60,000
  // cents compared with the run without payments.
  expect(reported({ 'Summit Personal Loan': 126, 'Harbor Rewards Card': 600 })).toEqual({
    late: 0,
    owed: owed - 60_000,
  });
});

// Both ways add up to 138, so the outcome must not depend on how the sum is split.
for (const [way, payments] of [
  ['at once', { '2026-12-24': 138 }],
  ['monthly', { '2026-12-24': 50, '2027-01-05': 50, '2027-02-05': 38 }],
] as const)
  test(`a collection ends once the member has paid three quarters of it (${way})`, () => {
    const member = begin();
    const debt = openLoans(member).find(({ Key }) => Key === 'collections');
    if (!debt) throw new Error('The sample has no collection');
    for (const [day, amount] of Object.entries(payments)) {
      look(member, day);
      // Checked before each payment: what was paid so far must not have closed the collection.
      // toContain compares by identity, so the debt has to remain the same object when it moves to
      // the closed loans.
      expect(openLoans(member)).toContain(debt);
      add(member, { ...payment, transactionDatetime: `${day}T12:00:00`, amount, accountIdTo: accountId(debt) });
    }
    look(member, monthFromNow(1));
    expect(closedLoans(member)).toContain(debt);
    expect(debt).toMatchObject({ amountPastDue: 0, payStatus: 'Paid collection' });
  });

test('autopay pays only what other payments leave of the minimum', () => {
  const member = begin();
  const { account } = member.creditBuilder;
  if (!account) throw new Error('The sample member has no credit account');
  // Looked up anew each time, since planAutopay changes the planned payments.
  const next = () => account.payments.find(({ auto, day }) => auto && day > '2026-12-24');
  planAutopay(account);
  expect(next()).toMatchObject({ cents: 2_500, day: '2026-12-28' });
  account.payments.push({ id: 'own', day: '2026-12-26', cents: 1_000 });
  // A payment added by hand doesn't change the plan by itself. Planning again must replace the
  // planned amount: 2,500 less the member's own 1,000 leaves 1,500.
  planAutopay(account);
  expect(next()).toMatchObject({ cents: 1_500 });
});

test('what is missing on Credit Builder stays due until it is paid, and the reports say so', () => {
  const member = begin();
  const { account } = member.creditBuilder;
  const loan = openLoans(member).find(({ isCreditBuilderReportAccount }) => isCreditBuilderReportAccount);
  if (!account || !loan) throw new Error('The sample member has no credit account');
  // $29.00 were on the statement of December 14, and $41.99 on the next one.
  account.autopay.on = false;
  // Switching autopay off is not enough: planning again takes out the payment that was already
  // scheduled.
  planAutopay(account);
  look(member, '2027-01-08');
  // On the due day itself nothing is overdue yet; that begins the day after, counted since the due
  // day.
  expect(overdue(account)).toBeNull();
  look(member, '2027-01-09');
  expect(overdue(account)).toEqual({ cents: 2_500, since: '2027-01-08' });
  look(member, '2027-02-01');
  // On February 1 the amount has been due for 24 days, so it is past due but still on time. By
  // March 1 it is 52 days, which makes it 30 days late. The loan carries dollars where overdue
  // gives cents.
  expect(loan).toMatchObject({ amountPastDue: 25, payStatus: 'On-Time', pastDueSince: '2027-01-08' });
  look(member, '2027-03-01');
  expect(overdue(account)).toEqual({ cents: 4_199, since: '2027-01-08' });
  expect(loan).toMatchObject({ amountPastDue: 41.99, payStatus: 'Late 30 Days', pastDueSince: '2027-01-08' });
  // The 2,500 cents settle what was due on January 8. Of the 4,199 that leaves 1,699, and the date
  // moves on to February 8.
  account.payments.push({ id: 'late', day: '2027-03-01', cents: 2_500 });
  // The oldest amount is paid first.
  expect(overdue(account)).toEqual({ cents: 1_699, since: '2027-02-08' });
  account.payments.push({ id: 'rest', day: '2027-03-02', cents: 1_699 });
  look(member, '2027-04-01');
  expect(loan).toMatchObject({ amountPastDue: 0, payStatus: 'On-Time' });
  // From the newest: April is current again, March was late, February and January were on time.
  expect(loan.payStatusHistory).toMatch(/^C1CC/);
});

test('a repaid loan is closed by the next report, and what it did to the score stays', () => {
  const member = look(begin(), '2028-07-31');
  const loan = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan');
  const late = () => variables.no_of_late_payments.parts(member, dayFromNow(0)).length;
  const before = late();
  // Zero late payments before and after would prove nothing.
  expect(before).toBeGreaterThan(0);
  look(member, '2028-08-01');
  expect(openLoans(member)).not.toContain(loan);
  expect(closedLoans(member)).toContain(loan);
  expect(loan?.dateClosed).toBe('Aug 1, 2028');
  expect(late()).toBe(before);
  expect(member.events.find(({ tradelineId }) => tradelineId === loan?.tradeLineLogicalId)?.title).toBe(
    'Loan paid off',
  );
});

test('bills end when their loan is repaid, and when a merchant is no longer paid', () => {
  const member = begin();
  const rename = member.money.rules.find((rule) => rule.qfDisplayMerchantName === 'Plume Music');
  const names = { qfDisplayMerchantName: 'Cancelled', userDisplayMerchantName: 'Cancelled' };
  Object.assign(rename ?? {}, { ...names, settledUntil: '2026-12-24' });
  // Undefined would mean that the rule is gone, null that it is still there but expects no further
  // payment. The expectations below tell the two apart.
  const next = (): (string | null | undefined)[] =>
    ['Northway Auto Finance', 'Summit Personal Loan', 'Cancelled'].map((name) => {
      const rule = member.money.rules.find((one) => one.qfDisplayMerchantName === name);
      return rule && recordOf(member, rule).subscriptionNextPaymentDate;
    });
  look(member, '2027-01-28');
  // A payment that fails to appear doesn't end the bill at once: a month later it still waits for
  // December 26, and by the end of March it has no next date.
  expect(next()).toEqual(['2027-02-23', '2027-02-28', '2026-12-26']);
  look(member, '2027-03-28');
  expect(next()).toEqual(['2027-04-23', '2027-04-28', null]);
  look(member, '2030-12-24');
  expect(next()).toEqual([null, null, null]);
  expect(billOf(member, 'b10427-5')).toBeNull();
  expect(
    since(member, '2030-11-01').filter(
      (one) => one.userCategoryId === roles.debt && /AUTO|PERSONAL/.test(one.merchantName),
    ),
  ).toEqual([]);
});

test('a card that isn’t used has nothing to pay', () => {
  const member = begin();
  const card = addAccount(member, { requestId: '', name: 'Spare card', qfLoanType: 'Credit Card', balance: 40 });
  setPayment(card, 4_000);
  // The $40 payment brings the balance of $40 down to zero, so the card has no debt from the
  // start.
  add(member, { ...payment, amount: 40, accountIdTo: accountId(card) });
  // Looks at the current day again, so that the payment just added is taken into account before
  // the bill is read.
  const bill = () => billOf(look(member, dayFromNow(0)), accountId(card));
  expect(bill()?.subscriptionNextPaymentDate).toBe('2027-01-24');
  look(member, '2027-03-10');
  // The due date keeps moving on by a month although there is nothing to pay.
  expect(bill()).toMatchObject({ subscriptionNextPaymentDate: '2027-03-24', subscriptionStatementBalance: 0 });
});

test('achievements stay on the day they were reached, and new ones follow', () => {
  const reached = (member: Member) => {
    const { newEvents, oldEvents } = achievements(member).events;
    return [...newEvents, ...oldEvents].map(({ displayName, date }) => `${date} ${displayName}`);
  };
  const member = begin();
  const before = reached(member);
  expect(before).toContain('2026-12-15 6 Months of Checking In');
  // The check-ins fall into three successive calendar months. The 47 days between the last two
  // don't break the series, and the nine months are dated March 15, when they were reached, not
  // March 20. The later check-ins skip April and June, which does break it.
  for (const day of ['2027-01-31', '2027-02-01', '2027-03-20']) noteCheckIn(look(member, day));
  const after = reached(look(member, '2027-04-24'));
  // New achievements go in front, so the earlier ones must be found unchanged at the end of the
  // list.
  expect(after.slice(-before.length)).toEqual(before);
  expect(after.slice(0, -before.length)).toEqual([
    '2027-03-15 9 Months of Checking In',
    '2027-02-01 Credit Use Below 10%',
  ]);

  // A member who stays away for a month begins anew.
  for (const day of ['2027-05-24', '2027-07-01', '2027-08-20']) noteCheckIn(look(member, day));
  expect(reached(member)).toEqual(after);
});

test('members are reminded of a bill as many days ahead as they chose', () => {
  const member = begin();
  const power = member.money.rules.find(({ qfDisplayMerchantName }) => qfDisplayMerchantName === 'Lakeline Power');
  Object.assign(power ?? {}, { subscriptionAlertDaysPrior: 7, subscriptionAlertEmail: true });
  const pay = member.money.rules.find(({ qfDisplayMerchantName }) => qfDisplayMerchantName === 'Fieldstone Studio');
  const byMail = { subscriptionSendReminder: true, subscriptionAlertEmail: true };
  Object.assign(pay ?? {}, byMail);
  const card = accountsOf(member).find(({ accountName }) => accountName === 'Harbor Rewards Card');
  changeBill(member, card?.budgetingId ?? '', byMail);
  // Picks the reminders out of the mails by their wording. The full list is compared below, so a
  // second reminder for the same bill would show, as would one left from another test.
  const mails = () =>
    state.outbox.flatMap(({ kind, text }) => (kind === 'mail' && / (?:due|expected) on /.test(text) ? text : []));
  look(member, '2027-01-01');
  // Seven days before January 9 is January 2, so on January 1 it is still too early.
  expect(mails()).not.toContainEqual(expect.stringContaining('Lakeline Power'));
  look(member, '2027-01-02', '2027-01-09');
  expect(mails().reverse()).toEqual([
    '$2,425.00 from Fieldstone Studio is expected on Jan 5.',
    'Lakeline Power: $118.42 is due on Jan 9.',
    'Harbor Rewards Card: payment due on Jan 6. Statement balance: $958.63. Minimum: about $85.00 (our estimate).',
  ]);
});

test('each credit report brings an email with the tasks, and the links of older ones still work', () => {
  const member = begin();
  member.snapshot = true;
  look(member, '2027-03-05');
  const links = state.outbox.flatMap(({ text, link }) => (text.includes('Quillstride Snapshot') && link ? link : []));
  // One for each report between the start and March 5: those of January, February and March.
  expect(links).toHaveLength(3);
  const tokens = links.map((link) => new URLSearchParams(link.split('?')[1]).get('token'));
  // The links share a single token, the one the member still has, which is why a new mail doesn't
  // make the older links useless.
  expect(new Set(tokens)).toEqual(new Set([member.programme.mail?.token]));
});
