import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { DateToText } from '../../util/dates';
import { cents, formatMoney } from '../../util/money';

const day = 24 * 60 * 60_000;

/** Whether this is a planned transaction, at least a whole day ahead. */
export const isUpcoming = ({ transactionDatetime }: TransactionRecord, now = Date.now()): boolean =>
  new Date(transactionDatetime).getTime() - now >= day;

/** Whether money comes in. If the list is about one account, this is seen from that account. */
export const comesIn = ({ localIncomeFlag, income }: Pick<TransactionRecord, 'localIncomeFlag' | 'income'>): boolean =>
  localIncomeFlag ?? income;

/** The amount as lists show it: "+$1,118.40" for money that came in, and without a sign for spending. */
export const amountText = (transaction: Pick<TransactionRecord, 'amount' | 'localIncomeFlag' | 'income'>): string =>
  (comesIn(transaction) ? '+' : '') + formatMoney(cents(transaction.amount));

/** The same for a total in dollars, which is positive if more money came in than was spent. */
export const totalText = (total: number): string => (total > 0 ? '+' : '') + formatMoney(cents(Math.abs(total)));

/** How a transaction came into the list. Imported ones are also marked as created by the member. */
export const originOf = ({
  imported,
  userCreated,
  virtualTransfer,
}: Pick<TransactionRecord, 'imported' | 'userCreated' | 'virtualTransfer'>): string =>
  imported ? 'Imported' : userCreated || virtualTransfer ? 'Manually Added' : 'Synced';

/** Whether a transfer came from the other account, seen from its own. The row then says "from" instead of "to". */
export const isTransferFrom = ({ accountIdFrom, accountIdTo, income }: TransactionRecord): boolean =>
  accountIdFrom || accountIdTo ? Boolean(accountIdFrom) : income;

/** Such as "Today" or "Dec 21, 2026". */
export function dayText(date: string, now = new Date()): string {
  const text = (value: unknown) => DateToText(value, { shortM: true, twoDigitsDate: true });
  const shown = text(date.slice(0, 10));
  return shown === text(now) ? 'Today' : shown;
}

export interface Kinds {
  transfer: boolean;
  debt: boolean;
}

/** The names of both accounts. Records contain ids, but may also know the name of a deleted account. */
export interface AccountNames {
  own: string;
  other: string;
}

/** For a debt payment, the lender's name says more than the merchant's. */
export const rowName = (item: TransactionRecord, { debt }: Kinds, { other }: AccountNames): string =>
  (debt && other) || item.userDisplayMerchantName;

/** The line below the name. For transfers, the name of the account or goal says more than "Transfers". */
export function rowDetail(item: TransactionRecord, { transfer }: Kinds, { own, other }: AccountNames): string {
  const pending = item.status === 'pending' && (own ? `Pending on your ${own}` : 'Pending');
  const came = item.localIncomeFlag ?? isTransferFrom(item);
  const reserved = item.virtualTransfer && item.goalName && `${item.isAddToGoal ? 'To' : 'From'} ${item.goalName}`;
  const moved = transfer && other && `Transfer ${came ? 'from' : 'to'}: ${other}`;
  return [item.ignored && 'Ignored', pending || reserved || moved || item.userSubcategoryName]
    .filter(Boolean)
    .join(' · ');
}
