/*
 * Shows when a goal should be reached and which account holds its money, with a link for editing
 * it. The texts are computed from the goal that the parent passes in. An edit isn't applied here:
 * changed tells the parent, which has to supply the new record.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import type { GoalRecord } from '../../../../contract/goals.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { isDone } from '../../../shared/goals/goal-rules';
import { openGoal } from '../../../shared/goals/open-goal';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { mayEdit } from '../../../shared/session/user-session';
import { DateToText } from '../../../shared/util/dates';

/** The target date of a goal, and the account that holds its money. */
@Component({
  selector: 'goal-facts',
  imports: [pageParts],
  template: `
    @if (goalDateText() || goalAccountName()) {
      <dl class="qf-card qf-facts">
        @if (goalDateText()) {
          <div>
            <dt>Goal Date</dt>
            <dd>{{ goalDateText() }}</dd>
          </div>
        }
        @if (goalAccountName()) {
          <div>
            <dt>Goal Account</dt>
            <dd>
              <a class="qf-link plain" [routerLink]="'/accounts/' + goal().accountId">{{ goalAccountName() }}</a>
            </dd>
          </div>
        }
      </dl>
    }
    @if (may_edit && !done()) {
      <div class="links">
        <button class="qf-link" type="button" aria-haspopup="dialog" (click)="EditGoal()">edit goal</button>
      </div>
    }
  `,
  styleUrl: 'line-actions.scss',
})
export class GoalFacts {
  readonly goal = input.required<GoalRecord>();
  readonly changed = output();

  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  protected readonly may_edit = mayEdit();
  /**
   * A finished goal loses its edit link, while its facts stay visible.
   */
  protected readonly done = computed(() => isDone(this.goal()));
  /**
   * An empty text leaves out the row, and without an account name as well, the whole card.
   */
  protected readonly goalDateText = computed(() => DateToText(this.goal().goalDate, { shortM: true }));
  /**
   * The goal holds only the account's id; the name is looked up in the shared service.
   */
  protected readonly goalAccountName = computed(() => this._service.GetAccountName(this.goal().accountId));

  protected async EditGoal(): Promise<void> {
    const saved = await openGoal(this._dialog, { goal: this.goal(), mode: 'update', title: 'Edit Goal' });
    // Null means that nothing was saved, so the parent isn't told.
    if (saved !== null) this.changed.emit();
  }
}
