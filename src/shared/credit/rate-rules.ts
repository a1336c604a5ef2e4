import type { TradelineUserData } from '../../../contract/report.ts';
import { DateToText, readDate } from '../util/dates';

/** "May 2027". */
export const monthOf = (end: TradelineUserData['promotionalPeriodEndDate']): string =>
  DateToText(end, { shortM: true, noDate: true });

/** The day some months from today, in milliseconds. If that month is too short, it is the month's last day. */
export function endPeriod(months: number, from = new Date()): number {
  const end = new Date(from);
  end.setMonth(end.getMonth() + months);
  if (end.getDate() !== from.getDate()) end.setDate(0);
  return end.getTime();
}

/** What a member enters about a rate. */
export interface RateInput {
  interestRate: number | null;
  promotionalRate: boolean;
  promotionalInterestRate: number | null;
  /** How many more months the intro rate lasts. */
  promotionalPeriod: number | null;
}

export function rateInput(user_data: TradelineUserData, now = new Date()): RateInput {
  const end = readDate(user_data.promotionalPeriodEndDate);
  const left = end ? (end.getFullYear() - now.getFullYear()) * 12 + end.getMonth() - now.getMonth() : 0;
  const lasts = Boolean(user_data.promotionalRate) && left > 0;
  return {
    interestRate: user_data.interestRate ?? null,
    promotionalRate: lasts,
    promotionalInterestRate: lasts ? (user_data.promotionalInterestRate ?? null) : null,
    promotionalPeriod: lasts ? left : null,
  };
}

/**
 * The rate as a text, such as "3.9% till May 2027, then 22.9%"; empty if it is unknown. It says so if the rate is an
 * estimate.
 */
export function rateText(
  user_data: TradelineUserData,
  { apr, estimated }: { apr: number | null; estimated: boolean },
): string {
  const { promotionalRate, promotionalInterestRate: intro, promotionalPeriodEndDate: end } = user_data;
  const until_day = readDate(end);
  const lasts = promotionalRate && typeof intro === 'number' && until_day && until_day > new Date();
  const rate = apr === null ? '' : `${apr}%${estimated ? ' (estimate)' : ''}`;
  if (!lasts) return rate;
  const until = `${intro}% till ${monthOf(end)}`;
  return rate && typeof user_data.interestRate === 'number' ? `${until}, then ${rate}` : until;
}

/** Moves the typed rate to the field that now applies: intro rate or regular rate. */
export const SwitchInterest = (input: RateInput, promotionalRate: boolean): RateInput =>
  promotionalRate === input.promotionalRate
    ? input
    : promotionalRate
      ? { ...input, promotionalRate, promotionalInterestRate: input.interestRate, interestRate: null }
      : { ...input, promotionalRate, interestRate: input.promotionalInterestRate, promotionalInterestRate: null };

export const rateProblems = ({ promotionalRate, ...input }: RateInput): { rate?: string; period?: string } => ({
  ...((promotionalRate ? input.promotionalInterestRate : input.interestRate) === null && {
    rate: 'Please enter your rate.',
  }),
  ...(promotionalRate && !input.promotionalPeriod && { period: 'Please enter how many months it still lasts.' }),
});

export const rateFacts = (input: RateInput): Omit<TradelineUserData, 'tradeLineLogicalId'> => ({
  ...input,
  promotionalPeriodEndDate: input.promotionalRate ? endPeriod(input.promotionalPeriod ?? 0) : null,
});
