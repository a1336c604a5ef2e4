import { isNumber } from '../../../shared/util/types';
import { toNumber } from '../../../shared/util/numbers';

export interface AmountState {
  amount: string;
  over_balance_error: boolean;
  /** The last amount was higher than the balance, so it was removed. */
  over_balance_triggered: boolean;
}

export const noAmount: AmountState = { amount: '', over_balance_error: false, over_balance_triggered: false };

/**
 * Checks an amount while it is typed. An amount above the balance is removed, and its error stays until a valid one is
 * entered.
 */
export function enterAmount(entry: string, balance: string, before: AmountState): AmountState {
  const [typed, owed] = [toNumber(entry), toNumber(balance)];
  if (!isNumber(owed)) return { ...noAmount, amount: entry };
  if (!isNumber(typed)) return { ...before, amount: entry, over_balance_error: before.over_balance_triggered };
  const over = typed > owed;
  return { amount: over ? '' : entry, over_balance_error: over, over_balance_triggered: over };
}
