/*
 * Shows what an offer adds once it is unfolded: a short review, up to four titled lists and a link
 * to the card's page. All of it derives from the `card` input, and a part with nothing to say is
 * left out together with its title. The review and the list items are bound through `cleanHTML`
 * instead of being printed as plain text.
 */
import { Component, computed, input } from '@angular/core';
import { TouchGestures } from '../directives/touch-gestures';
import { pageParts } from '../forms/page-parts';
import { ReplaceDateVariablesPipe } from '../pipes/replace-date-variables';
import { detailsPage } from './card-summary';
import type { CreditCard } from './credit-card';

/**
 * Drops blank items and those that are exactly the text "null". The items that remain aren't
 * trimmed.
 */
const worthSaying = (items: string[]): string[] => items.filter((item) => item.trim() && item !== 'null');

/** The part of an offer that members see after opening its details. */
@Component({
  selector: 'card-details',
  imports: [pageParts, ReplaceDateVariablesPipe, TouchGestures],
  template: `
    @if (card().getEditorsReviewSnippet(); as take) {
      <p><b>Quillfin's Take: </b><span [cleanHTML]="take | replaceDateVariables"></span></p>
    }
    @for (list of lists(); track list.title) {
      <section>
        <h4 tabindex="-1">{{ list.title }}</h4>
        <ul>
          @for (item of list.items; track $index) {
            <li [cleanHTML]="item"></li>
          }
        </ul>
      </section>
    }
    @if (details(); as address) {
      <a
        class="qf-link"
        zing-url
        [href]="address"
        [attr.aria-label]="'More Details & Reviews About ' + card().getNameVO()"
        >More Details &amp; Reviews About {{ card().getNameVO() }}</a
      >
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }
    p,
    h4,
    ul {
      margin: 0;
    }
    h4 {
      font-size: 0.9375rem;
      font-weight: 640;
    }
    ul {
      display: grid;
      gap: 4px;
      padding: 4px 0 0 20px;
    }
  `,
})
export class CardDetails {
  readonly card = input.required<CreditCard>();

  /**
   * Null if the card has no page of its own, which removes the link.
   */
  protected readonly details = computed(() => detailsPage(this.card()));
  /**
   * The order here is the order on the page. Titles must differ, because the template tracks the
   * lists by them. Filtering the items comes first, so that a list holding only blanks ends up
   * empty and loses its heading as well.
   */
  protected readonly lists = computed(() => {
    const card = this.card();
    return [
      { title: 'Pros', items: worthSaying(card.getPros()) },
      { title: 'Cons', items: worthSaying(card.getCons()) },
      { title: 'Rewards Details', items: worthSaying(card.getRewards()) },
      { title: 'Additional Info', items: worthSaying(card.getDescriptionArray()) },
    ].filter(({ items }) => items.length);
  });
}
