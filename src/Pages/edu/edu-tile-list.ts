/*
 * Renders tiles as rows that are links as a whole, and nothing at all, not even the heading, if
 * there are no items. The styles place a row's ::before by the row above it: 20 pixels from the
 * left if that row has no picture, 112 if it has one.
 */
import { Component, input } from '@angular/core';
import type { EduTile } from '../../../contract/education.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';

/** A list of articles, with pictures if they have any. */
@Component({
  selector: 'edu-tile-list',
  imports: [pageParts, TouchGestures],
  template: `
    @if (items().length) {
      <section class="qf-card qf-rows" [attr.aria-label]="title()">
        <div class="qf-card-head">
          <h2>{{ title() }}</h2>
        </div>
        @for (tile of items(); track tile.slug) {
          <a class="qf-row" zing-url [href]="tile.slug">
            @if (tile.image) {
              <img alt="" loading="lazy" [src]="tile.image" />
            }
            <span [cleanHTML]="tile.title"></span>
          </a>
        }
      </section>
    }
  `,
  styles: `
    a {
      color: inherit;
      font-weight: 580;
      line-height: 1.35;
      text-decoration: none;
    }
    a:not(:has(img)) + a::before {
      left: 20px;
    }
    a:has(img) + a::before {
      left: 112px;
    }
    img {
      flex: none;
      width: 80px;
      height: 56px;
      border-radius: var(--qf-r-tile);
      object-fit: cover;
    }
  `,
})
export class EduTileList {
  readonly title = input.required<string>();
  /**
   * Slugs identify the rows when the list changes, so they should be unique. Titles may contain
   * markup, which goes through cleanHTML.
   */
  readonly items = input.required<readonly EduTile[]>();
}
