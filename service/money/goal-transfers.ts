import { randomUUID } from 'node:crypto';
import { isStart, startingBalance } from '../../contract/goals.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { goalsRow, roles } from '../records/money-categories.ts';
import type { Goal, Money } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { transaction } from '../records/money-transaction.ts';
import { dayOf } from '../figures/spending.ts';
import { hasMoved, savedBy, savedFor, savings, transactionsOf } from './goals.ts';
import { categoryFields, insert, noGoal } from './transactions.ts';

interface Move {
  /** In dollars. */
  amount: number;
  isAddToGoal: boolean;
  day: string;
}

/** Reserves money in the goal's account for the goal, or releases it. No money is moved. */
export function note(
  { money }: Member,
  goal: Goal,
  name: string,
  { amount, isAddToGoal, day }: Move,
): TransactionRecord {
  return insert(
    money,
    transaction(name, {
      id: `v${randomUUID()}`,
      transactionDatetime: `${day}T${now().toLocaleTimeString('sv')}`,
      amount: centsOf(amount) / 100,
      accountId: goal.accountId ?? '',
      ...categoryFields(money, roles.transfer),
      goalId: goal.id,
      goalName: goal.name,
      isAddToGoal,
      virtualTransfer: true,
    }),
  );
}

/**
 * Adds cents to what the account already held for the goal when it began. The result is negative if the goal got another
 * account after some of its savings were spent.
 */
export function addToStart(member: Member, goal: Goal, cents: number): void {
  const start =
    transactionsOf(member, goal).find(isStart) ??
    note(member, goal, startingBalance, { amount: 0, isAddToGoal: true, day: goal.startDate });
  const total = savedBy([start]) + cents;
  const { accountId = start.accountId } = goal;
  Object.assign(start, { accountId, amount: Math.abs(total) / 100, isAddToGoal: total >= 0 });
}

/**
 * Adds deleted transfers to the starting balances of their goals, because the money is still in the account. `gone` are
 * the deleted transactions.
 */
export function keepSavings(member: Member, gone: readonly TransactionRecord[]): void {
  // A goal without an account remembers by itself what was saved.
  for (const goal of member.money.goals.filter(({ accountId }) => accountId)) {
    const moved = savedBy(gone.filter((transaction) => transaction.goalId === goal.id && hasMoved(transaction)));
    if (moved) addToStart(member, goal, moved);
  }
}

/**
 * Detaches the goals of a deleted account. They remember what was saved until they have another account, and whether they
 * were reached. Transfers that other accounts have made stay theirs, so that each month keeps its savings; only planned
 * ones are released.
 */
export function leaveAccount(member: Member, accountId: string): void {
  for (const goal of member.money.goals.filter((goal) => goal.accountId === accountId)) {
    goal.isCompleted = savings(member, goal).goalMet;
    goal.goalAmountSofar = savedFor(member, goal) / 100;
    releasePlanned(member, goal);
  }
}

/** Detaches the planned transfers of a goal that will be saved for in another account. */
export const releasePlanned = ({ money }: Member, { id }: Goal): void => release(money, id, dayFromNow(1));

/**
 * Ends a goal that the member deletes. Its money is free again, but what was saved in earlier months stays in their
 * records. A goal that is already gone counts as deleted.
 */
export function endGoal({ money }: Member, id: number): void {
  const goal = money.goals.find((goal) => goal.id === id);
  if (!goal) return;
  const today = dayFromNow(0);
  const month = today.slice(0, 7);
  money.goals = money.goals.filter((other) => other !== goal);
  money.endedGoals.push({ ...goal, endedOn: today });
  money.budget = money.budget.filter(
    (amount) => amount.category !== goalsRow || amount.account !== String(id) || amount.month < month,
  );
  release(money, id, `${month}-01`);
}

/**
 * Detaches the transactions of a goal from a day on. Reservations are deleted, and real transfers stay without a goal.
 */
function release(money: Money, id: number, from: string): void {
  const belongs = (transaction: TransactionRecord): boolean => transaction.goalId === id && dayOf(transaction) >= from;
  money.transactions = money.transactions.filter(
    (transaction) => !belongs(transaction) || !transaction.virtualTransfer,
  );
  for (const transaction of money.transactions) if (belongs(transaction)) Object.assign(transaction, noGoal);
}
