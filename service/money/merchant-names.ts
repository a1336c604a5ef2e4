import type { TransactionRecord } from '../../contract/transactions.ts';
import { getOrInsert } from '../core/maps.ts';
import type { Money } from '../records/money-records.ts';

/** The name that the member has given to a merchant, or else ours. Its new purchases get it. */
export const usualName = ({ merchants }: Money, ours: string): string => merchants.get(ours)?.name ?? ours;

/** Purchases that get another name stay in the bucket to which the member has moved their merchant for a month. */
export function keepMoved({ plan: { moves = [] } }: Money, before: string, name: string): void {
  const known = new Set(moves.flatMap(({ merchant, month }) => (merchant === name ? month : [])));
  const own = moves.filter(({ merchant, month }) => merchant === before && !known.has(month));
  moves.push(...own.map((move) => ({ ...move, merchant: name })));
}

/**
 * Renames these purchases, which all have the same name. Later purchases get the new one, too, unless the old name was
 * only that of single purchases.
 */
export function renamePurchases(money: Money, purchases: TransactionRecord[], name: string): void {
  const renamed = new Set(purchases);
  const others = new Set(
    money.transactions.flatMap((other) => (renamed.has(other) ? [] : other.qfDisplayMerchantName)),
  );
  if (purchases[0]) keepMoved(money, purchases[0].userDisplayMerchantName, name);
  for (const purchase of purchases) {
    const { qfDisplayMerchantName: ours, userDisplayMerchantName: before } = purchase;
    if (usualName(money, ours) === before || !others.has(ours)) getOrInsert(money.merchants, ours, {}).name = name;
    purchase.userDisplayMerchantName = name;
  }
}
