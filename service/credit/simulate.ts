import { highestScore, lowestScore } from '../../contract/score.ts';
import type { Scenario } from '../../contract/simulator.ts';
import { scoreOf, usedLimits } from '../figures/credit.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Member } from '../core/state.ts';

const allowed = 30;

export function simulationsLeft({ simulations }: Member): number {
  const first = dayFromNow(-30);
  return allowed - simulations.filter((day) => day > first).length;
}

/** Points that a change of use brings: a tenth less of the limits is worth about seven. */
const gain = (member: Member, changed: string, change: { balance?: number; limit?: number }): number =>
  ((usedLimits(member) ?? 0) - (usedLimits(member, changed, change) ?? 0)) * 0.7;

/** Roughly what such a thing does to a score. */
function points(member: Member, info: Scenario): number {
  if ('addAccount' in info) return -9;
  if ('closeAccount' in info) return -4 + gain(member, info.closeAccount[0] ?? '', { balance: 0, limit: 0 });
  if ('payoffCollections' in info) return 14 * info.payoffCollections.length;
  if ('addInquiry' in info) return -5;
  if ('removeInquiry' in info) return 4 * info.removeInquiry.length;
  if ('timeSimulation' in info) return 1.4 * info.timeSimulation;
  if ('missNextPayment' in info) return -45 - 8 * info.missNextPayment.length;
  if ('default' in info) return -120;
  if ('removeChargedOff' in info) return 20 * info.removeChargedOff.length;
  if ('changeBalance' in info) return gain(member, info.changeBalance.account, { balance: info.changeBalance.amount });
  if ('changeLimit' in info) return gain(member, info.changeLimit.account, { limit: info.changeLimit.amount });
  if ('collections' in info) return info.collections.accountType === 'Medical' ? 0 : -60;
  return 'addBankruptcy' in info ? -170 : 60;
}

/** The score once accounts that are past due have been brought current. */
export const scoreOnceCurrent = (score: number, accounts: number): number => inScale(score + 14 + 8 * accounts);

const inScale = (score: number): number => Math.min(highestScore, Math.max(lowestScore, Math.round(score)));

/** The two ends of an estimate. */
export function estimate(member: Member, info: Scenario): [number, number] {
  const change = points(member, info);
  const score = scoreOf(member).score ?? 0;
  return [inScale(score + change * 0.8), inScale(score + change * 1.2)];
}
