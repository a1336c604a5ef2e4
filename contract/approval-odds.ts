import { creditLevels } from './cards.ts';
import { type CreditCode, creditCodes } from './products.ts';

/** What lenders ask of somebody's credit, and how likely they are to say yes. Cards and loans have the same rules. */

export const noHistory = 'No Credit/Limited History';

/** The level that a score belongs to. */
export const CalculateMinCred = (score: number): string =>
  creditLevels.find(({ low }) => score >= low)?.name ?? noHistory;

const codes = Object.keys(creditCodes) as CreditCode[];

/** The code of that level. The rate of a loan depends on it. */
export const creditCodeOf = (score: number): CreditCode =>
  codes.find((code) => creditCodes[code] === CalculateMinCred(score)) ?? 'nc';

/**
 * The lowest score with which somebody is accepted, for a lender's list such as "Excellent, Good". Without a deposit,
 * not even lenders that accept bad credit take everybody.
 */
export function lowestScore(accepted: string, has_deposit = false): number | undefined {
  const level = creditLevels.findLast(({ name }) => accepted.includes(name));
  return level?.name === 'Bad' && !has_deposit ? 500 : level?.low;
}

/** How far a score has to be above the lowest accepted score for each estimate. */
const odds = [
  [50, 'Excellent'],
  [25, 'Very Good'],
  [0, 'Good'],
  [-30, 'Fair'],
] as const;

/** Our estimate for a member's score (0 if there is none) and a lender's list, such as "Excellent, Good". */
export function CalculateApprOdds(score: number, accepted: string, has_deposit = false): string {
  // Lenders that also accept people without a history judge everybody else by their score.
  const needed = lowestScore(accepted, has_deposit);
  // Products without a required score are made for people who don't have one yet.
  if (!needed) return 'Good';
  return odds.find(([margin]) => score >= needed + margin)?.[1] ?? 'Limited';
}

/** The lowest level in a lender's list, such as "Excellent, Good". */
export const lowestLevel = (accepted: string): string =>
  ['Limited History', 'Bad', 'Fair', 'Good', 'Excellent'].find((level) => accepted.includes(level)) ?? '';
