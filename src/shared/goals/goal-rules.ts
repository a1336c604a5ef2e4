import { highestScore, lowestScore } from '../../../contract/score.ts';
import { endOfMonth } from '../../../contract/days.ts';
import type { GoalRecord } from '../../../contract/goals.ts';
import { DateToText, type DateTextOptions, months, today } from '../util/dates';
import { cents, formatTotal } from '../util/money';

export type GoalMode = 'create' | 'update';

/** The fields of the form. They have the same names as in the goal's record. */
export interface GoalInput {
  name: string;
  goalType: GoalRecord['goalType'];
  /** Dollars to save, or the score to reach. */
  goalAmount: number | null;
  /** For savings: "YYYY-MM-DD", or empty. */
  goalDate: string;
  /** For debts and scores: the name of the month, and the year with four digits. */
  goalDateMonth: string;
  goalDateYear: string;
  goalAmountSofar: number | null;
  accountId: string;
  targetPayoffAmount: number | null;
  tradelineLogicalIds: string[];
}
/** What the form keeps while the member adds an account: their entries, and the accounts that were there before. */
export interface GoalState {
  entered: GoalInput;
  accounts: readonly string[];
}
export type GoalErrors = Partial<Record<keyof GoalInput, string>>;

export const emptyInput: GoalInput = {
  name: '',
  goalType: 'TARGET_GOAL',
  goalAmount: null,
  goalDate: '',
  goalDateMonth: '',
  goalDateYear: '',
  goalAmountSofar: null,
  accountId: '',
  targetPayoffAmount: null,
  tradelineLogicalIds: [],
};

export const isSavings = (reason: string): boolean => reason !== 'increase-credit' && reason !== 'pay-debt';

/** Whether an account of this type can hold the money of a goal. */
export const canHoldGoal = ({ qfLoanType }: { qfLoanType: string }): boolean =>
  ['bank account', 'investments', 'cash in hand'].includes(qfLoanType.toLowerCase());

/** A goal counts as completed if its target is met, or if the member has finished it. */
export const isDone = ({ isCompleted, goalMet }: Pick<GoalRecord, 'isCompleted' | 'goalMet'>): boolean =>
  isCompleted || goalMet;

export function inputOf(goal: GoalRecord): GoalInput {
  const [year = '', month = ''] = (goal.goalDate ?? '').split('-');
  return {
    ...emptyInput,
    name: goal.name,
    goalType: goal.goalType,
    goalAmount: goal.goalAmount,
    goalDate: goal.goalDate ?? '',
    goalDateMonth: months[Number(month) - 1] ?? '',
    goalDateYear: year,
    goalAmountSofar: isSavings(goal.goalReason) ? Math.max(0, goal.currentAmount ?? 0) : null,
    accountId: goal.accountId ?? '',
    targetPayoffAmount: goal.targetPayoffAmount ?? null,
    tradelineLogicalIds: goal.tradelineLogicalIds ?? [],
  };
}

/** The last day of the chosen month, such as "2028-02-29". Empty until both month and year are chosen. */
export function targetDate({ goalDateMonth, goalDateYear }: Pick<GoalInput, 'goalDateMonth' | 'goalDateYear'>): string {
  const month = months.indexOf(goalDateMonth) + 1;
  if (!month || !goalDateYear) return '';
  return endOfMonth(`${goalDateYear}-${String(month).padStart(2, '0')}`);
}

interface Known {
  mode: GoalMode;
  /** "YYYY-MM-DD". */
  today: string;
  /** The sum of the chosen debts; null if none is chosen. */
  currentDebt: number | null;
}

/** The errors by field. An existing goal may keep a date that has passed. */
export function errorsOf(reason: string, input: GoalInput, { mode, today, currentDebt }: Known): GoalErrors {
  const name = input.name.trim();
  const errors: GoalErrors = {};
  if (!name) errors.name = 'Please enter a name.';
  else if (name.length > 50) errors.name = 'Please use at most 50 characters.';

  if (isSavings(reason)) {
    if (!input.goalAmount) errors.goalAmount = 'Please enter an amount.';
    if (!input.accountId) errors.accountId = 'Please choose an account.';
    if (mode === 'create' && input.goalDate && input.goalDate < today) errors.goalDate = 'Please choose a future date.';
    return errors;
  }

  const date = targetDate(input);
  if (!date) errors.goalDateMonth = 'Please choose a month and a year.';
  else if (mode === 'create' && date < today) errors.goalDateMonth = 'Please choose a future month.';

  if (reason === 'increase-credit') {
    const score = input.goalAmount ?? 0;
    if (score < lowestScore || score > highestScore)
      errors.goalAmount = `Please enter a score from ${lowestScore} to ${highestScore}.`;
    return errors;
  }
  if (!input.tradelineLogicalIds.length) errors.tradelineLogicalIds = 'Please choose at least one debt.';
  if (!input.targetPayoffAmount) errors.targetPayoffAmount = 'Please enter an amount.';
  else if (mode === 'create' && currentDebt !== null && input.targetPayoffAmount > currentDebt)
    errors.targetPayoffAmount = `Please enter at most what you owe, ${formatTotal(cents(currentDebt))}.`;
  return errors;
}

/** The target as a text: "$15,000", "$150/mo", or a score. */
export function amountText({ goalReason, goalAmount, goalType }: GoalRecord): string {
  if (goalReason === 'increase-credit') return String(goalAmount);
  return formatTotal(cents(goalAmount)) + (goalType === 'INDEFINITE_GOAL' ? '/mo' : '');
}

/** Whole dollars, rounded down, so that a goal doesn't seem to be reached too early. */
const wholeDollars = (dollars: number): string => formatTotal(Math.trunc(dollars) * 100);

/** The progress as a text with its meaning: "$11,100" and "saved". */
export function progressOf({ goalReason, currentAmount }: GoalRecord): { amount: string; label: string } {
  if (goalReason === 'increase-credit') return { amount: String(currentAmount ?? '—'), label: 'your score' };
  return { amount: wholeDollars(currentAmount ?? 0), label: isSavings(goalReason) ? 'saved' : 'paid off' };
}

/** For goals with an amount per month: "$50 this month". */
export const monthText = ({ savedThisMonth }: GoalRecord): string =>
  savedThisMonth === undefined ? '' : `${wholeDollars(savedThisMonth)} this month`;

/**
 * The goal's date: "by Apr 24, 2028" or, if it has passed, "was due Apr 24, 2028". Once the goal is reached, it no longer
 * matters.
 */
export function dueText(goal: GoalRecord, options: DateTextOptions = {}): string {
  const date = !isDone(goal) && DateToText(goal.goalDate, { shortM: true, ...options });
  return date ? `${(goal.goalDate ?? '') < today() ? 'was due' : 'by'} ${date}` : '';
}
