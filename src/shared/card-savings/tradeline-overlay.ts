import { Component, computed } from '@angular/core';
import type { TradelineRecord } from '../../../contract/report.ts';
import { DebtRateFields } from '../credit/rate-fields';
import { monthOf } from '../credit/rate-rules';
import { ngAutoCompleteInput, takenText } from '../forms/autocomplete/ng-auto-complete-input';
import { DropDown } from '../forms/dropdown/dropdown';
import { NumberField } from '../forms/number/number-field';
import { OverlayContent } from '../overlay/overlay-content';
import { cents, formatMoney } from '../util/money';
import { toNumber } from '../util/numbers';
import { RewardsCategories } from './rewards-categories';
import { rateOf, TradelineCCSavingsDetails } from './savings-inputs';
import { TermNumber, TermQuestion } from './term-fields';
import { brandOptions, issuerOptions, ranges, rewardsOptions, spendingFields } from './terms';

export interface TradeLineOverlayData {
  trade: TradelineRecord;
  /** The member's credit standing. */
  standing?: string;
  regularInterestRateText?: string;
}

/** The terms of a member's own card, which comparisons with other cards depend on. Returns true once they are saved. */
@Component({
  selector: 'tradeline-overlay',
  imports: [DebtRateFields, DropDown, ngAutoCompleteInput, NumberField, RewardsCategories, TermNumber, TermQuestion],
  templateUrl: 'tradeline-overlay.html',
  styleUrl: 'tradeline-overlay.scss',
})
export class TradeLineOverlay extends OverlayContent<TradeLineOverlayData, boolean> {
  protected readonly terms = computed(() => {
    const { monthlyPayment, tradeLineUserData: user_data } = this.data().trade;
    const reported = toNumber(monthlyPayment) || null;
    return new TradelineCCSavingsDetails({
      ...user_data,
      monthlyPayment: user_data.monthlyPayment ?? reported,
      cardInUse: user_data.cardInUse ?? true,
      rewardsType: user_data.rewardsType || 'None',
    });
  });
  protected readonly fields = computed(() => this.terms().fields());
  protected readonly rate = computed(() => rateOf(this.fields()));

  protected readonly name = computed(() => {
    const { accountName, tradeLineUserData: user_data } = this.data().trade;
    return user_data.accountName || accountName;
  });
  /** The credit report may not contain a balance. */
  protected readonly balance = computed(() => {
    const { currentBalance } = this.data().trade as Partial<TradelineRecord>;
    return currentBalance === undefined ? '' : formatMoney(cents(currentBalance));
  });
  protected readonly reported = computed(() => monthOf(this.data().trade.payStatusStartDate));
  /** A card without a balance may not be in use, so ask. */
  protected readonly ask_in_use = computed(() => this.data().trade.currentBalance === 0);
  protected readonly regular_interest_txt = computed(
    () => this.data().regularInterestRateText ?? 'Regular interest rate',
  );
  protected readonly earns = computed(() => this.fields().rewardsType !== 'None');

  protected readonly ranges = ranges;
  protected readonly rewardsOptions = rewardsOptions;
  protected readonly brandOptions = brandOptions;
  protected readonly issuerOptions = issuerOptions;
  protected readonly spendingFields = spendingFields;
  protected readonly nameIn = takenText;

  protected async SaveInfo(): Promise<void> {
    if (await this.terms().SaveInfo()) this.closeDialog?.(true);
  }

  protected Cancel(): void {
    if (!this.terms().saving_fields()) this.closeDialog?.();
  }
}
