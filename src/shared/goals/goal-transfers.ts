import { Component, computed, input, output } from '@angular/core';
import type { GoalRecord } from '../../../contract/goals.ts';
import { mayEdit } from '../session/user-session';
import { dialogHost } from '../overlay/modal-dialog';

/**
 * Buttons to put money into a savings goal, or to take it out if there is some. Both stay once the goal is reached:
 * whoever has used an emergency fund fills it again. For use on a dark card.
 */
@Component({
  selector: 'goal-transfers',
  template: `
    @if (may_move()) {
      <button class="qf-button" type="button" aria-haspopup="dialog" (click)="MakeGoalTransaction('add')">
        Add to Goal
      </button>
    }
    @if (may_spend()) {
      <button class="qf-button spend" type="button" aria-haspopup="dialog" (click)="MakeGoalTransaction('spend')">
        Spend from Goal
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 10px;
      margin-top: var(--qf-4);
    }
    .qf-button {
      flex: 1;
      min-height: var(--qf-touch);
      white-space: nowrap;
    }
    .spend {
      background: var(--qf-primary-tint);
      color: var(--qf-text);
    }
  `,
})
export class GoalTransfers {
  readonly goal = input.required<GoalRecord>();
  /** Emits after a transfer, when the goals have been loaded again. */
  readonly made = output();

  protected readonly may_move = computed(() => mayEdit() && !!this.goal().accountId);
  protected readonly may_spend = computed(() => this.may_move() && (this.goal().currentAmount ?? 0) > 0);
  private readonly _dialog = dialogHost();

  protected async MakeGoalTransaction(type: 'add' | 'spend'): Promise<void> {
    const { MakeGoalTransactionsOv } = await import('./make-goal-transactions-ov');
    const data = { type, goal: this.goal() };
    const result = await this._dialog.Ask(MakeGoalTransactionsOv, data, { classes: 'make-goal-transaction-modal' });
    if (result?.success) this.made.emit();
  }
}
