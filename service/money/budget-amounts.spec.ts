import { expect, test } from '@playwright/test';
import { reasons } from '../../contract/account.ts';
import { necessary } from '../../contract/categories.ts';
import { shiftDays } from '../../contract/days.ts';
import type { NewTransaction } from '../../contract/transactions.ts';
import { addAccount } from '../accounts/linking.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow, setClock } from '../core/clock.ts';
import { settle } from '../days/live.ts';
import { reported } from '../days/reported.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { setExpenses, setIncome } from '../figures/household.ts';
import { usualMonths, usualSpending } from '../figures/spending.ts';
import { askAs } from '../handlers/ask-as.ts';
import { firstCategories, goalsRow, roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { begin as beginUnlinked, goTo, linkAndSync } from '../sample/linking-steps.ts';
import { reset } from '../sample/reset.ts';
import { cashId } from '../seed/money.ts';
import { type Member, state } from '../state.ts';
import { clearAmounts, setAmount } from './budget-amounts.ts';
import { draftAmounts, followMortgages, followPay } from './budget-draft.ts';
import { beginBuckets } from './budget-buckets.ts';
import { budgetMonth } from './budget-month.ts';
import { budgetReport } from './budget-report.ts';
import { monthData } from './budget-rows.ts';
import { importFile } from './import.ts';
import { takeIn } from './intake.ts';
import { reportData } from './reports.ts';
import { categoryFields } from './transactions.ts';
import '../handlers/index.ts';

const income = { userCategoryId: roles.income };

/** The member expects $300 in another category of income. */
function expectRent(member: Member): void {
  const travel = member.money.categories.find(({ userCategoryName }) => userCategoryName === 'Travel');
  Object.assign(travel ?? {}, { income: true });
  setAmount(member, '2026-12', { userCategoryId: travel?.userCategoryId }, 300);
}

for (const [what, { stated = 62_000, paid = 3_680, change }, drafted, later] of [
  ['becomes the pay that the bank knows', {}, 3_875, 3_680],
  ['becomes the pay if members have told us of none', { stated: null }, 0, 3_680],
  ['stays an estimate if only interest arrives', { paid: 2 }, 3_875, 3_875],
  ['stays what the member has set', { change: (member) => setAmount(member, '2026-12', income, 4_000) }, 3_875, 4_000],
  ['stays cleared', { change: clearAmounts }, 3_875, 0],
  ['has no part twice', { change: expectRent }, 3_875, 3_680],
] satisfies [string, { stated?: number | null; paid?: number; change?: (member: Member) => void }, number, number][])
  test(`the income of a first budget ${what}`, () => {
    setClock('2026-12-25T12:00:00');
    reset();
    const member = state.members[0] as Member;
    const budgeted = (month: string): number => budgetMonth(member, month).earned.budgeted / 100;
    Object.assign(member.money, { transactions: [], budget: [] });
    setIncome(member, stated);
    draftAmounts(member);
    expect(budgeted('2026-12')).toBe(drafted);

    change?.(member);
    setClock('2027-02-10T12:00:00');
    const pay = ['2027-01-05', '2027-02-05'].map((day) =>
      transaction('Bellweather Foods', {
        id: day,
        transactionDatetime: `${day}T12:00:00`,
        amount: paid,
        income: true,
        accountId: cashId(member.privateId),
      }),
    );
    takeIn(member, 'bank', pay);
    followPay(member);
    expect(budgeted('2027-02')).toBe(later);
  });

for (const budgetingMode of ['BY_CATEGORY', 'BY_SUBCATEGORY'] as const)
  test(`the income of a first budget is what arrives in most months of a new job, and not what came before it (${budgetingMode})`, () => {
    setClock('2026-12-26T12:00:00');
    reset();
    const member = state.members[0] as Member;
    const accountId = cashId(member.privateId);
    Object.assign(member.money, { transactions: [], budget: [] });
    setIncome(member, 48_000);
    const paycheck = member.money.categories
      .flatMap(({ group }) => group)
      .find(({ userCategoryName }) => userCategoryName === 'Paycheck');
    const receive = (today: string, days: string[], amount: number): number => {
      setClock(`${today}T12:00:00`);
      const pay = days.map((day) =>
        transaction('Bellweather Foods', {
          id: day,
          transactionDatetime: `${day}T12:00:00`,
          amount,
          income: true,
          accountId,
          ...categoryFields(member.money, paycheck?.userCategoryId ?? 0),
        }),
      );
      takeIn(member, 'bank', pay);
      followPay(member);
      return budgetMonth(member, today.slice(0, 7), 'BY_CATEGORY').earned.budgeted / 100;
    };
    receive('2026-12-26', ['2026-12-01', '2026-12-15'], 450);
    draftAmounts(member);
    askAs(member)('POST budget/set-budgeting-setting', { budgetingMode });
    expect(receive('2027-01-20', ['2027-01-15'], 1_600)).toBe(3_000);
    expect(receive('2027-02-20', ['2027-01-29', '2027-02-12'], 1_600)).toBe(3_000);
    expect(receive('2027-03-20', ['2027-02-26', '2027-03-12'], 1_500)).toBe(3_100);
  });

test('the income of a budget by subcategory follows pay that falls', () => {
  setClock('2026-12-31T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  const ask = askAs(member);
  const earn = (today: string, amount: number): void => {
    setClock(`${today}T12:00:00`);
    const facts = { id: today, transactionDatetime: `${today}T12:00:00`, accountId: cashId(member.privateId) };
    const category = categoryFields(member.money, firstCategories.get('Paycheck') ?? 0);
    takeIn(member, 'file', [transaction('Diner', { ...facts, ...category, amount, income: true })]);
  };
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_SUBCATEGORY' });
  earn('2026-12-05', 4_000);
  setClock('2027-01-02T12:00:00');
  ask('POST budget/regenerate-budget', {});
  expect(ask('POST budget/month', {}).budget_summary.budgetedIncome).toBe(4_000);
  earn('2027-01-05', 3_000);
  setClock('2027-02-02T12:00:00');
  expect(ask('POST budget/month', {}).budget_summary.budgetedIncome).toBe(3_000);
});

test('the income of a first budget follows the pay until three months are known of each account', () => {
  setClock('2027-02-01T12:00:00');
  reset();
  const member = state.members[0] as Member;
  const checking = accountsOf(member).find(({ Key }) => Key === 'bank');
  Object.assign(member.money, { transactions: [], budget: [] });
  const pay = (accountId: string, amount: number, months: string[]): number => {
    const income = { amount, income: true, accountId, ...categoryFields(member.money, roles.income) };
    const paid = months.map((month) =>
      transaction('Pay', { ...income, id: `${accountId} ${month}`, transactionDatetime: `${month}-05T12:00:00` }),
    );
    takeIn(member, 'bank', paid);
    followPay(member);
    return budgetMonth(member, dayFromNow(0).slice(0, 7)).earned.budgeted / 100;
  };
  const [own, joint] = [accountId(checking as Account), cashId(member.privateId)];
  pay(own, 3_680, ['2027-01']);
  pay(joint, 900, ['2027-01']);
  draftAmounts(member);
  expect(pay(own, 3_680, ['2026-12', '2026-11'])).toBe(3_680);
  setClock('2027-03-01T12:00:00');
  pay(own, 3_680, ['2027-02']);
  expect(pay(joint, 900, ['2027-02'])).toBe(4_580);
});

test('the income of a first budget follows an amount that was typed wrong and corrected', () => {
  setClock('2026-12-29T12:00:00');
  reset();
  const member = state.members[0] as Member;
  Object.assign(member.money, { transactions: [], budget: [] });
  setIncome(member, 216_000);
  draftAmounts(member);
  const estimate = 1_350;
  setIncome(member, 21_600);
  followPay(member);
  expect(budgetMonth(member, '2026-12').earned.budgeted / 100).toBe(estimate);
  setClock('2027-02-01T12:00:00');
  const tips = (day: string, amount: number): ReturnType<typeof transaction> =>
    transaction('Bar tips', {
      id: day,
      transactionDatetime: `${day}T12:00:00`,
      amount,
      income: true,
      userCreated: true,
      accountId: cashId(member.privateId),
      ...categoryFields(member.money, roles.income),
    });
  for (const [amount, budgeted] of [
    [14_000, 14_000],
    [1_400, 1_400],
    [140, estimate],
  ] as const) {
    member.money.transactions = [tips('2027-01-17', amount), tips('2026-12-19', 410)];
    followPay(member);
    expect(budgetMonth(member, '2027-02').earned.budgeted / 100).toBe(budgeted);
  }
  // Nobody earns this every month.
  member.money.transactions = [tips('2027-02-01', 85_000)];
  draftAmounts(member);
  expect(budgetMonth(member, '2027-02').earned.budgeted / 100).toBe(estimate);
});

test('the income of a budget doesn’t fall because the member stopped entering their pay in the middle of a month', () => {
  setClock('2027-02-01T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  setIncome(member, 48_000);
  const earn = (...days: string[]): number => {
    const pay = { amount: 1_540, income: true, userCreated: true, accountId: cashId(member.privateId) };
    const category = categoryFields(member.money, roles.income);
    const entries = days.map((day) =>
      transaction('Diner', { ...pay, ...category, id: day, transactionDatetime: `${day}T12:00:00` }),
    );
    takeIn(member, 'member', entries);
    followPay(member);
    return budgetMonth(member, dayFromNow(0).slice(0, 7)).earned.budgeted / 100;
  };
  earn('2027-02-01');
  setClock('2027-02-20T12:00:00');
  earn('2027-02-15');
  draftAmounts(member);
  setClock('2027-03-03T12:00:00');
  earn('2027-03-01');
  setClock('2027-06-08T12:00:00');
  expect(earn('2027-06-01')).toBe(3_080);
  setClock('2027-07-09T12:00:00');
  earn();
  expect(earn('2027-06-15')).toBe(3_080);
});

const january = (...dates: string[]): string[] => dates.map((date) => `2027-01-${date}`);

for (const [how, days, amount, usual] of [
  ['every two weeks', january('01', '15', '29'), 1_450, 2_900],
  ['every week', january('01', '08', '15', '22', '29'), 700, 2_800],
  ['on the 15th and the last', january('15', '31'), 1_600, 3_200],
  ['less than half of what they stated', ['2026-11-05', '2026-12-05', '2027-01-05'], 1_100, 1_100],
  // On November 1st and January 1st, banks are closed.
  ['on the 1st', ['2026-10-30', '2026-12-01', '2026-12-31', '2027-02-01'], 3_100, 3_100],
  [
    'on the 1st and the 15th',
    ['2026-10-30', '2026-11-13', '2026-12-01', '2026-12-15', '2026-12-31', '2027-01-15', '2027-02-01'],
    1_600,
    3_200,
  ],
] satisfies [string, string[], number, number][])
  test(`a budget expects the usual pay of somebody who is paid ${how}`, () => {
    setClock('2027-02-02T12:00:00');
    reset(['empty']);
    const member = state.members[0] as Member;
    setIncome(member, 48_000);
    const pay = { amount, income: true, userCreated: true, accountId: cashId(member.privateId) };
    const category = categoryFields(member.money, roles.income);
    const entries = days.map((day) =>
      transaction('Diner', { ...pay, ...category, id: day, transactionDatetime: `${day}T12:00:00` }),
    );
    takeIn(member, 'member', entries);
    draftAmounts(member);
    expect(budgetMonth(member, '2027-02').earned.budgeted / 100).toBe(usual);
  });

for (const [what, rent, months] of [
  ['isn’t full if its file begins after the rent was paid', ['2027-02-01'], []],
  ['isn’t full if that file is the first one after a break', ['2026-12-01', '2027-02-01'], ['2026-12-01']],
  ['is full if the rent was paid later than its first line', ['2027-01-05', '2027-02-01'], ['2027-01-01']],
  [
    'isn’t full if its file ends on the 12th, and the next one begins much later',
    ['2026-11-01', '2026-11-12', '2027-02-01'],
    [],
  ],
] as const)
  test(`a month ${what}`, () => {
    setClock('2027-02-03T12:00:00');
    reset(['empty']);
    const member = state.members[0] as Member;
    const pay = (day: string, amount: number): ReturnType<typeof transaction> =>
      transaction(`Payment ${day}`, {
        id: day,
        transactionDatetime: `${day}T12:00:00`,
        amount,
        userCreated: true,
        imported: true,
        accountId: cashId(member.privateId),
      });
    const groceries = ['2027-01-04', '2027-01-14', '2027-01-28'].map((day) => pay(day, 90));
    takeIn(member, 'file', [...groceries, ...rent.map((day) => pay(day, 1_100))]);
    expect(usualMonths(member).map(({ from }) => from)).toEqual(months);
    const line = { yearMonth: '2027-02', userCategoryId: roles.uncategorized };
    const { average } = askAs(member)('POST budget/line-history', line);
    expect(average && 100 * average).toBe(usualSpending(member));
  });

test('a month in which the member begins or stops entering purchases isn’t full, also if it has its rent', () => {
  setClock('2026-11-16T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  const known = (today: string, ...days: string[]): string[] => {
    setClock(`${today}T12:00:00`);
    const facts = { amount: 900, userCreated: true, accountId: cashId(member.privateId) };
    for (const day of days)
      takeIn(member, 'member', [transaction(day, { ...facts, id: day, transactionDatetime: `${day}T12:00:00` })]);
    return usualMonths(member).map(({ from }) => from);
  };
  known('2026-11-16', '2026-11-16', '2026-11-01');
  expect(known('2026-12-28', '2026-12-01', '2026-12-28')).toEqual([]);
  expect(known('2027-01-12', '2027-01-01', '2027-01-12')).toEqual(['2026-12-01']);
  expect(known('2027-03-05')).toEqual(['2026-12-01']);

  // A file brings what is missing from the first month.
  importFile(member, 'Date,Name,Amount\n2026-11-01,2026-11-01,-900\n2026-11-12,Bakery,-20', {
    ...{ preview: false, existing_duplicates_bypass: true, account_map: { '': cashId(member.privateId) } },
  });
  expect(known('2027-03-05')).toEqual(['2026-12-01', '2026-11-01']);
});

for (const { what, rent = '28', back = '2027-05-15', full = ['2027-06-01', '2027-01-01'], bills = [] } of [
  { what: 'months without purchases aren’t full' },
  { what: 'bills that were overdue don’t make them full', bills: ['2027-02-28', '2027-03-28', '2027-04-28'] },
  {
    what: 'the month in which the member goes on is full if they enter all of it',
    ...{ rent: '01', back: '2027-05-03', bills: ['2027-05-01'] },
    full: ['2027-06-01', '2027-05-01', '2027-01-01'],
  },
])
  test(`after a break, ${what}`, () => {
    setClock('2027-01-01T12:00:00');
    reset(['empty']);
    const member = state.members[0] as Member;
    const enter = (day: string, amount = 90): void => {
      const bill = amount > 90 && { subscription: true, subscriptionFrequency: 'MONTHLY' };
      const facts = { amount, userCreated: true, accountId: cashId(member.privateId), ...bill };
      takeIn(member, 'member', [transaction(day, { ...facts, id: day, transactionDatetime: `${day}T12:00:00` })]);
    };
    const live = (...days: string[]): void => {
      for (const day of days) {
        setClock(`${day}T12:00:00`);
        enter(day, day.endsWith(rent) ? 900 : undefined);
      }
    };
    live('2027-01-01', '2027-01-15', '2027-01-28', '2027-02-10');
    setClock(`${back}T12:00:00`);
    for (const day of bills) enter(day, 900);
    live(back, '2027-05-28', '2027-06-01', '2027-06-28', '2027-07-01');
    expect(usualMonths(member).map(({ from }) => from)).toEqual(full);
  });

test('a draft after months without entries, or with only pay, has what was spent before them', () => {
  setClock('2027-06-07T12:00:00');
  reset();
  const member = state.members[0] as Member;
  const rent = (day: string): ReturnType<typeof transaction> =>
    transaction('College Rd', {
      id: day,
      transactionDatetime: `${day}T12:00:00`,
      amount: 450,
      userCreated: true,
      accountId: cashId(member.privateId),
      ...categoryFields(member.money, roles.home),
    });
  const pay = { ...rent('2027-05-28'), income: true, ...categoryFields(member.money, roles.income) };
  const transactions = [rent('2027-06-01'), pay, ...['2027-02-02', '2027-01-02'].map(rent)];
  Object.assign(member.money, { transactions, budget: [] });
  draftAmounts(member);
  expect(budgetMonth(member, '2027-06', 'BY_CATEGORY').budgeted / 100).toBe(450);
});

test('a first budget has no payment that somebody else makes', () => {
  setClock('2026-12-25T12:00:00');
  reset();
  const member = state.members[0] as Member;
  const loan = accountsOf(member).find(({ Key }) => Key === 'install');
  Object.assign(member.money, { transactions: [], budget: [] });
  const budgeted = (skipForDebtPayoff: boolean): boolean => {
    Object.assign(loan?.tradeLineUserData ?? {}, { skipForDebtPayoff, reasonWhySkipped: reasons[1] });
    draftAmounts(member);
    return member.money.budget.some(({ account, cents }) => account === loan?.tradeLineLogicalId && cents > 0);
  };
  expect([budgeted(false), budgeted(true)]).toEqual([true, false]);
});

test('a first budget has purchases without a category once, because they are part of the stated expenses', () => {
  setClock('2027-01-20T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  setExpenses(member, 2_400);
  const budgeted = [500, 5_000].map((amount) => {
    const facts = { id: `rent-${amount}`, transactionDatetime: '2027-01-03T12:00:00', amount };
    takeIn(member, 'file', [transaction('Rent', { ...facts, accountId: cashId(member.privateId) })]);
    draftAmounts(member);
    return budgetMonth(member, '2027-01').budgeted;
  });
  expect(budgeted).toEqual([240_000, 550_000]);
});

test('a first budget stays at the stated expenses if some of them are higher than those of other people', () => {
  setClock('2027-01-20T12:00:00');
  const spend = (name: string, amount: number): number => {
    reset(['empty']);
    const member = state.members[0] as Member;
    setExpenses(member, 2_400);
    const category = categoryFields(member.money, firstCategories.get(name) ?? 0);
    const facts = { id: name, transactionDatetime: '2027-01-03T12:00:00', amount, ...category };
    takeIn(member, 'file', [transaction('Little Steps', { ...facts, accountId: cashId(member.privateId) })]);
    draftAmounts(member);
    return budgetMonth(member, '2027-01').budgeted / 100;
  };
  expect(spend('Child Care', 300)).toBe(2_400);
  expect(spend('Groceries', 500)).toBe(2_400);
  // This is rather paid once, so all others keep their amounts.
  expect(spend('Child Care', 2_000)).toBe(4_400);
});

test('a first budget has a mortgage once, also if it is paid as a debt before or after', () => {
  setClock('2026-12-25T12:00:00');
  reset();
  const member = state.members[0] as Member;
  const beacon = accountsOf(member)
    .filter(({ Key }) => Key === 'home')
    .map(accountId)[0];
  const payment = transaction('Beacon Home Lending', {
    id: 'mortgage',
    transactionDatetime: '2026-12-25T12:00:00',
    amount: 980,
    userCreated: true,
    accountId: cashId(member.privateId),
    accountIdTo: beacon,
    ...categoryFields(member.money, roles.debt),
  });
  // Electricity and the like.
  const others = 205;
  for (const [before, after, home, debt] of [
    [[], [], 980 + others, 0],
    [[payment], [payment], others, 980],
    [[], [payment], others, 980],
  ] as const) {
    Object.assign(member.money, { transactions: [...before], budget: [] });
    draftAmounts(member);
    member.money.transactions = [...after];
    beginBuckets(member);
    setAmount(member, '2026-12', { userCategoryId: member.money.plan.buckets[0]?.id }, 1_500);
    const total = (): number => budgetMonth(member, '2026-12', 'BY_BUCKET').budgeted;
    const planned = total();
    followMortgages(member);
    expect(total()).toBe(planned);
    const { lines } = budgetMonth(member, '2026-12', 'BY_CATEGORY');
    const parts = lines.flatMap((line) => line.parts);
    const budgeted = (isPart: (part: (typeof parts)[number]) => boolean): number =>
      (parts.find(isPart)?.budgeted ?? 0) / 100;
    expect([
      budgeted(({ category }) => category === roles.home),
      budgeted(({ account }) => account === beacon),
    ]).toEqual([home, debt]);
  }
});

test('a first budget has a mortgage once that is kept by hand and paid as a debt', () => {
  setClock('2026-12-25T12:00:00');
  reset();
  const member = state.members.find(({ email }) => email === 'light@quill.test') as Member;
  setExpenses(member, 5_200);
  const loan = addAccount(member, { name: 'My Home', qfLoanType: 'Home Loan', balance: 310_000, requestId: '' });
  const payment = {
    id: 'home',
    transactionDatetime: '2026-12-25T12:00:00',
    amount: 2_050,
    accountIdTo: accountId(loan),
  };
  const fields = { ...payment, accountId: cashId(member.privateId), ...categoryFields(member.money, roles.debt) };
  takeIn(member, 'member', [transaction('My Home', { ...fields, userCreated: true })]);
  draftAmounts(member);
  expect(budgetMonth(member, '2026-12', 'BY_CATEGORY').budgeted).toBe(520_000);
});

test('a new debt can get an amount before anything is paid on it, and past months stay without it', () => {
  setClock('2027-01-12T12:00:00');
  reset();
  const member = state.members.find(({ email }) => email === 'light@quill.test') as Member;
  const account = accountId(
    addAccount(member, { name: 'My Loan', qfLoanType: 'Personal Loan', balance: 900, requestId: '' }),
  );
  const debts = (month: string): (string | undefined)[] =>
    budgetMonth(member, month, 'BY_CATEGORY')
      .lines.filter(({ category }) => category.userCategoryId === roles.debt)
      .flatMap(({ parts }) => parts.map((part) => part.account));
  expect([debts('2026-12'), debts('2027-01')]).toEqual([[], [account]]);
});

for (const [what, qfLoanType, cardInUse] of [
  ['loan', 'Personal Loan', undefined],
  ['card without further use', 'Credit Card', false],
] as const)
  test(`the amount of a ${what} that is kept by hand ends with the month in which it was repaid`, () => {
    setClock('2027-01-12T12:00:00');
    reset();
    const member = state.members.find(({ email }) => email === 'light@quill.test') as Member;
    const debt = addAccount(member, { name: 'My Debt', qfLoanType, balance: 900, requestId: '' });
    debt.tradeLineUserData.cardInUse = cardInUse;
    const account = accountId(debt);
    const target = { userCategoryId: roles.debt, userSubcategoryId: roles.debt, accountId: account };
    setAmount(member, '2027-01', target, 450);
    const budgeted = (month: string): number => {
      settle(member);
      return budgetMonth(member, month, 'BY_CATEGORY').budgeted / 100;
    };
    const pay = (day: string): void => {
      setClock(`${day}T12:00:00`);
      const payment = { id: day, transactionDatetime: `${day}T12:00:00`, amount: 450, accountIdTo: account };
      const fields = { ...payment, accountId: cashId(member.privateId), ...categoryFields(member.money, roles.debt) };
      takeIn(member, 'member', [transaction('My Lender', { ...fields, userCreated: true })]);
    };
    pay('2027-01-15');
    pay('2027-02-15');
    expect(budgeted('2027-02')).toBe(450);
    setClock('2027-03-03T12:00:00');
    expect([budgeted('2027-02'), budgeted('2027-03')]).toEqual([450, 0]);
    setAmount(member, '2027-03', target, 100);
    expect(budgeted('2027-03')).toBe(100);
  });

test('the amount of a goal ends with the month in which it was reached', () => {
  setClock('2027-01-12T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  const ask = askAs(member);
  const savings = addAccount(member, { name: 'Savings', qfLoanType: 'Bank Account', balance: 900, requestId: '' });
  const goal = { name: 'Trip', goalReason: 'vacation', goalType: 'TARGET_GOAL', goalDate: null } as const;
  const { id: goalId } = ask('POST budget/save-savings-goal', {
    ...goal,
    requestId: '',
    goalAmount: 600,
    accountId: accountId(savings),
  });
  setAmount(member, '2027-01', { userCategoryId: goalsRow, goalId }, 300);
  const move = (date: string, type: 'add' | 'spend', amount: number): void => {
    setClock(`${date}T12:00:00`);
    ask('POST budget/create-virtual-transfer', { requestId: date, goalId, type, amount, date });
  };
  const budgeted = (month: string): number => {
    settle(member);
    return budgetMonth(member, month, 'BY_CATEGORY').goals.budgeted / 100;
  };
  move('2027-01-15', 'add', 300);
  move('2027-02-15', 'add', 300);
  expect(budgeted('2027-02')).toBe(300);
  move('2027-03-03', 'spend', 600);
  expect([budgeted('2027-02'), budgeted('2027-03')]).toEqual([300, 0]);
});

test('in a category for both, a subcategory that expects income is not overspent before it arrives', () => {
  reset();
  const member = state.members[0] as Member;
  const category = member.money.categories.find(({ userCategoryId }) => userCategoryId === roles.home);
  const part = category?.group.find(({ userCategoryId }) => userCategoryId !== roles.home)?.userCategoryId ?? 0;
  Object.assign(category ?? {}, { mixed: true });
  const month = dayFromNow(0).slice(0, 7);
  member.money.plan.modes = [{ month, mode: 'BY_SUBCATEGORY' }];
  setAmount(member, month, { userCategoryId: roles.home, userSubcategoryId: part }, -100);
  const row = monthData(member, month, 'BY_SUBCATEGORY').categories.find((row) => row.userCategoryId === roles.home);
  const line = row?.group.find(({ userSubcategoryId }) => userSubcategoryId === part);
  expect(line).toMatchObject({ amount: -100, editable: true, eligibleForShowRemain: false });

  const { expenses } = budgetReport(member, {
    report: 'budget',
    period: 'THIS_MONTH',
    startDate: null,
    endDate: null,
    labels: [],
    merchant_name: '',
    budgeting_mode: 'BY_SUBCATEGORY',
  });
  const cells = expenses.find(({ id }) => id === row?.idAttr)?.subs.flatMap((sub) => sub.cells) ?? [];
  expect(cells.some(({ budget }) => budget === -100)).toBe(true);
  // Its dialog couldn't show the sign.
  expect(cells.some(({ budgetEdit }) => budgetEdit)).toBe(false);
});

test('a subcategory has an amount from the month on that is budgeted by them, until it is deleted', () => {
  setClock('2027-01-09T12:00:00');
  reset();
  const member = state.members[0] as Member;
  const ask = askAs(member);
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_SUBCATEGORY' });
  const power = (yearMonth: string) =>
    ask('POST budget/month', { yearMonth })
      .categories.flatMap(({ group }) => group)
      .find(({ userSubcategoryName }) => userSubcategoryName === 'Electricity');
  expect(power('2027-01')).toMatchObject({ amount: 119, eligibleForShowRemain: true });
  expect(power('2026-12')).toMatchObject({ actual: 118.42, eligibleForShowRemain: false, editable: false });
  // An amount for the whole category would replace those of its subcategories.
  const { categories } = ask('POST budget/month', { yearMonth: '2027-01', budgetingMode: 'BY_CATEGORY' });
  expect(categories.filter(({ editable }) => editable)).toEqual([]);

  const id = String(power('2027-01')?.userSubcategoryId);
  ask('POST budgeting/categories/delete/:id', { mappedCategoryId: roles.home }, { id });
  expect(power('2027-01')).toBeUndefined();
});

test('in the report of the budget, the parts of each category add up to it', () => {
  setClock('2026-12-26T12:00:00');
  reset();
  const { expenses } = budgetReport(state.members[0] as Member, {
    report: 'budget',
    period: 'LAST_MONTH',
    startDate: null,
    endDate: null,
    labels: [],
    merchant_name: '',
  });
  const spent = expenses.filter(({ subs }) => subs.length).map(({ name, total }) => [name, total.amount]);
  const parts = expenses
    .filter(({ subs }) => subs.length)
    .map(({ name, subs }) => [name, sum(subs, ({ total }) => centsOf(total.amount)) / 100]);
  expect(parts).toEqual(spent);
});

/** Somebody who enters everything by hand, and pays back $300 a month to an uncle. */
function begin() {
  setClock('2026-12-20T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  const ask = askAs(member);
  const loan = { name: 'Uncle', qfLoanType: 'Personal Loan', balance: 900 };
  const { id } = ask('POST budgeting/accounts', { requestId: '', ...loan });
  const pay = (day: string, amount: number, userSubcategoryId: number, more = {}) =>
    ask('POST budgeting/transactions', {
      requestId: '',
      transactionDatetime: `${day}T23:59:59`,
      amount,
      income: false,
      userDisplayMerchantName: day,
      userSubcategoryId,
      accountId: cashId(member.privateId),
      labels: [],
      note: '',
      ...more,
    });
  for (const month of ['2026-10', '2026-11']) {
    pay(`${month}-01`, 1_200, roles.home);
    pay(`${month}-15`, 300, roles.debt, { accountIdTo: id });
  }
  ask('POST budget/regenerate-budget', {});
  pay('2026-12-15', 300, roles.debt, { accountIdTo: id });
  return { ask, id, sums: (yearMonth: string) => ask('POST budget/month', { yearMonth }).budget_summary };
}

test('a month before the first budget is neither over it nor in its report', () => {
  const { ask } = begin();
  const eligible = (yearMonth: string) =>
    ask('POST budget/month', { yearMonth }).categories.some((row) => row.eligibleForShowRemain);
  expect([eligible('2026-11'), eligible('2026-12')]).toEqual([false, true]);
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_SIMPLE' });
  expect(ask('POST budget/month', { yearMonth: '2026-11' }).originalBudgetingMode).toBe('BY_SIMPLE');
  const period = { period: 'LAST_3_MONTHS', startDate: null, endDate: null } as const;
  const { totals } = ask('POST reports/data', { report: 'budget', ...period, labels: [], merchant_name: '' });
  expect(totals.expenses.total).toMatchObject({ budget: 1_500, amount: 300 });
});

test('a debt that is deleted stays in the budget of the months that are over', () => {
  const { ask, id, sums } = begin();
  setClock('2027-01-03T12:00:00');
  ask('DELETE budgeting/accounts/:id', undefined, { id });
  expect(['2026-12', '2027-01'].map((month) => sums(month).budgeted)).toEqual([1_500, 1_200]);
  const { categories } = ask('POST budget/month', { yearMonth: '2026-12' });
  expect(categories.find((row) => row.isDebtCategory)?.group).toMatchObject([{ amount: 300, actual: 300 }]);
});

test('a month that is over keeps its buckets, also after a month with another type of budget', () => {
  const { ask, sums } = begin();
  const budgetAs = (budgetingMode: 'BY_BUCKET' | 'BY_CATEGORY') =>
    ask('POST budget/set-budgeting-setting', { budgetingMode });
  budgetAs('BY_BUCKET');
  ask('POST budget/add-bucket', { requestId: '', name: 'Fun', yearMonth: '2026-12', amount: 90 });
  const before = sums('2026-12');
  const fun = ask('POST budget/month', {}).categories.find(({ userCategoryName }) => userCategoryName === 'Fun');
  setClock('2027-01-03T12:00:00');
  budgetAs('BY_CATEGORY');
  setClock('2027-02-03T12:00:00');
  budgetAs('BY_BUCKET');
  ask('POST budget/delete-bucket', { bucketId: fun?.userCategoryId ?? 0 });
  expect(sums('2026-12')).toEqual(before);
});

test('the history of a new bucket is that of its categories', () => {
  const { ask } = begin();
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_BUCKET' });
  setClock('2027-01-03T12:00:00');
  ask('POST budget/add-bucket', { requestId: '', name: 'Flat', yearMonth: '2027-01', amount: 90 });
  const flat = ask('POST budget/month', {}).categories.find(({ userCategoryName }) => userCategoryName === 'Flat');
  const { userCategoryId = 0 } = flat ?? {};
  ask('POST budget/assign-category-to-bucket', { bucketId: userCategoryId, userCategoryId: roles.home });
  const { history } = ask('POST budget/line-history', { yearMonth: '2027-01', userCategoryId });
  expect(history.map(({ value }) => value)).toEqual([1_200, 1_200, 0, 0]);
});

test('a simple budget follows when amounts are calculated in another type', () => {
  const { ask, sums } = begin();
  const budgetAs = (budgetingMode: 'BY_SIMPLE' | 'BY_CATEGORY') =>
    ask('POST budget/set-budgeting-setting', { budgetingMode });
  budgetAs('BY_SIMPLE');
  ask('POST budget/set-amount', { yearMonth: '2026-12', amount: 1_400 });
  budgetAs('BY_CATEGORY');
  ask('POST budget/regenerate-budget', {});
  budgetAs('BY_SIMPLE');
  expect(sums('2026-12').budgeted).toBe(1_500);
});

test('a simple budget contains all income, and keeps the total when it changes to another type', () => {
  setClock('2026-12-26T12:00:00');
  reset();
  const ask = askAs(state.members[0] as Member);
  const month = () => ask('POST budget/month', { yearMonth: '2026-12' }).budget_summary.budgetedIncome;
  const before = month();
  const flat = { userCategoryName: 'Flat', yearMonth: '2026-12', amount: 300, income: true };
  ask('POST budget/add-category', { requestId: '1', ...flat });
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_SIMPLE' });
  expect(month()).toBe(before + 300);
  ask('POST budget/set-amount', { ...income, yearMonth: '2026-12', amount: 5_000 });
  expect(month()).toBe(5_000);
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_CATEGORY' });
  expect(month()).toBe(5_000);
});

test('a draft goes on with the files of other accounts, whichever comes first', () => {
  setClock('2027-01-05T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  const ask = askAs(member);
  const drafts = ['Credit Card', 'Bank Account'].map((qfLoanType, place) => {
    const { id } = ask('POST budgeting/accounts', {
      requestId: qfLoanType,
      name: qfLoanType,
      qfLoanType,
      balance: 900,
    });
    const lines = ['2026-10', '2026-11', '2026-12'].map((month) => `${month}-03,Shop ${place},-${100 + 800 * place}`);
    importFile(member, ['Date,Name,Amount', ...lines].join('\n'), { preview: false, account_map: { '': id } });
    if (!place) ask('POST budget/regenerate-budget', {});
    return ask('POST budget/month', {}).categories.flatMap(({ userCategoryId: id, amount }) =>
      id === roles.income ? [] : amount || [],
    );
  });
  expect(drafts).toEqual([[100], [1_000]]);
});

for (const [imported, is_full] of [
  ['2027-01-20', false],
  ['2027-02-03', true],
] as const) {
  const lines = ['Date,Name,Amount', '2027-01-03,Shop,-40', '2027-01-19,Shop,-60'].join('\n');
  const title = `a month whose last line is from the 19th is ${is_full ? 'full' : 'open'} if its file was imported on ${imported}`;

  test(title, () => {
    const member = beginUnlinked();
    goTo(member, imported);
    const account = { requestId: '', name: 'Checking', qfLoanType: 'Bank Account', balance: 900 };
    const { id } = askAs(member)('POST budgeting/accounts', account);
    importFile(member, lines, { preview: false, account_map: { '': id } });
    goTo(member, '2027-02-05');
    expect(usualSpending(member)).toBe(is_full ? 100_00 : null);
    expect(monthData(member, '2027-01').is_full).toBe(is_full);
  });

  test(`${title}, and its bank was linked until the plan ended`, () => {
    const member = beginUnlinked();
    linkAndSync(member);
    goTo(member, '2027-01-02');
    member.billing.plan = null;
    goTo(member, imported);
    importFile(member, lines, { preview: false, account_map: { '': 'b-lakeside-0' } });
    goTo(member, '2027-02-05');
    expect(monthData(member, '2027-01').is_full).toBe(is_full);
  });
}

for (const [what, pays_cash] of [
  ['purchases in cash don’t make', true],
  ['the last lines of the file before don’t make', false],
] as const)
  test(`${what} a month known whose file is missing`, () => {
    const member = beginUnlinked();
    const account = { requestId: '', name: 'Checking', qfLoanType: 'Bank Account', balance: 900 };
    const { id } = askAs(member)('POST budgeting/accounts', account);
    const knownAfter = ([from, to]: string[], purchase: string, today: string): string[] => {
      const lines = ['Date,Name,Amount', `${from},Shop,-40`, `${to},Shop,-60`];
      importFile(member, lines.join('\n'), { preview: false, account_map: { '': id } });
      const facts = { id: purchase, transactionDatetime: `${purchase}T12:00:00`, amount: 9, userCreated: true };
      const bagels = transaction('Bagels', { ...facts, accountId: cashId(member.privateId) });
      if (pays_cash) takeIn(member, 'member', [bagels]);
      goTo(member, today);
      return ['2027-01', '2027-02', '2027-03'].filter((month) => monthData(member, month).is_full);
    };
    goTo(member, '2027-02-02');
    expect(knownAfter(['2027-01-02', '2027-02-01'], '2027-02-02', '2027-03-02')).toEqual(['2027-01']);
    goTo(member, '2027-04-02');
    expect(knownAfter(['2027-03-02', '2027-03-30'], '2027-04-02', '2027-04-03')).toEqual(['2027-01', '2027-03']);
    const request = { startDate: null, endDate: null, labels: [], merchant_name: '' };
    const { totals } = reportData(member, { report: 'average-expenses', period: 'LAST_6_MONTHS', ...request });
    expect(totals.expenses.total.amount).toBe((usualSpending(member) ?? 0) / 100);
  });

test('months are only full with the file of the account that pays the rent, not with those of a card and savings alone', () => {
  const member = beginUnlinked();
  goTo(member, '2027-05-02');
  const files = { 'Credit Card': 'Shop,-100', Savings: 'Interest paid,2', Checking: 'Rent,-900' };
  for (const [name, line] of Object.entries(files)) {
    const qfLoanType = name === 'Credit Card' ? name : 'Bank Account';
    const { id } = askAs(member)('POST budgeting/accounts', { requestId: name, name, qfLoanType, balance: 900 });
    const days = name === 'Checking' ? ['2027-03-03', '2027-03-20'] : ['2027-02-03', '2027-03-03', '2027-04-20'];
    const lines = ['Date,Name,Amount', ...days.map((day) => `${day},${line}`)].join('\n');
    importFile(member, lines, { preview: false, account_map: { '': id }, positive_amounts: 'income' });
  }
  expect(['2027-02', '2027-03', '2027-04'].filter((month) => monthData(member, month).is_full)).toEqual(['2027-03']);
  expect(usualSpending(member)).toBe(1_900_00);
});

test('a month is full if its file has nothing but what the member had entered', () => {
  const member = beginUnlinked();
  const accountId = cashId(member.privateId);
  const full = ['2027-01', '2027-02', '2027-03'].filter((month) => {
    goTo(member, `${month}-24`);
    const facts = { id: month, transactionDatetime: `${month}-23T12:00:00`, amount: 40, userCreated: true, accountId };
    takeIn(member, 'member', [transaction('Shop', facts)]);
    const others = month === '2027-02' ? [] : [`${month}-02,Bakery,-5`];
    const lines = ['Date,Name,Amount', ...others, `${month}-23,Shop,-40`].join('\n');
    importFile(member, lines, { preview: false, account_map: { '': accountId }, existing_duplicates_bypass: true });
    goTo(member, shiftDays(`${month}-28`, 8));
    return monthData(member, month).is_full;
  });
  expect(full).toEqual(['2027-01', '2027-02', '2027-03']);
  // There is a newer file now.
  expect(monthData(member, '2027-02').is_full).toBe(true);
});

for (const [entered, income, is_full] of [
  ['a cash purchase', false, false],
  ['their pay', true, true],
] as const)
  test(`a month that a file only has in part is ${is_full ? 'full' : 'still open'} once the member enters ${entered}`, () => {
    const member = beginUnlinked();
    goTo(member, '2027-01-12');
    const accountId = cashId(member.privateId);
    const lines = ['Date,Name,Amount', '2027-01-03,Shop,-40', '2027-01-11,Shop,-60'].join('\n');
    importFile(member, lines, { preview: false, account_map: { '': accountId } });
    goTo(member, '2027-02-05');
    askAs(member)('POST budgeting/transactions', {
      requestId: '',
      transactionDatetime: '2027-02-04T12:00:00',
      amount: 12,
      income,
      userDisplayMerchantName: 'Farm Stand',
      userSubcategoryId: income ? roles.income : necessary.taxes,
      accountId,
      labels: [],
      note: '',
    });
    expect(monthData(member, '2027-01').is_full).toBe(is_full);
  });

test('a month isn’t full if only another account has a file of it after the plan ended', () => {
  const member = beginUnlinked();
  linkAndSync(member);
  goTo(member, '2027-01-02');
  member.billing.plan = null;
  goTo(member, '2027-02-03');
  const lines = ['Date,Name,Amount', '2027-01-02,Shop,-40', '2027-01-30,Shop,-60'].join('\n');
  importFile(member, lines, { preview: false, account_map: { '': cashId(member.privateId) } });
  expect(monthData(member, '2027-01').is_full).toBe(false);
});

test('after the plan ended, a month that was typed is full if only a loan and savings are still linked', () => {
  const member = beginUnlinked();
  linkAndSync(member);
  linkAndSync(member, { institutionId: 'summit' });
  goTo(member, '2027-01-02');
  member.billing.plan = null;
  askAs(member)('POST budgeting/accounts/:id/unsync', {}, { id: 'b-lakeside-0' });
  goTo(member, '2027-02-03');
  const facts = { id: 'typed', transactionDatetime: '2027-01-30T12:00:00', accountId: 'b-lakeside-0' };
  takeIn(member, 'member', [transaction('Shop', { ...facts, amount: 60, userCreated: true })]);
  expect(monthData(member, '2027-01').is_full).toBe(true);
});

test('a month isn’t full while purchases are missing because the link to a card is broken', () => {
  setClock('2026-12-31T12:00:00');
  reset(['expired-link']);
  const member = state.members[0] as Member;
  goTo(member, '2027-02-02');
  expect(['2026-12', '2027-01'].map((month) => monthData(member, month).is_full)).toEqual([true, false]);
});

test('a month stays full if the only broken link is to an account without purchases or pay', () => {
  setClock('2026-12-24T12:00:00');
  reset();
  const member = state.members[0] as Member;
  const savings = accountsOf(member).find((account) => accountId(account).endsWith('-savings'));
  Object.assign(savings?.tradeLineUserData.financialAccountUserData ?? {}, { connectLinkExpired: true });
  goTo(member, '2027-02-02');
  expect(monthData(member, '2027-01').is_full).toBe(true);
});

for (const [linked, variants, month, is_full] of [
  ['a first bank', ['empty', 'paid'], '2026-10', false],
  ['another bank', [], '2026-03', true],
] as const)
  test(`after ${linked} was linked, a month that its bank doesn’t tell as a whole ${is_full ? 'stays full' : 'isn’t full'}`, () => {
    setClock('2027-01-03T12:00:00');
    reset([...variants]);
    const member = state.members[0] as Member;
    linkAndSync(member);
    expect(monthData(member, month).is_full).toBe(is_full);
  });

for (const end of ['matched with it', 'deleted', 'another one'])
  test(`a draft goes on with a linked bank, if the account with its files is ${end}`, () => {
    const member = beginUnlinked();
    goTo(member, '2027-01-05');
    const ask = askAs(member);
    const checking = { name: 'Checking', qfLoanType: 'Bank Account', balance: 900 };
    const { id } = ask('POST budgeting/accounts', { requestId: '', ...checking });
    const lines = reported(member, 'b-lakeside-0', '2026-10-01', '2027-01-04').map(
      ({ transactionDatetime, merchantName, amount, income }) =>
        `${transactionDatetime.slice(0, 10)},${merchantName},${(income ? 1 : -1) * (end === 'another one' ? 2 : 1) * amount}`,
    );
    importFile(member, ['Date,Name,Amount', ...lines].join('\n'), { preview: false, account_map: { '': id } });
    ask('POST budget/regenerate-budget', {});
    linkAndSync(member);
    if (end === 'matched with it')
      ask('POST budgeting/accounts/matches', { matches: [{ budgetingId: 'b-lakeside-0', tradeLineLogicalId: id }] });
    if (end === 'deleted') ask('DELETE budgeting/accounts/:id', undefined, { id });
    const budgeted = () => ask('POST budget/month', {}).budget_summary.budgeted;
    const before = budgeted();
    ask('POST budget/regenerate-budget', {});
    expect(before).toBe(budgeted());
  });

test('a draft keeps the rent and the debts that the member has stated, though the file of a card is imported later', () => {
  const member = beginUnlinked();
  goTo(member, '2027-01-20');
  const ask = askAs(member);
  const amounts = () =>
    ask('POST budget/month', {}).categories.flatMap(({ amount, idAttr }) => (amount ? `${idAttr}: ${amount}` : []));
  ask('POST budget/regenerate-budget', {});
  const stated = amounts();
  goTo(member, '2027-02-06');
  const { id } = ask('POST budgeting/accounts', {
    requestId: '',
    name: 'Card',
    qfLoanType: 'Credit Card',
    balance: 90,
  });
  const lines = ['2026-11', '2026-12', '2027-01'].flatMap((month) => [`${month}-03,Shop,-40`, `${month}-28,Shop,-60`]);
  importFile(member, ['Date,Name,Amount', ...lines].join('\n'), { preview: false, account_map: { '': id } });
  expect(amounts()).toEqual(stated);
});

test('purchases that get a category take their part of a draft along, but no category that the member has set', () => {
  setClock('2027-01-05T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  const ask = askAs(member);
  const costs = { Rent: 900, Food: 200, Gas: 30, Shoes: 20 };
  takeIn(
    member,
    'file',
    ['2026-10', '2026-11', '2026-12'].flatMap((month) =>
      Object.entries(costs).map(([name, amount]) => {
        const facts = { id: `imported-${month}-${name}`, transactionDatetime: `${month}-03T12:00:00`, amount };
        return transaction(name, { ...facts, accountId: cashId(member.privateId), userCreated: true, imported: true });
      }),
    ),
  );
  ask('POST budget/regenerate-budget', {});
  const amounts = () =>
    ask('POST budget/month', {}).categories.flatMap(({ userCategoryId: id, amount }) =>
      id === roles.income ? [] : amount || [],
    );
  const sort = (name: string, category: number): void => {
    for (const { id, qfDisplayMerchantName } of member.money.transactions)
      if (qfDisplayMerchantName === name)
        ask('POST budgeting/transactions/:id', { userSubcategoryId: category }, { id });
  };
  expect(amounts()).toEqual([1_150]);
  sort('Rent', roles.home);
  expect(amounts()).toEqual([900, 250]);
  for (const [userCategoryId, amount] of [
    [roles.home, 950],
    [roles.uncategorized, 240],
  ] as const)
    ask('POST budget/set-amount', { userCategoryId, yearMonth: '2027-01', amount });
  sort('Food', necessary.groceries);
  expect(amounts()).toEqual([950, 200, 40]);
  // Nothing changes because purchases are deleted, for example with their account, or because another month begins.
  for (const { id, qfDisplayMerchantName } of member.money.transactions)
    if (qfDisplayMerchantName === 'Gas') ask('DELETE budgeting/transactions/:id', {}, { id });
  expect(amounts()).toEqual([950, 200, 40]);
  setClock('2027-02-05T12:00:00');
  expect(amounts()).toEqual([950, 200, 40]);

  // Nor because more was spent since then.
  const feast = {
    id: 'feast',
    transactionDatetime: '2027-01-30T12:00:00',
    amount: 900,
    accountId: cashId(member.privateId),
  };
  takeIn(member, 'file', [transaction('Food', { ...feast, ...categoryFields(member.money, necessary.groceries) })]);
  sort('Shoes', firstCategories.get('Shopping') ?? 0);
  expect(amounts()).toEqual([950, 200, 20, 20]);
});

test('a draft keeps its amounts when one of its purchases gets a category after another bank was linked', () => {
  const member = beginUnlinked();
  goTo(member, '2027-01-05');
  const ask = askAs(member);
  const lines = ['2026-10', '2026-11', '2026-12'].flatMap((month) => [`${month}-03,Rent,-900`, `${month}-20,Gas,-30`]);
  importFile(member, ['Date,Name,Amount', ...lines].join('\n'), {
    preview: false,
    account_map: { '': cashId(member.privateId) },
  });
  ask('POST budget/regenerate-budget', {});
  // Its bank only tells what has happened since February.
  goTo(member, '2027-05-10');
  linkAndSync(member);
  for (const { id, merchantName } of member.money.transactions)
    if (merchantName === 'Rent') ask('POST budgeting/transactions/:id', { userSubcategoryId: roles.home }, { id });
  const spending = ask('POST budget/month', {}).categories.filter(({ isIncomeCategory }) => !isIncomeCategory);
  expect(spending.flatMap(({ amount }) => amount || [])).toEqual([900, 30]);
});

for (const [first, target, yearMonth, then] of [
  ['BY_SUBCATEGORY', { userSubcategoryId: firstCategories.get('Rent') }, '2027-01', 'BY_CATEGORY'],
  ['BY_SUBCATEGORY', { userSubcategoryId: firstCategories.get('Rent') }, '2027-02', 'BY_CATEGORY'],
  ['BY_CATEGORY', {}, '2027-01', 'BY_SUBCATEGORY'],
] as const)
  test(`an amount for ${yearMonth} that was set ${first} isn't added to a new draft ${then}`, () => {
    setClock('2027-01-05T12:00:00');
    reset(['empty']);
    const member = state.members[0] as Member;
    const ask = askAs(member);
    const accountId = cashId(member.privateId);
    const rents = ['2026-10', '2026-11', '2026-12'].map((month) =>
      transaction('Rent', { id: month, transactionDatetime: `${month}-03T12:00:00`, amount: 900, accountId }),
    );
    takeIn(member, 'file', rents);
    ask('POST budget/set-budgeting-setting', { budgetingMode: first });
    ask('POST budget/regenerate-budget', {});
    ask('POST budget/set-amount', { userCategoryId: roles.home, ...target, yearMonth, amount: 950 });
    ask('POST budget/set-budgeting-setting', { budgetingMode: then });
    for (const { id } of member.money.transactions)
      ask('POST budgeting/transactions/:id', { userSubcategoryId: firstCategories.get('Rent') }, { id });
    expect(ask('POST budget/month', { yearMonth }).budget_summary.budgeted).toBe(950);
  });

test('a budget expects the usual month of somebody who is paid each quarter, with the whole of a new payment', () => {
  setClock('2027-01-05T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  const ask = askAs(member);
  const accountId = cashId(member.privateId);
  const pay = (day: string, amount: number, userSubcategoryId: number, more = {}) => {
    setClock(`${day}T12:00:00`);
    const fields = { requestId: '', transactionDatetime: `${day}T23:59:59`, labels: [], note: '', accountId };
    const userDisplayMerchantName = `From ${String(userSubcategoryId)}`;
    ask('POST budgeting/transactions', {
      ...fields,
      amount,
      userSubcategoryId,
      userDisplayMerchantName,
      income: false,
      ...more,
    });
  };
  ask('POST budget/regenerate-budget', {});
  const budgeted = () => ask('POST budget/month', {}).budget_summary;
  for (const month of ['2027-01', '2027-02', '2027-03', '2027-04']) {
    if (['2027-01', '2027-04'].includes(month)) pay(`${month}-03`, 9_000, roles.income, { income: true });
    pay(`${month}-05`, 900, roles.home);
  }
  const goal = { name: 'Roof', goalReason: 'house', goalType: 'INDEFINITE_GOAL', goalDate: null, accountId } as const;
  ask('POST budget/save-savings-goal', { ...goal, requestId: '', goalAmount: 150 });
  pay('2027-04-20', 312, roles.debt, { accountIdTo: 't10427-5' });
  setClock('2027-05-02T12:00:00');
  expect(budgeted().budgetedIncome).toBe(3_000);
  ask('POST budget/regenerate-budget', {});
  const { categories } = ask('POST budget/month', {});
  expect(categories.filter(({ amount }) => amount).map(({ amount }) => amount)).toEqual([3_000, 900, 312, 150]);
});

test('once purchases with a card are known, its payments leave the budget, but not the months before', () => {
  setClock('2026-12-20T12:00:00');
  reset(['empty']);
  const member = state.members[0] as Member;
  const ask = askAs(member);
  const card = 't10427-1';
  const cash = cashId(member.privateId);
  const pay = (day: string, userSubcategoryId: number, accountId: string, accountIdTo?: string) => {
    const fields = { requestId: '', labels: [], note: '', income: false, amount: 85, userDisplayMerchantName: day };
    const transactionDatetime = `${day}T12:00:00`;
    ask('POST budgeting/transactions', {
      ...fields,
      transactionDatetime,
      userSubcategoryId,
      accountId,
      ...(accountIdTo && { accountIdTo }),
    });
  };
  ask('POST budget/regenerate-budget', {});
  pay('2026-12-20', roles.debt, cash, card);
  const sums = (yearMonth: string) => ask('POST budget/month', { yearMonth }).budget_summary;
  const before = sums('2026-12');
  setClock('2027-01-20T12:00:00');
  pay('2027-01-20', roles.home, card);
  expect(sums('2026-12')).toEqual(before);
  expect(sums('2027-01')).toMatchObject({ budgeted: before.budgeted - 85, actual: 85 });

  // A purchase that was entered in the wrong account leaves nothing behind.
  const [purchase] = member.money.transactions;
  ask('DELETE budgeting/transactions/:id', undefined, { id: purchase?.id ?? '' });
  expect(sums('2027-01')).toMatchObject({ budgeted: before.budgeted, actual: 0 });
});

type Entry = [day: string, amount: number, category: number, more?: Partial<NewTransaction>];

const each = (from: number, ...entry: Entry): Entry[] =>
  Array.from({ length: 6 - from }, (_, i) => [`2027-0${String(from + i)}-${entry[0]}`, entry[1], entry[2], entry[3]]);

const student = { accountIdTo: 't10427-6' };
const monthly = { recurring: { subscriptionFrequency: 'MONTHLY', subscriptionDay: '1' } } as const;

for (const [who, entries, amounts] of [
  ['moves out', each(5, '05', 1_400, roles.home), [3_000, 1_400, 500]],
  ['pays the rent of a year', [['2027-04-05', 12_000, roles.home]], [3_000, 500]],
  [
    'pays the rent a day early once',
    [
      ...each(1, '01', 1_400, firstCategories.get('Rent') ?? 0),
      ['2027-05-31', 1_400, firstCategories.get('Rent') ?? 0],
    ],
    [3_000, 1_400, 500],
  ],
  [
    'gets half of the rent from a roommate',
    [...each(1, '05', 1_400, firstCategories.get('Rent') ?? 0), ...each(1, '06', 700, roles.home, { income: true })],
    [3_000, 700, 500],
  ],
  [
    'has bought a home',
    [
      ...each(1, '01', 1_400, firstCategories.get('Rent') ?? 0, monthly).slice(0, 4),
      ['2027-05-01', 2_000, firstCategories.get('Mortgage') ?? 0],
    ],
    [3_000, 2_000, 500],
  ],
  ['gets a bonus once', [['2027-05-20', 2_000, roles.income, { income: true }]], [3_000, 500]],
  [
    'pays a loan a day early once',
    ['2027-04-01', '2027-04-30'].map((day): Entry => [day, 184, roles.debt, student]),
    [3_000, 184, 500],
  ],
  [
    'pays more on a loan once',
    each(1, '05', 184, roles.debt, student).with(3, ['2027-04-05', 500, roles.debt, student]),
    [3_000, 184, 500],
  ],
] satisfies [string, Entry[], number[]][])
  test(`a budget expects the usual month of somebody who ${who}`, () => {
    setClock('2027-01-01T12:00:00');
    reset(['empty']);
    const member = state.members[0] as Member;
    const ask = askAs(member);
    setClock('2027-06-02T12:00:00');
    const usual = [...each(1, '02', 3_000, roles.income, { income: true }), ...each(1, '03', 500, roles.uncategorized)];
    for (const [day, amount, userSubcategoryId, more] of [...usual, ...entries])
      ask('POST budgeting/transactions', {
        requestId: '',
        transactionDatetime: `${day}T12:00:00`,
        amount,
        income: false,
        userDisplayMerchantName: `For ${String(userSubcategoryId)}`,
        userSubcategoryId,
        accountId: cashId(member.privateId),
        labels: [],
        note: '',
        ...more,
      });
    // A rule can enter the next payment in advance.
    for (const rule of member.money.rules) rule.subscriptionCreateTransactions = true;
    ask('POST budget/regenerate-budget', {});
    const { categories } = ask('POST budget/month', {});
    expect(categories.flatMap(({ amount }) => amount || [])).toEqual(amounts);
  });
