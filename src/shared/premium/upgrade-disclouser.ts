/*
 * Renders the disclosures from its inputs alone and loads nothing. Two independent choices shape
 * the text: one picks the explanation of the discount, the other picks either the terms of the
 * trial or the plain renewal terms. The paragraphs after them are the same in all cases. The
 * inputs are not checked against each other, so the parent has to pass a consistent set, such as
 * the length of the trial together with the flag for it.
 */
import { Component, computed, input } from '@angular/core';
import { trialText } from '../plans/price-texts';

/** The legal information below the prices of plans. What the mark "†" beside a price refers to comes first. */
@Component({
  selector: 'upgrade-disclouser',
  template: `
    @if (is_intro_discounted()) {
      <p>
        † Discounts are calculated based on the regular annual price. All discounted annual offers apply to the first
        year only. After the first year, your subscription will continue, and your payment method will be charged an
        annual membership fee of {{ premium_list_price() }} for Premium or {{ premium_plus_list_price() }} for Premium+,
        plus applicable sales tax.
      </p>
    } @else if (is_combined()) {
      <p>
        † Savings are calculated by comparing the 12-month cost of the monthly plan with the 12-month cost of the annual
        plan. On the annual plan, the strikethrough price is that of the corresponding monthly plan.
      </p>
    } @else {
      <p>† Discounts are calculated based on the regular price.</p>
    }
    @if (is_free_trial()) {
      <p>
        † When you complete your order, you will begin your
        {{ trial() }} trial of Quillfin Premium or Premium+.
        @if (is_hold_amount()) {
          Until it ends, we hold the membership fee on your payment method.
        }
        You may cancel your trial membership at any time during the trial without charge. If you decide not to cancel,
        your membership will continue and your payment method will be charged
        {{ is_qf_premium_annual() ? 'an annual' : 'a monthly' }} membership fee as stated above plus applicable sales
        tax. You may cancel anytime in your billing settings page at least a day before each renewal date. Plan
        automatically renews {{ is_qf_premium_annual() ? 'annually' : 'monthly' }} until canceled.
      </p>
    } @else {
      <p>
        † You may cancel anytime in your billing settings page at least a day before each renewal date. All plans
        automatically renew until canceled.
      </p>
    }
    <p>
      You acknowledge and agree that you have carefully reviewed the services described above and agree to purchase them
      for the price listed. The services described above may vary from the services described elsewhere. Quillfin is a
      financial technology company, not a bank.
    </p>
    <h2>Identity Theft Insurance Disclosures</h2>
    <p>
      Quillfin does not make any representations or offer any guarantees on its ability to prevent all cybercrime or
      identity theft. Monitoring services do not cover all relevant transactions at all businesses, institutions or
      jurisdictions.
    </p>
    <h2>Other Disclosures</h2>
    <p>
      The credit score shown on Quillfin is based on your TransUnion credit report as well as the VantageScore 3.0
      model, and it may differ from what your lender or insurer uses.
    </p>
    <p>
      If you cancel your paid Services that include TransUnion Credit Lock as a benefit, you will cease receiving Credit
      Lock upon expiration of your then-current subscription and your locked TransUnion credit report will be unlocked.
    </p>
  `,
  styles: `
    p,
    h2 {
      margin: 0 0 8px;
      font-size: inherit;
    }
    h2 {
      margin-top: 16px;
    }
  `,
  host: { class: 'qf-caption qf-muted' },
})
export class UpgradeDisclouser {
  /**
   * Read only in the trial paragraph, where it switches both "an annual" or "a monthly" fee and
   * "annually" or "monthly" renewal. Without a trial, it changes nothing.
   */
  readonly is_qf_premium_annual = input(false);
  /**
   * Also decides whether the hold, the duration and the annual flag matter, because only the trial
   * paragraph reads those.
   */
  readonly is_free_trial = input(false);
  /** The fee is reserved on the card during the trial. */
  readonly is_hold_amount = input(false);
  /** In days. */
  readonly free_trial_duration = input<number>();
  /** The plan is sold both monthly and yearly. */
  readonly is_combined = input(false);
  /** The first year is cheaper. */
  readonly is_intro_discounted = input(false);
  /**
   * Both list prices appear only in the text for discounted first years, as the fee charged
   * afterwards. They are inserted as they are, so they must arrive formatted, and they must be set
   * whenever is_intro_discounted is. That flag is tested before is_combined and wins if both are
   * true.
   */
  readonly premium_list_price = input('');
  readonly premium_plus_list_price = input('');

  /**
   * Evaluated only when the trial paragraph reads it, and again after the duration changes. An
   * unset duration is passed on as undefined.
   */
  protected readonly trial = computed(() => trialText({ freeTrialDurationInDays: this.free_trial_duration() }));
}
