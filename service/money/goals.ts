import type { GoalRecord } from '../../contract/goals.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Period } from '../../contract/periods.ts';
import { centsOf, showMoney, sum } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { accountId, accountsOf, balance, closedLoans, nameOf } from '../figures/account.ts';
import { dayOf, isSaved, monthUpTo } from '../figures/spending.ts';
import type { Holder, Money } from '../seed/money-records.ts';
import type { Member } from '../core/state.ts';

type Kept = Money['goals'][number];
type Progress = Pick<
  GoalRecord,
  'transactions' | 'upcoming' | 'historyFormatted' | 'currentAmount' | 'currentDebt' | 'share' | 'goalMet'
>;

export const isSavings = ({ goalReason }: Pick<Kept, 'goalReason'>): boolean =>
  !['pay-debt', 'increase-credit'].includes(goalReason);

const shareOf = (part: number, whole: number): number => (whole > 0 ? Math.min(1, Math.max(0, part / whole)) : 1);

/** The cents that these transactions add to a goal. It is negative if more was taken out than put in. */
export const savedBy = (transactions: TransactionRecord[]): number =>
  transactions.reduce((sum, { isAddToGoal, amount }) => sum + (isAddToGoal ? 1 : -1) * centsOf(amount), 0);

export const transactionsOf = ({ money }: Holder, goal: Pick<Kept, 'id'>): TransactionRecord[] =>
  money.transactions.filter(({ goalId }) => goalId === goal.id);

/** Whether the money has moved: planned transfers don't count. */
export const hasMoved = (one: TransactionRecord): boolean => dayOf(one) <= dayFromNow(0);

/** The savings of a goal, in cents. A goal whose account was deleted remembers what was saved there. */
export const savedFor = (holder: Holder, goal: Kept): number =>
  goal.accountId ? savedBy(transactionsOf(holder, goal).filter(hasMoved)) : centsOf(goal.goalAmountSofar ?? 0);

/**
 * Refuses to put more money into a goal than its account has left, or to take out more than the goal has. `cents` is
 * negative when money is taken out. Call this before anything that moves money for a goal.
 */
export function checkMove(holder: Holder, goal: Pick<Kept, 'accountId'> & { id?: number }, cents: number): void {
  const known = holder.money.goals.find(({ id }) => id === goal.id);
  const saved = known ? savedFor(holder, known) : 0;
  if (-cents > saved) refuse(`There is only ${showMoney(saved)} in this goal.`);
  if (cents <= 0) return;
  const account = accountsOf(holder).find((one) => accountId(one) === goal.accountId);
  if (!account) return refuse('Choose an account for this goal first.');
  const others = holder.money.goals.filter((one) => one.accountId === goal.accountId && isSavings(one));
  const free = Math.max(0, balance(holder, account) - sum(others, (one) => savedFor(holder, one)));
  if (cents > free) refuse(`Only ${showMoney(free)} in ${nameOf(account)} belongs to no goal yet.`);
}

/** The transactions that added money to a goal or took it out within a period. */
export const movedIn = (holder: Holder, goal: Pick<Kept, 'id'>, { from, to }: Period): TransactionRecord[] =>
  transactionsOf(holder, goal).filter((one) => dayOf(one) >= from && dayOf(one) <= to && isSaved(one));

function savings(holder: Holder, goal: Kept): Progress {
  const all = transactionsOf(holder, goal);
  const transactions = all.filter(hasMoved);
  const upcoming = all.findLast((one) => !hasMoved(one));
  const days = new Map<string, number>();
  let saved = 0;
  for (const one of transactions.toReversed()) days.set(dayOf(one), (saved += savedBy([one])));

  if (!goal.accountId) saved = savedFor(holder, goal);

  const target = centsOf(goal.goalAmount);
  const monthly = goal.goalType === 'INDEFINITE_GOAL';
  return {
    transactions,
    ...(upcoming && { upcoming }),
    currentAmount: saved / 100,
    share: shareOf(monthly ? savedBy(movedIn(holder, goal, monthUpTo())) : saved, target),
    // A goal stays reached when the member spends the savings, because that is what they were for.
    goalMet: !monthly && [...days.values()].some((cents) => cents >= target),
    historyFormatted: [...days].map(([date, cents]) => ({ date, value: cents / 100 })),
  };
}

/** The progress of paying off debts since the goal began. */
function payoff(holder: Holder, goal: Kept): Progress {
  const debts = [...accountsOf(holder), ...closedLoans(holder)].filter((one) =>
    goal.tradelineLogicalIds?.includes(one.tradeLineLogicalId),
  );
  const owed = (day?: string): number => debts.reduce((sum, one) => sum + balance(holder, one, day), 0);
  const known = debts.flatMap((one) => (holder.money.history[accountId(one)] ?? []).map(([day]) => day));
  const days = [...new Set([goal.startDate, ...known, dayFromNow(0)])].filter((day) => day >= goal.startDate).sort();
  const paid = Math.max(0, owed(goal.startDate) - owed());
  const target = centsOf(goal.targetPayoffAmount ?? goal.goalAmount);
  return {
    transactions: transactionsOf(holder, goal),
    currentAmount: paid / 100,
    currentDebt: owed() / 100,
    share: shareOf(paid, target),
    goalMet: debts.length > 0 && paid >= target,
    historyFormatted: days.map((date) => ({ date, value: owed(date) / 100 })),
  };
}

function score({ scores }: Member, { startDate, goalAmount }: Kept): Progress {
  const [newest] = scores;
  const first = scores.find(({ day }) => day <= startDate) ?? scores.at(-1);
  return {
    transactions: [],
    currentAmount: newest?.score ?? null,
    share: newest && first ? shareOf(newest.score - first.score, goalAmount - first.score) : 0,
    goalMet: scores.some((one) => one.day >= startDate && one.score >= goalAmount),
    historyFormatted: scores
      .filter((one) => one.day >= (first?.day ?? startDate))
      .map((one) => ({ date: one.day, value: one.score }))
      .reverse(),
  };
}

export function goalRecord(member: Member, goal: Kept): GoalRecord {
  const follow = { 'pay-debt': payoff, 'increase-credit': score }[goal.goalReason] ?? savings;
  return { ...goal, ...follow(member, goal) };
}
