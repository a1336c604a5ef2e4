/*
 * Shows what is being bought, what is due now, and optional explanations of the price. Everything
 * comes from the `plan` input; the only state of its own is whether the details are open. The
 * button that opens them appears only if the plan has both a summary and details.
 */
import { Component, computed, input, signal } from '@angular/core';
import type { CheckoutPlan } from '../../../../contract/plans.ts';
import { pageParts } from '../../../shared/forms/page-parts';

/** The plan and the amount due today. Its content appears after the plan's name. */
@Component({
  selector: 'order-summary',
  imports: [pageParts],
  template: `
    <section class="qf-card qf-ink" aria-labelledby="order-summary">
      <h2 id="order-summary" class="cdk-visually-hidden">Order Summary</h2>
      <div class="what">
        <span>{{ name() }}</span>
        <ng-content />
      </div>
      <div class="qf-muted">{{ plan().freeTrial ? 'Amount Due Today:' : 'Amount Due:' }}</div>
      <qf-figure [cents]="plan().amountInCents" size="xl" with_cents />
      @if (plan().summaryText) {
        <p>
          {{ plan().summaryText }}
          @if (plan().detailsText) {
            <button
              class="qf-link plain"
              type="button"
              [attr.aria-expanded]="details_exanded()"
              (click)="ToggleDetails()"
            >
              {{ details_exanded() ? 'hide details' : 'see details' }}
            </button>
          }
        </p>
      }
      @if (details_exanded() && plan().detailsText) {
        <p>{{ plan().detailsText }}</p>
      }
    </section>
  `,
  styleUrl: 'checkout.scss',
})
export class OrderSummary {
  readonly plan = input.required<CheckoutPlan>();

  /**
   * "Premium" with the interval "YEAR" becomes "Premium: Annual Plan". Any other interval reads as
   * monthly.
   */
  protected readonly name = computed(() => {
    const { productTitle, recurringInterval } = this.plan();
    return `${productTitle}: ${recurringInterval === 'YEAR' ? 'Annual' : 'Monthly'} Plan`;
  });
  /**
   * Stays as it is when the plan changes, so the template also checks that the current plan has
   * details.
   */
  protected readonly details_exanded = signal(false);

  protected ToggleDetails(): void {
    this.details_exanded.update((open) => !open);
  }
}
