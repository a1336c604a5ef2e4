import { syncState } from '../../../contract/account.ts';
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
  /** The member has turned this on, but has to sync an account first. */
  waits: boolean;
}

/**
 * Whether the expenses follow the accounts. This is only turned on automatically for members with a paid plan who have
 * never made a choice.
 */
export function autoUpdated(
  fields: ExpenseFields,
  { initial, is_paid, has_any_synced, waits }: Circumstances,
): ExpenseFields {
  const { autoUpdateMonthlyExpenses: chosen, autoDeterminedMonthlyExpenses: calculated } = initial;
  if (is_paid && has_any_synced && chosen === undefined)
    return {
      autoUpdateMonthlyExpenses: true,
      monthlyHouseholdExpenses: typeof calculated === 'number' ? calculated : fields.monthlyHouseholdExpenses,
    };
  if (is_paid && has_any_synced && waits) return { ...fields, autoUpdateMonthlyExpenses: true };
  if (!has_any_synced && chosen) return { ...fields, autoUpdateMonthlyExpenses: false };
  return fields;
}

/**
 * Whether any account that expenses are paid from is linked, and whether the sync of any has stopped working. It is still
 * linked then: the member only has to repair it.
 */
export function syncedAccounts({ accounts }: BureauReport): { has_any_synced: boolean; is_sync_broken: boolean } {
  const groups = [accounts.other.bank, accounts.tradelines.opened['credit-card']];
  const states = groups.flatMap((group) => group ?? []).map(syncState);
  const is_sync_broken = states.includes('expired') || states.includes('bank-issue');
  return { has_any_synced: is_sync_broken || states.includes('synced') || states.includes('paused'), is_sync_broken };
}
