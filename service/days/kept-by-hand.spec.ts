/*
 * Plays through months of a member's bookkeeping and checks that typed entries, imported files,
 * bank data and the credit report end in one set of figures. The tests share a pattern: build a
 * member, move the clock with `goTo`, enter, import, link or match something, then read balances,
 * bills, spending or net worth. Several run the same story twice, with and without the step under
 * test, and demand equal results. Order carries meaning throughout, because a balance typed or
 * reported before an entry is treated differently from one that comes after it. `balance`,
 * `income`, `spending` and `netWorth` give cents, whereas entries, imported lines and the balances
 * of new accounts are in dollars.
 */
import { expect, test } from '@playwright/test';
import { shiftDays } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import type { NewTransaction, Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { addAccount, findAccount, keepManually, match, unsync } from '../accounts/linking.ts';
import { addHolding } from '../accounts/portfolio.ts';
import { accountId, accountsOf, openLoans, setPayment } from '../figures/account.ts';
import { setBalance } from '../figures/balance-changes.ts';
import { balance } from '../figures/balances.ts';
import { dayOf, income, spending } from '../figures/spending.ts';
import { netWorth } from '../figures/worth.ts';
import { draftAmounts } from '../money/budget-draft.ts';
import { budgetMonth } from '../money/budget-month.ts';
import { billOf } from '../money/bills.ts';
import { importFile } from '../money/import.ts';
import { askAs, memberNamed } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { add, edit } from '../money/intake.ts';
import { recordOf } from '../money/recurring.ts';
import { addRule, makeRecurring } from '../money/rules.ts';
import { remove } from '../money/transactions.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { cashId } from '../seed/money.ts';
import type { Member } from '../state.ts';
import { blankTransaction, finishSync, goTo, link, linkAndSync, start, startUnlinked } from '../sample/test-steps.ts';
import { billsUntil, overdueBills } from './reminders.ts';
import { reported } from './reported.ts';

// Members keep an account by hand or by files until they link its bank. Their figures then have to be those of the bank.

const bank = 'b-lakeside-0';
/**
 * Both are ISO days, so they can be compared as text, as in `day < linkedOn` below. Keeping by
 * hand ends the day before `linkedOn`; the comparison of figures runs on to `today`, so that it
 * also covers weeks in which the bank alone reports.
 */
const [linkedOn, today] = ['2027-02-11', '2027-03-25'];

/** Adds the account that is kept by hand. */
const addChecking = (member: Member, balance = 1_000): Account =>
  addAccount(member, { name: 'My Checking', qfLoanType: 'Bank Account', balance, requestId: '' });

/** Imports lines with a date, a text and an amount. */
function importInto(member: Member, account: string, lines: string[]): void {
  // Amounts in the lines are signed dollars: money that leaves the account has a minus. With
  // `preview` off, the lines are really taken in.
  importFile(member, ['Date,Description,Amount', ...lines].join('\n'), {
    preview: false,
    account_map: { '': account },
    existing_duplicates_bypass: true,
  });
  // Callers read bills and balances directly after an import, often without moving the clock
  // first, so the derived figures have to be brought up to date here.
  upToDate(member);
}

/**
 * Gives eight numbers, income and spending in turn for four months. One `toEqual` on them
 * therefore shows an amount that was counted twice, lost, or put in a neighbouring month.
 */
const figures = (member: Member): number[] =>
  ['2026-12', '2027-01', '2027-02', '2027-03'].flatMap((month) => {
    // Day 31 serves for February too: as text, 2027-02-31 sorts after 2027-02-28 and before
    // 2027-03-01, so the bound takes in the whole month and nothing of the next.
    const period = { from: `${month}-01`, to: `${month}-31` };
    return [income(member, period), spending(member, period)];
  });

/** Enters something that happened on a day: a transfer, unless `entry` says something else. */
const enterOn = (
  member: Member,
  day: string,
  entry: Pick<NewTransaction, 'amount' | 'accountId'> & Partial<NewTransaction>,
): TransactionRecord =>
  add(member, {
    ...blankTransaction,
    transactionDatetime: `${day}T12:00:00`,
    userDisplayMerchantName: 'Transfer',
    userSubcategoryId: roles.transfer,
    ...entry,
  });

/** What members do on a day to keep an account, given all that its bank will report. */
const ways: Record<string, (member: Member, account: string, day: string, all: TransactionRecord[]) => void> = {
  'entered a day late and under another name': (member, account, day, all) => {
    // Takes the bank's transactions of the day before and enters them with today's date. One that
    // the bank has on 2027-01-14 is entered for 2027-01-15 as "Something", so that day and name
    // both differ and just the amount, direction and category are left to recognise it by.
    for (const { amount, income, qfDisplaySubcategoryId } of all.filter((one) => dayOf(one) === shiftDays(day, -1)))
      enterOn(member, day, {
        amount,
        income,
        userDisplayMerchantName: 'Something',
        userSubcategoryId: qfDisplaySubcategoryId,
        accountId: account,
      });
  },
  'imported from files that overlap and shorten the names': (member, account, day, all) => {
    // Two files are imported in the whole period. What happens after 2027-02-08 is in neither of
    // them and can come from the bank alone.
    if (!['2027-01-15', '2027-02-08'].includes(day)) return;
    // A file goes back 40 days. The one of 2027-01-15 takes days after 2026-12-06, the one of
    // 2027-02-08 days after 2026-12-30, so 2026-12-31 to 2027-01-15 are in both. Dropping capital
    // vowels turns a name like CORNER into CRNR, which means that the bank's names can't be found
    // again by equal text.
    const lines = all
      .filter((one) => dayOf(one) > shiftDays(day, -40) && dayOf(one) <= day)
      .map((one) => `${dayOf(one)},${one.merchantName.replace(/[AEIOU]/g, '')},${one.income ? '' : '-'}${one.amount}`);
    importInto(member, account, lines);
  },
};

// The two endings need different orders: a deletion has to come before the bank is linked, and a
// match can only be made once the bank's account is there. Both must leave the older purchases
// from the file with the bank's categories.
for (const end of ['matched', 'deleted'])
  test(`bills and older purchases get the bank’s names and categories if the account with its files is ${end}`, () => {
    const member = startUnlinked();
    const added = addChecking(member);
    goTo(member, '2027-01-10');
    // The file reaches back to October and writes CT where the bank writes COURT. The rent and the
    // bills thus start under slightly different names than the bank uses.
    const lines = reported(member, bank, '2026-10-01', '2027-01-10').map(
      (one) => `${dayOf(one)},${one.merchantName.replace('COURT', 'CT')},${one.income ? '' : '-'}${one.amount}`,
    );
    importInto(member, accountId(added), lines);
    const { money } = member;
    // Rules without an amount drop out through the empty array. `sort` without a comparison orders
    // the numbers as text, 1150 before 65, which does no harm here because both lists that are
    // compared are sorted the same way.
    const bills = (): number[] => money.rules.flatMap((rule) => recordOf(member, rule).subscriptionAmount ?? []).sort();
    const before = bills();
    goTo(member, linkedOn);
    if (end === 'deleted') askAs(member)('DELETE budgeting/accounts/:id', {}, { id: accountId(added) });
    linkAndSync(member);
    if (end === 'matched') match(member, [{ budgetingId: bank, tradeLineLogicalId: accountId(added) }]);
    // After the deletion, the bank's bills are there besides those of the files.
    if (end === 'matched') expect(bills()).toEqual(before);
    // The rent is found by its amount, since its name may have changed on the way. The set makes
    // the number of payments irrelevant, but it still fails if none is found: an empty set doesn't
    // equal one with "Home".
    const rent = money.transactions.filter(({ amount }) => amount === 1_150).map((one) => one.userCategoryName);
    expect(new Set(rent)).toEqual(new Set(['Home']));
  });

// Each way of keeping the account is tried with both orders of matching and syncing, which makes
// four tests. What was kept by hand has to be recognised whether the bank's transactions come in
// after the match or are already there when it is made.
for (const [what, keep] of Object.entries(ways))
  for (const is_early of [true, false])
    test(`what was ${what} counts once if its account is matched ${is_early ? 'before' : 'after'} the bank's transactions arrive`, () => {
      // The yardstick is a member who had the bank linked from the start and never typed anything.
      // Its figures are what the other member has to reach, and `reported` supplies the
      // transactions that are retyped or put into files.
      const linked = startUnlinked();
      link(linked);
      finishSync(linked);
      goTo(linked, today);
      const [expected, all] = [figures(linked), reported(linked, bank, '2026-12-25', today)];

      const member = startUnlinked();
      const account = accountId(addChecking(member));
      // Walks day by day, as a member would, so that each entry or import happens on its own date.
      // On `linkedOn` the clock still moves, but nothing more is kept by hand.
      for (const day of steps({ from: '2026-12-26', to: linkedOn })) {
        goTo(member, day);
        if (day < linkedOn) keep(member, account, day, all);
      }
      // Reads the assets of a past day. The value is taken before linking and again at the end, so
      // the bank's data may not rewrite what the account held on 2027-01-31.
      const worth = (): number => netWorth(member, '2027-01-31').assets;
      const before = worth();
      link(member);
      if (!is_early) finishSync(member);
      // If `is_early`, the match happens between `link` and the first `finishSync`, while the
      // bank's transactions are still on their way. Otherwise they have arrived and the sync below
      // is a second one.
      match(member, [{ budgetingId: bank, tradeLineLogicalId: account }]);
      finishSync(member);
      goTo(member, today);
      expect(figures(member)).toEqual(expected);
      expect(worth()).toBe(before);
    });

// The fourth value is what must count on top of the bank's figures, in cents. Two entries of $75
// give 15,000. Of $18.92 and $47.65 just the first remains, 1,892, so the second has to be taken
// for a purchase that the bank reports as well. The lesson of $31 stays in full, 3,100, although
// the bank has a purchase that costs nearly as much.
for (const [what, category, typed, cash, recurring] of [
  // Here, the member has also paid by card on other days.
  ['greenleaf market', 'Groceries', { '2027-01-11': 75, '2027-01-25': 75 }, 15_000],
  // The bank has both amounts in other categories, but low prices are often equal by chance.
  ['things from a superstore', 'Groceries', { '2027-01-16': 18.92, '2027-01-26': 47.65 }, 1_892],
  // The bank has a single purchase for $31.50 that day.
  [
    'a monthly piano lesson',
    'Family',
    { '2027-01-11': 31 },
    3_100,
    { subscriptionFrequency: 'MONTHLY', subscriptionDay: '11' },
  ],
] satisfies [string, string, Record<string, number>, number, Recurrence?][])
  test(`${what} typed in Cash before the bank was linked: $${cash / 100} counts besides what the bank reports`, () => {
    // This member types nothing. Subtracting its spending from that of the other one leaves
    // exactly what the entries in Cash add.
    const linked = startUnlinked();
    linkAndSync(linked);
    goTo(linked, linkedOn);

    const member = startUnlinked();
    goTo(member, linkedOn);
    // The clock is already at `linkedOn`, so the entries are made afterwards for earlier days, and
    // before the bank is linked.
    for (const [day, amount] of Object.entries(typed)) {
      const entry = enterOn(member, day, {
        amount,
        income: category === 'Paycheck',
        userDisplayMerchantName: what,
        userSubcategoryId: firstCategories.get(category) ?? 0,
        accountId: cashId(member.privateId),
      });
      // The lesson recurs on day 11, and the period below ends on 2027-02-11, when it is due
      // again. The expected 3,100 cents allow for one lesson, so a payment that is merely expected
      // may not count as spending.
      if (recurring) makeRecurring(member, entry, recurring);
    }
    linkAndSync(member);
    const period = { from: '2027-01-01', to: linkedOn };
    expect(income(member, period)).toBe(income(linked, period));
    expect(spending(member, period)).toBe(spending(linked, period) + cash);
  });

// The two days lie on either side of 2027-01-01, the first of a month, when a new credit report
// comes. A balance typed on 2027-01-20 is newer than that report and wins with 5,500; one typed on
// 2026-12-28 is older and gives way. `null` for `owed` stands for the reported balance, and `null`
// for `corrected` skips the correction.
for (const [what, typed, owed, corrected] of [
  ['what the member has typed since the report', '2027-01-20', 5_500, 5_300],
  ['what the report has said since then', '2026-12-28', null, null],
] as const)
  test(`a loan that was kept by hand owes ${what} once it is matched, until the match is undone`, () => {
    const member = startUnlinked();
    goTo(member, typed);
    const kept = addAccount(member, { name: 'My Loan', qfLoanType: 'Student Loan', balance: 5_500, requestId: '' });
    const budgetingId = accountId(kept);
    goTo(member, '2027-01-26');
    const loan = openLoans(member).find(({ Key }) => Key === 'student') as Account;
    const { tradeLineLogicalId } = loan;
    // Read before the match, in dollars. It serves twice: as what the loan owes if the report is
    // newer, and as what it has to return to after the match is undone.
    const reported = balance(member, loan) / 100;
    match(member, [{ budgetingId, tradeLineLogicalId }]);
    goTo(member, '2027-01-27');
    expect(balance(member, loan) / 100).toBe(owed ?? reported);
    if (corrected)
      askAs(member)('POST budgeting/accounts/:id/user-data', { budgetingBalance: corrected }, { id: budgetingId });
    // A `budgetingId` of null undoes the match. The account kept by hand then stands alone again
    // and is looked up by its id.
    match(member, [{ budgetingId: null, tradeLineLogicalId }]);
    goTo(member, '2027-01-28');
    const separate = accountsOf(member).find((account) => account.budgetingId === budgetingId) as Account;
    // A correction made during the match belongs to the account that was kept by hand: it leaves
    // with 5,300 in the first case, and with its typed 5,500 in the second. The loan of the credit
    // report keeps nothing of either.
    expect([separate, loan].map((account) => balance(member, account) / 100)).toEqual([corrected ?? 5_500, reported]);
  });

// With `has_balance`, the new debt is typed in full and the payment must not raise it again.
// Without it, the account starts at 0 and the payment alone has to bring it to the full amount.
// Both must end with the same balance.
for (const [what, key, qfLoanType, has_balance] of [
  ['mortgage', 'home', 'Home Loan', true],
  ['mortgage', 'home', 'Home Loan', false],
  ['card', 'credit-card', 'Credit Card', false],
] as const)
  test(`a new ${what} that pays off the old one changes neither spending nor net worth, entered ${has_balance ? 'with' : 'without'} its balance`, () => {
    const member = startUnlinked();
    const old = accountsOf(member).find(({ Key }) => Key === key) as Account;
    goTo(member, '2027-01-26');
    const owed = balance(member, old);
    const debts = (day: string): number => netWorth(member, day).debts;
    // One day long before the change and the day of the change itself. The second is compared with
    // the day after, when the old debt has to be replaced by an equal new one: counting both would
    // show twice the amount, counting neither would show none.
    const before = [debts('2027-01-10'), debts('2027-01-26')];
    const account = addAccount(member, {
      name: 'New One',
      qfLoanType,
      balance: has_balance ? owed / 100 : 0,
      requestId: '',
    });
    // The money goes straight from the new account to the old one and is categorised as a debt
    // payment, so it may not appear as spending on that day.
    const payment = enterOn(member, '2027-01-26', {
      amount: owed / 100,
      userDisplayMerchantName: old.accountName,
      userSubcategoryId: roles.debt,
      accountId: accountId(account),
      accountIdTo: accountId(old),
    });
    goTo(member, '2027-01-27');
    expect([debts('2027-01-10'), debts('2027-01-27')]).toEqual(before);
    expect(balance(member, account)).toBe(owed);
    expect(spending(member, { from: dayOf(payment), to: dayOf(payment) })).toBe(0);
  });

test('a linked loan knows what was paid to it from an account that is kept by hand, until the entry is deleted', () => {
  const member = startUnlinked();
  const payer = addChecking(member, 3_000);
  link(member);
  finishSync(member);
  goTo(member, linkedOn);
  const loan = accountsOf(member).find((account) => accountId(account) === 'b-lakeside-1') as Account;
  const before = balance(member, loan);
  const pay = (amount: number): TransactionRecord =>
    enterOn(member, linkedOn, {
      amount,
      userDisplayMerchantName: 'Extra payment',
      userSubcategoryId: roles.debt,
      accountId: accountId(payer),
      accountIdTo: accountId(loan),
    });
  // Reads the debt with the payment, deletes the payment and reads it again. `goTo` with the day
  // that is already reached brings the figures up to date in between; the clock doesn't advance,
  // so no other change mixes in.
  const owedAfter = (payment: TransactionRecord): number[] => {
    goTo(member, linkedOn);
    const owed = balance(member, loan);
    remove(member, payment.id);
    goTo(member, linkedOn);
    return [owed, balance(member, loan)];
  };
  // $500 lowers the debt by 50,000 cents. $9,000 is more than the loan owes, so the balance stops
  // at 0. Deleting that payment has to restore the full earlier debt, not 0 plus 900,000 cents, so
  // the cut at zero may not lose what was owed.
  expect(owedAfter(pay(500))).toEqual([before - 50_000, before]);
  expect(owedAfter(pay(9_000))).toEqual([0, before]);
});

for (const [what, was_linked] of [
  ['is kept by hand', false],
  ['is no longer synced', true],
] as const)
  test(`money between a linked account and one that ${what} changes both, unless the bank knew it before`, () => {
    const member = startUnlinked();
    link(member);
    finishSync(member);
    goTo(member, linkedOn);
    const linked = accountsOf(member).find((account) => accountId(account) === bank) as Account;
    // Both branches lead to a second account with $300: 30,000 is in cents for `setBalance`, 300
    // in dollars for `addAccount`. The first has a bank link that was ended, the second never had
    // one.
    if (was_linked) {
      linkAndSync(member, { institutionId: 'summit' });
      unsync(member, 'b-summit-0');
      setBalance(member, 'b-summit-0', 30_000);
    } else addAccount(member, { name: 'Savings Jar', qfLoanType: 'Bank Account', balance: 300, requestId: '' });
    // The linked account is of the kind "bank" as well. The one added last is the jar in both
    // branches.
    const jar = accountsOf(member).findLast(({ Key }) => Key === 'bank') as Account;
    const balances = (): number[] => {
      goTo(member, linkedOn);
      return [linked, jar].map((account) => balance(member, account));
    };
    const [before = 0] = balances();
    for (const [from, to, day, amount] of [
      [linked, jar, linkedOn, 200],
      [jar, linked, linkedOn, 50],
      [jar, linked, shiftDays(linkedOn, -5), 70],
    ] as const)
      enterOn(member, day, { amount, accountId: accountId(from), accountIdTo: accountId(to) });
    // The linked account loses 200 and gets 50, which makes 15,000 cents less; the jar goes from
    // 300 to 300 + 200 - 50 = 450. The $70 dated five days earlier change neither, because both
    // balances were stated after that day and already contain them.
    expect(balances()).toEqual([before - 15_000, 45_000]);
    // A new balance for the jar applies to the jar alone. It must not undo or repeat the transfers
    // on the linked side.
    setBalance(member, accountId(jar), 40_000);
    expect(balances()).toEqual([before - 15_000, 40_000]);
  });

test('money that was moved while an account wasn’t synced is still in only one account once that is linked again', () => {
  const savings = 'b-summit-0';
  // Plays the whole story for one amount and direction and gives the net worth of the days from
  // `linkedOn` to `today`. An amount of 0 enters nothing and yields the yardstick.
  const worth = (amount: number, from = bank, to = savings): number[] => {
    const member = startUnlinked();
    linkAndSync(member);
    goTo(member, linkedOn);
    linkAndSync(member, { institutionId: 'summit' });
    // While the checking account isn't synced, the entries change its balance by themselves. After
    // the second link the bank states that balance afresh and doesn't know about the invented
    // transfers. The entries must then not leave the money in both accounts, or in neither.
    unsync(member, bank);
    const days = [linkedOn, shiftDays(linkedOn, 5)];
    for (const day of days) {
      goTo(member, day);
      if (amount) enterOn(member, day, { amount, accountId: from, accountIdTo: to });
    }
    goTo(member, today);
    linkAndSync(member);
    return steps({ from: linkedOn, to: today }).map((day) => netWorth(member, day).total);
  };
  // Two transfers are entered, so $500 that counted on one side only would shift the net worth by
  // up to $1,000. The second call turns the direction round, since money that comes into the
  // unsynced account could go astray separately.
  const before = worth(0);
  expect(worth(500)).toEqual(before);
  expect(worth(100, savings, bank)).toEqual(before);
});

test('money that is moved from a linked account changes the net worth of no day, whenever it is entered, and whatever is deleted', () => {
  const moved = '2027-02-15';
  // Three runs: nothing moved, entered on the day itself, and entered five days late for the same
  // day. The first is what the others must equal.
  const worth = [null, moved, '2027-02-20'].map((entered) => {
    const member = startUnlinked();
    link(member);
    finishSync(member);
    goTo(member, linkedOn);
    const jar = addAccount(member, { name: 'Savings Jar', qfLoanType: 'Bank Account', balance: 300, requestId: '' });
    const shares = addAccount(member, { name: 'Shares', qfLoanType: 'Investments', requestId: '' });
    const holding = { symbol: 'PLVR', securityName: '', securityType: 'stock', units: 3 };
    const unknown = { costBasis: null, dateOfPurchase: null, price: null };
    addHolding(member, { ...holding, ...unknown, accountId: accountId(shares), requestId: '' });
    for (const day of [moved, '2027-02-20', '2027-02-25']) {
      goTo(member, day);
      // On the day of entry, $100 go to the jar and $100 to the shares, both dated `moved`. On the
      // other days the list is empty and only the clock advances.
      for (const to of day === entered ? [jar, shares] : [])
        enterOn(member, moved, { amount: 100, accountId: bank, accountIdTo: accountId(to) });
    }
    askAs(member)('DELETE budgeting/accounts/:id', undefined, { id: accountId(shares) });
    goTo(member, '2027-02-26');
    // The days lie around the points where a jump could show: the day before the transfer, the
    // transfer itself, the day before the late entry, and the day before the shares are deleted on
    // 2027-02-25.
    return ['2027-02-14', '2027-02-15', '2027-02-19', '2027-02-24'].map((day) => netWorth(member, day).total);
  });
  expect(worth).toEqual([worth[0], worth[0], worth[0]]);
});

// `isLast` tells whether the old account goes last, after the new one was added; otherwise the new
// one comes three days after the old one is gone. The 4,900 in two cases differ from the old
// 5,000, so the accounts have to be linked in the past without equal amounts.
for (const [what, isLast, balance] of [
  ['deleted before it is added again', false, 5_000],
  ['deleted after the one at the new bank was added', true, 4_900],
  ['emptied before the one at the new bank is added', false, 4_900],
] as const)
  test(`an account that is ${what} leaves the net worth of the past as it was`, () => {
    const member = startUnlinked();
    const ask = askAs(member);
    const add = (name: string, balance: number) =>
      ask('POST budgeting/accounts', { requestId: '', name, qfLoanType: 'Bank Account', balance }).id;
    const id = add('My Savings', 5_000);
    goTo(member, '2027-02-10');
    // Taken while there is just the old account. Later, 2027-01-20 must show neither both
    // accounts, about twice the money, nor none because the old one has been removed.
    const before = netWorth(member, '2027-01-20').assets;
    if (isLast) add('New Savings', balance);
    goTo(member, '2027-02-12');
    if (what.startsWith('emptied')) ask('POST budgeting/accounts/:id/user-data', { budgetingBalance: 0 }, { id });
    else ask('DELETE budgeting/accounts/:id', undefined, { id });
    goTo(member, '2027-02-15');
    if (!isLast) add('My Savings', balance);
    upToDate(member);
    expect(netWorth(member, '2027-01-20').assets).toBe(before);
  });

test('money that has moved to a new account counts once in the past, also after the old account is deleted', () => {
  const member = startUnlinked();
  const [old, next] = ['My Checking', 'Joint Checking'].map((name, place) => {
    goTo(member, ['2026-12-28', '2027-02-03'][place] ?? '');
    return accountId(addAccount(member, { name, qfLoanType: 'Bank Account', balance: 5_000, requestId: '' }));
  }) as [string, string];
  // Both accounts hold a typed $5,000 on 2027-02-03, but it is the same money. Taking 500,000
  // cents off leaves the assets that the past should show once the two files make the transfer
  // known.
  const before = netWorth(member, '2027-02-03').assets - 500_000;
  // The two halves of the transfer come in separate files, with different texts and opposite
  // signs. Equal day and amount are what they have in common.
  importInto(member, old, ['2027-02-02,Online Transfer to CHK 9921,-5000']);
  importInto(member, next, ['2027-02-02,Online Transfer from CHK 2201,5000', '2027-02-03,Corner Shop,-20']);
  upToDate(member);
  expect(netWorth(member, '2027-01-20').assets).toBe(before);
  goTo(member, '2027-04-20');
  askAs(member)('DELETE budgeting/accounts/:id', undefined, { id: old });
  goTo(member, '2027-04-21');
  expect(netWorth(member, '2027-01-20').assets).toBe(before);
});

test('the files of an account that is no longer synced go on from the last day of its broken link', () => {
  // The first run keeps the link working until the end, the second breaks it on 2027-01-24 and
  // fills the gap with a file. The last lines compare the two balances.
  const balances = [false, true].map((is_broken) => {
    const member = startUnlinked();
    linkAndSync(member);
    goTo(member, '2027-01-24');
    const [account, settings] = findAccount(member, bank);
    settings.connectLinkExpired = is_broken;
    goTo(member, '2027-02-06');
    if (is_broken) {
      unsync(member, bank);
      // The file starts on 2027-01-20, four days before the link broke. Those first days are
      // already in the bank's last balance, so adding the whole file to it would count them twice.
      const told = reported(member, bank, '2027-01-20', '2027-02-06');
      const line = ({ merchantName, amount, income, ...other }: TransactionRecord): string =>
        `${dayOf(other)},${merchantName},${income ? '' : '-'}${amount}`;
      importInto(member, bank, told.map(line));
    }
    return balance(member, account);
  });
  expect(balances[1]).toBe(balances[0]);
});

test('the files of a card go on from its typed balance once it is matched with the credit report', () => {
  const member = startUnlinked();
  const kept = addAccount(member, { name: 'My Card', qfLoanType: 'Credit Card', balance: 500, requestId: '' });
  const budgetingId = accountId(kept);
  importInto(member, budgetingId, ['2026-12-20,Corner Shop,-80']);
  const card = openLoans(member).find(({ Key }) => Key === 'credit-card') as Account;
  goTo(member, '2027-02-10');
  match(member, [{ budgetingId, tradeLineLogicalId: card.tradeLineLogicalId }]);
  goTo(member, '2027-03-01');
  importInto(member, budgetingId, ['2027-01-15,Corner Shop,-90', '2027-02-05,PAYMENT THANK YOU,200']);
  // The typed $500 stay the starting point: 500 + 90 - 200 = 390. The $80 of 2026-12-20 aren't
  // added, as the typed balance includes them, and the balance of the credit report doesn't take
  // its place.
  expect(balance(member, card)).toBe(39_000);
});

// The transfer is dated 2027-01-26 in all cases; what varies is when the account is added and when
// the transfer is typed. The amount is `owed`, or $500 for the account that starts at 0.
for (const [what, qfLoanType, owed, addedOn, enteredOn] of [
  ['a new loan whose money is in the bank', 'Home Loan', 60_000, '2027-01-26', '2027-01-26'],
  ['a new loan whose money comes days later', 'Home Loan', 60_000, '2027-01-22', '2027-01-26'],
  ['a new loan whose money is entered in advance', 'Home Loan', 60_000, '2027-01-22', '2027-01-22'],
  ['a new account with money from another one', 'Bank Account', 0, '2027-01-26', '2027-01-26'],
  ['an account that got its money before it was added', 'Bank Account', 500, '2027-01-28', '2027-01-28'],
] as const)
  test(`${what} changes the net worth on no day`, () => {
    const addOne = (member: Member, name: string, type: string, balance: number): string =>
      accountId(addAccount(member, { name, qfLoanType: type, balance, requestId: '' }));
    const [before, after] = [false, true].map((is_added) => {
      const member = startUnlinked();
      const checking = addOne(member, 'Checking', 'Bank Account', 900);
      goTo(member, addedOn);
      const added = is_added ? addOne(member, 'New', qfLoanType, owed) : '';
      // A new loan pays money out to checking, whereas a new bank account receives it from there.
      // The direction therefore follows the type.
      const [from, to] = qfLoanType === 'Bank Account' ? [checking, added] : [added, checking];
      goTo(member, enteredOn);
      if (is_added)
        enterOn(member, '2027-01-26', {
          amount: owed || 500,
          userDisplayMerchantName: 'New',
          accountId: from,
          accountIdTo: to,
        });
      goTo(member, '2027-01-28');
      // 2027-01-25 is the critical day for a loan: if its debt counted before the money came, the
      // net worth would be $60,000 too low there, even though it is right again a day later.
      return ['2027-01-10', '2027-01-25', '2027-01-26'].map((day) => netWorth(member, day).total);
    });
    expect(after).toEqual(before);
  });

test('a new loan counts since it was paid out, also in parts, and once a wrong day is corrected', () => {
  const member = startUnlinked();
  const account = (name: string, qfLoanType: string, dollars: number): string =>
    accountId(addAccount(member, { name, qfLoanType, balance: dollars, requestId: '' }));
  const checking = account('Checking', 'Bank Account', 900);
  goTo(member, '2027-01-10');
  const loan = account('Loan', 'Installment Loan', 10_000);
  const payOut = (day: string, amount: number): TransactionRecord => {
    goTo(member, day);
    return enterOn(member, day, { amount, userDisplayMerchantName: 'Loan', accountId: loan, accountIdTo: checking });
  };
  const { id } = payOut('2027-01-10', 6_000);
  payOut('2027-01-14', 3_900);
  // Moves the first payout from 2027-01-10 to 2027-01-08. The start of the loan has to move along
  // with it.
  edit(member, id, { transactionDatetime: '2027-01-08T12:00:00' });
  goTo(member, '2027-01-20');
  const record = accountsOf(member).find((other) => accountId(other) === loan) as Account;
  // Worked back from the typed 10,000: on 2027-01-14 all is owed; before the 3,900 of that day it
  // is 6,100; before the first payout it is 0. The payouts add up to 9,900, and the missing 100
  // count from the first payout on.
  const owed = ['2027-01-07', '2027-01-08', '2027-01-14'].map((day) => balance(member, record, day) / 100);
  expect(owed).toEqual([0, 6_100, 10_000]);
});

// The takeover is entered either on the day the cards were added or two days later. In the first
// case `goTo` doesn't change the day, which is why `enter` brings the figures up to date itself.
for (const later of ['2027-01-01', '2027-01-03'])
  test(`a card that has replaced another one on ${later} owes what was entered, and what was bought since`, () => {
    const member = startUnlinked();
    goTo(member, '2027-01-01');
    const [card, old] = [3_000, 2_800].map((balance) =>
      addAccount(member, { name: `Card ${balance}`, qfLoanType: 'Credit Card', balance, requestId: '' }),
    ) as [Account, Account];
    const given = { ...blankTransaction, accountId: accountId(card) };
    const enter = (day: string, amount: number, userDisplayMerchantName: string, more: object): void => {
      const transactionDatetime = `${day}T12:00:00`;
      const userSubcategoryId = roles.uncategorized;
      add(member, { ...given, transactionDatetime, amount, userDisplayMerchantName, userSubcategoryId, ...more });
      upToDate(member);
    };
    enter('2027-01-01', 50, 'Bakery', {});
    goTo(member, later);
    enter(later, 2_800, 'Old card', { userSubcategoryId: roles.transfer, accountIdTo: accountId(old) });
    // The typed 3,000 already include the 2,800 taken over from the old card, so that transfer
    // empties the old card without raising the new one. The $50 at the bakery were entered after
    // the balance and come on top: 3,050.
    expect([card, old].map((account) => balance(member, account) / 100)).toEqual([3_050, 0]);
  });

for (const [what, bought, cardInUse] of [
  ['whose purchases are entered', 240, undefined],
  ['that the member no longer uses', 0, false],
] as const)
  test(`a card ${what} owes nothing that wasn’t bought since it was paid off`, () => {
    const member = startUnlinked();
    const card = openLoans(member).find(({ Key }) => Key === 'credit-card') as Account;
    const id = keepManually(member, card.tradeLineLogicalId);
    card.tradeLineUserData.cardInUse = cardInUse;
    // Pays exactly what is owed on that day, from Cash. If that is nothing, no entry is made.
    const payOff = (day: string): void => {
      goTo(member, day);
      const amount = balance(member, card) / 100;
      if (amount) enterOn(member, day, { amount, accountId: cashId(member.privateId), accountIdTo: id });
    };
    payOff('2027-01-10');
    if (bought)
      enterOn(member, '2027-01-11', { amount: bought, accountId: id, userSubcategoryId: roles.uncategorized });
    // Nearly four months pass without an entry. For the card in use the debt must still be the
    // $240 that were bought; neither card may pick up purchases that nobody entered.
    goTo(member, '2027-05-02');
    expect(balance(member, card)).toBe(bought * 100);
    // Stating the balance that is already known changes nothing in amount, but it gives the last
    // payment a typed balance to start from. That payment must still bring the debt to 0.
    setBalance(member, id, bought * 100);
    payOff('2027-06-05');
    goTo(member, '2027-07-02');
    expect(balance(member, card)).toBe(0);
  });

test('a card owes no more after months in which its bank payments were as high as the purchases that were entered', () => {
  const member = startUnlinked();
  const card = openLoans(member).find(({ accountName }) => accountName === 'Harbor Rewards Card') as Account;
  const id = keepManually(member, card.tradeLineLogicalId);
  // In each month a file shows a $240 payment on the 5th and the member enters a $240 purchase on
  // the 10th. The two cancel out, so the debt read on the 10th has to stay level.
  const owed = ['02', '03', '04', '05'].map((month) => {
    goTo(member, `2027-${month}-10`);
    const line = `2027-${month}-05,${card.accountName},Credit Card Payments,-240`;
    importFile(member, `Date,Description,Category,Amount\n${line}`, {
      preview: false,
      account_map: { '': cashId(member.privateId) },
      existing_duplicates_bypass: true,
    });
    enterOn(member, `2027-${month}-10`, { amount: 240, accountId: id, userSubcategoryId: roles.uncategorized });
    upToDate(member);
    return balance(member, card);
  });
  // Compares all months with the first one, so the test holds for whatever the card owed at the
  // start.
  expect(owed).toEqual(owed.map(() => owed[0]));
});

test('what was paid too much to a card whose purchases are entered pays for later ones', () => {
  const member = startUnlinked();
  const card = addAccount(member, { name: 'Hill Card', qfLoanType: 'Credit Card', balance: 100, requestId: '' });
  const id = accountId(card);
  const buy = { accountId: id, userSubcategoryId: roles.uncategorized };
  goTo(member, '2027-01-28');
  enterOn(member, '2027-01-10', { ...buy, amount: 60 });
  enterOn(member, '2027-01-20', { amount: 160, accountId: cashId(member.privateId), accountIdTo: id });
  // With `income`, this is money back from a shop: 100 + 60 - 160 = 0, and the $60 then leave a
  // credit. The balance shows 0 and not -60, yet the credit has to be remembered: of the next $80,
  // it pays 60, and 20 remain, the 2,000 cents at the end.
  enterOn(member, '2027-01-28', { ...buy, amount: 60, income: true });
  goTo(member, '2027-02-15');
  expect(balance(member, card)).toBe(0);
  enterOn(member, '2027-02-15', { ...buy, amount: 80 });
  goTo(member, '2027-02-16');
  expect(balance(member, card)).toBe(2_000);
});

test('money that was moved from a linked account stays moved once the other balance is looked up', () => {
  const member = startUnlinked();
  const jar = addAccount(member, { name: 'Jar', qfLoanType: 'Bank Account', balance: 500, requestId: '' });
  link(member);
  finishSync(member);
  goTo(member, linkedOn);
  // Inside this callback, `link` is the bank data of the account and hides the imported function
  // of that name, which was called above. Checking for `synced` keeps the jar out, which is a bank
  // account too.
  const checking = accountsOf(member).find(({ Key, tradeLineUserData: { financialAccountUserData: link } }) => {
    return Key === 'bank' && link?.synced;
  }) as Account;
  const before = balance(member, checking);
  enterOn(member, linkedOn, {
    amount: 100,
    userDisplayMerchantName: 'Jar',
    accountId: accountId(checking),
    accountIdTo: accountId(jar),
  });
  upToDate(member);
  // $600 is what the jar holds after the transfer, 500 + 100. Typing it confirms the transfer, so
  // the $100 must not return to the checking account as if the jar had grown by itself.
  askAs(member)('POST budgeting/accounts/:id/user-data', { budgetingBalance: 600 }, { id: accountId(jar) });
  upToDate(member);
  expect([balance(member, checking), balance(member, jar)]).toEqual([before - 10_000, 60_000]);
});

test('a loan that was matched by mistake has its own earlier balances again', () => {
  const member = startUnlinked();
  const account = (name: string, qfLoanType: string, dollars: number): Account =>
    addAccount(member, { name, qfLoanType, balance: dollars, requestId: '' });
  const checking = account('Checking', 'Bank Account', 900);
  goTo(member, '2027-01-15');
  const loan = account('Loan', 'Installment Loan', 6_000);
  enterOn(member, '2027-01-10', {
    amount: 6_000,
    userDisplayMerchantName: 'Loan',
    accountId: accountId(loan),
    accountIdTo: accountId(checking),
  });
  goTo(member, '2027-01-20');
  // The loan was paid out on 2027-01-10, so the two days stand just before and just after the debt
  // and its money appear. Balances taken over from the other loan would show here.
  const worth = (): number[] => ['2027-01-09', '2027-01-10'].map((day) => netWorth(member, day).total);
  const before = worth();
  const wrong = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan');
  // Matches the loan and undoes it at once, with the same loan of the credit report both times.
  for (const budgetingId of [accountId(loan), null])
    match(member, [{ budgetingId, tradeLineLogicalId: wrong?.tradeLineLogicalId ?? '' }]);
  upToDate(member);
  expect(worth()).toEqual(before);
});

test('the money of a new loan that is kept by hand reaches a linked account', () => {
  const member = startUnlinked();
  link(member);
  finishSync(member);
  goTo(member, linkedOn);
  const checking = accountsOf(member).find(({ Key, budgetingId }) => Key === 'bank' && budgetingId) as Account;
  const before = balance(member, checking);
  const loan = addAccount(member, { name: 'Loan', qfLoanType: 'Installment Loan', balance: 10_000, requestId: '' });
  upToDate(member);
  enterOn(member, linkedOn, {
    amount: 10_000,
    userDisplayMerchantName: 'Loan',
    accountId: accountId(loan),
    accountIdTo: accountId(checking),
  });
  // The second day matters: the typed 10,000 must not rise on the next update because the payout
  // has been entered as well.
  for (const day of [linkedOn, '2027-02-12']) {
    goTo(member, day);
    expect(balance(member, loan)).toBe(1_000_000);
  }
  // The payout is 1,000,000 cents. The bound leaves $1,000 of room for what else the bank reports
  // for this account in the meantime.
  expect(balance(member, checking) - before).toBeGreaterThan(900_000);
});

// Both accounts have the same name, so the name alone can't choose. The category of a purchase
// leaves them at 300 and 200; as a payment, the $80 go to the first one alone, 300 - 80 = 220. For
// a lender, that holds even without a category.
for (const [what, qfLoanType, userSubcategoryId, owed] of [
  ['a purchase in a store pays off no card with its name', 'Credit Card', 2_000_003_000, [300, 200]],
  ['a payment to a card lowers one of two with its name', 'Credit Card', roles.debt, [220, 200]],
  ['a payment to a lender lowers one of its two loans', 'Installment Loan', roles.uncategorized, [220, 200]],
] as const)
  test(what, () => {
    const member = startUnlinked();
    const accounts = [300, 200].map((balance) =>
      addAccount(member, { name: 'Corner Warehouse', qfLoanType, balance, requestId: '' }),
    );
    goTo(member, '2027-01-05');
    enterOn(member, '2027-01-04', {
      amount: 80,
      userDisplayMerchantName: 'Corner Warehouse',
      userSubcategoryId,
      accountId: cashId(member.privateId),
    });
    upToDate(member);
    expect(accounts.map((account) => balance(member, account) / 100)).toEqual(owed);
  });

test('a payment for the mortgage lowers the only home loan, which has one bill and lists the payment', () => {
  startUnlinked();
  const member = memberNamed('light');
  const loan = addAccount(member, { name: 'Our home', qfLoanType: 'Home Loan', balance: 90_000, requestId: '' });
  // In cents, the same as the $980 paid below.
  setPayment(loan, 98_000);
  goTo(member, '2027-01-05');
  const payment = enterOn(member, '2027-01-05', {
    amount: 980,
    userDisplayMerchantName: 'Hill Bank',
    userSubcategoryId: firstCategories.get('Mortgage') ?? 0,
    accountId: cashId(member.privateId),
  });
  makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '5' });
  upToDate(member);
  expect(billsUntil(member, '2027-02-28')).toEqual(['Hill Bank: $980.00 is due on Feb 5.']);
  const listed = askAs(member)('POST budgetingsearch/filter', { accounts: [accountId(loan)] }).transactions;
  // Seen from the loan, the payment comes in, hence the true flag, although it leaves Cash.
  expect(listed.map(({ localIncomeFlag }) => localIncomeFlag)).toEqual([true]);

  // What was paid before there was another one stays.
  addAccount(member, { name: 'Cabin', qfLoanType: 'Home Loan', balance: 50_000, requestId: '' });
  goTo(member, '2027-01-06');
  // A month's interest at 6.5 % a year on the full 90,000: 5,850 / 12 = 487.50. The loan thus ends
  // at 90,000 - 980 + 487.50 = 89,507.50.
  const interest = (90_000 * 0.065) / 12;
  expect(balance(member, loan) / 100).toBe(90_000 - 980 + interest);
});

test('a recurring payment is for the loan that costs as much, and not for a new one with the same name', () => {
  const member = startUnlinked();
  const loan = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan') as Account;
  const lines = ['2026-10-24', '2026-11-24', '2026-12-24'].map((day) => `${day},${loan.accountName},-126`);
  importInto(member, cashId(member.privateId), lines);
  const kept = addAccount(member, {
    name: loan.accountName,
    qfLoanType: 'Personal Loan',
    balance: 2_000,
    requestId: '',
  });
  goTo(member, '2027-01-05');
  // The $126 on the 24th of three months make a bill for the loan from the credit report, next due
  // on 2027-01-24. The second loan has the same name but may not get that bill, or the payment
  // would be expected twice.
  const due = [loan, kept].map((account) => billOf(member, accountId(account))?.subscriptionNextPaymentDate);
  expect(due).toEqual(['2027-01-24', undefined]);
});

test('a loan follows the payments in a file that are called after it, and has no bill once it is paid off', () => {
  startUnlinked();
  const member = memberNamed('light');
  const loan = addAccount(member, { name: 'Hill Auto Finance', qfLoanType: 'Car Loan', balance: 900, requestId: '' });
  goTo(member, '2027-01-20');
  const lines = ['2026-11-12', '2026-12-12', '2027-01-12'].map((day) => `${day},HILL AUTO FINANCE PAYMENT,-312`);
  importInto(member, cashId(member.privateId), lines);
  // One payment brings 900 down to 588, and the bound of 600 leaves $12 for interest.
  expect(balance(member, loan)).toBeLessThan(60_000);
  expect(billsUntil(member, '2027-02-28')).toEqual(['HILL AUTO FINANCE PAYMENT: $312.00 is due on Feb 12.']);
  goTo(member, '2027-03-01');
  importInto(member, cashId(member.privateId), ['2027-02-05,HILL AUTO FINANCE PAYOFF,-600']);
  // Spreading both lists into the array checks three things at once: nothing is owed, no bill is
  // ahead, and none is overdue. Any bill left over would make the array longer than `[0]`.
  expect([balance(member, loan), ...billsUntil(member, '2027-03-31'), ...overdueBills(member)]).toEqual([0]);
});

for (const [merchant, known] of [
  ['HILL AUTO PAYMENT', 'by their name'],
  ['HILLAUTO WEB', 'by a rule'],
  ['HILLAUTO WEB', 'from an entry'],
] as const)
  test(`two loans from one lender are each due on their own date if payments to ${merchant} are known ${known}`, () => {
    startUnlinked();
    const member = memberNamed('light');
    // Only the first loan, with $389 a month, is kept for later. It is the one that the entry or
    // the rule names, so the $245 must find the second loan by their amount.
    const [loan] = [38_900, 24_500].map((cents) => {
      const added = addAccount(member, { name: 'Hill Auto', qfLoanType: 'Car Loan', balance: 9_000, requestId: '' });
      setPayment(added, cents);
      return added;
    });
    goTo(member, '2027-01-25');
    const accountIdTo = accountId(loan as Account);
    const cash = cashId(member.privateId);
    const paid = { userSubcategoryId: roles.debt, accountId: cash, accountIdTo };
    if (known === 'from an entry')
      enterOn(member, '2026-10-05', { ...paid, amount: 389, userDisplayMerchantName: merchant });
    const lines = ['2026-11', '2026-12', '2027-01'].flatMap((month) => [
      `${month}-05,${merchant},-389`,
      `${month}-20,${merchant},-245`,
    ]);
    importInto(member, cash, lines);
    // A rule can only name one of them.
    if (known === 'by a rule')
      addRule(member, {
        qfDisplayMerchantName: merchant,
        userDisplayMerchantName: '',
        userSubcategoryId: roles.debt,
        accountIdTo,
        labels: [],
        ignored: false,
      });
    // On 2027-01-25 both January payments are made, so the next dates are those in February. The
    // bills bear the name of the loans, not the merchant's text.
    expect(billsUntil(member, '2027-02-28')).toEqual([
      'Hill Auto: $389.00 is due on Feb 5.',
      'Hill Auto: $245.00 is due on Feb 20.',
    ]);
  });

test('one payment for several student loans lowers each of them by its part, and is one bill', () => {
  startUnlinked();
  const member = memberNamed('light');
  const loans = [12_000, 6_000].map((cents) => {
    const loan = addAccount(member, { name: 'Hill Loans', qfLoanType: 'Student Loan', balance: 3_000, requestId: '' });
    setPayment(loan, cents);
    return loan;
  });
  goTo(member, '2027-01-20');
  const lines = ['2026-11-12', '2026-12-12', '2027-01-12'].map((day) => `${day},HILL LOANS,-180`);
  importInto(member, cashId(member.privateId), lines);
  // A month of 5.5 % a year on 300,000 cents: 16,500 / 12 = 1,375. It is the same for both loans,
  // as they start equal.
  const interest = Math.round((300_000 * 0.055) / 12);
  const expectParts = (): void => {
    // The $180 are split by the monthly payments, 120 and 60, which leaves 288,000 and 294,000
    // cents before interest. One of the three imported payments counts in these sums.
    expect(loans.map((loan) => balance(member, loan) - interest)).toEqual([288_000, 294_000]);
    expect(billsUntil(member, '2027-02-28')).toEqual(['HILL LOANS: $180.00 is due on Feb 12.']);
  };
  expectParts();
  // Only one of the loans can be chosen as the lender.
  const [payment] = member.money.transactions;
  // Names the second loan, whose part is just $60, as receiver of the whole payment. The parts and
  // the single bill must stay as they were.
  edit(member, payment?.id ?? '', { userSubcategoryId: roles.debt, accountIdTo: accountId(loans[1] as Account) });
  upToDate(member);
  expectParts();
});

test('a loan isn’t overdue if the bank never had the payments that were entered for it', () => {
  const member = startUnlinked();
  const account = accountId(addChecking(member));
  const loan = accountId(openLoans(member).find(({ Key }) => Key === 'auto') as Account);
  goTo(member, '2027-01-20');
  enterOn(member, '2027-01-20', {
    amount: 312,
    userDisplayMerchantName: 'My car',
    userSubcategoryId: roles.debt,
    accountId: account,
    accountIdTo: loan,
  });
  goTo(member, linkedOn);
  link(member);
  match(member, [{ budgetingId: bank, tradeLineLogicalId: account }]);
  finishSync(member);
  goTo(member, '2027-03-29');
  // The bank's data don't contain the $312 typed for 2027-01-20. Once the accounts are matched,
  // that gap must not read as a missed payment: nothing is overdue and the next date is the one in
  // April.
  expect([overdueBills(member), billOf(member, loan)?.subscriptionNextPaymentDate]).toEqual([[], '2027-04-20']);
});

test('a card that is paid on time isn’t overdue because only one payment was entered', () => {
  const member = startUnlinked();
  const card = accountsOf(member).find(({ Key }) => Key === 'credit-card') as Account;
  const account = addChecking(member);
  enterOn(member, '2026-12-25', {
    amount: 200,
    userDisplayMerchantName: card.accountName,
    userSubcategoryId: roles.debt,
    accountId: accountId(account),
    accountIdTo: accountId(card),
  });
  const due = ['2027-01-31', '2027-02-20', '2027-05-31'].map((day) => {
    goTo(member, day);
    return [overdueBills(member), billOf(member, accountId(card))?.subscriptionNextPaymentDate];
  });
  // One typed payment shows no habit of typing them all. So no missing entry makes the card
  // overdue, and its date moves on with the calendar: from 2027-05-31, the next one is 2027-06-25.
  expect(due).toEqual([
    [[], '2027-02-25'],
    [[], '2027-02-25'],
    [[], '2027-06-25'],
  ]);
});

test('the income of a first budget becomes the pay that the bank reports, without what was entered under another name', () => {
  const member = startUnlinked();
  const account = accountId(addChecking(member));
  // The budget is drafted before any pay is entered, so its income has to be revised later from
  // what arrives.
  draftAmounts(member);
  for (const day of ['2026-12-26', '2027-01-26']) {
    goTo(member, day);
    enterOn(member, day, {
      amount: 3_500,
      income: true,
      userDisplayMerchantName: 'My job',
      userSubcategoryId: roles.income,
      accountId: account,
    });
  }
  goTo(member, linkedOn);
  link(member);
  match(member, [{ budgetingId: bank, tradeLineLogicalId: account }]);
  finishSync(member);
  const pay = income(member, { from: '2027-01-01', to: '2027-01-31' });
  // The budget holds whole dollars in cents: a pay of 345,678 would become 3,457 * 100 = 345,700.
  // The typed $3,500 must have gone from the income by then, or they would be added to the pay.
  expect(budgetMonth(member, linkedOn.slice(0, 7)).earned.budgeted).toBe(Math.round(pay / 100) * 100);
});

for (const is_late of [true, false])
  test(`money that is entered ${is_late ? 'after the next balance' : 'at once'} changes the balances of its own day`, () => {
    const member = startUnlinked();
    const [checking, loan] = [
      addChecking(member),
      addAccount(member, { name: 'My Loan', qfLoanType: 'Personal Loan', balance: 5_000, requestId: '' }),
    ];
    // Types the balances that the member sees on 2027-03-01. In the late case this runs before
    // each entry, so both entries are dated before a balance that is already known.
    const lookUp = (): void => {
      goTo(member, '2027-03-01');
      for (const [account, budgetingBalance] of [
        [checking, 2_500],
        [loan, 4_600],
      ] as const)
        askAs(member)('POST budgeting/accounts/:id/user-data', { budgetingBalance }, { id: accountId(account) });
    };
    const enter = (day: string, some: Pick<NewTransaction, 'amount' | 'income' | 'userSubcategoryId'>): void => {
      if (is_late) lookUp();
      else goTo(member, day);
      // A payment gets the loan as its receiver; for income the spread adds nothing. The day is
      // that of the event, even if the clock already stands at 2027-03-01.
      enterOn(member, day, {
        userDisplayMerchantName: 'Something',
        accountId: accountId(checking),
        ...(!some.income && { accountIdTo: accountId(loan) }),
        ...some,
      });
    };
    enter('2027-01-20', { amount: 2_000, income: true, userSubcategoryId: roles.income });
    enter('2027-02-10', { amount: 300, income: false, userSubcategoryId: roles.debt });
    lookUp();
    goTo(member, '2027-03-28');
    // Checks each change on its day and the day before. Checking goes 1,000 + 2,000 = 3,000, then
    // - 300 = 2,700; the loan 5,000 - 300 = 4,700. The typed 2,500 and 4,600 show from March on:
    // the remaining differences of 200 and 100 may not be spread back over February.
    const balances = ['2027-01-19', '2027-01-20', '2027-02-09', '2027-02-10', '2027-02-28', '2027-03-28'].map((day) =>
      [checking, loan].map((account) => balance(member, account, day) / 100),
    );
    expect(balances).toEqual([
      [1_000, 5_000],
      [3_000, 5_000],
      [3_000, 5_000],
      [2_700, 4_700],
      [2_700, 4_700],
      [2_500, 4_600],
    ]);
  });

test('without updates, the files of a card and of the account that pays it lead to the balance that the bank knows', () => {
  const [card, checking] = ['b10427-2', 'b10427-checking'];
  const owed = (member: Member): unknown =>
    balance(member, accountsOf(member).find((account) => accountId(account) === card) as Account);
  // Jumps from December to April in one step. The "paid" member provides the transactions and the
  // balance to reach; the "basic" one has to get there from files.
  const later = (variant: 'paid' | 'basic'): Member => {
    const member = start('2026-12-24', [variant]);
    goTo(member, '2026-12-24');
    goTo(member, '2027-04-10');
    return member;
  };
  const linked = later('paid');
  const expected = owed(linked);
  const line = ({ merchantName, amount, income, ...other }: TransactionRecord): string =>
    `${dayOf(other)},${merchantName},${income ? '' : '-'}${amount}`;
  const all = linked.money.transactions.filter((other) => dayOf(other) > '2026-12-24' && !other.isSplit);
  const payments = all.filter(({ accountIdTo }) => accountIdTo === card);
  // A payment to the card is in both files, as money going out of checking and, under another
  // name, as money coming in on the card. It must lower the debt once.
  const files = {
    [checking]: all.filter(({ accountId }) => accountId === checking),
    [card]: [
      ...all.filter(({ accountId }) => accountId === card),
      ...payments.map((payment) => ({ ...payment, merchantName: 'PAYMENT THANK YOU', income: true })),
    ],
  };
  // Either file may come first, so the payment is learned from the payer's side in one run and
  // from the card's side in the other. Both have to lead to the same cent.
  for (const order of [Object.entries(files), Object.entries(files).toReversed()]) {
    const member = later('basic');
    for (const [account, lines] of order) importInto(member, account, lines.map(line));
    expect(owed(member)).toBe(expected);
  }
});
