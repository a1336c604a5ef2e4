import type { HolidayBudget, HolidayCard, HolidayInputs } from '../../contract/holiday.ts';
import { cardNeeds } from './cards.ts';
import { showMoney } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { accountsOf } from '../figures/account.ts';
import { isHolidaySeason } from './holidays.ts';
import { improvementAlerts } from '../credit/programme.ts';
import { scoreRecord } from '../credit/score-record.ts';
import type { Member } from '../state.ts';

const most = 9_999_999;

/** Half of what is left each month, plus a twentieth of the savings, in whole tens of dollars and never below 0. */
export function holidayBudgetOf({ income, monthlyExpenses, savings }: HolidayInputs): number {
  const left = income / 12 - monthlyExpenses;
  return Math.max(0, Math.floor((left / 2 + savings / 20) / 10) * 10);
}

function inputsOf(member: Member): HolidayInputs {
  const { income, expensesInfo, investmentInfo } = scoreRecord(member);
  const has_bank = accountsOf(member).some(({ Key }) => Key === 'bank');
  return {
    income: Math.round(income),
    monthlyExpenses: Math.round(expensesInfo?.monthlyHouseholdExpenses ?? 0),
    savings: Math.round(has_bank ? (investmentInfo?.totalBankBalance ?? 0) : (member.savings ?? 0)),
  };
}

const confirmedInputs = ({ holidays }: Member): HolidayInputs | undefined => holidays?.[dayFromNow(0).slice(0, 4)];

export function keepInputs(member: Member, inputs: HolidayInputs): void {
  (member.holidays ??= {})[dayFromNow(0).slice(0, 4)] = inputs;
}

/** Without `sent`, the budget follows the inputs that were last confirmed. */
export function holidayBudget(member: Member, sent?: HolidayInputs): HolidayBudget {
  if (!isHolidaySeason()) refuse('The holidays are over.');
  if (Object.values(sent ?? {}).some((amount) => !(amount >= 0 && amount <= most)))
    refuse(`Enter amounts from $0 to ${showMoney(most * 100).replace('.00', '')}.`);
  const confirmed = sent ?? confirmedInputs(member);
  const inputs = confirmed ?? inputsOf(member);
  const budget = holidayBudgetOf(inputs);
  return {
    ...inputs,
    message1: budget ? 'What you can spend on the holidays' : 'This year, small presents are the best ones',
    message2: String(budget),
    message3: budget
      ? 'That’s half of what you have left each month, plus a twentieth of your savings. Your <a href="/budget">budget</a> for everything else stays as it is.'
      : 'Your income leaves nothing over after your expenses. See in your <a href="/budget">budget</a> where something could be left over.',
    holidayInputsUpdated: confirmed !== undefined,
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
      creditScoreTo,
      creditLimitAmount,
    }));
