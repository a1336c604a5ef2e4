import { isNumber } from '../../../shared/util/types';
import { toNumber } from '../../../shared/util/numbers';

export interface AmountState {
  amount: string;
  over_balance_error: boolean;
  /** The last entry was above the balance, and wasn't kept. */
  over_balance_triggered: boolean;
}

export const noAmount: AmountState = { amount: '', over_balance_error: false, over_balance_triggered: false };

/** Nobody pays more than they owe: such an entry is emptied, and the error stays until a valid one comes. */
export function enterAmount(entry: string, balance: string, before: AmountState): AmountState {
  const [typed, owed] = [toNumber(entry), toNumber(balance)];
  if (!isNumber(owed)) return { ...noAmount, amount: entry };
  if (!isNumber(typed)) return { ...before, amount: entry, over_balance_error: before.over_balance_triggered };
  const over = typed > owed;
  return { amount: over ? '' : entry, over_balance_error: over, over_balance_triggered: over };
}
