/*
 * Tells the member what a new draft budget was based on and closes with the button they chose. The
 * opener passes in the `basis`, which selects the wording, and gets back a `type` that says
 * whether to go on to the budget type.
 */
import { Component } from '@angular/core';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface BudgetIntroResult {
  type: 'got-it' | 'budget-type';
}

/** Explains the parts of a budget to members who have just created one. */
@Component({
  selector: 'budget-intro-ov',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <qf-plume kind="begin" />
      <h2>We prepared a draft budget for you.</h2>
      <p class="qf-muted">
        We have automatically updated your budget based on {{ bases[data().basis] }}. Feel free to adjust any of your
        budget amounts as you see fit!
      </p>
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="Close('budget-type')">Budget type</button>
        <button class="qf-button" type="button" (click)="Close('got-it')">Got It</button>
      </div>
    </div>
  `,
  styles: `
    qf-plume {
      display: block;
      width: fit-content;
      margin: 0 auto 12px;
    }
  `,
})
export class BudgetIntroOv extends OverlayContent<Pick<BudgetMonthData, 'basis'>, BudgetIntroResult> {
  /**
   * The keys are the values of `basis`, so a new basis needs an entry here. Each text continues
   * the template's sentence after "based on" and therefore starts in lower case and has no full
   * stop.
   */
  protected readonly bases = {
    months: "your last months' spending",
    days: 'what you have told us, or spent in the last 30 days',
    entered: 'your income less a quarter for taxes, your expenses and the monthly payments in your credit report',
  };

  protected Close(type: BudgetIntroResult['type']): void {
    this.closeDialog?.({ type });
  }
}
