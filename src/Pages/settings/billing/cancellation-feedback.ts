/*
 * Shows a member whose plan was canceled an optional form with reason checkboxes and a free text,
 * and posts the answer. The answer lives in one draft: the checkboxes change it through
 * CheckChanges, the text field is bound to it, and has_answer reads it to enable Send. Both Send,
 * once it succeeds, and Skip end in Leave, which goes to the billing settings.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Reply } from '../../../../contract/calls.ts';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { Toast } from '../../../shared/overlay/toast';

/** Asks why the member cancelled the plan. Answering is optional. */
@Component({
  selector: 'premium-cancellation-feedback',
  imports: [pageParts],
  template: `
    <form [formRoot]="feedback.fields" (submit)="Send()">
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
                  [checked]="feedback().reasons.includes(reason.label)"
                  (checkedChange)="CheckChanges($event, reason.label)"
                />
              }
            }
          </fieldset>
        }
        <qf-text-field
          label="Is there anything else we should know?"
          [rows]="3"
          [maxlength]="1000"
          [formField]="feedback.fields.more_reason"
        />
      </section>
      @if (feedback.problem(); as text) {
        <field-message role="alert" [text]="text" />
      }
      <button class="qf-button" [disabled]="!has_answer()" [busy]="feedback.busy()">Send</button>
      <button class="qf-button quiet" type="button" [disabled]="feedback.busy()" (click)="feedback.reset(); Leave()">
        Skip
      </button>
    </form>
  `,
  styles: `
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
    // An error reply gives an empty list, which hides the whole fieldset and leaves the text field
    // as the way to answer.
    const data = this.questionnaireData();
    return data.error ? [] : data.reasons;
  });
  protected readonly feedback = draft({
    start: () => ({ reasons: [] as string[], more_reason: '' }),
    send: ({ reasons, more_reason }, once) => {
      const data = { reasons, more_reason: more_reason.trim() };
      return API.fetchV2({ action: 'settings/SaveCancellationFeedback', data, ...once });
    },
    says: () => ['your answer', 'was sent'],
  });
  /**
   * Spaces alone don't count as an answer, in line with the trim in send: with no reason ticked, a
   * text of two spaces keeps the button disabled.
   */
  protected readonly has_answer = computed(() => {
    const { reasons, more_reason } = this.feedback();
    return reasons.length > 0 || more_reason.trim() !== '';
  });

  private readonly _toast = inject(Toast);

  protected CheckChanges(checked: boolean, reason: string): void {
    // Taking the reason out first, even when it is being ticked, means it can't appear twice. From
    // ['A', 'B'], unticking A gives ['B'], and ticking it again gives ['B', 'A'], so the order is
    // that of ticking.
    const others = this.feedback().reasons.filter((other) => other !== reason);
    this.feedback.patch({ reasons: checked ? [...others, reason] : others });
  }

  protected async Send(): Promise<void> {
    // A falsy result stops here, so the member stays on the page without a thank-you and can try
    // again.
    if (!(await this.feedback.send())) return;
    void this._toast.Show('Thank you');
    this.Leave();
  }

  protected Leave(): void {
    navigateTo('/settings/billing', { method: 'replace' });
  }
}
