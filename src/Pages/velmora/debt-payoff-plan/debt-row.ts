/*
 * Shows one debt as a button and emits edit when it is clicked. The texts arrive ready for display
 * in row; the template only chooses between the views for negotiation, past due and regular
 * payment, in that order. A note below the button is computed from the same row and explains
 * special cases.
 */
import { Component, computed, input, output } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import { pageParts } from '../../../shared/forms/page-parts';
import type { PayoffPlanRow } from '../../../shared/goals/debt/debt-rules';

/** A debt in the plan, with its payoff date. Tapping it opens its details. */
@Component({
  selector: 'debt-row',
  imports: [pageParts],
  template: `
    <button type="button" aria-haspopup="dialog" [disabled]="!may_edit()" (click)="edit.emit()">
      <span class="line">
        <span class="text">
          <span class="qf-name">{{ row().name }}</span>
          <span class="qf-money">{{ row().balance }}</span>
        </span>
        @if (may_edit()) {
          <qf-icon [src]="next" />
        }
      </span>
      @if (row().negotiate) {
        <span class="qf-support qf-muted">Need to negotiate payment plan.</span>
      } @else if (row().pastdue) {
        <span class="facts">
          <span
            ><small>Past due</small><b class="qf-bad">{{ row().pastdue }}</b></span
          >
          <span
            ><small>{{ row().late }}</small
            >as of {{ row().latedate }}</span
          >
        </span>
      } @else {
        @if (row().rate) {
          <span class="qf-support qf-muted">{{ row().rate }}</span>
        }
        @if (row().progress !== null) {
          <span class="qf-bar"><i [style.width.%]="100 * row().progress!"></i></span>
          <span class="qf-caption qf-muted">{{ row().progressinfo }}</span>
        }
        <span class="facts">
          <span><small>Next Payment</small>{{ row().deferred ? '$0 deferred' : row().nextpay }}</span>
          @if (row().paydate) {
            <span>
              <small>Payoff Date</small>{{ row().paydate }}
              @if (row().fasterby) {
                <span class="qf-good faster">{{ row().fasterby }}</span>
              }
            </span>
          }
        </span>
      }
    </button>
    @if (note(); as text) {
      <p class="qf-support qf-muted">{{ text }}</p>
    }
  `,
  styleUrl: 'debt-row.scss',
})
export class DebtRow {
  readonly row = input.required<PayoffPlanRow>();
  /**
   * If false, the button is disabled and loses its arrow, so a click emits nothing.
   */
  readonly may_edit = input(true);
  /**
   * Carries no value, so the parent has to know which row it belongs to.
   */
  readonly edit = output();

  /**
   * Templates can only reach members of the class, so the imported icon is exposed here.
   */
  protected readonly next = next;
  /** The reason why the plan has no date for this debt. */
  protected readonly note = computed(() => {
    // The order decides which note wins. Deferred comes before past due here, so a debt that is
    // both shows the past due figures together with the note about deferral.
    const { negotiate, deferred, pastdue, progress } = this.row();
    if (negotiate)
      return 'Before paying off a collections account, we advise you to call the collections agency to negotiate repayment terms. Once you have done that, choose this account and give us the repayment terms, so that we can update your payment plan.';
    if (deferred)
      return 'Your credit report indicates that the payments on this account have been deferred until a future date. This account is not included in our calculations. We just list it here to give you a complete picture of your overall debt.';
    // Progress is compared with null because 0 is a known value: it draws an empty bar and needs
    // no note, while 0.25 fills 25 percent. Past due debts show no bar, so they get no note about
    // missing progress either.
    return pastdue || progress !== null
      ? ''
      : 'The loan amount or credit limit on this account is not available so we are unable to calculate the payoff progress.';
  });
}
