import { randomUUID } from 'node:crypto';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { roles } from '../seed/money-categories.ts';
import type { Holder, Money } from '../seed/money-records.ts';
import { transaction } from '../seed/money-transaction.ts';
import { startingBalance } from '../figures/spending.ts';
import { hasMoved, savedBy, savedFor, transactionsOf } from './goals.ts';
import { categoryFields, insert } from './transactions.ts';

type Goal = Money['goals'][number];

interface Move {
  /** In dollars. */
  amount: number;
  isAddToGoal: boolean;
  day: string;
}

/** Reserves money in the goal's account for the goal, or releases it. No money is moved. */
export function note(
  { money }: Holder,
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

/** Reserves the money that the account already held for the goal when it began. */
export const begin = (holder: Holder, goal: Goal, amount: number, day = dayFromNow(0)): TransactionRecord =>
  note(holder, goal, startingBalance, { amount, isAddToGoal: true, day });

/**
 * Adds deleted transfers to the starting balances of their goals, because the money is still in the account. `gone` are
 * the deleted transactions.
 */
export function keepSavings(holder: Holder, gone: readonly TransactionRecord[]): void {
  for (const goal of holder.money.goals) {
    const moved = savedBy(gone.filter((transaction) => transaction.goalId === goal.id && hasMoved(transaction)));
    if (!moved) continue;
    const start =
      transactionsOf(holder, goal).find((transaction) => transaction.userDisplayMerchantName === startingBalance) ??
      begin(holder, goal, 0, goal.startDate);
    const cents = savedBy([start]) + moved;
    Object.assign(start, { amount: Math.abs(cents) / 100, isAddToGoal: cents >= 0 });
  }
}

/** Detaches the goals of a deleted account. They remember what was saved until they have another account. */
export function leaveAccount(holder: Holder, accountId: string): void {
  const { money } = holder;
  for (const goal of money.goals.filter((goal) => goal.accountId === accountId)) {
    goal.goalAmountSofar = savedFor(holder, goal) / 100;
    release(money, goal.id);
  }
}

/** Detaches all transactions from a goal. Reservations are deleted, and real transfers stay without a goal. */
export function release(money: Money, id: number): void {
  money.transactions = money.transactions.filter(
    (transaction) => transaction.goalId !== id || !transaction.virtualTransfer,
  );
  for (const transaction of money.transactions)
    if (transaction.goalId === id)
      Object.assign(transaction, { goalId: undefined, goalName: undefined, isAddToGoal: undefined });
}
