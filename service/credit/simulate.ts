import { highestScore, lowestScore } from '../../contract/score.ts';
import type { Scenario } from '../../contract/simulator.ts';
import { openLoans } from '../figures/account.ts';
import { scoreOf, usedLimits } from '../figures/credit.ts';
import { dayFromNow } from '../core/clock.ts';
import { getOrInsert } from '../core/maps.ts';
import type { Member } from '../state.ts';

const allowed = 30;

export function simulationsLeft({ simulations }: Member): number {
  const first = dayFromNow(-30);
  return allowed - simulations.filter((day) => day > first).length;
}

/** A typical first score. Estimates for members without a score start from it. */
const firstScore = 640;
/** The points that a member's first account adds. */
const firstAccount = 30;

/** The points that each month without changes adds. */
const perMonth = 1.4;
/** The points for each percent less of the cards' limits in use. */
const perPercent = 0.7;
/** A new account costs points at first. The effect fades within a year. */
const newAccount = (months: number): number => -9 * Math.max(0, 1 - months / 12);

/** Something that the simulator can estimate, or a number of points for anything else. */
export type Step = Scenario | number;

/** Roughly how many points a step adds after some months, without its effect on the use of the cards' limits. */
function points(step: Step, months: number, has_loans: boolean): number {
  if (typeof step === 'number') return step;
  if ('addAccount' in step) return has_loans ? newAccount(months) : firstAccount;
  if ('closeAccount' in step) return -4;
  if ('payoffCollections' in step) return 14 * step.payoffCollections.length;
  if ('addInquiry' in step) return -5;
  if ('removeInquiry' in step) return 4 * step.removeInquiry.length;
  if ('timeSimulation' in step) return perMonth * step.timeSimulation;
  if ('missNextPayment' in step) return -45 - 8 * step.missNextPayment.length;
  if ('default' in step) return -120;
  if ('removeChargedOff' in step) return 20 * step.removeChargedOff.length;
  if ('changeBalance' in step || 'changeLimit' in step) return 0;
  if ('collections' in step) return step.collections.accountType === 'Medical' ? 0 : -60;
  return 'addBankruptcy' in step ? -170 : 60;
}

/** The points that all steps together add by changing how much of the cards' limits is in use. */
function lessUse(member: Member, steps: Step[]): number {
  const changed: NonNullable<Parameters<typeof usedLimits>[1]> = new Map();
  for (const step of steps) {
    if (typeof step === 'number') continue;
    if ('changeBalance' in step)
      getOrInsert(changed, step.changeBalance.account, {}).balance = step.changeBalance.amount;
    if ('changeLimit' in step) getOrInsert(changed, step.changeLimit.account, {}).limit = step.changeLimit.amount;
    if ('closeAccount' in step) for (const id of step.closeAccount) changed.set(id, { closed: true });
    if ('addAccount' in step && step.addAccount.accountType === 'Credit Card')
      changed.set('new', { balance: 0, limit: (changed.get('new')?.limit ?? 0) + step.addAccount.amount });
  }
  return ((usedLimits(member) ?? 0) - (usedLimits(member, changed) ?? 0)) * perPercent;
}

const inScale = (score: number): number => Math.min(highestScore, Math.max(lowestScore, Math.round(score)));

const changeBy = (member: Member, steps: Step[], months: number): number => {
  const has_loans = openLoans(member).length > 0;
  return steps.reduce<number>((sum, step) => sum + points(step, months, has_loans), lessUse(member, steps));
};

/** The score after some months in which the member has taken these steps, and nothing else has happened. */
export const projectedScore = (member: Member, months: number, steps: Step[] = []): number =>
  inScale((scoreOf(member).score ?? firstScore) + perMonth * months + changeBy(member, steps, months));

/** The score once accounts that are past due have been brought current. */
export const scoreOnceCurrent = (score: number, accounts: number): number => inScale(score + 14 + 8 * accounts);

/** The lowest and the highest score that a change is likely to lead to. */
export function estimate(member: Member, info: Scenario): [number, number] {
  const change = changeBy(member, [info], 0);
  const score = scoreOf(member).score ?? firstScore;
  return [inScale(score + change * 0.8), inScale(score + change * 1.2)];
}
