/*
 * Turns a list of tile ids into sections with an icon, a heading and a description. The shown
 * signal looks up each id and adds a body worded for the page, and the template prefers bullets to
 * that body where a tile has them. The words also decide whether the plan's tag reads Premium or
 * Premium+.
 */
import { Component, computed, input } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { tileText } from './landings';
import { type Tile, type TileId, tiles, type Wording } from './tiles';

/** A group of features that belong together. */
@Component({
  selector: 'tile-run',
  imports: [pageParts],
  template: `
    @for (tile of shown(); track tile.title) {
      <section>
        <span class="qf-tile"><qf-icon [src]="tile.icon" /></span>
        <div>
          <p class="qf-support qf-muted">
            {{ tile.title }}
            @if (tile.with_plan) {
              <span class="qf-tag plan">Premium{{ words().is_premium_plus ? '+' : '' }}</span>
            }
          </p>
          <h2>{{ tile.heading }}</h2>
          @if (tile.bullets; as lines) {
            <ul>
              @for (line of lines; track line) {
                <li>{{ line }}</li>
              }
            </ul>
          } @else {
            <p>{{ tile.body }}</p>
          }
          @if (tile.page; as page) {
            <a class="qf-link" [routerLink]="page">How it works</a>
          }
        </div>
      </section>
    }
  `,
  styles: `
    section {
      display: flex;
      gap: var(--qf-3);
    }
    section + section {
      margin-top: var(--qf-5);
    }
    section > div {
      min-width: 0;
    }
    p {
      margin: 0;
    }
    h2 {
      margin: 2px 0 4px;
      font-size: 1.0625rem;
      font-weight: 640;
      line-height: 1.3;
      text-wrap: balance;
    }
    ul {
      margin: 0;
      padding-left: 20px;
    }
    li::marker {
      color: var(--qf-wax);
    }
    qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
  host: { class: 'qf-card' },
})
export class TileRun {
  /**
   * The order here is the order on the page. The loop tracks sections by title, so the titles
   * within a run have to differ.
   */
  readonly run = input.required<TileId[]>();
  readonly words = input.required<Wording>();

  /**
   * Worked out again when either the run or the words change.
   */
  protected readonly shown = computed(() =>
    this.run().map((id) => {
      const tile: Tile = tiles[id];
      // The spread makes a new object, so that the body for these words doesn't end up in the
      // tiles that all pages share.
      return { ...tile, body: tileText(tile, this.words()) };
    }),
  );
}
