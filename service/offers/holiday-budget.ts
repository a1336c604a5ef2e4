import type { HolidayBudget, HolidayCard, HolidayInputs } from '../../contract/holiday.ts';
import { cardNeeds } from './cards.ts';
import { shortDollars } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { scoreOf } from '../figures/credit.ts';
import { expensesOf, incomeOf, savingsOf, setIncome, takeHome } from '../figures/household.ts';
import { answered } from '../people/notices.ts';
import { usualPay } from '../money/budget-draft.ts';
import { isHolidaySeason } from './holiday-season.ts';
import type { ConfirmedInputs } from '../seed/people.ts';
import { improvementAlerts } from '../credit/improvements.ts';
import type { Member } from '../state.ts';

const most = 9_999_999;

/**
 * How many dollars arrive in a month. The income is before taxes. The member may have just entered it, so it can be
 * higher or lower than the pay that the transactions show.
 */
function monthlyPay(member: Member, income: number): number {
  const expected = takeHome(income);
  return Math.max(expected, Math.min(usualPay(member), (income * 100) / 12)) / 100;
}

/** Half of what is left each month, plus a twentieth of the savings, in whole tens of dollars and never below 0. */
const budgetFor = (left: number, savings: number): number =>
  Math.max(0, Math.floor((left / 2 + savings / 20) / 10) * 10);

const whole = (amount: number | null): number | null => amount && Math.round(amount);

/** The income and the savings are the same as everywhere, unless the member has entered others for this season. */
export function inputsOf(member: Member): Pick<HolidayBudget, keyof HolidayInputs> {
  const { monthlyExpenses, savings } = confirmedInputs(member) ?? {
    monthlyExpenses: expensesOf(member).amount,
    // Overdrawn accounts hold no savings.
    savings: Math.max(0, savingsOf(member) ?? 0),
  };
  return { income: whole(incomeOf(member)), monthlyExpenses: whole(monthlyExpenses), savings: whole(savings) };
}

const confirmedInputs = ({ holidays }: Member): ConfirmedInputs | undefined => holidays?.[dayFromNow(0).slice(0, 4)];

export function keepInputs(member: Member, { income, ...confirmed }: HolidayInputs): void {
  // The page shows whole dollars. An income that is only rounded hasn't changed.
  if (income !== whole(incomeOf(member))) setIncome(member, income);
  answered(member, 'income');
  // Other expenses count for this season only, so they don't confirm the usual ones.
  if (confirmed.monthlyExpenses === whole(expensesOf(member).amount)) answered(member, 'expenses');
  (member.holidays ??= {})[dayFromNow(0).slice(0, 4)] = confirmed;
}

export const areKnown = (inputs: Pick<HolidayBudget, keyof HolidayInputs>): inputs is HolidayInputs =>
  inputs.income !== null && inputs.monthlyExpenses !== null && inputs.savings !== null;

/** Without `sent`, the budget follows what is known about the member. */
export function holidayBudget(member: Member, sent?: HolidayInputs): HolidayBudget {
  if (!isHolidaySeason()) refuse('The holidays are over.');
  if (Object.values(sent ?? {}).some((amount) => !(amount >= 0 && amount <= most)))
    refuse(`Enter amounts from $0 to ${shortDollars(most * 100)}.`);
  const inputs = sent ?? inputsOf(member);
  const is_known = areKnown(inputs);
  const left = is_known ? monthlyPay(member, inputs.income) - inputs.monthlyExpenses : 0;
  const budget = is_known ? budgetFor(left, inputs.savings) : 0;
  return {
    ...inputs,
    message1: budget ? 'What you can spend on the holidays' : 'This year, small presents are the best ones',
    message2: String(budget),
    message3: !budget
      ? 'Your income leaves nothing over after your expenses. See in your <a href="/budget">budget</a> where something could be left over.'
      : left < 0
        ? 'It comes from your savings: your income leaves nothing over after taxes and expenses. See in your <a href="/budget">budget</a> where something could be left over.'
        : 'That’s about half of what you have left each month, plus a twentieth of your savings. Your <a href="/budget">budget</a> for everything else stays as it is.',
    // The page asks members to confirm a small budget. If something is unknown, it asks them in any case.
    holidayInputsUpdated: is_known && (sent ?? confirmedInputs(member)) !== undefined,
  };
}

const headings: Record<string, string> = {
  'cash-back': 'Get Something Back for Each Present',
  'low-rate': 'Pay for Them Over the Next Months',
  travel: 'For the Trip Home',
};

export const holidayCards = (member: Member): HolidayCard[] =>
  cardNeeds(member).groups.flatMap(({ type, cards: [card] }) => {
    const name = headings[type];
    return card && name ? [{ name, cardId: card.id, card }] : [];
  });

/** How one more card may change the score. */
export const holidayAlerts = (member: Member) =>
  improvementAlerts(member)
    .filter(({ alertType }) => alertType === 'addCreditCard')
    .map(({ alertContent: { timeframe, creditScoreTo, creditLimitAmount = 0 } }) => ({
      timeframe,
      creditScoreFrom: scoreOf(member).score,
      creditScoreTo,
      creditLimitAmount,
    }));
