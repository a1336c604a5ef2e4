import { booleanAttribute, Component, computed, input, output, signal } from '@angular/core';
import type { LenderRating, LoanOffer } from '../../../contract/offers.ts';
import { GetApprLook, lookTones } from '../cards/credit-levels';
import { ProductLogo } from '../compare/product-logo';
import { addressKind } from '../core/address-kind';
import { TouchGestures } from '../directives/touch-gestures';
import { MembersOnly } from '../display/members-only';
import { pageParts } from '../forms/page-parts';
import { ngRating } from '../reviews/rating-box';
import { heldVisit } from '../http/visit';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { type Pairs, withQuery } from '../pixels/pixel';
import { cents, formatMoney, formatTotal } from '../util/money';
import { fee, percent } from './facts';
import { applyEvent, type LoanKind, offerPairs, totalOf } from './loan-texts';

/** The address where the member applies, and a function that counts the application. */
export interface Application {
  apply_url: string;
  applied: () => void;
}

/** A lender's offer in a group. The amount and the term are in the group's heading. */
@Component({
  selector: 'loan-offer',
  imports: [AdPixelViewDirective, MembersOnly, ngRating, pageParts, ProductLogo, TouchGestures],
  templateUrl: 'loan-offer.html',
  styleUrls: ['product-head.scss', 'loan-offer.scss'],
})
export class LoanOfferItem {
  readonly offer = input.required<LoanOffer>();
  readonly kind = input<LoanKind>('personal');
  readonly ratings = input<Record<string, LenderRating>>({});
  /** The position among all offers of the page. */
  readonly position = input(0);
  /** The number of the page's disclosure about this lender; 0 if it has none. */
  readonly disclosure = input(0);
  readonly queries = input<Pairs>({});
  /** The page has to ask something before the member applies. A tap emits `applying` instead of opening the link. */
  readonly ask_first = input(false, { transform: booleanAttribute });
  readonly applying = output<Application>();

  protected readonly show_details = signal(false);
  protected readonly lender = computed(() => this.offer().originator.lender);
  protected readonly rating = computed(() => this.ratings()[this.offer().originator.id]);
  protected readonly review = computed(() => {
    const { url = '' } = this.rating() ?? {};
    return addressKind(url) === 'none' ? '' : url;
  });
  protected readonly tone = computed(() => lookTones[GetApprLook(this.offer().approvalOddsRating)]);
  protected readonly pairs = computed(() => offerPairs(this.kind(), this.offer(), this.queries()));
  protected readonly figures = computed(() => {
    const { displayApr, monthlyPayment, estimatedFee } = this.offer();
    return [
      { label: 'APR', value: percent(displayApr) },
      { label: 'Each month', value: formatMoney(cents(monthlyPayment)) },
      { label: 'Fee', value: fee(estimatedFee) },
      { label: 'In total', value: formatTotal(totalOf(this.offer())) },
    ];
  });

  /** Lenders of car loans expect one id that combines the member's visit, the lender and the tap. */
  protected Address({ clickId }: AdPixelViewDirective): string {
    const { url, originator } = this.offer();
    const qfid = heldVisit()?.qfid ?? '';
    return this.kind() === 'car' ? withQuery(url, { quorlan_ptid: `${qfid}I${originator.id}_${clickId}` }) : url;
  }

  protected Ask(ad: AdPixelViewDirective): void {
    this.applying.emit({ apply_url: this.Address(ad), applied: () => this.AdClicked(ad) });
  }

  /** The link itself opens the lender's page. This only counts the tap. */
  protected AdClicked(ad: AdPixelViewDirective): void {
    void ad.TriggerClickPixel({ should_return: true });
    const fields = { offer_id: this.offer().offerId, qfid: heldVisit()?.qfid ?? '' };
    void import('../../native/app-analytics').then(({ logEvent }) => logEvent(applyEvent(this.kind()), fields));
  }
}
