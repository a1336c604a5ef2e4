import { Component, computed } from '@angular/core';
import type { TradelineRecord } from '../../../contract/report.ts';
import { DebtRateFields } from '../credit/rate-fields';
import { monthOf } from '../credit/rate-rules';
import { Busy } from '../directives/busy';
import { ngAutoCompleteInput, takenText } from '../forms/autocomplete/ng-auto-complete-input';
import { DropDown } from '../forms/dropdown/dropdown';
import { focusWrong } from '../forms/focus-wrong';
import { NumberField } from '../forms/number/number-field';
import { OverlayContent } from '../overlay/overlay-content';
import { formatMoney } from '../util/money';
import { RewardsCategories } from './rewards-categories';
import { rateOf, termsChange, TradelineCCSavingsDetails } from './savings-inputs';
import { TermNumber, TermQuestion } from './term-fields';
import { brandOptions, issuerOptions, ranges, rewardsOptions, spendingFields } from './terms';
import { balanceOf, nameOf, paymentOf, reportedBalance } from '../money/account';

export interface TradeLineOverlayData {
  trade: TradelineRecord;
  /** The member's credit standing. */
  standing?: string;
  regularInterestRateText?: string;
}

/** The terms of a member's own card, which comparisons with other cards depend on. Returns true once they are saved. */
@Component({
  selector: 'tradeline-overlay',
  imports: [
    Busy,
    DebtRateFields,
    DropDown,
    ngAutoCompleteInput,
    NumberField,
    RewardsCategories,
    TermNumber,
    TermQuestion,
  ],
  templateUrl: 'tradeline-overlay.html',
  styleUrl: 'tradeline-overlay.scss',
})
export class TradeLineOverlay extends OverlayContent<TradeLineOverlayData, boolean> {
  private readonly _change = termsChange();
  protected readonly terms = computed(() => {
    const { trade } = this.data();
    const answers = trade.tradeLineUserData;
    const known = {
      ...answers,
      monthlyPayment: paymentOf(trade) / 100 || null,
      cardInUse: answers.cardInUse ?? true,
    };
    return new TradelineCCSavingsDetails(this._change, known, { rewardsType: answers.rewardsType || 'None' });
  });
  protected readonly fields = computed(() => this.terms().fields());
  protected readonly rate = computed(() => rateOf(this.fields()));

  protected readonly name = computed(() => nameOf(this.data().trade));
  /** The credit report may not contain a balance. */
  protected readonly balance = computed(() => {
    const cents = reportedBalance(this.data().trade);
    return Number.isNaN(cents) ? '' : formatMoney(cents);
  });
  protected readonly reported = computed(() => monthOf(this.data().trade.payStatusStartDate));
  /** A card without a balance may not be in use, so ask. */
  protected readonly ask_in_use = computed(() => balanceOf(this.data().trade) === 0);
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

  private readonly _FocusWrong = focusWrong();

  protected async SaveInfo(): Promise<void> {
    if (await this.terms().SaveInfo()) this.closeDialog?.(true);
    else this._FocusWrong();
  }

  protected Cancel(): void {
    if (!this.terms().saving_fields()) this.closeDialog?.();
  }
}
