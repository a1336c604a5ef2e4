import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Holder } from '../seed/money-records.ts';
import { accountsOf, balance, closedLoans, isDebt, valueOf } from './account.ts';

export interface Worth {
  assets: number;
  debts: number;
  total: number;
}

export function netWorth(holder: Holder, day = dayFromNow(0)): Worth {
  const records = accountsOf(holder);
  // What is closed today was owed before.
  const debts = sum([...records.filter(isDebt), ...closedLoans(holder)], (one) => balance(holder, one, day));
  const assets =
    sum(
      records.filter((one) => !isDebt(one)),
      (one) => balance(holder, one, day),
    ) + sum(holder.money.assets, (asset) => valueOf(holder, asset, day));
  return { assets, debts, total: assets - debts };
}
