import { CalculateApprOdds, noHistory } from '../../../contract/approval-odds.ts';
import { creditLevels } from '../../../contract/cards.ts';

export { CalculateApprOdds, CalculateMinCred, lowestLevel, lowestScore } from '../../../contract/approval-odds.ts';

export const scoreRanges = creditLevels;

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

export function oddsFor(score: number, accepted: string, has_deposit = false): Odds {
  const text = CalculateApprOdds(score, accepted, has_deposit);
  return { text, cls: GetApprLook(text) };
}
