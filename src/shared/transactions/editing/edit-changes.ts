import type { RuleChange } from '../../../../contract/rules.ts';
import type { TransactionChanges, TransactionRecord } from '../../../../contract/transactions.ts';
import type { CategoryPair } from '../../money/queries';
import { changedLists } from '../../util/diff';

/** Values to send for cleared fields. If a field were missing, the service would leave it unchanged. */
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
  'transactionDatetime',
  'accountId',
  'income',
] as const satisfies (keyof TransactionChanges)[];

export function changesOf(old: TransactionRecord, edited: TransactionRecord): TransactionChanges {
  const values = (record: Partial<TransactionRecord>): TransactionChanges =>
    Object.fromEntries(editable.map((key) => [key, record[key] ?? { ...nothing }[key as keyof typeof nothing]]));
  return changedLists(values(old), values(edited), 'labels', 'attachments');
}

/** Whether a change affects both accounts of a transfer. */
export const concernsBothSides = ({ amount, ignored }: TransactionChanges): boolean =>
  amount !== undefined || ignored !== undefined;

/**
 * The rule that would apply an edit to all transactions of the same merchant; null if there is nothing to apply. The lender
 * of a debt payment belongs to its category, and so does the other account of what becomes a transfer.
 */
export function ruleOf(
  old: TransactionRecord,
  edited: TransactionRecord,
  kind?: 'debt' | 'transfer',
): RuleChange | null {
  const { userDisplayMerchantName: name, labels, ignored, ...changed } = changesOf(old, edited);
  const lender = kind === 'debt' && changed.accountIdTo;
  const other = kind === 'transfer' && (changed.accountIdTo || changed.accountIdFrom);
  const category = lender ? edited.userSubcategoryId : changed.userSubcategoryId;
  const added = (labels ?? []).filter((label) => !old.labels.includes(label));
  if (name === undefined && category === undefined && !added.length && !ignored) return null;
  return {
    qfDisplayMerchantName: old.qfDisplayMerchantName,
    userDisplayMerchantName: name ?? '',
    userSubcategoryId: category ?? -1,
    ...(lender && { accountIdTo: lender }),
    ...(other && { accountIdFrom: other }),
    labels: added,
    ignored: ignored === true,
  };
}

/** What an edit would change in the merchant's existing rule. */
export const ruleChanges = (
  { labels }: Pick<RuleChange, 'labels'>,
  { userDisplayMerchantName: name, userSubcategoryId, accountIdTo, accountIdFrom, ...edit }: RuleChange,
): Partial<RuleChange> => ({
  ...(name && { userDisplayMerchantName: name }),
  ...(userSubcategoryId > -1 && { userSubcategoryId }),
  ...(accountIdTo && { accountIdTo }),
  ...(accountIdFrom && { accountIdFrom }),
  ...(edit.labels.length && { labels: [...new Set([...labels, ...edit.labels])] }),
  ...(edit.ignored && { ignored: true }),
});

/** Whether a rule does something to another transaction of the merchant. */
export const isChangedBy = (rule: RuleChange, other: TransactionRecord): boolean =>
  (rule.userDisplayMerchantName !== '' && rule.userDisplayMerchantName !== other.userDisplayMerchantName) ||
  (rule.userSubcategoryId > -1 && rule.userSubcategoryId !== other.userSubcategoryId) ||
  (rule.accountIdTo !== undefined && rule.accountIdTo !== other.accountIdTo) ||
  (rule.accountIdFrom !== undefined && ![other.accountIdTo, other.accountIdFrom].includes(rule.accountIdFrom)) ||
  rule.labels.some((label) => !other.labels.includes(label)) ||
  (rule.ignored && !other.ignored);

/** Says what a rule does to other transactions of the merchant. `category` is the name of the new category. */
export function changeTexts(rule: RuleChange, others: readonly TransactionRecord[], category: string): string[] {
  const common = (all: string[], or: string): string => (new Set(all).size === 1 && all[0]) || or;
  const name = common(
    others.map(({ userDisplayMerchantName }) => userDisplayMerchantName),
    rule.qfDisplayMerchantName,
  );
  const before = common(
    others.map(({ userSubcategoryName }) => userSubcategoryName),
    'Category',
  );
  return [
    ...(rule.userDisplayMerchantName ? [`${name} → ${rule.userDisplayMerchantName}`] : []),
    ...(rule.userSubcategoryId > -1 ? [`${before} → ${category}`] : []),
    ...rule.labels.map((label) => `+ ${label}`),
    ...(rule.ignored ? ['Ignored'] : []),
  ];
}

/** A name and a category that the member has given other transactions of the same merchant. */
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
  | 'parentId'
>;

export const isNamed = (transaction: Sorted): boolean =>
  transaction.userDisplayMerchantName !== transaction.qfDisplayMerchantName;
export const isSorted = (transaction: Sorted): boolean =>
  transaction.userSubcategoryId !== transaction.qfDisplaySubcategoryId;

/** `all` must be sorted, the newest first. The parts of a split transaction say nothing about others. */
export function suggestionFor(item: Sorted, all: readonly Sorted[]): Suggestion {
  const others = all.filter(({ id, parentId }) => id !== item.id && !parentId);
  const named = !isNamed(item) && others.find(isNamed);
  const sorted = !isSorted(item) && others.find(isSorted);
  return {
    ...(named && { name: named.userDisplayMerchantName }),
    ...(sorted &&
      sorted.userSubcategoryId !== item.userSubcategoryId && {
        category: [sorted.userSubcategoryName, sorted.userSubcategoryId],
      }),
  };
}

export const name_length = 100;

export const priorities = [
  ['MUST_HAVE', 'Must have'],
  ['NICE_TO_HAVE', 'Nice to have'],
] as const;

type Checked = 'userDisplayMerchantName' | 'amount' | 'transactionDatetime';

/** The errors by field. */
export function errorsOf({
  userDisplayMerchantName: name,
  amount,
  transactionDatetime: time,
}: Pick<TransactionRecord, Checked>): Partial<Record<Checked, string>> {
  return {
    ...(!name.trim() && { userDisplayMerchantName: 'Enter a name' }),
    ...(name.length > name_length && { userDisplayMerchantName: `Use at most ${name_length} characters` }),
    ...(!(amount > 0) && { amount: 'Enter an amount' }),
    ...(!time && { transactionDatetime: 'Choose a date' }),
  };
}
