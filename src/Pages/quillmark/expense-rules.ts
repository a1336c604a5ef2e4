import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import type { BureauReport } from '../../../contract/report.ts';
import { syncState } from '../../shared/accounts/sync-state';

/** A month's expenses as the form has them. */
export interface ExpenseFields {
  monthlyHouseholdExpenses: number | null;
  /** They follow the synced accounts. */
  autoUpdateMonthlyExpenses?: boolean;
}

export type ExpensesInfo = Partial<NonNullable<QuillmarkRecord['expensesInfo']>>;

interface Known {
  /** What the form began with. */
  initial: ExpensesInfo;
  is_paid: boolean;
  has_any_synced: boolean;
  /** The member wants it, and went to sync an account first. */
  waits: boolean;
}

/** Whether expenses can follow the accounts. It begins by itself only for who has a paid plan and never chose. */
export function autoUpdated(fields: ExpenseFields, { initial, is_paid, has_any_synced, waits }: Known): ExpenseFields {
  const { autoUpdateMonthlyExpenses: chosen, autoDeterminedMonthlyExpenses: found } = initial;
  if (is_paid && has_any_synced && chosen === undefined)
    return {
      autoUpdateMonthlyExpenses: true,
      monthlyHouseholdExpenses: typeof found === 'number' ? found : fields.monthlyHouseholdExpenses,
    };
  if (is_paid && has_any_synced && waits) return { ...fields, autoUpdateMonthlyExpenses: true };
  if (!has_any_synced && chosen) return { ...fields, autoUpdateMonthlyExpenses: false };
  return fields;
}

/** Of the accounts that expenses are paid from: whether one follows its bank, and whether one has stopped to. */
export function syncedAccounts({ accounts }: BureauReport): { has_any_synced: boolean; is_sync_broken: boolean } {
  const groups = [accounts.other.bank, accounts.tradelines.opened['credit-card']];
  const states = groups.flatMap((group) => group ?? []).map(syncState);
  return {
    has_any_synced: states.includes('synced'),
    is_sync_broken: states.includes('expired') || states.includes('bank-issue'),
  };
}
