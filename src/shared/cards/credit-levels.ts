import { creditLevels } from '../../../contract/cards.ts';

export const scoreRanges = creditLevels;
export const noHistory = 'No Credit/Limited History';

const looks = ['ultra-appr', 'high-appr', 'med-appr', 'low-appr'] as const;
/** Classes for levels of credit and for odds, from the best to the worst. */
export type Look = (typeof looks)[number] | 'limited-appr';

/** The kit's color class for each look. */
export const lookTones: Record<Look, string> = {
  'ultra-appr': 'good',
  'high-appr': 'good',
  'med-appr': 'plan',
  'low-appr': 'warn',
  'limited-appr': '',
};

export const GetCreditLook = (level: string): Look =>
  looks[scoreRanges.findIndex(({ name }) => name === level)] ?? 'limited-appr';

/** The options of a list, as markup. */
export function GetCreditOptions(with_score = false, full_text = false): string[] {
  const options = scoreRanges.map(({ name, low, high }) => {
    const range = low > 749 ? 'Above 749' : `${low} - ${high}`;
    return name + (full_text ? ' Credit' : '') + (with_score ? ` &ndash; ${range}` : '');
  });
  return [...options, noHistory];
}

/** The level that a score belongs to. */
export const CalculateMinCred = (score: number): string =>
  scoreRanges.find(({ low }) => score >= low)?.name ?? noHistory;

/** How far a score has to be above the lowest accepted score for each estimate. */
const odds = [
  [50, 'Excellent'],
  [25, 'Very Good'],
  [0, 'Good'],
  [-30, 'Fair'],
] as const;

/** Our estimate for a member's score (0 if there is none) and a card that requires the level. */
export function CalculateApprOdds(score: number, level: string): string {
  const needed = scoreRanges.find(({ name }) => name === level)?.low;
  // Cards without a required score are made for people who don't have one yet.
  if (!needed) return 'Good';
  return odds.find(([margin]) => score >= needed + margin)?.[1] ?? 'Limited';
}

const oddsLooks: Record<string, Look> = {
  excellent: 'ultra-appr',
  outstanding: 'ultra-appr',
  'pre-approved': 'ultra-appr',
  'pre-selected': 'ultra-appr',
  'very good': 'high-appr',
  good: 'med-appr',
  fair: 'low-appr',
};

export const GetApprLook = (text: string): Look => oddsLooks[text.toLowerCase()] ?? 'limited-appr';

/** A level or an estimate in words, with its class. */
export interface Odds {
  text: string;
  cls: Look | '';
}

/** The lowest level in a lender's list, such as "Excellent, Good". */
export const lowestLevel = (accepted: string): string =>
  ['Limited History', 'Bad', 'Fair', 'Good', 'Excellent'].find((level) => accepted.includes(level)) ?? '';

export function oddsFor(score: number, level: string): Odds {
  const text = CalculateApprOdds(score, level === 'Limited History' ? noHistory : level);
  return { text, cls: GetApprLook(text) };
}
