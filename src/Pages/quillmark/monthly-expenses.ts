import { Component, computed, inject, input, output, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { fullMonths } from '../../../contract/periods.ts';
import type { QuillmarkRecord, QuillmarkUpdate } from '../../../contract/quillmark.ts';
import { openLinking } from '../../shared/accounts/open-linking';
import { PageSyncing } from '../../shared/accounts/syncing/page-syncing';
import { change } from '../../shared/change/change';
import { addressKind } from '../../shared/core/address-kind';
import { onFreePlan } from '../../shared/plans/plan-names';
import { UpdateInfo } from '../../shared/data/quillmark-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { Busy } from '../../shared/directives/busy';
import { NumberField } from '../../shared/forms/number/number-field';
import { Toggle } from '../../shared/forms/toggles/toggle';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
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
  imports: [Busy, ngModalDialog, NumberField, PageSyncing, RouterLink, Toggle],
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
  /** The member has turned on updates from accounts, but has to sync an account first. */
  private readonly _waits = signal(false);
  private readonly _stored = computed((): ExpenseFields => {
    const { monthlyHouseholdExpenses = null, autoUpdateMonthlyExpenses, expensesInfoNeeded = true } = this._initial();
    return {
      monthlyHouseholdExpenses: expensesInfoNeeded ? null : monthlyHouseholdExpenses,
      autoUpdateMonthlyExpenses,
    };
  });
  /** Changes that the member has made on this page. They take precedence over the stored values. */
  private readonly _own = signal<Partial<ExpenseFields>>({});
  protected readonly fields = computed<ExpenseFields>(() => {
    const fields = autoUpdated(this._stored(), {
      initial: this._initial(),
      is_paid: this.is_paid(),
      ...this.accounts(),
      waits: this._waits(),
    });
    return { ...fields, ...this._own() };
  });
  /** Updates from accounts stop when the paid plan ends. The last known amount stays. */
  protected readonly follows = computed(() => this.is_paid() && !!this.fields().autoUpdateMonthlyExpenses);
  /** The amount that follows from the accounts; null if it doesn't, or as long as they don't have a full month. */
  protected readonly calculated = computed(() =>
    this.follows() ? (this._initial().autoDeterminedMonthlyExpenses ?? null) : null,
  );

  protected readonly saving = change({
    send: (expensesInfo: QuillmarkUpdate['expensesInfo'], once) => UpdateInfo({ expensesInfo }, once),
    says: () => ['your monthly expenses', 'were saved'],
  });
  protected readonly problem = signal('');

  private readonly _dialog = viewChild.required(ngModalDialog);
  protected readonly page = inject(CurrentPage);

  constructor() {
    // If the accounts can't be loaded, the amount can still be entered manually.
    TuReportFetch().then(
      (report) => this.accounts.set(syncedAccounts(report)),
      () => undefined,
    );
  }

  protected InputSet(monthlyHouseholdExpenses: number | null): void {
    this.problem.set('');
    this._own.update((before) => ({ ...before, monthlyHouseholdExpenses }));
  }

  protected async SetAutoUpdate(on: boolean): Promise<void> {
    const { has_any_synced } = this.accounts();
    if (on && !has_any_synced) return this.TriggerSyncAccountLink();
    // The accounts are synced, so only the paid plan is missing.
    if (on && !this.is_paid()) return openUpsell(this._dialog(), 'automatic-sync');
    this._own.update((before) => ({ ...before, autoUpdateMonthlyExpenses: on }));
  }

  protected async TriggerSyncAccountLink(): Promise<void> {
    const { SyncQmExpense } = await import('./sync-qm-expense');
    const answer = await this._dialog().Ask(SyncQmExpense);
    if (answer?.type !== 'sync_now') return;
    const changed = await openLinking(this._dialog(), {}, { returnTo: '/quillmark/spending' });
    if (!changed) return;
    this._waits.set(true);
    this.accounts.set(syncedAccounts(await TuReportFetch()));
    await this.page.DataRetry();
  }

  protected async SaveInput(): Promise<void> {
    const amount = this.calculated() ?? this.fields().monthlyHouseholdExpenses;
    if (amount === null) return this.problem.set('Please enter an amount.');
    const before = this._stored();
    // Undefined until the member has chosen. Entering an amount is no choice.
    const autoUpdateMonthlyExpenses = this.fields().autoUpdateMonthlyExpenses && this.follows();
    const has_turned = autoUpdateMonthlyExpenses !== before.autoUpdateMonthlyExpenses;
    // Only what has changed is sent. When updates from accounts are turned off, the last amount stays.
    const expensesInfo = {
      ...((has_turned || amount !== before.monthlyHouseholdExpenses) && { monthlyHouseholdExpenses: amount }),
      ...(has_turned && { autoUpdateMonthlyExpenses }),
    };
    if (await this.saving.run(expensesInfo)) this.saved.emit();
  }
}
