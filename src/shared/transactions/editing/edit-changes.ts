import type { TransactionChanges, TransactionRecord } from '../../../../contract/transactions.ts';

const editable = [
  'userDisplayMerchantName',
  'userSubcategoryId',
  'priority',
  'labels',
  'note',
  'ignored',
  'amount',
] as const satisfies (keyof TransactionChanges)[];

/** Only what the member has changed travels: the rest may have changed elsewhere meanwhile. */
export function changesOf(old: TransactionRecord, edited: TransactionRecord): TransactionChanges {
  const differs = (key: (typeof editable)[number]): boolean => JSON.stringify(old[key]) !== JSON.stringify(edited[key]);
  return Object.fromEntries(editable.filter(differs).map((key) => [key, edited[key]]));
}

export const name_length = 100;

/** What keeps the record from being saved, by field. */
export function errorsOf({
  userDisplayMerchantName: name,
  amount,
}: Pick<TransactionRecord, 'userDisplayMerchantName' | 'amount'>): { name?: string; amount?: string } {
  return {
    ...(!name.trim() && { name: 'Enter a name' }),
    ...(name.length > name_length && { name: `Use at most ${name_length} characters` }),
    ...(!(amount > 0) && { amount: 'Enter an amount' }),
  };
}
