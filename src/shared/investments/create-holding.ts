import { roundTo } from '../util/numbers';

/** What the member types of a new holding. Amounts are dollars. */
export interface HoldingInput {
  type: string;
  symbol: string;
  securityName: string;
  numberOfShares: number | null;
  totalCost: number | null;
  shareCost: number | null;
  /** Which of the two the member types. */
  cost_by: 'totalCost' | 'shareCost';
  stockPrice: number | null;
  /** Of cash: how much there is. */
  marketValue: number | null;
  accountId: string;
  dateOfPurchase: string;
}

export const typeOptionsKey = ['stock', 'etf', 'mutualFund', 'bond', 'cash', 'other'];
export const typeOptions = ['Stock', 'ETF', 'Mutual Fund', 'Bond', 'Cash', 'Other'];

/** "Mutual Fund"; as it was told where we have no name for it. */
export const securityTypeText = (type: string): string => typeOptions[typeOptionsKey.indexOf(type)] ?? type;

/** The two costs follow each other; the number of shares changes neither. */
export function setInput(input: HoldingInput, changes: Partial<HoldingInput>): HoldingInput {
  const next = { ...input, ...changes };
  const count = next.numberOfShares || 1;
  if ('totalCost' in changes) next.shareCost = next.totalCost === null ? null : roundTo(next.totalCost / count, 2);
  if ('shareCost' in changes) next.totalCost = next.shareCost === null ? null : roundTo(next.shareCost * count, 2);
  return next;
}

/** What all shares have cost. A cost per share also counts for shares that were added since it was typed. */
export function costOf({ cost_by, totalCost, shareCost, numberOfShares }: HoldingInput): number | null {
  if (cost_by === 'totalCost' || totalCost === null || shareCost === null) return totalCost;
  const count = numberOfShares || 1;
  return shareCost === roundTo(totalCost / count, 2) ? totalCost : roundTo(shareCost * count, 2);
}

export type HoldingErrors = Partial<Record<keyof HoldingInput, string>>;

/** What it cost may be unknown: then the holding has no gain yet. */
export function errorsOf(input: HoldingInput, is_held: boolean): HoldingErrors {
  const { type, symbol, numberOfShares, accountId, marketValue, dateOfPurchase, totalCost } = input;
  const account = accountId ? {} : { accountId: 'Please enter account.' };
  if (type === 'cash') return { ...(marketValue === null && { marketValue: 'Please enter amount.' }), ...account };
  return {
    ...(!symbol && { symbol: 'Please enter symbol.' }),
    ...(is_held && { symbol: `${symbol} is in this account already. Add an activity to it instead.` }),
    ...(!numberOfShares && { numberOfShares: 'Please enter number of shares.' }),
    ...(totalCost && !dateOfPurchase && { dateOfPurchase: 'Please enter date.' }),
    ...account,
  };
}
