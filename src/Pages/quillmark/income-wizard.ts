import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { HttpFailure } from '../../shared/api/api';
import { navigateTo } from '../../shared/core/navigate';
import { UpdateInfo } from '../../shared/data/quillmark-data';
import { Checkbox } from '../../shared/forms/toggles/checkbox';
import { AppContainer } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { AnswerForm } from './answer-form';
import { QMDebtMonthly } from './monthly-expenses';
import { pensionEditor, socialSecurityEditor, sourceEditor } from './source-editors';
import { SourceList } from './source-list';
import {
  checklistUpdate,
  isKind,
  isSelected,
  type Kind,
  kinds,
  kindTexts,
  kindUpdate,
  main_url,
  needsExpenses,
  rowsOf,
  type SourceData,
} from './sources';
import { StepPanel } from './step-panel';

const ask_social_security = 'ask-income-ss';

/**
 * Leads through what a retirement is planned with: when it begins ("pension"), what the member has ("start"), and then kind
 * by kind. After income it asks for Social Security, which many forget. Each step has its address, so that the way back
 * leads to the one before.
 */
@Component({
  selector: 'income-wizard',
  imports: [AnswerForm, Checkbox, MatButton, QMDebtMonthly, SourceList, StepPanel],
  templateUrl: 'income-wizard.html',
  styleUrl: 'income-wizard.scss',
})
export class IncomeWizard {
  readonly data = input.required<SourceData>();
  readonly step = input.required<string>();

  protected readonly kinds = kinds;
  protected readonly kindTexts = kindTexts;
  private readonly _page = inject(CurrentPage);

  protected readonly kind = computed(() => {
    const step = this.step();
    return isKind(step) ? step : null;
  });
  /** The retirement details were saved just now. */
  private readonly _details_done = linkedSignal({ source: this.step, computation: () => false });
  protected readonly view = computed(() => {
    if (this.kind() || this.step() === 'start' || this.step() === ask_social_security) return this.step();
    if (!this._details_done()) return 'pension';
    const { wallet } = this.data();
    return wallet.retirementInfo?.retired && needsExpenses(wallet) ? 'expenses' : 'end_step';
  });

  /** The kinds that the member ticked. */
  private readonly _allowed_steps = computed(() => kinds.filter((one) => isSelected(this.data().wallet, one)));
  protected readonly position = computed(() => this._allowed_steps().indexOf(this.kind() ?? 'income'));
  protected readonly progress = computed(() => this._allowed_steps().map((_, i) => i <= this.position()));

  protected readonly pension = computed(() => pensionEditor(this.data(), true));
  protected readonly checked = linkedSignal<readonly Kind[]>(() => this._allowed_steps());

  /** Of the source whose form is open; null while their list is shown. */
  protected readonly idx_step = linkedSignal<string, number | null>({ source: this.step, computation: () => null });
  protected readonly editor = computed(() => {
    const [kind, index] = [this.kind(), this.idx_step()];
    return kind && index !== null ? sourceEditor(kind, index, this.data()) : null;
  });
  /** The member will get Social Security, and is asked how much. */
  protected readonly show_social_security = linkedSignal({ source: this.step, computation: () => false });
  protected readonly social_security = computed(() => socialSecurityEditor(this.data()));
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
    this._details_done.set(true);
  }

  /** The checklist is saved, and what is ticked becomes the steps. */
  protected async Start(): Promise<void> {
    if (this.input_saving()) return;
    this.input_saving.set(true);
    this.failed.set('');
    try {
      await UpdateInfo(checklistUpdate(this.data().wallet, this.checked()), { events: false });
      const [first] = this.checked();
      this._Show(first);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (failure.data !== 'noaccess') this.failed.set(failure.message);
    } finally {
      this.input_saving.set(false);
    }
  }

  protected async OnSave(): Promise<void> {
    await this._page.DataRetry();
    this.idx_step.set(null);
    AppContainer()?.scrollTo({ top: 0 });
  }

  protected Next(): void {
    const lacks = !this.data().wallet.incomeInfo?.incomeSources.some(({ type }) => type === 'SSB');
    if (this.kind() === 'income' && lacks) return this._Show(ask_social_security);
    this._Show(this._allowed_steps()[this.position() + 1]);
  }

  /** The member has none of this kind after all. It goes on even when that can't be saved: they are asked again. */
  protected async Skip(): Promise<void> {
    const kind = this.kind();
    if (!kind || this.input_saving()) return;
    const next = this._allowed_steps()[this.position() + 1];
    this.input_saving.set(true);
    await UpdateInfo(kindUpdate(kind, false, false), { events: false, needs_session: false }).catch(() => undefined);
    this.input_saving.set(false);
    this._Show(next);
  }

  /** After the last step come the results. The way back leaves out what is answered for good. */
  protected _Show(step?: string): void {
    const stays = step && this.step() !== ask_social_security;
    navigateTo(step ? `${main_url}?step=${step}` : main_url, { method: stays ? undefined : 'replace' });
    AppContainer()?.scrollTo({ top: 0 });
  }
}
