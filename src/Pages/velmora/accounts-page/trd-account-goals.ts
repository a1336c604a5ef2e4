/*
 * Lists the money set aside for each goal and what then remains of the balance. Goals hold their
 * amounts in dollars and the balance is in cents, so the amounts are converted before they are
 * subtracted or shown.
 */
import { Component, computed, input } from '@angular/core';
import type { GoalRecord } from '../../../../contract/goals.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { cents, formatMoney } from '../../../shared/util/money';

/** The available balance: what is left after subtracting the money set aside for goals. */
@Component({
  selector: 'account-goals',
  imports: [pageParts],
  template: `
    <h2 id="available">Available balance</h2>
    <dl class="qf-facts">
      @for (goal of goals(); track goal.id) {
        <div>
          <dt>
            <a class="qf-link" [routerLink]="['/goals', goal.id]">{{ goal.name }}</a>
          </dt>
          <dd>{{ money(cents(goal)) }}</dd>
        </div>
      }
      <div>
        <dt>Not set aside</dt>
        <dd>{{ money(available()) }}</dd>
      </div>
      @if (missing()) {
        <div>
          <dt>Short of your goals</dt>
          <dd>{{ money(missing()) }}</dd>
        </div>
      }
    </dl>
  `,
  styleUrl: 'facts.scss',
  host: { class: 'qf-card', role: 'region', 'aria-labelledby': 'available' },
})
export class TrdAccountGoals {
  /** In cents. */
  readonly balance = input.required<number>();
  readonly goals = input.required<GoalRecord[]>();

  protected readonly money = formatMoney;
  /**
   * A goal without a current amount counts as 0.
   */
  protected readonly cents = ({ currentAmount }: GoalRecord): number => cents(currentAmount ?? 0);
  /**
   * A balance of 100000 cents and goals of 300 and 200 dollars leave 50000 cents. If the goals
   * exceed the balance, the result is 0 and not negative.
   */
  protected readonly available = computed(() =>
    Math.max(
      0,
      this.goals().reduce((left, goal) => left - this.cents(goal), this.balance()),
    ),
  );
  /**
   * Read from the first goal with a missing amount, not added up over the goals. Without one it is
   * 0, which hides the row.
   */
  protected readonly missing = computed(() => cents(this.goals().find(({ missing }) => missing)?.missing ?? 0));
}
