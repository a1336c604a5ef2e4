import { roundTo } from '../util/numbers';

/** What the member enters for a new holding. Amounts are in dollars. */
export interface HoldingInput {
  type: string;
  symbol: string;
  securityName: string;
  numberOfShares: number | null;
  totalCost: number | null;
  shareCost: number | null;
  /** The cost that the member has typed. The other one is calculated from it. */
  cost_by: 'totalCost' | 'shareCost';
  stockPrice: number | null;
  /** For cash: the amount. */
  marketValue: number | null;
  accountId: string;
  dateOfPurchase: string;
}

export const typeOptionsKey = ['stock', 'etf', 'mutualFund', 'bond', 'cash', 'other'];
export const typeOptions = ['Stock', 'ETF', 'Mutual Fund', 'Bond', 'Cash', 'Other'];

/** The name of a type, such as "Mutual Fund". Unknown types are returned unchanged. */
export const securityTypeText = (type: string): string => typeOptions[typeOptionsKey.indexOf(type)] ?? type;

/** When one of the two costs changes, the other one follows. A new number of shares changes neither. */
export function followCost(now: HoldingInput, before: HoldingInput): HoldingInput {
  const { totalCost, shareCost, cost_by } = now;
  const count = now.numberOfShares || 1;
  if (totalCost !== before.totalCost || cost_by !== before.cost_by)
    return { ...now, shareCost: totalCost === null ? null : roundTo(totalCost / count, 2) };
  if (shareCost === before.shareCost) return now;
  return { ...now, totalCost: shareCost === null ? null : roundTo(shareCost * count, 2) };
}

/** The cost of all shares. If the member typed a cost per share, it also applies to shares that they entered later. */
export function costOf({ cost_by, totalCost, shareCost, numberOfShares }: HoldingInput): number | null {
  if (cost_by === 'totalCost' || totalCost === null || shareCost === null) return totalCost;
  const count = numberOfShares || 1;
  return shareCost === roundTo(totalCost / count, 2) ? totalCost : roundTo(shareCost * count, 2);
}

/** The errors by field. The cost may be empty; the gain is then unknown. */
export function errorsOf(input: HoldingInput): Partial<Record<keyof HoldingInput, string>> {
  const { type, symbol, numberOfShares, accountId, marketValue, dateOfPurchase, totalCost } = input;
  const account = accountId ? {} : { accountId: 'Please enter account.' };
  if (type === 'cash') return { ...(marketValue === null && { marketValue: 'Please enter amount.' }), ...account };
  return {
    ...(!symbol && { symbol: 'Please enter symbol.' }),
    ...(!numberOfShares && { numberOfShares: 'Please enter number of shares.' }),
    ...(totalCost && !dateOfPurchase && { dateOfPurchase: 'Please enter date.' }),
    ...account,
  };
}
