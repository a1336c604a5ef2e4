import { limitUse, revolvingGroups, scoreBand } from '../../contract/score.ts';
import type { Member } from '../core/state.ts';
import type { Holder } from '../seed/money-records.ts';
import { balance, limitOf, openLoans, reportedBalance } from './account.ts';

/** What the credit report says. Lenders' own figures are in `account.ts`. */

export interface CreditScore {
  /** null: the bureau knows too little of the member. */
  score: number | null;
  /** Of the report that it was made with. */
  day: string;
  /** Against the report before. */
  change: number;
  /** Where it lies on the scale; "Thinfile" without a score, and empty before there is a report. */
  word: string;
}

export function scoreOf({ scores: [newest, before], report, signon }: Member): CreditScore {
  const score = newest?.score ?? null;
  return {
    score,
    day: newest?.day ?? report.userData.reportDate,
    change: newest && before ? newest.score - before.score : 0,
    word: score === null ? (signon.full ? 'Thinfile' : '') : scoreBand(score),
  };
}

/** The report has loans on which something is owed: there is something to pay off. */
export const hasDebt = (holder: Holder): boolean => openLoans(holder).some((loan) => balance(holder, loan) > 0);

interface Use {
  balance: number;
  limit: number;
}

/** How much of the limits of cards and credit lines is in use, in percent; with some of them changed or new, by id. */
export function usedLimits(holder: Holder, changes: Record<string, Partial<Use>> = {}): number | null {
  const cards = openLoans(holder).filter(({ Key }) => revolvingGroups.some((group) => group === Key));
  const uses = cards.map((card): [string, Use] => [
    card.tradeLineLogicalId,
    { balance: reportedBalance(holder, card) / 100, limit: limitOf(card) / 100 },
  ]);
  const known = new Map(uses);
  for (const [id, change] of Object.entries(changes))
    known.set(id, { balance: 0, limit: 0, ...known.get(id), ...change });
  return limitUse([...known.values()]);
}
