import { syncState, tellsExpenses } from '../../../contract/account.ts';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import type { BureauReport } from '../../../contract/report.ts';

/** Monthly expenses, as the form stores them. */
export interface ExpenseFields {
  monthlyHouseholdExpenses: number | null;
  /** The expenses follow the synced accounts. */
  autoUpdateMonthlyExpenses?: boolean;
}

export type ExpensesInfo = Partial<NonNullable<QuillmarkRecord['expensesInfo']>>;

interface Circumstances {
  /** The stored values when the form was opened. */
  initial: ExpensesInfo;
  is_paid: boolean;
  has_any_synced: boolean;
  has_checking_synced: boolean;
}

/**
 * Whether the expenses follow the accounts. This is only turned on automatically for members with a paid plan and a synced
 * checking account who have never made a choice.
 */
export function autoUpdated(
  fields: ExpenseFields,
  { initial, is_paid, has_any_synced, has_checking_synced }: Circumstances,
): ExpenseFields {
  const { autoUpdateMonthlyExpenses: chosen, autoDeterminedMonthlyExpenses: calculated } = initial;
  if (is_paid && has_checking_synced && chosen === undefined)
    return {
      autoUpdateMonthlyExpenses: true,
      monthlyHouseholdExpenses: typeof calculated === 'number' ? calculated : fields.monthlyHouseholdExpenses,
    };
  if (!has_any_synced && chosen) return { ...fields, autoUpdateMonthlyExpenses: false };
  return fields;
}

export interface SyncedAccounts {
  has_any_synced: boolean;
  has_checking_synced: boolean;
  is_sync_broken: boolean;
}

/**
 * Which of the accounts that expenses are paid from are linked, and whether the sync of any has stopped working. It is still
 * linked then: the member only has to repair it.
 */
export function syncedAccounts({ accounts }: BureauReport): SyncedAccounts {
  const groups = [accounts.other.bank, accounts.tradelines.opened['credit-card']];
  const synced = groups
    .flatMap((group) => group ?? [])
    .filter((account) => !['manual', 'none'].includes(syncState(account)));
  return {
    has_any_synced: synced.length > 0,
    has_checking_synced: synced.some((account) => tellsExpenses(account)),
    is_sync_broken: synced.some((account) => ['expired', 'bank-issue'].includes(syncState(account))),
  };
}
