import { isNumber } from '../../../shared/util/types';
import { toNumber } from '../../../shared/util/numbers';

/** Whether the amount is higher than the balance. If that isn't a number, nobody can tell. */
export function isOverBalance(amount: number | null, balance: string): boolean {
  const owed = toNumber(balance);
  return amount !== null && isNumber(owed) && amount > owed;
}
