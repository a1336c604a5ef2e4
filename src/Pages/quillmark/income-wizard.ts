import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { HttpFailure } from '../../shared/api/api';
import { UpdateInfo } from '../../shared/data/quillmark-data';
import { Checkbox } from '../../shared/forms/toggles/checkbox';
import { AppContainer } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { AnswerForm } from './answer-form';
import { QMDebtMonthly } from './monthly-expenses';
import { pensionEditor, sourceEditor } from './source-editors';
import { SourceList } from './source-list';
import {
  checklistUpdate,
  isSelected,
  type Kind,
  kinds,
  kindTexts,
  kindUpdate,
  needsExpenses,
  rowsOf,
  type SourceData,
} from './sources';
import { StepPanel } from './step-panel';

/** "end_step" follows the retirement details, "start" is the checklist; each kind that is ticked there is a step too. */
type Step = 'pension' | 'expenses' | 'end_step' | 'start' | Kind;

/** Leads through what a retirement is planned with: when it begins, then what the member has, kind by kind. */
@Component({
  selector: 'income-wizard',
  imports: [AnswerForm, Checkbox, MatButton, QMDebtMonthly, SourceList, StepPanel],
  templateUrl: 'income-wizard.html',
  styleUrl: 'income-wizard.scss',
})
export class IncomeWizard {
  readonly data = input.required<SourceData>();
  /** Every step is done. */
  readonly done = output();

  protected readonly kinds = kinds;
  protected readonly kindTexts = kindTexts;
  private readonly _page = inject(CurrentPage);

  /** Who comes back goes on where the details were saved. */
  protected readonly display_step = linkedSignal<boolean, Step>({
    source: () => !this.data().wallet.retirementInfo,
    computation: (is_new, before) => before?.value ?? (is_new ? 'pension' : 'start'),
  });
  protected readonly kind = computed(() => {
    const step = this.display_step();
    return kinds.find((one) => one === step) ?? null;
  });
  private readonly _allowed_steps = signal<Kind[]>([]);
  protected readonly position = computed(() => this._allowed_steps().indexOf(this.kind() ?? 'income'));
  protected readonly total_progress = computed(() => this._allowed_steps().map((_, i) => i <= this.position()));

  protected readonly pension = computed(() => pensionEditor(this.data(), true));
  protected readonly checked = linkedSignal<Kind[]>(() => kinds.filter((one) => isSelected(this.data().wallet, one)));

  /** Of the source whose form is open; null while their list is shown. */
  protected readonly idx_step = signal<number | null>(null);
  protected readonly editor = computed(() => {
    const [kind, index] = [this.kind(), this.idx_step()];
    return kind && index !== null ? sourceEditor(kind, index, this.data()) : null;
  });
  protected readonly has_some = computed(() => {
    const kind = this.kind();
    return !!kind && rowsOf(this.data().wallet, kind).length > 0;
  });

  protected readonly input_saving = signal(false);
  protected readonly failed = signal('');

  protected Check(kind: Kind, on: boolean): void {
    this.checked.update((before) => kinds.filter((one) => (one === kind ? on : before.includes(one))));
  }

  protected async OnPensionSave(): Promise<void> {
    await this._page.DataRetry();
    const { wallet } = this.data();
    this._Show(wallet.retirementInfo?.retired && needsExpenses(wallet) ? 'expenses' : 'end_step');
  }

  protected async OnExpensesSave(): Promise<void> {
    await this._page.DataRetry();
    this._Show('end_step');
  }

  /** The checklist is saved, and what is ticked becomes the steps. */
  protected async Start(): Promise<void> {
    if (this.input_saving()) return;
    this.input_saving.set(true);
    this.failed.set('');
    try {
      await UpdateInfo(checklistUpdate(this.data().wallet, this.checked()), { events: false });
      this._allowed_steps.set(this.checked());
      await this._page.DataRetry();
      this.Next();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (failure.data !== 'noaccess') this.failed.set(failure.message);
    } finally {
      this.input_saving.set(false);
    }
  }

  protected async OnSave(): Promise<void> {
    await this._page.DataRetry();
    this._Show(this.display_step());
  }

  protected Next(): void {
    const next = this._allowed_steps()[this.kind() ? this.position() + 1 : 0];
    if (next) this._Show(next);
    else this.done.emit();
  }

  /** The member has none of this kind after all. It goes on even when that can't be saved: they are asked again. */
  protected async Skip(): Promise<void> {
    const kind = this.kind();
    if (!kind || this.input_saving()) return;
    this.input_saving.set(true);
    await UpdateInfo(kindUpdate(kind, false, false), { events: false, needs_session: false }).catch(() => undefined);
    this.input_saving.set(false);
    this.Next();
  }

  private _Show(step: Step): void {
    this.display_step.set(step);
    this.idx_step.set(null);
    AppContainer()?.scrollTo({ top: 0 });
  }
}
