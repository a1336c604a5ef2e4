import { monthsPassed } from '../../contract/days.ts';
import type { PublicRecord } from '../../contract/report.ts';
import { limitUse, revolvingGroups, scoreBand } from '../../contract/score.ts';
import { dayIn } from '../core/clock.ts';
import type { Member } from '../state.ts';
import type { Holder } from '../records/money-records.ts';
import { limitOf, openLoans } from './account.ts';
import { balance, reportedBalance } from './balances.ts';

/** Figures from the credit report as a whole. Those of single loans are in `account.ts`. */

export interface CreditScore {
  /** null if the credit bureau knows too little about the member to give a score. */
  score: number | null;
  /** The day of the credit report that the score belongs to. */
  day: string;
  /** Points gained or lost since the previous report. */
  change: number;
  /**
   * The name of the score's band, such as "Good". It is "Thinfile" without a score, and empty before the first report.
   */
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

/** The public records in the report of a day. Bankruptcies leave it after ten years, others after seven. */
export const publicRecordsOn = ({ report }: Pick<Holder, 'report'>, day: string): PublicRecord[] =>
  report.publicRecords.filter(({ type, dateFiledDisplay }) => {
    const filed = dayIn(dateFiledDisplay);
    return filed <= day && monthsPassed(filed, day) < (type.includes('BANKRUPTCY') ? 120 : 84);
  });

/** Whether there is anything for the payoff plan to show, even if all of it is excluded. */
export const hasDebt = (holder: Holder): boolean => openLoans(holder).some((loan) => balance(holder, loan) > 0);

/** How much of the limits of all cards and credit lines was in use, in percent, as it was reported by a day. */
export const usedLimits = (holder: Holder, day?: string): number | null =>
  limitUse(
    openLoans(holder)
      .filter(({ Key }) => revolvingGroups.some((group) => group === Key))
      .map((card) => ({ balance: reportedBalance(holder, card, day) / 100, limit: limitOf(card) / 100 })),
  );
