import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { AppContainer } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { missingInput } from './components';
import { emergencyParts, type EmergencyPart } from './emergency';
import { EmergencyPartForm } from './emergency-part';
import { QMDebtMonthly } from './monthly-expenses';
import { needsExpenses } from './sources';
import { StepPanel } from './step-panel';

/** Leads through the parts that aren't answered yet. What was answered is saved at once, so it can be left at any time. */
@Component({
  selector: 'emergency-wizard',
  imports: [EmergencyPartForm, QMDebtMonthly, StepPanel],
  template: `
    <div class="progress" role="img" [attr.aria-label]="done_text()">
      @for (is_done of progress(); track $index) {
        <i [class.done]="is_done"></i>
      }
    </div>
    @switch (view()) {
      @case ('start') {
        <step-panel [title]="start_text()" button="Get Started" (next)="SetStep(next_part())" />
      }
      @case ('end') {
        @if (next_part(); as next) {
          <step-panel [title]="end_text()" [button]="next.title" (next)="SetStep(next)" />
        } @else {
          <step-panel
            kind="whole"
            title="That’s all. Now you know how well you are prepared."
            button="See Results"
            (next)="done.emit()"
          />
        }
      }
      @case ('expenses') {
        <h2>Monthly Expenses</h2>
        <monthly-expenses [record]="record()" (saved)="OnSave()" />
      }
      @default {
        @if (part(); as part) {
          <h2>{{ part.title }}</h2>
          <emergency-part submit_txt="Next" [part]="part" [record]="record()" (saved)="OnSave()" />
        }
      }
    }
  `,
  styleUrl: 'income-wizard.scss',
})
export class EmergencyWizard {
  readonly record = input.required<QuillmarkRecord>();
  /** It begins with this one, answered or not. */
  readonly first = input<EmergencyPart>();
  readonly done = output();

  private readonly _page = inject(CurrentPage);

  /** What is asked now, and whether it has just been answered. */
  protected readonly part = linkedSignal(() => this.first());
  private readonly _saved = linkedSignal({ source: () => this.first(), computation: () => false });

  protected readonly next_part = computed(() => {
    const entry = missingInput(this.record().quillMark);
    return emergencyParts.find((one) => one.entry === entry);
  });
  /** How long savings last can't be said without them. */
  private readonly _asks_expenses = computed(
    () => this._saved() && this.part()?.entry === 'emergencySavingsScore' && needsExpenses(this.record()),
  );
  protected readonly view = computed(() => {
    if (!this.part()) return 'start';
    if (this._asks_expenses()) return 'expenses';
    return this._saved() ? 'end' : 'part';
  });

  protected readonly progress = computed(() => {
    const { emergencyPrepScore: scores } = this.record().quillMark;
    return emergencyParts
      .map(({ entry }) => (scores[entry]?.rating ?? 'InProgress') !== 'InProgress')
      .toSorted()
      .reverse();
  });
  protected readonly done_text = computed(
    () => `${this.progress().filter(Boolean).length} of ${emergencyParts.length} parts done`,
  );
  protected readonly start_text = computed(() => {
    const next = this.next_part();
    return next?.entry === 'emergencySavingsScore'
      ? "Let's get started by adding your emergency savings information."
      : `Let’s go on with your ${next?.title.toLowerCase()} info.`;
  });
  protected readonly end_text = computed(
    () =>
      `Great! We've added your ${this.part()?.title.toLowerCase()} info. Let's move to ${this.next_part()?.title.toLowerCase()}.`,
  );

  protected SetStep(part: EmergencyPart | undefined): void {
    if (!part) return this.done.emit();
    this.part.set(part);
    this._saved.set(false);
    AppContainer()?.scrollTo({ top: 0 });
  }

  protected async OnSave(): Promise<void> {
    await this._page.DataRetry();
    this._saved.set(true);
    AppContainer()?.scrollTo({ top: 0 });
  }
}
