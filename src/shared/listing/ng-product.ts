import { Component, computed, input, output, signal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import pin from '@phosphor-icons/core/regular/map-pin.svg';
import type { LoanRecord } from '../../../contract/products.ts';
import { ApprOdds } from '../cards/approval-tips';
import { GetCreditLook, lowestLevel, type Odds, oddsFor } from '../cards/credit-levels';
import { CreditOdds } from '../cards/credit-odds';
import type { CompareCategory } from '../compare/compare-bar-service';
import { CompareCheck } from '../compare/compare-check';
import { ProductLogo } from '../compare/product-logo';
import { addressKind } from '../core/address-kind';
import { appLocation } from '../core/navigate';
import { TouchGestures } from '../directives/touch-gestures';
import { MembersOnly } from '../display/members-only';
import { pageParts } from '../forms/page-parts';
import { ngRating } from '../reviews/rating-box';
import { PhoneFormat } from '../pipes/phone-format';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { type Pairs, withQuery } from '../pixels/pixel';
import { getVelmoraUserDetails } from '../session/user-session';
import { uniqid } from '../util/uniqid';
import { acceptedLevels, extraname } from './loan-facts';
import {
  allFrom,
  type AnyProduct,
  detailsOf,
  figuresOf,
  isLoan,
  rateTiers,
  ratingOf,
  reviewName,
} from './product-texts';
import { RateTiers } from './rate-tiers';

/** A product in a list, with its most important figures and a link. Its details open on demand. */
@Component({
  selector: 'ng-product',
  imports: [
    AdPixelViewDirective,
    CompareCheck,
    CreditOdds,
    MembersOnly,
    ngRating,
    pageParts,
    PhoneFormat,
    ProductLogo,
    RateTiers,
    TouchGestures,
  ],
  templateUrl: 'ng-product.html',
  styleUrls: ['product-head.scss', 'ng-product.scss'],
})
export class ngProduct {
  readonly product = input.required<AnyProduct>();
  readonly compare_category = input.required<CompareCategory>();
  /** The number of products in the list, and the position of this one. */
  readonly total_items = input<number>();
  readonly item_position = input<number>();
  /** More data for the pixels of a loan. */
  readonly pixel_params = input<(loan: LoanRecord) => Pairs>();
  readonly heading_level = input(2);
  /** An address to open instead of the application. */
  readonly learn_more = input('');
  /** What the button that opens and closes the details is called before and after. */
  readonly labels = input(['More Details', 'Hide details']);
  /** The member has gone to apply. Emits the id of the view that led them there. */
  readonly applied = output<string>();

  protected readonly caret = caret;
  protected readonly pin = pin;
  protected readonly odds_text = ApprOdds;
  protected readonly show_more = signal(false);

  /** The same product can be on a page twice. */
  protected readonly heading = uniqid('product-');
  protected readonly figures = computed(() => figuresOf(this.product()));
  protected readonly details = computed(() => detailsOf(this.product()));
  protected readonly tiers = computed(() => {
    const product = this.product();
    return isLoan(product) ? [] : rateTiers(product.rateInfos);
  });
  protected readonly loan = computed(() => {
    const product = this.product();
    if (!isLoan(product)) return null;
    const accepted = acceptedLevels(product);
    const level = lowestLevel(product.minStanding);
    const member = getVelmoraUserDetails();
    return {
      extraname: extraname(product),
      accepted,
      minimum: { text: level, cls: GetCreditLook(level) } satisfies Odds,
      // Without a score, the odds are unknown.
      odds: member?.full && member.vs ? oddsFor(member.vs, product.minStanding) : null,
    };
  });
  /** Lists name their page without the "/" at its start. */
  protected readonly pixels = computed((): Pairs => {
    const product = this.product();
    const adview_page = appLocation().pathname.replace(/^\/+/, '');
    return { adview_page, ...(isLoan(product) && this.pixel_params()?.(product)) };
  });
  protected readonly qf_rating = computed(() => ratingOf(this.product()));
  protected readonly review_name = computed(() => reviewName(this.product()));
  /** The issuer's page with the fees of a prepaid card. */
  protected readonly rates_page = computed(() => {
    const { pdtType, webLink } = this.product();
    return pdtType === 'Prepaid Card' ? withQuery(webLink, { rf: 1 }) : null;
  });
  protected readonly all_from = computed(() => allFrom(this.product()));
  protected readonly details_page = computed(() => {
    const product = this.product();
    return isLoan(product) ? null : `/b/${product.id}`;
  });
  /** Loans have no page of their own, so their names lead to the lender. */
  protected readonly name_page = computed(() => {
    const product = this.product();
    const lender = this.profile();
    if (!lender || !isLoan(product)) return this.details_page();
    return product.pdtType === 'Mortgage'
      ? withQuery(lender, { r: 1, ...(product.loan_amt && { lamt: product.loan_amt }) })
      : lender;
  });
  protected readonly profile = computed(() => {
    const address = `/profile/${this.product().inst_slug}`;
    return addressKind(address) === 'page' ? address : null;
  });
  protected readonly reviews_page = computed(() => {
    const address = this.details_page() ?? this.profile();
    return address ? `${address}#reviews` : '';
  });
}
