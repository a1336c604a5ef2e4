/*
 * Loads a credit card's data and turns it into what the shared product frame and the boxes around
 * it show. The guard fetches and checks the data before the page uses it. The component wraps the
 * raw record in one CreditCard, and its other computed values derive from that, so new data
 * updates them together. Navigation goes the other way: a tap on a term asks the frame to scroll.
 */
import { Component, computed, viewChild } from '@angular/core';
import chat from '@phosphor-icons/core/regular/chat-text.svg';
import coins from '@phosphor-icons/core/regular/coins.svg';
import gift from '@phosphor-icons/core/regular/gift.svg';
import percent from '@phosphor-icons/core/regular/percent.svg';
import receipt from '@phosphor-icons/core/regular/receipt.svg';
import sparkle from '@phosphor-icons/core/regular/sparkle.svg';
import type { CardPage } from '../../../contract/cards.ts';
import { applyAddress } from '../../shared/cards/apply-address';
import { CardArt } from '../../shared/cards/card-art';
import { CardCompareBar } from '../../shared/cards/compare/card-compare-bar';
import { cardCategory } from '../../shared/cards/compare/card-category';
import { ngCardsCompareBox } from '../../shared/cards/compare/cards-compare-box';
import { CreditCard } from '../../shared/cards/credit-card';
import { scoreText } from '../../shared/cards/rating-bars';
import { pageParts } from '../../shared/forms/page-parts';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { overallText } from '../../shared/reviews/rating-summary';
import { ngAddlInfoBox } from './addl-info-box';
import { FactRows } from './blocks/fact-rows';
import { ngFieldTip } from './blocks/field-tip';
import { ProductDetailsFrame } from './blocks/product-details';
import type { ProductView, Section } from './blocks/product-view';
import { type CategoryScore, QfRatingComp } from './blocks/rating-box';
import { NgRelatedProducts } from './blocks/related-products';
import { addlInfo, keyTerms, needScores } from './card-facts';
import { DetailsGuard, type Visited } from './details-guard';
import { LinkList } from './link-list';
import { ngNonAffPopupBox } from './non-aff-popup-box';

/**
 * Fills in the addresses for DetailsGuard. The slug "gold-rewards-card-1234c" is read from
 * "/d2/1234c/data.json" first. If that fails, the generator is asked with the whole slug as `uri`.
 */
class CardGuard extends DetailsGuard<CardPage> {
  protected readonly folder = '/d2';
  protected GeneratorOf = (uri: string) => ({ path: '/mobile/details-cc', query: { uri } });
  /**
   * An answer without a card or its `pid` counts as a failure. For the prepared file that leads to
   * the generator, and for the generator it ends in a 404.
   */
  protected IsComplete = ({ card }: Partial<CardPage>): boolean => Boolean(card?.pid);
}

/**
 * Keyed by the labels of the category scores, so a renamed label loses its icon and gets the
 * sparkle from `categories` instead.
 */
const icons: Record<string, string> = {
  Fees: receipt,
  Rewards: gift,
  Cost: coins,
  APR: percent,
  Reviews: chat,
  'Other Features': sparkle,
};

/** The page of a credit card: its costs and rewards, our rating, members' reviews, and alternatives. */
@Component({
  selector: 'cc-details',
  imports: [
    CardArt,
    CardCompareBar,
    FactRows,
    LinkList,
    ngAddlInfoBox,
    ngCardsCompareBox,
    ngFieldTip,
    ngNonAffPopupBox,
    NgRelatedProducts,
    pageParts,
    ProductDetailsFrame,
    QfRatingComp,
  ],
  templateUrl: 'cc-details.html',
  styleUrl: 'cc-details.scss',
})
export class CCDetailsComp extends RoutePage<CardPage & Visited> {
  /**
   * Resolved once the view exists, so it may be read in event handlers but not in the constructor.
   */
  private readonly _frame = viewChild.required(ProductDetailsFrame);

  protected readonly category = cardCategory;
  protected readonly card = computed(() => new CreditCard(this.data().card));
  protected readonly terms = computed(() => keyTerms(this.card()));
  protected readonly addl_info = computed(() => addlInfo(this.card()));
  protected readonly needs = computed(() => needScores(this.card()));
  protected readonly rewards = computed(() => this.card().getRewards());
  /**
   * Null means the card isn't secured and has no deposit to show.
   */
  protected readonly deposit = computed(() => (this.card().isSecured() ? this.card().getMinSecurityDeposit() : null));

  protected readonly categories = computed((): CategoryScore[] => {
    const scores = this.card()
      .getCompDistribution()
      .map(({ label, value }) => ({ label, text: scoreText(value) }));
    // Formats the members' rating as their reviews do.
    const { total, overall } = this.data().reviews.summary;
    // Without reviews there is no average to show, so the tile is left out.
    const reviews = total ? [{ label: 'Reviews', text: overallText(overall) }] : [];
    // Puts the members' rating just before the last score: Fees, Rewards, Other Features become
    // Fees, Rewards, Reviews, Other Features. With a single score the reviews come first, and with
    // none they stand alone.
    return [...scores.slice(0, -1), ...reviews, ...scores.slice(-1)].map((score) => ({
      ...score,
      icon: icons[score.label] ?? sparkle,
    }));
  });

  /**
   * Each recomputation returns a new object, and the frame answers a new `view` with a new
   * PageView and new ids. Read only signals here that change with the card, or one visit would get
   * several sets of ids. The issuer is encoded for the search address, so that a name such as "A &
   * B" stays within one parameter.
   */
  protected readonly view = computed((): ProductView => {
    const card = this.card();
    const name = card.getNameVO();
    const issuer = card.getIssuer();
    const [best] = this.needs();
    return {
      id: card.getId(),
      name,
      issuer,
      must_join: card.data.must_join,
      lists: [
        { text: 'Compare Credit Cards', address: '/credit-cards' },
        {
          text: `${issuer} Credit Cards`,
          address: `/search?q=${encodeURIComponent(`${issuer} credit card`)}`,
        },
      ],
      sponsored: card.isAffiliateLink(),
      // The frame passes its PageView as `ids`, so the address gets the same click id that
      // `Applied` sends.
      apply: (ids) => applyAddress(card, ids),
      rates: card.hasRates() ? card.getRatesLink() : undefined,
      terms_apply: card.hasTerms(),
      qf_rating: card.getFinalQFRating(),
      scores: card.getQFRatingDistribution(),
      details: card.getCompDistribution(),
      rating_intro:
        best && !card.isCustomEditorsRating()
          ? `This card has been scored using Quillfin’s proprietary <a href="/best-credit-cards#method">credit card rating system</a>. We evaluated this card for various cardholder needs and picked the rating for the need with the highest score, which is "${best.label}." A score of 5 is the best a card can receive, and the rating for the card may vary on different pages where it is compared to other cards for different needs.`
          : undefined,
      reviewed: { pid: card.pid, name },
      referer: `/d/${card.pid}`,
    };
  });

  /**
   * Each `section` must equal the id of a section element, since `changeSection` looks it up by
   * that id. Rewards and Compare are listed only if they have content, and for Compare a single
   * entry is not enough. A card with neither has five sections.
   */
  protected readonly sections = computed((): Section[] => [
    { section: 'terms', name: 'Terms' },
    ...(this.rewards().length ? [{ section: 'rewards', name: 'Rewards' }] : []),
    ...(this.data().compare.length > 1 ? [{ section: 'cc-competition', name: 'Compare' }] : []),
    { section: 'editor', name: 'Review', label: 'Quillfin Review' },
    { section: 'details', name: 'Details' },
    { section: 'reviews', name: 'User Reviews' },
    { section: 'qna', name: 'Q&A' },
  ]);

  /**
   * One handler serves all the terms, so it checks whether the tap was on or inside an opener. If
   * the page has no rewards section, `changeSection` returns false and nothing moves.
   */
  protected OnTermTap({ target }: Event): void {
    if (target instanceof Element && target.closest('.details-open')) this._frame().changeSection('rewards');
  }
}

/**
 * Ties the guard to the component: what `onEnter` returns, including `viewReferrer`, has the type
 * that the component reads through `data`.
 */
export const RoutePageModule = pageRoutes<CardPage & Visited>(CCDetailsComp, CardGuard, {
  _datagroup: 'cc-details',
  failure: 'Oops there was a problem retrieving data',
});
