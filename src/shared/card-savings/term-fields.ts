/*
 * Two form controls, one for a number and one for a yes or no, that each edit a single entry of a
 * TradelineCCSavingsDetails object. Neither keeps a value of its own: they read the entry from
 * `terms().fields()` by its key and hand each change to `terms().InputSet` with the same key. What
 * they show after a change is therefore whatever that object then holds.
 */
import { Component, computed, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { Switch } from '../forms/toggles/switch';
import { uniqid } from '../util/uniqid';
import type { TradelineCCSavingsDetails } from './savings-inputs';
import { type Category, ranges, rewardsUnit } from './terms';

/**
 * The category keys come from the list in terms.ts, so a category added there is accepted here
 * too.
 */
type Amount = 'monthlyPayment' | 'annualFee' | 'monthlyFee' | 'earnRateBase' | 'earnRateMax' | Category['value'];
type Answer = 'cardInUse' | 'payInFull' | 'higherRewards' | 'rotatingCategories' | 'hotelAffinity' | 'vaLoan';

/** A number among a card's terms. If it isn't known yet, the field says so. */
@Component({
  selector: 'term-number',
  imports: [pageParts],
  template: `
    <qf-number-field
      [look]="!rewards() ? 'dollarPos' : terms().is_cash_back() ? 'percent' : 'plain'"
      [max]="rewards() ? ranges.rewards : ranges.max"
      [value]="value()"
      (valueChange)="terms().InputSet($event, field())"
    >
      <ng-content />
      @if (rewards() && !terms().is_cash_back()) {
        <span class="qf-muted">({{ unit() }})</span>
      }
      @if (value() === null) {
        <span class="missing">Missing</span>
      }
    </qf-number-field>
  `,
  styles: `
    span {
      margin-left: 4px;
    }
    .missing {
      color: var(--qf-warn);
    }
  `,
})
export class TermNumber {
  readonly terms = input.required<TradelineCCSavingsDetails>();
  readonly field = input.required<Amount>();
  /** The number is what a dollar earns, in percent or in points. */
  readonly rewards = input(false);

  protected readonly ranges = ranges;
  /**
   * An absent entry becomes null, which makes the template show "Missing". A 0 stays 0, so a card
   * without a fee counts as answered.
   */
  protected readonly value = computed(() => this.terms().fields()[this.field()] ?? null);
  /**
   * For points, a value of 1 gives "point per $", while 2 or null gives "points per $".
   */
  protected readonly unit = computed(() => rewardsUnit(this.terms().fields().rewardsType, this.value()));
}

/** A question about a card, answered with yes or no. */
@Component({
  selector: 'term-question',
  imports: [Switch],
  template: `
    <span class="qf-label" [id]="id"><ng-content /></span>
    <ng-switch
      [attr.aria-labelledby]="id"
      [checked]="!!terms().fields()[field()]"
      (checkedChange)="terms().InputSet($event, field())"
    />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class TermQuestion {
  readonly terms = input.required<TradelineCCSavingsDetails>();
  /**
   * An entry without an answer shows as no, because the template converts it with `!!`.
   */
  readonly field = input.required<Answer>();
  /**
   * The switch takes its accessible name from the label with this id, so two questions on a page
   * need different ids.
   */
  protected readonly id = uniqid('question-');
}
