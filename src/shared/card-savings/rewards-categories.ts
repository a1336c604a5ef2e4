/*
 * Shows a rate field for each rewards category that has been added, and a dropdown with those that
 * are left. All state is in the TradelineCCSavingsDetails passed as terms: a choice calls
 * AddRewardsCategory, which moves the category from rewardsCategories to rewardsCatFields, and
 * both parts of the template follow.
 */
import { Component, computed, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import type { TradelineCCSavingsDetails } from './savings-inputs';
import { TermNumber } from './term-fields';

/** The categories that earn more than the base rate, each with its own rate. */
@Component({
  selector: 'rewards-categories',
  imports: [pageParts, TermNumber],
  template: `
    <fieldset>
      <legend>Rewards Category</legend>
      <p class="qf-support qf-muted">{{ note() }}</p>
      @for (category of terms().rewardsCatFields(); track category.value) {
        <term-number [field]="category.value" [rewards]="true" [terms]="terms()">{{ category.title }}</term-number>
      }
      @if (terms().rewardsCategories(); as left) {
        @if (left.length) {
          <ng-dropdown
            placeholder="Add a category"
            [items]="left"
            [value]="''"
            (valueChange)="terms().AddRewardsCategory($event)"
          />
        }
      }
    </fieldset>
  `,
  styleUrl: 'tradeline-overlay.scss',
})
export class RewardsCategories {
  readonly terms = input.required<TradelineCCSavingsDetails>();

  /**
   * Only a rate of exactly 1 leaves the unit in the singular. A rate of 1.5 adds an s, and so does
   * the 0 that is used while the base rate is unknown.
   */
  protected readonly note = computed(() => {
    const rate = this.terms().fields().earnRateBase ?? 0;
    const unit = `${this.terms().rewards_prefix()}${rate === 1 ? '' : 's'}`;
    const kind = this.terms().is_cash_back() ? ' cash back' : '';
    return `Please select the categories earning you more than ${rate} ${unit}${kind} per dollar:`;
  });
}
