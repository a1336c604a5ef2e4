/*
 * Prepares the details of one account, collection or bill for its template. The `account` input is
 * the source of nearly everything here: the computed fields derive the payment calendar, the facts
 * before and after it and the count of late payments, and follow when the input changes. The
 * `collection` flag switches both lists of facts to those for collections.
 */
import { booleanAttribute, Component, computed, input } from '@angular/core';
import warning from '@phosphor-icons/core/fill/warning-fill.svg';
import { addressKind } from '../../../shared/core/address-kind';
import { PayGrid } from '../../../shared/display/pay-grid';
import { pageParts } from '../../../shared/forms/page-parts';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { payHistory } from '../../../shared/util/pay-history';
import { type AccountItem, accountFacts, collectionFacts, isBill, paymentFacts } from './report-accounts';
import { ratedFor } from '../../../shared/reviews/linked-page';
import { TrdLinkNotice } from '../../../shared/reviews/link-notice';
import { TradelineReviewComp } from '../../../shared/reviews/tradeline-review';

const paymentTip =
  'How many payments came at least 30 days late, as the creditor reported it to TransUnion. The calendar shows each month.';

/** All data that the credit bureau has about an account or collection. */
@Component({
  selector: 'account-details',
  imports: [pageParts, PayGrid, TradelineReviewComp, TrdLinkNotice],
  templateUrl: 'account-details.html',
  styleUrl: 'facts.scss',
})
export class AccountDetails {
  readonly account = input.required<AccountItem>();
  /**
   * The transform lets a template write the bare attribute `collection`, which arrives as an empty
   * text and counts as true.
   */
  readonly collection = input(false, { transform: booleanAttribute });

  /** The printed version has no buttons. */
  readonly printed = input(false, { transform: booleanAttribute });

  protected readonly warning = warning;
  protected readonly is_own = isOnOwnAccount();
  protected readonly paymentTip = paymentTip;
  protected readonly has_builder = addressKind('/credit-builder') === 'page';
  protected readonly years = computed(() =>
    payHistory(this.account().payStatusStartDate, this.account().payStatusHistory),
  );
  /**
   * Collections show just their opening date here, not the payment status and past due amount of
   * an account.
   */
  protected readonly before = computed(() =>
    this.collection() ? [{ label: 'Date Opened', value: this.account().dateOpened }] : paymentFacts(this.account()),
  );
  /**
   * The flag picks one of two functions with the same signature, which is then called with the
   * account.
   */
  protected readonly after = computed(() => (this.collection() ? collectionFacts : accountFacts)(this.account()));
  /** Bills have a tab of their own in Credit Builder. */
  protected readonly tab = computed(() => (isBill(this.account()) ? { tab: 'credit_reporting' } : {}));
  protected readonly rated = computed(() => ratedFor(this.account()));
  /**
   * A count of 2 gives "2 late". A count of 0 isn't enough for "No late payments": the history
   * must also contain a "C", or else the text is "Not reported".
   */
  protected readonly late = computed(() => {
    const { latePaymentCount: count, payStatusHistory } = this.account();
    if (count) return `${count} late`;
    return payStatusHistory.includes('C') ? 'No late payments' : 'Not reported';
  });
}
