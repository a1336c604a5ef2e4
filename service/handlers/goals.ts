/*
 * Answers the calls that list, save, remove and fund a member's goals. There are two kinds:
 * savings goals, which belong to an account, and goals to pay off debts or to raise a score. A
 * save lays the sent changes over the stored goal, checks the result and passes it to `keep`,
 * which changes or adds the record in `member.money.goals`. What was owed or saved before is
 * settled around that step, because `keep` overwrites the old values in place. Transfers are
 * either noted as virtual ones or linked from the member's real transactions.
 */
import { isDay } from '../../contract/days.ts';
import { highestScore, lowestScore } from '../../contract/score.ts';
import { changedSince } from '../../contract/lists.ts';
import type { DebtGoalSettings, SavingsGoalSettings, ScoreGoalSettings } from '../../contract/goals.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow, hasBegun } from '../core/clock.ts';
import { centsOf, highestAmount } from '../core/cents.ts';
import { accountId, accountsOf, debtId, isDebt } from '../figures/account.ts';
import { dayOf } from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import { followGoal } from '../money/budget-amounts.ts';
import { addToStart, endGoal, note, releasePlanned } from '../money/goal-transfers.ts';
import { checkMove, everyGoal, goalRecord, isSavings, owedFor, savedFor } from '../money/goals.ts';
import { edit } from '../money/intake.ts';
import { on } from '../calls/registry.ts';
import { roles } from '../records/money-categories.ts';
import type { Goal } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { transactionOf } from '../money/transactions.ts';

on('GET budgeting/goals', 'viewer', ({ member }) => member.money.goals.map((goal) => goalRecord(member, goal)));

/**
 * The id may arrive as text, so it is turned into a number. `savings` names the kind that the
 * caller handles: the id of a debt goal in a call for savings goals is refused as if the goal were
 * gone.
 */
function goalOf({ money }: Member, id: number | string, savings: boolean): Goal {
  const goal = money.goals.find((goal) => goal.id === Number(id));
  if (!goal || savings !== isSavings(goal)) refuse('This goal no longer exists.');
  return goal;
}

/** Changes the goal with this id, or adds a new one if `id` is undefined. */
function keep(member: Member, id: number | undefined, settings: Omit<Goal, 'id' | 'startDate' | 'isCompleted'>): Goal {
  const { goals } = member.money;
  const name = settings.name.trim();
  if (!name || name.length > 50) refuse('Enter a name of at most 50 characters.');
  // The range is checked as a whole and then negated, because both comparisons are false for NaN.
  // A plain check for too small or too large would let NaN through.
  if (!(settings.goalAmount > 0 && settings.goalAmount <= highestAmount)) refuse('Enter an amount.');
  if (settings.goalDate && !isDay(settings.goalDate)) refuse('Choose a date.');
  if (id !== undefined) {
    const goal = goalOf(member, id, isSavings(settings));
    // Linked transactions carry a copy of the goal's name, so a new name has to be written to them
    // too.
    for (const transaction of member.money.transactions) if (transaction.goalId === id) transaction.goalName = name;
    // `Object.assign` changes the stored object itself. Without this copy, `followGoal` would have
    // nothing to compare the new values with.
    const before = { ...goal };
    // The trimmed name comes after the settings so that it wins over the one that was sent. Saving
    // also reopens a completed goal, while its id stays.
    Object.assign(goal, settings, { name, isCompleted: false });
    followGoal(member, before, goal);
    return goal;
  }
  // The new id is one above the highest that `everyGoal` gives: after 1 and 4 comes 5. The 0 makes
  // the first id 1, since the maximum of nothing would be minus infinity.
  const goal = {
    ...settings,
    name,
    id: Math.max(0, ...everyGoal(member).map((goal) => goal.id)) + 1,
    startDate: dayFromNow(0),
    isCompleted: false,
  };
  goals.push(goal);
  return goal;
}

/**
 * Turns a stored goal back into the form that the client sends, so that a partial change can be
 * laid over it. `goalAmount` holds the target score in a score goal.
 */
function settingsOf(goal: Goal): DebtGoalSettings | ScoreGoalSettings {
  const { name, goalDate, goalAmount, targetPayoffAmount = 0, tradelineLogicalIds = [] } = goal;
  const common = { name, targetDate: goalDate ?? '' };
  return goal.goalReason === 'increase-credit'
    ? { type: 'INCREASE_CREDIT', ...common, targetScore: goalAmount }
    : { type: 'PAYOFF_DEBT', ...common, targetPayoffAmount, tradelineLogicalIds };
}

on('POST user/AddGoal', 'editor', ({ member, data: { began, ...changes } }) => {
  const id = 'id' in changes ? changes.id : undefined;
  const before = id === undefined ? {} : settingsOf(goalOf(member, id, false));
  const data = { ...before, ...changes } as DebtGoalSettings | ScoreGoalSettings;
  const { name, targetDate: goalDate } = data;
  const common = { name, goalDate, goalType: 'TARGET_GOAL' as const };
  if (data.type === 'INCREASE_CREDIT') {
    if (!(data.targetScore >= lowestScore && data.targetScore <= highestScore))
      refuse(`Enter a score from ${lowestScore} to ${highestScore}.`);
    const [newest] = member.scores;
    // Just new goals are held against the current score. An existing goal can still be saved after
    // the score has reached it. With a score of 700, a new target of 700 is refused and 701
    // passes.
    if (id === undefined && newest && newest.score >= data.targetScore)
      refuse(`Your score is ${newest.score} already. Choose a higher one.`);
    return { id: keep(member, id, { ...common, goalReason: 'increase-credit', goalAmount: data.targetScore }).id };
  }
  const { targetPayoffAmount } = data;
  const debts = accountsOf(member).filter(isDebt);
  // Some of the debts of an existing goal may have been repaid.
  const own = member.money.goals.find((goal) => goal.id === id)?.tradelineLogicalIds ?? [];
  const tradelineLogicalIds = changedSince(began?.tradelineLogicalIds, data.tradelineLogicalIds, own);
  // Debts that are in the goal already stay valid even if the accounts no longer contain them.
  // Anything else has to be a current debt.
  const may_have = [...own, ...debts.map(debtId)];
  if (!tradelineLogicalIds.length || !tradelineLogicalIds.every((id) => may_have.includes(id)))
    refuse('Choose the debts that you want to pay off.');
  const settings = { ...common, goalReason: 'pay-debt', goalAmount: targetPayoffAmount };
  const goal = keep(member, id, { ...settings, targetPayoffAmount, tradelineLogicalIds });
  // `own` still holds the earlier list, as `keep` put another array on the goal. If the same debts
  // are chosen in the same order, the amount owed at the start must not be worked out again.
  if (own.join() === tradelineLogicalIds.join()) return { id: goal.id };
  // If all debts of a goal were deleted, others take their place today. What was paid to those still counts.
  const paid = own.length ? 0 : (goal.owedAtStart ?? 0);
  if (!own.length) goal.startDate = dayFromNow(0);
  // A goal that began with 500 owed, has no debts left and now gets debts of 2,000 starts at 500 +
  // 2,000 = 2,500. If it still had some debts, `paid` is 0 and the sum is taken anew from its
  // start date.
  goal.owedAtStart = paid + owedFor(member, goal, goal.startDate);
  return { id: goal.id };
});

on('POST budget/save-savings-goal', 'editor', ({ member, data: changes }) => {
  const id = 'id' in changes ? changes.id : undefined;
  const before = id === undefined ? undefined : goalOf(member, id, true);
  const data = { ...before, ...changes } as SavingsGoalSettings;
  const { name, goalReason, goalType, goalAmount, goalDate, accountId: account, goalAmountSofar } = data;
  if (!accountsOf(member).some((record) => !isDebt(record) && accountId(record) === account))
    refuse('Choose an account.');
  if (!isSavings({ goalReason })) refuse('The type of a goal can’t be changed.');
  const settings = { name, goalReason, goalType, goalAmount, goalDate, accountId: account };
  // `before` is the stored goal itself, so what it has saved must be read before `keep` writes the
  // new settings into it.
  const known = before ? savedFor(member, before) : 0;
  const so_far = Math.max(0, goalAmountSofar === undefined ? known : centsOf(goalAmountSofar));
  // Members can move their savings to another bank. Otherwise, only transfers change what is saved.
  const saved = before?.accountId === account ? null : so_far;
  // A `saved` of null means that the account stays the same, so no money is moved and the check
  // gets 0. It runs before the first change, so a refusal leaves the goal as it was.
  checkMove(member, settings, saved ?? 0);
  // This has to come before `keep`, while the goal still names its old account.
  if (before && saved !== null) releasePlanned(member, before);
  const goal = keep(member, id, settings);
  delete goal.goalAmountSofar;
  // If the goal had another account before, its earlier transfers are part of what was saved.
  const start = saved === null ? 0 : saved - savedFor(member, goal);
  // The start makes up the difference to the transfers that count already: with 30,000 cents saved
  // and 10,000 found by `savedFor`, 20,000 are added.
  if (start) addToStart(member, goal, start);
  return { id: goal.id };
});

on('POST user/RemoveGoal', 'editor', ({ member, data }) => void endGoal(member, Number(data.id)));
on('POST budget/delete-savings-goal', 'editor', ({ member, data }) => void endGoal(member, Number(data.goalId)));

/** A savings goal that money can be moved for. Its account may have been deleted on another device. */
function openGoal(member: Member, id: number): Goal {
  const goal = goalOf(member, id, true);
  return goal.accountId ? goal : refuse('Choose an account for this goal first.');
}

/**
 * Finds transfers of about this amount within a week of the date. Banks can deduct a fee, so the amounts can differ a
 * bit.
 */
on(
  'POST budget/goal-transfer-candidates',
  'viewer',
  ({ member, data: { goalId, type, accountId: other, amount, date } }) => {
    const { accountId: own } = goalOf(member, goalId, true);
    // Adding moves money from the other account to the goal's own one, and taking out goes the
    // other way.
    const [from, to] = type === 'add' ? [other, own] : [own, other];
    const far = (transaction: TransactionRecord): number =>
      Math.abs(Date.parse(dayOf(transaction)) - Date.parse(date)) / 86_400_000;
    const cents = centsOf(amount);
    // A transfer can be booked at either end, so income must be at `to` and spending at `from`.
    // The far end may be unknown, but not a different account. The tolerance is 5 percent, or 100
    // cents if that is more: 1,000 cents may differ by 100, and 50,000 cents by 2,500.
    const transactions = member.money.transactions.filter(
      (transaction) =>
        isFreeTransfer(transaction) &&
        (transaction.income
          ? transaction.accountId === to && [undefined, from].includes(transaction.accountIdFrom)
          : transaction.accountId === from && [undefined, to].includes(transaction.accountIdTo)) &&
        far(transaction) <= 7 &&
        Math.abs(centsOf(transaction.amount) - cents) <= Math.max(100, cents * 0.05),
    );
    return { transactions };
  },
);

/**
 * Transfers that are virtual, split or linked to a goal can't be linked. The handler above uses
 * this constant before its definition, which works because handlers run after the module has
 * loaded.
 */
const isFreeTransfer = ({ userCategoryId, virtualTransfer, isSplit, goalId }: TransactionRecord): boolean =>
  userCategoryId === roles.transfer && !virtualTransfer && !isSplit && goalId === undefined;

on('POST budget/create-virtual-transfer', 'editor', ({ member, data: { goalId, type, amount, date } }) => {
  const goal = openGoal(member, goalId);
  if (!(amount > 0 && amount <= highestAmount)) refuse('Enter an amount.');
  if (!hasBegun(date)) refuse('Choose a day up to today.');
  checkMove(member, goal, (type === 'add' ? 1 : -1) * centsOf(amount));
  note(member, goal, 'Virtual Transfer', { amount, isAddToGoal: type === 'add', day: date });
});

on('POST budget/link-goal-transfer', 'editor', ({ member, data: { goalId, transactionId } }) => {
  const { accountId: holds } = openGoal(member, goalId);
  const transaction = transactionOf(member, transactionId);
  // The transfer is already linked to this goal.
  if (transaction.goalId === goalId) return;
  // This check has to follow the one for the same goal, as a transfer that is linked already isn't
  // free any more.
  if (!isFreeTransfer(transaction)) refuse('This transaction already belongs to a goal.');
  const { accountId: own, accountIdTo, accountIdFrom, income } = transaction;
  // Banks don't always say where the money went, but the member has just done so.
  const is_unknown = own !== holds && !accountIdTo && !accountIdFrom;
  // Spending gets the goal's account as its destination, and income gets it as its source. A
  // transfer booked at the goal's own account is left alone, because its unknown end is some other
  // account.
  edit(member, transactionId, { goalId, ...(is_unknown && { [income ? 'accountIdFrom' : 'accountIdTo']: holds }) });
});
