import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { DateToText } from '../../util/dates';

const day = 24 * 60 * 60_000;

/** A planned one, at least a whole day ahead. */
export const isUpcoming = ({ transactionDatetime }: TransactionRecord, now = Date.now()): boolean =>
  new Date(transactionDatetime).getTime() - now >= day;

/** Seen from the account that was asked for, else by itself. */
export const comesIn = ({ localIncomeFlag, income }: Pick<TransactionRecord, 'localIncomeFlag' | 'income'>): boolean =>
  localIncomeFlag ?? income;

/** The receiving side of a transfer names where the money came from. */
export const isTransferFrom = ({ accountIdFrom, accountIdTo, income }: TransactionRecord): boolean =>
  accountIdFrom || accountIdTo ? Boolean(accountIdFrom) : income;

/** "Today", or "Dec 21, 2026". */
export function dayText(date: string, now = new Date()): string {
  const text = (value: unknown) => DateToText(value, { shortM: true, twoDigitsDate: true });
  const shown = text(date.slice(0, 10));
  return shown === text(now) ? 'Today' : shown;
}

export interface Kinds {
  transfer: boolean;
  debt: boolean;
}

/** Accounts are held by id, and a record can know the name of one that is gone. */
export interface AccountNames {
  own: string;
  other: string;
}

/** A payment of a debt is known by the lender. */
export const rowName = (item: TransactionRecord, { debt }: Kinds, { other }: AccountNames): string =>
  (debt && other) || item.userDisplayMerchantName;

/** What stands below the name. Where the money is or went says more than "Transfers". */
export function rowDetail(item: TransactionRecord, { transfer }: Kinds, { own, other }: AccountNames): string {
  const pending = item.status === 'pending' && (own ? `Pending on your ${own}` : 'Pending');
  const moved = transfer && other && `Transfer ${isTransferFrom(item) ? 'from' : 'to'}: ${other}`;
  return [item.ignored && 'Ignored', pending || moved || item.userSubcategoryName].filter(Boolean).join(' · ');
}
