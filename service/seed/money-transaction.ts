/*
 * Completes a transaction from the few fields that a caller knows: the defaults come first and the
 * given fields last, so that whatever is passed wins, even an explicit `undefined`.
 */
import type { TransactionRecord } from '../../contract/transactions.ts';

/**
 * These four have no sensible default, so the compiler asks for them. Fields without a default
 * here, such as `accountIdTo`, stay absent unless given.
 */
export type TransactionFields = Pick<TransactionRecord, 'id' | 'transactionDatetime' | 'amount' | 'accountId'> &
  Partial<TransactionRecord>;

export const dayOf = ({ transactionDatetime }: TransactionRecord): string => transactionDatetime.slice(0, 10);

/** A rule has created it in advance. No money has moved yet. */
export const isPlanned = ({ id }: TransactionRecord): boolean => id.startsWith('upcoming-');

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
