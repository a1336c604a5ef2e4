import { Component, computed, inject, input, signal } from '@angular/core';
import type { Reply } from '../../../../contract/calls.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { navigateTo } from '../../../shared/core/navigate';
import { accepted } from '../../../shared/data/data-module';
import { Busy } from '../../../shared/directives/busy';
import { FieldMessage } from '../../../shared/forms/field-message';
import { Checkbox } from '../../../shared/forms/toggles/checkbox';
import { Toast } from '../../../shared/overlay/toast';

/** Asks why the member cancelled the plan. Answering is optional. */
@Component({
  selector: 'premium-cancellation-feedback',
  imports: [Busy, Checkbox, FieldMessage],
  template: `
    <section class="qf-card" aria-labelledby="cancelled">
      <div class="qf-card-head">
        <h2 id="cancelled">Your subscription is canceled</h2>
      </div>
      @if (currentPeriodEndDate(); as day) {
        <p>You will have access to all your features until {{ day }}.</p>
      }
      @if (reasons().length) {
        <fieldset>
          <legend>Why did you leave?</legend>
          @for (reason of reasons(); track $index) {
            @if (reason.display) {
              <ng-checkbox
                [label]="reason.label"
                [checked]="chosen().includes($index)"
                (checkedChange)="CheckChanges($event, $index)"
              />
            }
          }
        </fieldset>
      }
      <label class="qf-label" for="more-reason">Is there anything else we should know?</label>
      <div class="qf-field">
        <textarea
          id="more-reason"
          rows="3"
          maxlength="1000"
          [value]="more_reason()"
          (input)="more_reason.set($any($event.target).value)"
        ></textarea>
      </div>
    </section>
    @if (problem(); as text) {
      <field-message role="alert" [text]="text" />
    }
    <button class="qf-button" type="button" [disabled]="!has_answer()" [busy]="sending()" (click)="Send()">Send</button>
    <button class="qf-button quiet" type="button" [disabled]="sending()" (click)="Leave()">Skip</button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-4);
    }
    p {
      margin: 0 0 16px;
    }
    fieldset {
      margin: 0 0 16px;
      padding: 0;
      border: 0;
    }
    legend {
      padding: 0;
      font-weight: 600;
    }
  `,
})
export class PremiumCancellationFeedbackComponent {
  readonly currentPeriodEndDate = input<string>();
  readonly questionnaireData = input.required<Reply<'settings/getCancellationQuestionnaire'>>();

  /** The reasons that the service offers. */
  protected readonly reasons = computed(() => {
    const data = this.questionnaireData();
    return data.error ? [] : data.reasons;
  });
  protected readonly chosen = signal<readonly number[]>([]);
  protected readonly more_reason = signal('');
  protected readonly has_answer = computed(() => this.chosen().length > 0 || this.more_reason().trim() !== '');
  protected readonly sending = signal(false);
  protected readonly problem = signal('');

  private readonly _toast = inject(Toast);

  protected CheckChanges(checked: boolean, index: number): void {
    this.chosen.update((chosen) => (checked ? [...chosen, index] : chosen.filter((reason) => reason !== index)));
  }

  protected async Send(): Promise<void> {
    if (this.sending()) return;
    this.sending.set(true);
    this.problem.set('');
    try {
      const reasons = this.chosen().flatMap((index) => this.reasons()[index]?.label ?? []);
      const data = { reasons, more_reason: this.more_reason().trim() };
      accepted(await API.fetchV2({ action: 'settings/SaveCancellationFeedback', data, events: false }));
      void this._toast.Show('Thank you');
      this.Leave();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.sending.set(false);
    }
  }

  protected Leave(): void {
    navigateTo('/settings/billing', { method: 'replace' });
  }
}
