/*
 * Lets a member check and correct the terms of one card in a dialog. The trade in the dialog's
 * data supplies the starting answers, which `terms` then holds; the computed values derive what is
 * displayed from those answers or from the trade itself. Saving goes through `terms` and closes
 * the dialog with true only on success, while cancelling closes it without a result.
 */
import { Component, computed } from '@angular/core';
import type { TradelineRecord } from '../../../contract/report.ts';
import { DebtRateFields } from '../credit/rate-fields';
import { monthOf } from '../credit/rate-rules';
import { ngAutoCompleteInput, takenText } from '../forms/autocomplete/ng-auto-complete-input';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { formatMoney } from '../util/money';
import { RewardsCategories } from './rewards-categories';
import { rateOf, TradelineCCSavingsDetails } from './savings-inputs';
import { TermNumber, TermQuestion } from './term-fields';
import { brandOptions, issuerOptions, ranges, rewardsOptions, spendingFields } from './terms';
import { balanceOf, nameOf, paymentOf, reportedBalance } from '../money/account';

export interface TradeLineOverlayData {
  trade: TradelineRecord;
  /** The member's credit standing. */
  standing?: string;
  /**
   * Replaces the default label of the regular interest rate.
   */
  regularInterestRateText?: string;
}

/** The terms of a member's own card, which comparisons with other cards depend on. Returns true once they are saved. */
@Component({
  selector: 'tradeline-overlay',
  imports: [DebtRateFields, ngAutoCompleteInput, pageParts, RewardsCategories, TermNumber, TermQuestion],
  templateUrl: 'tradeline-overlay.html',
  styleUrl: 'tradeline-overlay.scss',
})
export class TradeLineOverlay extends OverlayContent<TradeLineOverlayData, boolean> {
  protected readonly terms = new TradelineCCSavingsDetails(() => {
    const { trade } = this.data();
    const answers = trade.tradeLineUserData;
    // The two keys come after the spread so that they win over the stored answers. A payment of
    // 2500 becomes 25, but 0 becomes null and so counts as unknown. For `cardInUse`, only a
    // missing answer turns into true; a stored false is kept.
    return { ...answers, monthlyPayment: paymentOf(trade) / 100 || null, cardInUse: answers.cardInUse ?? true };
  }, 'None');
  /**
   * Has to come after `terms`, because field initializers run from top to bottom.
   */
  protected readonly fields = this.terms.fields;
  protected readonly rate = computed(() => rateOf(this.fields()));

  protected readonly name = computed(() => nameOf(this.data().trade));
  /** The credit report may not contain a balance. */
  protected readonly balance = computed(() => {
    const cents = reportedBalance(this.data().trade);
    // NaN marks a balance that wasn't reported and gives an empty text. A balance of 0 is a real
    // one and is formatted.
    return Number.isNaN(cents) ? '' : formatMoney(cents);
  });
  protected readonly reported = computed(() => monthOf(this.data().trade.payStatusStartDate));
  /** A card without a balance may not be in use, so ask. */
  protected readonly ask_in_use = computed(() => balanceOf(this.data().trade) === 0);
  protected readonly regular_interest_txt = computed(
    () => this.data().regularInterestRateText ?? 'Regular interest rate',
  );
  /**
   * Only the exact text 'None' means no rewards, so a type that isn't set yet also gives true.
   */
  protected readonly earns = computed(() => this.fields().rewardsType !== 'None');

  protected readonly ranges = ranges;
  protected readonly rewardsOptions = rewardsOptions;
  protected readonly brandOptions = brandOptions;
  protected readonly issuerOptions = issuerOptions;
  protected readonly spendingFields = spendingFields;
  protected readonly nameIn = takenText;

  protected async SaveInfo(): Promise<void> {
    // If saving doesn't succeed, the dialog stays open and the member can try again.
    if (await this.terms.SaveInfo()) this.closeDialog?.(true);
  }

  protected Cancel(): void {
    // Does nothing while a save is under way, so that the dialog can't close before the outcome is
    // known.
    if (!this.terms.saving_fields()) this.closeDialog?.();
  }
}
