/*
 * Shows tiles in a carousel that ends with a link to the complete list. The variant selects the
 * heading and that link, while the tiles come from the parent. Without tiles nothing is drawn, not
 * even the heading. The window's width is read once, when the component is created, so later
 * resizing doesn't turn the carousel on or off.
 */
import { Component, computed, input } from '@angular/core';
import next from '@phosphor-icons/core/regular/arrow-right.svg';
import type { EduTile } from '../../../contract/education.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import type { CarouselOptions } from '../../shared/display/carousel/carousel';
import { NGCarousel } from '../../shared/display/carousel/ng-carousel';
import { pageParts } from '../../shared/forms/page-parts';

/**
 * The keys are also the type of the `variant` input, so a new entry here is at once a permitted
 * variant. `title` is used as the heading and as the carousel's accessible name.
 */
const variants = {
  studies: { title: 'Latest Studies', text: 'All Studies', link: '/latest-studies' },
  reviews: { title: 'Latest Editors’ Reviews', text: "All Editors' Reviews", link: '/latest-reviews' },
};

/** The newest studies or reviews side by side, and a link to all of them. */
@Component({
  selector: 'edu-index-slider',
  imports: [NGCarousel, pageParts, TouchGestures],
  template: `
    @if (data().length) {
      <h2>{{ closing().title }}</h2>
      <ng-carousel [attr.aria-label]="closing().title" [enabled]="narrow" [carousel-options]="options">
        @for (tile of data(); track tile.slug) {
          <a class="tile" zing-url [href]="tile.slug">
            <img alt="" draggable="false" [src]="tile.image" />
            <span [cleanHTML]="tile.title"></span>
          </a>
        }
        <div class="end">
          <a class="tile all" zing-url [href]="closing().link">
            <qf-icon [src]="next" />
            <span>{{ closing().text }}</span>
          </a>
        </div>
      </ng-carousel>
    }
  `,
  styleUrl: 'edu-index-slider.scss',
})
export class EduIndexSlider {
  /**
   * Each slug is both the link's address and the identity of the tile in the loop, so slugs should
   * be unique within the list.
   */
  readonly data = input<readonly EduTile[]>([]);
  readonly variant = input.required<keyof typeof variants>();

  protected readonly next = next;
  protected readonly closing = computed(() => variants[this.variant()]);
  /** On wide screens, all tiles fit. */
  protected readonly narrow = innerWidth < 970;
  /**
   * `autoWidth` leaves the width of each tile to the stylesheet, so a change of tile size belongs
   * there and not here.
   */
  protected readonly options: CarouselOptions = {
    type: 'slider',
    autoWidth: true,
    gap: 12,
    focus: 'center',
    contain: true,
    drag: 'free',
    snap: true,
    speed: 200,
  };
}
