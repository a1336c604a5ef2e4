/*
 * Leads members through one part about emergencies: first its questions, then the data that its
 * rating still needs, and finally a panel that leads to the next part or the results. `view`
 * derives the current step from the record, from whether the part was saved, and from the sources
 * already passed. Saving therefore only has to reload the data and set a flag, and the next step
 * follows by itself.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import type { EmergencyEntry, QuillmarkData } from '../../../contract/quillmark.ts';
import { navigateTo } from '../../shared/core/navigate';
import { AppContainer } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { AnswerForm } from './answer-form';
import { componentAddress, missingInput } from './components';
import { emergencyParts, type EmergencyPart } from './emergency';
import { EmergencyPartForm } from './emergency-part';
import { QMDebtMonthly } from './monthly-expenses';
import { newIncomeEditor } from './source-editors';
import { SourceList } from './source-list';
import { accountsOf, main_url, needsExpenses, needsIncome } from './sources';
import { StepPanel } from './step-panel';

/**
 * These names are also the names of the views in the template's switch, so both have to change
 * together.
 */
type Source = 'income' | 'bank' | 'expenses';

/** The data that the rating of a part needs, in the order of the questions. */
const sources: Partial<Record<EmergencyEntry, readonly Source[]>> = {
  emergencySavingsScore: ['income', 'bank', 'expenses'],
  lifeInsuranceScore: ['income'],
};

/**
 * Asks the questions of one part, then continues with the next part that has no answers. Each part has its own address
 * and is saved right away, so that members can leave at any time and come back.
 */
@Component({
  selector: 'emergency-wizard',
  imports: [AnswerForm, EmergencyPartForm, QMDebtMonthly, SourceList, StepPanel],
  template: `
    <div class="progress" role="img" [attr.aria-label]="done_text()">
      @for (is_done of progress(); track $index) {
        <i [class.done]="is_done"></i>
      }
    </div>
    @switch (view()) {
      @case ('part') {
        <h2>{{ part().title }}</h2>
        <emergency-part submit_txt="Next" [part]="part()" [record]="record()" (saved)="OnSave()" />
      }
      @case ('income') {
        <h2>Income</h2>
        <answer-form [editor]="income()" (saved)="OnSave()" />
        <button class="qf-button quiet" type="button" (click)="Next('income')">Skip</button>
      }
      @case ('bank') {
        <h2>Bank Accounts</h2>
        @if (has_accounts()) {
          <p class="qf-muted">Are these all? Only what is listed here counts.</p>
        }
        <source-list kind="bank" [record]="record()" (edit)="EditAccount($event)" />
        @if (has_accounts()) {
          <button class="qf-button" type="button" (click)="Next('bank')">Next</button>
        } @else {
          <button class="qf-button quiet" type="button" (click)="Next('bank')">Skip</button>
        }
      }
      @case ('expenses') {
        <h2>Monthly Expenses</h2>
        <monthly-expenses [record]="record()" (saved)="OnSave()" />
      }
      @case ('end') {
        <step-panel [title]="end_text()" [button]="next_part()?.title ?? ''" (next)="SetStep()" />
      }
      @default {
        <step-panel kind="whole" [title]="results_text()" button="See Results" (next)="SetStep()" />
      }
    }
  `,
  styleUrl: 'income-wizard.scss',
})
export class EmergencyWizard {
  readonly data = input.required<QuillmarkData>();
  readonly part = input.required<EmergencyPart>();

  protected readonly record = computed(() => this.data().wallet);
  private readonly _page = inject(CurrentPage);
  /**
   * Goes back to false whenever `part` changes, so that the next part begins with its own
   * questions even if this component stays in place.
   */
  private readonly _saved = linkedSignal({ source: this.part, computation: () => false });

  /**
   * Looks only at parts after the current one. It is undefined if none of them needs answers, even
   * if an earlier part was skipped.
   */
  protected readonly next_part = computed(() => {
    const missing = missingInput(this.record().quillMark, this.part().entry);
    return emergencyParts.find(({ entry }) => entry === missing);
  });
  /**
   * Shows the first missing source, one at a time. If savings need all three and income has been
   * passed, the view is "bank". Once nothing is missing, the next part decides between "end" and
   * "results".
   */
  protected readonly view = computed(() => {
    if (!this._saved()) return 'part';
    const [missing] = this._MissingSources();
    return missing ?? (this.next_part() ? 'end' : 'results');
  });
  /**
   * Only changes the wording and the button. The step for bank accounts appears either way.
   */
  protected readonly has_accounts = computed(() => accountsOf(this.record(), 'bank').length > 0);
  /** The steps that the member has skipped or finished. */
  private readonly _passed = signal<readonly Source[]>([]);
  /** What we need to rate the part. Members may have more accounts than those in the app, so these are always shown. */
  private readonly _MissingSources = computed(() => {
    const record = this.record();
    const { entry } = this.part();
    // Compares with undefined because a score of 0 is a rating too.
    const is_rated = record.quillMark.emergencyPrepScore[entry]?.score !== undefined;
    const missing = {
      // Nobody needs a life insurance if nobody depends on them, whatever they earn.
      income: needsIncome(record) && !(entry === 'lifeInsuranceScore' && is_rated),
      bank: true,
      expenses: needsExpenses(record),
    };
    // Keeps the order of `sources`, which is the order of the steps. Parts that aren't listed
    // there need no further data, so their result is empty.
    return (sources[entry] ?? []).filter((source) => missing[source] && !this._passed().includes(source));
  });
  protected readonly income = computed(() => newIncomeEditor({ ...this.data(), loans: [], glossary: {} }));

  /**
   * Fills the bars from the left by the number of rated parts, not by their position: if only the
   * third part has a score, the first bar is filled.
   */
  protected readonly progress = computed(() => {
    const { emergencyPrepScore: scores } = this.record().quillMark;
    const done = emergencyParts.filter(({ entry }) => scores[entry]?.score !== undefined).length;
    return emergencyParts.map((_, i) => i < done);
  });
  protected readonly done_text = computed(
    () => `${this.progress().filter(Boolean).length} of ${emergencyParts.length} parts done`,
  );
  /**
   * Makes sense only in the "end" view, where a next part is certain to exist.
   */
  protected readonly end_text = computed(() => {
    const [type, next] = [this.part(), this.next_part()].map((part) => part?.title.toLowerCase());
    return `Great! We've added your ${type} info. Let's move to ${next}.`;
  });

  /**
   * Without a second argument, the search covers all parts, so it also finds those that were
   * skipped earlier and that `next_part` ignores.
   */
  protected readonly results_text = computed(() =>
    missingInput(this.record().quillMark)
      ? 'That’s all for now. You can add what is missing at any time.'
      : 'That’s all. Now you know how well you are prepared.',
  );

  /**
   * Passed sources aren't cleared when the part changes: members who skip income for their savings
   * aren't asked for it again for life insurance while this component exists.
   */
  protected Next(source: Source): void {
    this._passed.update((all) => [...all, source]);
    AppContainer()?.scrollTo({ top: 0 });
  }

  protected EditAccount(id: string): void {
    navigateTo(`${main_url}/bank/${id}`);
  }

  /**
   * Without a next part, this leads to "/quillmark/emergency", where the results are.
   */
  protected SetStep(): void {
    navigateTo(componentAddress('emergency', this.next_part()?.entry ?? null), { method: 'replace' });
  }

  /**
   * Reloads before setting the flag, because `view` and `next_part` would otherwise choose the
   * next step from the old record. Income and expenses aren't marked as passed here: their steps
   * end when the new record no longer needs them.
   */
  protected async OnSave(): Promise<void> {
    await this._page.DataRetry();
    this._saved.set(true);
    AppContainer()?.scrollTo({ top: 0 });
  }
}
