import type { TradelineRecord } from '../../contract/report.ts';
import type { Scenario } from '../../contract/simulator.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Member } from '../core/state.ts';

const allowed = 30;

export function simulationsLeft({ simulations }: Member): number {
  const first = dayFromNow(-30);
  return allowed - simulations.filter((day) => day > first).length;
}

export const limitOf = ({ creditLimit }: TradelineRecord): number => Number(creditLimit.replace(/[^\d.]/g, ''));

/** How much of the limits is in use: cards and credit lines, with one of them changed. */
function used(member: Member, changed?: string, change: { balance?: number; limit?: number } = {}): number {
  const { opened } = member.report.accounts.tradelines;
  const cards = [opened['credit-card'], opened.loc, opened.revolv].flatMap((group) => group ?? []);
  const of = (card: TradelineRecord): { balance: number; limit: number } => ({
    balance: card.currentBalance,
    limit: limitOf(card),
    ...(card.tradeLineLogicalId === changed && change),
  });
  const limit = cards.reduce((sum, card) => sum + of(card).limit, 0);
  return limit ? cards.reduce((sum, card) => sum + of(card).balance, 0) / limit : 0;
}

/** Points that a change of use brings: a tenth less of the limits is worth about seven. */
const gain = (member: Member, changed: string, change: { balance?: number; limit?: number }): number =>
  (used(member) - used(member, changed, change)) * 70;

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

const inScale = (score: number): number => Math.min(850, Math.max(300, Math.round(score)));

/** The two ends of an estimate. */
export function estimate(member: Member, info: Scenario): [number, number] {
  const change = points(member, info);
  const score = member.signon.score ?? 0;
  return [inScale(score + change * 0.8), inScale(score + change * 1.2)];
}
