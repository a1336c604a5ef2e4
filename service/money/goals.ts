import type { GoalRecord } from '../../contract/goals.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow, onDay } from '../core/clock.ts';
import type { Period } from '../../contract/periods.ts';
import { centsOf, showMoney, sum } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { accountId, accountsOf, debtId, everyAccount, filedUntil, nameOf } from '../figures/account.ts';
import { isIncluded, knownBalances } from '../figures/balance-changes.ts';
import { balance, knownDays } from '../figures/balances.ts';
import { broughtTo, changesOf } from '../figures/loan-payments.ts';
import { dayOf, isSaved, monthUpTo } from '../figures/spending.ts';
import type { Account, Goal } from '../records/money-records.ts';
import type { Member } from '../state.ts';

type Progress = Omit<GoalRecord, keyof Goal>;

export const isSavings = ({ goalReason }: Pick<Goal, 'goalReason'>): boolean =>
  !['pay-debt', 'increase-credit'].includes(goalReason);

/** Also the deleted goals: earlier months still name them. */
export const everyGoal = ({ money }: Member): (Goal & { endedOn?: string })[] => [...money.goals, ...money.endedGoals];

const shareOf = (part: number, whole: number): number => (whole > 0 ? Math.min(1, Math.max(0, part / whole)) : 1);

/** The cents that these transactions add to a goal. It is negative if more was taken out than put in. */
export const savedBy = (transactions: TransactionRecord[]): number =>
  transactions.reduce((sum, { isAddToGoal, amount }) => sum + (isAddToGoal ? 1 : -1) * centsOf(amount), 0);

export const transactionsOf = ({ money }: Member, goal: Pick<Goal, 'id'>): TransactionRecord[] =>
  money.transactions.filter(({ goalId }) => goalId === goal.id);

/** Whether the money has moved: planned transfers don't count. */
export const hasMoved = (transaction: TransactionRecord): boolean => dayOf(transaction) <= dayFromNow(0);

/** The savings of a goal, in cents. A goal whose account was deleted remembers what was saved there. */
export const savedFor = (member: Member, goal: Goal): number =>
  goal.accountId ? savedBy(transactionsOf(member, goal).filter(hasMoved)) : centsOf(goal.goalAmountSofar ?? 0);

/**
 * The money in an account that belongs to no goal. It is negative if the goals count on money that has left the account:
 * only the member knows which of them it was for.
 */
function freeIn(member: Member, account: Account): number {
  const goals = member.money.goals.filter((goal) => goal.accountId === accountId(account) && isSavings(goal));
  return Math.max(0, balance(member, account)) - sum(goals, (goal) => savedFor(member, goal));
}

const accountOf = (member: Member, goal: Pick<Goal, 'accountId'>): Account | undefined =>
  accountsOf(member).find((account) => accountId(account) === goal.accountId);

/**
 * The cents that a transaction has brought into an account since its balance was last known. If the account has a file of
 * that day, the balance already contains what other accounts have sent.
 */
function brought(member: Member, account: Account, transaction?: TransactionRecord): number {
  const [[known], id] = [knownBalances(member, account), accountId(account)];
  if (!transaction || (transaction.accountId !== id && dayOf(transaction) <= filedUntil(member, id))) return 0;
  const changes = changesOf(member, account, { from: '', to: dayFromNow(0) }, [transaction]);
  return sum(changes, (change) => (isIncluded(known, change) ? 0 : broughtTo(account, change)));
}

/**
 * Refuses to put more money into a goal than its account has left, or to take out more than the goal has. `cents` is
 * negative when money is taken out. Call this before anything that moves money for a goal. When a transaction is corrected,
 * pass it as it was and as it will be: that can also change what the account has.
 */
export function checkMove(
  member: Member,
  goal: Pick<Goal, 'accountId'> & { id?: number },
  cents: number,
  { before, after }: { before?: TransactionRecord; after?: TransactionRecord } = {},
): void {
  const known = member.money.goals.find(({ id }) => id === goal.id);
  const saved = known ? savedFor(member, known) : 0;
  if (-cents > saved) refuse(`There is only ${showMoney(saved)} in this goal.`);
  if (cents <= 0) return;
  const account = accountOf(member, goal);
  if (!account) return refuse('Choose an account for this goal first.');
  const added = brought(member, account, after) - brought(member, account, before);
  const free = Math.max(0, freeIn(member, account) + added);
  if (cents > free) refuse(`Only ${showMoney(free)} in ${nameOf(account)} belongs to no goal yet.`);
}

/** The transactions that added money to a goal or took it out within a period. */
export const movedIn = (member: Member, goal: Pick<Goal, 'id'>, { from, to }: Period): TransactionRecord[] =>
  transactionsOf(member, goal).filter(
    (transaction) => dayOf(transaction) >= from && dayOf(transaction) <= to && isSaved(transaction),
  );

export function savings(member: Member, goal: Goal): Progress {
  const all = transactionsOf(member, goal);
  const transactions = all.filter(hasMoved);
  const upcoming = all.findLast((transaction) => !hasMoved(transaction));
  const days = new Map<string, number>();
  const target = centsOf(goal.goalAmount);
  // A goal whose account was deleted only has the transfers that other accounts have made.
  let saved = savedFor(member, goal) - savedBy(transactions);
  let reached = false;
  for (const transaction of transactions.toReversed()) {
    days.set(dayOf(transaction), (saved += savedBy([transaction])));
    reached ||= saved >= target;
  }

  const account = accountOf(member, goal);
  const missing = saved > 0 && account ? Math.max(0, -freeIn(member, account)) : 0;
  const monthly = goal.goalType === 'INDEFINITE_GOAL';
  const this_month = savedBy(movedIn(member, goal, monthUpTo()));
  return {
    transactions,
    ...(upcoming && { upcoming }),
    currentAmount: saved / 100,
    ...(missing && { missing: missing / 100 }),
    share: shareOf(monthly ? this_month : saved, target),
    ...(monthly && { savedThisMonth: this_month / 100 }),
    // A goal stays reached when the member spends the savings, because that is what they were for.
    goalMet: !monthly && reached,
    // Members can enter that they spent the money before the day on which they put it aside.
    historyFormatted: [...days].map(([date, cents]) => ({ date, value: Math.max(0, cents) / 100 })),
  };
}

/** Whether a goal was reached on a day, or before. */
export function wasReached(member: Member, goal: Goal, until: string): boolean {
  let reached = goal.isCompleted;
  onDay(until, () => {
    reached ||= savings(member, goal).goalMet;
  });
  return reached;
}

const debtsOf = (member: Member, { tradelineLogicalIds: ids }: Goal): Account[] =>
  everyAccount(member).filter((account) => ids?.includes(debtId(account)));

/** What is owed on all debts of a goal at the end of a day, in cents. */
export const owedFor = (member: Member, goal: Goal, day?: string): number =>
  sum(debtsOf(member, goal), (debt) => balance(member, debt, day));

/** If one of the debts is no longer known, only the others count, from the end of the first day on. */
function owedAtStart(member: Member, goal: Goal): number {
  const is_complete = debtsOf(member, goal).length === goal.tradelineLogicalIds?.length;
  return (is_complete ? goal.owedAtStart : undefined) ?? owedFor(member, goal, goal.startDate);
}

/** Detaches the goals of a debt that will be deleted. What was paid to it still counts. */
export function leaveDebt(member: Member, debt: Account): void {
  for (const goal of member.money.goals) {
    if (!goal.tradelineLogicalIds?.includes(debtId(debt))) continue;
    goal.isCompleted = payoff(member, goal).goalMet;
    if (goal.owedAtStart !== undefined) goal.owedAtStart -= balance(member, debt);
    goal.tradelineLogicalIds = goal.tradelineLogicalIds.filter((id) => id !== debtId(debt));
  }
}

/** The progress of paying off debts since the goal began. */
function payoff(member: Member, goal: Goal): Progress {
  const debts = debtsOf(member, goal);
  const owed = (day?: string): number => owedFor(member, goal, day);
  const known = debts.flatMap((account) => knownDays(member, account));
  const days = [...new Set([goal.startDate, ...known, dayFromNow(0)])].filter((day) => day >= goal.startDate).sort();
  const target = centsOf(goal.targetPayoffAmount ?? goal.goalAmount);
  const paidBy = (day?: string): number => owedAtStart(member, goal) - owed(day);
  // Once the goal is reached, it stays reached: what is paid or bought on credit after that no longer belongs to it.
  const reached = goal.isCompleted || days.some((day) => paidBy(day) >= target);
  const paid = reached ? target : Math.max(0, paidBy());
  return {
    transactions: transactionsOf(member, goal),
    currentAmount: paid / 100,
    currentDebt: owed() / 100,
    share: shareOf(paid, target),
    goalMet: reached,
    historyFormatted: days.map((date) => ({ date, value: owed(date) / 100 })),
  };
}

function score({ scores }: Member, { startDate, goalAmount }: Goal): Progress {
  const [newest] = scores;
  const first = scores.find(({ day }) => day <= startDate) ?? scores.at(-1);
  return {
    transactions: [],
    currentAmount: newest?.score ?? null,
    share: newest && first ? shareOf(newest.score - first.score, goalAmount - first.score) : 0,
    goalMet: scores.some((update) => update.day >= startDate && update.score >= goalAmount),
    historyFormatted: scores
      .filter((update) => update.day >= (first?.day ?? startDate))
      .map((update) => ({ date: update.day, value: update.score }))
      .reverse(),
  };
}

export function goalRecord(member: Member, goal: Goal): GoalRecord {
  const follow = { 'pay-debt': payoff, 'increase-credit': score }[goal.goalReason] ?? savings;
  const record = { ...goal, ...follow(member, goal) };
  delete record.owedAtStart;
  return record;
}
