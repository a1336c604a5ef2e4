import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Account, Holder } from '../records/money-records.ts';
import { everyAccount, isDebt, isOwed } from './account.ts';
import { balance, knownDays, valuedDays, valueOf } from './balances.ts';

export interface Worth {
  assets: number;
  debts: number;
  total: number;
}

/** What was deleted as an asset or a debt. It still counts on the days before that. */
const ended = ({ money }: Holder, as: 'assets' | 'debts'): { id: string }[] =>
  Object.keys(money.ended).flatMap((id) => (money.ended[id] === as ? { id } : []));

/** Loans that are closed today still count on the days when something was owed on them. */
const countedAccounts = (holder: Holder): Account[] =>
  everyAccount(holder).filter((account) => !isDebt(account) || isOwed(account));

/** The first day on which a balance or value is known. */
export const worthSince = (holder: Holder): string =>
  [
    ...countedAccounts(holder).flatMap((account) => knownDays(holder, account).slice(0, 1)),
    ...[...holder.money.assets, ...ended(holder, 'assets'), ...ended(holder, 'debts')].flatMap((asset) =>
      valuedDays(holder, asset).slice(0, 1),
    ),
  ].sort()[0] ?? dayFromNow(0);

/** What the member owned and owed at the end of a day. What was deleted since then still counts. */
export function netWorth(holder: Holder, day = dayFromNow(0)): Worth {
  const records = countedAccounts(holder);
  const value = (asset: { id: string }): number => valueOf(holder, asset, day);
  const debts =
    sum(records.filter(isDebt), (account) => balance(holder, account, day)) + sum(ended(holder, 'debts'), value);
  const assets =
    sum(
      records.filter((account) => !isDebt(account)),
      (account) => balance(holder, account, day),
    ) + sum([...holder.money.assets, ...ended(holder, 'assets')], value);
  return { assets, debts, total: assets - debts };
}
