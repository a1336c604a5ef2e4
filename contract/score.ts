import type { LoanGroup } from './report.ts';

/** The scale of credit scores. */
export const lowestScore = 300;
export const highestScore = 850;

/** A band begins at `from` and ends where the next one begins. */
export const scoreBands = [
  { from: 300, name: 'Poor' },
  { from: 580, name: 'Fair' },
  { from: 670, name: 'Good' },
  { from: 740, name: 'Very good' },
  { from: 800, name: 'Excellent' },
] as const;
export type ScoreBand = (typeof scoreBands)[number]['name'];

export const scoreBand = (score: number): ScoreBand =>
  scoreBands.findLast(({ from }) => score >= from)?.name ?? scoreBands[0].name;

/** Credit that can be used again and again. How much of it is in use affects the score. */
export const revolvingGroups: readonly LoanGroup[] = ['credit-card', 'loc', 'revolv'];

/**
 * How much of their limits is in use, in percent; null without a limit. When a card is closed, its limit ends, but not
 * its debt.
 */
export function limitUse(cards: readonly { balance: number; limit: number; closed?: boolean }[]): number | null {
  const limited = cards.filter(({ limit }) => limit > 0);
  const total = (amounts: number[]): number => amounts.reduce((sum, amount) => sum + Math.round(amount * 100), 0);
  const limits = total(limited.map(({ limit, closed }) => (closed ? 0 : limit)));
  const balances = total(limited.map(({ balance }) => balance));
  if (limits) return (balances / limits) * 100;
  return balances ? 100 : null;
}
