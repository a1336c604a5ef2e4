import { normalized } from '../../contract/names.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import type { Money } from './money-records.ts';

/** The fields that name the category of a transaction. */
export const categoryKeys: (keyof TransactionRecord)[] = [
  'userSubcategoryId',
  'userSubcategoryName',
  'userCategoryId',
  'userCategoryName',
];

export type TransactionFields = Pick<TransactionRecord, 'id' | 'transactionDatetime' | 'amount' | 'accountId'> &
  Partial<TransactionRecord>;

export const dayOf = ({ transactionDatetime }: Pick<TransactionRecord, 'transactionDatetime'>): string =>
  transactionDatetime.slice(0, 10);

/** Banks date some purchases this many days later, for example over a long weekend. */
export const mostDays = 5;

export const sameName = (a: string, b: string): boolean => normalized(a) === normalized(b);

/** Whether money has left one of these accounts, or has come into it. */
export const involves = ({ accountId, accountIdTo, accountIdFrom }: TransactionRecord, ids: string[]): boolean =>
  [accountId, accountIdTo, accountIdFrom].some((id) => id && ids.includes(id));

/** Whether the member has typed a transaction. Those in files are created by them, too. */
export const isByHand = ({
  userCreated,
  imported,
}: Partial<Pick<TransactionRecord, 'userCreated' | 'imported'>>): boolean => Boolean(userCreated) && !imported;

/** A rule has created it, or the transaction that it is a part of, in advance. No money has moved yet. */
export const isPlanned = ({ id, parentId = id }: TransactionRecord): boolean => parentId.startsWith('upcoming-');

/** A transaction with everything that unmerging it can bring back. */
export const recordsIn = (transaction: Partial<TransactionRecord>): Partial<TransactionRecord>[] => {
  const { mergedTransaction, mergeChanges: { before, after } = {} } = transaction;
  return [transaction, ...[mergedTransaction, before, after].flatMap((record) => (record ? recordsIn(record) : []))];
};

/** Everything that a member's transactions are, or can become if a merge or a rule is undone. */
export const everyRecord = ({ transactions, ruled = {} }: Pick<Money, 'transactions' | 'ruled'>) => [
  ...transactions.flatMap(recordsIn),
  ...Object.values(ruled)
    .flatMap((changes) => Object.values(changes))
    .flatMap(({ before, after }) => [before, after]),
];

/** The transactions that were merged into this one. */
export const mergedInto = (transaction: TransactionRecord): TransactionRecord[] =>
  recordsIn(transaction).filter((record): record is TransactionRecord => record !== transaction && 'id' in record);

/** For copies of a transaction, which can't be unmerged. */
export const notMerged = { merged: undefined, mergedTransaction: undefined, mergeChanges: undefined };

/** An ordinary transaction, except for the given fields. */
export const transaction = (name: string, fields: TransactionFields): TransactionRecord => ({
  status: 'posted',
  income: false,
  userDisplayMerchantName: name,
  qfDisplayMerchantName: name,
  merchantName: name,
  merchantLogo: null,
  note: '',
  userSubcategoryId: 0,
  userSubcategoryName: '',
  qfDisplaySubcategoryId: 0,
  userCategoryId: 0,
  userCategoryName: '',
  labels: [],
  attachments: null,
  ignored: false,
  subscription: false,
  subscriptionFrequency: null,
  suspicious: false,
  userCreated: false,
  imported: false,
  userOpened: true,
  needsConfirmation: false,
  isInvestment: false,
  ...fields,
});
