/*
 * Shows the fields for an asset that is neither a home nor a vehicle, and below them what it may
 * be worth at retirement. The fields write to the draft of the form passed in, and the projection
 * is computed again whenever that draft or the plans change.
 */
import { Component, computed, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { cents, formatTotal } from '../util/money';
import type { AssetForm } from './asset-form';
import { AssetWorth } from './asset-worth';
import { type RetirementPlans, retirementValue } from './retirement-value';

/** Jewelry, antiques and everything else that could be sold. */
@Component({
  selector: 'other-details',
  imports: [AssetWorth, pageParts],
  template: `
    <asset-worth example="Jewelry, antiques, etc." [form]="form()" />
    <qf-number-field look="percent" placeholder="0%" [max]="100" [formField]="form().input.fields.annualGrowthRate"
      >Yearly growth</qf-number-field
    >
    @if (retirement_value(); as value) {
      <p class="qf-support qf-muted">
        Estimated to be worth {{ value }} at retirement (in today's dollars)
        @if (glossary()['retirement-value-other-assets']; as text) {
          <tool-tip [popupcontent]="text" />
        }
      </p>
    }
  `,
  styleUrl: 'details.scss',
})
export class TrdOtherDetails {
  readonly form = input.required<AssetForm>();
  readonly plans = input<RetirementPlans | null>(null);
  readonly glossary = input<Partial<Record<string, string>>>({});

  /**
   * An empty string hides the whole paragraph in the template. That happens for a value of null or
   * 0, but a growth rate of 0 still gives a projection.
   */
  protected readonly retirement_value = computed(() => {
    const { value, annualGrowthRate } = this.form().input();
    // Without a growth rate, the future value is unknown.
    if (!value || typeof annualGrowthRate !== 'number') return '';
    // The rate is in percent: 15,728 growing by 2.5 with inflation at 2.5 stays 15,728.
    const worth = retirementValue({ balance: value, annualReturn: annualGrowthRate }, this.plans());
    return worth === null ? '' : formatTotal(cents(worth));
  });
}
