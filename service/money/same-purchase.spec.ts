/*
 * Drives the service's functions on a sample member and checks that one purchase, however many
 * sources report it, stays one transaction. Three helpers stand for the ways in: `typed` enters by
 * hand, `bank` passes reports to `takeIn`, and `file` writes CSV text and imports it. The table
 * `cases` runs such steps in order and compares the length of `member.money.transactions`; the
 * tests after it look at names, categories, notes, splits and what comes back after unmerging. The
 * tests share `member`, which is made anew before each test, so whatever depends on it has to run
 * inside a test.
 */
import { expect, test } from '@playwright/test';
import { accountsOf, nameOf } from '../figures/account.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import type { Member } from '../state.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { beginLink, endLink } from '../days/bank.ts';
import { addAccount, findAccount, unsync } from '../accounts/linking.ts';
import { importFile } from './import.ts';
import { add, edit, takeIn } from './intake.ts';
import { separate, unmerge } from './merges.ts';
import { keepReceipt } from './receipts.ts';
import { ruleOfMerchant } from './applied-rules.ts';
import { makeRecurring } from './rules.ts';
import { split, unpair } from './transaction-groups.ts';
import { change, remove } from './transactions.ts';
import { roles } from '../records/money-categories.ts';
import { transaction } from '../records/money-transaction.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';

// Purchases arrive from a bank, from a file or by hand, in every order. These tests call the service's functions.

let member: Member;
/**
 * Looks the account up on each call, because `member` is replaced before each test and some cases
 * add an account halfway through. A name that isn't found doesn't throw, so a typing error here
 * shows up later as a wrong count.
 */
const account = (name: string): string => accountsOf(member).find((known) => nameOf(known) === name)?.budgetingId ?? '';
const [checking, savings, card] = ['Everyday Checking', 'Rainy Day Savings', 'Harbor Rewards Card'];

type Purchase = [name: string, day: number, amount: number];
/**
 * The day is padded to two digits, 6 becoming "2026-12-06", because the service compares days as
 * strings.
 */
const dated = (day: number): string => `2026-12-${String(day).padStart(2, '0')}`;

/**
 * `more` is spread last and so can replace anything set before it, even the date and the account.
 * The default category is the same id that some cases give to `bank` as `qfDisplaySubcategoryId`
 * when both sides should agree on it. The cast keeps the compiler from noticing a field that is
 * left out.
 */
function typed([name, day, amount]: Purchase, from = checking, more: Partial<TransactionRecord> = {}) {
  return add(member, {
    ...blankTransaction,
    transactionDatetime: `${dated(day)}T23:59:59`,
    amount,
    userDisplayMerchantName: name,
    userSubcategoryId: 2_000_003_000,
    accountId: account(from),
    ...more,
  } as Parameters<typeof add>[1]);
}

/**
 * Counts on through all tests of a run, so two reports don't share an id by accident. A test that
 * wants the bank to report the same transaction again passes its own `id` in `more`, which
 * replaces this one.
 */
let sent = 0;
/** Amounts above 0 were spent. */
const bank = (purchases: Purchase[], from = checking, more: Partial<TransactionRecord> = {}): TransactionRecord[] =>
  takeIn(
    member,
    'bank',
    purchases.map(([name, day, amount]) =>
      transaction(name, {
        id: `sent-${++sent}`,
        transactionDatetime: `${dated(day)}T12:00:00`,
        amount,
        merchantName: `${name.toUpperCase()} ALBANY NY`,
        accountId: account(from),
        ...more,
      }),
    ),
  );

/** Imports a file as the app does. Returns the lines that are there already. */
function file(purchases: Purchase[], into = checking): number[] {
  // A file has the opposite sign: 8.4 spent on the 20th becomes "2026-12-20,QUAY COFFEE,-8.4", and
  // an amount of -60 becomes 60 received. Names aren't quoted, so a comma in one would shift the
  // columns.
  const lines = purchases.map(([name, day, amount]) => `${dated(day)},${name.toUpperCase()},${-amount}`);
  const text = ['Date,Description,Amount', ...lines].join('\n');
  const account_map = { '': account(into) };
  return importFile(member, text, { preview: false, account_map, existing_duplicates_bypass: true }).existingMatches;
}

const coffee = (day: number): Purchase => ['Quay Coffee', day, 8.4];
/**
 * Both ends are included: `coffees(18, 19)` gives two and `coffees(1, 20)` gives twenty.
 */
const coffees = (from: number, to: number): Purchase[] =>
  Array.from({ length: to - from + 1 }, (_, i) => coffee(from + i));

test.beforeEach(() => {
  // Today is December 24 in these tests unless one moves the clock with `goTo`. The list is
  // emptied last, so that nothing the sample member starts with or `upToDate` brings in counts in
  // the results.
  member = start('2026-12-24');
  upToDate(member);
  member.money.transactions = [];
});

/** The bank of this account was linked today. */
const linkedToday = (): void => {
  // `inCashUntil` takes `since` before anything else. With today's date there, purchases in Cash
  // up to the 24th may belong to checking. Without this step, an account that was linked long ago
  // isn't compared with them, as the cases with the card show.
  const [, link] = findAccount(member, account(checking));
  if (link.bank) link.bank.since = '2026-12-24';
};

const transfer: Partial<TransactionRecord> = { userSubcategoryId: roles.transfer };
/**
 * Such an entry has two sides in `sidesOf`: -6,000 cents in checking and 6,000 cents in Cash. The
 * bank's withdrawal can meet the first, and a deposit in the file of the other account the second.
 */
const toCash = (day: number): unknown =>
  typed(['Cash', day, 60], checking, { ...transfer, accountIdTo: account('Cash') });

/**
 * The steps are functions because `member` doesn't exist yet when this table is built, and the
 * elements of their arrays run from left to right, which is the order of arrival. The number is
 * what is left in the list. With two typed coffees and one from the bank, the report takes the
 * first entry, then counts "hand" among its sources and passes over the second one, so 2 remain.
 */
const cases: [what: string, steps: () => unknown, purchases: number][] = [
  [
    'two equal coffees from the bank, then its file with both',
    () => [bank([coffee(20), coffee(20)]), file([coffee(20), coffee(20)])],
    2,
  ],
  ['a coffee from a file, then a longer file with two', () => [file([coffee(20)]), file([coffee(20), coffee(20)])], 2],
  ['a coffee typed twice, then one from the bank', () => [typed(coffee(20)), typed(coffee(20)), bank([coffee(21)])], 2],
  [
    'a coffee typed twice, then two from the bank',
    () => [typed(coffee(20)), typed(coffee(20)), bank([coffee(20), coffee(21)])],
    2,
  ],
  ['a coffee from the bank, then typed', () => [bank([coffee(20)]), typed(coffee(20))], 1],
  [
    'from a file that writes a space for the apostrophe, then typed',
    () => [file([['Quay S Coffee 12', 20, 8.4]]), typed(["Quay's Coffee", 20, 8.4])],
    1,
  ],
  ['a coffee from the bank, then typed twice', () => [bank([coffee(20)]), typed(coffee(20)), typed(coffee(20))], 2],
  ["yesterday's coffee from the bank, then today's typed", () => [bank([coffee(23)]), typed(coffee(24))], 2],
  [
    'a coffee every day from a file, then the bank from the middle on',
    () => [file(coffees(1, 20)), bank(coffees(10, 22))],
    22,
  ],
  ["today's coffee typed, then yesterday's from the bank", () => [typed(coffee(21)), bank([coffee(20)])], 2],
  [
    'coffees on two days from the bank, then a file that dates both of them a day later',
    () => [bank(coffees(18, 19)), file([['Quay Books', 17, 20], ...coffees(19, 20)])],
    3,
  ],
  ['a file up to the 18th, then one from the 19th on', () => [file(coffees(17, 18)), file(coffees(19, 20))], 4],
  [
    'typed with another name, then in a file that begins on the next day',
    () => [typed(['Lunch', 17, 31]), file([['Taqueria Sol', 18, 31], coffee(20)])],
    2,
  ],
  [
    'typed with another name, then from the bank, which dates it two days later',
    () => [typed(['Lunch', 19, 31]), bank([coffee(16), ['Taqueria Sol', 21, 31]])],
    2,
  ],
  [
    'a file and the bank that date a coffee differently',
    () => [
      file([['Quay Books', 15, 20], coffee(18), ['Quay Books', 23, 20]]),
      linkedToday(),
      bank([['Quay Books', 15, 20], coffee(20), ['Quay Books', 23, 20]]),
    ],
    3,
  ],
  [
    'typed in Cash, then from a card that was linked long ago',
    () => [typed(coffee(20), 'Cash'), bank([coffee(20)], card)],
    2,
  ],
  [
    'from a card that was linked long ago, then typed in Cash',
    () => [bank([coffee(20)], card), typed(coffee(20), 'Cash')],
    2,
  ],
  [
    'typed in Cash, then from the file of an account that was added later',
    () => [
      typed(coffee(20), 'Cash'),
      addAccount(member, { name: 'Corner Bank', qfLoanType: 'Bank Account', balance: 100, requestId: '' }),
      file([coffee(20)], 'Corner Bank'),
    ],
    1,
  ],
  [
    'paid in cash beside a linked bank, then another purchase that cost the same from the file of a new account',
    () => [
      typed(['Farmers market', 20, 55], 'Cash'),
      addAccount(member, { name: 'Corner Bank', qfLoanType: 'Bank Account', balance: 100, requestId: '' }),
      file([['Clearline Fiber', 20, 55]], 'Corner Bank'),
    ],
    2,
  ],
  [
    'imported into Cash before the bank was linked',
    () => [linkedToday(), file([coffee(20)], 'Cash'), bank([coffee(20)])],
    1,
  ],
  [
    'imported into Cash with other names and later days, before its bank was linked',
    () => {
      // Has to come before the bank's reports, as they are compared with Cash according to the day
      // of linking at that moment.
      linkedToday();
      const files = [
        ['QBKS 17', 15, 20],
        ['SQ QCF', 17, 8.4],
        ['GLF MKT', 17, 71.07],
        ['TQR SOL', 18, 21.8],
      ] as const;
      file(
        files.map(([name, day, amount]) => [name, day, amount]),
        'Cash',
      );
      // As written here, no name contains its counterpart, so the file as a whole has to be
      // recognized. The bank's days are 1, 2, 0 and 0 days before those of the lines, within the
      // three days that `_hasMostOf` allows. Four of four lines are shared, which is at least
      // three and more than half, so the amounts suffice and 4 remain.
      bank([
        ['Quay Books', 14, 20],
        ['Quay Coffee', 15, 8.4],
        ['Greenleaf Market', 17, 71.07],
        ['Taqueria Sol', 18, 21.8],
      ]);
    },
    4,
  ],
  [
    'other merchants that cost the same, typed and imported into Cash before the bank was linked',
    () => [
      linkedToday(),
      typed(['Farmers market', 15, 55], 'Cash'),
      file([['SHELL OIL', 20, 15.49]], 'Cash'),
      bank([
        ['Clearline Fiber', 15, 55],
        ['Lantern Streaming', 20, 15.49],
      ]),
    ],
    4,
  ],
  [
    'typed into Cash under another name, but with the right category, before the bank was linked',
    () => [
      linkedToday(),
      typed(['Food for the week', 20, 71.07], 'Cash'),
      bank([['Greenleaf Market', 21, 71.07]], checking, { qfDisplaySubcategoryId: 2_000_003_000 }),
    ],
    1,
  ],
  [
    'a check that was typed into Cash, then from the bank, which was linked later and only has its number',
    () => [linkedToday(), typed(['Rent', 2, 1450], 'Cash'), bank([['Check 1042', 11, 1450]])],
    1,
  ],
  [
    'typed a day late, then from the bank',
    () => [typed(['Greenleaf', 16, 71.07]), bank([['Greenleaf Market', 15, 71.07]])],
    1,
  ],
  [
    'a check that was typed when it was written, then from the bank once it was cashed',
    () => [
      typed(['Rent', 2, 1450]),
      bank([
        ['Quay Books', 1, 20],
        ['Check 1042', 15, 1450],
      ]),
    ],
    2,
  ],
  [
    'a check that was typed when it was written, then from two files, the second with another one',
    () => [
      typed(['Rent', 2, 1450]),
      file([
        ['Quay Books', 1, 20],
        ['Check 1042', 15, 1450],
      ]),
      file([
        ['Check 1042', 15, 1450],
        ['Check 1043', 23, 1450],
      ]),
    ],
    3,
  ],
  ['typed with a shorter name', () => [typed(['Greenleaf', 20, 71.07]), bank([['Greenleaf Market', 21, 71.07]])], 1],
  [
    'typed without the name of a merchant',
    () => [typed(['Lunch with Sam', 20, 21.8]), bank([['Taqueria Sol', 20, 21.8]])],
    1,
  ],
  [
    'typed with the name of another merchant, while its bank can still report that one',
    () => [typed(['Book Nook', 22, 21.8]), bank([['Taqueria Sol', 22, 21.8]])],
    2,
  ],
  [
    'typed without the name of a merchant, though two would fit',
    () => [
      typed(['Lunch', 20, 20]),
      bank([
        ['Taqueria Sol', 20, 20],
        ['Quay Books', 20, 20],
      ]),
    ],
    2,
  ],
  [
    'two coffees typed into Cash a day late before the bank was linked',
    () => [
      linkedToday(),
      typed(coffee(19), 'Cash'),
      typed(coffee(19), 'Cash'),
      bank([coffee(18), coffee(18), ['Quay Books', 23, 20]]),
    ],
    3,
  ],
  [
    'two purchases typed into Cash under other names before the bank was linked',
    () => [
      linkedToday(),
      typed(['Fruit', 18, 9], 'Cash'),
      typed(['Vegetables', 18, 9], 'Cash'),
      bank(
        [
          ['Greenleaf Market', 18, 9],
          ['Corner Warehouse', 18, 9],
        ],
        checking,
        { qfDisplaySubcategoryId: 2_000_003_000 },
      ),
    ],
    2,
  ],
  [
    'the name of a merchant is typed after the bank has sent it',
    () => [bank([['Taqueria Sol', 20, 20]]), typed(['Lunch', 20, 20])],
    2,
  ],
  [
    'from the bank, then a file that begins with it and dates it later',
    () => [bank([['Quay Books', 11, 20], coffee(16)]), file([coffee(17), ['Quay Books', 19, 30]])],
    3,
  ],
  [
    'from a file while it was pending, then from one that dates it later',
    () => [file([['Quay Books', 15, 20], coffee(18)]), file([['Quay Books', 15, 20], coffee(20), ['Gym', 22, 35]])],
    3,
  ],
  [
    'from a file, then from one of a payment service that ends before the bank has posted it',
    () => [
      file([
        ['Quay Books', 15, 20],
        ['Paywell Inst Xfer', 23, 24.99],
      ]),
      file([
        ['Hill Tea', 16, 7],
        ['Hill Lamps', 22, 24.99],
      ]),
    ],
    3,
  ],
  [
    'from a file by days of purchase, then from one that begins with the day on which it was posted',
    () => [file([['Quay Books', 16, 20], coffee(17), ['Gym', 23, 35]]), file([coffee(18), ['Gym', 23, 35]])],
    3,
  ],
  [
    'two coffees on a day from the bank, then a file that dates both of them later',
    () => [
      bank([['Quay Books', 16, 20], coffee(18), coffee(18)]),
      file([['Quay Books', 16, 20], coffee(19), coffee(19)]),
    ],
    3,
  ],
  [
    'from the bank, then a file with other names for the merchants',
    () => [
      bank([coffee(19), ['Quay Books', 19, 8.4], ['Taqueria Sol', 20, 21.8]]),
      file([
        ['QBKS', 19, 8.4],
        ['SQ QCF 12', 19, 8.4],
        ['TQR SOL 0042', 21, 21.8],
      ]),
    ],
    3,
  ],
  [
    'two purchases of a day from the bank, then a file with one of them under another name',
    () => [bank([coffee(19), ['Quay Books', 19, 8.4]]), file([['QBKS', 19, 8.4]])],
    2,
  ],
  [
    'a refund from the bank, then a transfer of as much into the same account',
    () => [
      bank([['Harbor Books', 20, 20]], checking, { income: true, qfDisplaySubcategoryId: 2_000_007_000 }),
      typed([checking, 20, 20], savings, { accountIdTo: account(checking), userSubcategoryId: roles.transfer }),
    ],
    2,
  ],
  ['a withdrawal from the bank, then typed as a transfer to Cash', () => [bank([['ATM 0042', 20, 60]]), toCash(20)], 1],
  [
    'two transfers to Cash within days, then from a file',
    () => [
      toCash(18),
      toCash(20),
      file([
        ['ATM 0042', 18, 60],
        ['ATM 0042', 20, 60],
      ]),
    ],
    2,
  ],
  [
    'a transfer from the files of both accounts, then typed',
    () => [
      file([['Online transfer to savings', 20, 60]]),
      file([['Online transfer from checking', 20, -60]], 'Cash'),
      toCash(20),
    ],
    1,
  ],
  [
    'a transfer from the files of both accounts, one of which is named later',
    () => {
      file([['Debit 8812', 20, 60]]);
      file([['Deposit', 20, -60]], 'Cash');
      // The spent half is picked by `income`, and this `sent` hides the counter of the same name.
      // Once it is edited into a transfer to Cash, it gets a second side of 6,000 cents in Cash on
      // the 20th. That is what the imported deposit is, so the two become one.
      const sent = member.money.transactions.find(({ income }) => !income);
      edit(member, sent?.id ?? '', { ...transfer, accountIdTo: account('Cash') });
    },
    1,
  ],
  [
    'typed as a transfer to Cash, then as much received by an account that was linked later',
    () => [
      linkedToday(),
      typed(['Cash', 20, 60], savings, { ...transfer, accountIdTo: account('Cash') }),
      bank([['Online transfer', 20, 60]], checking, { income: true, qfDisplaySubcategoryId: roles.transfer }),
    ],
    2,
  ],
  [
    'planned for today, then paid according to a file',
    () => {
      // `samePurchases` compares a planned payment with a file only while its day is after today.
      // This one is due on the 24th, which is today, so the line from the file is added beside it
      // and 2 remain.
      const planned = { id: 'upcoming-1', transactionDatetime: dated(24), amount: 35, accountId: account(checking) };
      member.money.transactions = [transaction('Elm Gym', planned)];
      file([['Elm Gym', 24, 35]]);
    },
    2,
  ],
  [
    'typed without a category, then from the bank under another name on the same day',
    () => [
      typed(['Lunch', 23, 14], checking, { userSubcategoryId: roles.uncategorized }),
      bank([['Taqueria Sol', 23, 14]]),
    ],
    1,
  ],
  [
    'a coffee that was still pending when a file was downloaded, then the next file from that day on',
    () => [file([coffee(18), ['Quay Books', 20, 20]]), file([coffee(20), ['Gym', 22, 35]])],
    4,
  ],
  [
    'typed, then from a file that dates it after a long weekend',
    () => [typed(['Lunch', 17, 21.8]), file([coffee(16), ['TQR SOL 0042', 21, 21.8]])],
    2,
  ],
  [
    'a card payment that leaves the bank after a long weekend, from the files of both accounts',
    () => [file([['Payment thank you', 17, -60]], card), file([['Harbor card epay', 21, 60]])],
    1,
  ],
  ['typed, then posted with a tip', () => [typed(['Taqueria Sol', 20, 40]), bank([['Taqueria Sol', 20, 47]])], 2],
];
// Registers a test for each case, so that each starts from a new member and fails on its own. The
// expected count is part of the title.
for (const [what, steps, purchases] of cases)
  test(`${what}: ${purchases}`, () => {
    steps();
    expect(member.money.transactions).toHaveLength(purchases);
  });

test('money from an account without a bank still comes from there once the other bank has reported it', () => {
  typed([checking, 20, 60], 'Cash', { ...transfer, accountIdTo: account(checking) });
  bank([['Deposit', 20, 60]], checking, { income: true });
  // The transaction is now seen from the account that received the money, so Cash has moved to
  // `accountIdFrom`. Matching against an array also checks its length: the entry must not remain
  // beside the report.
  expect(member.money.transactions).toMatchObject([{ accountId: account(checking), accountIdFrom: account('Cash') }]);
});

test('a purchase that was entered as a transfer leaves nothing in the other account', () => {
  toCash(20);
  const [payment] = bank([['ATM 0042', 20, 60]]);
  // Undoes the transfer that the bank's report took over from the entry. What was received in Cash
  // is then a transaction of its own, which can be found by its account and removed without
  // touching the payment.
  unpair(member, payment as TransactionRecord);
  const received = member.money.transactions.find(({ accountId }) => accountId === account('Cash'));
  remove(member, received?.id ?? '');
  expect(member.money.transactions).toHaveLength(1);
});

test('an entry that was replaced by the reports of the wrong account counts in the right one', () => {
  const entry = typed(['Corner Shop', 20, 60]);
  // The flags are set directly instead of through reports of the wrong account, so this test is
  // about `edit` alone: a new account has to make the entry count again.
  Object.assign(entry, { ignored: true, replaced: true });
  expect(edit(member, entry.id, { accountId: account('Cash') }).ignored).toBe(false);
});

test('a purchase that was entered a day late is merged once no other can arrive, unless the member separates it', () => {
  const all = (day: string): TransactionRecord[] => {
    goTo(member, day);
    // Moving the clock can bring in other purchases, so the coffees are picked out by name.
    return member.money.transactions.filter(({ qfDisplayMerchantName: name }) => name === 'Quay Coffee');
  };
  bank([coffee(20)]);
  typed(coffee(21));
  expect(all('2026-12-24')).toHaveLength(2);
  // A bank counts as complete up to `usualDays` + 1 days before today. On the 24th that is the
  // 20th at the latest, so an entry for the 21st could still be another coffee. On the 25th it is
  // the 21st, no second coffee has come, and the two are merged.
  const [merged, ...others] = all('2026-12-25');
  expect(others).toEqual([]);
  separate(member, merged as TransactionRecord);
  // A week later, the bank has long been complete for both days, so only the member's decision
  // keeps the two apart.
  expect(all('2026-12-31')).toHaveLength(2);
});

test('a bill that was entered stays one when the bank reports it, whatever the bank calls it', () => {
  for (const [name, sent] of [
    ['Elm Gym', 'Elm Gym'],
    ['Piano lessons', 'R. Alder Music'],
  ] as const) {
    makeRecurring(member, typed([name, 20, 35]), { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
    bank([[sent, 20, 35]]);
    // The rule is looked up by the bank's name but has to carry the typed one. "Piano lessons" and
    // "R. Alder Music" have no word in common; they are matched by amount and by a day that the
    // bank's reports cover.
    expect(ruleOfMerchant(member.money, sent)).toMatchObject({ userDisplayMerchantName: name, subscription: true });
    // Both bills cost 35 on the 20th, so the first one would be a candidate for the second if it
    // stayed.
    member.money.transactions = [];
  }
});

test('a bill that is paid by check goes on with each check, though the bank only has their numbers', () => {
  // Replaces the date that the helpers build, so the day inside the tuples has no effect in this
  // test.
  const on = (day: string) => ({ transactionDatetime: `2026-${day}T12:00:00` });
  const rent = typed(['Rent', 2, 1450], checking, on('09-02'));
  makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '2' });
  bank([['Check 1042', 6, 1450]], checking, on('09-06'));
  bank([['Check 1043', 6, 1450]], checking, on('10-06'));
  const [paid, before] = member.money.transactions;
  // The check numbers differ, yet both payments need the same merchant name, because the rule is
  // found by that name.
  expect(paid?.qfDisplayMerchantName).toBe(before?.qfDisplayMerchantName);
  expect(ruleOfMerchant(member.money, paid?.qfDisplayMerchantName ?? '')?.userDisplayMerchantName).toBe('Rent');

  // Once the rent is higher, the member only has to say so once.
  const [higher] = bank([['Check 1044', 6, 1500]], checking, on('11-06'));
  edit(member, higher?.id ?? '', { userDisplayMerchantName: 'Rent' });
  expect(bank([['Check 1045', 6, 1500]], checking, on('12-06'))).toMatchObject([{ userDisplayMerchantName: 'Rent' }]);
});

test('linking a bank again syncs its accounts again, and brings only what is missing', () => {
  const linked = 'b-lakeside-0';
  const link = (day: string): number => {
    goTo(member, day);
    beginLink(member, {});
    endLink(member, 'linked');
    upToDate(member);
    // Sets the start of the sync back to 0, so that the second `upToDate` finds one that began
    // long ago and the test doesn't have to wait.
    Object.assign(member.money.sync ?? {}, { begun: 0 });
    upToDate(member);
    return member.money.transactions.filter(({ accountId }) => accountId === linked).length;
  };
  // The calls run from left to right. Linking twice on one day gives 9 both times, so the second
  // round adds no duplicates.
  expect([link('2026-12-24'), link('2026-12-24')]).toEqual([9, 9]);
  unsync(member, linked);
  // The bakery on January 4.
  expect([link('2027-01-05'), link('2027-01-05')]).toEqual([10, 10]);
  // `unsync` had stopped this account, so linking again must also turn its sync back on.
  expect(findAccount(member, linked)[1].synced).toBe(true);
});

/**
 * The keys are the words used in the orders below. The amount is the same in all three, the entry
 * is a day earlier, and " greenleaf " is contained as a whole word in the longer names. Each call
 * makes a new report, so calling one twice means that the source sends the purchase again.
 */
const reports = {
  typed: () => typed(['Greenleaf', 20, 71.07]),
  file: () => file([['Greenleaf Market #12', 21, 71.07]]),
  bank: () => bank([['Greenleaf Market', 21, 71.07]]),
};
for (const order of ['typed file bank', 'typed bank file', 'file typed bank', 'file bank typed', 'bank typed file'])
  test(`a purchase is there once after ${order}`, () => {
    for (const source of order.split(' ')) reports[source as keyof typeof reports]();
    expect(member.money.transactions).toHaveLength(1);
    reports.file();
    expect(member.money.transactions).toHaveLength(1);
    // The purchase already has "hand" among its sources, and a source lists a purchase once. A
    // second entry therefore is another purchase, whereas the repeated file above adds nothing.
    reports.typed();
    expect(member.money.transactions).toHaveLength(2);
  });

/** What counts as spending, and by which names. */
const listed = (): string[] =>
  member.money.transactions
    .filter(({ isSplit }) => !isSplit)
    .map(({ userDisplayMerchantName: name, amount }) => `${name} ${amount}`)
    .sort();

const groceries: Purchase = ['Greenleaf Market', 20, 71.07];
/**
 * The amounts have to add up to the price of what is split: 50 + 21.07 = 71.07. The dinner further
 * down costs the same for that reason.
 */
const parts = [50, 21.07].map((amount, i) => ({
  userDisplayMerchantName: i ? 'Wine' : 'Food',
  amount,
  userSubcategoryId: 2_000_003_000,
}));

test('a split purchase stays split, whoever sends it, and unmerging gives the parts back', () => {
  const own = typed(groceries);
  split(member, own.id, parts);
  expect(file([groceries])).toEqual([2]);
  const [sent] = bank([groceries]);
  expect(file([groceries])).toEqual([2]);
  expect(listed()).toEqual(['Food 50', 'Wine 21.07']);

  // Our own file has the parts. Another purchase can cost as much as one of them.
  expect(
    file([
      ['Food', 20, 50],
      ['Wine', 20, 21.07],
    ]),
  ).toEqual([2, 3]);
  // A part of a split only matches a line with a shared name on the same day. This line has just
  // the 50 in common with "Food", so it is added.
  expect(file([['Books', 20, 50]])).toEqual([]);
  expect(listed()).toEqual(['BOOKS 50', 'Food 50', 'Wine 21.07']);

  unmerge(member, sent as TransactionRecord);
  // `listed` leaves out the split purchase itself, so the 71.07 is the bank's transaction, which
  // stands alone again.
  expect(listed()).toEqual(['BOOKS 50', 'Food 50', 'Greenleaf Market 71.07', 'Wine 21.07']);
  // The parts must belong to the entry that the member split, not to the bank's report.
  expect(member.money.transactions.filter(({ parentId }) => parentId === own.id)).toHaveLength(2);
});

test('the parts of a split purchase say whether it is merged', () => {
  const [sent] = bank([groceries]) as [TransactionRecord];
  split(member, sent.id, parts);
  // Transactions that aren't parts give an empty array, which `flatMap` drops, so there is one
  // mark for each part.
  const marks = (): unknown[] =>
    member.money.transactions.flatMap(({ parentId, merged }) => (parentId ? Boolean(merged) : []));
  typed(groceries);
  expect(marks()).toEqual([true, true]);
  unmerge(member, sent);
  expect(marks()).toEqual([false, false]);
});

test('a tip that comes when a purchase is posted belongs to its first part', () => {
  const dinner: Purchase = ['Taqueria Sol', 20, 71.07];
  split(member, typed(dinner).id, parts);
  bank([dinner], checking, { id: 'dinner', status: 'pending' });
  // The same id makes this the posted version of the pending report, not a second dinner. "Wine"
  // keeps its 21.07, and "Food" takes the rest: 80 - 21.07 = 58.93. The whole and its two parts
  // must all be posted afterwards.
  bank([['Taqueria Sol', 22, 80]], checking, { id: 'dinner' });
  expect(listed()).toEqual(['Food 58.93', 'Wine 21.07']);
  expect(member.money.transactions.map(({ status }) => status)).toEqual(['posted', 'posted', 'posted']);
});

test('what was typed is in the file, too, although the bank uses other names', () => {
  // Its payments have made the card a merchant.
  bank([[card, 6, 98]]);
  typed([savings, 20, 200], checking, { accountIdTo: account(savings), userSubcategoryId: roles.transfer });
  typed([card, 20, 85], checking, { accountIdTo: account(card), userSubcategoryId: roles.debt });
  typed(['St. Mary Church', 20, 60]);
  expect(
    file([
      ['Online transfer to SAV 9921', 20, 200],
      ['Harbor Bank CRD epay 8841', 20, 85],
      ['Check 1202', 21, 60],
      ['Quay Coffee', 20, 8.4],
    ]),
  ).toEqual([2, 3, 4]);
});

test('the file of the other account has the same transfer', () => {
  bank([['Monthly savings', 20, 150]], checking, {
    accountIdTo: account(savings),
    qfDisplaySubcategoryId: roles.transfer,
  });
  // The bank reported 150 leaving checking, so the side in savings is 15,000 cents received,
  // without a name. The first line has the same amount with the same sign and is recognized; the
  // fee is new.
  expect(
    file(
      [
        ['Transfer from checking', 20, -150],
        ['Fee', 2, 1],
      ],
      savings,
    ),
  ).toEqual([2]);
});

test('the files of two accounts can be in Cash, and money between them still is a transfer', () => {
  file([['Online transfer to savings', 20, 150]], 'Cash');
  file(
    [
      ['Transfer from checking', 20, -150],
      ['Fee', 2, 1],
    ],
    'Cash',
  );
  // Both halves stay in the list: in one account, -15,000 and 15,000 cents are never compared as
  // the same purchase. They still have to be recognized as a transfer by their category.
  const categories = member.money.transactions.map(({ userCategoryName }) => userCategoryName);
  expect(categories).toEqual(['Transfers', 'Transfers', 'Uncategorized']);
});

test('notes and receipts stay, although the member has added some to each entry', () => {
  const added = (text: string): Pick<TransactionRecord, 'note' | 'attachments'> => ({
    note: text,
    attachments: [keepReceipt(member.money, text, 'data:image/png;base64,AAAA')],
  });
  file([['Taqueria Sol', 20, 21.8]]);
  const imported = member.money.transactions.find((transaction) => transaction.imported);
  change(member, imported?.id ?? '', { note: 'Tacos.', attachments: added('Tacos.').attachments ?? [] });
  typed(['Lunch with Sam', 20, 21.8], checking, added('His turn.'));
  bank([['Taqueria Sol', 20, 21.8]]);
  const [lunch, ...others] = member.money.transactions;
  expect(others).toEqual([]);
  // "Tacos. His turn." splits into two pieces, and so does the reverse order. A lost note would
  // give one piece, a repeated one three.
  expect(lunch?.note.split('. ')).toHaveLength(2);
  expect(lunch?.attachments?.map(({ name }) => name).sort()).toEqual(['His turn.', 'Tacos.']);
});

test('an imported purchase whose amount and day were corrected is neither imported again nor added by the bank', () => {
  const books: Purchase = ['Book Nook', 17, 25];
  linkedToday();
  file([books], 'Cash');
  const [imported] = member.money.transactions;
  // Corrected twice, so that `importedAs` has to keep the 25 and the 17th of the file and not the
  // 22 of the first correction.
  for (const amount of [22, 20])
    change(member, imported?.id ?? '', { amount, transactionDatetime: `${dated(5)}T00:00:00` });
  // The first line is compared with what was imported, not with the 20 on the 5th that the member
  // sees now. The second costs as much as the corrected purchase but is another one, so it is
  // added.
  expect(file([books, ['Book Nook', 18, 20]], 'Cash')).toEqual([2]);
  bank([books]);
  // The 25 is the bank's report, which has taken in the corrected purchase, and the 20 is the line
  // of the 18th.
  expect(listed().sort()).toEqual(['Book Nook 20', 'Book Nook 25']);
});

test('an imported purchase that was moved to another account is not imported again into either of them', () => {
  const books: Purchase = ['Book Nook', 17, 25];
  file([books], 'Cash');
  change(member, member.money.transactions[0]?.id ?? '', { accountId: account(savings) });
  expect([file([books], 'Cash'), file([books], savings)]).toEqual([[2], [2]]);
});

test('the new name of an imported purchase stays, and unmerging brings back the old one', () => {
  const books: Purchase = ['Book Nook', 17, 25];
  linkedToday();
  file([books], 'Cash');
  const [imported] = member.money.transactions;
  change(member, imported?.id ?? '', { userDisplayMerchantName: 'Books' });
  expect(file([books], 'Cash')).toEqual([2]);
  const [sent] = bank([books]);
  expect(listed()).toEqual(['Books 25']);
  unmerge(member, sent as TransactionRecord);
  // While the two were merged, the member's name stood for both. Apart, the bank's transaction has
  // its own name again and the import keeps "Books".
  expect(listed()).toEqual(['Book Nook 25', 'Books 25']);
});
