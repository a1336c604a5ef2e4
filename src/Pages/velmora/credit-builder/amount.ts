import { isNumber } from '../../../shared/util/types';
import { toNumber } from '../../../shared/util/numbers';

/** Whether the typed amount is higher than the balance. If one of them isn't a number, nobody can tell. */
export function isOverBalance(entry: string, balance: string): boolean {
  const [typed, owed] = [toNumber(entry), toNumber(balance)];
  return isNumber(typed) && isNumber(owed) && typed > owed;
}
