import type { TradelineRecord } from '../../contract/report.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Asset, Holder, Point } from '../seed/money-records.ts';

/** Open loans of the report, and all accounts that are linked or kept by hand. */
export const accountsOf = ({ report: { accounts } }: Holder): TradelineRecord[] =>
  [accounts.other, accounts.tradelines.opened].flatMap((groups) => Object.values(groups).flat());

/** Under which its transactions and its history are found. */
export const accountId = (record: TradelineRecord): string => record.budgetingId ?? record.tradeLineLogicalId;

/** The member's own name for it comes first. */
export const nameOf = ({ tradeLineUserData, accountName }: TradelineRecord): string =>
  tradeLineUserData.accountName ?? accountName;

export const isDebt = ({ Key }: TradelineRecord): boolean => !['bank', 'cash', 'inv'].includes(Key);

/** The balance at the end of a day; before the first known one, that one: linking an account is no gain. */
function at(points: Point[] = [], day: string, today: number): number {
  if (day >= dayFromNow(0)) return today;
  return (points.findLast(([known]) => known <= day) ?? points[0])?.[1] ?? today;
}

/** An investment account is worth what lies in it, its cash included. */
export function balance(holder: Holder, record: TradelineRecord, day = dayFromNow(0)): number {
  const id = accountId(record);
  const held = holder.money.holdings.filter((one) => one.accountId === id);
  const link = record.tradeLineUserData.financialAccountUserData;
  const known = link?.budgetingBalance ?? record.currentBalance;
  const today =
    held.length && !link?.userManualBalance
      ? sum(held, ({ marketValue }) => centsOf(marketValue ?? 0))
      : centsOf(known);
  return at(holder.money.history[id], day, today);
}

/** What the member owns beside accounts, and what it was worth. */
export const valueOf = ({ money }: Holder, { id, cents }: Asset, day = dayFromNow(0)): number =>
  at(money.history[id], day, cents);
