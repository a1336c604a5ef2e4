import { Component, computed, effect, inject, input, linkedSignal } from '@angular/core';
import { change } from '../../shared/change/change';
import { navigateTo } from '../../shared/core/navigate';
import { UpdateInfo } from '../../shared/data/quillmark-data';
import { formValue } from '../../shared/forms/form-value';
import { pageParts } from '../../shared/forms/page-parts';
import { AppContainer } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { AnswerForm } from './answer-form';
import { QMDebtMonthly } from './monthly-expenses';
import { pensionEditor, socialSecurityEditor, sourceEditor } from './source-editors';
import { SourceList } from './source-list';
import {
  accountsOf,
  checklistUpdate,
  isKind,
  isSelected,
  type Kind,
  kinds,
  kindTexts,
  kindUpdate,
  lacksContribution,
  lacksSocialSecurity,
  main_url,
  needsExpenses,
  rowsOf,
  type SourceData,
  titleOf,
} from './sources';
import { StepPanel } from './step-panel';

const ask_social_security = 'ask-income-ss';

/**
 * Asks for everything that a retirement plan needs: when retirement starts ("pension"), which kinds of income and
 * assets the member has ("start"), and then the details of each kind. After income, it also asks for Social Security
 * if that may be missing. Each step has its own address, so that "back" leads to the previous step.
 */
@Component({
  selector: 'income-wizard',
  imports: [AnswerForm, pageParts, QMDebtMonthly, SourceList, StepPanel],
  templateUrl: 'income-wizard.html',
  styleUrl: 'income-wizard.scss',
})
export class IncomeWizard {
  readonly data = input.required<SourceData>();
  readonly step = input.required<string>();
  /** The key of the source whose form is open; null while the list of sources is visible. */
  readonly source = input.required<string | null>();

  /** The sources whose forms have been open. */
  private readonly _opened = new Set<string>();
  protected readonly kinds = kinds;
  protected readonly kindTexts = kindTexts;
  private readonly _page = inject(CurrentPage);

  protected readonly kind = computed(() => {
    const step = this.step();
    return isKind(step) ? step : null;
  });
  /** The details about retirement have just been saved. */
  private readonly _details_done = linkedSignal({ source: this.step, computation: () => false });
  protected readonly view = computed(() => {
    if (this.kind() || this.step() === 'start' || this.step() === ask_social_security) return this.step();
    if (!this._details_done()) return 'pension';
    const { wallet } = this.data();
    return wallet.retirementInfo?.retired && needsExpenses(wallet) ? 'expenses' : 'end_step';
  });

  /** The kinds that the member has selected. */
  private readonly _allowed_steps = computed(() => kinds.filter((kind) => isSelected(this.data().wallet, kind)));
  protected readonly position = computed(() => this._allowed_steps().indexOf(this.kind() ?? 'income'));
  protected readonly progress = computed(() => this._allowed_steps().map((_, i) => i <= this.position()));

  protected readonly pension = computed(() => pensionEditor(this.data(), true));
  protected readonly checked = formValue<readonly Kind[]>(() => this._allowed_steps());

  protected readonly editor = computed(() => {
    const [kind, source] = [this.kind(), this.source()];
    return kind && source !== null ? sourceEditor(kind, source, this.data()) : null;
  });
  protected readonly title = computed(() => {
    const kind = this.kind();
    return kind && titleOf(this.data().wallet, kind, this.source());
  });
  protected readonly new_income = computed(() => String(rowsOf(this.data().wallet, 'income').length));
  /** The form for the amount, if the member expects Social Security. */
  protected readonly social_security = computed(() => {
    const source = this.source();
    return source === null ? null : socialSecurityEditor(source, this.data());
  });
  protected readonly has_some = computed(() => {
    const kind = this.kind();
    return !!kind && rowsOf(this.data().wallet, kind).length > 0;
  });

  protected readonly selection = change({
    send: (chosen: readonly Kind[], once) => UpdateInfo(checklistUpdate(this.data().wallet, chosen), once),
    says: () => ['your selection', 'was saved'],
  });
  private readonly _skip = change({
    // Whoever skips income hasn't said that they have none: it stays unknown.
    send: (kind: Kind, once) =>
      UpdateInfo(kindUpdate(kind, false, kind === 'income'), { ...once, needs_session: false }),
    says: () => ['your answer', 'was saved'],
  });
  protected readonly skipping = this._skip.busy;

  constructor() {
    // If a form counted before it is open, a second tap on "Next" would skip it.
    effect(() => {
      const source = this.source();
      if (source !== null) this._opened.add(source);
    });
  }

  protected Check(kind: Kind, on: boolean): void {
    this.checked.update((before) => kinds.filter((entry) => (entry === kind ? on : before.includes(entry))));
  }

  protected async OnPensionSave(): Promise<void> {
    await this._page.DataRetry();
    this._details_done.set(true);
  }

  /** Saves the selection and continues with the first selected kind. */
  protected async Start(): Promise<void> {
    const chosen = this.checked();
    if (!(await this.selection.run(chosen))) return;
    this.checked.saved();
    this._Show(chosen[0]);
  }

  /** Opens the form of a source. It has its own address, so that "back" leads to the list. */
  protected Edit(source: string): void {
    const method = this.step() === ask_social_security ? 'replace' : undefined;
    navigateTo(`${main_url}?step=${this.step()}&source=${source}`, { method });
    AppContainer()?.scrollTo({ top: 0 });
  }

  protected CloseForm(): void {
    this._page.Back();
  }

  /**
   * Continues with the next kind. What the member pays into an investment account each month is only asked in its form, so
   * those where it's missing are opened first.
   */
  protected Next(): void {
    const { wallet } = this.data();
    const account = accountsOf(wallet, 'investment').find(
      (source) => this.kind() === 'investment' && lacksContribution(wallet, source) && !this._opened.has(source.id),
    );
    if (account) return this.Edit(account.id);
    if (this.kind() === 'income' && lacksSocialSecurity(wallet)) return this._Show(ask_social_security);
    this._Show(this._allowed_steps()[this.position() + 1]);
  }

  /**
   * The member has nothing of this kind after all. If that can't be saved, the wizard still continues, and the question
   * comes up again later.
   */
  protected async Skip(): Promise<void> {
    const kind = this.kind();
    if (!kind) return;
    const next = this._allowed_steps()[this.position() + 1];
    await this._skip.run(kind);
    this._Show(next);
  }

  /**
   * Opens a step, or the results after the last one. The question about Social Security is left out of the history,
   * because it is only asked once.
   */
  protected _Show(step?: string): void {
    const stays = step && this.step() !== ask_social_security;
    navigateTo(step ? `${main_url}?step=${step}` : main_url, { method: stays ? undefined : 'replace' });
    AppContainer()?.scrollTo({ top: 0 });
  }
}
