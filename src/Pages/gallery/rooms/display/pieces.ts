/*
 * Shows larger display parts: carousels, a history chart, rating boxes, shortened texts and top
 * bars. Their inputs are mostly constants. Two samples also listen: a rating box sends the chosen
 * rating into a signal shown below it, and a top bar reports its action, which sets the progress
 * flag passed back to it.
 */
import { Component, signal } from '@angular/core';
import { NGCarousel } from '../../../../shared/display/carousel/ng-carousel';
import { HistoryChartComp } from '../../../../shared/display/history-chart/history-chart';
import { ngRating } from '../../../../shared/reviews/rating-box';
import { SubNavigation } from '../../../../shared/display/sub-navigation';
import { ngTruncate } from '../../../../shared/display/truncate/ng-truncate';
import { ngTruncateContainer } from '../../../../shared/display/truncate/ng-truncate-container';
import type { GalleryEntry } from '../../gallery-entry';

/**
 * The two carousels differ in their options: a slider that gets the number of slides, and a loop
 * with two slides per page that doesn't. The column is minmax(0, 1fr) because a plain 1fr can't
 * shrink below its content, and a wide track of slides would stretch the page.
 */
@Component({
  imports: [NGCarousel],
  template: `
    <ng-carousel
      aria-label="Offers"
      arrows
      dots
      [items-total]="slides.length"
      [carousel-options]="{ type: 'slider', gap: 12 }"
    >
      @for (slide of slides; track slide) {
        <div class="slide">{{ slide }}</div>
      }
    </ng-carousel>
    <ng-carousel aria-label="Experts" arrows [carousel-options]="{ type: 'loop', perPage: 2, gap: 12 }">
      @for (slide of slides; track slide) {
        <div class="slide">{{ slide }}</div>
      }
    </ng-carousel>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 20px;
    }
    .slide {
      display: grid;
      place-items: center;
      height: 96px;
      border-radius: 16px;
      background: var(--qf-primary-tint);
    }
  `,
})
class Carousels {
  /**
   * The texts are also the tracking keys of both loops, so they must be distinct.
   */
  protected readonly slides = ['First offer', 'Second offer', 'Third offer', 'Fourth offer', 'Fifth offer'];
}

@Component({
  imports: [HistoryChartComp],
  template: `<history-chart [data]="history" [config]="colors" />`,
})
class History {
  protected readonly colors = { borderColor: 'var(--qf-chart-1)', lineBackgroundColor: 'var(--qf-chart-1)' };
  /**
   * The months run from 03 to 08. The 0 is part of the string, so the list can grow to seven
   * values at most: an eighth would give the month 010.
   */
  protected readonly history = [1240, 1180.5, 1315, 980.2, 1050, 1118.4].map((value, i) => ({
    date: `2026-0${i + 3}-15`,
    value,
  }));
}

/**
 * The first box has links, a hover display and an output, the second a single review, and the
 * third a rating of 0 with no number of reviews and a star size of its own.
 */
@Component({
  imports: [ngRating],
  template: `
    <rating-box
      id="gallery"
      reviews-link="/gallery#reviews"
      write-review-link="/gallery?write=1"
      discussion-link="/gallery#talk"
      [rating]="4.25"
      [reviews]="12500"
      [show-hover]="true"
      (newRating)="rating.set($event)"
    />
    <p role="status">{{ rating() ? 'Rated ' + rating() : '' }}</p>
    <rating-box [rating]="3.5" [reviews]="1" [show-hover]="false" />
    <rating-box [rating]="0" [show-hover]="false" [svg-star-dim]="{ width: 30, height: 27.5 }" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }
  `,
})
class Ratings {
  /**
   * 0 means not rated yet. It is falsy, so the status line stays empty until the box sends a
   * rating.
   */
  protected readonly rating = signal(0);
}

@Component({
  imports: [ngTruncate, ngTruncateContainer],
  template: `
    <div [ng-truncate]="text" [breakwords-static]="18"></div>
    <h3>With its own container</h3>
    <ng-truncate-container [htmlcontent]="text" />
  `,
})
class Texts {
  /**
   * Both components get this markup. The first paragraph has 18 words, the same number as
   * breakwords-static in the template, so an edit here moves that limit off the paragraph's end.
   */
  protected readonly text =
    '<p>Harbor Bank has served <b>its members</b> since 1921. It lends to homes and small businesses near the coast.</p>' +
    '<p>Its cards earn points at sea and on land, and they can be paid off early without a fee. Savings are insured up to ' +
    'the legal limit. Members can talk to a person by phone on every day of the year, also at night.</p>';
}

/**
 * The first bar is the only one with an action. The second has no inputs, which shows the
 * defaults.
 */
@Component({
  imports: [SubNavigation],
  template: `
    <sub-navigation show-action-button back-title="Accounts" (onAction)="busy.set(true)" [action-progress]="busy()" />
    <sub-navigation />
    <sub-navigation show-logo-instead-back />
  `,
})
class Bars {
  /**
   * Set by the action and not reset here, so the bar stays in progress until the sample is created
   * anew.
   */
  protected readonly busy = signal(false);
}

export const pieces: GalleryEntry[] = [
  { name: 'Carousels', component: Carousels },
  { name: 'Balance history', component: History },
  { name: 'Ratings', component: Ratings },
  { name: 'Shortened texts', component: Texts },
  { name: 'Top bars of overlays', component: Bars },
];
