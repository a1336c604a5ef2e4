import type { RuleChange } from './rules.ts';
import type { TransactionChanges, TransactionRecord } from './transactions.ts';

/** Everything that is saved when a member has edited a transaction. */
export interface TransactionEdit extends TransactionChanges {
  /** A rule that makes the same changes to the merchant's other transactions. */
  rule?: RuleChange;
}

export interface TransactionEditCalls {
  /** Returns the updated record. */
  'POST budgeting/transactions/:id': {
    params: { id: string };
    data: TransactionEdit;
    answer: TransactionRecord;
  };
}
