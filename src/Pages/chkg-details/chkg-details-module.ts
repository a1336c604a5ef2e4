/*
 * Turns the record of a bank account or CD into the shapes that the parts of a details page take.
 * The guard says where the data for a slug is found and when it is complete, and the page derives
 * the rest from data() in computed values, so they change together with the product. _rating feeds
 * both the category scores and the view, while facts and rate_infos read the product directly. The
 * tables of icons and terms are looked up by label, so a label has to match its key exactly.
 */
import { Component, computed } from '@angular/core';
import chat from '@phosphor-icons/core/regular/chat-text.svg';
import coins from '@phosphor-icons/core/regular/coins.svg';
import percent from '@phosphor-icons/core/regular/percent.svg';
import receipt from '@phosphor-icons/core/regular/receipt.svg';
import sparkle from '@phosphor-icons/core/regular/sparkle.svg';
import type { DepositPage } from '../../../contract/cards.ts';
import { CompareCheck } from '../../shared/compare/compare-check';
import { ProductLogo } from '../../shared/compare/product-logo';
import { pageParts } from '../../shared/forms/page-parts';
import { comparedIn, ProductCompareBar } from '../../shared/listing/product-compare-bar';
import { allFrom, detailsOf, figuresOf, rateTiers, ratingOf } from '../../shared/listing/product-texts';
import { RateTiers } from '../../shared/listing/rate-tiers';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { overallText } from '../../shared/reviews/rating-summary';
import { FactRows } from '../cc-details/blocks/fact-rows';
import { ngFieldTip } from '../cc-details/blocks/field-tip';
import { ProductDetailsFrame } from '../cc-details/blocks/product-details';
import type { ProductView, Section } from '../cc-details/blocks/product-view';
import { type CategoryScore, QfRatingComp } from '../cc-details/blocks/rating-box';
import { NgRelatedProducts } from '../cc-details/blocks/related-products';
import type { Fact } from '../cc-details/card-facts';
import { DetailsGuard, type Visited } from '../cc-details/details-guard';

class DepositGuard extends DetailsGuard<DepositPage> {
  protected readonly folder = '/d2/b';
  /**
   * The slug "123" is requested from /mobile-data with urijs set to "/b/123".
   */
  protected GeneratorOf = (slug: string) => ({ path: '/mobile-data', query: { urijs: `/b/${slug}` } });
  /**
   * An answer without a product, or with a product that has no pid, doesn't count as complete.
   */
  protected IsComplete = ({ prd }: Partial<DepositPage>): boolean => Boolean(prd?.pid);
}

/**
 * The sequence of the keys matters as much as the icons, because order is taken from it and sorts
 * the category scores.
 */
const icons: Record<string, string> = {
  Fees: receipt,
  'Annual Cost': coins,
  'Interest Rates': percent,
  Reviews: chat,
  'Other Features': sparkle,
};
const order = Object.keys(icons);

/**
 * A label that isn't listed here gets an empty tooltip in facts.
 */
const terms: Record<string, string> = {
  'Minimum to Open': 'deposit_min-to-open',
  'Monthly Fee': 'deposit_monthly-fee',
  'Foreign Transaction Fee': 'deposit_foreign-fee',
};

/** The page of a bank account or CD: its yield and fees, our rating and members' reviews. */
@Component({
  selector: 'chkg-details',
  imports: [
    CompareCheck,
    FactRows,
    ngFieldTip,
    NgRelatedProducts,
    pageParts,
    ProductCompareBar,
    ProductDetailsFrame,
    ProductLogo,
    QfRatingComp,
    RateTiers,
  ],
  templateUrl: 'chkg-details.html',
  styleUrl: 'chkg-details.scss',
})
export class CHKGDetailsComp extends RoutePage<DepositPage & Visited> {
  protected readonly tips = {
    balance: { title: 'Balance', tooltip: 'deposit_balance' },
    apy: { title: 'APY', tooltip: 'deposit_apy' },
  };
  protected readonly compare = computed(() => comparedIn(this.data().prd.pdtType));
  protected readonly rate_infos = computed(() => rateTiers(this.data().prd.rateInfos));
  /**
   * Figures come before details, and the filter keeps that order. "APY" has to be the whole label
   * to be left out, whereas for "Earns" the start is enough, so "Earns in a year" goes too.
   */
  protected readonly facts = computed((): Fact[] => {
    const { prd } = this.data();
    return (
      [...figuresOf(prd), ...detailsOf(prd)]
        // Earnings depend on a balance, and this page doesn't ask for one.
        .filter(({ label }) => label !== 'APY' && !label.startsWith('Earns'))
        .map(({ label, value }) => ({ title: label, value, tooltip: terms[label] ?? '' }))
    );
  });

  /**
   * A product may have no rating, so what reads this falls back to an empty list of lines or to
   * null.
   */
  private readonly _rating = computed(() => ratingOf(this.data().prd));
  /**
   * The members' score is added only if there are reviews, as an average of none says nothing. A
   * label that order doesn't know has the index -1, so it is sorted before "Fees" and gets the
   * sparkle icon. The sort works on the array built here and leaves the rating's own lines as they
   * were.
   */
  protected readonly categories = computed((): CategoryScore[] => {
    const { total, overall } = this.data().reviews.summary;
    return [
      ...(this._rating()?.lines ?? []).map(({ label, value }) => ({ label, text: value })),
      ...(total ? [{ label: 'Reviews', text: overallText(overall) }] : []),
    ]
      .sort((a, b) => order.indexOf(a.label) - order.indexOf(b.label))
      .map((score) => ({ ...score, icon: icons[score.label] ?? sparkle }));
  });

  /**
   * A final rating that is missing, zero or not a number becomes null, since || replaces both NaN
   * and 0. In scores that null counts as 0, and whatever isn't above 0 is dropped: a rating of
   * "4.2" with an overall of 0 leaves the editor's score alone in the list.
   */
  protected readonly view = computed((): ProductView => {
    const { prd, reviews } = this.data();
    const rating = Number(this._rating()?.final_qf_rating) || null;
    return {
      id: prd.pid,
      name: prd.name,
      issuer: prd.inst_name,
      must_join: prd.must_join,
      lists: [allFrom(prd)],
      sponsored: prd.sponsored === 'Y',
      apply: () => prd.webLink,
      qf_rating: rating,
      scores: [
        { label: 'Editor’s Rating', value: rating ?? 0 },
        { label: 'User Reviews', value: reviews.summary.overall },
      ].filter(({ value }) => value > 0),
      details: (this._rating()?.lines ?? []).map(({ label, value }) => ({ label, value: Number(value) })),
      rating_intro: `This product has been scored using Quillfin’s proprietary <a href="/best-savings-accounts#method">rating system for banking products</a>. We evaluated this account for various consumer needs and picked the rating for the need with the highest score, which is "${this._rating()?.need}."`,
      reviewed: { pid: prd.inst_uid, name: prd.inst_name },
      referer: `/b/${prd.pid}`,
    };
  });

  /**
   * These don't depend on the product, so a plain array is enough and nothing has to be computed
   * again.
   */
  protected readonly sections: Section[] = [
    { section: 'rates', name: 'Rates' },
    { section: 'editor', name: 'Review', label: 'Quillfin Review' },
    { section: 'reviews', name: 'User Reviews' },
    { section: 'qna', name: 'Q&A' },
  ];
}

/**
 * The data type is written out in full, as DepositGuard itself names only DepositPage.
 */
export const RoutePageModule = pageRoutes<DepositPage & Visited>(CHKGDetailsComp, DepositGuard, {
  _datagroup: 'chkg-details',
  failure: 'Oops there was a problem retrieving data',
});
