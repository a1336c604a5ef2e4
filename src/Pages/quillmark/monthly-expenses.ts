import { Component, computed, inject, input, output, signal } from '@angular/core';
import { fullMonths } from '../../../contract/periods.ts';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { openLinking } from '../../shared/accounts/open-linking';
import { PageSyncing } from '../../shared/accounts/syncing/page-syncing';
import { draft } from '../../shared/change/draft';
import { addressKind } from '../../shared/core/address-kind';
import { pageParts } from '../../shared/forms/page-parts';
import { onFreePlan } from '../../shared/plans/plan-names';
import { UpdateInfo } from '../../shared/data/quillmark-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { openUpsell } from '../../shared/premium/open-upsell';
import { today } from '../../shared/util/dates';
import { isOnOwnAccount, mayEdit } from '../../shared/session/user-session';
import {
  autoUpdated,
  type ExpenseFields,
  type ExpensesInfo,
  type SyncedAccounts,
  syncedAccounts,
} from './expense-rules';
import { dollars } from './sources';

/** The member's monthly expenses: entered manually, or calculated from the synced accounts. */
@Component({
  selector: 'monthly-expenses',
  imports: [pageParts, PageSyncing],
  templateUrl: 'monthly-expenses.html',
  styleUrl: 'form.scss',
  styles: `
    .follow {
      display: grid;
      gap: 8px;
    }
  `,
})
export class QMDebtMonthly {
  readonly record = input.required<QuillmarkRecord>();
  readonly saved = output();

  protected readonly is_own = isOnOwnAccount();
  protected readonly may_edit = mayEdit();
  protected readonly dollars = dollars;
  protected readonly has_breakdown = addressKind('/reports/average-expenses') === 'page';
  /** The period that the calculated amount is based on. */
  protected readonly full_months = { from: fullMonths(3, today()).at(-1)?.from, to: fullMonths(1, today())[0]?.to };
  protected readonly is_paid = computed(() => !onFreePlan());
  private readonly _initial = computed((): ExpensesInfo => this.record().expensesInfo ?? {});

  protected readonly accounts = signal<SyncedAccounts>({
    has_any_synced: false,
    has_checking_synced: false,
    is_sync_broken: false,
  });
  private readonly _stored = computed((): ExpenseFields => {
    const { monthlyHouseholdExpenses = null, autoUpdateMonthlyExpenses, expensesInfoNeeded = true } = this._initial();
    return {
      monthlyHouseholdExpenses: expensesInfoNeeded ? null : monthlyHouseholdExpenses,
      autoUpdateMonthlyExpenses,
    };
  });
  protected readonly expenses = draft({
    start: () => autoUpdated(this._stored(), { initial: this._initial(), is_paid: this.is_paid(), ...this.accounts() }),
    check: ({ monthlyHouseholdExpenses: typed }) => ({
      monthlyHouseholdExpenses: (this.calculated() ?? typed) === null ? 'Please enter an amount.' : '',
    }),
    send: ({ monthlyHouseholdExpenses: typed, ...fields }, once): Promise<unknown> => {
      const amount = this.calculated() ?? typed ?? 0;
      const before = this._stored();
      // Undefined until the member has chosen. Entering an amount is no choice.
      const autoUpdateMonthlyExpenses = fields.autoUpdateMonthlyExpenses && this.follows();
      const has_turned = autoUpdateMonthlyExpenses !== before.autoUpdateMonthlyExpenses;
      // Only what has changed is sent. When updates from accounts are turned off, the last amount stays.
      const expensesInfo = {
        ...((has_turned || amount !== before.monthlyHouseholdExpenses) && { monthlyHouseholdExpenses: amount }),
        ...(has_turned && { autoUpdateMonthlyExpenses }),
      };
      return UpdateInfo({ expensesInfo }, once);
    },
    says: () => ['your monthly expenses', 'were saved'],
  });
  /** Updates from accounts stop when the paid plan ends. The last known amount stays. */
  protected readonly follows = computed((): boolean => this.is_paid() && !!this.expenses().autoUpdateMonthlyExpenses);
  /** The amount that follows from the accounts; null if it doesn't, or as long as they don't have a full month. */
  protected readonly calculated = computed((): number | null =>
    this.follows() ? (this._initial().autoDeterminedMonthlyExpenses ?? null) : null,
  );

  private readonly _dialog = dialogHost();
  protected readonly page = inject(CurrentPage);

  constructor() {
    // If the accounts can't be loaded, the amount can still be entered manually.
    TuReportFetch().then(
      (report) => this.accounts.set(syncedAccounts(report)),
      () => undefined,
    );
  }

  protected InputSet(value: number | boolean | null, name: keyof ExpenseFields): void {
    this.expenses.patch({ [name]: value });
  }

  protected async SetAutoUpdate(on: boolean): Promise<void> {
    const { has_any_synced } = this.accounts();
    if (on && !has_any_synced) return this.TriggerSyncAccountLink();
    // The accounts are synced, so only the paid plan is missing.
    if (on && !this.is_paid()) return openUpsell(this._dialog, 'automatic-sync');
    this.InputSet(on, 'autoUpdateMonthlyExpenses');
  }

  protected async TriggerSyncAccountLink(): Promise<void> {
    const { SyncQmExpense } = await import('./sync-qm-expense');
    const answer = await this._dialog.Ask(SyncQmExpense);
    if (answer?.type !== 'sync_now') return;
    const changed = await openLinking(this._dialog, {}, { returnTo: '/quillmark/spending' });
    if (!changed) return;
    this.accounts.set(syncedAccounts(await TuReportFetch()));
    if (this.is_paid() && this.accounts().has_any_synced) this.InputSet(true, 'autoUpdateMonthlyExpenses');
    await this.page.DataRetry();
  }

  protected async SaveInput(): Promise<void> {
    if (await this.expenses.send()) this.saved.emit();
  }
}
