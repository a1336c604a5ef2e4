import { randomUUID } from 'node:crypto';
import type { SavingsGoalSettings } from '../../contract/goals.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { accountId, accountsOf, isDebt } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import { goalRecord, isSavings, savedBy, startingBalance, transactionsOf } from '../money/goals.ts';
import { on } from '../core/registry.ts';
import { goalsRow, roles } from '../seed/money-categories.ts';
import type { Holder, Money } from '../seed/money-records.ts';
import { transaction } from '../seed/money-transaction.ts';
import { categoryFields, transactionOf } from '../money/transactions.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;
const editor = { by: 'editor', plan: 'basic' } as const;

type Kept = Money['goals'][number];

on('GET budgeting/goals', ({ member }) => member.money.goals.map((goal) => goalRecord(member, goal)), viewer);

function goalOf({ money }: Holder, id: number | string, savings: boolean): Kept {
  const found = money.goals.find((goal) => goal.id === Number(id));
  if (!found || savings !== isSavings(found)) refuse('This goal no longer exists.');
  return found;
}

/** Changes the goal with this id, or begins one. */
function keep(holder: Holder, id: number | undefined, settings: Omit<Kept, 'id' | 'startDate' | 'isCompleted'>): Kept {
  const { goals } = holder.money;
  const name = settings.name.trim();
  if (!name || name.length > 50) refuse('Enter a name of at most 50 characters.');
  if (!(settings.goalAmount > 0 && settings.goalAmount <= 999_999_999)) refuse('Enter an amount.');
  if (settings.goalDate && !/^\d{4}-\d\d-\d\d$/.test(settings.goalDate)) refuse('Choose a date.');
  if (id !== undefined) {
    const goal = goalOf(holder, id, isSavings(settings));
    for (const one of holder.money.transactions) if (one.goalId === id) one.goalName = name;
    return Object.assign(goal, settings, { name });
  }
  const goal = {
    ...settings,
    name,
    id: Math.max(0, ...goals.map((one) => one.id)) + 1,
    startDate: dayFromNow(0),
    isCompleted: false,
  };
  goals.push(goal);
  return goal;
}

on(
  'POST user/AddGoal',
  ({ member, data }) => {
    const { id, name, targetDate: goalDate } = data;
    const common = { name, goalDate, goalType: 'TARGET_GOAL' as const };
    if (data.type === 'INCREASE_CREDIT') {
      if (!(data.targetScore >= 300 && data.targetScore <= 850)) refuse('Enter a score from 300 to 850.');
      const [newest] = member.scores;
      if (id === undefined && newest && newest.score >= data.targetScore)
        refuse(`Your score is ${newest.score} already. Choose a higher one.`);
      return { id: keep(member, id, { ...common, goalReason: 'increase-credit', goalAmount: data.targetScore }).id };
    }
    const { targetPayoffAmount, tradelineLogicalIds } = data;
    const debts = accountsOf(member).filter(isDebt);
    const known = tradelineLogicalIds.every((one) => debts.some(({ tradeLineLogicalId: own }) => own === one));
    if (!tradelineLogicalIds.length || !known) refuse('Choose the debts that you want to pay off.');
    const goal = { ...common, goalReason: 'pay-debt', goalAmount: targetPayoffAmount };
    return { id: keep(member, id, { ...goal, targetPayoffAmount, tradelineLogicalIds }).id };
  },
  editor,
);

on(
  'POST budget/save-savings-goal',
  ({ member, data }) => {
    const { id, name, goalReason, goalType, goalAmount, goalDate, accountId: account, goalAmountSofar = 0 } = data;
    if (!accountsOf(member).some((one) => !isDebt(one) && accountId(one) === account)) refuse('Choose an account.');
    if (!isSavings({ goalReason })) refuse('This goal is of another kind.');
    const goal = keep(member, id, { name, goalReason, goalType, goalAmount, goalDate, accountId: account });
    if (id === undefined && goalAmountSofar > 0) begin(member, goal, goalAmountSofar);
    return { id: goal.id };
  },
  editor,
);

/** What lies on the account for it already. */
function begin(holder: Holder, goal: Kept, amount: NonNullable<SavingsGoalSettings['goalAmountSofar']>): void {
  note(holder, goal, startingBalance, { amount, isAddToGoal: true, day: dayFromNow(0) });
}

interface Move {
  amount: number;
  isAddToGoal: boolean;
  day: string;
}

/** Marks money on the goal's account as the goal's, or as free again. Nothing moves. */
function note(holder: Holder, goal: Kept, name: string, { amount, isAddToGoal, day }: Move): TransactionRecord {
  const { money } = holder;
  const time = now().toLocaleTimeString('sv');
  const made = transaction(name, {
    id: `v${randomUUID()}`,
    transactionDatetime: `${day}T${time}`,
    amount: centsOf(amount) / 100,
    accountId: goal.accountId ?? '',
    ...categoryFields(money, roles.transfer),
    goalId: goal.id,
    goalName: goal.name,
    isAddToGoal,
    virtualTransfer: true,
  });
  const older = money.transactions.findIndex((one) => one.transactionDatetime <= made.transactionDatetime);
  money.transactions.splice(older < 0 ? money.transactions.length : older, 0, made);
  return made;
}

/** What was only noted for it goes with it; real transfers stay, and serve no goal any more. Asked twice, it is gone all the same. */
function remove({ money }: Holder, id: number): object {
  money.goals = money.goals.filter((goal) => goal.id !== id);
  // Its id can be given again.
  money.budget = money.budget.filter((one) => one.category !== goalsRow || one.account !== String(id));
  money.transactions = money.transactions.filter((one) => one.goalId !== id || !one.virtualTransfer);
  for (const one of money.transactions)
    if (one.goalId === id) Object.assign(one, { goalId: undefined, goalName: undefined, isAddToGoal: undefined });
  return {};
}

on('POST user/RemoveGoal', ({ member, data }) => remove(member, Number(data.id)), editor);
on('POST budget/delete-savings-goal', ({ member, data }) => remove(member, Number(data.goalId)), editor);

/** Within a week, and about as much: a bank can keep a fee. */
on(
  'POST budget/goal-transfer-candidates',
  ({ member, data: { goalId, type, accountId: other, amount, date } }) => {
    const { accountId: own } = goalOf(member, goalId, true);
    const [from, to] = type === 'add' ? [other, own] : [own, other];
    const far = (one: TransactionRecord): number => Math.abs(Date.parse(dayOf(one)) - Date.parse(date)) / 86_400_000;
    const wanted = centsOf(amount);
    const transactions = member.money.transactions.filter(
      (one) =>
        isFreeTransfer(one) &&
        (one.income
          ? one.accountId === to && [undefined, from].includes(one.accountIdFrom)
          : one.accountId === from && [undefined, to].includes(one.accountIdTo)) &&
        far(one) <= 7 &&
        Math.abs(centsOf(one.amount) - wanted) <= Math.max(100, wanted * 0.05),
    );
    return { transactions };
  },
  viewer,
);

const isFreeTransfer = ({ userCategoryId, virtualTransfer, isSplit, goalId }: TransactionRecord): boolean =>
  userCategoryId === roles.transfer && !virtualTransfer && !isSplit && goalId === undefined;

/** A goal can't give more than it has. */
function mayMove(holder: Holder, goal: Kept, type: 'add' | 'spend', amount: number): void {
  const saved = savedBy(transactionsOf(holder, goal));
  if (type === 'spend' && centsOf(amount) > saved) refuse(`There is only ${showMoney(saved)} in this goal.`);
}

on(
  'POST budget/create-virtual-transfer',
  ({ member, data: { goalId, type, amount, date } }) => {
    const goal = goalOf(member, goalId, true);
    if (!(amount > 0 && amount <= 999_999_999)) refuse('Enter an amount.');
    if (!/^\d{4}-\d\d-\d\d$/.test(date) || date > dayFromNow(0)) refuse('Choose a day up to today.');
    mayMove(member, goal, type, amount);
    note(member, goal, 'Virtual Transfer', { amount, isAddToGoal: type === 'add', day: date });
    return {};
  },
  editor,
);

on(
  'POST budget/link-goal-transfer',
  ({ member, data: { goalId, type, transactionId } }) => {
    const goal = goalOf(member, goalId, true);
    const found = transactionOf(member, transactionId);
    // Asked twice: it is done.
    if (found.goalId === goalId) return {};
    if (!isFreeTransfer(found)) refuse('This transaction serves a goal already.');
    mayMove(member, goal, type, found.amount);
    Object.assign(found, { goalId, goalName: goal.name, isAddToGoal: type === 'add' });
    return {};
  },
  editor,
);
