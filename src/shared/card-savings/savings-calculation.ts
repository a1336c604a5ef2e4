/*
 * Turns one alert and one recommended card into the rows, charts and totals for the template.
 * Everything is computed from the inputs theAlert and pick, mostly by the functions of
 * savings-rows, and follows when they change. Only showDetails is state of its own. A press on the
 * link to the member's card is passed on as onCard, so the parent decides where it leads.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import type { SavingsAlertContent, SavingsPick } from '../../../contract/card-savings.ts';
import { Bars } from '../display/bars';
import { Shares } from '../display/shares';
import { SideBySide } from '../display/side-by-side';
import { pageParts } from '../forms/page-parts';
import { mayEdit } from '../session/user-session';
import { cents, formatMoney } from '../util/money';
import {
  comparedRows,
  countsPurchases,
  moreRows,
  payoffChart,
  rewardsChart,
  spendingChart,
  spendingRows,
  yearRows,
} from './savings-rows';

/** Shows how much a card saves, and how that was calculated. */
@Component({
  selector: 'savings-calculation',
  imports: [Bars, pageParts, Shares, SideBySide],
  templateUrl: 'savings-calculation.html',
  styleUrl: 'savings-calculation.scss',
})
export class SavingsCalculation {
  readonly theAlert = input.required<SavingsAlertContent>();
  readonly pick = input.required<SavingsPick>();
  /** The member wants to see their own card. */
  readonly onCard = output();
  /** The member wants to correct what we know about their card. */
  readonly onEdit = output();

  protected readonly can_correct = mayEdit;
  /**
   * The member's card must come first: comparedRows and moreRows keep this order for their values.
   */
  protected readonly cards = computed(() => [this.pick().userCard, this.pick().recommendedCard] as const);
  /**
   * In the same order as cards, because years looks up a name by the index of its card.
   */
  protected readonly names = computed(() => [
    this.theAlert().accountName,
    this.pick().recommendedCard.creditCardData.name,
  ]);
  protected readonly savings = computed(() => cents(this.pick().recommendedCard.cardSavings));
  /**
   * The untilPayoff flag changes only the label of the total, from 'Two Year Total' to 'Total
   * Until Payoff'.
   */
  protected readonly rows = computed(() => comparedRows(this.cards(), this.pick().untilPayoff));
  protected readonly more = computed(() => moreRows(this.cards()));
  protected readonly counts_purchases = computed(() => countsPurchases(this.cards()));
  /**
   * Can be true while counts_purchases is false, as for a card with a bonus but monthlyRewards of
   * 0.
   */
  protected readonly has_rewards = computed(() => this.cards().some(({ rewards }) => rewards > 0));
  protected readonly spent = computed(() => spendingRows(this.pick()));
  protected readonly payoffChart = computed(() => payoffChart(this.pick()));
  protected readonly spendingChart = computed(() => spendingChart(this.pick()));
  protected readonly rewardsChart = computed(() => rewardsChart(this.pick()));
  protected readonly totalRewards = computed(() => cents(this.pick().recommendedCard.rewards));
  /** Shown only for cards with a balance, which shrinks from year to year. */
  protected readonly years = computed(() =>
    this.cards().flatMap((card, i) => (card.payoffMonth ? { name: this.names()[i], ...yearRows(card) } : [])),
  );
  protected readonly has_details = computed(() => this.counts_purchases() || this.years().length > 0);
  /**
   * Goes back to false whenever pick changes, so details opened for one card don't stay open for
   * the next.
   */
  protected readonly showDetails = linkedSignal({ source: this.pick, computation: () => false });
  protected readonly format = formatMoney;

  protected OnLinkPress(event: Event): void {
    // A press may land on an element inside the link, so closest looks upwards for the one that
    // carries the action.
    const action = event.target instanceof Element && event.target.closest<HTMLElement>('[data-action]');
    // Spaces or line breaks around the attribute's value don't matter.
    if (action && action.dataset['action']?.trim() === 'GO_TO_CARD') this.onCard.emit();
  }
}
