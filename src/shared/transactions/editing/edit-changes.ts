import type { RuleChange } from '../../../../contract/rules.ts';
import type { TransactionChanges, TransactionRecord } from '../../../../contract/transactions.ts';
import type { CategoryPair } from '../../money/queries';

/** What stands for nothing where the service would take a missing field for an unchanged one. */
const nothing = { accountIdTo: '', accountIdFrom: '', goalId: null, attachments: [] };

const editable = [
  'userDisplayMerchantName',
  'userSubcategoryId',
  'priority',
  'labels',
  'note',
  'ignored',
  'amount',
  'attachments',
  'subscription',
  'accountIdTo',
  'accountIdFrom',
  'goalId',
] as const satisfies (keyof TransactionChanges)[];

/** Only what the member has changed travels: the rest may have changed elsewhere meanwhile. */
export function changesOf(old: TransactionRecord, edited: TransactionRecord): TransactionChanges {
  const values = ({ ...record }: Partial<TransactionRecord>) =>
    editable.map((key) => [key, record[key] ?? { ...nothing }[key as keyof typeof nothing]] as const);
  const before = new Map(values(old).map(([key, value]) => [key, JSON.stringify(value)]));
  return Object.fromEntries(values(edited).filter(([key, value]) => JSON.stringify(value) !== before.get(key)));
}

/** Both accounts of a transfer see these. */
export const concernsBothSides = ({ amount, ignored }: TransactionChanges): boolean =>
  amount !== undefined || ignored !== undefined;

/** What an edit says of all transactions of its merchant; null when it says nothing. */
export function ruleOf(old: TransactionRecord, edited: TransactionRecord): RuleChange | null {
  const { userDisplayMerchantName: name, userSubcategoryId, labels, ignored } = changesOf(old, edited);
  const added = (labels ?? []).filter((label) => !old.labels.includes(label));
  if (name === undefined && userSubcategoryId === undefined && !added.length && !ignored) return null;
  return {
    qfDisplayMerchantName: old.qfDisplayMerchantName,
    userDisplayMerchantName: name ?? old.qfDisplayMerchantName,
    userSubcategoryId: userSubcategoryId ?? -1,
    labels: added,
    ignored: ignored === true,
  };
}

/** What the member has made of others from the same merchant, for one that is still as it came. */
export interface Suggestion {
  name?: string;
  category?: CategoryPair;
}

type Sorted = Pick<
  TransactionRecord,
  | 'id'
  | 'userDisplayMerchantName'
  | 'qfDisplayMerchantName'
  | 'userSubcategoryId'
  | 'userSubcategoryName'
  | 'qfDisplaySubcategoryId'
>;

export const isNamed = (one: Sorted): boolean => one.userDisplayMerchantName !== one.qfDisplayMerchantName;
export const isSorted = (one: Sorted): boolean => one.userSubcategoryId !== one.qfDisplaySubcategoryId;

/** `others`: the newest first. */
export function suggestionFor(item: Sorted, others: readonly Sorted[]): Suggestion {
  const named = !isNamed(item) && others.find((one) => one.id !== item.id && isNamed(one));
  const sorted = !isSorted(item) && others.find((one) => one.id !== item.id && isSorted(one));
  return {
    ...(named && { name: named.userDisplayMerchantName }),
    ...(sorted && { category: [sorted.userSubcategoryName, sorted.userSubcategoryId] }),
  };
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
