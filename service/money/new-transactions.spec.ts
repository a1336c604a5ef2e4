/*
 * Checks how money records get from the text of a file, or from a bank, into a member's
 * transactions and on into the totals. The first tables run the reading steps alone: text to rows,
 * then a guess at columns and date format, then amounts, merchants and errors. The later tests
 * hand records to `takeIn`, or whole texts to `importFile`, and look at merging, categories,
 * bills, review and sums. They share `member` and a clock that is set by day, so a test that needs
 * another day sets it before it builds its data. Records hold dollars, while `income`, `spending`,
 * `balance` and a month's `actual` are in cents: 930 dollars are expected as 93_000.
 */
import { expect, test } from '@playwright/test';
import { necessary } from '../../contract/categories.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { setClock } from '../core/clock.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import type { Member } from '../state.ts';
import { addAccount, syncStatus, unsync } from '../accounts/linking.ts';
import { accountsOf, closeLoan, nameOf, openLoans } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { income, monthUpTo, spending } from '../figures/spending.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { followLoans } from '../days/owed.ts';
import { billOf, changeBill } from './bills.ts';
import { importFile } from './import.ts';
import { describe } from './file-columns.ts';
import { readRows } from './file-table.ts';
import { readAmount } from './file-values.ts';
import { readFile } from './import-file.ts';
import { add, edit, takeIn } from './intake.ts';
import { setNote, withNote } from './notes.ts';
import { ofMerchant } from './payments.ts';
import { nextPayment } from './due.ts';
import { exclude } from './review.ts';
import { ruleOfMerchant } from './applied-rules.ts';
import { addRule, makeRecurring } from './rules.ts';
import { budgetMonth } from './budget-month.ts';
import { budgetReport } from './budget-report.ts';
import { search } from './search.ts';
import { split } from './transaction-groups.ts';
import { change } from './transactions.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import { transaction } from '../records/money-transaction.ts';

/**
 * Tests change this object in place, and helpers such as `entered` read it when they are called. A
 * test that wants another member therefore has to assign it before it uses them.
 */
let member: Member;

// Each test gets a new member, so emptied transactions, added rules and unlinked accounts don't
// reach the next one. The December purchases below lie on or before this day, which is why
// `monthUpTo()` can take them in.
test.beforeEach(() => {
  member = start('2026-12-24');
});

/**
 * Purchases are positive in this file and the payment is negative, the reverse of what the reader
 * returns. The signs have to be turned for the whole file: 8.40 becomes -8.4 and -98.00 becomes
 * 98.
 */
const card = ['Date,Payee,Amount', '12/18/2026,A,8.40', '12/17/2026,B,25.00', '12/15/2026,Payment,-98.00'];
// In each case the lines are followed by the amounts that must come out, negative for money spent,
// then the one error expected and whether the member still has to be asked what the signs mean.
// The last is `false` where the file settles it, for example by separate debit and credit columns
// or by a type beside unsigned amounts. A case that passes `undefined` as its error gets the
// default, no error, and can still set the last value.
for (const [what, lines, amounts, error = '', asks = true] of [
  ['two columns', ['Date,Payee,Debit,Credit', '12/20/2026,A,4.50,', '12/19/2026,B,,2100.00'], [-4.5, 2100], '', false],
  [
    'a type',
    ['Date,Payee,Amount,Transaction Type', '12/20/2026,A,4.50,debit', '12/19/2026,B,2100,credit'],
    [-4.5, 2100],
    '',
    false,
  ],
  ['a type and signs', ['Date,Payee,Amount,Type', '12/20/2026,A,-8.40,Sale', '12/19/2026,B,98.00,Payment'], [-8.4, 98]],
  ['the signs of a card', card, [-8.4, -25, 98]],
  ['month names', ['Date,Payee,Amount', '"Dec 20, 2026",A,-4.50', '"Dec 1, 2026",B,7'], [-4.5, 7]],
  ['formulas and times', ['Date,Text,Amount', '="12/20/2026, 4:02 PM",="A, B",="-1,204.50"'], [-1204.5]],
  ['a value date', ['Date,Payee,Value date,Total', '12/20/2026,A,12/21/2026,-4.50'], [-4.5]],
  ['days first', ['Date;Payee;Amount', '20 Dec 2026;A;-4,50'], [-4.5]],
  ['plain digits', ['Date,Payee,Amount', '20261219,A,-4.50', '20261319,B,-1'], [-4.5], '"20261319" isn’t a date.'],
  [
    'pending transactions',
    ['Status,Date,Payee,Debit,Credit', 'Pending,12/20/2026,A,40.00,', 'Cleared,12/19/2026,B,4.50,'],
    [-4.5],
    'This is still pending. Import it once it’s posted.',
    false,
  ],
  [
    'purchases without a day of posting',
    ['Transaction Date,Post Date,Payee,Amount', '12/20/2026,,A,40.00', '12/18/2026,12/19/2026,B,4.50'],
    [-4.5],
    'This is still pending. Import it once it’s posted.',
  ],
  [
    'pending transactions, which have no balance',
    ['Date,Payee,Amount,Balance', '12/20/2026,A,-40.00, ', '12/19/2026,B,-4.50,95.50', '12/18/2026,C,-7,100'],
    [-4.5, -7],
    'This is still pending. Import it once it’s posted.',
  ],
  [
    'an account without balances above another one',
    ['Account,Date,Payee,Amount,Balance', 'C,12/20/2026,A,-4.50,', 'D,12/19/2026,B,-7,93', 'D,12/18/2026,C,-8,100'],
    [-4.5, -7, -8],
  ],
  ['no signs', ['Date,Payee,Amount', '2026-12-19,A,4.50'], [-4.5]],
  [
    'too many digits',
    ['Date,Payee,Amount', '2026-12-19,A,4.50', '2026-12-19,B,1000000000'],
    [-4.5],
    'Amounts can’t be above $999,999,999.00.',
  ],
  [
    'a summary above the headers',
    [
      'Description,,Summary Amt.',
      'Beginning balance as of 11/01/2026,,"2,000.00"',
      '',
      'Date,Description,Amount,Running Bal.',
      '11/01/2026,Beginning balance as of 11/01/2026,,"2,000.00"',
      '11/04/2026,A,"-24.20","1,975.80"',
      '11/11/2026,B,"2,425.00","4,400.80"',
      '11/18/2026,C,"-60.00","4,340.80"',
    ],
    [-24.2, 2425, -60],
    'This is a balance, not a payment.',
  ],
  [
    'a total that has a date',
    ['Trans Date,Desc,Amt', '12/18/2026,A,-4.50', '12/19/2026,B,-7', '12/31/2026,Total,-11.50'],
    [-4.5, -7],
    'This is a total, not a payment.',
  ],
  [
    'dashes in place of amounts',
    ['Date;Narration;Debit;Credit', '12/18/2026;A;1 204,50;-', '12/19/2026;B; $-   ;7,00'],
    [-1204.5, 7],
    '',
    false,
  ],
  [
    'no headers',
    [
      '"11/04/2026","-24.20","*","","CORNER BAKERY"',
      '"11/11/2026","2425.00","*","","ACME PAYROLL"',
      '"11/18/2026","-60.00","*","1042","CHECK"',
    ],
    [-24.2, 2425, -60],
  ],
  [
    'investments',
    [
      'Date,TransactionType,Description,Amount',
      '12/20/2026,Bought,A,-280',
      '12/19/2026 as of 12/18/2026,Cash Dividend,B,8.12',
      '12/18/2026,Interest,C,1.02',
    ],
    [8.12, 1.02],
    'This is a trade, not a payment.',
  ],
  [
    'no headers, but a type',
    [
      '123,2026/11/01,100.00,500.00',
      '2026/11/04,24.20,"CORNER BAKERY","","7","DEBIT"',
      '2026/11/11,300.00,"ACME PAYROLL","","8","CREDIT"',
    ],
    [-24.2, 300],
    '"123" isn’t a date.',
    false,
  ],
  [
    'no headers, but two columns',
    ['12/21/2026,A,62.32,,2310.11', '12/20/2026,B,,2425.00,2372.43', '12/18/2026,C,64.80,,-52.57'],
    [-62.32, 2425, -64.8],
    '',
    false,
  ],
  [
    'letters as a type',
    ['Date;Payee;Amount;D/C', '21-12-2026;A;62,32;D', '20-12-2026;B;2425,00;C'],
    [-62.32, 2425],
    '',
    false,
  ],
  [
    'signs in their own column',
    ['Date,Payee,+/-,Amount', '12/21/2026,A,-,62.32', '12/20/2026,B,+,2425'],
    [-62.32, 2425],
    '',
    false,
  ],
  ['fees', ['Date,Payee,Gross,Fee,Net', '12/21/2026,A,50,-1.75,48.25', '12/20/2026,B,-7,0,-7'], [48.25, -7]],
  [
    'a price abroad, a canceled payment and remarks',
    [
      ...['Date,Payee,Amount (USD),Amount,Currency,State', '12/21/2026,A,-12.30,-11.20,EUR,OK'],
      ...['12/20/2026,B,-7,-7,USD,PAYMENT CANCELED', '', 'Questions? Write to us'],
    ],
    [-12.3],
    'This payment wasn’t made.',
  ],
  [
    'a balance that rises with the amounts',
    ['Date,Payee,Amount,Balance', '11/30/2026,A,4.12,4704.12', '11/15/2026,B,300,4700', '11/10/2026,C,-100,4400'],
    [4.12, 300, -100],
  ],
  [
    'a type that shows what the signs mean',
    [
      'Date,Transaction,Amount,Payee',
      '11/04/2026,Credit,4.50000,A',
      '11/05/2026,Credit,300.00000,B',
      '11/06/2026,Debit,-20.00000,C',
    ],
    [4.5, 300, -20],
  ],
  [
    'marked amounts and days of the week',
    [
      'Booked on,Details,Value (USD),Balance',
      'Wed 23 Dec 2026,A,6.60 DR,"5,303.65 CR"',
      'Tue 15 Dec 2026,B,"2,240.00 CR","5,310.25 CR"',
    ],
    [-6.6, 2240],
  ],
  [
    'one column for both directions, and a payment that was taken back',
    ['Date,Payee,Money In/Out,State', '12/20/2026,A,-4.50,OK', '12/19/2026,B,7,OK', '12/19/2026,C,-9,REVERTED'],
    [-4.5, 7],
    'This payment wasn’t made.',
  ],
  [
    'a balance among the payments',
    ['Date,Payee,Outflow,Inflow', '12/20/2026,A,4.50 USD,', '12/01/2026,Starting Balance,,900.00 USD'],
    [-4.5],
    'This is a balance, not a payment.',
    false,
  ],
  [
    'a spreadsheet of the member',
    ['Date,What,In,Out', '12/20/2026,A,,$4.50', '12/19/2026,B,"$1,007.00",'],
    [-4.5, 1007],
    undefined,
    false,
  ],
  [
    'a period above the headers, and line ends of old computers',
    ['12/01/2026 - 12/24/2026,Checking,900\rDate,Payee,Amount\r12/20/2026,A,-4.50\r12/19/2026,B,7'],
    [-4.5, 7],
  ],
  [
    'a single quote in a name',
    ['Date,Payee,Amount', '12/20/2026,"24 HOUR GYM,-4.50', '12/19/2026,"A, ""B""",-7', '12/18/2026,C,-2'],
    [-4.5, -7, -2],
  ],
  [
    'foreign money',
    ['Date,Payee,Currency,Amount', '12/20/2026,A,USD,-4.50', '12/19/2026,B,EUR,-7'],
    [-4.5],
    'This amount is in EUR, not in dollars.',
  ],
  [
    'another separator',
    ['sep=|', 'Date|Payee|Amount', '11/04/2026|A, B|-24.20', '11/11/2026|C|2425.00'],
    [-24.2, 2425],
  ],
] satisfies [string, string[], number[], string?, boolean?][])
  test(`a file with ${what} can be imported`, () => {
    // The lines are joined to one text because finding line ends, separators and quotes is part of
    // what is tested. One case holds a single string with `\r` inside, so the split can't rely on
    // `\n`.
    const rows = readRows(lines.join('\n'));
    // This `describe` comes from the import code and guesses the columns; it isn't the function
    // that groups tests. Its three answers are renamed to the options that `readFile` takes, so a
    // wrong guess shows up below as wrong amounts.
    const { suggestedFieldsMap: columns, headersDetected: has_headers, dateFormat: format } = describe(rows);
    const read = readFile(rows, { columns, has_headers, format });
    // A line that is refused must be missing here, not present with an amount of zero. With the
    // pending case, 40.00 is left out and only -4.5 remains.
    expect(read.rows.map(({ amount }) => amount)).toEqual(amounts);
    // The whole list is compared, so a second message fails the test as well. Lines that are
    // passed over silently, such as the summary above the headers or a closing remark, must not
    // add an error.
    expect(read.errors.map(({ message }) => message)).toEqual(error ? [error] : []);
    expect(read.asks_direction).toBe(asks);
  });

// These inputs are small enough to be uploaded but grow badly if work is multiplied. In the
// second, looking through 40,001 columns for each of 40,000 lines would take about 1.6 billion
// steps.
for (const [what, file] of [
  ['a long header', `Date,Payee,${'debit '.repeat(80_000)}\n12/20/2026,A,1`],
  ['many columns', `x${',debit'.repeat(40_000)}\n${'1,1\n'.repeat(40_000)}`],
  ['equal lines', `Date,Payee,Amount\n${'12/20/2026,A,1\n'.repeat(10_000)}`],
  ['no transactions', 'x,1\n'.repeat(49_000)],
] as const)
  test(`a file with ${what} doesn’t keep the service busy`, () => {
    // Processor time is measured instead of time on the clock, so waiting for other programs on a
    // busy machine doesn't count against the limit.
    const before = process.cpuUsage();
    importFile(member, file, { preview: true });
    // Given the earlier reading, `cpuUsage` returns the difference in microseconds. Divided by a
    // million it is seconds, so the import may use up to five of them.
    expect(process.cpuUsage(before).user / 1_000_000).toBeLessThan(5);
  });

// The expected value says what a positive amount means in the file: `spending` as on many card
// statements, `income` as in most bank files, or `undefined` if the lines don't settle it. One
// purchase against one payment is a tie, which a type or a thanked payment can break. The total in
// the last line must not break it: 34.51 is merely 50 less 15.49, not a second positive payment.
for (const [what, lines, expected] of [
  [
    'as many payments as purchases',
    ['Date,Payee,Amount', '12/12/2026,Autopay,-15.49', '12/02/2026,A,15.49'],
    undefined,
  ],
  [
    'as many payments as purchases, and a type',
    ['Date,Payee,Type,Amount', '12/12/2026,Autopay,Payment,-15.49', '12/02/2026,A,Purchase,15.49'],
    'spending',
  ],
  [
    'a thanked payment',
    ['Date,Payee,Amount', '12/12/2026,PAYMENT - THANK YOU,-15.49', '12/02/2026,A,15.49'],
    'spending',
  ],
  [
    'nothing but a payment to a card',
    ['Date,Payee,Type,Amount', '12/12/2026,Payment Thank You-Mobile,Payment,50'],
    'income',
  ],
  [
    'more deposits than withdrawals',
    ['Date,Payee,Amount', '12/12/2026,Deposit from 1234,50', '12/09/2026,Interest paid,4', '12/02/2026,A,-15.49'],
    'income',
  ],
  [
    'a total in the last line',
    ['Date,Payee,Amount', '12/12/2026,A,-15.49', '12/02/2026,B,50', 'Total,,34.51'],
    undefined,
  ],
  [
    'money that was taken from a bank for each purchase',
    [
      'Date,Name,Amount',
      ...['12/12/2026,A,-15.49', '12/12/2026,,15.49', '12/02/2026,B,-9', '12/02/2026,,9', '12/01/2026,C,50'],
    ],
    'income',
  ],
  [
    'transfers from checking and a fee',
    [
      'Date,Payee,Amount',
      '12/12/2026,Online Transfer from CHK 1190,50',
      '12/09/2026,XFER FROM CHK,9',
      '12/02/2026,Fee,-1',
    ],
    'income',
  ],
] as const)
  test(`in a file with ${what}, the positive amounts are ${expected ?? 'unknown'}`, () => {
    // The same two steps as for the amounts above, since the direction is judged from the columns
    // that were found: with a type column the tie between 15.49 and -15.49 is decided, without one
    // it isn't.
    const rows = readRows(lines.join('\n'));
    const { suggestedFieldsMap: columns, headersDetected: has_headers, dateFormat: format } = describe(rows);
    // This is a guess that is offered along with the rows, apart from `asks_direction`, which says
    // whether an answer is needed at all. `undefined` must stay distinct from both directions, so
    // that a tie isn't presented as knowledge.
    expect(readFile(rows, { columns, has_headers, format }).likely_direction).toBe(expected);
  });

// Each expected text is the account, a colon, the merchant and the amount; it starts with the
// colon if the file names no account. Where a column is empty or says nothing, the merchant has to
// come from another one: with "No Description" it is taken from the action, and a line that says
// only CHECK gets its number and becomes "CHECK 1042".
for (const [what, lines, expected] of [
  [
    'what is said about each account',
    ['Date,Account Type,Account Name,Institution Name,Name,Amount', '12/20/2026,Credit Card,Visa,Harbor Bank,A,4.50'],
    ['Visa: A -4.5'],
  ],
  [
    'the holder of a card',
    ['Date,Description,Card Member,Account #,Amount', '12/20/2026,A,JANE DOE,-11003,4.50'],
    ['-11003: A -4.5'],
  ],
  [
    'merchants for purchases only, and numbers of checks',
    [
      'Date,Check Number,Full description,Merchant name,Amount,Account',
      ...['12/20/2026,,POS 0012 A,A,-4.50,X', '12/19/2026,1042,CHECK,,-7,X'],
    ],
    ['X: A -4.5', 'X: CHECK 1042 -7'],
  ],
  [
    'merchants in the memo, beside the way of paying',
    ['Date,Description,Memo,Amount', ...['12/20/2026,Point Of Sale Withdrawal,A,-4.50', '12/19/2026,B,Lunch,-7']],
    [': Point Of Sale Withdrawal A -4.5', ': B -7'],
  ],
  [
    'people on both sides of a payment, transfers without them, and the bank that has paid',
    [
      'Date,Type,From,To,Amount,Funding Source',
      ...['12/21/2026,Payment,Sam,Ana,- $4.50,Hill Bank 1190', '12/20/2026,Payment,Sam,Kim,- $1.00,Balance'],
      ...['12/20/2026,Payment,Leo,Sam,+ $7.00,', '12/19/2026,Standard Transfer,,,- $2.50,'],
    ],
    ['Hill Bank 1190: Ana -4.5', ': Kim -1', ': Leo 7', ': Standard Transfer -2.5'],
  ],
  [
    'merchants among the actions, as in a broker’s file',
    ['Date,Action,Description,Amount', '12/21/2026,Bill Payment A (Cash),No Description,-4.50', '12/20/2026,Fee,B,-7'],
    [': Bill Payment A -4.5', ': B -7'],
  ],
  [
    'merchants in the notes of card payments',
    [
      'Date,Transaction Type,Notes,Name,Amount',
      '12/21/2026,Card,A,,-4.50',
      '12/20/2026,Sent,Tea,B,-7',
      '12/19/2026,Cash out,,,-9',
    ],
    [': A -4.5', ': B -7', ': Cash out -9'],
  ],
  [
    'several accounts below each other',
    [
      ...['Checking account 1190', 'Date,Payee,Amount', '12/20/2026,A,-4.50', '12/19/2026,B,-7', 'Total,,-11.50'],
      ...['Savings account 9921', 'Date,Payee,Amount', '12/18/2026,C,-2'],
    ],
    ['Checking account 1190: A -4.5', 'Checking account 1190: B -7', 'Savings account 9921: C -2'],
  ],
] satisfies [string, string[], string[]][])
  test(`the accounts and merchants are found in a file with ${what}`, () => {
    // In the last case the headers occur twice, each time below the name of an account. The rows
    // must keep those title lines, because the accounts of the payments are found in them.
    const rows = readRows(lines.join('\n'));
    const { suggestedFieldsMap: columns, headersDetected: has_headers, dateFormat: format } = describe(rows);
    const read = readFile(rows, { columns, has_headers, format });
    // Only accepted rows are compared, in the order of the file. The total between the two
    // accounts must therefore yield no row, while its error, if any, isn't looked at here.
    expect(read.rows.map((row) => `${row.account}: ${row.userDisplayMerchantName} ${row.amount}`)).toEqual(expected);
  });

// 02/06/2026 is a valid day in both orders, so the text alone can't decide. The reader has to use
// the separator, or today's date, to choose.
test('days before months are recognized by points, or because the file would be about the future', () => {
  // The day has to be set before `formatOf` is called, as the guess depends on it. With the usual
  // day in late December, 10/06/2026 would be in the past either way and prove nothing.
  member = start('2026-06-20');
  // Builds a file that differs only in its days, with one purchase for each, so nothing else in it
  // can influence the format.
  const formatOf = (...days: string[]): string =>
    describe(readRows(['Date,Payee,Amount', ...days.map((day) => `${day},A,-4.50`)].join('\n'))).dateFormat;
  // Both readings of these days are before June 20, so it is the points that decide.
  expect(formatOf('02.03.2026', '04.03.2026')).toBe('DD/MM/YYYY');
  // Read with the month first, 10/06/2026 would be October 6, which hasn't come yet on June 20.
  // Read with the day first it is June 10, so that order wins.
  expect(formatOf('02/06/2026', '10/06/2026')).toBe('DD/MM/YYYY');
  // The counterpart: with the day first, 06/10/2026 would be October 6 and lie in the future. June
  // 2 and June 10 are both past, so the month stays first.
  expect(formatOf('06/02/2026', '06/10/2026')).toBe('MM/DD/YYYY');
});

test('an amount is read as it is written, or not at all', () => {
  // Each key is a text and its value what must be read, with `null` for texts that are refused
  // instead of guessed at. Groups of thousands need three digits, so 1,23,4 and 1,234,50 fail, and
  // a minus or bracket must be complete and occur once. More than two decimals are cut down to
  // cents: -0.123456 gives -0.12. A trailing CR makes an amount negative and DR leaves it
  // positive, as on a card; in the file with marked amounts above, the signs are turned
  // afterwards, so 6.60 DR ends as -6.6.
  const amounts = {
    ...{ '-45,90': -45.9, '1.950,00': 1950, '1,234,567.89': 1_234_567.89, '1,234': 1234, '-4.5': -4.5, '.75': 0.75 },
    ...{ '4.50000': 4.5, '1,975.8000': 1975.8, '-0.123456': -0.12 },
    ...{
      '$-8.40': -8.4,
      '−$8.40': -8.4,
      '8.40-': -8.4,
      '($8.40)': -8.4,
      '$ (8.40)': -8.4,
      '+8.40': 8.4,
      '8.40 DR': 8.4,
      '8.40CR': -8.4,
    },
    ...{
      '1,23,4': null,
      '12,3456': null,
      '0.123': null,
      '1,234,50': null,
      '(8.40': null,
      '-8.40-': null,
      '12 34': null,
    },
  };
  // The result is built from the keys of the table and compared with the table itself, so a new
  // text is tested as soon as it is added there.
  expect(Object.fromEntries(Object.keys(amounts).map((text) => [text, readAmount(text)]))).toEqual(amounts);
});

/**
 * Makes a record as a source would deliver it, before `takeIn` adds what is known. The amount is
 * positive and means spending unless `more` sets `income`. The id is the name followed by the day,
 * which the review tests rely on ("Corner Gym2026-12-23"), so two records in one test need a
 * different name or day to be told apart by it. `more` comes last and can replace each default.
 */
const purchase = (
  name: string,
  day: string,
  amount: number,
  more: Partial<TransactionRecord> = {},
): TransactionRecord =>
  transaction(name, { id: name + day, transactionDatetime: `${day}T12:00:00`, amount, accountId: '', ...more });

test('a new transaction gets what is known about its merchant, wherever it comes from', () => {
  const { money } = member;
  // The note belongs to the merchant and is set before the new purchases arrive. Finding it on
  // them afterwards shows that it isn't limited to the transactions it was given to.
  setNote(
    money,
    money.transactions.filter(({ qfDisplayMerchantName: name }) => name === 'Harbor Coffee'),
    'Try the buns',
  );
  // Both sources must find the same name, category, label and note. They differ in one point: what
  // the bank brings waits for confirmation, what the member imports doesn't.
  for (const [source, day] of [
    ['file', '2026-12-22'],
    ['bank', '2026-12-23'],
  ] as const) {
    // The name is in capitals while the known merchant is "Harbor Coffee", so the match can't
    // depend on case. `withNote` is applied before the comparison because `merchantNote` is among
    // the fields expected.
    const [coffee] = takeIn(member, source, [purchase('HARBOR COFFEE', day, 4.5)]);
    expect(coffee && withNote(money, coffee)).toMatchObject({
      userDisplayMerchantName: 'Harbor Coffee',
      userSubcategoryName: 'Restaurants',
      labels: ['Work'],
      merchantNote: 'Try the buns',
      needsConfirmation: source === 'bank',
    });
  }
  // The transactions must stay sorted from newest to oldest after both insertions. The datetimes
  // are written from year to second, so sorting them as text also sorts them by time, and
  // `toSorted` leaves the list under test as it is.
  const days = money.transactions.map(({ transactionDatetime }) => transactionDatetime);
  expect(days).toEqual(days.toSorted().reverse());
});

test('a merchant is found in the bank’s own text, which a file contains', () => {
  const imported = { userCreated: true, imported: true };
  // Takes all texts in with one call, as the lines of one file, and shows for each the name and
  // category it ended up with. The order of the results must follow the order of the texts.
  const names = (texts: string[]): string[] =>
    takeIn(
      member,
      'file',
      texts.map((text) => purchase(text, '2026-12-22', 5, imported)),
    ).map(({ userDisplayMerchantName: name, userSubcategoryName: category }) => `${name}: ${category}`);
  // The place behind the name doesn't hide a known merchant. CHECK is taken in here as well, so
  // from now on it is a name that later texts could match by mistake.
  expect(names(['CHECK', 'GREENLEAF MARKET ALBANY NY'])).toEqual([
    'CHECK: Uncategorized',
    'Greenleaf Market: Groceries',
  ]);
  // A known name may stand in the middle of a text, but only as whole words: GREENLEAF MARKETING
  // contains the letters of the market and is still another merchant. CHECK CARD PURCHASE must not
  // be taken for the CHECK imported before.
  expect(names(['CHECK CARD PURCHASE', 'POS PURCHASE GREENLEAF MARKET 00412', 'GREENLEAF MARKETING'])).toEqual([
    'CHECK CARD PURCHASE: Uncategorized',
    'Greenleaf Market: Groceries',
    'GREENLEAF MARKETING: Uncategorized',
  ]);
  const electricity = { userCreated: true, userSubcategoryId: firstCategories.get('Electricity') };
  // The id may be `undefined` in the type, but the checks on `accountIdTo` further down only mean
  // something if this account exists in the sample.
  const card = accountsOf(member).find(({ Key }) => Key === 'credit-card')?.budgetingId;
  // These entries are the knowledge that the next texts are compared with. "Pay" is a word that
  // turns up in many bank texts, and "Hill Tools" is known only from the payment of a card, not
  // from a purchase.
  takeIn(member, 'member', [
    purchase('Capital Power', '2026-12-20', 88, electricity),
    purchase('Pay', '2026-12-20', 9, electricity),
    // A store's own card was paid.
    purchase('Hill Tools', '2026-12-20', 9, { userCreated: true, userSubcategoryId: roles.debt, accountIdTo: card }),
  ]);
  // A name of two words is recognized within a longer text, while PAY AT PUMP doesn't become
  // "Pay". A purchase at Hill Tools must not inherit the debt category, or it would vanish from
  // spending.
  expect(names(['CAPITAL POWER CO BILLPAY', 'PAY AT PUMP', 'HILL TOOLS ALBANY NY'])).toEqual([
    'Capital Power: Electricity',
    'PAY AT PUMP: Uncategorized',
    'HILL TOOLS ALBANY NY: Uncategorized',
  ]);
  // The text names one of the member's own accounts, so the payment is tied to that card without a
  // category or a rule being given.
  const [paid] = takeIn(member, 'file', [purchase('HARBOR REWARDS CARD EPAY', '2026-12-22', 5, imported)]);
  expect(paid?.accountIdTo).toBe(card);

  // Its purchases are known, even if no bank has told us of its payments.
  member.money.transactions = [];
  // With no other transactions left, the total consists of this one payment. It is 0 only if the
  // card is recognized from the account itself and not from earlier payments to it.
  takeIn(member, 'file', [purchase('HARBOR REWARDS CARD EPAY', '2026-12-22', 5, imported)]);
  expect(spending(member, monthUpTo())).toBe(0);
});

test('purchases from one merchant belong together, though each has its own date or number', () => {
  // The list mixes texts of the same merchant in many forms with a few that must stay apart.
  // Dates, references, card numbers and the way of paying have to go, as they differ from one
  // purchase to the next. A store number such as #552 stays part of the name, and so does the
  // number of a check, because two checks can go to different people.
  const names = [
    ...['CORNER SHOP #552 ALBANY NY 12/04', 'CORNER SHOP #552 ALBANY NY 00917', 'CHECK 1043', 'DRAFT 1044'],
    'PURCHASE AUTHORIZED ON 12/18 HILL BOOKS ALBANY NY P00063567890 CARD 4417',
    'RECURRING PAYMENT AUTHORIZED ON 12/19 HILL BOOKS ALBANY NY S30635678901 CARD 4417',
    ...['HILL TOYS 12/04 PURCHASE ALBANY NY', 'HILL TOYS 12/06 PURCHASE ALBANY NY', 'CITY GYM DES:DUES ID:XXXXX0234'],
    ...['TRANSFER TO KIM ON 12/03 REF #RP0Y1ABCD RENT', 'TRANSFER TO KIM ON 12/04 REF #RP0Y2ABCD RENT'],
    ...['KITE FROM ANN ON 12/03 REF # WFCT0ABCDEFG', 'KITE FROM ANN ON 12/04 REF # JPM99A1B2C3D'],
    ...['OAK HOMES PMTS B7XKLM WEB ID: 9000592652', 'OAK HOMES PMTS 8K2JQ9 WEB ID: 9000592652'],
    ...['OAK LABS WEB PMTS 261204 B7XKLM SAM', 'OAK LABS WEB PMTS 261218 HNLGFK SAM'],
    ...[
      'PURCHASE 120145 7BAKERS',
      'POS PURCHASE 261219 BAKERS#552 ALBANY NY',
      'KITE INST XFER 7BAKERS WEB ID: KITESI77',
    ],
    'Kite Debit PAY ID:CTIaB3xY9kQz ORG ID:CTI NAME:HILL TEA',
    ...['BAZAAR US*2K4RT5GZ1 Bazaar/bill WA', 'BAZAAR US*RB12C3D45 Bazaar/bill WA', 'TAP*CORNERS24'],
    ...[
      'Debit Card Purchase - HILL TEA',
      'POS Withdrawal HILL TEA',
      'DEBIT CARD PURCHASE AT HILL TEA ON 121526 FROM CARD#: XXXXXXXXXXXX1234',
      'POS Withdrawal - HILL TEA - Card Ending In 1234',
      'Kite Transfer Conf# a1b2c3d4e; HILL TEA',
    ],
    ...['Debit Card Purchase 12/05 03:12p #1190 HILL TEA 26340', 'WEB AUTHORIZED PMT HILL TEA'],
    'POS Debit- Debit Card 4417 12-05-26 HILL TEA',
    'DEBIT CARD PURCHASE XXXXXXXXXXXX4417 HILL TEA',
    ...['"DEBIT CARD PURCHASE, *****30073843678, AUT 120526 VISA DDA PUR HILL TEA"', '"ELECTRONIC PMT-WEB, HILL TEA"'],
    ...['DBT CRD 1830 12/05/26 49028813 HILL TEA C#1190', 'Bill Pay Check 1055: HILL TEA'],
    'ORIG CO NAME:HILL TEA       ORIG ID:1234567890 DESC DATE:261204 CO ENTRY DESCR:PAYABLES  SEC:CCD',
    ...['HILL TEA Confirmation# abcd1234e', 'Withdrawal by Check #1045'],
    'KITE DES:INST XFER ID:HILL TEA INDN:SAM CO ID:KITESI77 WEB',
    ...['HILL PAY 123456 6semjabc123 SAM', 'HILL PAY 987654 7xyzabcd98 SAM', 'HILL PAY ABC1D2 SAM'],
    ...['CHECKCARD 1221 HILL TEA 24692166355100012345678', 'HILL TEA ~ Future Amount: 7.02 ~ Tran: ACH'],
    ...[
      'Kite payment from SAM BACh1k2m3n4p',
      'Kite payment from SAM JPM99abkdefg',
      'Kite payment from SAM for "Tea"; Conf# a1b2c3d4e',
      'CITY CARD   PMT   M4822',
      'CITY CARD PMT',
    ],
  ];
  // Each amount ends in the index of its line, so no two lines of the file are identical text.
  // Names that contain a comma carry their own quotes in the list, since they are put into the
  // line as they are.
  const text = ['Date,Description,Amount', ...names.map((name, i) => `12/20/2026,${name},-7.0${i}`)].join('\n');
  // The file has no column for an account, so its rows belong to the account with the empty name,
  // and the map has to say where that one goes.
  importFile(member, text, { preview: false, account_map: { '': member.money.transactions[0]?.accountId ?? '' } });
  // The sample's own transactions are left aside by this flag. Otherwise their merchants would be
  // among the names and the exact comparison below would fail.
  const added = member.money.transactions.filter(({ imported }) => imported);
  // Comparing sets finds mistakes in both directions. If one of the many HILL TEA texts kept a
  // leftover, an extra name would appear; if two merchants were merged, a name would be missing.
  expect(new Set(added.map(({ qfDisplayMerchantName: name }) => name))).toEqual(
    new Set([
      ...['CORNER SHOP #552 ALBANY NY', 'CHECK 1043', 'DRAFT 1044', 'HILL BOOKS ALBANY NY', 'HILL TOYS', 'CITY GYM'],
      ...['TRANSFER TO KIM REF RENT', 'BAZAAR US Bazaar/bill WA', 'TAP*CORNERS24', 'HILL TEA', 'HILL PAY SAM'],
      ...[
        'Kite payment from SAM',
        'KITE FROM ANN',
        'OAK HOMES PMTS WEB',
        'OAK LABS WEB PMTS SAM',
        ...['PURCHASE 7BAKERS', 'BAKERS#552 ALBANY NY', 'KITE INST XFER 7BAKERS WEB ID: KITESI77'],
        'CITY CARD PMT',
        'Withdrawal by Check #1045',
      ],
    ]),
  );
});

test('what a shop pays back into a checking account is not income, unlike pay and money from friends', () => {
  member.money.transactions = [];
  // The 50 is marked as a return and lowers what was spent. The 900 comes from the same shop
  // without that mark, so it is pay, and the 30 from Sam is income although money also went to
  // him.
  const lines = [
    '12/18/2026,-80,PURCHASE AUTHORIZED ON 12/17 HILL BOOKS ALBANY NY S46350001234 CARD 4417',
    '12/20/2026,50,PURCHASE RETURN AUTHORIZED ON 12/19 HILL BOOKS ALBANY NY S46350001299 CARD 4417',
    ...['12/21/2026,900,HILL BOOKS ALBANY NY', '12/22/2026,-41,KITE PAYMENT SAM', '12/23/2026,30,KITE PAYMENT SAM'],
  ];
  const account = accountsOf(member).find(({ Key }) => Key === 'bank')?.budgetingId ?? '';
  // The file has no headers, and `positive_amounts` gives the answer about the signs that a member
  // would otherwise be asked for.
  importFile(member, lines.join('\n'), { preview: false, account_map: { '': account }, positive_amounts: 'income' });
  // Income is 900 + 30 = 930. Spending is 80 - 50 + 41 = 71. If the return were counted as income,
  // the two would be 980 and 121.
  expect([income(member, monthUpTo()), spending(member, monthUpTo())]).toEqual([93_000, 7_100]);
});

test('money that goes to or comes from an own account that we don’t know is neither spent nor earned', () => {
  member.money.transactions = [];
  // None of the accounts in the first lines has to exist for the member; words such as SAV,
  // BROKERAGE, HELOC or CD must be enough. "Transfer to Sam" has the same form but names a person,
  // so it is spending.
  const lines = [
    '12/18/2026,-300,ONLINE TRANSFER TO SAV ...5678',
    '12/19/2026,200,Transfer from Interest Checking XXXX1234',
    ...['12/20/2026,-500,TRANSFER TO BROKERAGE XXXX1234', '12/20/2026,-700,BALANCE TRANSFER HILL CARD'],
    ...['12/20/2026,-50,Transfer : College Fund', '12/20/2026,-60,Transfer to Savings 12/18 10:10p #1190 ONLINE'],
    ...['12/20/2026,5000,TRANSFER FROM HELOC XXXX4471', '12/20/2026,9000,TRANSFER FROM CD 0040'],
    ...['12/20/2026,-41,Transfer to Sam', '12/21/2026,900,HILL PAYROLL'],
    // These also name accounts, but the money is spent or earned.
    '12/14/2026,-60,TRANSFER FROM CHECKING TO MAPLE COURT',
    '12/15/2026,-1450,TRANSFER TO HERITAGE SAVINGS BANK',
    '12/16/2026,2100,PAYROLL DEPOSIT FROM ACME CHECKING',
  ];
  const account = accountsOf(member).find(({ Key }) => Key === 'bank')?.budgetingId ?? '';
  importFile(member, lines.join('\n'), { preview: false, account_map: { '': account }, positive_amounts: 'income' });
  // Income is 900 + 2,100 = 3,000. Spending is 41 + 60 + 1,450 = 1,551. The loan of 5,000 and the
  // 9,000 from a CD would stand out at once if they were counted.
  expect([income(member, monthUpTo()), spending(member, monthUpTo())]).toEqual([300_000, 155_100]);
});

test('what a payment service takes from a bank or card for a purchase, and pays out there, counts once', () => {
  const { money } = member;
  money.transactions = [];
  // The order of the kinds decides which constant is which account, so both lists have to be
  // changed together.
  const [bank, card] = ['bank', 'credit-card'].map((kind) => accountsOf(member).find(({ Key }) => Key === kind));
  // The wallet's name is what the texts of the bank and card contain later (PAYWELL), and it is
  // added before the first file so that the rows have an account to go to.
  const wallet = addAccount(member, { name: 'Paywell', qfLoanType: 'Bank Account', requestId: '' });
  // Imports one file into one account. A missing account would become an empty id here, and
  // positive amounts are declared as income for all three files.
  const bring = (account: typeof bank, ...lines: string[]): unknown =>
    importFile(member, lines.join('\n'), {
      preview: false,
      account_map: { '': account?.budgetingId ?? '' },
      positive_amounts: 'income',
    });
  // For each purchase the service lists a second line without a name, the money it took from the
  // bank or card to pay for it. That line is no income, and the withdrawal of 900 is no spending.
  bring(
    wallet,
    'Date,Name,Type,Net',
    ...['12/16/2026,Hill Lamps,Payment,-24.99', '12/16/2026,,Bank Deposit to PW Account,24.99'],
    ...['12/17/2026,Hill Tea,Payment,-7', '12/17/2026,,General Card Deposit,7'],
    ...['12/18/2026,Ana,Payment,900', '12/19/2026,,General Withdrawal - Bank Account,-900'],
    ...['12/20/2026,Hill Tea,Payment,-5', '12/20/2026,,Bank Deposit to PW Account,5'],
    ...['12/22/2026,Hill Tea,Payment,-5', '12/22/2026,,Bank Deposit to PW Account,5'],
  );
  const totals = (): number[] => [income(member, monthUpTo()), spending(member, monthUpTo())];
  // Earned are the 900 from Ana. Spent are 24.99 + 7 + 5 + 5 = 41.99; the deposits that cover
  // these purchases add up to the same sum and are left out.
  expect(totals()).toEqual([90_000, 4_199]);
  // The bank shows the same movements one or two days later: 24.99 on the 17th instead of the
  // 16th, 900 on the 21st instead of the 19th. The two payments of 5 are equal, so each has to
  // find a partner of its own.
  bring(
    bank,
    'Date,Payee,Amount',
    ...['12/17/2026,PAYWELL INST XFER HILL WEB,-24.99', '12/21/2026,PAYWELL TRANSFER,900'],
    ...['12/21/2026,PAYWELL INST XFER HILL WEB,-5', '12/24/2026,PAYWELL INST XFER HILL WEB,-5'],
  );
  // The card's line names a shop and has a category, so by itself it looks like a purchase. It is
  // the 7 that the wallet spent on the day before.
  bring(card, 'Date,Payee,Category,Amount', '12/18/2026,PAYWELL *HILLTEA,Restaurants,-7');
  // Nothing may have changed, whichever side the money is seen from. Counting the bank and card
  // again would add another 41.99 to spending and 900 to income.
  expect(totals()).toEqual([90_000, 4_199]);
});

test('debts, homes, food, medicine and taxes are necessary, unless somebody says otherwise', () => {
  // Takes in one purchase and returns the priority it was given. `more` is spread last, so a
  // priority stated there counts as somebody's choice and not as a default.
  const priorityOf = (userSubcategoryId: number, more: Partial<TransactionRecord> = {}) =>
    takeIn(member, 'file', [purchase('RIDGELINE', '2026-12-22', 46, { userSubcategoryId, ...more })])[0]?.priority;
  expect(priorityOf(roles.debt)).toBe('MUST_HAVE');
  // A stated priority wins over the one that follows from the category, even for debt.
  expect(priorityOf(roles.debt, { priority: 'NICE_TO_HAVE' })).toBe('NICE_TO_HAVE');
  expect(priorityOf(necessary.groceries)).toBe('MUST_HAVE');
  expect(priorityOf(necessary.taxes)).toBe('MUST_HAVE');
  expect(priorityOf(2_000_004_000)).toBe('NICE_TO_HAVE');

  const [rent] = takeIn(member, 'file', [purchase('MAPLE COURT', '2026-12-22', 1_150)]);
  if (!rent) throw new Error('no rent');
  expect(rent.priority).toBe('NICE_TO_HAVE');
  // Nobody has chosen a priority for the rent yet, so it follows the category when that changes.
  expect(change(member, rent.id, { userSubcategoryId: roles.home }).priority).toBe('MUST_HAVE');
  change(member, rent.id, { priority: 'NICE_TO_HAVE' });
  // After the member's own choice the priority no longer follows: debt would give `MUST_HAVE`, as
  // the first check shows, but the choice stays.
  expect(change(member, rent.id, { userSubcategoryId: roles.debt }).priority).toBe('NICE_TO_HAVE');
});

test('neither what a card has received nor its interest is income', () => {
  const card = accountsOf(member).find(({ Key }) => Key === 'credit-card')?.budgetingId ?? '';
  const before = income(member, monthUpTo());
  const received = { accountId: card, income: true };
  // The second payment has the category of income and still must not count, because money that
  // arrives on a card pays a debt. The interest has no `income` flag: it is charged here, though
  // its category also fits interest that is earned.
  takeIn(member, 'file', [
    purchase('ONLINE PAYMENT', '2026-12-15', 98, received),
    purchase('AUTOPAY', '2026-12-17', 30, { ...received, userSubcategoryId: roles.income }),
    purchase('INTEREST CHARGE', '2026-12-18', 12, {
      accountId: card,
      userSubcategoryId: firstCategories.get('Interest'),
    }),
  ]);
  // The same for an entry made by hand, which goes through `add` and not `takeIn`. Both ways have
  // to keep the rule.
  add(member, {
    ...blankTransaction,
    transactionDatetime: '2026-12-20T23:59:59',
    amount: 40,
    income: true,
    userDisplayMerchantName: 'Payment',
    userSubcategoryId: roles.income,
    accountId: card,
  });
  expect(income(member, monthUpTo())).toBe(before);
});

test('a rule about what clients pay leaves purchases that are paid in the same way in their category', () => {
  const accountId = accountsOf(member).find(({ Key }) => Key === 'bank')?.budgetingId ?? '';
  // The money arrives before the rule exists. The record is kept so that its category can be read
  // after the rule was added.
  const [first] = takeIn(member, 'bank', [purchase('Venmo', '2026-12-20', 400, { accountId, income: true })]);
  const rule = { qfDisplayMerchantName: 'Venmo', userDisplayMerchantName: '', labels: [], ignored: false };
  addRule(member, { ...rule, userSubcategoryId: firstCategories.get('Side Jobs') as number });
  const later = [
    purchase('Venmo', '2026-12-22', 60, { accountId }),
    purchase('Venmo', '2026-12-23', 90, { accountId, income: true }),
  ];
  // Merchant and account are the same for both; only the direction differs. The 60 that was spent
  // must stay uncategorized while the 90 that came in gets the category of the rule.
  const [bought, paid] = takeIn(member, 'bank', later);
  expect([first, bought, paid].map((each) => each?.userSubcategoryName)).toEqual([
    'Side Jobs',
    'Uncategorized',
    'Side Jobs',
  ]);
});

// Each string in `files` is one import, and a space within it means that both sides are in the
// same file. Between a bank account and a card the two sides become one transaction, in whichever
// order they arrive. With cash as the receiver they stay two, and still neither is spending.
for (const [files, into, added] of [
  [['card'], 'credit-card', 1],
  [['card', 'checking'], 'credit-card', 1],
  [['checking', 'card'], 'credit-card', 1],
  [['card checking'], 'credit-card', 1],
  [['card checking'], 'cash', 2],
] as const)
  test(`paying a card isn’t spending after a file of ${files.join(', then ')} (${into})`, () => {
    const idOf = (kind: string): string => accountsOf(member).find(({ Key }) => Key === kind)?.budgetingId ?? '';
    const payment = { userSubcategoryId: roles.debt, userCreated: true, imported: true };
    // The sides are functions because `into` and the accounts are only looked up for the member of
    // the running test. The card receives the 200 two days after checking has sent it, so equal
    // days can't be required for a match.
    const sides: Record<string, () => TransactionRecord> = {
      card: () => purchase('MOBILE PYMT', '2026-12-15', 200, { ...payment, accountId: idOf(into), income: true }),
      checking: () => purchase('CARD EPAY', '2026-12-13', 200, { ...payment, accountId: idOf('bank') }),
    };
    const figures = (): number[] => [spending(member, monthUpTo()), member.money.transactions.length];
    // The sample has transactions of its own, so the expectations are stated as a difference from
    // these starting values.
    const [spent = 0, there = 0] = figures();
    for (const file of files)
      takeIn(
        member,
        'file',
        file.split(' ').flatMap((side) => sides[side]?.() ?? []),
      );
    // The count shows whether the two sides were merged, the sum whether the payment was taken for
    // spending. Either alone could be right by accident.
    expect(figures()).toEqual([spent, there + added]);
  });

test('a card is only paid by what its own file has received, not by a loan or purchase with its name', () => {
  // The card is opened with its debt of 300 on November 1 and the clock is moved afterwards. The
  // purchases and payments that follow are then later than that balance and change it.
  member = start('2026-11-01');
  member.money.transactions = [];
  const card = addAccount(member, { name: 'Studio Card', qfLoanType: 'Credit Card', balance: 300, requestId: '' });
  const bank = accountsOf(member).find(({ Key }) => Key === 'bank');
  setClock('2026-12-24T12:00:00');
  // Imports into one account, lets the loans catch up with the new transactions and returns the
  // spending of the month and what is owed on the card. `followLoans` has to run before `balance`
  // is read.
  const figuresAfter = (account: typeof bank, ...lines: string[]): number[] => {
    const text = ['Date,Payee,Amount', ...lines].join('\n');
    const answers = { account_map: { '': account?.budgetingId ?? '' }, existing_duplicates_bypass: true };
    importFile(member, text, { preview: false, positive_amounts: 'income', ...answers });
    followLoans(member);
    return [spending(member, monthUpTo()), balance(member, card)];
  };
  // The purchase of 39 was in November, so December's spending is 0, but the debt grows from 300
  // to 339.
  expect(figuresAfter(card, '11/16/2026,PIXEL CLOUD,-39')).toEqual([0, 33_900]);
  const paid = ['12/12/2026,STUDIO CARD PAYMENT,-39', '12/12/2026,STUDIO CARD AUTO FINANCE PYMT,-100'];
  // All three payments name the card, but its own file doesn't show yet that it received anything.
  // So 39 + 100 + 20 = 159 count as spent and the debt stays at 339.
  expect(figuresAfter(bank, ...paid, '12/18/2026,STUDIO CARD #0441 ALBANY,-20')).toEqual([15_900, 33_900]);
  const next = ['12/13/2026,PAYMENT THANK YOU,39', '12/16/2026,PRINT SHOP,-210'];
  // Now the card reports 39 received, and the bank's 39 turns from spending into its payment.
  // Spent are 100 + 20 + 210 = 330; owed are 339 - 39 + 210 = 510. The loan of 100 and the
  // purchase of 20 remain spending.
  expect(figuresAfter(card, ...next)).toEqual([33_000, 51_000]);
});

test('a payment in a file isn’t spending if the bank of the card has received it', () => {
  const before = spending(member, monthUpTo());
  const idOf = (kind: string): string => accountsOf(member).find(({ Key }) => Key === kind)?.budgetingId ?? '';
  // This side comes from the linked bank and the other from a file a day earlier in date, so the
  // match has to work across sources. CRD EPAY doesn't name the card; the amount and the days must
  // do.
  takeIn(member, 'bank', [purchase('THANK YOU', '2026-12-15', 77, { accountId: idOf('credit-card'), income: true })]);
  const imported = { accountId: idOf('bank'), userCreated: true, imported: true };
  takeIn(member, 'file', [purchase('CRD EPAY', '2026-12-14', 77, imported)]);
  expect(spending(member, monthUpTo())).toBe(before);
});

// Files are imported one at a time, so a payment may be seen long before its other side. Running
// the same data in reverse order shows that the result doesn't depend on which comes first.
for (const order of ['card, checking, savings', 'savings, checking, card'])
  test(`files without categories show what was spent and earned (${order})`, () => {
    const { money } = member;
    // Rules are emptied too, since those of the sample could give categories, and the test expects
    // to find exactly the rules that the imports create.
    Object.assign(money, { transactions: [], rules: [] });
    const idOf = (name: string): string => accountsOf(member).find((own) => nameOf(own) === name)?.budgetingId ?? '';
    // In the lists below, the position of a month picks the names: the first month, at 0, has the
    // Venmo texts and the later ones have Zelle. The 50 leaves checking and reaches savings in
    // each month.
    const months = ['10', '11', '12'];
    const files: Record<string, [account: string, lines: string[]]> = {
      card: [
        'Harbor Rewards Card',
        [
          ...months.flatMap((month) => [`${month}/10,PAYMENT - THANK YOU,200`, `${month}/05,CORNER SHOP 12,-230`]),
          '12/12,CORNER SHOP 12,30',
        ],
      ],
      checking: [
        'Everyday Checking',
        months.flatMap((month, place) => [
          `${month}/01,ACME PAYROLL,2000`,
          `${month}/07,LANDLORD LLC,-200`,
          `${month}/08,HARBOR BANK EPAY,-200`,
          `${month}/15,ONLINE TRANSFER TO SAV 9921,-100`,
          `${month}/16,CITY GYM,-100`,
          `${month}/20,${place ? 'ZELLE PAYMENT TO ANN' : 'VENMO PAYMENT 1024'},-50`,
        ]),
      ],
      savings: [
        'Rainy Day Savings',
        months.flatMap((month, place) => [
          `${month}/16,DEPOSIT FROM CHK 1234,100`,
          `${month}/20,${place ? 'ZELLE PAYMENT FROM SAM' : 'VENMO CASHOUT'},50`,
        ]),
      ],
    };
    for (const name of order.split(', ')) {
      const [account, lines] = files[name] ?? ['', []];
      // `replace` with a string changes the first comma only, so "10/05,CORNER SHOP 12,-230"
      // becomes "10/05/2026,CORNER SHOP 12,-230".
      const text = ['Date,Description,Amount', ...lines.map((line) => line.replace(',', '/2026,'))].join('\n');
      importFile(member, text, { preview: false, positive_amounts: 'income', account_map: { '': idOf(account) } });
    }
    const all = { from: '2026-10-01', to: '2026-12-24' };
    // Each month 2,000 are earned, and 230, 200 and 100 are spent at the shop, on rent and at the
    // gym. The 30 that came back are taken off once, which gives 1,560. The payment of the card
    // and the transfers to savings are in neither sum.
    expect([income(member, all), spending(member, all)]).toEqual([600_000, (3 * (230 + 200 + 100) - 30) * 100]);
    // Only what repeats monthly under one name, and isn't a transfer, becomes a rule. The shop is
    // visited monthly as well, but it has a second transaction in December.
    expect(money.rules.map(({ qfDisplayMerchantName: name }) => name).sort()).toEqual([
      'ACME PAYROLL',
      'CITY GYM',
      'LANDLORD LLC',
    ]);
    const period = { period: 'LAST_3_MONTHS', startDate: null, endDate: null } as const;
    const report = budgetReport(member, { ...period, report: 'budget', labels: [], merchant_name: '' });
    // The 100 and the 50 moved to savings make 150 a month, counted once although both accounts
    // show them. The 200 for the card isn't among them. These values are in dollars, unlike the
    // sums above.
    expect(report.months.map(({ totalTransfers }) => totalTransfers)).toEqual([150, 150, 150]);
  });

test('money back is neither the payment of a card nor what later purchases are', () => {
  const { money } = member;
  Object.assign(money, { transactions: [], rules: [] });
  const idOf = (kind: string): string => accountsOf(member).find(({ Key }) => Key === kind)?.budgetingId ?? '';
  // Here the sign of the amount gives the direction, as in a file; the record itself gets a
  // positive amount and the `income` flag.
  const line = (name: string, day: string, amount: number, kind: string): TransactionRecord =>
    purchase(name, day, Math.abs(amount), {
      accountId: idOf(kind),
      income: amount > 0,
      userCreated: true,
      imported: true,
    });
  // The barber's 25 left the bank a day after the card received a reward of 25. By amount and date
  // this looks like the payment of the card, but neither name supports it.
  takeIn(member, 'file', [line('Joes Barber', '2026-11-17', -25, 'bank'), line('Hill Books', '2026-11-20', 9, 'bank')]);
  takeIn(member, 'file', [
    line('Reward Credit', '2026-11-16', 25, 'credit-card'),
    line('Skyway Refund', '2026-11-18', 25, 'credit-card'),
  ]);
  // Hill Books is known so far only from 9 that it paid. A purchase there must not take over the
  // category of income.
  takeIn(member, 'file', [line('Hill Books', '2026-12-20', -40, 'bank')]);
  // The records are read from the member and not from the results of `takeIn`, so a change that a
  // later import made to an earlier one would be seen too. Sorting makes the order of the days
  // irrelevant.
  expect(
    money.transactions.map(({ merchantName, userCategoryName }) => `${merchantName}: ${userCategoryName}`).sort(),
  ).toEqual([
    'Hill Books: Income',
    'Hill Books: Uncategorized',
    'Joes Barber: Uncategorized',
    'Reward Credit: Transfers',
    'Skyway Refund: Uncategorized',
  ]);
});

/**
 * Adds a purchase as the member would by hand, with a note and a label that a merge has to
 * preserve. It uses the category of a merchant in the sample and the account of the first
 * transaction in the list, so it needs a member whose transactions aren't empty.
 */
const entered = (name: string, day: string, amount: number): TransactionRecord =>
  add(member, {
    requestId: '',
    transactionDatetime: `${day}T23:59:59`,
    amount,
    income: false,
    userDisplayMerchantName: name,
    userSubcategoryId: member.money.transactions.find(({ qfDisplayMerchantName: known }) => known === 'Albany Water')
      ?.userSubcategoryId as number,
    accountId: member.money.transactions[0]?.accountId ?? '',
    labels: ['work'],
    note: 'With Sam',
  });

test('a purchase that the member has entered is merged once with what the bank brings', () => {
  entered('Corner Bakery', '2026-12-22', 6.4);
  // The first transaction is either still the one whose account `entered` used, or the entry
  // itself, so the bank's purchases land in the same account.
  const { accountId } = member.money.transactions[0] ?? {};
  const bank = ['2026-12-23', '2026-12-24'].map((day) => purchase('Corner Bakery', day, 6.4, { accountId }));
  const [first, second] = takeIn(member, 'bank', bank);
  // The day differs by one, and the entry still takes up the bank's purchase. What the member
  // wrote is kept, and having entered it counts as confirmation.
  expect(first).toMatchObject({ merged: true, note: 'With Sam', labels: ['Work'], needsConfirmation: false });
  // The entry is used up by the first purchase, so the second equal one is a purchase of its own
  // and has to be confirmed.
  expect(second).toMatchObject({ note: '', needsConfirmation: true });
  // Three records went in, one entered and two from the bank. Two remain, so the merged one isn't
  // also kept separately.
  expect(member.money.transactions.filter(({ qfDisplayMerchantName: name }) => name === 'Corner Bakery')).toHaveLength(
    2,
  );
});

test('a bill is paid once its payment is there, and counts once', () => {
  const power = ruleOfMerchant(member.money, 'Lakeline Power');
  if (!power) throw new Error('no rule');
  // Planned payments are only made for rules with this flag, and only when `upToDate` runs, so
  // both have to come before the list is read.
  power.subscriptionCreateTransactions = true;
  upToDate(member);
  // Planned payments are told from real ones by the start of their id. The day is cut from the
  // datetime, as the hour doesn't matter here.
  const planned = (): string[] =>
    member.money.transactions.flatMap(({ id, transactionDatetime: day }) =>
      id.startsWith('upcoming') ? day.slice(0, 10) : [],
    );
  expect(planned()).toEqual(['2027-01-09']);

  // Without linked accounts, only the member's own entries count.
  for (const { id } of syncStatus(member).accounts) unsync(member, id);
  // The earlier payments are turned into the member's own entries, so that the bill still has a
  // history once the accounts are no longer linked.
  for (const payment of ofMerchant(member.money, 'Lakeline Power')) payment.userCreated = true;
  goTo(member, '2027-01-13');
  // Four days after its day the bill is still due on the 9th, since no payment has arrived, and
  // the planned amount doesn't count as spent.
  expect([nextPayment(member, power), budgetMonth(member, '2027-01').actual]).toEqual(['2027-01-09', 0]);
  entered('lakeline power', '2027-01-13', 120);
  upToDate(member);
  // The payment of the 13th settles the bill of the 9th, although it is late and its name is in
  // lower case. January holds 120 once, not the planned amount on top.
  expect([nextPayment(member, power), budgetMonth(member, '2027-01').actual]).toEqual(['2027-02-09', 12_000]);
  expect(planned()).toEqual(['2027-02-09']);
});

test('an upcoming payment ends with its day, also in parts, unless the member says that it was made', () => {
  const { money } = member;
  const rule = ruleOfMerchant(money, 'Lakeline Power');
  if (!rule) throw new Error('no rule');
  rule.subscriptionCreateTransactions = true;
  for (const { id } of syncStatus(member).accounts) unsync(member, id);
  // Brings the member up to date before it searches, so each call may find another payment than
  // the one before, depending on the day.
  const planned = (): TransactionRecord => {
    upToDate(member);
    return money.transactions.find(({ id }) => id.startsWith('upcoming')) as TransactionRecord;
  };
  const { id, userSubcategoryId, amount } = planned();
  const part = { userDisplayMerchantName: 'Power', userSubcategoryId };
  // The parts add up to the planned amount. They are upcoming too, and have to disappear together
  // with the day they were planned for.
  split(member, id, [
    { ...part, amount: 1 },
    { ...part, amount: amount - 1 },
  ]);
  goTo(member, '2027-01-12');
  // On the 12th neither part is left or counted, and the next planned payment is that of February.
  expect([planned().transactionDatetime.slice(0, 10), budgetMonth(member, '2027-01').actual]).toEqual([
    '2027-02-09',
    0,
  ]);
  // Moving the planned payment to a past day is how the member says that it was made. February's
  // payment is edited, yet it settles January, so the 9th of February is still due.
  edit(member, planned().id, { transactionDatetime: '2027-01-09T23:59:59', amount: 120 });
  expect(nextPayment(member, rule)).toBe('2027-02-09');
  goTo(member, '2027-03-01');
  // Seen from March, the confirmed payment is still there with its 120, although planned ones end
  // with their day.
  expect(budgetMonth(member, '2027-01').actual).toBe(12_000);
});

test('an upcoming payment to a card isn’t higher than its statement', () => {
  const [payment] = ofMerchant(member.money, 'Harbor Rewards Card');
  if (!payment?.accountIdTo) throw new Error('no payment');
  // The payment is made into a monthly rule first, because the flag in the next step belongs to a
  // rule that has to exist by then.
  makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY' });
  Object.assign(ruleOfMerchant(member.money, 'Harbor Rewards Card') ?? {}, { subscriptionCreateTransactions: true });
  // The member asks for 2,000 a month, which is more than the statement of this card, so the limit
  // has something to cut.
  changeBill(member, payment.accountIdTo, { subscriptionAmount: 2000 });
  upToDate(member);
  const planned = member.money.transactions.find(({ id }) => id.startsWith('upcoming'));
  // The expected amount is read from the bill instead of written down, so it follows the sample if
  // its balance changes.
  expect(planned?.amount).toBe(billOf(member, payment.accountIdTo)?.subscriptionStatementBalance);
});

test('the payment of a card still isn’t spending after it was in a wrong category, nor once the card is closed', () => {
  // The defaults only satisfy the types; the test needs the payment to exist. Its first category
  // is kept so that it can be restored later.
  const [{ id = '', userSubcategoryId = 0 } = {}] = ofMerchant(member.money, 'Harbor Rewards Card');
  const spent = (): number => spending(member, monthUpTo());
  const before = spent();
  edit(member, id, { userSubcategoryId: necessary.groceries });
  // As groceries the payment of 98 counts as spending, which adds 9_800 cents. This also proves
  // that it was left out before for its category and not for another reason.
  expect(spent()).toBe(before + 9_800);
  edit(member, id, { userSubcategoryId });
  // Going back to the old category must also restore the link to the card, or the payment would
  // stay in the sum.
  expect(spent()).toBe(before);
  const card = openLoans(member).find(({ accountName }) => accountName === 'Harbor Rewards Card');
  // Once closed, the card is no longer among the open loans. The payment has to be recognized
  // without it.
  if (card) closeLoan(member, card);
  expect(spent()).toBe(before);
});

test('only the first purchase from a merchant is new, and what was confirmed automatically stays so', () => {
  const { money } = member;
  // The ids are sorted so that the comparisons don't depend on the order of the search. In the
  // last one, the new id is expected in front of the earlier ones.
  const waiting = (): string[] =>
    search(member, { pendingReview: true })
      .transactions.map(({ id }) => id)
      .sort();
  const before = waiting();
  // While nothing has to be confirmed, the purchase at Hill Books is settled as it comes in. It
  // must not turn up later when the mode is stricter.
  money.review = { ...money.review, requireMode: 'NONE' };
  takeIn(member, 'bank', [purchase('Hill Books', '2026-12-22', 12)]);
  money.review = { ...money.review, requireMode: 'ALL', reviewOnly: ['newMerchant'] };
  takeIn(member, 'bank', [purchase('Corner Gym', '2026-12-23', 35), purchase('Corner Gym', '2026-12-24', 35)]);
  // Of two purchases in one delivery only the earlier is from a new merchant. Those that waited
  // before are hidden, because the list is now limited to new merchants.
  expect(waiting()).toEqual(['Corner Gym2026-12-23']);
  delete money.review.reviewOnly;
  // Without the limit the earlier ones are back. The second Corner Gym purchase and the one at
  // Hill Books stay out, as the decision made on arrival isn't made again.
  expect(waiting()).toEqual(['Corner Gym2026-12-23', ...before]);
});

test('a merchant that is left out of the review is in none of its lists until it is taken back', () => {
  const { money } = member;
  takeIn(member, 'bank', [purchase('Harbor Coffee', '2026-12-24', 4.5)]);
  // Asks for the same purchase in two ways, by what is pending and by what isn't reviewed. Note
  // that `reviewed` takes the text "false", not a boolean.
  const listed = (): boolean[] =>
    [{ pendingReview: true }, { reviewed: 'false' }].map((asked) =>
      search(member, asked).transactions.some(({ id }) => id === 'Harbor Coffee2026-12-24'),
    );
  expect(listed()).toEqual([true, true]);
  // `exclude` returns the new settings, so they have to be assigned to take effect. The mode is
  // set to `ALL` at the same time, which shows that leaving a merchant out is stronger than asking
  // for everything.
  money.review = exclude({ ...money.review, requireMode: 'ALL' }, 'Harbor Coffee', true);
  expect(listed()).toEqual([false, false]);
  money.review = exclude(money.review, 'Harbor Coffee', false);
  // Taking the merchant back brings the same purchase into both lists again. Leaving it out had
  // only hidden it and not confirmed it.
  expect(listed()).toEqual([true, true]);
});
