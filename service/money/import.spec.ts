/*
 * Feeds short CSV texts to importFile and then reads what became of the member's transactions,
 * balances, spending, bills or preview answers. A test sets the day with start, moves on with goTo
 * and calls upToDate before it reads a balance, unless a helper such as bring or balances does
 * that for it. The day matters, because lines from before a balance was copied are already part of
 * it, while later ones change it. Accounts are added with dollars, but balance, spending and
 * income return cents. Tests that import a line again set existing_duplicates_bypass, so that
 * repeated lines don't stop the import.
 */
import { expect, test } from '@playwright/test';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { addAccount, findAccount } from '../accounts/linking.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { accountId, accountsOf, openLoans } from '../figures/account.ts';
import { enterBalance } from '../figures/balance-changes.ts';
import { balance } from '../figures/balances.ts';
import { income, monthUpTo, spending } from '../figures/spending.ts';
import { askAs } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import { cashId } from '../seed/money.ts';
import { importFile } from './import.ts';
import { add, edit, takeIn } from './intake.ts';
import { recordOf } from './recurring.ts';
import { addRule, changeAll, deleteRule, makeRecurring } from './rules.ts';
import { changeMany } from './transaction-bulk.ts';
import { remove } from './transactions.ts';

/**
 * Returns how many transactions the member has after the import, so that a test can place the
 * member right below a limit without building thousands of real entries.
 */
function imported(held: number, lines: string[]): number {
  const member = start('2026-12-24');
  const { money } = member;
  const [first] = money.transactions;
  if (!first) throw new Error('The member has no transactions');
  // The array holds the same object again and again. That is enough here because the limit depends
  // on the length, but a change to one entry would show in all of them.
  money.transactions = Array.from({ length: held }, () => first);
  importFile(member, ['Date,Name,Amount,Labels', ...lines].join('\n'), {
    preview: false,
    account_map: { '': first.accountId },
  });
  return money.transactions.length;
}
/**
 * The date, merchant and amount are fixed, so two calls with the same label give equal lines.
 * Those still count as two transactions for the limit.
 */
const line = (label = ''): string => `2026-12-05,Corner Shop,12.5,${label}`;

test('an import is refused if the member would have too many transactions or labels to handle them quickly', () => {
  // The limit itself is allowed: 49,999 and one line make 50,000.
  expect(imported(49_999, [line()])).toBe(50_000);
  // With two lines it would be 50,001. The whole import throws then, instead of taking the first
  // line and leaving the second.
  expect(() => imported(49_999, [line(), line()])).toThrow('50,000 transactions');
  // The member holds a single transaction here, so 1,000 lines stay far below the limit for
  // transactions and the different labels must be what is refused.
  expect(() =>
    imported(
      1,
      Array.from({ length: 1000 }, (_, i) => line(`label ${i}`)),
    ),
  ).toThrow('1,000 labels');
});

test('a file for an accounting program is refused at once', () => {
  const member = start('2026-12-24');
  // The texts are two forms of OFX, one with a plain header and one as XML, and a QIF file. Even a
  // preview has to throw, so the member hears of it before any question about columns or accounts.
  for (const text of [
    'OFXHEADER:100\nDATA:OFXSGML\n<OFX>',
    '<?xml version="1.0"?>\n<?OFX ?>',
    '!Type:Bank\nD12/05/2026',
  ])
    expect(() => importFile(member, text, { preview: true })).toThrow('(CSV)');
});

test('a card that is only in the credit report can get the lines of a file', () => {
  const member = start('2026-12-24', ['empty']);
  // This card comes from openLoans and not from addAccount, so nobody has set it up as an account
  // for transactions before the import.
  const card = openLoans(member).find(({ Key }) => Key === 'credit-card');
  if (!card) throw new Error('no card');
  importFile(member, `Date,Name,Amount,Labels\n${line()}`, { preview: false, account_map: { '': accountId(card) } });
  // The map was given accountId(card), while the transaction is compared with budgetingId. Both
  // have to be the same id, or the line would end up in an account that nothing else finds.
  expect(member.money.transactions.map((transaction) => transaction.accountId)).toEqual([card.budgetingId]);
});

test('what was typed in Cash moves to the account whose file has it under another name, but not what was paid in cash', () => {
  const member = start('2026-12-01', ['empty']);
  const card = openLoans(member).find(({ Key }) => Key === 'credit-card') as Account;
  // Positive amounts are income here, so -12.5 and -60 are money that left the card.
  const bring = (...lines: string[]): unknown =>
    importFile(member, ['Date,Name,Amount', ...lines].join('\n'), {
      preview: false,
      positive_amounts: 'income',
      account_map: { '': accountId(card) },
      existing_duplicates_bypass: true,
    });
  upToDate(member);
  goTo(member, '2026-12-24');
  const cash = cashId(member.privateId);
  // The amounts differ from each other, so an entry can match no more than one line of the files:
  // 12.5 for Corner Shop, 60 for the ATM and 7 for Quay Cafe.
  for (const [userDisplayMerchantName, day, amount] of [
    ['Lunch', '2026-12-05', 12.5],
    ['Piano lesson', '2026-12-05', 60],
    ['Tea', '2026-12-23', 7],
  ] as const)
    add(member, {
      ...blankTransaction,
      transactionDatetime: `${day}T12:00:00`,
      amount,
      userDisplayMerchantName,
      userSubcategoryId: roles.home,
      accountId: cash,
    });
  // Both lines have the day and amount of an entry in Cash. Lunch is the same purchase under
  // another name, but a withdrawal of 60 is where the cash for the piano lesson came from, so
  // these two must stay apart.
  bring('2026-12-05,Corner Shop,-12.5', '2026-12-05,ATM 0042,-60');
  // This was still pending when the first file was downloaded.
  goTo(member, '2027-01-10');
  // Tea was typed for December 23 and the file has it on the 26th, so the match must allow some
  // days between the entry and its posting.
  bring('2026-12-26,Quay Cafe,-7');
  const paid = member.money.transactions.map((transaction) => [transaction.merchantName, transaction.accountId]);
  // Corner Shop and Quay Cafe don't appear, because their lines were merged into Lunch and Tea,
  // which keep the typed names and take the account of the file. The ATM line stays as a
  // transaction of its own.
  expect(Object.fromEntries(paid)).toEqual({
    'ATM 0042': card.budgetingId,
    Lunch: card.budgetingId,
    'Piano lesson': cash,
    Tea: card.budgetingId,
  });
});

test('the rule of an imported merchant stays when a bank has the same name for it', () => {
  const member = start('2026-12-24', ['empty']);
  const account = cashId(member.privateId);
  importFile(member, 'Date,Name,Amount\n2026-11-10,ELM GYM,-35', { preview: false, account_map: { '': account } });
  const facts = { userDisplayMerchantName: 'My gym', userSubcategoryId: -1, labels: [], ignored: false };
  // The rule is stored under the name as the file wrote it, in capitals.
  addRule(member, { qfDisplayMerchantName: 'ELM GYM', subscription: false, ...facts });
  const sent = { id: 'sent', transactionDatetime: '2026-12-10T12:00:00', amount: 35, accountId: account };
  // The bank writes the same merchant as "Elm Gym". If names were compared with their case, the
  // payment would miss the rule and lose the name that the member gave it.
  const [payment] = takeIn(member, 'bank', [transaction('Elm Gym', sent)]);
  expect(payment?.userDisplayMerchantName).toBe('My gym');
});

test('the balance that was copied from a card contains what was posted by then, but not what was pending', () => {
  const member = start('2026-12-25', ['empty']);
  const card = addAccount(member, { name: 'Hill Card', qfLoanType: 'Credit Card', balance: 900, requestId: '' });
  // Both purchases were made on December 24, the day before the balance was copied, and differ in
  // the day of posting: the 25th and the 27th. If the day of purchase decided, the Bakery would
  // wrongly count as part of the 900.
  const lines = ['2026-12-24,2026-12-25,Corner Shop,12.5', '2026-12-24,2026-12-27,Bakery,9'];
  // In the first round, the line posted on the 25th is already in the copied balance, so 900
  // stays. In the second, the 9 posted on the 27th come on top: 909, or 90,900 cents.
  for (const [day, known, owed] of [
    ['2026-12-25', 1, 90_000],
    ['2026-12-28', 2, 90_900],
  ] as const) {
    goTo(member, day);
    // The second file repeats the line of the first one, as real downloads do. It must not be
    // added again.
    const file = ['Transaction Date,Post Date,Name,Amount', ...lines.slice(0, known)].join('\n');
    importFile(member, file, {
      preview: false,
      existing_duplicates_bypass: true,
      account_map: { '': accountId(card) },
    });
    upToDate(member);
    expect(balance(member, card)).toBe(owed);
  }
});

test('a payment that a card received before its balance was copied lowers it only once, though it left the bank later', () => {
  const member = start('2026-12-25', ['empty']);
  // This local function hides the imported add within the test. It creates an account that has
  // 900, or owes 900 if it is a card.
  const add = (name: string, qfLoanType: string): Account =>
    addAccount(member, { name, qfLoanType, balance: 900, requestId: '' });
  const [card, bank] = [add('Hill Card', 'Credit Card'), add('Checking', 'Bank Account')];
  const importLine = (account: Account, line: string): unknown =>
    importFile(member, `Date,Name,Amount\n${line}`, { preview: false, account_map: { '': accountId(account) } });
  // The card has this payment on December 24, a day before its balance was copied, so the 900 that
  // are owed already take it into account.
  importLine(card, '2026-12-24,Payment Thank You,100');
  goTo(member, '2026-12-28');
  // The bank has the same payment on the 26th, after its own balance was copied. It lowers the
  // bank to 800, but if its date also decided for the card, the card would fall to 800 a second
  // time.
  importLine(bank, '2026-12-26,HILL CARD EPAY,-100');
  upToDate(member);
  expect([card, bank].map((account) => balance(member, account))).toEqual([90_000, 80_000]);
});

test('a balance that was copied from the bank contains the lines of that day up to the one with this balance', () => {
  const member = start('2026-12-25', ['empty']);
  const bank = addAccount(member, { name: 'Checking', qfLoanType: 'Bank Account', balance: 500, requestId: '' });
  goTo(member, '2027-01-10');
  // The newest line comes first. Read upwards from the pay, the account had 1200, then 500 after
  // the rent, 470 after Corner Shop and 465 after the Bakery.
  const lines = ['12/26/2026,Bakery,-5,465', '12/25/2026,Corner Shop,-30,470', '12/25/2026,Rent,-700,500'];
  const file = ['Date,Name,Amount,Balance', ...lines, '12/24/2026,Pay,400,1200'].join('\n');
  importFile(member, file, { preview: false, account_map: { '': accountId(bank) } });
  upToDate(member);
  // The copied 500 is what the rent left, so Corner Shop came later on the same day and still
  // counts: 500 - 30 - 5 = 465. Taking the whole day as included would give 495, and leaving the
  // whole day out would also subtract the rent again.
  expect(balance(member, bank)).toBe(46_500);
});

// The bank's line says "Hill Mortgage". That matches the first name of the loan but not the
// second, so the payment must also be recognized without help from the name.
for (const name of ['Hill Mortgage', 'Our home'])
  test(`a file with several accounts pays the loan “${name}” once, whatever it calls that, and also if it is imported again`, () => {
    const member = start('2026-12-25', ['empty']);
    const [bank, loan] = [
      { name: 'Hill Bank', qfLoanType: 'Bank Account', balance: 5_000 },
      { name, qfLoanType: 'Installment Loan', balance: 90_000 },
    ].map((account) => addAccount(member, { ...account, requestId: '' })) as [Account, Account];
    goTo(member, '2027-01-20');
    // One payment appears twice in the file, as -900 in the bank and as 900 in the loan.
    const lines = ['bank,Hill Mortgage,-900', 'loan,Payment,900'].map((line) => `2027-01-10,Mortgage,${line}`);
    const importLines = (): unknown =>
      importFile(member, ['Date,Category,Account,Name,Amount', ...lines].join('\n'), {
        preview: false,
        existing_duplicates_bypass: true,
        account_map: { bank: accountId(bank), loan: accountId(loan) },
      });
    importLines();
    // The second import has the same lines and must change nothing.
    importLines();
    upToDate(member);
    // The bank has 5,000 - 900 = 4,100 and the loan 90,000 - 900 = 89,100. If both lines lowered
    // the loan, it would be 88,200.
    expect([bank, loan].map((account) => balance(member, account))).toEqual([410_000, 8_910_000]);
    // Paying a mortgage is spending, unlike a payment to a card, but it counts once although two
    // lines are about it.
    expect(spending(member, monthUpTo())).toBe(90_000);
  });

/** Imports files that also have the balances of the bank account. */
function beginWithBalances() {
  // Both accounts begin with 900 on December 25 and the day is now January 25, so the lines of
  // January come after the copied balance.
  const { member, checking, balances } = begin();
  // Nothing is said about positive amounts, because directionIn sees that the balance moves by
  // exactly the amounts and takes them as income. Unlike bring in begin, this one doesn't call
  // upToDate; balances does that.
  const bring = (...lines: string[]): void =>
    void importFile(member, ['Date,Name,Amount,Balance', ...lines].join('\n'), {
      preview: false,
      existing_duplicates_bypass: true,
      account_map: { '': accountId(checking) },
    });
  return { member, checking, balances, bring };
}

test('a payment that the member has deleted is still missing in the account, as its next file says', () => {
  const { member, balances, bring } = beginWithBalances();
  // Corner Shop leaves 900 and the card payment of 300 then leaves 600.
  const before = ['01/20/2027,Card Payment,-300,600', '01/19/2027,Corner Shop,-30,900'];
  bring(...before);
  remove(member, member.money.transactions[0]?.id ?? '');
  // The new file goes on from 600, to 580 and 575, and repeats the older lines. It shows that the
  // deleted payment did leave the account.
  bring('01/24/2027,Bakery,-5,575', '01/23/2027,Book Shop,-20,580', ...before);
  // Giving back the deleted 300 would make it 875. The card stays at 900, as the name "Card
  // Payment" alone doesn't say which card was paid.
  expect(balances()).toEqual([575, 900]);
});

test('a file that doesn’t reach back to the last one says what the account had before it, until its lines are deleted', () => {
  const { member, checking, balances, bring } = beginWithBalances();
  // These lines agree with the copied balance: 900 - 30 - 5 = 865.
  bring('01/20/2027,Bakery,-5,865', '01/19/2027,Corner Shop,-30,870');
  expect(balances()).toEqual([865, 900]);
  // Before its first line, this file must have had 465 + 30 = 495, while the last one ended with
  // 865. Nothing explains the missing 370, so the balance of the file has to win over adding up
  // transactions.
  bring('01/25/2027,Bakery,-5,460', '01/24/2027,Corner Shop,-30,465');
  expect(balances()).toEqual([460, 900]);
  goTo(member, '2027-06-25');
  // The pay of 400 leads to 4100, so the account had 3700 before June 1, far from the 460 of
  // January.
  bring('06/20/2027,Bakery,-5,4065', '06/02/2027,Corner Shop,-30,4070', '06/01/2027,Pay,400,4100');
  // The rent is typed for the day before the file begins. What the file says already includes
  // everything up to then, so the rent must not lower 4065.
  add(member, {
    ...blankTransaction,
    transactionDatetime: '2027-05-31T11:00:00',
    amount: 300,
    userDisplayMerchantName: 'Rent',
    userSubcategoryId: roles.home,
    accountId: accountId(checking),
  });
  expect(balances()).toEqual([4065, 900]);
  // Before the typed rent and the file, the account still has the 460 of January. The amount from
  // the June file must not reach back to this day.
  expect(balance(member, checking, '2027-05-30')).toBe(46_000);
  // These are the three lines of June and the typed rent, which are the newest. If the rent were
  // left, the last check would give 160 instead of 460.
  const ids = member.money.transactions.slice(0, 4).map(({ id }) => id);
  changeMany(member, ids, { delete: true, accounts: [accountId(checking)] });
  expect(balances()).toEqual([460, 900]);
});

test('a file also says what is in a linked account that gets no more updates because the plan has ended', () => {
  const member = start('2026-12-24');
  upToDate(member);
  // The account is brought up to date first and loses the plan before the day moves on. The month
  // until January 25 therefore passes without updates, which leaves the file to say what the
  // account has.
  member.billing.plan = null;
  goTo(member, '2027-01-25');
  const checking = accountsOf(member).find(({ Key }) => Key === 'bank') as Account;
  importFile(member, 'Date,Name,Amount,Balance\n2027-01-20,Pay,400,4100\n2027-01-21,Corner Shop,-30,4070', {
    preview: false,
    account_map: { '': accountId(checking) },
  });
  upToDate(member);
  // The last line of the file leaves 4070, and that replaces what the account had from its earlier
  // updates.
  expect(balance(member, checking)).toBe(407_000);
});

test('an entry that was still pending when the balance was copied isn’t part of it once a file has it on a later day', () => {
  const { member, checking, bring, balances } = begin();
  add(member, {
    ...blankTransaction,
    transactionDatetime: '2027-01-25T11:00:00',
    amount: 300,
    userDisplayMerchantName: 'Rent',
    userSubcategoryId: roles.home,
    accountId: accountId(checking),
  });
  // This takes cents, so it is 900 dollars. The rent was typed for the same day and would normally
  // be part of a balance that is entered after it.
  enterBalance(member, checking, 90_000);
  goTo(member, '2027-01-30');
  bring(checking, '2027-01-26,Rent,-300', '2027-01-28,Bakery,-40');
  // The file has the rent on the 26th, so the 900 didn't contain it yet: 900 - 300 - 40 = 560. If
  // the typed day still decided, the result would be 860.
  expect(balances()).toEqual([560, 900]);
});

test('what a member has in credit with a card pays for later purchases', () => {
  const member = start('2026-12-25', ['empty']);
  const card = addAccount(member, { name: 'Hill Card', qfLoanType: 'Credit Card', balance: 100, requestId: '' });
  // Positive amounts are purchases in these files. The first one returns 60 and pays 100, which is
  // 60 more than the card was owed.
  const files = [
    ['2027-01-28', '2027-01-27,Return,-60\n2027-01-20,Payment thank you,-100'],
    ['2027-02-20', '2027-02-15,Corner Shop,80'],
  ] as const;
  const owed = files.map(([day, lines]) => {
    goTo(member, day);
    const answers = { preview: false, positive_amounts: 'spending', account_map: { '': accountId(card) } } as const;
    importFile(member, `Date,Name,Amount\n${lines}`, answers);
    upToDate(member);
    return balance(member, card);
  });
  // A card with credit shows a debt of 0, but the 60 must be kept behind that. The purchase of 80
  // then leaves 20 to pay, and 80 if the credit were lost.
  expect(owed).toEqual([0, 2_000]);
});

test('equal purchases that were posted on one day are only suspicious if they were also made on one day', () => {
  const member = start('2026-12-24', ['empty']);
  // All three are posted on December 7, so the day of posting would make them one group. The day
  // of purchase leaves the first and third together.
  const days = ['12/05/2026', '12/06/2026', '12/05/2026'];
  const lines = days.map((day) => `${day},12/07/2026,Corner Shop,12.5`);
  const file = ['Transaction Date,Post Date,Name,Amount', ...lines].join('\n');
  const { internalDuplicates } = importFile(member, file, { preview: true });
  expect(internalDuplicates.map((group) => group.lines)).toEqual([[2, 4]]);
});

test('equal purchases of a day aren’t suspicious if each of them has changed the balance', () => {
  const member = start('2026-12-24', ['empty']);
  // Each fare has lowered the balance by 2.9, from 100 to 97.1 and then to 94.2, so these are two
  // real trips.
  const fares = ['12/05/2026,City Transit,-2.9,97.1', '12/05/2026,City Transit,-2.9,94.2'];
  // The balance is 90 after both lines. A second purchase would have left 85.8, so the line is
  // probably there twice.
  const twice = ['12/06/2026,Corner Shop,-4.2,90', '12/06/2026,Corner Shop,-4.2,90'];
  const file = ['Date,Name,Amount,Balance', ...fares, ...twice].join('\n');
  const { internalDuplicates } = importFile(member, file, { preview: true });
  expect(internalDuplicates.map((group) => group.lines)).toEqual([[4, 5]]);
});

test('payments in the file of a lender lower the debt, whatever the member calls them', () => {
  const member = start('2026-12-25');
  const loan = addAccount(member, { name: 'Hill Loans', qfLoanType: 'Installment Loan', balance: 9000, requestId: '' });
  goTo(member, '2027-01-10');
  const account_map = { '': accountId(loan) };
  // With "spending" the 312 is read as -312 and with "income" as 312. Both must lower the debt,
  // and the second round must not pay the same line again.
  for (const positive_amounts of ['spending', 'income'] as const) {
    const file = 'Date,Description,Total\n2027-01-05,Payment,312';
    importFile(member, file, { preview: false, existing_duplicates_bypass: true, account_map, positive_amounts });
    upToDate(member);
    // 9,000 - 312 = 8,688 in both rounds.
    expect(balance(member, loan)).toBe(868_800);
  }
});

test('interest and payments in the file of a lender count with what was paid from the bank, and are no bills of their own', () => {
  const { member, checking, bring } = begin();
  const loan = addAccount(member, { name: 'House', qfLoanType: 'Home Loan', balance: 90_000, requestId: '' });
  const months = ['2026-11', '2026-12', '2027-01'];
  bring(checking, ...months.map((month) => `${month}-01,HILL HM LN,-980`));
  // The loan has each payment a day after the bank, along with the interest that the lender adds.
  bring(loan, ...months.flatMap((month) => [`${month}-02,Payment,980`, `${month}-02,Interest,-512.2`]));
  // January has the 980 that left the bank. The interest of 512.2 is paid out of that, so adding
  // it would count it twice.
  expect(spending(member, monthUpTo())).toBe(98_000);
  // Interest and payments also come every month in the lender's file and could look like bills.
  // The payment from the bank is the one that becomes a rule.
  expect(member.money.rules.map((rule) => rule.qfDisplayMerchantName)).toEqual(['HILL HM LN']);
});

for (const [payment, received, category] of [
  ['Transfer : Hill Card', 'Transfer : My Checking', ''],
  ['Hill Card', 'Payment', 'Transfers'],
] as const)
  test(`a payment to a card counts once if another app's file has it as "${payment}" and "${received}"`, () => {
    const member = start('2026-12-25', ['empty']);
    const add = (name: string, qfLoanType: string): Account =>
      addAccount(member, { name, qfLoanType, balance: 900, requestId: '' });
    const [checking, card] = [add('My Checking', 'Bank Account'), add('Hill Card', 'Credit Card')];
    goTo(member, '2027-01-10');
    // In the first case the names say that this is a transfer and the category is left out. In the
    // second the names say little and the category tells it.
    const file = [
      'Date,Account,Payee,Category,Amount',
      `2027-01-05,My Checking,${payment},${category},-300`,
      `2027-01-05,Hill Card,${received},${category},300`,
      '2027-01-05,Hill Card,Bakery,Groceries,-40',
    ].join('\n');
    const account_map = { 'My Checking': accountId(checking), 'Hill Card': accountId(card) };
    importFile(member, file, { preview: false, positive_amounts: 'income', account_map });
    upToDate(member);
    // The Bakery's 40 is all that was spent. The card owes 900 - 300 + 40 = 640, and would owe 340
    // if both sides of the payment lowered it.
    expect([spending(member, monthUpTo()), balance(member, card)]).toEqual([4_000, 64_000]);
  });

test('a transfer in a file changes the own account that it names, once', () => {
  const member = start('2026-12-25', ['empty']);
  const [checking, fund] = ['My Checking', 'College Fund 529'].map((name) =>
    addAccount(member, { name, qfLoanType: 'Bank Account', balance: 900, requestId: '' }),
  ) as [Account, Account];
  goTo(member, '2027-01-10');
  // Imports lines into one account but returns the dollars of both, so a check also shows what the
  // lines did to the account that they name.
  const balancesAfter = (account: Account, ...lines: string[]): number[] => {
    importFile(member, ['Date,Payee,Category,Amount', ...lines].join('\n'), {
      preview: false,
      positive_amounts: 'income',
      existing_duplicates_bypass: true,
      account_map: { '': accountId(account) },
    });
    upToDate(member);
    return [checking, fund].map((own) => balance(member, own) / 100);
  };
  const sent = ['2027-01-05,College Fund 529,Transfers,-200', '2027-01-07,Transfer from College Fund 529,,50'];
  // 900 - 200 + 50 = 750 in checking, and the opposite in the fund: 900 + 200 - 50 = 1050, before
  // any file of the fund was imported.
  expect(balancesAfter(checking, ...sent)).toEqual([750, 1050]);
  // This is the other side of the transfer of 200, so nothing changes.
  expect(balancesAfter(fund, '2027-01-05,Contribution,Transfers,200')).toEqual([750, 1050]);
  // No line of checking matches these 100 yet, and the text doesn't name where they came from.
  // Only the fund rises.
  expect(balancesAfter(fund, '2027-01-08,Contribution,Transfers,100')).toEqual([750, 1150]);
  // Now checking has its side of the 100. It falls to 650, while the fund already has the money.
  expect(balancesAfter(checking, '2027-01-08,College Fund 529,Transfers,-100')).toEqual([650, 1150]);

  // Once the member has said where such a transfer goes, the next one goes there, too.
  const monthly = 'TRANSFER TO SAV ...5678,,-50';
  // The text names no own account that is known, so the 50 leave checking and arrive nowhere.
  expect(balancesAfter(checking, `2027-01-09,${monthly}`)).toEqual([600, 1150]);
  edit(member, member.money.transactions[0]?.id ?? '', { accountIdTo: accountId(fund) });
  goTo(member, '2027-02-10');
  // The choice of last month adds its 50 to the fund and the new transfer adds 50 more, from 1150
  // to 1250.
  expect(balancesAfter(checking, `2027-02-09,${monthly}`)).toEqual([550, 1250]);
  // The fund's own line for the second transfer is merged with it and adds nothing.
  expect(balancesAfter(fund, '2027-02-09,Deposit,Transfers,50')).toEqual([550, 1250]);

  // The same goes for payments that are only transfers because of a rule, until that is deleted.
  expect(balancesAfter(checking, '2027-02-09,HILLBANK COLLECTION,,-30')).toEqual([520, 1250]);
  const [{ id, qfDisplayMerchantName }] = member.money.transactions as [TransactionRecord];
  const rule = addRule(member, {
    qfDisplayMerchantName,
    userDisplayMerchantName: '',
    userSubcategoryId: roles.transfer,
    labels: [],
    ignored: false,
  });
  // The 30 now reach the fund as well, which makes it 1280 before the next file.
  edit(member, id, { accountIdTo: accountId(fund) });
  goTo(member, '2027-03-10');
  // The rule makes the next payment a transfer and the chosen account carries over: 1280 + 40 =
  // 1320.
  expect(balancesAfter(checking, '2027-03-09,HILLBANK COLLECTION,,-40')).toEqual([480, 1320]);
  deleteRule(member, rule);
  upToDate(member);
  // Without the rule, these are ordinary payments again. The fund loses the 30 and the 40 and is
  // back at 1250.
  expect(balance(member, fund)).toBe(125_000);
});

test('a tax refund is income, unless the taxes were paid from here', () => {
  const member = start('2026-12-24', ['empty']);
  const lines = [
    '2026-12-04,IRS Tax Refund,1843,Taxes',
    '2026-12-07,Albany County,-900,Taxes',
    '2026-12-09,Albany County,200,Taxes',
  ];
  const account_map = { '': cashId(member.privateId) };
  importFile(member, ['Date,Name,Amount,Category', ...lines].join('\n'), {
    preview: false,
    positive_amounts: 'income',
    account_map,
  });
  // The refund from the IRS is the whole income. The 200 from the county is not in it, since taxes
  // were paid to that name before.
  expect(income(member, monthUpTo('2026-12-24'))).toBe(184_300);
  // The refund of the county lowers what was paid to it: 900 - 200 = 700.
  expect(spending(member, monthUpTo('2026-12-24'))).toBe(70_000);
});

test('the rule of a merchant also applies to files with categories', () => {
  const member = start('2026-12-24');
  const account = accountsOf(member).find(({ Key }) => Key === 'bank')?.budgetingId ?? '';
  const bring = (day: string): TransactionRecord | undefined => {
    const file = `Date,Name,Amount,Category\n${day},Quay Cafe,-12.5,Restaurants`;
    importFile(member, file, { preview: false, positive_amounts: 'income', account_map: { '': account } });
    return member.money.transactions.find(({ merchantName }) => merchantName === 'Quay Cafe');
  };
  // The rule needs the name under which the import stored the merchant, so a first payment is
  // imported to learn it.
  const { qfDisplayMerchantName: name = '' } = bring('2026-11-05') ?? {};
  addRule(member, {
    qfDisplayMerchantName: name,
    userDisplayMerchantName: name,
    userSubcategoryId: firstCategories.get('Coffee Shops') ?? 0,
    labels: [],
    ignored: false,
  });
  // The file says Restaurants both times. What the member decided for the merchant goes before the
  // category of the file.
  expect(bring('2026-12-05')?.userSubcategoryName).toBe('Coffee Shops');
});

/** A checking account and a card, whose balances were copied some weeks ago, and how to import a file into them. */
function begin() {
  // The balances are copied on this day. Lines dated before it are already contained in them,
  // which some tests rely on.
  const member = start('2026-12-25', ['empty']);
  const [checking, card] = ['Bank Account', 'Credit Card'].map((qfLoanType) =>
    addAccount(member, { name: `Hill ${qfLoanType}`, qfLoanType, balance: 900, requestId: '' }),
  ) as [Account, Account];
  goTo(member, '2027-01-25');
  const bring = (account: Account, ...lines: string[]): void => {
    importFile(member, ['Date,Name,Amount', ...lines].join('\n'), {
      preview: false,
      positive_amounts: 'income',
      existing_duplicates_bypass: true,
      account_map: { '': accountId(account) },
    });
    upToDate(member);
  };
  const balances = (): number[] => {
    upToDate(member);
    return [checking, card].map((account) => balance(member, account) / 100);
  };
  return { member, checking, card, bring, balances };
}

test('a card keeps the payment in its file when that of the other account is deleted', () => {
  const { member, checking, card, bring, balances } = begin();
  // The card's file comes first and lowers its debt to 600 by itself.
  bring(card, '2027-01-05,Payment Thank You,300');
  bring(checking, '2027-01-05,HILLBANK EPAY,-300');
  for (const { id } of member.money.transactions) remove(member, id);
  // Checking gets its 300 back, but the card's own file still says that it received the money.
  expect(balances()).toEqual([900, 600]);
});

test('the lines of a file in the wrong card can be deleted there without the payment of the other account', () => {
  const { member, checking, card, bring, balances } = begin();
  bring(checking, '2027-01-05,HILLBANK EPAY,-300');
  bring(card, '2027-01-05,Payment Thank You,300', '2027-01-07,Bakery,-40');
  const ids = member.money.transactions.map(({ id }) => id);
  // The card owes 900 - 300 + 40 = 640.
  expect(balances()).toEqual([600, 640]);
  // The payment belongs to both accounts, so accounts says on which side to delete. Without it,
  // checking would lose its payment, too.
  changeMany(member, ids, { delete: true, accounts: [accountId(card)] });
  expect(balances()).toEqual([600, 900]);
  expect(member.money.transactions.map((payment) => payment.accountId)).toEqual([accountId(checking)]);
});

test('the lines of a file in the wrong account can be deleted after it was imported into the right one', () => {
  const { member, checking, card, bring, balances } = begin();
  const [other, savings] = ['Store Card', 'Savings'].map((name, i) =>
    addAccount(member, { name, qfLoanType: i ? 'Bank Account' : 'Credit Card', balance: 900, requestId: '' }),
  ) as [Account, Account];
  goTo(member, '2027-02-20');
  bring(checking, '2027-02-05,HILLBANK EPAY,-300', '2027-02-06,TRANSFER TO X9876,-50');
  for (const [wrong, right, ...lines] of [
    [other, card, '2027-02-05,Payment Thank You,300', '2027-02-07,Bakery,-40'],
    [findAccount(member, cashId(member.privateId))[0], savings, '2027-02-06,TRANSFER FROM X1234,50'],
  ] as const) {
    bring(wrong, ...lines);
    // Remembers what was there before the second import, so that the lines of the right account
    // aren't chosen for deletion.
    const before = new Set(member.money.transactions);
    bring(right, ...lines);
    const accounts = [accountId(wrong)];
    // A payment from checking has the wrong account in accountIdTo, not in accountId, so both
    // sides must be compared.
    const ids = [...before]
      .filter((line) => [line.accountId, line.accountIdTo].includes(accounts[0]))
      .map(({ id }) => id);
    changeMany(member, ids, { delete: true, accounts });
  }
  // The wrong card is back at 900 and the right one owes 900 - 300 + 40 = 640. Savings has
  // received 50, and checking has paid 300 and 50 once.
  expect([...balances(), balance(member, other), balance(member, savings)]).toEqual([550, 640, 90_000, 95_000]);
  expect([income(member, monthUpTo()), spending(member, monthUpTo())]).toEqual([0, 4_000]);
});

test('a payment that was entered in the card counts once when the other account reports it', () => {
  // The first text names the card and the second doesn't, so the match can't depend on the name.
  for (const text of ['HILL CREDIT CARD AUTOPAY', 'HILLBANK EPAY']) {
    const { member, checking, card, bring, balances } = begin();
    bring(card, '2027-01-09,Bakery,-40');
    add(member, {
      ...blankTransaction,
      transactionDatetime: '2027-01-12T12:00:00',
      amount: 300,
      income: true,
      userDisplayMerchantName: 'Payment',
      userSubcategoryId: roles.transfer,
      accountId: accountId(card),
    });
    bring(checking, `2027-01-12,${text},-300`);
    expect([...balances(), spending(member, monthUpTo()) / 100]).toEqual([600, 640, 40]);
    const paid = member.money.transactions.find((payment) => payment.accountId === accountId(checking));
    remove(member, paid?.id ?? '');
    // The payment was entered in the card before the bank reported it. Deleting the bank's side
    // therefore restores checking but leaves the card at 640.
    expect(balances()).toEqual([900, 640]);
  }
});

test('money that a broker has received isn’t spent, unless the lines of the broker are deleted', () => {
  const { member, checking, bring } = begin();
  const broker = addAccount(member, { name: 'Hill Invest', qfLoanType: 'Investments', balance: 900, requestId: '' });
  const totals = (): number[] => [spending, income].map((total) => total(member, monthUpTo()) / 100);
  bring(checking, '2027-01-05,HILL INVEST MONEYLINK,-500');
  // The broker has the money a day later and its text doesn't say where it came from. The equal
  // amount within a short time makes it one transfer.
  bring(broker, '2027-01-06,ACH Deposit,500');
  expect(totals()).toEqual([0, 0]);
  const lines = member.money.transactions.filter((line) => line.accountId === accountId(broker));
  changeMany(
    member,
    lines.map(({ id }) => id),
    { delete: true },
  );
  // Without the broker's lines nothing shows that the money stayed with the member, so the 500
  // count as spent again.
  expect(totals()).toEqual([500, 0]);
});

test('a file still changes the balance after the account that has received a transfer was deleted', () => {
  const { member, checking, bring, balances } = begin();
  const savings = addAccount(member, { name: 'Savings', qfLoanType: 'Bank Account', balance: 300, requestId: '' });
  // This transfer is older than the balance of checking, so the 900 already contain it. Deleting
  // the other account must not change that.
  bring(checking, '2026-12-20,Online Transfer to SAV 9921,-200');
  bring(savings, '2026-12-21,Transfer from CHK 1190,200');
  askAs(member)('DELETE budgeting/accounts/:id', undefined, { id: accountId(savings) });
  bring(checking, '2027-01-20,Bakery,-40');
  expect(balances()).toEqual([860, 900]);
});

test('money that usually moves between two files isn’t spent while the second one is missing', () => {
  const { member, checking, card, bring, balances } = begin();
  const savings = addAccount(member, { name: 'Savings', qfLoanType: 'Bank Account', balance: 100, requestId: '' });
  const spent = (month: string): number => spending(member, monthUpTo(`${month}-28`)) / 100;
  for (const [place, month] of ['2027-01', '2027-02', '2027-03'].entries()) {
    goTo(member, `${month}-28`);
    bring(checking, `${month}-20,Hill EPAY,-40`, `${month}-21,Hillbank Collection,-50`, `${month}-22,Bakery,-5`);
    // After two months in which both sides appeared, the third month treats 40 and 50 as transfers
    // before their other files arrive. That leaves the 5 of the Bakery; before that, all 95 count.
    expect(spent(month)).toBe(place < 2 ? 95 : 5);
    bring(card, `${month}-05,Bookseller,-10`, `${month}-19,Thank you,40`);
    bring(savings, `${month}-21,Transfer from checking,50`);
    // With all three files, the month has the Bakery's 5 and the Bookseller's 10.
    expect(spent(month)).toBe(15);
  }
  // Checking pays 95 three times: 900 - 285 = 615. The card gets 10 more and 40 less each month,
  // which makes 810. Savings was added on January 25, after its first transfer, so two transfers
  // of 50 count.
  expect([...balances(), balance(member, savings) / 100]).toEqual([615, 810, 200]);

  // One of these payments can be for another card of the same bank, and other people can be paid with the same text.
  goTo(member, '2027-04-28');
  bring(checking, '2027-04-08,Hill EPAY,-30', '2027-04-20,Hill EPAY,-40', '2027-04-21,Hillbank Collection,-600');
  // All three count until another file explains them: 30 + 40 + 600 = 670. Two payments with one
  // text leave open which is the card's, and 600 is far from the usual 50.
  expect(spent('2027-04')).toBe(670);
});

test('a payment that names its card is for no other card of the bank', () => {
  const { member, checking, card, bring } = begin();
  const paid = 'Payment to Hill card ending in';
  for (const month of ['2027-01', '2027-02']) {
    goTo(member, `${month}-28`);
    bring(checking, `${month}-20,${paid} 4321,-40`);
    bring(card, `${month}-05,Bookseller,-10`, `${month}-19,Thank you,40`);
  }
  goTo(member, '2027-03-31');
  // Two payments to 4321 in a month are no puzzle here, unlike those without a number, since the
  // text says which card they are for. The 20 to 7788 have the same words but no history of
  // arriving at this card.
  bring(checking, `2027-03-03,${paid} 4321,-30`, `2027-03-18,${paid} 4321,-40`, `2027-03-30,${paid} 7788,-20`);
  expect(spending(member, monthUpTo('2027-03-31')) / 100).toBe(20);
});

test('a refund lowers the spending, also if the file with the purchase is imported after it', () => {
  const { member, card, bring } = begin();
  // When the refund arrives, there is no purchase that it could belong to.
  bring(card, '2027-01-12,Bookseller,40');
  bring(card, '2027-01-05,Bookseller,-40', '2027-01-06,Bakery,-10');
  // The purchase of 40 and its refund cancel out, so the Bakery's 10 remain.
  expect(spending(member, monthUpTo())).toBe(1_000);
});

test('what a card receives isn’t income, even if its file was first imported into a bank account', () => {
  const { member, checking, card, bring } = begin();
  const lines = ['2027-01-05,Payment Thank You,300', '2027-01-07,Bakery,-40'];
  bring(checking, ...lines);
  // The ids are taken before the second import, so that the lines of the card survive the
  // deletion.
  const wrong = member.money.transactions.map(({ id }) => id);
  bring(card, ...lines);
  changeMany(member, wrong, { delete: true });
  expect(income(member, monthUpTo())).toBe(0);
});

test('a refund keeps the category that the member has chosen when the next file has a purchase from there', () => {
  const { member, card, bring } = begin();
  bring(card, '2027-01-05,Bookseller,40');
  const [refund] = member.money.transactions as [TransactionRecord];
  const chosen = { userSubcategoryId: firstCategories.get('Books') ?? 0 };
  edit(member, refund.id, chosen);
  bring(card, '2027-01-12,Bookseller,-60');
  // The refund is looked up by its id because the new purchase has the same merchant. Matching the
  // two must not replace the chosen category.
  expect(member.money.transactions.find(({ id }) => id === refund.id)).toMatchObject(chosen);
});

test('a transfer that is deleted doesn’t return from what was merged with it', () => {
  const { member, checking, card, bring, balances } = begin();
  bring(card, '2027-01-12,Payment Thank You,300');
  // The typed payment has the same day, amount and card as the line of the file, so add merges the
  // two.
  const { id } = add(member, {
    ...blankTransaction,
    transactionDatetime: '2027-01-12T12:00:00',
    amount: 300,
    userDisplayMerchantName: 'Hill Credit Card',
    userSubcategoryId: roles.debt,
    accountId: accountId(checking),
    accountIdTo: accountId(card),
  });
  remove(member, id);
  // Here the member deletes the transfer as a whole. If the merged line came back, the card would
  // owe 600 and one transaction would be left.
  expect([...balances(), member.money.transactions.length]).toEqual([900, 900, 0]);
});

test('what was imported into the wrong account can be moved, and counts once', () => {
  const { member, checking, card, bring, balances } = begin();
  const [first, second] = ['2027-01-05,Hill Payroll,1000', '2027-01-20,Hill Payroll,1000'];
  bring(checking, first, '2027-01-09,Bakery,-40');
  // The first two lines are already in checking, and the second pay is new.
  bring(card, first, '2027-01-09,Bakery,-40', second);
  for (const { id, accountId: from } of member.money.transactions)
    if (from === accountId(card)) edit(member, id, { accountId: accountId(checking) });
  // Checking gets the new pay but not the repeated lines again: 900 + 1000 - 40 + 1000 = 2860. The
  // card is back at its 900.
  expect([...balances(), income(member, monthUpTo()) / 100]).toEqual([2860, 900, 2000]);
});

test('a purchase keeps what the member has chosen when it is moved to the account that it belongs to', () => {
  const { member, checking, card, bring } = begin();
  bring(card, '2027-01-09,Bakery,-40');
  const { id, qfDisplayMerchantName } = member.money.transactions[0] as TransactionRecord;
  const change = { userDisplayMerchantName: '', userSubcategoryId: roles.home, labels: [], ignored: false };
  addRule(member, { qfDisplayMerchantName, ...change });
  // This choice is for one purchase and differs from the rule, which sends the Bakery to another
  // category.
  const chosen = { userDisplayMerchantName: 'For Ann', userSubcategoryId: firstCategories.get('Books') ?? 0 };
  edit(member, id, chosen);
  // Moving the purchase must not apply the rule to it again, as that would replace the name and
  // category.
  expect(edit(member, id, { accountId: accountId(checking) })).toMatchObject(chosen);
  bring(checking, '2027-01-20,Bakery,-50');
  // The next purchase there follows the rule, so the single choice hasn't changed what holds for
  // the merchant.
  expect(member.money.transactions[0]?.userSubcategoryId).toBe(roles.home);
});

for (const from of ['file', 'bank'] as const)
  test(`a bill stays the same when the next ${from} has other words for its merchant`, () => {
    const member = start('2027-01-28');
    member.money.transactions = [];
    member.money.rules = [];
    const account = accountsOf(member).find(({ Key }) => Key === 'bank')?.budgetingId ?? '';
    const bring = (name: string, ...months: string[]): void => {
      const lines = months.map((month) => `${month}-05,${name},-35`);
      importFile(member, ['Date,Name,Amount', ...lines].join('\n'), {
        preview: false,
        positive_amounts: 'income',
        account_map: { '': account },
      });
    };
    // Three equal payments, a month apart, are enough for a bill to be found.
    bring('Elm Gym', '2026-10', '2026-11', '2026-12');
    // The file goes on with January under a new name. The bank also repeats December, so there the
    // two names overlap for one payment.
    if (from === 'file') bring('EG CLUB FEES', '2027-01');
    else
      takeIn(
        member,
        'bank',
        ['2026-12', '2027-01'].map((month) =>
          transaction('EG Club', {
            id: month,
            transactionDatetime: `${month}-05T12:00:00`,
            amount: 35,
            accountId: account,
          }),
        ),
      );
    const bills = member.money.rules.map((rule) => recordOf(member, rule));
    // A list with one date also shows that the new name didn't start a second bill.
    expect(bills.map((bill) => bill.subscriptionNextPaymentDate)).toEqual(['2027-02-05']);
  });

test('a typed bill goes on when a file has it, with the category that its merchant has there', () => {
  const { member, checking, bring } = begin();
  const category = firstCategories.get('Streaming') ?? 0;
  bring(checking, '2026-12-20,FILMBOX.COM,-15');
  const sorted = { userSubcategoryId: category, labels: [], ignored: false };
  addRule(member, { ...sorted, qfDisplayMerchantName: 'FILMBOX.COM', userDisplayMerchantName: '' });
  const entry = add(member, {
    ...blankTransaction,
    transactionDatetime: '2027-01-20T12:00:00',
    amount: 18,
    userDisplayMerchantName: 'Movies',
    userSubcategoryId: category,
    accountId: accountId(checking),
  });
  // The bill hangs on the typed entry called Movies, while the rule for the category hangs on the
  // merchant in the file.
  makeRecurring(member, entry, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  bring(checking, '2027-01-20,FILMBOX.COM,-18');
  const bill = { userDisplayMerchantName: 'Movies', subscriptionNextPaymentDate: '2027-02-20' };
  // The two rules have become one. It keeps the typed name and goes on to February 20, with the
  // category of the merchant.
  expect(member.money.rules.map((rule) => recordOf(member, rule))).toMatchObject([{ ...bill, ...sorted }]);
});

test('a bill that we have found can be sorted with all of its payments, also the next ones', () => {
  const { member, checking, bring } = begin();
  bring(checking, ...['2026-11', '2026-12', '2027-01'].map((month) => `${month}-05,Elm Street Rent,-900`));
  const sorted = { userSubcategoryId: roles.home, labels: [], ignored: false };
  // The member hasn't made this a bill. It was found from the three payments, and the change must
  // keep it as one.
  changeAll(member, { ...sorted, qfDisplayMerchantName: 'Elm Street Rent', userDisplayMerchantName: '' });
  goTo(member, '2027-02-25');
  bring(checking, '2027-02-05,Elm Street Rent,-900');
  const categories = member.money.transactions.map((payment) => payment.userSubcategoryId);
  // The fourth payment came after the change and still has its category.
  expect(categories).toEqual([roles.home, roles.home, roles.home, roles.home]);
  const next = { subscriptionNextPaymentDate: '2027-03-05' };
  expect(member.money.rules.map((rule) => recordOf(member, rule))).toMatchObject([{ ...sorted, ...next }]);
});

test('what was deleted in the wrong account can be imported into the right one, though the rest of its file is left', () => {
  const { member, card } = begin();
  const file = 'Date,Name,Amount,Account\n2027-01-05,Hill Payroll,1000,Joint\n2027-01-06,Bakery,-10,Card';
  const importInto = (joint: string): void => {
    importFile(member, file, {
      preview: false,
      existing_duplicates_bypass: true,
      account_map: { Joint: joint, Card: accountId(card) },
    });
  };
  const cash = cashId(member.privateId);
  // The first import puts the pay into Cash by mistake and the Bakery into the card.
  importInto(cash);
  const [paid] = member.money.transactions.filter((line) => line.accountId === cash);
  remove(member, paid?.id ?? '');
  const joint = addAccount(member, { name: 'Joint', qfLoanType: 'Bank Account', balance: 900, requestId: '' });
  importInto(accountId(joint));
  // The Bakery was left alone and appears once. The deleted pay returns because it now goes to
  // another account; in the same account it would stay away.
  expect(member.money.transactions.map((line) => line.accountId)).toEqual([accountId(card), accountId(joint)]);
});

test('the accounts of a file are known next month', () => {
  const member = start('2026-12-24', ['empty']);
  const [card] = openLoans(member).filter(({ Key }) => Key === 'credit-card');
  const file = (month: string): string => `Date,Name,Amount,Account\n${month}-05,Corner Shop,12.5,Card - 8811`;
  importFile(member, file('2026-11'), { preview: false, account_map: { 'Card - 8811': card ? accountId(card) : '' } });
  // The second file has another month but the same name for the account, and gets no map. The
  // answer has to come from the first import.
  const { accountsBefore } = importFile(member, file('2026-12'), { preview: true });
  expect(accountsBefore).toEqual({ 'Card - 8811': card?.budgetingId });
});

test('a file says which days are missing since the last one, because the balance has changed', () => {
  const member = start('2026-12-24', ['empty']);
  const id = accountId(addAccount(member, { name: 'Joint', qfLoanType: 'Bank Account', balance: 900, requestId: '' }));
  const importLines = (preview: boolean, ...lines: string[]): unknown =>
    importFile(member, ['Date,Name,Amount,Balance', ...lines].join('\n'), { preview, account_map: { '': id } }).gaps;
  // Builds a preview whose two lines agree with each other, so that a gap can only lie between the
  // last file and this one.
  const next = (day: string, balance: number): unknown =>
    importLines(true, `${day},Bakery,-9,${balance}`, `2026-12-20,Corner Shop,-10,${balance - 10}`);
  expect(importLines(false, '2026-11-03,Corner Shop,-10,900', '2026-11-05,Book Shop,-20,880')).toEqual([]);
  // The last file ended with 880, and 880 - 9 = 871, so no day is missing.
  expect(next('2026-12-01', 871)).toEqual([]);
  // Before the Bakery the account had 1380, not 880. Something moved 500 between the last line of
  // the old file and the first of the new one.
  expect(next('2026-12-01', 1371)).toEqual([{ accountId: id, from: '2026-11-05', to: '2026-12-01' }]);
  // These purchases were posted in another order.
  const posted = ['2026-12-03,Corner Shop,-10,870', '2026-12-01,Bakery,-9,861', '2026-12-05,Book Shop,-20,841'];
  // By date, the balances would jump. In the order of the lines they go on from 880 to 870, 861
  // and 841, so nothing is missing.
  expect(importLines(true, ...posted)).toEqual([]);
  // The last file was a mistake.
  for (const line of [...member.money.transactions]) remove(member, line.id);
  // With no lines left from the last file, there is nothing to compare the 1371 with.
  expect(next('2026-12-01', 1371)).toEqual([]);
});

test('a file with a single refund has the same signs as the one before', () => {
  const { member, card } = begin();
  const file = (...lines: string[]): string => ['Date,Name,Amount', ...lines].join('\n');
  const purchases = file('2027-01-05,Bookseller,40', '2027-01-06,Bakery,10');
  importFile(member, purchases, { preview: false, positive_amounts: 'spending', account_map: { '': accountId(card) } });
  // A single line is too little to judge by, so the earlier answer holds and -40 becomes 40, money
  // that comes in. By its sign alone, it would be read as a purchase of 40.
  expect(importFile(member, file('2027-01-12,Bookseller,-40'), { preview: true }).sample[0]?.amount).toBe(40);
});

test('a file that seems to have nothing but income can be from another bank with the same columns', () => {
  const { member, checking, bring } = begin();
  bring(checking, '2027-01-05,Hill Payroll,1000', '2027-01-06,Bakery,-10');
  // Five lines are needed: with fewer, directionIn would simply return what the last file with
  // these columns had.
  const purchases = [3, 4, 5, 6, 7].map((day) => `2027-01-0${day},Bookseller,${day}`);
  const { asks_direction, likely_direction } = importFile(member, ['Date,Name,Amount', ...purchases].join('\n'), {
    preview: true,
  });
  // Having no negative amount contradicts the earlier "income", so the member is asked and gets no
  // suggestion.
  expect([asks_direction, likely_direction]).toEqual([true, undefined]);
});

test('the categories of a file are known next month, and “Uncategorized” says nothing', () => {
  const member = start('2026-12-24');
  const file = (day: string): string =>
    [
      'Date,Name,Amount,Category,Card',
      `${day},Corner Shop,-12.5,Food & Drink,8811`,
      `${day},Old Mill,800,Pension,8811`,
      `${day},Hill Payroll,900,Uncategorized,`,
    ].join('\n');
  const account = accountsOf(member).find(({ Key }) => Key === 'bank')?.budgetingId ?? '';
  const first = importFile(member, file('2026-11-05'), { preview: true });
  // "Uncategorized" isn't offered for mapping, but the line without a card is listed as an account
  // of its own.
  expect([first.unmappedCategories, first.accountNames]).toEqual([
    ['Food & Drink', 'Pension'],
    ['8811', ''],
  ]);
  expect(first.unmappedIncome).toEqual(['Pension']);
  const groceries = { id: 2_000_003_000, name: '', parentId: 0, parentName: '', category_display_name: '' };
  // The key 8811 is written as a number, but object keys are text, so it matches the "8811" of the
  // file.
  importFile(member, file('2026-11-05'), {
    preview: false,
    account_map: { '': account, 8811: account },
    category_map: { 'Food & Drink': groceries },
  });
  const { categoriesBefore } = importFile(member, file('2026-12-05'), { preview: true });
  expect(categoriesBefore['Food & Drink']?.name).toBe('Groceries');
  const pay = member.money.transactions.find(({ merchantName }) => merchantName === 'Hill Payroll');
  // Without a category from the file, the pay is sorted as if the column weren't there.
  expect(pay?.userCategoryName).toBe('Income');
});

test('two files can be imported at once, each with its own answers', () => {
  const member = start('2026-12-24', ['empty']);
  const [card] = openLoans(member).filter(({ Key }) => Key === 'credit-card');
  const [first, second] = ['First', 'Second'].map((name) => `Date,Name,Amount\n2026-12-05,${name} Shop,12.5`);
  const begin = (file = ''): string => importFile(member, file, { preview: true }).import_id;
  const import_id = begin(first);
  const account_map = { '': card ? accountId(card) : '' };
  // The answers are given in a preview and belong to this import_id.
  importFile(member, first ?? '', { preview: true, import_id, positive_amounts: 'income', account_map });
  begin(second);
  // This call repeats no answers, though another file was begun in between. It must find those of
  // the first file.
  importFile(member, first ?? '', { preview: false, import_id });
  // Without the saved answer, a lone positive amount would be taken as spending.
  expect(member.money.transactions.map(({ income }) => income)).toEqual([true]);
});

test('a line that the member has deleted stays away, unless nothing is left of its file', () => {
  const member = start('2026-12-24', ['empty']);
  const [card] = openLoans(member).filter(({ Key }) => Key === 'credit-card');
  // The length of the name is the amount: 6, 7 and 10. No two lines can be taken for the same
  // payment.
  const file = (...names: string[]): string =>
    ['Date,Name,Amount', ...names.map((name) => `2026-12-05,${name},${name.length}`)].join('\n');
  const bring = (...names: string[]): string[] => {
    importFile(member, file(...names), {
      preview: false,
      existing_duplicates_bypass: true,
      account_map: { '': card ? accountId(card) : '' },
    });
    return member.money.transactions.map(({ merchantName }) => merchantName).sort();
  };
  const drop = (name: string): void => {
    for (const { id, merchantName } of member.money.transactions) if (merchantName === name) remove(member, id);
  };
  bring('Bakery', 'Florist');
  drop('Bakery');
  // Florist is still there from the first file, so the missing Bakery is a choice of the member
  // and stays away.
  expect(bring('Bakery', 'Florist', 'Bookseller')).toEqual(['Bookseller', 'Florist']);
  drop('Florist');
  // Now both lines of the first file are gone, which looks like an import that was undone, so both
  // return. Bookseller came with the second file and doesn't keep them away.
  expect(bring('Bakery', 'Florist')).toEqual(['Bakery', 'Bookseller', 'Florist']);
});
