import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { navigateTo } from '../../shared/core/navigate';
import { AppContainer } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { componentAddress, missingInput } from './components';
import { emergencyParts, type EmergencyPart } from './emergency';
import { EmergencyPartForm } from './emergency-part';
import { QMDebtMonthly } from './monthly-expenses';
import { needsExpenses } from './sources';
import { StepPanel } from './step-panel';

/**
 * Asks for one part, and leads on to the next one that isn't answered yet. Each has its address, and is saved at once: the
 * member can leave at any time, and come back.
 */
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
      @case ('part') {
        <h2>{{ part().title }}</h2>
        <emergency-part submit_txt="Next" [part]="part()" [record]="record()" (saved)="OnSave()" />
      }
      @case ('expenses') {
        <h2>Monthly Expenses</h2>
        <monthly-expenses [record]="record()" (saved)="OnSave()" />
      }
      @case ('end') {
        <step-panel [title]="end_text()" [button]="next_part()?.title ?? ''" (next)="SetStep()" />
      }
      @default {
        <step-panel
          kind="whole"
          title="That’s all. Now you know how well you are prepared."
          button="See Results"
          (next)="SetStep()"
        />
      }
    }
  `,
  styleUrl: 'income-wizard.scss',
})
export class EmergencyWizard {
  readonly record = input.required<QuillmarkRecord>();
  readonly part = input.required<EmergencyPart>();

  private readonly _page = inject(CurrentPage);
  private readonly _saved = linkedSignal({ source: this.part, computation: () => false });

  private readonly _missing = computed(() => missingInput(this.record().quillMark));
  protected readonly next_part = computed(() => emergencyParts.find(({ entry }) => entry === this._missing()));
  protected readonly view = computed(() => {
    if (!this._saved()) return 'part';
    // How long savings last can't be said without them.
    if (this.part().entry === 'emergencySavingsScore' && needsExpenses(this.record())) return 'expenses';
    return this.next_part() ? 'end' : 'results';
  });

  protected readonly progress = computed(() => {
    const { emergencyPrepScore: scores } = this.record().quillMark;
    const done = emergencyParts.filter(({ entry }) => scores[entry]?.score !== undefined).length;
    return emergencyParts.map((_, i) => i < done);
  });
  protected readonly done_text = computed(
    () => `${this.progress().filter(Boolean).length} of ${emergencyParts.length} parts done`,
  );
  protected readonly end_text = computed(() => {
    const [type, next] = [this.part(), this.next_part()].map((part) => part?.title.toLowerCase());
    return `Great! We've added your ${type} info. Let's move to ${next}.`;
  });

  protected SetStep(): void {
    navigateTo(componentAddress('emergency', this._missing()), { method: 'replace' });
  }

  protected async OnSave(): Promise<void> {
    await this._page.DataRetry();
    this._saved.set(true);
    AppContainer()?.scrollTo({ top: 0 });
  }
}
