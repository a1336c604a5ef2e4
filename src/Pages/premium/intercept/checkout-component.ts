/*
 * Sells one plan inside a host page, which passes in the plan, its formatted price, the saved
 * cards and the address. The inputs feed the signals that PlanCheckout leaves abstract; from them
 * it derives the payment path, which in turn decides the label here. Buy reports the click and the
 * checkout to tracking, then hands over to the inherited Submit.
 */
import { Component, computed, effect, input, output, viewChild } from '@angular/core';
import type { BillingDetails, PaymentMethods, SavedCard } from '../../../../contract/checkout.ts';
import type { CheckoutPlan } from '../../../../contract/plans.ts';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { UpgradeTracking } from '../../../shared/pixels/upgrade-tracking';
import { EnrollmentIntercept } from '../../../shared/premium/enrollment/enrollment-intercept';
import { type Price, startTrialText } from '../../../shared/plans/price-texts';
import { payLabel } from '../checkout/checkout-rules';
import { OrderSummary } from '../checkout/order-summary';
import { PaymentForm } from '../checkout/payment-form';
import { PlanCheckout } from '../checkout/plan-checkout';
import { Processing } from '../checkout/processing';
import { badgeText } from './offer-text';

/** The checkout of one plan as a part of another page. */
@Component({
  selector: 'checkout-component',
  imports: [AdPixelViewDirective, EnrollmentIntercept, OrderSummary, pageParts, PaymentForm, Processing],
  templateUrl: 'checkout-component.html',
  styleUrl: '../checkout/checkout.scss',
  host: { class: 'form' },
})
export class CheckOutComponent extends PlanCheckout {
  readonly plan = input.required<CheckoutPlan>();
  /** The same plan's price, formatted. */
  readonly plan_data = input.required<Price>();
  readonly active_payment_methods = input.required<SavedCard[]>();
  readonly payment_address = input<BillingDetails>();
  readonly show_skip_button = input(false);
  readonly skip_link = input('/dashboard');
  readonly skip_group = input(false);
  /** The id of the button that led here. If missing, views of the offer are counted separately. */
  readonly view_id = input<string>();
  /** True while the step after the payment replaces the checkout. */
  readonly onEnrollmentShow = output<boolean>();

  protected readonly skip_group_check = this.skip_group;
  /**
   * Expired cards may be in this list, because the base class skips them when it looks for a
   * usable card. A missing address gives an empty contact list, not a list that holds undefined.
   */
  protected readonly methods = computed((): PaymentMethods => {
    const [methods, address] = [this.active_payment_methods(), this.payment_address()];
    return { methods, defaultPaymentMethodId: null, contacts: address ? [address] : [] };
  });
  protected readonly badge = computed(() => badgeText(this.plan_data(), this.is_annual_plan()));
  protected readonly label = computed(() => {
    const path = this.path();
    if (!path) return '';
    return path.is_free_trial ? startTrialText(this.plan_data()) : payLabel(this.plan(), path);
  });

  /**
   * Reading this throws if the template has no such directive. Buy reads it first, so without the
   * directive no payment would start.
   */
  private readonly _sectionAdButton = viewChild.required(AdPixelViewDirective);

  constructor() {
    super();
    // Linking an account happens in the middle of a trial's payment. When that step closes, the
    // value falls back to false unless is_upgraded is already true, so a host can see true, false
    // and true again in one purchase.
    effect(() => this.onEnrollmentShow.emit(this.is_upgraded() || this.show_finicity_screen()));
  }

  protected async Buy(): Promise<void> {
    const ad = this._sectionAdButton();
    // Neither tracking call is awaited, so a slow one doesn't hold up the payment.
    if (!ad.is_clicked) void ad.TriggerClickPixel({ should_return: true });
    // Without a view_id from the host, the checkout is tied to the view that the ad directive
    // counted.
    void new UpgradeTracking({ viewId: this.view_id() ?? ad.viewId }).trackCheckout();
    await this.Submit();
  }

  /** Continues without buying the plan. */
  protected Continue(): void {
    this.GoOn(this.skip_link());
  }

  protected GoOn(address: string): void {
    navigateTo(address, { method: 'replace' });
  }
}
