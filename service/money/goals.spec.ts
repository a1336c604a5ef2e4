/*
 * Checks goals through the same requests that the app sends, from saving up in an account to
 * paying off debts. Each test starts with `begin`, which gives it a fresh member on 2026-12-24 and
 * a few helpers bound to that member. A test then changes balances, transfers or accounts, moves
 * the clock where days matter, and reads the goal again to compare what it counts. State builds up
 * within a test, so the order of its steps matters, while tests share nothing through these
 * helpers.
 */
import { expect, test } from '@playwright/test';
import type { GoalRecord } from '../../contract/goals.ts';
import type { TransactionChanges } from '../../contract/transactions.ts';
import { addAccount, match } from '../accounts/linking.ts';
import { setClock } from '../core/clock.ts';
import { accountId, closeLoan, debtId, openLoans } from '../figures/account.ts';
import { askAs } from '../handlers/ask-as.ts';
import { goalsRow, roles } from '../records/money-categories.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import { cashId } from '../seed/money.ts';
import { budgetMonth } from './budget-month.ts';
import { importFile } from './import.ts';
import '../handlers/index.ts';

/**
 * Sets up a member with two debts whose balances a test can dictate. The helpers close over
 * `member` and `ask`, so whatever one of them changes is seen by the next.
 */
function begin() {
  const member = start('2026-12-24');
  const ask = askAs(member);
  const [card, car] = ['Harbor Rewards Card', 'Northway Auto Finance'].map((name) => {
    const loan = openLoans(member).find(({ accountName }) => accountName === name);
    if (!loan) throw new Error(name);
    // What is owed on these two loans is set by hand from here on, so they are unsynced before a
    // test calls `owe`.
    ask('POST budgeting/accounts/:id/unsync', {}, { id: accountId(loan) });
    return loan;
  }) as [Loan, Loan];
  // Sets the whole balance that is still owed, not the size of a payment. Going from 700 to 600
  // therefore stands for 100 paid.
  const owe = (loan: Loan, budgetingBalance: number) =>
    ask(
      'POST budgeting/accounts/:id/user-data',
      { budgetingBalance, userManualBalance: true },
      { id: accountId(loan) },
    );
  // Creates a goal when there is no `id`, with the name doubling as the request's id, and
  // otherwise changes the goal that has this `id`. Both ways send all the fields, so a change also
  // repeats the debts and the target.
  const save = (name: string, loans: Loan[], targetPayoffAmount: number, id?: number) =>
    ask('POST user/AddGoal', {
      ...(id === undefined ? { requestId: name } : { id }),
      type: 'PAYOFF_DEBT',
      name,
      targetPayoffAmount,
      tradelineLogicalIds: loans.map(debtId),
      targetDate: '2028-12-31',
    });
  // Asks for the list again on each call, so a test sees the goal as it stands after its latest
  // step. It is undefined if the goal isn't in the list, hence the `?.` where it is used.
  const goal = (id: number) => ask('GET budgeting/goals').find((goal) => goal.id === id);
  return { member, ask, card, car, owe, save, goal };
}
type Loan = ReturnType<typeof openLoans>[number];

/**
 * A goal can be done in either of two ways: `isCompleted` is what `leaveAccount` stores when the
 * account goes, and `goalMet` is the other sign. A missing goal isn't done.
 */
const isDone = (goal?: GoalRecord): boolean => !!goal && (goal.isCompleted || goal.goalMet);

test('a goal for several debts can still be changed after one of them was repaid', () => {
  const { member, card, car, owe, save, goal } = begin();
  const { id } = save('Debt-free', [card, car], 12_000);
  owe(car, 0);
  // The car loan is closed only after the goal exists, so the goal now names a debt that is no
  // longer open.
  closeLoan(member, car);
  // Passing the `id` makes this a change, which may keep the closed loan among its debts. Without
  // one, the same debts are refused below, since a new goal can't begin with a loan that is
  // already closed.
  expect(save('Nearly free', [card, car], 12_000, id)).toEqual({ id });
  expect(goal(id)?.name).toBe('Nearly free');
  expect(save('Another', [card, car], 12_000)).toMatchObject({ error: true });
});

test('a goal for a debt counts what is paid after it was set, also on the same day', () => {
  const { member, card, owe, save, goal } = begin();
  // Both balances are set on the day the goal begins. The 100 paid between them came before the
  // goal, so it must not count.
  owe(card, 700);
  owe(card, 600);
  const { id } = save('Card', [card], 600);
  // Moves to the day, sets what is owed then, and returns what the goal has counted so far.
  const paid = (day: string, owed: number) => {
    goTo(member, day);
    owe(card, owed);
    return goal(id)?.currentAmount;
  };
  // The goal began at 600, so owing 500 on that same day makes 100.
  expect(paid('2026-12-24', 500)).toBe(100);
  expect(paid('2027-01-26', 450)).toBe(150);
  // Saving the goal again must not restart its count from the 450 owed by now. The next step shows
  // this: with nothing owed, the full 600 is counted, not just 450.
  save('The same card', [card], 600, id);
  expect(paid('2027-01-27', 0)).toBe(600);
});

test('what was saved before a goal began isn’t part of this month, also under another name', () => {
  const { member, ask, goal } = begin();
  const { id } = ask('POST budget/save-savings-goal', {
    requestId: 'trip',
    name: 'Trip',
    goalReason: 'vacation',
    goalType: 'INDEFINITE_GOAL',
    goalAmount: 50,
    goalDate: null,
    accountId: cashId(member.privateId),
    goalAmountSofar: 40,
  });
  // The goal is new, so its one transaction is the starting balance with the 40 from before.
  const [start] = goal(id)?.transactions ?? [];
  // The new name must not turn the starting balance into ordinary savings. The 40 still count
  // toward the goal, but not toward this month.
  ask('POST budgeting/transactions/:id', { userDisplayMerchantName: 'From Grandma' }, { id: start?.id ?? '' });
  expect(goal(id)).toMatchObject({ currentAmount: 40, savedThisMonth: 0 });
});

test('a transfer that is linked to a goal has gone to the goal’s account, even if nobody knew that', () => {
  const { member, ask, goal } = begin();
  const [sent] = ask('POST budgeting/transactions', {
    ...blankTransaction,
    transactionDatetime: '2026-12-22T23:59:59',
    amount: 30,
    userDisplayMerchantName: 'To the bank',
    userSubcategoryId: roles.transfer,
    accountId: cashId(member.privateId),
  }).transactions;
  // Goal 1 comes with the sample member. The transfer was entered without saying where the money
  // went, and linking it fills in `accountIdTo` with the goal's account.
  ask('POST budget/link-goal-transfer', { goalId: 1, type: 'add', transactionId: sent?.id ?? '' });
  const { accountId, transactions } = goal(1) ?? {};
  expect(transactions?.[0]).toMatchObject({ id: sent?.id, isAddToGoal: true, accountIdTo: accountId });
});

test('money that comes into an account with a transfer is there for its goal, and no more than that', () => {
  const { member, ask, goal } = begin();
  const add = (name: string): string =>
    accountId(addAccount(member, { name, qfLoanType: 'Bank Account', balance: 900, requestId: '' }));
  const [checking, savings] = [add('Checking'), add('Savings')];
  const settings = { name: 'Trip', goalReason: 'vacation', goalType: 'TARGET_GOAL', goalAmount: 5_000 } as const;
  const begun = { ...settings, goalDate: null, accountId: savings, goalAmountSofar: 800, requestId: 'trip' };
  const { id: goalId } = ask('POST budget/save-savings-goal', begun);
  // Enters 200 leaving Checking on the given day, with no receiving account, and returns the id
  // for linking.
  const transfer = (day: string): string => {
    const [sent] = ask('POST budgeting/transactions', {
      ...blankTransaction,
      transactionDatetime: `${day}T23:59:59`,
      amount: 200,
      userDisplayMerchantName: 'Online transfer',
      userSubcategoryId: roles.transfer,
      accountId: checking,
    }).transactions;
    return sent?.id ?? '';
  };
  const [start] = goal(goalId)?.transactions ?? [];
  // Raises the starting balance from 800 to 900, which is all that Savings holds. From here on,
  // only money that arrives later can be added to the goal.
  ask('POST budgeting/transactions/:id', { amount: 900 }, { id: start?.id ?? '' });
  goTo(member, '2027-01-10');
  const link = (transactionId: string) => ask('POST budget/link-goal-transfer', { goalId, type: 'add', transactionId });
  // These 200 came after the first day, so they add to the 900 and make 1,100.
  link(transfer('2027-01-05'));
  expect(goal(goalId)).toMatchObject({ currentAmount: 1_100 });
  expect(goal(goalId)?.missing).toBeUndefined();
  // The balance of the first day already contained this one.
  const refused = { message: 'Only $0.00 in Savings belongs to no goal yet.' };
  // The account was added with 900 on 2026-12-24. Money that arrived on 2026-12-20 is already part
  // of that balance, and all of it belongs to the goal.
  expect(link(transfer('2026-12-20'))).toMatchObject(refused);
  // Nor does a transfer bring more than the account's own file already has.
  goTo(member, '2027-01-25');
  // The file shows the 200 arriving in Savings itself, which frees that much for the reservation
  // below.
  importFile(member, 'Date,Name,Amount\n2027-01-20,Transfer from X1234,200', {
    preview: false,
    positive_amounts: 'income',
    account_map: { '': savings },
  });
  const reserved = { goalId, type: 'add', amount: 200, date: '2027-01-25', requestId: 'reserved' } as const;
  expect(ask('POST budget/create-virtual-transfer', reserved)).toEqual({});
  // The reservation has used up the 200 from the file. A transfer of the same day and amount is
  // the other side of that same money, so linking it finds nothing left.
  expect(link(transfer('2027-01-20'))).toMatchObject(refused);
  // The other account can also come from a rule that is made in the same step.
  const to = { userSubcategoryId: roles.transfer, accountIdFrom: savings };
  const merchant = { qfDisplayMerchantName: 'Online transfer', userDisplayMerchantName: '' };
  const rule = { ...merchant, ...to, labels: [], ignored: false };
  // Read just before the change, so that the check is only about the 200 that this transfer adds.
  const saved = goal(goalId)?.currentAmount ?? 0;
  // The receiving account, the goal and the rule arrive in one request, although the rule itself
  // names Savings as `accountIdFrom`. The goal must still get its 200.
  ask('POST budgeting/transactions/:id', { accountIdTo: savings, goalId, rule }, { id: transfer('2027-01-08') });
  expect(goal(goalId)).toMatchObject({ currentAmount: saved + 200 });
});

test('a goal can be for a loan that isn’t in the credit report, and keeps what was paid once that is deleted', () => {
  const { member, ask, owe, save, goal } = begin();
  const loan = addAccount(member, { name: 'Uncle Bob', qfLoanType: 'Installment Loan', balance: 900, requestId: '' });
  // Two goals share one debt, one for all of the 900 and one for half of it.
  const [{ id }, other] = [save('Bob', [loan], 900), save('Half of it', [loan], 450)];
  owe(loan, 600);
  expect(goal(id)).toMatchObject({ currentAmount: 300, currentDebt: 600 });
  goTo(member, '2027-01-20');
  owe(loan, 0);
  ask('DELETE budgeting/accounts/:id', {}, { id: accountId(loan) });
  // All 900 were paid before the loan was deleted. Each goal keeps its result, but counts no more
  // than its own target, so the second one stops at 450.
  expect([goal(id), goal(other.id)].map((kept) => [kept?.goalMet, kept?.currentAmount])).toEqual([
    [true, 900],
    [true, 450],
  ]);
});

test('a goal that was reached stays so when its account is deleted, until it is changed', () => {
  const { member, ask, owe, save, goal } = begin();
  const accountOf = (name: string, qfLoanType: string): Loan =>
    addAccount(member, { name, qfLoanType, balance: 900, requestId: '' });
  const [bank, card] = [accountOf('Bank', 'Bank Account'), accountOf('Card', 'Credit Card')];
  const trip = ask('POST budget/save-savings-goal', {
    requestId: 'trip',
    name: 'Trip',
    goalReason: 'vacation',
    goalType: 'TARGET_GOAL',
    goalAmount: 900,
    goalDate: null,
    accountId: accountId(bank),
    goalAmountSofar: 900,
  });
  const debt = save('Card', [card], 900);
  goTo(member, '2027-01-20');
  // Spends all 900 that were saved, after the goal had been reached. Together with the 90 owed on
  // the card again below, this leaves both goals short by their present figures when the accounts
  // are deleted.
  ask('POST budget/create-virtual-transfer', {
    requestId: 'flight',
    goalId: trip.id,
    type: 'spend',
    amount: 900,
    date: '2027-01-20',
  });
  owe(card, 0);
  goTo(member, '2027-01-21');
  owe(card, 90);
  for (const account of [bank, card]) ask('DELETE budgeting/accounts/:id', {}, { id: accountId(account) });
  expect([trip, debt].map(({ id }) => isDone(goal(id)))).toEqual([true, true]);
  // With a higher target and a new account, the goal is judged afresh, and the earlier success no
  // longer holds.
  ask('POST budget/save-savings-goal', { id: trip.id, goalAmount: 1_000, accountId: cashId(member.privateId) });
  expect(isDone(goal(trip.id))).toBe(false);
});

test('savings can be moved to another account, and stay saved when the accounts from before are deleted', () => {
  const { member, ask, goal } = begin();
  const add = (name: string, balance: number): string =>
    accountId(addAccount(member, { name, qfLoanType: 'Bank Account', balance, requestId: '' }));
  const [checking, savings, next] = [add('Checking', 2_000), add('Savings', 900), add('New Savings', 1_200)] as const;
  const settings = { name: 'Trip', goalReason: 'vacation', goalType: 'TARGET_GOAL', goalAmount: 1_500 } as const;
  const begun = { ...settings, goalDate: null, accountId: savings, goalAmountSofar: 900, requestId: 'trip' };
  const { id } = ask('POST budget/save-savings-goal', begun);
  goTo(member, '2027-01-10');
  const [moved] = ask('POST budgeting/transactions', {
    ...blankTransaction,
    transactionDatetime: '2027-01-10T12:00:00',
    amount: 300,
    userDisplayMerchantName: 'To savings',
    userSubcategoryId: roles.transfer,
    accountId: checking,
    accountIdTo: savings,
  }).transactions;
  // The linked transfer brings the goal from 900 to 1,200, which is just what New Savings holds
  // when the goal moves there.
  ask('POST budget/link-goal-transfer', { goalId: id, type: 'add', transactionId: moved?.id ?? '' });
  ask('POST budget/save-savings-goal', { id, accountId: next });
  // Whoever has chosen a wrong account can take it back, also earlier in the day than the mistake.
  setClock('2027-01-11T15:00:00');
  ask('POST budget/save-savings-goal', { id, accountId: checking, goalAmountSofar: 100 });
  // A day later, but at an earlier time than the 15:00 of the mistaken change, so comparing times
  // without their days would put the two in the wrong order.
  setClock('2027-01-12T13:00:00');
  ask('POST budget/save-savings-goal', { id, accountId: next, goalAmountSofar: 1_200 });
  expect(goal(id)).toMatchObject({ accountId: next, currentAmount: 1_200, goalMet: false });
  expect(goal(id)?.transactions.at(-1)).toMatchObject({ userDisplayMerchantName: 'Starting Balance', accountId: next });
  // Checking sent the 300 and was briefly the goal's account, and Savings held the first 900.
  // Neither may take anything with it when deleted, because the goal now rests on the balance in
  // its new account.
  for (const gone of [savings, checking]) {
    ask('DELETE budgeting/accounts/:id', {}, { id: gone });
    expect(goal(id)?.currentAmount).toBe(1_200);
  }
});

test('once all debts of a goal are deleted, others can take their place, and what was paid still counts', () => {
  const { member, ask, owe, save, goal } = begin();
  const loanOf = (name: string, balance: number): Loan =>
    addAccount(member, { name, qfLoanType: 'Installment Loan', balance, requestId: '' });
  const bob = loanOf('Uncle Bob', 900);
  const { id } = save('Family', [bob], 900);
  owe(bob, 600);
  // With its only debt gone, the goal has to remember by itself the 300 that were paid.
  ask('DELETE budgeting/accounts/:id', {}, { id: accountId(bob) });
  goTo(member, '2027-01-20');
  const eve = loanOf('Aunt Eve', 800);
  expect(save('Family', [eve], 1_000, id)).toEqual({ id });
  // The new loan starts at 800, and none of that counts as paid yet. Only the 300 from before do.
  expect(goal(id)).toMatchObject({ goalMet: false, currentAmount: 300, currentDebt: 800 });
  goTo(member, '2027-01-21');
  owe(eve, 100);
  // Another 700 were paid on the new loan, and with the 300 from the old one that reaches the
  // target of 1,000.
  expect(goal(id)).toMatchObject({ goalMet: true, currentAmount: 1_000 });
});

test('a new monthly amount counts from this month on, unless the budget has another one', () => {
  const { member, ask } = begin();
  const { id } = ask('POST budget/save-savings-goal', {
    requestId: 'fun',
    name: 'Fun',
    goalReason: 'other',
    goalType: 'INDEFINITE_GOAL',
    goalAmount: 100,
    goalDate: null,
    accountId: cashId(member.privateId),
  });
  // What the budget sets aside for this goal in four months, in cents, so 10,000 is $100.
  const budgeted = () =>
    ['2026-12', '2027-01', '2027-02', '2027-03'].map(
      (month) => budgetMonth(member, month).goals.parts.find(({ account }) => account === String(id))?.budgeted,
    );
  const change = (day: string, goalAmount: number) => {
    goTo(member, day);
    ask('POST budget/save-savings-goal', { id, goalAmount });
    return budgeted();
  };
  // The change is made in February, so December and January keep their $100, and February and
  // March get $300.
  expect(change('2027-02-10', 300)).toEqual([10_000, 10_000, 30_000, 30_000]);
  expect(change('2027-02-11', 200)).toEqual([10_000, 10_000, 20_000, 20_000]);
  ask('POST budget/set-amount', { yearMonth: '2027-02', userCategoryId: goalsRow, goalId: id, amount: 50 });
  // The $50 set for February also holds for March, so the goal's new $400 replaces neither.
  expect(change('2027-03-01', 400)).toEqual([10_000, 10_000, 5_000, 5_000]);
  // It doesn't begin a budget for members who have none.
  member.money.budget = [];
  change('2027-04-01', 500);
  expect(member.money.budget).toEqual([]);
});

test('a goal follows its debt when that turns out to be a loan of the credit report', () => {
  const { member, car, save, goal } = begin();
  const loan = addAccount(member, { name: 'My car', qfLoanType: 'Car Loan', balance: 9000, requestId: '' });
  const { id } = save('Car', [loan], 900);
  // Ties the account that was added by hand to the car loan in the credit report. The goal must
  // then name the report's loan, and the switch mustn't look like a payment, so `currentAmount`
  // stays 0.
  match(member, [{ budgetingId: accountId(loan), tradeLineLogicalId: car.tradeLineLogicalId }]);
  expect(goal(id)).toMatchObject({
    tradelineLogicalIds: [car.tradeLineLogicalId],
    currentAmount: 0,
    currentDebt: 9000,
  });
});

test('a goal for a card’s debt stays reached when the card is used again', () => {
  const { member, card, owe, save, goal } = begin();
  owe(card, 500);
  const { id } = save('Card', [card], 500);
  // Returns whether the goal is met and what it counts, once the card's balance is set on the
  // given day.
  const met = (day: string, owed: number) => {
    goTo(member, day);
    owe(card, owed);
    const { goalMet, currentAmount } = goal(id) ?? {};
    return [goalMet, currentAmount];
  };
  expect(met('2026-12-26', 100)).toEqual([false, 400]);
  expect(met('2026-12-27', 0)).toEqual([true, 500]);
  // Owing 90 again would leave just 410 paid, but a goal that was reached keeps its full 500.
  expect(met('2026-12-28', 90)).toEqual([true, 500]);
});

test('after a transfer is unpaired, only its side in the goal’s account serves the goal', () => {
  const { ask, goal } = begin();
  const transfers = () =>
    ask('POST budgetingsearch/filter', { userDisplayMerchantName: 'Monthly savings', dateFrom: '2026-12-01' })
      .transactions;
  const [{ id = '', goalId = 0 } = {}] = transfers();
  const saved = goal(goalId)?.currentAmount;
  ask('DELETE budgeting/transactions/:id/pair', {}, { id });
  // Keyed by `income`, so the order in which the search returns the two sides doesn't matter. The
  // side that left the other account loses the goal, and the side that arrived keeps it.
  expect(new Map(transfers().map((side) => [side.income, side.goalId]))).toEqual(
    new Map([
      [false, undefined],
      [true, goalId],
    ]),
  );
  // The pair counted once for the goal, and so must the single side that is left.
  expect(goal(goalId)?.currentAmount).toBe(saved);
});

test('a transfer that turns out to be something else doesn’t serve the goal any more', () => {
  const { member, ask, goal } = begin();
  const [{ id = '' } = {}] = ask('POST budgetingsearch/filter', { searchText: 'Cash withdrawal' }).transactions;
  const edit = (changes: TransactionChanges) => ask('POST budgeting/transactions/:id', changes, { id }).goalId;
  const { accountId: savings, currentAmount: saved } = goal(1) ?? {};
  // Either change means that the money didn't go to the goal's account: it went to another
  // account, or it paid a debt.
  for (const changes of [{ accountIdTo: cashId(member.privateId) }, { userSubcategoryId: roles.debt }]) {
    // The edits of both rounds go to the same transaction, so each round first makes it a transfer
    // into the goal's account again.
    edit({ userSubcategoryId: roles.transfer, accountIdTo: savings });
    expect(edit({ goalId: 1 })).toBe(1);
    expect(edit(changes)).toBeUndefined();
    // Losing the goal also takes the amount out of its savings, back to the figure from before the
    // loop.
    expect(goal(1)?.currentAmount).toBe(saved);
  }
  // A savings account isn't a lender.
  expect(ask('GET budgeting/transactions/:id', {}, { id }).accountIdTo).toBeUndefined();
});
