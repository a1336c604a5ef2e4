/*
 * Draws one goal as a link to its page, with its name, amount, progress bar and target. The texts
 * are computed from the `goal` input, so a new record updates the whole row. The service is needed
 * just for the name of the account, which appears when the goal lacks money.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { GoalRecord } from '../../../../contract/goals.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { amountText, dueText, monthText, progressOf } from '../../../shared/goals/goal-rules';
import { goalIcon } from '../../../shared/goals/goal-types';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { cents, formatMoney } from '../../../shared/util/money';

/** A goal in the list, with a link to its page. */
@Component({
  selector: 'goal-row',
  imports: [pageParts],
  template: `
    <a [routerLink]="'/goals/' + goal().id">
      <span class="qf-tile" aria-hidden="true"><qf-icon [src]="icon()" /></span>
      <span class="body">
        <span class="line">
          <span class="qf-name">{{ goal().name }}</span>
          <span class="qf-money">{{ progress().amount }}</span>
        </span>
        <span class="qf-bar" aria-hidden="true"><i [style.width.%]="goal().share * 100"></i></span>
        <span class="line qf-support qf-muted">
          <span>Goal: {{ target() }}</span>
          <span>{{ label() }}</span>
        </span>
        @if (goal().missing; as missing) {
          <span class="missing qf-support">{{ account() }} is {{ money(missing) }} short</span>
        }
      </span>
    </a>
  `,
  styleUrl: 'goal-row.scss',
})
export class GoalRow {
  readonly goal = input.required<GoalRecord>();

  private readonly _service = inject(TransactionsService);
  /**
   * Computed signals are lazy, and the template reads this one only inside the block for a missing
   * amount, so other rows don't look up a name.
   */
  protected readonly account = computed(() => this._service.GetAccountName(this.goal().accountId));
  protected readonly money = (dollars: number): string => formatMoney(cents(dollars));
  protected readonly icon = computed(() => goalIcon(this.goal().goalReason));
  protected readonly progress = computed(() => progressOf(this.goal()));
  /**
   * Empty parts are dropped before joining, so a goal without a text for the month doesn't end in
   * a stray comma.
   */
  protected readonly label = computed(() => [this.progress().label, monthText(this.goal())].filter(Boolean).join(', '));
  protected readonly target = computed(() => `${amountText(this.goal())} ${dueText(this.goal(), { noDate: true })}`);
}
