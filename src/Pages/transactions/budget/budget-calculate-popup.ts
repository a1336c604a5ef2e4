import { Component } from '@angular/core';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/** Asks for confirmation before new amounts replace the ones that the member has set. */
@Component({
  selector: 'budget-calculate-popup',
  template: `
    <div class="qf-dialog">
      <h2>AUTO-CALCULATE BUDGETS</h2>
      <p>Automatically calculate your budgets based on how transactions have been categorized.</p>
      <p>Note: Any budget amounts you have edited will be lost.</p>
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="qf-button" type="button" (click)="closeDialog?.({ type: 'regenerate' })">Calculate</button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
  `,
})
export class BudgetCalculatePopup extends OverlayContent<object, { type: 'regenerate' }> {}
